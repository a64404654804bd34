namespace ContentBuilder;

/// <summary>Generates recipes for the portraits of people who aren't in the cast, by number. A number always gives the same person.</summary>
sealed class Crowd
{
    public int first { get; set; }
    public int last { get; set; }
    public int peopleOnlyUntil { get; set; }        // portraits after this number can also show a thing
    // Recipes of people, each with its `share` of the crowd.
    public List<Dictionary<string, string>> kinds { get; set; } = [];
    public Dictionary<string, string> everybody { get; set; } = [];         // what all recipes have
    // Recipe of portraits that show a thing instead of the person.
    public Dictionary<string, string> things { get; set; } = [];

    /// <summary>The recipes of all portraits. Some people show a thing instead of their face.</summary>
    public IEnumerable<(string Name, Dictionary<string, string> Recipe)> CreateRecipes()
    {
        for (var number = first; number <= last; number++)
        {
            var dice = new Random(number * 7919);    // a seeded Random never changes its sequence
            var thingShare = double.Parse(things["share"], System.Globalization.CultureInfo.InvariantCulture);
            // Also rolled for those who can only be people, or they would get other faces.
            var prefersThing = dice.NextDouble() < thingShare;
            var recipe = number > peopleOnlyUntil && prefersThing ? things : PickKind(dice);
            var parts = recipe.Where(part => part.Key != "share").Concat(everybody);
            yield return (number.ToString(), parts.ToDictionary(part => part.Key, part => PickWords(part.Value, dice)));
        }
    }

    /// <summary>Picks a kind of person at random, by their shares.</summary>
    Dictionary<string, string> PickKind(Random dice)
    {
        var remaining = dice.Next(kinds.Sum(kind => int.Parse(kind["share"])));
        foreach (var kind in kinds)
        {
            remaining -= int.Parse(kind["share"]);
            if (remaining < 0) return kind;
        }
        throw new InvalidDataException("the crowd has no kinds");
    }

    /// <summary>Picks one alternative for each word: "bob|long black|brown" can become "long black".</summary>
    static string PickWords(string words, Random dice) =>
        string.Join(' ', words.Split(' ').Select(w => w.Split('|')).Select(w => w[dice.Next(w.Length)]));
}
