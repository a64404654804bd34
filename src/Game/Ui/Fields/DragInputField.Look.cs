using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class DragInputField
{
    const byte Quiet = 165;
    const float Explaining = 4;

    Panel img_bk = null!;
    SKColor idle, line;
    string placeholder = "";
    Text? refusal;

    /// <summary>Says for a moment how the field is filled, to a player who wants to type.</summary>
    internal void Explain(string how = "^field_notes")
    {
        CancelCalls(Rest);
        Light(true);
        txt_placeholder.Say(how);
        (txt_placeholder.Object.Active, txt_content.Object.Active) = (true, false);
        Delay(Explaining, Rest);
    }

    /// <summary>Shows again what it holds, or asks for.</summary>
    void Rest()
    {
        CancelCalls(Rest);
        Light(false);
        txt_placeholder.Say(placeholder);
        (txt_placeholder.Object.Active, txt_content.Object.Active) = (Content == "", true);
    }

    /// <summary>What it holds isn't right: says why, for some seconds or until it holds something else.</summary>
    internal void Refuse(Text why)
    {
        Forgive();
        refusal = why;
        why.Object.Active = true;
        (img_bk.Border, img_bk.BorderWidth) = (Danger, 2);
        Delay(Reading, Forgive);
    }

    void Forgive()
    {
        if (refusal is null) return;
        CancelCalls(Forgive);
        refusal.Object.Active = false;
        refusal = null;
        (img_bk.Border, img_bk.BorderWidth) = (line, 1);
    }

    void Light(bool on)
    {
        img_bk.Color = on ? idle.Mix(Accent, 0.16f) : idle;
        img_bk.Border = on ? Accent : line;
        img_bk.BorderWidth = on ? 2 : 1;
        txt_placeholder.Color = txt_placeholder.Color.WithAlpha(on ? (byte)255 : Quiet);
    }

    internal static DragInputField Make(string tag, bool password, string placeholder, Palette? brand)
    {
        var color = brand?.Ink ?? Ink;
        var face = new Panel { Color = brand?.Sheet ?? Ground, Radius = 8, Border = brand is null ? Line : color.WithAlpha(60) };
        var field = new DragInputField { ispassword = password, img_bk = face, idle = face.Color, placeholder = placeholder, line = face.Border.Value };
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
