/*
 * Draws a clipping whose masthead appears even without a title; headline and date follow if the
 * first line is a title, and Print adds the remaining lines.
 */
namespace Game;

/// <summary>A newspaper clipping: masthead, headline, text.</summary>
sealed class NewsPrint : Print
{
    protected override Palette Colors { get; } = Publisher.ForAddress("").Brand with { Ground = new(0xFFEDE9DD) };

    protected override IEnumerable<SceneObject> Header()
    {
        var title = TakeNext(ProofKind.Title);
        // The double rule is measured from the bottom: the thin line fills 0 to 1 and the thick
        // one 5 to 7, which leaves a gap of 4.
        yield return Group("masthead",
            Logo("ninefold").Fill(left: Margin, top: 0.5f * TextSize, right: Margin, bottom: 0.6f * TextSize),
            Block(Colors.Ink).AlongBottom(bottom: 5, height: 2, sides: Margin),
            Block(Colors.Ink).AlongBottom(height: 1, sides: Margin)).At(0, 0, 0, 3.3f * TextSize);
        if (title is null) yield break;
        yield return Padded("headline", top: 0.5f * TextSize).WithChildren(
            Heading(title.Text, 1.45f),
            Paragraph(title.Date, 0.9f * TextSize, Colors.Soft));
    }
}
