using Engine;

namespace Game;

/// <summary>What people write crosses a picture from right to left, each in a lane of its own.</summary>
public sealed class Danmu : Component
{
    const float Gap = 24;

    readonly Queue<int> lanes = [];
    readonly Dictionary<int, SceneObject> lastInLane = [];
    readonly Func<IEnumerable<int>> laneOrder;
    readonly float laneHeight;

    /// <param name="height">Of a lane. The first one runs along the top.</param>
    /// <param name="order">In which the lanes are used; asked again when all have been.</param>
    public Danmu(float height, Func<IEnumerable<int>> order)
    {
        (this.laneHeight, this.laneOrder) = (height, order);
        (Object.TakesPointer, Object.Clip) = (false, 0);
    }

    /// <param name="seconds">How long it takes for the way across, given the width of the picture and its own.</param>
    public void Fly(SceneObject line, Func<float, float> seconds)
    {
        if (lanes.Count == 0) foreach (var number in laneOrder()) lanes.Enqueue(number);
        var lane = lanes.Dequeue();
        // After whatever is still coming in there.
        var start = lastInLane.TryGetValue(lane, out var previous) && previous.Alive ? Math.Max(Object.Width, previous.X + previous.Width + Gap) : Object.Width;
        Object.Add(lastInLane[lane] = line);
        line.Pin(0, 1).At(start, -lane * laneHeight);
        Stage.Current.Arrange();
        line.MoveXTo(-line.Width, seconds(start + line.Width)).With(Eases.Linear).Then(line.Destroy);
    }
}
