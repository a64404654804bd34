using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>
/// The console of a locked machine: an input line, the steps of the break-in, running code
/// and a status. The object itself is the input line; the window places the other parts.
/// </summary>
sealed class InvadeConsole : Component
{
    public const float LineHeight = 60;

    readonly string prompt;
    readonly Func<string, bool> tryInput;
    readonly Text label = OneLine("^invade01_label01", Body, Brand.Soft);
    readonly InputField input = TextField(maxLength: 60);
    readonly Button enterButton;

    bool isBusy;        // the machine is at work, and input is ignored
    bool isRefused;     // from a wrong address until the player changes or sends the input

    public InvadePojieBox Steps { get; }
    public InvadeCodeRun Code { get; } = new();
    public Text Status { get; }

    /// <param name="prompt">The status while the console waits for an address.</param>
    /// <param name="tryInput">Handles what the player types. Returns true if it was the right address.</param>
    public InvadeConsole(string prompt, Text status, Func<string, bool> tryInput, params (string Icon, string Caption)[] steps)
    {
        this.prompt = prompt;
        this.tryInput = tryInput;
        Status = status;
        Status.SetText(prompt);
        Steps = new InvadePojieBox(steps);
        input.Style = input.Style with { Font = "mono", Color = Brand.Accent };
        input.Submitted += PressEnter;
        input.Changed += OnChanged;
        enterButton = MainButton("^invade_enter", input.Submit, "forward", Brand);
        this.WithChildren(
            label.FromLeft(0, 170, LineHeight),
            input.InFrame().Fill(left: 180, right: 220),
            enterButton.Name("btn_enter").FromRight(0, 200, LineHeight));
    }

    void OnChanged(string text)
    {
        if (text != "") gameManager.soundManager.PlaySound($"typing/{RandomSource.Shared.Next(5)}");
        var isMessageShown = isRefused && !isBusy;      // about the wrong address
        if (!isMessageShown) return;
        isRefused = false;
        ShowStatus(prompt);
    }

    public void PressEnter()
    {
        if (isBusy)
        {
            Object.Pulse(1.02f);
            return;
        }
        isRefused = false;      // tryInput sets this again if the address is wrong
        var isRightAddress = tryInput(input.Text.NormalizeInput());
        if (isRightAddress) input.Text = ""; else input.MarkWrong();
    }

    /// <summary>Says after a moment that the address is wrong. The message stays until the player corrects it.</summary>
    public void Refuse(float delay)
    {
        isBusy = true;
        isRefused = true;
        Steps.FillStep(number: 1, success: false);
        Run(ShowRefusal(delay));
    }

    Routine ShowRefusal(float delay)
    {
        yield return delay;
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        ShowStatus("^invade_nobody", bad: true);
        isBusy = false;
    }

    /// <summary>Blocks the input once the address is right: the rest runs by itself.</summary>
    public void Lock()
    {
        isBusy = true;
        input.ReadOnly = true;
        enterButton.Interactable = false;
        ShowStatus("");       // clears the question
    }

    /// <summary>Accepts input again once the machine is open.</summary>
    public void Unlock(string placeholder)
    {
        isBusy = false;
        label.SetText(">");
        input.InFrame().Fill(left: 34, right: 220);        // wider, because the label is shorter now
        input.ReadOnly = false;
        input.Placeholder = I18N.Say(placeholder);
        enterButton.Interactable = true;
    }

    public void CompleteStep(int step)
    {
        Steps.CompleteStep(step);
        PlaySound("right");
    }

    public void ShowStatus(string words, bool bad = false)
    {
        Status.SetText(words);
        Status.Color = bad ? Alarm : Brand.Ink;
    }

    /// <summary>Fills the line on behalf of the machine.</summary>
    /// <param name="caption">Shown before the line.</param>
    public void SetLine(string caption, string text = "")
    {
        label.SetText(caption);
        input.Text = text;
    }

    /// <summary>Fills the line with what the player would type. Typing replaces it.</summary>
    public void Suggest(string text)
    {
        input.Text = text;
        input.SelectAll();
    }

    public void Focus() => input.Focus();
}
