/*
 * Draws a glass tube as a panel with a glow layer and one centered text, all sized from the given
 * width. Show switches text, colors and IsLit together, so they can't disagree.
 */
using static Game.PasswordDialog1;
using static Game.Theme;

namespace Game;

/// <summary>A glass tube that shows one glowing character.</summary>
sealed class Tube : Panel
{
    internal static readonly SKColor Glass = new(0xFF0A0706);

    readonly Text character;
    readonly Panel glow;

    public bool IsLit { get; private set; }

    public Tube(float width)
    {
        Color = Glass;
        Border = Brand.Line;
        Radius = width * 0.3f;
        TakesPointer = false;
        // Uses the Radius set above, so the glow follows the rounded glass; a width of 100 gives
        // 30.
        glow = Block(Clear, Radius);
        character = OneLine("", width * 0.84f, Brand.Accent, TextAlign.Center, bold: true, font: "mono");
        Object.SizeDelta = new(width, width * 1.7f);
        this.WithChildren(glow.Fill(), character.Fill());
    }

    /// <summary>
    /// The tubes come without a position; the caller has to place them.
    /// </summary>
    internal static Tube[] MakeRow(int count, float width) => [.. Enumerable.Range(0, count).Select(_ => new Tube(width))];

    public void Show(string text, bool lit)
    {
        IsLit = lit;
        character.Content = text;
        character.Color = lit ? Brand.Accent : Brand.Soft;
        glow.Color = lit ? Brand.Accent.WithAlpha(38) : Clear;
        Border = lit ? Brand.Accent.WithAlpha(150) : Brand.Line;
    }
}
