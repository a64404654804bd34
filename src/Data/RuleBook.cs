namespace Data;

/// <summary>The rules of the story, which say what follows from what, and the rows that the game's code needs.</summary>
/// <param name="Rules">Rules by chapter; those of "common" apply to every one.</param>
/// <param name="Names">Ids of the rows.</param>
public sealed record RuleBook(Dictionary<string, Rule[]> Rules, Dictionary<RowName, string[]> Names)
{
    internal const string FileName = "rules.json";

    public const string Everywhere = "common";

    public static RuleBook Read(string dataFolder) => WindowFile.ReadJson<RuleBook>($"{dataFolder}/{FileName}");

    public void Write(string dataFolder) => WindowFile.WriteJson($"{dataFolder}/{FileName}", this);
}

/// <param name="When">The event that triggers the rule, with the id of its row; "" if the event concerns the whole case.</param>
/// <param name="After">Condition: only after this has happened.</param>
/// <param name="Before">Condition: only until this happens.</param>
public sealed record Rule(StoryEvent When, string Id, Consequence[] Then, Fact? After = null, Fact? Before = null);
