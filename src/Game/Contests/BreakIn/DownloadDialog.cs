using static Game.Intrusion;

namespace Game;

/// <summary>Downloads clues from a server, also after the break-in, and delivers them together at the end.</summary>
public sealed class DownloadDialog : CustomDialog
{
    const float ExtraSeconds = 10, FinishSeconds = 2;

    /// <summary>Heights of the line above the rows, of a row with the gap below it, and of the margin at the end.</summary>
    const float HeadHeight = 58, RowHeight = 66, BottomMargin = 6;

    const string RunningText = "^file_load05", CompletedText = "^file_load02", FailedText = "^file_load03";

    /// <summary>Seconds after the break-in in which a call about it can begin. The clues are delivered after that call.</summary>
    const float CallDelay = 2;

    readonly Text title = OneLine("", Theme.Body, Brand.Ink);
    readonly Dictionary<string, Row> rows = [];
    readonly List<string> loadingClues = [];
    bool failed;

    /// <summary>Creates the window, hidden until the first download; null if the server has no clues left to download.</summary>
    internal static DownloadDialog? Prepare(TargetRow target)
    {
        string[] ids = [.. DownloadsOf(target).Where(clue => !IsFound(clue))];
        if (ids.Length == 0) return null;
        var window = Templates.Create<DownloadDialog>(Home.WindowLayer);
        foreach (var id in ids) window.AddRow(id);
        window.Object.Active = false;
        return window;
    }

    [Sample(Chapter = "110002")]
    static void Sample()
    {
        var target = BreakIn.SampleTarget(isPhone: false);
        Prepare(target)!.StartDownload(DownloadsOf(target)[0], secondsLeft: 5);
    }

    [Sample(":several", Chapter = "110002")]
    static void Several()
    {
        var allClues = BreakIn.SampleTarget(isPhone: false).mission;
        var target = new TargetRow { collect = allClues };      // a server on which every clue has to be downloaded
        var window = Prepare(target)!;
        foreach (var id in DownloadsOf(target)) window.StartDownload(id, secondsLeft: 5);
    }

    [Template("Dialog/downloadDialog")]
    DownloadDialog()
    {
        const float x = 700, bottomY = -537;        // from the middle of the desktop
        width = 440;
        height = TitleBarHeight + HeadHeight + BottomMargin;        // AddRow adds the rows
        Window(this, "^download_title", icon: "download", color: Brand.Ground, closes: false, content:
        [
            title.AlongTop(top: 14, height: 40, sides: 24),
        ]);
        this.At(x, bottomY + height / 2);
    }

    /// <summary>Keeps the window above the others, but below the evidence box while that is open.</summary>
    protected override void Frame() => Object.Layer = Home.Evidence.VisibleWidth > 0 ? null : ZOrder.Download;

    void AddRow(string id)
    {
        var row = new Row(Clue.Row(id)!.title).Name("file" + id);
        const float gap = 8;
        var top = HeadHeight + rows.Count * RowHeight;
        content.Find("body")!.Add(row.AlongTop(top: top, height: RowHeight - gap, sides: 16));
        rows.Add(id, row);
        height += RowHeight;
        Object.Height = height;
        Object.Y += RowHeight / 2;      // so that the lower edge stays at the bottom of the screen
        ShowState(RunningText);
    }

    /// <summary>Shows a text, and how many of the clues are chosen for download, such as "All downloaded (1/2)".</summary>
    void ShowState(string state) => title.SetText(() => $"{I18N.Say(state)} ({loadingClues.Count}/{rows.Count})");

    /// <summary>Starts the download of a clue. If the player quits meanwhile, the next session delivers the clue.</summary>
    /// <param name="secondsLeft">Seconds left in the break-in; the download takes a little longer than that.</param>
    public void StartDownload(string id, int secondsLeft)
    {
        if (!rows.TryGetValue(id, out var row)) return;
        if (loadingClues.Contains(id)) return;
        if (loadingClues.Count == 0) Show();
        loadingClues.Add(id);
        // Saves that the clue has to be delivered, in case the player quits. In this session, DeliverClues does that.
        Home.PendingConsequences.SaveForLater([ClueToDeliver(id)]);
        ShowState(RunningText);
        row.Object.Alpha = 1;
        row.Complete(secondsLeft + ExtraSeconds);
    }

    /// <summary>Ends the downloads quickly and delivers their clues, after a call if there is one.</summary>
    public void FinishDownloads()
    {
        if (loadingClues.Count == 0) Object.Destroy();
        // After a failure there is nothing to deliver, and LoadFailed hides the window.
        else if (!failed) Run(DeliverClues());
    }

    Routine DeliverClues()
    {
        yield return CallDelay;     // a call about the break-in can begin now, and comes before the clues
        yield return Until(() => !Home.IsCallOpen);
        foreach (var id in loadingClues) rows[id].Complete(FinishSeconds);
        yield return FinishSeconds;
        ShowState(CompletedText);
        Home.CaseEvidence.Give([.. loadingClues]);
        yield return 1;
        Hide();
    }

    /// <summary>Shows all downloads as failed, because time was up; they deliver nothing.</summary>
    public void ShowFailed()
    {
        failed = true;
        foreach (var row in rows.Values) row.ShowFailed();
        ShowState(FailedText);
        title.Color = Alarm;
        Delay(seconds: 3, Hide);
    }

    /// <summary>A clue with the progress of its download. It is pale until the download starts.</summary>
    sealed class Row : Component
    {
        readonly Text name;
        readonly Text percent = OneLine("0%", Theme.Small, Brand.Soft, TextAlign.Right, font: "mono");
        readonly Meter progress = Meter(8, Brand);

        internal Row(string clue)
        {
            name = OneLine(clue, Theme.Small, Brand.Ink);
            Object.With(new Panel { Color = Brand.Sheet, Radius = 8 });
            this.WithChildren(
                name.AlongTop(top: 6, height: 30, left: 14, right: 80),
                percent.FromTopRight(14, 6, 70, 30),
                progress.AlongBottom(bottom: 12, height: 8, sides: 14));
            Object.Alpha = 0.5f;
        }

        internal void Complete(float seconds)
        {
            progress.Object.KillTweens();
            Tween.Value(progress, progress.Level, 1, seconds, share =>
            {
                progress.Level = share;
                percent.Content = $"{(int)(share * 100)}%";
            }).With(Eases.Linear);
        }

        internal void ShowFailed()
        {
            progress.Object.KillTweens();
            progress.Bar.Color = Alarm;
            percent.Color = Alarm;
            name.Color = Alarm;
        }
    }

    // Old names.
    public void StartLoad(string id, int secondsLeft) => StartDownload(id, secondsLeft);
    public void LoadFailed() => ShowFailed();
}
