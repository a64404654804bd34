using static Game.Scenery;

namespace Game;

/// <summary>A scene of the prologue: a wall of news with three headlines to read, then too many to read.</summary>
public sealed class Scene04 : PrologueCanvas
{
    const float FirstDelay = 0.5f, ReadTime = 2, FastInterval = 0.3f, GrowTime = 0.25f;
    const float SceneTime = 9.5f;       // the last headline appears after 8.6 seconds
    const int ReadableCount = 3;

    /// <summary>Positions of the headlines in their order, and a picture for each. The last one is in the middle.</summary>
    static readonly (float X, float Y, string Picture)[] places =
    [
        (860, 330, "c1_news_lampkin"),
        (1690, 430, "c2_news_hostel"),
        (1010, 660, "c1_news_loupe"),
        (1660, 250, "c2_news_campus"),
        (980, 470, "c1_news_mission"),
        (1480, 800, "c0_news_tram"),
        (1600, 640, "c0_news_hall"),
        (900, 820, "c3_news_halcourt"),
        (1270, 190, "c0_news_oven"),
        (1280, 530, "c0_news_lamp"),
    ];

    readonly SceneObject[] headlines = [.. places.Select((_, i) => MakeBox(i))];
    readonly SceneObject caption = Subtitle("^prologue_news");
    readonly Scenery wall;

    [Template("Canvas/Canvas04")]
    Scene04()
    {
        wall = new([.. MakeScreens(), .. headlines]) { Pan = -0.1f };
        this.Fill().WithChildren(wall, caption);
    }

    /// <summary>A wall of screens that repeat a few pictures. They get darker towards the edges.</summary>
    static IEnumerable<SceneObject> MakeScreens()
    {
        const float screenWidth = 300, screenHeight = screenWidth * 9 / 16, gap = 14;
        const float columnWidth = screenWidth + gap, rowHeight = screenHeight + gap, firstLeft = 20;
        for (var column = 0; column * columnWidth < Width; column++)
            for (var row = 0; row * rowHeight < Height; row++)
            {
                var x = firstLeft + column * columnWidth + screenWidth / 2;
                var y = row * rowHeight + screenHeight / 2;
                var pictureIndex = (column * 7 + row * 4) % places.Length;     // neighbours get different pictures
                var screen = Piece("News/" + places[pictureIndex].Picture, x, y, screenWidth);
                screen.Alpha = BrightnessAt(x, y, variation: (column * 5 + row * 3) % 4);
                yield return screen;
            }
    }

    /// <summary>Brightness of a screen: less towards the edges of the wall, and not quite the same for neighbours.</summary>
    /// <param name="variation">From 0 to 3; 0 for the brightest.</param>
    static float BrightnessAt(float x, float y, int variation)
    {
        var distanceFromMiddle = Vector2.Distance(new(x, y), new Vector2(Width, Height) / 2);
        var brightness = 0.32f - distanceFromMiddle * 0.00018f - variation * 0.035f;
        return MathF.Max(0.07f, brightness);
    }

    /// <summary>Makes a headline with its picture.</summary>
    static SceneObject MakeBox(int index)
    {
        var place = places[index];
        var headline = $"^news_{index + 1:00}";
        var isLast = index == places.Length - 1;
        var words = isLast ? Headline.Card(headline, 54, Theme.Lamp) : Headline.Card(headline, 38);
        var picture = Snapshot(Picture("News/" + place.Picture, Framing.Cover), tilt: 0, border: 6);
        var width = isLast ? 620 : 430;
        var halfHeight = width * 9 / 32f;        // the picture has the format 16:9
        var box = Group("headline",
            picture.At(0, 0, width, width * 9 / 16),
            words.At(0, -halfHeight - 8));
        return box.InDrawing(place.X, place.Y).Hide();
    }

    protected override void Started()
    {
        wall.PanTo(0.1f, 10).With(Eases.Linear);
        ShowBetween(caption, from: 0.5f, until: 4.5f);
        Run(Browse());
        Delay(SceneTime, () => OpenNext("Canvas05"));
    }

    /// <summary>Shows the headlines one after the other: the first ones slowly enough to be read, the others quickly.</summary>
    Routine Browse()
    {
        yield return FirstDelay;
        foreach (var (i, box) in headlines.Index())
        {
            var isReadable = i < ReadableCount;
            var isLast = i == headlines.Length - 1;
            yield return isReadable ? ReadTime : FastInterval;
            box.Active = true;
            // From a smaller scale the drawing would have to be rendered in more sizes while it grows.
            box.Scale = new(0.7f);
            box.ScaleTo(1, GrowTime);
            if (!isLast) box.FadeTo(0.12f, 2.5f).After(isReadable ? 1 : 0.3f);
        }
    }
}
