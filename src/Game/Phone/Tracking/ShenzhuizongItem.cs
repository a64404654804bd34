using Engine;
using SkiaSharp;

namespace Game;

/// <summary>One face of the crowd. It passes the lens from right to left, again and again, all at the same pace.</summary>
sealed class ShenzhuizongItem : Component
{
    // From where to where they pass, and how fast.
    const float Right = 1136, Left = -914, Pace = 300;

    // How near the middle a face is under the lens, and how much larger there.
    const float Lens = 50, Enlarged = 1.4f, Size = 176;

    /// <summary>In the dark of the street all are of one colour.</summary>
    static readonly SKColor night = new(0xFF8FB4E6);

    ShenzhuizongPanel panel = null!;
    Image img_avatar = null!;
    Panel ring = null!;
    bool isscale, moves;

    public bool isright { get; private init; }

    public static ShenzhuizongItem Make(ShenzhuizongPanel panel, int number, bool isright, Sprite? face)
    {
        var item = new ShenzhuizongItem { panel = panel, isright = isright };
        item.img_avatar = new Image { Sprite = face, Framing = Framing.Cover, Radius = Size / 2, Color = night };
        item.ring = new Panel { Color = Theme.Clear, Border = ZhuizongDialog.Brand.Line, BorderWidth = 4, Radius = Size / 2, TakesPointer = false };
        item.Name(isright ? "face_right" : "face").Holds(item.img_avatar.Fill(3, 3, 3, 3), item.ring.Fill());
        item.At(Left + (number + 0.5f) * (Right - Left) / 8, 0, Size, Size);
        item.Object.Alpha = 0;
        item.Object.FadeTo(1, 0.3f);
        return item;
    }

    public void Move() => moves = true;

    /// <summary>Stands still, with all others, so that the chosen one is in the middle.</summary>
    /// <param name="off">How far it is off.</param>
    public void Halt(float off)
    {
        moves = false;
        Object.MoveXTo(Object.X - off, 0.2f);
    }

    protected override void Frame()
    {
        if (!moves) return;
        Object.X -= Pace * Clock.Delta;
        if (Object.X < Left) Object.X += Right - Left;
        if (MathF.Abs(Object.X) < Lens != isscale) SetScale(!isscale);
    }

    void SetScale(bool on)
    {
        isscale = on;
        if (on) { panel.curretnshenzhuizongItem = this; Object.ToFront(); }
        else if (panel.curretnshenzhuizongItem == this) panel.curretnshenzhuizongItem = null;
        Object.ScaleTo(on ? Enlarged : 1, 0.2f);
        img_avatar.ColorTo(on ? SKColors.White : night, 0.2f);
        ring.Border = on ? ZhuizongDialog.Brand.Accent : ZhuizongDialog.Brand.Line;
    }
}
