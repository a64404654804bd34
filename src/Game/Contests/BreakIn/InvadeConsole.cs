using Engine;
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
    readonly Action<string> onTyped;
    readonly Text label = OneLine("^invade01_label01", Body, Brand.Soft);
    readonly InputField input = TextField(maxLength: 60);
    readonly Button enterButton;

    /// <summary>True while the machine is at work and input is ignored.</summary>
    bool isBusy;
    /// <summary>True from a wrong address until the player changes or sends the input.</summary>
    bool isRefused;

    /// <summary>True once the machine is open. Then only the word that leaves is accepted.</summary>
    bool isInside;

    public InvadePojieBox Steps { get; }
    public InvadeCodeRun Code { get; } = new();
    public Text Status { get; }

    /// <param name="prompt">The status while the console waits for an address.</param>
    /// <param name="onTyped">Called with each input that isn't empty.</param>
    public InvadeConsole(string prompt, Text status, Action<string> onTyped, params (string Icon, string Caption)[] steps)
    {
        this.prompt = prompt;
        this.onTyped = onTyped;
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
        if (isRefused && !isBusy) ShowPrompt();     // typing removes the message about the wrong address
    }

    public void PressEnter()
    {
        if (isBusy)
        {
            Object.Pulse(1.02f);
            return;
        }
        isRefused = false;
        onTyped(input.Text.NormalizeInput());       // calls Refuse, which sets isRefused, if the address is wrong
        // Once the machine is open, all input is marked as wrong. The player doesn't see that after the only
        // valid command, which leaves: it closes the window, or opens a question that covers the line.
        var isMarked = isRefused || isInside;
        if (isMarked) input.MarkWrong(); else input.Text = "";
    }

    void ShowPrompt()
    {
        isRefused = false;
        ShowStatus(prompt);
    }

    /// <summary>Says after a moment that the address is wrong. The message stays until the player corrects it.</summary>
    public void Refuse(float delay)
    {
        isBusy = true;
        isRefused = true;
        Steps.StepLoading(number: 1, success: false);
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
        isInside = true;
        isBusy = false;
        label.SetText(">");
        input.InFrame().Fill(left: 34, right: 220);        // wider, because the label is shorter now
        input.ReadOnly = false;
        input.Placeholder = I18N.Say(placeholder);
        enterButton.Interactable = true;
    }

    public void CompleteStep(int step)
    {
        Steps.Step(step);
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
