/*
 * Shows kept conversations as a column of speech bubbles that scrolls when it is too long. Read
 * marks the calls as read and passes on those that playerdata.heard still has lines for;
 * BeforeShowSize then builds the bubbles through Call and Said and fits the window to them. The
 * texts come from the player's data, not from the talk's file.
 */
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Calls that are over, to be read again: what was said, and what the player answered.</summary>
sealed class HeardCall : CustomDialog
{
    const float Breadth = 620, Highest = 760, Edge = 24, Most = 440, Foot = 56;

    /// <summary>Before the player's own words, as they are kept.</summary>
    internal const string Mine = ">";

    string[] calls = [];
    SceneObject log = null!;

    [Sample]
    static void Sample()
    {
        // The lines have to be in playerdata.heard first, because Read drops every call without an
        // entry there.
        var talk = Talks.Of(Samples.Call(), Chapter.Current.Code);
        playerdata.heard[talk.Summary] = [.. talk.Lines.Select(line => line.Text)];
        Read(talk.Summary);
    }

    /// <param name="calls">Their lines in the log.</param>
    internal static void Read(params string[] calls)
    {
        Windows.Find<HeardCall>()?.Hide();
        // Runs before the filter below, so a call without kept lines stops being unread too.
        if (playerdata.unread.RemoveAll(calls.Contains) > 0) gameManager.saveManager.SavePlayerData();
        // Call looks up each entry by its key, which would throw for a missing one.
        Windows.Open<HeardCall>(window => window.calls = [.. calls.Where(playerdata.heard.ContainsKey)]);
    }

    [Template("Dialog/heardcall")]
    static SceneObject Look()
    {
        var call = new HeardCall { width = Breadth };
        call.log = QuietButton("^heard_log", call.ShowLog).Pin(1, 0).At(-12, 10, 180, 36).Object;
        return Window(call, "", icon: "comment", content: [call.log]);
    }

    /// <summary>As high as what was said.</summary>
    protected override void BeforeShowSize()
    {
        log.Active = !gameManager.homeScene!.iszhibojian;       // else it has made room
        bk.Find("title")!.Get<Text>()!.Say(calls is [var only] ? only : VideoTip.Caller);
        var lines = new SceneObject("lines").With(new LayoutGroup { Stretches = true, Spacing = 12, Left = Edge, Right = Edge, Top = Edge, Bottom = Edge })
            .Holds(calls.SelectMany(Call)).At(0, 0, Breadth, 0);
        Object.Add(lines);
        // The height of the lines is read right after this, so they must be arranged first.
        Stage.Current.Arrange();
        Object.Height = height = MathF.Min(Highest, lines.Height + TitleBar + Foot + 2);
        content.Find("body")!.Holds(Scroll(lines).Fill(bottom: Foot));
    }

    IEnumerable<SceneObject> Call(string about)
    {
        var said = playerdata.heard[about].Select(Said);
        // With several calls the title names only the caller, so each call gets its own heading.
        return calls.Length == 1 ? said : said.Prepend(Label(about, Small, Soft, wrap: false).At(0, 0, 0, 28));
    }

    /// <summary>All that has happened.</summary>
    void ShowLog()
    {
        Hide();
        gameManager.homeScene!.logPanel.OpenAllList(1);
    }

    static SceneObject Said(string kept)
    {
        // A kept ">Yes" becomes the player's bubble with "Yes"; without the mark it is the
        // caller's.
        var isMine = kept.StartsWith(Mine, StringComparison.Ordinal);
        var words = Paragraph("", Body);
        words.Say(() => I18N.Say(kept[(isMine ? Mine.Length : 0)..], playerdata.nickname));
        (words.Fit, words.MaxWidth) = (Fit.Both, Most);
        var bubble = new Panel { Color = isMine ? Accent.Mix(Theme.Panel, 0.75f) : Raised, Radius = 14, TakesPointer = false }.Object
            .With(new LayoutGroup { Hugs = true, Left = 16, Right = 16, Top = 8, Bottom = 10 }).Holds(words);
        return new SceneObject("said").With(new LayoutGroup { Across = isMine ? 1 : 0 }).Holds(bubble);
    }
}
