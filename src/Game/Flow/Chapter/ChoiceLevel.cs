/*
 * Builds the screen for replaying chapters and carries the player's choice through to the chapter
 * itself. The player's records are completed first, because each card reads them once, while it is
 * built, to decide whether it is locked and which numbers it shows. A click on an open card comes
 * back through the callback it was given, sets up one of two shared confirmation windows, and on a
 * yes swaps the player's state before the chapter opens. Going back and starting a chapter share
 * one flag, so that only the first of them takes effect.
 */
using static Game.Theme;

namespace Game;

/// <summary>Lists all chapters. Those that the player has reached can be played again.</summary>
public sealed class ChoiceLevel : Component, IKey
{
    const float Gap = 20, StripWidth = 1728;

    readonly DeleteWindow startConfirm = Confirm(yes: "^chapter_start", no: "^btn_cancel");
    readonly DeleteWindow restartConfirm = Confirm(yes: "^chapter_over", no: "^btn_cancel", danger: true);
    readonly Button backButton;
    bool isLeaving;

    [Sample]
    static void Sample()
    {
        gameManager.player.RefreshLevel("22", "94");        // clues and minutes
        gameManager.saveManager.ShowChoiceLevel();
    }

    [Template("Dialog/choiceLevel")]
    ChoiceLevel()
    {
        // Cards don't refresh later, so a chapter unlocked after this point would still look
        // locked.
        UnlockFollowing();      // must come before the cards, which show what is locked
        backButton = Button("^menu_back", Close);
        var sheet = Group("sheet",
            OneLine("^chapter_select", 60, bold: true).FromTopLeft(0, 80, 900, 84),
            MakeCards().At(0, -20, StripWidth, ChapterCard.CardHeight),
            backButton.Name("btnBak").FromBottomLeft(0, 72, 240, 56));

        // Starts invisible, and Started fades it in.
        Object.Alpha = 0;
        Object.With(new MenuSounds()).With(new Panel { Color = Ground });
        this.Fill().WithChildren(
            sheet.At(0, 0, StripWidth, 1080),
            startConfirm,
            restartConfirm);
    }

    /// <summary>Unlocks the rest of the story if the player has reached the chapter that does so.</summary>
    static void UnlockFollowing()
    {
        var player = gameManager.player;
        var hasReachedIt = Chapter.All.Any(chapter => chapter.UnlocksFollowing && player.GetLevel(chapter.Number) != "");
        if (!hasReachedIt) return;
        // Starts at the first chapter in story order that unlocks, whichever one the player has
        // reached, and includes that chapter itself. If the second of four chapters unlocks, the
        // second, third and fourth are opened.
        var unlockingAndFollowing = Chapter.All.SkipWhile(chapter => !chapter.UnlocksFollowing);
        foreach (var chapter in unlockingAndFollowing) player.OpenSpecialLevel(chapter.Number);
    }

    SceneObject MakeCards()
    {
        var strip = Group("content");
        // The gaps lie only between cards, so there is one fewer than there are cards. Six
        // chapters would give (1728 - 20 * 5) / 6, about 271 for each card.
        var cardWidth = (StripWidth - Gap * (Chapter.All.Count - 1)) / Chapter.All.Count;
        foreach (var (i, chapter) in Chapter.All.Index())
        {
            var left = i * (cardWidth + Gap);
            SceneObject card = new ChapterCard(chapter, Choose).FromLeft(left, cardWidth, ChapterCard.CardHeight);
            strip.Add(card.WithPivot(0.5f, 0.5f));      // it grows from its middle
        }
        return strip;
    }

    protected override void Started() => Object.FadeTo(1, 0.15f);

    void Choose(Chapter chapter)
    {
        var window = chapter.IsUnderWay ? restartConfirm : startConfirm;
        // All cards share the two windows, so the callback is replaced at each choice. Otherwise a
        // yes would start the chapter that was asked about before.
        window.confirmCallback = () => Start(chapter, window);
        window.Show(I18N.Say(QuestionFor(chapter)));
    }

    static string QuestionFor(Chapter chapter)
    {
        // Must test the same condition first as Choose does, so that the question fits the
        // window's buttons, even when the story is finished.
        if (chapter.IsUnderWay) return "^chapter_over_ask";
        return Chapter.IsStoryFinished ? "^chapter_replay" : "^chapter_ask";
    }

    void Start(Chapter chapter, DeleteWindow window)
    {
        // Also ignores a yes that arrives while the list is already fading out.
        if (isLeaving) return;
        window.Hide();
        var hasChanged = gameManager.saveManager.ReplacePlayer(() => Chapter.GoTo(chapter.Code));
        if (!hasChanged) return;        // the progress so far couldn't be saved
        // Set only once the player has been replaced. After a failed save the list stays usable
        // and another attempt is possible.
        isLeaving = true;
        gameManager.musicManager.Stop();
        // The list is removed inside the callback, so it stays on screen until the curtain hides
        // the change.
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

    /// <summary>
    /// Claims all keys while the list exists, although only Escape does something here.
    /// </summary>
    bool IKey.Takes(Key key) => true;

    void IKey.KeyDown(Key key)
    {
        // Goes through the button, so Escape takes the same way out as a click.
        if (key == Key.Escape) backButton.Press();
    }
}

/// <summary>A chapter in the list: its picture, how much was found at best, and the time it took.</summary>
sealed class ChapterCard : Component, IEnter, IExit
{
    internal const float CardHeight = 600;
    const float PictureHeight = 260, Padding = 16;

    readonly Chapter chapter;
    readonly bool isLocked;
    readonly Panel shade = Block(SKColors.Black.WithAlpha(90));
    readonly Panel hoverFrame = new() { Color = Clear, Border = Lamp, BorderWidth = 2, Radius = Corner, TakesPointer = false };

    internal ChapterCard(Chapter chapter, Action<Chapter> onChosen)
    {
        this.chapter = chapter;
        var hasRecord = gameManager.player.GetLevel(chapter.Number) != "";
        var wasReached = hasRecord || chapter == Chapter.Current;
        // The current chapter counts as reached even before it has a record, so it can be chosen
        // as long as it is playable.
        isLocked = !wasReached || !chapter.IsPlayable;      // it isn't playable while it has no story
        hoverFrame.Object.Alpha = 0;

        var button = new Button { Interactable = !isLocked };
        button.Clicked += () => onChosen(chapter);
        var picture = Picture("Desktop/" + chapter.Code, Framing.Cover);
        // The size 44 belongs with the 22 subtracted below: the icon begins at 260 / 2 - 22 = 108,
        // which puts its middle at 130, halfway down the picture.
        var lockIcon = Icon("lock", 44, Soft);
        lockIcon.Object.Active = isLocked;
        var footer = isLocked ? MakeLockedNote() : MakeRecord(chapter.ClueCount);
        Object.ClipChildren(cornerRadius: Corner);
        Object.With(Card()).With(button).WithChildren(
            picture.AlongTop(height: PictureHeight),
            lockIcon.FromTop(PictureHeight / 2 - 22),
            shade.AlongTop(height: PictureHeight),
            MakeHeading().AlongTop(top: PictureHeight + 20, height: 0, sides: Padding),
            footer.AlongBottom(bottom: 28, height: 86, sides: Padding),
            hoverFrame.Fill());
    }

    /// <summary>Makes the date and the title, which wrap on the narrow card.</summary>
    SceneObject MakeHeading()
    {
        var date = Paragraph(chapter.Row.event_date, Small, isLocked ? Soft : Lamp, font: "mono", spacing: 1.1f);
        var title = Paragraph(chapter.Row.event_title, Title, isLocked ? Soft : Ink, font: "serif", spacing: 1.1f);
        return Column(8, date, title);
    }

    static SceneObject MakeLockedNote() => Group("locked", OneLine("^chapter_locked", Small, Soft).AlongBottom(height: 26));

    /// <summary>Makes the statistics: the most clues found, the time, and above them the current progress.</summary>
    /// <param name="clueCount">Number of clues in the chapter.</param>
    SceneObject MakeRecord(int clueCount)
    {
        // Offsets within the footer, which begins at 600 - 28 - 86 = 486 on the card. The time
        // line ends exactly at its lower edge, 60 + 26 = 86. The progress line lies above it, at
        // 450 on the card, so the heading, which begins at 280, has 170 to wrap in.
        const float lineHeight = 26, timeTop = 60, progressTop = -36;
        var player = gameManager.player;
        var mostFound = Player.ParseNumber(player.GetLevel(chapter.Number));
        var fewestMinutes = player.GetLevelTime(chapter.Number);
        var record = Group("dataBox");
        var foundCaption = chapter.IsUnderWay ? "^chapter_best" : "^result_found";      // the current progress is shown, too
        AddLine(foundCaption, $"{mostFound} / {clueCount}", top: 0);
        record.Add(MakeBar(mostFound, clueCount).AlongTop(top: 36, height: 6));
        // An empty time means that none is recorded, so a caption without a value takes that line.
        var wasFinished = fewestMinutes != "";
        if (wasFinished) AddLine("^result_time", I18N.Say("^minutes", fewestMinutes), timeTop);
        else AddLine("^chapter_open", "", timeTop);
        // The owned clues are counted without naming a chapter, so the number fits only the card
        // of the chapter under way.
        if (chapter.IsUnderWay) AddLine("^chapter_now", $"{Clue.OwnedCount} / {clueCount}", progressTop, Lamp);
        return record;

        void AddLine(string caption, string value, float top, SKColor? color = null) => record.WithChildren(
            OneLine(caption, Small, color ?? Soft).AlongTop(top: top, height: lineHeight),
            OneLine(value, Small, color ?? Ink, TextAlign.Right).AlongTop(top: top, height: lineHeight));
    }

    static Meter MakeBar(int found, int clueCount)
    {
        var bar = Meter(color: found >= clueCount ? Lamp : Accent);
        // The cast avoids integer division, and the lower limit of 1 avoids dividing by zero in a
        // chapter without clues. 22 of 94 clues give about 0.23.
        bar.Level = (float)found / Math.Max(1, clueCount);
        var end = Block(Ink, radius: 1).Name("progressBar");       // visible even if the bar is empty
        return bar.WithChildren(end.Anchor(bar.Level, 0.5f).At(0, 0, 3, 16));
    }

    public void PointerEnter() => Highlight(true);
    public void PointerExit() => Highlight(false);

    void Highlight(bool on)
    {
        // Stops the scaling still under way, so that a quick enter and exit don't pull the card
        // towards 1.05 and 1 at once.
        Object.KillTweens();
        Object.ScaleTo(on ? 1.05f : 1, 0.3f);
        shade.Object.FadeTo(on ? 0 : 1, 0.2f);
        // Locked cards still grow and brighten, but the frame is kept for those that can be
        // chosen.
        if (!isLocked) hoverFrame.Object.FadeTo(on ? 1 : 0, 0.2f);
    }
}
