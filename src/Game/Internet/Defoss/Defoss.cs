using Engine;

namespace Game;

/// <summary>Defoss rents out friendly voices. Its site is a brochure that is turned page by page.</summary>
public sealed partial class Defoss : Component, IHasPages
{
    const float Turning = 0.2f;

    float crtPage = 1;
    bool run;

    float allPage => listBox.Children.Count;

    /// <param name="by">1 for the next page, -1 for the one before.</param>
    void Turn(int by)
    {
        if (run || crtPage + by < 1 || crtPage + by > allPage) return;
        run = true;
        crtPage += by;
        listBox.MoveTo(listBox.X - by * PageBreadth, listBox.Y, Turning).Then(() => run = false);
        ShowPage();
    }

    void IHasPages.TurnTo(string[] clues)
    {
        var page = listBox.Children.ToList().FindIndex(page => page.GetBelow<MultiplyTextRedImage>().Any(mark => clues.Contains(mark.itemid)));
        if (page >= 0) Turn(page + 1 - (int)crtPage);
    }

    protected override void Started() => ShowPage();
}
