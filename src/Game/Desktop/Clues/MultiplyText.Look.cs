using Engine;
using SkiaSharp;

namespace Game;

partial class MultiplyText
{
    SceneObject markLayer = null!;

    /// <summary>True on the dark desktop, false on the light pages of many sites.</summary>
    internal bool IsOnDark { get; private set; }

    internal static MultiplyText Make(TextStyle style)
    {
        var clue = new MultiplyText { text = new Text { Style = style, Fit = Fit.Height }, markLayer = new SceneObject("imgGroup") };
        var brightness = style.Color.Red * 0.3f + style.Color.Green * 0.59f + style.Color.Blue * 0.11f;
        clue.IsOnDark = brightness > 128;       // bright words are on a dark ground
        // Marks are behind the words, which let the pointer through.
        clue.Name("ClueText").WithChildren(clue.markLayer.Pin(0, 1), clue.text.Name("Text").Pin(0, 1));
        return clue;
    }
}

partial class Kit
{
    /// <summary>A text whose phrases can be clues. It takes the width of its place and the height of its text.</summary>
    public static MultiplyText ClueText(float size = Theme.Body, SKColor? color = null, bool bold = false, float spacing = 1.35f, string font = "sans") =>
        MultiplyText.Make(new TextStyle { Size = size, Color = color ?? Theme.Ink, Bold = bold, LineSpacing = spacing, Font = font });
}
