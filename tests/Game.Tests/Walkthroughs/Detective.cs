using Engine;

namespace Game.Tests;

/// <summary>
/// Plays a case as a person does, with the robot: finds what a step needs on screen, wherever the windows are. Hears calls
/// that come meanwhile, and works on during remarks. The game can be left at any moment, and continues from its save.
/// </summary>
sealed class Detective : IDisposable
{
    readonly string story;
    readonly Func<string?, Robot> start;
    int shots;

    /// <param name="story">Prefix of the names of the pictures.</param>
    /// <param name="state">Changes the player's state before the case begins.</param>
    public Detective(string language, string chapter, string story, int width = 1920, int height = 1080, Action<PlayerData>? state = null)
    {
        this.story = $"{story}-{language}";
        start = home => Prepare(new Robot(language, width, height, home));
        Robot = start(null);
        GameManager.EnsureLoaded();
        gameManager.saveManager.CreateNewPlayer("Wren");
        Chapter.GoTo(chapter);
        state?.Invoke(playerdata);
        gameManager.saveManager.SavePlayerData();
        Robot.ContinueFromTitle().Wait(1);
    }

    /// <summary>A new player, who has just opened the game.</summary>
    public Detective(string language, string story)
    {
        this.story = $"{story}-{language}";
        start = home => Prepare(new Robot(language, home: home));
        Robot = start(null);
        GameManager.EnsureLoaded();
    }

    public Robot Robot { get; private set; }

    /// <summary>The name of the current step.</summary>
    public string Step { get; private set; } = "";

    /// <summary>The calls and remarks that were heard, in order.</summary>
    public List<string> Heard { get; } = [];

    /// <summary>These calls without the remarks that were outdated before they could be said.</summary>
    public IEnumerable<string> WithoutOutdated(IEnumerable<string> calls) =>
        calls.Where(call => Heard.Contains(call) || Talks.Find(call)?.Until is null).Order();

    /// <summary>The game is left and restarted in the middle of each of these calls.</summary>
    public HashSet<string> QuitsDuring { get; init; } = [];

    /// <summary>Runs each step, if set. It may leave in the middle of a step and do it again.</summary>
    public Action<Action<Detective>>? StepRunner { get; set; }

    /// <summary>Called after every step of the game.</summary>
    public Action? OnGameStep { get; set; }

    /// <summary>
    /// True after leaving in the middle of a step: windows have closed, and part of the step may be done already.
    /// </summary>
    public bool IsResuming { get; set; }

    /// <summary>A name that must not be on screen yet.</summary>
    public string HiddenName { get; set; } = "";

    public void Dispose() => Robot.Dispose();

    /// <summary>Plays these steps in order, and checks the screen after each.</summary>
    public void Play(params Action<Detective>[][] acts)
    {
        foreach (var step in acts.SelectMany(act => act))
        {
            Step = step.Method.Name;
            if (StepRunner is null) step(this); else StepRunner(step);
            Look(Step);
        }
    }

    /// <summary>Checks that the screen is complete and legible, and that the game has found all its files.</summary>
    public Robot Look(string what)
    {
        if (StepRunner is not null) return Robot;     // other tests check these screens
        Assert.Empty(MissingFiles());
        if (HiddenName != "") Assert.DoesNotContain(HiddenName, Robot.Words);
        return Robot.Shot($"{story}-{++shots:000}-{what}");
    }

    /// <summary>
    /// Log entries about pictures, sounds and calls that the game didn't
    /// find. Voices are left out: the builder reports lines that have none.
    /// </summary>
    string[] MissingFiles()
    {
        var log = Path.Combine(Robot.Home, "log.txt");
        if (!File.Exists(log)) return [];
        using var file = new StreamReader(new FileStream(log, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return file.ReadToEnd().Split('\n').Where(line => line.Contains(" missing") && !line.Contains("_en/") && !line.Contains("_cn/") || line.Contains(" does not exist") || line.Contains("no animation")).ToArray();
    }

    /// <summary>Restarts the game, continues from its save, and hears the next calls.</summary>
    public void Restart()
    {
        StartWith(Robot.Home);
        Robot.ContinueFromTitle().Wait(1);
        HearCalls(6);
    }

    /// <summary>Restarts the game with the saves in this folder.</summary>
    public void StartWith(string home)
    {
        Robot.Dispose();
        Robot = start(home);
        GameManager.EnsureLoaded();
    }

    // --- calls -------------------------------------------------------------------------------------------------

    string? remark;
    readonly HashSet<string> said = [];

    Robot Prepare(Robot robot)
    {
        robot.BeforeInput = () => { if (IsResuming && !isListening && !Clock.IsPaused && gameManager?.homeScene is not null && playerdata.isstarttask)
            HearCalls(0); };
        robot.Step = stage =>
        {
            stage.Step();
            var speaks = gameManager?.homeScene?.Remark;
            if (speaks is not null) said.Add(speaks.Object.GetBelow<Text>().Last().Content);
            if (remark is not null && speaks?.CallId != remark && playerdata.videotiplist.Contains(remark))
            {
                // Every line must have been shown, whatever has interrupted the
                // remark. Only opening the board that it is about ends it early.
                if (gameManager!.reasoningManager?.open is not { } board || BoardPlayer.Read(board.id).Before != remark)
                    Assert.All(Talks.Find(remark)!.Lines, line => Assert.Contains(I18N.Say(line.Text, playerdata.nickname), said));
                Heard.Add(remark);
            }
            remark = speaks?.CallId;
            OnGameStep?.Invoke();
        };
        return robot;
    }

    /// <summary>
    /// True if a call is on screen or about to come. Remarks don't count, except those in which the player leaves.
    /// </summary>
    bool IsCallExpected => Home.isshowvideo || !Home.WindowHoldsCalls && !Home.IsTakenOver && !Home.IsReadingMail
        && Home.needshowvideolist.Any(call => !HomeScene.IsRemark(call) || QuitsDuring.Contains(call.Value));

    /// <summary>Hears the calls that come now or within this time.</summary>
    public void HearCalls(double within = 3)
    {
        isListening = true;
        try { Hear(within); }
        finally { isListening = false; }
    }

    bool isListening;

    void Hear(double within)
    {
        var until = Clock.AppTime + 600;
        for (var t = 0.0; t < within || IsCallExpected; t += 0.2)
        {
            Assert.True(Clock.AppTime < until, $"Nobody calls: {string.Join(' ', Home.needshowvideolist)}");
            if (Home.Remark is { } said && QuitsDuring.Remove(said.CallId)) { Restart(); return; }
            if (Robot.Find<VideoDialog>() is { hundown: false } call)
            {
                Robot.Wait(3);
                Look("call-" + call.talk.Id);
                if (QuitsDuring.Remove(call.talk.Id)) { Restart(); return; }
                Heard.Add(call.talk.Id);
                Robot.HearCall();
                t = 0;
            }
            Robot.Wait(0.2);
        }
    }

    public void AnswerCall()
    {
        if (IsResuming && playerdata.isstarttask) return;
        Robot.Click(Robot.See<VideoTip>().btn_call);
        HearCalls();
        if (!playerdata.isstarttask) AnswerCall();
    }

    // --- evidence ----------------------------------------------------------------------------------------------

    /// <summary>Takes clues where they are on screen, in a text or as a picture.</summary>
    public void Take(params string[] clues)
    {
        foreach (var clue in clues)
        {
            if (IsResuming && Clue.IsOwned(clue)) continue;
            SceneObject? Mark() =>
                Robot.Stage.Root.GetBelow<MultiplyTextRedImage>().LastOrDefault(mark => mark.Object.ActiveInTree && mark.itemid == clue)?.Object.Children[0]
                ?? Robot.Stage.Root.GetBelow<HighLightPic>().LastOrDefault(picture => picture.Object.ActiveInTree && picture.itemid == clue)?.Object;
            Robot.Until(() => Mark() is not null, 5, $"clue {clue} on a page");
            Robot.Click(Robot.ScrollTo(Mark()!)).Wait(0.4);
            Look(clue).Click("btn_add").WaitForNote(clue);
            Robot.Until(() => !Robot.Stage.Input.IsLocked, 5).Wait(1.5);
            HearCalls(2.5);
        }
    }

    /// <summary>Searches a picture on the page, and takes what is found in it.</summary>
    public void SearchPicture(string picture, string clue)
    {
        Robot.SearchPicture(picture);
        Take(clue);
        Robot.Click(PictureDialog.FindByImage(picture)!.Object.Find("btn_close")!).Wait(0.5);
    }

    /// <summary>Drags a note from the evidence box onto a field, and checks the screen.</summary>
    public void DragNote(string clue, SceneObject field) => Robot.DragNote(clue, field, () => Look($"{clue}-carried"));

    void Fill(Component window, params string[] clues)
    {
        var fields = window.Object.GetBelow<DragInputField>().Where(field => field.Object.ActiveInTree).Take(clues.Length).Select(field => field.Object).ToArray();
        foreach (var (clue, field) in clues.Zip(fields)) DragNote(clue, field);
    }

    // --- the web -----------------------------------------------------------------------------------------------

    /// <summary>Searches for a note, and opens this page.</summary>
    public void Search(string clue, string page)
    {
        Robot.Click("tool2").Wait(1);
        if (Home.newbrowserDialog!.Tabs.Count > 1) Robot.Click(Home.newbrowserDialog.Tabs[0]).Wait(0.3);
        DragNote(clue, Robot.See("inputpanel"));
        // A call may have covered the browser, or cancelled the drag.
        if (IsResuming && Robot.Wait(1).Find("searchitem0") is null)
        {
            if (!this.CanClick(Robot.See("inputpanel"))) Robot.Click("tool2").Wait(0.5);
            DragNote(clue, Robot.See("inputpanel"));
        }
        OpenResult(page);
    }

    /// <summary>Opens a search result.</summary>
    public void OpenResult(string page)
    {
        Robot.Wait(1.5);
        Look("found");
        Robot.Click(Robot.ScrollTo(Robot.See(Tables.Pages[page].title))).Wait(2.5);
        Look(page);
        HearCalls();
    }

    /// <summary>Follows the last link on screen.</summary>
    public void FollowLink(string name = "link")
    {
        Robot.Click(Robot.ScrollTo(Robot.Stage.Root.Walk().Last(o => o.ActiveInTree && o.Name == name))).Wait(2.5);
        HearCalls();
    }

    /// <summary>Opens a locked folder of TwoDrive with a note. The folder stays open.</summary>
    public void UnlockFolder(string clue)
    {
        if (IsResuming && Robot.Find("inputObj") is null) return;
        DragNote(clue, Robot.See("inputObj"));
        Robot.Click("runBtn").Wait(0.3);
    }

    // --- tools -------------------------------------------------------------------------------------------------

    /// <summary>Asks the civil register for a person's mailbox.</summary>
    public void AskRegister(string name, string fact, string found)
    {
        if (IsResuming && Clue.IsOwned(found)) return;
        var isNew = !playerdata.getSql && !gameManager.isShowedSql;     // the register explains itself once
        Robot.Click("tool9").Wait(0.5);
        if (isNew) Robot.Click("create_btn").Wait(0.3).Click("start_Btn").Wait(0.4);
        if (IsResuming) Robot.Wait(1);
        if (!IsResuming || Robot.Find("sqlitem") is null)       // the last answer is still there
        {
            Fill(Windows.Find<SqlDialog>()!, name, fact);
            Robot.Click("sql_searchBox");
        }
        Robot.Click(Robot.See("sqlitem", 7)).WaitForNote(found).Wait(2);
        Robot.Click(Windows.Find<SqlDialog>()!.Object.Find("btn_close")!).Wait(0.5);
    }

    /// <summary>Finds out a person's password from what is known about them.</summary>
    public void CrackPassword(string name, string found)
    {
        if (IsResuming && Clue.IsOwned(found)) return;
        Robot.Click("tool5").Wait(0.7);
        DragNote(name, Robot.See("slot1").Find("Field")!);
        Robot.Click("infoBtn").Wait(1.2).Click("btn_go").Until(() => Windows.Find<PasswordDialog2>() is { HasEnded: true }, 9).Click("imgBk")
            .WaitForNote(found).Wait(2);
    }

    (string Address, string Password) mailbox;

    /// <summary>Logs in to another person's mailbox.</summary>
    public void ReadLettersOf(string address, string password)
    {
        mailbox = (address, password);
        Robot.Click("tool10").Wait(0.5);
        if (Home.browserMail is { } open) { open.ChangeAccount(); Robot.Wait(0.5); }
        Fill(Windows.Find<MailLogin>()!, address, password);
        Robot.Click(Windows.Find<MailLogin>()!.Object.Find("loginBtn")!).Wait(1.2);
    }

    /// <summary>Opens a letter, takes its clues, and goes back to the list.</summary>
    public void ReadLetter(string mail, params string[] clues)
    {
        if (IsResuming && Home.browserMail is null)
        {
            if (playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey(mail))
                Robot.Click("tool8").Wait(0.8); else ReadLettersOf(mailbox.Address, mailbox.Password);
        }
        if (IsResuming && Home.browserMail!.IsReading) Robot.Click("backButton").Wait(0.3);
        Robot.Click(I18N.instance.getValue(Tables.Letters[mail].title)).Wait(0.5);
        Look(mail);
        Take(clues);
        if (Home.browserMail is null) return;       // a clue brought a call in which the player left
        Robot.Click("backButton").Wait(0.3);
        HearCalls(0);
    }

    /// <summary>Closes the mailbox, and hears the call that was waiting for this.</summary>
    public void CloseLetters()
    {
        if (IsResuming && Home.browserMail is null) return;
        Robot.Click(Home.browserMail!.Object.Find("btn_close")!).Wait(0.5);
        HearCalls(0);
    }

    /// <summary>
    /// Calls a contact, and gives these answers where there is a choice.
    /// The window stays open, so that clues can be taken from it.
    /// </summary>
    public void Ring(string contact, params string[] answers)
    {
        Robot.Click("tool15").Wait(1);
        Look("people");
        if (IsResuming && playerdata.phoneCall.Contains(contact) && Robot.Find("contact" + contact) is null) return;
        Robot.Click(Robot.See("contact" + contact).Find("callBtn")!);
        ContinueCall(answers);
    }

    /// <summary>Continues the phone call until it is over, or until a choice for which no answer is left.</summary>
    public void ContinueCall(params string[] answers)
    {
        var talk = Robot.See<PhoneInfo>(8);
        for (var said = 0; talk.IsTalking; Robot.Wait(0.5))
        {
            if (Robot.Find("reply0") is not { Alpha: 1 }) { Robot.Press(Key.Space); continue; }
            Look("choice");
            if (said == answers.Length) return;
            Robot.Wait(1.2).Click(I18N.instance.getValue(answers[said++]));        // reads them first
        }
        Robot.Wait(1);
        Look("said");
    }

    /// <summary>
    /// Follows a person through a city: finds the face in each crowd,
    /// and takes the clue at the end of the way. The map stays open.
    /// </summary>
    public void Track(string find, int crowds)
    {
        if (IsResuming && Clue.IsOwned(find)) return;
        Robot.Click("tool13").Wait(0.5);
        HearCalls();
        Robot.Until(() => Robot.See("btn_sure").Get<Button>()!.Interactable, 10).Click("btn_sure");
        for (; crowds > 0; crowds--)
        {
            Robot.Until(() => Robot.Find("btn_question") is not null || IsResuming && Robot.Find("find" + find) is not null);
            if (Robot.Find("btn_question") is null) break;      // these crowds have been searched
            Robot.Click("btn_question").Wait(1.5).Until(() => Robot.OnScreen.Any(o => o.Name == "face_right" && o.Scale.X > 1.3f), 20).Press(Key.Space);
            Robot.Wait(3.6).Click("btn_sure").Wait(1);
        }
        Robot.Click(Robot.See("find" + find, 40)).Wait(0.5);
        Look("end-of-the-way").Click("btn_add").WaitForNote(find).Wait(2);
        HearCalls();
    }

    public void HangUp()
    {
        if (!IsResuming || Robot.Find("hangup") is not null) Robot.Click("hangup").Wait(1);
        Windows.Find<PhoneCallDialog>()?.Close();
        HearCalls();
    }

    /// <summary>Logs in to another person's chats.</summary>
    public void ReadChatsOf(string user, string password)
    {
        Robot.Click("tool1").Wait(0.5);
        Fill(Robot.See<ChatLogin>(), user, password);
        Robot.Click("^chat_login").Wait(0.2);
        Robot.See<ChatBox>(4);
        Robot.Wait(1);
    }

    /// <summary>Puts on the first disguise in the list.</summary>
    public void PutOnDisguise()
    {
        Robot.Click("tool0").Wait(0.5).Click("cam_list").Wait(0.2).Click("submitBtn");
        Robot.See<ChatBox>(3);
    }

    /// <summary>Gives right answers until the talk is over, or this many.</summary>
    public void AnswerChat(int answers = int.MaxValue)
    {
        var box = Robot.See<ChatBox>();
        if (IsResuming) Robot.Wait(3); else Robot.Until(() => !box.chatOver);
        while (!box.chatOver && answers > 0)
        {
            Robot.Wait(0.5);
            if (Robot.Find("reply0") is null) { Robot.ClickAt(Robot.Middle(box.Object)); continue; }
            Robot.Wait(0.5);
            Look("talk");
            bool Right(int i) =>
                Robot.Find($"reply{i}") is { } reply && Tables.LiveMessages.Values.First(line => line.title == reply.GetBelow<I18NText>().First().Key).TrustType != 0;
            Robot.Click($"reply{Enumerable.Range(0, 4).First(Right)}").Wait(0.7);
            answers--;
        }
    }
}
