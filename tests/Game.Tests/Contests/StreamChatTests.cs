/*
 * Plays ORZ's live show from the player's side and checks what the chat, the browser, the
 * telephone and the hospital's archive make of the answers. A test opens the show at a chosen
 * point through StreamPlayer, takes the marked words of a wish as a clue, looks for the answer and
 * sends it, then reads the outcome from the shared playerdata and from what stands on the stage.
 * The order matters: a wish has to be taken before its answer can be searched for, and the archive
 * is used once the last clock runs. Waits are upper limits in seconds for the robot, so the tests
 * depend on how long the show takes to write and to move.
 */
using Engine;

namespace Game.Tests;

/// <summary>The player's chat with ORZ behind the stage, and where the answers are looked up.</summary>
public sealed class StreamChatTests
{
    /// <summary>
    /// Tram is the clue of wish 0, for which Right is granted and Near ends the show. Night is the
    /// clue that comes after three granted wishes. Thomas is the odd one out: a contact in the
    /// telephone book, not a clue.
    /// </summary>
    const string Tram = "10530", Right = "10531", Near = "10532", Night = "10597", Boy = "10559", Day = "10564", Hospital = "10565", Father = "10592", Loaf = "10598", Thomas = "3700008";

    [Theory]
    [InlineData("en", 1920, 1080, 0, 2, 5)]
    [InlineData("cn", 1440, 1080, 0, 2, 5)]
    [InlineData("en", 1440, 1080, 1, 4, 8)]
    [InlineData("cn", 1920, 1080, 1, 4, 8)]
    public void A_wish_is_looked_up_and_its_answer_sent(string language, int width, int height, params int[] wishes)
    {
        using var me = StreamPlayer.Open(language, $"stream{wishes[0]}", wishes, width, height);
        foreach (var id in wishes)
        {
            // Wishes are fetched by number rather than as the current one, so the test also fails
            // if the show brings them in another order than given to Open.
            var wish = StreamPlayer.Stream.Show.Wish(id);
            me.TakeWish(wish.Clue);
            me.FindAnswer(wish, wish.RightAnswer);
            me.SendAnswer(wish.RightAnswer);
            // A granted wish is recorded as its number and a 1, for example "2;1" for wish 2. The
            // six seconds after it let the chat move on before the next wish is awaited.
            me.Robot.Until(() => playerdata.compeletehopelist.Contains($"{id};1"), 20).Wait(6);
            me.Look("granted");
        }
    }

    [Fact]
    public void A_text_that_is_no_answer_costs_nothing_but_time()
    {
        using var me = StreamPlayer.Open("en", "elsewhere", [0, 2, 5]);
        me.TakeWish(Tram);
        // The words of the wish itself are sent back as its answer, which is neither right nor
        // near enough to lose.
        me.SendAnswer(Tram);
        me.Robot.Wait(5);
        me.Look("elsewhere");
        Assert.Contains(I18N.Say(StreamPlayer.Stream.Show.Chat.Near), me.Robot.Words);      // ORZ only says where to look
        Assert.True(StreamPlayer.Stream.IsClockRunning);
        // Nothing is recorded as an answer, the clock runs on and the field is emptied, so the
        // player can try again at once.
        Assert.Empty(playerdata.livebroadinganswerrecords);
        Assert.Equal("", me.Chat().Object.GetBelow<DragInputField>().First().Content);

        // Copied text counts as well, in capitals or not.
        me.Robot.Host.Clipboard = "  ALL change for morning ";
        // The pasted text also has blanks before and after it, which must not count. The chat has
        // closed by itself when the wish is granted, as the next check shows.
        me.Robot.Click("answer").Wait(0.3).Click("btn_paste").Wait(0.3).Press(Key.Enter).Until(() => playerdata.compeletehopelist.Contains("0;1"), 5).Wait(1);
        Assert.Null(me.Robot.Find<LiveBroadingChatBox>());
    }

    [Fact]
    public void The_player_s_name_is_written_as_it_is()
    {
        using var me = StreamPlayer.Open("en", "name", [0, 2, 5], granted: 1);
        // Texts that start with ^ are looked up as keys elsewhere in the game. A name that looks
        // like such a key has to appear letter by letter, not as the text behind the key.
        playerdata.nickname = "^menu_quit";
        me.Chat();
        me.Robot.Until(() => me.Robot.Words.Contains("^menu_quit"), 5, "the name");
    }

    /// <summary>ORZ writes on while the player aims at a marked word: the word doesn't move until the pointer has gone.</summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void New_messages_do_not_move_a_word_under_the_pointer(string language, int width, int height)
    {
        using var me = StreamPlayer.Open(language, "aim", [0, 2, 5], width, height, granted: 3);
        var view = me.Chat().Object.GetBelow<ScrollView>().First();
        // Looks the mark up afresh at each call, as it doesn't exist until ORZ has written that
        // message; until then the result is null.
        MultiplyTextRedImage? Word() => view.Object.GetBelow<MultiplyTextRedImage>().FirstOrDefault(mark => mark.itemid == Night);
        me.Robot.Until(() => Word() is not null, 40, "the marked word").Wait(1.2);
        // The place is that of the word inside the mark, and the number of lines is noted before
        // hovering, so that a later message can be told from those already there.
        var (word, lines) = (Word()!.Object.Children[0], view.Content.Children.Count);
        var at = Robot.Middle(word);
        // Another line has to arrive while the pointer rests on the word, otherwise the test would
        // prove nothing. The extra wait gives a scroll, if there were one, time to show.
        me.Robot.Hover(word).Until(() => view.Content.Children.Count > lines, 5, "his next line").Wait(1.3);
        me.Look("aimed");
        Assert.Equal(at, Robot.Middle(word));
        me.Robot.ClickAt(at).See("btn_add", 0);
        // Moving to the title takes the pointer off the word, and the view may catch up. The word
        // then stands higher, which is a smaller Y.
        me.Robot.Click("btn_add").Hover(me.Robot.See("title")).Wait(2);
        me.Look("followed");
        Assert.True(Robot.Middle(word).Y < at.Y);
        Assert.True(Clue.IsOwned(Night));
    }

    [Fact]
    public void The_chat_comes_back_from_behind_the_browser()
    {
        using var me = StreamPlayer.Open("en", "behind", [0, 2, 5]);
        me.TakeWish(Tram);
        // The chat leaves the screen by itself once the wish is taken, and the button on the
        // desktop brings it back.
        me.Robot.Until(() => me.Robot.Find<LiveBroadingChatBox>() is null, 5).Wait(5).Click("liveBroadingchatEnterBtn").See<LiveBroadingChatBox>();
        Assert.True(Home.Evidence.isshow);     // at the note that is needed now
        me.FindAnswer(StreamPlayer.Stream.Wish, Right);
        me.Robot.ShowNote(Right);
        me.Robot.Wait(1).See("barclock", 0);        // the browser covers the clock
        me.Look("evidence");
        // The chat is still open here, but behind the browser, so this click has to raise it
        // rather than close it. SendAnswer would click the button itself if it couldn't reach
        // btn_send.
        me.Robot.Click("liveBroadingchatEnterBtn").Wait(0.5);
        me.SendAnswer(Right);
        me.Robot.Until(() => playerdata.compeletehopelist.Contains("0;1"), 5);
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void An_answer_counts_wherever_on_his_chat_it_is_dropped(bool isOpen)
    {
        using var me = StreamPlayer.Open("en", "dropped" + isOpen, [0, 2, 5]);
        me.TakeWish(Tram);
        me.Robot.Until(() => me.Robot.Find<LiveBroadingChatBox>() is null, 5).Wait(5);
        // The note is filed directly, without a search, as this test is about the drop alone.
        Home.Evidence.AddNewItem(Right);
        me.Robot.Wait(3);
        if (isOpen) me.Robot.Click("liveBroadingchatEnterBtn").Wait(1);
        // The targets are deliberately not the answer field: the bar at the top if the chat is
        // open, the button on the desktop if it is closed. The drop merely fills in the answer; it
        // still has to be sent.
        me.Robot.Drag(me.Robot.ShowNote(Right), me.Robot.See(isOpen ? "btn_top" : "liveBroadingchatEnterBtn"), hold: 1).Wait(1);
        me.Look("dropped").Click("btn_send").Until(() => playerdata.compeletehopelist.Contains("0;1"), 5);
    }

    [Fact]
    public void His_chat_opens_with_the_first_click_also_right_after_a_note_was_filed()
    {
        using var me = StreamPlayer.Open("en", "filed", [0, 2, 5]);
        me.TakeWish(Tram);
        me.Robot.Until(() => me.Robot.Find<LiveBroadingChatBox>() is null, 5).Wait(5);
        Home.Evidence.AddNewItem(Near);
        me.Robot.Wait(2);
        // Clicks a place rather than an object and then looks without waiting, so a first click
        // that was swallowed isn't hidden by a second try.
        me.Robot.ClickAt(Robot.Middle(me.Robot.See("liveBroadingchatEnterBtn"))).Wait(0.5).See<LiveBroadingChatBox>(0);
    }

    [Fact]
    public void What_stands_near_the_answer_ends_the_show()
    {
        using var me = StreamPlayer.Open("en", "near", [0, 2, 5]);
        me.TakeWish(Tram);
        me.FindAnswer(StreamPlayer.Stream.Wish, Near);
        me.SendAnswer(Near);
        me.Robot.See<TaskFailed>(40);
        me.Look("failed");
        // The clues taken during the show are kept in this list, and losing takes them away.
        Assert.Empty(playerdata.temporaryhopelist);
    }

    [Fact]
    public void A_player_who_rings_the_oven_can_say_the_wrong_thing_and_read_again_what_was_said()
    {
        // With two wishes granted the third one is due, number 8, whose answer is heard on the
        // telephone and stands on no page.
        using var me = StreamPlayer.Open("en", "oven", [1, 4, 8], granted: 2);
        me.TakeWish("10550");
        // The player knows of the man, but not his number.
        Assert.DoesNotContain(PhoneBook.Listed(), contact => contact.ID.ToString() == Thomas);
        me.Search("10550", "20357");
        me.Take(StreamPlayer.NumberClue);
        // This reply is the wrong one: the talk ends without the clue, but he can be rung again.
        me.Ring(Thomas, "^phonelines_3800202_content");
        me.HangUp();
        Assert.False(Clue.IsOwned(Loaf));
        // These two replies lead to the answer, and hanging up files it even if the player took
        // nothing.
        me.Ring(Thomas, "^phonelines_3800201_content", "^phonelines_3800205_content");
        me.HangUp();        // nothing was taken from the talk
        Assert.True(Clue.IsOwned(Loaf));
        Assert.True(StreamPlayer.Stream.IsClockRunning);

        // After a restart: he has said it already.
        playerdata.temporaryhopelist.Remove(Loaf);
        gameManager.saveManager.SavePlayerData();
        me.Restart();
        me.Robot.Click(me.Robot.ShowNote("10460").Object.GetBelow<Button>().First().Object).Wait(3);
        Assert.False(Clue.IsOwned(Loaf));
        // No replies are given this time: the clue can be taken straight from the talk.
        me.Ring(Thomas);
        me.Take(Loaf);
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void The_hospital_knows_what_they_are_to_each_other(string language, int width, int height)
    {
        using var me = StreamPlayer.Open(language, "blood", [0, 2, 5], width, height, granted: 3);
        me.TakeWish(Night);
        me.FindAnswer(StreamPlayer.Stream.Wish, Day, Hospital, Boy);
        me.ChatUntil(() => StreamPlayer.Stream.IsLastClockRunning, "question");

        // The archive only describes eyes, and a search without results changes nothing.
        me.Robot.Until(() => me.Robot.Find("liveBroadingEnterBtn")?.Get<Button>() is { CanClick: true }, 10).Wait(0.5);
        me.Look("archive");
        // Blood and eyelids alone bring no result. Closing and opening the form must keep both
        // ticks, as the search below relies on them.
        me.Robot.Click("liveBroadingEnterBtn").Wait(0.7).Click("toggle_blood").Click("toggle_eyelids");
        // The ticks are kept.
        me.Robot.Click(me.Robot.See<DNADialog>().btn_close!.Object).Wait(0.5).Click("liveBroadingEnterBtn").Wait(0.7);
        var fields = me.Robot.See<DNADialog>().Object.GetBelow<DragInputField>().Select(field => field.Object).ToArray();
        me.DragNote(Day, fields[0]);
        me.DragNote(Hospital, fields[1]);
        me.Look("form");
        me.Robot.Click("btn_start").Wait(6);
        me.Look("nothing").See("^dna_kept");
        me.Robot.Wait(5);
        me.Look("again").See("^dna_kept");      // the message is on the form, too
        // With hair added the search finds samples, and the same button then starts the comparison
        // instead of a search.
        me.Robot.Click("toggle_hair").Click("btn_start").Until(() => me.Robot.Find("^dna_compare") is not null, 10).Wait(0.5);
        me.Look("two");
        me.Robot.Click("btn_start").Wait(3);
        me.Look("compared");
        me.Robot.Wait(3);
        me.Look("match");
        // The clue arrives by itself, and the form has closed by then.
        me.Robot.Until(() => Clue.IsOwned(Father) && Windows.Find<DNADialog>() is null, 10).Wait(1);

        me.SendAnswer(Father);
        me.Robot.Until(() => playerdata.compeletehopelist.Contains("10;1"), 5);
        me.ChatUntil(() => playerdata.iszhiboover, "closing");
        Assert.Null(LiveStream.OnAir);
        Assert.Contains("1500107", playerdata.Mailbox(HomeScene.OwnMailbox)!.Keys);
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void Before_Van_asks_it_is_said_where_to_look_and_on_that_page_for_what(string language, int width, int height)
    {
        using var me = StreamPlayer.Open(language, "before", [0, 2, 5], width, height, granted: 3);
        // The two hints are shown as one text until the clue is taken. After that the first stands
        // alone, and on the page itself another takes its place.
        me.Robot.Until(() => StreamPlayer.Stream.WillVanAsk).See(I18N.JoinSentences(I18N.Say("^live_before"), I18N.Say("^live_words")), 5);
        me.Look("words");
        me.TakeWish(Night);
        me.Robot.Wait(2);
        me.Look("search").See(I18N.Say("^live_before"));
        me.Search(Night, "20358");
        me.Robot.Wait(2);
        me.Look("read").See(I18N.Say("^live_line"));
        Assert.Null(PhoneBook.FirstHint);      // no hint leads to the show while the player is in it
        me.Take(Boy);
        me.ChatUntil(() => StreamPlayer.Stream.IsLastClockRunning, "question");
    }

    [Fact]
    public void The_archive_s_form_leads_to_the_page_on_which_its_facts_were_left()
    {
        using var me = StreamPlayer.Open("en", "facts", [0, 2, 5], granted: 3);
        me.TakeWish(Night);
        // Boy is enough to bring on the question. Day and Hospital are left on the page on
        // purpose, so that the form has something to lead back to.
        me.FindAnswer(StreamPlayer.Stream.Wish, Boy);
        me.ChatUntil(() => StreamPlayer.Stream.IsLastClockRunning, "question");
        me.Robot.Until(() => me.Robot.Find("liveBroadingEnterBtn")?.Get<Button>() is { CanClick: true }, 10).Wait(0.5).Click("liveBroadingEnterBtn").Wait(0.7).Click("btn_start").Wait(1);
        me.Look("empty").See("^dna_search");        // the empty form wasn't sent
        me.Robot.Host.Clipboard = "";
        // A click on the empty field opens the page where the facts were left, and both can be
        // taken there for the comparison.
        me.Robot.Click(me.Robot.See<DNADialog>().Object.GetBelow<DragInputField>().First().Object).Wait(3);
        me.Look("left");
        me.Take(Day, Hospital);
        me.CompareSamples(Day, Hospital);
    }
}
