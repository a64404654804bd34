using static Game.Theme;

namespace Game;

/// <summary>A piece of evidence on a board: its paper, with a label. A click enlarges it beside the question.</summary>
public sealed class ReasoningItem : Component, IClick, IEnter, IExit
{
    const float Breadth = 352, Height = 262, LabelHeight = 62, RowDistance = 290, ColumnX = 476, RowsCenterY = 44;

    /// <summary>Lower edge of the evidence on the table. Below is the button that leads back to the desktop.</summary>
    internal const float LowestY = -440;

    static readonly float[] tilts = [-2.2f, 1.6f, 1.2f, -1.4f, -1.1f, 2];

    readonly ReasoningPanel reasoningPanel;
    readonly Tack tack;
    readonly float tilt, delay, rowY;

    // Shown instead of the papers of a clue that isn't found yet.
    readonly SceneObject? questionMark;
    readonly AdviceNote? advice;

    Yarn? thread;
    bool isBesidePages;
    bool isHintAsked;       // true after a click on a missing clue: its hint then stays

    internal BoardClue Evidence { get; }

    /// <summary>-1 if it lies left of the question, 1 if right.</summary>
    internal float Side { get; }

    /// <summary>True if the player has found this clue: a click then shows its papers, and otherwise a hint.</summary>
    public bool iscanclick => IsFound;
    internal bool IsFound { get; }

    /// <param name="number">Index of the evidence. It is dealt to both columns in turn, beginning on the left.</param>
    internal ReasoningItem(BoardClue clue, ReasoningPanel panel, int number, int count)
    {
        Evidence = clue;
        reasoningPanel = panel;
        IsFound = gameManager.IsTestMode || Clue.IsOwned(clue.Clue);
        Side = number % 2 == 0 ? -1 : 1;
        rowY = FindRowY(row: number / 2, rowsInColumn: Side < 0 ? (count + 1) / 2 : count / 2);
        tilt = tilts[number % tilts.Length];
        delay = number * 0.12f;
        tack = new Tack { Stuck = IsFound };
        var labelText = IsFound
            ? Paper.Label(clue.Label, spacing: 0.83f)
            : Paper.Label(QuestionMarksFor(clue.Clue), color: Lamp.WithAlpha(150), spacing: 0.83f);
        var label = Group("name", labelText.Fill(left: 10, right: 10)).FromBottom(-4, Breadth + 8, LabelHeight);
        if (IsFound)
        {
            label.With(Paper.Sheet(Paper.Strip, shadow: 5, radius: 1));
            this.WithChildren(MakePile(clue.Source));
        }
        else
        {
            questionMark = OneLine("?", 96, Lamp.WithAlpha(90), TextAlign.Center, font: "serif");
            advice = new AdviceNote(beforeOpening: panel.Leave, TextAlign.Top);
            Object.With(new Panel { Color = Ground.WithAlpha(130), Border = Lamp.WithAlpha(70), Radius = 3 });
            this.WithChildren(questionMark.Fill(bottom: LabelHeight), advice.FromTop(24, Breadth - 44, 0));
        }
        this.Name("clue" + clue.Clue).At(Side * ColumnX, rowY, Breadth, Height).WithChildren(label, tack.FromTop(-8));
        Object.Alpha = 0;       // until it is dealt
        Object.Rotation = tilt;
        ShowHint(false);
    }

    static float FindRowY(int row, int rowsInColumn)
    {
        var rowsAboveCenter = (rowsInColumn - 1) / 2f - row;
        return RowsCenterY + rowsAboveCenter * RowDistance;
    }

    /// <summary>Makes the first paper, and the edges of up to two more below it.</summary>
    static IEnumerable<SceneObject> MakePile(ProofPaper[] papers)
    {
        var papersBelow = Math.Min(papers.Length - 1, 2);
        for (var depth = papersBelow; depth > 0; depth--)       // the lowest one first
        {
            var color = Paper.White.Mix(SKColors.Black, 0.08f * depth);
            var sheet = Paper.Sheet(color, shadow: 0).Fill();
            sheet.Object.Rotation = depth == 2 ? -2.4f : 2.2f;
            yield return sheet.Object;
        }
        var (shadow, excerpt) = MakeExcerpt(papers[0]);
        yield return shadow;
        yield return excerpt;
    }

    /// <summary>Makes the first lines of a paper, as many as there is room for, and the paper's shadow.</summary>
    static (SceneObject Shadow, SceneObject Excerpt) MakeExcerpt(ProofPaper paper)
    {
        const int visibleLines = 8;
        var beginning = paper with { Lines = [.. paper.Lines.Take(visibleLines)] };
        var print = Print.Make(beginning, Breadth, Small);
        var color = print.Get<Panel>()!.Color;
        var excerpt = Group("print", print.FromTop(0)).Fill();
        excerpt.ClipChildren();
        excerpt.TakesPointer = false;
        // Fades the end of the excerpt, so that no line is cut through.
        if (paper.Kind != PaperKind.Photograph)
            excerpt.Add(new VerticalGradient { Color = color }.AlongBottom(bottom: LabelHeight - 8, height: 44));
        // A shadow of the print itself would be clipped.
        var shadow = new Panel { Color = color, Shadow = 18 }.Fill();
        return (shadow.Object, excerpt);
    }

    /// <summary>Creates the thread that leads to the question.</summary>
    internal Yarn TieTo(SceneObject knot)
    {
        thread = new Yarn { From = tack, To = knot, Bend = Side * 14, DrawnShare = 0 };
        return thread;
    }

    /// <summary>Returns 5 to 9 question marks, by the last digit of the id, so that missing clues look different.</summary>
    static string QuestionMarksFor(string clue)
    {
        var lastDigit = clue[^1];
        return string.Join(' ', Enumerable.Repeat('?', 5 + lastDigit % 5));
    }

    /// <summary>Shows the hint where to find a missing clue, or the question mark if it is hidden or there is none.</summary>
    void ShowHint(bool shows)
    {
        if (advice is null || questionMark is null) return;
        var hint = shows ? Advice.For([Evidence.Clue]) : null;
        advice.Object.Active = hint is not null;
        questionMark.Active = hint is null;
        if (hint is not null) advice.Show(hint, isAsked: isHintAsked);
    }

    // --- on the table ------------------------------------------------------------------------------------------

    /// <summary>Slides the evidence onto the table, then extends its thread.</summary>
    public void Deal()
    {
        var place = Object.Position;
        Object.Position = new(place.X * 0.8f, place.Y - 260);       // comes from below, and from nearer to the middle
        Object.Rotation = tilt * 5;
        Delay(delay, () =>
        {
            Paper.Play("paper");
            Object.FadeTo(1, 0.15f);
            Object.MoveTo(place.X, place.Y, 0.35f);
            Object.RotateTo(tilt, 0.35f);
            thread?.Extend(0.3f).After(0.35f);
        });
    }

    /// <summary>Slides outwards to make room for the pages. It isn't rotated meanwhile, because that is slow to draw.</summary>
    public void MoveAside()
    {
        isBesidePages = true;
        Object.Rotation = 0;
        Object.MoveXTo(Side * ReasoningPanel.PapersX, 0.8f).With(Eases.InOutQuad).Then(() => Object.RotateTo(tilt, 0.2f));
    }

    /// <summary>Distance between the folded pieces of evidence below an open paper.</summary>
    internal const float FoldedDistance = LabelHeight - 3;

    /// <summary>Height when folded: a little less than the label, so that nothing of the paper shows above it.</summary>
    const float FoldedHeight = LabelHeight - 4;

    /// <summary>Returns to its place after the open paper on its side was put away.</summary>
    internal void ReturnToPlace()
    {
        Object.TakesPointer = true;
        Move(isBesidePages ? ReasoningPanel.PapersX : ColumnX, rowY, tilt);
    }

    /// <summary>Folds the evidence to its label and stacks it below the open paper, on so many other labels.</summary>
    internal void Fold(int labelsBelow)
    {
        var lowerEdge = LowestY + labelsBelow * FoldedDistance;
        Object.TakesPointer = true;
        Move(ReasoningPanel.PapersX, lowerEdge + FoldedHeight / 2, turn: 0, isFolded: true);
    }

    /// <summary>Fades out while its papers are shown enlarged.</summary>
    internal void HideWhileRead()
    {
        Object.TakesPointer = false;
        Move(ReasoningPanel.PapersX, y: 330, turn: 0, alpha: 0);
    }

    /// <summary>Animates to a new place and size, also from the middle of another animation.</summary>
    /// <param name="x">Distance from the middle of the table, on either side.</param>
    /// <param name="isFolded">True if only the label stays visible.</param>
    void Move(float x, float y, float turn, bool isFolded = false, float alpha = 1)
    {
        Object.KillTweens();
        Object.FadeTo(alpha, 0.12f);
        Object.ScaleTo(1, 0.15f);
        Object.SizeTo(Breadth, isFolded ? FoldedHeight : Height, 0.22f);
        if (advice is not null) advice.Object.TakesPointer = !isFolded;
        SceneObject?[] hiddenByFolding = [tack, thread?.Object, questionMark, advice?.Object];
        foreach (var part in hiddenByFolding) part?.FadeTo(isFolded ? 0 : 1, 0.15f);
        Object.MoveTo(Side * x, y, 0.22f);
        Object.RotateTo(turn, 0.22f);
    }

    public void FadeAway()
    {
        Object.FadeTo(0, 0.5f).After(delay);
        thread?.Object.FadeTo(0, 0.5f);
    }

    // --- the pointer -------------------------------------------------------------------------------------------

    public void PointerEnter()
    {
        if (!isHintAsked) ShowHint(true);
        if (IsFound) Object.ScaleTo(1.04f, 0.12f);
    }

    public void PointerExit()
    {
        if (!isHintAsked) ShowHint(false);
        Object.ScaleTo(1, 0.15f);
    }

    public void Click(PointerEvent e)
    {
        if (IsFound)
        {
            reasoningPanel.ShowPapersOf(this);
            return;
        }
        isHintAsked = true;
        ShowHint(true);
    }
}
