using Engine;

namespace Game;

/// <summary>The log of what has happened.</summary>
public sealed partial class LogPanel : Component
{
    internal const float InX = -958, Breadth = 450, FoldedHeight = 220;
    const float OutX = -1855.5f, UnfoldedHeight = 880;

    bool isCovered;
    // Number of open windows at the moment when the log was unfolded; one more puts the log behind them.
    int windowsWhenUnfolded;
    Tween? sizeTween;

    // keeps the newest line in view when the window's size changes
    protected override void Enabled() => Stage.Current.Resized += scrollview.ScrollToEnd;
    protected override void Disabled() => Stage.Current.Resized -= scrollview.ScrollToEnd;

    protected override void Started()
    {
        btn_open.Clicked += Toggle;
        // Older saves have lines with this key, which has no text any more.
        foreach (var line in playerdata.loglist.Where(line => !line.Contains("^phone_toring"))) AddRow(line);
    }

    /// <summary>
    /// Puts the unfolded log behind the windows when the player does something
    /// else. If a window then covers a part of it, folds and hides it.
    /// </summary>
    protected override void Frame()
    {
        if (IsRaised && IsPlayerElsewhere) IsRaised = false;
        var liesBelow = !IsRaised && Windows.AnyAt(Object.ScreenRect);
        if (liesBelow && IsUnfolded) Fold();
        if (liesBelow == isCovered) return;
        isCovered = liesBelow;
        Object.TakesPointer = !isCovered;
        Object.FadeTo(isCovered ? 0 : 1, 0.25f);
    }

    /// <summary>True while the log is in front of the windows.</summary>
    bool IsRaised { get => Object.Layer is not null; set => Object.Layer = value ? ZOrder.Log : null; }

    /// <summary>True if the player has pressed a key or something else, or opened a window.</summary>
    bool IsPlayerElsewhere
    {
        get
        {
            var input = Stage.Current.Input;
            var isPressedElsewhere = input.WentDown && input.Hit(input.Pixel)?.IsIn(Object) != true;
            return isPressedElsewhere || input.Keys.Count > 0 || Windows.All.Count() > windowsWhenUnfolded;
        }
    }

    public void Open() => Object.ScaleTo(1, 0.3f);
    public void Show() => Object.MoveXTo(InX, 0.3f);
    public void Hide() => Object.MoveXTo(OutX, 0.3f);

    internal bool IsUnfolded { get; private set; }

    internal void Fold() => SetUnfolded(false);
    internal void Unfold() => SetUnfolded(true);
    void Toggle() => SetUnfolded(!IsUnfolded);

    /// <summary>Folds (0), unfolds (1) or toggles (-1) the log.</summary>
    public void OpenAllList(int type) => SetUnfolded(type == -1 ? !IsUnfolded : type == 1);

    /// <summary>Folds or unfolds the log. Unfolded, it covers the windows until the player does something else.</summary>
    void SetUnfolded(bool isUnfolded)
    {
        IsUnfolded = isUnfolded;
        IsRaised = IsUnfolded;
        if (IsUnfolded) windowsWhenUnfolded = Windows.All.Count();
        sizeTween?.Kill();
        sizeTween = Object.SizeTo(Breadth, IsUnfolded ? UnfoldedHeight : FoldedHeight, 0.5f).Then(scrollview.ScrollToEnd);
        txt_open.SetText(IsUnfolded ? "^logpanel03" : "^logpanel02");
    }

    /// <summary>Adds a line with the current time.</summary>
    /// <param name="words">What happened. For a call the key of its topic,
    /// followed by "|" and the caller, unless it is the usual one.</param>
    public void AddNow(string words) =>
        AddLog($"[{Home.hB3Top.crtTime.Content}]{TimeSeparator}{words}", isadd: true);

    /// <summary>Adds a line such as "[20:16]>>>>>>>>>>>>what happened".</summary>
    /// <param name="isadd">True if the line is new, so that it has to be saved.</param>
    public void AddLog(string line, bool isadd)
    {
        if (isadd) playerdata.loglist.Add(line);
        AddRow(line);
    }
}
