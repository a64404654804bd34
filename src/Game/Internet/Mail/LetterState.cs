namespace Game;

/// <summary>
/// The numbers that a save keeps for the letters of a mailbox. Much depends on <see cref="Read"/>: a locked letter
/// counts as read once it is unlocked, the story's condition "opened 1500012" is true from then on, and a case that is
/// handed in still offers its unread letters. Calls that the player hasn't read are kept apart, in PlayerData.unread.
/// </summary>
static class LetterState
{
    public const int Unread = 0, Read = 1;

    /// <summary>The letter was in the mailbox from the start.</summary>
    public const int Old = 2;
}
