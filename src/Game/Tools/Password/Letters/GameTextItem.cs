using static Game.PasswordDialog1;

namespace Game;

/// <summary>A falling character. Random ones are shown in its place, except on the lit shelf.</summary>
sealed class GameTextItem : Component
{
    const string alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    const float CellSize = 56, Speed = 130, Flicker = 0.1f;

    readonly Text text = OneLine("", 44, Brand.Soft, TextAlign.Center, bold: true, font: "mono");
    readonly Panel glow = new() { Color = Brand.Accent.WithAlpha(46), Border = Brand.Accent, Radius = 12, TakesPointer = false };

    internal char Character { get; } = RandomCharacter();

    static char RandomCharacter() => alphabet[RandomSource.Shared.Next(alphabet.Length)];

    /// <param name="shaftHeight">Height of the shaft, through which the character falls.</param>
    internal GameTextItem(float x, float shaftHeight)
    {
        var startY = shaftHeight / 2 + CellSize / 2;        // just above the shaft
        Object.With(new CollisionSensor());
        this.Name("start").At(x, startY, CellSize, CellSize).WithChildren(
            glow.Fill(),
            text.Fill());
        Show(isOnShelf: false);
        var endY = -startY;     // below the shaft
        var fallSeconds = (startY - endY) / Speed;
        Object.MoveYTo(endY, fallSeconds).With(Eases.Linear).Then(Object.Destroy);
    }

    /// <summary>Shows the real character on the lit shelf, and random ones elsewhere.</summary>
    internal void Show(bool isOnShelf)
    {
        StopTimers(Change);
        if (isOnShelf) text.Content = Character.ToString(); else Repeat(first: 0, every: Flicker, Change);
        text.Color = isOnShelf ? Brand.Accent : Brand.Soft;
        glow.Object.Active = isOnShelf;
    }

    void Change() => text.Content = RandomCharacter().ToString();
}
