using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A cassette whose label says what is on it.</summary>
sealed class RecordingPrint : Print
{
    static readonly SKColor labelColor = new(0xFFF3EDE0), inkColor = new(0xFF2A2833);

    protected override Palette Colors =>
        MailListDialog.Brand with { Ground = MailListDialog.Brand.Line.Mix(SKColors.Black, 0.25f) };
    protected override Panel Background => new() { Color = Colors.Ground, Radius = 0.7f * TextSize };

    protected override SceneObject Body()
    {
        var reelSize = 2.4f * TextSize;
        var window = Block(Colors.Sheet, 0.6f * reelSize).WithChildren(
            Picture("Tools/reel").At(-1.7f * reelSize, 0, reelSize, reelSize),
            Picture("Tools/reel").At(1.7f * reelSize, 0, reelSize, reelSize));
        var words = Block(labelColor, 4).Object.With(new LayoutGroup { Stretches = true, Left = TextSize, Right = TextSize, Top = 0.9f * TextSize, Bottom = 0.8f * TextSize, Spacing = 0.3f * TextSize })
            .WithChildren([Block(Colors.Accent).AlongTop(height: 0.35f * TextSize).Object.With(new LayoutIgnored()), .. LinesBelowHeader.Select(line => MarkedText(line, inkColor, "mono").Object)]);
        return new SceneObject("body").With(new LayoutGroup { Stretches = true, Left = TextSize, Right = TextSize, Top = TextSize, Bottom = TextSize, Spacing = 0.7f * TextSize })
            .WithChildren(words, Group("reels", window.At(0, 0, 5.4f * reelSize, 1.25f * reelSize)).At(0, 0, 0, 1.3f * reelSize));
    }
}
