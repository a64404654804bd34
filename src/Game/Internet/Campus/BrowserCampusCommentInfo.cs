using Engine;
using static Game.BrowserCampus;
using static Game.Theme;

namespace Game;

/// <summary>An open thread of the campus forum: its text, its picture and the comments.</summary>
sealed class BrowserCampusCommentInfo : Component
{
    const float TextWidth = 860, Margin = 112;

    public Button btnBak = null!;
    SceneObject txtInfo = null!;

    internal static BrowserCampusCommentInfo Make()
    {
        var info = new BrowserCampusCommentInfo { btnBak = QuietButton("^c2_forum_back", icon: "back", brand: Brand).Name("btnBak"), txtInfo = Stack(Breadth, 16) };
        info.Name("bbsInfo").Object.With(new LayoutGroup { Spacing = 20 }).At(0, 0, Breadth, 0).WithChildren(info.btnBak.At(0, 0, 230, 48), info.txtInfo).Hide();
        return info;
    }

    public void Init(ForumThread thread)
    {
        txtInfo.DestroyChildren();
        var threadAuthor = thread.Key + "_by";
        var head = Group("head",
            BrowserForumList.DateSheet(thread).FromLeft(0),
            OneLine(thread.Key + "_title", 34, Brand.Ink, font: "serif").FromTopLeft(Margin, 0, Breadth - Margin, 50),
            OneLine(threadAuthor, Small, Brand.Soft).FromBottomLeft(Margin, 0, 700, 28)).At(0, 0, Breadth, 84);
        SceneObject[] picture = thread.Picture == "" ? [] : [CluePicture("Image/" + thread.Picture, Framing.Cover).At(0, 0, 690, 460)];
        txtInfo.WithChildren(head, Indented([.. thread.Lines.Select(line => ClueParagraph(new(line), Brand, 24).At(0, 0, TextWidth, 0).Object), .. picture]))
            .WithChildren(thread.Comments.Select(comment => Comment(comment, threadAuthor)));
    }

    static SceneObject Indented(SceneObject[] content) =>
        new SceneObject("indented").With(new LayoutGroup { Left = Margin, Spacing = 16, Bottom = 20 }).At(0, 0, Breadth, 0).WithChildren(content);

    /// <summary>Creates a comment, with the reply of the thread's author if there is one.</summary>
    static SceneObject Comment(ForumComment comment, string threadAuthor)
    {
        var (name, time) = (OneLine(comment.Name, Body, Brand.Accent, bold: true), OneLine(comment.Time, Small, Brand.Soft, TextAlign.Right));
        SceneObject[] reply = comment.Reply == "" ? [] : [Reply(comment.Reply, threadAuthor)];
        return Indented([
            Rule(Brand.Line).At(0, 0, TextWidth, 1),
            Group("who",
                name.Fill(right: 200),
                time.Fill(left: TextWidth - 200)).At(0, 0, TextWidth, 32),
            .. StoryPassages(comment.Text, Brand, TextWidth), .. reply]);
    }

    static SceneObject Reply(string text, string author) => Block(Brand.Sheet).Name("replyBox").Object
        .With(new LayoutGroup { Left = 20, Right = 20, Top = 10, Bottom = 12 }).At(0, 0, TextWidth, 0).WithChildren(
            OneLine(author, Small, Brand.Soft).At(0, 0, TextWidth - 40, 28),
            Paragraph(text, Body, Brand.Ink).At(0, 0, TextWidth - 40, 0));
}
