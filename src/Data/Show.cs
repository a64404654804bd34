namespace Data;

/// <summary>
/// A live show: the wishes of its fans, the lines on stage, the chat behind it, and the comments of the audience.
/// </summary>
/// <param name="Scenes">Lines on stage that the player only listens to, by name of the scene.</param>
/// <param name="Comments">Comments that move across the picture, by name of the mood.</param>
public sealed record Show(
    Wish[] Wishes, Dictionary<string, ShowScene> Scenes, Dictionary<string, ViewerComment[]> Comments, ShowChat Chat)
{
    public Wish Wish(int id) =>
        Array.Find(Wishes, wish => wish.Id == id) ?? throw new InvalidDataException($"there is no wish {id}");
}

/// <param name="Person">The fan; the clues are filed under this person.</param>
/// <param name="Clue">The first clue, marked in the chat. It says where to look, and taking it starts the clock.</param>
/// <param name="Answers">Clues whose phrases are answers; the first is the right one.</param>
/// <param name="Why">What the fan says before the question.</param>
/// <param name="Question">The question, without a question mark.</param>
/// <param name="Reading">How the host reads out an answer.</param>
/// <param name="Clip">Voice clip for reading the first answer; those of the others follow.</param>
/// <param name="Talk">Lines about the wish in the chat.</param>
/// <param name="Fan">Messages of the fan beside the stage.</param>
public sealed record Wish(
    int Id, string Person, string Clue, string[] Answers, string Why,
    string Question, string Reading, int Clip, ChatLine[] Talk, FanTalk Fan)
{
    public string RightAnswer => Answers[0];
}

/// <param name="Seconds">Time for the answer.</param>
/// <param name="First">Messages before the wish.</param>
/// <param name="Last">Message after the wish.</param>
/// <param name="Urges">Messages while the clock runs.</param>
/// <param name="Wrong">Reaction to a wrong answer, or to none.</param>
public sealed record FanTalk(int Seconds, string[] First, string Last, FanUrge[] Urges, string Right, string Wrong);

/// <param name="SecondsLeft">Seconds that are left on the clock.</param>
public sealed record FanUrge(int SecondsLeft, string Text);

public sealed record ShowScene(ShowLine[] Lines);

/// <param name="ByHost">True if the host says it, false if the caller does.</param>
/// <param name="Comments">Mood of the audience from this line on; "" for no change.</param>
/// <param name="Clip">Voice clip, or -1.</param>
public sealed record ShowLine(string Text, bool ByHost, string Comments, int Clip);

/// <param name="IsBurst">True if many people write it at once.</param>
public sealed record ViewerComment(string Text, bool IsBurst);

/// <summary>The chat between the host and the player behind the stage.</summary>
/// <param name="Hello">Lines before the show.</param>
/// <param name="Rules">Lines before the first wish.</param>
/// <param name="Right">Reactions to the first and the second right answer.</param>
/// <param name="Wrong">Reaction to the answer that ends the show.</param>
/// <param name="Near">Reply to a clue that only says where to look, or to a part of an answer.</param>
/// <param name="Elsewhere">Replies to a text that isn't an answer.</param>
/// <param name="Third">Lines after the third wish.</param>
/// <param name="Over">Lines after the show.</param>
public sealed record ShowChat(
    ChatLine[] Hello, ChatLine[] Rules, string[] Right, string Wrong,
    string Near, string[] Elsewhere, ChatLine[] Third, ChatLine[] Over);

/// <param name="IsMine">True if the player writes it.</param>
/// <param name="Clue">The clue that is marked in the text, or "".</param>
public sealed record ChatLine(string Text, bool IsMine, string Clue);
