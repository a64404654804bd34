namespace Game;

/// <summary>Queries the Civil Register for the tools.</summary>
public sealed class SQLManager
{
    /// <summary>
    /// Finds the person in this chapter with this name, of whom also the second text is true; see
    /// <see cref="IsFact"/>. Returns one record, or an empty list. A record has nine fields: name,
    /// birth, gender, telephone, address, mail, identity number, chat account, and the ids of its clues.
    /// </summary>
    public List<string[]> FindPerson(string name, string otherinfor)
    {
        var person = Persons.Find(person => Matches(Name(person), name) && HasFact(person, otherinfor));
        if (person is null) return [];
        string[] record =
        [
            Name(person), Birth(person), person.gender, I18N.Say(person.tel), person.address, I18N.Say(person.email0),
            person.idnumber0, I18N.Say(person.hitalkid), person.itemid,
        ];
        return [record];
    }

    /// <summary>True if a person in this chapter has this name.</summary>
    public bool IsName(string text) => Persons.Exists(person => Matches(Name(person), text));

    /// <summary>True if this is a date of birth, telephone, mail address, chat account or further number of a person.</summary>
    public bool IsFact(string text) => Persons.Exists(person => HasFact(person, text));

    static List<CitizenRow> Persons => gameManager.dataManager.GetAllSqlItem(gameManager.player.GetEventId());

    static bool HasFact(CitizenRow person, string fact)
    {
        string[] facts = [person.addnum, person.email0, person.hitalkid, person.birth_en, person.birth, person.tel];
        return facts.Any(known => Matches(known, fact));
    }

    static bool Matches(string text, string asked) =>
        asked != "" && string.Equals(text, asked, StringComparison.OrdinalIgnoreCase);

    /// <summary>Name, gender, birth, identity number and chapter of a person; null if there is no such id.</summary>
    public List<string>? FindPerson(string id)
    {
        if (Tables.Citizens.GetValueOrDefault(id) is not { } person) return null;
        return [Name(person), person.gender, Birth(person), person.idnumber0, person.@event];
    }

    /// <summary>
    /// All fields of a personal file: name, gender, birth, identity number, address, chat
    /// account, telephone, mail, position and chapter; null if there is no such id.
    /// </summary>
    public List<string>? FindFile(string id)
    {
        if (Tables.Citizens.GetValueOrDefault(id) is not { } person) return null;
        return
        [
            Name(person), person.gender, Birth(person), person.idnumber0, person.address,
            person.hitalkid, person.tel, person.email0, person.position, person.@event,
        ];
    }

    // Old names.
    public List<string[]> SelectWherePersonTable(string name, string otherinfor) => FindPerson(name, otherinfor);
    public List<string>? SelectWherePersonTable(string id) => FindPerson(id);
    public List<string>? SelectWherePersonTable2(string id) => FindFile(id);

    static string Name(CitizenRow person) => I18N.Say(person.name0);
    static string Birth(CitizenRow person) => I18N.IsChinese ? person.birth : person.birth_en;
}
