using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A headline on a strip of paper.</summary>
public static class Headline
{
    public static SceneObject Card(string headline, float size, SKColor? paper = null)
    {
        var words = Label(headline, size, new(0xFF17212B), TextAlign.Center, wrap: false).Serif();
        var card = new Panel { Color = paper ?? new(0xFFE4EAEE), Radius = 4, TakesPointer = false }.WithChildren(words.Name("text").Fill());
        card.Object.SizeDelta = new(TextLayout.MeasureWidth(words.Content, words.Style) + size * 1.9f, size * 2.4f);
        return card;
    }
}
