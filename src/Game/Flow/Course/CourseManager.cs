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
        if (nextSpot is not null && !TryReplaceNotice(nextSpot)) nextSpot = null;       // waits until the notice is gone
        if (next == step && nextSpot == spot) return;
        (step, spot) = (next, nextSpot);
        panel.Hide();
        StopTimers(ShowStep);
        if (nextSpot is not null) Delay(SettleTime + next!.PatienceTime, ShowStep);
    }

    /// <summary>
    /// Makes sure that there is one hint at a time. A lesson about a talk replaces the talk's notice of untaken clues. Returns false if the lesson has to
    /// wait, because it is about something else than the window with the notice.
    /// </summary>
    static bool TryReplaceNotice(Spot lesson)
    {
        if (Windows.Front is not { } front) return true;
        var notices = front.Object.GetBelow<UntakenNotice>().ToArray();
        if (notices.Length == 0) return true;
        foreach (var notice in notices.Where(notice => lesson.Target.IsIn(notice.Container))) notice.Object.Destroy();
        var isAboutFrontWindow = front == lesson.Target.GetAbove<CustomDialog>();
        return isAboutFrontWindow;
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
