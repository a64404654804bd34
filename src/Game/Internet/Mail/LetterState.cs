namespace Game;

/// <summary>The numbers that a save keeps for the letters of a mailbox.</summary>
static class LetterState
{
    public const int Unread = 0, Read = 1;

    /// <summary>The letter was in the mailbox from the start.</summary>
    public const int Old = 2;
}
