using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// A corner of the mast, with one of three shapes. Two corners swap places when
/// one is dropped on the other, or when they are clicked one after the other.
/// </summary>
sealed class HackerItem : Graphic, IBeginDrag, IDrag, IEndDrag, IClick
{
    public const float Size = 88;
    const int Disc = 1, Square = 2;
    const string PieceTag = "itempanel";
    const float MoveSeconds = 0.5f;

    /// <summary>Where the corner was picked up, or where it will arrive while it moves by itself.</summary>
    Vector2 restPosition;

    Vector2 dragOffset;

    /// <summary>The corner's place on the mast; while the corner moves, the place where it will arrive.</summary>
    Vector2 PlaceOnMast => iscandrag ? Object.Position : restPosition;

    public HackerItem() => TakesPointer = true;

    /// <summary>
    /// The shape: 1 for a disc, 2 for a square, 3 for a cross. It is
    /// also the corner's digit in <see cref="HackerTriangle.result"/>.
    /// </summary>
    public int type { get; private set; }

    /// <summary>False while the corner moves by itself, and once the mast is solved.</summary>
    public bool iscandrag = true;

    /// <summary>The terminal; null for a corner of the example.</summary>
    public HackerDialog? hackerDialog;

    public static HackerItem Make(int type, string name, float size = Size)
    {
        var item = new HackerItem { type = type };
        (item.Object.Name, item.Object.Tag) = (name, PieceTag);
        item.Object.SizeDelta = new(size, size);
        return item;
    }

    bool IsChosen => hackerDialog?.Chosen == this;

    void IClick.Click(PointerEvent e)
    {
        Object.ToFront();
        // A corner of the example, or of a mast that is solved already.
        if (hackerDialog is null || hackerDialog.IsSolved) return;
        var other = hackerDialog.Chosen;
        hackerDialog.Chosen = other is null ? this : null;
        Repaint();
        if (other is null || other == this) return;
        other.Repaint();
        var place = PlaceOnMast;
        MoveTo(other.PlaceOnMast);
        other.MoveTo(place);
        SwapInTriangles(other);
    }

    public void BeginDrag(PointerEvent e)
    {
        if (!iscandrag) return;
        restPosition = Object.Position;
        dragOffset = Object.WorldPosition - e.World;
        Object.ToFront();
    }

    public void Drag(PointerEvent e)
    {
        if (iscandrag) Object.WorldPosition = e.World + dragOffset;
    }

    public void EndDrag(PointerEvent e)
    {
        if (!iscandrag) return;
        var target = e.IsCancelled ? null : Stage.Current.Input.HitTag(e.Pixel, PieceTag, Object)?.Get<HackerItem>();
        if (target is not null && target.hackerDialog == hackerDialog)
        {
            var pickedUpAt = restPosition;
            Object.Position = target.PlaceOnMast;       // at once, because the player has dragged it there
            target.MoveTo(pickedUpAt);
            SwapInTriangles(target);
        }
        else MoveTo(restPosition);
    }

    /// <summary>Lets the triangles of the mast exchange the two corners, which have their new places already.</summary>
    void SwapInTriangles(HackerItem other)
    {
        gameManager.soundManager.PlaySound(Sounds.CardDropped);
        hackerDialog!.ChangeItem(this, other);
    }

    void MoveTo(Vector2 place)
    {
        iscandrag = false;
        restPosition = place;
        Object.KillTweens();
        Object.MoveTo(place.X, place.Y, MoveSeconds).Then(() => iscandrag = hackerDialog is { IsSolved: false });
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var (x, y, r) = (rect.MidX, rect.MidY, rect.Width / 2);
        var color = HackerDialog.ShapeColors[type - 1];
        Brush.Color = HackerDialog.Glass.Fade(alpha);
        canvas.DrawCircle(x, y, r - 2, Brush);
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeWidth = r * (IsChosen ? 0.12f : 0.06f);
        Brush.Color = color.Fade(IsChosen ? alpha : 0.7f * alpha);
        canvas.DrawCircle(x, y, r - 3, Brush);
        (Brush.Style, Brush.Color) = (SKPaintStyle.Fill, color.Fade(alpha));
        if (type == Disc) canvas.DrawCircle(x, y, r * 0.42f, Brush);
        else if (type == Square) canvas.DrawRect(SKRect.Create(x - r * 0.38f, y - r * 0.38f, r * 0.76f, r * 0.76f), Brush);
        else
        {
            canvas.DrawRect(SKRect.Create(x - r * 0.5f, y - r * 0.16f, r, r * 0.32f), Brush);
            canvas.DrawRect(SKRect.Create(x - r * 0.16f, y - r * 0.5f, r * 0.32f, r), Brush);
        }
    }
}
