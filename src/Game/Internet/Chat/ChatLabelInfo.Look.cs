using Engine;
using SkiaSharp;

namespace Game;

partial class ChatLabelInfo
{
    const float MaxTextWidth = 480, FaceSize = 44, PadX = 18, PadY = 11, NameHeight = 26;

    Bubble bubble = null!;
    SceneObject? bubbleContent;
    float topSpace;

    /// <summary>
    /// Creates a bubble for a message, with its author's face and name above
    /// unless the message before has the same author or the author has no name.
    /// </summary>
    /// <param name="follows">True if the message before has the same author.</param>
    /// <param name="canCollect">True if clues in the text can be taken now.</param>
    /// <param name="page">Colours of the chat; null for Crickle's.</param>
    /// <param name="ownColor">Colour of the player's bubbles; null for Crickle's.</param>
    public static ChatLabelInfo Make(ChatMessage message, bool follows, bool canCollect, Palette? page = null, SKColor? ownColor = null)
    {
        var label = new ChatLabelInfo { message = message, canCollect = canCollect, topSpace = follows ? 4 : 16, page = page ?? Crickle.Page };
        var side = message.IsMine ? 1 : 0;
        var ownBubble = ownColor ?? Crickle.OwnBubble;
        label.bubble = new Bubble { Color = message.IsMine ? ownBubble : label.page.Sheet, IsMine = message.IsMine, Follows = follows };
        label.bubble.Pin(side, 1).Name("img_chatInfo");
        label.Name(message.IsMine ? "chat_itemBak" : "chat_item").WithChildren(label.bubble);
        if (!follows && message.Person != "")
        {
            label.WithChildren(Crickle.Face(message.Avatar, message.Person, FaceSize).Pin(side, 1).At(0, -label.topSpace));
            var name = Kit.Label(message.Person, Theme.Small, label.page.Soft, message.IsMine ? TextAlign.Right : TextAlign.Left, wrap: false);
            label.WithChildren(name.Pin(side, 1).At(message.IsMine ? -FaceSize - 14 : FaceSize + 14, -label.topSpace, 400, NameHeight).Name("textName"));
            label.topSpace += NameHeight;
        }
        return label;
    }

    /// <summary>Creates a centred line without an author, such as a time, or that a friend has left the chat.</summary>
    /// <param name="isLit">True to highlight the notice and add an arrow. The caller makes it clickable.</param>
    /// <param name="maxWidth">Width at which the text wraps; 0 for a single line.</param>
    public static SceneObject Notice(string text, Palette? page = null, bool isLit = false, float maxWidth = 0)
    {
        page ??= Crickle.Page;
        var words = Kit.Label(text, Theme.Small, isLit ? Theme.Ground : page.Soft, wrap: false);
        words.Fit = Fit.Both;
        const float besideWords = 60;       // the padding, and the arrow of a lit notice
        if (maxWidth > 0) (words.Style, words.MaxWidth) = (words.Style with { Wrap = true }, maxWidth - besideWords);
        var pill = Block(isLit ? Theme.Lamp : page.Line.WithAlpha(170), 16);
        pill.Object.With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, CrossAlign = 0.5f, Spacing = 8, Left = 16, Right = 16, Top = 4, Bottom = 4 });
        return new SceneObject("frd_tishi").With(new LayoutGroup { CrossAlign = 0.5f, Top = 20, Bottom = 8 }).WithChildren(pill.WithChildren(isLit ? [words, Icon("arrow-up", 18, Theme.Ground)] : [words]));
    }

    void SetContent(SceneObject content)
    {
        bubbleContent?.Destroy();
        bubbleContent = content;
        bubble.WithChildren(content.FromTopLeft(PadX, PadY));
    }

    /// <summary>Fits the bubble to its content.</summary>
    public void Arrange()
    {
        if (bubbleContent is null) return;
        var faceWidth = message.Person == "" ? 0 : FaceSize + 12;
        bubble.At(message.IsMine ? -faceWidth : faceWidth, -topSpace, bubbleContent.Width + 2 * PadX, bubbleContent.Height + 2 * PadY);
        Object.Height = topSpace + bubble.Object.Height;
    }

    /// <summary>Fades in the bubble.</summary>
    public void AnimateIn()
    {
        bubble.Object.Alpha = 0;
        bubble.Object.FadeTo(1, 0.18f);
    }

    // --- pictures, stickers and cards --------------------------------------------------------------------------

    SceneObject Photograph()
    {
        var picture = CluePicture(StoryPicturePath(message.Content.Text), radius: 8);
        picture.SetContent(message.Content.Clue);
        return ScaledTo(picture.Object, picture.Object.Get<Image>()!.Sprite, 400);
    }

    SceneObject Sticker()
    {
        bubble.Visible = false;
        var picture = Kit.Picture("Biaoqing/" + message.Content.Text);
        return ScaledTo(picture.Name("sticker").Object, picture.Sprite, 160);
    }

    /// <summary>
    /// Creates a card, which opens a window of its own. During a live chat, a click on it only continues the chat.
    /// </summary>
    SceneObject Card()
    {
        var picture = Kit.Picture(StoryPicturePath(message.Content.Text), radius: 8);
        picture.Object.OnClick(() =>
        {
            if (Object.GetAbove<ChatBox>() is { chatOver: false } liveChat)
                liveChat.GoOn(); else Windows.Open("Chat/" + message.WindowName);
        });
        return ScaledTo(picture.Name("card").Object, picture.Sprite, 400);
    }

    static SceneObject ScaledTo(SceneObject picture, Sprite? sprite, float longest)
    {
        var scale = sprite is null ? 1 : MathF.Min(1, longest / MathF.Max(sprite.Width, sprite.Height));
        return picture.At(0, 0, (sprite?.Width ?? longest) * scale, (sprite?.Height ?? longest) * scale);
    }
}

/// <summary>A speech bubble: rounded, except for the corner next to its author.</summary>
sealed class Bubble : Graphic
{
    const float Round = 20, Sharp = 5;

    public bool IsMine { get; init; }
    public bool Follows { get; init; }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        SKPoint Corner(bool isSharp) => isSharp ? new(Sharp, Sharp) : new(Round, Round);
        using var shape = new SKRoundRect();
        shape.SetRectRadii(rect,
        [
            Corner(isSharp: !IsMine),               // upper left
            Corner(isSharp: IsMine),                // upper right
            Corner(isSharp: IsMine && Follows),     // lower right
            Corner(isSharp: !IsMine && Follows),    // lower left
        ]);
        Brush.Color = Color.Fade(alpha);
        canvas.DrawRoundRect(shape, Brush);
    }
}

/// <summary>Three dots that pulse while a friend is typing.</summary>
sealed class TypingDots : Graphic
{
    protected override void Frame() => Repaint();

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        for (var i = 0; i < 3; i++)
        {
            var breath = MathF.Max(0, MathF.Sin((float)Clock.Now * 7 - i * 0.9f));
            Brush.Color = Color.Fade(alpha * (0.35f + 0.65f * breath));
            canvas.DrawCircle(rect.Left + 12 + i * 16, rect.MidY - 4 * breath, 5, Brush);
        }
    }
}
