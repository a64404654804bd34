using Engine;

namespace Game;

/// <summary>Runs the lessons of the first evening: checks several times a second what the player should do next, and points at it. The player can ignore that and do something else.</summary>
public sealed class CourseManager : Component
{
    const float CheckInterval = 0.15f, SettleTime = 0.3f;

    /// <summary>Steps with an action that have run on this desktop.</summary>
    readonly HashSet<LessonStep> doneActions = [];

    CoursePanel panel = null!;
    LessonStep? step;
    Spot? spot;

    static HomeScene Home => gameManager.homeScene!;

    /// <summary>True while nothing else needs the player's attention, such as a call, a question or a large picture.</summary>
    static bool IsPlayerFree =>
        playerdata.isstarttask && !Home.IsTakenOver && Home.PendingCalls.Length == 0
        && Home.computerButtonBox.iscanclick && !Home.notebook.IsFiling
        && !Home.middle.Children.Any(o => o.Get<DragNoteItem>() is not null)
        && !Home.otherdialogpanel.Children.Any(o => o.ActiveInTree && o.Get<MailTip>() is null);

    protected override void Created()
    {
        panel = CoursePanel.Make();
        Home.otherdialogpanel.Parent!.Add(panel);
    }

    protected override void Started() => Repeat(CheckInterval, CheckInterval, Refresh);

    void Refresh()
    {
        var next = IsPlayerFree && Stage.Current.Input.On ? Lessons.Next(doneActions) : null;
        if (next?.Action is { } act)
        {
            doneActions.Add(next);
            act();
            return;
        }
        var nextSpot = next?.FindSpot();
        if (nextSpot is not null && Windows.Front is { } front)
        {
            // One hint at a time: a lesson about this talk replaces its notice of untaken clues, a lesson in another window waits for the notice.
            var notices = front.Object.GetBelow<UntakenNotice>().ToArray();
            foreach (var notice in notices.Where(notice => nextSpot.Target.IsIn(notice.Container))) notice.Object.Destroy();
            var isInFront = front == nextSpot.Target.GetAbove<CustomDialog>();
            if (notices.Length > 0 && !isInFront) nextSpot = null;
        }
        if (next == step && nextSpot == spot) return;
        (step, spot) = (next, nextSpot);
        panel.Hide();
        StopTimers(ShowStep);
        if (nextSpot is not null) Delay(SettleTime + next!.PatienceTime, ShowStep);
    }

    void ShowStep() => panel.Show(spot!, step!.IsExplanation);

    // Any press dismisses an explanation, wherever it lands.
    protected override void Frame()
    {
        if (step is not { IsExplanation: true } || !panel.IsDismissed) return;
        playerdata.told.Add(step.Text);
        gameManager.saveManager.SavePlayerData();
        panel.Hide();
        step = null;
    }
}
