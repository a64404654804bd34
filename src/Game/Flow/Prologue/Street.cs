using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>
/// A scene of the prologue: three people walk along a street at night, each alone, and the posters behind them change.
/// </summary>
public sealed class Street : PrologueCanvas
{
    const float SceneTime = 6.8f, FadeTime = 0.9f;

    SceneObject[] oldAds = [], newAds = [];
    SceneObject caption = null!;

    protected override void Started()
    {
        // The old posters go dark before the new ones light up.
        foreach (var ad in oldAds) ad.FadeTo(0, FadeTime).After(3.4f);
        foreach (var ad in newAds) ad.FadeTo(1, FadeTime).After(3.4f + FadeTime);
        ShowBetween(caption, 1, 5);
        Delay(SceneTime, () => OpenNext("Canvas03"));
    }

    [Template("Canvas/Canvas02")]
    static SceneObject Look()
    {
        static SceneObject Poster(string name, float x) => Piece("Canvas/" + name, x, 560, 250).Name("img_" + name);
        static SceneObject DarkBlock(float x, float y, float width, float height) =>
            new Panel { Color = new(0xFF0B1018), TakesPointer = false }.Anchor(0, 1).At(x, -y, width, height).Object;
        // "*" stands for the language.
        var street = new Street
        {
            oldAds = [Poster("ad1_1*", 740), Poster("ad2_1*", 1820)], newAds = [Poster("ad1_2*", 740), Poster("ad2_2*", 1820)],
            caption = Subtitle("^prologue_street"),
        };
        foreach (var ad in street.newAds) ad.Alpha = 0;
        SceneObject[] posts = [.. street.oldAds.Select(ad => DarkBlock(ad.X, 815, 124, 150))];
        // Seen while no poster is lit.
        SceneObject[] boxes = [.. street.oldAds.Select(ad => DarkBlock(ad.X, 560, ad.Width, ad.Height))];
        StreetPerson[] people = [new(3, 2440, 0.9f), new(2, 1860, 1), new(1, 1180, 1.1f)];
        return street.Fill().WithChildren(new Scenery([Piece("Canvas/street"), .. posts, .. boxes, .. street.oldAds, .. street.newAds, .. people.Select(person => person.Object)]), street.caption);
    }
}

/// <summary>A person who walks through the picture to the left.</summary>
public sealed class StreetPerson : Component
{
    const int StepDrawings = 6;
    const float Speed = 250, StepLength = 140;

    readonly SceneObject[] drawings;
    readonly float scale;
    float distance;

    public StreetPerson(int number, float x, float scale)
    {
        (this.scale, distance) = (scale, number * StepLength / 3);      // so that they don't walk in step
        drawings = [.. Enumerable.Range(1, StepDrawings).Select(step => Piece($"Canvas/walk/{number}-{step}", 0, 0, 360 * scale))];
        Object.Name = $"person{number}";
        const float pavementY = 1010, feetBelowMiddle = 380;
        this.Anchor(0, 1).At(x, feetBelowMiddle * scale - pavementY, 0, 0).WithChildren(drawings);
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
        var shown = (int)(distance / StepLength * StepDrawings) % StepDrawings;
        foreach (var (i, step) in drawings.Index()) step.Active = i == shown;
    }
}
