using Data;
using Engine;

namespace Game;

/// <summary>
/// The board of the opinion game: a map with nine cities, and panels around it. The rules are in
/// <see cref="YulunGame"/>. The player sorts the cards of a turn on
/// <see cref="yulunNewsControlBox"/>, then watches the turn for <see cref="changeTime"/> seconds.
/// </summary>
sealed partial class YulunDialog : Component, IClick, IKey
{
    /// <summary>Seconds that a turn takes on the screen.</summary>
    public const float changeTime = 15;

    const float FadeInSeconds = 0.9f;

    /// <summary>
    /// A click within this time after a new card is ignored: it was the second one of a double click on the card before.
    /// </summary>
    const float DoubleClickSeconds = 0.4f;

    public YulunGame Game { get; } = new(source => gameManager.dataManager.GetYulunNewsInfo(Chapter.Current.Code, $"{source:D}"), saved: playerdata.yulun);

    /// <summary>Called when the cards of a turn are on the table.</summary>
    public event Action? CardsDealt;

    /// <summary>Called when the turn starts; its cards are in <see cref="YulunGame.Cards"/>.</summary>
    public event Action? TurnStarted;

    /// <summary>Called when a city reads its card.</summary>
    public event Action<YulunNewsInfo>? CardRead;

    /// <summary>Called when all cards are read.</summary>
    public event Action? TurnEnded;

    /// <summary>Called when the player wants to start over from the first day.</summary>
    public event Action? RestartConfirmed;

    /// <summary>Seconds for each card of the turn, after all cards have flown into their cities.</summary>
    float SecondsPerCard => (changeTime - YulunNewsControlBox.FlightSeconds) / Game.Cards.Count;

    bool isSkipping;       // the player has asked for the next card

    /// <summary>True while something is explained. A running turn is paused meanwhile.</summary>
    internal bool IsExplaining { get; set; }

    /// <summary>True while a turn runs.</summary>
    public bool IsTurnRunning { get; private set; }

    /// <summary>The same as <see cref="IsTurnRunning"/>.</summary>
    public bool gameRunning => IsTurnRunning;

    /// <summary>True once the game is won or lost and its last turn has been shown.</summary>
    public bool IsOver { get; private set; }
    public bool IsWon { get; private set; }

    protected override void Started()
    {
        ShowState();
        groupsPanel.Show(Game.Strength);
        rankingPanel.ShowOrder(Game.Ranking.Headlines);
        Select(maps.First(map => map.City.Name == FirstCity));
        Run(Appear());
    }

    /// <summary>Shows the clock, the days left and the calm of the country, as they are between two turns.</summary>
    void ShowState()
    {
        clockPanel.ShowTime(Game.Time);
        clockPanel.LastDay(Game.DaysLeft, Game.TurnOfDay);
        rankingPanel.ShowCalm(Game.CalmPercent, Game.Ranking.PlaceOf(YulunRanking.Article));
    }

    /// <summary>
    /// Puts the cards of the next turn on the table, or those of a saved turn as the
    /// player left them. Does nothing while cards are on the table or a turn runs.
    /// </summary>
    public void Deal()
    {
        if (IsTurnRunning || IsOver || yulunNewsControlBox.Object.Active) return;
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.ControlButton);
        if (!Game.IsDealt) Game.DealCards();
        yulunNewsControlBox.Init();     // shows the cards
        dealButton.Object.Active = false;
        CardsDealt?.Invoke();
    }

    /// <summary>Starts the turn when all cards are sorted.</summary>
    public void RunTurn()
    {
        if (IsTurnRunning || IsOver || !yulunNewsControlBox.Object.Active || Game.TopCard is not null) return;
        gameManager.CancelDrag();      // a card that is being dragged goes back into its box
        IsTurnRunning = true;
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.TurnIsCounted);
        yulunNewsControlBox.Clear();        // the cards fly into their cities
        Run(PlayTurn());
    }

    /// <summary>
    /// Shows the turn: the cities read one card after the other while the clock advances and the
    /// headlines move. A click skips to the next card, and after the last one to the end of the turn.
    /// </summary>
    Routine PlayTurn()
    {
        var startTime = Game.Time;
        var moves = Game.RunTurn();
        int readCount = 0, movedCount = 0;
        var lastReadAt = 0.0;
        // After the last card: the end of the turn.
        float TimeOfNextCard() => YulunNewsControlBox.FlightSeconds + readCount * SecondsPerCard;
        // The last headline arrives before the turn ends.
        float TimeOfNextMove() => (movedCount + 1) * (changeTime - 0.6f) / moves.Count;
        TurnStarted?.Invoke();
        groupsPanel.AddVal(Game.Strength);     // shows the new strengths
        for (var passed = 0f; passed < changeTime; passed += Clock.Delta)
        {
            while (IsExplaining)
            {
                yield return null;
                isSkipping = false;     // the press belonged to the explanation
            }

            if (isSkipping && CanSkip()) passed = TimeOfNextCard();
            isSkipping = false;
            ReadDueCard(passed);
            MoveDueHeadlines(passed);
            var share = MathF.Min(1, passed / changeTime);
            clockPanel.ShowTime(startTime + (long)((Game.Time - startTime) * share));
            yield return null;
        }
        EndTurn();

        bool CanSkip()
        {
            var areCardsFlying = readCount == 0;        // into their cities
            // Its first click has just skipped to this card.
            var isDoubleClick = Clock.Now - lastReadAt <= DoubleClickSeconds;
            return !areCardsFlying && !isDoubleClick;
        }

        void ReadDueCard(float passed)
        {
            if (readCount == Game.Cards.Count || passed < TimeOfNextCard()) return;
            ReadCard(Game.Cards[readCount]);
            readCount++;
            lastReadAt = Clock.Now;
        }

        void MoveDueHeadlines(float passed)
        {
            while (movedCount < moves.Count && passed >= TimeOfNextMove())
            {
                rankingPanel.ChangePos(moves[movedCount].Headline, moves[movedCount].Order);
                movedCount++;
            }
        }
    }

    void EndTurn()
    {
        TurnEnded?.Invoke();
        ShowState();
        var isVorlaFirst = Game.Ranking.PlaceOf(YulunRanking.Vorla) == 0;
        if (isVorlaFirst) gameManager.UnlockAchievements(AchievementName.TwoPeopleAndACat);
        IsTurnRunning = false;
        ContinueGame();
    }

    /// <summary>
    /// Ends the game if it is won or lost, also when the player had quit during the last turn. Otherwise offers the next cards.
    /// </summary>
    void ContinueGame()
    {
        if (Game.IsWon || Game.IsLost) GameResult(isWon: Game.IsWon);
        else if (Game.IsDealt) Deal();
        else ShowDealButton();
    }

    void ReadCard(YulunNewsInfo card)
    {
        var city = CityOf(card);
        Select(city);
        city.ChangePointVal(card.Result, card.Calms, time: SecondsPerCard * 0.9f);      // animates the moods of its people
        CardRead?.Invoke(card);
    }

    /// <summary>Ends the game. A second call has no effect.</summary>
    void GameResult(bool isWon)
    {
        if (IsOver) return;
        IsOver = true;
        IsWon = isWon;
        StopRoutines();
    }

    public YulunMap CityOf(YulunNewsInfo card) => maps.First(map => map.City.Name == card.News.city);

    /// <summary>Selects a city and shows its data.</summary>
    public void Select(YulunMap city)
    {
        foreach (var map in maps) map.choiced = map == city;
        dataPanel.SetData(city);
    }

    void SelectByClick(YulunMap city)
    {
        if (IsTurnRunning)
        {
            isSkipping = true;      // to the next card, like a click anywhere else
            return;
        }
        if (city.choiced) return;
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.CityAnswered);
        Select(city);
    }

    void IClick.Click(PointerEvent e) => isSkipping = IsTurnRunning;

    /// <summary>Space and return skip to the next card. In the debug mode, 0 loses the game and 1 wins it.</summary>
    bool IKey.Takes(Key key)
    {
        if (key is Key.Space or Key.Enter) return IsTurnRunning && !IsExplaining;
        return gameManager.IsTestMode && key is Key.D0 or Key.D1;
    }

    void IKey.KeyDown(Key key)
    {
        if (key is Key.Space or Key.Enter) isSkipping = true; else GameResult(isWon: key == Key.D1);
    }
}
