using static Game.Theme;
using static Game.Whereabouts;

namespace Game;

/// <summary>The page for an address that no longer exists: an animated search, then a house with a boarded-up door.</summary>
public sealed class SearchLoading : Component, IChosenAgain
{
    const int PercentPerStep = 2;       // of the game's clock
    const float PlankLength = 118, PlankWidth = 14, DoorY = 50;
    const float SearchY = 60, SearchRadius = 18;
    const float CircleSpeed = 7;        // radians a second

    readonly Image searchIcon = Icon("search", 64, Brand.Accent);
    readonly Text percentage = OneLine("", Title, Brand.Accent, TextAlign.Center);
    readonly Text text = Label("^search_web", Title, Brand.Ink, TextAlign.Center);
    readonly Image house = Picture("Browser/gone");

    // The planks cross over the door. They have no length until they appear.
    readonly Panel leftPlank = MakePlank(rotation: 45);
    readonly Panel rightPlank = MakePlank(rotation: -45);

    [Template("Browser/searchFailed")]
    internal SearchLoading()
    {
        house.Object.Alpha = 0;
        this.Name("searchFailed").WithChildren(
            new Panel { Color = Brand.Ground }.Fill(),
            house.At(0, DoorY + 42, 360, 260),
            searchIcon.At(0, SearchY),
            leftPlank.At(0, DoorY, PlankWidth, 0),
            rightPlank.At(0, DoorY, PlankWidth, 0),
            percentage.At(0, -20, 200, 40),
            text.At(0, -90, 800, 48));
    }

    static Panel MakePlank(float rotation)
    {
        var plank = Block(new(0xFFA9703F), radius: 3);
        plank.Object.Rotation = rotation;
        return plank;
    }

    protected override void Started() => Run(AnimateSearch());

    Routine AnimateSearch()
    {
        yield return 0.5f;
        var angle = 0f;
        for (var percent = PercentPerStep; percent <= 100; percent += PercentPerStep)
        {
            percentage.SetText(percent + "%");
            angle += Clock.Delta * CircleSpeed;
            searchIcon.At(SearchRadius * MathF.Cos(angle), SearchY + SearchRadius * MathF.Sin(angle));
            yield return null;
        }
        ShowBoardedHouse();
        // Its parts are hidden again, to appear one after the other.
        house.Object.Alpha = 0;
        leftPlank.Object.Height = rightPlank.Object.Height = 0;
        yield return house.Object.FadeTo(1, 0.3f);
        leftPlank.Object.SizeTo(PlankWidth, PlankLength, 0.15f);
        yield return 0.1f;
        rightPlank.Object.SizeTo(PlankWidth, PlankLength, 0.15f);
    }

    /// <summary>Ends the search with its result: a house with two crossed planks over the door.</summary>
    void ShowBoardedHouse()
    {
        searchIcon.Object.Active = percentage.Object.Active = false;
        leftPlank.Object.Height = rightPlank.Object.Height = PlankLength;
        house.Object.Alpha = 1;
        text.SetText("^search_fail");
    }

    /// <summary>Shows the result at once instead of repeating the search.</summary>
    public void ChosenAgain()
    {
        StopRoutines();
        ShowBoardedHouse();
    }
}
