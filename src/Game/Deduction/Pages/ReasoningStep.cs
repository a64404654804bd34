using System.Numerics;
using Data;
using Engine;

namespace Game;

/// <summary>A page of a board: a question, and pieces that the player chooses, moves or ties together.</summary>
abstract class ReasoningStep : Component
{
    /// <summary>Room between the margins.</summary>
    protected const float Breadth = ReasoningMiddle.Breadth - ReasoningMiddle.Left - ReasoningMiddle.Right;

    public BoardStep Step { get; private set; } = null!;
    protected ReasoningMiddle middle { get; private set; } = null!;

    /// <summary>The pin of the question.</summary>
    public Pin Mark { get; } = new() { Stuck = true };

    public bool IsSolved { get; set; }

    /// <summary>What the page does to the wrong answer that was just given.</summary>
    Func<Routine>? refusal;

    /// <summary>Its pieces can be moved.</summary>
    public bool IsFree => refusal is null && !IsSolved;

    /// <summary>False: the page checks itself, with its last piece.</summary>
    public virtual bool HasButton => true;

    /// <summary>How it is done, where that can't be seen.</summary>
    protected virtual string Hint => "";

    /// <summary>There is an answer that can be checked.</summary>
    public abstract bool IsReady { get; }
    public abstract bool IsRight { get; }

    /// <summary>How far a wrong answer is right and why all of it goes, where the page tells.</summary>
    public virtual string Progress => "";

    /// <summary>Only a whole answer is told how near it was: else each piece could be tried alone.</summary>
    protected static string HowManyRight(int right, int all, int given, string? more = null) =>
        all == 1 ? "" : given < all ? AllTogether(all) : I18N.Join(I18N.Say("^board_right", right.ToString(), all.ToString()), more ?? AllTogether(all));

    /// <summary>Why right pieces go home, too.</summary>
    protected static string AllTogether(int all) => I18N.Say("^board_together", all.ToString());

    /// <summary>The pieces under the question.</summary>
    protected abstract SceneObject[] Look();

    /// <summary>What a wrong answer does: pieces flash red, and may go home. The player may try again.</summary>
    public abstract void ShowRed();

    /// <summary>What is right stays, the rest goes.</summary>
    public virtual Routine ShowRight() { yield return 0.5f; }

    /// <summary>Shows what was wrong. The page isn't free meanwhile.</summary>
    protected void Flash(Func<Routine> wrong)
    {
        StopRoutines();
        refusal = wrong;
        middle.Refresh();
        Run(Flashing());
    }

    Routine Flashing()
    {
        yield return refusal!();
        refusal = null;
        middle.Refresh();
    }

    /// <summary>Whoever left the table meanwhile finds the answer as wrong as it was.</summary>
    protected override void Enabled()
    {
        if (refusal is not null) Run(Flashing());
    }

    internal static ReasoningStep Make(BoardStep step, ReasoningMiddle middle)
    {
        ReasoningStep page = step.Task switch
        {
            BoardTask.Place when ReasoningSidesStep.Fits(step) => new ReasoningSidesStep(),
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
        var question = Paper.Print(step.Ask, 28, head: true);
        page.Object.With(new LayoutGroup { Stretches = true, Spacing = 10 });
        var pieces = page.Look();
        page.Holds(Row(question, page.Mark, 24), page.Hint == "" ? Group("room").At(0, 0, 0, 4) : Paper.Print(page.Hint, Theme.Small, Paper.Soft)).Holds(pieces);
        return page;
    }

    /// <summary>Where a piece lies from the middle of the first row, when so many stand in each; a last row that isn't full stands in the middle.</summary>
    protected static Vector2 InRows(int i, int all, int columns, Vector2 step) =>
        new((i % columns - (Math.Min(columns, all - i / columns * columns) - 1) / 2f) * step.X, -(i / columns) * step.Y);

    /// <summary>Words with their pin in the margin, beside the first line.</summary>
    protected static SceneObject Row(Text words, Pin pin, float down) =>
        Group("row", words, pin.Pin(0, 1).At(-ReasoningMiddle.Left / 2, 7 - down).Object.With(new LayoutIgnored())).With(new LayoutGroup { Stretches = true });
}
