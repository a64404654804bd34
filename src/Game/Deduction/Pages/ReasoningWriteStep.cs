namespace Game;

/// <summary>The page "write": the player writes a name. Case, dots and blanks are ignored, and a wrong name stays.</summary>
sealed class ReasoningWriteStep : ReasoningStep
{
    const float LineWidth = 380, Height = 130;

    readonly InputField inputField = new() { MaxLength = 24 };

    string Written => string.Concat(inputField.Text.Where(char.IsLetterOrDigit));

    public override bool IsReady => Written != "";
    public override bool IsRight => Written.Equals(Content.Word, StringComparison.OrdinalIgnoreCase);
    protected override bool ClearsMistakes => false;

    internal ReasoningWriteStep(BoardPage content, ReasoningMiddle sheet) : base(content, sheet)
    {
        inputField.Style = inputField.Style with { Size = 44, Font = "serif", Color = Paper.Ink };
        inputField.Changed += _ => sheet.Refresh();
        inputField.Submitted += () => sheet.Confirm();
        var strip = new Panel { Color = Paper.Strip, Border = Paper.Edge, Radius = 3 }.Name("write").Object;
        strip.With(new AutoFocus(inputField)).WithChildren(
            inputField.Name("inputfield").AlongTop(top: 16, height: 66, sides: 36),
            Block(Paper.Soft).AlongTop(top: 86, height: 2, sides: 30));
        LayOut(MakeField(Height).WithChildren(strip.At(0, 0, LineWidth + 60, Height - 16)));
    }

    /// <summary>Shows the name in red for a moment. What is typed next replaces it.</summary>
    public override void ShowRed()
    {
        inputField.MarkWrong();
        ShowMistake(() => Paper.Flash(red => SetColor(red ? Paper.Red : Paper.Ink), 0.4f, turns: 2));
    }

    void SetColor(SKColor color) => inputField.Style = inputField.Style with { Color = color };

    public override Routine ShowRight()
    {
        StopRoutines();     // a wrong answer may still be shown in red
        inputField.ReadOnly = true;
        SetColor(Paper.Blue);
        yield return 0.5f;
    }
}
