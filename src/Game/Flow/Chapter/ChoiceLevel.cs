using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>Lists all chapters. Those that the player has reached can be played again.</summary>
public sealed class ChoiceLevel : Component, IKey
{
    const float Gap = 20, StripWidth = 1728;

    DeleteWindow startConfirm = null!, restartConfirm = null!;
    Button backButton = null!;
    bool isLeaving;

    protected override void Started() => Object.FadeTo(1, 0.15f);

    /// <summary>Unlocks the rest of the story if the player has reached the chapter that does so.</summary>
    static void UnlockFollowing()
    {
        var player = gameManager.player;
        var hasReachedIt = Chapter.All.Any(chapter => chapter.UnlocksFollowing && player.GetLevel(chapter.Number) != "");
        if (!hasReachedIt) return;
        var unlockingAndFollowing = Chapter.All.SkipWhile(chapter => !chapter.UnlocksFollowing);
        foreach (var chapter in unlockingAndFollowing) player.OpenSpecialLevel(chapter.Number);
    }

    void Choose(Chapter chapter)
    {
        var window = chapter.IsUnderWay ? restartConfirm : startConfirm;
        window.confirmCallback = () => Start(chapter, window);
        window.Show(I18N.Say(QuestionFor(chapter)));
    }

    static string QuestionFor(Chapter chapter)
    {
        if (chapter.IsUnderWay) return "^chapter_over_ask";
        return Chapter.IsStoryFinished ? "^chapter_replay" : "^chapter_ask";
    }

    void Start(Chapter chapter, DeleteWindow window)
    {
        if (isLeaving) return;
        window.Hide();
        var hasChanged = gameManager.saveManager.ReplacePlayer(() => Chapter.GoTo(chapter.Code));
        if (!hasChanged) return;        // the progress so far couldn't be saved
        isLeaving = true;
        gameManager.musicManager.Stop();
        gameManager.BehindCurtain(this, () =>
        {
            Object.Destroy();
            Chapter.Open();
        });
    }

    void Close()
    {
        if (isLeaving) return;
        isLeaving = true;
        Object.FadeTo(0, 0.15f).Then(Object.Destroy);
    }

    bool IKey.Takes(Key key) => true;

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Escape) backButton.Press();
    }

    [Sample]
    static void Sample()
    {
        gameManager.player.RefreshLevel("22", "94");
        gameManager.saveManager.ShowChoiceLevel();
    }

    [Template("Dialog/choiceLevel")]
    static SceneObject Look()
    {
        UnlockFollowing();      // must come before the cards, which show what is locked
        var panel = new ChoiceLevel { startConfirm = Confirm(yes: "^chapter_start", no: "^btn_cancel"), restartConfirm = Confirm(yes: "^chapter_over", no: "^btn_cancel", danger: true) };
        panel.backButton = Button("^menu_back", panel.Close);
        var strip = Group("content");
        var cardWidth = (StripWidth - Gap * (Chapter.All.Count - 1)) / Chapter.All.Count;
        foreach (var (i, chapter) in Chapter.All.Index())
        {
            var card = new ChapterCard { Chapter = chapter, OnChosen = panel.Choose };
            card.Build();
            var left = i * (cardWidth + Gap);
            // It grows from its middle.
            strip.Add(card.FromLeft(left, cardWidth, ChapterCard.CardHeight).Object.WithPivot(0.5f, 0.5f));
        }
        panel.Object.Alpha = 0;
        panel.Object.With(new MenuSounds()).With(new Panel { Color = Ground });
        return panel.Fill().WithChildren(Group("sheet",
            Label("^chapter_select", 60, bold: true, wrap: false).FromTopLeft(0, 80, 900, 84),
            strip.At(0, -20, StripWidth, ChapterCard.CardHeight),
            panel.backButton.Name("btnBak").FromBottomLeft(0, 72, 240, 56)).At(0, 0, StripWidth, 1080), panel.startConfirm, panel.restartConfirm);
    }
}

/// <summary>A chapter in the list: its picture, how much was found at best, and the time it took.</summary>
sealed class ChapterCard : Component, IEnter, IExit
{
    internal const float CardHeight = 600;
    const float PictureHeight = 260, Padding = 16;

    public required Chapter Chapter { get; init; }
    public required Action<Chapter> OnChosen { get; init; }

    readonly Panel shade = new() { Color = SKColors.Black.WithAlpha(90), TakesPointer = false };
    readonly Panel hoverFrame = new() { Color = Clear, Border = Lamp, BorderWidth = 2, Radius = Corner, TakesPointer = false };

    /// <summary>True if the player has never reached the chapter, or it has no story yet.</summary>
    bool IsLocked => !Chapter.IsPlayable || gameManager.player.GetLevel(Chapter.Number) == "" && Chapter != Chapter.Current;

    bool IsFinished => gameManager.player.GetLevelTime(Chapter.Number) != "";

    internal void Build()
    {
        var row = Chapter.Row;
        var button = new Button { Interactable = !IsLocked };
        button.Clicked += () => OnChosen(Chapter);
        hoverFrame.Object.Alpha = 0;
        var date = ChapterDate(row.event_date, Small);
        var title = ChapterTitle(row.event_title, Title);
        date.Ellipsis = false;
        foreach (var text in new[] { date, title })
        {
            text.Style = text.Style with { Wrap = true, Align = TextAlign.TopLeft };
            text.Fit = Fit.Height;
            if (IsLocked) text.Color = Soft;
        }
        Object.ClipRadius = Corner;
        Object.With(Card()).With(button).WithChildren(Kit.Picture("Desktop/" + Chapter.Code, Framing.Cover).AlongTop(height: PictureHeight));
        if (IsLocked) Object.Add(Icon("lock", 44, Soft).FromTop(PictureHeight / 2 - 22));
        Object.WithChildren(
            shade.AlongTop(height: PictureHeight),
            Column(8, date, title).AlongTop(top: PictureHeight + 20, height: 0, sides: Padding),
            IsLocked ? Label("^chapter_locked", Small, Soft, wrap: false).AlongBottom(bottom: 28, height: 26, sides: Padding) : MakeRecord(row.number),
            hoverFrame.Fill());
    }

    /// <summary>Makes the statistics: the most clues found, the time, and above them the current progress.</summary>
    /// <param name="clueCount">Number of clues in the chapter.</param>
    SceneObject MakeRecord(int clueCount)
    {
        var player = gameManager.player;
        var mostFound = Player.ParseNumber(player.GetLevel(Chapter.Number));
        var bar = Meter(color: mostFound >= clueCount ? Lamp : Accent);
        bar.Level = (float)mostFound / Math.Max(1, clueCount);
        // Visible even if the bar is empty.
        SceneObject endOfBar = Block(Ink, 1).Name("progressBar").Anchor(bar.Level, 0.5f).At(0, 0, 3, 16);
        var isUnderWay = Chapter.IsUnderWay;
        var record = Group("dataBox",
            LeftText(isUnderWay ? "^chapter_best" : "^result_found", Soft),
            RightText($"{mostFound} / {clueCount}", Ink),
            bar.WithChildren(endOfBar).AlongTop(top: 36, height: 6));
        const float timeTop = 60, progressTop = -36;
        if (IsFinished) record.WithChildren(
            LeftText("^result_time", Soft, timeTop),
            RightText(I18N.Say("^minutes", player.GetLevelTime(Chapter.Number)), Ink, timeTop));
        else record.Add(LeftText("^chapter_open", Soft, timeTop));
        if (isUnderWay) record.WithChildren(
            LeftText("^chapter_now", Lamp, progressTop),
            RightText($"{Clue.OwnedCount} / {clueCount}", Lamp, progressTop));
        return record.Fill(left: Padding, top: CardHeight - 114, right: Padding, bottom: 28);

        static SceneObject LeftText(string key, SKColor color, float top = 0) =>
            Label(key, Small, color, wrap: false).AlongTop(top: top, height: 26);
        static SceneObject RightText(string words, SKColor color, float top = 0) =>
            Label(words, Small, color, TextAlign.Right, wrap: false).AlongTop(top: top, height: 26);
    }

    public void PointerEnter() => Highlight(true);
    public void PointerExit() => Highlight(false);

    void Highlight(bool on)
    {
        Object.KillTweens();
        Object.ScaleTo(on ? 1.05f : 1, 0.3f);
        shade.Object.FadeTo(on ? 0 : 1, 0.2f);
        if (!IsLocked) hoverFrame.Object.FadeTo(on ? 1 : 0, 0.2f);
    }
}
