using SkiaSharp;

namespace Engine;

/// <summary>One line that the player types, also with an input method. What is typed stays plain text.</summary>
public sealed class InputField : Graphic, ITyping, IPointerDown
{
    string text = "", unfinished = "";
    int cursor;
    bool focused;

    public InputField() => TakesPointer = true;

    public event Action<string>? Changed;
    public event Action? Submitted;

    /// <summary>The player can't write in it; the game still sets its text.</summary>
    public bool ReadOnly { get; set { field = value; if (value && focused) Stage.Current.Input.SetFocus(null); } }

    public int MaxLength { get; set; } = 60;
    public TextStyle Style { get; set; } = new() { Size = 22, Rich = false, Wrap = false, Align = TextAlign.Left };
    public string Placeholder { get; set; } = "";
    public SKColor PlaceholderColor { get; set; } = SKColors.Gray;

    public string Text
    {
        get => text;
        set { text = value; cursor = value.Length; Repaint(); Changed?.Invoke(text); }
    }

    public void Focus() { if (CanWrite) Stage.Current.Input.SetFocus(this); }
    bool CanWrite => !ReadOnly && Object.InteractableInTree;

    public void PointerDown(PointerEvent e)
    {
        if (!CanWrite) return;
        Focus();
        var x = Object.FromScreen(e.Pixel).X - Object.Rect.Left;
        cursor = 0;
        while (cursor < text.Length && TextLayout.Advance(text[..(cursor + 1)], Style) < x) cursor++;
        Repaint();
    }

    public void Type(string typed)
    {
        typed = string.Concat(typed.Where(c => !char.IsControl(c)));
        unfinished = "";
        var room = MaxLength - text.Length;
        if (typed.Length > room) typed = typed[..Math.Max(0, room)];
        // Never half of a character pair.
        if (typed.Length > 0 && char.IsHighSurrogate(typed[^1])) typed = typed[..^1];
        if (typed.Length == 0) return;
        Replace(text.Insert(cursor, typed), cursor + typed.Length);
    }

    public void Compose(string unfinished) { this.unfinished = unfinished; Repaint(); }

    public void Press(InputEvent e)
    {
        if (unfinished.Length > 0) return;      // the input method has the keys
        switch (e.Key)
        {
            case Key.Backspace when cursor > 0: var back = Before(cursor); Replace(text.Remove(back, cursor - back), back); break;
            case Key.Delete when cursor < text.Length: Replace(text.Remove(cursor, After(cursor) - cursor), cursor); break;
            case Key.Left: cursor = Before(cursor); break;
            case Key.Right: cursor = After(cursor); break;
            case Key.Home: cursor = 0; break;
            case Key.End: cursor = text.Length; break;
            case Key.V when e.Control: Type(Stage.Current.Host.Clipboard); break;
            case Key.Enter: Submitted?.Invoke(); break;
        }
        Repaint();
    }

    int Before(int i) => i <= 0 ? 0 : i > 1 && char.IsLowSurrogate(text[i - 1]) ? i - 2 : i - 1;
    int After(int i) => i >= text.Length ? text.Length : i + 1 < text.Length && char.IsHighSurrogate(text[i]) ? i + 2 : i + 1;

    void Replace(string with, int cursor)
    {
        text = with;
        this.cursor = cursor;
        Repaint();
        Changed?.Invoke(text);
    }

    public void FocusChanged(bool focused)
    {
        this.focused = focused;
        unfinished = "";
        if (focused) Repeat(0.5f, 0.5f, Repaint); else CancelCalls(Repaint);
        Repaint();
    }

    public SKRect Caret => Object.ScreenMatrix.MapRect(CaretIn(Object.Rect));

    SKRect CaretIn(SKRect rect) =>
        SKRect.Create(rect.Left + TextLayout.Advance(text[..cursor] + unfinished, Style), rect.MidY - Style.Size * 0.62f, 2, Style.Size * 1.24f);

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var shown = text.Insert(cursor, unfinished);
        var caret = CaretIn(rect);
        canvas.Save();
        canvas.ClipRect(rect);
        var scroll = Math.Max(0, caret.Right + 4 - rect.Right);
        canvas.Translate(-scroll, 0);
        if (shown.Length == 0) new TextLayout(Placeholder, Style with { Color = PlaceholderColor }, 100000).Draw(canvas, rect, alpha: alpha);
        else new TextLayout(shown, Style, 100000).Draw(canvas, rect, alpha: alpha);
        Brush.Color = Style.Color.Fade(alpha);
        if (unfinished.Length > 0)
            canvas.DrawRect(SKRect.Create(rect.Left + TextLayout.Advance(text[..cursor], Style), rect.MidY + Style.Size * 0.62f, TextLayout.Advance(unfinished, Style), 1.5f), Brush);
        if (focused && Clock.Now % 1 < 0.5) canvas.DrawRect(caret, Brush);
        canvas.Restore();
    }
}
