using Engine;
using static Game.BrowserCampus;
using static Game.Theme;

namespace Game;

/// <summary>An open thread of the campus forum: its text, its picture and the comments.</summary>
sealed class BrowserCampusCommentInfo : Component
{
    const float TextWidth = 860, Margin = 112;

    readonly SceneObject txtInfo = Stack(Breadth, 16);

    /// <param name="back">Returns to the list of threads.</param>
    internal BrowserCampusCommentInfo(Action back)
    {
        var backButton = QuietButton("^c2_forum_back", back, "back", Brand);
        Object.With(new LayoutGroup { Spacing = 20 });
        this.Name("bbsInfo").At(0, 0, Breadth, 0).Hide().WithChildren(
            backButton.Name("btnBak").At(0, 0, 230, 48),
            txtInfo);
    }

    public void Init(ForumThread thread)
    {
        txtInfo.DestroyChildren();
        var author = thread.Key + "_by";
        var head = Group("head",
            BrowserForumList.MakeDateSheet(thread).FromLeft(0),
            OneLine(thread.Key + "_title", 34, Brand.Ink, font: "serif").FromTopLeft(Margin, 0, Breadth - Margin, 50),
            OneLine(author, Small, Brand.Soft).FromBottomLeft(Margin, 0, 700, 28));
        var content = MakeIndented();
        foreach (var line in thread.Lines) content.Add(ClueParagraph(new(line), Brand, 24).At(0, 0, TextWidth, 0));
        if (thread.Picture != "") content.Add(CluePicture("Image/" + thread.Picture, Framing.Cover).At(0, 0, 690, 460));
        txtInfo.WithChildren(head.At(0, 0, Breadth, 84), content);
        txtInfo.WithChildren(thread.Comments.Select(comment => MakeComment(comment, author)));
    }

    static SceneObject MakeIndented(params SceneObject[] content)
    {
        var layout = new LayoutGroup { Left = Margin, Spacing = 16, Bottom = 20 };
        return new SceneObject("indented").With(layout).At(0, 0, Breadth, 0).WithChildren(content);
    }

    /// <summary>Makes a comment, with the reply of the thread's author if there is one.</summary>
    static SceneObject MakeComment(ForumComment comment, string threadAuthor)
    {
        const float timeWidth = 200;
        var who = Group("who",
            OneLine(comment.Name, Body, Brand.Accent, bold: true).Fill(right: timeWidth),
            OneLine(comment.Time, Small, Brand.Soft, TextAlign.Right).Fill(left: TextWidth - timeWidth));
        var content = MakeIndented(
            Rule(Brand.Line).At(0, 0, TextWidth, 1),
            who.At(0, 0, TextWidth, 32));
        content.WithChildren(StoryPassages(comment.Text, Brand, TextWidth));
        if (comment.Reply != "") content.Add(MakeReply(comment.Reply, threadAuthor));
        return content;
    }

    static SceneObject MakeReply(string text, string author)
    {
        const float margin = 20, width = TextWidth - 2 * margin;
        var layout = new LayoutGroup { Left = margin, Right = margin, Top = 10, Bottom = 12 };
        return PageCard(Block(Brand.Sheet), TextWidth, layout,
            OneLine(author, Small, Brand.Soft).At(0, 0, width, 28),
            Paragraph(text, Body, Brand.Ink).At(0, 0, width, 0)).Name("replyBox");
    }
}
