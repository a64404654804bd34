using Engine;

namespace Game;

/// <summary>One message of a chat. A friend's line is three dots until it has been written.</summary>
sealed partial class ChatLabelInfo : Component, IArranges
{
    // A friend writes so many units a second, but never keeps anyone waiting.
    const float Pace = 560, Shortest = 0.6f, Longest = 1.4f;

    ChatMessage message = null!;
    Palette page = null!;

    /// <summary>Its phrases can be taken; while a talk runs, they wait.</summary>
    bool canCollect;

    public bool IsLoading { get; private set; }

    int arrives = Sounds.CricketChirps;

    /// <summary>The friend begins to write.</summary>
    /// <param name="sound">Heard when the message is there.</param>
    public void Write(int sound = Sounds.CricketChirps)
    {
        (IsLoading, arrives) = (true, sound);
        Think();
        var length = TextLayout.Advance(message.Preview, new TextStyle { Size = Theme.Body });
        Delay(Math.Clamp(length / Pace, Shortest, Longest), ShowReply);
    }

    /// <summary>Three dots.</summary>
    public void Think() => Fill(new TypingDots { Color = page.Accent }.At(0, 0, 56, 24));

    /// <summary>The message is there.</summary>
    public void ShowReply()
    {
        if (!IsLoading) return;
        IsLoading = false;
        Show();
        gameManager.soundManager.PlaySound(arrives);
    }

    /// <summary>What the message says, or shows.</summary>
    public void Show()
    {
        Fill(message.Kind switch
        {
            ChatMessage.Kinds.Picture => Photograph(),
            ChatMessage.Kinds.Sticker => Sticker(),
            ChatMessage.Kinds.Card => Card(),
            ChatMessage.Kinds.Text or ChatMessage.Kinds.Notice => Text(),
        });
    }

    MultiplyText Text()
    {
        var words = ClueParagraph(message.Said, page, spacing: 1.2f, values: playerdata.nickname);
        words.SetIscanaddtoItem(canCollect);
        words.AudoWidth(Widest);
        return words;
    }
}
