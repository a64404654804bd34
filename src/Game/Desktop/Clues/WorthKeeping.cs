using Engine;

namespace Game;

/// <summary>Sits on a notice about something worth keeping, and lets that shine. When all has been taken, the notice goes.</summary>
sealed class WorthKeeping : Component
{
    /// <summary>Where it lies.</summary>
    public required SceneObject Place { get; init; }

    /// <summary>Says so below a talk that is over, if there is anything.</summary>
    public static void Seek(SceneObject talk, Palette? page = null) =>
        talk.Add(ChatLabelInfo.Notice("^talk_keep", page, isLit: true).With(new WorthKeeping { Place = talk }));

    protected override void Created() => Look();

    /// <summary>Again, when something has been taken, here or elsewhere.</summary>
    public void Look()
    {
        var left = false;
        foreach (var phrase in Place.GetBelow<MultiplyTextRedImage>().Where(phrase => phrase.IsUntaken)) { phrase.Shine(); left = true; }
        foreach (var picture in Place.GetBelow<HighLightPic>().Where(picture => picture.IsUntaken)) { picture.Shine(); left = true; }
        if (!left) Object.Destroy();
    }
}
