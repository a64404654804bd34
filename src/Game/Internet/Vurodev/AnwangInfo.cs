/*
 * Shows one forum entry with its answers as a column of posts. The constructor builds the empty
 * page once, and each call of Info refills it, so Info has to be called before there is anything
 * to read. MakeEntry and Info both hand their passages to MakePost, which sets them beside the
 * author's name and a face drawn from that name.
 */
using static Game.Theme;
using static Game.VurodevBrowser;

namespace Game;

/// <summary>An entry of the forum, with its answers. All entries share this page.</summary>
sealed class AnwangInfo : Component
{
    const float SideWidth = 190, BodyWidth = Breadth - SideWidth - 64;

    readonly SceneObject posts = Stack(Breadth, 14);
    readonly ScrollView scrollRect;

    [Sample]
    static void Sample()
    {
        var entry = WindowFile.Read<Forum>(Resources.Root, "vurodev").Protected[0];
        Samples.OpenBrowser().OpenPage("vurodevInfo", "vurodev", "vurodev.nine", page => page.Get<AnwangInfo>()!.Info(entry));
    }

    [Template("Browser/vurodevInfo")]
    AnwangInfo()
    {
        var backButton = QuietButton("^forum_up", ReturnToForum, "back", Brand);
        var head = Head(Group("tools", backButton.Name("btn_up").FromRight(0, 200, 48)));
        scrollRect = this.BuildWebPage(Brand, head, spacing: 0, [posts.Name("posts")]);
    }

    public void Info(ForumEntry entry)
    {
        // The page is shared, so the posts of the entry shown before must go first, and the scroll
        // position with them.
        posts.DestroyChildren();
        scrollRect.ScrollToTop();
        posts.WithChildren(
            Paragraph(entry.Title, 34, Brand.Accent, font: "mono", spacing: 1.15f).At(0, 0, Breadth, 0),
            MakeEntry(entry));
        foreach (var (i, answer) in entry.Answers.Index())
        {
            var content = StoryPassages(answer.Text, Brand, BodyWidth);
            // Index counts from 0, the marks from 1: the first answer is "#1".
            posts.Add(MakePost(answer.User, mark: $"#{i + 1}", content));
        }
    }

    static SceneObject MakeEntry(ForumEntry entry)
    {
        var content = StoryPassages(entry.Text, Brand, BodyWidth, 24);
        // Append returns a new sequence, hence the assignment. The link becomes the last passage
        // of the post.
        if (entry.Link != "") content = content.Append(MakeLink(entry));
        return MakePost(entry.User, entry.Time, content);
    }

    static SceneObject MakeLink(ForumEntry entry)
    {
        var words = OneLine(entry.Link, 24, Brand.Accent, font: "mono");
        var underline = Block(Brand.Accent);
        // The line under the link is 1 thick at rest and 3 in every other state of the button.
        var button = new Button { ShowState = state => underline.Object.Height = state == ButtonState.Idle ? 1 : 3 };
        button.Clicked += () => Home.Browser!.OpenPage(entry.Page, entry.Tab, I18N.Say(entry.Link));
        // Measured from the words in their own style, so that only the link itself reacts to
        // clicks and not the whole width of the post.
        var width = TextLayout.MeasureWidth(words.Content, words.Style) + 4;
        return new SceneObject("link").With(new Area()).With(button).At(0, 0, width, 36).WithChildren(
            words.Name("mail_link").Fill(),
            underline.AlongBottom(height: 1));
    }

    /// <summary>Makes a post: the author at the left, the text at the right.</summary>
    /// <param name="mark">When it was written, or the number of the answer.</param>
    static SceneObject MakePost(string author, string mark, IEnumerable<SceneObject> content)
    {
        // The face is made from the translated name, the one that the reader sees, so it can
        // differ between languages.
        var who = Group("who",
            MakeFace(I18N.Say(author)).FromTopLeft(0, 0, 72, 72),
            OneLine(author, Body, Brand.Accent, font: "mono").Name("txt_name").FromTopLeft(0, 80, SideWidth - 8, 32));
        var markLine = OneLine(mark, Small, Brand.Soft, font: "mono");
        var text = Stack(BodyWidth, 12, markLine.At(0, 0, BodyWidth, 26)).WithChildren(content);
        var layout = new LayoutGroup { Left = 24, Top = 24, Bottom = 24 };
        return PageCard(BorderedSheet(Brand), Breadth, layout,
            Beside(16, who.At(0, 0, SideWidth, 112), text)).Name("post");
    }

    /// <summary>Draws a face for a name: a symmetrical pattern of five by five cells.</summary>
    static SceneObject MakeFace(string name)
    {
        const int cells = 5, middle = 2, cellSize = 13;
        const int drawnColumns = 3;       // the other two columns mirror the first two
        // For "A" this gives 7 * 31 + 65 = 282. Long names overflow and wrap round, which does no
        // harm to a seed.
        var seed = name.Aggregate(7, (sum, character) => sum * 31 + character);     // the same name always has the same face
        var random = new Random(seed);
        var isLit = new bool[drawnColumns, cells];
        // The cells use up the random numbers in this order. Swapping the loops or drawing another
        // number before them would change the faces.
        for (var x = 0; x < drawnColumns; x++)
            for (var y = 0; y < cells; y++) isLit[x, y] = random.Next(2) == 0;

        var face = new Panel { Color = Brand.Ground, Border = Brand.Line, TakesPointer = false }.Name("face").Object;
        for (var x = 0; x < cells; x++)
        {
            // Columns 0 to 4 take the drawn columns 0, 1, 2, 1, 0, which makes the face
            // symmetrical.
            var drawnColumn = Math.Min(x, cells - 1 - x);
            for (var y = 0; y < cells; y++)
            {
                if (!isLit[drawnColumn, y]) continue;
                var cell = Block(Brand.Soft);
                // Counted from the middle cell, the offsets run from -2 * 13 = -26 to 26, so the
                // pattern is 65 wide and centred in the 72 of the face.
                face.Add(cell.At((x - middle) * cellSize, (y - middle) * cellSize, cellSize, cellSize));
            }
        }
        return face;
    }
}
