namespace Game;

/// <summary>A phrase or a picture that can be taken as a clue.</summary>
interface IClueMark
{
    bool IsUntaken { get; }
    bool IsTaken { get; }
    void Highlight();
}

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

    IEnumerable<IClueMark> Marks =>
        Container.GetBelow<PhraseMark>().Concat<IClueMark>(Container.GetBelow<PagePicture>());
    IEnumerable<IClueMark> Untaken => Marks.Where(mark => mark.IsUntaken);

    /// <summary>The text of the notice itself.</summary>
    Text Words => Object.GetBelow<Text>().First();

    protected override void Created() => Refresh();

    /// <summary>Updates the notice after a clue has been taken, here or elsewhere.</summary>
    public void Refresh()
    {
        foreach (var mark in Untaken) mark.Highlight();
        if (!Untaken.Any()) Object.Destroy();
        else if (Marks.Any(mark => mark.IsTaken)) Words.SetText("^talk_keep_more");
    }

    /// <summary>Scrolls back to the first of the clues.</summary>
    public void ScrollToFirst()
    {
        if (Untaken.FirstOrDefault() is Component found) Clue.ScrollTo(found);
    }
}
