namespace Game;

/// <summary>
/// Runs a conversation from a table line by line: waits for clicks and offers replies.
/// Each kind of conversation defines how a line is shown and what happens at the end.
/// </summary>
/// <param name="margin">Space beside the replies.</param>
/// <param name="footHeight">Space below the replies.</param>
/// <param name="gap">Space above the replies.</param>
abstract class Dialogue(float margin, float footHeight, float gap) : Component
{
    // What follows a line; with any other value the conversation ends.
    const int Choices = 0, Continues = 1, SingleReply = 3;

    /// <summary>The value of <see cref="Line.End"/> for a conversation that ends well.</summary>
    const int GoodEnd = 0;

    /// <summary>The columns that all tables of conversations share.</summary>
    /// <param name="Reply">Text of the line when it is offered as a reply.</param>
    protected readonly record struct Line(int Follows, string Next, int End, string Reply);

    protected SceneObject content = null!, continueHint = null!;
    protected SelectGroup selectCanvas = null!;
    protected List<string> said = [];
    bool isWaiting;
    string chosenReply = "";        // id of the line that the player has chosen last

    protected abstract Line Read(string id);
    protected abstract Routine Say(string id);
    protected abstract Routine End(int how);

    /// <summary>Seconds until the same speaker continues, and until a hint says that a click continues.</summary>
    protected abstract (float Next, float Hint) Delays { get; }

    /// <summary>Called when the player has given this answer.</summary>
    protected virtual void OnAnswered(string id) { }

    /// <summary>Reserves space for the replies below the lines.</summary>
    protected abstract void ReserveSpace(float height);
    protected abstract void ScrollToEnd();

    /// <summary>Says one line after the other, from this one to the end. Each line tells which can follow.</summary>
    /// <param name="id">Id of the first line.</param>
    protected Routine Converse(string id)
    {
        var isReply = false;        // true if the player says this line
        // A line that was already said ends the conversation, so a loop in the table can't run forever.
        while (!said.Contains(id))
        {
            var line = Read(id);
            said.Add(id);
            yield return Say(id);
            if (isReply) OnAnswered(id);

            var nextIds = line.Next.Ids();
            isReply = line.Follows is Choices or SingleReply;
            switch (line.Follows)
            {
                case Choices:
                    yield return WaitForClick();
                    yield return LetPlayerChoose(nextIds);
                    id = chosenReply;
                    break;
                case Continues:
                    yield return WaitOrClick(Delays.Next);
                    id = nextIds[0];
                    break;
                case SingleReply:
                    yield return WaitForClick(answer: nextIds[0]);
                    id = nextIds[0];
                    break;
                default:
                    yield return End(line.End);
                    yield break;
            }
        }
        yield return End(GoodEnd);
    }

    /// <summary>Offers replies, and waits until the player has chosen one, which is then <see cref="chosenReply"/>.</summary>
    /// <param name="ids">Ids of the player's possible lines.</param>
    Routine LetPlayerChoose(string[] ids)
    {
        string? chosenId = null;
        string[] texts = [.. ids.Select(id => Read(id).Reply)];
        OfferReplies(texts, picked: number => chosenId = ids[number]);
        yield return Until(() => chosenId is not null);
        ReserveSpace(height: 0);        // the replies are gone
        ScrollToEnd();
        chosenReply = chosenId!;
    }

    /// <summary>Waits until the player clicks, and shows a hint after a while.</summary>
    /// <param name="answer">The player's next line, if there is only one. Chats show it as a draft.</param>
    protected virtual Routine WaitForClick(string? answer = null)
    {
        isWaiting = true;
        var hint = Delay(Delays.Hint, () => continueHint.Active = true);
        yield return Until(() => !isWaiting);
        hint.Cancel();
        continueHint.Active = false;
    }

    /// <summary>Waits some seconds, or until the player clicks.</summary>
    protected Routine WaitOrClick(float seconds)
    {
        isWaiting = true;
        var end = Clock.Now + seconds;
        yield return Until(() => !isWaiting || Clock.Now > end);
        isWaiting = false;
    }

    /// <summary>Handles a click: continues the conversation, or gives the only reply.</summary>
    public virtual void GoOn()
    {
        if (!selectCanvas.TryHandleClick()) isWaiting = false;
    }

    /// <summary>
    /// Shows the replies below the lines, which move up. The foot of the window stays
    /// free, because the player clicks there for the next line and should hit no reply.
    /// </summary>
    void OfferReplies(string[] replies, Action<int> picked)
    {
        selectCanvas.Object.Width = Object.Width - 2 * margin;
        selectCanvas.SetSelect(replies, picked);
        var height = selectCanvas.Object.Height;
        selectCanvas.Object.Y = footHeight + height;        // position of the upper edge, from the bottom
        ReserveSpace(height + gap);
        ScrollToEnd();
    }
}
