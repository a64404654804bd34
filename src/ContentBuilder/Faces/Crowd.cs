namespace ContentBuilder;

/// <summary>Generates the recipes of the crowd: a number always gives the same person.</summary>
sealed class Crowd
{
    public int first { get; set; }
    public int last { get; set; }
    public int peopleOnlyUntil { get; set; }
    public List<Dictionary<string, string>> kinds { get; set; } = [];
    public Dictionary<string, string> everybody { get; set; } = [];
    public Dictionary<string, string> things { get; set; } = [];

    public IEnumerable<(string Name, Dictionary<string, string> Recipe)> CreateRecipes()
    {
        for (var number = first; number <= last; number++)
        {
            var dice = new Random(number * 7919);    // a seeded Random never changes its sequence
            var isThing = dice.NextDouble() < double.Parse(things["share"], System.Globalization.CultureInfo.InvariantCulture);
            var kind = number > peopleOnlyUntil && isThing ? things : PickKind(dice);
            yield return (number.ToString(), kind.Where(k => k.Key != "share").Concat(everybody).ToDictionary(k => k.Key, k => PickWords(k.Value, dice)));
        }
    }

    Dictionary<string, string> PickKind(Random dice)
    {
        var left = dice.Next(kinds.Sum(kind => int.Parse(kind["share"])));
        return kinds.First(kind =>
        {
            left -= int.Parse(kind["share"]);
            return left < 0;
        });
    }

    /// <summary>Picks one alternative for each word: "bob|long black|brown" can become "long black".</summary>
    static string PickWords(string words, Random dice) => string.Join(' ', words.Split(' ').Select(w => w.Split('|')).Select(w => w[dice.Next(w.Length)]));
}
