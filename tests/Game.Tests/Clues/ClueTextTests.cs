/*
 * Puts texts with marked clue phrases on a real desktop and takes the clues by click or by drag.
 * Page builds a text on a card, Pieces finds the visible marks in it, and the robot presses a mark
 * and then the button btn_add in the offer that appears. Results are read from
 * playerdata.itemlist, from the goals and from the colours of the marks. A taken clue needs a
 * moment to reach the evidence box, so most checks follow a wait.
 */
using System.Numerics;
using Engine;

namespace Game.Tests;

/// <summary>Clue phrases in a text: how they are found, marked and taken.</summary>
public class ClueTextTests
{
    /// <summary>
    /// Starts with an empty list of clues, so a test can compare the whole list with what it has
    /// taken.
    /// </summary>
    static Robot Open(string language = "en") => Desk.Open(language: language, state: player => player.isstarttask = true);

    /// <summary>Puts a clue text on the desktop, as a window would.</summary>
    static MultiplyText Page(Robot robot, float width, params (string Clue, string Phrase)[] clues) =>
        Page(robot, "^mails_1500002_info1", width, clues);

    /// <summary>
    /// Words that begin with ^ are looked up as a text key, and others are shown as they stand.
    /// </summary>
    static MultiplyText Page(Robot robot, string words, float width, params (string Clue, string Phrase)[] clues)
    {
        var text = Kit.ClueText();
        // The same words are set again for each clue, which adds one more marked phrase to the
        // text.
        foreach (var (clue, phrase) in clues) text.SetContent3(words.StartsWith('^') ? I18N.instance.getValue(words) : words, clue, phrase);
        // The card is 40 wider than asked and the text keeps 20 free on both sides, so width is
        // the width of the text itself: 190 gives a card of 230.
        Home.middle.Add(Kit.Card().At(0, 0, width + 40, 700).WithChildren(text.AlongTop(top: 20, height: 0, sides: 20)));
        robot.Wait(0.1);
        return text;
    }

    /// <summary>
    /// A mark has one child for each line its phrase touches, so a phrase broken over two lines
    /// yields two pieces. Inactive children are left out.
    /// </summary>
    static IEnumerable<SceneObject> Pieces(MultiplyText text) =>
        text.MultiplyImageList.SelectMany(mark => mark.Object.Children).Where(piece => piece.ActiveInTree);

    // The widths break the phrase over two lines in the second case of each language.
    [Theory]
    [InlineData("en", "Edwin Snyder", 700, 1)]
    [InlineData("en", "Edwin Snyder", 190, 2)]
    [InlineData("cn", "Edwin Snyder", 700, 1)]
    [InlineData("cn", "Edwin Snyder", 140, 2)]
    [InlineData("tc", "Edwin Snyder", 700, 1)]
    [InlineData("tc", "Edwin Snyder", 140, 2)]
    public void A_phrase_is_taken_by_its_words(string language, string phrase, float width, int pieces)
    {
        using var robot = Open(language);
        var text = Page(robot, width, ("10001", phrase));
        Assert.Equal(pieces, Pieces(text).Count());

        // The last piece is pressed here and the first one further down, as either has to stand
        // for the whole phrase.
        robot.ClickAt(Robot.Middle(Pieces(text).Last())).Click("btn_add");
        robot.Until(() => playerdata.itemlist.Contains("10001"), 1, "the clue in the box");
        robot.Wait(2);
        Assert.False(Stage.Current.Input.IsLocked);
        // This one clue is worth 10 percent of the goal.
        Assert.Equal(10, Home.goalDialog.goalitemlist["2000002"].percent);

        // The phrase stays marked, but can't be taken again.
        robot.ClickAt(Robot.Middle(Pieces(text).First()));
        Assert.False(robot.See("btn_add").Get<Button>()!.Interactable);

        // After the clue is removed it can be taken again.
        robot.ClickAt(new(960, 1000)).Wait(0.5);
        // Removing the clue has to free its phrase in the page that is already open.
        Home.notebook.DeleteSpecialItem("10001");
        robot.ClickAt(Robot.Middle(Pieces(text).First()));
        Assert.True(robot.See("btn_add").Get<Button>()!.Interactable);
    }

    [Fact]
    public void One_text_holds_several_clues_and_each_is_offered_for_itself()
    {
        using var robot = Open();
        // Both names occur twice, and the second offer has to replace the first. Just Kapil is
        // taken, so Edwin must not slip in with it.
        Page(robot, "Edwin knows Kapil. Edwin likes Kapil.", 700, ("10001", "Edwin"), ("10002", "Kapil"));
        robot.ClickPhrase("Edwin").Wait(0.4);
        robot.ClickPhrase("Kapil").Wait(0.4);       // a press on the next phrase moves on to it
        robot.Click("btn_add").Wait(2);
        Assert.Equal(["10002"], playerdata.itemlist);
    }

    [Fact]
    public void Reading_goes_on_while_a_clue_is_put_in()
    {
        using var robot = Open();
        Page(robot, "Edwin knows Kapil.", 700, ("10001", "Edwin"), ("10002", "Kapil"));
        // The letter is 3000 high in a window of 400, so there is something to scroll.
        var letter = Kit.Scroll(Kit.Group("letter").At(0, 0, 400, 3000));
        Home.middle.Add(letter.At(-600, 0, 400, 400));
        robot.ClickPhrase("Edwin").Wait(0.4).Click("btn_add");
        // There is no wait after btn_add: scrolling has to work while the first note is still
        // moving.
        robot.Scroll(letter, -2);
        Assert.True(letter.Offset > 0);

        robot.ClickPhrase("Kapil").Wait(0.8);       // while the first note is still on its way
        robot.Click("btn_add").Wait(2);
        // The order is checked too: the second clue must not overtake the first.
        Assert.Equal(["10001", "10002"], playerdata.itemlist);
    }

    [Fact]
    public void Marking_phrases_takes_effect_in_the_open_letter()
    {
        using var robot = Open();
        // The mark is fetched before the setting changes, so the check is about a page that is
        // already open and not one built afterwards.
        var mark = Pieces(Page(robot, 700, ("10001", "Edwin Snyder"))).Single().Get<Graphic>()!;
        Assert.Equal(0, mark.Color.Alpha);
        gameManager.IsShowRedTip = true;
        robot.Wait(0.3);
        Assert.NotEqual(0, mark.Color.Alpha);
    }

    [Fact]
    public void Without_underlined_phrases_nothing_lights_up_under_the_pointer()
    {
        using var robot = Open();
        var mark = Pieces(Page(robot, 700, ("10001", "Edwin Snyder"))).Single();
        // The pointer goes elsewhere first, so that it enters the mark anew and both measurements
        // start alike.
        byte Light()
        {
            robot.Hover(Home.goalDialog).Wait(0.3).Hover(mark).Wait(0.3);
            return mark.Get<Graphic>()!.Color.Alpha;
        }
        Assert.NotEqual(0, Light());
        playerdata.isstartselectnored = true;
        Assert.Equal(0, Light());
        // The phrase no longer lights up, but pressing it still brings the offer.
        robot.ClickPhrase("Edwin Snyder").Wait(0.4).See("btn_add");
    }

    [Fact]
    public void Every_open_page_shows_whether_its_clue_is_owned()
    {
        using var robot = Open();
        var mark = Pieces(Page(robot, 700, ("10001", "Edwin Snyder"))).Single().Get<Graphic>()!;
        // The clue doesn't come from this page, so its mark has to follow the evidence box and not
        // a press on the phrase.
        Home.notebook.AddNewItem("10001");      // from another page
        robot.Wait(2);
        Assert.NotEqual(0, mark.Color.Alpha);
        Home.notebook.DeleteSpecialItem("10001");
        robot.Wait(0.3);
        Assert.Equal(0, mark.Color.Alpha);
    }

    [Fact]
    public void A_press_elsewhere_takes_nothing_and_counts_for_what_lies_there()
    {
        using var robot = Open();
        Page(robot, 700, ("10001", "Edwin Snyder"));
        robot.ClickPhrase("Edwin Snyder").Wait(0.4);
        // One press has two effects: it closes the offer and opens the browser.
        robot.ClickAt(Robot.Middle(robot.See("tool2"))).Wait(0.4);
        Assert.Null(robot.Find("btn_add"));
        Assert.Empty(playerdata.itemlist);
        Assert.NotNull(Home.newbrowserDialog);
    }

    // The phrase is broken over two lines.
    [Theory]
    [InlineData(0, 190, true)]
    [InlineData(1, 190, true)]
    [InlineData(0, 400, false)]     // its first line is at the top edge of the screen
    public void The_offer_is_directly_above_the_pressed_line(int line, float up, bool isAbove)
    {
        using var robot = Open();
        var text = Page(robot, "A narrow column about Edwin Snyder, with more lines below.", 190, ("10001", "Edwin Snyder"));
        // With 190 the card stays where it is. With 400 it moves by 210, which leaves no room
        // above the first line, so the offer has to go below it.
        text.Object.Parent!.Position += new Vector2(0, up - 190);
        var pressed = Pieces(text).ElementAt(line).ScreenRect;
        var hand = new Vector2(pressed.MidX, pressed.MidY);
        robot.ClickAt(hand).Wait(0.4).Shot($"offer-{line}-{up}");
        var offer = robot.See("buttons").ScreenRect;
        // The gap between line and offer has to be 1 to 10 pixels, on whichever side the offer is.
        Assert.InRange(isAbove ? pressed.Top - offer.Bottom : offer.Top - pressed.Bottom, 1, 10);
        // The hand has to be over the left half of the offer, at least 20 pixels from its edge.
        Assert.InRange(hand.X - offer.Left, 20, offer.Width / 2);

        robot.ClickAt(hand + new Vector2(12, 3)).Wait(0.4).See("buttons");      // a double click doesn't take the clue
        Assert.Empty(playerdata.itemlist);
    }

    [Fact]
    public void The_rim_of_the_offer_takes_the_clue_too()
    {
        using var robot = Open();
        Page(robot, 700, ("10001", "Edwin Snyder"));
        robot.ClickPhrase("Edwin Snyder").Wait(0.4);
        var offer = robot.See("buttons").ScreenRect;
        // Three pixels inside the left edge of the offer, at half its height.
        robot.ClickAt(new(offer.Left + 3, offer.MidY)).Wait(3);
        Assert.Equal(["10001"], playerdata.itemlist);
        Assert.Null(robot.Find("btn_add"));
    }

    [Fact]
    public void A_phrase_can_be_carried_into_the_box()
    {
        using var robot = Open();
        Page(robot, 700, ("10001", "Edwin Snyder"));
        // Dropped here, the phrase misses the box and nothing is taken. The second drop, further
        // right, lands in it.
        robot.Drag(robot.PlaceOf("Edwin Snyder"), new Vector2(1000, 900)).Wait(1);
        Assert.Empty(playerdata.itemlist);
        robot.Drag(robot.PlaceOf("Edwin Snyder"), new Vector2(1700, 600)).Wait(2);
        Assert.Equal(["10001"], playerdata.itemlist);
    }

    /// <summary>
    /// The cases are an unknown clue, a phrase that isn't in the text, an empty phrase, the clue 0,
    /// and a word too long for the width of 200 with the phrase in its middle.
    /// </summary>
    [Theory]
    [InlineData("Nobody knows this clue.", "99999", "this clue")]
    [InlineData("The phrase is not here.", "10001", "somewhere else")]
    [InlineData("No phrase at all.", "10001", "")]
    [InlineData("No clue at all.", "0", "clue")]
    [InlineData("Donaudampfschifffahrtselektrizitätenhauptbetriebswerkbauunterbeamtengesellschaft", "10001", "hauptbetrieb")]
    public void Odd_content_shows_its_text_and_takes_nothing_by_itself(string words, string clue, string phrase)
    {
        using var robot = Open();
        var text = Page(robot, words, 200, (clue, phrase));
        // Marking must not lose or change a character, even where a long word has to be broken.
        Assert.Equal(words, text.Words.Layout.Plain);
        robot.ClickAt(Robot.Middle(text)).Wait(1);
        Assert.Empty(playerdata.itemlist);
    }

    [Fact]
    public void Collecting_waits_while_the_owner_holds_it_back()
    {
        using var robot = Open();
        var text = Page(robot, 700, ("10001", "Edwin Snyder"));
        // The flag belongs to the text and can be set after it was built. While it is false, a
        // press on the phrase brings no offer.
        text.iscanaddtoitem = false;
        robot.ClickPhrase("Edwin Snyder").Wait(0.4);
        Assert.Null(robot.Find("btn_add"));
    }

    [Fact]
    public void A_picture_gives_its_clues_together()
    {
        using var robot = Open();
        var picture = Kit.CluePicture("Image/c1_roster");
        picture.SetContent("10070");
        // Further clues are joined with an asterisk. One press gives the picture's own clue first
        // and then these two in their order.
        picture.otheritemid = "10001*10002";
        Home.middle.Add(picture.At(0, 0, 400, 400));
        robot.Click(picture).Wait(0.4).Click("btn_add").Wait(4);
        Assert.Equal(["10070", "10001", "10002"], playerdata.itemlist);
        Assert.True(robot.See("img_sign").ActiveInTree);
    }
}
