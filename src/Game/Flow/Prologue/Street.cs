using static Game.Scenery;

namespace Game;

/// <summary>A scene of the prologue: three people walk at night, each alone, and the posters behind them change.</summary>
public sealed class Street : PrologueCanvas
{
    const float SceneTime = 6.8f, FadeTime = 0.9f, ChangeDelay = 3.4f;
    const float LeftPosterX = 740, RightPosterX = 1820, PosterY = 560;

    // "*" stands for the language.
    readonly SceneObject[] oldAds = [MakePoster("ad1_1*", LeftPosterX), MakePoster("ad2_1*", RightPosterX)];
    readonly SceneObject[] newAds = [MakePoster("ad1_2*", LeftPosterX), MakePoster("ad2_2*", RightPosterX)];
    readonly SceneObject caption = Subtitle("^prologue_street");

    [Template("Canvas/Canvas02")]
    Street()
    {
        foreach (var ad in newAds) ad.Alpha = 0;
        // Each poster stands on a post, in a box that is seen while no poster is lit.
        var posts = oldAds.Select(ad => MakeDarkBlock(ad.X, y: 815, width: 124, height: 150));
        var boxes = oldAds.Select(ad => MakeDarkBlock(ad.X, PosterY, ad.Width, ad.Height));
        SceneObject[] people = [new StreetPerson(3, 2440, 0.9f), new StreetPerson(2, 1860, 1), new StreetPerson(1, 1180, 1.1f)];
        this.Fill().WithChildren(
            new Scenery([Piece("Canvas/street"), .. posts, .. boxes, .. oldAds, .. newAds, .. people]),
            caption);
    }

    static SceneObject MakePoster(string name, float x) => Piece("Canvas/" + name, x, PosterY, 250).Name("img_" + name);

    static SceneObject MakeDarkBlock(float x, float y, float width, float height) =>
        Block(new(0xFF0B1018)).InDrawing(x, y, width, height);

    protected override void Started()
    {
        // The old posters go dark before the new ones light up.
        foreach (var ad in oldAds) ad.FadeTo(0, FadeTime).After(ChangeDelay);
        foreach (var ad in newAds) ad.FadeTo(1, FadeTime).After(ChangeDelay + FadeTime);
        ShowBetween(caption, from: 1, until: 5);
        Delay(SceneTime, () => OpenNext("Canvas03"));
    }
}

/// <summary>A person who walks through the picture to the left.</summary>
public sealed class StreetPerson : Component
{
    const int StepDrawings = 6;
    const float Speed = 250, StepLength = 140, PavementY = 1010, DrawingWidth = 360, FeetBelowMiddle = 380;

    readonly SceneObject[] drawings;
    readonly float scale;
    float distance;

    public StreetPerson(int number, float x, float scale)
    {
        this.scale = scale;
        distance = number * StepLength / 3;      // so that they don't walk in step
        var steps = Enumerable.Range(1, StepDrawings);
        drawings = [.. steps.Select(step => Piece($"Canvas/walk/{number}-{step}", x: 0, y: 0, DrawingWidth * scale))];
        this.Name($"person{number}").WithChildren(drawings);
        var middleY = PavementY - FeetBelowMiddle * scale;      // puts the feet on the pavement
        this.InDrawing(x, middleY);
        ShowStep();
    }

    protected override void Frame()
    {
        var step = Speed * Clock.Delta;
        distance += step;
        Object.X -= step * scale;
        ShowStep();
    }

    /// <summary>Shows the drawing for the distance walked, so that the feet don't slide.</summary>
    void ShowStep()
    {
        var steps = distance / StepLength;
        var shown = (int)(steps * StepDrawings) % StepDrawings;
        foreach (var (i, step) in drawings.Index()) step.Active = i == shown;
    }
}
