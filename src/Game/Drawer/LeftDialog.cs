using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>A single line of an older chat, with the speaker's face. It can appear letter by letter.</summary>
sealed class LeftDialog : Component
{
    const float MaxTextWidth = 300, FaceSize = 56;

    /// <summary>Ids of speakers without a picture.</summary>
    static readonly string[] faceless = ["", "0", "50100000"];

    readonly SceneObject facePlace = Group("img_avatar");
    readonly Text textLabel = Paragraph("", Body, Page.Ink);

    /// <summary>The text that was shown last.</summary>
    public string content { get; private set; } = "";

    [Template("Chat/leftDialog")]
    LeftDialog()
    {
        var bubble = Group("bubble", textLabel)
            .With(new Panel { Color = Page.Sheet, Radius = 18, Shadow = 12 })
            .With(new LayoutGroup { FitsAcross = true, Left = 18, Right = 18, Top = 10, Bottom = 12 });
        this.At(0, 0, MaxTextWidth + FaceSize + 60, 120).WithChildren(
            facePlace.FromTopLeft(0, 0, FaceSize, FaceSize),
            bubble.FromTopLeft(FaceSize + 12, 0));
    }

    /// <param name="speaker">Name of the speaker's picture.</param>
    /// <param name="isani">True if the text appears letter by letter.</param>
    public void SetNewContent(string speaker, string text, bool isani)
    {
        const float secondsPerCharacter = 0.05f;
        content = text;
        SetAward(speaker);      // shows the face
        textLabel.SetText(text);
        var words = I18N.Say(text);
        var widthOnOneLine = TextLayout.MeasureWidth(words, textLabel.Style) + 1;
        textLabel.Object.Width = MathF.Min(MaxTextWidth, widthOnOneLine);
        if (isani) textLabel.Type(words.Length * secondsPerCharacter);
    }

    /// <summary>Despite its name: shows the speaker's face. A speaker without a picture leaves the last one.</summary>
    public void SetAward(string speaker)
    {
        if (faceless.Contains(speaker)) return;
        facePlace.DestroyChildren();
        facePlace.Add(Face(speaker, speaker, FaceSize));
    }

    [Sample(After = 4)]
    static void Sample() => Windows.Open<LeftDialog>().SetNewContent("edwin", "^oldchat_before", isani: true);
}
