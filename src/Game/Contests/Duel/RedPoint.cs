using Engine;
using SkiaSharp;

namespace Game;

/// <summary>Held down, a needle turns on it; let go on the mark, and it is taken. Whoever misses sees by how much.</summary>
sealed class RedPoint : Graphic, IPointerDown, IPointerUp
{
    public const float Size = 100;
    const float Turn = 2, Margin = 42, Node = 25, Dial = 62;

    /// <summary>How far the needle comes while somebody only clicks. The mark lies beyond that, so that no click takes a point.</summary>
    const int Click = 45;

    readonly Text tip = Kit.Label("", 26, SKColors.White, TextAlign.Center, bold: true, wrap: false);
    Tween? turning;
    bool isMissed;
    int target;
    float needle;
    double held;        // since when

    public RedPoint()
    {
        TakesPointer = true;
        tip.Style = tip.Style with { Shadow = SKColors.Black };
        Animation("miss", Miss);
        this.Holds(tip.At(0, -Dial - 34, 300, 36).Hide());
        tip.Object.Layer = Above.Call;      // a point may lie beside what she types, and its words behind that
    }

    public bool isblue { get; set => Set(ref field, value); }

    /// <summary>It has come to light since the fight began, and may lead to the old computer: a bright ring says so until it is taken.</summary>
    public bool IsNew { get; set => Set(ref field, value); }

    /// <summary>The needle was on the mark.</summary>
    public event Action? Taken;

    /// <summary>Degrees of the needle, from the top.</summary>
    internal float Needle => needle;

    /// <summary>Where it counts.</summary>
    internal (float From, float To) Mark => (target - Margin, target + Margin);

    public void PointerDown(PointerEvent e)
    {
        if (isblue || e.Button != 0) return;
        do target = (target + Random.Shared.Next(-179, 179) + 360) % 360;
        while (Mark.From < Click || Mark.To > 360);
        turning?.Kill();
        Forget();
        (needle, held) = (0, Clock.Now);
        turning = Tween.Value(Object, 0, 359, Turn, angle => { needle = angle; Repaint(); }).With(Eases.Linear).Loop();
        Object.Parent!.ToFront();
        gameManager.soundManager.PlaySound(Sounds.ValueChanges);
    }

    public void PointerUp(PointerEvent e)
    {
        if (isblue || turning is null) return;
        turning.Kill();
        turning = null;
        if (e.IsTaken) Forget();
        else if (needle > Mark.From && needle < Mark.To) Taken?.Invoke(); else Play("miss");
        Repaint();
    }

    /// <summary>The needle stands where it was let go, and the point shakes its head.</summary>
    Routine Miss()
    {
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        isMissed = true;
        tip.Say(IsLate ? "^duel_late" : "^duel_early");
        tip.Object.Active = true;
        yield return Object.Shake();
        yield return 1.2f;
        Forget();
    }

    /// <summary>The needle has left the mark behind. It turns on and on: then the nearer side counts.</summary>
    bool IsLate => Clock.Now - held < Turn ? needle > Mark.To : (needle - Mark.To + 360) % 360 < (Mark.From - needle + 360) % 360;

    void Forget()
    {
        StopAnimation();
        isMissed = false;
        Object.X = 0;
        tip.Object.Active = false;
        Repaint();
    }

    /// <summary>It doesn't answer any more, not even to a hand that still holds it.</summary>
    public void Lock()
    {
        TakesPointer = IsNew = false;
        turning?.Kill();
        turning = null;
        Forget();
    }

    public override SKRect Ink(SKRect rect) => SKRect.Inflate(rect, Dial, Dial);

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var (x, y) = (rect.MidX, rect.MidY);
        var color = isblue ? DuikangDialog.Bright : DuikangDialog.Red;
        if (turning is not null || isMissed) DrawDial(canvas, x, y, alpha);
        Brush.Color = color.Fade(0.08f * alpha);
        canvas.DrawCircle(x, y, Node + 22, Brush);
        Brush.Color = color.Fade(0.16f * alpha);
        canvas.DrawCircle(x, y, Node + 10, Brush);
        Brush.Color = (isblue ? color : DuikangDialog.Brand.Ground).Fade(alpha);
        canvas.DrawCircle(x, y, Node, Brush);
        Line(color, alpha, 3);
        canvas.DrawCircle(x, y, Node, Brush);
        if (IsNew && !isblue)
        {
            Line(Theme.Lamp, alpha, 5);
            canvas.DrawCircle(x, y, Node + 12, Brush);
        }
        Fill();
        // A window in which somebody is kept awake; once it is taken, the light is out and the night is bright.
        Brush.Color = (isblue ? DuikangDialog.Brand.Ground : color).Fade(alpha);
        for (var i = 0; i < 4; i++) canvas.DrawRect(x + (i % 2 == 0 ? -9 : 1), y + (i < 2 ? -12 : 1), 8, 11, Brush);
    }

    void DrawDial(SKCanvas canvas, float x, float y, float alpha)
    {
        Brush.Color = DuikangDialog.Brand.Ground.Fade(0.88f * alpha);
        canvas.DrawCircle(x, y, Dial + 10, Brush);
        var ring = new SKRect(x - Dial, y - Dial, x + Dial, y + Dial);
        Line(DuikangDialog.Brand.Line, alpha, 6);
        canvas.DrawOval(ring, Brush);
        Line(Theme.Lamp, alpha, 12);
        canvas.DrawArc(ring, Mark.From - 90, Mark.To - Mark.From, false, Brush);
        var (sin, cos) = MathF.SinCos(needle * MathF.PI / 180);
        Line(isMissed ? DuikangDialog.Red : SKColors.White, alpha, isMissed ? 7 : 4);
        canvas.DrawLine(x + Node * sin, y - Node * cos, x + (Dial + 6) * sin, y - (Dial + 6) * cos, Brush);
        Fill();
    }

    static void Line(SKColor color, float alpha, float width) => (Brush.Style, Brush.StrokeWidth, Brush.Color) = (SKPaintStyle.Stroke, width, color.Fade(alpha));
    static void Fill() => Brush.Style = SKPaintStyle.Fill;
}
