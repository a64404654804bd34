/*
 * Shows one forum thread at a time below a back button. Init throws away the content of the thread
 * before and builds the new one: head, text with an optional picture, then the comments. It does
 * not make itself visible; the site does that after Init, and the back button only runs the
 * callback it was given.
 */
using static Game.BrowserCampus;
using static Game.Theme;

namespace Game;

/// <summary>An open thread of the campus forum: its text, its picture and the comments.</summary>
sealed class BrowserCampusCommentInfo : Component
{
    const float TextWidth = 860, Margin = 112;

    /// <summary>
    /// Holds everything that belongs to the current thread. The back button stays outside, so it
    /// survives when this is emptied.
    /// </summary>
    readonly SceneObject txtInfo = Stack(Breadth, 16);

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
        // Without this, a second thread would be added below the first.
        txtInfo.DestroyChildren();
        txtInfo.WithChildren(
        [
            MakeHead(thread).At(0, 0, Breadth, 84),
            MakeContent(thread),
            .. thread.Comments.Select(comment => MakeComment(comment, thread.Author)),
        ]);
    }

    /// <summary>
    /// Title and author start at 112, which leaves the space to their left for the date sheet.
    /// </summary>
    static SceneObject MakeHead(ForumThread thread) => Group("head",
        BrowserForumList.MakeDateSheet(thread).FromLeft(0),
        OneLine(thread.Title, 34, Brand.Ink, font: "serif").AlongTop(height: 50, left: Margin),
        OneLine(thread.Author, Small, Brand.Soft).AlongBottom(height: 28, left: Margin));

    static SceneObject MakeContent(ForumThread thread)
    {
        var content = MakeIndented();
        // One paragraph for each line, in order, so that each can carry its own clue.
        foreach (var line in thread.Lines) content.Add(ClueParagraph(new Passage(line), Brand, 24).At(0, 0, TextWidth, 0));
        if (thread.Picture != "") content.Add(CluePicture("Image/" + thread.Picture, Framing.Cover).At(0, 0, 690, 460));
        return content;
    }

    static SceneObject MakeIndented(params SceneObject[] content)
    {
        // Indents the content as far as the title in the head. Text of 860 then ends at 112 + 860
        // = 972 of the 1080.
        var layout = new LayoutGroup { Left = Margin, Spacing = 16, Bottom = 20 };
        return new SceneObject("indented").With(layout).At(0, 0, Breadth, 0).WithChildren(content);
    }

    /// <summary>Makes a comment, with the reply of the thread's author if there is one.</summary>
    static SceneObject MakeComment(ForumComment comment, string threadAuthor)
    {
        // The name stops where the time begins, at 860 - 200 = 660, so the two boxes do not
        // overlap.
        const float timeWidth = 200;
        var who = Group("who",
            OneLine(comment.Name, Body, Brand.Accent, bold: true).Fill(right: timeWidth),
            OneLine(comment.Time, Small, Brand.Soft, TextAlign.Right).AlongRight(width: timeWidth));
        var content = MakeIndented(
            Rule(Brand.Line).At(0, 0, TextWidth, 1),
            who.At(0, 0, TextWidth, 32));
        // The text may give several passages, which follow the name; the reply is added after them
        // to stand last.
        content.WithChildren(StoryPassages(comment.Text, Brand, TextWidth));
        if (comment.Reply != "") content.Add(MakeReply(comment.Reply, threadAuthor));
        return content;
    }

    /// <summary>
    /// A reply is stored as text alone, so the name above it is that of the thread's author, passed
    /// down from Init.
    /// </summary>
    static SceneObject MakeReply(string text, string author)
    {
        var layout = new LayoutGroup { Stretches = true, Left = 20, Right = 20, Top = 10, Bottom = 12 };
        return PageCard(Block(Brand.Sheet), TextWidth, layout,
            OneLine(author, Small, Brand.Soft).At(0, 0, 0, 28),
            Paragraph(text, Body, Brand.Ink)).Name("replyBox");
    }
}
