using System.Globalization;
using static Game.Theme;

namespace Game;

// The viewers: how many they are, and what they write across the picture.
partial class LiveBroadcastingDialog2
{
    const float ViewerSeconds = 3;
    const float CommentSeconds = 0.5f, SmallCommentSeconds = 3, CommentSpeed = 126;
    const int BurstCount = 12, FastBurstCount = 6, MaxRepeats = 2;

    readonly Text viewers = OneLine("", Small, Ink);
    int viewerCount = 4012;

    readonly Danmu comments;
    double lastCommentTime;

    /// <summary>How often each comment of a single viewer has been written.</summary>
    readonly Dictionary<string, int> timesWritten = [];

    /// <summary>Name of the list from which the viewers' comments are taken.</summary>
    internal string CommentList { get; set; } = "";

    void ShowViewers(int count)
    {
        viewerCount = count;
        viewers.SetText(() => I18N.Say("^live_awake", FormatCount()));

        string FormatCount()
        {
            var format = I18N.IsChinese ? "0" : "N0";       // "4012" or "4,012"
            return count.ToString(format, CultureInfo.InvariantCulture);
        }
    }

    /// <summary>Lets a viewer write a comment from the current list, with random pauses.</summary>
    void AddComment()
    {
        // The small picture has room for fewer comments.
        var isTooSoon = !IsLarge && Clock.Now < lastCommentTime + SmallCommentSeconds;
        if (isTooSoon) return;
        lastCommentTime = Clock.Now;
        if (!studio.Active || !show.Comments.TryGetValue(CommentList, out var choices)) return;
        if (PickComment(choices) is not { } comment) return;
        if (comment.IsBurst) Run(SendBurst(comment.Text));
        else SendComment(comment.Text);
    }

    /// <summary>Picks a random comment, or null for a pause.</summary>
    ViewerComment? PickComment(ViewerComment[] choices)
    {
        var index = RandomSource.Shared.Next(choices.Length + 1);
        var isPause = index == choices.Length;
        if (isPause) return null;
        var comment = choices[index];
        // What many viewers write is listed several times, and may be repeated without end.
        if (IsFromCrowd(comment)) return comment;
        var fromSingleViewers = choices.Where(choice => !IsFromCrowd(choice));
        return PickLeastWritten(fromSingleViewers);

        bool IsFromCrowd(ViewerComment comment) => choices.Count(other => other == comment) > 1;
    }

    /// <summary>Picks the comment that was written least often so far; null if all were written twice.</summary>
    ViewerComment? PickLeastWritten(IEnumerable<ViewerComment> choices)
    {
        var next = choices.MinBy(comment => timesWritten.GetValueOrDefault(comment.Text))!;
        var times = timesWritten.GetValueOrDefault(next.Text);
        if (times == MaxRepeats) return null;
        timesWritten[next.Text] = times + 1;
        return next;
    }

    /// <summary>Sends the same comment many times.</summary>
    Routine SendBurst(string key)
    {
        for (var i = 0; i < BurstCount; i++)
        {
            SendComment(key);
            yield return 0.2f;
        }
        yield return 1;
        for (var i = 0; i < FastBurstCount; i++)
        {
            SendComment(key);
            yield return 0.1f;
        }
    }

    void SendComment(string key) => comments.Launch(MakeComment(key), distance => distance / CommentSpeed);

    /// <summary>Makes a comment, with a shadow that keeps it readable on any background.</summary>
    static SceneObject MakeComment(string key)
    {
        var words = OneLine(key, Body, SKColors.White);
        words.Style = words.Style with { Shadow = new(0xE0000000) };
        words.Fit = Fit.Both;
        words.Object.TakesPointer = false;
        return words.Name("livebroadcastzimu");
    }

    // --- lanes -------------------------------------------------------------------------------------------------

    const float LaneHeight = 30;

    /// <summary>The first lane is below the tag at the top, the last one above the edge of ORZ's desk.</summary>
    const float FirstLaneY = 52, DeskEdge = 0.86f;

    // No comment crosses these parts of the picture. The limits are shares of its height, from the top.
    const float SignTop = 0.21f, SignFoot = 0.33f;          // the neon sign with ORZ's name
    const float Brows = 0.44f, Chin = 0.71f;                // ORZ's face, and the lamp beside it
    const float CallerTop = 0.13f, CallerFoot = 0.73f;      // a caller's window

    /// <summary>Height of ORZ's chest, over which comments run if no other lane is free, as in the small picture.</summary>
    const float Chest = 0.8f;

    /// <summary>The upper lanes in the order in which they are used. Only a high picture has more lanes than these.</summary>
    static readonly int[] laneOrder = [0, 7, 16, 12, 17, 15, 6, 1, 8, 11, 10, 9, 3, 13, 14, 5, 2, 4];

    /// <summary>Free lanes for comments, in the order of their use, or else the lane over ORZ's chest.</summary>
    IEnumerable<int> FindLanes()
    {
        var lowerLanes = Enumerable.Range(start: laneOrder.Length, count: laneOrder.Length);     // used last, from top to bottom
        var lanes = laneOrder.Concat(lowerLanes);
        var chestLane = (int)((Chest * picture.Height - FirstLaneY) / LaneHeight);
        return lanes.Where(IsLaneFree).DefaultIfEmpty(chestLane);
    }

    /// <summary>True if comments in this lane cover nothing important and aren't hidden by the desk.</summary>
    bool IsLaneFree(int lane)
    {
        var top = (FirstLaneY + lane * LaneHeight) / picture.Height;
        var foot = (FirstLaneY + (lane + 1) * LaneHeight) / picture.Height;
        var hasCaller = callWindow.Active || vanWindow.Active;
        var missesCaller = !hasCaller || Misses(CallerTop, CallerFoot);
        return foot < DeskEdge && Misses(SignTop, SignFoot) && Misses(Brows, Chin) && missesCaller;

        bool Misses(float from, float to) => foot < from || top > to;
    }
}
