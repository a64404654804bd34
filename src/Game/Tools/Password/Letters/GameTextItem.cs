using Engine;
using static Game.PasswordDialog1;

namespace Game;

/// <summary>A falling character. Random ones are shown in its place, except on the lit shelf.</summary>
sealed class GameTextItem : Component
{
    const string str = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    const float CellSize = 56, Speed = 130, Flicker = 0.1f;

    readonly Text text = Label("", 44, Brand.Soft, TextAlign.Center, bold: true, wrap: false);
    readonly Panel glow = new() { Color = Brand.Accent.WithAlpha(46), Border = Brand.Accent, Radius = 12, TakesPointer = false };

    internal char Letter { get; } = RandomLetter();

    static char RandomLetter() => str[Random.Shared.Next(str.Length)];

    internal static SceneObject Make(float x, float height)
    {
        var letter = new GameTextItem();
        letter.text.Style = letter.text.Style with { Font = "mono" };
        var startY = height / 2 + CellSize / 2;
        letter.Name("start").Object.With(new Contacts()).At(x, startY, CellSize, CellSize).WithChildren(letter.glow.Fill(), letter.text.Fill());
        letter.Show(isOnShelf: false);
        var fallSeconds = 2 * startY / Speed;
        letter.Object.MoveYTo(-startY, fallSeconds).With(Eases.Linear).Then(letter.Object.Destroy);
        return letter.Object;
    }

    /// <summary>Shows the real character on the lit shelf, and random ones elsewhere.</summary>
    internal void Show(bool isOnShelf)
    {
        StopTimers(Change);
        if (isOnShelf) text.Content = Letter.ToString(); else Repeat(0, Flicker, Change);
        text.Color = isOnShelf ? Brand.Accent : Brand.Soft;
        glow.Object.Active = isOnShelf;
    }

    void Change() => text.Content = RandomLetter().ToString();
}
