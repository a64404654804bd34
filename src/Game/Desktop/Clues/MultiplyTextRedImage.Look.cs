using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

partial class MultiplyTextRedImage
{
    const float Change = 0.12f;

    // On the desk lamplight falls on the words; on light paper a marker pen does the same.
    static readonly SKColor red = Theme.Danger, redOnDark = new(0xFFFFA6A8), redOnLight = new(0xFFB3232B), hint = new(0xFF96A2B9);

    readonly List<MarkStroke> pieces = [];

    /// <summary>Colour of the phrase; null leaves it as it is.</summary>
    internal SKColor? Ink { get; private set; }

    /// <summary>Lays the pieces over the places of the phrase, given from the upper left corner of the text.</summary>
    internal void Cover(List<SKRect> places)
    {
        while (pieces.Count < places.Count)
        {
            var piece = new MarkStroke();
            pieces.Add(piece);
            Object.Add(piece.Pin(0, 1));
            Look();
        }
        for (var i = 0; i < pieces.Count; i++)
        {
            pieces[i].Object.Active = i < places.Count;
            if (i < places.Count) pieces[i].At(places[i].Left - MarkStroke.Margin, -places[i].Top, places[i].Width + 2 * MarkStroke.Margin, places[i].Height);
        }
    }

    Vector2 Middle => Stage.Current.ToWorld(new Vector2(pieces[0].Object.ScreenRect.MidX, pieces[0].Object.ScreenRect.MidY));

    internal void Look()
    {
        if (!Object.ActiveInTree) return;
        var dark = multiplyText.IsOnDark;
        var (ground, line, ink) = (Owned, pressed, IsClue && (Shines || over && CanBeTaken && gameManager.isshowredline), IsClue && multiplyText.iscanaddtoitem && gameManager.IsShowRedTip) switch
        {
            (true, _, _, _) => (red.WithAlpha((byte)(dark ? 52 : 40)), red, dark ? redOnDark : redOnLight),
            (_, true, _, _) => (Theme.Lamp.WithAlpha((byte)(dark ? 70 : 190)), Theme.Lamp, dark ? Theme.Lamp : null),      // offered, and not yet taken
            (_, _, true, _) => (Theme.Lamp.WithAlpha((byte)(dark ? 46 : 150)), gameManager.IsShowRedTip ? red : Theme.Lamp.WithAlpha(0), dark ? Theme.Lamp : null),
            (_, _, _, true) => (hint.WithAlpha(30), hint, null),
            _ => (Theme.Clear, Theme.Clear, (SKColor?)null),
        };
        foreach (var piece in pieces) piece.Turn(ground, line, pressed ? 0 : Change);
        if (Ink == ink) return;
        Ink = ink;
        multiplyText.Colour();
    }
}

/// <summary>One piece of a mark: a soft ground with a line below.</summary>
sealed class MarkStroke : Graphic
{
    public const float Margin = 4;

    SKColor line;
    Tween? turning;

    public MarkStroke()
    {
        TakesPointer = true;
        Color = Theme.Clear;
    }

    public void Turn(SKColor ground, SKColor line, float time)
    {
        if (Color == ground && this.line == line) return;
        turning?.Kill();
        var (oldGround, oldLine) = (Color, this.line);
        turning = Tween.Run(Object, time, t =>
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
