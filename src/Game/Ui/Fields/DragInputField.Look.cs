/*
 * Builds the field's objects and switches its look between idle, inviting and explaining.
 * DropField only forwards to Make, which creates the panel, both texts and the selection bar, and
 * calls ResetLook once they are assigned. ShowPlaceholder picks which of the two texts is visible,
 * and Highlight recolours the field; both use parts that Make assigns, so neither can run earlier.
 */
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class DragInputField
{
    /// <summary>
    /// Out of 255, so about 65% opaque. Make and Highlight share it, so that a new field and one
    /// back at idle look alike.
    /// </summary>
    const byte PlaceholderAlpha = 165;

    /// <summary>
    /// The panel's colour as made; Highlight overwrites frame.Color and needs this copy to get
    /// back.
    /// </summary>
    SKColor idleColor;
    SceneObject selection = null!;      // visible while the text is selected

    private protected override void ShowPlaceholder(string? explanation)
    {
        if ((explanation ?? NotNeededReason) is { } key) txt_placeholder.SetText(key);
        else txt_placeholder.SetText(() => PlaceholderText(isTyped: Keypad is not null));
        // Only a passed explanation hides existing text. With "abc" in the field, NotNeededReason
        // alone leaves "abc" visible.
        txt_placeholder.Object.Active = Content == "" || explanation is not null;
        txt_content.Object.Active = !txt_placeholder.Object.Active;
    }

    private protected override void Highlight(SKColor? color)
    {
        base.Highlight(color);
        var isLit = color == accentColor;
        // Mixes from idleColor, not from the current colour, so that repeated calls don't add up.
        frame.Color = isLit ? idleColor.Mix(accentColor, 0.16f) : idleColor;
        txt_placeholder.Color = txt_placeholder.Color.WithAlpha(isLit ? (byte)255 : PlaceholderAlpha);
    }

    internal static DragInputField Make(string tag, bool password, string expected, Palette? brand)
    {
        var color = brand?.Ink ?? Ink;
        var face = new Panel { Color = brand?.Sheet ?? Ground, Radius = 8, Border = brand is null ? Line : color.WithAlpha(60) };
        var field = new DragInputField { ispassword = password, frame = face, idleColor = face.Color, expected = expected, borderColor = face.Border.Value };
        field.accentColor = Accent;     // the desktop's on every site
        field.txt_content = new Text { Style = new() { Color = color, Size = Body, Align = TextAlign.Left, Rich = false, Wrap = false }, Ellipsis = true };
        field.txt_placeholder = Label("", Body, color.WithAlpha(PlaceholderAlpha), TextAlign.Left, wrap: false);
        field.txt_placeholder.Ellipsis = true;
        // Starts hidden and without width.
        field.selection = Block(color.WithAlpha(76)).FromLeft(0, 0, Body * 1.24f).Hide().Object;
        field.txt_content.WithChildren(field.selection);
        var o = new SceneObject("Field") { Tag = tag }.With(face).With(field)
            .WithChildren(
                field.txt_placeholder.Fill(left: 18, right: 18),
                field.txt_content.Fill(left: 18, right: 18));
        o.SizeDelta = new(420, 56);
        o.With(new PasteInputField { inputfield = field });
        field.ResetLook();
        return field;
    }
}

partial class Kit
{
    /// <summary>A field that takes clue notes and pasted text. Its placeholder says how to fill it.</summary>
    /// <param name="expected">Text key for what belongs in the field, such as a password; "" for anything.</param>
    public static DragInputField DropField(string expected = "", string tag = "inputtag", bool password = false, Palette? brand = null) =>
        DragInputField.Make(tag, password, expected, brand);
}
