/*
 * Draws a notice board thread under a navy head with crest, title and author. Header takes the
 * title and then the author from the queue in Print; the lines left go to the body, where Byline
 * sets a rule above each further author.
 */
namespace Game;

/// <summary>A thread on the campus notice board.</summary>
sealed class ForumPrint : Print
{
    protected override Palette Colors => BrowserCampus.Brand;

    /// <summary>The campus's crest, and beside it the title and the author.</summary>
    protected override IEnumerable<SceneObject> Header()
    {
        if (TakeNext(ProofKind.Title) is not { } title) yield break;
        // Null unless a name directly follows the title; the head then has an empty author text.
        var author = TakeNext(ProofKind.Name);
        var crestSize = 2.2f * TextSize;
        // The crest stays out of the column's layout and is placed by hand. At text size 20 it
        // ends at 59.6, and the texts begin at 70.
        var crest = Avatar("gannet", 0.3f * crestSize).Object.With(new LayoutIgnored());
        var layout = new LayoutGroup
        {
            Stretches = true, Spacing = 0.1f * TextSize,
            Left = Margin + crestSize, Right = Margin, Top = 0.7f * TextSize, Bottom = 0.8f * TextSize,
        };
        yield return Block(BrowserCampus.Navy).Name("head").Object.With(layout).WithChildren(
            crest.FromTopLeft(0.6f * Margin, 0.8f * TextSize, crestSize, crestSize),
            Heading(title.Text, 1.2f, SKColors.White),
            Paragraph(author?.Text ?? "", 0.9f * TextSize, BrowserCampus.Gold));
    }

    protected override SceneObject Byline(ProofLine line) =>
        Padded("by", spacing: 0.5f * TextSize, sides: 0).WithChildren(
            Block(Colors.Line).At(0, 0, 0, 1),
            Paragraph(line.Text, 0.9f * TextSize, Colors.Accent, bold: true));
}
