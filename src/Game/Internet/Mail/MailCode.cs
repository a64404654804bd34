using static Game.Posthorn;

namespace Game;

/// <summary>The lock of a letter, which opens with a word from a clue.</summary>
public sealed class MailCode : Component, IHasFields
{
    readonly DragInputField input = DropField(brand: Brand);
    readonly Text prompt = OneLine("", brand: Brand);
    readonly Panel sheet = new() { Radius = 10 };

    Letter Letter { get; set; } = null!;      // set by Init

    /// <summary>True while the prompt says where to find the word, which is outdated once the player has it.</summary>
    bool mentionsBoard;

    [Sample]
    static void Sample() => BrowserMail.SampleLocked();

    [Template("Browser/mail_code")]
    MailCode()
    {
        ShowPrompt();
        input.Filled += _ => ShowPrompt();      // replaces the message about the last word
        input.Filled += _ => RefuseIfTooEarly();
        // The missing note is the word. A click on the field shows which board gives it.
        input.TryExplainMissingNote = TryExplainBoard;
        var lockIcon = Icon("lock", 28, Brand.Accent);
        var openButton = MainButton("^email_code03", TryWord, brand: Brand);
        Object.With(sheet);
        this.At(0, 0, MailInfo.TextWidth, 172).WithChildren(
            lockIcon.FromTopLeft(32, 30),
            prompt.AlongTop(top: 28, height: 34, left: 76, right: 32),
            input.AlongTop(top: 84, height: 56, left: 32, right: 232),
            openButton.Name("btn_sure").FromTopRight(32, 84, 184, 56));
    }

    /// <summary>Finds the letter that a word unlocks.</summary>
    internal static Letter? LetterFor(ClueRow word) =>
        Tables.Letters.Values.FirstOrDefault(mail => mail.HasLock && mail.reasoningID == "#" + word.ID);

    /// <summary>Id of the clue whose text opens the lock.</summary>
    string WordClue => Letter.reasoningID[1..];

    bool HasWord => Clue.IsOwned(WordClue);

    /// <summary>Sets the letter that this lock protects.</summary>
    public void Init(Letter mail) => Letter = mail;

    INoteTarget IHasFields.FieldFor(ClueRow clue) => input;
    void INoteTarget.SetEnter() => input.SetEnter();
    void INoteTarget.SetExit() => input.SetExit();

    protected override void Frame()
    {
        if (mentionsBoard && HasWord) ShowPrompt();
    }

    /// <summary>Tries the word in the field.</summary>
    public void TryWord()
    {
        if (input.Content == "")
        {
            input.ExplainInput();
            return;
        }
        var word = I18N.Say(Tables.Clues[WordClue].message);
        if (word == "" || input.Content.Trim() != word)
        {
            ShowWrong();
            return;
        }
        Home.browserMail!.MarkUnlocked(Letter);
        Object.GetAbove<MailInfo>()!.ShowUnlocked();
    }

    /// <summary>If the story doesn't allow the word yet, warns the player and empties the field.</summary>
    public void RefuseIfTooEarly()
    {
        if (gameManager.IsTestMode) return;
        var warning = Consequences.For(StoryEvent.Code, Letter.ID.ToString());
        if (warning.Length == 0) return;
        Consequences.Do(warning);
        input.Clear();
    }

    // Old names.
    public void Sure() => TryWord();
    public void CanSearch() => RefuseIfTooEarly();

    void ShowPrompt()
    {
        mentionsBoard = false;
        SetPrompt("^email_code01", Brand.Ink, Brand.Ground, Brand.Line);
    }

    /// <summary>Says that the word is wrong, and where to find the right one if the player doesn't have it.</summary>
    void ShowWrong()
    {
        mentionsBoard = !HasWord;
        var paleAccent = Brand.Sheet.Mix(Brand.Accent, 0.08f);
        SetPrompt(HasWord ? "^email_code04" : "^email_code02", ink: Brand.Accent, ground: paleAccent, border: Brand.Accent);
        TryLeadToBoard();
    }

    /// <summary>Leads to the board that gives the word. Returns false if none does, or if the player has the word.</summary>
    bool TryExplainBoard()
    {
        if (!TryLeadToBoard()) return false;
        mentionsBoard = true;
        SetPrompt("^email_code05", Brand.Ink, Brand.Ground, Brand.Line);
        return true;
    }

    /// <summary>Leads the player to the board that gives the word. Returns false if that isn't possible or necessary.</summary>
    bool TryLeadToBoard() => !HasWord && gameManager.reasoningManager?.GuideToBoard(WordClue) == true;

    void SetPrompt(string words, SKColor ink, SKColor ground, SKColor border)
    {
        prompt.SetText(words);
        prompt.Color = ink;
        sheet.Color = ground;
        sheet.Border = border;
    }
}
