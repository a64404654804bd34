using Data;
using Engine;
using static Game.ComputerButtonBox;
using static Game.Spots;

namespace Game;

/// <summary>A sentence of a lesson, or an action in its place.</summary>
/// <param name="FindSpot">Finds the object to point at; null if there is none at the moment.</param>
/// <param name="IsDone">True once the player has done what the sentence asks for; null for an explanation.</param>
sealed record LessonStep(Func<Spot?> FindSpot, Func<bool>? IsDone = null)
{
    /// <summary>Seconds before the sentence appears, so that the player can find the way alone.</summary>
    public float PatienceTime { get; init; }

    /// <summary>The sentence appears only while this is true.</summary>
    public Func<bool> CanShow { get; init; } = () => true;

    /// <summary>Runs once instead of a sentence.</summary>
    public Action? Action { get; init; }

    public bool IsExplanation => IsDone is null && Action is null;

    /// <summary>Key of an explanation. It is saved when it was read, so that it doesn't appear again.</summary>
    public string Text { get; init; } = "";
}

/// <summary>A lesson about one task of the first evening.</summary>
/// <param name="CanBegin">True if the player has what the lesson needs.</param>
sealed record Lesson(Func<bool> CanBegin, params LessonStep[] Steps)
{
    /// <summary>True if the lesson is about the profile of the man who is sought, or the way there.</summary>
    public bool NeedsProfile { get; init; }
}

/// <summary>
/// The lessons of the first evening, the last one first. The first one that can
/// begin is the current one, so a player who finds another way isn't led back.
/// </summary>
static class Lessons
{
    static readonly string NicknameClue = FindIds(RowName.LessonNickname)[0], NameClue = FindIds(RowName.LessonName)[0], LoafClue = FindIds(RowName.LessonLoaf)[0], BirthdayClue = FindIds(RowName.LessonBirthday)[0],
        AnswererClue = FindIds(RowName.LessonAnswerer)[0], AddressClue = FindIds(RowName.LessonAddress)[0], PasswordClue = FindIds(RowName.LessonPassword)[0], LampClue = FindIds(RowName.LessonLamp)[0],
        LeaderClue = FindIds(RowName.LessonLeader)[0], AccountClue = FindIds(RowName.LessonAccount)[0], PlaceClue = FindIds(RowName.LessonPlace)[0];

    /// <summary>Key of the sentence about the search result that leads to the profile.</summary>
    const string ResultsText = "^c0_course02_1";

    static readonly Lesson[] all =
    [
        new(() => Has(PlaceClue), Explain("^c0_course11_1", SpotToHandIn)),
        new(() => CanDisguise,
            Explain("^c0_course09_1", () => Tool(Disguise)), Explain("^c0_course09_2", () => Tool(Disguise)),
            Introduce("7", () => Windows.Find<Weizhuang>()?.Object), Instruct(SpotToUseDisguise)),
        new(() => playerdata.loginedMail.ContainsKey(TextOf(AddressClue)),
            Explain("^c0_course14_1", LetterList), Explain("^c0_course14_2", LetterList), Instruct(SpotToReadLetters) with { PatienceTime = 7 }),
        new(() => Has(AddressClue) && Has(PasswordClue), Introduce("6", () => Windows.Find<MailLogin>()?.Object), Instruct(SpotToOpenMailbox)),
        new(() => Has(AddressClue) && Has(NameClue),
            Explain("^c0_course06_1", () => Tool(ComputerButtonBox.Password)), Explain("^c0_course06_2", () => Tool(ComputerButtonBox.Password)),
            Introduce("5", () => Windows.Find<PasswordDialog1>()?.Object), Instruct(SpotToCrackPassword)),
        new(() => Has(NameClue) && Has(BirthdayClue),
            Introduce("4", () => FindVisible(Windows.Find<SqlDialog>()?.Object, "socialBox")), Instruct(SpotToAskRegister)),
        new(() => Has(NameClue) && Has(LoafClue) && (Has(AnswererClue) || LoafPicture is not null),
            Introduce("3", () => LoafPicture?.Object), Instruct(SpotToLookCloser)),
        new(() => ProfilePage is not null || Has(NameClue) || Has(LoafClue),
            Explain("^c0_course03_1", () => OnProfilePage(page => page.Find("txt_nickname"))),
            Introduce("2", () => !Has(NameClue) && ProfilePage is { isactive: true } && FindPhrase(NameClue) is { Name: not "btn_add" } name && IsInView(name) ? name : null),
            Instruct(() => OnProfilePage(_ => FindPhrase(NameClue))?.WithText("^c0_course03_2"), () => Has(NameClue)),
            Instruct(() => OnProfilePage(_ => FindPicture(LoafClue))?.WithText(IsInView(FindPicture(LoafClue)) ? "^c0_course04_1" : "^c0_course03_3"), () => Has(LoafClue)) with { PatienceTime = 5 },
            Instruct(() => OnProfilePage(_ => FindPhrase(AnswererClue))?.WithText("^c0_course03_4")) with { PatienceTime = 8 }) { NeedsProfile = true },
        new(() => SearchResult is not null, Explain(ResultsText, () => SearchResult), Instruct(SpotToSearch)) { NeedsProfile = true },
        new(() => Has(NicknameClue), Introduce("1", () => Home.notebook.isshow ? Home.notebook.Object.Find("img_drag") : null), Instruct(SpotToSearch)) { NeedsProfile = true },
        new(() => true, DoOnce(() => Home.StartTask2()),
            Explain("^c0_course00_1", Goals), Explain("^c0_course00_2", Goals), Explain("^c0_course00_3", Goals),
            DoOnce(() => { Home.logPanel.Open(); Consequences.Do("clues " + NicknameClue); })),
    ];

    // They are listed from the last one to the first, which can always begin.
    static Lesson Current => Array.Find(all, lesson => lesson.CanBegin())!;

    /// <summary>
    /// Finds the first step of the current lesson that is neither done nor read. Null if there is none at the moment.
    /// </summary>
    /// <param name="done">Steps with an action that have run already.</param>
    public static LessonStep? Next(IReadOnlySet<LessonStep> done)
    {
        return Current.Steps.FirstOrDefault(step => !IsOver(step) && step.CanShow());

        bool IsOver(LessonStep step) =>
            done.Contains(step) || playerdata.told.Contains(step.Text) || step.IsDone?.Invoke() == true;
    }

    /// <summary>
    /// Makes an explanation. It waits until the object itself is in front:
    /// pointing at the way there would darken the player's current window.
    /// </summary>
    static LessonStep Explain(string text, Func<Spot?> where) =>
        new(() => where()?.WithText(text)) { CanShow = () => where() is { Text: "" }, Text = text };

    /// <summary>Makes an instruction, which stays until the player has done it or the next lesson begins.</summary>
    static LessonStep Instruct(Func<Spot?> where, Func<bool>? until = null) => new(where, until ?? (() => false));

    /// <summary>Makes an explanation with a drawing, for a tool that appears for the first time.</summary>
    static LessonStep Introduce(string number, Func<SceneObject?> what)
    {
        var text = "^c0_guide" + number;
        return new(() => what() is { } tool ? new Spot(tool, text, Picture: "guide" + number) : null)
        {
            CanShow = () => what() is { ActiveInTree: true } tool && IsInFront(tool),
            Text = text,
        };
    }

    static LessonStep DoOnce(Action act) => new(() => null) { Action = act };

    static bool Has(string clue) => Clue.IsOwned(clue);

    /// <summary>True once the player can borrow a face for a chat: the man's role and account are known.</summary>
    public static bool CanDisguise => Has(LeaderClue) && Has(AccountClue);

    static string TextOf(string clue) => Clue.Text(Clue.Row(clue)!);

    /// <summary>The first search term that the player needs.</summary>
    public static string FirstSearchTerm => TextOf(NicknameClue);

    // The methods below are asked again and again: each returns what the player
    // has to click next to reach a goal, or null if there is nothing to point at.

    /// <summary>What to click next to put a clue into a tool: the tool's button on the clue's note, or the way there.</summary>
    static Spot? SpotToPut(string clue, int into, string text) => NotePart(clue, "note-tool" + into, text);

    // --- the browser -------------------------------------------------------------------------------------------

    static string ProfileId => FindIds(RowName.LessonPage)[0];
    static TabBrowser? ProfilePage => Home.newbrowserDialog?.Tabs.FirstOrDefault(tab => tab.PageKey == ProfileId);

    /// <summary>True if the player needs the profile and has found it before, but it isn't open.</summary>
    public static bool IsProfileMissing
    {
        get
        {
            var wasFound = playerdata.told.Contains(ResultsText) || playerdata.seen.Contains(NameClue);
            return wasFound && Current.NeedsProfile && ProfilePage is null;
        }
    }

    public static void ReopenProfile()
    {
        var page = Tables.Pages.Values.First(page => page.Jump.Ids().Contains(ProfileId));
        Home.ReopenPage(page.ID.ToString());
    }

    static Spot? SearchResult =>
        Home.newbrowserDialog?.currenttab?.Page.Find("searchitem0") is { ActiveInTree: true } row ? InWindow(Browser, row) : null;

    /// <summary>What to click next to search for the nickname: copy it, open the browser, paste it, choose the result.</summary>
    static Spot? SpotToSearch()
    {
        if (SearchResult is { } found) return found.WithText("^c0_course02_3");
        var isCopied = Clipboard.Text.Trim() == TextOf(NicknameClue);
        if (!isCopied) return NotePart(NicknameClue, "btn_copy", "^c0_course01_2", textIfBoxClosed: "^c0_course01_1");
        if (Home.newbrowserDialog is not { } browser) return Tool(Browser, "^c0_course01_3");
        var field = FindVisible(browser.currenttab?.Page, "inputpanel");
        var pasteButton = FindVisible(field, "btn_paste");      // appears in the field
        var homeButton = browser.Object.Find("btn_home");       // leads to the field from other pages
        return InWindow(Browser, pasteButton ?? field ?? homeButton, "^c0_course01_4");
    }

    /// <summary>Points at a part of the profile page, or at the way back to it.</summary>
    static Spot? OnProfilePage(Func<SceneObject, SceneObject?> what) => ProfilePage switch
    {
        null => SpotToSearch(),
        { isactive: false } tab => InWindow(Browser, tab, "^course_back"),
        { } tab => InWindow(Browser, what(tab.Page)),
    };

    // --- tools -------------------------------------------------------------------------------------------------

    static PictureDialog? LoafPicture => PictureDialog.FindByImage(Clue.Row(LoafClue)!.image);

    /// <summary>What to click next to find the date in the picture of the loaf.</summary>
    static Spot? SpotToLookCloser()
    {
        if (LoafPicture is not { } picture) return NotePart(LoafClue, "btn_open", "^c0_course04_2");
        if (FindPhrase(BirthdayClue) is { } date) return InWindow(date, "^c0_course04_4");
        return picture.HasSearchBegun ? null : InWindow(picture.Object.Find("searchInfo"), "^c0_course04_3");
    }

    /// <summary>
    /// What to click next to find the person in the Civil Register: put in the name
    /// and the birthday, search, take the result. The last step is checked first.
    /// </summary>
    static Spot? SpotToAskRegister()
    {
        if (Windows.Find<SqlDialog>() is not { } register) return Tool(Persons, "^c0_course05_2");
        // On the two pages before the search, which need no text.
        var nextPageButton = FindVisible(register, "create_btn") ?? FindVisible(register, "start_Btn");
        if (nextPageButton is not null) return InWindow(Persons, nextPageButton);
        if (FindVisible(register, "sqlitem") is { } row) return InWindow(Persons, ButtonOrClue(row), "^c0_course12_1");
        if (FindVisible(register, "searchAgain") is { } again) return InWindow(Persons, again, "^course_again");
        if (FindVisible(register, "sql_searchBox") is not { } search) return null;       // still searching
        if (!register.HasName) return SpotToPut(NameClue, into: Persons, "^c0_course05_3");
        if (!register.HasFact) return SpotToPut(BirthdayClue, into: Persons, "^c0_course05_4");
        return InWindow(Persons, search, "^c0_course05_5");
    }

    /// <summary>
    /// What to click next to crack the password: put clues into the
    /// cracker, start it, take the result. The last step is checked first.
    /// </summary>
    static Spot? SpotToCrackPassword()
    {
        if (Windows.Find<PasswordDialog2>() is { } run)
        {
            if (!run.passEnd) return null;      // still at work
            var result = FindVisible(run, "imgBk");
            var takeButton = FindVisible(run, "btn_add");       // appears when the result is clicked
            if (run.pw != "") return InWindow(takeButton ?? result, "^c0_course13_1");
            // Without a result the player tries again.
        }
        if (Windows.Find<PasswordDialog1>() is not { } cracker) return Tool(ComputerButtonBox.Password, "^c0_course06_3");
        if (cracker.percent >= 100) return InWindow(ComputerButtonBox.Password, cracker.Object.Find("btn_go"), "^c0_course06_6");
        var hasName = cracker.Object.Find("slot1")!.Get<PasswordItem>()!.itemid == NameClue;
        if (!hasName) return SpotToPut(NameClue, into: ComputerButtonBox.Password, "^c0_course06_4");
        var importButton = cracker.Object.Find("infoBtn");      // puts in the other clues
        return InWindow(ComputerButtonBox.Password, importButton, "^c0_course06_5");
    }

    /// <summary>What to click next to open the mailbox: fill in the address and the password, and log in.</summary>
    static Spot? SpotToOpenMailbox()
    {
        if (Windows.Find<MailLogin>() is not { } login) return Tool(ComputerButtonBox.MailLogin, "^c0_course07_1");
        var fields = login.Object.GetBelow<DragInputField>().ToArray();
        foreach (var (clue, field, text) in new[] { (AddressClue, fields[0], "^c0_course15_1"), (PasswordClue, fields[1], "^c0_course15_2") })
            if (field.Content != TextOf(clue)) return SpotToPut(clue, into: ComputerButtonBox.MailLogin, text);
        return InWindow(ComputerButtonBox.MailLogin, login.Object.Find("loginBtn"), "^c0_course15_3");
    }

    /// <summary>The mailbox that the lesson is about, if it is open.</summary>
    static BrowserMail? Client => Home.browserMail is { } client && client.userMail == TextOf(AddressClue) ? client : null;

    /// <summary>Points at the list of letters, unless the player is reading one.</summary>
    static Spot? LetterList() =>
        Client is { } client && FindVisible(client, "backButton") is null ? InWindow(ComputerButtonBox.MailLogin, client.Object.Find("contentBox")) : null;

    /// <summary>
    /// What to click next to find the clues in the letters: open the mailbox, its inbox and
    /// a letter with a missing clue, and take the clue. The last step is checked first.
    /// </summary>
    static Spot? SpotToReadLetters()
    {
        if (Client is not { } client) return SpotToOpenMailbox();
        // Never empty: with the leader and the account the next lesson begins.
        var missing = new[] { LampClue, LeaderClue, AccountClue }.Where(clue => !Has(clue)).ToArray();
        // Clues in the open letter come first.
        var clue = missing.FirstOrDefault(clue => FindPhrase(clue) is not null) ?? missing[0];
        if (FindPhrase(clue) is { } phrase) return InWindow(ComputerButtonBox.MailLogin, phrase, "^c0_course14_4");
        if (FindVisible(client, "backButton") is { } back) return InWindow(ComputerButtonBox.MailLogin, back, "^course_back");
        var letters = Tables.Letters;
        var row = client.Object.GetBelow<MailList>().FirstOrDefault(row => letters[row.Id].highlight.Ids().Contains(clue));
        if (row is null) return InWindow(ComputerButtonBox.MailLogin, client.Object.Find("inbox"), "^course_back");
        return InWindow(ComputerButtonBox.MailLogin, row.Object, clue == LampClue ? "^c0_course14_5" : "^c0_course14_3");
    }

    /// <summary>What to click next to chat in disguise and find out the place.</summary>
    static Spot? SpotToUseDisguise()
    {
        if (Windows.Find<ChatLogin>() is { IsEntering: true }) return null;
        if (Home.weizhuangDialog is { } chat)
        {
            if (!chat.chatOver) return null;
            if (FindPhrase(PlaceClue) is { } place) return InWindow(Disguise, place, "^c0_course10_2");
            return InWindow(Disguise, chat.btn_close!, "^c0_course10_3");
        }
        if (Windows.Find<Weizhuang>() is not { } partnerList)
            return Tool(Disguise, Weizhuang.HasNewPartner ? "^c0_course09_3" : "^c0_course09_4");
        var startButton = partnerList.Object.Find("submitBtn")!;
        var isPartnerChosen = startButton.Get<Button>()!.Interactable;
        return isPartnerChosen ? InWindow(Disguise, startButton, "^c0_course10_4") : InWindow(Disguise, partnerList.Object.Find("cam_list"), "^c0_course10_1");
    }

    /// <summary>What to click next to hand in the case.</summary>
    static Spot? SpotToHandIn()
    {
        if (!Home.notebook.CanSubmit) return null;
        var button = Home.notebook.isshow ? Home.notebook.Object.Find("btn_submit") : FindVisible(Home.goalDialog.Object, "btn_handin");
        return button is null ? Tool(Evidence) : new(button);
    }
}
