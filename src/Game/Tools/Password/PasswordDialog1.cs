using System.Globalization;
using Data;

namespace Game;

/// <summary>
/// The password cracker. Facts about a person go into its slots; each is worth a share, and with all of them
/// the machine can work out which password this person would choose.
/// </summary>
public sealed partial class PasswordDialog1 : CustomDialog, ITakesNotes
{
    /// <summary>The facts in the slots, by person; persons in the order in which they were first met here.</summary>
    readonly OrderedDictionary<string, List<ClueRow>> totalVal = [];

    PasswordItem[] slots = null!;

    /// <summary>A slot has changed and is about to be read.</summary>
    public bool inputType => slots.Any(slot => slot.IsChanging);

    /// <summary>The password, and the clue that it is; empty until everything is known.</summary>
    public string breakCodeVal { get; private set; } = "";
    public string breakCodeNum { get; private set; } = "";

    /// <summary>What is known of the person about whom most is known, up to 100.</summary>
    public float percent { get; private set; }

    protected override void Started() => btn_close!.Clicked += () => Windows.Find<PasswordDialog2>()?.Hide();

    protected override void AfterShowSize() => ShowTitle();

    /// <summary>What is missing by what the player knows now; null before the first fact, and when all is there.</summary>
    MissingFacts? Missing => percent < 100 && MostKnown is [_, ..] facts ? new(facts, info.OnNotes) : null;

    // --- facts -------------------------------------------------------------------------------------------------

    /// <summary>Counts a fact.</summary>
    public void SetItem(ClueRow clue)
    {
        foreach (var fact in WithOtherHalf(clue))
        {
            if (!totalVal.TryGetValue(Person(fact), out var facts)) totalVal.Add(Person(fact), facts = []);
            facts.Add(fact);
        }
        gameManager.soundManager.PlaySound(Sounds.ClueIntoLock);
        Count();
    }

    /// <summary>Takes a fact back.</summary>
    public void MinusItem(ClueRow clue)
    {
        foreach (var fact in WithOtherHalf(clue)) totalVal[Person(fact)].Remove(fact);
        Count();
    }

    /// <summary>Two clues are halves of one fact.</summary>
    static IEnumerable<ClueRow> WithOtherHalf(ClueRow clue) =>
        Named(RowName.OneFact) is var halves && halves.Contains(clue.ID.ToString()) ? halves.Select(half => Clue.Row(half)!) : [clue];

    /// <summary>What a slot with this clue adds.</summary>
    internal static float Worth(ClueRow clue) => WithOtherHalf(clue).Sum(Share);

    static string Person(ClueRow clue) => clue.name.Replace(" ", "").ToLowerInvariant();
    static float Share(ClueRow clue) => float.TryParse(clue.percent.AsSpan(Math.Min(1, clue.percent.Length)), CultureInfo.InvariantCulture, out var share) ? share : 0;

    List<ClueRow> MostKnown => totalVal.Values.MaxBy(facts => facts.Sum(Share)) ?? [];

    /// <summary>The name of whoever most is known about.</summary>
    string? Suspect => MostKnown.FirstOrDefault()?.name;

    internal bool IsOfSuspect(ClueRow fact) => MostKnown.Contains(fact);

    void Count()
    {
        var facts = MostKnown;
        percent = Math.Min(facts.Sum(Share), 100);
        breakCodeNum = percent == 100 ? facts[^1].passwordID[1..] : "";
        breakCodeVal = breakCodeNum == "" ? "" : Clue.Text(Clue.Row(breakCodeNum)!);
        foreach (var slot in slots) slot.ShowState();       // what helped may be somebody else's now
        ShowPercent(facts.FindLast(fact => fact.passwordnumber != PasswordItem.OtherWord) ?? facts.LastOrDefault());     // the word may be somebody else's name
    }

    // --- notes that are dropped beside the slots ---------------------------------------------------------------

    PasswordItem? SlotFor(ClueRow clue) => slots.FirstOrDefault(slot => slot.itemType == clue.passwordnumber);

    string ITakesNotes.WhyNot(ClueRow clue) => SlotFor(clue) is not null ? "" : clue.form is 3 or 4 ? "^field_picture" : "^password_needless";
    void ITakesNotes.Drop(ClueRow clue) => SlotFor(clue)?.Put(Clue.Text(clue));

    // --- the run -----------------------------------------------------------------------------------------------

    /// <summary>Lets the machine try. It fails when something is still missing.</summary>
    public void StartCrack()
    {
        var run = Windows.Find<PasswordDialog2>();
        if (inputType || run is { passEnd: false }) return;
        run?.Object.Destroy();
        Windows.Open<PasswordDialog2>(window => (window.pw, window.trueCode, window.known, window.missing, window.useless, window.tried) = (breakCodeVal, breakCodeNum, percent, Missing, Useless, letters.Tried));
    }

    /// <summary>Why nothing counts of what stands in the slots.</summary>
    string Useless => slots.Select(slot => slot.Misplaced).FirstOrDefault(place => place != "", slots[0].Entry.Trim() == "" ? "^password_needless" : "^password_failed_else");
}
