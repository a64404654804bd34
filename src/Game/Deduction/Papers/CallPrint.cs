namespace Game;

/// <summary>A note of a telephone call: the caller, and what was said.</summary>
sealed class CallPrint : Print
{
    static readonly SKColor rule = new(0xFFDCC58E), band = new(0xFF8A3B32);

    protected override Palette Colors => Paper.SheetPalette with { Ground = new(0xFFFBEFC6), Accent = band };

    protected override IEnumerable<SceneObject> Header()
    {
        if (TakeNext(ProofKind.Title) is not { } caller) yield break;
        // The head grows with the text. Beside the caller's photograph are two lines: the name, and a telephone with the date.
        var faceSize = 3.2f * TextSize;
        var headHeight = 1.3f * faceSize;
        var (nameTop, nameHeight) = (0.5f * TextSize, 1.8f * TextSize);
        var (dateTop, dateHeight) = (2.35f * TextSize, 1.4f * TextSize);
        var iconTop = 2.55f * TextSize;
        var textX = 1.6f * Margin + faceSize;
        var photo = new Panel { Color = SKColors.White }.WithChildren(Avatar(caller.Face).Fill(margin: 3));
        var name = OneLine(caller.Text, 1.3f * TextSize, SKColors.White, font: "serif");
        var date = OneLine(caller.Date, 0.95f * TextSize, Colors.Ground);
        var dateX = textX + 1.4f * TextSize;
        yield return Block(band).Name("head").At(0, 0, 0, headHeight).WithChildren(
            photo.FromLeft(Margin, faceSize, faceSize),
            name.AlongTop(top: nameTop, height: nameHeight, left: textX, right: Margin),
            Icon("phone", TextSize, Colors.Ground).FromTopLeft(textX, iconTop),
            date.AlongTop(top: dateTop, height: dateHeight, left: dateX, right: 0.4f * Margin)).Object;
    }

    protected override SceneObject Line(ProofLine line) =>
        line.Kind == ProofKind.Text ? RuledText(line, rule, "serif") : base.Line(line);
}
