using Data;
using Engine;

namespace Game;

/// <summary>
/// A talk that stands in a table, line by line. It waits for the player, who may read or listen in peace, and offers replies.
/// How a line is said, and what comes of the end, each kind of talk tells itself.
/// </summary>
/// <param name="margin">Free beside the replies; <paramref name="foot"/> below them, and <paramref name="apart"/> above.</param>
abstract class Dialogue(float margin, float foot, float apart) : Component
{
    // What follows a line; after all others the talk ends.
    const int Choices = 0, Continues = 1, SingleReply = 3;

    /// <summary>What the tables of all talks say of a line.</summary>
    /// <param name="Reply">Its words where it can be chosen.</param>
    protected readonly record struct Line(int Follows, string Next, int End, string Reply);

    protected SceneObject content = null!, mouse = null!;
    protected SelectGroup selectCanvas = null!;
    protected List<string> said = [];
    bool isWaiting;

    protected abstract Line Read(string id);
    protected abstract Routine Say(string id);
    protected abstract Routine End(int how);

    /// <summary>Seconds until somebody who goes on says the next line, and until the player is told that a click does.</summary>
    protected abstract (float Next, float Hint) Pause { get; }

    /// <summary>The player has given this answer.</summary>
    protected virtual void Answered(string id) { }

    /// <summary>What was said leaves so much free above the foot.</summary>
    protected abstract void MakeRoom(float height);
    protected abstract void ToEnd();

    protected Routine Tell(string id)
    {
        var answer = "";
        // A line that leads back to one that was said ends the talk.
        while (!said.Contains(id))
        {
            var line = Read(id);
            var next = line.Next.Ids();
            said.Add(id);
            yield return Say(id);
            if (id == answer) Answered(id);
            switch (line.Follows)
            {
                case Choices:
                    yield return Resume();
                    var chosen = -1;
                    OfferReplies([.. next.Select(reply => Read(reply).Reply)], number => chosen = number);
                    yield return Until(() => chosen >= 0);
                    MakeRoom(0);
                    ToEnd();
                    answer = id = next[chosen];
                    break;
                case Continues:
                    yield return Rest(Pause.Next);
                    id = next[0];
                    break;
                case SingleReply:
                    yield return Resume(next[0]);
                    answer = id = next[0];
                    break;
                default:
                    yield return End(line.End);
                    yield break;
            }
        }
        yield return End(0);
    }

    /// <summary>Waits for the player.</summary>
    /// <param name="answer">The line that the player says then, if there is but one.</param>
    protected virtual Routine Resume(string? answer = null)
    {
        isWaiting = true;
        var hint = Delay(Pause.Hint, () => mouse.Active = true);
        yield return Until(() => !isWaiting);
        hint.Cancel();
        mouse.Active = false;
    }

    /// <summary>So many seconds, or until the player clicks, who needs no more time.</summary>
    protected Routine Rest(float seconds)
    {
        isWaiting = true;
        var end = Clock.Now + seconds;
        yield return Until(() => !isWaiting || Clock.Now > end);
        isWaiting = false;
    }

    /// <summary>The player clicks.</summary>
    public virtual void GoOn()
    {
        if (!selectCanvas.GoOn()) isWaiting = false;
    }

    /// <summary>Replies rise from the foot, and what was said makes room for them.</summary>
    void OfferReplies(string[] replies, Action<int> picked)
    {
        selectCanvas.Object.Width = Object.Width - 2 * margin;
        selectCanvas.SetSelect(replies, picked);
        var height = selectCanvas.Object.Height;
        selectCanvas.Object.Y = foot + height;      // none where a hand clicks that goes on
        MakeRoom(height + apart);
        ToEnd();
    }
}
