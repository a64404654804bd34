using Engine;

namespace Game;

/// <summary>A notice that something below can still be taken as a clue. Highlights those clues, changes its words when some are taken, and disappears with the last one.</summary>
sealed class WorthKeeping : Component
{
    /// <summary>The object in which it looks for clues.</summary>
    public required SceneObject Place { get; init; }

    /// <summary>Adds the notice below a talk; it removes itself at once if there is no clue to take.</summary>
    /// <param name="widest">Largest width, if its text has to be wrapped.</param>
    public static WorthKeeping Seek(SceneObject talk, Palette? page = null, float widest = 0)
    {
        var notice = new WorthKeeping { Place = talk };
        talk.Add(ChatLabelInfo.Notice("^talk_keep", page, isLit: true, widest).With(notice).OnClick(notice.Show));
        return notice;
    }

    IEnumerable<MultiplyTextRedImage> Phrases => Place.GetBelow<MultiplyTextRedImage>().Where(phrase => phrase.IsUntaken);
    IEnumerable<HighLightPic> Pictures => Place.GetBelow<HighLightPic>().Where(picture => picture.IsUntaken);

    protected override void Created() => Look();

    /// <summary>Updates the notice after a clue has been taken, here or elsewhere.</summary>
    public void Look()
    {
        var left = false;
        foreach (var phrase in Phrases) { phrase.Highlight(); left = true; }
        foreach (var picture in Pictures) { picture.Shine(); left = true; }
        if (!left) Object.Destroy();
        else if (Place.GetBelow<MultiplyTextRedImage>().Any(phrase => phrase.IsTaken) || Place.GetBelow<HighLightPic>().Any(picture => picture.IsTaken))
            Object.GetBelow<Text>().First().Say("^talk_keep_more");
    }

    /// <summary>Scrolls back to the first of the clues.</summary>
    public void Show()
    {
        if (Phrases.Concat<Component>(Pictures).FirstOrDefault() is { } found) Clue.TurnTo(found);
    }
}
