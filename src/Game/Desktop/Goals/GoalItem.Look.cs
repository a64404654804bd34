using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class GoalItem
{
    const float BarTime = 0.3f;
    const int GlowCount = 6;

    static readonly SKColor paleRed = new(0xFFFF9C9F);

    /// <summary>Width of the bar, which leaves room for a button.</summary>
    const float BarWidth = 252;

    /// <summary>Width of a full bar, which has only the tick beside it.</summary>
    const float FullBarWidth = LastGoalDialog.Breadth - 40 - 34;

    Text txt_content = null!, txt_percent = null!;
    Meter progress = null!;
    SceneObject img_ok = null!, boardButton = null!, missingButton = null!, evidenceRow = null!;
    Panel img_bk = null!;
    readonly SceneObject glow = Group("glow",
        Picture("Canvas/halo").Fill(),
        Picture("Canvas/halo").At(0, 0, 64, 64),
        Icon("pin", 17, Lamp).At(0, 0));
    float shownPercent;

    internal static GoalItem Make(QuestionRow goal, LastGoalDialog panel)
    {
        var item = new GoalItem { data20 = goal, panel = panel };
        item.img_bk = new Panel { Color = Accent.WithAlpha(0) };
        item.txt_content = Paragraph(goal.title, Body);
        item.txt_percent = Label("", Small, Soft, TextAlign.Right, wrap: false);
        item.img_ok = Icon("check", 22, Accent);
        item.progress = Meter();
        // Shown when the board is ready. It only looks like a button: a click anywhere on the question opens the board.
        item.boardButton = Group("btn_tuili",
            Icon("pin", 18, Danger).FromLeft(12),
            Label("^board_open", Small, paleRed, wrap: false).Fill(left: 36)).With(new Panel { Color = Danger.WithAlpha(44), Border = Danger.WithAlpha(130), Radius = 15 });
        item.evidenceRow = item.MakeEvidenceRow().Hide();       // adds itself to the evidence box
        // Shown while clues are missing. Opens the board, or advice if the question has none.
        item.missingButton = IconButton(item.Board == "" ? "question" : "pin", item.Open, 30).Tooltip("^board_peek", Side.Left).Object;
        item.missingButton.Add(item.glow.At(0, 0, 116, 116));
        item.glow.Alpha = 0;
        var foot = Group("foot",
            item.progress.FromLeft(0, BarWidth, 6),
            item.txt_percent.Fill(),
            item.img_ok.Pin(1, 0.5f),
            item.missingButton.FromRight(58, 30, 30),
            item.boardButton.FromRight(0, 120, 30)).At(0, 0, 0, 28);
        item.Name("goalitem").Object.With(item.img_bk)
            .With(new LayoutGroup { Stretches = true, Spacing = 4, Left = 20, Right = 20, Top = 10, Bottom = 8 })
            .WithChildren(item.txt_content, foot);
        return item;
    }

    /// <summary>Adds a button to the evidence box that opens the board, because the box covers the question.</summary>
    SceneObject MakeEvidenceRow()
    {
        var notes = Home.notebook;
        var face = new Panel { Radius = 8, Border = Danger.WithAlpha(130) };
        var button = new Button { Face = face, Colors = [Danger.WithAlpha(44), Danger.WithAlpha(90), Danger.WithAlpha(25)] };
        button.Clicked += () => { notes.Hide(); Open(); };
        var words = Label(data20.title, Body, wrap: false);
        words.Ellipsis = true;
        var row = Group("btn_ready",
            Icon("pin", 22, Danger).FromLeft(18),
            words.Fill(left: 52, right: 116),
            Label("^board_open", Body, paleRed, TextAlign.Right, wrap: false).Fill(right: 20)).With(face).With(button);
        notes.AddButton(row);
        return row;
    }

    /// <summary>Animates bar and number to the current percentage, and lights up the question if the percentage rises.</summary>
    void ShowPercent()
    {
        if (percent > shownPercent && Object.ActiveInTree)
        {
            img_bk.Color = Accent.WithAlpha(46);
            img_bk.ColorTo(Accent.WithAlpha(0), 1.6f);
        }
        var newPercent = IsComplete ? 100 : percent;
        progress.Object.SizeTo(IsComplete ? FullBarWidth : BarWidth, progress.Object.Height, BarTime);
        Tween.Value(Object, shownPercent, newPercent, BarTime, value =>
        {
            shownPercent = value;
            progress.Level = value / 100;
            txt_percent.Content = $"{MathF.Round(value)}%";
        });
        txt_content.Color = IsComplete ? Ink : Ink.Mix(Soft, 0.35f);
        ShowButtons();
    }

    /// <summary>Shows the tick of a complete question, the buttons of a board that is ready, or the percentage.</summary>
    void ShowButtons()
    {
        img_ok.Active = IsComplete;
        var isNewlyReady = IsBoardReady && !evidenceRow.Active;
        boardButton.Active = evidenceRow.Active = IsBoardReady;
        if (isNewlyReady)
        {
            evidenceRow.Alpha = 0;
            evidenceRow.FadeTo(1, 0.6f);
            panel.RaiseUntilPress();
        }
        missingButton.Active = !IsComplete && !IsBoardReady;
        txt_percent.Object.Active = !IsComplete && !boardButton.Active;
    }

    /// <summary>Makes the pin glow after the first clue: there is a board behind it.</summary>
    Routine Glow()
    {
        for (var i = 0; i < GlowCount; i++)
        {
            yield return glow.FadeTo(1, 0.5f);
            yield return glow.FadeTo(0, 0.7f);
        }
    }

    /// <summary>
    /// Highlights the question above all windows, with a lesson the first
    /// time, until the player opens the board or does something else.
    /// </summary>
    public void AddHighLight()
    {
        if (hint is not null) return;
        panel.SetRaised(true);
        hint = CoursePanel.Make();
        Home.Object.Add(hint);
        var isFirstTime = playerdata.isCourse16 == 0;
        hint.Show(new Spot(this, isFirstTime ? "^c0_course16" : "^interface04"));
        playerdata.isCourse16 = 1;
        Run(HighlightUntilRead());
    }

    Routine HighlightUntilRead()
    {
        yield return Until(() => hint is null || hint.IsRead && PressesElsewhere || IsInterrupted());
        DeleteHighLight();

        static bool IsInterrupted() => Home.IsCallOpen || gameManager.reasoningManager?.open is not null;
    }

    /// <summary>True if the player presses a button elsewhere. Other clicks may be left over from a call.</summary>
    bool PressesElsewhere =>
        Stage.Current.Input is { WentDown: true } input && input.Hit(input.Pixel)?.GetAbove<Button>() is { } button && !button.Object.IsIn(Object);

    public void DeleteHighLight()
    {
        if (hint is null) return;
        panel.SetRaised(false);
        hint.Object.Destroy();
        hint = null;
    }

    CoursePanel? hint;
}
