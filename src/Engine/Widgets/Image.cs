using SkiaSharp;

namespace Engine;

public enum FillFrom { Left, Right, Bottom, Top, Clock }

/// <summary>Shows a picture by its resource path. White keeps its colours, any other colour tints it.</summary>
public sealed class Image : Graphic
{
    Sprite? sprite;
    Sprite? formerSprite;       // stays on screen until the new one is rendered
    string source = "";
    float fill = 1, radius;

    public Image() { }
    public Image(string source) => Source = source;

    /// <summary>Path below the resources, such as "Icon/close"; an empty one shows nothing.</summary>
    public string Source { get => source; set { if (Fields.TrySet(ref source, value)) Show(Sprite.Load(value)); } }

    public Sprite? Sprite { get => sprite; set { source = ""; Show(value); } }

    /// <summary>
    /// Replaces the picture. The one that is on screen stays there until the pixels of
    /// the next are rendered, so that changing pictures never blocks the game.
    /// </summary>
    void Show(Sprite? next)
    {
        if (next == sprite) return;
        // Only a picture that is on screen can stay there. If this one was never rendered, the one before it stays.
        var isUnseen = sprite is { IsOnScreen: false };
        if (!isUnseen) formerSprite = sprite;
        sprite = next;
        Repaint();
    }

    /// <summary>The visible part of the picture, from 0 to 1, for meters.</summary>
    public float FillAmount { get => fill; set => Set(ref fill, value); }
    public FillFrom FillFrom { get; set; }

    public float Radius { get => radius; set => Set(ref radius, value); }

    /// <summary>Stretch fills the rectangle, Fit shows the whole picture inside it, Cover fills it without distortion.</summary>
    public Framing Framing { get; set; } = Framing.Fit;

    /// <summary>Lets the pointer through where the picture is transparent.</summary>
    public bool HitsOpaque { get; set; }

    public override bool IsHit(SKPoint point, SKRect rect)
    {
        if (!base.IsHit(point, rect)) return false;
        if (!HitsOpaque || sprite is null) return true;
        var shown = FramedRect(rect, sprite);
        return sprite.IsOpaque((point.X - shown.Left) / shown.Width, (point.Y - shown.Top) / shown.Height);
    }

    /// <summary>Renders all pictures in this object in the background, so that showing them doesn't block the game.</summary>
    /// <param name="place">The object may still be hidden or scaled down.</param>
    /// <param name="scale">The scale at which the object will be shown.</param>
    public static Routine Prepare(SceneObject place, float scale = 1)
    {
        Stage.Current.Arrange();
        // Each picture is rendered in the size that its object has on the screen at this moment.
        var oldScale = place.Scale;
        place.Scale = new(scale);
        var renderings = StartRenderings(place);
        place.Scale = oldScale;
        foreach (var rendering in renderings) yield return Sprite.AddWhenRendered(rendering);
    }

    /// <summary>Starts to render all pictures in this object at their present size. Only the object may be hidden.</summary>
    static Task<AddPixels>[] StartRenderings(SceneObject place)
    {
        var screen = SKRect.Create(Stage.Current.Host.Width, Stage.Current.Host.Height);
        var images = place.GetBelow<Image>().Where(IsOnScreen).DistinctBy(image => (image.sprite, image.Object.ScreenRect.Size));
        return [.. images.Select(StartRendering).OfType<Task<AddPixels>>()];

        bool IsOnScreen(Image image) =>
            image is { sprite: not null, Visible: true }
                && IsShown(image.Object)
                && screen.IntersectsWith(image.Object.ScreenRect);

        bool IsShown(SceneObject o)
        {
            if (o == place) return true;
            return o.Active && IsShown(o.Parent!);
        }

        static Task<AddPixels>? StartRendering(Image image)
        {
            var frame = image.FramedRect(image.Object.Rect, image.sprite!);
            return image.sprite!.StartRendering(image.Object.ScreenMatrix, frame);
        }
    }

    public override SKRect DrawBounds(SKRect rect) => sprite is null ? default : rect;

    public override SKRect OpaqueBounds(SKRect rect)
    {
        var fillsRect = fill >= 1 && radius == 0 && Framing != Framing.Fit;
        var isOpaque = Color.Alpha == 255 && sprite is { IsSolid: true };
        return fillsRect && isOpaque ? rect : default;
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (sprite is null || fill <= 0 || rect.Width <= 0 || rect.Height <= 0) return;
        var target = FramedRect(rect, sprite);
        var clips = fill < 1 || radius > 0 || Framing == Framing.Cover;
        if (clips)
        {
            canvas.Save();
            ClipToFrame(canvas, rect, target);
            if (fill < 1) ClipToFill(canvas, target);
        }
        var isSharp = sprite.Draw(canvas, target, Color, alpha, mayRenderLater: true);
        if (!isSharp) Repaint();        // in the next step again, until the pixels for this size are rendered
        if (sprite.HasPixels) formerSprite = null;
        else DrawFormerSprite(canvas, rect, alpha);
        if (clips) canvas.Restore();
    }

    /// <summary>Draws the picture that was on screen before, while this one has no pixels yet.</summary>
    void DrawFormerSprite(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (formerSprite is { IsOnScreen: true }) formerSprite.Draw(canvas, FramedRect(rect, formerSprite), Color, alpha);
    }

    /// <summary>Where the picture is drawn in the rectangle, or beyond it if it covers it without distortion.</summary>
    SKRect FramedRect(SKRect rect, Sprite sprite)
    {
        if (Framing == Framing.Stretch) return rect;
        float scaleX = rect.Width / sprite.Width, scaleY = rect.Height / sprite.Height;
        var scale = Framing == Framing.Fit ? Math.Min(scaleX, scaleY) : Math.Max(scaleX, scaleY);
        float width = sprite.Width * scale, height = sprite.Height * scale;
        return SKRect.Create(rect.MidX - width / 2, rect.MidY - height / 2, width, height);
    }

    /// <summary>Clips to the rounded corners, and the parts of a covering picture that reach beyond the rectangle.</summary>
    void ClipToFrame(SKCanvas canvas, SKRect rect, SKRect picture)
    {
        if (radius > 0)
        {
            var frame = Framing == Framing.Fit ? picture : rect;
            canvas.ClipRoundRect(new SKRoundRect(frame, radius), antialias: true);
        }
        else if (Framing == Framing.Cover)
        {
            var isRotated = canvas.TotalMatrix.SkewX != 0;
            canvas.ClipRect(rect, antialias: isRotated);     // smooth edges would leave a gap between upright neighbours
        }
    }

    /// <summary>Clips to the visible part of a meter, see <see cref="FillAmount"/>.</summary>
    void ClipToFill(SKCanvas canvas, SKRect r)
    {
        switch (FillFrom)
        {
            case FillFrom.Left: canvas.ClipRect(r with { Right = r.Left + r.Width * fill }); break;
            case FillFrom.Right: canvas.ClipRect(r with { Left = r.Right - r.Width * fill }); break;
            case FillFrom.Top: canvas.ClipRect(r with { Bottom = r.Top + r.Height * fill }); break;
            case FillFrom.Bottom: canvas.ClipRect(r with { Top = r.Bottom - r.Height * fill }); break;
            default: ClipToWedge(canvas, r); break;
        }
    }

    /// <summary>Clips to the part that a hand of a clock has passed, from the top.</summary>
    void ClipToWedge(SKCanvas canvas, SKRect r)
    {
        const float top = -90;      // angles count clockwise from the right
        var reach = r.Width + r.Height;     // beyond all corners
        var circle = SKRect.Create(r.MidX - reach, r.MidY - reach, reach * 2, reach * 2);
        using var wedge = new SKPathBuilder();
        wedge.MoveTo(r.MidX, r.MidY);
        wedge.ArcTo(circle, top, 360 * fill, forceMoveTo: false);
        wedge.Close();
        using var path = wedge.Detach();
        canvas.ClipPath(path, antialias: true);
    }
}

public enum Framing { Fit, Stretch, Cover }
