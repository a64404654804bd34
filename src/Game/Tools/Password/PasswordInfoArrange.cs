namespace Game;

/// <summary>Fills the slots with what the player has found about the person in the name slot.</summary>
public sealed class PasswordInfoArrange : Component
{
    const float FillInterval = 0.25f;

    string alertedName = "";      // the name for which the alert was shown

    /// <summary>The slot for the name.</summary>
    public required PasswordItem nameitem { get; init; }

    /// <summary>The other slots, which are filled.</summary>
    public required PasswordItem[] inputList { get; init; }

    /// <summary>Returns the person about whom the clues in the slots are; null if there is none.</summary>
    public required Func<string?> personOfSlots { get; init; }

    public required Text alert { get; init; }

    /// <summary>The clues that the player has found about the person in the slots.</summary>
    public IEnumerable<ClueRow> OwnedClues
    {
        get
        {
            var person = IsNameUseful ? nameitem.Entry : personOfSlots();
            return CluesAbout(person ?? "").Where(IsOwned);
        }
    }

    static bool IsOwned(ClueRow clue) => Clue.IsOwned(clue.ID.ToString());

    /// <summary>True if the name in its slot counts. Otherwise the person of the other slots is used.</summary>
    bool IsNameUseful
    {
        get
        {
            if (nameitem.Entry == "") return false;
            var isOnlyName = personOfSlots() is null;
            return isOnlyName || CluesAbout(nameitem.Entry).Any(clue => clue.passwordID != "");
        }
    }

    /// <summary>Fills the slots, or says why nothing fits.</summary>
    public void FillSlots()
    {
        if (!IsNameUseful)
        {
            // Uses the person about whom the clues in the other slots are, if there are any.
            var personOfOtherSlots = personOfSlots();
            if (personOfOtherSlots is not null) nameitem.Put(personOfOtherSlots);
        }
        var name = nameitem.Entry;
        if (name == "")
        {
            ShowAlert("^password_needname");
            return;
        }
        if (Chapter.Current.IsTutorial && !IsNameOfLesson(name))
        {
            ShowAlert("^password_needname01");
            return;
        }

        nameitem.Evaluate();        // now, without the usual delay
        var all = CluesAbout(name).ToArray();
        var clues = all.Where(IsOwned).ToArray();
        var fillsSlot = inputList.Any(slot => clues.Any(slot.Takes));
        if (!fillsSlot) ShowAlert(WhyNothingFits(name, all));
        StopRoutines();
        Run(Fill(clues));       // also if nothing fits, to empty the slots
    }

    public void InfoArrange() => FillSlots();       // old name

    /// <summary>True if this is the name with which the lesson about the cracker works.</summary>
    static bool IsNameOfLesson(string name)
    {
        var clue = Clue.Row(FindId(RowName.LessonName))!;
        return name.Equals(Clue.Text(clue), StringComparison.OrdinalIgnoreCase);
    }

    static string WhyNothingFits(string name, ClueRow[] clues)
    {
        if (!IsKnownName(name)) return "^password_noname";
        if (!clues.Any(clue => clue.passwordID != "")) return "^password_notneeded";
        return HasNotesOn(name) ? "^password_otherfacts" : "^password_nofacts";
    }

    /// <summary>All clues about a person that fit a slot: those in the register, or else those of this chapter.</summary>
    static IEnumerable<ClueRow> CluesAbout(string name)
    {
        var data = gameManager.dataManager;
        var recordId = data.Get44ItemID(name, Chapter.Current.Code).ToString();
        var isInRegister = Tables.Citizens.TryGetValue(recordId, out var record);
        // The record lists only clues for the cracker.
        if (isInRegister) return record!.idlist.Ids().Select(Clue.Row).OfType<ClueRow>();
        var cluesForCracker = data.GetAllItems(Chapter.Current.Code).Where(clue => clue.passwordnumber != 0);
        return cluesForCracker.Where(clue => clue.name.Equals(name, StringComparison.OrdinalIgnoreCase));
    }

    static bool IsNameOf(ClueRow clue, string name) =>
        Clue.IsName(clue) && Clue.Text(clue).Equals(name, StringComparison.OrdinalIgnoreCase);
    static bool IsKnownName(string name) =>
        gameManager.dataManager.GetAllItems(Chapter.Current.Code).Any(clue => IsNameOf(clue, name));

    /// <summary>True if the player has found this name and another clue about the person.</summary>
    static bool HasNotesOn(string name)
    {
        var known = playerdata.itemlist.Select(Clue.Row).OfType<ClueRow>().ToArray();
        var person = known.FirstOrDefault(clue => IsNameOf(clue, name));
        return person is not null && known.Any(clue => clue != person && clue.role == person.role);
    }

    /// <summary>Fills the slots one after the other.</summary>
    Routine Fill(ClueRow[] clues)
    {
        foreach (var slot in inputList) slot.Clear();
        foreach (var slot in inputList)
        {
            // If two clues fit, such as a son's name and his birthday, one is enough: the cracker counts both.
            var clue = clues.LastOrDefault(slot.Takes);
            if (clue is null) continue;
            slot.Put(Clue.Text(clue));
            yield return FillInterval;
        }
    }

    protected override void Frame()
    {
        if (alert.Object.Active && nameitem.Entry != alertedName) alert.Object.Active = false;
    }

    internal void ShowAlert(string words)
    {
        alertedName = nameitem.Entry;
        alert.SetText(words);
        alert.ShowUntilNextPress();
    }
}
