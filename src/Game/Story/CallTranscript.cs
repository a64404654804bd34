using static Game.Theme;

namespace Game;

/// <summary>Shows finished calls for reading again: their lines and the player's answers.</summary>
sealed class CallTranscript : CustomDialog
{
    const float WindowWidth = 620, MaxHeight = 760, Margin = 24, MaxBubbleWidth = 440, FooterHeight = 56;

    /// <summary>Marks the player's own lines in the saved text of a call.</summary>
    internal const string OwnPrefix = ">";

    readonly string[] summaries;        // keys of the calls' summaries, which are also their names in the log
    readonly SceneObject logButton;

    [Sample]
    static void Sample()
    {
        var talk = Talks.FromRow(Samples.Call(), Chapter.Current.Code);
        playerdata.heard[talk.Summary] = [.. talk.Lines.Select(line => line.Text)];
        ShowCalls(talk.Summary);
    }

    /// <summary>Opens a window with these calls, and marks them as read.</summary>
    /// <param name="summaries">Keys of the calls' summaries in the log.</param>
    internal static void ShowCalls(params string[] summaries)
    {
        Windows.Find<CallTranscript>()?.Hide();
        var newlyRead = playerdata.unread.RemoveAll(summaries.Contains);
        if (newlyRead > 0) gameManager.saveManager.SavePlayerData();
        string[] logged = [.. summaries.Where(playerdata.heard.ContainsKey)];
        Windows.Open(new CallTranscript(logged));
    }

    [Template("Dialog/heardcall")]
    static SceneObject Look() => new CallTranscript([]);

    CallTranscript(string[] summaries)
    {
        this.summaries = summaries;
        width = WindowWidth;
        logButton = QuietButton("^heard_log", ShowLog);
        // Several calls at once are always remarks of the usual caller.
        var title = summaries.Length == 1 ? summaries[0] : VideoTip.Caller;
        Window(this, title, icon: "comment", content: [logButton.FromBottomRight(12, 10, 180, 36)]);
    }

    /// <summary>Adds the lines, and sizes the window to fit.</summary>
    protected override void BeforeShowSize()
    {
        logButton.Active = !Home.ArePanelsHidden;       // the live show hides the log
        var lines = Group("lines", summaries.SelectMany(MakeCall));
        lines.With(new LayoutGroup
        {
            Stretches = true, Spacing = 12, Left = Margin, Right = Margin, Top = Margin, Bottom = Margin,
        });
        const float borders = 2;
        var wantedHeight = MeasureHeight(lines) + TitleBarHeight + FooterHeight + borders;
        height = MathF.Min(MaxHeight, wantedHeight);
        Object.Height = height;
        content.Find("body")!.WithChildren(Scroll(lines).Fill(bottom: FooterHeight));
    }

    /// <summary>Measures the lines. They have to be in the window for that, until the scroll area takes them over.</summary>
    float MeasureHeight(SceneObject lines)
    {
        Object.Add(lines.At(0, 0, WindowWidth, 0));
        Stage.Current.Arrange();
        return lines.Height;
    }

    /// <summary>Makes the lines of a call; below a heading, if the window shows several calls.</summary>
    IEnumerable<SceneObject> MakeCall(string summary)
    {
        var bubbles = playerdata.heard[summary].Select(MakeBubble);
        if (summaries.Length == 1) return bubbles;
        var heading = OneLine(summary, Small, Soft);
        return bubbles.Prepend(heading.At(0, 0, width: 0, height: 28));     // the list stretches it
    }

    /// <summary>Closes the window and unfolds the log.</summary>
    void ShowLog()
    {
        Hide();
        Home.logPanel.Unfold();
    }

    /// <summary>Makes the speech bubble of a line: the player's own are on the right, the caller's on the left.</summary>
    /// <param name="entry">The line as it is saved, with <see cref="OwnPrefix"/> if it is the player's.</param>
    static SceneObject MakeBubble(string entry)
    {
        const float left = 0, right = 1;
        var isMine = entry.StartsWith(OwnPrefix, StringComparison.Ordinal);
        var key = isMine ? entry[OwnPrefix.Length..] : entry;
        var words = Paragraph();
        words.SetText(() => I18N.Say(key, playerdata.nickname));
        words.Fit = Fit.Both;
        words.MaxWidth = MaxBubbleWidth;

        var color = isMine ? Accent.Mix(Theme.Panel, 0.75f) : Raised;
        var bubble = Block(color, radius: 14).WithChildren(words);
        var sizeOfWords = new LayoutGroup { FitsAcross = true, Left = 16, Right = 16, Top = 8, Bottom = 10 };
        bubble.Object.With(sizeOfWords);

        var side = new LayoutGroup { CrossAlign = isMine ? right : left };
        return Group("said", bubble).With(side);
    }
}
