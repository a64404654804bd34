using Data;
using Engine;

namespace Game;

/// <summary>
/// The board of the opinion game: the country with its nine cities, and what moves them. The rules are in <see cref="YulunGame"/>;
/// a turn is dealt, sorted on <see cref="yulunNewsControlBox"/>, and then watched for <see cref="changeTime"/> seconds.
/// </summary>
sealed partial class YulunDialog : Component, IClick, IKey
{
    /// <summary>Seconds in which a turn is seen.</summary>
    public const float changeTime = 15;

    const float FadeInSeconds = 0.9f;

    /// <summary>A click so soon after a card has come was meant for the one before, as the second of a double click is.</summary>
    const float DoubleClickSeconds = 0.4f;

    public YulunGame Game { get; } = new(source => gameManager.dataManager.GetYulunNewsInfo(Chapter.Current.Code, $"{source:D}"), saved: playerdata.yulun);

    /// <summary>The cards of a turn lie on the table.</summary>
    public event Action? CardsDealt;

    /// <summary>The cities begin to read; <see cref="YulunGame.Cards"/> tells what.</summary>
    public event Action? TurnStarted;

    /// <summary>A city reads its card.</summary>
    public event Action<YulunNewsInfo>? CardRead;

    /// <summary>All cards are read.</summary>
    public event Action? TurnEnded;

    /// <summary>The player wants to begin again, from the first day.</summary>
    public event Action? RestartConfirmed;

    /// <summary>Seconds that each card of the turn has for itself, once all have flown into their cities.</summary>
    float SecondsPerCard => (changeTime - YulunNewsControlBox.FlightSeconds) / Game.Cards.Count;

    bool isSkipping;       // on to the next card

    /// <summary>Something is being explained, and a turn waits for it.</summary>
    internal bool IsExplaining { get; set; }

    /// <summary>The cities are reading.</summary>
    public bool gameRunning { get; private set; }

    /// <summary>Won or lost, and all of it has been seen.</summary>
    public bool IsOver { get; private set; }
    public bool IsWon { get; private set; }

    protected override void Started()
    {
        ShowState();
        yulunPenziDialog.Show(Game.Strength);
        yulunNewsDialog.ShowOrder(Game.Ranking.Headlines);
        Select(maps.First(map => map.City.Name == FirstCity));
        Run(Appear());
    }

    /// <summary>Between two turns.</summary>
    void ShowState()
    {
        yulunTimeDialog.ShowTime(Game.Time);
        yulunTimeDialog.LastDay(Game.DaysLeft, Game.TurnOfDay);
        yulunNewsDialog.ShowCalm(Game.CalmPercent, Game.Ranking.PlaceOf(YulunRanking.Article));
    }

    /// <summary>Deals the cards of the next turn, or lays those on the table again that lay there when the player left. Nothing happens while others lie there or a turn runs.</summary>
    public void Deal()
    {
        if (gameRunning || IsOver || yulunNewsControlBox.Object.Active) return;
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.ControlButton);
        if (!Game.IsDealt) Game.DealCards();
        yulunNewsControlBox.Init();
        yulunBtnCtrlDialog.Object.Active = false;
        CardsDealt?.Invoke();
    }

    /// <summary>All cards are placed: the cities read them.</summary>
    public void RunTurn()
    {
        if (gameRunning || IsOver || !yulunNewsControlBox.Object.Active || Game.TopCard is not null) return;
        gameManager.DelDrag();      // a card that is being dragged goes back to its box
        gameRunning = true;
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.TurnIsCounted);
        yulunNewsControlBox.Clear();
        Run(PlayTurn());
    }

    /// <summary>One card after the other is read in its city, while the clock goes on and the headlines move. A click shows the next one, and after the last the turn is over.</summary>
    Routine PlayTurn()
    {
        var startTime = Game.Time;
        var moves = Game.RunTurn();
        var (readCount, movedCount, isCut, lastReadAt) = (0, 0, false, 0.0);
        TurnStarted?.Invoke();
        yulunPenziDialog.AddVal(Game.Strength);
        for (var passed = 0f; passed < changeTime; passed += Clock.Delta)
        {
            for (; IsExplaining; isSkipping = false) yield return null;
            var nextReadAt = YulunNewsControlBox.FlightSeconds + readCount * SecondsPerCard;
            if (isSkipping && readCount > 0 && Clock.Now - lastReadAt > DoubleClickSeconds) (passed, isCut) = (nextReadAt, readCount == Game.Cards.Count);
            isSkipping = false;
            if (readCount < Game.Cards.Count && passed >= nextReadAt)
            {
                ReadCard(Game.Cards[readCount++]);
                lastReadAt = Clock.Now;
            }
            for (; movedCount < moves.Count && passed >= (movedCount + 1) * (changeTime - 0.6f) / moves.Count; movedCount++) yulunNewsDialog.ChangePos(moves[movedCount].Headline, moves[movedCount].Order);
            yulunTimeDialog.ShowTime(startTime + (long)((Game.Time - startTime) * MathF.Min(1, passed / changeTime)));
            yield return null;
        }
        TurnEnded?.Invoke();
        ShowState();
        if (Game.Ranking.PlaceOf(YulunRanking.Vorla) == 0) gameManager.UnlockAchievements(AchievementName.TwoPeopleAndACat);
        gameRunning = false;
        ContinueGame();
    }

    /// <summary>To the next turn, if there is one: whoever left during the last one finds the game over.</summary>
    void ContinueGame()
    {
        if (Game.IsWon || Game.IsLost) GameResult(Game.IsWon);
        else if (Game.IsDealt) Deal();
        else ShowTurnButton();
    }

    void ReadCard(YulunNewsInfo card)
    {
        var city = CityOf(card);
        Select(city);
        city.ChangePointVal(card.Result, card.Calms, SecondsPerCard * 0.9f);
        CardRead?.Invoke(card);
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
    public void Select(YulunMap city)
    {
        foreach (var map in maps) map.choiced = map == city;
        yulunDataDialog.SetData(city);
    }

    void SelectByClick(YulunMap city)
    {
        isSkipping = gameRunning;
        if (gameRunning || city.choiced) return;
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.CityAnswered);
        Select(city);
    }

    void IClick.Click(PointerEvent e) => isSkipping = gameRunning;

    /// <summary>For whoever tries the game out: 0 loses, and 1 wins.</summary>
    bool IKey.Takes(Key key) => key is Key.Space or Key.Enter ? gameRunning && !IsExplaining : gameManager.isbug && key is Key.D0 or Key.D1;

    void IKey.KeyDown(Key key)
    {
        if (key is Key.Space or Key.Enter) isSkipping = true; else GameResult(key == Key.D1);
    }
}
