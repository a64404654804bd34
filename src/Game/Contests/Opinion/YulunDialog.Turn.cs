namespace Game;

// A turn: the cities read one card after the other while the clock advances and the headlines move.
partial class YulunDialog
{
    /// <summary>Seconds that a turn takes on the screen.</summary>
    public const float SecondsPerTurn = 15;

    /// <summary>The last headline begins to move this long before the turn ends, so that it arrives in time.</summary>
    const float LastMoveSeconds = 0.6f;

    /// <summary>Clicks within this time after a new card are ignored: they belong to a double click on the one before.</summary>
    const float DoubleClickSeconds = 0.4f;

    int readCount;          // cards that were read in this turn
    double lastReadAt;
    bool isSkipping;        // the player has asked for the next card

    /// <summary>The moves of the headlines in this turn, and how many have begun.</summary>
    IReadOnlyList<(int Headline, int[] Order)> moves = [];
    int movedCount;

    /// <summary>Called when the turn starts; its cards are in <see cref="YulunGame.Cards"/>.</summary>
    public event Action? TurnStarted;

    public event Action<YulunNewsInfo>? CardRead;

    /// <summary>Called when all cards are read.</summary>
    public event Action? TurnEnded;

    public bool IsTurnRunning { get; private set; }

    /// <summary>Seconds for each card of the turn, after all cards have flown into their cities.</summary>
    float SecondsPerCard => (SecondsPerTurn - YulunNewsControlBox.FlightSeconds) / Game.Cards.Count;

    /// <summary>Seconds from the start of the turn until the next card is read or, after the last one, the turn ends.</summary>
    float TimeOfNextCard => YulunNewsControlBox.FlightSeconds + readCount * SecondsPerCard;

    /// <summary>Seconds from the start of the turn until the next headline moves. The moves come at equal intervals.</summary>
    float TimeOfNextMove => (movedCount + 1) * (SecondsPerTurn - LastMoveSeconds) / moves.Count;

    /// <summary>Starts the turn when all cards are sorted.</summary>
    public void RunTurn()
    {
        var areCardsSorted = CardTable.Object.Active && Game.TopCard is null;
        if (IsTurnRunning || IsOver || !areCardsSorted) return;
        gameManager.CancelDrag();      // a card that is being dragged goes back into its box
        IsTurnRunning = true;
        PublicCalm.PlayOnly(Sounds.TurnIsCounted);
        CardTable.SendCards();        // into their cities
        Run(PlayTurn());
    }

    /// <summary>Shows the turn. A click skips to the next card, and after the last one to the end of the turn.</summary>
    Routine PlayTurn()
    {
        var startTime = Game.Time;
        moves = Game.RunTurn();
        readCount = 0;
        movedCount = 0;
        TurnStarted?.Invoke();
        groupsPanel.ShowChange(Game.Strength);
        for (var passed = 0f; passed < SecondsPerTurn; passed += Clock.Delta)
        {
            yield return WaitForExplanation();
            if (isSkipping && CanSkip) passed = TimeOfNextCard;     // so that the next card is due now
            isSkipping = false;
            ReadDueCard(passed);
            MoveDueHeadlines(passed);
            // The clock of the game runs through the eight hours of the turn meanwhile.
            var share = MathF.Min(1, passed / SecondsPerTurn);
            var passedInGame = (long)((Game.Time - startTime) * share);
            clockPanel.ShowTime(startTime + passedInGame);
            yield return null;
        }
        EndTurn();
    }

    Routine WaitForExplanation()
    {
        while (IsExplaining)
        {
            yield return null;
            isSkipping = false;     // the press belonged to the explanation
        }
    }

    bool CanSkip
    {
        get
        {
            var areCardsFlying = readCount == 0;        // into their cities
            // The first click of a double click has just skipped to this card.
            var isDoubleClick = Clock.Now - lastReadAt <= DoubleClickSeconds;
            return !areCardsFlying && !isDoubleClick;
        }
    }

    /// <param name="passed">Seconds since the start of the turn.</param>
    void ReadDueCard(float passed)
    {
        if (readCount == Game.Cards.Count || passed < TimeOfNextCard) return;
        var card = Game.Cards[readCount];
        var city = CityOf(card);
        Select(city);
        city.AnimateMoods(card.Result, card.Calms, time: SecondsPerCard * 0.9f);
        CardRead?.Invoke(card);
        readCount++;
        lastReadAt = Clock.Now;
    }

    /// <param name="passed">Seconds since the start of the turn.</param>
    void MoveDueHeadlines(float passed)
    {
        while (movedCount < moves.Count && passed >= TimeOfNextMove)
        {
            var (headline, order) = moves[movedCount];
            rankingPanel.MoveHeadline(headline, order);
            movedCount++;
        }
    }

    void EndTurn()
    {
        TurnEnded?.Invoke();
        ShowState();
        var isVorlaFirst = Game.Ranking.PlaceOf(YulunRanking.VorlaHeadline) == 0;
        if (isVorlaFirst) gameManager.UnlockAchievements(AchievementName.TwoPeopleAndACat);
        IsTurnRunning = false;
        ContinueGame();
    }

    // Old names.
    internal YulunNewsControlBox yulunNewsControlBox => CardTable;
    public bool gameRunning => IsTurnRunning;
    public const float changeTime = SecondsPerTurn;
}
