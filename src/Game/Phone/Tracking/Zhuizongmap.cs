using System.Numerics;
using Data;
using Engine;

namespace Game;

/// <summary>
/// The city, and the way of one telephone through it. Where it gets lost among others, it waits until the player has found the face on the radar.
/// </summary>
sealed partial class Zhuizongmap : Component
{
    // Units of the drawing that he walks in a second; seconds before he sets out.
    const float Pace = 60, Rest = 3;

    ZhuizongDialog zhuizongDialog = null!;
    TrackedRow target = null!;
    Route route = null!;
    string[] places = [];

    /// <summary>Number of the next place. The face to find at a stop is the one before it.</summary>
    int keypos;
    bool isTraced, isLost;

    /// <summary>Where he has been, and is.</summary>
    readonly List<Vector2> trail = [];

    /// <summary>He stands among others, and somebody must look at the faces.</summary>
    internal bool IsLost => isLost;

    protected override void Started() => Run(isTraced ? ShowAllDot() : Go());

    Routine Go()
    {
        InitMap();
        Run(Approach());
        yield return Rest;
        yield return ZoomIn();
        Arrive();
        var found = Found;
        foreach (var leg in route.Legs)
        {
            Blur(leg.Weak);
            if (found > 0 && keypos <= found + 1)
            {
                trail.AddRange(Way(leg)[1..]);
                MoveTo(trail[^1]);
            }
            else yield return Walk(Way(leg));
            if (!leg.Search) continue;
            if (keypos > found)
            {
                Lose();
                yield return Until(() => !isLost);
            }
            Arrive();
        }
        EndOfWay(0.8f);
        zhuizongDialog.HuntIsOver();
    }

    /// <summary>In how many crowds the player has found him, also when the window was closed since. He waits in the next one.</summary>
    int Found => Enumerable.Range(1, places.Length).TakeWhile(crowd => playerdata.opened.Contains(NameOf(crowd))).Count();

    string NameOf(int crowd) => $"Dialog/zhuizongDialog {target.ID} {crowd}";

    /// <summary>At an even pace, round all corners.</summary>
    Tween Walk(Vector2[] way)
    {
        var (next, passed, length) = (1, 0f, way.Zip(way.Skip(1), Vector2.Distance).Sum());
        return Tween.Run(Object, length / Pace, t =>
        {
            var far = t * length;
            for (float step; next < way.Length && far >= passed + (step = Vector2.Distance(way[next - 1], way[next])) - 0.01f; passed += step) trail.Add(way[next++]);
            MoveTo(next == way.Length ? way[^1] : Vector2.Lerp(way[next - 1], way[next], (far - passed) / Vector2.Distance(way[next - 1], way[next])));
        }).With(Eases.Linear);
    }

    /// <summary>A place with a name.</summary>
    void Arrive()
    {
        ShowStop(places[keypos], keypos == places.Length - 1 ? Way(route.Legs[^1])[^1] : trail[^1]);
        zhuizongDialog.UpdateAddress(places[keypos]);
        keypos++;
    }

    void Lose()
    {
        isLost = true;
        ShowWarning();
        Intrusion.Sound("heart");
    }

    /// <summary>The player looks at the faces.</summary>
    void ClickQuestion()
    {
        // It may lie behind the map, when the dock has brought that to the front.
        if (Windows.Find<ShenzhuizongPanel>() is { } open) open.Object.ToFront();
        else if (isLost) Windows.Open<ShenzhuizongPanel>(radar => (radar.zhuizongmap, radar.data36id, radar.face) = (this, target.ID.ToString(), keypos - 1));
    }

    /// <summary>The player has found the face.</summary>
    internal void Find()
    {
        if (keypos == places.Length - 1) zhuizongDialog.Trace(); else gameManager.player.KeepOpen(NameOf(keypos));
    }

    /// <summary>It is he: on he goes.</summary>
    internal void GoOn()
    {
        isLost = false;
        HideWarning();
    }

    /// <summary>The whole way at once, as it was followed before.</summary>
    Routine ShowAllDot()
    {
        InitMap();
        Arrive();
        foreach (var leg in route.Legs)
        {
            trail.AddRange(Way(leg)[1..]);
            if (leg.Search) Arrive();
        }
        yield return 0.5f;
        EndOfWay(0);
    }

    protected override void Destroyed() => Windows.Find<ShenzhuizongPanel>()?.Object.Destroy();
}
