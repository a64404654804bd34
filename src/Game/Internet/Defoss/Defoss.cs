using Engine;

namespace Game;

/// <summary>The site of Defoss, which rents out friendly voices: a brochure with three pages.</summary>
public sealed partial class Defoss : Component, IHasPages
{
    const float TurnTime = 0.2f;

    float crtPage = 1;
    bool run;       // the pages are sliding

    float allPage => listBox.Children.Count;

    /// <param name="by">Number of pages to move; negative to go back.</param>
    void Turn(int by)
    {
        var isSliding = run;
        var isPastEnd = crtPage + by < 1 || crtPage + by > allPage;
        if (isSliding || isPastEnd) return;
        run = true;
        crtPage += by;
        listBox.MoveTo(listBox.X - by * PageBreadth, listBox.Y, TurnTime).Then(() => run = false);
        ShowPage();
    }

    void IHasPages.ShowPageWith(string[] clues)
    {
        var page = listBox.Children.ToList().FindIndex(page => IHasPages.IsAnyMarked(page, clues));
        if (page >= 0) Turn(page + 1 - (int)crtPage);
    }

    protected override void Started() => ShowPage();
}
