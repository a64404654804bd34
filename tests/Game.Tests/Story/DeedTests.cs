/*
 * Plays an action up to its last click, leaves the game shortly afterwards and checks on the next
 * desktop that the result is there exactly as it should be. A table of deeds holds the chapter,
 * the clues, the method that plays the action and the check; Leavings pairs its names with the
 * ways to leave, and the first test looks the deed up by name. LeaveByMenu and CloseGame return
 * the robot to go on with, so callers must continue with that one. Two more tests cover a show
 * lost before the answer comes, and a case handed in just before the window closes.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>An action counts from its last click, even if its animation has only begun.</summary>
public sealed class DeedTests
{
    /// <summary>How the player leaves, half a second after the action.</summary>
    public enum Way { Menu, Window, Cross, Escape }

    /// <param name="Chapter">The chapter in which it is done.</param>
    /// <param name="Clues">The clues that the player has.</param>
    /// <param name="Do">Plays up to the last click of the action.</param>
    /// <param name="IsDone">Checked on the next desktop.</param>
    /// <param name="Cross">The button that closes the window of the action; "" if there is none.</param>
    sealed record Deed(string Chapter, string[] Clues, Action<Robot> Do, Func<bool> IsDone, string Cross = "btn_close");

    /// <summary>
    /// The tests receive only the key and fetch the deed here. A second entry with the same key
    /// would silently replace the first, as the initializer assigns by index.
    /// </summary>
    static readonly Dictionary<string, Deed> deeds = new()
    {
        ["a picture of a chat"] = new("110001", [], TakeScreen, Has("10647")),
        ["a picture of a chat, and another friend"] = new("110001", [], TakeScreen, Has("10647"), Cross: "Lisa"),
        ["a password that is looked for"] = new("110001", ["10001", "10007", "10009"], robot => Crack(robot), Has("10010")),
        ["a password that was found"] = new("110001", ["10001", "10007", "10009"], robot => Crack(robot).Until(() => Windows.Find<PasswordDialog2>()!.HasEnded, 9), Has("10010")),
        ["a place in a picture"] = new("110002", ["10097"], PointAtTheGull, () => SearchedPicture.LastUnfinished is not null),
        ["the last face in the city"] = new("110002", ["10105", "10109"], FollowMason, () => playerdata.surveillanceRecord.ContainsKey("3600002"), Cross: "btn_back"),
        ["a download, and the way out"] = new("110002", ["10108", "10111"], LeaveTheVault, Has("10116"), Cross: ""),
        ["a voice at a door"] = new("110004", [], AnswerAsTom, () => playerdata.isvoiceopen),
        ["two kinds of blood"] = new("110005", [], CompareBlood, Has("10592"), Cross: ""),
    };

    /// <summary>
    /// Demands exactly one entry in the two lists together, so a clue given twice fails just like a
    /// missing one. The lists are read when the check runs, not when the table is built, so it sees
    /// the player who was loaded after leaving.
    /// </summary>
    static Func<bool> Has(string clue) =>
        () => playerdata.itemlist.Concat(playerdata.temporaryhopelist).Count(owned => owned == clue) == 1;

    /// <summary>
    /// A deed without a closing button is paired only with Menu and Window, since Cross and Escape
    /// are meant to close its window first. Seven deeds with four ways and two deeds with two ways
    /// make 32 cases.
    /// </summary>
    public static TheoryData<string, Way> Leavings
    {
        get
        {
            var all = new TheoryData<string, Way>();
            foreach (var (name, deed) in deeds)
                foreach (var way in Enum.GetValues<Way>())
                    if (deed.Cross != "" || way is Way.Menu or Way.Window) all.Add(name, way);
            return all;
        }
    }

    [Theory, MemberData(nameof(Leavings))]
    public void A_player_who_leaves_half_a_second_later_finds_it_done_and_once(string name, Way way)
    {
        var deed = deeds[name];
        var robot = Desk.Open(deed.Chapter, state: player =>
        {
            (player.isstarttask, player.getMask) = (true, true);
            player.itemlist = [.. deed.Clues];
            player.videotiplist = [.. Desk.CallsOf(deed.Chapter)];
            (player.ishastomblancovoice, player.isenterhoutai) = (true, true);
        }).Wait(2);
        deed.Do(robot);
        robot.Wait(0.5);
        // Cross and Escape only close the window of the action here. The loop below then closes
        // the game for them too, as it treats Menu alone differently.
        if (way == Way.Cross) robot.Click(deed.Cross).Wait(0.5);
        if (way == Way.Escape) robot.Press(Key.Escape).Wait(0.5);

        // The first round shows that the action is completed after loading, the second that the
        // next load neither loses nor repeats it. A repetition would need time to show, so the
        // check is made again after six seconds, when nothing may be left in due either.
        for (var evening = 0; evening < 2; evening++)
        {
            robot = way == Way.Menu ? LeaveByMenu(robot) : CloseGame(robot);
            robot.Until(deed.IsDone, 3, name).Wait(6);
            Assert.True(deed.IsDone());
            Assert.Empty(playerdata.due!);
        }
        // The robot is replaced when the game is closed, and a using variable can't be reassigned,
        // so the last one is disposed by hand.
        robot.Dispose();
    }

    [Fact]
    public void A_player_who_has_lost_the_show_meanwhile_gets_no_answer_for_it()
    {
        using var robot = Desk.OpenWithTask("110005").Wait(2);
        CompareBlood(robot);
        // CompareBlood returns right after its last click, so the show is lost while the
        // comparison is still running. The twelve seconds leave time for a late answer, which must
        // not give the clue.
        LiveStream.OnAir!.ReadOut("brothers", 0);
        robot.Wait(12);
        Assert.Equal((3, false), (playerdata.livebroadingstep, Clue.IsOwned("10592")));
        Assert.Empty(playerdata.due!);
    }

    /// <summary>What follows each hand-in: the result, a last call, an attack.</summary>
    public static TheoryData<string, Func<bool>> Ends => new()
    {
        { "110001", () => Windows.Find<MissionResult>() is not null },
        { "110002", () => Home.isshowvideo },
        { "110003", () => Contest.Find<Attack>() is not null },
        { "110004", () => Windows.Find<MissionResult>() is not null },
    };

    [Theory, MemberData(nameof(Ends))]
    public void A_player_who_has_handed_in_the_case_and_closes_the_window_need_not_do_it_again(string chapter, Func<bool> next)
    {
        // After leaving during the attack the case has to be handed in again.
        foreach (var seconds in chapter == "110003" ? new[] { 0.0 } : [0, 0.5])
        {
            var robot = Desk.Open(chapter, state: player =>
            {
                player.isstarttask = player.getMask = player.isovertask = true;
                player.itemlist = [.. gameManager.dataManager.GetAllItems(chapter).Select(clue => clue.ID.ToString())];
                // Needs Chapter.Current to be the opened chapter by the time this callback runs.
                player.reasoninglist = [.. Chapter.Current.Row.need_reason.Ids()];
                player.videotiplist = [.. Desk.CallsOf(chapter)];
            }).Wait(8);
            Home.notebook.ShowTishiAlert();
            robot.Wait(1).Click(robot.See<DeleteWindow>().okButton).Wait(seconds);
            robot = CloseGame(robot);
            if (seconds > 0) Home.notebook.ShowTishiAlert();        // the button to hand in appears before the rest
            robot.Until(next, 12, "what follows in " + chapter).Wait(1);
            // DeleteWindow holds the button that hands in the case. If it were open here, the
            // player would be asked a second time.
            Assert.Null(robot.Find<DeleteWindow>());
            robot.Dispose();
        }
    }

    /// <summary>
    /// Stays in the same robot and goes through the title scene, in contrast to CloseGame.
    /// </summary>
    static Robot LeaveByMenu(Robot robot)
    {
        gameManager.saveManager.ShowPausePanel();
        robot.Wait(0.5).Click("^menu_main").Wait(0.3).Click(robot.See<DeleteWindow>().okButton).Until(() => robot.Stage.SceneName == "mainScene");
        return robot.Wait(2).ContinueFromTitle();
    }

    /// <summary>
    /// The new robot gets the home of the old one, so that the title can continue from what was
    /// saved there. The robot passed in is disposed and must not be used afterwards.
    /// </summary>
    static Robot CloseGame(Robot robot)
    {
        Assert.True(robot.Stage.ConfirmClose!());
        robot.Dispose();
        var again = new Robot(home: robot.Home);
        GameManager.EnsureLoaded();
        return again.ContinueFromTitle();
    }

    // --- the actions -------------------------------------------------------------------------------------------

    static void TakeScreen(Robot robot)
    {
        robot.Click("tool1").Wait(0.5);
        var fields = robot.See<ChatLogin>().Object.GetBelow<DragInputField>().ToArray();
        fields[0].SetContent("tb500311", true);
        fields[1].SetContent("Nine1950", true);
        robot.Click("loginBtn").See<ChatBox>();
        robot.Wait(0.5).Click("screenBtn");
    }

    /// <summary>
    /// Returns 0.3 seconds after the last click, while the search may still be running. One deed
    /// leaves at that point, the other first waits for HasEnded.
    /// </summary>
    static Robot Crack(Robot robot)
    {
        robot.Click("tool5").Wait(0.7).See("slot1").GetBelow<DragInputField>().Single().SetContent(Clue.Text(Clue.Row("10001")!), true);
        return robot.Wait(0.4).Click("infoBtn").Wait(1.2).Click("btn_go").Wait(0.3);
    }

    static void PointAtTheGull(Robot robot)
    {
        Windows.Open<ScanDialog>().StartScan("10097");
        robot.See("^analy_choose", 12);
        var picture = robot.See<ScanDialog>().Object.GetBelow<SearchedPicture>().Single().Picture.Object.ScreenRect;
        // The place is given as a share of the picture, so it holds at whatever size the picture
        // is drawn. With left 100, top 50, width 1000 and height 500 the click lands at 550, 360.
        robot.ClickAt(new(picture.Left + picture.Width * 0.45f, picture.Top + picture.Height * 0.62f)).Wait(0.3).Click("btn_look");
    }

    static void FollowMason(Robot robot)
    {
        robot.Click("tool13").Wait(4).Click("btn_sure");
        for (var stop = 1; stop <= 2; stop++)
        {
            robot.See("btn_question", 60);
            // Space is pressed as soon as a face_right is scaled beyond 1.3. Only the first stop
            // goes on with Escape; the second ends on Space, the last input of the deed.
            robot.Wait(2).Click("btn_question").Wait(2).Until(() => robot.OnScreen.Any(o => o.Name == "face_right" && o.Scale.X > 1.3f), 12, "him").Press(Key.Space);
            // He counts as found, even if the player leaves before the message.
            if (stop == 1) robot.Wait(1).Press(Key.Escape).Wait(1);
        }
    }

    static void LeaveTheVault(Robot robot)
    {
        robot.Click("tool12").Wait(0.6).Click(robot.See("fishitem3300002").Find("sendBtn")!).Wait(2.4).Type("vault.dovid.nine").Press(Key.Enter);
        robot.Until(() => Home.invadeDialog!.pojieSucc, 30).Wait(0.6).Click("btnOk").Wait(0.5).Click("file4200007").Wait(0.4);
        // The deed closes its own window and confirms leaving, which is why its entry in the table
        // has no Cross.
        robot.ClickPhrase(Clue.Text(Clue.Row("10116")!)).Wait(0.5).Click("btn_add").Wait(1).Click("btn_close").Wait(0.5).Click("^invade_leave_yes");
    }

    static void AnswerAsTom(Robot robot)
    {
        Windows.Open<HoutaiPanel>();
        robot.Wait(8).Click("^houtai04").Wait(0.4).Click("choice_tom").Click("btn_answer");
    }

    static void CompareBlood(Robot robot)
    {
        playerdata.ResetLiveBroading(4, true);
        (playerdata.hopestep, playerdata.livebroadingcurrenthopeid, playerdata.livebroadingchatstep, playerdata.livebroadinglefttime) = (3, 10, 3, 300);
        foreach (var wish in new[] { 0, 2, 5 }) playerdata.compeletehopelist.Add($"{wish};1");
        new LiveStream().Begin();
        robot.Until(() => robot.Find("liveBroadingEnterBtn")?.Get<Button>() is { CanClick: true }, 30).Wait(1).Click("liveBroadingEnterBtn").Wait(0.7).Click("toggle_blood").Click("toggle_hair");
        // Zip pairs by position: the first field gets ^livename29 and the second ^livename58.
        foreach (var (field, key) in robot.See<DNADialog>().Object.GetBelow<DragInputField>().Zip(["^livename29", "^livename58"])) field.SetContent(I18N.Say(key), true);
        robot.Click("btn_start").See("^dna_compare", 10);
        // The first click on this button only leads to ^dna_compare. This second one is the last
        // click of the deed.
        robot.Wait(0.5).Click("btn_start");
    }
}
