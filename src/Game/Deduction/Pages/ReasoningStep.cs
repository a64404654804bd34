namespace Game;

/// <summary>A page of a deduction board: a question, and pieces that the player chooses, moves or ties together.</summary>
abstract class ReasoningStep(BoardPage content, ReasoningMiddle sheet) : Component
{
    /// <summary>Width between the sheet's margins.</summary>
    protected const float Breadth = ReasoningMiddle.Breadth - ReasoningMiddle.LeftMargin - ReasoningMiddle.RightMargin;

    public BoardPage Content { get; } = content;

    /// <summary>The sheet on which the page lies.</summary>
    protected readonly ReasoningMiddle sheet = sheet;

    public Tack QuestionTack { get; } = new() { Stuck = true };
    public bool IsSolved { get; set; }

    /// <summary>Plays what follows the last wrong answer; null when it has ended.</summary>
    Func<Routine>? mistakeEffect;

    /// <summary>True while pieces can be moved and answers are checked; false while a mistake is being cleared.</summary>
    public bool AcceptsInput => !IsSolved && (mistakeEffect is null || !ClearsMistakes);

    /// <summary>True if a mistake undoes what the player has chosen, tied or laid.</summary>
    protected virtual bool ClearsMistakes => true;

    /// <summary>False if the page is checked as soon as its last piece is placed.</summary>
    public virtual bool HasButton => true;

    /// <summary>Explains how to answer, where that can't be seen; "" for none.</summary>
    protected virtual string Hint => "";

    /// <summary>True if the answer is complete enough to be checked.</summary>
    public abstract bool IsReady { get; }
    public abstract bool IsRight { get; }

    /// <summary>The message after a wrong answer that says how many pieces are right; "" if the page doesn't tell.</summary>
    public virtual string Progress => "";

    /// <summary>Ending of the text keys that count this page's pieces, such as "^board_right_laid".</summary>
    protected virtual string ActionWord => "laid";

    /// <summary>Says how many pieces are right, and that the answer counts only as a whole, so that all are cleared.</summary>
    protected string DescribeProgress(int right, int all)
    {
        if (all == 1) return "";
        var count = DescribeCount(right, all);
        return right == 0 ? count : I18N.JoinSentences(count, DescribeAllTogether(all));
    }

    protected string DescribeCount(int right, int all)
    {
        if (right == 0) return I18N.Say("^board_none_" + ActionWord);
        return I18N.Say("^board_right_" + ActionWord, NumberWord(right), NumberWord(all));
    }

    protected string DescribeAllTogether(int all) => I18N.Say("^board_together_" + ActionWord, NumberWord(all));

    /// <summary>The number as a word of the language, from a list such as "0 1 2 3".</summary>
    static string NumberWord(int number) => I18N.Say("^board_numbers").Split(' ').ElementAtOrDefault(number) ?? number.ToString();

    /// <summary>Makes an object for pieces with places of their own. The page gives it its width.</summary>
    protected static SceneObject MakeField(float height) => Group("field").At(0, 0, 0, height);

    /// <summary>Lays out question, hint and pieces below each other. The constructor of every page ends with it.</summary>
    protected void LayOut(params IEnumerable<SceneObject> pieces)
    {
        var question = Paper.Paragraph(Content.Question, 28, head: true);
        SceneObject hint = Hint == "" ? Group("room").At(0, 0, 0, 4) : Paper.Paragraph(Hint, Theme.Small, Paper.Soft);
        Object.With(new LayoutGroup { Stretches = true, Spacing = 10 });
        this.WithChildren(ReasoningMiddle.PinnedRow("row", question, QuestionTack, tackTop: 17), hint);
        this.WithChildren(pieces);
    }

    /// <summary>Shows that the answer is wrong: pieces flash red and may go home. The player can try again.</summary>
    public abstract void ShowRed();

    /// <summary>Shows that the answer is right: the right pieces stay, the others fade out.</summary>
    public virtual Routine ShowRight() { yield return 0.5f; }

    /// <summary>Plays the effect of a wrong answer. If the page clears mistakes, it takes no input meanwhile.</summary>
    protected void ShowMistake(Func<Routine> effect)
    {
        StopRoutines();
        mistakeEffect = effect;
        Run(PlayMistake());
    }

    Routine PlayMistake()
    {
        RefreshInput();     // blocked while there is an effect
        yield return mistakeEffect!();
        mistakeEffect = null;
        RefreshInput();     // and now allowed again
    }

    /// <summary>Disables the page while it clears a mistake, see <see cref="AcceptsInput"/>.</summary>
    void RefreshInput()
    {
        Object.Interactable = AcceptsInput;
        sheet.Refresh();
    }

    /// <summary>Restarts the effect of a wrong answer if the player left the board during it.</summary>
    protected override void Enabled()
    {
        if (mistakeEffect is not null) Run(PlayMistake());
    }

    internal static ReasoningStep Make(BoardPage content, ReasoningMiddle sheet) => content.Task switch
    {
        BoardTask.Place when ReasoningSidesStep.IsFor(content) => new ReasoningSidesStep(content, sheet),
        BoardTask.Place => new ReasoningPlaceStep(content, sheet),
        BoardTask.Connect => new ReasoningLineStep(content, sheet),
        BoardTask.Order => new ReasoningOrderStep(content, sheet),
        BoardTask.Turn => new ReasoningTurnStep(content, sheet),
        BoardTask.Set => new ReasoningSetStep(content, sheet),
        BoardTask.Spell => new ReasoningSpellStep(content, sheet),
        BoardTask.Slide => new ReasoningSlideStep(content, sheet),
        BoardTask.Trace => new ReasoningTraceStep(content, sheet),
        BoardTask.Match => new ReasoningMatchStep(content, sheet),
        BoardTask.Write => new ReasoningWriteStep(content, sheet),
        BoardTask.Choose => new ReasonToggleGroupItem(content, sheet),
    };
}
