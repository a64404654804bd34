using Engine;

namespace Game;

/// <summary>
/// Runs the lessons of the first evening: checks several times a second what the player
/// should do next, and points at it. The player can ignore that and do something else.
/// </summary>
public sealed class CourseManager : Component
{
    const float CheckInterval = 0.15f, SettleTime = 0.3f, PageOpeningTime = 1.5f;

    /// <summary>Steps with an action that have run on this desktop.</summary>
    readonly HashSet<LessonStep> doneActions = [];

    readonly CoursePanel panel = new();
    LessonStep? shownStep;
    Spot? shownSpot;

    /// <summary>True while nothing else needs the player's attention, such as a call, a question or a large picture.</summary>
    static bool IsPlayerFree
    {
        get
        {
            if (!playerdata.isstarttask || Home.IsTakenOver || Home.PendingCalls.Length > 0) return false;
            var isBusyWithNote = Home.notebook.IsFiling || Home.middle.Children.Any(o => o.Get<DragNoteItem>() is not null);
            var hasAlert = Home.otherdialogpanel.Children.Any(o => o.ActiveInTree && o.Get<MailTip>() is null);
            return Home.computerButtonBox.iscanclick && !isBusyWithNote && !hasAlert;
        }
    }

    protected override void Created() => Home.otherdialogpanel.Parent!.Add(panel);

    protected override void Started() => Run(Begin());

    /// <summary>
    /// Starts the lessons. After a break the profile is opened first, so that the player needn't search for it again.
    /// </summary>
    Routine Begin()
    {
        if (Lessons.IsProfileMissing)
        {
            yield return Until(() => IsPlayerFree);
            Lessons.ReopenProfile();
            yield return PageOpeningTime;
        }
        Repeat(CheckInterval, CheckInterval, Refresh);
    }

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
        if (nextSpot is not null)
        {
            RemoveNoticesAround(nextSpot.Target);
            if (IsNoticeElsewhere(nextSpot.Target)) nextSpot = null;        // waits until the notice is gone
        }
        if (next == shownStep && nextSpot == shownSpot) return;
        shownStep = next;
        shownSpot = nextSpot;
        panel.Hide();
        StopTimers(ShowStep);
        if (nextSpot is not null) Delay(SettleTime + next!.PatienceTime, ShowStep);
    }

    /// <summary>The notices of untaken clues in the front window.</summary>
    static UntakenCluesNotice[] Notices => Windows.Front?.Object.GetBelow<UntakenCluesNotice>().ToArray() ?? [];

    /// <summary>Removes the notice of the talk that the lesson points into, so that the player sees one hint at a time.</summary>
    static void RemoveNoticesAround(SceneObject target)
    {
        foreach (var notice in Notices.Where(notice => target.IsIn(notice.Container))) notice.Object.Destroy();
    }

    /// <summary>True if the front window has a notice, and the lesson would lead the player away from this window.</summary>
    static bool IsNoticeElsewhere(SceneObject target) => Notices.Length > 0 && Windows.Front != target.GetAbove<CustomDialog>();

    void ShowStep() => panel.Show(shownSpot!, shownStep!.IsExplanation);

    // Any press dismisses an explanation, wherever it lands.
    protected override void Frame()
    {
        if (shownStep is not { IsExplanation: true } || !panel.IsDismissed) return;
        playerdata.told.Add(shownStep.Text);
        gameManager.saveManager.SavePlayerData();
        panel.Hide();
        shownStep = null;
    }
}
