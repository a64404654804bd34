using System.Numerics;
using Data;
using Engine;

namespace Game;

/// <summary>A page of a board: a question, and pieces that the player chooses, moves or ties together.</summary>
abstract class ReasoningStep : Component
{
    /// <summary>Room between the margins.</summary>
    protected const float Breadth = ReasoningMiddle.Breadth - ReasoningMiddle.LeftMargin - ReasoningMiddle.RightMargin;

    public BoardStep Step { get; private set; } = null!;
    protected ReasoningMiddle middle { get; private set; } = null!;

    /// <summary>The pin of the question.</summary>
    public Pin QuestionPin { get; } = new() { Stuck = true };

    public bool IsSolved { get; set; }

    /// <summary>What the page does to the wrong answer that was just given.</summary>
    Func<Routine>? mistakeEffect;

    /// <summary>Pieces can be chosen and moved, and an answer is taken. Not while a mistake takes the last one away: what it does is done, whatever is clicked meanwhile.</summary>
    public bool AcceptsInput => !IsSolved && (mistakeEffect is null || !ClearsMistakes);

    /// <summary>A mistake costs what was chosen, tied or laid.</summary>
    protected virtual bool ClearsMistakes => true;

    /// <summary>False: the page checks itself, with its last piece.</summary>
    public virtual bool HasButton => true;

    /// <summary>How it is done, where that can't be seen.</summary>
    protected virtual string Hint => "";

    /// <summary>There is an answer that can be checked. Where pieces have places, none is empty.</summary>
    public abstract bool IsReady { get; }
    public abstract bool IsRight { get; }

    /// <summary>How far a wrong answer is right and why all of it goes, where the page tells.</summary>
    public virtual string Progress => "";

    /// <summary>What is done with the pieces, as the texts that count them have it.</summary>
    protected virtual string ActionWord => "laid";

    /// <summary>How near a whole answer was, and why right pieces go home, too.</summary>
    protected string DescribeProgress(int right, int all) => all == 1 ? "" : right == 0 ? DescribeCount(0, all) : I18N.Join(DescribeCount(right, all), DescribeAllTogether(all));

    protected string DescribeCount(int right, int all) => right == 0 ? I18N.Say("^board_none_" + ActionWord) : I18N.Say("^board_right_" + ActionWord, NumberWord(right), NumberWord(all));
    protected string DescribeAllTogether(int all) => I18N.Say("^board_together_" + ActionWord, NumberWord(all));

    static string NumberWord(int number) => I18N.Say("^board_numbers").Split(' ').ElementAtOrDefault(number) ?? number.ToString();

    /// <summary>The pieces under the question.</summary>
    protected abstract SceneObject[] Look();

    /// <summary>What a wrong answer does: pieces flash red, and may go home. The player may try again.</summary>
    public abstract void ShowRed();

    /// <summary>What is right stays, the rest goes.</summary>
    public virtual Routine ShowRight() { yield return 0.5f; }

    /// <summary>Shows what was wrong, and takes it away if that is what the page does.</summary>
    protected void ShowMistake(Func<Routine> effect)
    {
        StopRoutines();
        mistakeEffect = effect;
        Run(PlayMistake());
    }

    Routine PlayMistake()
    {
        Object.Interactable = AcceptsInput;
        middle.Refresh();
        yield return mistakeEffect!();
        mistakeEffect = null;
        Object.Interactable = !IsSolved;
        middle.Refresh();
    }

    /// <summary>Whoever left the table meanwhile finds the answer as wrong as it was.</summary>
    protected override void Enabled()
    {
        if (mistakeEffect is not null) Run(PlayMistake());
    }

    internal static ReasoningStep Make(BoardStep step, ReasoningMiddle middle)
    {
        ReasoningStep page = step.Task switch
        {
            BoardTask.Place when ReasoningSidesStep.IsFor(step) => new ReasoningSidesStep(),
            BoardTask.Place => new ReasoningPlaceStep(),
            BoardTask.Connect => new ReasoningLineStep(),
            BoardTask.Order => new ReasoningOrderStep(),
            BoardTask.Turn => new ReasoningTurnStep(),
            BoardTask.Set => new ReasoningSetStep(),
            BoardTask.Spell => new ReasoningSpellStep(),
            BoardTask.Slide => new ReasoningSlideStep(),
            BoardTask.Trace => new ReasoningTraceStep(),
            BoardTask.Match => new ReasoningMatchStep(),
            BoardTask.Write => new ReasoningWriteStep(),
            BoardTask.Choose => new ReasonToggleGroupItem(),
        };
        (page.Step, page.middle) = (step, middle);
        var question = Paper.Paragraph(step.Ask, 28, head: true);
        page.Object.With(new LayoutGroup { Stretches = true, Spacing = 10 });
        var pieces = page.Look();
        page.Holds(PinnedRow(question, page.QuestionPin, 24), page.Hint == "" ? Group("room").At(0, 0, 0, 4) : Paper.Paragraph(page.Hint, Theme.Small, Paper.Soft)).Holds(pieces);
        return page;
    }

    /// <summary>Where a piece lies from the middle of the first row, when so many stand in each; a last row that isn't full stands in the middle.</summary>
    protected static Vector2 GridOffset(int i, int all, int columns, Vector2 distance) =>
        new((i % columns - (Math.Min(columns, all - i / columns * columns) - 1) / 2f) * distance.X, -(i / columns) * distance.Y);

    /// <summary>Words with their pin in the margin, beside the first line.</summary>
    protected static SceneObject PinnedRow(Text words, Pin pin, float down) =>
        Group("row", words, pin.Pin(0, 1).At(-ReasoningMiddle.LeftMargin / 2, 7 - down).Object.With(new LayoutIgnored())).With(new LayoutGroup { Stretches = true });
}
