using System.Numerics;
using Engine;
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
        (860, 330, "c1_news_lampkin"), (1690, 430, "c2_news_hostel"), (1010, 660, "c1_news_loupe"), (1660, 250, "c2_news_campus"), (980, 470, "c1_news_mission"),
        (1480, 800, "c0_news_tram"), (1600, 640, "c0_news_hall"), (900, 820, "c3_news_halcourt"), (1270, 190, "c0_news_oven"), (1280, 530, "c0_news_lamp"),
    ];

    SceneObject[] webInfo = [];
    readonly SceneObject caption = Subtitle("^prologue_news");
    Scenery wall = null!;

    protected override void Started()
    {
        wall.PanTo(0.1f, 10).With(Eases.Linear);
        ShowBetween(caption, 0.5f, 4.5f);
        Run(Browse());
        Delay(SceneTime, () => OpenNext("Canvas05"));
    }

    Routine Browse()
    {
        yield return FirstDelay;
        for (var i = 0; i < webInfo.Length; i++)
        {
            yield return i < ReadableCount ? ReadTime : FastInterval;
            var box = webInfo[i];
            // From a smaller scale the drawing would have to be rendered in more sizes while it grows.
            (box.Active, box.Scale) = (true, new(0.7f));
            box.ScaleTo(1, GrowTime);
            if (i < webInfo.Length - 1) box.FadeTo(0.12f, 2.5f).After(i < ReadableCount ? 1 : 0.3f);
        }
    }

    [Template("Canvas/Canvas04")]
    static SceneObject Look()
    {
        var scene = new Scene04 { webInfo = [.. places.Select((place, i) => MakeBox($"^news_{i + 1:00}", place, isLast: i == places.Length - 1))] };
        scene.wall = new Scenery([.. MakeScreens(), .. scene.webInfo]) { Pan = -0.1f };
        return scene.Fill().WithChildren(scene.wall, scene.caption);
    }

    /// <summary>A wall of screens that repeat a few pictures. They get darker towards the edges.</summary>
    static IEnumerable<SceneObject> MakeScreens()
    {
        const float screenWidth = 300, screenHeight = screenWidth * 9 / 16, gap = 14;
        for (var x = 0; x * (screenWidth + gap) < Width; x++)
            for (var y = 0; y * (screenHeight + gap) < Height; y++)
            {
                var middle = new Vector2(20 + x * (screenWidth + gap) + screenWidth / 2, y * (screenHeight + gap) + screenHeight / 2);
                var pictureIndex = (x * 7 + y * 4) % places.Length;     // neighbours get different pictures
                var screen = Piece("News/" + places[pictureIndex].Picture, middle.X, middle.Y, screenWidth);
                var distance = Vector2.Distance(middle, new Vector2(Width, Height) / 2);
                var variation = (x * 5 + y * 3) % 4;
                screen.Alpha = MathF.Max(0.07f, 0.32f - distance * 0.00018f - variation * 0.035f);
                yield return screen;
            }
    }

    static SceneObject MakeBox(string headline, (float X, float Y, string Picture) place, bool isLast)
    {
        var pictureWidth = isLast ? 620 : 430;
        var pictureBottom = -pictureWidth * 9 / 32f;        // half of the height, which is 9/16 of the width
        var words = isLast ? Headline.Card(headline, 54, Theme.Lamp) : Headline.Card(headline, 38);
        var picture = Snapshot(Picture("News/" + place.Picture, Framing.Cover), 0, border: 6);
        return Group("headline",
            picture.At(0, 0, pictureWidth, pictureWidth * 9 / 16),
            words.At(0, pictureBottom - 8)).Anchor(0, 1).At(place.X, -place.Y).Hide();
    }
}
