using static Game.Theme;

namespace Game;

/// <summary>Highlights a phrase of the text beside it for a moment.</summary>
sealed class TextHighLight : Component
{
    const float ShownSeconds = 0.8f;

    /// <param name="phrase">As a key or as text.</param>
    public void Init(string textKey, string phrase)
    {
        var text = Object.Get<Text>()!;
        text.SetText(textKey);
        Stage.Current.Arrange();
        foreach (var place in FindPhrase(text, I18N.Say(phrase)))
            Object.Add(MakeBar(place, Lamp.WithAlpha(90)).Object.With(new DestroySoon()));
    }

    sealed class DestroySoon : Component
    {
        protected override void Started() => Delay(ShownSeconds, Object.Destroy);
    }

    /// <summary>The rectangles that the phrase covers, one for each line; none if the text doesn't contain it.</summary>
    internal static SKRect[] FindPhrase(Text text, string phrase)
    {
        var start = text.Layout.Plain.IndexOf(phrase, StringComparison.Ordinal);
        if (start < 0 || phrase == "") return [];
        return [.. text.Layout.RectsOf(start, phrase.Length, SKRect.Create(text.Object.Width, text.Object.Height))];
    }

    internal static Panel MakeBar(SKRect place, SKColor color) =>
        new Panel { Color = color, Radius = 5 }.FromTopLeft(place.Left - 3, place.Top, place.Width + 6, place.Height);
}

/// <summary>An older form of a clue in a text: a press highlights the phrase and offers to take the clue.</summary>
sealed class TextMoveHelper : Component
{
    const float FillTime = 0.3f;

    static readonly SKColor invisible = Danger.WithAlpha(0);

    public required string itemid { get; init; }

    /// <summary>True while the phrase can be pressed.</summary>
    public bool iscanclick { get; set; } = true;

    Text label => Object.Get<Text>()!;
    string phrase = "";

    /// <summary>The bars over the phrase, one for each line.</summary>
    SceneObject highlight = Group("img_highlight");

    public void Init(string textKey, string phraseKey)
    {
        label.SetText(textKey);
        phrase = I18N.Say(phraseKey);
        Stage.Current.Arrange();
        highlight.Destroy();
        highlight = Group("img_highlight", TextHighLight.FindPhrase(label, phrase).Select(MakeBar));
        Object.Add(highlight.Fill());

        // A bar can be pressed, but is invisible until that happens.
        SceneObject MakeBar(SKRect place) => TextHighLight.MakeBar(place, invisible).Object.OnClick(Click);
    }

    void Click()
    {
        if (!iscanclick) return;
        iscanclick = false;
        Run(MarkPhrase());
    }

    /// <summary>Marks the phrase in red, line by line, then offers to take the clue.</summary>
    Routine MarkPhrase()
    {
        var bars = highlight.Children;
        foreach (var bar in bars)
        {
            var fullWidth = bar.Width;
            bar.Get<Panel>()!.Color = Danger.WithAlpha(70);
            yield return Tween.Value(bar, 0, fullWidth, FillTime / bars.Count, width => bar.Width = width).With(Eases.Linear);
        }
        var start = label.Layout.Plain.IndexOf(phrase, StringComparison.Ordinal);
        label.Tints = [new(start, phrase.Length, new(0xFFFFA6A8))];
        var lastBar = highlight.Children[^1].ScreenRect;
        CluePanel.Offer(this, itemid, place: _ => PlaceBelow(lastBar), take: () => Clue.Give([itemid]), closed: CancelClick);

        static Vector2 PlaceBelow(SKRect bar) =>
            Stage.Current.ToWorld(new(bar.Left, bar.Bottom)) - new Vector2(0, CluePanel.Height + 6);
    }

    /// <summary>Removes the highlight, so that the phrase can be pressed again.</summary>
    void CancelClick()
    {
        iscanclick = true;
        label.Tints = [];
        foreach (var bar in highlight.Children) bar.Get<Panel>()!.Color = invisible;
    }

    const string SampleClue = "10022";

    [Template("Dialog/textHighLight")]
    static SceneObject Look()
    {
        // Both texts stay empty until Init is called. The first then shows its highlight at once, the second after a press.
        var highlighted = Paragraph("", Title);
        highlighted.Object.With(new TextHighLight());
        var pressable = Paragraph("", Title);
        pressable.Object.With(new TextMoveHelper { itemid = SampleClue });
        return Card(shadow: 24).At(0, 0, 760, 240).WithChildren(
            Column(28, highlighted, pressable).Fill(left: 40, top: 36, right: 40, bottom: 36));
    }

    [Sample(After = 0.7f)]
    static void Sample()
    {
        var page = Windows.Open("Dialog/textHighLight")!;
        var text = Tables.Questions["2000002"].info;
        var clue = Clue.Row(SampleClue)!.message;
        var pressedPhrase = page.GetBelow<TextMoveHelper>().Single();
        pressedPhrase.Init(text, clue);
        pressedPhrase.Click();
        page.GetBelow<TextHighLight>().Single().Init(text, clue);
    }
}
