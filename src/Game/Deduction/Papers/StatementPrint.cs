namespace Game;

/// <summary>A bank statement: the bank's name, and a ruled line for each entry.</summary>
sealed class StatementPrint : Print
{
    static readonly SKColor navy = new(0xFF1F3F63), band = new(0xFFE6EFF3);
    int rowCount;

    protected override Palette Colors { get; } = new(
        Ground: new(0xFFF9FBFA), Sheet: SKColors.White, Line: new(0xFFB9CAD4),
        Ink: new(0xFF20303C), Soft: new(0xFF566975), Accent: navy);

    /// <summary>The name of the bank on a blue bar, and below it the heading and the day.</summary>
    protected override IEnumerable<SceneObject> Header()
    {
        var title = TakeNext(ProofKind.Title);
        var bank = TakeNext(ProofKind.Name);
        var name = OneLine("", 1.1f * TextSize, SKColors.White, font: "serif");
        // Without the address: the bank has sent the statement as a letter.
        name.SetText(() => Posthorn.SplitSender(I18N.Say(bank?.Text ?? "")).Name);
        var head = Block(navy).Name("head").WithChildren(name.Fill(left: Margin, right: Margin));
        yield return head.At(0, 0, 0, 2.3f * TextSize).Object;

        var heading = OneLine(title?.Text ?? "", 1.2f * TextSize, Colors.Ink, bold: true);
        var day = OneLine("", 0.9f * TextSize, Colors.Soft, TextAlign.Right);
        day.SetText(() => I18N.Say(bank?.Date ?? "").Split(' ')[0]);       // without the time, from "2021-04-12 09:00"
        yield return Group("title",
            heading.Fill(left: Margin, right: 0.4f * Breadth),
            day.Fill(left: 0.6f * Breadth, right: 0.7f * Margin)).At(0, 0, 0, 2.6f * TextSize);
    }

    protected override SceneObject Body() => Padded("body", bottom: Margin, sides: 0).WithChildren(MakeLines());

    protected override SceneObject Line(ProofLine line)
    {
        if (line.Kind != ProofKind.Text) return base.Line(line);
        rowCount++;
        var color = rowCount % 2 == 1 ? band : SKColors.Transparent;
        var words = MarkedText(line, spacing: 1.1f);
        var rule = Block(Colors.Line).AlongBottom(height: 1).Object.With(new LayoutIgnored());
        var row = Padded("row", top: 0.35f * TextSize, bottom: 0.4f * TextSize).With(Block(color));
        return row.WithChildren(words, rule);
    }
}
