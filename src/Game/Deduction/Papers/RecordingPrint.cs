using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A cassette, and on its label what is on it.</summary>
sealed class RecordingPrint : Print
{
    static readonly SKColor label = new(0xFFF3EDE0), ink = new(0xFF2A2833);

    protected override Palette Look => MailListDialog.Brand with { Ground = MailListDialog.Brand.Line.Mix(SKColors.Black, 0.25f) };
    protected override Panel Ground => new() { Color = Look.Ground, Radius = 0.7f * Size };

    protected override SceneObject Body()
    {
        var reel = 2.4f * Size;
        var window = Block(Look.Sheet, 0.6f * reel).Holds(Picture("Tools/reel").At(-1.7f * reel, 0, reel, reel), Picture("Tools/reel").At(1.7f * reel, 0, reel, reel));
        var words = Block(label, 4).Object.With(new LayoutGroup { Stretches = true, Left = Size, Right = Size, Top = 0.9f * Size, Bottom = 0.8f * Size, Spacing = 0.3f * Size })
            .Holds([Block(Look.Accent).Top(0.35f * Size).Object.With(new LayoutIgnored()), .. Rest.Select(line => Said(line, ink, "mono").Object)]);
        return new SceneObject("body").With(new LayoutGroup { Stretches = true, Left = Size, Right = Size, Top = Size, Bottom = Size, Spacing = 0.7f * Size })
            .Holds(words, Group("reels", window.At(0, 0, 5.4f * reel, 1.25f * reel)).At(0, 0, 0, 1.3f * reel));
    }
}
