namespace Game;

/// <summary>A saved opinion game: the state before the current turn, and the cards on the table.</summary>
public sealed class YulunState
{
    public long time;
    public float[] calm = [], upset = [];                       // people of each city
    public int[] strength = [];                                 // of each troll group
    public int[] headlines = [];                                // their numbers, from the first place on
    public int[] wrong = [];                                    // cards wrongly spread so far, and cards wrongly hushed
    public string[][] news = [];                                // state of each news source
    // IDs of the cards on the table, in the order in which they were drawn.
    public string[] dealt = [];
    // Index of a card in dealt, its box, and its posters: first the cards in boxes, then those in the stack.
    public int[][] sorted = [];
}

/// <summary>
/// The rules of the opinion game, without its board: nine cities, four news sources, six troll groups
/// and a ranking of headlines. In each turn, <see cref="DealCards"/> deals the cards,
/// <see cref="Place"/> puts the top one into a box, and <see cref="RunTurn"/> lets the cities read them.
/// </summary>
sealed class YulunGame
{
    public const int GroupCount = 6, MaxStrength = 5, TotalDays = 7, TotalPosters = 10, CardsPerTurn = 5;
    const int MaxDraws = 101, TurnSeconds = 8 * 3600, DaySeconds = 24 * 3600;

    readonly Random random;
    readonly YulunNews[] sources;
    readonly YulunNews vorlaNews;
    readonly List<YulunNewsInfo> cards = [], unplaced = [], placed = [];

    /// <summary>State of the news sources after the cards were drawn and before any was placed; null between two turns.</summary>
    string[][]? storiesAtDeal;

    /// <summary>How many cards the player has put into each box although they belong into the other.</summary>
    readonly OrderedDictionary<YulunBox, int> mistakes = new() { [YulunBox.Spread] = 0, [YulunBox.Hush] = 0 };

    /// <param name="getCards">Returns the cards of a news source by their IDs.</param>
    /// <param name="saved">The game to resume; null or a damaged one starts a new game.</param>
    public YulunGame(
        Func<NewsSource, IReadOnlyDictionary<string, NewsCardRow>> getCards, Random? random = null, YulunState? saved = null)
    {
        this.random = random ?? RandomSource.Shared;
        sources =
        [
            new StoryNews(getCards(NewsSource.Vorla)),
            new StoryNews(getCards(NewsSource.Cities)),
            new StoryNews(getCards(NewsSource.PublicCalm)),
            new EverydayNews(getCards(NewsSource.Everyday).Values),
        ];
        vorlaNews = sources[0];
        if (saved is not null && IsValid(saved)) State = saved;
    }

    public IReadOnlyList<YulunCity> Cities { get; } =
    [
        new("driord", 1_000_000, calm: 0.13f, upset: 0.43f, groups: 5),
        new("phax", 700_000, calm: 0.10f, upset: 0.49f, groups: 1),
        new("dreg", 1_200_000, calm: 0.10f, upset: 0.50f),
        new("tawilah", 400_000, calm: 0.16f, upset: 0.39f, groups: 3),
        new("sultiarm", 900_000, calm: 0.13f, upset: 0.42f),
        new("aridru", 700_000, calm: 0.15f, upset: 0.40f, groups: 4),
        new("gauti", 1_200_000, calm: 0.14f, upset: 0.42f, groups: 0),
        new("glalos", 1_900_000, calm: 0.10f, upset: 0.49f),
        new("uyagh", 1_000_000, calm: 0.12f, upset: 0.45f, groups: 2),
    ];

    public YulunRanking Ranking { get; } = new();
    public int[] Strength { get; } = new int[GroupCount];

    /// <summary>The cards of this turn in the order in which they were drawn. The last one is on top of the stack.</summary>
    public IReadOnlyList<YulunNewsInfo> Cards => cards;

    /// <summary>The cards in the stack, which have to be placed yet. The last one is on top.</summary>
    public IReadOnlyList<YulunNewsInfo> Unplaced => unplaced;
    public YulunNewsInfo? TopCard => unplaced.Count > 0 ? unplaced[^1] : null;

    /// <summary>The cards in the two boxes, in the order in which they were placed.</summary>
    public IReadOnlyList<YulunNewsInfo> Placed => placed;

    /// <summary>True while the cards of a turn are on the table.</summary>
    public bool IsDealt => storiesAtDeal is not null;

    /// <summary>Paid posters that support no card yet.</summary>
    public int FreePosters { get; private set; }

    /// <summary>Seconds in the game since the midnight at which it started.</summary>
    public long Time { get; private set; }
    public int DaysLeft => (int)(TotalDays - Time / DaySeconds);

    /// <summary>Which turn of the current day comes next, from 1.</summary>
    public int TurnOfDay => (int)(Time % DaySeconds / TurnSeconds) + 1;

    /// <summary>Calm people in the whole country, in percent.</summary>
    public float CalmPercent => Cities.Sum(city => city.CalmPeople) / Cities.Sum(city => city.AllPerson) * 100;

    public bool IsWon => Ranking.PlaceOf(YulunRanking.ArticleHeadline) == YulunRanking.Count - 1;
    public bool IsLost => !IsWon && DaysLeft <= 0;

    // --- saving ------------------------------------------------------------------------------------------------

    /// <summary>The game as it is saved.</summary>
    public YulunState State
    {
        get => new()
        {
            time = Time,
            calm = [.. Cities.Select(city => city.CalmPeople)],
            upset = [.. Cities.Select(city => city.UpsetPeople)],
            strength = [.. Strength],
            headlines = [.. Ranking.Headlines],
            wrong = [.. mistakes.Values],
            news = storiesAtDeal ?? Stories,
            dealt = IsDealt ? [.. cards.Select(card => card.News.ID.ToString())] : [],
            sorted = IsDealt ? [.. placed.Concat(unplaced).Select(SavePlacement)] : [],
        };
        private set
        {
            Time = value.time;
            foreach (var (i, city) in Cities.Index()) city.Restore(value.calm[i], value.upset[i]);
            value.strength.CopyTo(Strength, 0);
            Ranking.Restore(value.headlines, CalmPercent);
            mistakes[YulunBox.Spread] = value.wrong[0];
            mistakes[YulunBox.Hush] = value.wrong[1];
            foreach (var (i, source) in sources.Index()) source.State = value.news[i];
            if (value.dealt.Length > 0) RestoreCards(value);
        }
    }

    /// <summary>The state of each news source, such as how far its story has been told.</summary>
    string[][] Stories => [.. sources.Select(source => source.State)];

    /// <summary>Returns the place of a card as an entry of <see cref="YulunState.sorted"/>.</summary>
    int[] SavePlacement(YulunNewsInfo card) => [cards.IndexOf(card), (int)card.Box, card.Posters];
    static (int CardIndex, YulunBox Box, int Posters) ReadPlacement(int[] saved) => (saved[0], (YulunBox)saved[1], saved[2]);

    void RestoreCards(YulunState saved)
    {
        foreach (var id in saved.dealt)
        {
            var source = sources.First(source => source.Find(id) is not null);
            cards.Add(new(source.Find(id)!, source));
        }
        ResetTable(stack: []);      // gets its cards below, in the order in which they were saved
        foreach (var (index, box, posters) in saved.sorted.Select(ReadPlacement))
        {
            var card = cards[index];
            card.Box = box;
            card.Posters = posters;
            FreePosters -= posters;
            if (box == YulunBox.None)
            {
                unplaced.Add(card);
                continue;
            }
            placed.Add(card);
            card.Source.ContinueStory(box);     // the stories were saved as they were before any card was placed
        }
    }

    bool IsValid(YulunState saved)
    {
        var isTimeValid = saved.time is >= 0 and <= TotalDays * DaySeconds;
        var areMistakesValid = saved.wrong.Length == mistakes.Count;
        return isTimeValid && areMistakesValid && AreCitiesValid() && AreGroupsValid() && AreNewsValid() && AreCardsValid(saved);

        bool AreCitiesValid() => saved.calm.Length == Cities.Count && saved.upset.Length == Cities.Count;

        bool AreGroupsValid() =>
            saved.strength.Length == GroupCount && saved.strength.All(strength => strength is >= 0 and <= MaxStrength);

        bool AreNewsValid() => saved.headlines.Order().SequenceEqual(Ranking.Headlines.Order())
            && saved.news.Length == sources.Length && saved.news.All(memory => memory is not null && !memory.Contains(null));
    }

    /// <summary>True if each dealt card lies in a box or in the stack, and no more posters are hired than there are.</summary>
    bool AreCardsValid(YulunState saved)
    {
        if (!saved.dealt.All(IsKnownCard) || !saved.sorted.All(IsComplete)) return false;
        var placements = saved.sorted.Select(ReadPlacement).ToArray();
        var areValuesValid = placements.All(card => Enum.IsDefined(card.Box) && card.Posters is >= 0 and <= TotalPosters);
        if (!areValuesValid) return false;
        var hiredPosters = placements.Sum(card => card.Posters);
        var placedCards = placements.Select(card => card.CardIndex).Order();
        var dealtCards = Enumerable.Range(0, saved.dealt.Length);
        return hiredPosters <= TotalPosters && placedCards.SequenceEqual(dealtCards);

        bool IsKnownCard(string? id) => id is not null && sources.Any(source => source.Find(id) is not null);
        static bool IsComplete(int[]? placement) => placement?.Length == 3;       // the card's index, its box and its posters
    }

    // --- mistakes ----------------------------------------------------------------------------------------------

    /// <summary>Names the mistake that cost the player most: cards wrongly spread, wrongly hushed, or unused posters.</summary>
    public string WorstMistake
    {
        get
        {
            var (box, count) = mistakes.MaxBy(side => side.Value);
            var isMoreThanOnePerTurn = count * TurnSeconds > Time;      // there were Time / TurnSeconds turns
            return isMoreThanOnePerTurn ? DescribeMistake(box, count) : "^yulun_lesson_posters";
        }
    }

    /// <summary>Names the more frequent mistake of the last turn; "" if fewer than two cards were in that wrong box.</summary>
    public string LastTurnMistake { get; private set; } = "";

    static string DescribeMistake(YulunBox box, int count) =>
        I18N.Say(box == YulunBox.Spread ? "^yulun_lesson_spread" : "^yulun_lesson_hush", $"{count}");

    // --- a turn ------------------------------------------------------------------------------------------------

    /// <summary>Draws the cards of a turn: at most one from each of the first three sources, the rest everyday news.</summary>
    public void DealCards()
    {
        cards.Clear();
        foreach (var source in sources) source.BeginTurn();
        var percent = CalmPercent;
        for (var i = 0; i < MaxDraws && cards.Count < CardsPerTurn; i++)
        {
            var source = i < sources.Length ? sources[i] : sources[^1];     // the last one has the everyday news
            var news = source.Draw(percent, random);
            var isNew = cards.All(card => card.News != news);
            if (news is not null && isNew) cards.Add(new(news, source));
        }
        ResetTable(stack: cards);
    }

    /// <summary>Empties both boxes, frees all posters, and puts these cards into the stack.</summary>
    void ResetTable(IEnumerable<YulunNewsInfo> stack)
    {
        placed.Clear();
        unplaced.Clear();
        unplaced.AddRange(stack);
        FreePosters = TotalPosters;
        storiesAtDeal = Stories;        // saved in place of later ones, because a resumed game places the cards anew
    }

    /// <summary>Adds posters to the top card, or removes some if the number is negative.</summary>
    public void AddPosters(int change)
    {
        if (TopCard is not { } top) return;
        var isPossible = FreePosters - change >= 0 && top.Posters + change >= 0;
        if (!isPossible) return;
        top.Posters += change;
        FreePosters -= change;
    }

    public void PlaceTopCard(YulunBox box)
    {
        var card = unplaced[^1];
        unplaced.RemoveAt(unplaced.Count - 1);
        card.Box = box;
        card.Source.ContinueStory(box);
        placed.Add(card);
    }

    /// <summary>True if the card is the last one in its box: only that one can be taken out.</summary>
    public bool IsLastInBox(YulunNewsInfo card) => card == placed.FindLast(other => other.Box == card.Box);

    /// <summary>Moves the last card of a box back to the top of the stack. It and the card below it lose their posters.</summary>
    public void TakeBack(YulunNewsInfo card)
    {
        var coveredCard = TopCard;
        ReleasePosters(coveredCard);
        ReleasePosters(card);
        card.Box = YulunBox.None;
        card.Source.RewindStory();
        placed.Remove(card);
        unplaced.Add(card);
    }

    /// <summary>Moves the last card of a box into the other one. It keeps its posters.</summary>
    public void MoveTo(YulunNewsInfo card, YulunBox box)
    {
        card.Source.RewindStory();
        card.Source.ContinueStory(box);
        card.Box = box;
        // Now it is the last card that was placed.
        placed.Remove(card);
        placed.Add(card);
    }

    void ReleasePosters(YulunNewsInfo? card)
    {
        if (card is null) return;
        FreePosters += card.Posters;
        card.Posters = 0;
    }

    /// <summary>Advances the game by eight hours: troll groups grow, the cities read their cards, and headlines move.</summary>
    /// <returns>The moves of the headlines, see <see cref="YulunRanking.MoveHeadlines"/>.</returns>
    public IReadOnlyList<(int Headline, int[] Order)> RunTurn()
    {
        WakeGroups();       // first, because the new strengths already count in this turn
        foreach (var card in cards) ReadInCity(card);
        CountMistakes();
        Time += TurnSeconds;
        storiesAtDeal = null;       // the table is empty; the cards are kept until the next deal
        var isVorlaInNews = cards.Any(card => card.Source == vorlaNews && card.Calms);
        return Ranking.MoveHeadlines(CalmPercent, isVorlaInNews);
    }

    /// <summary>Makes troll groups stronger whose cards are in the box that has this effect.</summary>
    void WakeGroups()
    {
        var wokenGroups = cards.Select(card => card.WokenGroup).Where(group => group >= 0);     // -1 stands for none
        foreach (var group in wokenGroups) Strength[group] = Math.Min(Strength[group] + 1, MaxStrength);
    }

    void ReadInCity(YulunNewsInfo card)
    {
        var city = Cities.First(city => city.Name == card.News.city);
        var groupStrength = city.Groups.Sum(group => Strength[group]);
        city.ReadCard(card.Calms, card.Posters, groupStrength, groupLuck: random.Next(1, 11));
        card.Result = (city.CalmPeople, city.UpsetPeople);
    }

    /// <summary>Counts the wrongly sorted cards of this turn, and describes them in <see cref="LastTurnMistake"/>.</summary>
    void CountMistakes()
    {
        var worstBox = mistakes.Keys.MaxBy(MistakesIn);
        var count = MistakesIn(worstBox);
        var isWorthWarning = count > 1;
        LastTurnMistake = isWorthWarning ? DescribeMistake(worstBox, count) : "";
        foreach (var box in mistakes.Keys.ToArray()) mistakes[box] += MistakesIn(box);

        int MistakesIn(YulunBox box) => cards.Count(card => card.Box == box && IsMistake(card));
        // A card that upsets its city from either box can't be sorted right.
        static bool IsMistake(YulunNewsInfo card) => !card.Calms && !card.UpsetsInBothBoxes;
    }
}
