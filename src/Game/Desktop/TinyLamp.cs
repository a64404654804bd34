using Engine;

namespace Game;

/// <summary>A lamp the size of an icon, in the lower right corner. It came with the attack, it is lit, and it stays, whatever covers the desk.</summary>
sealed class TinyLamp : Component
{
    public static SceneObject Make()
    {
        var lamp = Group("tinylamp", Picture("Canvas/halo").At(0, 0, 190, 190), Picture("Desktop/lampkin").At(0, 0, 30, 37)).Pin(1, 0).At(-28, 26, 30, 37);
        lamp.Layer = Above.Call + 1;
        return lamp;
    }

    /// <summary>The same on the desk of whoever is still listened to. What follows from a click on it stands in the story's rules.</summary>
    internal static SceneObject OnDesk()
    {
        var lamp = Make().With(new TinyLamp()).OnClick(() => Consequences.Follow("lamp"));
        lamp.Layer = Above.Goals;
        return lamp.Get<TinyLamp>()!.Hint("^saolei_listens", Side.Left);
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
