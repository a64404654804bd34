using Engine;

namespace Game;

/// <summary>A message of a chat. In a live chat, a friend's message begins as three dots.</summary>
sealed partial class ChatLabelInfo : Component, IArranges
{
    // A friend types this many units of text a second, within limits that keep the wait short.
    const float TypingSpeed = 560, MinTypingTime = 0.6f, MaxTypingTime = 1.4f;

    ChatMessage message = null!;
    Palette page = null!;

    /// <summary>True if clues in the text can be taken now; false until a live chat is over.</summary>
    bool canCollect;

    public bool IsLoading { get; private set; }

    int arrivalSound = Sounds.CricketChirps;

    /// <summary>Shows the dots, then the message after a time that depends on its length.</summary>
    /// <param name="sound">Played when the message appears.</param>
    public void StartTyping(int sound = Sounds.CricketChirps)
    {
        (IsLoading, arrivalSound) = (true, sound);
        ShowDots();
        var length = TextLayout.MeasureWidth(message.Preview, new TextStyle { Size = Theme.Body });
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

    /// <summary>Shows the message's text or picture.</summary>
    public void Show()
    {
        SetContent(message.Kind switch
        {
            ChatMessage.Kinds.Picture => Photograph(),
            ChatMessage.Kinds.Sticker => Sticker(),
            ChatMessage.Kinds.Card => Card(),
            ChatMessage.Kinds.Text or ChatMessage.Kinds.Notice => Text(),
        });
    }

    MultiplyText Text()
    {
        var words = ClueParagraph(message.Content, page, spacing: 1.2f, values: playerdata.nickname);
        words.SetIscanaddtoItem(canCollect);
        words.AudoWidth(MaxTextWidth);      // as wide as its longest line, up to this width
        return words;
    }
}
