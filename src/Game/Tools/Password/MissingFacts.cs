using Data;

namespace Game;

/// <summary>What a password still takes, and what can be done about it: one thing at a time, and only what the player can do now.</summary>
sealed class MissingFacts
{
    readonly ClueRow[] facts;
    readonly string[] seenButNotTaken;
    readonly bool canFillFromNotes, canAskRegister;

    /// <param name="counted">Facts of one person, which aren't enough.</param>
    /// <param name="onNotes">What the machine can fill in by itself.</param>
    public MissingFacts(IReadOnlyList<ClueRow> counted, IEnumerable<ClueRow> onNotes)
    {
        facts = [.. gameManager.dataManager.GetAllItems(Chapter.Current.Code).Where(clue => clue.passwordID == counted[0].passwordID && PasswordDialog1.PercentOf(clue) > 0 && !counted.Contains(clue))];
        canFillFromNotes = onNotes.Intersect(facts).Any();
        canAskRegister = gameManager.dataManager.GetAllSqlItem(Chapter.Current.Code).Any(person => person.itemid.Ids().Any(id => !Clue.Owned(id) && facts.Contains(Clue.Row(id))) && CanAskFor(I18N.Say(person.name0)));
        seenButNotTaken = [.. facts.Select(fact => fact.ID.ToString()).Where(id => Clue.IsLeft(id) && playerdata.seen.Contains(id))];
    }

    /// <summary>The register wants the name and one fact that it knows.</summary>
    static bool CanAskFor(string name)
    {
        var notes = playerdata.itemlist.Select(Clue.Row).OfType<ClueRow>().Select(Clue.Text).ToArray();
        return notes.Contains(name) && notes.Any(note => gameManager.sqlManager.SelectWherePersonTable(name, note).Count > 0);
    }

    /// <param name="tried">The machine has tried in vain: whoever has read past something is told where.</param>
    public string NextHint(bool tried) =>
        canFillFromNotes ? I18N.Say("^password_fill", I18N.Say("^password_import"))
        : canAskRegister ? I18N.Say("^password_register")
        : tried && Advice.For(seenButNotTaken) is { } advice ? advice.ToString()
        : I18N.Say("^password_wanted", I18N.List(facts.Select(fact => fact.passwordnumber).Distinct().Order().Select(slot => I18N.Say("^password_slot" + slot))));
}
