namespace Game;

/// <summary>The map of the city with a telephone's route, which stops where the signal is lost in a crowd.</summary>
sealed partial class Zhuizongmap : Component
{
    const float WalkSpeed = 60;     // units of the drawing a second
    const float StartDelay = 3;     // seconds before the telephone starts to move

    readonly ZhuizongDialog zhuizongDialog;
    readonly TrackedRow target;
    readonly Route route;
    readonly string[] places;       // names, in the order of the route
    readonly bool isTraced;      // if the whole route was followed before

    int nextPlace;

    /// <summary>
    /// Number of the crowd that the telephone goes to or is lost in, counted from 1. It equals the
    /// next place's index, because the telephone passes one crowd on its way to each place but the first.
    /// </summary>
    int CurrentCrowd => nextPlace;

    /// <summary>True while the signal is lost in a crowd, until the player has found the face.</summary>
    bool isLost;

    /// <summary>Points of the route that the telephone has passed.</summary>
    readonly List<Vector2> trail = [];

    protected override void Started() => Run(isTraced ? ShowRouteAtOnce() : Go());

    /// <summary>Follows the route. What was followed before the window was last closed is shown at once.</summary>
    Routine Go()
    {
        InitMap();
        Run(PreparePictures());
        yield return StartDelay;
        yield return ZoomIn();
        ShowNextPlace();       // where the route begins
        var crowdToSearch = FirstCrowdToSearch;
        var isContinued = crowdToSearch > 1;        // a face was found before the window was last closed
        var crowd = 1;      // the next one on the route
        foreach (var leg in route.Legs)
        {
            telephone.IsWeak = leg.IsWeak;
            var wasFollowedBefore = isContinued && crowd <= crowdToSearch;
            if (wasFollowedBefore) JumpAlong(leg);
            else yield return Walk(PointsOf(leg));
            if (!leg.EndsInCrowd) continue;
            var isFaceFound = crowd < crowdToSearch;
            if (!isFaceFound) yield return LoseSignal();
            crowd++;
            ShowNextPlace();
        }
        ShowWholeRoute(fadeTime: 0.8f);
        zhuizongDialog.EndHunt();
    }

    /// <summary>Puts the telephone at the end of a leg at once.</summary>
    void JumpAlong(RouteLeg leg)
    {
        AddToTrail(leg);
        MoveTo(trail[^1]);
    }

    /// <summary>Adds a leg to the trail without its first point, which the leg before or <see cref="InitMap"/> added.</summary>
    void AddToTrail(RouteLeg leg) => trail.AddRange(PointsOf(leg)[1..]);

    /// <summary>Number of the first crowd whose face is still missing. The hunt continues there after a break.</summary>
    int FirstCrowdToSearch
    {
        get
        {
            var crowd = 1;
            while (playerdata.opened.Contains(SaveKeyOf(crowd))) crowd++;
            return crowd;
        }
    }

    /// <param name="crowd">Number of the crowd, counted from 1.</param>
    string SaveKeyOf(int crowd) => $"Dialog/zhuizongDialog {target.ID} {crowd}";

    /// <summary>Moves the telephone along the points at a constant speed.</summary>
    Tween Walk(Vector2[] way)
    {
        var length = LengthOf(way);
        var next = 1;           // index of the next point
        var passed = 0f;        // length of the way up to the point before it
        return Tween.Run(Object, length / WalkSpeed, share => WalkTo(share * length)).With(Eases.Linear);

        void WalkTo(float walked)
        {
            const float tolerance = 0.01f;      // sums of lengths are rounded, and the last point has to be reached
            while (next < way.Length && walked >= passed + LengthBefore(next) - tolerance)
            {
                passed += LengthBefore(next);
                trail.Add(way[next]);
                next++;
            }
            var hasArrived = next == way.Length;
            if (hasArrived)
            {
                MoveTo(way[^1]);
                return;
            }
            var share = (walked - passed) / LengthBefore(next);
            MoveTo(Vector2.Lerp(way[next - 1], way[next], share));
        }

        // The distance between a point and the one before it.
        float LengthBefore(int point) => Vector2.Distance(way[point - 1], way[point]);
    }

    /// <summary>Returns the sum of the distances between neighbouring points.</summary>
    internal static float LengthOf(Vector2[] way) => way.Zip(way.Skip(1), Vector2.Distance).Sum();

    /// <summary>Marks the place that the telephone has reached; the last one in advance, at the end of the route.</summary>
    void ShowNextPlace()
    {
        var isLast = nextPlace == places.Length - 1;
        var position = isLast ? PointsOf(route.Legs[^1])[^1] : trail[^1];
        AddStop(places[nextPlace], position);
        zhuizongDialog.UpdateAddress(places[nextPlace]);
        nextPlace++;
    }

    /// <summary>Loses the signal in a crowd until the player has found the face.</summary>
    Routine LoseSignal()
    {
        isLost = true;
        ShowWarning();
        Intrusion.PlaySound("heart");
        yield return Until(() => !isLost);
    }

    void OpenRadar()
    {
        if (Windows.Find<ShenzhuizongPanel>() is { } openRadar)
        {
            openRadar.Object.ToFront();     // a click in the dock can have put the map in front of the radar
            return;
        }
        if (!isLost) return;
        var face = CurrentCrowd - 1;      // each crowd has its own face; crowds are counted from 1, faces from 0
        Windows.Open(new ShenzhuizongPanel(target.ID.ToString(), face, map: this));
    }

    /// <summary>Saves that the face was found in this crowd; after the last crowd, that the whole route is known.</summary>
    internal void OnFaceFound()
    {
        var isLastCrowd = CurrentCrowd == places.Length - 1;
        if (isLastCrowd) zhuizongDialog.SaveRoute(); else gameManager.player.SetOpened(SaveKeyOf(CurrentCrowd));
    }

    /// <summary>Continues the route after the face was found.</summary>
    internal void GoOn()
    {
        isLost = false;
        HideWarning();
    }

    /// <summary>Shows the whole route at once, because it was followed before.</summary>
    Routine ShowRouteAtOnce()
    {
        InitMap();
        ShowNextPlace();       // where the route begins
        foreach (var leg in route.Legs)
        {
            AddToTrail(leg);
            if (leg.EndsInCrowd) ShowNextPlace();
        }
        yield return 0.5f;
        ShowWholeRoute(fadeTime: 0);
    }

    protected override void Destroyed() => Windows.Find<ShenzhuizongPanel>()?.Object.Destroy();
}
