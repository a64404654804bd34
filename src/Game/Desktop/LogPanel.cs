using Engine;

namespace Game;

/// <summary>What happened, line by line.</summary>
public sealed partial class LogPanel : Component
{
    const float InX = -958, OutX = -1855.5f, Breadth = 450, Folded = 220, Unfolded = 880;

    bool isCovered;
    int windows;        // when it was unfolded
    Tween? growing;

    // The newest line is the one to see, whatever the window's size.
    protected override void Enabled() => Stage.Current.Resized += scrollview.ToEnd;
    protected override void Disabled() => Stage.Current.Resized -= scrollview.ToEnd;

    protected override void Started()
    {
        btn_open.Clicked += () => OpenAllList(-1);
        foreach (var line in playerdata.loglist.Where(line => !line.Contains("^phone_toring"))) Write(line);        // older saves have such lines
    }

    /// <summary>What sticks out below a window would only disturb it.</summary>
    protected override void Frame()
    {
        if (Object.Layer is not null && IsLeft) Object.Layer = null;
        var liesBelow = Object.Layer is null && Windows.LieAt(Object.ScreenRect);
        if (liesBelow && IsUnfolded) OpenAllList(0);
        if (liesBelow == isCovered) return;
        isCovered = liesBelow;
        Object.TakesPointer = !isCovered;
        Object.FadeTo(isCovered ? 0 : 1, 0.25f);
    }

    bool IsLeft => Stage.Current.Input is var input && (Windows.All.Count() > windows || input.Keys.Count > 0 || input.WentDown && input.Hit(input.Pixel)?.IsIn(Object) != true);

    public void Open() => Object.ScaleTo(1, 0.3f);
    public void Show() => Object.MoveXTo(InX, 0.3f);
    public void Hide() => Object.MoveXTo(OutX, 0.3f);

    internal bool IsUnfolded { get; private set; }

    /// <summary>0 folds, 1 unfolds, -1 does the other of the two. Unfolded it lies over all windows, until something else is used, or another one comes.</summary>
    public void OpenAllList(int type)
    {
        IsUnfolded = type == -1 ? !IsUnfolded : type == 1;
        (Object.Layer, windows) = (IsUnfolded ? Above.Log : null, Windows.All.Count());
        growing?.Kill();
        growing = Object.SizeTo(Breadth, IsUnfolded ? Unfolded : Folded, 0.5f).Then(scrollview.ToEnd);
        txt_open.Say(IsUnfolded ? "^logpanel03" : "^logpanel02");
    }

    /// <summary>Notes what happens now: words, or what a call was about, with "|" and its caller.</summary>
    public void Note(string words) => AddLog($"[{gameManager.homeScene!.hB3Top.crtTime.Content}]{Arrows}{words}", true);

    /// <summary>Takes a line such as "[20:16]>>>>>>>>>>>>what happened".</summary>
    public void AddLog(string line, bool isadd)
    {
        if (isadd) playerdata.loglist.Add(line);
        Write(line);
    }
}
