using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Shows an <see cref="Advice"/>, with a link that opens its place.</summary>
sealed class AdviceNote : Component
{
    Text words = null!;
    SceneObject linkRow = null!;
    Action? openPlace;
    Advice? shownAdvice;

    /// <param name="beforeOpening">Called before the link opens the place, to close what would cover it.</param>
    internal static AdviceNote Make(Action? beforeOpening = null, TextAlign align = TextAlign.TopLeft)
    {
        var note = new AdviceNote { words = Paragraph("", Small, Lamp, align) };
        var label = Label("^hint_go", Small, Accent, wrap: false);
        var sign = Icon("chevron-right", 16, Accent);
        label.Fit = Fit.Both;
        var button = new Button { ShowState = state => label.Color = sign.Color = state is ButtonState.Hovered or ButtonState.Pressed ? Ink : Accent };
        button.Clicked += () => { beforeOpening?.Invoke(); note.openPlace?.Invoke(); };
        var side = align == TextAlign.TopLeft ? 0 : 0.5f;
        var link = Row(4, label, sign).With(new Area()).With(button).Name("hint_go");
        link.Pivot = new(side, 0.5f);
        note.linkRow = Group("go", link.Anchor(side, 0.5f).At(0, 0, 0, 30)).At(0, 0, 0, 30);
        Column(0, note.words, note.linkRow).With(note);
        return note;
    }

    /// <param name="isAsked">True if the player has asked for the advice; false if it shows because the pointer
    /// passes. Then there is no link, and it counts as asked for only once the player has had time to read it.</param>
    internal void Show(Advice? advice, bool isAsked = true)
    {
        shownAdvice = advice;
        openPlace = isAsked ? advice?.OpenPlace : null;
        Refresh();
        StopRoutines();
        if (isAsked) advice?.OnAsked();
        else if (advice is not null) Run(AskOnceRead(advice));
    }

    /// <summary>Stops when the pointer leaves, because the note is hidden then.</summary>
    static Routine AskOnceRead(Advice advice)
    {
        yield return I18N.ReadingTime(advice.ToString());
        advice.OnAsked();
    }

    protected override void Created() => Repeat(1, 1, Refresh);

    /// <summary>Keeps the words true while they are shown. Advice that was followed keeps its last words.</summary>
    void Refresh()
    {
        linkRow.Active = openPlace is not null && shownAdvice is { IsInFrontWindow: false };
        if (shownAdvice is { IsDone: false }) words.SetText(shownAdvice.ToString);
    }
}
