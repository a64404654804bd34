/*
 * Builds a strip of paper around one line of text: the text is measured first, and the margins and
 * height follow from its font size.
 */
namespace Game;

/// <summary>A headline on a strip of paper.</summary>
public static class Headline
{
    static readonly SKColor inkColor = new(0xFF17212B), paperColor = new(0xFFE4EAEE);

    public static SceneObject Card(string headline, float size, SKColor? paper = null)
    {
        var words = OneLine(headline, size, inkColor, TextAlign.Center, font: "serif");
        var textWidth = TextLayout.MeasureWidth(words.Content, words.Style);
        SceneObject card = Block(paper ?? paperColor, radius: 4);
        var sideMargins = size * 1.9f;      // both together
        // At size 40, a text 300 wide gets a card of 376 x 96.
        card.SizeDelta = new(textWidth + sideMargins, size * 2.4f);
        return card.WithChildren(words.Name("text").Fill());
    }
}
