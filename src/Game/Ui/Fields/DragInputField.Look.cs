using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class DragInputField
{
    const byte Quiet = 165;

    SKColor idle;

    private protected override void Ask(string? how)
    {
        if ((how ?? Idle) is { } words) txt_placeholder.Say(words); else txt_placeholder.Say(() => Invitation(isTyped: Keys is not null));
        txt_placeholder.Object.Active = Content == "" || how is not null;
        txt_content.Object.Active = !txt_placeholder.Object.Active;
    }

    private protected override void Light(SKColor? color)
    {
        base.Light(color);
        var isLit = color == accent;
        frame.Color = isLit ? idle.Mix(accent, 0.16f) : idle;
        txt_placeholder.Color = txt_placeholder.Color.WithAlpha(isLit ? (byte)255 : Quiet);
    }

    internal static DragInputField Make(string tag, bool password, string wanted, Palette? brand)
    {
        var color = brand?.Ink ?? Ink;
        var face = new Panel { Color = brand?.Sheet ?? Ground, Radius = 8, Border = brand is null ? Line : color.WithAlpha(60) };
        var field = new DragInputField { ispassword = password, frame = face, idle = face.Color, wanted = wanted, line = face.Border.Value, accent = Accent };
        field.txt_content = new Text { Style = new() { Color = color, Size = Body, Align = TextAlign.Left, Rich = false, Wrap = false }, Ellipsis = true };
        field.txt_placeholder = Label("", Body, color.WithAlpha(Quiet), TextAlign.Left, wrap: false);
        field.txt_placeholder.Ellipsis = true;
        var o = new SceneObject("Field") { Tag = tag }.With(face).With(field)
            .Holds(field.txt_placeholder.Fill(18, 0, 18), field.txt_content.Fill(18, 0, 18));
        o.SizeDelta = new(420, 56);
        o.With(new PasteInputField { inputfield = field });
        field.Rest();
        return field;
    }
}

partial class Kit
{
    /// <summary>A field for clue notes and pasted text. It says itself how it is filled.</summary>
    /// <param name="wanted">Key of what it waits for; "" for anything.</param>
    public static DragInputField DropField(string wanted = "", string tag = "inputtag", bool password = false, Palette? brand = null) =>
        DragInputField.Make(tag, password, wanted, brand);
}
