using SkiaSharp;

namespace Engine;

/// <summary>Where a text is placed in its box.</summary>
public enum TextAlign
{
    TopLeft, Top, TopRight,
    Left, Center, Right,
    BottomLeft, Bottom, BottomRight,
}

/// <summary>How a text looks. Sizes are in reference units.</summary>
public record TextStyle
{
    /// <summary>"sans", "mono", "serif" for headlines, or "hand" for handwriting; the last two have only one weight.</summary>
    public string Font { get; init; } = "sans";
    public float Size { get; init; } = 22;
    public bool Bold { get; init; }
    public SKColor Color { get; init; } = new(0xFFDCE6F0);
    /// <summary>Colour of a hard shadow, which keeps the text legible on pictures.</summary>
    public SKColor? Shadow { get; init; }
    public float LineSpacing { get; init; } = 1;
    /// <summary>Gives lines with only smaller text the same height as the others.</summary>
    public bool EvenLines { get; init; }
    public TextAlign Align { get; init; } = TextAlign.TopLeft;
    public bool Wrap { get; init; } = true;
    /// <summary>Interprets the tags &lt;color&gt;, &lt;size&gt; and &lt;b&gt;. Switch it off for the player's own text.</summary>
    public bool Rich { get; init; } = true;
}

/// <summary>One laid-out line. X and Y count from the top left corner of the whole text.</summary>
public readonly record struct TextLine(int Start, int Length, float X, float Y, float Baseline, float Width, float Height)
{
    public int End => Start + Length;
    public float Bottom => Y + Height;
}

/// <summary>A part of a text, counted without markup, in its own colour.</summary>
public readonly record struct Tint(int Start, int Length, SKColor Color);
