using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A call that is over, to be read again: what was said, and what the player answered.</summary>
sealed class HeardCall : CustomDialog
{
    const float Breadth = 620, Highest = 760, Edge = 24, Most = 440;

    /// <summary>Before the player's own words, as they are kept.</summary>
    internal const string Mine = ">";

    string about = "";

    [Sample]
    static void Sample()
    {
        var talk = Talks.Of(gameManager.dataManager.dic39.Values.First(call => call.type == 0 && call.eventid.ToString() == Chapter.Current.Code), Chapter.Current.Code);
        playerdata.heard[talk.Summary] = [.. talk.Lines.Select(line => line.Text)];
        Read(talk.Summary);
    }

    /// <param name="about">Its line in the log.</param>
    internal static void Read(string about)
    {
        Windows.Find<HeardCall>()?.Hide();
        Windows.Open<HeardCall>(call => call.about = about);
    }

    [Template("Dialog/heardcall")]
    static SceneObject Look()
    {
        var call = new HeardCall { width = Breadth };
        return Window(call, "", icon: "comment", content: []);
    }

    /// <summary>As high as what was said.</summary>
    protected override void BeforeShowSize()
    {
        bk.Find("title")!.Get<Text>()!.Say(about);
        var lines = new SceneObject("lines").With(new LayoutGroup { Stretches = true, Spacing = 12, Left = Edge, Right = Edge, Top = Edge, Bottom = Edge })
            .Holds(playerdata.heard[about].Select(Said)).At(0, 0, Breadth, 0);
        Object.Add(lines);
        Stage.Current.Arrange();
        Object.Height = height = MathF.Min(Highest, lines.Height + TitleBar + 2);
        content.Find("body")!.Holds(Scroll(lines).Fill());
    }

    static SceneObject Said(string kept)
    {
        var isMine = kept.StartsWith(Mine, StringComparison.Ordinal);
        var words = Paragraph("", Body);
        words.Say(() => I18N.Say(kept[(isMine ? Mine.Length : 0)..], playerdata.nickname));
        (words.Fit, words.MaxWidth) = (Fit.Both, Most);
        var bubble = new Panel { Color = isMine ? Accent.Mix(Theme.Panel, 0.75f) : Raised, Radius = 14, TakesPointer = false }.Object
            .With(new LayoutGroup { Hugs = true, Left = 16, Right = 16, Top = 8, Bottom = 10 }).Holds(words);
        return new SceneObject("said").With(new LayoutGroup { Across = isMine ? 1 : 0 }).Holds(bubble);
    }
}
