using Engine;

namespace Game;

/// <summary>A field that is filled by dropping a clue note on it, or by pasting; never by typing.</summary>
public sealed partial class DragInputField : NoteField
{
    public Text txt_content = null!, txt_placeholder = null!;

    /// <summary>Shows asterisks.</summary>
    public bool ispassword;

    /// <summary>Shows the text without its dots.</summary>
    public bool iswifipassword;

    /// <summary>What was put into the field, a password unmasked.</summary>
    public string Content { get; private set; } = "";

    /// <summary>The password of a password field, else empty.</summary>
    public string pw => ispassword ? Content : "";

    /// <summary>Called when the player has filled the field, for search boxes that start at once.</summary>
    public event Action<string>? Filled;

    /// <summary>What stands on no note is typed on these.</summary>
    internal Keypad? Keys { get; set { field = value; ResetLook(); } }

    /// <summary>Key of why nothing is wanted here; null where something is.</summary>
    internal string? Idle { get; set { field = value; ResetLook(); } }

    /// <summary>Empties the field.</summary>
    public void Init() => SetContent("", false);

    /// <param name="isgoto">The player filled the field; false when the game does.</param>
    public void SetContent(string content, bool isgoto)
    {
        (Content, holdsNote) = (content, false);
        // Literally: what a player pastes may look like a key or like markup.
        txt_content.Content = ispassword ? new string('*', content.Length) : iswifipassword ? content.Replace(".", "") : content;
        ResetLook();
        if (isgoto) Filled?.Invoke(content);
    }

    /// <summary>Returns the key of the reason why a note doesn't fit this field, "" if it fits. Any words fit by default.</summary>
    internal Func<ClueRow, string>? Misfit { get; set; }

    public override string WhyNot(ClueRow clue) => base.WhyNot(clue) is { Length: > 0 } why ? why : Misfit?.Invoke(clue) ?? "";
    public override void Drop(ClueRow clue)
    {
        SetContent(Clue.Text(clue), true);
        holdsNote = true;
    }

    bool holdsNote;        // and not typed on the keys beside it

    /// <summary>Its note can't be there yet: shows what gives it. False when it may be.</summary>
    internal Func<bool>? LeadsOn { get; set; }

    /// <summary>A player wants to type, or the field is empty.</summary>
    internal void Explain()
    {
        if (LeadsOn?.Invoke() == true) return;
        var how = Idle ?? (Keys is null ? "^field_notes" : "^field_word");
        if (Content == "") Explain(how); else Reason.Say(how);
    }

    /// <summary>A key of the keypad beside it; null takes the last character back.</summary>
    internal void Touch(string? key) => SetContent(holdsNote ? key ?? "" : key is not null ? Content + key : Content == "" ? "" : Content[..^1], true);
}
