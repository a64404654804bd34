using SkiaSharp;

namespace Engine;

/// <summary>
/// Draws the tree of objects, and only what has to be drawn. First it goes through the tree and lists what is in view and
/// where; then it paints the parts of the screen that are no longer true, without what lies under something opaque.
/// </summary>
sealed class Painter(Stage stage)
{
    /// <summary>A graphic on its way to the screen, with the pixels that it touches.</summary>
    record struct Entry(Graphic Graphic, SKMatrix Matrix, SKRect Rect, float Alpha, ClipArea? Clip, SKRectI Pixels);

    /// <summary>Nothing before this place in the list shows through here.</summary>
    record struct Cover(int From, SKRectI Pixels);

    /// <summary>Pixels from which a picture is worth several cores, and how high a strip is: low, or most of them wait for the last.</summary>
    const int Large = 200_000, Strip = 72;

    readonly List<Entry> entries = [];
    readonly List<Cover> covers = [];
    readonly List<(SceneObject Object, SKMatrix Matrix, float Alpha)> lifted = [];
    readonly List<SceneObject> changed = [];
    List<SKRectI> damage = [], parts = [];      // what has gathered, and what is being painted
    SKRectI screen;

    /// <summary>Something may look different; <see cref="Look"/> finds out.</summary>
    public bool IsAsked { get; private set; }

    /// <summary>The last picture had something on it that an eye can see.</summary>
    public bool ShowsSomething => entries.Exists(entry => entry.Alpha > 0.25f);

    /// <summary>The object looks different, or will be elsewhere: where it was must be painted, and where it comes to be.</summary>
    public void Changed(SceneObject o)
    {
        for (var above = o.Parent; above is not null; above = above.Parent) if (!above.IsSeen) return;
        IsAsked = true;
        AddSeen(o);
        if (o.IsChanged) return;
        o.IsChanged = true;
        changed.Add(o);
    }

    public void ChangedAll(int width, int height)
    {
        screen = new(0, 0, width, height);
        damage.Clear();
        damage.Add(screen);
        IsAsked = true;
    }

    /// <summary>Behind something opaque it may change as it likes.</summary>
    void AddSeen(SceneObject o)
    {
        if (!IsCovered(o.LastEntry, o.Pixels)) Add(o.Pixels);
    }

    /// <summary>Few rectangles, and none that costs much more than what it was made from.</summary>
    void Add(SKRectI part)
    {
        const int most = 8;
        part = Common(part, screen);
        if (part.IsEmpty) return;
        for (var i = 0; i < damage.Count; i++)
        {
            var both = SKRectI.Union(damage[i], part);
            if (damage.Count < most && Size(both) > 1.2 * (Size(damage[i]) + Size(part))) continue;
            if (both == damage[i]) return;
            damage.RemoveAt(i);
            Add(both);
            return;
        }
        damage.Add(part);
    }

    static long Size(SKRectI r) => (long)r.Width * r.Height;

    public static SKRectI Common(SKRectI a, SKRectI b)
    {
        var both = new SKRectI(Math.Max(a.Left, b.Left), Math.Max(a.Top, b.Top), Math.Min(a.Right, b.Right), Math.Min(a.Bottom, b.Bottom));
        return both.Width > 0 && both.Height > 0 ? both : SKRectI.Empty;
    }

    static SKRectI Union(SKRectI a, SKRectI b) => a.IsEmpty ? b : b.IsEmpty ? a : SKRectI.Union(a, b);

    /// <summary>Finds what has to be painted anew; nothing when all that changed is out of sight.</summary>
    public IReadOnlyList<SKRectI> Look()
    {
        IsAsked = false;
        Sprite.Look = Clock.Frame;
        entries.Clear();
        covers.Clear();
        lifted.Clear();
        List(stage.Root, SKMatrix.Identity, 1, null, false);
        // Objects with a drawing order of their own come after all others, and no clipped area holds them.
        while (lifted.Count > 0)
        {
            var next = 0;
            for (var i = 1; i < lifted.Count; i++) if (lifted[i].Object.Layer < lifted[next].Object.Layer) next = i;
            var (o, matrix, alpha) = lifted[next];
            lifted.RemoveAt(next);
            List(o, matrix, alpha, null, true);
            for (var above = o.Parent; above is not null; above = above.Parent) (above.Pixels, above.LastEntry) = (Union(above.Pixels, o.Pixels), o.LastEntry);
        }
        foreach (var o in changed)
        {
            o.IsChanged = false;
            AddSeen(o);
        }
        changed.Clear();
        (parts, damage) = (damage, parts);
        damage.Clear();
        return parts;
    }

    void List(SceneObject o, in SKMatrix outer, float alpha, ClipArea? clip, bool isLifted)
    {
        o.Pixels = SKRectI.Empty;
        if (!o.IsSeen) return;
        if (o.Layer is not null && !isLifted)
        {
            lifted.Add((o, outer, alpha));
            return;
        }
        alpha *= o.Alpha;
        var matrix = outer.PreConcat(o.LocalMatrix);
        var rect = o.Rect;
        var components = o.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not Graphic { Visible: true } graphic) continue;
            var ink = graphic.Ink(rect);
            if (ink.Width <= 0 || ink.Height <= 0) continue;
            var touched = SKRectI.Ceiling(matrix.MapRect(ink), true);
            touched.Inflate(1, 1);      // a soft edge, or a squeezed glyph, reaches a little further
            var seen = Common(touched, clip?.Pixels ?? screen);
            if (seen.IsEmpty) continue;
            o.Pixels = Union(o.Pixels, seen);
            entries.Add(new(graphic, matrix, rect, alpha, clip?.Cutting(touched), seen));
            if (alpha >= 1 && matrix is { SkewX: 0, SkewY: 0 }) AddCover(matrix.MapRect(graphic.Solid(rect)), clip);
        }
        o.LastEntry = entries.Count - 1;
        if (o.Children.Count == 0) return;
        if (o.Clip is { } radius) clip = (o.ClipArea ??= new()).Set(clip, matrix, rect, radius, screen);
        for (var i = 0; i < o.Children.Count; i++)
        {
            List(o.Children[i], matrix, alpha, clip, false);
            o.Pixels = Union(o.Pixels, o.Children[i].Pixels);
        }
        o.LastEntry = entries.Count - 1;
    }

    void AddCover(SKRect solid, ClipArea? clip)
    {
        const int least = 100;
        var pixels = SKRectI.Floor(solid, true);
        for (; clip is not null; clip = clip.Outer) pixels = Common(pixels, clip.Inside);
        if (pixels.Width >= least && pixels.Height >= least) covers.Add(new(entries.Count - 1, pixels));
    }

    /// <summary>Paints what <see cref="Look"/> has found.</summary>
    public void Paint(SKCanvas canvas, SKColor background)
    {
        // Something may have to see what is painted behind it already.
        var reader = entries.FindIndex(entry => entry.Graphic.ReadsPixels);
        var free = reader < 0 ? entries.Count : parts.Count == 1 ? reader : 0;
        if (free == 0 || parts.Sum(Size) < Large || !PaintInStrips(canvas, background, free)) free = 0;
        if (free == 0 || free < entries.Count) Paint(canvas, background, free, entries.Count);
    }

    void Paint(SKCanvas canvas, SKColor background, int from, int to)
    {
        foreach (var part in parts)
        {
            canvas.Save();
            canvas.ClipRect(part);
            if (from == 0) canvas.Clear(background);
            for (var i = from; i < to; i++)
            {
                var pixels = Common(entries[i].Pixels, part);
                if (!pixels.IsEmpty && !IsCovered(i, pixels)) Paint(canvas, entries[i]);
            }
            canvas.Restore();
        }
    }

    /// <summary>Without a graphics card each core takes a strip of the screen.</summary>
    /// <param name="to">The entries before this one are painted.</param>
    bool PaintInStrips(SKCanvas canvas, SKColor background, int to)
    {
        canvas.Save();
        canvas.ClipRect(parts[0]);
        canvas.Clear(background);       // whoever holds the last picture keeps it: from here on the pixels are new ones
        canvas.Restore();
        if (canvas.Surface?.PeekPixels() is not { } pixels) return false;
        using var screen = pixels;
        using var recorder = new SKPictureRecorder();
        Paint(recorder.BeginRecording(screen.Info.Rect), background, 0, to);
        using var picture = recorder.EndRecording();
        var (first, last) = (parts.Min(part => part.Top), Math.Min(parts.Max(part => part.Bottom), screen.Height));      // the window may just have become smaller
        Parallel.For(first / Strip, (last + Strip - 1) / Strip, i =>
        {
            var (top, bottom) = (Math.Max(first, i * Strip), Math.Min(last, (i + 1) * Strip));
            using var strip = SKSurface.Create(screen.Info.WithSize(screen.Width, bottom - top), screen.GetPixels(0, top), screen.RowBytes);
            strip.Canvas.Translate(0, -top);
            strip.Canvas.DrawPicture(picture);
        });
        return true;
    }

    bool IsCovered(int entry, SKRectI pixels)
    {
        for (var i = covers.Count - 1; i >= 0 && covers[i].From > entry; i--) if (covers[i].Pixels.Contains(pixels)) return true;
        return false;
    }

    static void Paint(SKCanvas canvas, in Entry entry)
    {
        var depth = canvas.Save();
        try
        {
            entry.Clip?.Apply(canvas);
            if (entry.Graphic is Text text && entry.Clip is { } clip)
                foreach (var (strip, from, to) in clip.Edges(entry.Matrix.MapRect(text.Layout.LinesIn(entry.Rect)))) Fade(canvas, entry, strip, from, to);
            canvas.SetMatrix(entry.Matrix);
            entry.Graphic.Draw(canvas, entry.Rect, entry.Alpha);
        }
        catch (Exception e) when (!Stage.Strict)
        {
            Stage.Fault(e);
            entry.Graphic.Visible = false;
        }
        canvas.RestoreToCount(depth);
    }

    /// <summary>Draws only the strip, and leaves it out from then on: a layer for all of a long text would cost many times the text.</summary>
    static void Fade(SKCanvas canvas, in Entry entry, SKRectI strip, float from, float to)
    {
        using var fading = SKShader.CreateLinearGradient(new(0, from), new(0, to), [SKColors.Transparent, SKColors.Black], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fading, BlendMode = SKBlendMode.DstIn };
        canvas.SetMatrix(SKMatrix.Identity);
        canvas.Save();
        canvas.ClipRect(strip);
        canvas.SaveLayer(strip, null);
        canvas.SetMatrix(entry.Matrix);
        entry.Graphic.Draw(canvas, entry.Rect, entry.Alpha);
        canvas.SetMatrix(SKMatrix.Identity);
        canvas.DrawRect(strip, paint);
        canvas.Restore();
        canvas.Restore();
        canvas.ClipRect(strip, SKClipOperation.Difference);
    }
}

/// <summary>The area that an object cuts its children off at, in pixels.</summary>
sealed class ClipArea
{
    /// <summary>About a line of text.</summary>
    const float Soft = 26;

    SKMatrix matrix;
    SKRect rect, straight;
    float radius, corner;

    public ClipArea? Outer { get; private set; }

    /// <summary>All that can be seen in it.</summary>
    public SKRectI Pixels { get; private set; }

    /// <summary>A part that nothing cuts.</summary>
    public SKRectI Inside { get; private set; }

    public ClipArea Set(ClipArea? outer, in SKMatrix matrix, SKRect rect, float radius, SKRectI screen)
    {
        (Outer, this.matrix, this.rect, this.radius) = (outer, matrix, rect, radius);
        straight = matrix.MapRect(rect);
        corner = radius * Math.Abs(matrix.ScaleX);
        var isStraight = matrix is { SkewX: 0, SkewY: 0 };
        // Without corners it is cut at whole pixels.
        var pixels = radius > 0 || !isStraight ? SKRectI.Ceiling(straight, true)
            : new(Round(straight.Left), Round(straight.Top), Round(straight.Right), Round(straight.Bottom));
        Pixels = Painter.Common(pixels, outer?.Pixels ?? screen);
        var inside = straight;
        inside.Inflate(-corner * 0.3f, -corner * 0.3f);     // where the arc of a corner is half way
        Inside = !isStraight ? SKRectI.Empty : radius > 0 ? SKRectI.Floor(inside, true) : pixels;
        return this;
    }

    static int Round(float x) => (int)MathF.Floor(x + 0.5f);

    /// <summary>The innermost area that cuts something off from these pixels; most lie well inside and need none.</summary>
    public ClipArea? Cutting(SKRectI pixels)
    {
        var area = this;
        while (area is not null && !area.Cuts(pixels)) area = area.Outer;
        return area;
    }

    bool Cuts(SKRectI pixels)
    {
        if (Inside.Contains(pixels)) return false;
        if (Inside.IsEmpty || corner == 0 || !straight.Contains(pixels)) return true;
        // Between the corners it may reach the edge.
        return !(pixels.Left >= straight.Left + corner && pixels.Right <= straight.Right - corner
            || pixels.Top >= straight.Top + corner && pixels.Bottom <= straight.Bottom - corner);
    }

    /// <summary>
    /// Lines that don't end at the upper or lower edge grow pale towards it: half a line isn't taken for a whole one, and one sees that the text goes on.
    /// Gives the strips in which they do, and from where to where.
    /// </summary>
    /// <param name="lines">In pixels.</param>
    public IEnumerable<(SKRectI Strip, float From, float To)> Edges(SKRect lines)
    {
        var soft = Soft * Math.Abs(matrix.ScaleY);
        float above = Math.Min(Pixels.Top - lines.Top, soft), below = Math.Min(lines.Bottom - Pixels.Bottom, soft);
        if (Pixels.Height < 3 * soft) yield break;
        if (above >= 1) yield return (Pixels with { Bottom = Pixels.Top + (int)MathF.Ceiling(above) }, Pixels.Top, Pixels.Top + above);
        if (below >= 1) yield return (Pixels with { Top = Pixels.Bottom - (int)MathF.Ceiling(below) }, Pixels.Bottom, Pixels.Bottom - below);
    }

    public void Apply(SKCanvas canvas)
    {
        Outer?.Apply(canvas);
        canvas.SetMatrix(matrix);
        if (radius > 0) canvas.ClipRoundRect(new SKRoundRect(rect, radius), antialias: true);
        else canvas.ClipRect(rect, antialias: matrix.SkewX != 0);     // smooth only when turned: else it ends at whole pixels
    }
}
