/*
 * Draws a profile page: Header takes the leading title as the owner and builds banner, face and
 * name from it. The lines left in the queue go through Print's Line, which calls Byline for each
 * name, so posts and comments get the same small head.
 */
namespace Game;

/// <summary>A person's page on Toothbook: the header with the owner's face, then posts and comments.</summary>
sealed class PagePrint : Print
{
    protected override Palette Colors => Toothbook.Brand with { Ground = Toothbook.Brand.Sheet };

    protected override IEnumerable<SceneObject> Header()
    {
        if (TakeNext(ProofKind.Title) is not { } owner) yield break;
        var faceSize = 3.4f * TextSize;
        var banner = Block(Toothbook.Sky).WithChildren(Picture("Browser/smiles", Framing.Cover).Fill());
        // The face is 6 smaller than its frame, so that the frame's sheet colour shows around it.
        var face = Toothbook.Face(owner.Face, faceSize - 6);
        var frame = new Panel { Color = Colors.Sheet, Radius = 0.32f * faceSize }.WithChildren(face);
        var name = OneLine(owner.Text, 1.15f * TextSize, Colors.Ink, bold: true);
        // At text size 20 the head is 86 high and the banner 50. The frame reaches from 14 to 82,
        // across the banner's lower edge, while the name's box starts at 52, just below it.
        var head = Group("head",
            banner.AlongTop(height: 2.5f * TextSize),
            frame.FromTopLeft(0.8f * Margin, 0.7f * TextSize, faceSize, faceSize),
            name.AlongBottom(height: 1.7f * TextSize, left: 1.3f * Margin + faceSize, right: 0.5f * Margin));
        yield return head.At(0, 0, 0, 4.3f * TextSize);
    }

    /// <summary>The author's face, name and date, above a post or a comment.</summary>
    protected override SceneObject Byline(ProofLine line)
    {
        var faceSize = 2.1f * TextSize;
        var textX = faceSize + 0.5f * TextSize;
        var author = OneLine(line.Text, 0.95f * TextSize, Colors.Accent, bold: true);
        var date = OneLine(line.Date, 0.9f * TextSize, Colors.Soft);
        // Positions count from the bottom. At text size 20 the author's box spans 19 to 45 and the
        // date's -3 to 23, so the boxes overlap by 4; changing one height or offset means checking
        // the other.
        return Group("by",
            Toothbook.Face(line.Face, faceSize).FromBottomLeft(0, 0),
            author.FromBottomLeft(textX, 0.95f * TextSize, InnerWidth - textX, 1.3f * TextSize),
            date.FromBottomLeft(textX, -0.15f * TextSize, InnerWidth - textX, 1.3f * TextSize)).At(0, 0, 0, 2.4f * TextSize);
    }
}
