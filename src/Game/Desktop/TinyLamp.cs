using Data;
using Engine;

namespace Game;

/// <summary>A lamp the size of an icon, in the lower right corner. It came with the attack, it is lit, and it stays, whatever covers the desk.</summary>
sealed class TinyLamp : Component
{
    const string Listens = "^saolei_listens";
    const float Politeness = 2.5f;

    public static SceneObject Make()
    {
        var lamp = Group("tinylamp", Picture("Canvas/halo").At(0, 0, 190, 190), Picture("Desktop/lampkin").At(0, 0, 30, 37)).Pin(1, 0).At(-28, 26, 30, 37);
        lamp.Layer = Above.Call + 1;
        return lamp;
    }

    /// <summary>The same on the desk of whoever is still listened to. What follows from a click on it stands in the story's rules.</summary>
    internal static SceneObject OnDesk()
    {
        var lamp = new TinyLamp();
        Make().With(lamp).OnClick(lamp.Answer).Layer = Above.Goals;
        return lamp.Hint(Listens, Side.Left);
    }

    /// <summary>A click: the story's rules say what follows; where they say nothing, or somebody digs in it already, the lamp answers politely.</summary>
    void Answer()
    {
        if (Contest.DeskIsFree && Consequences.Of(Occasion.Lamp) is { Length: > 0 } follows) { Consequences.Do(follows); return; }
        var bubble = Object.Find("hint")!;
        var words = bubble.GetBelow<Text>().First();
        words.Say("^saolei_greets");
        (bubble.Active, bubble.Alpha) = (true, 1);
        StopTimers();
        Delay(Politeness, () =>
        {
            bubble.Active = false;
            words.Say(Listens);
        });
    }

    protected override void Started()
    {
        if (!Chapter.Current.IsListenedTo) Object.Destroy();
    }

    /// <summary>It goes out when the listener is gone.</summary>
    protected override void Frame()
    {
        if (isOut || Chapter.Current.IsListenedTo) return;
        isOut = true;
        Object.FadeTo(0, 2).Then(Object.Destroy);
    }

    bool isOut;
}
