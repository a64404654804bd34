using Data;
using Engine;

namespace Game;

/// <summary>A field that is filled by dropping a clue note on it, or by pasting; never by typing.</summary>
public sealed partial class DragInputField : Component, ITakesNotes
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
    internal Keypad? Keys { get; set; }

    /// <summary>Empties the field.</summary>
    public void Init() => SetContent("", false);

    /// <param name="isgoto">The player filled the field; false when the game does.</param>
    public void SetContent(string content, bool isgoto)
    {
        Content = content;
        Forgive();
        // Literally: what a player pastes may look like a key or like markup.
        txt_content.Content = ispassword ? new string('*', content.Length) : iswifipassword ? content.Replace(".", "") : content;
        Rest();
        if (isgoto) Filled?.Invoke(content);
    }

    /// <summary>What belongs here; another field beside it takes the rest.</summary>
    internal Predicate<ClueRow>? Wants { get; set; }

    /// <summary>Pictures have no words for it.</summary>
    public bool Takes(ClueRow clue) => clue.form is not (3 or 4) && Wants?.Invoke(clue) != false;
    public void Drop(ClueRow clue) => SetContent(Clue.Text(clue), true);

    public void Decline(ClueRow clue)
    {
        if (clue.form is 3 or 4) Explain("^field_picture");
    }

    /// <summary>A dragged note comes over the field.</summary>
    public void SetEnter() => Light(true);

    /// <summary>It has left again.</summary>
    public void SetExit() => Light(false);
}
