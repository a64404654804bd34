using Data;
using Engine;

namespace Game;

/// <summary>A thread on Grumbly.</summary>
sealed class GrumblyPrint : Print
{
    protected override Palette Colors => ReaditBrowser.Brand with { Ground = ReaditBrowser.Brand.Sheet };

    protected override IEnumerable<SceneObject> Header()
    {
        yield return Block(ReaditBrowser.Yellow).Name("head").At(0, 0, 0, 2.6f * TextSize).WithChildren(Logo("grumbly").FromLeft(Margin, 6.3f * TextSize, 1.8f * TextSize)).Object;
        if (TakeNext(ProofKind.Title) is { } title)
            yield return new SceneObject("title").With(new LayoutGroup { Stretches = true, Left = Margin, Right = Margin, Top = 0.7f * TextSize }).WithChildren(Heading(title.Text, 1.2f, font: "sans"));
    }

    protected override SceneObject Byline(ProofLine line) =>
        new SceneObject("by").With(new LayoutGroup { Stretches = true, Spacing = 0.5f * TextSize }).WithChildren(Block(Colors.Line).At(0, 0, 0, 1),
            Group("who",
                OneLine(line.Text, 0.95f * TextSize, Colors.Ink, bold: true).Fill(right: 8 * TextSize),
                OneLine(line.Date, 0.9f * TextSize, Colors.Soft, TextAlign.Right).Fill(left: 0.5f * InnerWidth)).At(0, 0, 0, 1.4f * TextSize));
}
