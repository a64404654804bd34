using Data;
using Engine;

namespace Game;

/// <summary>Fills the slots with what the player's notes say of the person in the name slot, first of all as the Civil Register sorts them.</summary>
public sealed class PasswordInfoArrange : Component
{
    const float FillInterval = 0.25f;

    /// <summary>The slot of the name, and those that are filled.</summary>
    public required PasswordItem nameitem { get; init; }
    public required PasswordItem[] inputList { get; init; }

    /// <summary>Whom the other slots speak of, when nobody has been named.</summary>
    public required Func<string?> suspect { get; init; }

    public required Text alert { get; init; }

    /// <summary>What the player's notes say of whoever is asked for.</summary>
    public IEnumerable<ClueRow> OwnedFacts => FactsOf(CanUseName ? nameitem.Entry : suspect() ?? "").Where(clue => Clue.Owned(clue.ID.ToString()));

    /// <summary>Whoever is named has a password that is needed, or nobody else is spoken of.</summary>
    bool CanUseName => nameitem.Entry != "" && (suspect() is null || FactsOf(nameitem.Entry).Any(clue => clue.passwordID != ""));

    public void InfoArrange()
    {
        if (!CanUseName && suspect() is { } known) nameitem.Put(known);
        var name = nameitem.Entry;
        if (name == "") { ShowAlert("^password_needname"); return; }
        if (Chapter.Current.IsTutorial && !name.Equals(Clue.Text(Clue.Row(Named(RowName.LessonName)[0])!), StringComparison.OrdinalIgnoreCase)) { ShowAlert("^password_needname01"); return; }

        nameitem.InputEnd();
        var all = FactsOf(name).ToArray();
        var clues = all.Where(clue => Clue.Owned(clue.ID.ToString())).ToArray();
        if (!clues.Any(clue => inputList.Any(slot => slot.itemType == clue.passwordnumber)))
            ShowAlert(!IsKnownName(name) ? "^password_noname" : !all.Any(clue => clue.passwordID != "") ? "^password_notneeded" : HasNotesOn(name) ? "^password_otherfacts" : "^password_nofacts");
        StopRoutines();
        Run(Fill(clues));
    }

    /// <summary>All that could be known of somebody; not everybody is in the register.</summary>
    static IEnumerable<ClueRow> FactsOf(string name)
    {
        var data = gameManager.dataManager;
        return data.dic44.TryGetValue(data.Get44ItemID(name, Chapter.Current.Code).ToString(), out var person)
            ? person.idlist.Ids().Select(Clue.Row).OfType<ClueRow>()
            : data.GetAllItems(Chapter.Current.Code).Where(clue => clue.passwordnumber != 0 && clue.name.Equals(name, StringComparison.OrdinalIgnoreCase));
    }

    static bool IsNameOf(ClueRow clue, string name) => Clue.IsName(clue) && Clue.Text(clue).Equals(name, StringComparison.OrdinalIgnoreCase);
    static bool IsKnownName(string name) => gameManager.dataManager.GetAllItems(Chapter.Current.Code).Any(clue => IsNameOf(clue, name));

    static bool HasNotesOn(string name)
    {
        var known = playerdata.itemlist.Select(Clue.Row).OfType<ClueRow>().ToArray();
        var person = known.FirstOrDefault(clue => IsNameOf(clue, name));
        return person is not null && known.Any(clue => clue != person && clue.role == person.role);
    }

    /// <summary>One fact after the other drops into its slot.</summary>
    Routine Fill(ClueRow[] clues)
    {
        foreach (var slot in inputList) slot.Clear();
        foreach (var slot in inputList)
        {
            if (clues.LastOrDefault(clue => clue.passwordnumber == slot.itemType) is not { } clue) continue;
            slot.Put(Clue.Text(clue));
            yield return FillInterval;
        }
    }

    string alertedName = "";      // the name of which that is so

    protected override void Frame()
    {
        if (alert.Object.Active && nameitem.Entry != alertedName) alert.Object.Active = false;
    }

    internal void ShowAlert(string words)
    {
        alertedName = nameitem.Entry;
        alert.Say(words);
        alert.ShowForNow();
    }
}
