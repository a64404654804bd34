using Engine;
using SkiaSharp;

namespace Game;

partial class YulunDialog
{
    /// <summary>Public Calm: friendly, soft, and a little too calm.</summary>
    internal static readonly Palette Brand = new(Ground: new(0xFFE6F1EE), Sheet: new(0xFFFAFDFB), Line: new(0xFFCBDEDA), Ink: new(0xFF1F474D), Soft: new(0xFF557579), Accent: new(0xFF2B7C80));

    [Sample(Chapter = "110004")]
    static void Sample() => new Opinion().Begin();

    [Template("Dialog/Yulun/yulunDialog")]
    static SceneObject Look()
    {
        var board = new YulunDialog();
        board.Object.Layer = Above.Boards;
        return board.Object.Fill().With(new Area()).Holds(new Country(),
            MainButton("^yulun_cards", board.Deal, brand: Brand).Name("yulunBtnCtrlDialog").Pin(0.5f, 0).At(0, 32, 280, 60));
    }
}
