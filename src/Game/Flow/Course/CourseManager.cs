namespace Game;

/// <summary>Runs the lessons of the first evening: checks what the player should do next, and points at it.</summary>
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
            if (!Chapter.HasTask || Home.IsTakenOver || Home.PendingCalls.Length > 0) return false;
            var isDraggingNote = Home.WindowLayer.Children.Any(o => o.Get<DragNoteItem>() is not null);
            if (isDraggingNote || Home.CaseEvidence.IsFiling) return false;
            // A notice of a new letter may stay open; everything else in this panel wants an answer.
            var hasAlert = Home.AlertLayer.Children.Any(o => o.ActiveInTree && o.Get<MailTip>() is null);
            var canUseDock = Home.Dock.CanOpenTools;
            return canUseDock && !hasAlert;
        }
    }

    protected override void Created() => Home.AlertLayer.Parent!.Add(panel);
    protected override void Started() => Run(Begin());

    /// <summary>Starts the lessons. After a break the profile is opened first, so that it needn't be found again.</summary>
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

    /// <summary>Finds the next step of the current lesson, and runs its action, or lets the panel show its sentence.</summary>
    void Refresh()
    {
        var canTeach = IsPlayerFree && !Stage.Current.Input.IsLocked;
        var step = canTeach ? Lessons.Next(doneActions) : null;
        if (step?.Action is { } act)
        {
            doneActions.Add(step);
            act();
            return;
        }
        var spot = step?.FindSpot();
        if (spot is not null) RemoveNoticesAround(spot.Target);
        var mustWait = spot is not null && IsNoticeElsewhere(spot.Target);
        ShowSoon(step, mustWait ? null : spot);
    }

    /// <summary>Hides the old sentence, and shows the new one after a pause. Does nothing if it is the same.</summary>
    /// <param name="spot">What the sentence is about; null to show none at the moment.</param>
    void ShowSoon(LessonStep? step, Spot? spot)
    {
        if (step == shownStep && spot == shownSpot) return;
        shownStep = step;
        shownSpot = spot;
        panel.Hide();
        StopTimers(ShowStep);
        if (spot is not null) Delay(SettleTime + step!.PatienceTime, ShowStep);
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

    /// <summary>Hides an explanation when the player presses anything anywhere, and saves that it was read.</summary>
    protected override void Frame()
    {
        if (shownStep is null || !shownStep.IsExplanation || !panel.IsDismissed) return;
        playerdata.told.Add(shownStep.Text);
        gameManager.saveManager.SavePlayerData();
        panel.Hide();
        shownStep = null;
    }
}
