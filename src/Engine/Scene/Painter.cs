using SkiaSharp;

namespace Engine;

/// <summary>
/// Draws the tree of objects, as little of it as possible. It first lists the visible graphics with their
/// places, then repaints only the changed parts of the screen, without what is hidden by opaque graphics.
/// </summary>
sealed class Painter(Stage stage)
{
    /// <summary>A graphic to draw, with its clip area if that cuts something off, and the pixels that it touches.</summary>
    record struct Entry(Graphic Graphic, SKMatrix Matrix, SKRect Rect, float Alpha, ClipArea? Clip, SKRectI Pixels);

    /// <summary>An opaque rectangle that hides the entries before this index.</summary>
    record struct Cover(int EntriesBefore, SKRectI Pixels);

    /// <summary>From this number of pixels on, painting is divided into strips, one after another for each core.</summary>
    const int ParallelArea = 200_000;
    const int StripHeight = 72;

    readonly List<Entry> entries = [];
    readonly List<Cover> covers = [];
    readonly List<(SceneObject Object, SKMatrix Matrix, float Alpha)> layered = [];
    readonly List<SceneObject> changedObjects = [];
    readonly List<SKRectI> changedParts = [];       // since the last picture
    readonly List<SKRectI> partsToPaint = [];
    SKRectI screen;

    /// <summary>True if something may look different; <see cref="FindPartsToPaint"/> finds out.</summary>
    public bool IsPictureRequested { get; private set; }

    /// <summary>True if the last picture wasn't only an empty screen.</summary>
    public bool ShowsSomething => entries.Exists(entry => entry.Alpha > 0.25f);

    /// <summary>
    /// Notes that an object has changed: the place where it was drawn is painted
    /// anew, and also the one where it will be in the next picture.
    /// </summary>
    public void Invalidate(SceneObject o)
    {
        // Below a hidden parent, nothing changes on the screen. A hidden object itself may have been visible until now.
        for (var above = o.Parent; above is not null; above = above.Parent)
        {
            if (!above.IsDrawn) return;
        }
        IsPictureRequested = true;
        if (o.IsInvalidated) return;
        o.IsInvalidated = true;
        InvalidatePixels(o);        // its old place
        changedObjects.Add(o);      // FindPartsToPaint adds the new one, once all changes have been made
    }

    public void InvalidateAll(int width, int height)
    {
        screen = new(0, 0, width, height);
        changedParts.Clear();
        changedParts.Add(screen);
        IsPictureRequested = true;
    }

    /// <summary>Adds the place where the object was listed last to the changed parts, unless something opaque hides it.</summary>
    void InvalidatePixels(SceneObject o)
    {
        if (!IsCovered(o.LastEntry, o.Pixels)) AddChangedPart(o.Pixels);
    }

    /// <summary>
    /// Adds a part that has changed. Merges it with another one if that adds little
    /// to their area; if there are too many parts already, with any of them.
    /// </summary>
    void AddChangedPart(SKRectI part)
    {
        const int maxParts = 8;
        part = Intersect(part, screen);
        if (part.IsEmpty) return;
        for (var i = 0; i < changedParts.Count; i++)
        {
            var union = SKRectI.Union(changedParts[i], part);
            var isWasteful = Area(union) > 1.2 * (Area(changedParts[i]) + Area(part));
            if (isWasteful && changedParts.Count < maxParts) continue;
            if (union == changedParts[i]) return;       // contains the part already
            changedParts.RemoveAt(i);
            AddChangedPart(union);      // it may now be merged with others
            return;
        }
        changedParts.Add(part);
    }

    static long Area(SKRectI r) => (long)r.Width * r.Height;

    public static SKRectI Intersect(SKRectI a, SKRectI b)
    {
        var left = Math.Max(a.Left, b.Left);
        var top = Math.Max(a.Top, b.Top);
        var right = Math.Min(a.Right, b.Right);
        var bottom = Math.Min(a.Bottom, b.Bottom);
        return right > left && bottom > top ? new(left, top, right, bottom) : SKRectI.Empty;
    }

    static SKRectI Union(SKRectI a, SKRectI b)
    {
        if (a.IsEmpty) return b;
        return b.IsEmpty ? a : SKRectI.Union(a, b);
    }

    /// <summary>Lists all visible graphics, and returns the parts of the screen in which something looks different.</summary>
    public IReadOnlyList<SKRectI> FindPartsToPaint()
    {
        IsPictureRequested = false;
        Sprite.BeginScan();
        ListAllEntries();
        foreach (var o in changedObjects)
        {
            o.IsInvalidated = false;
            InvalidatePixels(o);        // adds its new place to changedParts; the old one was added when it changed
        }
        changedObjects.Clear();
        partsToPaint.Clear();
        partsToPaint.AddRange(changedParts);
        changedParts.Clear();       // what changes from now on belongs to the next picture
        return partsToPaint;
    }

    /// <summary>Lists all visible graphics from back to front: first those without a layer, then the layers.</summary>
    void ListAllEntries()
    {
        entries.Clear();
        covers.Clear();
        layered.Clear();
        ListEntries(stage.Root, SKMatrix.Identity, alpha: 1, clip: null);       // notes objects with a layer for later
        while (layered.Count > 0) ListLowestLayer();
    }

    /// <summary>Lists the graphics of the lowest object that has a layer and isn't listed yet.</summary>
    void ListLowestLayer()
    {
        var lowest = layered.MinBy(entry => entry.Object.Layer);        // the first one, if several have this layer
        layered.Remove(lowest);
        var (o, matrix, alpha) = lowest;
        ListEntries(o, matrix, alpha, clip: null);      // its parents don't clip it
        // Its parents were listed without it: now their pixels and entries include its own.
        for (var above = o.Parent; above is not null; above = above.Parent)
        {
            above.Pixels = Union(above.Pixels, o.Pixels);
            above.LastEntry = o.LastEntry;
        }
    }

    /// <summary>
    /// Adds the graphics of an object, and of those below it, to <see cref="entries"/>. Objects
    /// with a layer are noted in <see cref="layered"/>, because they are drawn after all others.
    /// </summary>
    void ListEntries(SceneObject o, in SKMatrix outer, float alpha, ClipArea? clip)
    {
        o.Pixels = SKRectI.Empty;
        if (!o.IsDrawn) return;
        alpha *= o.Alpha;
        var matrix = outer.PreConcat(o.LocalMatrix);
        var rect = o.Rect;
        for (var i = 0; i < o.Components.Count; i++)
        {
            if (o.Components[i] is Graphic { Visible: true } graphic) ListGraphic(o, graphic, matrix, rect, alpha, clip);
        }
        if (o.ClipRadius is { } radius && o.Children.Count > 0)
        {
            o.ClipArea ??= new();
            o.ClipArea.Update(outer: clip, matrix, rect, radius, screen);
            clip = o.ClipArea;      // for the children
        }
        for (var i = 0; i < o.Children.Count; i++)
        {
            var child = o.Children[i];
            child.Pixels = SKRectI.Empty;       // until it is listed
            if (child.Layer is null) ListEntries(child, matrix, alpha, clip);
            else if (child.IsDrawn) layered.Add((child, matrix, alpha));
            o.Pixels = Union(o.Pixels, child.Pixels);
        }
        o.LastEntry = entries.Count - 1;        // only what is listed later can cover the object
    }

    /// <summary>Lists a graphic, adds its pixels to those of its object, and notes which pixels it hides.</summary>
    void ListGraphic(SceneObject o, Graphic graphic, in SKMatrix matrix, SKRect rect, float alpha, ClipArea? clip)
    {
        if (graphic is Image image) image.Sprite?.MarkOnScreen();       // keeps its pixels, even if it isn't painted again
        var ink = graphic.DrawBounds(rect);
        if (ink.Width <= 0 || ink.Height <= 0) return;
        var touched = SKRectI.Ceiling(matrix.MapRect(ink), outwards: true);
        touched.Inflate(1, 1);      // a soft edge, or a compressed glyph, reaches a little further
        var visible = Intersect(touched, clip?.Pixels ?? screen);
        if (visible.IsEmpty) return;
        o.Pixels = Union(o.Pixels, visible);
        var neededClip = clip?.FindClipping(touched);       // null if no area cuts the graphic off
        entries.Add(new(graphic, matrix, rect, alpha, neededClip, visible));
        var canHideOthers = alpha >= 1 && matrix is { SkewX: 0, SkewY: 0 };
        if (canHideOthers) AddCover(matrix.MapRect(graphic.OpaqueBounds(rect)), clip);
    }

    /// <summary>Notes the opaque part of the newest entry, as far as no clip area cuts it off.</summary>
    void AddCover(SKRect opaque, ClipArea? clip)
    {
        const int minSize = 100;        // smaller covers hardly hide anything
        var pixels = SKRectI.Floor(opaque, inwards: true);
        for (; clip is not null; clip = clip.Outer) pixels = Intersect(pixels, clip.InnerRect);
        var isLarge = pixels.Width >= minSize && pixels.Height >= minSize;
        if (isLarge) covers.Add(new(EntriesBefore: entries.Count - 1, pixels));
    }

    /// <summary>Paints the parts that <see cref="FindPartsToPaint"/> has returned; large ones on all cores together.</summary>
    public void Paint(SKCanvas canvas, SKColor background)
    {
        var paintedEntries = 0;
        var isLarge = partsToPaint.Sum(Area) >= ParallelArea;
        if (isLarge) paintedEntries = PaintInStrips(canvas, background);
        PaintEntries(canvas, background, from: paintedEntries, to: entries.Count);
    }

    /// <summary>
    /// Returns how many entries can be painted in strips at the same time:
    /// those before the first graphic that reads the pixels behind it.
    /// </summary>
    int CountEntriesForStrips()
    {
        var firstReader = entries.FindIndex(entry => entry.Graphic.ReadsPixels);
        if (firstReader < 0) return entries.Count;
        // With several parts, that graphic could read half-painted pixels of another part: then there are no strips.
        return partsToPaint.Count == 1 ? firstReader : 0;
    }

    /// <summary>Paints the entries from one index up to another; with the first of them, the background, too.</summary>
    void PaintEntries(SKCanvas canvas, SKColor background, int from, int to)
    {
        foreach (var part in partsToPaint)
        {
            canvas.Save();
            canvas.ClipRect(part);
            if (from == 0) canvas.Clear(background);
            for (var i = from; i < to; i++)
            {
                var pixels = Intersect(entries[i].Pixels, part);
                if (!pixels.IsEmpty && !IsCovered(i, pixels)) PaintEntry(canvas, entries[i]);
            }
            canvas.Restore();
        }
    }

    /// <summary>
    /// Paints as many entries as possible in horizontal strips, on all cores at the same
    /// time. Returns how many; 0 if a graphics card draws, which needs no help.
    /// </summary>
    int PaintInStrips(SKCanvas canvas, SKColor background)
    {
        var entryCount = CountEntriesForStrips();
        if (entryCount == 0) return 0;
        EnsureOwnPixels(canvas);        // so that their address doesn't change meanwhile
        using var target = canvas.Surface?.PeekPixels();
        if (target is null) return 0;       // the pixels are on a graphics card
        // The entries are recorded once. Each core then draws the recording, clipped to its strip.
        using var recorder = new SKPictureRecorder();
        PaintEntries(recorder.BeginRecording(target.Info.Rect), background, from: 0, to: entryCount);
        using var picture = recorder.EndRecording();
        var top = partsToPaint.Min(part => part.Top);
        var bottom = Math.Min(partsToPaint.Max(part => part.Bottom), target.Height);        // the window may have shrunk
        if (top < bottom) Strips.Draw(target, top, bottom, StripHeight, strip => strip.DrawPicture(picture));
        return entryCount;
    }

    /// <summary>
    /// Gives the surface its own copy of the pixels if it shares them with a snapshot. It does so itself with
    /// the next write, so this method writes something: to a place that will be painted over.
    /// </summary>
    void EnsureOwnPixels(SKCanvas canvas)
    {
        canvas.Save();
        canvas.ClipRect(partsToPaint[0]);
        canvas.Clear(SKColors.Black);
        canvas.Restore();
    }

    /// <summary>True if something opaque, in front of the entry with this index, hides these pixels.</summary>
    bool IsCovered(int entry, SKRectI pixels)
    {
        // The covers are in the order of the entries: only those after this entry can hide it.
        for (var i = covers.Count - 1; i >= 0 && covers[i].EntriesBefore > entry; i--)
        {
            if (covers[i].Pixels.Contains(pixels)) return true;
        }
        return false;
    }

    static void PaintEntry(SKCanvas canvas, in Entry entry)
    {
        var depth = canvas.Save();
        try
        {
            entry.Clip?.Apply(canvas);
            if (entry.Graphic is Text text && entry.Clip is { } clip)
            {
                // Text fades out where it is cut off: these edges are drawn first, and the rest of the text without them.
                var lines = entry.Matrix.MapRect(text.Layout.LineBounds(entry.Rect));
                foreach (var fade in clip.FindFades(lines)) DrawFadedAndExclude(canvas, entry, fade);
            }
            canvas.SetMatrix(entry.Matrix);
            entry.Graphic.Draw(canvas, entry.Rect, entry.Alpha);
        }
        catch (Exception e) when (!Stage.Strict)
        {
            Stage.ReportError(e);
            entry.Graphic.Visible = false;      // it would fail in every picture
        }
        canvas.RestoreToCount(depth);
    }

    /// <summary>
    /// Draws the graphic faded in this strip, and then excludes the strip from the canvas's clip, so
    /// that the caller can draw the rest. Fading a long text as a whole would cost many times as much.
    /// </summary>
    static void DrawFadedAndExclude(SKCanvas canvas, in Entry entry, Fade fade)
    {
        SKPoint transparentEnd = new(0, fade.TransparentY), opaqueEnd = new(0, fade.OpaqueY);
        SKColor[] colors = [SKColors.Transparent, SKColors.Black];
        using var gradient = SKShader.CreateLinearGradient(transparentEnd, opaqueEnd, colors, SKShaderTileMode.Clamp);
        using var mask = new SKPaint { Shader = gradient, BlendMode = SKBlendMode.DstIn };      // keeps what lies under black
        canvas.SetMatrix(SKMatrix.Identity);        // the strip is in pixels
        canvas.Save();
        canvas.ClipRect(fade.Strip);
        canvas.SaveLayer(fade.Strip, null);
        canvas.SetMatrix(entry.Matrix);
        entry.Graphic.Draw(canvas, entry.Rect, entry.Alpha);
        canvas.SetMatrix(SKMatrix.Identity);
        canvas.DrawRect(fade.Strip, mask);
        canvas.Restore();       // draws the layer
        canvas.Restore();
        canvas.ClipRect(fade.Strip, SKClipOperation.Difference);
    }
}
