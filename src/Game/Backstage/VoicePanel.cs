using static Game.Furniture;
using static Game.Wellnigh;

namespace Game;

/// <summary>Two recordings of the company's founders in pieces. Putting one together gives the player that voice.</summary>
sealed class VoicePanel : Component
{
    readonly HoutaiPanel system;
    readonly Action leave;
    readonly Dictionary<string, (Button Button, Text State)> tapes = [];      // by the ids of their voices
    readonly SceneObject tapePage = Group("tapes");
    readonly SceneObject puzzlePage = Group("puzzle");
    readonly VoiceLoadingDialog loading = new();

    internal VoicePanel(HoutaiPanel system, Action leave)
    {
        this.system = system;
        this.leave = leave;
        AddTapes();
        this.Furnish("voicepanel", RoomTitle("^houtai03"), GoBack,
            tapePage.Fill(),
            puzzlePage.Fill().Hide(),
            loading.Fill().Hide());
    }

    void AddTapes()
    {
        var voices = system.Content.Voices;
        foreach (var (i, voice) in voices.Index())
            tapePage.Add(MakeTape(voice).At(OffsetInRow(i, voices.Length, 680), -20, 600, 520));
    }

    /// <summary>Makes a sleeve with a tape, which opens the pieces of the recording.</summary>
    SceneObject MakeTape(BackstageVoice voice)
    {
        var sleeve = new Panel { Color = Brand.Sheet, Radius = 10, Shadow = 20, Border = Brand.Line };
        var button = SheetButton(sleeve, () => loading.Open(() => OpenPuzzle(voice)));
        SKColor idle = Brand.Sheet, hovered = SKColors.White, pressed = Brand.Ground, disabled = Brand.Sheet;
        button.Face = sleeve;
        button.Colors = [idle, hovered, pressed, disabled];

        var name = OneLine(voice.Name, 44, Brand.Ink, TextAlign.Center).Serif();
        var state = OneLine("", 24, Brand.Accent, TextAlign.Center, bold: true);
        tapes[voice.Id] = (button, state);
        return new SceneObject("tape_" + voice.Id).With(sleeve).With(button).WithChildren(
            name.AlongTop(top: 36, height: 64, sides: 32),
            Rule(Brand.Line).AlongTop(top: 112, height: 2, sides: 48),
            MakeCassette(voice.Id).At(0, -14, 504, 210),
            state.AlongBottom(bottom: 42, height: 40, sides: 32));
    }

    static SceneObject MakeCassette(string voice)
    {
        var wave = new Wave(voice) { Color = Brand.Accent };
        var window = Block(Brand.Ground, radius: 6).WithChildren(wave.Fill(margin: 10));
        return Block(Brand.Ink, radius: 16).WithChildren(
            Picture("Tools/reel").At(-150, 0, 140, 140),
            Picture("Tools/reel").At(150, 0, 140, 140),
            window.At(0, 0, 150, 96));
    }

    protected override void Enabled() => ShowTapeStates();

    /// <summary>Shows which recordings are complete, and disables them.</summary>
    void ShowTapeStates()
    {
        foreach (var (id, tape) in tapes)
        {
            var isComplete = Voices.IsComplete(id);
            tape.Button.Interactable = !isComplete;
            tape.State.SetText(isComplete ? "^houtai48" : "^houtai47");
        }
    }

    /// <summary>Returns from the pieces of a recording to the tapes, or from there to the corridor.</summary>
    void GoBack()
    {
        loading.Object.Active = false;
        if (tapePage.Active) leave();
        else ClosePuzzle();
    }

    void OpenPuzzle(BackstageVoice voice)
    {
        var puzzle = new SingleVoice(voice, PlayPiece, isRight => Compare(voice, isRight));
        puzzlePage.DestroyChildren();
        puzzlePage.Add(puzzle.Fill());
        puzzlePage.Active = true;
        tapePage.Active = false;
    }

    void PlayPiece(int clip) => gameManager.soundManager.PlayEvent(system.Content.Bank, clip);

    /// <summary>Compares what the player has put together with the real voice. If it is right, the player keeps it.</summary>
    void Compare(BackstageVoice voice, bool isRight)
    {
        if (!isRight)
        {
            loading.Compare(isRight: false, closed: () => { });
            return;
        }
        Voices.SetComplete(voice.Id);
        ShowTapeStates();
        loading.Compare(isRight: true, closed: ClosePuzzle);
    }

    void ClosePuzzle()
    {
        puzzlePage.Active = false;
        tapePage.Active = true;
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
        var voice = system.Content.Voices.First(voice => voice.Id == id);
        var rightPieces = voice.Pieces.Where(piece => piece.Position > 0);        // the others don't belong to the recording
        foreach (var piece in rightPieces.OrderBy(piece => piece.Position))
        {
            var seconds = gameManager.soundManager.PlayVoice(system.Content.Bank, piece.Clip);
            yield return seconds;
        }
    }

    public static void SetComplete(string id)
    {
        if (id == Cio) playerdata.ishasciovoice = true;
        else playerdata.ishastomblancovoice = true;
        gameManager.saveManager.SavePlayerData();
    }
}

/// <summary>Draws a voice as a row of strokes, always the same for the same words.</summary>
sealed class Wave(string words) : Graphic
{
    const float Step = 9, Breadth = 4, CornerRadius = 2;

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        Brush.Color = Color.Fade(alpha);
        var seed = words.Aggregate(17, (sum, character) => (sum * 31 + character) & 0xFFFFF);
        var count = (int)(rect.Width / Step);
        for (var i = 0; i < count; i++)
        {
            var left = rect.Left + i * Step + 2;
            var height = rect.Height * Loudness(i, count, seed);
            canvas.DrawRoundRect(left, rect.MidY - height / 2, Breadth, height, CornerRadius, CornerRadius, Brush);
        }
    }

    /// <summary>Returns an invented loudness from 0 to 1. It only has to look irregular, and lower towards both ends.</summary>
    static float Loudness(int index, int count, int seed)
    {
        var swell = MathF.Sin(MathF.PI * (index + 0.5f) / count);
        var noise = MathF.Abs(MathF.Sin(seed % 97 + index * 0.71f) * MathF.Cos(seed % 53 + index * 0.37f));
        return 0.12f + 0.88f * swell * noise;
    }
}
