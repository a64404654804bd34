using static Game.Intrusion;

namespace Game;

/// <summary>The frame, the boards and the messages that all server windows of the hunt share.</summary>
static class ServerLook
{
    public const float ContentWidth = 966, ContentHeight = 788;
    const float Margin = 24, CodeWidth = 316;

    /// <summary>Height of the lamp above the middle, the same in all pictures of places.</summary>
    const float LampY = 94;

    /// <summary>Builds the frame of a lamp's server: running code, and at the right the panel in front of the place.</summary>
    /// <param name="cover">Lies above the panel.</param>
    public static void BuildFrame(CustomDialog window, InvadeCodeRun code, Image place, SceneObject panel, SceneObject cover)
    {
        window.width = CodeWidth + 2 * Margin + ContentWidth;
        window.height = Kit.TitleBarHeight + ContentHeight;
        window.DelaysCalls = true;       // a clock runs, and a remark could cover the board
        window.Object.With(new Takeover { Darkness = BreakIn.DeskDarkness });       // darkens the desktop behind the window
        Window(window, "^servers_title", icon: "lamp", color: Brand.Ground, closes: false, content:
        [
            code.Header().FromTopLeft(Margin, Margin, CodeWidth, InvadeCodeRun.HeaderHeight),
            code.AlongLeft(left: Margin, width: CodeWidth, top: Margin + InvadeCodeRun.HeaderHeight, bottom: Margin),
            place.AlongRight(width: ContentWidth),
            panel.FromRight(0, ContentWidth, ContentHeight),
            cover,
        ]);
        window.At(40, -16);
    }

    /// <summary>A board for a puzzle: an iron plate with four screws.</summary>
    public static Panel Board(float width, float height)
    {
        SKColor iron = new(0xFF0F1B21), rim = new(0xFF2C454D);
        var board = new Panel { Color = iron, Border = rim, BorderWidth = 2, Radius = 16, Shadow = 18 };
        return board.Name("board").At(0, 0, width, height).WithChildren(
            MakeScrew().FromBottomLeft(10, 10, 8, 8),
            MakeScrew().FromTopLeft(10, 10, 8, 8),
            MakeScrew().FromBottomRight(10, 10, 8, 8),
            MakeScrew().FromTopRight(10, 10, 8, 8));

        Panel MakeScrew() => Block(rim, radius: 4);
    }

    /// <summary>A puzzle: the sentence that explains it, and the board in front of the darkened place.</summary>
    public static SceneObject Puzzle(Text explanation, Panel board) => Group("puzzle",
        Block(Brand.Ground.WithAlpha(170)).Fill(),
        explanation.AlongTop(top: 18, height: 72, sides: 20),
        board.At(0, 8));

    /// <summary>The light of the place's lamp.</summary>
    public static SceneObject Glow()
    {
        var light = Picture("Canvas/halo").Name("overPanel").At(0, LampY, 900, 900).Object;
        light.Scale = new(0.3f);
        light.Alpha = 0;
        light.ScaleTo(1, 0.3f);
        light.FadeTo(1, 0.3f);
        return light;
    }

    /// <summary>A message below the shining lamp.</summary>
    public static SceneObject Message(string words) => Group("word",
        Glow(),
        Label(words, Theme.Head, Brand.Ink, TextAlign.Center, bold: true).At(0, -100, 860, 100)).Fill();

    /// <summary>A message below the shining lamp, with a button.</summary>
    public static SceneObject Card(string words, string buttonLabel, Action action)
    {
        var button = MainButton(buttonLabel, action, brand: Brand).PressedByKeys();
        var card = Group("card",
            Message(words),
            button.Name("btnOver").At(0, -206, 320, 58)).Fill();
        card.FadeIn(0.4f);
        return card;
    }
}
