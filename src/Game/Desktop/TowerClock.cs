using static Game.Scenery;

namespace Game;

/// <summary>The clock on a tower of the wallpaper. It shows the story's time.</summary>
sealed class TowerClock : Component
{
    static readonly SKColor Iron = new(0xFF2A2622);

    readonly SceneObject hour, minute;

    TowerClock(string dialPicture)
    {
        var dial = Piece(dialPicture);
        hour = Hand(dial.Width, length: 0.26f, width: 0.065f);
        minute = Hand(dial.Width, length: 0.42f, width: 0.045f);
        Object.At(0, 0, Width, Height).WithChildren(dial.WithChildren(hour, minute));
    }

    /// <summary>Makes a hand of the clock; length and width are shares of the dial's width.</summary>
    static SceneObject Hand(float dial, float length, float width)
    {
        var hand = Block(Iron).At(0, 0, dial * width, dial * length).Object;
        hand.Pivot = new(0.5f, 0);
        return hand;
    }

    /// <summary>Makes the clock for this wallpaper. The result is empty if there is no picture of its dial.</summary>
    public static SceneObject[] In(string wallpaper)
    {
        var dialPicture = wallpaper + "-clock";
        return Resources.Has(dialPicture) ? [new TowerClock(dialPicture).Object] : [];
    }

    protected override void Started() => Frame();

    protected override void Frame()
    {
        // Grows with the picture of the wallpaper, which always covers the whole screen.
        var screen = Object.Parent!.Size;
        Object.Scale = new Vector2(Math.Max(screen.X / Width, screen.Y / Height));
        var time = HB3Top.Now.TimeOfDay;
        const float degreesPerHour = 360 / 12, degreesPerMinute = 360 / 60;
        // Positive angles are counterclockwise.
        hour.Rotation = -degreesPerHour * (float)time.TotalHours;
        minute.Rotation = -degreesPerMinute * time.Minutes;
    }
}
