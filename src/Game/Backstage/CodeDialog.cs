using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>
/// The code window. It opens beside a letter and waits for one phrase of it. When the player takes or types that phrase, the code runs, and any key
/// opens the back door. Taking another clue closes the window. If the phrase is owned already, the code runs at once.
/// </summary>
sealed class CodeDialog : CustomDialog
{
    const float FlashTime = 0.2f, CodeDelay = 1.5f, LineTypingTime = 0.05f;
    const int MaxLines = 42;

    static readonly SKColor codeColor = new(0xFFF0C987);

    /// <summary>The clues that contain the phrase. Owning one of them opens the back door.</summary>
    static string[] PhraseClues => FindIds(RowName.Backstage);

    readonly Image door = Picture("Backstage/backdoor", Framing.Cover);
    Panel img_red = null!;
    CodeRun listing = null!;
    Text txt_download = null!;
    readonly InputField command = TextField();
    SceneObject form = null!, open = null!;
    bool isRunning;     // since the right phrase was taken or typed
    bool waitsForKey;   // while any key opens the back door

    [Sample(":run", Chapter = "110004", After = 24)]
    static void Running() => Windows.Open<CodeDialog>(dialog => dialog.Delay(1, () => dialog.RunCode()));

    [Template(WindowName.Code)]
    static SceneObject Look()
    {
        var dialog = new CodeDialog
        {
            width = 560, height = 528, listing = CodeRun.Make(codeColor, MaxLines),
            img_red = new Panel { Color = Danger, TakesPointer = false }, txt_download = OneLine("", Small, Soft, TextAlign.Right, font: "mono"),
        };
        dialog.command.Style = dialog.command.Style with { Font = "mono", Color = codeColor };
        dialog.command.Submitted += dialog.OnTyped;
        var commandFrame = dialog.command.InFrame();
        dialog.form = Group("form",
            dialog.listing.Fill(left: 24, top: 16, right: 24, bottom: 78).Name("img_code"),
            commandFrame.AlongBottom(bottom: 16, height: 48, left: 16, right: 170),
            dialog.txt_download.FromBottomRight(24, 25, 130, 30)).Fill();
        dialog.open = Block(new SKColor(0xE60B191E)).AlongBottom(height: 124).WithChildren(
            Label("^missionresult13", Title, codeColor, TextAlign.Center, bold: true, wrap: false).AlongTop(top: 16, height: 44, sides: 16),
            Label("^prologue_start", Title, Ink, TextAlign.Center, wrap: false).Name("anykey").AlongTop(top: 64, height: 44, sides: 16)).Object.Hide();
        dialog.img_red.Object.Alpha = 0;
        Window(dialog, "wellnigh.nine", icon: "server", color: new(0xFF0B191E), content:
        [
            new SceneObject("view") { ClipRadius = 0 }.Fill().WithChildren(dialog.door.AlongTop(top: -30, height: 459)),
            dialog.form, dialog.open, dialog.img_red.Fill(),
        ]);
        return dialog.At(656, -252);        // beside the letter, and below the questions
    }

    /// <summary>Gives the player the clue if the right phrase was typed.</summary>
    void OnTyped()
    {
        var typed = command.Text.Trim(' ', '.', '。', '"', '“', '”');
        if (Array.Find(PhraseClues, clue => I18N.instance.Matches(Clue.Row(clue)!.message, typed)) is { } right)
        {
            Clue.Give([right], highlight: false);
            return;
        }
        listing.Add("^code_letter", 0.6f);      // says again that the phrase is in the letter
        command.MarkWrong();
    }

    /// <summary>When the window has opened: says what the code waits for, or runs it if the player owns the phrase.</summary>
    protected override void AfterShowSize()
    {
        listing.Add("^code_waits", 0.6f);
        listing.Add("^code_letter", 0.6f);
        Repeat(0, 1, () => txt_download.Content = FormattableString.Invariant($"{Random.Shared.NextSingle() * 255:0.00}KB/s"));
        Clue.Highlight(PhraseClues);
        if (PhraseClues.Any(Clue.IsOwned)) RunCode();
    }

    protected override void Created() => gameManager.homeScene!.notebook.ClueFiled += OnClueFiled;

    protected override void Destroyed()
    {
        if (gameManager.homeScene is { } home) home.notebook.ClueFiled -= OnClueFiled;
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
        isRunning = command.ReadOnly = true;
        gameManager.soundManager.PlaySound(Sounds.LockClicks);
        SetFront();         // the player has just taken the phrase from the letter
        door.Object.FadeTo(0.2f, 6 * FlashTime);
        for (var i = 0; i < 6; i++) yield return img_red.Object.FadeTo(i % 2 == 0 ? 0.4f : 0.15f, FlashTime);
        img_red.Object.FadeTo(0, FlashTime);
        yield return CodeDelay;
        // The code is only decoration: lines that are too long are left out.
        foreach (var line in CodeRun.Listing.Where(listing.Fits))
        {
            listing.Add(line, LineTypingTime);
            yield return null;
        }
        SetFront();         // the player may have turned to another window meanwhile
        yield return form.FadeTo(0, FlashTime);
        door.Object.FadeTo(1, FlashTime);
        open.Active = true;
        open.Find("anykey")!.FadeTo(0.65f, 0.8f).Loop(backAndForth: true);
        gameManager.soundManager.PlayHackerSound(HackerSounds.RepairBegins);
        waitsForKey = true;
    }

    protected override void Frame()
    {
        if (!waitsForKey || !Stage.Current.Input.AnyHeld) return;
        waitsForKey = false;
        Hide();
        Windows.OpenOrFocus(HoutaiPanel.Path);
    }
}
