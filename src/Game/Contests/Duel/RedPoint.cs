namespace Game;

/// <summary>The button of a point. A needle turns while it is held down; released on the mark, it takes over the point.</summary>
sealed class RedPoint : Graphic, IPointerDown, IPointerUp
{
    public const float Size = 100;
    const float TurnSeconds = 2, NodeRadius = 25, DialRadius = 62;
    const int MarkHalfWidth = 42;

    /// <summary>Angle that the needle can reach during a simple click. The mark lies beyond it.</summary>
    const int ClickAngle = 45;

    readonly Text tip = OneLine("", 26, SKColors.White, TextAlign.Center, bold: true);
    Tween? needleTurn;       // null unless the button is held down
    bool isMissed;
    int markAngle;
    float needleAngle;
    double pressedAt;        // time of the press

    public RedPoint()
    {
        TakesPointer = true;
        tip.Style = tip.Style with { Shadow = SKColors.Black };
        RegisterAnimation(nameof(ReportMiss), ReportMiss);
        this.WithChildren(tip.At(0, -DialRadius - 34, 300, 36).Hide());
        tip.Object.Layer = ZOrder.Call;      // above Vididu's box, which may be beside the point
    }

    /// <summary>True once the player has taken over the point.</summary>
    public bool IsTaken { get; set => Set(ref field, value); }
    public bool isblue => IsTaken;

    /// <summary>True if the point was revealed during the duel. It has a bright ring until it is taken.</summary>
    public bool IsNew { get; set => Set(ref field, value); }

    /// <summary>Raised when the button is released on the mark.</summary>
    public event Action? Taken;

    /// <summary>Angle of the needle in degrees, clockwise from the top.</summary>
    internal float Needle => needleAngle;

    /// <summary>Range of angles that takes the point.</summary>
    internal (float From, float To) Mark => (markAngle - MarkHalfWidth, markAngle + MarkHalfWidth);

    /// <summary>Starts the needle, which turns until the button is released.</summary>
    public void PointerDown(PointerEvent e)
    {
        if (IsTaken || e.Button != 0) return;
        // A simple click can't reach the mark, which ends before the top.
        markAngle = RandomSource.Shared.Next(ClickAngle + MarkHalfWidth, 360 - MarkHalfWidth + 1);
        needleAngle = 0;
        pressedAt = Clock.Now;
        needleTurn?.Kill();
        ResetDial();
        needleTurn = Tween.Value(Object, 0, 359, TurnSeconds, TurnNeedleTo).With(Eases.Linear).Loop();
        Object.Parent!.ToFront();
        gameManager.soundManager.PlaySound(Sounds.ValueChanges);
    }

    void TurnNeedleTo(float angle)
    {
        needleAngle = angle;
        Repaint();
    }

    public void PointerUp(PointerEvent e)
    {
        if (IsTaken || needleTurn is null) return;
        needleTurn.Kill();
        needleTurn = null;
        var isOnMark = needleAngle > Mark.From && needleAngle < Mark.To;
        if (e.IsCancelled) ResetDial();
        else if (isOnMark) Taken?.Invoke();
        else Play(nameof(ReportMiss));
        Repaint();
    }

    /// <summary>Shows for a moment where the needle was, and says whether that was too early or too late.</summary>
    Routine ReportMiss()
    {
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        isMissed = true;
        tip.SetText(IsLate ? "^duel_late" : "^duel_early");
        tip.Object.Active = true;
        yield return Object.Shake();
        yield return 1.2f;
        ResetDial();
    }

    /// <summary>True if the needle was released after the mark. From the second turn on the nearer side counts.</summary>
    bool IsLate
    {
        get
        {
            var isFirstTurn = Clock.Now - pressedAt < TurnSeconds;
            if (isFirstTurn) return needleAngle > Mark.To;
            var afterMark = (needleAngle - Mark.To + 360) % 360;
            var beforeMark = (Mark.From - needleAngle + 360) % 360;
            return afterMark < beforeMark;
        }
    }

    /// <summary>Removes what a miss has shown. Without one, the dial is only painted while the needle turns.</summary>
    void ResetDial()
    {
        StopAnimation();
        isMissed = false;
        Object.X = 0;       // the animation may have been stopped while it shook the point
        tip.Object.Active = false;
        Repaint();
    }

    /// <summary>Disables the button, even while it is held down.</summary>
    public void Lock()
    {
        TakesPointer = false;
        IsNew = false;      // removes the bright ring
        needleTurn?.Kill();
        needleTurn = null;
        ResetDial();
    }

    public override SKRect DrawBounds(SKRect rect) => SKRect.Inflate(rect, DialRadius, DialRadius);

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var center = new SKPoint(rect.MidX, rect.MidY);
        if (needleTurn is not null || isMissed) DrawDial(canvas, center, alpha);
        DrawGlow(canvas, center, alpha);
        DrawNode(canvas, center, alpha);
        if (IsNew && !IsTaken) DrawRing(canvas, center, NodeRadius + 12, Theme.Lamp, alpha, width: 5);
    }

    SKColor OwnerColor => IsTaken ? DuikangDialog.Bright : DuikangDialog.Red;

    void DrawGlow(SKCanvas canvas, SKPoint center, float alpha)
    {
        Brush.Color = OwnerColor.Fade(0.08f * alpha);
        canvas.DrawCircle(center, NodeRadius + 22, Brush);
        Brush.Color = OwnerColor.Fade(0.16f * alpha);
        canvas.DrawCircle(center, NodeRadius + 10, Brush);
    }

    /// <summary>Draws the point as a round window: lit while it belongs to Van, dark once the player has taken it.</summary>
    void DrawNode(SKCanvas canvas, SKPoint center, float alpha)
    {
        const float paneWidth = 8, paneHeight = 11;
        var night = DuikangDialog.Brand.Ground;
        var wallColor = IsTaken ? OwnerColor : night;
        var paneColor = IsTaken ? night : OwnerColor;
        Brush.Color = wallColor.Fade(alpha);
        canvas.DrawCircle(center, NodeRadius, Brush);
        DrawRing(canvas, center, NodeRadius, OwnerColor, alpha, width: 3);

        Brush.Color = paneColor.Fade(alpha);
        canvas.DrawRect(center.X - 9, center.Y - 12, paneWidth, paneHeight, Brush);
        canvas.DrawRect(center.X + 1, center.Y - 12, paneWidth, paneHeight, Brush);
        canvas.DrawRect(center.X - 9, center.Y + 1, paneWidth, paneHeight, Brush);
        canvas.DrawRect(center.X + 1, center.Y + 1, paneWidth, paneHeight, Brush);
    }

    /// <summary>Draws the ring around which the needle turns, the mark on it, and the needle.</summary>
    void DrawDial(SKCanvas canvas, SKPoint center, float alpha)
    {
        Brush.Color = DuikangDialog.Brand.Ground.Fade(0.88f * alpha);
        canvas.DrawCircle(center, DialRadius + 10, Brush);
        DrawRing(canvas, center, DialRadius, DuikangDialog.Brand.Line, alpha, width: 6);
        DrawMark(canvas, center, alpha);
        DrawNeedle(canvas, center, alpha);
    }

    void DrawMark(SKCanvas canvas, SKPoint center, float alpha)
    {
        const float top = -90;      // the canvas counts angles from the right
        var dial = new SKRect(center.X - DialRadius, center.Y - DialRadius, center.X + DialRadius, center.Y + DialRadius);
        SetStroke(Theme.Lamp, alpha, 12);
        canvas.DrawArc(dial, top + Mark.From, Mark.To - Mark.From, useCenter: false, Brush);
        SetFill();
    }

    void DrawNeedle(SKCanvas canvas, SKPoint center, float alpha)
    {
        var (sin, cos) = MathF.SinCos(needleAngle * MathF.PI / 180);
        if (isMissed) SetStroke(DuikangDialog.Red, alpha, 7);
        else SetStroke(SKColors.White, alpha, 4);
        canvas.DrawLine(PointAt(NodeRadius), PointAt(DialRadius + 6), Brush);
        SetFill();

        SKPoint PointAt(float distance) => new(center.X + distance * sin, center.Y - distance * cos);
    }

    static void DrawRing(SKCanvas canvas, SKPoint center, float radius, SKColor color, float alpha, float width)
    {
        SetStroke(color, alpha, width);
        canvas.DrawCircle(center, radius, Brush);
        SetFill();
    }

    static void SetStroke(SKColor color, float alpha, float width)
    {
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeWidth = width;
        Brush.Color = color.Fade(alpha);
    }

    static void SetFill() => Brush.Style = SKPaintStyle.Fill;
}
