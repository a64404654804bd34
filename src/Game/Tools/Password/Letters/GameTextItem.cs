using Engine;
using static Game.PasswordDialog1;

namespace Game;

/// <summary>A falling letter. It flickers through random ones until it reaches the lit shelf.</summary>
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
        var from = height / 2 + CellSize / 2;
        letter.Name("start").Object.With(new Contacts()).At(x, from, CellSize, CellSize).WithChildren(letter.glow.Fill(), letter.text.Fill());
        letter.Show(false);
        letter.Object.MoveYTo(-from, 2 * from / Speed).With(Eases.Linear).Then(letter.Object.Destroy);
        return letter.Object;
    }

    /// <param name="caught">True while the letter is on the lit shelf: it shows its real character and can be typed.</param>
    internal void Show(bool caught)
    {
        StopTimers(Change);
        if (caught) text.Content = Letter.ToString(); else Repeat(0, Flicker, Change);
        (text.Color, glow.Object.Active) = (caught ? Brand.Accent : Brand.Soft, caught);
    }

    void Change() => text.Content = RandomLetter().ToString();
}
