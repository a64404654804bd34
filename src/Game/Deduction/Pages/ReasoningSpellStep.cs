namespace Game;

/// <summary>
/// The page "spell": the player puts cards with one character each into boxes, from left to right.
/// The word is checked when the last card has landed. The cards can only be taken out all together.
/// </summary>
sealed class ReasoningSpellStep : ReasoningStep, IKey
{
    const float Gap = 10, SectionGap = 26;

    readonly LetterItem[] cards;
    readonly SceneObject[] boxes;
    readonly Text solvedWord = OneLine("", 72, Paper.Ink, TextAlign.Center, font: "serif");
    readonly Button resetButton;

    /// <summary>The card in each box, or on its way there; null for a free box.</summary>
    readonly LetterItem?[] cardsInBoxes;

    string LaidWord => string.Concat(cardsInBoxes.Select(card => card?.letter));

    public override bool HasButton => false;
    public override bool IsReady => false;      // there is no button to enable
    public override bool IsRight => LaidWord == Content.Word;
    protected override bool ClearsMistakes => false;

    /// <summary>Says that only the order is wrong, if that is so.</summary>
    public override string Progress => LaidWord.Order().SequenceEqual(Content.Word.Order()) ? I18N.Say("^board_letters") : "";

    protected override string Hint => "^board_full";

    /// <summary>Lays out the boxes in a row, and below them the cards with as many in a row.</summary>
    internal ReasoningSpellStep(BoardPage content, ReasoningMiddle sheet) : base(content, sheet)
    {
        var count = content.Word.Length;
        var boxSize = MathF.Min(84, (Breadth - (count - 1) * Gap) / count);
        var cardSize = boxSize - 8;
        // After the full rows comes one with the remaining cards, or none. It always has room for the reset button.
        var fullRows = content.Letters.Length / count;
        var rows = fullRows + 1;
        var height = boxSize + SectionGap + rows * (boxSize + Gap);
        var boxPlaces = Grid.InField(height, top: 0, count, columns: count, new(boxSize), Gap);
        var cardsTop = boxSize + SectionGap;
        var cardHomes = Grid.InField(height, cardsTop, content.Letters.Length, columns: count, new(boxSize), Gap);
        cardsInBoxes = new LetterItem?[count];
        boxes = [.. Enumerable.Range(0, count).Select(MakeBox)];
        cards = [.. content.Letters.Select((letter, i) => new LetterItem(letter.ToString(), cardHomes[i], cardSize, this))];
        resetButton = Button("^board_reset", ResetCards, brand: Paper.SheetPalette);

        var field = MakeField(height).WithChildren(boxes);
        field.WithChildren(cards.Select(card => MakeCardPlace(card.Home)));
        field.WithChildren(cards.Select(card => card.Object));        // in front of all their places
        field.WithChildren(
            solvedWord.At(0, height / 2 - boxSize / 2, Breadth, boxSize + 20),
            resetButton.FromBottomRight(0, Gap + boxSize / 2 - 24, 150, 48).Name("btn_reset"));
        LayOut(field);

        SceneObject MakeBox(int i)
        {
            var color = Paper.Edge.WithAlpha(70);
            var box = new Panel { Color = color, Border = Paper.Soft.WithAlpha(140), BorderWidth = 2, Radius = 4 };
            return box.Name("box" + i).At(boxPlaces[i].X, boxPlaces[i].Y, boxSize, boxSize).Object;
        }

        SceneObject MakeCardPlace(Vector2 place) =>
            Block(Paper.Edge.WithAlpha(90), radius: 4).At(place.X, place.Y, cardSize, cardSize).Object;
    }

    // --- moving cards ------------------------------------------------------------------------------------------

    /// <summary>True if the card isn't in a box and one is free.</summary>
    public bool CanPlace(LetterItem card) => cardsInBoxes.Contains(null) && !cardsInBoxes.Contains(card);

    /// <summary>Sends a clicked or dragged card to the first free box.</summary>
    public void Click(LetterItem card)
    {
        if (!CanPlace(card))
        {
            PointToReset();
            return;
        }
        Paper.Play("unpin");
        var box = Array.IndexOf(cardsInBoxes, null);
        cardsInBoxes[box] = card;
        card.Move(boxes[box].Position, Landed);
    }

    /// <summary>Checks the word when the last card has landed.</summary>
    void Landed()
    {
        var isComplete = cardsInBoxes.All(card => card is { IsFlying: false });
        if (isComplete) sheet.Check();
    }

    /// <summary>Pulses the reset button: cards can't be taken back one by one.</summary>
    void PointToReset() => resetButton.Object.Pulse();

    bool IKey.Takes(Key key) => !IsSolved && key is (Key.Backspace or Key.Delete);
    void IKey.KeyDown(Key key) => PointToReset();

    /// <summary>Sends all cards home and clears the message about the last word.</summary>
    void ResetCards()
    {
        sheet.ClearMessage();
        foreach (var card in cardsInBoxes) card?.ResetPosition();
        Array.Clear(cardsInBoxes);
        Paper.Play("paper");
    }

    // --- answers -----------------------------------------------------------------------------------------------

    public override void ShowRed()
    {
        LetterItem[] laid = [.. cards.Where(cardsInBoxes.Contains)];
        ShowMistake(() => Paper.Flash(red => Array.ForEach(laid, card => card.ShowRed(red)), 0.25f, turns: 6));
    }

    /// <summary>Moves the cards together, then types the word in their place.</summary>
    public override Routine ShowRight()
    {
        resetButton.Object.Active = false;
        foreach (var card in cards)
        {
            if (cardsInBoxes.Contains(card)) card.Object.MoveXTo(0, 1).With(Eases.InOutQuad);
            else card.Object.FadeTo(0, 0.3f);
        }
        foreach (var box in boxes) box.FadeTo(0, 0.3f);
        yield return 1;
        foreach (var card in cardsInBoxes) card!.Object.Active = false;
        solvedWord.SetText(Content.Word);
        yield return solvedWord.Type(1);
        yield return 0.6f;
    }
}
