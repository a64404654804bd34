using Engine;

namespace Game;

// Members that the desktop needs of panels still being built; each goes when the real one is there.
partial class HomeScene
{
    /// <summary>Links are there as soon as something can open them.</summary>
    public static bool HasBrowser => Templates.Has("Dialog/browserDialog");

    /// <summary>Shows a page in the browser, to its owner or to a visitor.</summary>
    public void OpenPage(string page, bool asOwner) => computerButtonBox.FrontTool(ComputerButtonBox.Browser);
}
