using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A thread on the campus notice board.</summary>
sealed class ForumPrint : Print
{
    protected override Palette Colors => BrowserCampus.Brand;

    protected override IEnumerable<SceneObject> Header()
    {
        if (TakeNext(ProofKind.Title) is not { } title) yield break;
        var by = TakeNext(ProofKind.Name);
        var crestSize = 2.2f * TextSize;
        yield return Block(BrowserCampus.Navy).Name("head").Object.With(new LayoutGroup { Stretches = true, Left = Margin + crestSize, Right = Margin, Top = 0.7f * TextSize, Bottom = 0.8f * TextSize, Spacing = 0.1f * TextSize }).WithChildren(
            Avatar("gannet", 0.3f * crestSize).FromTopLeft(0.6f * Margin, 0.8f * TextSize, crestSize, crestSize).Object.With(new LayoutIgnored()),
            Heading(title.Text, 1.2f, SKColors.White),
            Paragraph(by?.Text ?? "", 0.9f * TextSize, BrowserCampus.Gold));
    }

    protected override SceneObject Byline(ProofLine line) =>
        new SceneObject("by").With(new LayoutGroup { Stretches = true, Spacing = 0.5f * TextSize }).WithChildren(
            Block(Colors.Line).At(0, 0, 0, 1),
            Paragraph(line.Text, 0.9f * TextSize, Colors.Accent, bold: true));
}
