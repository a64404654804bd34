using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Says what can be done about something that is missing, and leads back there.</summary>
sealed class AdviceNote : Component
{
    Text words = null!;
    SceneObject go = null!;
    Action? way;
    Advice? told;

    /// <param name="leave">Whatever lies over that place makes way first.</param>
    internal static AdviceNote Make(Action? leave = null, TextAlign align = TextAlign.TopLeft)
    {
        var note = new AdviceNote { words = Paragraph("", Small, Lamp, align) };
        var (label, sign) = (Label("^hint_go", Small, Accent, wrap: false), Icon("chevron-right", 16, Accent));
        label.Fit = Fit.Both;
        var button = new Button { Look = state => label.Color = sign.Color = state is ButtonState.Over or ButtonState.Pressed ? Ink : Accent };
        button.Clicked += () => { leave?.Invoke(); note.way?.Invoke(); };
        var side = align == TextAlign.TopLeft ? 0 : 0.5f;
        var link = Row(4, label, sign).With(new Area()).With(button).Name("hint_go");
        link.Pivot = new(side, 0.5f);
        note.go = Group("go", link.Anchor(side, 0.5f).At(0, 0, 0, 30)).At(0, 0, 0, 30);
        Column(0, note.words, note.go).With(note);
        return note;
    }

    /// <param name="isAsked">One can go there; not if the pointer only passes.</param>
    /// <returns>False when there is nothing to say.</returns>
    internal bool Show(Advice? advice, bool isAsked = true)
    {
        (told, way) = (advice, isAsked ? advice?.Way : null);
        Look();
        if (isAsked) advice?.Ask();
        return told is not null;
    }

    protected override void Created() => Repeat(1, 1, Look);

    /// <summary>It stays true while it stands there: whoever has done it isn't asked to.</summary>
    void Look()
    {
        go.Active = way is not null && told is { IsHere: false };
        if (told is { IsDone: false }) words.Say(told.ToString);
    }
}
