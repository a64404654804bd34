namespace Data;

/// <summary>A live show: who wishes for what, what is said on stage and behind it, and what the audience writes.</summary>
/// <param name="Scenes">By name: what is said on stage while nobody can do anything but listen.</param>
/// <param name="Comments">By name of the mood: what crosses the picture.</param>
public sealed record Show(Wish[] Wishes, Dictionary<string, ShowScene> Scenes, Dictionary<string, ShowComment[]> Comments, ShowChat Chat)
{
    public Wish Wish(int id) => Array.Find(Wishes, wish => wish.Id == id) ?? throw new InvalidDataException($"nobody has wish {id}");
}

/// <param name="Person">Who wishes; the clues are filed there.</param>
/// <param name="Clue">The first one, in what is said in the chat: it tells where to look, and its clock starts with it.</param>
/// <param name="Answers">Clues whose text is an answer; the first is the right one.</param>
/// <param name="Why">What the fan says before the question.</param>
/// <param name="Question">Without its question mark.</param>
/// <param name="Reading">How an answer is read out on stage.</param>
/// <param name="Clip">Of the first answer when it is read; the others follow.</param>
/// <param name="Talk">What is said about it in the chat.</param>
/// <param name="Fan">What whoever wishes writes beside the stage.</param>
public sealed record Wish(int Id, string Person, string Clue, string[] Answers, string Why, string Question, string Reading, int Clip, ChatLine[] Talk, FanTalk Fan)
{
    public string RightAnswer => Answers[0];
}

/// <param name="Seconds">How long the clock runs.</param>
/// <param name="First">Before the wish itself.</param>
/// <param name="Last">After it.</param>
/// <param name="Urges">While the clock runs.</param>
/// <param name="Wrong">To a wrong answer, or none.</param>
public sealed record FanTalk(int Seconds, string[] First, string Last, FanUrge[] Urges, string Right, string Wrong);

/// <param name="Left">Seconds left on the clock.</param>
public sealed record FanUrge(int Left, string Text);

public sealed record ShowScene(ShowLine[] Lines);

/// <param name="ByHost">Else the caller says it.</param>
/// <param name="Comments">The audience's mood from here on; "" for no change.</param>
/// <param name="Clip">Of its voice, or -1.</param>
public sealed record ShowLine(string Text, bool ByHost, string Comments, int Clip);

/// <param name="IsBurst">Everybody writes it at once.</param>
public sealed record ShowComment(string Text, bool IsBurst);

/// <summary>What the host and the player write to each other behind the stage.</summary>
/// <param name="Hello">Before the show.</param>
/// <param name="Rules">Before the first wish.</param>
/// <param name="Right">After the first and the second right answer.</param>
/// <param name="Wrong">After the answer that ends the show.</param>
/// <param name="Near">To what only says where to look, or to a part of an answer.</param>
/// <param name="Elsewhere">To a text that answers nothing.</param>
/// <param name="Third">After the third wish.</param>
/// <param name="Over">After the show.</param>
public sealed record ShowChat(ChatLine[] Hello, ChatLine[] Rules, string[] Right, string Wrong, string Near, string[] Elsewhere, ChatLine[] Third, ChatLine[] Over);

/// <param name="IsMine">The player says it.</param>
/// <param name="Clue">The clue that is marked in it, or "".</param>
public sealed record ChatLine(string Text, bool IsMine, string Clue);
