using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The button of a point. While it is held down, a needle turns; releasing the button when the needle is on the mark takes over the point. After a miss the dial shows by how much.</summary>
sealed class RedPoint : Graphic, IPointerDown, IPointerUp
{
    public const float Size = 100;
    const float TurnSeconds = 2, NodeRadius = 25, DialRadius = 62;
    const int MarkHalfWidth = 42;

    /// <summary>Angle that the needle can reach during a simple click. The mark lies beyond it, so that a click never takes a point.</summary>
    const int ClickAngle = 45;

    readonly Text tip = Kit.Label("", 26, SKColors.White, TextAlign.Center, bold: true, wrap: false);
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

    /// <summary>True if the point was revealed during the duel, and may lead to the old computer. It has a bright ring until it is taken.</summary>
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
        markAngle = Random.Shared.Next(ClickAngle + MarkHalfWidth, 360 - MarkHalfWidth + 1);
        needleTurn?.Kill();
        ResetDial();
        (needleAngle, pressedAt) = (0, Clock.Now);
        needleTurn = Tween.Value(Object, 0, 359, TurnSeconds, TurnNeedle).With(Eases.Linear).Loop();
        Object.Parent!.ToFront();
        gameManager.soundManager.PlaySound(Sounds.ValueChanges);

        void TurnNeedle(float angle)
        {
            needleAngle = angle;
            Repaint();
        }
    }

    public void PointerUp(PointerEvent e)
    {
        if (IsTaken || needleTurn is null) return;
        needleTurn.Kill();
        needleTurn = null;
        if (e.IsCancelled) ResetDial();
        else if (needleAngle > Mark.From && needleAngle < Mark.To) Taken?.Invoke();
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

    /// <summary>True if the needle was released after the mark, not before it. From the second turn on the nearer side counts.</summary>
    bool IsLate
    {
        get
        {
            if (Clock.Now - pressedAt < TurnSeconds) return needleAngle > Mark.To;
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
        var (x, y) = (rect.MidX, rect.MidY);
        var color = IsTaken ? DuikangDialog.Bright : DuikangDialog.Red;
        var night = DuikangDialog.Brand.Ground;
        // The point is drawn as a window: lit while it belongs to Van, dark once the player has taken it.
        var (wall, panes) = IsTaken ? (color, night) : (night, color);
        if (needleTurn is not null || isMissed) DrawDial(canvas, x, y, alpha);
        Brush.Color = color.Fade(0.08f * alpha);
        canvas.DrawCircle(x, y, NodeRadius + 22, Brush);
        Brush.Color = color.Fade(0.16f * alpha);
        canvas.DrawCircle(x, y, NodeRadius + 10, Brush);
        Brush.Color = wall.Fade(alpha);
        canvas.DrawCircle(x, y, NodeRadius, Brush);
        SetStroke(color, alpha, 3);
        canvas.DrawCircle(x, y, NodeRadius, Brush);
        if (IsNew && !IsTaken)
        {
            SetStroke(Theme.Lamp, alpha, 5);
            canvas.DrawCircle(x, y, NodeRadius + 12, Brush);
        }
        SetFill();
        Brush.Color = panes.Fade(alpha);
        foreach (var paneX in new[] { -9, 1 })
            foreach (var paneY in new[] { -12, 1 }) canvas.DrawRect(x + paneX, y + paneY, 8, 11, Brush);
    }

    void DrawDial(SKCanvas canvas, float x, float y, float alpha)
    {
        Brush.Color = DuikangDialog.Brand.Ground.Fade(0.88f * alpha);
        canvas.DrawCircle(x, y, DialRadius + 10, Brush);
        var ring = new SKRect(x - DialRadius, y - DialRadius, x + DialRadius, y + DialRadius);
        SetStroke(DuikangDialog.Brand.Line, alpha, 6);
        canvas.DrawOval(ring, Brush);
        SetStroke(Theme.Lamp, alpha, 12);
        // The canvas counts angles from the right, not from the top.
        canvas.DrawArc(ring, Mark.From - 90, Mark.To - Mark.From, false, Brush);
        var (sin, cos) = MathF.SinCos(needleAngle * MathF.PI / 180);
        SetStroke(isMissed ? DuikangDialog.Red : SKColors.White, alpha, isMissed ? 7 : 4);
        canvas.DrawLine(x + NodeRadius * sin, y - NodeRadius * cos, x + (DialRadius + 6) * sin, y - (DialRadius + 6) * cos, Brush);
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
