using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A lock that asks who is there. The player answers with a voice, and a light sweeps over it.</summary>
sealed class VoiceLock : Component
{
    const float Out = 1.2f, Home = 1, Turn = 0.1f, Edge = 8;

    internal static readonly SKColor Welcome = new(0xFF3E7D4F), Unknown = new(0xFFB23A30);

    readonly List<(string Id, Button Choice)> choices = [];
    HoutaiPanel house = null!;
    Running? speaking;
    string answer = "";
    string correct = "";
    bool iscanclick = true;
    Action kept = () => { }, opened = () => { };

    Wave? img_voice;
    SceneObject screen = null!;
    Panel img_voicelight = null!;
    Text txt_tip = null!;
    Button btn_sure = null!;

    /// <param name="correct">Whose voice it knows.</param>
    /// <param name="kept">That voice has answered: whoever leaves before the light has swept over it finds the lock open.</param>
    /// <param name="opened">It shows.</param>
    internal static VoiceLock Make(HoutaiPanel house, string correct, Action kept, Action opened)
    {
        var brand = Wellnigh.Brand;
        var door = new VoiceLock { house = house, correct = correct, kept = kept, opened = opened, txt_tip = Label("^houtai90", 32, brand.Ink, TextAlign.Center, bold: true) };
        door.btn_sure = MainButton("^houtai92", door.Sure, "microphone", brand).Why("^houtai_novoice");
        door.img_voicelight = new Panel { Color = Wellnigh.Amber, Radius = 3, TakesPointer = false };
        door.screen = new Panel { Color = brand.Ground, Border = brand.Line, Radius = 12, TakesPointer = false }.Name("screen").Object;
        door.screen.Clip = 12;
        door.screen.Holds(door.img_voicelight.Left(6, Edge, 6, 6).Hide());
        var known = Row(24);
        foreach (var voice in house.House.Voices)
        {
            var choice = Button(voice.Name, () => door.SelectVoice(voice.Id), "sound", brand).Name("choice_" + voice.Id).At(0, 0, 280, 60);
            door.choices.Add((voice.Id, choice));
            known.Add(choice);
        }
        known.Pivot = new(0.5f, 0.5f);
        return door.At(0, 0, 860, 520).Holds(door.txt_tip.At(0, 206, 820, 84), door.screen.At(0, 76, 760, 140), known.At(0, -64, 0, 60), door.btn_sure.Name("btn_answer").At(0, -180, 300, 64));
    }

    protected override void Enabled()
    {
        foreach (var (id, choice) in choices) choice.Object.Active = Voices.IsWon(id);
        Tell(choices.Any(choice => Voices.IsWon(choice.Id)) ? "^houtai90" : "^houtai91", Wellnigh.Brand.Ink);
        Choose("");
        iscanclick = true;
        img_voicelight.Object.Active = false;
    }

    void SelectVoice(string id)
    {
        if (!iscanclick) return;
        Choose(id);
        Tell("^houtai90", Wellnigh.Brand.Ink);     // in place of what was said to the last voice
        speaking?.Stop();
        speaking = Run(Voices.Speak(house, id));
    }

    void Choose(string id)
    {
        answer = id;
        img_voice?.Object.Destroy();
        img_voice = null;
        btn_sure.Interactable = id != "";
        if (id == "") return;
        screen.Add((img_voice = new Wave(id) { Color = Wellnigh.Brand.Accent }).Fill(32, 16, 32, 16));
        img_voicelight.Object.ToFront();
    }

    void Sure()
    {
        if (answer == "" || !iscanclick) return;
        iscanclick = btn_sure.Interactable = false;
        if (answer == correct) kept();
        Run(Sweep());
    }

    /// <summary>Out and home, twice.</summary>
    Routine Sweep()
    {
        var far = screen.Width - 2 * Edge;
        img_voicelight.Object.X = Edge;
        img_voicelight.Object.Active = true;
        for (var i = 0; i < 4; i++)
        {
            if (i > 0) yield return Turn;
            yield return img_voicelight.Object.MoveXTo(i % 2 == 0 ? far : Edge, i % 2 == 0 ? Out : Home);
        }
        img_voicelight.Object.Active = false;
        iscanclick = true;
        if (answer == correct)
        {
            Tell("^houtai118", Welcome);
            opened();
            yield break;
        }
        Tell("^houtai93", Unknown);
        Choose("");
    }

    void Tell(string words, SKColor color)
    {
        txt_tip.Say(words);
        txt_tip.Color = color;
    }
}
