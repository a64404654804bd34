using Engine;

namespace Game;

/// <summary>
/// Goes with the player through the first evening. It looks at what is on the desk and points at the next thing to do;
/// whatever the player has done alone is behind them. It never holds the pointer, so it can be ignored.
/// </summary>
public sealed class CourseManager : Component
{
    const float Every = 0.15f, Settles = 0.3f;

    /// <summary>Done once on this desk, in place of a sentence.</summary>
    readonly HashSet<Step> done = [];

    CoursePanel panel = null!;
    Step? step;
    Spot? spot;

    static HomeScene Home => gameManager.homeScene!;

    /// <summary>Nothing else wants the player just now: no call, no question, nothing that is looked at closely.</summary>
    static bool IsFree =>
        playerdata.isstarttask && !Home.IsTaken && Home.needshowvideolist.Length == 0
        && Home.computerButtonBox.iscanclick && !Home.notebook.IsFiling
        && !Home.middle.Children.Any(o => o.Get<DragNoteItem>() is not null)
        && !Home.otherdialogpanel.Children.Any(o => o.ActiveInTree && o.Get<MailTip>() is null);

    protected override void Created() => Home.otherdialogpanel.Parent!.Add(panel = CoursePanel.Make());
    protected override void Started() => Repeat(Every, Every, Look);

    void Look()
    {
        var next = IsFree && Stage.Current.Input.On ? Lessons.Next(done) : null;
        var at = next?.Where();
        if (next?.Act is { } act)
        {
            done.Add(next);
            act();
            return;
        }
        if (at is not null && Windows.Front is { } front && front.Object.GetBelow<WorthKeeping>().ToArray() is { Length: > 0 } notices)      // one hint at a time
        {
            foreach (var notice in notices.Where(notice => at.At.IsIn(notice.Place))) notice.Object.Destroy();
            if (front != at.At.GetAbove<CustomDialog>()) at = null;
        }
        if (next == step && at == spot) return;
        (step, spot) = (next, at);
        panel.Hide();
        StopTimers(Point);
        if (at is not null) Delay(Settles + next!.Patience, Point);
    }

    void Point() => panel.Show(spot!, isTold: step!.Until is null);

    // A sentence that only tells something is read with the next press, whatever that hits.
    protected override void Frame()
    {
        if (step is not { Until: null } || !panel.IsPassed) return;
        playerdata.told.Add(step.Text);
        gameManager.saveManager.SavePlayerData();
        panel.Hide();
        step = null;
    }
}
