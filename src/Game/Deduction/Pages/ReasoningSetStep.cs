namespace Game;

/// <summary>The page "set": the player turns number wheels, each to its own number.</summary>
sealed class ReasoningSetStep : ReasoningStep
{
    const float Gap = 16, WheelGap = 24, MaxTextWidth = 150;

    readonly TimePanel[] wheels;

    public override bool IsReady => true;
    public override bool IsRight => wheels.Zip(Content.Pieces).All(ShowsRightNumber);
    static bool ShowsRightNumber((TimePanel Wheel, BoardPiece Piece) set) => set.Wheel.current == set.Piece.Place;
    protected override bool ClearsMistakes => false;

    internal ReasoningSetStep(BoardPage content, ReasoningMiddle sheet) : base(content, sheet)
    {
        wheels = [.. content.Pieces.Select(piece => new TimePanel(piece.MaxNumber))];
        var roomForEach = (Breadth - (wheels.Length - 1) * WheelGap) / wheels.Length;
        var setWidth = MathF.Min(TimePanel.Breadth + Gap + MaxTextWidth, roomForEach);
        LayOut(MakeField(TimePanel.Height + 32).WithChildren(wheels.Select(WithText)));

        SceneObject WithText(TimePanel wheel, int i)
        {
            var text = Paper.Paragraph(content.Pieces[i].Text, 28, Paper.Soft, TextAlign.Left, head: true);
            var set = Group("set",
                wheel.FromLeft(0),
                text.FromRight(0, setWidth - TimePanel.Breadth - Gap, 0));
            var stepsFromMiddle = i - (wheels.Length - 1) / 2f;
            return set.At(stepsFromMiddle * (setWidth + WheelGap), 0, setWidth, TimePanel.Height);
        }
    }

    /// <summary>Flashes all wheels, also the right ones: otherwise each number could be found alone.</summary>
    public override void ShowRed() =>
        ShowMistake(() => Paper.Flash(red => Array.ForEach(wheels, wheel => wheel.ShowRed(red)), 0.2f, turns: 6));

    public override Routine ShowRight()
    {
        StopRoutines();     // a wrong answer may still be flashing, which would turn the wheels red again
        foreach (var wheel in wheels)
        {
            wheel.iscanclick = false;       // locks the wheel
            wheel.ShowRed(false);
        }
        return base.ShowRight();
    }
}
