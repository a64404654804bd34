namespace Game;

/// <summary>Comments of viewers that fly across a picture from right to left, each in its own lane.</summary>
public sealed class Danmu : Component
{
    const float Gap = 24;

    Queue<int> lanes = [];      // those to use next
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

    /// <summary>Lets a comment fly across the picture, from beyond the right edge to beyond the left one.</summary>
    /// <param name="seconds">Returns the seconds for the whole way, given its length.</param>
    public void Launch(SceneObject comment, Func<float, float> seconds)
    {
        var lane = NextLane();
        var startX = StartXIn(lane);
        lastInLane[lane] = comment;
        Object.Add(comment.FromTopLeft(startX, lane * laneHeight));
        Stage.Current.Arrange();        // gives the comment its width
        var distance = startX + comment.Width;
        comment.MoveXTo(-comment.Width, seconds(distance)).With(Eases.Linear).Then(comment.Destroy);
    }

    int NextLane()
    {
        if (lanes.Count == 0) lanes = new(laneOrder());
        return lanes.Dequeue();
    }

    /// <summary>Returns where a comment starts: at the right edge, or behind the previous comment in this lane.</summary>
    float StartXIn(int lane)
    {
        var rightEdge = Object.Width;
        var previous = lastInLane.GetValueOrDefault(lane);
        if (previous is not { Alive: true }) return rightEdge;
        return Math.Max(rightEdge, previous.X + previous.Width + Gap);
    }
}
