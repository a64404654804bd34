using Engine;

namespace Game;

/// <summary>
/// The board of the opinion game: the country with its nine cities, and what moves them. The rules are in <see cref="YulunGame"/>;
/// a turn is dealt, sorted, and then watched for <see cref="changeTime"/> seconds.
/// </summary>
sealed partial class YulunDialog : Component, IKey
{
    /// <summary>Seconds in which a turn is seen.</summary>
    public const float changeTime = 15;

    public YulunGame Game { get; } = new(type => gameManager.dataManager.GetYulunNewsInfo(Chapter.Current.Code, type));

    /// <summary>The cards of a turn lie on the table.</summary>
    public event Action? CardsDealt;

    /// <summary>The cities begin to read; <see cref="YulunGame.News"/> tells what.</summary>
    public event Action? TurnStarted;

    /// <summary>Somebody has read this card and has something to say about it.</summary>
    public event Action<YulunNewsInfo>? CommentDue;

    public event Action? TurnEnded;
    public event Action<YulunNewsInfo>? CardTakenBack;

    /// <summary>The cities are reading.</summary>
    public bool gameRunning { get; private set; }

    /// <summary>Won or lost, and all of it has been seen.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Deals the cards of the next turn. Nothing happens while others lie there or a turn runs.</summary>
    public void Deal()
    {
        if (gameRunning || IsOver || Game.News.Any(card => card.Box == YulunBox.None) || isSorting) return;
        isSorting = true;
        Game.Draw();
        CardsDealt?.Invoke();
    }

    bool isSorting;

    /// <summary>All cards are placed: the cities read them.</summary>
    public void RunTurn()
    {
        if (gameRunning || IsOver || !isSorting || Game.Top is not null) return;
        isSorting = false;
        Run(Turn());
    }

    Routine Turn()
    {
        gameRunning = true;
        Game.Run();
        TurnStarted?.Invoke();
        foreach (var card in Game.News)
        {
            CommentDue?.Invoke(card);
            yield return changeTime / Game.News.Count;
        }
        gameRunning = false;
        TurnEnded?.Invoke();
        IsOver = Game.IsWon || Game.IsLost;
    }

    void TakeBack(YulunNewsInfo card)
    {
        Game.TakeBack(card);
        CardTakenBack?.Invoke(card);
    }

    /// <summary>With the debug switch, 0 loses and 1 wins.</summary>
    bool IKey.KeyDown(Key key) => false;
}
