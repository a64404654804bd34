using Engine;

namespace Game;

/// <summary>What happened, line by line.</summary>
public sealed partial class LogPanel : Component
{
    const float InX = -958, OutX = -1855.5f, Breadth = 450, Folded = 220, Unfolded = 880;

    bool isopen, isCovered;
    int windows;        // when it was unfolded
    Tween? growing;

    // The newest line is the one to see, whatever the window's size.
    protected override void Enabled() => Stage.Current.Resized += scrollview.ToEnd;
    protected override void Disabled() => Stage.Current.Resized -= scrollview.ToEnd;

    protected override void Started()
    {
        btn_open.Clicked += () =>
        {
            OpenAllList(-1);
            if (!isopen) return;
            (Object.Layer, windows) = (Above.Log, Windows.All.Count());
            gameManager.homeScene!.newsPanel.OpenNews(0);   // it needs their place
        };
        foreach (var line in playerdata.loglist) Write(line);
    }

    /// <summary>What sticks out below a window would only disturb it. Unfolded by the player it lies over the window, until something else is pressed, or another one comes.</summary>
    protected override void Frame()
    {
        var liesThere = Windows.LieAt(Object.ScreenRect);
        if (liesThere && Object.Layer is not null)
        {
            var input = Stage.Current.Input;
            if (IsInFront && (!input.Pressed || input.Hit(input.Pixel)?.IsIn(Object) == true)) return;
            OpenAllList(0);
        }
        if (liesThere == isCovered) return;
        isCovered = !isCovered;
        Object.TakesPointer = !isCovered;
        Object.FadeTo(isCovered ? 0 : 1, 0.25f);
    }

    /// <summary>The player has unfolded it, and opened no window since.</summary>
    internal bool IsInFront => isopen && Windows.All.Count() <= windows;

    public void Open() => Object.ScaleTo(1, 0.3f);
    public void Show() => Object.MoveXTo(InX, 0.3f);
    public void Hide() => Object.MoveXTo(OutX, 0.3f);

    /// <summary>0 folds, 1 unfolds, -1 does the other of the two.</summary>
    public void OpenAllList(int type)
    {
        isopen = type == -1 ? !isopen : type == 1;
        if (!isopen) Object.Layer = null;
        growing?.Kill();
        growing = Object.SizeTo(Breadth, isopen ? Unfolded : Folded, 0.5f).Then(scrollview.ToEnd);
        txt_open.Say(isopen ? "^logpanel03" : "^logpanel02");
    }

    /// <summary>Notes what happens now: words, or what a call was about, with "|" and its caller.</summary>
    public void Note(string words) => AddLog($"[{gameManager.homeScene!.hB3Top.crtTime.Content}]{Arrows}{words}", true);

    /// <summary>Notes that somebody can be rung, unless that was said before.</summary>
    internal void NoteToRing(string who)
    {
        if (!playerdata.loglist.Any(line => line.EndsWith(ToRing + who, StringComparison.Ordinal))) Note(ToRing + who);
    }

    /// <summary>Takes a line such as "[20:16]>>>>>>>>>>>>what happened".</summary>
    public void AddLog(string line, bool isadd)
    {
        if (isadd) playerdata.loglist.Add(line);
        Write(line);
    }
}
