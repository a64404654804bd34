using static Game.PasswordDialog1;
using static Game.Theme;

namespace Game;

/// <summary>
/// A small game in a glass shaft: characters fall, and can only be read and typed while they pass a
/// lit shelf. The player wins by typing eight of them within ten seconds; there is no reward.
/// </summary>
sealed class GameDialog : CustomDialog, IKey
{
    const float Edge = 28, TopHeight = 148, ShelfHeight = 96, TubeWidth = 60, TubeGap = 10;
    const float CountDownTime = 10, FirstDelay = 0.1f, SpawnInterval = 0.5f;
    const int CharactersToType = 8;

    readonly Tube[] tubes = Tube.MakeRow(CharactersToType, TubeWidth);     // the characters that were typed
    readonly Text timeText = OneLine("", 52, Brand.Accent, TextAlign.Right, font: "mono");
    readonly SceneObject shaft = new("img_mask") { ClipRadius = 14 };
    readonly SceneObject startPanel, resultPanel;
    readonly Text resultTitle = OneLine("", 36, align: TextAlign.Center, bold: true);
    readonly Text resultText = OneLine("", Body, Brand.Soft, TextAlign.Center);

    /// <summary>The characters that are on the lit shelf now, and can be typed.</summary>
    readonly List<GameTextItem> litCharacters = [];
    internal IReadOnlyList<GameTextItem> LitCharacters => litCharacters;

    int typedCount;
    bool isRunning;
    double end;     // on the clock

    [Sample(":running", After = 5)]
    static void Running()
    {
        Windows.Open<GameDialog>();
        Samples.Wait(0.5);
        Windows.Find<GameDialog>()!.Begin();
    }

    [Sample(":won")]
    static void Won()
    {
        Windows.Open<GameDialog>();
        Samples.Wait(0.5);
        var game = Windows.Find<GameDialog>()!;
        foreach (var (tube, character) in game.tubes.Zip("LANTERNS")) tube.Show(character.ToString(), lit: true);
        game.ShowResult(won: true);
    }

    [Template("Dialog/gameDialog")]
    GameDialog()
    {
        width = 900;
        height = 640;
        ShowTime(CountDownTime);
        startPanel = MakeStartPanel();
        resultPanel = MakeResultPanel();
        var tubesWidth = tubes.Length * (TubeWidth + TubeGap) - TubeGap;
        var glass = new Panel { Color = Tube.Glass, Radius = 14, Border = Brand.Line }.WithChildren(
            MakeShelf(),
            shaft.Fill(),
            startPanel.At(0, 0, 640, 240),
            resultPanel.At(0, 0, 640, 240).Hide());
        Window(this, "^game01", icon: "warning", color: Brand.Ground, content:
        [
            Row(TubeGap, tubes.Select(tube => tube.Object)).FromTopLeft(Edge, 24, tubesWidth, 102),
            timeText.FromTopRight(Edge, 40, 220, 70),
            glass.Fill(left: Edge, top: TopHeight, right: Edge, bottom: Edge),
        ]);
        this.At(-240, -20);
    }

    /// <summary>Makes the lit shelf across the middle of the shaft.</summary>
    SceneObject MakeShelf()
    {
        var sensor = new CollisionSensor();
        sensor.Entered += character => OnShelfCrossed(character, isIn: true);
        sensor.Left += character => OnShelfCrossed(character, isIn: false);
        var shelf = Block(Brand.Accent.WithAlpha(26)).Object.With(sensor).WithChildren(
            Rule(Brand.Accent).AlongTop(height: 2),
            Rule(Brand.Accent).AlongBottom(height: 2));
        shelf.AnchorMin = new(0, 0.5f);
        shelf.AnchorMax = new(1, 0.5f);
        shelf.SizeDelta = new(0, ShelfHeight);
        return shelf;
    }

    SceneObject MakeStartPanel()
    {
        var rule = Label("^game_rule", Title, Brand.Ink, TextAlign.Center);
        return MakeNotice().WithChildren(
            rule.AlongTop(top: 36, height: 90, sides: 30),
            MainButton("^game_start", Begin, brand: Brand).PressedByKeys().FromBottom(30, 240, 56).Name("btn_start"));
    }

    SceneObject MakeResultPanel() => MakeNotice().WithChildren(
        resultTitle.AlongTop(top: 30, height: 48, sides: 20),
        resultText.AlongTop(top: 88, height: 34, sides: 20),
        MainButton("^btn_ok", Close, brand: Brand).PressedByKeys().FromBottom(30, 240, 56).Name("btn_sure"));

    static SceneObject MakeNotice() => new Panel { Color = Brand.Ground, Radius = 14, Border = Brand.Line, Shadow = 24 };

    // --- the game ----------------------------------------------------------------------------------------------

    void Begin()
    {
        startPanel.Active = false;
        isRunning = true;
        end = Clock.Now + CountDownTime;
        Repeat(FirstDelay, SpawnInterval, Spawn);
    }

    void Spawn()
    {
        var x = RandomSource.Shared.Next(-383, 390);       // anywhere in the shaft
        shaft.Add(new GameTextItem(x, shaft.Height));
    }

    /// <summary>Updates a character that reaches or leaves the lit shelf.</summary>
    void OnShelfCrossed(SceneObject o, bool isIn)
    {
        if (o.Get<GameTextItem>() is not { } character) return;
        character.Show(isIn);
        if (isIn) litCharacters.Add(character); else litCharacters.Remove(character);
    }

    bool IKey.Takes(Key key) => isRunning && key is >= Key.A and <= Key.Z;

    void IKey.KeyDown(Key key)
    {
        var typed = (char)('A' + (key - Key.A));
        if (litCharacters.Find(lit => lit.Character == typed) is not { } caught) return;
        RemoveCharacter(caught);
        tubes[typedCount].Show(typed.ToString(), lit: true);
        typedCount++;
        gameManager.soundManager.PlaySound(Sounds.LockClicks);
        if (typedCount == tubes.Length) Finish(won: true);
    }

    void RemoveCharacter(GameTextItem character)
    {
        litCharacters.Remove(character);
        character.Object.Destroy();
    }

    protected override void Frame()
    {
        if (!isRunning) return;
        var left = (float)(end - Clock.Now);
        ShowTime(left);
        if (left <= 0) Finish(won: false);
    }

    void Finish(bool won)
    {
        isRunning = false;
        if (won)       // otherwise the characters go on falling behind the result
        {
            StopTimers(Spawn);
            foreach (var character in litCharacters.ToArray()) RemoveCharacter(character);
        }
        ShowResult(won);
    }

    /// <summary>Shows the time left in seconds and sixtieths of a second.</summary>
    void ShowTime(float left)
    {
        const int sixtieths = 60;       // in a second
        const float roundingError = 0.01f;
        var total = (int)MathF.Ceiling(MathF.Max(0, left) * sixtieths - roundingError);
        timeText.Content = $"{total / sixtieths:00}:{total % sixtieths:00}";
    }

    void ShowResult(bool won)
    {
        startPanel.Active = false;
        resultPanel.Active = true;
        resultTitle.Color = won ? new(0xFF78F86E) : new(0xFFFD382B);
        resultTitle.SetText(won ? "^game04" : "^game05");
        resultText.SetText(won ? "^result_succLabel" : "^result_failedLabel");
    }
}
