using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A lock that opens for one voice. The player chooses a recorded voice, and a light sweeps over it before the result.</summary>
sealed class VoiceLock : Component
{
    const float OutwardTime = 1.2f, ReturnTime = 1, TurnPause = 0.1f, Margin = 8;

    internal static readonly SKColor AcceptedColor = new(0xFF3E7D4F), RefusedColor = new(0xFFB23A30);

    readonly List<(string Id, Button Choice)> choices = [];
    HoutaiPanel system = null!;
    Coroutine? speechRoutine;
    string answer = "";     // id of the chosen voice
    string correct = "";
    bool iscanclick = true;     // except during the sweep
    Action onAccepted = () => { }, onOpened = () => { };

    Wave? img_voice;
    SceneObject screen = null!;
    Panel img_voicelight = null!;
    Text txt_tip = null!;
    Button btn_sure = null!;

    /// <param name="correct">Id of the voice that opens the lock.</param>
    /// <param name="kept">Called when the right voice was chosen, before the animation: quitting during it doesn't lose the result.</param>
    /// <param name="opened">Called when the result is shown.</param>
    internal static VoiceLock Make(HoutaiPanel system, string correct, Action kept, Action opened)
    {
        var brand = Wellnigh.Brand;
        var door = new VoiceLock { system = system, correct = correct, onAccepted = kept, onOpened = opened, txt_tip = Label("^houtai90", 32, brand.Ink, TextAlign.Center, bold: true) };
        door.btn_sure = MainButton("^houtai92", door.Sure, "microphone", brand).DisabledReason("^houtai_novoice");
        door.img_voicelight = new Panel { Color = Wellnigh.Amber, Radius = 3, TakesPointer = false };
        door.screen = new Panel { Color = brand.Ground, Border = brand.Line, Radius = 12, TakesPointer = false }.Name("screen").Object;
        door.screen.ClipRadius = 12;
        door.screen.WithChildren(door.img_voicelight.AlongLeft(left: Margin, width: 6, sides: 6).Hide());
        var known = Row(24);
        foreach (var voice in system.Content.Voices)
        {
            var choice = Button(voice.Name, () => door.SelectVoice(voice.Id), "sound", brand).Name("choice_" + voice.Id).At(0, 0, 280, 60);
            door.choices.Add((voice.Id, choice));
            known.Add(choice);
        }
        known.Pivot = new(0.5f, 0.5f);
        return door.At(0, 0, 860, 520).WithChildren(
            door.txt_tip.At(0, 206, 820, 84),
            door.screen.At(0, 76, 760, 140),
            known.At(0, -64, 0, 60),
            door.btn_sure.Name("btn_answer").At(0, -180, 300, 64));
    }

    protected override void Enabled()
    {
        foreach (var (id, choice) in choices) choice.Object.Active = Voices.IsComplete(id);
        SetMessage(choices.Any(choice => Voices.IsComplete(choice.Id)) ? "^houtai90" : "^houtai91", Wellnigh.Brand.Ink);
        ShowChoice("");
        iscanclick = true;
        img_voicelight.Object.Active = false;
    }

    bool IsSweeping => !iscanclick;

    void SelectVoice(string id)
    {
        if (IsSweeping) return;
        ShowChoice(id);
        SetMessage("^houtai90", Wellnigh.Brand.Ink);     // replaces the answer to the last voice
        speechRoutine?.Stop();
        speechRoutine = Run(Voices.Speak(system, id));
    }

    void ShowChoice(string id)
    {
        answer = id;
        img_voice?.Object.Destroy();
        img_voice = null;
        btn_sure.Interactable = id != "";
        if (id == "") return;
        img_voice = new Wave(id) { Color = Wellnigh.Brand.Accent };
        screen.Add(img_voice.Fill(left: 32, top: 16, right: 32, bottom: 16));
        img_voicelight.Object.ToFront();
    }

    void Sure()
    {
        if (answer == "" || IsSweeping) return;
        iscanclick = btn_sure.Interactable = false;
        // Before the light shows it, so that quitting meanwhile doesn't lose the result.
        if (answer == correct) onAccepted();
        Run(Sweep());
    }

    /// <summary>Moves the light over the voice and back, twice, then shows whether it is the right one.</summary>
    Routine Sweep()
    {
        var rightEnd = screen.Width - 2 * Margin;
        img_voicelight.Object.X = Margin;
        img_voicelight.Object.Active = true;
        for (var i = 0; i < 4; i++)
        {
            if (i > 0) yield return TurnPause;
            var isOutward = i % 2 == 0;
            yield return isOutward ? img_voicelight.Object.MoveXTo(rightEnd, OutwardTime) : img_voicelight.Object.MoveXTo(Margin, ReturnTime);
        }
        img_voicelight.Object.Active = false;
        iscanclick = true;
        if (answer == correct)
        {
            SetMessage("^houtai118", AcceptedColor);
            onOpened();
            yield break;
        }
        SetMessage("^houtai93", RefusedColor);
        ShowChoice("");
    }

    void SetMessage(string words, SKColor color)
    {
        txt_tip.SetText(words);
        txt_tip.Color = color;
    }
}
