using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A real thing on the desk, and what is said about it.</summary>
/// <param name="Picture">Something is met for the first time: this drawing and its name stand above the sentence.</param>
sealed record Spot(SceneObject Target, string Text = "", string Picture = "")
{
    /// <summary>Says something else, unless this is already the way to what is meant.</summary>
    public Spot WithText(string text) => Text == "" ? this with { Text = text } : this;
}

/// <summary>Finds the things that lessons point at, or the way to them: what lies in a closed or covered window is reached from the dock.</summary>
static class Spots
{
    public static HomeScene Home => gameManager.homeScene!;
    static ComputerButtonBox Dock => Home.computerButtonBox;

    public static Spot? Tool(int id) => Tool(id, "");
    public static Spot? Tool(int id, string text) => Dock.Object.Find("tool" + id) is { } button ? new(button, text) : null;

    public static Spot Goals() => new(Home.goalDialog.Object.Find("content")!);

    /// <summary>Something in a tool's window.</summary>
    public static Spot? InWindow(int tool, SceneObject? what, string text = "") =>
        what is null ? null : IsInDock(what) || FindCover(what) is not null ? Tool(tool, "^course_back") : new(what, text);

    /// <summary>Something in a window that the dock doesn't know.</summary>
    public static Spot? InWindow(SceneObject? what, string text = "") =>
        what is null ? null : FindCover(what) is { } close ? new(close, "^course_close") : new(what, text);

    /// <summary>The browser lies in the dock.</summary>
    static bool IsInDock(SceneObject what) => what.GetAbove<CustomDialog>()?.Object.Scale.X < 0.9f;

    /// <summary>No other window hides it.</summary>
    public static bool IsInFront(SceneObject what) => what.GetAbove<CustomDialog>() is null || !IsInDock(what) && FindCover(what) is null;

    /// <summary>What closes the window that lies over it.</summary>
    static SceneObject? FindCover(SceneObject what)
    {
        var rect = VisibleRect(what);
        if (rect.IsEmpty && what.GetAbove<ScrollView>() is { } view) rect = view.Object.ScreenRect;
        if (rect.IsEmpty || Stage.Current.Input.Hit(new(rect.MidX, rect.MidY)) is not { } hit) return null;
        if (hit.GetAbove<CustomDialog>() is { } other) return other == what.GetAbove<CustomDialog>() ? null : other.btn_close?.Object;
        return what.GetAbove<ItemBox>() is null ? hit.GetAbove<ItemBox>()?.Object.Find("btn_close") : null;
    }

    /// <summary>A part of a note; the box is opened, and its person chosen, first.</summary>
    public static Spot? NotePart(string clue, string part, string text, string closed = "^course_notes")
    {
        var box = Home.notebook;
        if (!box.isshow) return Tool(ComputerButtonBox.Evidence, closed);
        if (!box.noteitemlist.TryGetValue(clue, out var note)) return null;
        if (box.alltablist.FirstOrDefault(tab => note.IsIn(tab.notePanel)) is { isselected: false } person) return new(person, "^course_person");
        SceneObject there = note.Object.Find(part) is { ActiveInTree: true } button ? button : note.Object;
        return FindCover(there) is { } close ? new(close, "^course_close") : new(there, text);
    }

    /// <summary>A phrase or picture that is a clue, or the button that takes it.</summary>
    public static SceneObject? FindPhrase(string clue) =>
        Windows.All.SelectMany(window => window.GetBelow<MultiplyTextRedImage>()).LastOrDefault(mark => mark.itemid == clue && mark.Object.ActiveInTree) is { } mark ? mark.Object.Find("btn_add") ?? LongestPiece(mark) : null;

    /// <summary>What there is of a phrase on one line.</summary>
    static SceneObject? LongestPiece(MultiplyTextRedImage phrase) => phrase.Object.Children.Where(piece => piece.Active).MaxBy(piece => piece.Width);

    public static SceneObject? FindPicture(string clue) =>
        Windows.All.SelectMany(window => window.GetBelow<HighLightPic>()).LastOrDefault(picture => picture.itemid == clue && picture.Object.ActiveInTree) is { } picture ? ButtonOrClue(picture) : null;

    /// <summary>The button that takes a clue, once the player has pressed on it.</summary>
    public static SceneObject ButtonOrClue(SceneObject clue) => clue.Find("btn_add") ?? clue;

    public static SceneObject? FindVisible(SceneObject? window, string name) => window?.Find(name) is { ActiveInTree: true } part ? part : null;

    public static bool IsInView(SceneObject? what) => what is not null && !VisibleRect(what).IsEmpty;

    /// <summary>The part of it that no list or page cuts off, in pixels.</summary>
    public static SKRect VisibleRect(SceneObject what)
    {
        var rect = what.ScreenRect;
        foreach (var parent in what.Ancestors())
        {
            if (parent.Layer is not null) break;        // it lies over all that would cut it off
            if (parent.Clip is not null) rect = SKRect.Intersect(rect, parent.ScreenRect);
        }
        return rect.Height < what.ScreenRect.Height * 0.5f && rect.Height < 60 ? SKRect.Empty : rect;
    }
}
