using static Game.Theme;

namespace Game;

partial class GoalItem
{
    const float PercentTime = 0.3f, RiseLightTime = 1.6f, Margin = 20;
    const int GlowCount = 6;

    static readonly SKColor paleRed = new(0xFFFF9C9F);

    /// <summary>Width of the bar, which leaves room for a button.</summary>
    const float BarWidth = 252;

    /// <summary>Width of a full bar, which has only the tick beside it.</summary>
    const float FullBarWidth = LastGoalDialog.Breadth - 2 * Margin - SpaceForTick;
    const float SpaceForTick = 34;

    readonly Panel ground = new() { Color = Accent.WithAlpha(0) };
    readonly Text title;
    readonly Meter bar = Meter();
    readonly Text percentLabel = OneLine("", Small, Soft, TextAlign.Right);
    readonly SceneObject tick = Icon("check", 22, Accent);

    /// <summary>Shown when the board is ready. Only looks like a button: the whole question can be clicked.</summary>
    readonly SceneObject boardButton;

    /// <summary>Opens the board from the evidence box, which covers the question.</summary>
    readonly SceneObject evidenceRow;

    /// <summary>Shown while clues are missing. Opens the board, or advice if the question has none.</summary>
    readonly SceneObject missingCluesButton;

    /// <summary>Light on <see cref="missingCluesButton"/>.</summary>
    readonly SceneObject glow = Group("glow",
        Picture("Canvas/halo").Fill(),
        Picture("Canvas/halo").At(0, 0, 64, 64),
        Icon("pin", 17, Lamp).At(0, 0));
    float shownPercent;

    internal GoalItem(QuestionRow goal, LastGoalDialog panel)
    {
        row = goal;
        this.panel = panel;
        title = Paragraph(goal.title, Body);
        boardButton = MakeBoardButton();
        evidenceRow = MakeEvidenceRow().Hide();
        Home.CaseEvidence.AddButton(evidenceRow);
        var hasBoard = Board != "";
        var iconOfBoardOrAdvice = hasBoard ? "pin" : "question";
        missingCluesButton = IconButton(iconOfBoardOrAdvice, Open, size: 30).Tooltip("^board_peek", Side.Left);
        missingCluesButton.Add(glow.At(0, 0, 116, 116));
        glow.Alpha = 0;

        var foot = Group("foot",
            bar.FromLeft(0, BarWidth, 6),
            percentLabel.Fill(),
            tick.Pin(1, 0.5f),
            missingCluesButton.FromRight(58, 30, 30),
            boardButton.FromRight(0, 120, 30));
        var layout = new LayoutGroup { Stretches = true, Spacing = 4, Left = Margin, Right = Margin, Top = 10, Bottom = 8 };
        this.Name("goalitem").Object.With(ground).With(layout).WithChildren(
            title,
            foot.At(0, 0, 0, 28));
    }

    static SceneObject MakeBoardButton()
    {
        var face = new Panel { Color = Danger.WithAlpha(44), Border = Danger.WithAlpha(130), Radius = 15 };
        var label = OneLine("^board_open", Small, paleRed);
        return new SceneObject("btn_tuili").With(face).WithChildren(
            Icon("pin", 18, Danger).FromLeft(12),
            label.Fill(left: 36));
    }

    /// <summary>Makes the row at the lower end of the evidence box that opens the board.</summary>
    SceneObject MakeEvidenceRow()
    {
        var face = new Panel { Radius = 8, Border = Danger.WithAlpha(130) };
        var button = new Button { Face = face, Colors = [Danger.WithAlpha(44), Danger.WithAlpha(90), Danger.WithAlpha(25)] };
        button.Clicked += () =>
        {
            Home.CaseEvidence.Hide();
            Open();
        };
        var question = OneLine(Question);
        var label = OneLine("^board_open", Body, paleRed, TextAlign.Right);
        return new SceneObject("btn_ready").With(face).With(button).WithChildren(
            Icon("pin", 22, Danger).FromLeft(18),
            question.Fill(left: 52, right: 116),
            label.Fill(right: 20));
    }

    /// <summary>Animates bar and number to the current percentage, and lights up the question if the percentage rises.</summary>
    void ShowPercent()
    {
        if (percent > shownPercent && Object.ActiveInTree) LightUp();
        var newPercent = IsComplete ? 100 : percent;
        var barWidth = IsComplete ? FullBarWidth : BarWidth;
        bar.Object.SizeTo(barWidth, bar.Object.Height, PercentTime);
        Tween.Value(Object, shownPercent, newPercent, PercentTime, value =>
        {
            shownPercent = value;
            bar.Level = value / 100;
            percentLabel.Content = $"{MathF.Round(value)}%";
        });
        title.Color = IsComplete ? Ink : Ink.Mix(Soft, 0.35f);
        ShowButtons();
    }

    void LightUp()
    {
        ground.Color = Accent.WithAlpha(46);
        ground.ColorTo(Accent.WithAlpha(0), RiseLightTime);
    }

    /// <summary>Shows the tick of a complete question, the buttons of a board that is ready, or the percentage.</summary>
    void ShowButtons()
    {
        var isNewlyReady = IsBoardReady && !evidenceRow.Active;     // the row is shown as long as the board is ready
        var lacksClues = !IsComplete && !IsBoardReady;
        tick.Active = IsComplete;
        boardButton.Active = IsBoardReady;
        evidenceRow.Active = IsBoardReady;
        missingCluesButton.Active = lacksClues;
        percentLabel.Object.Active = lacksClues;
        if (!isNewlyReady) return;
        evidenceRow.Alpha = 0;
        evidenceRow.FadeTo(1, 0.6f);
        panel.RaiseUntilPress();
    }

    /// <summary>Makes the pin glow after the first clue, to show that the pin opens a board.</summary>
    Routine GlowPin()
    {
        for (var i = 0; i < GlowCount; i++)
        {
            yield return glow.FadeTo(1, 0.5f);
            yield return glow.FadeTo(0, 0.7f);
        }
    }

    // --- highlighted above all windows -------------------------------------------------------------------------

    CoursePanel? lesson;

    /// <summary>
    /// Highlights the question above all windows, with a lesson the first
    /// time, until the player opens the board or does something else.
    /// </summary>
    internal void Highlight()
    {
        if (lesson is not null) return;
        panel.SetRaised(true);
        lesson = new CoursePanel();
        Home.Object.Add(lesson);
        var isFirstTime = !playerdata.HasHadBoardLesson;
        var words = isFirstTime ? "^c0_course16" : "^interface04";
        lesson.Show(new Spot(this, words));
        playerdata.HasHadBoardLesson = true;
        Run(HighlightUntilRead());
    }
    public void AddHighLight() => Highlight();

    /// <summary>Ends the highlight when the player has read the lesson and goes on, or when a call or a board comes up.</summary>
    Routine HighlightUntilRead()
    {
        yield return Until(() => lesson is null || IsReadAndLeft() || IsInterrupted());
        EndHighlight();

        bool IsReadAndLeft() => lesson?.IsRead == true && PressesElsewhere();
        static bool IsInterrupted() => Home.IsCallOpen || gameManager.reasoningManager?.open is not null;
    }

    /// <summary>True if the player presses a button elsewhere. Other clicks may be left over from a call.</summary>
    bool PressesElsewhere()
    {
        var input = Stage.Current.Input;
        if (!input.WentDown) return false;
        var button = input.Hit(input.Pixel)?.GetAbove<Button>();
        return button is not null && !button.Object.IsIn(Object);
    }

    /// <summary>Ends the lesson about the question, which then lies behind the windows again.</summary>
    void EndHighlight()
    {
        if (lesson is null) return;
        panel.SetRaised(false);
        lesson.Object.Destroy();
        lesson = null;
    }
    public void DeleteHighLight() => EndHighlight();
}
