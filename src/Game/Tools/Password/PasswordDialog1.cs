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
    MissingFacts? Missing => percent < 100 && SuspectFacts is [_, ..] facts ? new(facts, info.OwnedFacts) : null;

    // --- facts -------------------------------------------------------------------------------------------------

    /// <summary>Counts a fact.</summary>
    public void SetItem(ClueRow clue)
    {
        foreach (var fact in WithOtherHalf(clue))
        {
            if (!totalVal.TryGetValue(PersonKey(fact), out var facts)) totalVal.Add(PersonKey(fact), facts = []);
            facts.Add(fact);
        }
        gameManager.soundManager.PlaySound(Sounds.ClueIntoLock);
        UpdatePercent();
    }

    /// <summary>Takes a fact back.</summary>
    public void MinusItem(ClueRow clue)
    {
        foreach (var fact in WithOtherHalf(clue)) totalVal[PersonKey(fact)].Remove(fact);
        UpdatePercent();
    }

    /// <summary>Two clues are halves of one fact.</summary>
    static IEnumerable<ClueRow> WithOtherHalf(ClueRow clue) =>
        Named(RowName.OneFact) is var halves && halves.Contains(clue.ID.ToString()) ? halves.Select(half => Clue.Row(half)!) : [clue];

    /// <summary>What a slot with this clue adds.</summary>
    internal static float PercentOf(ClueRow clue) => WithOtherHalf(clue).Sum(OwnPercent);

    static string PersonKey(ClueRow clue) => clue.name.Replace(" ", "").ToLowerInvariant();
    static float OwnPercent(ClueRow clue) => float.TryParse(clue.percent.AsSpan(Math.Min(1, clue.percent.Length)), CultureInfo.InvariantCulture, out var share) ? share : 0;

    List<ClueRow> SuspectFacts => totalVal.Values.MaxBy(facts => facts.Sum(OwnPercent)) ?? [];

    /// <summary>The name of whoever most is known about.</summary>
    string? Suspect => SuspectFacts.FirstOrDefault()?.name;

    internal bool IsOfSuspect(ClueRow fact) => SuspectFacts.Contains(fact);

    void UpdatePercent()
    {
        var facts = SuspectFacts;
        percent = Math.Min(facts.Sum(OwnPercent), 100);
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
        Windows.Open<PasswordDialog2>(window => (window.pw, window.trueCode, window.knownPercent, window.missingFacts, window.uselessReason, window.finished) = (breakCodeVal, breakCodeNum, percent, Missing, NothingCountsReason, letters.OnMachineFinished));
    }

    /// <summary>Why nothing counts of what stands in the slots.</summary>
    string NothingCountsReason => slots.Select(slot => slot.MisplacedReason).FirstOrDefault(place => place != "", slots[0].Entry.Trim() == "" ? "^password_needless" : "^password_failed_else");
}
