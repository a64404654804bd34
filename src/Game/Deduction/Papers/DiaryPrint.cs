namespace Game;

/// <summary>A page from a diary.</summary>
sealed class DiaryPrint : Print
{
    static readonly SKColor rule = new(0xFFD8CBB4);

    protected override Palette Colors => PhonePage.Paper;

    protected override IEnumerable<SceneObject> Header()
    {
        _ = TakeNext(ProofKind.Title);      // removes the title, which isn't printed: the date is enough
        var dateLine = TakeNext(ProofKind.Name);        // a diary has its date where other papers name the author
        var date = dateLine?.Text ?? "";
        yield return Padded("head", top: 0.8f * TextSize).WithChildren(Heading(date, 1.7f, Colors.Accent));
    }

    protected override SceneObject Line(ProofLine line) =>
        line.Kind == ProofKind.Text ? RuledText(line, rule, "serif") : base.Line(line);
}
