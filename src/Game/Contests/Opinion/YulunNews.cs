namespace Game;

/// <summary>The boxes into which cards are sorted. None means that the card is in the stack.</summary>
public enum YulunBox { None = 0, Spread = 1, Hush = -1 }

/// <summary>A card of the current turn, and where the player has put it.</summary>
sealed class YulunNewsInfo(NewsCardRow news, YulunNews source)
{
    public NewsCardRow News => news;
    public YulunNews Source => source;
    public int Posters { get; set; }
    public YulunBox Box { get; set; }

    /// <summary>How many people of the city are calm and how many are upset after reading the card.</summary>
    public (float Calm, float Upset) Result { get; set; }

    /// <summary>True if the card calms its city from the box in which it is.</summary>
    public bool Calms => !YulunNews.Upsets(news, Box);

    /// <summary>True if the card upsets its city from either box, as news do that come back after they were hushed.</summary>
    public bool UpsetsInBothBoxes => YulunNews.Upsets(news, YulunBox.Spread) && YulunNews.Upsets(news, YulunBox.Hush);

    /// <summary>The troll group that grows stronger because of the box in which the card is, or -1.</summary>
    public int WokenGroup => Box != YulunBox.None && Box == WakingBox ? Group : -1;

    /// <summary>The box in which the card makes its troll group stronger.</summary>
    public YulunBox WakingBox => (YulunBox)news.chufa;

    /// <summary>The troll group that can grow stronger through this card, or -1.</summary>
    public int Group => news.penzitype is >= 0 and < YulunGame.GroupCount ? news.penzitype : -1;
}

/// <summary>A source that provides cards for the turns.</summary>
abstract class YulunNews
{
    /// <summary>Called before the cards of each turn are drawn.</summary>
    public virtual void BeginTurn() { }

    /// <summary>Draws a card for this turn; null if the source has none.</summary>
    public abstract NewsCardRow? Draw(float calmPercent, Random random);

    /// <summary>Returns the source's card with this ID, or null.</summary>
    public abstract NewsCardRow? Find(string id);

    /// <summary>The state of the source as it is saved: IDs of cards.</summary>
    public abstract string[] State { get; set; }

    /// <summary>Called when a card of this source is put into a box, which can decide how its story goes on.</summary>
    public virtual void ContinueStory(YulunBox box) { }

    /// <summary>Called when the card is taken out of the box again.</summary>
    public virtual void RewindStory() { }

    protected const string NoCard = "0";
    const string Upsetting = "0";

    public static bool Upsets(NewsCardRow news, YulunBox box) => EffectOf(news, box).Kind == Upsetting;

    /// <summary>What a box does with a card: ID of the next card, and "0" as the kind if the card upsets its city.</summary>
    public static (string Next, string Kind) EffectOf(NewsCardRow news, YulunBox box)
    {
        // First the next card, then the kind: "4300012;1" leads to card 4300012. Without a next card it is "0;1".
        var effect = box == YulunBox.Hush ? news.down : news.up;
        var parts = effect.Split(';');
        return parts.Length == 2 ? (parts[0], parts[1]) : (NoCard, Upsetting);
    }
}

/// <summary>News that tell a story, one card after the other. Later cards need a calmer country.</summary>
sealed class StoryNews(IReadOnlyDictionary<string, NewsCardRow> news) : YulunNews
{
    readonly HashSet<string> drawn = [];

    /// <summary>ID of the card to draw next. It stays the current one until the card is placed.</summary>
    string current = news.FirstOrDefault(one => one.Value.newslv == 1).Key ?? "";

    string previous = "";

    /// <summary>Draws the next card of the story, if the country is calm enough. <see cref="ContinueStory"/> moves on.</summary>
    public override NewsCardRow? Draw(float calmPercent, Random random)
    {
        // The highest level of cards that can be drawn, and the chance to draw one in this turn, in percent.
        var (maxLevel, chance) = calmPercent switch
        {
            >= 50 => (6, 100),
            >= 40 => (5, 100),
            >= 30 => (4, 80),
            >= 20 => (3, 80),
            >= 10 => (2, 50),
            _ => (1, 50),
        };
        if (!news.TryGetValue(current, out var card) || card.newslv > maxLevel) return null;
        var isDue = random.Next(100) <= chance;     // "<=" belongs to the rules: 80 stands for 81 cases in 100
        if (!isDue) return null;        // perhaps in another turn
        var isNew = drawn.Add(current);
        return isNew ? card : null;     // each card comes only once
    }

    public override NewsCardRow? Find(string id) => news.GetValueOrDefault(id);

    public override void ContinueStory(YulunBox box)
    {
        var otherBox = box == YulunBox.Hush ? YulunBox.Spread : YulunBox.Hush;
        var following = EffectOf(news[current], box).Next;
        var alternative = EffectOf(news[current], otherBox).Next;
        previous = current;
        // A story that would end, or repeat a card, goes on as if the card were in the other box.
        var isDeadEnd = following == NoCard || drawn.Contains(following);
        current = isDeadEnd ? alternative : following;
    }

    public override void RewindStory() => current = previous;

    /// <summary>The current card, followed by those that have been drawn.</summary>
    public override string[] State
    {
        get => [current, .. drawn];
        set
        {
            current = value.FirstOrDefault() ?? "";
            drawn.Clear();
            drawn.UnionWith(value.Skip(1));
        }
    }
}

/// <summary>Everyday news from all cities, drawn at random. When few are left, the drawn ones are used again.</summary>
sealed class EverydayNews(IEnumerable<NewsCardRow> news) : YulunNews
{
    const int RefillCount = 5;

    readonly List<NewsCardRow> undrawn = [.. news];
    readonly List<NewsCardRow> drawn = [];

    public override void BeginTurn()
    {
        if (undrawn.Count > RefillCount) return;
        undrawn.AddRange(drawn);
        drawn.Clear();
    }

    public override NewsCardRow? Draw(float calmPercent, Random random)
    {
        if (undrawn.Count == 0) return null;
        // Each card in turn has a chance of one half, so the first ones are drawn soonest.
        var i = 0;
        while (random.Next(10) >= 5) i = (i + 1) % undrawn.Count;
        var card = undrawn[i];
        undrawn.RemoveAt(i);
        drawn.Add(card);
        return card;
    }

    public override NewsCardRow? Find(string id) => undrawn.Concat(drawn).FirstOrDefault(card => card.ID.ToString() == id);

    /// <summary>The cards that haven't been drawn.</summary>
    public override string[] State
    {
        get => [.. undrawn.Select(card => card.ID.ToString())];
        set
        {
            var all = undrawn.Concat(drawn).ToDictionary(card => card.ID.ToString());
            undrawn.Clear();
            undrawn.AddRange(value.Distinct().Where(all.ContainsKey).Select(id => all[id]));
            drawn.Clear();
            drawn.AddRange(all.Values.Except(undrawn));
        }
    }
}
