using System.Globalization;

namespace Game;

/// <summary>The password cracker: clues about a person count some percent each, and at 100 the password is found.</summary>
public sealed partial class PasswordDialog1 : CustomDialog, INoteTarget
{
    /// <summary>The clues in the slots by person, in the order in which the persons came up.</summary>
    readonly OrderedDictionary<string, List<ClueRow>> cluesByPerson = [];

    /// <summary>True while a slot has changed and isn't evaluated yet.</summary>
    public bool inputType => IsSlotChanging;
    bool IsSlotChanging => slots.Any(slot => slot.IsChanging);

    /// <summary>The password; empty below 100 percent.</summary>
    public string Password { get; private set; } = "";

    /// <summary>Id of the clue that the password is; empty below 100 percent.</summary>
    public string PasswordClue { get; private set; } = "";

    /// <summary>Percent that the clues about <see cref="Suspect"/> add up to, at most 100.</summary>
    public float percent { get; private set; }

    protected override void Started() => btn_close!.Clicked += () => Windows.Find<PasswordDialog2>()?.Hide();
    protected override void AfterShowSize() => TypeQuestion();

    /// <summary>The clues that are still missing; null if no slot counts, and at 100 percent.</summary>
    MissingClues? Missing
    {
        get
        {
            var clues = SuspectClues;
            var isNothingMissing = percent >= 100 || clues.Count == 0;
            return isNothingMissing ? null : new(clues, autoFill.OwnedClues);
        }
    }

    // --- clues -------------------------------------------------------------------------------------------------

    /// <summary>Counts a clue that a slot now holds.</summary>
    public void AddClue(ClueRow clue)
    {
        foreach (var part in WithOtherHalf(clue))       // some facts consist of two clues
        {
            cluesByPerson.TryAdd(PersonKey(part), []);
            cluesByPerson[PersonKey(part)].Add(part);
        }
        gameManager.soundManager.PlaySound(Sounds.ClueIntoLock);
        UpdatePercent();
    }

    /// <summary>No longer counts a clue, which has left its slot.</summary>
    public void RemoveClue(ClueRow clue)
    {
        foreach (var part in WithOtherHalf(clue)) cluesByPerson[PersonKey(part)].Remove(part);
        UpdatePercent();
    }

    // Old names.
    public string breakCodeVal => Password;
    public string breakCodeNum => PasswordClue;
    public void SetItem(ClueRow clue) => AddClue(clue);
    public void MinusItem(ClueRow clue) => RemoveClue(clue);

    /// <summary>The clue or, if it is half of a fact, both halves: they belong into one slot, which holds one of them.</summary>
    static IEnumerable<ClueRow> WithOtherHalf(ClueRow clue)
    {
        var halves = FindIds(RowName.OneFact);
        return halves.Contains(clue.ID.ToString()) ? halves.Select(half => Clue.Row(half)!) : [clue];
    }

    /// <summary>Percent that a slot with this clue adds.</summary>
    internal static float PercentOf(ClueRow clue) => WithOtherHalf(clue).Sum(OwnPercent);

    static string PersonKey(ClueRow clue) => clue.name.Replace(" ", "").ToLowerInvariant();

    static float OwnPercent(ClueRow clue)
    {
        var number = clue.percent.TrimStart('#');       // such as "#40"
        return float.TryParse(number, CultureInfo.InvariantCulture, out var percent) ? percent : 0;
    }

    /// <summary>The clues in the slots about <see cref="Suspect"/>.</summary>
    List<ClueRow> SuspectClues => cluesByPerson.Values.MaxBy(clues => clues.Sum(OwnPercent)) ?? [];

    /// <summary>The person about whom the clues in the slots add up to the most.</summary>
    string? Suspect => SuspectClues.FirstOrDefault()?.name;

    internal bool IsOfSuspect(ClueRow clue) => SuspectClues.Contains(clue);

    /// <summary>
    /// Adds up the clues in the slots. If they are about several persons, only those about the
    /// person with the most percent count. At 100 percent they give this person's password.
    /// </summary>
    void UpdatePercent()
    {
        var clues = SuspectClues;
        percent = Math.Min(clues.Sum(OwnPercent), 100);
        PasswordClue = percent == 100 ? PasswordOf(clues[^1]) : "";
        Password = PasswordClue == "" ? "" : Clue.Text(Clue.Row(PasswordClue)!);
        // Another person may have the most percent now, so that other slots count.
        foreach (var slot in slots) slot.ShowState();
        ShowPercent(ClueThatShowsPerson(clues));
    }

    /// <summary>Id of the clue that is the password to which this clue leads. All about a person lead to the same one.</summary>
    internal static string PasswordOf(ClueRow clue) => clue.passwordID.TrimStart('#');

    /// <summary>The clue that tells best whose password it is; null for none. "Another word" may name a relative.</summary>
    static ClueRow? ClueThatShowsPerson(List<ClueRow> clues) =>
        clues.FindLast(clue => clue.passwordnumber != PasswordItem.OtherWord) ?? clues.LastOrDefault();

    // --- notes that are dropped beside the slots ---------------------------------------------------------------

    PasswordItem? SlotFor(ClueRow clue) => slots.FirstOrDefault(slot => slot.Takes(clue));

    string INoteTarget.RefusalReason(ClueRow clue)
    {
        if (SlotFor(clue) is not null) return "";
        return Clue.IsPicture(clue) ? "^field_picture" : "^password_needless";
    }

    void INoteTarget.Drop(ClueRow clue) => SlotFor(clue)?.Put(Clue.Text(clue));

    // --- the run -----------------------------------------------------------------------------------------------

    /// <summary>Starts a run, which fails if clues are missing.</summary>
    public void StartCrack()
    {
        var run = Windows.Find<PasswordDialog2>();
        var isRunning = run is { HasEnded: false };
        if (IsSlotChanging || isRunning) return;
        run?.Object.Destroy();
        Windows.Open(new PasswordDialog2(password: Password, passwordClue: PasswordClue, percent)
        {
            MissingFacts = Missing,
            UselessReason = NothingCountsReason,
            Finished = looseCharacters.OnMachineFinished,
        });
    }

    /// <summary>Why none of the slots counts.</summary>
    string NothingCountsReason
    {
        get
        {
            var hasName = slots[0].Entry.Trim() != "";
            var generalReason = hasName ? "^password_failed_else" : "^password_needless";
            return slots.Select(slot => slot.MisplacedReason).FirstOrDefault(reason => reason != "", generalReason);
        }
    }
}
