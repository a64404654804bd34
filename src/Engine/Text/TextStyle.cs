using SkiaSharp;

namespace Engine;

/// <summary>Where a text stands in its box.</summary>
public enum TextAlign
{
    TopLeft, Top, TopRight,
    Left, Center, Right,
    BottomLeft, Bottom, BottomRight,
}

/// <summary>How a text looks. Sizes are in reference units.</summary>
public record TextStyle
{
    /// <summary>"sans", "mono", "serif" for headlines, or "hand" for what somebody has written; the last two have one weight.</summary>
    public string Font { get; init; } = "sans";
    public float Size { get; init; } = 22;
    public bool Bold { get; init; }
    public SKColor Color { get; init; } = new(0xFFDCE6F0);
    /// <summary>Colour of a hard shadow, down and to the right by a twentieth of the size; it keeps texts legible on pictures.</summary>
    public SKColor? Shadow { get; init; }
    public float LineSpacing { get; init; } = 1;
    /// <summary>A line whose letters are all smaller is as high as the others.</summary>
    public bool EvenLines { get; init; }
    public TextAlign Align { get; init; } = TextAlign.TopLeft;
    public bool Wrap { get; init; } = true;
    /// <summary>Whether &lt;color&gt;, &lt;size&gt; and &lt;b&gt; are obeyed. Switch off for whatever a player typed.</summary>
    public bool Rich { get; init; } = true;
}

/// <summary>One laid-out line. X and Y count from the top left corner of the whole text.</summary>
public readonly record struct TextLine(int Start, int Length, float X, float Y, float Baseline, float Width, float Height)
{
    public int End => Start + Length;
}

/// <summary>A part of a text, counted without markup, in a colour of its own.</summary>
public readonly record struct Tint(int Start, int Length, SKColor Color);
