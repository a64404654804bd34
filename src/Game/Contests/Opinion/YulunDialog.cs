namespace Game;

/// <summary>
/// The board of the opinion game: a map with nine cities, and panels around it. The rules are in
/// <see cref="YulunGame"/>. The player sorts the cards of a turn on
/// <see cref="CardTable"/>, then watches the turn for <see cref="SecondsPerTurn"/> seconds.
/// </summary>
sealed partial class YulunDialog : Component, IClick, IKey
{
    const string FirstCity = "glalos";

    public YulunGame Game { get; } = new(GetCards, saved: playerdata.yulun);

    static Dictionary<string, NewsCardRow> GetCards(NewsSource source) =>
        gameManager.dataManager.GetYulunNewsInfo(Chapter.Current.Code, $"{source:D}");

    public event Action? CardsDealt;

    /// <summary>Called when the player wants to start over from the first day.</summary>
    public event Action? RestartConfirmed;

    /// <summary>True while something is explained. A running turn is paused meanwhile.</summary>
    internal bool IsExplaining { get; set; }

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
        clockPanel.ShowDaysLeft(Game.DaysLeft, Game.TurnOfDay);
        rankingPanel.ShowCalm(Game.CalmPercent, Game.Ranking.PlaceOf(YulunRanking.ArticleHeadline));
    }

    /// <summary>Ends the game if it is won or lost. Otherwise offers the next cards.</summary>
    void ContinueGame()
    {
        if (Game.IsWon || Game.IsLost) EndGame(isWon: Game.IsWon);
        else if (Game.IsDealt) Deal();
        else ShowDealButton();
    }

    /// <summary>Puts the next cards on the table, or those of a saved turn. Does nothing while cards are there.</summary>
    public void Deal()
    {
        if (IsTurnRunning || IsOver || CardTable.Object.Active) return;
        PublicCalm.PlayOnly(Sounds.ControlButton);
        if (!Game.IsDealt) Game.DealCards();
        CardTable.ShowCards();
        dealButton.Object.Active = false;
        CardsDealt?.Invoke();
    }

    /// <summary>Ends the game. A second call has no effect.</summary>
    void EndGame(bool isWon)
    {
        if (IsOver) return;
        IsOver = true;
        IsWon = isWon;
        StopRoutines();
    }

    // --- cities ------------------------------------------------------------------------------------------------

    public YulunMap CityOf(YulunNewsInfo card) => maps.First(map => map.City.Name == card.News.city);

    /// <summary>Selects a city and shows its data.</summary>
    public void Select(YulunMap city)
    {
        foreach (var map in maps) map.IsSelected = map == city;
        dataPanel.ShowCity(city);
    }

    void SelectByClick(YulunMap city)
    {
        if (IsTurnRunning)
        {
            isSkipping = true;      // to the next card, like a click anywhere else
            return;
        }
        if (city.IsSelected) return;
        PublicCalm.PlayOnly(Sounds.CityAnswered);
        Select(city);
    }

    // --- input -------------------------------------------------------------------------------------------------

    void IClick.Click(PointerEvent e) => isSkipping = IsTurnRunning;

    /// <summary>Space and return skip to the next card. In the debug mode, 0 loses the game and 1 wins it.</summary>
    bool IKey.Takes(Key key)
    {
        if (key is Key.Space or Key.Enter) return IsTurnRunning && !IsExplaining;
        return gameManager.IsTestMode && key is Key.D0 or Key.D1;
    }

    void IKey.KeyDown(Key key)
    {
        if (key is Key.Space or Key.Enter) isSkipping = true;
        else EndGame(isWon: key == Key.D1);
    }
}
