using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// A wheel with the numbers from 1 to <see cref="limitcount"/>, in a brass case. After the last number the first follows.
/// </summary>
sealed class TimePanel : Component, IWheel
{
    public const float Breadth = 200, Height = 308;
    const float NumberHeight = 100, TurnSeconds = 0.5f;
    static readonly SKColor normalColor = new(0xFFF6EDD8), wrongColor = new(0xFFE0897C);

    readonly Text[] numbers = [.. Enumerable.Range(0, 5).Select(_ => OneLine("", 76, Paper.Ink, TextAlign.Center, font: "serif"))];
    SceneObject numgroup = null!;
    Panel img_bk = null!;
    Tween? turn;
    float unusedWheel;

    public int limitcount { get; private init; }

    /// <summary>The number that the wheel shows.</summary>
    public int current { get; private set; } = 1;

    /// <summary>False when the page is solved.</summary>
    public bool iscanclick { get; set; } = true;

    internal static TimePanel Make(int limit)
    {
        var wheel = new TimePanel { limitcount = limit, img_bk = Block(normalColor) };
        wheel.numgroup = Group("numgroup", wheel.numbers.Select((number, i) => number.At(0, (2 - i) * NumberHeight, Breadth, NumberHeight).Object));
        var window = Group("window", wheel.img_bk.Fill(), wheel.numgroup).Fill(left: 24, top: 54, right: 24, bottom: 54);
        window.ClipRadius = 0;
        var up = IconButton("chevron-up", () => wheel.Step(-1), 44, Paper.Ink).FromTop(4, 120, 44).Name("btn_up");
        var down = IconButton("chevron-down", () => wheel.Step(1), 44, Paper.Ink).FromBottom(8, 120, 44).Name("btn_down");
        wheel.Name("wheel").Object.With(new Area()).WithChildren(window, Picture("Board/wheel").Fill(), up, down).At(0, 0, Breadth, Height);
        wheel.ShowCentered();
        return wheel;
    }

    /// <summary>The number that lies this many places after the current one.</summary>
    int NumberAt(int offset)
    {
        var index = current - 1 + offset + 2 * limitcount;      // never negative, because the offset is at least -2
        return index % limitcount + 1;
    }

    /// <summary>Moves the group back to its place after a turn, and shows the current number in its middle.</summary>
    void ShowCentered()
    {
        numgroup.Position = default;
        for (var i = 0; i < numbers.Length; i++) numbers[i].Content = NumberAt(i - 2).ToString();
    }

    /// <summary>Turns the wheel by one number. If it is still turning, that turn ends at once.</summary>
    /// <param name="way">1 for the next number, -1 for the one before.</param>
    void Step(int way)
    {
        if (!iscanclick) return;
        turn?.Finish();
        current = NumberAt(way);
        Paper.Play("wheel");
        turn = numgroup.MoveYTo(way * NumberHeight, TurnSeconds).With(Eases.InOutQuad).Then(ShowCentered);
    }

    /// <summary>Turns by one number for each notch of the mouse wheel. A touchpad sends fractions, which are added up.</summary>
    public void Wheel(PointerEvent e)
    {
        unusedWheel += e.Wheel;
        while (MathF.Abs(unusedWheel) >= 1)
        {
            var notch = MathF.Sign(unusedWheel);
            unusedWheel -= notch;
            Step(-notch);
        }
    }

    /// <summary>Colours the wheel red or normal. A red wheel can still be turned.</summary>
    public void ShowRed(bool red) => img_bk.ColorTo(red ? wrongColor : normalColor, 0.2f);
}
