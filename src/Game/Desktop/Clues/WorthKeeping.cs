using Engine;

namespace Game;

/// <summary>
/// Stands below a talk that is over, as long as it holds a clue that the player hasn't taken: says that something in it is
/// worth keeping, and lets it shine.
/// </summary>
sealed class WorthKeeping : Component
{
    SceneObject talk = null!;

    /// <summary>Looks through the lines of a talk; nothing is added when there is nothing to take.</summary>
    public static void Seek(SceneObject talk, Palette? page = null)
    {
        var notice = new WorthKeeping { talk = talk };
        if (!notice.Shine()) return;
        var words = ChatLabelInfo.Notice("^talk_keep", page, isLit: true);
        words.Name = "worthkeeping";
        talk.Add(words.With(notice));
    }

    bool Shine()
    {
        var (phrases, pictures) = (talk.GetBelow<MultiplyTextRedImage>().Where(phrase => phrase.IsUntaken).ToArray(), talk.GetBelow<HighLightPic>().Where(picture => picture.IsUntaken).ToArray());
        foreach (var phrase in phrases) phrase.Shine();
        foreach (var picture in pictures) picture.Shine();
        return phrases.Length + pictures.Length > 0;
    }

    /// <summary>Something was taken, here or elsewhere.</summary>
    public void LookAgain()
    {
        if (!Shine()) Object.Destroy();
    }
}
