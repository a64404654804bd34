using Engine;
using static Game.PasswordDialog1;
using static Game.Theme;

namespace Game;

/// <summary>
/// The look of the game with loose characters: a glass shaft with a lit shelf, and empty tubes for the characters.
/// </summary>
partial class GameDialog
{
    const float Edge = 28, TopHeight = 148, ShelfHeight = 96;

    SceneObject startPanel = null!, shaft = null!, resultPanel = null!;
    Text timeText = null!, resultTitle = null!, resultText = null!;
    Tube[] tubes = null!;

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
    static SceneObject Look()
    {
        var game = new GameDialog { width = 900, height = 640, tubes = [.. Enumerable.Range(0, 8).Select(_ => new Tube(60))] };
        game.timeText = OneLine("", 52, Brand.Accent, TextAlign.Right, font: "mono");
        game.ShowTime(CountDownTime);

        var shelfSensor = new CollisionSensor();
        shelfSensor.Entered += character => game.OnShelfCrossed(character, isIn: true);
        shelfSensor.Left += character => game.OnShelfCrossed(character, isIn: false);
        var shelf = new Panel { Color = Brand.Accent.WithAlpha(26), TakesPointer = false }.Object.With(shelfSensor).WithChildren(
            Rule(Brand.Accent).AlongTop(height: 2),
            Rule(Brand.Accent).AlongBottom(height: 2));
        (shelf.AnchorMin, shelf.AnchorMax, shelf.SizeDelta) = (new(0, 0.5f), new(1, 0.5f), new(0, ShelfHeight));

        game.shaft = new SceneObject("img_mask") { ClipRadius = 14 }.Fill();
        game.startPanel = Notice(Label("^game_rule", Title, Brand.Ink, TextAlign.Center).AlongTop(top: 36, height: 90, sides: 30), MainButton("^game_start", game.Begin, brand: Brand).PressedByKeys().Name("btn_start"));
        game.resultTitle = OneLine("", 36, align: TextAlign.Center, bold: true);
        game.resultText = OneLine("", Body, Brand.Soft, TextAlign.Center);
        game.resultPanel = Notice(
            Group("result",
                game.resultTitle.AlongTop(height: 48),
                game.resultText.AlongTop(top: 58, height: 34)).AlongTop(top: 30, height: 100, sides: 20),
            MainButton("^btn_ok", game.Close, brand: Brand).PressedByKeys().Name("btn_sure")).Hide();
        const float tubesWidth = 8 * 60 + 7 * 10;
        return Window(game, "^game01", icon: "warning", color: Brand.Ground, content:
        [
            Row(10, game.tubes.Select(tube => tube.Object)).FromTopLeft(Edge, 24, tubesWidth, 102),
            game.timeText.FromTopRight(Edge, 40, 220, 70),
            new Panel { Color = Tube.Glass, Radius = 14, Border = Brand.Line }.Fill(left: Edge, top: TopHeight, right: Edge, bottom: Edge).WithChildren(shelf, game.shaft, game.startPanel, game.resultPanel),
        ]).At(-240, -20);
    }

    static SceneObject Notice(SceneObject words, Button button) =>
        new Panel { Color = Brand.Ground, Radius = 14, Border = Brand.Line, Shadow = 24 }.At(0, 0, 640, 240)
        .WithChildren(words, button.FromBottom(30, 240, 56)).Object;

    /// <summary>Shows the time left in seconds and sixtieths of a second.</summary>
    void ShowTime(float left)
    {
        const float roundingError = 0.01f;
        var ticks = (int)MathF.Ceiling(MathF.Max(0, left) * 60 - roundingError);
        timeText.Content = $"{ticks / 60:00}:{ticks % 60:00}";
    }

    void ShowResult(bool won)
    {
        (startPanel.Active, resultPanel.Active) = (false, true);
        resultTitle.Color = won ? new(0xFF78F86E) : new(0xFFFD382B);
        resultTitle.SetText(won ? "^game04" : "^game05");
        resultText.SetText(won ? "^result_succLabel" : "^result_failedLabel");
    }
}
