namespace Game;

/// <summary>
/// Layers of everything that is drawn above the windows, from the
/// lowest to the highest. Calls and later ones also cover dock and bar.
/// </summary>
static class ZOrder
{
    public const int Log = 5;
    public const int Remark = 6, Goals = 6, Download = 6, Enlarged = 6;
    public const int Offer = 7, Carried = 8;
    public const int Evidence = 9, Boards = 9, Attack = 9, Stage = 9;
    public const int Call = 10, Conversation = 11;
    public const int Lesson = 12, Result = 12;
    public const int Question = 30, Bars = 40, Clock = 41, Hint = 60;
}
