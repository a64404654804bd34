using Engine;

namespace Game.Tests;

/// <summary>
/// Plays a case, stops at everything new, and asks every question. What disappears
/// by itself must have been on screen long enough to be read, and hints stay.
/// </summary>
public class PassingTests
{
    /// <summary>Steps between two checks, and the longest stop in seconds.</summary>
    const int Every = 9, Longest = 15;

    /// <summary>
    /// Seconds in which things that the player has closed may still
    /// disappear. Hints notice once a second what the player has done.
    /// </summary>
    const double Sent = 1.5;

    /// <summary>Short on purpose: animations, greetings, and messages at a login during typing.</summary>
    static readonly string[] brief = ["goalrise", "welcome_back", "CodeRun", "socialRun", "Scramble", "AccuracyUI", "InvadeConsole", "resultBox", "downloadDialog(Clone)"];

    [Theory, InlineData("110001", "cn"), InlineData("110002", "en")]
    public void Nothing_goes_before_it_could_be_read(string chapter, string language)
    {
        var (steps, isLooking, asked, seen, known, gone) = (0, false, 0, new Dictionary<string, double>(), new HashSet<string>(), new List<string>());
        using var me = new Detective(language, chapter, "passing") { IsResuming = true };
        me.OnGameStep = Live;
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
            foreach (var row in Home.goalDialog.Unanswered.Where(row => !row.NeedsBoard && me.Robot.Stage.Input.Hit(Robot.Middle(row.Object))?.IsIn(row.Object) == true))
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
                    if (Clock.Now > began + Sent && Clock.Now - since < I18N.ReadingTime(words) - 0.5)
                        gone.Add($"{me.Step}: {words}");
            known.UnionWith(seen.Keys);
            isLooking = false;
        }

        bool IsFree() =>
            gameManager?.homeScene is not null && !Clock.IsPaused && !Home.isshowvideo && me.Robot.Stage.Input is { IsLocked: false, Held: false } && !Conversation.IsActive
            && !Home.Object.GetBelow<CountDown>().Any(clock => clock.Object.ActiveInTree);

        // What has disappeared since the last check.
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
                if (!o.Active || !o.Alive || (alpha *= o.Alpha) < 0.3f || brief.Contains(o.Name) || o.Get<ItemBox>() is not null || o.Get<MovingClue>() is not null)
                    return;
                if (o.Get<Text>() is { } text && text.Layout.Plain is var words && words.Count(char.IsLetter) > 2 && !words.Any(char.IsDigit))
                    now.Add(words);
                foreach (var child in o.Children) Read(child, alpha);
            }
        }
    }
}
