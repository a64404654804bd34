using Engine;

namespace Game;

/// <summary>Comments of viewers that fly across a picture from right to left, each in its own lane.</summary>
public sealed class Danmu : Component
{
    const float Gap = 24;

    readonly Queue<int> lanes = [];
    readonly Dictionary<int, SceneObject> lastInLane = [];
    readonly Func<IEnumerable<int>> laneOrder;
    readonly float laneHeight;

    /// <param name="height">Height of a lane; the first lane is at the top.</param>
    /// <param name="order">Returns the order in which the lanes are used; called again after all have been used.</param>
    public Danmu(float height, Func<IEnumerable<int>> order)
    {
        laneHeight = height;
        laneOrder = order;
        Object.TakesPointer = false;
        Object.ClipChildren();
    }

    /// <summary>Lets a line fly across the picture.</summary>
    /// <param name="seconds">Returns the seconds for the whole way, given its length.</param>
    public void Launch(SceneObject line, Func<float, float> seconds)
    {
        var lane = TakeLane();
        var start = Object.Width;       // just beyond the right edge
        // Behind the previous line, if that hasn't fully entered.
        if (lastInLane.TryGetValue(lane, out var previous) && previous.Alive)
            start = Math.Max(start, previous.X + previous.Width + Gap);
        lastInLane[lane] = line;
        Object.Add(line);
        line.FromTopLeft(start, lane * laneHeight);
        Stage.Current.Arrange();        // gives the line its width
        var distance = start + line.Width;
        line.MoveXTo(-line.Width, seconds(distance)).With(Eases.Linear).Then(line.Destroy);
    }

    int TakeLane()
    {
        if (lanes.Count == 0)
        {
            foreach (var number in laneOrder()) lanes.Enqueue(number);
        }
        return lanes.Dequeue();
    }
}
