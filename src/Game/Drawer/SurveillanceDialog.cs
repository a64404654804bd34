using System.Globalization;
using static Game.Theme;
using static Game.ZhuizongDialog;

namespace Game;

/// <summary>
/// Follows a person through five quarters of a city. In each the player picks one of several cameras and checks
/// whether the person passed it, before the recordings are overwritten. A route that was found can be seen again.
/// </summary>
sealed class SurveillanceDialog : CustomDialog
{
    const int StopCount = 5, RowsPerQuarter = 5, MaxPictures = 3;
    const float CountDownTime = 60, RowHeight = 60, MinDistance = 40;

    /// <summary>Left and right edge of each quarter on the map.</summary>
    internal static readonly (int Left, int Right)[] Quarters = [(-431, -280), (-223, -106), (-43, 103), (156, 267), (314, 425)];

    /// <summary>How many cameras there are to choose from, if the player has one, two or three pictures of the person.</summary>
    static readonly int[] cameraCounts = [5, 4, 3];

    readonly List<TrackedRow> targets;
    readonly List<SurveillanceDot> cameras = [], foundStops = [];

    // The page on which the player chooses a person.
    readonly SceneObject targetRows = Column(16);
    readonly Button startButton;
    readonly SceneObject startPage;

    // The page on which the player follows that person.
    readonly SceneObject cameraLines = Group("lineGroup");
    readonly SceneObject cameraDots = Group("mapGroup");
    readonly Text timeLabel = OneLine("", 44, Brand.Accent, TextAlign.Right, bold: true, font: "mono");
    readonly Button lookButton;
    readonly SceneObject mapPage;

    /// <summary>The chosen person. Without one, the search can't be started.</summary>
    TrackedRow chosenPerson = null!;
    float secondsLeft = CountDownTime;
    bool isSearching;

    [Template(WindowName.Surveillance)]
    static SceneObject Look() =>
        new SurveillanceDialog(gameManager.dataManager.GetShowSurveillanceItems(Chapter.Current.Code, byCamera: true));

    SurveillanceDialog(List<TrackedRow> targets)
    {
        this.targets = targets;
        width = 1240;
        height = 700 + TitleBarHeight;
        startButton = MainButton("^camera_search", Search, "search", Brand);
        lookButton = MainButton("^camera_look", SearchSelectedPlace, "eye", Brand);
        lookButton.Interactable = false;
        startPage = MakeStartPage();
        mapPage = MakeMapPage();
        Window(this, "^camera_title", icon: "eye", color: Brand.Ground, content:
        [
            Picture("Tools/driord", Framing.Cover).Fill(),
            Block(Brand.Ground.WithAlpha(170)).Fill(),
            startPage.Fill(),
            mapPage.Fill().Hide(),
        ]);
        this.At(-245, -HomeScene.BarHeight / 2);
    }

    // --- parts -------------------------------------------------------------------------------------------------

    SceneObject MakeStartPage()
    {
        const float sides = 72;
        var title = OneLine("^camera_title", Head, Brand.Ink, bold: true);
        return Group("content1",
            title.AlongTop(top: 40, height: 56, sides: sides),
            Label("^camera_hint", Body, Brand.Soft, TextAlign.TopLeft).AlongTop(top: 104, height: 64, sides: sides),
            Scroll(targetRows, brand: Brand).Fill(left: sides, top: 176, right: sides, bottom: 120),
            startButton.Name("btn_startsearch").FromBottom(36, 380, 60));
    }

    /// <summary>Makes the page with the cameras on the map, the time that is left, and the button that checks a camera.</summary>
    SceneObject MakeMapPage()
    {
        var map = Group("map", cameraLines, cameraDots);
        map.Scale = new(1.2f);
        return Group("content2",
            timeLabel.AlongTop(top: 24, height: 60, left: 400, right: 32),
            map,
            lookButton.Name("btn_search").FromBottom(24, 300, 52));
    }

    /// <summary>Makes the row of a person, with up to three pictures that the player has.</summary>
    SceneObject MakeTargetRow(TrackedRow person)
    {
        const float padding = 20, pictureWidth = 148, gap = 16;
        var clues = OwnedClues(person);
        SceneObject[] pictures = [.. clues.Take(MaxPictures).Select(MakePicture)];
        var textLeft = LeftOf(pictures.Length) + 12;        // to the right of the last picture
        var name = OneLine(person.rolename, Title, Brand.Ink, bold: true);
        var pictureCount = OneLine("", Small, Brand.Soft);
        pictureCount.SetText(() => I18N.Say("^surveillance12") + clues.Length);
        return new Panel { Color = Brand.Sheet.WithAlpha(225), BorderWidth = 2, Radius = 12 }
            .Name("surveillanceitem" + person.ID)
            .At(0, 0, 0, 148)
            .WithChildren([
                .. pictures,
                name.AlongTop(top: 32, height: 44, left: textLeft, right: 24),
                pictureCount.AlongTop(top: 80, height: 32, left: textLeft, right: 24)])
            .Object.OnClick(() => Choose(person));

        SceneObject MakePicture(string clue, int i) => Thumbnail(clue).FromLeft(LeftOf(i), pictureWidth, 108);
        static float LeftOf(int picture) => padding + picture * (pictureWidth + gap);
    }

    internal static Image Thumbnail(string clue) => Picture(StoryPicturePath(Clue.Row(clue)!.image), Framing.Cover, radius: 6);

    // --- choosing a person -------------------------------------------------------------------------------------

    string PersonId => chosenPerson.ID.ToString();

    /// <summary>Names of the five places on the person's route.</summary>
    string[] PlaceNames => chosenPerson.searchcontent.Split(';');

    static string[] OwnedClues(TrackedRow person) =>
        [.. person.itemids.Ids().Where(clue => gameManager.IsTestMode || Clue.IsOwned(clue))];

    protected override void Started()
    {
        targetRows.WithChildren(targets.Select(MakeTargetRow));
        startButton.Interactable = targets.Count > 0;
        if (targets.Count > 0) Choose(targets[0]);
    }

    void Choose(TrackedRow chosen)
    {
        chosenPerson = chosen;
        foreach (var (row, person) in targetRows.Children.Zip(targets))
            row.Get<Panel>()!.Border = person == chosen ? Brand.Accent : Brand.Line;
    }

    /// <summary>Opens the map: with the route if it was found earlier, else with the cameras of the first quarter.</summary>
    void Search()
    {
        startPage.Active = false;
        mapPage.Active = true;
        var pictures = OwnedClues(chosenPerson).Take(MaxPictures).Select((clue, i) =>
            Thumbnail(clue).FromTopLeft(24 + i * 108, 20, 96, 72).Object);
        mapPage.Add(Group("goalpics", pictures).Fill());
        if (playerdata.surveillancelist.TryGetValue(PersonId, out var stops))
        {
            ShowWholeRoute(stops);      // the route was found earlier
            return;
        }
        isSearching = true;
        ShowNextCameras();
    }

    // --- searching a quarter -----------------------------------------------------------------------------------

    /// <summary>Shows the cameras of the next quarter. One of them is right.</summary>
    void ShowNextCameras()
    {
        RemoveCameras();
        var quarter = Quarters[foundStops.Count];
        // Each camera has a row of its own, in random order.
        var rows = Enumerable.Range(0, RowsPerQuarter).ToArray();
        RandomSource.Shared.Shuffle(rows);
        var correctIndex = RandomSource.Shared.Next(CameraCount);
        for (var i = 0; i < CameraCount; i++)
        {
            var place = FindFreePlace(quarter, rows[i]);
            AddCamera(number: i + 1, place, iscorrect: i == correctIndex);
        }
    }

    /// <summary>Removes the cameras of the last quarter, except for the one that has become a stop.</summary>
    void RemoveCameras()
    {
        cameraLines.DestroyChildren();
        foreach (var old in cameras.Except(foundStops)) old.Object.Destroy();
        cameras.Clear();
    }

    /// <summary>Adds a camera, and a dashed line to it from the last stop.</summary>
    void AddCamera(int number, Vector2 place, bool iscorrect)
    {
        var placeName = PlaceNames.ElementAtOrDefault(foundStops.Count) ?? "";
        var dot = new SurveillanceDot(number, iscorrect, placeName, SelectCamera);
        cameras.Add(dot);
        cameraDots.Add(dot.At(place.X, place.Y));
        if (foundStops.Count == 0) return;
        var lastStop = foundStops[^1].Object.Position;
        cameraLines.Add(Dashes(lastStop, place).Name("line" + number));
    }

    /// <summary>The more pictures the player has of the person, the fewer cameras there are to choose from.</summary>
    int CameraCount
    {
        get
        {
            var pictureCount = Math.Clamp(OwnedClues(chosenPerson).Length, 1, cameraCounts.Length);
            return cameraCounts[pictureCount - 1];
        }
    }

    /// <summary>A random place in this row that isn't too near to another camera. There is always one.</summary>
    /// <param name="quarter">Its edges on the map.</param>
    Vector2 FindFreePlace((int Left, int Right) quarter, int row)
    {
        const float bottom = -158;
        while (true)
        {
            var x = RandomSource.Shared.Next(quarter.Left, quarter.Right);
            var y = RandomSource.Shared.Next((int)RowHeight) + row * RowHeight + bottom;
            var place = new Vector2(x, y);
            if (cameras.TrueForAll(other => Vector2.Distance(other.Object.Position, place) >= MinDistance)) return place;
        }
    }

    static Polyline Dashes(Vector2 from, Vector2 to)
    {
        const float dashLength = 7;
        var step = Vector2.Normalize(to - from) * dashLength;
        var pointCount = (int)(Vector2.Distance(from, to) / dashLength);
        Vector2[] points = [.. Enumerable.Range(0, pointCount).Select(i => from + step * i)];
        // A line list connects only the first point with the second, the third with the fourth: dashes.
        return new()
        {
            Color = Trail.WithAlpha(150),
            Width = 2,
            LineList = true,
            LineJoin = JoinType.Bevel,
            Points = points,
        };
    }

    void SelectCamera(SurveillanceDot chosen)
    {
        foreach (var dot in cameras) dot.Select(dot == chosen);
        lookButton.Interactable = true;
    }

    void SearchSelectedPlace() => Run(LookAtCamera(cameras.Single(dot => dot.IsSelected)));

    /// <summary>Searches the recording of a camera. The right one becomes a stop of the route, a wrong one disappears.</summary>
    Routine LookAtCamera(SurveillanceDot dot)
    {
        var search = new SurSearchingDialog(face: OwnedClues(chosenPerson).FirstOrDefault(""), dot.iscorrect);
        mapPage.Add(search.Fill());
        yield return Until(() => !search.Alive);
        lookButton.Interactable = false;
        if (dot.iscorrect)
        {
            AddToRoute(dot);
            yield break;
        }
        cameras.Remove(dot);
        dot.RemoveDot();
        cameraLines.Find("line" + dot.pos)?.Destroy();
    }

    /// <summary>Adds the right camera to the route. Then the next quarter follows, or the end.</summary>
    void AddToRoute(SurveillanceDot dot)
    {
        foundStops.Add(dot);
        dot.ChangeDot(isLast: foundStops.Count == StopCount);       // marks it as a stop
        RedrawRoute();
        if (foundStops.Count < StopCount)
        {
            ShowNextCameras();
            return;
        }
        isSearching = false;
        List<Vector2> stops = [.. foundStops.Select(stop => stop.Object.Position)];
        SaveRoute(stops);
        ShowWholeRoute(stops);
    }

    void SaveRoute(List<Vector2> stops)
    {
        playerdata.surveillancelist[PersonId] = stops;              // kept in all chapters
        playerdata.surveillanceRecord[PersonId] = [.. stops];       // for the map of this chapter
        gameManager.saveManager.SavePlayerData();
    }

    void RedrawRoute()
    {
        cameraDots.Find("way")?.Destroy();
        var way = SurveillanceDot.Line([.. foundStops.Select(stop => stop.Object.Position)]).Name("way");
        cameraDots.Add(way);
        way.Object.ToBack();
    }

    // --- the end -----------------------------------------------------------------------------------------------

    /// <summary>Replaces the cameras by the person's route, and offers the clues that are found by following it.</summary>
    void ShowWholeRoute(List<Vector2> stops)
    {
        cameraDots.DestroyChildren();
        cameraLines.DestroyChildren();
        cameraDots.Add(SurveillanceDot.Route(stops, PlaceNames));
        lookButton.Object.Active = false;
        timeLabel.SetText("^camera_found");
        timeLabel.Style = timeLabel.Style with { Size = Body, Font = "sans" };
        var cluesOfRoute = chosenPerson.getitemids.Ids();
        if (cluesOfRoute.Length > 0) OfferClues(cluesOfRoute);
    }

    /// <summary>Shows the button that takes the clues found by this search.</summary>
    void OfferClues(string[] finds)
    {
        var takeButton = MainButton("^highlighttip01", brand: Brand);
        takeButton.Clicked += () =>
        {
            Clue.Give(finds);
            ShowTaken();
        };
        mapPage.Add(takeButton.Name("btn_add").FromBottom(24, 300, 52));
        if (playerdata.ContainItemList(finds)) ShowTaken();

        void ShowTaken()
        {
            takeButton.Interactable = false;
            takeButton.Caption().SetText("^getitem");
        }
    }

    protected override void Frame()
    {
        if (!isSearching || Home.ClocksArePaused) return;
        secondsLeft = MathF.Max(0, secondsLeft - Clock.Delta);
        timeLabel.Content = secondsLeft.ToString("0.00", CultureInfo.InvariantCulture);
        if (secondsLeft == 0) GameOver();
    }

    void GameOver()
    {
        isSearching = false;
        StopRoutines();
        var lost = new Panel { Color = Brand.Ground.WithAlpha(225) }.Name("surloseDialog").WithChildren(
            new TvNoise().Fill(),
            Label("^camera_late", Title, Brand.Ink, TextAlign.Center, bold: true).At(0, 40, 800, 80),
            MainButton("^btn_ok", Close, brand: Brand).At(0, -48, 240, 56));
        mapPage.Add(lost.Fill());
        lost.Object.FadeIn(0.5f);
    }

    // --- samples -----------------------------------------------------------------------------------------------

    /// <summary>A person with five places to find.</summary>
    internal static TrackedRow SampleTarget() => new()
    {
        ID = 3600099,
        rolename = "Mason Toney",
        itemids = "#10105;10109",
        getitemids = "#10109",
        searchcontent = string.Join(';', Enumerable.Range(1, StopCount).Select(i => "^camera_place" + i)),
    };

    [Sample(Chapter = "110002")]
    static void Sample() => OpenSample();

    static SurveillanceDialog OpenSample() => Windows.Open(new SurveillanceDialog([SampleTarget()]));

    [Sample(":map", Chapter = "110002")]
    static void Searching() => OpenSampleAfter(2);

    [Sample(":camera", Chapter = "110002")]
    static void Looking()
    {
        var window = OpenSampleAfter(3);
        window.Run(window.LookAtCamera(window.cameras.First(dot => dot.iscorrect)));
    }

    [Sample(":found", Chapter = "110002")]
    static void Found() => OpenSampleAfter(StopCount);

    static SurveillanceDialog OpenSampleAfter(int stops)
    {
        var window = OpenSample();
        Samples.Wait(1);
        window.Search();
        for (var i = 0; i < stops; i++) window.AddToRoute(window.cameras.First(dot => dot.iscorrect));
        if (stops < StopCount) window.SelectCamera(window.cameras[0]);      // the end has no cameras to select
        return window;
    }
}

/// <summary>Compares the pictures of a camera with the person's face. Afterwards any key or click closes it.</summary>
sealed class SurSearchingDialog : Component, IKey
{
    readonly AccuracyUI meter = CellMeter(brand: Brand);
    readonly Text statusLabel = OneLine("", Title, Brand.Ink, TextAlign.Center, bold: true);
    readonly Image passerBy = Picture("Canvas/person1");
    readonly bool wasSeen;
    bool canClose;

    /// <param name="face">A clue with a picture of the person; "" for none.</param>
    /// <param name="wasSeen">True if the person passed this camera.</param>
    public SurSearchingDialog(string face, bool wasSeen)
    {
        this.wasSeen = wasSeen;
        passerBy.Color = new(0xFF080B12);
        var caption = OneLine("^surveillance07", Small, Brand.Soft);
        Object.OnClick(Close);
        this.WithChildren(
            Block(Brand.Ground.WithAlpha(244)).Fill(),
            MakeRecording(face).At(0, 88, 720, 400),
            caption.At(0, -144, 720, 30),
            meter.At(0, -180, 720, 40),
            statusLabel.At(0, -252, 720, 48));
    }

    /// <summary>Makes the picture of the camera, with the person's face in a corner.</summary>
    SceneObject MakeRecording(string face)
    {
        var recording = Group("camera",
            Picture("Canvas/street", Framing.Cover).Fill(),
            passerBy.At(30, -50, 130, 250).Hide(),
            new TvNoise().Fill());
        recording.ClipChildren(cornerRadius: 8);
        if (face != "") recording.Add(SurveillanceDialog.Thumbnail(face).FromTopLeft(16, 16, 128, 96));
        return recording;
    }

    protected override void Started()
    {
        Object.FadeIn(0.3f);
        Run(Search());
    }

    Routine Search()
    {
        meter.FreshAcc(100);        // animates the meter
        yield return Until(() => meter.currentacc == 100);
        statusLabel.SetText(wasSeen ? "^surveillance10" : "^surveillance09");
        if (wasSeen) passerBy.Object.Active = true;
        else statusLabel.Color = Danger;
        canClose = true;
    }

    void Close()
    {
        if (canClose) Object.Destroy();
    }

    bool IKey.Takes(Key key) => true;
    void IKey.KeyDown(Key key) => Close();
}
