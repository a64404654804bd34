namespace Game;

/// <summary>The mark behind a clue phrase: a stroke for each line of the phrase. A press offers the clue.</summary>
public sealed class MultiplyTextRedImage : Component, IClueMark, IEnter, IExit, IPointerDown, IBeginDrag
{
    const float FadeTime = 0.12f;

    /// <summary>Seconds for which a phrase that was just taken looks taken, until its note is in the evidence box.</summary>
    const float FilingTime = 1;

    // Each change of these refreshes the colours.
    bool IsHovered { get; set { field = value; RefreshColours(); } }
    bool IsOffered { get; set { field = value; RefreshColours(); } }
    bool IsBeingFiled { get; set { field = value; RefreshColours(); } }
    bool IsAlwaysHighlighted { get; set { field = value; RefreshColours(); } }

    CluePanel? offer;

    /// <summary>The text that contains the phrase.</summary>
    public required MultiplyText Text { get; init; }
    public MultiplyText multiplyText => Text;
    internal SceneObject Paragraph => Text.Object;

    public required string Phrase { get; init; }
    public string content => Phrase;

    /// <summary>Id of the clue that the phrase gives.</summary>
    public required string ClueId { get; init; }
    public string itemid => ClueId;

    /// <summary>Index of the phrase in its text.</summary>
    public required int Start { get; init; }

    // --- state -------------------------------------------------------------------------------------------------

    /// <summary>Ids of all clues that the phrase gives: usually one.</summary>
    string[] Clues => Text.JointClues.Length > 0 ? Text.JointClues : [ClueId];

    /// <summary>False while clues can't be taken from this text, such as during a chat.</summary>
    internal bool AllowsTaking => Text.AllowsTaking;

    bool IsOwned => IsBeingFiled || Clues.All(Clue.IsOwned) || Clue.IsDownloading(ClueId);
    bool IsClue => Clue.Row(ClueId) is not null && !Clue.IsObsolete(ClueId);
    bool CanBeTaken => AllowsTaking && gameManager.CanTakeClues && IsClue;

    public bool IsUntaken => !IsOwned && IsClue;
    public bool IsTaken => IsOwned && IsClue;
    bool IsHighlighted => IsAlwaysHighlighted || Clues.Any(Clue.IsHighlighted);

    /// <summary>Highlights the phrase until it is taken.</summary>
    public void Highlight() => IsAlwaysHighlighted = true;

    protected override void Enabled()
    {
        playerdata.seen.UnionWith(Clues);
        RefreshColours();
    }

    public void PointerEnter() => IsHovered = true;
    public void PointerExit() => IsHovered = false;

    // --- taking ------------------------------------------------------------------------------------------------

    /// <summary>Offers the clue beside the phrase. If the player has the clue already, the offer only says so.</summary>
    public void PointerDown(PointerEvent e)
    {
        if (!CanBeTaken) return;
        IsOffered = true;
        var firstMissingClue = Clues.FirstOrDefault(id => !Clue.IsOwned(id));      // null if the player has all of them
        offer = CluePanel.Offer(this, firstMissingClue ?? ClueId,
            place: size => OfferPlace(e, size),
            take: () => Take(flies: true),
            closed: () => IsOffered = false);
    }

    /// <summary>
    /// Returns the place for the lower left corner of the offer: directly above the pressed line, where
    /// it covers only what has just been read; or directly below the line if there is no room above.
    /// </summary>
    static Vector2 OfferPlace(PointerEvent press, Vector2 size)
    {
        const float leftOfPointer = 44, gap = 6;
        var line = press.PressTarget!.ScreenRect;
        // Converted from pixels to units from the middle of the screen, upwards.
        var lineTop = Stage.Current.ToWorld(new Vector2(line.Left, line.Top)).Y;
        var lineBottom = Stage.Current.ToWorld(new Vector2(line.Left, line.Bottom)).Y;
        var above = lineTop + gap;
        var below = lineBottom - gap - size.Y;
        var highestTop = Stage.Current.Root.Height / 2 - CluePanel.ScreenMargin;
        var fitsAbove = above + size.Y <= highestTop;
        return new(press.World.X - leftOfPointer, fitsAbove ? above : below);
    }

    /// <summary>Lets the player carry the offered clue to the evidence box.</summary>
    public void BeginDrag(PointerEvent e)
    {
        if (offer is not { Alive: true } || IsOwned)
        {
            e.Bubbles = true;       // scrolls the page
            return;
        }
        offer.Close();
        MovingClue.Carry(MovingClue.MakeSlip(Phrase), () => Take(flies: false));
    }

    /// <summary>Gives the player the clue, and shows at once that the phrase is taken.</summary>
    /// <param name="flies">True if the clue flies to the evidence box; false if the player has carried it there.</param>
    void Take(bool flies)
    {
        if (flies && !Clue.NeedsDownload(ClueId)) MovingClue.Fly(MovingClue.MakeSlip(Phrase), Middle);
        IsBeingFiled = true;
        Delay(FilingTime, () => IsBeingFiled = false);
        Clue.Give(Clues, Text.RaisesBox);
    }

    // --- strokes -----------------------------------------------------------------------------------------------

    /// <summary>Colours of the words of a taken phrase.</summary>
    static readonly SKColor redOnDark = new(0xFFFFA6A8), redOnLight = new(0xFFB3232B);

    /// <summary>Colours of the ground and the underline.</summary>
    static readonly SKColor red = Theme.Danger, yellow = Theme.Lamp, grey = new(0xFF96A2B9);

    readonly List<MarkStroke> strokes = [];

    /// <summary>Colour of the phrase; null leaves it as it is.</summary>
    internal SKColor? Ink { get; private set; }

    /// <summary>The mark of the phrase's first line, or the whole mark while it has no lines yet.</summary>
    internal SceneObject FirstLine => strokes.Count > 0 ? strokes[0].Object : Object;

    Vector2 Middle
    {
        get
        {
            var line = strokes[0].Object.ScreenRect;
            return Stage.Current.ToWorld(new Vector2(line.MidX, line.MidY));
        }
    }

    /// <summary>Lays a stroke over each line of the phrase.</summary>
    /// <param name="lines">Measured from the upper left corner of the text.</param>
    internal void PlaceStrokes(List<SKRect> lines)
    {
        while (strokes.Count < lines.Count) AddStroke();
        // In a wider text the phrase may have fewer lines than before.
        foreach (var (i, stroke) in strokes.Index()) stroke.Object.Active = i < lines.Count;
        foreach (var (line, stroke) in lines.Zip(strokes))
        {
            var widthWithMargins = line.Width + 2 * MarkStroke.Margin;
            stroke.At(line.Left - MarkStroke.Margin, -line.Top, widthWithMargins, line.Height);     // y counts upwards
        }
    }

    void AddStroke()
    {
        var stroke = new MarkStroke();
        strokes.Add(stroke);
        Object.Add(stroke.Pin(0, 1));
        RefreshColours();
    }

    /// <summary>
    /// Gives the phrase and its strokes the colours that fit its state. They fade
    /// in, except when a press has just offered the clue: a press is answered at once.
    /// </summary>
    internal void RefreshColours()
    {
        if (!Object.ActiveInTree) return;
        var (ground, line, ink) = CurrentColours();
        var fadeTime = IsOffered ? 0 : FadeTime;
        foreach (var stroke in strokes) stroke.ChangeColours(ground, line, fadeTime);
        if (ink != Ink) ColourPhrase(ink);
    }

    void ColourPhrase(SKColor? ink)
    {
        Ink = ink;
        Text.ApplyTints();      // the text draws the phrase, and reads its colour here
    }

    /// <summary>The colours of the phrase, its underline and its ground, by what the player has done with it.</summary>
    (SKColor Ground, SKColor Line, SKColor? Ink) CurrentColours()
    {
        if (IsOwned) return TakenColours;
        if (IsOffered) return OfferedColours;
        if (IsLit) return LitColours;
        return IsUnderlined ? (grey.WithAlpha(30), grey, null) : (Theme.Clear, Theme.Clear, null);
    }

    // Settings of the player underline clues, or light them up under the pointer.
    bool IsLitByPointer => IsHovered && CanBeTaken && gameManager.LightsUpClues;
    bool IsLit => IsClue && (IsHighlighted || IsLitByPointer);
    bool IsUnderlined => IsClue && AllowsTaking && gameManager.UnderlinesClues;

    (SKColor, SKColor, SKColor?) TakenColours => Text.IsOnDark
        ? (red.WithAlpha(52), red, redOnDark)
        : (red.WithAlpha(40), red, redOnLight);

    (SKColor, SKColor, SKColor?) OfferedColours => Text.IsOnDark
        ? (yellow.WithAlpha(70), yellow, yellow)
        : (yellow.WithAlpha(190), yellow, null);

    (SKColor, SKColor, SKColor?) LitColours
    {
        get
        {
            // Red stands out from the grey lines of all other clues.
            var line = gameManager.UnderlinesClues ? red : yellow.WithAlpha(0);
            return Text.IsOnDark ? (yellow.WithAlpha(46), line, yellow) : (yellow.WithAlpha(150), line, null);
        }
    }
}

/// <summary>One line of a mark: a soft ground, underlined.</summary>
sealed class MarkStroke : Graphic
{
    public const float Margin = 4;
    const float CornerRadius = 5, LineHeight = 2;

    SKColor line;
    Tween? colourTween;

    public MarkStroke()
    {
        TakesPointer = true;
        Color = Theme.Clear;
    }

    /// <summary>Fades to these colours.</summary>
    public void ChangeColours(SKColor newGround, SKColor newLine, float time)
    {
        if (Color == newGround && line == newLine) return;
        colourTween?.Kill();
        var oldGround = Color;
        var oldLine = line;
        colourTween = Tween.Run(Object, time, t =>
        {
            Color = oldGround.Mix(newGround, t);
            line = oldLine.Mix(newLine, t);
            Repaint();
        });
    }

    /// <summary>Draws the ground and the line below the words.</summary>
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (Color.Alpha > 0)
        {
            Brush.Color = Color.Fade(alpha);
            canvas.DrawRoundRect(rect, CornerRadius, CornerRadius, Brush);
        }
        if (line.Alpha > 0)
        {
            Brush.Color = line.Fade(alpha);
            canvas.DrawRect(rect.Left + Margin, rect.Bottom - LineHeight, rect.Width - 2 * Margin, LineHeight, Brush);
        }
    }
}
