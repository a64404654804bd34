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

    /// <summary>The lower left corner of the offer: near the hand, where it hides nothing that can be read, or as little as it can, and above all nothing that can be taken next. Neither on the phrase nor under a second click.</summary>
    Vector2 PanelPlace(Vector2 pressed, Vector2 size)
    {
        const float left = 44, gap = 6, reach = 120, step = 12, askew = 12, clue = 10000;
        var (sights, hand, edge) = (new Sights(Object), Stage.Current.ToWorld(pressed), Stage.Current.Root.Size / 2 - new Vector2(step));
        var phrase = PlacesOf(this).ToArray();
        var page = Object.GetAbove<ScalePanel>()?.Object ?? Object.GetAbove<CustomDialog>()?.Object;
        var next = page?.GetBelow<MultiplyTextRedImage>().Where(other => other != this && other.IsUntaken).SelectMany(PlacesOf).ToArray() ?? [];
        var line = phrase.MinBy(line => MathF.Abs(line.MidY + hand.Y));
        float[] tops = [phrase[^1].Bottom + gap, phrase[0].Top - gap - size.Y, line.MidY - size.Y / 2];
        float[] sides = [hand.X - left, line.Right + gap, line.Left - gap - size.X];

        var (best, least) = (new Vector2(sides[0], -tops[0] - size.Y), float.PositiveInfinity);
        foreach (var top in Places(tops, -hand.Y, size.Y))
            foreach (var side in Places(sides, hand.X, size.X))
            {
                var place = SKRect.Create(side, top, size.X, size.Y);
                var away = new Vector2(hand.X - Math.Clamp(hand.X, place.Left, place.Right), -hand.Y - Math.Clamp(-hand.Y, place.Top, place.Bottom));
                if (away.Length() > reach || away.Y == 0 && MathF.Abs(away.X) < Echo.Near || Meets(phrase, SKRect.Inflate(place, gap / 2, gap / 2))) continue;
                if (place.Left < -edge.X || place.Right > edge.X || place.Top < -edge.Y || place.Bottom > edge.Y) continue;
                var cost = away.Length() + reach * sights.Below(new(place.MidX, -place.MidY), size - new Vector2(gap));
                if (!tops.Contains(top)) cost += askew;
                if (Meets(next, place)) cost += clue;
                if (cost < least) (best, least) = (new(place.Left, -place.Bottom), cost);
            }
        return best;

        static IEnumerable<float> Places(float[] first, float hand, float size)
        {
            foreach (var place in first) yield return place;
            for (var place = hand - reach - size; place <= hand + reach; place += step) yield return place;
        }

        static bool Meets(SKRect[] lines, SKRect place)
        {
            foreach (var line in lines) if (line.IntersectsWith(place)) return true;
            return false;
        }
    }

    /// <summary>Its lines, from the middle of the screen to the right and down.</summary>
    static IEnumerable<SKRect> PlacesOf(MultiplyTextRedImage mark)
    {
        foreach (var piece in mark.pieces)
        {
            if (!piece.Object.ActiveInTree) continue;
            var rect = piece.Object.ScreenRect;
            var (from, to) = (Stage.Current.ToWorld(new(rect.Left, rect.Top)), Stage.Current.ToWorld(new(rect.Right, rect.Bottom)));
            yield return new(from.X, -from.Y, to.X, -to.Y);
        }
    }

    internal void Look()
    {
        if (!Object.ActiveInTree) return;
        var dark = multiplyText.IsOnDark;
        var (ground, line, ink) = (Owned, pressed, IsClue && (Shines || over && CanBeTaken), IsClue && multiplyText.iscanaddtoitem && gameManager.IsShowRedTip) switch
        {
            (true, _, _, _) => (red.WithAlpha((byte)(dark ? 52 : 40)), red, dark ? redOnDark : redOnLight),
            (_, true, _, _) => (Theme.Lamp.WithAlpha((byte)(dark ? 70 : 190)), Theme.Lamp, dark ? Theme.Lamp : null),      // offered, and not yet taken
            (_, _, true, _) => (Theme.Lamp.WithAlpha((byte)(dark ? 46 : 150)), gameManager.isshowredline ? red : Theme.Lamp.WithAlpha(0), dark ? Theme.Lamp : null),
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
