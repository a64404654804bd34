namespace Game;

// Members that the desktop needs of panels still being built; each goes when the real one is there.
partial class HomeScene
{
    /// <summary>Shows a page in the browser, to its owner or to a visitor.</summary>
    public void OpenPage(string page, bool asOwner) => computerButtonBox.FrontTool(ComputerButtonBox.Browser);
}
