using Data;
using Engine;
using static Game.Theme;
using static Game.VurodevBrowser;

namespace Game;

/// <summary>An entry of the forum, with its answers. All entries share this page.</summary>
sealed class AnwangInfo : Component
{
    const float SideWidth = 190, BodyWidth = Breadth - SideWidth - 64;

    SceneObject posts = null!;
    ScrollView scrollRect = null!;

    [Sample]
    static void Sample() =>
        Samples.OpenBrowser().AddNewPanel("vurodevInfo", "vurodev", "vurodev.nine", page => page.Get<AnwangInfo>()!.Info(WindowFile.Read<Forum>(Resources.Root, "vurodev").Protected[0]));

    [Template("Browser/vurodevInfo")]
    static SceneObject Look()
    {
        var info = new AnwangInfo { posts = Stack(Breadth, 14).Name("posts") };
        var up = QuietButton("^forum_up", ReturnToForum, "back", Brand).Name("btn_up");
        var head = Head(Group("tools", up.FromRight(0, 200, 48)));
        var page = WebPage(Brand, head, spacing: 0, [info.posts]);
        info.scrollRect = page.GetBelow<ScrollView>().First();
        return page.With(info);
    }

    public void Info(ForumEntry entry)
    {
        posts.DestroyChildren();
        scrollRect.ScrollToTop();
        var title = Paragraph(entry.Title, 34, Brand.Accent, font: "mono", spacing: 1.15f).At(0, 0, Breadth, 0).Object;
        SceneObject[] link = entry.Link == "" ? [] : [Link(entry)];
        posts.WithChildren([title, Post(entry.User, entry.Time, [.. StoryPassages(entry.Text, Brand, BodyWidth, 24), .. link]),
            .. entry.Answers.Select((answer, i) => Post(answer.User, $"#{i + 1}", StoryPassages(answer.Text, Brand, BodyWidth)))]);
    }

    static SceneObject Link(ForumEntry entry)
    {
        var words = OneLine(entry.Link, 24, Brand.Accent, font: "mono").Name("mail_link");
        var line = Block(Brand.Accent);
        var button = new Button { ShowState = state => line.Object.SizeDelta = new(0, state == ButtonState.Idle ? 1 : 3) };
        button.Clicked += () => Home.newbrowserDialog!.AddNewPanel(entry.Page, entry.Tab, I18N.Say(entry.Link));
        return new SceneObject("link").With(new Area()).With(button).WithChildren(
            words.Fill(),
            line.AlongBottom(height: 1)).At(0, 0, TextLayout.MeasureWidth(words.Content, words.Style) + 4, 36);
    }

    /// <summary>Creates a post: the author at the left, the text at the right.</summary>
    /// <param name="mark">When it was written, or the number of the answer.</param>
    static SceneObject Post(string author, string mark, IEnumerable<SceneObject> content)
    {
        var who = new SceneObject("who").At(0, 0, SideWidth, 112).WithChildren(
            Face(I18N.Say(author)).FromTopLeft(0, 0),
            OneLine(author, Theme.Body, Brand.Accent, font: "mono").Name("txt_name").FromTopLeft(0, 80, SideWidth - 8, 32));
        var what = Stack(BodyWidth, 12, [OneLine(mark, Small, Brand.Soft, font: "mono").At(0, 0, BodyWidth, 26), .. content]);
        return new Panel { Color = Brand.Sheet, Border = Brand.Line, TakesPointer = false }.Name("post").Object.With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, FitsAlong = false, Left = 24, Top = 24, Bottom = 24, Spacing = 16 })
            .At(0, 0, Breadth, 0).WithChildren(who, what);
    }

    /// <summary>Draws a face for a name: a symmetrical pattern of five by five cells.</summary>
    static SceneObject Face(string name)
    {
        const int cells = 5, size = 13, drawnColumns = 3;       // the other two columns mirror the first two
        var random = new Random(name.Aggregate(7, (sum, character) => sum * 31 + character));
        var lit = Enumerable.Range(0, drawnColumns * cells).Select(_ => random.Next(2) == 0).ToArray();
        bool IsLit(int x, int y) => lit[Math.Min(x, cells - 1 - x) * cells + y];
        return new Panel { Color = Brand.Ground, Border = Brand.Line, TakesPointer = false }.Name("face").At(0, 0, 72, 72).WithChildren(
            from x in Enumerable.Range(0, cells) from y in Enumerable.Range(0, cells)
            where IsLit(x, y)
            select Block(Brand.Soft).At((x - 2) * size, (y - 2) * size, size, size).Object).Object;
    }
}
