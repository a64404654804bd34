using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class DragInputField
{
    const byte Quiet = 165;

    SKColor idle;

    private protected override void Ask(string what)
    {
        txt_placeholder.Say(what);
        txt_placeholder.Object.Active = Content == "" || what != placeholder;
        txt_content.Object.Active = !txt_placeholder.Object.Active;
    }

    private protected override void Light(SKColor? color)
    {
        base.Light(color);
        var isLit = color == accent;
        frame.Color = isLit ? idle.Mix(accent, 0.16f) : idle;
        txt_placeholder.Color = txt_placeholder.Color.WithAlpha(isLit ? (byte)255 : Quiet);
    }

    internal static DragInputField Make(string tag, bool password, string placeholder, Palette? brand)
    {
        var color = brand?.Ink ?? Ink;
        var face = new Panel { Color = brand?.Sheet ?? Ground, Radius = 8, Border = brand is null ? Line : color.WithAlpha(60) };
        var field = new DragInputField { ispassword = password, frame = face, idle = face.Color, placeholder = placeholder, line = face.Border.Value, accent = Accent };
        field.txt_content = new Text { Style = new() { Color = color, Size = Body, Align = TextAlign.Left, Rich = false, Wrap = false }, Ellipsis = true };
        field.txt_placeholder = Label(placeholder, Body, color.WithAlpha(Quiet), TextAlign.Left, wrap: false);
        field.txt_placeholder.Ellipsis = true;
        var o = new SceneObject("Field") { Tag = tag }.With(face).With(field)
            .Holds(field.txt_placeholder.Fill(18, 0, 18), field.txt_content.Fill(18, 0, 18));
        o.SizeDelta = new(420, 56);
        o.With(new PasteInputField { inputfield = field });
        return field;
    }
}

partial class Kit
{
    /// <summary>A field for clue notes and pasted text.</summary>
    public static DragInputField DropField(string tag = "inputtag", bool password = false, string placeholder = "^password_tip01", Palette? brand = null) =>
        DragInputField.Make(tag, password, placeholder, brand);
}
