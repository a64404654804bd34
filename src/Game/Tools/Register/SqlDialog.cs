namespace Game;

/// <summary>The Civil Register: the player enters a name and one more detail, and finds the person's record.</summary>
public sealed partial class SqlDialog : CustomDialog, IHasFields
{
    const float LineSeconds = 0.3f;
    const int LinesWhenNotFound = 6;

    bool isSearching;

    public bool HasResult { get; private set; }
    public bool haveResult => HasResult;        // old name

    internal bool HasName => nameField.Content.Trim() != "";
    internal bool HasFact => factField.Content.Trim() != "";

    /// <summary>True if the player has seen the introduction, in this session or an earlier one.</summary>
    static bool HasReadIntro => gameManager.isShowedSql || playerdata.getSql;

    protected override void Started()
    {
        // In the lesson the player learns to fill the fields with notes, so text that was copied before can't be pasted.
        if (playerdata.isCourse06 == 0) Clipboard.ClearOwn();
        foreach (var page in Pages) page.Active = false;
        introMap.Active = !HasReadIntro;        // the introduction begins with the map
    }

    protected override void AfterShowSize()
    {
        if (HasReadIntro) StartUsing(); else Run(Welcome());
    }

    /// <summary>Plays the introduction, once: the map with the register's seal, then two cards of explanation.</summary>
    Routine Welcome()
    {
        yield return ShowSeal();
        gameManager.isShowedSql = true;
        ShowPage(firstIntro);
    }

    /// <summary>Shows the card with the two fields, or the last result if it has clues that aren't taken yet.</summary>
    public void StartUsing()
    {
        playerdata.getSql = true;       // from now on the introduction is skipped
        var persons = FindLastPerson();
        if (!HasNewClues(persons))
        {
            RaiseCard();
            return;
        }
        ShowPage(resultPage);
        ShowResult(persons);
        HasResult = true;
    }

    /// <summary>Repeats the last search that had a result. Returns an empty list if there was none.</summary>
    static List<string[]> FindLastPerson() =>
        playerdata.asked is [var name, var fact] ? gameManager.sqlManager.FindPerson(name, fact) : [];

    static bool HasNewClues(List<string[]> persons) => !persons.SelectMany(SqlItem.Clues).All(Clue.IsOwned);

    // --- notes that are dropped beside the fields --------------------------------------------------------------

    /// <summary>The field for a clue: the first for names, the second for all others. Null during a search.</summary>
    public INoteTarget? FieldFor(ClueRow clue)
    {
        if (isSearching) return null;
        // The notes list nicknames as names, too. But a nickname is the person's chat account, which is a fact to the register.
        var isNickname = gameManager.sqlManager.IsFact(Clue.Text(clue));
        var isName = Clue.IsName(clue) && !isNickname;
        return isName ? nameField : factField;
    }

    /// <summary>Returns the key of the reason why a note dropped on a field is refused, "" if it belongs there.</summary>
    string WhyNotIn(DragInputField field, ClueRow clue)
    {
        if (isSearching) return "^search_going";
        if (FieldFor(clue) == field) return "";
        return field == nameField ? "^sql_notname" : "^sql_notfact";
    }

    void INoteTarget.Drop(ClueRow clue)
    {
        if (FieldFor(clue) is not { } field || !field.Accepts(clue)) return;
        SearchAgain();      // shows the fields in place of a result
        field.Drop(clue);
    }

    // --- a search ----------------------------------------------------------------------------------------------

    public void StartSearch()
    {
        if (isSearching || !HasName || !HasFact) return;
        isSearching = true;
        var (name, fact) = (nameField.Content.Trim(), factField.Content.Trim());
        var persons = gameManager.sqlManager.FindPerson(name, fact);
        var isFound = persons.Count > 0;
        playerdata.asked = isFound ? [name, fact] : [];
        gameManager.saveManager.SavePlayerData();
        var why = isFound ? "" : NotFoundReason(name, fact);
        Run(Search(persons, why));
    }

    static string NotFoundReason(string name, string fact)
    {
        if (!gameManager.sqlManager.IsName(name)) return "^sql_noname";
        return gameManager.sqlManager.IsFact(fact) ? "^sql_other" : "^sql_nofact";
    }

    /// <param name="persons">The records that were found; empty if there is none.</param>
    /// <param name="why">Key of the reason why no person was found.</param>
    Routine Search(List<string[]> persons, string why)
    {
        var isFound = persons.Count > 0;
        var isNameUnknown = why == "^sql_noname";
        yield return LowerCard();
        var isOnlyFactWrong = !isFound && !isNameUnknown;       // then the name stays, for another fact
        if (!isOnlyFactWrong) nameField.Clear();
        factField.Clear();
        StartMachine();
        Run(ShowRoute());
        var allLines = I18N.Say("^sql_run").Split('\n');
        var lines = isFound ? allLines : allLines[..LinesWhenNotFound];
        foreach (var line in lines)
        {
            TypeLine(line);
            TypewriterEffect.PlayKeySound();
            yield return LineSeconds;
        }
        ShowResult(persons, why);
        looseCharacters.OnMachineFinished(isFound);     // shows a warning sign after several failures in a row
        isSearching = false;
        HasResult = true;
    }

    /// <summary>Shows changing places in the machine until the search ends.</summary>
    Routine ShowRoute()
    {
        var route = I18N.Say("^sql_route").Split('\n');
        var shown = 0;
        while (!HasResult)
        {
            machineText.Content = route[shown % route.Length];
            shown++;
            yield return 0.06f;
        }
    }

    /// <summary>Removes the result, if there is one, and shows the card with the fields again.</summary>
    public void SearchAgain()
    {
        if (!HasResult) return;
        HasResult = false;
        resultLines.DestroyChildren();
        RaiseCard();
    }
}
