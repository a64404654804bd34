using System.Globalization;

namespace ContentBuilder;

/// <summary>
/// Generates recipes for the portraits of people who aren't in the cast, by number. A number always gives the same person.
/// </summary>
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

    /// <summary>Returns the recipes of all portraits. Some people show a thing instead of their face.</summary>
    public IEnumerable<(string Name, Dictionary<string, string> Recipe)> CreateRecipes()
    {
        var shareOfThings = double.Parse(things["share"], CultureInfo.InvariantCulture);
        for (var number = first; number <= last; number++)
        {
            var dice = new Random(number * 7919);    // a seeded Random never changes its sequence
            // Also rolled for those who can only be people, or they would get other faces.
            var prefersThing = dice.NextDouble() < shareOfThings;
            var showsThing = prefersThing && number > peopleOnlyUntil;
            var kind = showsThing ? things : PickKind(dice);
            var recipe = new Dictionary<string, string>();
            foreach (var (part, words) in kind.Concat(everybody))
                if (part != "share") recipe.Add(part, PickWords(words, dice));
            yield return (number.ToString(), recipe);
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
    static string PickWords(string words, Random dice)
    {
        var alternatives = words.Split(' ').Select(word => word.Split('|'));
        return string.Join(' ', alternatives.Select(words => words[dice.Next(words.Length)]));
    }
}
