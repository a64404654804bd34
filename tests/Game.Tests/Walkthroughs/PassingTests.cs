using Engine;

namespace Game.Tests;

/// <summary>Somebody plays who stops at whatever is new, and asks every question: what goes by itself could be noticed and read before, and what is said about a question stays.</summary>
public class PassingTests
{
    /// <summary>Steps between two looks; seconds in which things still go that the hand has sent away; and how long one stops at most.</summary>
    const int Every = 9, Sent = 1, Longest = 15;

    /// <summary>Short on purpose: what only rises or runs, greetings, and what stands at a door while one types.</summary>
    static readonly string[] brief = ["goalrise", "welcome_back", "CodeRun", "socialRun", "Scramble", "AccuracyUI", "InvadeConsole", "resultBox", "downloadDialog(Clone)"];

    [Theory, InlineData("110001", "cn"), InlineData("110002", "en")]
    public void Nothing_goes_before_it_could_be_read(string chapter, string language)
    {
        var (steps, isLooking, asked, seen, known, gone) = (0, false, 0, new Dictionary<string, double>(), new HashSet<string>(), new List<string>());
        using var me = new Detective(language, chapter, "passing") { IsBack = true };
        me.Lives = Live;
        foreach (var step in chapter == "110001" ? NineOClockTests.Night[..^1] : QuietRoomTests.Night[..^1])
        {
            AskAll();
            me.Play([step]);
        }
        Assert.True(asked > 5, "Hardly anything was asked");
        Assert.Empty(gone);

        void AskAll()
        {
            if (!IsFree() || !playerdata.isstarttask) return;
            foreach (var row in Home.goalDialog.Unanswered.Where(row => !row.IsOpenQuestion && me.Robot.Stage.Input.Hit(Robot.Middle(row.Object))?.IsIn(row.Object) == true))
            {
                if (!IsFree()) return;
                me.Robot.Click(row).Wait(Longest);
                if (IsFree()) me.Robot.See("answer", 0);
                asked++;
            }
        }

        void Live()
        {
            if (isLooking || ++steps % Every != 0 || !IsFree()) return;
            Look();
            if (seen.Keys.All(known.Contains)) return;
            isLooking = true;
            for (var began = Clock.Now; Clock.Now < began + Longest && IsFree() && !seen.All(one => known.Contains(one.Key) || Clock.Now - one.Value > I18N.ReadingTime(one.Key)); me.Robot.Wait(Every * Clock.Step))
                foreach (var (words, since) in Look())
                    if (Clock.Now > began + Sent && Clock.Now - since < I18N.ReadingTime(words) - 0.5) gone.Add($"{me.Step}: {words}");
            known.UnionWith(seen.Keys);
            isLooking = false;
        }

        bool IsFree() => gameManager?.homeScene is not null && !Clock.Stands && !Home.isshowvideo && me.Robot.Stage.Input is { On: true, Held: false } && !Conversation.IsUnderWay
            && !Home.Object.GetBelow<CountDown>().Any(clock => clock.Object.ActiveInTree);

        // What has gone since the last look.
        KeyValuePair<string, double>[] Look()
        {
            var now = new HashSet<string>();
            Read(me.Robot.Stage.Root, 1);
            KeyValuePair<string, double>[] left = [.. seen.Where(one => !now.Contains(one.Key))];
            foreach (var one in left) seen.Remove(one.Key);
            foreach (var words in now) seen.TryAdd(words, Clock.Now);
            return left;

            void Read(SceneObject o, float alpha)
            {
                if (!o.Active || !o.Alive || (alpha *= o.Alpha) < 0.3f || brief.Contains(o.Name) || o.Get<ItemBox>() is not null || o.Get<MovingClue>() is not null) return;
                if (o.Get<Text>() is { } text && text.Layout.Plain is var words && words.Count(char.IsLetter) > 2 && !words.Any(char.IsDigit)) now.Add(words);
                foreach (var child in o.Children) Read(child, alpha);
            }
        }
    }
}
