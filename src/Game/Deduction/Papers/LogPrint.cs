namespace Game;

/// <summary>A machine's log on continuous paper with green bands.</summary>
sealed class LogPrint : Print
{
    static readonly SKColor band = new(0xFFDCEADB);
    int rowCount;

    protected override Palette Colors { get; } = new(
        Ground: new(0xFFF8F9F1), Sheet: band, Line: new(0xFFC3CCBE),
        Ink: new(0xFF26332E), Soft: new(0xFF5B685F), Accent: new(0xFF2E6A55));

    float HoleMargin => 1.4f * TextSize;

    protected override SceneObject Body()
    {
        var holes = new Holes { Color = Colors.Line, Distance = HoleMargin }.Fill().Object.With(new LayoutIgnored());
        return Padded("body", top: 0.7f * TextSize, bottom: TextSize, sides: HoleMargin).WithChildren([holes, .. MakeLines()]);
    }

    protected override SceneObject Line(ProofLine line) => line.Kind switch
    {
        ProofKind.Title => BandedRow(SKColors.Transparent, Heading(line.Text, 1, Colors.Accent, "mono")),
        ProofKind.Text => BandedRow(NextColor(), MarkedText(line, font: "mono", spacing: 1.2f)),
        _ => base.Line(line),
    };

    /// <summary>The background of the next row: every second one has none.</summary>
    SKColor NextColor()
    {
        rowCount++;
        return rowCount % 2 == 1 ? band : SKColors.Transparent;
    }

    SceneObject BandedRow(SKColor color, Text words)
    {
        var layout = new LayoutGroup
        {
            Stretches = true,
            Left = 0.5f * TextSize, Right = 0.4f * TextSize, Top = 0.4f * TextSize, Bottom = 0.5f * TextSize,
        };
        return Block(color).Name("row").Object.With(layout).WithChildren(words);
    }

    /// <summary>The holes along both edges of continuous paper.</summary>
    sealed class Holes : Graphic
    {
        /// <summary>From one hole to the next. The first is half as far from the edges.</summary>
        public required float Distance;

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            Brush.Color = Color.Fade(alpha);
            var radius = Distance * 0.2f;
            for (var y = rect.Top + Distance / 2; y < rect.Bottom - Distance / 4; y += Distance)
            {
                canvas.DrawCircle(rect.Left + Distance / 2, y, radius, Brush);
                canvas.DrawCircle(rect.Right - Distance / 2, y, radius, Brush);
            }
        }
    }
}
