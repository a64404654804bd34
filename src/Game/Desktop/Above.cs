namespace Game;

/// <summary>Drawing orders of what stands above the windows for a while.</summary>
static class Above
{
    public const int Goals = 6, Offer = 7, Carried = 8, Evidence = 9, Boards = 9, Lesson = 12;
}
