using Engine;
using static Game.BrowserCampus;
using static Game.Theme;

namespace Game;

/// <summary>A thread in the list of the campus forum.</summary>
sealed class BrowserForumList : Component
{
    const float Height = 104;

    internal static SceneObject Make(ForumThread thread, BrowserCampus page)
    {
        var face = new Panel();
        var button = new Button { Face = face, Colors = [Brand.Ground, Brand.Sheet, Brand.Line] };
        button.Clicked += () => page.OpenThread(thread);
        return new BrowserForumList().Name("thread" + thread.Key[^1]).Object.With(face).With(button).At(0, 0, Breadth, Height).WithChildren(
            DateSheet(thread).FromLeft(0),
            OneLine(thread.Key + "_title", 26, Brand.Ink, bold: true).FromTopLeft(112, 20, 820, 38),
            OneLine(thread.Key + "_by", Small, Brand.Soft).FromBottomLeft(112, 18, 700, 28),
            Icon("comment", 22, Brand.Soft).FromRight(60),
            OneLine($"{thread.Comments.Length}", Body, Brand.Soft).FromRight(0, 48, 32),
            Rule(Brand.Line).AlongBottom(height: 1));
    }

    /// <summary>The date of a thread, drawn as a sheet of a calendar.</summary>
    internal static SceneObject DateSheet(ForumThread thread) => Block(Brand.Sheet).At(0, 0, 88, 80).WithChildren(
        Block(Brand.Accent).AlongTop(height: 28).WithChildren(OneLine(thread.Key + "_month", Small, Brand.Ground, TextAlign.Center).Fill()),
        Label(thread.Key + "_day", 32, Brand.Ink, TextAlign.Center, wrap: false).Fill(top: 28)).Object;
}
