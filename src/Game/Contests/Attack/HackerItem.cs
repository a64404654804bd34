namespace Game;

/// <summary>A piece of the mast, with one of three shapes. It swaps places with another by dragging or by two clicks.</summary>
sealed class HackerItem : Graphic, IBeginDrag, IDrag, IEndDrag, IClick
{
    public const float Size = 88;
    const int Disc = 1, Square = 2;
    const string PieceTag = "itempanel";
    const float MoveSeconds = 0.5f;

    /// <summary>Where the piece was picked up, or where it will arrive while it moves by itself.</summary>
    Vector2 restPosition;

    Vector2 dragOffset;

    /// <summary>The piece's place on the mast; while the piece moves, the place where it will arrive.</summary>
    Vector2 PlaceOnMast => CanMove ? Object.Position : restPosition;

    /// <summary>The shape: 1 disc, 2 square, 3 cross; also the piece's digit in <see cref="HackerTriangle.Result"/>.</summary>
    public int Shape { get; }

    /// <summary>False while the piece moves by itself, and once the mast is solved.</summary>
    public bool CanMove;

    /// <summary>The terminal; null for a piece of the example, which can't be moved.</summary>
    public HackerDialog? Terminal { get; }

    public HackerItem(int shape, HackerDialog? terminal = null)
    {
        Shape = shape;
        Terminal = terminal;
        var isMovable = terminal is not null;
        CanMove = isMovable;
        TakesPointer = isMovable;
        this.Tag(PieceTag);
    }

    bool IsChosen => Terminal?.Chosen == this;

    /// <summary>Selects the piece. If another one is selected already, swaps the two.</summary>
    void IClick.Click(PointerEvent e)
    {
        Object.ToFront();
        if (Terminal is null || Terminal.IsSolved) return;
        var selected = Terminal.Chosen;
        Terminal.Chosen = selected is null ? this : null;
        Repaint();
        if (selected is null || selected == this) return;
        selected.Repaint();
        var ownPlace = PlaceOnMast;
        MoveTo(selected.PlaceOnMast);
        selected.MoveTo(ownPlace);
        ReportSwap(selected);
    }

    public void BeginDrag(PointerEvent e)
    {
        if (!CanMove) return;
        restPosition = Object.Position;
        dragOffset = Object.WorldPosition - e.World;
        Object.ToFront();
    }

    public void Drag(PointerEvent e)
    {
        if (CanMove) Object.WorldPosition = e.World + dragOffset;
    }

    /// <summary>Swaps the piece with the one on which it was dropped, or lets it return.</summary>
    public void EndDrag(PointerEvent e)
    {
        if (!CanMove) return;
        var pickedUpAt = restPosition;
        var target = e.IsCancelled ? null : FindOtherAt(e.Pixel);
        if (target is null || target.Terminal != Terminal)      // pieces of the examples can't be swapped
        {
            MoveTo(pickedUpAt);
            return;
        }
        Object.Position = target.PlaceOnMast;       // at once, because the player has dragged it there
        target.MoveTo(pickedUpAt);
        ReportSwap(target);
    }

    /// <summary>Returns the piece under the pointer, except this one, which is being dragged.</summary>
    HackerItem? FindOtherAt(Vector2 pixel) =>
        Stage.Current.Input.HitTag(pixel, PieceTag, except: Object)?.Get<HackerItem>();

    /// <summary>Tells the terminal that the two pieces have swapped places, which may solve the mast.</summary>
    void ReportSwap(HackerItem other)
    {
        gameManager.soundManager.PlaySound(Sounds.CardDropped);
        Terminal!.Swap(this, other);
    }

    void MoveTo(Vector2 place)
    {
        CanMove = false;
        restPosition = place;
        Object.KillTweens();
        Object.MoveTo(place.X, place.Y, MoveSeconds).Then(AllowDragging);

        void AllowDragging() => CanMove = Terminal is not null && !Terminal.IsSolved;
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var color = HackerDialog.ShapeColors[Shape - 1];
        var radius = rect.Width / 2;
        canvas.Save();
        canvas.Translate(rect.MidX, rect.MidY);
        Brush.Color = HackerDialog.Glass.Fade(alpha);
        canvas.DrawCircle(0, 0, radius - 2, Brush);
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeWidth = radius * (IsChosen ? 0.12f : 0.06f);
        Brush.Color = color.Fade(IsChosen ? alpha : 0.7f * alpha);
        canvas.DrawCircle(0, 0, radius - 3, Brush);
        Brush.Style = SKPaintStyle.Fill;
        Brush.Color = color.Fade(alpha);
        DrawShape(canvas, radius);
        canvas.Restore();
    }

    void DrawShape(SKCanvas canvas, float radius)
    {
        switch (Shape)
        {
            case Disc: canvas.DrawCircle(0, 0, radius * 0.42f, Brush); break;
            case Square: DrawBar(width: 0.76f, height: 0.76f); break;
            default:
                DrawBar(width: 1, height: 0.32f);
                DrawBar(width: 0.32f, height: 1);
                break;
        }

        // Draws a rectangle in the middle, whose sides are given as shares of the radius.
        void DrawBar(float width, float height) =>
            canvas.DrawRect(-radius * width / 2, -radius * height / 2, radius * width, radius * height, Brush);
    }

    // Old names.
    public int type => Shape;
    public bool iscandrag => CanMove;
    public HackerDialog? hackerDialog => Terminal;
}
