using static Game.PasswordDialog1;
using static Game.Theme;

namespace Game;

/// <summary>A slot of the password cracker. It takes one kind of clue and shows how much the clue counts.</summary>
public sealed class PasswordItem : Component
{
    internal const int OtherWord = 7;
    internal const float Height = 98;
    const float ReadDelay = 0.2f;

    readonly PasswordDialog1 cracker;
    readonly DragInputField input = DropField(brand: Brand);
    readonly Panel lamp = new() { Radius = 6, TakesPointer = false };
    readonly Text worth = OneLine("", Small, align: TextAlign.Right);
    readonly Button clear;

    ClueRow? countedClue;
    ClueRow[] matchingClues = [];     // all clues with the text in this slot, also those for other slots

    /// <summary>Kind of clue: 1 name, 2 birth, 3 mail, 4 telephone, 5 address, 6 account, 7 another word.</summary>
    public int itemType { get; }

    /// <summary>True if the clue is of this slot's kind.</summary>
    internal bool Takes(ClueRow clue) => clue.passwordnumber == itemType;

    /// <summary>Id of the clue that counts in this slot; "0" if there is none.</summary>
    public string itemid => countedClue?.ID.ToString() ?? "0";

    public string Entry => input.Content;

    /// <summary>True from a change until the text is evaluated, a moment later.</summary>
    public bool IsChanging { get; private set; }

    /// <param name="type">Kind of clue that the slot takes, see <see cref="itemType"/>.</param>
    internal PasswordItem(PasswordDialog1 cracker, int type)
    {
        this.cracker = cracker;
        itemType = type;
        if (!IsNeeded(type)) input.NotNeededReason = "^password_noslot";
        input.Filled += _ => OnChanged();
        clear = IconButton("close", Clear, 36, brand: Brand);
        this.Name("slot" + type).WithChildren(
            lamp.FromTopLeft(2, 9, 12, 12),
            OneLine("^password_slot" + type, Small, Brand.Ink, bold: true).AlongTop(height: 30, left: 24),
            worth.FromTopRight(0, 0, 280, 30),
            input.AlongTop(top: 34, height: 58).WithChildren(clear.FromRight(8).Name("clear")));
        ShowState();
    }

    /// <summary>Fills the slot as if the player had typed the text.</summary>
    public void Put(string text) => input.SetContent(text, isEntered: true);

    public void Clear()
    {
        input.Clear();
        OnChanged();
    }

    void OnChanged()
    {
        IsChanging = true;
        ShowState();
        StopTimers(Evaluate);
        Delay(ReadDelay, Evaluate);
    }

    /// <summary>Evaluates the text. It counts if a clue of this slot's kind says the same, found or not.</summary>
    public void Evaluate()
    {
        var text = Entry.Trim();
        var allClues = gameManager.dataManager.GetAllItems(Chapter.Current.Code);
        matchingClues = text == "" ? [] : [.. allClues.Where(SaysTheSame)];
        var clue = Array.Find(matchingClues, Takes);
        if (clue != countedClue)
        {
            if (countedClue is not null) cracker.RemoveClue(countedClue);
            countedClue = clue;
            if (clue is not null) cracker.AddClue(clue);        // adds its percent
        }
        IsChanging = false;
        ShowState();

        bool SaysTheSame(ClueRow clue) => string.Equals(Clue.Text(clue).Trim(), text, StringComparison.OrdinalIgnoreCase);
    }

    public void InputEnd() => Evaluate();       // old name

    /// <summary>True if some password of the story needs this kind of clue.</summary>
    static bool IsNeeded(int type) => Tables.Clues.Values.Any(clue => clue.passwordnumber == type);

    /// <summary>Name of the slot where the text would count; null if it counts here or nowhere.</summary>
    string? OtherSlot
    {
        get
        {
            if (countedClue is not null) return null;
            var other = Array.Find(matchingClues, clue => clue.passwordnumber != 0);
            return other is null ? null : I18N.Say("^password_slot" + other.passwordnumber);
        }
    }

    /// <summary>Explains after a failed run that the text belongs in another slot; "" if it doesn't.</summary>
    internal string MisplacedReason => OtherSlot is { } other ? I18N.Say("^password_failed_slot", Entry, other) : "";

    /// <summary>Explains why the text doesn't count; "" if it does.</summary>
    string ProblemText()
    {
        if (Entry.Trim() == "" || IsChanging) return "";
        if (countedClue is not null) return cracker.IsOfSuspect(countedClue) ? "" : I18N.Say("^password_somebody");
        if (OtherSlot is { } other) return I18N.Say("^password_otherslot", other);
        var isFactWithoutUse = matchingClues.Length > 0;        // the fact is correct, but no password contains it
        return I18N.Say(isFactWithoutUse ? "^password_unused" : "^password_misfit");
    }

    /// <summary>Shows how much the text counts, or why it doesn't.</summary>
    internal void ShowState()
    {
        clear.Object.Active = Entry != "";
        var hasProblem = ProblemText() != "";
        var okColor = countedClue is null ? Brand.Line : Brand.Accent;
        lamp.Color = hasProblem ? Danger : okColor;
        worth.Color = hasProblem ? Warning : Brand.Accent;
        worth.SetText(() => hasProblem ? ProblemText() : PercentText());

        string PercentText()
        {
            if (countedClue is null) return "";
            var percent = PercentOf(countedClue);
            return percent > 0 ? $"+{percent}%" : I18N.Say("^password_nopart");
        }
    }
}
