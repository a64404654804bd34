using Engine;
using SkiaSharp;
using static Game.Intrusion;

namespace Game;

/// <summary>The frame, the boards and the messages that all server windows of the hunt share.</summary>
static class ServerLook
{
    public const float Margin = 24, CodeWidth = 316, ContentWidth = 966, ContentHeight = 788;

    /// <summary>Height of the lamp above the middle, the same in all pictures of places.</summary>
    public const float LampY = 94;

    /// <summary>A board for a puzzle: an iron plate with four screws.</summary>
    public static Panel Board(float width, float height)
    {
        SKColor iron = new(0xFF0F1B21), rim = new(0xFF2C454D);
        var board = new Panel { Color = iron, Border = rim, BorderWidth = 2, Radius = 16, Shadow = 18 }.Name("board").At(0, 0, width, height);
        foreach (var (x, y) in new[] { (0f, 0f), (0f, 1f), (1f, 0f), (1f, 1f) }) board.WithChildren(Block(rim, 4).Pin(x, y).At(10 - 20 * x, 10 - 20 * y, 8, 8));
        return board;
    }

    /// <summary>
    /// The frame of a lamp's server: the running code at the left, and at the right the
    /// picture of the place where the lamp stands, with the current panel in front.
    /// </summary>
    public static SceneObject Frame(CustomDialog window, InvadeCodeRun code, Image place, SceneObject content, params SceneObject[] overlays)
    {
        (window.width, window.height) = (CodeWidth + 2 * Margin + ContentWidth, Kit.TitleBarHeight + ContentHeight);
        window.DelaysCalls = true;       // a clock runs, and a remark could cover the board
        window.Object.With(new Takeover { Darkness = BreakIn.DeskDarkness });
        return Window(window, "^servers_title", icon: "lamp", color: Brand.Ground, closes: false, content:
        [
            code.Header().FromTopLeft(Margin, Margin, CodeWidth, InvadeCodeRun.HeaderHeight),
            code.AlongLeft(left: Margin, width: CodeWidth, top: Margin + InvadeCodeRun.HeaderHeight, bottom: Margin),
            place.AlongRight(width: ContentWidth),
            content.FromRight(0, ContentWidth, ContentHeight),
            .. overlays,
        ]).At(40, -16);
    }

    /// <summary>A puzzle: the sentence that explains it, and the board in front of the darkened place.</summary>
    public static SceneObject Puzzle(Text say, Panel board) => Group("puzzle",
        Block(Brand.Ground.WithAlpha(170)).Fill(),
        say.AlongTop(top: 18, height: 72, sides: 20),
        board.At(0, 8));

    /// <summary>The light of the place's lamp.</summary>
    public static SceneObject Glow()
    {
        var light = Picture("Canvas/halo").Name("overPanel").At(0, LampY, 900, 900).Object;
        (light.Scale, light.Alpha) = (new(0.3f), 0);
        light.ScaleTo(1, 0.3f);
        light.FadeTo(1, 0.3f);
        return light;
    }

    /// <summary>A message below the shining lamp.</summary>
    public static SceneObject Message(string words) => Group("word",
        Glow(),
        Label(words, Theme.Head, Brand.Ink, TextAlign.Center, bold: true).At(0, -100, 860, 100)).Fill();

    /// <summary>A message below the shining lamp, with a button.</summary>
    public static SceneObject Card(string words, string leave, Action action)
    {
        var button = MainButton(leave, action, brand: Brand).PressedByKeys().Name("btnOver");
        var card = Group("card",
            Message(words),
            button.At(0, -206, 320, 58)).Fill();
        card.Alpha = 0;
        card.FadeTo(1, 0.4f);
        return card;
    }
}
