using Engine;

namespace Game;

/// <summary>
/// The board of the opinion game: the country with its nine cities, and what moves them. The rules are in <see cref="YulunGame"/>;
/// a turn is dealt, sorted on <see cref="yulunNewsControlBox"/>, and then watched for <see cref="changeTime"/> seconds.
/// </summary>
sealed partial class YulunDialog : Component, IKey, IArranges
{
    /// <summary>Seconds in which a turn is seen.</summary>
    public const float changeTime = 15;

    const float Opening = 0.9f;

    public YulunGame Game { get; } = new(type => gameManager.dataManager.GetYulunNewsInfo(Chapter.Current.Code, type));

    /// <summary>The cards of a turn lie on the table.</summary>
    public event Action? CardsDealt;

    /// <summary>The cities begin to read; <see cref="YulunGame.News"/> tells what.</summary>
    public event Action? TurnStarted;

    /// <summary>A city reads its card, for <see cref="ReadTime"/> seconds.</summary>
    public event Action<YulunNewsInfo>? CardRead;

    /// <summary>The player wants to begin again, from the first day.</summary>
    public event Action? Restarted;

    /// <summary>Seconds that each card of the turn has for itself, once all have flown into their cities.</summary>
    public float ReadTime => (changeTime - YulunNewsControlBox.FlightTime) / Game.News.Count;

    /// <summary>The cities are reading.</summary>
    public bool gameRunning { get; private set; }

    /// <summary>Won or lost, and all of it has been seen.</summary>
    public bool IsOver { get; private set; }
    public bool IsWon { get; private set; }

    protected override void Started()
    {
        yulunTimeDialog.ShowTime(Game.Time);
        yulunTimeDialog.LastDay(Game.DaysLeft);
        Show(maps.First(map => map.City.Name == First));
        Run(Open());
    }

    /// <summary>Deals the cards of the next turn. Nothing happens while others lie there or a turn runs.</summary>
    public void Deal()
    {
        if (gameRunning || IsOver || yulunNewsControlBox.Object.Active) return;
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.ControlButton);
        Game.Draw();
        yulunNewsControlBox.Init();
        yulunBtnCtrlDialog.Object.Active = false;
        CardsDealt?.Invoke();
    }

    /// <summary>All cards are placed: the cities read them.</summary>
    public void RunTurn()
    {
        if (gameRunning || IsOver || !yulunNewsControlBox.Object.Active || Game.Top is not null) return;
        gameRunning = true;
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.TurnIsCounted);
        yulunNewsControlBox.Clear();
        Run(Turn());
    }

    /// <summary>One card after the other is read in its city, while the clock goes on and the headlines move.</summary>
    Routine Turn()
    {
        var begins = Game.Time;
        var moves = Game.Run();
        TurnStarted?.Invoke();
        yulunPenziDialog.AddVal(Game.Strength);
        Tween.Run(Object, changeTime, t => yulunTimeDialog.ShowTime(begins + (long)((Game.Time - begins) * t))).With(Eases.Linear);
        foreach (var (i, move) in moves.Index()) Delay((i + 1) * (changeTime - 0.6f) / moves.Count, () => yulunNewsDialog.ChangePos(move.Headline, move.Order));
        yield return YulunNewsControlBox.FlightTime;
        foreach (var card in Game.News)
        {
            var city = CityOf(card);
            Show(city);
            city.ChangePointVal(card.Result, card.Calms, ReadTime * 0.9f);
            CardRead?.Invoke(card);
            yield return ReadTime;
        }
        yulunTimeDialog.LastDay(Game.DaysLeft);
        if (Game.Ranking.PlaceOf(YulunRanking.Vorla) == 0) gameManager.UnlockAchievements("vorlastudio");
        gameRunning = false;
        if (Game.IsWon || Game.IsLost) GameResult(Game.IsWon);
        else ShowTurnButton();
    }

    /// <summary>Only the first result counts.</summary>
    void GameResult(bool result)
    {
        if (IsOver) return;
        (IsOver, IsWon) = (true, result);
        StopRoutines();
    }

    public YulunMap CityOf(YulunNewsInfo card) => maps.First(map => map.City.Name == card.News.city);

    /// <summary>Shows another city in the data panel.</summary>
    public void Show(YulunMap city)
    {
        foreach (var map in maps) map.choiced = map == city;
        yulunDataDialog.SetData(city);
    }

    void Choose(YulunMap city)
    {
        if (gameRunning || city.choiced) return;
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.CityAnswered);
        Show(city);
    }

    /// <summary>For whoever tries the game out: 0 loses, and 1 wins.</summary>
    bool IKey.KeyDown(Key key)
    {
        if (!gameManager.isbug || key is not (Key.D0 or Key.D1)) return false;
        GameResult(key == Key.D1);
        return true;
    }
}
