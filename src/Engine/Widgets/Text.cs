using SkiaSharp;

namespace Engine;

/// <summary>Shows a text. What is drawn, measured, wrapped and marked comes from one <see cref="TextLayout"/>.</summary>
public sealed class Text : Graphic, IArranges
{
    string content = "";
    TextStyle style = new() { Size = 22, Color = SKColors.White };
    int visibleCharacters = int.MaxValue;
    TextLayout? layout;
    float layoutWidth, layoutMinSize;
    IReadOnlyList<Tint> tints = [];
    Tween? typing;

    public Text() { }
    public Text(string content) => this.content = content;

    public string Content { get => content; set => SetAndLayOut(ref content, value); }
    public TextStyle Style { get => style; set => SetAndLayOut(ref style, value); }

    void SetAndLayOut<T>(ref T field, T value)
    {
        if (!Fields.TrySet(ref field, value)) return;
        layout = null;
        Rearrange();
    }

    public override SKColor Color { get => style.Color; set => Style = style with { Color = value }; }

    /// <summary>How many characters are visible, for a text that is being typed. The layout is that of the whole text.</summary>
    public int VisibleCharacters { get => visibleCharacters; set => Set(ref visibleCharacters, value); }

    /// <summary>Parts in their own colour, such as marked phrases.</summary>
    public IReadOnlyList<Tint> Tints
    {
        get => tints;
        set
        {
            tints = value;
            if (layout is not null) layout.Tints = value;
            Repaint();
        }
    }

    /// <summary>Sizes the object to the text: width (up to <see cref="MaxWidth"/>) and height, or only the height.</summary>
    public Fit Fit { get; set; }
    public float MaxWidth { get; set; } = 10000;

    /// <summary>Shortens the text with an ellipsis so that it fits on one line.</summary>
    public bool Ellipsis { get; set; }

    public TextLayout Layout
    {
        get
        {
            var width = Fit == Fit.Both ? MaxWidth : Object.Width;
            var minSize = TextLayout.MinSizeFor(style);
            var isCurrent = layout is not null && layoutWidth == width && layoutMinSize == minSize;
            if (isCurrent) return layout!;
            layoutWidth = width;
            layoutMinSize = minSize;
            var usedStyle = Ellipsis ? style with { Wrap = false } : style;
            layout = new TextLayout(content, usedStyle, width) { Tints = tints };
            var isTooLong = Ellipsis && layout.Width > width && width > 0;
            if (isTooLong) layout = new TextLayout(Shorten(layout.Plain, width), usedStyle with { Rich = false }, width);
            return layout;
        }
    }

    /// <summary>Cuts off the end of a long text, at least one character, so that the rest fits with an ellipsis.</summary>
    string Shorten(string plain, float width)
    {
        var room = width - TextLayout.MeasureWidth("…", style);
        var fitting = 0;        // number of characters that fit
        while (fitting < plain.Length - 1)
        {
            room -= TextLayout.MeasureWidth(plain[fitting].ToString(), style);
            if (room <= 0) break;
            fitting++;
        }
        var endsWithHalfPair = fitting > 0 && char.IsHighSurrogate(plain[fitting - 1]);     // half of an emoji, for example
        if (endsWithHalfPair) fitting--;
        return plain[..fitting].TrimEnd(' ', '.', ',') + "…";
    }

    /// <summary>Shows the text character by character within this time, and ends a typing that still runs.</summary>
    public Tween Type(float seconds)
    {
        var length = Layout.Plain.Length;
        VisibleCharacters = 0;
        typing?.Kill();
        typing = Tween.Run(Object, seconds, ShowShare).With(Eases.Linear);
        return typing;

        void ShowShare(float share) => VisibleCharacters = share >= 1 ? int.MaxValue : (int)(length * share);
    }

    public void Arrange()
    {
        if (Fit == Fit.None) return;
        var width = Fit == Fit.Both ? MathF.Ceiling(Layout.Width) : Object.Width;
        Object.FitTo(new(width, Layout.Height));
    }

    public override SKRect DrawBounds(SKRect rect) => content.Length > 0 ? Layout.DrawBounds(rect) : default;

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (content.Length > 0) Layout.Draw(canvas, rect, visibleCharacters, alpha);
    }
}

public enum Fit { None, Height, Both }
