namespace Game;

/// <summary>A letter as Posthorn shows it, with airmail edge, stamp and postmark.</summary>
sealed class LetterPrint : Print
{
    protected override Palette Colors => Posthorn.Brand with { Ground = Posthorn.Brand.Sheet };

    /// <summary>The airmail edge, then title, sender and date on the left, and the stamp on the right.</summary>
    protected override IEnumerable<SceneObject> Header()
    {
        var title = TakeNext(ProofKind.Title);
        var sender = TakeNext(ProofKind.Name);
        var stampWidth = 3.5f * TextSize;
        yield return new AirmailEdge().At(0, 0, 0, 0.42f * TextSize).Object;
        var layout = new LayoutGroup
        {
            Stretches = true, Spacing = 0.1f * TextSize,
            Left = Margin, Right = 2.2f * Margin + stampWidth, Top = 0.8f * TextSize, Bottom = title is null ? TextSize : 0,
        };
        var head = new SceneObject("head").With(layout);
        if (title is not null) head.Add(Heading(title.Text));
        if (sender is not null)
        {
            var name = OneLine("", TextSize, Colors.Ink, bold: true);
            name.SetText(() => Posthorn.SplitSender(I18N.Say(sender.Text)).Name);
            head.WithChildren(
                name.At(0, 0, 0, 1.4f * TextSize),
                OneLine(sender.Date, 0.9f * TextSize, Colors.Soft).At(0, 0, 0, 1.3f * TextSize),
                MakeStamp(sender, stampWidth).FromTopRight(0.8f * Margin, 0.7f * TextSize, stampWidth, 1.17f * stampWidth));
        }
        yield return head;
    }

    /// <summary>Makes a stamp with the sender's face, and a postmark over its edge.</summary>
    static SceneObject MakeStamp(ProofLine sender, float breadth)
    {
        var inset = 0.14f * breadth;
        var stamp = Group("stamp",
            Picture("Email/stamp").Fill(),
            Posthorn.Face(I18N.Say(sender.Text), breadth - 2 * inset, 2),
            Picture("Email/postmark").At(-0.5f * breadth, -0.3f * breadth, 1.3f * breadth, 0.78f * breadth));
        return stamp.With(new LayoutIgnored());
    }
}
