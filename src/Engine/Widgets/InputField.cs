using SkiaSharp;

namespace Engine;

/// <summary>A single line of text that the player types, also with an input method. Markup in it isn't interpreted.</summary>
public sealed class InputField : Graphic, ITyping, IPointerDown, IDrag
{
    /// <summary>Space between the caret and the field's right edge.</summary>
    const float CaretMargin = 6;

    string text = "", composition = "";
    int caretIndex, anchor;         // the text between them is selected
    float scroll;
    bool focused, isMarkedWrong;
    Graphic? wrongNote;

    public InputField() => TakesPointer = true;

    public event Action<string>? Changed;

    /// <summary>Raised when a text is submitted that isn't empty.</summary>
    public event Action? Submitted;

    /// <summary>Called when an empty text is submitted; without it the field only pulses.</summary>
    public Action? SubmittedEmpty { get; set; }

    /// <summary>True if the player can't type; the game can still set the text.</summary>
    public bool ReadOnly { get; set { field = value; if (value && focused) Stage.Current.Input.SetFocus(null); } }

    public int MaxLength { get; set; } = 60;
    public TextStyle Style { get; set; } = new() { Size = 22, Rich = false, Wrap = false, Align = TextAlign.Left };
    public string Placeholder { get; set; } = "";
    public SKColor PlaceholderColor { get; set; } = SKColors.Gray;

    public string Text
    {
        get => text;
        set => SetText(value, caretAt: value.Length);
    }

    public void Focus() { if (CanWrite) Stage.Current.Input.SetFocus(this); }
    bool CanWrite => !ReadOnly && Object.InteractableInTree;

    // --- the pointer -------------------------------------------------------------------------------------------

    public void PointerDown(PointerEvent e)
    {
        if (!CanWrite) return;
        Focus();
        var isDoubleClick = e.Clicks > 1;
        if (isDoubleClick || isMarkedWrong) SelectAll();
        else MoveCaret(IndexAt(e));
    }

    public void Drag(PointerEvent e)
    {
        if (focused && !isMarkedWrong) Select(anchor, IndexAt(e));
    }

    /// <summary>Selects everything, so that typing replaces it.</summary>
    public void SelectAll() => Select(0, text.Length);

    /// <summary>
    /// Marks the text as wrong, and selects it, so that typing replaces it. Until
    /// the text changes, a click selects all of it again, and doesn't place the caret.
    /// </summary>
    /// <param name="note">Shown until the text changes.</param>
    public void MarkWrong(Graphic? note = null)
    {
        isMarkedWrong = true;
        wrongNote = note;
        if (note is not null) note.Object.Active = true;
        Focus();
        SelectAll();
    }

    /// <summary>The index between two characters that is nearest to the pointer.</summary>
    int IndexAt(PointerEvent e)
    {
        var x = Object.FromScreen(e.Pixel).X - Object.Rect.Left + scroll;
        for (var i = 0; i < text.Length; i = NextIndex(i))
        {
            var middleOfCharacter = (OffsetAt(i) + OffsetAt(NextIndex(i))) / 2;
            if (x < middleOfCharacter) return i;
        }
        return text.Length;
    }

    // --- typing ------------------------------------------------------------------------------------------------

    public void Type(string typed)
    {
        typed = string.Concat(typed.Where(c => !char.IsControl(c)));
        if (text == "") typed = typed.TrimStart();      // a space may have been meant for a dialogue that ended just now
        composition = "";
        var (from, to) = Selection;
        var room = MaxLength - (text.Length - (to - from));     // the typed text replaces the selection
        if (typed.Length > room) typed = typed[..Math.Max(0, room)];
        var endsWithHalfPair = typed.Length > 0 && char.IsHighSurrogate(typed[^1]);      // half of an emoji, for example
        if (endsWithHalfPair) typed = typed[..^1];
        if (typed.Length == 0) return;
        SetText(text[..from] + typed + text[to..], caretAt: from + typed.Length);
    }

    public void Compose(string composition)
    {
        this.composition = composition;
        Repaint();
    }

    public bool IsComposing => composition.Length > 0;

    public void Press(InputEvent e)
    {
        if (IsComposing) return;
        var (from, to) = Selection;
        switch (e.Key)
        {
            case Key.Backspace or Key.Delete when HasSelection: Remove(from, to); break;
            case Key.Backspace when caretIndex > 0: Remove(PreviousIndex(caretIndex), caretIndex); break;
            case Key.Delete when caretIndex < text.Length: Remove(caretIndex, NextIndex(caretIndex)); break;
            // Without Shift, an arrow key moves the caret to that end of the selection.
            case Key.Left when HasSelection && !e.Shift: MoveCaret(from); break;
            case Key.Right when HasSelection && !e.Shift: MoveCaret(to); break;
            case Key.Left: GoTo(PreviousIndex(caretIndex)); break;
            case Key.Right: GoTo(NextIndex(caretIndex)); break;
            case Key.Home: GoTo(0); break;
            case Key.End: GoTo(text.Length); break;
            case Key.A when e.Control: SelectAll(); break;
            case Key.C or Key.X when e.Control && HasSelection:
                Stage.Current.Host.Clipboard = text[from..to];
                if (e.Key == Key.X) Remove(from, to);
                break;
            case Key.V when e.Control: Type(Stage.Current.Host.Clipboard); break;
            case Key.Enter: Submit(); break;
        }

        void GoTo(int place)
        {
            if (e.Shift) Select(anchor, place);     // extends the selection
            else MoveCaret(place);
        }
    }

    /// <summary>Submits the text, as Return does, for a button beside the field.</summary>
    public void Submit()
    {
        if (text.Trim() != "") Submitted?.Invoke();
        else if (SubmittedEmpty is not null) SubmittedEmpty();
        else (Object.Parent ?? Object).Pulse(1.02f);
    }

    bool HasSelection => anchor != caretIndex;
    (int From, int To) Selection => (Math.Min(anchor, caretIndex), Math.Max(anchor, caretIndex));

    void Select(int from, int to)
    {
        (anchor, caretIndex) = (from, to);
        Repaint();
    }

    /// <summary>Puts the caret at an index, with nothing selected.</summary>
    void MoveCaret(int index) => Select(index, index);

    int PreviousIndex(int i)
    {
        if (i <= 0) return 0;
        var isPair = i > 1 && char.IsLowSurrogate(text[i - 1]);
        return isPair ? i - 2 : i - 1;
    }

    int NextIndex(int i)
    {
        if (i >= text.Length) return text.Length;
        var isPair = i + 1 < text.Length && char.IsHighSurrogate(text[i]);
        return isPair ? i + 2 : i + 1;
    }

    void Remove(int from, int to) => SetText(text[..from] + text[to..], caretAt: from);

    /// <summary>Changes the text, which then isn't marked as wrong any more.</summary>
    void SetText(string changed, int caretAt)
    {
        if (wrongNote is not null) wrongNote.Object.Active = false;
        text = changed;
        isMarkedWrong = false;
        wrongNote = null;
        MoveCaret(caretAt);
        Changed?.Invoke(text);
    }

    public void FocusChanged(bool focused)
    {
        this.focused = focused;
        composition = "";
        if (focused) Repeat(first: 0.5f, every: 0.5f, Repaint);     // the caret blinks
        else StopTimers(Repaint);
        Repaint();
    }

    // --- looks -------------------------------------------------------------------------------------------------

    public SKRect Caret => Object.ScreenMatrix.MapRect(ScrollToCaret(Object.Rect));

    /// <summary>Scale at which the whole placeholder fits into the field, even if small texts are enlarged.</summary>
    public float PlaceholderScale => Math.Min(1, Object.Width / Math.Max(1, TextLayout.MeasureWidth(Placeholder, Style)));

    float OffsetAt(int index) => TextLayout.MeasureWidth(text[..index], Style);

    /// <summary>Scrolls no further than needed to show the caret, and returns the caret's rectangle.</summary>
    SKRect ScrollToCaret(SKRect rect)
    {
        var caretX = TextLayout.MeasureWidth(text[..caretIndex] + composition, Style);
        var textWidth = TextLayout.MeasureWidth(text.Insert(caretIndex, composition), Style);
        // Scrolled less, the caret would be beyond the right edge.
        var minScroll = Math.Max(0, caretX + CaretMargin - rect.Width);
        // Scrolled further, there would be empty space behind the text, or the caret would be beyond the left edge.
        var maxScroll = Math.Min(Math.Max(0, textWidth + CaretMargin - rect.Width), caretX);
        scroll = Math.Min(Math.Max(scroll, minScroll), maxScroll);

        var caretHeight = Style.Size * 1.24f;
        return SKRect.Create(rect.Left + caretX - scroll, rect.MidY - caretHeight / 2, width: 2, caretHeight);
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var caret = ScrollToCaret(rect);
        canvas.Save();
        canvas.ClipRect(rect);
        DrawMarks(canvas, rect, caret, alpha);
        canvas.Translate(-scroll, 0);
        var shown = text.Insert(caretIndex, composition);
        var layout = shown.Length > 0 ? LayOut(shown, Style) : LayOut(Placeholder, PlaceholderStyle);
        layout.Draw(canvas, rect, alpha: alpha);
        canvas.Restore();

        static TextLayout LayOut(string line, TextStyle style) => new(line, style, maxWidth: 100000);
    }

    /// <summary>Draws the selection, the line below unfinished text, and the caret.</summary>
    void DrawMarks(SKCanvas canvas, SKRect rect, SKRect caret, float alpha)
    {
        if (focused && HasSelection)
        {
            var (from, to) = Selection;
            Brush.Color = Style.Color.Fade(alpha * 0.3f);
            canvas.DrawRect(new(XOf(from), caret.Top, XOf(to), caret.Bottom), Brush);
        }
        Brush.Color = Style.Color.Fade(alpha);
        // A line below the unfinished text, which ends at the caret.
        if (composition.Length > 0) canvas.DrawRect(new(XOf(caretIndex), caret.Bottom, caret.Left, caret.Bottom + 1.5f), Brush);
        var isCaretVisible = focused && Clock.Now % 1 < 0.5;        // it blinks
        if (isCaretVisible) canvas.DrawRect(caret, Brush);

        float XOf(int index) => rect.Left + OffsetAt(index) - scroll;
    }

    TextStyle PlaceholderStyle => Style with { Color = PlaceholderColor, Size = Style.Size * PlaceholderScale };
}
