namespace Game;

/// <summary>A brass wheel with the numbers from 1 to <see cref="limitcount"/>. After the last number the first follows.</summary>
sealed class TimePanel : Component, IWheel
{
    public const float Breadth = 200, Height = 308;
    const float NumberHeight = 100, TurnSeconds = 0.5f;
    static readonly SKColor normalColor = new(0xFFF6EDD8), wrongColor = new(0xFFE0897C);

    /// <summary>The current number in the middle, and two on each side, which a turn brings into view.</summary>
    readonly Text[] numbers = [MakeNumber(), MakeNumber(), MakeNumber(), MakeNumber(), MakeNumber()];
    const int Middle = 2;
    readonly SceneObject numberStrip;
    readonly Panel background = Block(normalColor);
    Tween? turn;
    float unusedWheel;

    public int limitcount { get; }

    /// <summary>The number that the wheel shows.</summary>
    public int current { get; private set; } = 1;

    /// <summary>False when the page is solved.</summary>
    public bool iscanclick { get; set; } = true;

    internal TimePanel(int limit)
    {
        limitcount = limit;
        for (var i = 0; i < numbers.Length; i++) numbers[i].At(0, (Middle - i) * NumberHeight, Breadth, NumberHeight);
        numberStrip = Group("numgroup", numbers.Select(number => number.Object));
        var window = Group("window", background.Fill(), numberStrip);
        window.ClipChildren();
        var up = IconButton("chevron-up", () => Step(-1), 44, Paper.Ink);
        var down = IconButton("chevron-down", () => Step(1), 44, Paper.Ink);
        Object.With(new Area());
        this.Name("wheel").At(0, 0, Breadth, Height).WithChildren(
            window.Fill(left: 24, top: 54, right: 24, bottom: 54),
            Picture("Board/wheel").Fill(),
            up.FromTop(4, 120, 44).Name("btn_up"),
            down.FromBottom(8, 120, 44).Name("btn_down"));
        ShowCentered();
    }

    static Text MakeNumber() => OneLine("", 76, Paper.Ink, TextAlign.Center, font: "serif");

    /// <summary>The number that lies this many places after the current one.</summary>
    int NumberAt(int offset)
    {
        var index = current - 1 + offset + 2 * limitcount;      // never negative, because the offset is at least -2
        return index % limitcount + 1;
    }

    /// <summary>Moves the group back to its place after a turn, and shows the current number in its middle.</summary>
    void ShowCentered()
    {
        numberStrip.Position = default;
        for (var i = 0; i < numbers.Length; i++) numbers[i].Content = NumberAt(offset: i - Middle).ToString();
    }

    /// <summary>Turns the wheel by one number. If it is still turning, that turn ends at once.</summary>
    /// <param name="way">1 for the next number, -1 for the one before.</param>
    void Step(int way)
    {
        if (!iscanclick) return;
        turn?.Finish();
        current = NumberAt(way);
        Paper.Play("wheel");
        turn = numberStrip.MoveYTo(way * NumberHeight, TurnSeconds).With(Eases.InOutQuad).Then(ShowCentered);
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
    public void ShowRed(bool red) => background.ColorTo(red ? wrongColor : normalColor, 0.2f);
}
