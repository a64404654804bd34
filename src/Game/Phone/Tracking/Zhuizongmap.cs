using System.Numerics;
using Data;
using Engine;

namespace Game;

/// <summary>
/// The map of the city with the route of one telephone. Where the signal is lost
/// in a crowd, the route stops until the player has found the face on the radar.
/// </summary>
sealed partial class Zhuizongmap : Component
{
    const float WalkSpeed = 60;     // units of the drawing a second
    const float StartDelay = 3;     // seconds before the telephone starts to move

    readonly ZhuizongDialog zhuizongDialog;
    readonly TrackedRow target;
    readonly Route route;
    readonly string[] places;       // names, in the order of the route
    readonly bool isTraced;      // if the whole route was followed before

    /// <summary>Index of the next place.</summary>
    int nextPlace;

    /// <summary>
    /// Number of the crowd that the telephone goes to or is lost in, counted from 1. It
    /// equals the next place's index, because a crowd lies before each place but the first.
    /// </summary>
    int CurrentCrowd => nextPlace;

    /// <summary>True while the signal is lost in a crowd, until the player has found the face.</summary>
    bool isLost;

    /// <summary>Points of the route that the telephone has passed.</summary>
    readonly List<Vector2> trail = [];

    protected override void Started() => Run(isTraced ? ShowAllDot() : Go());

    /// <summary>Follows the route. What was followed before the window was last closed is shown at once.</summary>
    Routine Go()
    {
        InitMap();
        Run(PreparePictures());
        yield return StartDelay;
        yield return ZoomIn();
        ShowNextPlace();       // the route begins at a place
        var facesFound = FoundCount;
        var crowdsPassed = 0;
        foreach (var leg in route.Legs)
        {
            SetWeakSignal(leg.IsWeak);
            // Up to the first crowd whose face is still missing; without any face, the hunt begins anew.
            var wasFollowedBefore = facesFound > 0 && crowdsPassed <= facesFound;
            if (wasFollowedBefore)
            {
                AddToTrail(leg);
                MoveTo(trail[^1]);
            }
            else yield return Walk(PointsOf(leg));
            if (!leg.EndsInCrowd) continue;
            var isFaceFound = crowdsPassed < facesFound;
            if (!isFaceFound) yield return LoseSignal();
            crowdsPassed++;
            ShowNextPlace();
        }
        ShowWholeRoute(0.8f);
        zhuizongDialog.EndHunt();
    }

    /// <summary>
    /// Adds a whole leg to the trail, without its first point: there the leg before it ended, or <see cref="InitMap"/> has begun.
    /// </summary>
    void AddToTrail(RouteLeg leg) => trail.AddRange(PointsOf(leg)[1..]);

    /// <summary>
    /// Number of crowds in which the player has found the face. It is saved, so
    /// that the hunt continues in the next crowd after the window was closed.
    /// </summary>
    int FoundCount => Enumerable.Range(1, places.Length).TakeWhile(crowd => playerdata.opened.Contains(SaveKeyOf(crowd))).Count();

    string SaveKeyOf(int crowd) => $"Dialog/zhuizongDialog {target.ID} {crowd}";

    /// <summary>Moves the telephone along the points at a constant speed.</summary>
    Tween Walk(Vector2[] way)
    {
        var length = LengthOf(way);
        var next = 1;
        var passed = 0f;        // up to the point before the next one
        return Tween.Run(Object, length / WalkSpeed, share => WalkTo(share * length)).With(Eases.Linear);

        void WalkTo(float walked)
        {
            const float tolerance = 0.01f;      // sums of lengths are rounded, and the last point has to be reached
            while (next < way.Length && walked >= passed + DistanceTo(next) - tolerance)
            {
                passed += DistanceTo(next);
                trail.Add(way[next]);
                next++;
            }
            var hasArrived = next == way.Length;
            MoveTo(hasArrived ? way[^1] : Vector2.Lerp(way[next - 1], way[next], (walked - passed) / DistanceTo(next)));
        }

        float DistanceTo(int point) => Vector2.Distance(way[point - 1], way[point]);
    }

    internal static float LengthOf(Vector2[] way) => way.Zip(way.Skip(1), Vector2.Distance).Sum();

    /// <summary>
    /// Shows the name of the next place, which the telephone has just reached.
    /// Only the destination is named in advance, where the route will end.
    /// </summary>
    void ShowNextPlace()
    {
        var isDestination = nextPlace == places.Length - 1;
        var position = isDestination ? PointsOf(route.Legs[^1])[^1] : trail[^1];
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

    /// <summary>Opens the radar, or brings it to the front.</summary>
    void OpenRadar()
    {
        if (Windows.Find<ShenzhuizongPanel>() is { } open)
        {
            open.Object.ToFront();      // a click in the dock can have put the map in front of it
            return;
        }
        if (!isLost) return;
        var face = CurrentCrowd - 1;      // each crowd has its own; crowds are counted from 1, faces from 0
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
    Routine ShowAllDot()
    {
        InitMap();
        ShowNextPlace();       // the route begins at a place
        foreach (var leg in route.Legs)
        {
            AddToTrail(leg);
            if (leg.EndsInCrowd) ShowNextPlace();       // behind each crowd lies a place
        }
        yield return 0.5f;
        ShowWholeRoute(0);
    }

    protected override void Destroyed() => Windows.Find<ShenzhuizongPanel>()?.Object.Destroy();
}
