using static Game.ZhuizongDialog;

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

    readonly ShenzhuizongPanel panel;
    readonly Image picture;
    readonly Panel ring = Block(Theme.Clear, radius: Size / 2);
    bool isMoving, isUnderLens;

    /// <summary>True for the face of the wanted man.</summary>
    public readonly bool isright;

    /// <param name="number">Number of the face in the crowd, which decides where it begins.</param>
    internal ShenzhuizongItem(ShenzhuizongPanel panel, int number, bool isWanted, Sprite? face)
    {
        const float distance = (StartX - EndX) / ShenzhuizongPanel.FaceCount;
        var x = EndX + (number + 0.5f) * distance;
        this.panel = panel;
        isright = isWanted;
        picture = new Image { Sprite = face, Framing = Framing.Cover, Radius = Size / 2, Color = night };
        ring.Border = Brand.Line;
        ring.BorderWidth = 4;
        this.Name(isWanted ? "face_right" : "face").At(x, 0, Size, Size).WithChildren(
            picture.Fill(margin: 3),
            ring.Fill());
        Object.Alpha = 0;
    }

    protected override void Created() => Object.FadeTo(1, 0.3f);

    public void Move() => isMoving = true;

    /// <summary>Stops moving, and shifts with all other faces so that the chosen one is in the middle of the lens.</summary>
    /// <param name="distanceFromLens">How far the chosen face is to the right of the middle.</param>
    public void StopAndShift(float distanceFromLens)
    {
        isMoving = false;
        Object.MoveXTo(Object.X - distanceFromLens, 0.2f);
    }

    protected override void Frame()
    {
        if (!isMoving) return;
        Object.X -= Speed * Clock.Delta;
        var hasPassed = Object.X < EndX;
        if (hasPassed) Object.X += StartX - EndX;       // comes in again on the right
        var wasUnderLens = isUnderLens;
        isUnderLens = MathF.Abs(Object.X) < LensRadius;
        if (isUnderLens == wasUnderLens) return;
        if (isUnderLens) ComeUnderLens(); else LeaveLens();
    }

    void ComeUnderLens()
    {
        panel.FaceUnderLens = this;
        Object.ToFront();
        Object.ScaleTo(LensScale, 0.2f);
        picture.ColorTo(SKColors.White, 0.2f);
        ring.Border = Brand.Accent;
    }

    void LeaveLens()
    {
        if (panel.FaceUnderLens == this) panel.FaceUnderLens = null;
        Object.ScaleTo(1, 0.2f);
        picture.ColorTo(night, 0.2f);
        ring.Border = Brand.Line;
    }
}
