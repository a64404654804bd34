using System.Numerics;
using Data;
using Engine;

namespace Game;

/// <summary>The country on Lamp Night. As long as no van is found a red lamp breathes over it; then it leans to wherever one is.</summary>
sealed class NewZhadanMap : Component
{
    const float ZoomedIn = 1.14f, ZoomSeconds = 1;

    /// <summary>Seconds between two tremors of the grid, with all the time left; and the share of time from which on it trembles.</summary>
    const float MaxTremorPause = 9, TremorLimit = 0.9f;

    /// <summary>Tonight there is a lamp in every window. Neither the dock nor a letter that comes hides a city.</summary>
    readonly Country country = new() { Shade = new(0xA0060B18), Covered = new(HomeScene.Dock, 0, 170, 0) };
    readonly SceneObject land = Group("land");
    readonly SceneObject red;
    readonly Text noticeText = Label("^hunt_none", 24, NewZhadanDialog.Brand.Ink);
    readonly List<ZhadanPos> pins = [];

    public NewZhadanMap()
    {
        var lamp = Icon("lamp", 44, NewZhadanDialog.Brand.Accent);
        var ground = new Panel { Color = NewZhadanDialog.Brand.Ground.WithAlpha(205), Border = NewZhadanDialog.Brand.Accent.WithAlpha(120), Radius = 16, TakesPointer = false };
        red = lamp.Name("red");
        // Between the cities.
        Notice = ground.Holds(red.Pin(0, 0.5f).At(20, 0), noticeText.Serif().Fill(80, 0, 16)).Anchor(0, 1).At(714, -414, 540, 92);
        country.Object.TakesPointer = false;
        Object.Clip = 0;
        this.Holds(land.Fill().Holds(country));
        country.View.Add(PinLayer.Fill(), Notice);
    }

    /// <summary>Says that nothing is found yet.</summary>
    SceneObject Notice { get; }

    SceneObject PinLayer { get; } = Group("pins");

    public IReadOnlyList<ZhadanPos> ShowList => pins;

    // --- lamps that are only lamps -----------------------------------------------------------------------------

    readonly Dictionary<HuntVan, SceneObject> safeLamps = [];

    /// <summary>True once a lamp has been put out on this map. Another try has a new map, and looks for the same van again.</summary>
    bool hasNewSafe;

    protected override void Started()
    {
        UpdateSafeLamps(isNews: false);
        Repeat(0.5f, 0.5f, () => UpdateSafeLamps(isNews: true));
    }

    /// <summary>They shine where their vans stand, however they were found.</summary>
    void UpdateSafeLamps(bool isNews)
    {
        if (HuntState.IsLampBeingPutOut) return;
        foreach (var van in HuntState.Plan.Vans)
        {
            if (HuntState.IsSafe(van) == safeLamps.ContainsKey(van)) continue;
            if (safeLamps.Remove(van, out var gone)) { gone.Destroy(); continue; }
            var city = Country.Land.Cities[van.City];
            country.View.Add(safeLamps[van] = MakeSafeLamp().At(city.X, -city.Y - ZhadanPos.ParkedOffset, 0, 0));
            if (!isNews) continue;
            hasNewSafe = true;
            HaveBoom();
            ZoomTo(van.City);
            safeLamps[van].Scale = new(2.4f);
            safeLamps[van].ScaleTo(1, 0.8f).With(Eases.OutBack);
        }
    }

    static SceneObject MakeSafeLamp() => Group("safe", Picture("Canvas/halo").At(0, 0, 170, 170), new Panel { Color = NewZhadanDialog.Brand.Ground, Border = Theme.Lamp, BorderWidth = 2, Radius = 24, TakesPointer = false }
        .Holds(Icon("lamp", 30, Theme.Lamp).At(0, 0)).At(0, 0, 48, 48)).Anchor(0, 1);

    /// <param name="hint">What to do next, once the letter has been read.</param>
    public void ShowNotice(string hint)
    {
        if (HuntState.StartedStage is not null) noticeText.Say(hint);
        else if (hasNewSafe) noticeText.Say("^hunt_next");
        else noticeText.Say(HuntState.Plan.Vans.Any(HuntState.IsSafe) ? "^hunt_letter" : "^hunt_none");
    }

    /// <summary>No van is found.</summary>
    public void FreshType()
    {
        PinLayer.DestroyChildren();
        pins.Clear();
        StopRoutines();
        Notice.Active = !HuntState.IsLastMinute;
        Run(NoBoom());
    }

    Routine NoBoom()
    {
        while (true)
        {
            yield return red.FadeTo(0.3f, 1);
            yield return 0.5f;
            yield return red.FadeTo(1, 1);
            yield return 1;
        }
    }

    /// <summary>There is something to see.</summary>
    public void HaveBoom()
    {
        StopRoutines();
        Notice.Active = false;
    }

    public void ShowVan(HuntPoint point)
    {
        foreach (var place in pins.Where(place => point.Hides.Contains(place.Point.Clue))) place.Hide();
        var pin = new ZhadanPos(point);
        pins.Add(pin);
        PinLayer.Add(pin);
        ZoomTo(point.City);
    }

    /// <summary>The city stays where it is, and the land around it comes nearer for a moment. Then all of it is to be seen again.</summary>
    void ZoomTo(string city)
    {
        land.KillTweens();
        Zoom(ZoomedIn, country.PlaceOf(city) * (1 - ZoomedIn)).Then(() => Zoom(1, default));

        Tween Zoom(float zoom, Vector2 to)
        {
            land.ScaleTo(zoom, ZoomSeconds).With(Eases.InOutQuad);
            return land.MoveTo(to.X, to.Y, ZoomSeconds).With(Eases.InOutQuad);
        }
    }

    /// <summary>The lights of a city tremble now and then, the more often the less time is left.</summary>
    /// <param name="shareLeft">Of the time that is left; 1 while no clock runs.</param>
    public void StartTremors(Func<float> shareLeft)
    {
        country.Run(Trembling());

        Routine Trembling()
        {
            while (true)
            {
                yield return MaxTremorPause * shareLeft() + 0.4f;
                if (shareLeft() > TremorLimit) continue;
                var city = country.Cities.ElementAt(Random.Shared.Next(Country.Land.Cities.Count));
                foreach (var alpha in new[] { 0.1f, 0.8f, 0.2f, 1 }) yield return city.FadeTo(alpha, 0.09f);
            }
        }
    }

    /// <summary>One city after the other, and the lamps that were safe with them.</summary>
    public void GoDark()
    {
        HaveBoom();
        country.StopRoutines();
        foreach (var (i, city) in Country.Land.Cities.Keys.Index())
            foreach (var light in safeLamps.Where(lamp => lamp.Key.City == city).Select(lamp => lamp.Value).Append(country.City(city))) light.FadeTo(0.06f, 0.15f).After(0.2f * i);
    }
}
