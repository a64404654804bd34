using Data;

namespace Game.Tests;

/// <summary>The small icons on a note open the tools that can do something with it.</summary>
public class NoteToolTests
{
    [Theory]
    [InlineData("110000"), InlineData("110001"), InlineData("110002"), InlineData("110003"), InlineData("110004"), InlineData("110005")]
    public void Notes_tell_all_their_uses(string chapter)
    {
        using var robot = Desk.OpenWithTask(chapter);
        var data = gameManager.dataManager;
        var clues = data.GetAllItems(chapter);
        playerdata.itemlist = [.. clues.Select(clue => clue.ID.ToString())];
        var untold = new List<string>();
        foreach (var language in new[] { LanguageCode.EN, LanguageCode.CN })
        {
            I18N.instance.setLanguage(language.ToString());
            foreach (var clue in clues)
                untold.AddRange(Uses(clue).Except(clue.label.Ids().Select(int.Parse)).Where(tool => Home.computerButtonBox.Object.Find("tool" + tool) is not null)
                    .Select(tool => $"{clue.ID} {Clue.FullText(clue)}: {tool}"));
        }
        Assert.Empty(untold.Distinct());

        IEnumerable<int> Uses(DATA1 clue)
        {
            var text = Clue.Text(clue);
            if (clue.form is 3 or 4 || text == "") yield break;
            bool Is(string said) => said != "" && I18N.Say(said).Equals(text, StringComparison.OrdinalIgnoreCase);
            var accounts = data.GetData14ByEventid(chapter);
            if (clue.link == 0 && data.GetSearchResults(chapter, text).Any(page => Is(page.method) || page.URL.Contains(text)) || accounts.Any(account => account.type == 1 && (Is(account.user) || Clue.IsPassword(clue) && Is(account.password))))
                yield return ComputerButtonBox.Browser;
            if (accounts.Any(account => account.type == 2 && (Is(account.user) || Clue.IsPassword(clue) && Is(account.password))))
                yield return ComputerButtonBox.MailLogin;
            if (accounts.Any(account => account.type == 3 && (Is(ChatLogin.NameOf(account)) || Clue.IsPassword(clue) && Is(account.password))))
                yield return ComputerButtonBox.Chat;
            if (clue.passwordnumber != 0) yield return ComputerButtonBox.Password;
            // The register has something to tell about this person.
            if (data.GetAllSqlItem(chapter).Any(person => person.itemid.Ids().Length > 0 && !person.itemid.Ids().Contains(clue.ID.ToString()) && (Is(person.name0) || new[] { person.email0, person.hitalkid, person.birth, person.birth_en, person.tel }.Any(Is))))
                yield return ComputerButtonBox.Persons;
        }
    }

    [Fact]
    public void The_word_of_a_locked_letter_goes_to_that_letter()
    {
        const string mailbox = "toney.new@posthorn.nine";
        using var robot = Desk.Open("110003", state: player => (player.isstarttask, player.itemlist, player.loginedMail) = (true, ["10225", "10231"], new() { [mailbox] = "Ferry516" })).Wait(2);
        foreach (var isOpen in new[] { false, true })
        {
            robot.Click(robot.ShowNote("10225").Object.Find("note-tool10")!).Wait(1);
            Assert.Equal((mailbox, "HZRAPDLN"), (Home.browserMail!.Mailbox, robot.See("mail_code").GetBelow<DragInputField>().First().Content));
        }
        robot.Click("btn_sure").Wait(0.5);
        Assert.Null(robot.Find("mail_code"));
    }

    [Fact]
    public void A_locked_letter_leads_to_the_board_that_gives_its_password()
    {
        const string mailbox = "toney.new@posthorn.nine";
        using var robot = BoardPlayer.OpenDesktop("4004", state: player => player.loginedMail = new() { [mailbox] = "Ferry516" });
        Clipboard.Copy("");
        Home.Evidence.Show();
        robot.Wait(1);
        Windows.Open<BrowserMail>(client => client.StartWith("1500045")).Login(mailbox, "Ferry516");
        robot.Wait(1);
        robot.Click(robot.See("mail_code").GetBelow<DragInputField>().First().Object).Type("HZR").Wait(2).Shot("lock-board");
        robot.Click("btn_tuili").See("btn_begin", 5);
    }

    [Fact]
    public void The_hook_comes_to_a_note_when_it_leads_somewhere()
    {
        using var robot = Desk.Open("110004", state: player => (player.isstarttask, player.itemlist) = (true, ["10336", "10341"])).Wait(2);
        var note = robot.ShowNote("10336").Object;
        Assert.Null(note.Find("note-tool12"));
        playerdata.itemlist.Add("10438");
        robot.Wait(1.5);
        Assert.Null(note.Find("note-tool12"));      // the notes below would move away from the pointer
        robot.Hover(Home.hB3Top).Wait(1.5);
        Assert.NotNull(note.Find("note-tool12"));
    }

    [Fact]
    public void A_chat_number_leaves_the_chats_that_are_open()
    {
        using var robot = Desk.Open(state: player => (player.isstarttask, player.itemlist) = (true, ["10005"])).Wait(2);
        robot.Click("tool1").Wait(0.5).Click("choiceAccount").Wait(0.4).Click("loginBtn").Wait(2.5).See<ChatBox>();
        robot.Click(robot.ShowNote("10005").Object.Find("note-tool1")!).Wait(0.8);
        Assert.Equal(("tb500311", ""), (robot.See<ChatLogin>().Object.GetBelow<DragInputField>().First().Content, robot.See<ChatLogin>().Object.GetBelow<DragInputField>().Last().pw));
    }
}
