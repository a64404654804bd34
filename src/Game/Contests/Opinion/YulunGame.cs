using Data;

namespace Game;

/// <summary>The opinion game between two turns, and the cards that lie on the table, as it is saved.</summary>
public sealed class YulunState
{
    public long time;
    public float[] calm = [], upset = [];                       // people of each city
    public int[] strength = [], headlines = [], wrong = [];
    public string[][] news = [];                                // what each source remembers
    public string[] dealt = [];                                 // the cards on the table, as they were drawn
    public int[][] sorted = [];                                 // which of them, in which box, with how many posters: first those in a box, then those that wait
}

/// <summary>
/// The opinion game without its board: nine cities, four sources of news, six groups of trolls and one list of headlines.
/// A turn: <see cref="Draw"/> deals the cards, <see cref="Place"/> puts the top one into a box, <see cref="Run"/> lets the country read them.
/// </summary>
sealed class YulunGame
{
    public const int Groups = 6, Strongest = 5, Days = 7, AllPosters = 10;
    const int Cards = 5, Draws = 101, Turn = 8 * 3600, Day = 24 * 3600;

    readonly Random luck;
    readonly YulunNews[] sources;
    readonly YulunNews vorla;
    readonly List<YulunNewsInfo> cards = [], hand = [], placed = [];
    string[][]? drawn;      // what the sources remember of the cards on the table, before any was placed

    /// <param name="newsOf">The cards of a source, by their numbers.</param>
    /// <param name="saved">Where it goes on; else it begins on the first day.</param>
    public YulunGame(Func<NewsSource, IReadOnlyDictionary<string, DATA43>> newsOf, Random? luck = null, YulunState? saved = null)
    {
        this.luck = luck ?? new();
        sources = [new YulunStory(newsOf(NewsSource.Vorla)), new YulunStory(newsOf(NewsSource.Cities)), new YulunStory(newsOf(NewsSource.PublicCalm)), new YulunEveryday(newsOf(NewsSource.Everyday).Values)];
        vorla = sources[0];
        if (saved is not null && Fits(saved)) State = saved;
    }

    public IReadOnlyList<YulunCity> Cities { get; } =
    [
        new("driord", 1_000_000, 0.13f, 0.43f, 5), new("phax", 700_000, 0.10f, 0.49f, 1), new("dreg", 1_200_000, 0.10f, 0.50f),
        new("tawilah", 400_000, 0.16f, 0.39f, 3), new("sultiarm", 900_000, 0.13f, 0.42f), new("aridru", 700_000, 0.15f, 0.40f, 4),
        new("gauti", 1_200_000, 0.14f, 0.42f, 0), new("glalos", 1_900_000, 0.10f, 0.49f), new("uyagh", 1_000_000, 0.12f, 0.45f, 2),
    ];

    public YulunRanking Ranking { get; } = new();

    /// <summary>How strong each group is.</summary>
    public int[] Strength { get; } = new int[Groups];

    /// <summary>The cards of this turn, in the order in which they were drawn; the last one lies on top.</summary>
    public IReadOnlyList<YulunNewsInfo> News => cards;

    /// <summary>Those that wait to be placed, the next one last.</summary>
    public IReadOnlyList<YulunNewsInfo> Hand => hand;
    public YulunNewsInfo? Top => hand.Count > 0 ? hand[^1] : null;

    /// <summary>Those that lie in a box, in the order in which they were put there.</summary>
    public IReadOnlyList<YulunNewsInfo> Placed => placed;

    /// <summary>The cards of a turn lie on the table, and it hasn't run yet.</summary>
    public bool IsDealt => drawn is not null;

    /// <summary>Posters that nobody has given work yet.</summary>
    public int Posters { get; private set; }

    /// <summary>Seconds since the first midnight, when it begins.</summary>
    public long Time { get; private set; }
    public int DaysLeft => (int)(Days - Time / Day);

    /// <summary>The turn of this day that comes next, from 1.</summary>
    public int TurnOfDay => (int)(Time % Day / Turn) + 1;

    /// <summary>How calm the country is.</summary>
    public float Percent => Cities.Sum(city => city.ZPerson) / Cities.Sum(city => city.AllPerson) * 100;

    public bool IsWon => Ranking.PlaceOf(YulunRanking.Article) == YulunRanking.Count - 1;
    public bool IsLost => !IsWon && DaysLeft <= 0;

    readonly OrderedDictionary<YulunBox, int> wrong = new() { [YulunBox.Spread] = 0, [YulunBox.Hush] = 0 };

    /// <summary>All of it, with the cards on the table.</summary>
    public YulunState State
    {
        get => new()
        {
            time = Time, calm = [.. Cities.Select(city => city.ZPerson)], upset = [.. Cities.Select(city => city.FPerson)],
            strength = [.. Strength], headlines = [.. Ranking.Headlines], wrong = [.. wrong.Values], news = drawn ?? Memory,
            dealt = IsDealt ? [.. cards.Select(card => card.News.ID.ToString())] : [],
            sorted = IsDealt ? [.. placed.Concat(hand).Select(card => new[] { cards.IndexOf(card), (int)card.Box, card.Posters })] : [],
        };
        private set
        {
            Time = value.time;
            foreach (var (i, city) in Cities.Index()) city.Feel(value.calm[i], value.upset[i]);
            value.strength.CopyTo(Strength, 0);
            Ranking.Take(value.headlines, Percent);
            (wrong[YulunBox.Spread], wrong[YulunBox.Hush]) = (value.wrong[0], value.wrong[1]);
            foreach (var (i, source) in sources.Index()) source.Memory = value.news[i];
            if (value.dealt.Length > 0) LayAgain(value);
        }
    }

    string[][] Memory => [.. sources.Select(source => source.Memory)];

    /// <summary>As they lay when the player left.</summary>
    void LayAgain(YulunState saved)
    {
        cards.AddRange(from id in saved.dealt let source = sources.First(source => source.Find(id) is not null) select new YulunNewsInfo(source.Find(id)!, source));
        Lay();
        foreach (var place in saved.sorted)
        {
            var card = cards[place[0]];
            (card.Box, card.Posters) = ((YulunBox)place[1], place[2]);
            Posters -= card.Posters;
            hand.Remove(card);
            (card.Box == YulunBox.None ? hand : placed).Add(card);
            if (card.Box != YulunBox.None) card.Source.Placed(card.Box);
        }
    }

    /// <summary>A damaged one begins anew.</summary>
    bool Fits(YulunState saved) =>
        saved.time is >= 0 and <= Days * Day && saved.calm.Length == Cities.Count && saved.upset.Length == Cities.Count && saved.wrong.Length == wrong.Count
        && saved.strength.Length == Groups && saved.strength.All(strength => strength is >= 0 and <= Strongest)
        && saved.headlines.Order().SequenceEqual(Ranking.Headlines.Order())
        && saved.news.Length == sources.Length && saved.news.All(memory => memory?.Contains(null) == false)
        && saved.dealt.All(id => id is not null && sources.Any(source => source.Find(id) is not null))
        && saved.sorted.All(card => card is [_, >= -1 and <= 1, >= 0]) && saved.sorted.Sum(card => card[2]) <= AllPosters
        && saved.sorted.Select(card => card[0]).Order().SequenceEqual(Enumerable.Range(0, saved.dealt.Length));

    /// <summary>What went wrong most, for whoever has lost: cards in the one box, in the other one, or posters that nobody sent.</summary>
    public string Lesson
    {
        get
        {
            var (box, cards) = wrong.MaxBy(side => side.Value);
            return cards * Turn > Time ? Mistaken(box, cards) : "^yulun_lesson_posters";
        }
    }

    /// <summary>The same of the last turn, or "" when no more than one card lay wrong.</summary>
    public string Mistake { get; private set; } = "";

    static string Mistaken(YulunBox box, int cards) => I18N.Say(box == YulunBox.Spread ? "^yulun_lesson_spread" : "^yulun_lesson_hush", $"{cards}");

    /// <summary>Deals the cards of a turn. Each of the first three sources is asked once; everyday news fill the rest.</summary>
    public void Draw()
    {
        cards.Clear();
        foreach (var source in sources) source.Begin();
        var percent = Percent;
        for (var i = 0; i < Draws && cards.Count < Cards; i++)
        {
            var source = sources[Math.Min(i, sources.Length - 1)];
            if (source.Draw(percent, luck) is { } news && cards.All(card => card.News != news)) cards.Add(new(news, source));
        }
        Lay();
    }

    void Lay()
    {
        placed.Clear();
        hand.Clear();
        hand.AddRange(cards);
        Posters = AllPosters;
        drawn = Memory;
    }

    /// <summary>Gives the top card another poster, or sends one home.</summary>
    public void Hire(int more)
    {
        if (Top is not { } top || Posters - more < 0 || top.Posters + more < 0) return;
        top.Posters += more;
        Posters -= more;
    }

    /// <summary>Puts the top card into a box.</summary>
    public void Place(YulunBox box)
    {
        var card = hand[^1];
        hand.RemoveAt(hand.Count - 1);
        card.Box = box;
        card.Source.Placed(box);
        placed.Add(card);
    }

    /// <summary>Only the last card of a box can be taken out of it.</summary>
    public bool IsLast(YulunNewsInfo card) => card == placed.FindLast(other => other.Box == card.Box);

    /// <summary>The last card of a box is the top one again. Its posters are free, and so are those of the card that it covers.</summary>
    public void TakeBack(YulunNewsInfo card)
    {
        SendHome(Top);
        SendHome(card);
        card.Box = YulunBox.None;
        card.Source.TakenBack();
        placed.Remove(card);
        hand.Add(card);
    }

    /// <summary>The last card of a box goes into the other one, with its posters.</summary>
    public void Move(YulunNewsInfo card, YulunBox box)
    {
        card.Source.TakenBack();
        card.Source.Placed(box);
        card.Box = box;
        placed.Remove(card);
        placed.Add(card);
    }

    void SendHome(YulunNewsInfo? card)
    {
        if (card is null) return;
        Posters += card.Posters;
        card.Posters = 0;
    }

    /// <summary>Eight hours pass: groups wake, the cities read their cards, and the list changes.</summary>
    /// <returns>What changes in the list, see <see cref="YulunRanking.Move"/>.</returns>
    public IReadOnlyList<(int Headline, int[] Order)> Run()
    {
        foreach (var card in cards) if (card.Wakes is >= 0 and var group) Strength[group] = Math.Min(Strength[group] + 1, Strongest);
        var before = wrong.Values.ToArray();
        foreach (var card in cards)
        {
            var city = Cities.First(city => city.Name == card.News.city);
            city.Read(card.Calms, card.Posters, city.PenziList.Sum(group => Strength[group]), luck.Next(1, 11));
            if (!card.Calms && !card.IsBack) wrong[card.Box]++;
            card.Result = (city.ZPerson, city.FPerson);
        }
        var (box, more) = wrong.Select((side, i) => (side.Key, side.Value - before[i])).MaxBy(side => side.Item2);
        Mistake = more > 1 ? Mistaken(box, more) : "";
        Time += Turn;
        drawn = null;
        return [.. Ranking.Move(Percent, cards.Any(card => card.Source == vorla && card.Calms))];
    }
}
