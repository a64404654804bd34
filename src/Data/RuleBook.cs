namespace Data;

/// <summary>What follows from what in the story, and the rows that the game calls by a name.</summary>
/// <param name="Rules">By chapter; those of "common" hold in every one.</param>
/// <param name="Names">Ids of rows.</param>
public sealed record RuleBook(Dictionary<string, Rule[]> Rules, Dictionary<RowName, string[]> Names)
{
    internal const string FileName = "rules.json";

    public const string Everywhere = "common";

    public static RuleBook Read(string dataFolder) => WindowFile.ReadJson<RuleBook>($"{dataFolder}/{FileName}");

    public void Write(string dataFolder) => WindowFile.WriteJson($"{dataFolder}/{FileName}", this);
}

/// <param name="When">What happens, and to which row; "" when it happens to the whole case.</param>
/// <param name="After">Only once this has happened, such as "rung 3700012".</param>
/// <param name="Before">Only as long as this hasn't.</param>
public sealed record Rule(Occasion When, string Id, Consequence[] Then, Fact? After = null, Fact? Before = null);
