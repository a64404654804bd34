using static Game.Theme;

namespace Game;

/// <summary>A message of a chat. In a live chat, a friend's message begins as three dots.</summary>
sealed class ChatLabelInfo : Component, IArranges
{
    // A friend types this many units of text a second, within limits that keep the wait short.
    const float TypingSpeed = 560, MinTypingTime = 0.6f, MaxTypingTime = 1.4f;

    const float MaxTextWidth = 480, FaceSize = 44, PadX = 18, PadY = 11, NameHeight = 26;

    readonly ChatMessage message;
    readonly Palette page;
    readonly Bubble bubble;

    /// <summary>True if clues in the text can be taken now; false until a live chat is over.</summary>
    readonly bool canCollect;

    /// <summary>Space above the bubble, with the author's name if it is shown.</summary>
    readonly float topSpace;

    SceneObject? bubbleContent;
    int arrivalSound = Sounds.CricketChirps;

    /// <summary>Makes a bubble with its author's face and name, unless the message before has the same author.</summary>
    /// <param name="follows">True if the message before has the same author.</param>
    /// <param name="canCollect">True if clues in the text can be taken now.</param>
    /// <param name="page">Colours of the chat; null for Crickle's.</param>
    /// <param name="ownColor">Colour of the player's bubbles; null for Crickle's.</param>
    public ChatLabelInfo(ChatMessage message, bool follows, bool canCollect, Palette? page = null, SKColor? ownColor = null)
    {
        this.message = message;
        this.canCollect = canCollect;
        this.page = page ?? Crickle.Page;
        var playersColor = ownColor ?? Crickle.OwnBubble;
        var color = message.IsMine ? playersColor : this.page.Sheet;
        bubble = new Bubble { Color = color, IsMine = message.IsMine, Follows = follows };
        this.Name(message.IsMine ? "chat_itemBak" : "chat_item").WithChildren(bubble.Pin(EdgeX, 1).Name("img_chatInfo"));
        topSpace = follows ? 4 : 16;
        var showsAuthor = !follows && message.Person != "";
        if (!showsAuthor) return;
        AddAuthor(topSpace);
        topSpace += NameHeight;
    }

    /// <summary>The edge at which the message lies: the right one (1) for the player, the left one (0) for friends.</summary>
    int EdgeX => message.IsMine ? 1 : 0;

    /// <summary>Adds the author's face at the edge of the chat, and the name beside it.</summary>
    void AddAuthor(float top)
    {
        const float nameDistance = FaceSize + 14;
        var nameX = message.IsMine ? -nameDistance : nameDistance;      // from the edge towards the middle
        var nameAlign = message.IsMine ? TextAlign.Right : TextAlign.Left;
        var face = Crickle.Face(message.Avatar, message.Person, FaceSize);
        var name = OneLine(message.Person, Small, page.Soft, nameAlign);
        this.WithChildren(
            face.Pin(EdgeX, 1).At(0, -top),
            name.Pin(EdgeX, 1).At(nameX, -top, 400, NameHeight).Name("textName"));
    }

    /// <summary>Makes a centred line without an author, such as a time, or that a friend has left the chat.</summary>
    /// <param name="isLit">True to highlight the notice and add an arrow. The caller makes it clickable.</param>
    /// <param name="maxWidth">Width at which the text wraps; 0 for a single line.</param>
    public static SceneObject Notice(string text, Palette? page = null, bool isLit = false, float maxWidth = 0)
    {
        const float besideWords = 60;       // the padding, and the arrow of a lit notice
        page ??= Crickle.Page;
        var wraps = maxWidth > 0;
        var color = isLit ? Ground : page.Soft;
        var words = wraps ? Label(text, Small, color) : OneLine(text, Small, color);
        words.Fit = Fit.Both;
        if (wraps) words.MaxWidth = maxWidth - besideWords;

        var pill = Block(isLit ? Lamp : page.Line.WithAlpha(170), radius: 16).WithChildren(words);
        if (isLit) pill.WithChildren(Icon("arrow-up", 18, Ground));
        pill.Object.With(new LayoutGroup
        {
            Flow = Flow.Right, FitsAcross = true, CrossAlign = 0.5f, Spacing = 8, Left = 16, Right = 16, Top = 4, Bottom = 4,
        });
        var layout = new LayoutGroup { CrossAlign = 0.5f, Top = 20, Bottom = 8 };
        return new SceneObject("frd_tishi").With(layout).WithChildren(pill);
    }

    public void Arrange()
    {
        if (bubbleContent is null) return;
        var faceWidth = message.Person == "" ? 0 : FaceSize + 12;
        var x = message.IsMine ? -faceWidth : faceWidth;
        bubble.At(x, -topSpace, bubbleContent.Width + 2 * PadX, bubbleContent.Height + 2 * PadY);
        Object.Height = topSpace + bubble.Object.Height;
    }

    /// <summary>Fades in the bubble.</summary>
    public void AnimateIn() => bubble.Object.FadeIn(0.18f);

    // --- typing ------------------------------------------------------------------------------------------------

    public bool IsLoading { get; private set; }

    /// <summary>Shows the dots, then the message after a time that depends on its length.</summary>
    /// <param name="sound">Played when the message appears.</param>
    public void StartTyping(int sound = Sounds.CricketChirps)
    {
        IsLoading = true;
        arrivalSound = sound;
        ShowDots();
        var length = TextLayout.MeasureWidth(message.Preview, new TextStyle { Size = Body });
        Delay(Math.Clamp(length / TypingSpeed, MinTypingTime, MaxTypingTime), ShowReply);
    }

    public void ShowDots() => SetContent(new TypingDots { Color = page.Accent }.At(0, 0, 56, 24));

    /// <summary>Shows the message in place of the dots.</summary>
    public void ShowReply()
    {
        if (!IsLoading) return;
        IsLoading = false;
        Show();
        gameManager.soundManager.PlaySound(arrivalSound);
    }

    // --- content -----------------------------------------------------------------------------------------------

    public void Show()
    {
        SetContent(message.Kind switch
        {
            ChatMessage.Kinds.Picture => MakePhotograph(),
            ChatMessage.Kinds.Sticker => MakeSticker(),
            ChatMessage.Kinds.Card => MakeCard(),
            ChatMessage.Kinds.Text or ChatMessage.Kinds.Notice => MakeText(),
        });
    }

    void SetContent(SceneObject content)
    {
        bubbleContent?.Destroy();
        bubbleContent = content;
        bubble.WithChildren(content.FromTopLeft(PadX, PadY));
    }

    MultiplyText MakeText()
    {
        var words = ClueParagraph(message.Content, page, spacing: 1.2f, values: playerdata.nickname);
        words.AllowTaking(canCollect);
        words.AudoWidth(MaxTextWidth);      // as wide as its longest line, up to this width
        return words;
    }

    SceneObject MakePhotograph()
    {
        var picture = CluePicture(StoryPicturePath(message.PictureName), radius: 8);
        picture.SetClue(message.Content.Clue);
        return ScaledTo(picture.Object, picture.Object.Get<Image>()!.Sprite, longerSide: 400);
    }

    SceneObject MakeSticker()
    {
        bubble.Visible = false;
        var picture = Picture("Biaoqing/" + message.PictureName);
        return ScaledTo(picture.Name("sticker").Object, picture.Sprite, longerSide: 160);
    }

    /// <summary>Makes a card, which opens a window of its own. During a live chat, a click only continues the chat.</summary>
    SceneObject MakeCard()
    {
        var picture = Picture(StoryPicturePath(message.PictureName), radius: 8);
        picture.Object.OnClick(OpenCard);
        return ScaledTo(picture.Name("card").Object, picture.Sprite, longerSide: 400);
    }

    void OpenCard()
    {
        if (Object.GetAbove<ChatBox>() is { chatOver: false } liveChat) liveChat.GoOn();
        else Windows.Open("Chat/" + message.WindowName);
    }

    /// <summary>Sizes a picture so that its longer side has at most this length.</summary>
    static SceneObject ScaledTo(SceneObject picture, Sprite? sprite, float longerSide)
    {
        if (sprite is null) return picture.At(0, 0, longerSide, longerSide);
        var scale = MathF.Min(1, longerSide / MathF.Max(sprite.Width, sprite.Height));
        return picture.At(0, 0, sprite.Width * scale, sprite.Height * scale);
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
            var phase = (float)Clock.Now * 7 - i * 0.9f;        // each dot follows the one before
            var pulse = MathF.Max(0, MathF.Sin(phase));     // from 0 to 1
            Brush.Color = Color.Fade(alpha * (0.35f + 0.65f * pulse));
            var x = rect.Left + 12 + i * 16;
            var y = rect.MidY - 4 * pulse;      // a brighter dot is higher
            canvas.DrawCircle(x, y, radius: 5, Brush);
        }
    }
}
