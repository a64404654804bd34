using System.Globalization;

namespace Game;

/// <summary>The result of a chapter: what was found, what was missed, and the time. The next chapter follows.</summary>
public sealed partial class MissionResult : Component, IKey
{
    bool isLeaving;

    static Chapter chapter => Chapter.Current;

    protected override void Created()
    {
        playerdata.isCourseOver = 1;        // after any chapter, the tutorial counts as played
        chapter.SaveRecord();
        var hasReadWithoutLines = playerdata.HasDeclinedUnderlining && !playerdata.HasUsedUnderlining;
        if (chapter.OffersToUnderline && hasReadWithoutLines) gameManager.UnlockAchievements(AchievementName.ReadsWithoutLines);
    }

    protected override void Started()
    {
        Object.With(new Takeover { Music = Tracks.Title, HidesDesk = true, DelaysCalls = true, PausesClocks = true });
        Run(Appear());
    }

    /// <summary>Average progress of all questions, in percent.</summary>
    static float Completion()
    {
        var goals = Home.QuestionPanel.Questions.Values;
        return goals.Any() ? goals.Average(goal => goal.percent) : 0;
    }

    /// <summary>The findings of the case: a title, and the text if the player owns all its clues.</summary>
    internal static IEnumerable<(string Title, string Text)> Findings()
    {
        var row = chapter.Row;
        var texts = row.lastresultcontent.Split(';');
        var neededClues = row.lastresult.Ids().Take(texts.Length);      // for each text its clues, joined by "*"
        foreach (var (i, clues) in neededClues.Index())
        {
            var number = (i + 1).ToString(CultureInfo.InvariantCulture);
            var isKnown = playerdata.ContainItemList(clues.Split('*'));
            yield return (I18N.Say("^resulttitle") + number, isKnown ? texts[i] : "? ? ?");
        }
    }

    bool IKey.Takes(Key key) => key != Key.Escape;       // Escape opens the menu

    /// <summary>Ends the chapter, or lets Van ask first if the player could still read the last letter.</summary>
    void LeaveOrAsk()
    {
        if (chapter.EndsTooSoon) vanQuestion.Object.Active = true;
        else EndChapter();
    }

    void EndChapter()
    {
        if (isLeaving) return;
        isLeaving = true;
        LeaveDesk(chapter.End);
    }

    void OpenLastLetter()
    {
        if (isLeaving) return;
        isLeaving = true;
        Object.Destroy();
        Home.PendingConsequences.Remove(new(ConsequenceKind.Result));      // else the result would open again with this save
        Home.OpenLetter(chapter.MailBeforeEnd);
    }

    void PlayAgain()
    {
        if (isLeaving) return;
        isLeaving = true;
        playAgainWindow.Hide();
        LeaveDesk(() =>
        {
            var hasStarted = Chapter.StartOver();
            isLeaving = hasStarted;         // if the save couldn't be written, the player can choose again
        });
    }

    /// <summary>Changes the state together with the scene, so that nothing on this desk can affect the next chapter.</summary>
    void LeaveDesk(Action change) => gameManager.BehindCurtain(this, change);
}
