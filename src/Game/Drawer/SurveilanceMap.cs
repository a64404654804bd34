using static Game.ZhuizongDialog;

namespace Game;

/// <summary>The map that a note opens: a person's route past five street cameras.</summary>
sealed class SurveilanceMap : CustomDialog
{
    /// <summary>The person whose route it is.</summary>
    readonly TrackedRow? person;

    /// <summary>The note that has opened the map; null for none.</summary>
    readonly ClueRow? clue;

    readonly Image city = Picture("Tools/driord", Framing.Cover);
    readonly SceneObject mapGroup = Group("mapGroup");

    /// <summary>Opens the map of a note, or brings it to the front.</summary>
    public static void Open(ClueRow clue)
    {
        var openMap = Windows.All.Select(window => window.Get<SurveilanceMap>()).FirstOrDefault(map => map?.clue == clue);
        if (openMap is not null)
        {
            openMap.SetFront();
            return;
        }
        var personId = clue.track.TrimStart('#');       // ids in tables begin with "#"
        var person = Tables.TrackedPeople.GetValueOrDefault(personId);
        Windows.Open(new SurveilanceMap(person, clue));
    }

    [Template("Dialog/surveilanceMap")]
    static SceneObject Look() => new SurveilanceMap(person: null);

    internal SurveilanceMap(TrackedRow? person, ClueRow? clue = null)
    {
        this.person = person;
        this.clue = clue;
        width = 1100;
        height = 560 + TitleBarHeight;
        var wantedPersons = new Target();       // a small box with their codes
        Window(this, "^camera_title", icon: "eye", color: Brand.Ground, content:
        [
            city.Fill(),
            Block(Brand.Ground.WithAlpha(150)).Fill(),
            mapGroup.At(0, 40),
            wantedPersons.FromTopLeft(20, 20, 260, 0),
        ]);
    }

    protected override void Started()
    {
        if (clue is { image: not "" }) city.Source = StoryPicturePath(clue.image);
        if (person is not null) ShowRoute(person);
    }

    /// <summary>Shows the route, but only if all of it has been found.</summary>
    void ShowRoute(TrackedRow person)
    {
        var id = person.ID.ToString();
        var foundInThisChapter = playerdata.surveillanceRecord;     // emptied with each new chapter
        var foundInAnyChapter = playerdata.surveillancelist;
        var isFromThisChapter = foundInThisChapter.GetValueOrDefault(id) is { Count: > 0 };
        if (!isFromThisChapter || foundInAnyChapter.GetValueOrDefault(id) is not { Count: > 0 } stops) return;
        var placeNames = person.searchcontent.Split(';');
        mapGroup.Add(SurveillanceDot.Route(stops, placeNames));
    }

    [Sample(Chapter = "110002")]
    static void Sample()
    {
        var person = SurveillanceDialog.SampleTarget();
        List<Vector2> stops = SurveillanceImage.RandomRoute(-158, 82);
        // The map needs the route and its copy for this chapter.
        playerdata.surveillancelist[person.ID.ToString()] = stops;
        playerdata.surveillanceRecord[person.ID.ToString()] = stops;
        Windows.Open(new SurveilanceMap(person));
    }

    [Sample(":anybody", Chapter = "110002")]
    static void Anybody() => Windows.Open<SurveilanceMap>().mapGroup.Add(new SurveillanceImage());
}

/// <summary>A random route through all quarters, as a decoration.</summary>
sealed class SurveillanceImage : Component
{
    /// <param name="from">The lowest place of a stop.</param>
    /// <param name="to">The highest one.</param>
    internal static List<Vector2> RandomRoute(int from, int to)
    {
        return [.. SurveillanceDialog.Quarters.Select(RandomStop)];

        Vector2 RandomStop((int Left, int Right) quarter)
        {
            var x = RandomSource.Shared.Next(quarter.Left, quarter.Right);
            var y = RandomSource.Shared.Next(from, to);
            return new(x, y);
        }
    }

    protected override void Started()
    {
        var stops = RandomRoute(-98, -38);
        Object.Add(SurveillanceDot.Route(stops, ["^hospital_label28"]));
    }
}
