using System.Globalization;
using Data;
using Engine;

namespace Game;

/// <summary>The end of a chapter: what was found, what wasn't, and how long it took. Then a save, and on to the next one.</summary>
public sealed partial class MissionResult : Component, IKey
{
    readonly List<ListJieSuan> rows = [];
    bool isLeaving;

    static Chapter chapter => Chapter.Current;

    protected override void Created()
    {
        playerdata.isCourseOver = 1;
        chapter.KeepRecord();
        if (chapter.OffersToUnderline && playerdata is { isstartselectnored: true, isfixredline: false }) gameManager.UnlockAchievements(AchievementName.ReadsWithoutLines);
        foreach (var goal in gameManager.dataManager.GetMissionItems(chapter.Code)) rows.Add(ListJieSuan.Make(goal, rows.Count));
        Fill(Clue.Found);
    }

    protected override void Started()
    {
        Object.With(new Takeover { Music = Tracks.Title, HidesDesk = true, HoldsCalls = true, StopsClocks = true });
        Run(Appear());
    }

    /// <summary>How much of all questions is answered, in percent.</summary>
    static float Completion()
    {
        var goals = gameManager.homeScene!.goalDialog.goalitemlist.Values;
        return goals.Any() ? goals.Average(goal => goal.percent) : 0;
    }

    /// <summary>What the case has shown: a finding counts when all its clues are owned.</summary>
    internal static IEnumerable<(string Title, string Text)> Findings()
    {
        var row = chapter.Row;
        return row.lastresult.Ids().Zip(row.lastresultcontent.Split(';'), (clues, text) => playerdata.ContainItemList(clues.Split('*')) ? text : "? ? ?")
            .Select((text, i) => (I18N.Say("^resulttitle") + (i + 1).ToString(CultureInfo.InvariantCulture), text));
    }

    bool IKey.Takes(Key key) => key != Key.Escape;       // that one opens the menu

    /// <summary>Closes the chapter for good; whatever is pressed meanwhile, this happens once.</summary>
    void TaskOver()
    {
        if (isLeaving) return;
        isLeaving = true;
        LeaveDesk(chapter.End);
    }

    /// <summary>Back to the desk, where the letter lies open.</summary>
    void Check()
    {
        if (isLeaving) return;
        isLeaving = true;
        Object.Destroy();
        gameManager.homeScene!.due.Strike(new(Outcome.Result));
        gameManager.homeScene.mailTip.Open(chapter.LastMail);
    }

    void PlayAgain()
    {
        if (isLeaving) return;
        isLeaving = true;
        playAgainWindow.Hide();
        LeaveDesk(() => isLeaving = Chapter.StartOver());
    }

    /// <summary>The state changes with the scene: what still lives on this desk mustn't reach into another chapter.</summary>
    void LeaveDesk(Action change) => gameManager.BehindCurtain(this, change);
}
