using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

partial class MultiplyTextRedImage
{
    const float FadeTime = 0.12f;

    /// <summary>Colours of the words of a taken phrase.</summary>
    static readonly SKColor redOnDark = new(0xFFFFA6A8), redOnLight = new(0xFFB3232B);

    /// <summary>Colours of the ground and the underline.</summary>
    static readonly SKColor red = Theme.Danger, grey = new(0xFF96A2B9);

    readonly List<MarkStroke> strokes = [];

    /// <summary>Colour of the phrase; null leaves it as it is.</summary>
    internal SKColor? Ink { get; private set; }

    /// <summary>Lays a stroke over each line of the phrase.</summary>
    /// <param name="places">Measured from the upper left corner of the text.</param>
    internal void PlaceStrokes(List<SKRect> places)
    {
        while (strokes.Count < places.Count)
        {
            var stroke = new MarkStroke();
            strokes.Add(stroke);
            Object.Add(stroke.Pin(0, 1));
            RefreshColours();
        }
        for (var i = 0; i < strokes.Count; i++)
        {
            strokes[i].Object.Active = i < places.Count;
            if (i < places.Count)
                strokes[i].At(places[i].Left - MarkStroke.Margin, -places[i].Top, places[i].Width + 2 * MarkStroke.Margin, places[i].Height);
        }
    }

    /// <summary>The mark of the phrase's first line, or the whole mark while it has no lines yet.</summary>
    internal SceneObject FirstLine => strokes.Count > 0 ? strokes[0].Object : Object;

    Vector2 Middle => Stage.Current.ToWorld(new Vector2(strokes[0].Object.ScreenRect.MidX, strokes[0].Object.ScreenRect.MidY));

    internal void RefreshColours()
    {
        if (!Object.ActiveInTree) return;
        var (ground, line, ink) = CurrentColours();
        var time = isOffered ? 0 : FadeTime;        // a press is answered at once
        foreach (var stroke in strokes) stroke.ChangeColours(ground, line, time);
        if (Ink == ink) return;
        Ink = ink;
        multiplyText.ApplyTints();
    }

    /// <summary>
    /// The colours for the phrase as it is now: taken, offered, lit up, underlined by the player's setting, or plain.
    /// </summary>
    (SKColor Ground, SKColor Line, SKColor? Ink) CurrentColours()
    {
        var isOnDark = multiplyText.IsOnDark;
        var isLitByPointer = isHovered && CanBeTaken && gameManager.LightsUpClues;
        var isLit = IsClue && (IsHighlighted || isLitByPointer);
        var isUnderlined = IsClue && multiplyText.iscanaddtoitem && gameManager.UnderlinesClues;
        SKColor? litInk = isOnDark ? Theme.Lamp : null;
        // Red stands out from the grey lines of all other clues.
        var litLine = gameManager.UnderlinesClues ? red : Theme.Lamp.WithAlpha(0);

        if (IsOwned) return (red.WithAlpha(Alpha(52, 40)), red, isOnDark ? redOnDark : redOnLight);
        if (isOffered) return (Theme.Lamp.WithAlpha(Alpha(70, 190)), Theme.Lamp, litInk);
        if (isLit) return (Theme.Lamp.WithAlpha(Alpha(46, 150)), litLine, litInk);
        if (isUnderlined) return (grey.WithAlpha(30), grey, null);
        return (Theme.Clear, Theme.Clear, null);

        byte Alpha(byte onDark, byte onLight) => isOnDark ? onDark : onLight;
    }
}

/// <summary>One line of a mark: a soft ground, underlined.</summary>
sealed class MarkStroke : Graphic
{
    public const float Margin = 4;

    SKColor line;
    Tween? colourTween;

    public MarkStroke()
    {
        TakesPointer = true;
        Color = Theme.Clear;
    }

    public void ChangeColours(SKColor ground, SKColor line, float time)
    {
        if (Color == ground && this.line == line) return;
        colourTween?.Kill();
        var (oldGround, oldLine) = (Color, this.line);
        colourTween = Tween.Run(Object, time, t =>
        {
            Color = oldGround.Mix(ground, t);
            this.line = oldLine.Mix(line, t);
            Repaint();
        });
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (Color.Alpha > 0)
        {
            Brush.Color = Color.Fade(alpha);
            canvas.DrawRoundRect(rect, 5, 5, Brush);
        }
        if (line.Alpha > 0)
        {
            Brush.Color = line.Fade(alpha);
            canvas.DrawRect(rect.Left + Margin, rect.Bottom - 2, rect.Width - 2 * Margin, 2, Brush);
        }
    }
}
