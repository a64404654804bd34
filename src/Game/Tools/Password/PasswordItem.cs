using Engine;

namespace Game;

/// <summary>One slot of the cracker. It takes one kind of fact and says what the fact is worth.</summary>
public sealed partial class PasswordItem : Component
{
    internal const int OtherWord = 7;
    const float ReadDelay = 0.2f;

    PasswordDialog1 passwordDialog1 = null!;
    DragInputField input = null!;
    ClueRow? countedClue;
    ClueRow[] matches = [];     // the clues that say what stands here, for whatever slot

    /// <summary>1 name, 2 birth, 3 mail, 4 telephone, 5 address, 6 account, 7 another word.</summary>
    public int itemType { get; private init; }

    /// <summary>The clue that the slot counts, "0" for none.</summary>
    public string itemid => countedClue?.ID.ToString() ?? "0";

    public string Entry => input.Content;

    /// <summary>It has changed and is about to be read.</summary>
    public bool IsChanging { get; private set; }

    /// <summary>Puts a text in, as if the player had.</summary>
    public void Put(string text) => input.SetContent(text, true);

    public void Clear()
    {
        input.Init();
        Input_change();
    }

    void Input_change()
    {
        IsChanging = true;
        ShowState();
        StopTimers(InputEnd);
        Delay(ReadDelay, InputEnd);
    }

    /// <summary>Reads the slot: a text counts when a clue of this chapter says the same, whoever found it out.</summary>
    public void InputEnd()
    {
        var text = Entry.Trim();
        matches = text == "" ? [] : [.. gameManager.dataManager.GetAllItems(Chapter.Current.Code).Where(clue => string.Equals(Clue.Text(clue).Trim(), text, StringComparison.OrdinalIgnoreCase))];
        var clue = Array.Find(matches, clue => clue.passwordnumber == itemType);
        if (clue != countedClue)
        {
            if (countedClue is not null) passwordDialog1.MinusItem(countedClue);
            countedClue = clue;
            if (clue is not null) passwordDialog1.SetItem(clue);
        }
        IsChanging = false;
        ShowState();
    }

    /// <summary>Some password of the story takes this kind of fact.</summary>
    static bool IsNeeded(int type) => gameManager.dataManager.dic1.Values.Any(clue => clue.passwordnumber == type);

    /// <summary>Name of the slot in which it counts what stands here; null when it does here, or nowhere.</summary>
    string? OtherSlot => countedClue is null && Array.Find(matches, clue => clue.passwordnumber != 0) is { } other ? I18N.Say("^password_slot" + other.passwordnumber) : null;

    /// <summary>For whoever has tried it here in vain; "" when it isn't that.</summary>
    internal string MisplacedReason => OtherSlot is { } other ? I18N.Say("^password_failed_slot", Entry, other) : "";

    /// <summary>Why what stands here doesn't help; "" when it does.</summary>
    string ProblemText()
    {
        if (Entry.Trim() == "" || IsChanging) return "";
        if (countedClue is null) return OtherSlot is { } other ? I18N.Say("^password_otherslot", other) : I18N.Say(matches.Length > 0 ? "^password_unused" : "^password_misfit");
        return passwordDialog1.IsOfSuspect(countedClue) ? "" : I18N.Say("^password_somebody");
    }
}
