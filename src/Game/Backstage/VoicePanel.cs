using Data;
using Engine;

namespace Game;

/// <summary>Two recordings of the company's founders, cut into pieces. Putting one together gives the player that voice.</summary>
sealed class VoicePanel : Component
{
    readonly Dictionary<string, (Button Tape, Text StateLabel)> tapes = [];
    VoiceLoadingDialog voiceloadingdialog = null!;
    SceneObject list = null!, puzzle = null!;

    internal static SceneObject Make(HoutaiPanel system, TotalPanel total)
    {
        var panel = new VoicePanel { list = Group("tapes").Fill(), puzzle = Group("puzzle").Fill().Hide(), voiceloadingdialog = VoiceLoadingDialog.Make() };
        foreach (var (i, voice) in system.Content.Voices.Index()) panel.list.Add(panel.MakeTape(system, voice).At((i - 0.5f) * 680, -20));
        void Back()
        {
            panel.voiceloadingdialog.Object.Active = false;
            if (panel.list.Active) total.ShowCorridor(); else panel.ClosePuzzle();
        }
        return HoutaiPanel.MakeRoom("voicepanel", HoutaiPanel.Title("^houtai03"), Back, panel.list, panel.puzzle, panel.voiceloadingdialog).With(panel);
    }

    SceneObject MakeTape(HoutaiPanel system, BackstageVoice voice)
    {
        var brand = Wellnigh.Brand;
        var sleeve = new Panel { Color = brand.Sheet, Radius = 10, Shadow = 20, Border = brand.Line };
        SkiaSharp.SKColor idle = brand.Sheet, hovered = SkiaSharp.SKColors.White, pressed = brand.Ground, disabled = brand.Sheet;
        var tape = new Button { Face = sleeve, Colors = [idle, hovered, pressed, disabled] };
        tape.ShowState = state => (sleeve.Border, sleeve.BorderWidth) = state is ButtonState.Hovered or ButtonState.Pressed ? (Wellnigh.Amber, 3) : (brand.Line, 1);
        tape.Clicked += () => voiceloadingdialog.Open(() => OpenPuzzle(system, voice));
        var stateLabel = OneLine("", 24, brand.Accent, TextAlign.Center, bold: true);
        tapes[voice.Id] = (tape, stateLabel);
        return new SceneObject("tape_" + voice.Id).With(sleeve).With(tape).WithChildren(
            Label(voice.Name, 44, brand.Ink, TextAlign.Center, wrap: false).Serif().AlongTop(top: 36, height: 64, sides: 32),
            Rule(brand.Line).AlongTop(top: 112, height: 2, sides: 48),
            new Panel { Color = brand.Ink, Radius = 16, TakesPointer = false }.At(0, -14, 504, 210).WithChildren(
                Reel(-150),
                Reel(150),
                Block(brand.Ground, 6).At(0, 0, 150, 96).WithChildren(new Wave(voice.Id) { Color = brand.Accent }.Fill(margin: 10))),
            stateLabel.AlongBottom(bottom: 42, height: 40, sides: 32)).At(0, 0, 600, 520);

        static SceneObject Reel(float x) => Picture("Tools/reel").At(x, 0, 140, 140).Object;
    }

    protected override void Enabled() => RefreshItems();

    /// <summary>Disables recordings that are complete.</summary>
    void RefreshItems()
    {
        foreach (var (id, (tape, stateLabel)) in tapes)
        {
            tape.Interactable = !Voices.IsComplete(id);
            stateLabel.SetText(Voices.IsComplete(id) ? "^houtai48" : "^houtai47");
        }
    }

    void OpenPuzzle(HoutaiPanel system, BackstageVoice voice)
    {
        puzzle.DestroyChildren();
        puzzle.Add(SingleVoice.Make(voice, Speak, Compare));
        puzzle.Active = true;
        list.Active = false;

        void Speak(int clip) => gameManager.soundManager.PlayEvent(system.Content.Bank, clip);

        void Compare(bool isRight)
        {
            if (isRight)
            {
                Voices.SetComplete(voice.Id);
                RefreshItems();
            }
            voiceloadingdialog.Compare(isRight, then: () => { if (isRight) ClosePuzzle(); });
        }
    }

    void ClosePuzzle()
    {
        puzzle.Active = false;
        list.Active = true;
    }
}

/// <summary>The founders' voices that the player has put together.</summary>
static class Voices
{
    const string Cio = "cio";

    public static bool IsComplete(string id) => id == Cio ? playerdata.ishasciovoice : playerdata.ishastomblancovoice;

    /// <summary>Plays all pieces of a recording in order.</summary>
    public static Routine Speak(HoutaiPanel system, string id)
    {
        var pieces = system.Content.Voices.First(voice => voice.Id == id).Pieces;
        var rightPieces = pieces.Where(piece => piece.Position > 0);        // the others don't belong to the recording
        foreach (var piece in rightPieces.OrderBy(piece => piece.Position))
        {
            var seconds = gameManager.soundManager.PlayVoice(system.Content.Bank, piece.Clip);
            yield return seconds;
        }
    }

    public static void SetComplete(string id)
    {
        if (id == Cio) playerdata.ishasciovoice = true; else playerdata.ishastomblancovoice = true;
        gameManager.saveManager.SavePlayerData();
    }
}

/// <summary>Draws a voice as a row of strokes, always the same for the same words.</summary>
sealed class Wave(string words) : Graphic
{
    const float Step = 9, Breadth = 4;

    public override void Draw(SkiaSharp.SKCanvas canvas, SkiaSharp.SKRect rect, float alpha)
    {
        Brush.Color = Color.Fade(alpha);
        var seed = words.Aggregate(17, (sum, character) => (sum * 31 + character) & 0xFFFFF);
        var count = (int)(rect.Width / Step);
        for (var i = 0; i < count; i++)
        {
            var swell = MathF.Sin(MathF.PI * (i + 0.5f) / count);       // lower towards both ends
            // Not measured: it only has to look irregular.
            var invented = MathF.Abs(MathF.Sin(seed % 97 + i * 0.71f) * MathF.Cos(seed % 53 + i * 0.37f));
            var loud = 0.12f + 0.88f * swell * invented;
            canvas.DrawRoundRect(rect.Left + i * Step + 2, rect.MidY - rect.Height * loud / 2, Breadth, rect.Height * loud, 2, 2, Brush);
        }
    }
}
