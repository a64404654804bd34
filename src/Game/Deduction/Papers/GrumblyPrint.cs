/*
 * Draws a thread under a yellow bar with the logo; the title, if the first line is one, follows in
 * a block of its own, and Byline separates the posts that Print lists below.
 */
namespace Game;

/// <summary>A thread on Grumbly.</summary>
sealed class GrumblyPrint : Print
{
    protected override Palette Colors => ReaditBrowser.Brand with { Ground = ReaditBrowser.Brand.Sheet };

    protected override IEnumerable<SceneObject> Header()
    {
        var logo = Logo("grumbly").FromLeft(Margin, 6.3f * TextSize, 1.8f * TextSize);
        yield return Block(ReaditBrowser.Yellow).Name("head").At(0, 0, 0, 2.6f * TextSize).WithChildren(logo).Object;
        if (TakeNext(ProofKind.Title) is { } title)
            yield return Padded("title", top: 0.7f * TextSize).WithChildren(Heading(title.Text, 1.2f, font: "sans"));
    }

    protected override SceneObject Byline(ProofLine line)
    {
        var author = OneLine(line.Text, 0.95f * TextSize, Colors.Ink, bold: true);
        // The two boxes may overlap: at breadth 400 and text size 20 the row is 348 wide, the
        // author ends at 188 and the date's box starts at 174. The date is aligned right, so a
        // short one stays clear.
        var row = Group("who",
            author.Fill(right: 8 * TextSize),
            OneLine(line.Date, 0.9f * TextSize, Colors.Soft, TextAlign.Right).Fill(left: 0.5f * InnerWidth));
        return Padded("by", spacing: 0.5f * TextSize, sides: 0).WithChildren(
            Block(Colors.Line).At(0, 0, 0, 1),
            row.At(0, 0, 0, 1.4f * TextSize));
    }
}
