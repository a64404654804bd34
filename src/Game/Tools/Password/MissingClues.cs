namespace Game;

/// <summary>The clues that a password still needs, and one hint how to get them that the player can follow now.</summary>
sealed class MissingClues
{
    readonly ClueRow[] missing;
    readonly string[] seenButNotTaken;
    readonly bool canFillFromNotes, canAskRegister;

    /// <param name="counted">The clues about one person that are in the slots.</param>
    /// <param name="owned">The clues about this person that the player has found.</param>
    public MissingClues(IReadOnlyList<ClueRow> counted, IEnumerable<ClueRow> owned)
    {
        var password = counted[0].passwordID;       // all clues about a person lead to the same password
        missing = [.. gameManager.dataManager.GetAllItems(Chapter.Current.Code).Where(IsMissing)];
        canFillFromNotes = owned.Intersect(missing).Any();
        var helpfulRecords = gameManager.dataManager.GetAllSqlItem(Chapter.Current.Code).Where(RecordHasMissingClue);
        canAskRegister = helpfulRecords.Any(person => CanAskFor(I18N.Say(person.name0)));
        seenButNotTaken = [.. missing.Select(clue => clue.ID.ToString()).Where(IsSeenButNotTaken)];

        bool IsMissing(ClueRow clue) =>
            clue.passwordID == password && PasswordDialog1.PercentOf(clue) > 0 && !counted.Contains(clue);
        static bool IsSeenButNotTaken(string id) => Clue.IsUntaken(id) && playerdata.seen.Contains(id);
        bool RecordHasMissingClue(CitizenRow person) =>
            person.itemid.Ids().Any(id => !Clue.IsOwned(id) && missing.Contains(Clue.Row(id)));
    }

    /// <summary>True if the player's notes have the name and a fact by which the register finds this person.</summary>
    static bool CanAskFor(string name)
    {
        var notes = playerdata.itemlist.Select(Clue.Row).OfType<ClueRow>().Select(Clue.Text).ToArray();
        return notes.Contains(name) && notes.Any(IsFactAboutPerson);

        bool IsFactAboutPerson(string note) => gameManager.sqlManager.FindPerson(name, note).Count > 0;
    }

    /// <param name="tried">True after a failed run: the hint may then name a clue that was seen but not taken.</param>
    public string NextHint(bool tried)
    {
        if (canFillFromNotes) return I18N.Say("^password_fill", I18N.Say("^password_import"));
        if (canAskRegister) return I18N.Say("^password_register");
        var whereToTake = tried ? Advice.For(seenButNotTaken) : null;
        if (whereToTake is not null) return whereToTake.ToString();
        var slots = missing.Select(clue => clue.passwordnumber).Distinct().Order();
        var slotNames = slots.Select(slot => I18N.Say("^password_slot" + slot));
        return I18N.Say("^password_wanted", I18N.JoinWords(slotNames));
    }
}
