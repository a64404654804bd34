using Engine;

namespace Game;

/// <summary>
/// Goes with the player through the first evening. It looks at what is on the desk and points at the next thing to do;
/// whatever the player has done alone is behind them. It never holds the pointer, so it can be ignored.
/// </summary>
public sealed class CourseManager : Component
{
    const float CheckInterval = 0.15f, SettleTime = 0.3f;

    /// <summary>Done once on this desk, in place of a sentence.</summary>
    readonly HashSet<LessonStep> doneActions = [];

    CoursePanel panel = null!;
    LessonStep? step;
    Spot? spot;

    static HomeScene Home => gameManager.homeScene!;

    /// <summary>Nothing else wants the player just now: no call, no question, nothing that is looked at closely.</summary>
    static bool IsPlayerFree =>
        playerdata.isstarttask && !Home.IsTaken && Home.needshowvideolist.Length == 0
        && Home.computerButtonBox.iscanclick && !Home.notebook.IsFiling
        && !Home.middle.Children.Any(o => o.Get<DragNoteItem>() is not null)
        && !Home.otherdialogpanel.Children.Any(o => o.ActiveInTree && o.Get<MailTip>() is null);

    protected override void Created() => Home.otherdialogpanel.Parent!.Add(panel = CoursePanel.Make());
    protected override void Started() => Repeat(CheckInterval, CheckInterval, Refresh);

    void Refresh()
    {
        var next = IsPlayerFree && Stage.Current.Input.On ? Lessons.Next(doneActions) : null;
        var nextSpot = next?.FindSpot();
        if (next?.Action is { } act)
        {
            doneActions.Add(next);
            act();
            return;
        }
        if (nextSpot is not null && Windows.Front is { } front && front.Object.GetBelow<WorthKeeping>().ToArray() is { Length: > 0 } notices)      // one hint at a time
        {
            foreach (var notice in notices.Where(notice => nextSpot.Target.IsIn(notice.Place))) notice.Object.Destroy();
            if (front != nextSpot.Target.GetAbove<CustomDialog>()) nextSpot = null;
        }
        if (next == step && nextSpot == spot) return;
        (step, spot) = (next, nextSpot);
        panel.Hide();
        StopTimers(ShowStep);
        if (nextSpot is not null) Delay(SettleTime + next!.PatienceTime, ShowStep);
    }

    void ShowStep() => panel.Show(spot!, isTold: step!.IsDone is null);

    // A sentence that only tells something is read with the next press, whatever that hits.
    protected override void Frame()
    {
        if (step is not { IsDone: null } || !panel.IsPassed) return;
        playerdata.told.Add(step.Text);
        gameManager.saveManager.SavePlayerData();
        panel.Hide();
        step = null;
    }
}
