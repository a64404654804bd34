namespace Game;

/// <summary>A small card with one character of a word to spell.</summary>
sealed class LetterItem : Component, IClick, IBeginDrag, IEnter, IExit
{
    const float FlightSeconds = 0.5f, TurnSeconds = 0.1f;
    static readonly SKColor brown = new(0xFFE2BE8A);

    readonly ReasoningSpellStep page;
    readonly Panel card = Paper.Sheet(Paper.Strip, shadow: 7, radius: 4);
    Func<Routine>? flightIntoBox;      // null unless the card is flying into a box
    Coroutine? flight;

    public string letter { get; }

    /// <summary>Where the card lies while it isn't in a box.</summary>
    public Vector2 Home { get; }

    /// <summary>True while the card is moving. It ignores clicks then, so that they reach what lies below.</summary>
    public bool IsFlying { get => !Object.TakesPointer; private set => Object.TakesPointer = !value; }

    internal LetterItem(string letter, Vector2 home, float size, ReasoningSpellStep page)
    {
        this.letter = letter;
        this.page = page;
        Home = home;
        var text = OneLine(letter, 46, Paper.Ink, TextAlign.Center, font: "serif");
        Object.With(card);
        this.Name("letter" + letter).At(home.X, home.Y, size, size).WithChildren(text.Fill());
    }

    public void Click(PointerEvent e) => page.Click(this);
    public void BeginDrag(PointerEvent e) => page.Click(this);
    public void PointerEnter() { if (page.CanPlace(this)) card.Shadow = 14; }
    public void PointerExit() => card.Shadow = 7;

    /// <summary>Flies into a box and turns over to its brown side.</summary>
    public void Move(Vector2 box, Action landed)
    {
        flightIntoBox = FlyIntoBox;     // starts again if the player leaves the board meanwhile
        flight = Run(FlyIntoBox());

        Routine FlyIntoBox()
        {
            yield return FlyTo(box);
            yield return Object.ScaleTo(0, 1, TurnSeconds);
            card.Color = brown;
            Paper.Play("pin");
            yield return Object.ScaleTo(1, 1, TurnSeconds);
            IsFlying = false;
            flightIntoBox = null;
            landed();
        }
    }

    /// <summary>Starts the flight into a box again if the player left the board during it.</summary>
    protected override void Enabled()
    {
        if (flightIntoBox is not null) flight = Run(flightIntoBox());
    }

    /// <summary>Flies home, also from the middle of a flight into a box.</summary>
    public void ResetPosition()
    {
        flight?.Stop();
        flightIntoBox = null;
        Object.KillTweens();
        card.Color = Paper.Strip;
        FlyTo(Home).Then(() => IsFlying = false);
    }

    Tween FlyTo(Vector2 place)
    {
        IsFlying = true;
        Object.ToFront();
        Object.Scale = new(1);
        card.Shadow = 7;
        return Object.MoveTo(place.X, place.Y, FlightSeconds).With(Eases.InOutQuad);
    }

    /// <summary>Marks the card red or normal.</summary>
    public void ShowRed(bool red) => Paper.ShowRed(card, red);
}
