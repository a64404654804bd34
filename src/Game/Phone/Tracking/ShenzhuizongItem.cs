using Engine;
using SkiaSharp;

namespace Game;

/// <summary>One face of the crowd. All faces pass the lens from right to left at the same speed, again and again.</summary>
sealed class ShenzhuizongItem : Component
{
    // The faces move from StartX to EndX, with a speed in units a second.
    const float StartX = 1136, EndX = -914, Speed = 300;

    // A face within LensRadius from the middle is under the lens, which enlarges it.
    const float LensRadius = 50, LensScale = 1.4f, Size = 176;

    /// <summary>Tint of the faces that aren't under the lens.</summary>
    static readonly SKColor night = new(0xFF8FB4E6);

    ShenzhuizongPanel panel = null!;
    Image img_avatar = null!;
    Panel ring = null!;
    bool isscale;       // while it is under the lens
    bool isMoving;

    /// <summary>True for the face of the wanted man.</summary>
    public bool isright { get; private init; }

    public static ShenzhuizongItem Make(ShenzhuizongPanel panel, int number, bool isWanted, Sprite? face)
    {
        var item = new ShenzhuizongItem { panel = panel, isright = isWanted };
        item.img_avatar = new Image { Sprite = face, Framing = Framing.Cover, Radius = Size / 2, Color = night };
        item.ring = new Panel { Color = Theme.Clear, Border = ZhuizongDialog.Brand.Line, BorderWidth = 4, Radius = Size / 2, TakesPointer = false };
        item.Name(isWanted ? "face_right" : "face").WithChildren(
            item.img_avatar.Fill(margin: 3),
            item.ring.Fill());
        item.At(EndX + (number + 0.5f) * (StartX - EndX) / ShenzhuizongPanel.FaceCount, 0, Size, Size);
        item.Object.Alpha = 0;
        item.Object.FadeTo(1, 0.3f);
        return item;
    }

    public void Move() => isMoving = true;

    /// <summary>Stops moving and shifts by the offset, so that the chosen face is in the middle.</summary>
    public void StopAndShift(float distanceFromLens)
    {
        isMoving = false;
        Object.MoveXTo(Object.X - distanceFromLens, 0.2f);
    }

    protected override void Frame()
    {
        if (!isMoving) return;
        Object.X -= Speed * Clock.Delta;
        if (Object.X < EndX) Object.X += StartX - EndX;
        var isUnderLens = MathF.Abs(Object.X) < LensRadius;
        var wasUnderLens = isscale;
        if (isUnderLens != wasUnderLens) SetScale(isUnderLens);
    }

    /// <summary>Enlarges the face when it comes under the lens, and shrinks it when it leaves.</summary>
    void SetScale(bool isUnderLens)
    {
        isscale = isUnderLens;
        if (isUnderLens)
        {
            panel.FaceUnderLens = this;
            Object.ToFront();
        }
        else if (panel.FaceUnderLens == this) panel.FaceUnderLens = null;
        Object.ScaleTo(isUnderLens ? LensScale : 1, 0.2f);
        img_avatar.ColorTo(isUnderLens ? SKColors.White : night, 0.2f);
        ring.Border = isUnderLens ? ZhuizongDialog.Brand.Accent : ZhuizongDialog.Brand.Line;
    }
}
