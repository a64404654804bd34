using Data;
using Engine;

namespace Game;

/// <summary>A letter as Posthorn shows it, with airmail edge, stamp and postmark.</summary>
sealed class LetterPrint : Print
{
    protected override Palette Colors => Posthorn.Brand with { Ground = Posthorn.Brand.Sheet };

    protected override IEnumerable<SceneObject> Header()
    {
        var (title, from) = (TakeNext(ProofKind.Title), TakeNext(ProofKind.Name));
        float stampWidth = 3.5f * TextSize, inset = 0.14f * stampWidth;
        yield return new AirmailEdge().At(0, 0, 0, 0.42f * TextSize).Object;
        var head = new SceneObject("head").With(new LayoutGroup { Stretches = true, Left = Margin, Top = 0.8f * TextSize, Right = 2.2f * Margin + stampWidth, Bottom = title is null ? TextSize : 0, Spacing = 0.1f * TextSize });
        if (title is not null) head.Add(Heading(title.Text));
        if (from is not null)
        {
            var name = OneLine("", TextSize, Colors.Ink, bold: true);
            name.SetText(() => Posthorn.SplitSender(I18N.Say(from.Text)).Name);
            head.WithChildren(
                name.At(0, 0, 0, 1.4f * TextSize),
                OneLine(from.Date, 0.9f * TextSize, Colors.Soft).At(0, 0, 0, 1.3f * TextSize));
            var corner = Group("stamp",
                Picture("Email/stamp").Fill(),
                Posthorn.Face(I18N.Say(from.Text), stampWidth - 2 * inset, 2).At(0, 0),
                Picture("Email/postmark").At(-0.5f * stampWidth, -0.3f * stampWidth, 1.3f * stampWidth, 0.78f * stampWidth));
            head.Add(corner.FromTopRight(0.8f * Margin, 0.7f * TextSize, stampWidth, 1.17f * stampWidth).With(new LayoutIgnored()));
        }
        yield return head;
    }
}
