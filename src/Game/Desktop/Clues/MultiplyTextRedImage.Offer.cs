using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

// Where "Take this" comes up.
partial class MultiplyTextRedImage
{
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
                if (away.Length() > reach || away.Y == 0 && MathF.Abs(away.X) < Input.Near || Meets(phrase, SKRect.Inflate(place, gap / 2, gap / 2))) continue;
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
}
