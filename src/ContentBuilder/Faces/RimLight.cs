using Clipper2Lib;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// The light along one closed outline of a figure: a band that is wider where the outline faces the lamp. The outline minus a
/// moved copy would be simpler, but breaks into dashes where the light only grazes it, and has a step at every fold and cuff.
/// </summary>
sealed class RimLight
{
    // The outline is sampled in steps of this length.
    const float Step = 3;

    // Numbers of samples on each side over which values are smoothed or compared.
    const int Smoothing = 5, Nearby = 20;

    readonly SKPath figure;
    readonly SKPoint[] places;
    readonly SKPoint toLamp;        // with a length of 1
    readonly float width;

    // How far each place faces the lamp: from -1, turned away, to 1.
    readonly float[] facing, facingExactly;

    RimLight(SKPath figure, SKPoint[] places, SKPoint toLamp, float width)
    {
        this.figure = figure;
        this.places = places;
        this.toLamp = toLamp;
        this.width = width;
        // The outline may run in either direction, so its normals may point into the figure.
        var pointsBeside = places.Select((place, i) => place + Normal(i, Smoothing));
        var insideCount = pointsBeside.Count(point => figure.Contains(point.X, point.Y));
        var outwards = insideCount > places.Length / 2 ? -1 : 1;
        facing = FindFacing(outwards, Smoothing);
        facingExactly = FindFacing(outwards, reach: 1);
    }

    /// <summary>Returns the bands of light along all outlines of a figure.</summary>
    public static PathsD FindBands(PathsD figure, SKPoint toLamp, float width)
    {
        var direction = new SKPoint(toLamp.X / toLamp.Length, toLamp.Y / toLamp.Length);
        var bands = new PathsD();
        using var path = SKPath.ParseSvgPathData(figure.ToSvg());
        using var measure = new SKPathMeasure(path, forceClosed: true);
        do
        {
            var count = (int)(measure.Length / Step);
            var isLongEnough = count >= 2 * Nearby;
            if (!isLongEnough) continue;
            var places = Enumerable.Range(0, count).Select(i => measure.GetPosition(i * Step)).ToArray();
            bands.AddRange(new RimLight(path, places, direction, width).FindPieces());
        } while (measure.NextContour());
        return bands.Merged();
    }

    /// <summary>Returns the band as a piece between each two neighbouring places.</summary>
    IEnumerable<PathD> FindPieces()
    {
        // How far the edges of the band are from the outline, towards the lamp: the outer edge everywhere, the inner one at each
        // place.
        // Where both are the same, the band ends in a point.
        const float outer = 2;
        var light = places.Select((_, i) => LightAt(i)).ToArray();
        var inner = places.Select((_, i) => outer - (width + outer) * ShareOfWidth(light, i)).ToArray();
        for (var i = 0; i < places.Length; i++)
        {
            var next = (i + 1) % places.Length;
            var isOutside = inner[i] >= 0 && inner[next] >= 0;
            if (isOutside) continue;
            PathD piece =
            [
                TowardsLamp(places[i], outer), TowardsLamp(places[next], outer),
                TowardsLamp(places[next], inner[next]), TowardsLamp(places[i], inner[i]),
            ];
            // Where pieces overlap, opposite directions would cancel out.
            yield return Clipper.IsPositive(piece) ? piece : Clipper.ReversePath(piece);
        }
    }

    /// <summary>Returns how wide the band is at a place, from 0 to 1. It narrows towards the ends of a lit part.</summary>
    static float ShareOfWidth(float[] light, int i) => Math.Clamp(1.6f * Around(light, i, Smoothing).Average() - .5f, 0, 1);

    /// <summary>Returns how much light falls on a place: from 0, none, to 1.</summary>
    float LightAt(int i)
    {
        if (IsPastCorner(i) || IsCovered(places[i]) || IsOnlyGrazed(i)) return 0;
        return Math.Clamp((facing[i] - .2f) / .3f, 0, 1);    // a soft transition from .2 to .5
    }

    /// <summary>Returns true beside a dark part of the outline, where the smoothed light would creep around the corner.</summary>
    bool IsPastCorner(int i) => IsTurnedAway(i - 2) || IsTurnedAway(i + 2);

    bool IsTurnedAway(int i) => Around(facingExactly, i, 2).Max() < .2f;

    /// <summary>Returns true if no place nearby faces the lamp well, as on an edge along which the light runs.</summary>
    bool IsOnlyGrazed(int i) => Around(facing, i, Nearby).Max() < .5f;

    /// <summary>Returns true if another part of the figure is between this place and the lamp.</summary>
    bool IsCovered(SKPoint place)
    {
        var before = TowardsLamp(place, width);
        return figure.Contains((float)before.x, (float)before.y);
    }

    PointD TowardsLamp(SKPoint place, float distance) => new(place.X + toLamp.X * distance, place.Y + toLamp.Y * distance);

    float[] FindFacing(int outwards, int reach)
    {
        var normals = places.Select((_, i) => Normal(i, reach));
        return [.. normals.Select(normal => outwards * (normal.X * toLamp.X + normal.Y * toLamp.Y))];
    }

    /// <summary>Returns the normal of the outline, which is straightened over some neighbours.</summary>
    SKPoint Normal(int i, int reach)
    {
        var way = places[(i + reach) % places.Length] - places[(i - reach + places.Length) % places.Length];
        return new(way.Y / (2 * reach * Step), -way.X / (2 * reach * Step));
    }

    /// <summary>Returns the values of a sample and its neighbours on both sides.</summary>
    static IEnumerable<float> Around(float[] values, int i, int reach) =>
        Enumerable.Range(i - reach + values.Length, 2 * reach + 1).Select(j => values[j % values.Length]);
}
