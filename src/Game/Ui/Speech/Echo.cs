using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// Lies where something has just changed under the hand: what it clicked has gone, or a question has come up. Until the hand moves or rests
/// its clicks were meant for what was there, and nothing below hears of them. Each of them begins the wait anew.
/// </summary>
sealed class Echo : Area, IClick, IKey
{
    /// <summary>A hand that clicks isn't quite still.</summary>
    const float Near = 24;

    readonly Vector2 pointer = Stage.Current.Input.Pixel;
    double last = Clock.Always;
    float rest;
    bool keys;
    Action? felt;

    /// <summary>What was clicked has gone. Lies over all but the next talk, which may be led on at once.</summary>
    public static void Catch() => Over(gameManager.homeScene!.otherdialogpanel, 0.7f).Layer = Above.Boards;

    /// <summary>A question, or an answer, wants to be read first.</summary>
    /// <param name="rest">Seconds in which a hand has rested that doesn't only click on slowly.</param>
    /// <param name="keys">Space and return have led here, too.</param>
    /// <param name="felt">Shows that a click was felt.</param>
    public static SceneObject Over(SceneObject question, float rest = 1.2f, bool keys = false, Action? felt = null)
    {
        var echo = new Echo { rest = rest, keys = keys, felt = felt }.Name("echo").Fill().Object.With(new LayoutIgnored());
        question.Add(echo);
        return echo;
    }

    protected override void Frame()
    {
        var input = Stage.Current.Input;
        if (input.Pressed || input.Released) last = Clock.Always;
        if (Clock.Always - last >= rest || Vector2.Distance(input.Pixel, pointer) >= Near * Stage.Current.Zoom) Object.Destroy();
    }

    public override bool Meets(SKPoint point, SKRect rect) => Vector2.Distance(new(point.X, -point.Y), Object.FromScreen(pointer)) < Near;

    void IClick.Click(PointerEvent e) => felt?.Invoke();

    bool IKey.KeyDown(Key key)
    {
        if (!keys || key is not (Key.Space or Key.Enter)) return false;
        last = Clock.Always;
        return true;
    }
}
