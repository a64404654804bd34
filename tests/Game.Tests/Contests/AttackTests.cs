/*
 * Plays the attack through a robot at the desk and checks what is left after winning, quitting or
 * running out of time. `Play` is a lazy iterator: it drives the game only as far as the caller
 * asks for stages, so a test can act between two stages or stop at one and leave the rest
 * unplayed. It takes in `Talk` before the terminal and `ComeBack` after it, and `Solve` does the
 * puzzle between them. `Pass` and `Until` move time on in small steps so that `Look` can take its
 * pictures.
 */
using System.Numerics;
using Engine;

namespace Game.Tests;

/// <summary>The attack on the player's own computer after the case is handed in.</summary>
public class AttackTests
{
    /// <summary>
    /// Keys under which the player's answers are kept in `playerdata.cioAnwser`. The first two are
    /// expected only if the copying was paused.
    /// </summary>
    const string Paused = "^c3_hk0201", WouldStopHer = "^c3_hk0203", WantsToStop = "^c3_hk0604";

    /// <summary>
    /// The time on `Clock` before which `Look` takes no further picture.
    /// </summary>
    double next;
    int shots;
    /// <summary>
    /// Goes into the names of the pictures. Empty means no pictures, and `Hear` then clicks through
    /// the calls three times as fast.
    /// </summary>
    string film = "";

    /// <summary>
    /// Prepares a player who can hand in the case at once: with each clue of the chapter, both
    /// boards, and the calls of the table marked as known. The eight seconds let the desktop
    /// settle.
    /// </summary>
    static Robot Open(string language = "en", int width = 1920, int height = 1080) => Desk.Open("110003", language, player =>
    {
        player.isstarttask = player.getMask = true;
        player.nickname = "Wren";
        player.itemlist = [.. gameManager.dataManager.GetAllItems("110003").Select(clue => clue.ID.ToString())];
        player.reasoninglist = ["4004", "4006"];
        player.videotiplist = [.. Tables.Calls.Keys];
    }, width, height).Wait(8);

    /// <summary>
    /// Plays the attack, and returns the name of each stage as it begins. With `film`, a picture is taken every five seconds.
    /// </summary>
    internal IEnumerable<string> Play(Robot robot, bool pauses)
    {
        // If an attack is already running, the case isn't handed in a second time.
        if (Contest.Find<Attack>() is null) Home.notebook.Submit();
        // The talk isn't repeated after leaving.
        if (!playerdata.opened.Contains("Dialog/Hacker/hackerdialog"))
            foreach (var stage in Talk(robot, pauses)) yield return stage;
        Until(robot, () => Windows.Find<HackerDialog>() is not null);
        Assert.False(gameManager.soundManager.audiosourceloop.IsPlaying);
        yield return "dark";
        Until(robot, () => robot.Find("^hacker23") is not null);
        robot.ClickAt(new(900, 500));
        Pass(robot, 1);
        yield return "mast";
        Solve(robot);
        yield return "solved";
        // Answering no must not end the matter: the same question has to return, or the click on
        // yes below finds nothing.
        Until(robot, () => robot.Find("^hacker_no") is not null);
        robot.Wait(0.5).Click("^hacker_no");
        Pass(robot, 4);         // the question comes again
        yield return "restore";
        robot.Click("^hacker_yes");
        foreach (var stage in ComeBack(robot)) yield return stage;
    }

    IEnumerable<string> Talk(Robot robot, bool pauses)
    {
        robot.Until(() => Home.isshowvideo, 5, "the face");
        yield return "face";
        Hear(robot);
        yield return "copy";
        if (pauses)
        {
            Pass(robot, 6);
            robot.Click("^hacker05").Until(() => Home.isshowvideo, 3, "a question about it");
            yield return "question";
            // Remembered before the call is heard, because the copying has to stand still during
            // it: three seconds later the line must read the same.
            var share = robot.See(I18N.Say("^hacker04")).Get<Text>()!.Content;
            Hear(robot, () =>
            {
                Pass(robot, 3);
                Assert.Equal(share, robot.See(I18N.Say("^hacker04")).Get<Text>()!.Content);
            });
        }
        Until(robot, () => Home.isshowvideo);
        yield return "verdict";
        Hear(robot);
        Assert.True(gameManager.musicManager.IsDucked);        // no music while the face tears
        Until(robot, () => Home.isshowvideo);
        yield return "van";
        var alarm = gameManager.soundManager.audiosourceloop;
        Assert.True(alarm is { IsPlaying: true, Volume: < 0.2f });      // the alarm is faint below the voice
        Hear(robot);
    }

    /// <summary>The desktop comes back, and the last call arrives; also after quitting once the mast is solved.</summary>
    internal IEnumerable<string> ComeBack(Robot robot)
    {
        Until(robot, () => robot.Find("^call_answer") is not null);
        Pass(robot, 1);
        yield return "restarted";
        robot.Click("^call_answer").Until(() => Home.isshowvideo, 3, "her own voice");
        yield return "vididu";
        Hear(robot);
    }

    /// <summary>
    /// Advances in quarter seconds so that `Look` gets its turn, and so rounds up: 1.2 seconds take
    /// five steps.
    /// </summary>
    void Pass(Robot robot, double seconds)
    {
        for (var end = Clock.Now + seconds; Clock.Now < end;) Look(robot.Wait(0.25));
    }

    /// <summary>
    /// Gives up after 60 seconds on the game's clock, and then shows the words on the screen as the
    /// reason.
    /// </summary>
    void Until(Robot robot, Func<bool> condition)
    {
        for (var end = Clock.Now + 60; !condition(); Look(robot.Wait(0.25))) Assert.True(Clock.Now < end, robot.Words);
    }

    /// <summary>
    /// Called at each step, but takes a picture at most every five seconds. The number runs on
    /// through the stages: attack-en-00, attack-en-01.
    /// </summary>
    void Look(Robot robot)
    {
        if (film == "" || Clock.Now < next) return;
        next = Clock.Now + 5;
        robot.Shot($"attack-{film}-{shots++:00}");
    }

    /// <summary>Clicks through the call, and gives the first answer.</summary>
    void Hear(Robot robot, Action? meanwhile = null)
    {
        // Held on to from the start, so that the loop ends with this call even if another follows.
        var call = robot.See<VideoDialog>();
        meanwhile?.Invoke();
        while (call.Alive)
        {
            Pass(robot, film == "" ? 0.5 : 1.5);
            // A reply that is missing or still fading in counts as none, and the space bar moves
            // the talk on.
            if (robot.Find("reply0") is not { Alpha: 1 } reply) robot.Press(Key.Space);
            else
            {
                Pass(robot, 1.2);       // clicks at a steady pace choose nothing
                robot.Click(reply);
            }
        }
    }

    /// <summary>Puts every piece where it belongs, from the top.</summary>
    void Solve(Robot robot)
    {
        // The shape that belongs on each of the ten places, in the order of `Pieces`.
        int[] solution = [1, 2, 3, 3, 1, 2, 1, 2, 3, 1];
        var pieces = Pieces();
        // Noted before anything moves. Pieces swap places later, so `At` finds whichever now lies
        // nearest to the noted position.
        var places = pieces.Select(piece => piece.Object.Position).ToArray();
        HackerItem At(int place) => pieces.MinBy(piece => Vector2.Distance(piece.Object.Position, places[place]))!;
        Assert.All(Triangles(), triangle => Assert.False(triangle.iswending));
        for (var i = 0; i < solution.Length; i++)
        {
            if (At(i).Shape == solution[i]) continue;
            // Looks only below, since the places above are done, and takes no piece that already
            // lies right. Place 0 needs shape 1, but a 1 on place 4, 6 or 9 stays there, because
            // the solution wants it. Each swap therefore settles at least one place and unsettles
            // none.
            var from = Enumerable.Range(i + 1, solution.Length - i - 1).First(place => At(place).Shape == solution[i] && solution[place] != solution[i]);
            // Even places are filled by dragging and odd ones by two clicks, so that both ways are
            // tried.
            if (i % 2 == 0) robot.Drag(At(from).Object, At(i).Object); else
            {
                var (arrives, place) = (At(from), At(i).Object);
                robot.Click(arrives).Wait(0.2).Click(place);
                // After the last swap the pieces can't be moved any more, so there would be
                // nothing to choose.
                if (!Windows.Find<HackerDialog>()!.IsSolved) ClickMoving(robot, arrives);
            }
            // The pieces must come to rest before `At` compares positions again.
            Pass(robot, 0.7);
        }
        Assert.All(Triangles(), triangle => Assert.True(triangle.iswending));
        Assert.All(pieces, piece => Assert.False(piece.CanMove));
    }

    /// <summary>A piece that moves under the resting pointer accepts the first click, and the second one.</summary>
    static void ClickMoving(Robot robot, HackerItem piece)
    {
        // The pointer still rests where the second click of the swap was, and the piece slides
        // under it. The first click chooses the piece and the second lets go of it, so nothing
        // stays chosen for the next swap.
        var (mast, input) = (Windows.Find<HackerDialog>()!, robot.Stage.Input);
        robot.Until(() => input.Hit(input.Pixel) == piece.Object, 1, "the piece under the pointer").ClickAt(input.Pixel);
        Assert.Same(piece, mast.Chosen);
        robot.ClickAt(input.Pixel);
        Assert.Null(mast.Chosen);
    }

    /// <summary>
    /// Sorting by name fixes which piece starts on which place; the indices in `Solve` rely on it.
    /// </summary>
    static HackerItem[] Pieces() =>
        [.. Windows.Find<HackerDialog>()!.Object.GetBelow<HackerItem>().Where(piece => piece.Terminal is not null).OrderBy(piece => piece.Object.Name)];
    static IEnumerable<HackerTriangle> Triangles() => Pieces()[0].Object.Parent!.GetBelow<HackerTriangle>();

    [Theory]
    [InlineData("en", 1920, 1080, true)]
    [InlineData("cn", 1440, 1080, false)]
    public void The_desk_is_taken_and_comes_back(string language, int width, int height, bool pauses)
    {
        using var robot = Open(language, width, height);
        film = language;
        foreach (var stage in Play(robot, pauses))
        {
            // Runs at each stage while `Play` stands still at its `yield`.
            Home.ShowVideoTip("3700009");       // a call of the story, which has to wait
            Assert.False(Home.computerButtonBox.iscanclick);
            if (stage == "verdict") Assert.Equal(I18N.Say(pauses ? "^hackervd0301" : "^hackervd0616"), FirstLine(robot));
        }
        Assert.Equal(pauses ? [WantsToStop, WouldStopHer, Paused] : [WantsToStop], playerdata.cioAnwser.Keys.Where(key => key.StartsWith("^c3_hk")).OrderDescending());
        robot.See<MissionResult>(10);
        Assert.True(Chapter.Current.IsClosed);
        Assert.Null(robot.Find("tinylamp"));
    }

    /// <summary>After quitting at any point the desktop is free and the case unchanged.</summary>
    [Theory]
    [InlineData("face"), InlineData("copy"), InlineData("question"), InlineData("verdict"), InlineData("van"), InlineData("dark", false), InlineData("mast", false)]
    public void The_case_can_be_handed_in_again_after_quitting(string at, bool isTalkAhead = true)
    {
        using var robot = Open();
        var clues = playerdata.itemlist.Count;
        Quit(robot, at);
        robot.Wait(6);
        IsFree(robot, clues);
        Home.notebook.Submit();
        // By "dark" the talk has been heard to its end, so another try goes straight to the
        // terminal.
        if (isTalkAhead) robot.Until(() => Home.isshowvideo, 5, "the face again");
        else
            robot.Until(() => Windows.Find<HackerDialog>() is not null, 5, "the terminal, for whoever has heard it all").Until(() => robot.Find("^hacker23") is not null, 30);
    }

    /// <summary>A solved mast needn't be solved again.</summary>
    [Theory]
    [InlineData("solved"), InlineData("restore"), InlineData("restarted"), InlineData("vididu")]
    public void Once_the_mast_is_solved_the_call_comes_also_after_quitting(string at)
    {
        using var robot = Open();
        Quit(robot, at);
        // The comparison itself plays the scene, because `ComeBack` runs only while it is
        // enumerated.
        Assert.Equal(["restarted", "vididu"], ComeBack(robot));
        robot.See<MissionResult>(10);
        Assert.True(Chapter.Current.IsClosed);
    }

    void Quit(Robot robot, string at)
    {
        // `First` stops `Play` at the wanted stage, and throws if it never comes. Pausing is
        // needed to reach "question".
        Assert.Equal(at, Play(robot, pauses: true).First(stage => stage == at));
        robot.Wait(1).Press(Key.Escape).Click("^menu_main").Wait(0.5).Click(robot.See<DeleteWindow>().okButton);
        robot.Until(() => gameManager.homeScene is null, 5).Wait(1).ContinueFromTitle();
    }

    [Fact]
    public void When_the_time_runs_out_nothing_is_lost_and_only_that_takes_clicks()
    {
        using var robot = Open();
        var clues = playerdata.itemlist.Count;
        Play(robot, pauses: false).First(stage => stage == "mast");
        var terminal = Windows.Find<HackerDialog>()!;
        // The limit must fall between 270 and 310 seconds from here. By then a click in the middle
        // may no longer reach anything in the terminal, though its window may still be there.
        robot.Wait(270).Shot("attack-last-seconds").Until(() => !robot.Stage.Input.HitAll(Robot.Middle(terminal)).Any(o => o.IsIn(terminal)), 40, "the terminal no longer answers");
        robot.See("readgame", 15);
        Assert.False(terminal.Alive);
        // Another try begins with the terminal, without the talk before it.
        robot.Wait(1).Shot("attack-dark").Click("readgame").Until(() => robot.Find("^hacker23") is not null, 30, "the terminal again").ClickAt(new(900, 500)).Wait(1);
        Solve(robot);
        Assert.Equal(clues, playerdata.itemlist.Count);
        robot.Until(() => robot.Find("^hacker_yes") is not null, 60).Wait(0.5).Click("^hacker_yes").Until(() => robot.Find("^call_answer") is not null, 60);
    }

    static void IsFree(Robot robot, int clues)
    {
        Assert.Null(Contest.Find<Attack>());
        Assert.True(Home.computerButtonBox.iscanclick);
        Assert.False(gameManager.soundManager.audiosourceloop.IsPlaying);
        Assert.Null(robot.Find<TvNoise>());
        Assert.Equal(clues, playerdata.itemlist.Count);
    }

    /// <summary>
    /// The subtitle may be missing or empty at first, so this waits for its first words.
    /// </summary>
    static string FirstLine(Robot robot) =>
        robot.Until(() => robot.Find("subtitle")?.Get<Text>()!.Content is { Length: > 0 }, 5).See("subtitle").Get<Text>()!.Content;
}
