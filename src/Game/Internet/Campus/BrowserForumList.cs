/*
 * Builds one clickable row for a forum thread, with the date sheet at the left, title and author
 * beside it, and the number of comments at the right. The constructor passes clicks to the
 * caller's action, and MakeDateSheet needs only the thread, so it can draw the date without a row.
 */
using static Game.BrowserCampus;
using static Game.Theme;

namespace Game;

/// <summary>A thread in the list of the campus forum.</summary>
sealed class BrowserForumList : Component
{
    const float Height = 104;

    internal BrowserForumList(ForumThread thread, Action open)
    {
        // The date sheet is 88 wide, which leaves a gap of 24 before the texts.
        const float textX = 112;
        var ground = new Panel();
        var button = new Button { Face = ground, Colors = [Brand.Ground, Brand.Sheet, Brand.Line] };
        button.Clicked += open;
        Object.With(ground).With(button);
        // Keys must not be empty, and rows share a name if their keys end alike.
        var letter = thread.Key[^1];        // such as "b" in "^c2_forum_b"
        this.Name("thread" + letter).At(0, 0, Breadth, Height).WithChildren(
            MakeDateSheet(thread).FromLeft(0),
            OneLine(thread.Title, 26, Brand.Ink, bold: true).FromTopLeft(textX, 20, 820, 38),
            OneLine(thread.Author, Small, Brand.Soft).FromBottomLeft(textX, 18, 700, 28),
            Icon("comment", 22, Brand.Soft).FromRight(60),
            OneLine($"{thread.Comments.Length}", Body, Brand.Soft).FromRight(0, 48, 32),
            Rule(Brand.Line).AlongBottom(height: 1));
    }

    /// <summary>Makes the date of a thread, drawn as a sheet of a calendar.</summary>
    internal static SceneObject MakeDateSheet(ForumThread thread)
    {
        const float monthHeight = 28;
        var month = OneLine(thread.Month, Small, Brand.Ground, TextAlign.Center);
        // The month takes 28 of the 80 units of height, and the day is centred in the remaining
        // 52.
        return Block(Brand.Sheet).At(0, 0, 88, 80).WithChildren(
            Block(Brand.Accent).AlongTop(height: monthHeight).WithChildren(month.Fill()),
            OneLine(thread.Day, 32, Brand.Ink, TextAlign.Center).Fill(top: monthHeight));
    }
}
