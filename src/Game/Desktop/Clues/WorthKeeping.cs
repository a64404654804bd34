using Engine;

namespace Game;

/// <summary>Sits on a notice about something worth keeping, and lets that shine. When a part has been taken, it says that there is more; when all has, it goes.</summary>
sealed class WorthKeeping : Component
{
    /// <summary>Where it lies.</summary>
    public required SceneObject Place { get; init; }

    /// <summary>Says so below what has been said or found, if there is anything.</summary>
    /// <param name="widest">Where there is little room, its words stand on several lines.</param>
    public static WorthKeeping Seek(SceneObject talk, Palette? page = null, float widest = 0)
    {
        var notice = new WorthKeeping { Place = talk };
        talk.Add(ChatLabelInfo.Notice("^talk_keep", page, isLit: true, widest).With(notice).OnClick(notice.Show));
        return notice;
    }

    IEnumerable<MultiplyTextRedImage> Phrases => Place.GetBelow<MultiplyTextRedImage>().Where(phrase => phrase.IsUntaken);
    IEnumerable<HighLightPic> Pictures => Place.GetBelow<HighLightPic>().Where(picture => picture.IsUntaken);

    protected override void Created() => Look();

    /// <summary>Again, when something has been taken, here or elsewhere.</summary>
    public void Look()
    {
        var left = false;
        foreach (var phrase in Phrases) { phrase.Highlight(); left = true; }
        foreach (var picture in Pictures) { picture.Shine(); left = true; }
        if (!left) Object.Destroy();
        else if (Place.GetBelow<MultiplyTextRedImage>().Any(phrase => phrase.IsTaken) || Place.GetBelow<HighLightPic>().Any(picture => picture.IsTaken))
            Object.GetBelow<Text>().First().Say("^talk_keep_more");
    }

    /// <summary>Turns back to it: the talk may have gone on long after.</summary>
    public void Show()
    {
        if (Phrases.Concat<Component>(Pictures).FirstOrDefault() is { } found) Clue.TurnTo(found);
    }
}
