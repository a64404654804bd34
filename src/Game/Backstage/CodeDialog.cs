using static Game.Theme;

namespace Game;

/// <summary>
/// The code window. It opens beside a letter and waits for one phrase of it. When the player takes or types that phrase, the
/// code runs, and any key opens the back door. Taking another clue closes the window. If the phrase is owned already, the code
/// runs at once.
/// </summary>
sealed class CodeDialog : CustomDialog
{
    const float FlashTime = 0.2f, CodeDelay = 1.5f, MessageTypingTime = 0.6f, LineTypingTime = 0.05f;
    const int MaxLines = 42, FlashCount = 6;

    /// <summary>A message to the player: the phrase is in the letter.</summary>
    const string LetterHint = "^code_letter";

    static readonly SKColor codeColor = new(0xFFF0C987);

    readonly Image door = Picture("Backstage/backdoor", Framing.Cover);
    readonly CodeRun listing = new(codeColor, MaxLines);
    readonly InputField command = TextField();
    readonly Text downloadRate = OneLine("", Small, Soft, TextAlign.Right, font: "mono");
    readonly Panel redFlash = Block(Danger);
    readonly SceneObject form;
    readonly SceneObject openMessage;
    bool isRunning;     // since the right phrase was taken or typed
    bool waitsForKey;   // while any key opens the back door

    /// <summary>The clues that contain the phrase. Owning one of them opens the back door.</summary>
    static string[] PhraseClues => FindIds(RowName.Backstage);

    [Sample(":run", Chapter = "110004", After = 24)]
    static void Running() => Windows.Open<CodeDialog>(dialog => dialog.Delay(1, () => dialog.RunCode()));

    [Template(WindowName.Code)]
    CodeDialog()
    {
        width = 560;
        height = 528;
        form = MakeForm();
        openMessage = MakeOpenMessage();
        redFlash.Object.Alpha = 0;
        var doorFrame = new SceneObject("view").ClipChildren();
        Window(this, "wellnigh.nine", icon: "server", color: new(0xFF0B191E), content:
        [
            doorFrame.Fill().WithChildren(door.AlongTop(top: -30, height: 459)),
            form.Fill(),
            openMessage.AlongBottom(height: 124).Hide(),
            redFlash.Fill(),
        ]);
        this.At(656, -256);        // beside the letter and below the questions; covers the evidence box's button
    }

    /// <summary>Makes the terminal: the code, and below it the field for the phrase.</summary>
    SceneObject MakeForm()
    {
        command.Style = command.Style with { Font = "mono", Color = codeColor };
        command.Submitted += OnTyped;
        return Group("form",
            listing.Name("img_code").Fill(left: 24, top: 16, right: 24, bottom: 78),
            command.InFrame().AlongBottom(bottom: 16, height: 48, left: 16, right: 170),
            downloadRate.FromBottomRight(24, 25, 130, 30));
    }

    /// <summary>Makes the message that the door is open, and that any key leads through it.</summary>
    static SceneObject MakeOpenMessage()
    {
        var title = OneLine("^missionresult13", Title, codeColor, TextAlign.Center, bold: true);
        var keyHint = OneLine("^prologue_start", Title, Ink, TextAlign.Center);
        return Block(new(0xE60B191E)).WithChildren(
            title.AlongTop(top: 16, height: 44, sides: 16),
            keyHint.Name("anykey").AlongTop(top: 64, height: 44, sides: 16));
    }

    /// <summary>Gives the player the clue if the right phrase was typed.</summary>
    void OnTyped()
    {
        var typed = command.Text.Trim(' ', '.', '。', '"', '“', '”');
        var rightClue = Array.Find(PhraseClues, clue => I18N.instance.Matches(Clue.Row(clue)!.message, typed));
        if (rightClue is null)
        {
            listing.Add(LetterHint, MessageTypingTime);
            command.MarkWrong();
            return;
        }
        Clue.Give([rightClue]);
    }

    /// <summary>When the window has opened: says what the code waits for, or runs it if the player owns the phrase.</summary>
    protected override void AfterShowSize()
    {
        listing.Add("^code_waits", MessageTypingTime);
        listing.Add(LetterHint, MessageTypingTime);
        Repeat(first: 0, every: 1, ShowDownloadRate);
        Clue.Highlight(PhraseClues);
        if (PhraseClues.Any(Clue.IsOwned)) RunCode();
    }

    /// <summary>Shows a random number, as if something were being loaded.</summary>
    void ShowDownloadRate()
    {
        var rate = RandomSource.Shared.NextSingle() * 255;
        downloadRate.Content = FormattableString.Invariant($"{rate:0.00}KB/s");
    }

    protected override void Created() => Home.CaseEvidence.ClueFiled += OnClueFiled;

    protected override void Destroyed()
    {
        if (gameManager.homeScene is { } home) home.CaseEvidence.ClueFiled -= OnClueFiled;
    }

    /// <summary>Runs the code if the right clue was taken, or closes the window.</summary>
    void OnClueFiled(string clue)
    {
        if (IsClosing) return;
        if (!PhraseClues.Contains(clue)) Hide();
        else if (!isRunning) RunCode();
    }

    void RunCode() => Run(PlayCode());

    /// <summary>Flashes red, runs the code, then waits for any key.</summary>
    Routine PlayCode()
    {
        isRunning = true;
        command.ReadOnly = true;
        gameManager.soundManager.PlaySound(Sounds.LockClicks);
        SetFront();         // the player has just taken the phrase from the letter
        door.Object.FadeTo(0.2f, FlashCount * FlashTime);
        yield return FlashRed();
        yield return CodeDelay;
        yield return TypeCode();
        SetFront();         // the player may have turned to another window meanwhile
        yield return form.FadeTo(0, FlashTime);
        door.Object.FadeTo(1, FlashTime);
        openMessage.Active = true;
        openMessage.Find("anykey")!.FadeTo(0.65f, 0.8f).Loop(backAndForth: true);
        gameManager.soundManager.PlayHackerSound(HackerSounds.RepairBegins);
        waitsForKey = true;
    }

    Routine FlashRed()
    {
        for (var i = 0; i < FlashCount; i++)
        {
            var isBright = i % 2 == 0;
            yield return redFlash.Object.FadeTo(isBright ? 0.4f : 0.15f, FlashTime);
        }
        redFlash.Object.FadeTo(0, FlashTime);
    }

    /// <summary>Types the listing, one line in each frame. It is only decoration: lines that are too long are left out.</summary>
    Routine TypeCode()
    {
        foreach (var line in CodeRun.Listing.Where(listing.Fits))
        {
            listing.Add(line, LineTypingTime);
            yield return null;
        }
    }

    protected override void Frame()
    {
        if (!waitsForKey || !Stage.Current.Input.AnyHeld) return;
        waitsForKey = false;
        Hide();
        Windows.OpenOrFocus(HoutaiPanel.Path);
    }
}
