using static Game.Theme;

namespace Game;

/// <summary>The log of what has happened.</summary>
public sealed class LogPanel : Component
{
    internal const float InX = -958, Breadth = 450, FoldedHeight = 220;
    const float OutX = -1855.5f, UnfoldedHeight = 880, HeadHeight = 48;
    const float MoveTime = 0.3f, FoldTime = 0.5f, FadeTime = 0.25f;

    /// <summary>Between the time and the words of a line.</summary>
    const string TimeSeparator = ">>>>>>>>>>>>";

    readonly Text foldLabel;
    readonly SceneObject lines = Column(12);
    readonly Text emptyNotice = Paragraph("^log_empty", Small, Soft);
    readonly ScrollView list;

    /// <summary>True while the log is faded out because a window covers a part of it.</summary>
    bool isFadedOut;

    /// <summary>Number of open windows when the log was unfolded, to notice when the player opens another one.</summary>
    int windowsWhenUnfolded;
    Tween? sizeTween;

    internal LogPanel()
    {
        const float listTop = HeadHeight + 12;
        list = Scroll(lines);
        var title = OneLine("^logpanel01", Small, Ink, bold: true);
        var foldButton = QuietButton("^logpanel02", Toggle);
        foldLabel = foldButton.Caption();
        foldLabel.Style = foldLabel.Style with { Size = Small, Color = Soft, Align = TextAlign.Right };
        this.Name("log").Object.With(Card()).With(new MenuSounds()).WithChildren(
            title.AlongTop(height: HeadHeight, left: 20, right: 140),
            foldButton.FromTopRight(8, 6, 110, 36),
            Rule().AlongTop(top: HeadHeight, height: 1),
            list.Fill(left: 20, top: listTop, right: 12, bottom: 12),
            emptyNotice.AlongTop(top: listTop, height: 0, sides: 20));      // grows with its text
    }

    // Keeps the newest line in view when the size of the game's window changes.
    protected override void Enabled() => Stage.Current.Resized += list.ScrollToEnd;
    protected override void Disabled() => Stage.Current.Resized -= list.ScrollToEnd;

    /// <summary>Lists what the log of the save has.</summary>
    protected override void Started()
    {
        const string keyWithoutText = "^phone_toring";      // only older saves have it
        foreach (var line in playerdata.loglist)
        {
            if (!line.Contains(keyWithoutText)) AddRow(line);
        }
    }

    // --- lines -------------------------------------------------------------------------------------------------

    /// <summary>Adds a line with the current time.</summary>
    /// <param name="words">What happened. For a call the key of its topic,
    /// followed by "|" and the caller, unless it is the usual one.</param>
    public void AddNow(string words) =>
        Add($"[{Home.TopBar.Time}]{TimeSeparator}{words}");

    /// <summary>Adds a new line such as "[20:16]>>>>>>>>>>>>what happened", and saves it.</summary>
    internal void Add(string line)
    {
        playerdata.loglist.Add(line);
        AddRow(line);
    }

    /// <param name="isadd">True if the line is new, so that it has to be saved.</param>
    public void AddLog(string line, bool isadd)
    {
        if (isadd) Add(line);
        else AddRow(line);
    }

    /// <summary>Shows a line of the log. A line about a call links to what was said.</summary>
    void AddRow(string line)
    {
        const float timeWidth = 88, textWidth = 288, lineHeight = 28;
        emptyNotice.Object.Active = false;
        var (time, words) = SplitLine(line);
        var timeLabel = OneLine(time, Small, Soft, TextAlign.TopLeft);
        var text = MakeText(words);
        var layout = new LayoutGroup { Flow = Flow.Right, FitsAcross = true };
        var row = new SceneObject("line").With(layout).WithChildren(
            timeLabel.At(0, 0, timeWidth, lineHeight),
            text.At(0, 0, textWidth, 0));
        // The words about a call begin with the key of its topic, under which the transcript is saved.
        var topic = words.Split('|')[0];
        if (playerdata.heard.ContainsKey(topic)) LinkToCall(row, text, topic);
        lines.Add(row);
        // Scrolls to the new line, but not while the pointer is on a link: the player would click another one.
        list.ScrollToNew(isPressable: IsLink, scroll: list.ScrollToEnd);

        static bool IsLink(SceneObject part) => part.GetAbove<Button>() is not null;
    }

    /// <summary>Splits a line such as "[20:16]>>>>>>>>>>>>what happened". A line with a date has no time.</summary>
    static (string Time, string Words) SplitLine(string line)
    {
        var separator = line.IndexOf(TimeSeparator, StringComparison.Ordinal);
        if (separator < 0) return ("", line);
        var time = line[..separator].Trim('[', ']');
        var words = line[(separator + TimeSeparator.Length)..];
        return (time, words);
    }

    /// <summary>Makes the text of a line, which is saved as a key if it is about a call.</summary>
    /// <param name="words">For a call, the key of its topic, perhaps with "|" and the caller.</param>
    static Text MakeText(string words)
    {
        var text = Paragraph(words, Small);
        var isCall = words.StartsWith('^');
        if (!isCall) return text;
        var parts = words.Split('|');
        var topic = parts[0];
        var caller = parts.Length > 1 ? parts[1] : VideoTip.Caller;
        text.SetText(() => I18N.Say("^logtip02", I18N.Say(caller), I18N.Say(topic)));
        return text;
    }

    /// <summary>Makes the row a link to the transcript of its call.</summary>
    /// <param name="call">Key of the call's topic.</param>
    static void LinkToCall(SceneObject row, Text text, string call)
    {
        var sign = Icon("chevron-right", 16, Soft);
        var idleColor = Soft.Mix(Ink, 0.6f);
        var button = new Button();
        button.ShowLit(isLit => text.Color = sign.Color = isLit ? Accent : idleColor);
        button.Clicked += () => CallTranscript.ShowCalls(call);
        row.With(new Area()).With(button).WithChildren(sign.At(0, 0, 24, 24));
    }

    // --- in front of the windows, and behind them ----------------------------------------------------------------

    /// <summary>
    /// Puts the unfolded log behind the windows when the player does something
    /// else. If a window then covers a part of it, folds and hides it.
    /// </summary>
    protected override void Frame()
    {
        if (IsRaised && IsPlayerElsewhere) IsRaised = false;
        var isBehindWindow = !IsRaised && Windows.AnyAt(Object.ScreenRect);
        if (isBehindWindow && IsUnfolded) Fold();
        if (isBehindWindow && !isFadedOut) Fade(isOut: true);
        if (!isBehindWindow && isFadedOut) Fade(isOut: false);
    }

    void Fade(bool isOut)
    {
        isFadedOut = isOut;
        Object.TakesPointer = !isOut;
        Object.FadeTo(isOut ? 0 : 1, FadeTime);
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
            var hasOpenedWindow = Windows.All.Count() > windowsWhenUnfolded;
            return isPressedElsewhere || input.Keys.Count > 0 || hasOpenedWindow;
        }
    }

    public void Open() => Object.ScaleTo(1, MoveTime);
    public void Show() => Object.MoveXTo(InX, MoveTime);
    public void Hide() => Object.MoveXTo(OutX, MoveTime);

    internal bool IsUnfolded { get; private set; }

    internal void Fold() => SetUnfolded(false);
    internal void Unfold() => SetUnfolded(true);
    void Toggle() => SetUnfolded(!IsUnfolded);

    /// <summary>Folds (0), unfolds (1) or toggles (-1) the log.</summary>
    public void OpenAllList(int type) => SetUnfolded(type < 0 ? !IsUnfolded : type == 1);

    /// <summary>Folds or unfolds the log. Unfolded, it covers the windows until the player does something else.</summary>
    void SetUnfolded(bool isUnfolded)
    {
        IsUnfolded = isUnfolded;
        IsRaised = isUnfolded;
        if (isUnfolded) windowsWhenUnfolded = Windows.All.Count();      // the log covers them until another one opens
        var height = isUnfolded ? UnfoldedHeight : FoldedHeight;
        sizeTween?.Kill();
        sizeTween = Object.SizeTo(Breadth, height, FoldTime).Then(list.ScrollToEnd);
        foldLabel.SetText(isUnfolded ? "^logpanel03" : "^logpanel02");
    }
}
