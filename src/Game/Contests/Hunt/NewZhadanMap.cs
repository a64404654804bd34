using static Game.NewZhadanDialog;

namespace Game;

/// <summary>The map of the hunt. A red lamp pulses over it until a van is found; then the map zooms to each new van.</summary>
sealed class NewZhadanMap : Component
{
    const float ZoomedIn = 1.14f, ZoomSeconds = 1;

    /// <summary>Longest pause between a city's flickers, in seconds, and the share of time left below which they begin.</summary>
    const float MaxTremorPause = 9, TremorLimit = 0.9f;

    /// <summary>The lit country. Its margins keep the cities clear of the dock and of the notice of a new letter.</summary>
    readonly Country country = new()
    {
        ShadeColor = new(0xA0060B18),
        PanelMargins = new(HomeScene.DockWidth, 0, 170, 0),
    };

    readonly SceneObject land = Group("land");
    readonly SceneObject pinLayer = Group("pins");
    readonly List<ZhadanPos> pins = [];

    /// <summary>Says what to do next while there is no van to see on the map.</summary>
    readonly SceneObject notice;
    readonly SceneObject noticeLamp = Icon("lamp", 44, Brand.Accent);
    readonly Text noticeText = Label("^hunt_none", 24, Brand.Ink).Serif();

    public NewZhadanMap()
    {
        notice = MakeNotice();
        country.Object.TakesPointer = false;
        country.View.Add(
            pinLayer.Fill(),
            notice.InDrawing(714, 414, 540, 92));        // between the cities
        Object.ClipChildren();
        this.WithChildren(land.Fill().WithChildren(country));
    }

    SceneObject MakeNotice()
    {
        var ground = new Panel { Color = Brand.Ground.WithAlpha(205), Border = Brand.Accent.WithAlpha(120), Radius = 16 };
        ground.TakesPointer = false;
        return ground.WithChildren(
            noticeLamp.Name("red").FromLeft(20),
            noticeText.Fill(left: 80, right: 16));
    }

    protected override void Started()
    {
        UpdateSafeMarks(isNews: false);
        Repeat(first: 0.5f, every: 0.5f, () => UpdateSafeMarks(isNews: true));
    }

    // --- harmless vans -----------------------------------------------------------------------------------------

    /// <summary>The shining marks of vans that are harmless.</summary>
    readonly Dictionary<HuntVan, SceneObject> safeMarks = [];

    /// <summary>True once a lamp has been put out in this try. Then the notice asks for the next van.</summary>
    bool hasNewSafe;

    /// <summary>Marks the place of each harmless van, and removes marks of vans that aren't harmless any more.</summary>
    /// <param name="isNews">True to zoom to new marks; false for vans that were harmless before the map opened.</param>
    void UpdateSafeMarks(bool isNews)
    {
        if (HuntState.IsLampBeingPutOut) return;        // the mark appears when the player has seen that
        foreach (var van in HuntState.Plan.Vans)
        {
            var isSafe = HuntState.IsSafe(van);
            if (!isSafe && safeMarks.Remove(van, out var outdated)) outdated.Destroy();
            if (!isSafe || safeMarks.ContainsKey(van)) continue;
            var mark = AddSafeMark(van);
            if (isNews) AnnounceSafe(van, mark);
        }
    }

    SceneObject AddSafeMark(HuntVan van)
    {
        var disc = new Panel { Color = Brand.Ground, Border = Theme.Lamp, BorderWidth = 2, Radius = 24, TakesPointer = false };
        disc.WithChildren(Icon("lamp", 30, Theme.Lamp).At(0, 0));
        var mark = Group("safe",
            Picture("Canvas/halo").At(0, 0, 170, 170),
            disc.At(0, 0, 48, 48));

        var city = Country.Land.Cities[van.City];
        country.View.Add(mark.InDrawing(city.X, city.Y + ZhadanPos.ParkedOffset, 0, 0));
        safeMarks[van] = mark;
        return mark;
    }

    void AnnounceSafe(HuntVan van, SceneObject mark)
    {
        hasNewSafe = true;      // from now on, the notice asks for the next van
        HideNotice();
        ZoomTo(van.City);
        mark.Scale = new(2.4f);
        mark.ScaleTo(1, 0.8f).With(Eases.OutBack);
    }

    // --- the notice --------------------------------------------------------------------------------------------

    /// <summary>Writes into the notice that the player should open the letter, or after that the hint, if there is one.</summary>
    public void SetNotice(string hint)
    {
        var isLetterOpened = HuntState.StartedStage is not null;
        if (!isLetterOpened) noticeText.SetText(RequestToRead());
        else if (hint != "") noticeText.SetText(hint);
    }

    /// <summary>Returns the text that asks the player to open the letter.</summary>
    string RequestToRead()
    {
        if (hasNewSafe) return "^hunt_next";
        return HuntState.Plan.Vans.Any(HuntState.IsSafe) ? "^hunt_letter" : "^hunt_none";
    }

    public void ShowNotice()
    {
        StopRoutines();
        notice.Active = true;
        Run(PulseNoticeLamp());
    }

    Routine PulseNoticeLamp()
    {
        while (true)
        {
            yield return noticeLamp.FadeTo(0.3f, 1);
            yield return 0.5f;
            yield return noticeLamp.FadeTo(1, 1);
            yield return 1;
        }
    }

    public void HideNotice()
    {
        StopRoutines();
        notice.Active = false;
    }

    // --- vans --------------------------------------------------------------------------------------------------

    public IReadOnlyList<ZhadanPos> Vans => pins;

    /// <summary>Removes all vans from the map and shows the notice again, except in the last minute.</summary>
    public void RemoveVans()
    {
        pinLayer.DestroyChildren();
        pins.Clear();
        if (HuntState.IsLastMinute) HideNotice(); else ShowNotice();
    }

    /// <summary>Shows where the van is by this clue, instead of where older clues have placed it.</summary>
    public void ShowVan(HuntPoint point)
    {
        foreach (var outdated in pins.Where(pin => point.Hides.Contains(pin.Point.Clue))) outdated.Hide();
        var pin = new ZhadanPos(point);
        pins.Add(pin);
        pinLayer.Add(pin);
        ZoomTo(point.City);
    }

    /// <summary>Zooms in on a city for a moment, and out again. The city stays at its place on the screen.</summary>
    void ZoomTo(string city)
    {
        var shift = country.PlaceOf(city) * (1 - ZoomedIn);     // moves the land back by as much as the zoom moves the city
        land.KillTweens();
        Zoom(ZoomedIn, shift).Then(() => Zoom(1, Vector2.Zero));

        Tween Zoom(float zoom, Vector2 to)
        {
            land.ScaleTo(zoom, ZoomSeconds).With(Eases.InOutQuad);
            return land.MoveTo(to.X, to.Y, ZoomSeconds).With(Eases.InOutQuad);
        }
    }

    // --- lights ------------------------------------------------------------------------------------------------

    /// <summary>Lets the lights of a random city flicker now and then, more often as time runs out.</summary>
    /// <param name="shareLeft">Share of the time left; 1 while no clock runs.</param>
    public void StartTremors(Func<float> shareLeft)
    {
        country.Run(Trembling());

        Routine Trembling()
        {
            while (true)
            {
                yield return MaxTremorPause * shareLeft() + 0.4f;
                if (shareLeft() > TremorLimit) continue;
                var cityIndex = RandomSource.Shared.Next(Country.Land.Cities.Count);
                var cityLights = country.AllLights.ElementAt(cityIndex);
                foreach (var alpha in new[] { 0.1f, 0.8f, 0.2f, 1 }) yield return cityLights.FadeTo(alpha, 0.09f);
            }
        }
    }

    /// <summary>Switches off one city after the other, together with the marks there.</summary>
    public void GoDark()
    {
        HideNotice();
        country.StopRoutines();     // no more flickering lights
        foreach (var (i, city) in Country.Land.Cities.Keys.Index())
        {
            var marks = safeMarks.Where(mark => mark.Key.City == city).Select(mark => mark.Value);
            foreach (var light in marks.Append(country.LightsOf(city))) light.FadeTo(0.06f, 0.15f).After(0.2f * i);
        }
    }

    // Old names.
    public void FreshType() => RemoveVans();
    public void HaveBoom() => HideNotice();
}
