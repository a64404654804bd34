namespace Game;

/// <summary>Drawing orders of what stands above the windows for a while, from the lowest to the highest. Calls and more cover dock and bar.</summary>
static class Above
{
    public const int Log = 5, Remark = 6, Goals = 6, Download = 6, Enlarged = 6, Offer = 7, Carried = 8, Evidence = 9, Boards = 9, Attack = 9, Stage = 9, Call = 10, Conversation = 11, Lesson = 12, Result = 12,
        Question = 30, Bars = 40, Clock = 41, Hint = 60;
}
