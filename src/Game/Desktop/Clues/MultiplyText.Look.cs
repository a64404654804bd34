using Engine;
using SkiaSharp;

namespace Game;

partial class MultiplyText
{
    SceneObject marked = null!;

    /// <summary>True on the player's dark desk, false on the light pages of many sites.</summary>
    internal bool IsOnDark { get; private set; }

    internal static MultiplyText Make(TextStyle style)
    {
        var clue = new MultiplyText { text = new Text { Style = style, Fit = Fit.Height }, marked = new SceneObject("imgGroup") };
        clue.IsOnDark = style.Color.Red * 0.3f + style.Color.Green * 0.59f + style.Color.Blue * 0.11f > 128;
        // Marks lie behind the words; the words let the pointer through to them.
        clue.Name("ClueText").Holds(clue.marked.Pin(0, 1), clue.text.Name("Text").Pin(0, 1));
        return clue;
    }
}

partial class Kit
{
    /// <summary>A text whose phrases can be taken as clues: as wide as its place, as high as its words.</summary>
    public static MultiplyText ClueText(float size = Theme.Body, SKColor? color = null, bool bold = false, float spacing = 1.35f, string font = "sans") =>
        MultiplyText.Make(new TextStyle { Size = size, Color = color ?? Theme.Ink, Bold = bold, LineSpacing = spacing, Font = font });
}
