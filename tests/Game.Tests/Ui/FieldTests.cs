/*
 * Drives text fields, password fields, their paste button and the clipboard through a robot that
 * moves the pointer and types as a player would. Each test has its own robot with two drop fields
 * on the stage, one plain and one for a password; tests of typed text add a field of their own.
 * What a player sees is read from the laid-out text, and what the game takes as the entry from
 * Content, Text or pw. The two may differ, as they do for a password.
 */
using Engine;

namespace Game.Tests;

public sealed class FieldTests : IDisposable
{
    readonly Robot robot = new();
    /// <summary>
    /// Initialisers run from top to bottom and before the constructor's body, so the robot exists
    /// when these fields are made, while GameManager.EnsureLoaded comes after them.
    /// </summary>
    readonly DragInputField field = Kit.DropField(), password = Kit.DropField(password: true);

    public FieldTests()
    {
        GameManager.EnsureLoaded();
        robot.Stage.Scene.Add(field.At(0, 100), password.At(0, -100));
    }

    public void Dispose() => robot.Dispose();

    /// <summary>
    /// Reads the text after layout instead of the content, so a password comes out as asterisks and
    /// markup that was interpreted would be missing.
    /// </summary>
    string Shown(DragInputField field) => field.txt_content.Layout.Plain;

    /// <summary>A note as it is dragged out of the notebook.</summary>
    sealed class Note(string text) : Component, IBeginDrag, IDrag, IEndDrag
    {
        /// <summary>
        /// The field that the note was over at the last move, or null. It must be kept between
        /// events, because the field that is left has to be told so.
        /// </summary>
        DragInputField? under;

        public void BeginDrag(PointerEvent e) { }

        public void Drag(PointerEvent e)
        {
            Object.Position += e.Delta;
            // The note itself lies right under the pointer, so it is left out of the search;
            // otherwise it would hide the field beneath it.
            var now = Stage.Current.Input.HitTag(e.Pixel, "inputtag", except: Object)?.Get<DragInputField>();
            // The old field hears that it is left before the new one is entered. While the note
            // stays over one field, SetEnter is called again at each move.
            if (now != under) under?.SetExit();
            (under = now)?.SetEnter();
        }

        /// <summary>
        /// Dropped beside the fields, the note has nothing under it and changes nothing.
        /// </summary>
        public void EndDrag(PointerEvent e) => under?.SetContent(text, true);
    }

    [Fact]
    public void A_dropped_note_fills_a_field_and_a_password_stays_hidden()
    {
        var note = new SceneObject("note").With(new Panel()).With(new Note("lantern")).At(-600, 0, 200, 80);
        robot.Stage.Scene.Add(note);
        var searched = "";
        field.Filled += text => searched = text;
        robot.Drag(note, field);
        // A plain field leaves pw empty, even when it is filled.
        Assert.Equal(("lantern", "lantern", ""), (Shown(field), searched, field.pw));
        robot.Drag(note, password);
        Assert.Equal(("*******", "lantern"), (Shown(password), password.pw));
    }

    /// <summary>The field keeps the focus, and gets what is typed as soon as nothing covers it.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Over_a_field_a_message_takes_return_and_nothing_is_typed_behind_it(bool isQuestion)
    {
        var (typed, read) = (Kit.TextField(), 0);
        robot.Stage.Scene.Add(typed.Object.Parent!.At(0, 300, 300, 56));
        robot.Click(typed.Object).Type("la");
        SceneObject message = null!;
        // The action reads the variable message when the button is pressed, and by then the next
        // line has filled it.
        var button = Kit.MainButton("^btn_ok", () => { read++; message.Destroy(); });
        // The two kinds of message get the return key in different ways: a plain one through its
        // button, a question through QuestionKeys. Both must behave alike here.
        message = new SceneObject("message").WithChildren((isQuestion ? button : button.PressedByKeys()).At(0, 0, 200, 50));
        if (isQuestion) message.With(new QuestionKeys(button));
        robot.Stage.Scene.Add(message);
        // The field holds "la". The x and the backspace are pressed while the message covers it,
        // return closes the message, and "mp" arrives without another click on the field, which
        // makes "lamp".
        robot.Wait(1.1).Type("x").Press(Key.Backspace).Press(Key.Enter).Wait(0.1).Type("mp");
        Assert.Equal((1, "lamp"), (read, typed.Text));
    }

    [Fact]
    public void Typed_text_is_selected_replaced_and_copied_as_everywhere()
    {
        GameManager.EnsureLoaded();
        var typed = Kit.TextField(maxLength: 200);
        robot.Stage.Scene.Add(typed.Object.Parent!.At(0, 300, 300, 56));
        robot.Click(typed.Object).Type("a lamp in every window and one more for the stairs").Wait(0.5);
        // A point 12 pixels inside the right edge of the field, at half its height.
        var right = Robot.Middle(typed.Object) + new System.Numerics.Vector2(typed.Object.ScreenRect.Width / 2 - 12, 0);
        // The end of the text is in view, and the click hits the character that is seen there.
        robot.ClickAt(right).Wait(0.5).Type("!");
        Assert.Equal("stair!s", typed.Text[^7..]);
        // The copy has to come before the backspace, which deletes the selection. The clipboard
        // then keeps the whole sentence for the paste at the end of the test.
        robot.Press(Key.A, control: true).Press(Key.C, control: true).Press(Key.Backspace);
        Assert.Equal(("", "a lamp"), (typed.Text, robot.Host.Clipboard[..6]));
        // Two steps to the left with shift held select "mp", and "st" takes its place: "lamp"
        // becomes "last".
        robot.Type("lamp").Press(Key.Left, shift: true).Press(Key.Left, shift: true).Type("st");
        Assert.Equal("last", typed.Text);
        // A click 2 pixels inside the left edge puts the caret before the first letter, so "at "
        // lands in front of "last".
        robot.Wait(0.5).ClickAt(Robot.Middle(typed.Object) - new System.Numerics.Vector2(typed.Object.ScreenRect.Width / 2 - 2, 0)).Type("at ");
        Assert.Equal("at last", typed.Text);
        // The caret goes to the end first, so the copied sentence follows "at last" without a
        // space.
        robot.Press(Key.End).Press(Key.V, control: true);
        Assert.StartsWith("at lasta lamp", typed.Text);
    }

    /// <summary>Clicks and selects as in any field, although a password is typed on a keypad.</summary>
    [Fact]
    public void A_wrong_answer_is_typed_over_also_after_a_click()
    {
        GameManager.EnsureLoaded();
        var typed = Kit.TextField();
        var keypad = new Keypad(password.PressKey, Theme.Desk).MakeKeys(Keypad.LetterRows).At(0, -360).Hide();
        password.Keypad = keypad;
        robot.Stage.Scene.Add(typed.InFrame().At(0, 300, 300, 56), keypad.Object);
        (SceneObject Field, Action MarkWrong, Func<string> Text)[] fields =
        [
            (typed.Object, () => typed.MarkWrong(), () => typed.Text),
            (password.Object, () => password.MarkWrong(new Text()), () => password.pw),
        ];
        foreach (var (field, markWrong, text) in fields)
        {
            // "gull" is marked as wrong and stays in the field until something is typed. The click
            // in between must not turn that into typing on at the end of it.
            robot.Click(field).Type("gull");
            markWrong();
            // The first letters replace the wrong answer. Half a second later a single click
            // selects nothing, so "mp" joins "la".
            robot.Wait(0.5).Click(field).Type("la").Wait(0.5).Click(field).Type("mp");
            Assert.Equal("lamp", text());
            // Two clicks in a row select the word, and "s" replaces "lamp". The pause before them
            // keeps the first from pairing with the click above.
            robot.Wait(0.5).Click(field).Click(field).Type("s");
            Assert.Equal("s", text());
            // "s" and "ea" make "sea", which is selected as a whole and replaced.
            robot.Type("ea").Press(Key.A, control: true).Type("tide");
            Assert.Equal("tide", text());
            robot.Wait(0.5).Click(field).Click(field).Press(Key.Backspace);
            Assert.Equal("", text());
        }
    }

    [Fact]
    public void Broad_letters_of_a_Chinese_keyboard_are_letters_wherever_one_types()
    {
        GameManager.EnsureLoaded();
        var typed = Kit.TextField();
        robot.Stage.Scene.Add(typed.Object.Parent!.At(0, 300, 300, 56));
        robot.Click(typed.Object).Type("Ｌａｍｐ９，灯");
        // Broad letters and digits turn into plain ones, while the broad comma and the Chinese
        // character stay as typed.
        Assert.Equal("Lamp9，灯", typed.Text);
    }

    [Fact]
    public void A_disabled_button_says_why_also_when_pressed_by_a_key()
    {
        var button = Kit.MainButton("^btn_ok").DisabledReason("^password_empty");
        button.Interactable = false;
        robot.Stage.Scene.Add(button.At(0, 300));
        // Pressing a disabled button runs no action but shows the reason, and the button still
        // swells for a moment, which the scale above 1 proves.
        button.Press();
        robot.Wait(0.1).See("^password_empty", 0);
        Assert.True(button.Object.Scale.X > 1);
        // The next key takes the reason away again.
        robot.Press(Key.Space).Wait(0.1);
        Assert.Null(robot.Find("^password_empty"));
    }

    [Theory]
    [InlineData("lantern", "lantern")]
    [InlineData("^btn_ok <b>bold</b>", "^btn_ok <b>bold</b>")]
    [InlineData("", "")]
    public void Pasted_text_is_shown_literally(string clipboard, string shown)
    {
        robot.Host.Clipboard = clipboard;
        robot.Click(field).Wait(0.3);
        // With an empty clipboard there is nothing to paste, and no button for it may appear.
        if (clipboard == "") Assert.Null(robot.Find("btn_paste")); else robot.Click("btn_paste").Wait(0.3);
        // A leading ^ elsewhere marks a text to be looked up, and <b> is markup. From the
        // clipboard both must come out character by character.
        Assert.Equal(shown, Shown(field));
        Assert.Null(robot.Find("btn_paste"));
    }

    [Fact]
    public void Typing_brings_a_word_about_the_notes_and_keeps_the_entry()
    {
        robot.Click(field).Wait(0.2);
        Assert.NotNull(robot.Find("^field_notes"));
        field.SetContent("lantern", true);
        Assert.Null(robot.Find("^field_notes"));
        // A click on a filled field doesn't bring the word about the notes back; typing does, and
        // leaves "lantern" in place and visible.
        robot.Click(field).Wait(0.2);
        Assert.Null(robot.Find("^field_notes"));
        robot.Type("x").Wait(0.2);
        Assert.NotNull(robot.Find("^field_notes"));
        Assert.Equal(("lantern", true), (Shown(field), field.txt_content.Object.ActiveInTree));
    }

    [Fact]
    public void Pasting_a_whole_book_keeps_its_beginning()
    {
        // The lantern takes two chars in a .NET string, so this makes 200,000 chars. Cutting at an
        // odd place would split the last pair, and the field would no longer end with a whole
        // lantern.
        robot.Host.Clipboard = string.Concat(Enumerable.Repeat("🏮", 100_000));
        robot.Click(field).Wait(0.3).Click("btn_paste");
        Assert.InRange(field.Content.Length, 100, 500);
        Assert.EndsWith("🏮", field.Content);
    }

    [Fact]
    public void The_clipboard_is_emptied_only_of_the_games_own_text()
    {
        Clipboard.Copy("a clue");
        // Writes to the host's clipboard directly, as another program would, so the last text
        // there isn't the one the game copied.
        robot.Host.Clipboard = "a shopping list";
        Clipboard.ClearOwn();
        Assert.Equal("a shopping list", Clipboard.Text);
        Clipboard.Copy("a clue");
        Clipboard.ClearOwn();
        Assert.Equal("", Clipboard.Text);
    }
}
