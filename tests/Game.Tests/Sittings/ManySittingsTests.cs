using System.Numerics;
using Engine;
using Xunit.Sdk;

namespace Game.Tests;

/// <summary>A player who leaves in the middle of everything and goes on later gets the same story.</summary>
public sealed class ManySittingsTests
{
    /// <summary>The story played without a break: what comes to the player, and how many seconds each step takes.</summary>
    static readonly Lazy<(StoryLog Story, List<double> Seconds)> undisturbed = new(() =>
    {
        var (story, seconds) = (new StoryLog(), new List<double>());
        using var me = new Detective("en", "calm") { OnGameStep = () => story.Update() };
        me.StepRunner = step =>
        {
            var begun = Clock.AppTime;
            step(me);
            seconds.Add(Clock.AppTime - begun);
        };
        WholeStoryTests.Play(me);
        return (story, seconds);
    });

    /// <summary>LIGHT_SEED changes the moments of leaving.</summary>
    [Theory]
    [InlineData("en", 1)]
    [InlineData("cn", 2)]
    public void Left_once_in_every_step(string language, int seed)
    {
        var (story, seconds) = undisturbed.Value;
        var me = new Restless(language, seed + int.Parse(Environment.GetEnvironmentVariable("LIGHT_SEED") ?? "0"), seconds);
        me.Play();
        Assert.Equal(story.Cases.Keys, me.Story.Cases.Keys);
        foreach (var (chapter, events) in story.Cases)
        {
            var mine = me.Story.Cases[chapter];
            Assert.True(events.ToHashSet().SetEquals(mine), $"{chapter} has lost [{string.Join(", ", events.Except(mine))}], and has [{string.Join(", ", mine.Except(events))}] that nobody else has.\n{me.Trail}");
            // Calls that wait until the player has time may come later than others.
            foreach (var isPatient in new[] { true, false })
            {
                IEnumerable<string> Calls(List<string> all) =>
                    all.Where(happened => happened.StartsWith("call ") && StoryLog.CallsThatWait.Contains(happened) == isPatient);
                Assert.Equal(Calls(events), Calls(mine));
            }
        }
        Assert.True(me.HasSeenCafé);
        Assert.Superset(new HashSet<string> { "a call", "a call that is due", "a contest", "a remark", "the desk" }, me.Places);
    }

    /// <summary>Plays the story, and leaves once in each of its steps.</summary>
    sealed class Restless
    {
        sealed class Left : Exception;

        readonly Detective me;
        readonly Random random;
        readonly List<double> seconds;
        readonly List<string> trail = [];
        readonly string first;      // folder of saves
        int step;
        string chapter = "";        // in which the step was begun
        bool isAgain, hasCome, isAstray;
        Func<bool>? isTime;
        Action<Detective>? last;

        public Restless(string language, int seed, List<double> seconds)
        {
            (random, this.seconds) = (new(seed), seconds);
            RandomSource.Restart(seed);     // the game's own chances, so that a failure can be repeated
            me = new(language, "restless") { IsResuming = true, OnGameStep = Live, StepRunner = Do };
            first = me.Robot.Home;
        }

        /// <summary>What has come to this player.</summary>
        public StoryLog Story { get; } = new();

        public bool HasSeenCafé { get; private set; }

        /// <summary>Where the game was left.</summary>
        public HashSet<string> Places { get; } = [];

        /// <summary>The last few places where the game was left, for messages.</summary>
        public string Trail => string.Join('\n', trail.TakeLast(6));

        public void Play()
        {
            using (me)
                try { WholeStoryTests.Play(me); }
                catch (Exception error) { throw new XunitException($"{trail.Count} times left, at last:\n{Trail}\n{error}"); }
        }

        void Live()
        {
            if (isAstray) return;
            hasCome = Story.Update();
            HasSeenCafé |= me.Robot.Stage.SceneName == "caidan";
            if (isTime?.Invoke() != true) return;
            isTime = null;
            throw new Left();
        }

        /// <summary>
        /// Chooses when to leave: at any moment of the step, or soon after
        /// something has come, a call has begun, or a call is waiting.
        /// </summary>
        Func<bool> Moment()
        {
            var (kind, at) = (random.Next(4), random.NextDouble());
            var soon = Clock.AppTime + at * seconds[step];
            if (kind == 0) return () => Clock.AppTime >= soon;
            soon = double.PositiveInfinity;
            return () =>
            {
                if (double.IsInfinity(soon) && kind switch { 1 => hasCome, 2 => gameManager?.homeScene?.isshowvideo == true, _ => gameManager?.homeScene?.needshowvideolist.Length > 0 })
                    soon = Clock.AppTime + at * 4;
                return Clock.AppTime >= soon;
            };
        }

        void Do(Action<Detective> action)
        {
            chapter = Chapter.Current.Code;
            isTime = Moment();
            isAgain = false;
            try { Act(action); }
            catch (Left) { isAgain = true; }
            isTime = null;
            if (!Chapter.IsStoryFinished) Leave();
            if (isAgain) Act(action);
            (last, step) = (action, step + 1);
        }

        // --- continuing in the middle ------------------------------------------------------------------------------

        /// <summary>Steps that can be left out if the condition holds, as they are already done.</summary>
        static readonly Dictionary<Action<Detective>, Func<bool>> needless = new()
        {
            [ThreeNightsTests.HandIn] = () => Chapter.Current.IsClosed,
            [NineOClockTests.HandIn] = () => Chapter.Current.IsClosed,
            [QuietRoomTests.OpenElsiesTelephone] = () => IsIn("3300001"),
            [QuietRoomTests.EmptyTheVault] = () => IsIn("3300002"),
            [QuietRoomTests.HandIn] = () => Chapter.Current.IsClosed,
            [QuietHoursTests.StealTheLog] = () => IsIn("3300003"),
            [QuietHoursTests.HandIn] = () => Chapter.Current.IsClosed,
            [PublicCalmTests.CalmTheNineCities] = () => playerdata.isYulunGameOver,
            [PublicCalmTests.ReadTheOthers] = () => Contest.Find<Digging>() is not null,
            [PublicCalmTests.DigInTheLamp] = () => Clue.IsOwned("10438"),
            [PublicCalmTests.LureDaniel] = () => IsIn("3300005"),
            [LampNightTests.WinTheStream] = () => playerdata.iszhiboover,
            [LampNightTests.RingThePorter] = () => playerdata.phoneCall.Contains("3700012"),
            [LampNightTests.HandInWithThePorter] = () => playerdata.videotiplist.Contains("3700081"),
            [LampNightTests.RingTom] = () => playerdata.isZhadanStart,
            [LampNightTests.FindTheBaker] = () => HuntState.RefusalReason(I18N.Say("^zhadan_label05")) == HuntState.SafeText,
            [LampNightTests.FindTheManWithTheCups] = () => HuntState.RefusalReason(I18N.Say("^zhadan_label14")) == HuntState.SafeText,
            [LampNightTests.StopTheClockTower] = () => HuntState.RefusalReason(I18N.Say("^zhadan_label15")) == HuntState.SafeText,
            [LampNightTests.LetHimSleep] = () => HuntState.IsPulseSent,
            [LampNightTests.SealTheLighthouse] = () => playerdata.completeHideGame,
            [LampNightTests.PutOutTheLast] = () => playerdata.isDelVan || playerdata.isDeledVan,
            [LampNightTests.PutItToBed] = () => playerdata.isDeledVan,
        };

        static bool IsIn(string target) => Intrusion.IsDone(Tables.Targets[target]);

        static bool HasLetter(string mail) => playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey(mail);

        /// <summary>Restores what the step expects on the desktop from the step before.</summary>
        void Prepare(Action<Detective> action)
        {
            var robot = me.Robot;
            // The tutorial doesn't say it twice.
            if (action == ThreeNightsTests.HandIn && robot.Find<DeleteWindow>() is null && robot.Find("btn_handin") is { } ready)
                robot.Click(ready).See<DeleteWindow>();
            else if (action == ThreeNightsTests.HandIn && robot.Find<DeleteWindow>() is null || action == NineOClockTests.HearRecording)
                last!(me);
            else if (action == NineOClockTests.OpenEdwinsPage) me.ReadLetter("1500004");        // his letters lie open
            else if (action == PublicCalmTests.ReadTheLastLetter && HasLetter("1500083"))
                robot.Click("tool8").Wait(0.8).Click("^mails_1500083_title").Wait(1);
            else if (action == LampNightTests.HearTheKitchen)
            {
                // Clues that were found before their letter are in it, too.
                me.ReadLetter("1500089", "10606", "10626", "10610");
                me.CloseLetters();
            }
        }

        void Act(Action<Detective> action)
        {
            if (Goal(action) is { } isThere) GoOn(isThere);
            else if (needless.TryGetValue(action, out var isNeedless) && isNeedless()) me.HearCalls(20);
            else
            {
                Prepare(action);
                action(me);
            }
        }

        /// <summary>For steps that are only calls, films, results and saves: the state in which they end.</summary>
        Func<bool>? Goal(Action<Detective> action) =>
            action == ThreeNightsTests.BeNew ? isAgain && gameManager.saveManager.IsHasAutoSave() ? () => playerdata.isstarttask : null
            : action == WholeStoryTests.BeginTheNext ? () => Chapter.Current.Code != chapter && (gameManager.homeScene is not null || me.Robot.Find("^redline_no") is not null)
            : action == PublicCalmTests.HearWhoMinds ? () => Chapter.Current.Code != chapter || me.Robot.Stage.SceneName == "interval"
            : action == PublicCalmTests.ComeToAnEnd ? () => Chapter.Current.Code == "110005" && me.Robot.Stage.SceneName == "homego"
            : action == WholeStoryTests.SeeTheCard ? () => gameManager.homeScene is not null
            : action == LampNightTests.StayUntilTheTitle ? () => Chapter.IsStoryFinished
            : null;

        /// <summary>Hears, skips and confirms everything until the condition holds.</summary>
        void GoOn(Func<bool> isThere)
        {
            var robot = me.Robot;
            for (var end = Clock.AppTime + 400; !isThere(); robot.Wait(0.5))
            {
                Assert.True(Clock.AppTime < end, "It doesn't go on. On screen:\n" + robot.Words);
                if (robot.Find("jumpPass") is not null)
                    robot.ClickAt(new(400, 400)).Click("jumpPass").Press(Key.Space).Press(Key.Escape);
                else if (robot.Find("^call_continue") is not null) robot.ClickAt(new(960, 540));
                else if (robot.Stage.SceneName == "interval" && robot.Find("btn_back") is { } back) robot.Wait(1).Click(back);
                else if (robot.Find("^result_go") is { } go) robot.Click(go).Wait(1);
                else if (robot.Find<EventCanvas>() is not null) robot.Press(Key.Space);
                else if (gameManager.homeScene is null) continue;
                else if (playerdata.isstarttask) me.HearCalls(0);
                else if (robot.Find<VideoTip>() is not null) me.AnswerCall();
            }
        }

        // --- leaving -----------------------------------------------------------------------------------------------

        /// <summary>Leaves by the title, or kills the game, half of the time behind its menu. Then continues.</summary>
        void Leave()
        {
            var robot = me.Robot;
            // There is no menu during a transition.
            var desk = robot.Stage.Input.Hit(new(960, 540))?.Name == "floatBox" ? null : gameManager.homeScene;
            var place = PlaceOf(desk);
            var way = desk is null ? 3 : random.Next(4);
            var (played, begun) = (playerdata.videotiplist.ToArray(), robot.Find<VideoDialog>() is { hundown: false } heard ? heard.talk.Id : null);
            Places.Add(place);
            trail.Add($"{chapter}, {(isAgain ? "in" : "after")} {me.Step}: left in {place}, {(way < 2 ? "by the title" : way == 2 ? "killed behind the menu" : "killed")}; due: {string.Join(", ", playerdata.due ?? [])}");
            if (way < 3 && robot.Find<PausePanel>() is null)
            {
                gameManager.saveManager.ShowPausePanel();
                robot.Wait(0.5);
            }
            if (way < 2)
            {
                robot.Click("^menu_main").Wait(0.3).Click(robot.See<DeleteWindow>().okButton).Until(() => robot.Stage.SceneName == "mainScene");
                robot.Wait(4).Press(Key.Space).Until(() => robot.Stage.SceneName == "home").Wait(1.5);
            }
            else
            {
                var saved = CopyOf(robot.Home);
                PressBlindly();
                me.StartWith(saved);
                Story.WasKilled = true;
                robot = me.Robot;
                robot.Stage.Load("home");
            }
            if (!gameManager.saveManager.IsHasAutoSave()) return;
            if (playerdata.HasProgress && random.Next(3) == 0)
            {
                Stray();
                robot = me.Robot;
            }
            else robot.Click("^menu_continue").Until(() => robot.Stage.SceneName is not ("home" or "mainScene"));
            GoOn(() => gameManager.homeScene is not null || robot.Stage.SceneName == "interval" || robot.Find("^redline_no") is not null || Chapter.IsStoryFinished);
            robot.Wait(1);
            // These calls come again.
            me.Heard.RemoveAll(call => (call == begun || played.Contains(call)) && !playerdata.videotiplist.Contains(call));
            me.Heard.AddRange(playerdata.videotiplist.Except(me.Heard));
            if (gameManager.homeScene is not null && playerdata.isstarttask) me.HearCalls(6);
        }

        /// <summary>
        /// Presses Return, Space or the mouse at a steady pace, in the game that ends here,
        /// and if possible at the question whether to save or to hand in the case. This must
        /// not hand in the case, change a save, or answer a question that appears meanwhile.
        /// </summary>
        void PressBlindly()
        {
            const double seconds = 20;
            double[] paces = [0.3, 0.8, 1.3, 2.5];
            var (robot, chance) = (me.Robot, new Random(trail.Count));
            robot.Step = stage => stage.Step();     // not recorded, as the story continues from the save
            var pace = paces[chance.Next(paces.Length)];
            Key? key = new Key?[] { Key.Enter, Key.Space, null }[chance.Next(3)];
            Vector2 place = new(chance.Next(200, 1700), chance.Next(100, 1000));
            var (saves, answered) = (Saves(), OpenQuestions());
            // After its last call, a case that was handed in closes by itself.
            var isHandedIn = Chapter.Current.IsClosed || playerdata.due?.Intersect(Consequences.For(Data.StoryEvent.HandIn)).Any() == true;
            var asked = new HashSet<QuestionKeys>();
            // A key that is pressed a second after the click can be meant for the question.
            var isTooQuickToAnswer = key is null || pace < 1;
            if (isTooQuickToAnswer && (robot.Find("^menu_save") ?? robot.Find("btn_handin")) is { } asks) robot.ClickAt(place = Robot.Middle(asks));
            for (var end = Clock.AppTime + seconds; Clock.AppTime < end;)
            {
                if (key is { } pressed) robot.Press(pressed); else robot.ClickAt(place);
                robot.Wait(pace);
                var open = OpenQuestions();
                var how = $"by {key?.ToString() ?? $"clicks at {place}"} every {pace} s.\n{Trail}\n{robot.Words}";
                Assert.True(asked.IsSubsetOf(open), "A question was answered unseen " + how);
                asked.UnionWith(open.Except(answered));
                Assert.True(isHandedIn || !Chapter.Current.IsClosed, "The case was handed in " + how);
                Assert.True(saves.IsSubsetOf(Saves()), "A save was overwritten " + how);
            }

            HashSet<QuestionKeys> OpenQuestions() =>
                [.. robot.Stage.Root.GetBelow<QuestionKeys>().Where(question => question.Object.ActiveInTree && question is IKey { IsIrreversible: true })];
            static HashSet<(string, DateTime)> Saves() =>
                Directory.Exists(SaveManager.ManualFolder) ? [.. Directory.GetFiles(SaveManager.ManualFolder).Select(file => (file, File.GetLastWriteTimeUtc(file)))] : [];
        }

        /// <summary>
        /// Plays something else for a while, until the game is killed there. The save from before must be under Load.
        /// </summary>
        void Stray()
        {
            isAstray = true;
            var (had, robot) = (SaveFile.Read(SaveManager.AutoPath)!, me.Robot);
            if (random.Next(4) == 0) robot.Click("^menu_new").Type("Mara").Press(Key.Enter).Wait(0.5);
            else
            {
                var open = robot.Click("^menu_chapters").Wait(0.5).See<ChoiceLevel>().Object.GetBelow<ChapterCard>().Where(card => card.Object.Get<Button>()!.Interactable).ToArray();
                robot.Click(open[random.Next(open.Length)]).Wait(0.5);
            }
            robot.Click(robot.See<DeleteWindow>().okButton).Until(() => robot.Stage.SceneName != "home").Wait(random.Next(2) * random.NextDouble() * 30);

            me.StartWith(CopyOf(robot.Home));
            robot = me.Robot;
            robot.Stage.Load("home");
            robot.Wait(1).Click("^menu_load").Wait(0.5);
            var rows = robot.See<SavePanel>().Object.GetBelow<SaveItem>().ToArray();
            var at = Array.FindIndex(rows, row => SaveFile.HaveSameProgress(row.Data, had));
            Assert.True(at >= 0, $"Under Load lies nothing of {had.nickname}'s chapter {had.eventid} with {had.itemlist.Count} clues, only {string.Join(", ", rows.Select(row => $"{row.Data.nickname} {row.Data.eventid} {row.Data.itemlist.Count}"))}");
            for (var i = 0; i < at; i++) robot.Press(Key.Down);
            robot.Wait(1).Press(Key.Enter).Wait(0.5);
            if (robot.Find<DeleteWindow>() is { } question) robot.Click(question.okButton);
            robot.Until(() => robot.Stage.SceneName == "loading").Until(() => robot.Stage.SceneName != "loading");
            isAstray = false;
            Story.WasKilled = true;
        }

        static string PlaceOf(HomeScene? desk) =>
            desk is null ? "a film or a result"
            : desk.isshowvideo ? "a call"
            : desk.Remark is not null ? "a remark"
            : Contest.Find<Contest>() is not null ? "a contest"
            : playerdata.due?.Any(follows => follows.IsCall) == true ? "a call that is due"
            : "the desk";

        /// <summary>Copies the saves as they are now, since the game that ends would still write.</summary>
        string CopyOf(string folder)
        {
            var copy = $"{first}-{trail.Count}";
            foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
            {
                var to = Path.Combine(copy, Path.GetRelativePath(folder, file));
                Directory.CreateDirectory(Path.GetDirectoryName(to)!);
                File.Copy(file, to);
            }
            return copy;
        }
    }
}
