using Engine;

namespace Game;

/// <summary>
/// A notice that something below can still be taken as a clue. Highlights those
/// clues, changes its words when some are taken, and disappears with the last one.
/// </summary>
sealed class UntakenCluesNotice : Component
{
    /// <summary>The object in which it looks for clues.</summary>
    public required SceneObject Container { get; init; }

    /// <summary>Adds the notice below a talk; it removes itself at once if there is no clue to take.</summary>
    /// <param name="widest">Largest width, if its text has to be wrapped.</param>
    public static UntakenCluesNotice AddTo(SceneObject talk, Palette? page = null, float widest = 0)
    {
        var notice = new UntakenCluesNotice { Container = talk };
        var label = ChatLabelInfo.Notice("^talk_keep", page, isLit: true, widest);
        talk.Add(label.With(notice).OnClick(notice.ScrollToFirst));
        return notice;
    }

    IEnumerable<MultiplyTextRedImage> Phrases => Container.GetBelow<MultiplyTextRedImage>();
    IEnumerable<MultiplyTextRedImage> UntakenPhrases => Phrases.Where(phrase => phrase.IsUntaken);

    IEnumerable<HighLightPic> Pictures => Container.GetBelow<HighLightPic>();
    IEnumerable<HighLightPic> UntakenPictures => Pictures.Where(picture => picture.IsUntaken);

    protected override void Created() => Refresh();

    /// <summary>Updates the notice after a clue has been taken, here or elsewhere.</summary>
    public void Refresh()
    {
        foreach (var phrase in UntakenPhrases) phrase.Highlight();
        foreach (var picture in UntakenPictures) picture.Highlight();
        var isAnyLeft = UntakenPhrases.Any() || UntakenPictures.Any();
        var isAnyTaken = Phrases.Any(phrase => phrase.IsTaken) || Pictures.Any(picture => picture.IsTaken);
        if (!isAnyLeft) Object.Destroy();
        else if (isAnyTaken) Object.GetBelow<Text>().First().SetText("^talk_keep_more");
    }

    /// <summary>Scrolls back to the first of the clues.</summary>
    public void ScrollToFirst()
    {
        if (UntakenPhrases.Concat<Component>(UntakenPictures).FirstOrDefault() is { } found) Clue.ScrollTo(found);
    }
}
