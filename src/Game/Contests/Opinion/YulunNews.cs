using Data;

namespace Game;

/// <summary>Where a card has been put.</summary>
public enum YulunBox { None = 0, Spread = 1, Hush = -1 }

/// <summary>A card of this turn.</summary>
sealed class YulunNewsInfo(DATA43 news, YulunNews source)
{
    public DATA43 News => news;
    public YulunNews Source => source;

    /// <summary>Paid posters that work for it.</summary>
    public int Posters { get; set; }

    public YulunBox Box { get; set; }

    /// <summary>How many in its city are calm, and how many upset, when they have read it.</summary>
    public (float Calm, float Upset) Result { get; set; }

    /// <summary>Whether it calms its city where it lies.</summary>
    public bool Calms => YulunNews.EffectOf(news, Box).Kind != "0";

    /// <summary>It has been hushed before, and can't be stopped now: it upsets its city wherever it lies.</summary>
    public bool HasNoRightBox => YulunNews.EffectOf(news, YulunBox.Spread).Kind == "0" && YulunNews.EffectOf(news, YulunBox.Hush).Kind == "0";

    /// <summary>The group that it wakes where it lies, or -1.</summary>
    public int WokenGroup => Box != YulunBox.None && news.chufa == (int)Box ? Group : -1;

    /// <summary>The group that it can wake, or -1.</summary>
    public int Group => news.penzitype is >= 0 and < YulunGame.GroupCount ? news.penzitype : -1;
}

/// <summary>Somebody whose news come to the table.</summary>
abstract class YulunNews
{
    /// <summary>Before each turn.</summary>
    public virtual void BeginTurn() { }

    /// <summary>The news for this turn, if there is any.</summary>
    /// <param name="percent">How calm the country is.</param>
    public abstract DATA43? Draw(float percent, Random random);

    /// <summary>Its card of that number.</summary>
    public abstract DATA43? Find(string id);

    /// <summary>What it knows between two turns, by the numbers of its cards.</summary>
    public abstract string[] Memory { get; set; }

    public virtual void OnPlaced(YulunBox box) { }
    public virtual void OnTakenBack() { }

    /// <summary>What a box does with a card: the one that follows, and "0" when it upsets.</summary>
    public static (string Next, string Kind) EffectOf(DATA43 news, YulunBox box) => (box == YulunBox.Hush ? news.down : news.up).Split(';') is [var next, var kind] ? (next, kind) : ("0", "0");
}

/// <summary>Tells its news one after the other, the bolder the calmer the country is.</summary>
sealed class StoryNews(IReadOnlyDictionary<string, DATA43> news) : YulunNews
{
    readonly HashSet<string> drawn = [];
    string next = news.FirstOrDefault(one => one.Value.newslv == 1).Key ?? "", previous = "";

    public override DATA43? Draw(float percent, Random random)
    {
        var (tier, chance) = percent switch { >= 50 => (6, 100), >= 40 => (5, 100), >= 30 => (4, 80), >= 20 => (3, 80), >= 10 => (2, 50), >= 0 => (1, 50), _ => (0, 0) };
        if (!news.TryGetValue(next, out var card) || card.newslv > tier || random.Next(100) > chance || !drawn.Add(next)) return null;
        return card;
    }

    public override DATA43? Find(string id) => news.GetValueOrDefault(id);

    public override void OnPlaced(YulunBox box)
    {
        var (here, there) = (EffectOf(news[next], box).Next, EffectOf(news[next], box == YulunBox.Hush ? YulunBox.Spread : YulunBox.Hush).Next);
        (previous, next) = (next, here == "0" || drawn.Contains(here) ? there : here);
    }

    public override void OnTakenBack() => next = previous;

    /// <summary>First the card that comes next.</summary>
    public override string[] Memory
    {
        get => [next, .. drawn];
        set
        {
            next = value.FirstOrDefault() ?? "";
            drawn.Clear();
            drawn.UnionWith(value.Skip(1));
        }
    }
}

/// <summary>Has something from everywhere, and when little is left, begins again.</summary>
sealed class EverydayNews(IEnumerable<DATA43> news) : YulunNews
{
    const int RefillCount = 5;

    readonly List<DATA43> undrawn = [.. news], drawn = [];

    public override void BeginTurn()
    {
        if (undrawn.Count > RefillCount) return;
        undrawn.AddRange(drawn);
        drawn.Clear();
    }

    public override DATA43? Draw(float percent, Random random)
    {
        if (undrawn.Count == 0) return null;
        var i = 0;
        while (random.Next(10) >= 5) i = (i + 1) % undrawn.Count;
        var card = undrawn[i];
        undrawn.RemoveAt(i);
        drawn.Add(card);
        return card;
    }

    public override DATA43? Find(string id) => undrawn.Concat(drawn).FirstOrDefault(card => card.ID.ToString() == id);

    /// <summary>What is left.</summary>
    public override string[] Memory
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
