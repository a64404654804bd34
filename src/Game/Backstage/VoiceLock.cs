using static Game.Wellnigh;

namespace Game;

/// <summary>A lock that opens for one voice. The player chooses a recorded voice, and a light sweeps over it.</summary>
sealed class VoiceLock : Component
{
    internal const float Width = 860, Height = 520;
    const float OutwardTime = 1.2f, ReturnTime = 1, TurnPause = 0.1f, LightMargin = 8;
    const string ChooseMessage = "^houtai90";

    internal static readonly SKColor AcceptedColor = new(0xFF3E7D4F), RefusedColor = new(0xFFB23A30);

    readonly HoutaiPanel system;
    readonly string rightVoice;
    readonly Action kept;
    readonly Action opened;
    readonly Dictionary<string, Button> choices = [];       // by the ids of their voices
    readonly Text message = Label(ChooseMessage, 32, Brand.Ink, TextAlign.Center, bold: true);
    readonly SceneObject screen;
    readonly Panel light = Block(Amber, radius: 3);
    readonly Button confirmButton;
    string? chosenVoice;
    Wave? wave;     // of the chosen voice
    Coroutine? speech;
    bool isSweeping;

    /// <param name="rightVoice">Id of the voice that opens the lock.</param>
    /// <param name="kept">Called when the right voice was chosen, before the animation, so that quitting doesn't lose it.</param>
    /// <param name="opened">Called when the result is shown.</param>
    internal VoiceLock(HoutaiPanel system, string rightVoice, Action kept, Action opened)
    {
        this.system = system;
        this.rightVoice = rightVoice;
        this.kept = kept;
        this.opened = opened;
        screen = MakeScreen();
        confirmButton = MainButton("^houtai92", Confirm, "microphone", Brand).DisabledReason("^houtai_novoice");
        this.WithChildren(
            message.At(0, 206, 820, 84),
            screen.At(0, 76, 760, 140),
            MakeChoices().At(0, -64, 0, 60),
            confirmButton.Name("btn_answer").At(0, -180, 300, 64));
    }

    SceneObject MakeScreen()
    {
        const float radius = 12;
        var ground = new Panel { Color = Brand.Ground, Border = Brand.Line, Radius = radius, TakesPointer = false };
        return new SceneObject("screen").ClipChildren(cornerRadius: radius).With(ground).WithChildren(
            light.AlongLeft(left: LightMargin, width: 6, sides: 6).Hide());
    }

    /// <summary>Makes a row of buttons, one for each voice.</summary>
    SceneObject MakeChoices()
    {
        var row = Row(24);
        row.Pivot = new(0.5f, 0.5f);
        foreach (var voice in system.Content.Voices)
        {
            var choice = Button(voice.Name, () => Choose(voice.Id), "sound", Brand);
            choices[voice.Id] = choice;
            row.Add(choice.Name("choice_" + voice.Id).At(0, 0, 280, 60));
        }
        return row;
    }

    protected override void Enabled()
    {
        foreach (var (id, choice) in choices) choice.Object.Active = Voices.IsComplete(id);
        var hasVoice = choices.Keys.Any(Voices.IsComplete);
        SetMessage(hasVoice ? ChooseMessage : "^houtai91", Brand.Ink);
        ShowChoice(null);
        isSweeping = false;
        light.Object.Active = false;
    }

    void Choose(string id)
    {
        if (isSweeping) return;
        ShowChoice(id);
        SetMessage(ChooseMessage, Brand.Ink);     // replaces the answer to the last voice
        speech?.Stop();
        speech = Run(Voices.Speak(system, id));
    }

    /// <summary>Shows the voice on the screen, or an empty screen if there is none.</summary>
    void ShowChoice(string? id)
    {
        chosenVoice = id;
        confirmButton.Interactable = id is not null;
        wave?.Object.Destroy();
        wave = null;
        if (id is null) return;
        wave = new Wave(id) { Color = Brand.Accent };
        screen.Add(wave.Fill(left: 32, top: 16, right: 32, bottom: 16));
        light.Object.ToFront();
    }

    void Confirm()
    {
        if (chosenVoice is null || isSweeping) return;
        isSweeping = true;
        confirmButton.Interactable = false;
        // Before the light shows it, so that quitting meanwhile doesn't lose the result.
        if (chosenVoice == rightVoice) kept();
        Run(CheckVoice());
    }

    /// <summary>Lets the light sweep over the voice, then shows whether it is the right one.</summary>
    Routine CheckVoice()
    {
        yield return Sweep();
        isSweeping = false;
        if (chosenVoice != rightVoice)
        {
            SetMessage("^houtai93", RefusedColor);
            ShowChoice(null);
            yield break;
        }
        SetMessage("^houtai118", AcceptedColor);
        opened();
    }

    /// <summary>Moves the light over the voice and back, twice.</summary>
    Routine Sweep()
    {
        var beam = light.Object;
        var rightEnd = screen.Width - 2 * LightMargin;
        beam.X = LightMargin;
        beam.Active = true;
        yield return beam.MoveXTo(rightEnd, OutwardTime);
        yield return TurnPause;
        yield return beam.MoveXTo(LightMargin, ReturnTime);
        yield return TurnPause;
        yield return beam.MoveXTo(rightEnd, OutwardTime);
        yield return TurnPause;
        yield return beam.MoveXTo(LightMargin, ReturnTime);
        beam.Active = false;
    }

    void SetMessage(string words, SKColor color)
    {
        message.SetText(words);
        message.Color = color;
    }
}
