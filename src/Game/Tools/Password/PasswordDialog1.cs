using System.Globalization;
using Data;

namespace Game;

/// <summary>The password cracker. The player puts facts about a person into its slots. Each counts some percent, and at 100 the password is found.</summary>
public sealed partial class PasswordDialog1 : CustomDialog, INoteTarget
{
    /// <summary>The facts in the slots by person, in the order in which the persons came up.</summary>
    readonly OrderedDictionary<string, List<ClueRow>> totalVal = [];

    PasswordItem[] slots = null!;

    /// <summary>True while a slot has changed and isn't evaluated yet.</summary>
    public bool inputType => slots.Any(slot => slot.IsChanging);

    /// <summary>The password, and the id of its clue; both empty below 100 percent.</summary>
    public string breakCodeVal { get; private set; } = "";
    public string breakCodeNum { get; private set; } = "";

    /// <summary>Percent that the facts about <see cref="Suspect"/> add up to, at most 100.</summary>
    public float percent { get; private set; }

    protected override void Started() => btn_close!.Clicked += () => Windows.Find<PasswordDialog2>()?.Hide();

    protected override void AfterShowSize() => ShowTitle();

    /// <summary>The facts that are still missing; null without any fact and at 100 percent.</summary>
    MissingFacts? Missing => percent < 100 && SuspectFacts is [_, ..] facts ? new(facts, info.OwnedFacts) : null;

    // --- facts -------------------------------------------------------------------------------------------------

    /// <summary>Adds a fact from a slot.</summary>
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

    /// <summary>Removes a fact that is no longer in its slot.</summary>
    public void MinusItem(ClueRow clue)
    {
        foreach (var fact in WithOtherHalf(clue)) totalVal[PersonKey(fact)].Remove(fact);
        UpdatePercent();
    }

    /// <summary>The clue, together with the other half if two clues make up one fact.</summary>
    static IEnumerable<ClueRow> WithOtherHalf(ClueRow clue)
    {
        var halves = FindIds(RowName.OneFact);
        return halves.Contains(clue.ID.ToString()) ? halves.Select(half => Clue.Row(half)!) : [clue];
    }

    /// <summary>Percent that a slot with this clue adds.</summary>
    internal static float PercentOf(ClueRow clue) => WithOtherHalf(clue).Sum(OwnPercent);

    static string PersonKey(ClueRow clue) => clue.name.Replace(" ", "").ToLowerInvariant();
    static float OwnPercent(ClueRow clue) => float.TryParse(clue.percent.AsSpan(Math.Min(1, clue.percent.Length)), CultureInfo.InvariantCulture, out var share) ? share : 0;

    List<ClueRow> SuspectFacts => totalVal.Values.MaxBy(facts => facts.Sum(OwnPercent)) ?? [];

    /// <summary>The person whose facts add up to the most.</summary>
    string? Suspect => SuspectFacts.FirstOrDefault()?.name;

    internal bool IsOfSuspect(ClueRow fact) => SuspectFacts.Contains(fact);

    void UpdatePercent()
    {
        var facts = SuspectFacts;
        percent = Math.Min(facts.Sum(OwnPercent), 100);
        breakCodeNum = percent == 100 ? facts[^1].passwordID[1..] : "";
        breakCodeVal = breakCodeNum == "" ? "" : Clue.Text(Clue.Row(breakCodeNum)!);
        foreach (var slot in slots) slot.ShowState();       // another person may lead now, so that other slots count
        var lastFact = facts.FindLast(fact => fact.passwordnumber != PasswordItem.OtherWord);       // the other word may be another person's name
        ShowPercent(lastFact ?? facts.LastOrDefault());
    }

    // --- notes that are dropped beside the slots ---------------------------------------------------------------

    PasswordItem? SlotFor(ClueRow clue) => slots.FirstOrDefault(slot => slot.itemType == clue.passwordnumber);

    string INoteTarget.RefusalReason(ClueRow clue)
    {
        if (SlotFor(clue) is not null) return "";
        return clue.form is 3 or 4 ? "^field_picture" : "^password_needless";
    }

    void INoteTarget.Drop(ClueRow clue) => SlotFor(clue)?.Put(Clue.Text(clue));

    // --- the run -----------------------------------------------------------------------------------------------

    /// <summary>Starts a run, which fails if facts are missing.</summary>
    public void StartCrack()
    {
        var run = Windows.Find<PasswordDialog2>();
        if (inputType || run is { passEnd: false }) return;
        run?.Object.Destroy();
        Windows.Open<PasswordDialog2>(window =>
        {
            window.pw = breakCodeVal;
            window.trueCode = breakCodeNum;
            window.knownPercent = percent;
            window.missingFacts = Missing;
            window.uselessReason = NothingCountsReason;
            window.finished = letters.OnMachineFinished;
        });
    }

    /// <summary>Why none of the slots counts.</summary>
    string NothingCountsReason
    {
        get
        {
            var otherwise = slots[0].Entry.Trim() == "" ? "^password_needless" : "^password_failed_else";
            return slots.Select(slot => slot.MisplacedReason).FirstOrDefault(reason => reason != "", otherwise);
        }
    }
}
