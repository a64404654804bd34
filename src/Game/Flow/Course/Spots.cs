namespace Game;

/// <summary>An object on the desk, and the text about it.</summary>
/// <param name="Picture">Name of the drawing above the text, for a tool that appears for the first time.</param>
sealed record Spot(SceneObject Target, string Text = "", string Picture = "")
{
    /// <summary>Sets the text, unless the spot is only on the way to the object and already says so.</summary>
    public Spot WithText(string text) => Text == "" ? this with { Text = text } : this;
}

/// <summary>Finds the objects that lessons point at, or the button that leads to one in a closed or covered window.</summary>
static class Spots
{
    /// <summary>Points at the button in the dock that opens a tool.</summary>
    public static Spot? DockButton(int tool, string text = "") =>
        Home.Dock.Object.Find("tool" + tool) is { } button ? new(button, text) : null;

    public static Spot Goals() => new(Home.QuestionPanel.Object.Find("content")!);

    /// <summary>Points at an object in a tool's window, or at the tool's button in the dock if the window is hidden.</summary>
    public static Spot? InWindow(int tool, SceneObject? target, string text = "")
    {
        if (target is null) return null;
        var isHidden = IsInDock(target) || FindCover(target) is not null;
        return isHidden ? DockButton(tool, "^course_back") : new(target, text);
    }

    /// <summary>Points at an object in a window, or at the button that closes the window in front of it.</summary>
    public static Spot? InWindow(SceneObject? target, string text = "")
    {
        if (target is null) return null;
        return FindCover(target) is { } closeButton ? new(closeButton, "^course_close") : new(target, text);
    }

    /// <summary>True if the object's window is minimised in the dock.</summary>
    static bool IsInDock(SceneObject target) => target.GetAbove<CustomDialog>()?.Object.Scale.X < 0.9f;

    public static bool IsInFront(SceneObject target) =>
        target.GetAbove<CustomDialog>() is null || !IsInDock(target) && FindCover(target) is null;

    /// <summary>Finds the button that closes the window or evidence box in front of the object; null for none.</summary>
    static SceneObject? FindCover(SceneObject target)
    {
        var rect = VisibleRect(target);
        // If the object is scrolled out of view, its list may still be covered.
        if (rect.IsEmpty && target.GetAbove<ScrollView>() is { } list) rect = list.Object.ScreenRect;
        if (rect.IsEmpty) return null;
        if (Stage.Current.Input.Hit(new(rect.MidX, rect.MidY)) is not { } hit) return null;
        if (hit.GetAbove<CustomDialog>() is { } windowInFront)
        {
            var targetWindow = target.GetAbove<CustomDialog>();
            return windowInFront == targetWindow ? null : windowInFront.btn_close?.Object;
        }
        var isTargetInEvidenceBox = target.GetAbove<ItemBox>() is not null;
        return isTargetInEvidenceBox ? null : hit.GetAbove<ItemBox>()?.Object.Find("btn_close");
    }

    /// <summary>Points at a part of a note, or first at what opens the evidence box and the note's tab.</summary>
    /// <param name="part">Name of the part, such as the button that copies.</param>
    /// <param name="textIfBoxClosed">The text while the evidence box is closed.</param>
    public static Spot? NotePart(string clue, string part, string text, string textIfBoxClosed = "^course_notes")
    {
        var box = Home.CaseEvidence;
        if (!box.IsOpen) return DockButton(ComputerButtonBox.Evidence, textIfBoxClosed);
        if (!box.Notes.TryGetValue(clue, out var note)) return null;
        var tab = box.Tabs.FirstOrDefault(tab => note.IsIn(tab.notePanel));
        var isOnOtherTab = tab?.IsSelected == false;
        if (isOnOtherTab) return new(tab!, "^course_person");
        var visiblePart = FindVisible(note, part);
        return InWindow(visiblePart ?? note.Object, text);      // the whole note while the part is hidden
    }

    /// <summary>Finds a clue in a text, or the button that takes it.</summary>
    public static SceneObject? FindPhrase(string clue)
    {
        var phrases = Windows.All.SelectMany(window => window.GetBelow<PhraseMark>());
        var found = phrases.LastOrDefault(phrase => phrase.ClueId == clue && phrase.Object.ActiveInTree);
        if (found is null) return null;
        return found.Object.Find("btn_add") ?? LongestPiece(found);
    }

    /// <summary>The longest piece of a phrase that wraps over several lines.</summary>
    static SceneObject? LongestPiece(PhraseMark phrase) =>
        phrase.Object.Children.Where(piece => piece.Active).MaxBy(piece => piece.Width);

    /// <summary>Finds a clue that is a picture, or the button that takes it.</summary>
    public static SceneObject? FindPicture(string clue)
    {
        var pictures = Windows.All.SelectMany(window => window.GetBelow<PagePicture>());
        var found = pictures.LastOrDefault(picture => picture.ClueId == clue && picture.Object.ActiveInTree);
        return found is null ? null : ButtonOrClue(found);
    }

    /// <summary>The button that takes the clue, if the player has pressed the clue, else the clue itself.</summary>
    public static SceneObject ButtonOrClue(SceneObject clue) => clue.Find("btn_add") ?? clue;

    public static SceneObject? FindVisible(SceneObject? window, string name) =>
        window?.Find(name) is { ActiveInTree: true } part ? part : null;

    public static bool IsInView(SceneObject? target) => target is not null && !VisibleRect(target).IsEmpty;

    /// <summary>The part of an object that no list or page clips, in pixels. Empty if too little of it is visible.</summary>
    public static SKRect VisibleRect(SceneObject target)
    {
        var rect = target.ScreenRect;
        foreach (var parent in target.Ancestors())
        {
            if (parent.ClipRadius is not null) rect = SKRect.Intersect(rect, parent.ScreenRect);
            if (parent.Layer is not null) break;        // nothing above it clips an object with its own layer
        }
        const float enoughHeight = 60;      // of a tall object this much is enough, even if it is less than half
        var isMostlyHidden = rect.Height < target.ScreenRect.Height * 0.5f && rect.Height < enoughHeight;
        return isMostlyHidden ? SKRect.Empty : rect;
    }
}
