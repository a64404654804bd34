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

/// <summary>The lessons of the first evening, the last one first. The first that can begin is the current one.</summary>
static class Lessons
{
    static readonly string NicknameClue = FindId(RowName.LessonNickname);
    static readonly string NameClue = FindId(RowName.LessonName);
    static readonly string LoafClue = FindId(RowName.LessonLoaf);
    static readonly string BirthdayClue = FindId(RowName.LessonBirthday);
    static readonly string AnswererClue = FindId(RowName.LessonAnswerer);
    static readonly string AddressClue = FindId(RowName.LessonAddress);
    static readonly string PasswordClue = FindId(RowName.LessonPassword);
    static readonly string LampClue = FindId(RowName.LessonLamp);
    static readonly string LeaderClue = FindId(RowName.LessonLeader);
    static readonly string AccountClue = FindId(RowName.LessonAccount);
    static readonly string PlaceClue = FindId(RowName.LessonPlace);

    /// <summary>Key of the sentence about the search result that leads to the profile.</summary>
    const string ResultText = "^c0_course02_1";

    // "He" is the man whom the player seeks.
    static readonly Lesson[] all =
    [
        // Handing in the case.
        new(CanBegin: () => Has(PlaceClue),
            Explain("^c0_course11_1", SpotToHandIn)),

        // The disguise.
        new(CanBegin: () => CanDisguise,
            Explain("^c0_course09_1", () => DockButton(Disguise)),
            Explain("^c0_course09_2", () => DockButton(Disguise)),
            Introduce("7", () => Windows.Find<Weizhuang>()?.Object),
            Instruct(SpotToUseDisguise)),

        // The letters in his mailbox.
        new(CanBegin: () => playerdata.loginedMail.ContainsKey(TextOf(AddressClue)),
            Explain("^c0_course14_1", SpotToLetterList),
            Explain("^c0_course14_2", SpotToLetterList),
            Instruct(SpotToReadLetters) with { PatienceTime = 7 }),

        // The login to his mailbox.
        new(CanBegin: () => Has(AddressClue) && Has(PasswordClue),
            Introduce("6", () => Windows.Find<MailLogin>()?.Object),
            Instruct(SpotToOpenMailbox)),

        // The password cracker.
        new(CanBegin: () => Has(AddressClue) && Has(NameClue),
            Explain("^c0_course06_1", () => DockButton(ComputerButtonBox.Password)),
            Explain("^c0_course06_2", () => DockButton(ComputerButtonBox.Password)),
            Introduce("5", () => Windows.Find<PasswordDialog1>()?.Object),
            Instruct(SpotToCrackPassword)),

        // The Civil Register.
        new(CanBegin: () => Has(NameClue) && Has(BirthdayClue),
            Introduce("4", () => FindVisible(Windows.Find<SqlDialog>()?.Object, "socialBox")),
            Instruct(SpotToAskRegister)),

        // The date in the picture of the loaf.
        new(CanBegin: () => Has(NameClue) && Has(LoafClue) && (Has(AnswererClue) || LoafPicture is not null),
            Introduce("3", () => LoafPicture?.Object),
            Instruct(SpotToLookCloser)),

        // His profile.
        new(CanBegin: () => ProfileTab is not null || Has(NameClue) || Has(LoafClue),
            Explain("^c0_course03_1", () => OnProfilePage(page => page.Find("txt_nickname"))),
            Introduce("2", FindNameInView),
            Instruct(SpotToTakeName, until: () => Has(NameClue)),
            Instruct(SpotToTakeLoaf, until: () => Has(LoafClue)) with { PatienceTime = 5 },
            Instruct(SpotToTakeAnswerer) with { PatienceTime = 8 }) { NeedsProfile = true },

        // The search result that leads there.
        new(CanBegin: () => SearchResult is not null,
            Explain(ResultText, () => SearchResult),
            Instruct(SpotToSearch)) { NeedsProfile = true },

        // The search for his nickname.
        new(CanBegin: () => Has(NicknameClue),
            Introduce("1", () => Home.CaseEvidence.IsOpen ? Home.CaseEvidence.Object.Find("img_drag") : null),
            Instruct(SpotToSearch)) { NeedsProfile = true },

        // The questions of the case. Then the player gets the nickname.
        new(CanBegin: () => true,
            DoOnce(() => Home.ShowQuestions()),
            Explain("^c0_course00_1", Goals),
            Explain("^c0_course00_2", Goals),
            Explain("^c0_course00_3", Goals),
            DoOnce(GiveNickname)),
    ];

    static void GiveNickname()
    {
        Home.logPanel.Open();
        Consequences.Do("clues " + NicknameClue);
    }

    // They are listed from the last one to the first, which can always begin.
    static Lesson Current => Array.Find(all, lesson => lesson.CanBegin())!;

    /// <summary>Finds the current lesson's first step that is neither done nor read. Null if there is none now.</summary>
    /// <param name="done">Steps with an action that have run already.</param>
    public static LessonStep? Next(IReadOnlySet<LessonStep> done)
    {
        return Current.Steps.FirstOrDefault(step => !IsOver(step) && step.CanShow());

        bool IsOver(LessonStep step) =>
            done.Contains(step) || playerdata.told.Contains(step.Text) || step.IsDone?.Invoke() == true;
    }

    /// <summary>Makes an explanation. It waits until the object itself is in front, because it darkens the rest.</summary>
    static LessonStep Explain(string text, Func<Spot?> findSpot)
    {
        // A spot that only leads to the object has a text of its own, such as "Close this window."
        bool IsObjectInFront() => findSpot() is { Text: "" };
        return new(() => findSpot()?.WithText(text)) { Text = text, CanShow = IsObjectInFront };
    }

    /// <summary>Makes an instruction, which stays until the player has done it or the next lesson begins.</summary>
    static LessonStep Instruct(Func<Spot?> findSpot, Func<bool>? until = null) => new(findSpot, until ?? (() => false));

    /// <summary>Makes an explanation with a drawing, for a tool that appears for the first time.</summary>
    static LessonStep Introduce(string number, Func<SceneObject?> findTool)
    {
        var text = "^c0_guide" + number;
        return new(() => findTool() is { } tool ? new(tool, text, Picture: "guide" + number) : null)
        {
            Text = text,
            CanShow = () => findTool() is { ActiveInTree: true } tool && IsInFront(tool),
        };
    }

    static LessonStep DoOnce(Action act) => new(() => null) { Action = act };

    static bool Has(string clue) => Clue.IsOwned(clue);

    /// <summary>True once the player can borrow a face for a chat: the man's role and account are known.</summary>
    public static bool CanDisguise => Has(LeaderClue) && Has(AccountClue);

    static string TextOf(string clue) => Clue.Text(Clue.Row(clue)!);

    public static string FirstSearchTerm => TextOf(NicknameClue);

    // The methods below return what to click next to reach a goal, or null if there is nothing to point at.

    /// <summary>What to click next to put a clue into a tool: the tool's button on the clue's note, or the way there.</summary>
    static Spot? SpotToPut(string clue, int into, string text) => NotePart(clue, "note-tool" + into, text);

    // --- the browser -------------------------------------------------------------------------------------------

    static string ProfileId => FindId(RowName.LessonPage);
    static TabBrowser? ProfileTab => Home.Browser?.Tabs.FirstOrDefault(tab => tab.PageKey == ProfileId);

    /// <summary>True if the player needs the profile and has found it before, but it isn't open.</summary>
    public static bool IsProfileMissing
    {
        get
        {
            var wasFound = playerdata.told.Contains(ResultText) || playerdata.seen.Contains(NameClue);
            return wasFound && Current.NeedsProfile && ProfileTab is null;
        }
    }

    public static void ReopenProfile()
    {
        var page = Tables.Pages.Values.First(page => page.Jump.Ids().Contains(ProfileId));
        Home.ReopenPage(page.ID.ToString());
    }

    static Spot? SearchResult => InWindow(Browser, FindVisible(Home.Browser?.currenttab?.Page, "searchitem0"));

    /// <summary>What to click next to search for the nickname: copy it, open the browser, paste it, choose the result.</summary>
    static Spot? SpotToSearch()
    {
        if (SearchResult is { } found) return found.WithText("^c0_course02_3");
        var isCopied = Clipboard.Text.Trim() == TextOf(NicknameClue);
        if (!isCopied) return NotePart(NicknameClue, "btn_copy", "^c0_course01_2", textIfBoxClosed: "^c0_course01_1");
        if (Home.Browser is not { } browser) return DockButton(Browser, "^c0_course01_3");
        var field = FindVisible(browser.currenttab?.Page, "inputpanel");
        var pasteButton = FindVisible(field, "btn_paste");      // appears in the field
        var homeButton = browser.Object.Find("btn_home");       // leads to the field from other pages
        return InWindow(Browser, pasteButton ?? field ?? homeButton, "^c0_course01_4");
    }

    /// <summary>Points at a part of the profile page. If the browser doesn't show the page, points at the way there.</summary>
    static Spot? OnProfilePage(Func<SceneObject, SceneObject?> findPart)
    {
        if (ProfileTab is not { } tab) return SpotToSearch();
        if (!tab.isactive) return InWindow(Browser, tab, "^course_back");       // another tab is in front
        return InWindow(Browser, findPart(tab.Page));
    }

    /// <summary>The real name on the profile page, once the player can see it and before it is pressed.</summary>
    static SceneObject? FindNameInView()
    {
        if (Has(NameClue) || ProfileTab is not { isactive: true }) return null;
        var nameOrTakeButton = FindPhrase(NameClue);        // a press on the name shows the button that takes it
        var isPressed = nameOrTakeButton?.Name == "btn_add";
        if (isPressed || !IsInView(nameOrTakeButton)) return null;
        return nameOrTakeButton;
    }

    static Spot? SpotToTakeName() => OnProfilePage(_ => FindPhrase(NameClue))?.WithText("^c0_course03_2");

    static Spot? SpotToTakeLoaf()
    {
        var isLoafInView = IsInView(FindPicture(LoafClue));
        var text = isLoafInView ? "^c0_course04_1" : "^c0_course03_3";
        return OnProfilePage(_ => FindPicture(LoafClue))?.WithText(text);
    }

    static Spot? SpotToTakeAnswerer() => OnProfilePage(_ => FindPhrase(AnswererClue))?.WithText("^c0_course03_4");

    // --- tools -------------------------------------------------------------------------------------------------

    static PictureDialog? LoafPicture => PictureDialog.FindByImage(Clue.Row(LoafClue)!.image);

    /// <summary>What to click next to find the date in the picture of the loaf.</summary>
    static Spot? SpotToLookCloser()
    {
        if (LoafPicture is not { } picture) return NotePart(LoafClue, "btn_open", "^c0_course04_2");
        if (FindPhrase(BirthdayClue) is { } date) return InWindow(date, "^c0_course04_4");
        if (picture.HasSearchBegun) return null;        // nothing to click until the search has found the date
        return InWindow(picture.Object.Find("searchInfo"), "^c0_course04_3");
    }

    /// <summary>What to click next to find the person in the Civil Register. The last step is checked first.</summary>
    static Spot? SpotToAskRegister()
    {
        if (Windows.Find<SqlDialog>() is not { } register) return DockButton(Persons, "^c0_course05_2");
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

    /// <summary>What to click next to crack the password: fill the cracker, start it, or take the result.</summary>
    static Spot? SpotToCrackPassword()
    {
        // This window searches for the password, after the player has filled and started the other one.
        if (Windows.Find<PasswordDialog2>() is { } search)
        {
            if (!search.HasEnded) return null;
            var hasFoundPassword = search.Password != "";
            if (hasFoundPassword) return InWindow(FindVisible(search, "imgBk"), "^c0_course13_1");
        }
        if (Windows.Find<PasswordDialog1>() is not { } cracker) return DockButton(ComputerButtonBox.Password, "^c0_course06_3");
        var canStart = cracker.percent >= 100;      // enough clues are in its slots
        if (canStart) return InWindow(ComputerButtonBox.Password, cracker.Object.Find("btn_go"), "^c0_course06_6");
        var hasName = cracker.Object.Find("slot1")!.Get<PasswordItem>()!.itemid == NameClue;
        if (!hasName) return SpotToPut(NameClue, into: ComputerButtonBox.Password, "^c0_course06_4");
        var importButton = cracker.Object.Find("infoBtn");      // puts in the other clues
        return InWindow(ComputerButtonBox.Password, importButton, "^c0_course06_5");
    }

    /// <summary>What to click next to open the mailbox: fill in the address and the password, and log in.</summary>
    static Spot? SpotToOpenMailbox()
    {
        if (Windows.Find<MailLogin>() is not { } login) return DockButton(ComputerButtonBox.MailLogin, "^c0_course07_1");
        var fields = login.Object.GetBelow<DragInputField>().ToArray();
        var hasAddress = fields[0].Content == TextOf(AddressClue);
        var hasPassword = fields[1].Content == TextOf(PasswordClue);
        if (!hasAddress) return SpotToPut(AddressClue, into: ComputerButtonBox.MailLogin, "^c0_course15_1");
        if (!hasPassword) return SpotToPut(PasswordClue, into: ComputerButtonBox.MailLogin, "^c0_course15_2");
        return InWindow(ComputerButtonBox.MailLogin, login.Object.Find("loginBtn"), "^c0_course15_3");
    }

    /// <summary>The mailbox that the lesson is about, if it is open.</summary>
    static BrowserMail? Mailbox
    {
        get
        {
            if (Home.browserMail is not { } mailbox) return null;
            var isHis = mailbox.Mailbox == TextOf(AddressClue);
            return isHis ? mailbox : null;
        }
    }

    /// <summary>Points at the list of letters, unless the player is reading one.</summary>
    static Spot? SpotToLetterList()
    {
        if (Mailbox is not { } mailbox) return null;
        var isReading = FindVisible(mailbox, "backButton") is not null;
        return isReading ? null : InWindow(ComputerButtonBox.MailLogin, mailbox.Object.Find("contentBox"));
    }

    /// <summary>What to click next to find the clues in the letters. The last step is checked first.</summary>
    static Spot? SpotToReadLetters()
    {
        if (Mailbox is not { } mailbox) return SpotToOpenMailbox();
        // Never empty: with the leader and the account the next lesson begins.
        var missing = new[] { LampClue, LeaderClue, AccountClue }.Where(clue => !Has(clue)).ToArray();
        // Clues in the open letter come first.
        var clue = missing.FirstOrDefault(clue => FindPhrase(clue) is not null) ?? missing[0];
        if (FindPhrase(clue) is { } phrase) return InWindow(ComputerButtonBox.MailLogin, phrase, "^c0_course14_4");
        var wayBack = FindVisible(mailbox, "backButton");
        if (wayBack is not null) return InWindow(ComputerButtonBox.MailLogin, wayBack, "^course_back");
        var letter = mailbox.Object.GetBelow<MailList>().FirstOrDefault(HasClue);
        if (letter is null) return InWindow(ComputerButtonBox.MailLogin, mailbox.Object.Find("inbox"), "^course_back");
        var text = clue == LampClue ? "^c0_course14_5" : "^c0_course14_3";
        return InWindow(ComputerButtonBox.MailLogin, letter.Object, text);

        bool HasClue(MailList row) => Tables.Letters[row.Id].highlight.Ids().Contains(clue);
    }

    static Spot? SpotToUseDisguise()
    {
        if (Windows.Find<ChatLogin>() is { IsEntering: true }) return null;
        if (Home.weizhuangDialog is { } chat) return SpotInDisguisedChat(chat);
        if (Windows.Find<Weizhuang>() is not { } partnerList)
            return DockButton(Disguise, Weizhuang.HasNewPartner ? "^c0_course09_3" : "^c0_course09_4");
        var startButton = partnerList.Object.Find("submitBtn")!;
        var isPartnerChosen = startButton.Get<Button>()!.Interactable;
        if (isPartnerChosen) return InWindow(Disguise, startButton, "^c0_course10_4");
        return InWindow(Disguise, partnerList.Object.Find("cam_list"), "^c0_course10_1");
    }

    static Spot? SpotInDisguisedChat(ChatBox chat)
    {
        if (!chat.chatOver) return null;
        if (FindPhrase(PlaceClue) is { } place) return InWindow(Disguise, place, "^c0_course10_2");
        return InWindow(Disguise, chat.btn_close!, "^c0_course10_3");
    }

    /// <summary>What to click next to hand in the case: the button for that, or the dock's button that leads there.</summary>
    static Spot? SpotToHandIn()
    {
        if (!Home.CaseEvidence.CanSubmit) return null;
        var button = Home.CaseEvidence.IsOpen
            ? Home.CaseEvidence.Object.Find("btn_submit")
            : FindVisible(Home.QuestionPanel.Object, "btn_handin");
        return button is null ? DockButton(Evidence) : new(button);
    }
}
