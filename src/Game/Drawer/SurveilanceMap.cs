using System.Numerics;
using Engine;

namespace Game;

/// <summary>The map that a note opens: a person's route past five street cameras.</summary>
sealed class SurveilanceMap : CustomDialog
{
    /// <summary>The person whose route it is. The map is empty until the whole route has been found.</summary>
    public TrackedRow? target;

    /// <summary>The note that has opened the map; null for none.</summary>
    ClueRow? clue;

    SceneObject mapGroup = null!;
    Image city = null!;

    /// <summary>Opens the map of a note, or brings it to the front.</summary>
    public static void Open(ClueRow clue)
    {
        var openMap = Windows.All.Select(window => window.Get<SurveilanceMap>()).FirstOrDefault(map => map?.clue == clue);
        if (openMap is not null) openMap.SetFront();
        else Windows.Open<SurveilanceMap>(map =>
        {
            map.clue = clue;
            map.target = Tables.TrackedPeople.GetValueOrDefault(clue.track.TrimStart('#'));
        });
    }

    protected override void Started()
    {
        if (clue is { image: not "" }) city.Source = StoryPicturePath(clue.image);
        if (target is null) return;
        var id = target.ID.ToString();
        var foundInThisChapter = playerdata.surveillanceRecord;     // emptied with each new chapter
        var foundInAnyChapter = playerdata.surveillancelist;
        var isFromThisChapter = foundInThisChapter.GetValueOrDefault(id) is { Count: > 0 };
        if (!isFromThisChapter || foundInAnyChapter.GetValueOrDefault(id) is not { Count: > 0 } stops) return;
        var placeNames = target.searchcontent.Split(';');
        mapGroup.Add(SurveillanceDot.Route(stops, placeNames));
    }

    [Template("Dialog/surveilanceMap")]
    static SceneObject Look()
    {
        var window = new SurveilanceMap { width = 1100, height = 560 + TitleBarHeight };
        window.city = Picture("Tools/driord", Framing.Cover);
        window.mapGroup = Group("mapGroup");
        var wantedPersons = new Target();       // a small box with their codes
        return Window(window, "^camera_title", icon: "eye", color: ZhuizongDialog.Brand.Ground, content:
            [window.city.Fill(), Block(ZhuizongDialog.Brand.Ground.WithAlpha(150)).Fill(), window.mapGroup.At(0, 40, 0, 0), wantedPersons.FromTopLeft(20, 20, 260, 0)]);
    }

    [Sample(Chapter = "110002")]
    static void Sample()
    {
        var person = SurveillanceDialog.SampleTarget();
        List<Vector2> stops = SurveillanceImage.RandomRoute(-158, 82);
        // The map needs the route and its copy for this chapter.
        playerdata.surveillancelist[person.ID.ToString()] = stops;
        playerdata.surveillanceRecord[person.ID.ToString()] = stops;
        Windows.Open<SurveilanceMap>(map => map.target = person);
    }

    [Sample(":anybody", Chapter = "110002")]
    static void Anybody() => Windows.Open<SurveilanceMap>().mapGroup.Add(new SurveillanceImage());
}

/// <summary>A random route through all quarters, as a decoration.</summary>
sealed class SurveillanceImage : Component
{
    internal static List<Vector2> RandomRoute(int from, int to) =>
        [.. SurveillanceDialog.Quarters.Select(quarter => new Vector2(RandomSource.Shared.Next(quarter.Left, quarter.Right), RandomSource.Shared.Next(from, to)))];

    protected override void Started()
    {
        var stops = RandomRoute(-98, -38);
        Object.Add(SurveillanceDot.Route(stops, ["^hospital_label28"]));
    }
}
