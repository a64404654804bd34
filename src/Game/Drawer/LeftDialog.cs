using Engine;
using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>A single line of an older chat, with the speaker's face. It can appear letter by letter.</summary>
sealed class LeftDialog : Component
{
    const float MaxTextWidth = 300, FaceSize = 56;

    /// <summary>Ids of speakers without a picture.</summary>
    static readonly string[] faceless = ["", "0", "50100000"];

    readonly SceneObject img_avatar = Group("img_avatar");
    readonly Text txt_content = Paragraph("", Body, Page.Ink);

    /// <summary>The text that was shown last.</summary>
    public string content { get; private set; } = "";

    [Sample(After = 4)]
    static void Sample() => Windows.Open<LeftDialog>().SetNewContent("edwin", "^oldchat_before", isani: true);

    [Template("Chat/leftDialog")]
    static SceneObject Look()
    {
        var line = new LeftDialog();
        var bubble = new Panel { Color = Page.Sheet, Radius = 18, Shadow = 12 }.Name("bubble").Object.With(new LayoutGroup { FitsAcross = true, Left = 18, Right = 18, Top = 10, Bottom = 12 }).WithChildren(line.txt_content);
        return line.At(0, 0, MaxTextWidth + FaceSize + 60, 120).WithChildren(
            line.img_avatar.FromTopLeft(0, 0, FaceSize, FaceSize),
            bubble.FromTopLeft(FaceSize + 12, 0));
    }

    /// <param name="speaker">Name of the speaker's picture.</param>
    /// <param name="isani">True if the text appears letter by letter.</param>
    public void SetNewContent(string speaker, string text, bool isani)
    {
        content = text;
        SetAward(speaker);      // shows the face
        txt_content.SetText(text);
        txt_content.Object.Width = MathF.Min(MaxTextWidth, TextLayout.MeasureWidth(I18N.Say(text), txt_content.Style) + 1);
        if (isani) txt_content.Type(I18N.Say(text).Length * 0.05f);
    }

    /// <summary>Despite its name: shows the speaker's face. A speaker without a picture leaves the last one.</summary>
    public void SetAward(string speaker)
    {
        if (faceless.Contains(speaker)) return;
        img_avatar.DestroyChildren();
        img_avatar.Add(Face(speaker, speaker, FaceSize));
    }
}
