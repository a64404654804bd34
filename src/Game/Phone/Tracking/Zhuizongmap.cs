using System.Numerics;
using Data;
using Engine;

namespace Game;

/// <summary>The map of the city with the route of one telephone. Where the signal is lost in a crowd, it waits until the player has found the face on the radar.</summary>
sealed partial class Zhuizongmap : Component
{
    // Units of the drawing per second; seconds before he sets out.
    const float WalkSpeed = 60, StartDelay = 3;

    ZhuizongDialog zhuizongDialog = null!;
    TrackedRow target = null!;
    Route route = null!;
    string[] places = [];

    /// <summary>Index of the next place. The face to find at a stop belongs to the one before it.</summary>
    int keypos;
    bool isTraced, isLost;

    /// <summary>Points that he has passed, up to where he is.</summary>
    readonly List<Vector2> trail = [];

    /// <summary>True while he is lost in a crowd, until the player has found his face.</summary>
    internal bool IsLost => isLost;

    protected override void Started() => Run(isTraced ? ShowAllDot() : Go());

    Routine Go()
    {
        InitMap();
        Run(PreparePictures());
        yield return StartDelay;
        yield return ZoomIn();
        ReachPlace();
        var found = FoundCount;
        foreach (var leg in route.Legs)
        {
            SetWeakSignal(leg.IsWeak);
            if (found > 0 && keypos <= found + 1)
            {
                trail.AddRange(PointsOf(leg)[1..]);
                MoveTo(trail[^1]);
            }
            else yield return Walk(PointsOf(leg));
            if (!leg.EndsInCrowd) continue;
            if (keypos > found)
            {
                LoseSignal();
                yield return Until(() => !isLost);
            }
            ReachPlace();
        }
        ShowWholeRoute(0.8f);
        zhuizongDialog.EndHunt();
    }

    /// <summary>Number of crowds in which the player has found him. It is saved, so that the hunt continues in the next crowd after the window was closed.</summary>
    int FoundCount => Enumerable.Range(1, places.Length).TakeWhile(crowd => playerdata.opened.Contains(SaveKeyOf(crowd))).Count();

    string SaveKeyOf(int crowd) => $"Dialog/zhuizongDialog {target.ID} {crowd}";

    /// <summary>Moves along the points at a constant speed.</summary>
    Tween Walk(Vector2[] way)
    {
        var length = way.Zip(way.Skip(1), Vector2.Distance).Sum();
        var next = 1;
        var passed = 0f;        // up to the point before the next one
        return Tween.Run(Object, length / WalkSpeed, t =>
        {
            var walked = t * length;
            while (next < way.Length && walked >= passed + StepLength() - 0.01f)
            {
                passed += StepLength();
                trail.Add(way[next]);
                next++;
            }
            MoveTo(next == way.Length ? way[^1] : Vector2.Lerp(way[next - 1], way[next], (walked - passed) / StepLength()));
        }).With(Eases.Linear);

        float StepLength() => Vector2.Distance(way[next - 1], way[next]);
    }

    /// <summary>Shows the name of the place that he has reached.</summary>
    void ReachPlace()
    {
        var isLast = keypos == places.Length - 1;
        ShowStop(places[keypos], isLast ? PointsOf(route.Legs[^1])[^1] : trail[^1]);
        zhuizongDialog.UpdateAddress(places[keypos]);
        keypos++;
    }

    void LoseSignal()
    {
        isLost = true;
        ShowWarning();
        Intrusion.PlaySound("heart");
    }

    /// <summary>Opens the radar, or brings it to the front.</summary>
    void ClickQuestion()
    {
        // The dock may have brought the map before it.
        if (Windows.Find<ShenzhuizongPanel>() is { } open) open.Object.ToFront();
        else if (isLost)
            Windows.Open<ShenzhuizongPanel>(radar =>
            {
                radar.zhuizongmap = this;
                radar.data36id = target.ID.ToString();
                radar.face = keypos - 1;
            });
    }

    /// <summary>Saves that the face was found here.</summary>
    internal void OnFaceFound()
    {
        if (keypos == places.Length - 1) zhuizongDialog.SaveRoute(); else gameManager.player.SetOpened(SaveKeyOf(keypos));
    }

    /// <summary>Continues the route after the face was found.</summary>
    internal void GoOn()
    {
        isLost = false;
        HideWarning();
    }

    /// <summary>Shows the whole route at once, if it was followed before.</summary>
    Routine ShowAllDot()
    {
        InitMap();
        ReachPlace();
        foreach (var leg in route.Legs)
        {
            trail.AddRange(PointsOf(leg)[1..]);
            if (leg.EndsInCrowd) ReachPlace();
        }
        yield return 0.5f;
        ShowWholeRoute(0);
    }

    protected override void Destroyed() => Windows.Find<ShenzhuizongPanel>()?.Object.Destroy();
}
