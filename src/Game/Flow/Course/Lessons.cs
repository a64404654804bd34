using Data;
using Engine;
using static Game.ComputerButtonBox;
using static Game.Spots;

namespace Game;

/// <summary>One sentence of a lesson.</summary>
/// <param name="Where">What it points at; null when there is nothing to point at just now.</param>
/// <param name="Until">What the player does about it; null when it only tells something.</param>
sealed record Step(Func<Spot?> Where, Func<bool>? Until = null)
{
    /// <summary>Seconds in which the player may find it alone.</summary>
    public float Patience { get; init; }

    /// <summary>It comes up only while this is so.</summary>
    public Func<bool> When { get; init; } = () => true;

    /// <summary>Done in place of a sentence.</summary>
    public Action? Act { get; init; }

    /// <summary>What it tells. Whoever has read it isn't told again, also not after a break.</summary>
    public string Text { get; init; } = "";
}

/// <param name="Begins">The player has what the lesson needs.</param>
sealed record Lesson(Func<bool> Begins, params Step[] Steps);

/// <summary>
/// The lessons of the first evening, the last one first: the player is in the first of them that can begin. So whoever
/// finds a way of their own is not led back.
/// </summary>
static class Lessons
{
    static readonly string Nickname = Named(RowName.LessonNickname)[0], RealName = Named(RowName.LessonName)[0], Loaf = Named(RowName.LessonLoaf)[0], Birthday = Named(RowName.LessonBirthday)[0],
        Answerer = Named(RowName.LessonAnswerer)[0], Address = Named(RowName.LessonAddress)[0], Password = Named(RowName.LessonPassword)[0], Lamp = Named(RowName.LessonLamp)[0],
        Leader = Named(RowName.LessonLeader)[0], Account = Named(RowName.LessonAccount)[0], Place = Named(RowName.LessonPlace)[0];

    static readonly Lesson[] all =
    [
        new(() => Has(Place), Tell("^c0_course11_1", HandIn)),
        new(() => KnowsAFace,
            Tell("^c0_course09_1", () => Tool(Disguise)), Tell("^c0_course09_2", () => Tool(Disguise)),
            Guide("7", () => Windows.Find<Weizhuang>()?.Object), Do(BeHim)),
        new(() => playerdata.loginedMail.ContainsKey(Words(Address)),
            Tell("^c0_course14_1", Letters), Tell("^c0_course14_2", Letters), Do(ReadLetters) with { Patience = 7 }),
        new(() => Has(Address) && Has(Password), Guide("6", () => Windows.Find<MailLogin>()?.Object), Do(OpenLetterBox)),
        new(() => Has(Address) && Has(RealName),
            Tell("^c0_course06_1", () => Tool(ComputerButtonBox.Password)), Tell("^c0_course06_2", () => Tool(ComputerButtonBox.Password)),
            Guide("5", () => Windows.Find<PasswordDialog1>()?.Object), Do(Crack)),
        new(() => Has(RealName) && Has(Birthday),
            Guide("4", () => Seen(Windows.Find<SqlDialog>()?.Object, "socialBox")), Do(AskRegister)),
        new(() => Has(RealName) && Has(Loaf) && (Has(Answerer) || LoafPicture is not null),
            Guide("3", () => LoafPicture?.Object), Do(LookCloser)),
        new(() => Page is not null || Has(RealName) || Has(Loaf),
            Tell("^c0_course03_1", () => OnPage(page => page.Find("txt_nickname"))),
            Guide("2", () => !Has(RealName) && Page is { isactive: true } && Phrase(RealName) is { Name: not "btn_add" } name && IsInView(name) ? name : null),
            Do(() => OnPage(_ => Phrase(RealName))?.Saying("^c0_course03_2"), () => Has(RealName)),
            Do(() => OnPage(_ => Picture(Loaf))?.Saying(IsInView(Picture(Loaf)) ? "^c0_course04_1" : "^c0_course03_3"), () => Has(Loaf)) with { Patience = 5 },
            Do(() => OnPage(_ => Phrase(Answerer))?.Saying("^c0_course03_4")) with { Patience = 8 }),
        new(() => Results is not null, Tell("^c0_course02_1", () => Results), Tell("^c0_course02_2", () => Results), Do(Search)),
        new(() => Has(Nickname), Guide("1", () => Home.notebook.isshow ? Home.notebook.Object.Find("img_drag") : null), Do(Search)),
        new(() => true, Once(() => Home.StartTask2()),
            Tell("^c0_course00_1", Goals), Tell("^c0_course00_2", Goals), Tell("^c0_course00_3", Goals),
            Once(() => { Home.logPanel.Open(); Consequences.Do("clues " + Nickname); })),
    ];

    /// <summary>The sentence that the player needs now.</summary>
    public static Step? Next(IReadOnlySet<Step> done) => Array.Find(all, lesson => lesson.Begins())!.Steps.FirstOrDefault(step => !done.Contains(step) && !playerdata.told.Contains(step.Text) && step.When() && step.Until?.Invoke() != true);

    /// <summary>Waits until the thing itself is in front: the way there would darken what the player is at.</summary>
    static Step Tell(string text, Func<Spot?> where) => new(() => where()?.Saying(text)) { When = () => where() is { Text: "" }, Text = text };
    static Step Do(Func<Spot?> where, Func<bool>? until = null) => new(where, until ?? (() => false));

    /// <summary>Introduces a tool, as soon as it is on the desk.</summary>
    static Step Guide(string number, Func<SceneObject?> what) =>
        new(() => what() is { } there ? new Spot(there, $"^c0_guide{number}", $"guide{number}") : null) { When = () => what() is { ActiveInTree: true } there && IsInFront(there), Text = $"^c0_guide{number}" };

    static Step Once(Action act) => new(() => null) { Act = act };

    static bool Has(string clue) => Clue.Owned(clue);

    /// <summary>Who he is, and where he chats: then somebody's face can be borrowed.</summary>
    public static bool KnowsAFace => Has(Leader) && Has(Account);

    static string Words(string clue) => Clue.Text(Clue.Row(clue)!);

    /// <summary>All that the player has to search for, at the beginning.</summary>
    public static string FirstWord => Words(Nickname);

    // --- the browser -------------------------------------------------------------------------------------------

    static TabBrowser? Page => Home.newbrowserDialog?.Tabs.FirstOrDefault(tab => tab.PageKey == Named(RowName.LessonPage)[0]);
    static Spot? Results => Home.newbrowserDialog?.currenttab?.Page.Find("searchitem0") is { ActiveInTree: true } row ? In(Browser, row) : null;

    static Spot? Search()
    {
        if (Results is { } found) return found.Saying("^c0_course02_3");
        if (Clipboard.Text.Trim() != Words(Nickname)) return Note(Nickname, "btn_copy", "^c0_course01_2", "^c0_course01_1");
        if (Home.newbrowserDialog is not { } browser) return Tool(Browser, "^c0_course01_3");
        var field = Seen(browser.currenttab?.Page, "inputpanel");
        return In(Browser, Seen(field, "btn_paste") ?? field ?? browser.Object.Find("btn_home"), "^c0_course01_4");
    }

    /// <summary>Something on his page, or the way back to it.</summary>
    static Spot? OnPage(Func<SceneObject, SceneObject?> what) => Page switch
    {
        null => Search(),
        { isactive: false } tab => In(Browser, tab, "^course_back"),
        { } tab => In(Browser, what(tab.Page)),
    };

    // --- tools -------------------------------------------------------------------------------------------------

    static PictureDialog? LoafPicture => PictureDialog.Showing(Clue.Row(Loaf)!.image);

    static Spot? LookCloser()
    {
        if (LoafPicture is not { } picture) return Note(Loaf, "btn_open", "^c0_course04_2");
        return Phrase(Birthday) is { } date ? In(date, "^c0_course04_4") : In(picture.IsSearching ? null : picture.Object.Find("searchInfo"), "^c0_course04_3");
    }

    static Spot? AskRegister()
    {
        if (Windows.Find<SqlDialog>() is not { } register) return Tool(Persons, "^c0_course05_2");
        if ((Seen(register, "create_btn") ?? Seen(register, "start_Btn")) is { } intro) return In(Persons, intro);
        if (Seen(register, "sqlitem") is { } row) return In(Persons, Offer(row), "^c0_course12_1");
        if (Seen(register, "searchAgain") is { } again) return In(Persons, again, "^course_again");
        if (Seen(register, "sql_searchBox") is not { } search) return null;
        return !register.HasName ? Note(RealName, "note-tool9", "^c0_course05_3")
            : !register.HasFact ? Note(Birthday, "note-tool9", "^c0_course05_4")
            : In(Persons, search, "^c0_course05_5");
    }

    static Spot? Crack()
    {
        if (Windows.Find<PasswordDialog2>() is { } run && (run.pw != "" || !run.passEnd)) return run.passEnd ? In(Seen(run, "btn_add") ?? Seen(run, "imgBk"), "^c0_course13_1") : null;
        if (Windows.Find<PasswordDialog1>() is not { } cracker) return Tool(ComputerButtonBox.Password, "^c0_course06_3");
        if (cracker.percent >= 100) return In(ComputerButtonBox.Password, cracker.Object.Find("btn_go"), "^c0_course06_6");
        return cracker.Object.Find("slot1")!.Get<PasswordItem>()!.itemid != RealName
            ? Note(RealName, "note-tool5", "^c0_course06_4")
            : In(ComputerButtonBox.Password, cracker.Object.Find("infoBtn"), "^c0_course06_5");
    }

    static Spot? OpenLetterBox()
    {
        if (Windows.Find<MailLogin>() is not { } login) return Tool(ComputerButtonBox.MailLogin, "^c0_course07_1");
        var fields = login.Object.GetBelow<DragInputField>().ToArray();
        foreach (var (clue, field, text) in new[] { (Address, fields[0], "^c0_course15_1"), (Password, fields[1], "^c0_course15_2") })
            if (field.Content != Words(clue)) return Note(clue, "note-tool10", text);
        return In(ComputerButtonBox.MailLogin, login.Object.Find("loginBtn"), "^c0_course15_3");
    }

    static BrowserMail? Client => Home.browserMail is { } client && client.userMail == Words(Address) ? client : null;
    /// <summary>The list of letters; nobody is disturbed who reads one.</summary>
    static Spot? Letters() => Client is { } client && Seen(client, "backButton") is null ? In(ComputerButtonBox.MailLogin, client.Object.Find("contentBox")) : null;

    static Spot? ReadLetters()
    {
        if (Client is not { } client) return OpenLetterBox();
        var missing = new[] { Lamp, Leader, Account }.Where(clue => !Has(clue)).ToArray();
        // What stands in the open letter comes first, whatever it is.
        var clue = missing.FirstOrDefault(clue => Phrase(clue) is not null) ?? missing.FirstOrDefault(Account);
        if (Phrase(clue) is { } phrase) return In(ComputerButtonBox.MailLogin, phrase, "^c0_course14_4");
        if (Seen(client, "backButton") is { } back) return In(ComputerButtonBox.MailLogin, back, "^course_back");
        if (client.Object.GetBelow<MailList>().FirstOrDefault(row => gameManager.dataManager.dic15[row.Id].highlight.Ids().Contains(clue)) is not { } row) return In(ComputerButtonBox.MailLogin, client.Object.Find("inbox"), "^course_back");
        return In(ComputerButtonBox.MailLogin, row.Object, clue == Lamp ? "^c0_course14_5" : "^c0_course14_3");
    }

    static Spot? BeHim()
    {
        if (Windows.Find<ChatLogin>() is { IsEntering: true }) return null;
        if (Home.weizhuangDialog is { } chat)
            return !chat.chatOver ? null : Phrase(Place) is { } place ? In(Disguise, place, "^c0_course10_2") : In(Disguise, chat.btn_close!, "^c0_course10_3");
        if (Windows.Find<Weizhuang>() is not { } list) return Tool(Disguise, Weizhuang.IsSomebodyNew ? "^c0_course09_3" : "^c0_course09_4");
        var start = list.Object.Find("submitBtn")!;
        return start.Interactable && start.Get<Button>()!.Interactable ? In(Disguise, start, "^c0_course10_4") : In(Disguise, list.Object.Find("cam_list"), "^c0_course10_1");
    }

    static Spot? HandIn()
    {
        if (!Home.notebook.CanSubmit) return null;
        var button = Home.notebook.isshow ? Home.notebook.Object.Find("btn_submit") : Seen(Home.goalDialog.Object, "btn_handin");
        return button is null ? Tool(Evidence) : new(button);
    }
}
