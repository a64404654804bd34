using Engine;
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
        if (playerdata.unread.RemoveAll(summaries.Contains) > 0) gameManager.saveManager.SavePlayerData();
        Windows.Open(new CallTranscript([.. summaries.Where(playerdata.heard.ContainsKey)]));
    }

    [Template("Dialog/heardcall")]
    static SceneObject Look() => new CallTranscript([]);

    CallTranscript(string[] summaries)
    {
        this.summaries = summaries;
        width = WindowWidth;
        logButton = QuietButton("^heard_log", ShowLog);
        // Several calls are remarks, which all come from the usual caller.
        var title = summaries is [var summary] ? summary : VideoTip.Caller;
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
        Object.Add(lines.At(0, 0, WindowWidth, 0));      // only to measure them: Scroll moves them into the body
        Stage.Current.Arrange();
        var wantedHeight = lines.Height + TitleBarHeight + FooterHeight + 2;
        height = MathF.Min(MaxHeight, wantedHeight);
        Object.Height = height;
        content.Find("body")!.WithChildren(Scroll(lines).Fill(bottom: FooterHeight));
    }

    IEnumerable<SceneObject> MakeCall(string summary)
    {
        var said = playerdata.heard[summary].Select(MakeBubble);
        return summaries.Length == 1 ? said : said.Prepend(OneLine(summary, Small, Soft).At(0, 0, 0, 28));
    }

    /// <summary>Closes the window and unfolds the log.</summary>
    void ShowLog()
    {
        Hide();
        Home.logPanel.Unfold();
    }

    static SceneObject MakeBubble(string entry)
    {
        var isMine = entry.StartsWith(OwnPrefix, StringComparison.Ordinal);
        var key = isMine ? entry[OwnPrefix.Length..] : entry;
        var words = Paragraph();
        words.SetText(() => I18N.Say(key, playerdata.nickname));
        words.Fit = Fit.Both;
        words.MaxWidth = MaxBubbleWidth;
        var bubble = Block(isMine ? Accent.Mix(Theme.Panel, 0.75f) : Raised, radius: 14).WithChildren(words);
        bubble.Object.With(new LayoutGroup { FitsAcross = true, Left = 16, Right = 16, Top = 8, Bottom = 10 });
        return Group("said", bubble).With(new LayoutGroup { CrossAlign = isMine ? 1 : 0 });
    }
}
