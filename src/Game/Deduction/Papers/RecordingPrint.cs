/*
 * Draws a proof paper as a cassette: Body stacks the label from MakeLabel, which holds the lines
 * left below the header, above a pane with two reels. Nearly every measure is a multiple of
 * TextSize, so the parts keep their proportions.
 */
namespace Game;

/// <summary>A cassette whose label says what is on it.</summary>
sealed class RecordingPrint : Print
{
    static readonly SKColor labelColor = new(0xFFF3EDE0), inkColor = new(0xFF2A2833);

    protected override Palette Colors =>
        MailListDialog.Brand with { Ground = MailListDialog.Brand.Line.Mix(SKColors.Black, 0.25f) };
    protected override Panel Background => new() { Color = Colors.Ground, Radius = 0.7f * TextSize };

    /// <summary>Makes the label, and below it the two reels of tape, which show through a pane in the cassette.</summary>
    protected override SceneObject Body()
    {
        var reelSize = 2.4f * TextSize;
        // Distance of each reel's centre from the middle. The outer edges reach 1.7 + 0.5 = 2.2
        // reel sizes, inside the pane's half width of 2.7.
        var reelX = 1.7f * reelSize;
        var pane = Block(Colors.Sheet, radius: 0.6f * reelSize).WithChildren(
            Picture("Tools/reel").At(-reelX, 0, reelSize, reelSize),
            Picture("Tools/reel").At(reelX, 0, reelSize, reelSize));
        var reels = Group("reels", pane.At(0, 0, 5.4f * reelSize, 1.25f * reelSize)).At(0, 0, 0, 1.3f * reelSize);
        var body = Padded("body", top: TextSize, bottom: TextSize, spacing: 0.7f * TextSize, sides: TextSize);
        return body.WithChildren(MakeLabel(), reels);
    }

    SceneObject MakeLabel()
    {
        // Left out of the layout, so the stripe stays on the label's top edge and takes no row
        // among the words.
        var stripe = Block(Colors.Accent).AlongTop(height: 0.35f * TextSize).Object.With(new LayoutIgnored());
        var words = LinesBelowHeader.Select(line => MarkedText(line, inkColor, "mono").Object);
        var label = Padded("label", top: 0.9f * TextSize, bottom: 0.8f * TextSize, spacing: 0.3f * TextSize, sides: TextSize);
        return label.With(Block(labelColor, radius: 4)).WithChildren([stripe, .. words]);
    }
}
