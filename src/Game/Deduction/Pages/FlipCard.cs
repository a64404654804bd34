namespace Game;

/// <summary>A two-sided card. A click turns it over; where the order of the cards matters, it can also be dragged.</summary>
sealed class FlipCard : DragPiece, IClick
{
    readonly ReasoningStep page;
    readonly SceneObject front, back;
    readonly Action<FlipCard>? dropped;
    bool isFlashing;

    /// <summary>Index of the place where the card lies.</summary>
    public int Slot { get; set; }

    /// <summary>Index of the place where the card belongs; null if the order doesn't matter.</summary>
    public int? CorrectSlot { get; init; }

    public bool IsFaceUp { get; private set; } = true;

    /// <summary>True if the front has to be up, false for the back; null if the side doesn't matter.</summary>
    public bool? ShouldFaceUp { get; init; }

    public bool IsRight => IsInPlace && IsCorrectSideUp;
    bool IsInPlace => CorrectSlot is null || CorrectSlot == Slot;
    bool IsCorrectSideUp => ShouldFaceUp is null || ShouldFaceUp == IsFaceUp;

    protected override bool AcceptsPointer => page.AcceptsInput && !isFlashing;
    protected override bool CanMove => dropped is not null;

    /// <param name="number">Index of the place where the card lies first.</param>
    /// <param name="front">The side that is up first.</param>
    /// <param name="dropped">Called when the card is dropped; null if it can't be dragged.</param>
    internal FlipCard(
        ReasoningStep page, int number, Vector2 size, SceneObject front, SceneObject back, Action<FlipCard>? dropped = null)
    {
        this.page = page;
        this.front = front;
        this.back = back.Hide();
        this.dropped = dropped;
        Slot = number;
        Surface = Paper.Sheet(Paper.Strip, shadow: 8, radius: 4);
        Object.With(Surface);
        this.Name("card").At(0, 0, size.X, size.Y).WithChildren(back, front);
    }

    /// <summary>Puts the card at its first place.</summary>
    internal void PutAt(Vector2 place)
    {
        Home = place;
        Object.Position = place;
    }

    protected override void OnDropped() => dropped?.Invoke(this);

    public void Click(PointerEvent e)
    {
        if (!AcceptsPointer) return;
        IsFaceUp = !IsFaceUp;
        Paper.Play("paper");
        Object.ScaleTo(0, 1, 0.1f).Then(() =>
        {
            front.Active = IsFaceUp;
            back.Active = !IsFaceUp;
            Object.ScaleTo(1, 1, 0.1f);
        });
    }

    /// <summary>Restarts the red flash if the player left the board during it.</summary>
    protected override void Enabled()
    {
        if (isFlashing) Run(Flash());
    }

    /// <summary>Flashes the card red because its place or side is wrong. Ignored while it is already flashing.</summary>
    public void SetRed()
    {
        if (isFlashing) return;
        isFlashing = true;
        Run(Flash());
    }

    Routine Flash()
    {
        yield return Paper.Flash(Surface);
        isFlashing = false;
    }
}
