using static Game.Theme;

namespace Game;

/// <summary>Shows an <see cref="Advice"/>, with a link that opens its place.</summary>
sealed class AdviceNote : Component
{
    const float LinkHeight = 30;

    readonly Text words;
    readonly SceneObject linkRow;
    readonly Action? beforeOpening;
    Action? openPlace;
    Advice? shownAdvice;

    /// <param name="beforeOpening">Called before the link opens the place, to close what would cover it.</param>
    internal AdviceNote(Action? beforeOpening = null, TextAlign align = TextAlign.TopLeft)
    {
        this.beforeOpening = beforeOpening;
        words = Paragraph("", Small, Lamp, align);
        // The link is at the left edge of its row (0) or in the middle (0.5), like the words above it.
        var linkX = align == TextAlign.TopLeft ? 0 : 0.5f;
        linkRow = Group("go", MakeLink().Pin(linkX, 0.5f).At(0, 0, 0, LinkHeight));
        Column(0, words, linkRow.At(0, 0, 0, LinkHeight)).With(this);
    }

    /// <summary>Makes the link that opens the place of the advice.</summary>
    SceneObject MakeLink()
    {
        var label = OneLine("^hint_go", Small, Accent);
        label.Fit = Fit.Both;
        var sign = Icon("chevron-right", 16, Accent);
        var button = new Button();
        button.ShowLit(isLit => label.Color = sign.Color = isLit ? Ink : Accent);
        button.Clicked += OpenPlace;
        return Row(4, label, sign).With(new Area()).With(button).Name("hint_go");
    }

    void OpenPlace()
    {
        beforeOpening?.Invoke();
        openPlace?.Invoke();
    }

    /// <summary>Shows this advice; null for none.</summary>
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

    /// <summary>
    /// Counts the advice as asked for once the player has had time to read it. If the
    /// pointer leaves before that, the note is hidden, and this routine stops with it.
    /// </summary>
    static Routine AskOnceRead(Advice advice)
    {
        yield return I18N.ReadingTime(advice.ToString());
        advice.OnAsked();
    }

    protected override void Created() => Repeat(first: 1, every: 1, Refresh);

    /// <summary>Keeps the words true while they are shown. Advice that was followed keeps its last words.</summary>
    void Refresh()
    {
        linkRow.Active = openPlace is not null && shownAdvice is { IsInFrontWindow: false };
        if (shownAdvice is { IsDone: false }) words.SetText(shownAdvice.ToString);
    }
}
