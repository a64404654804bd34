/*
 * Interrupts a drag or a press in many windows and checks that the objects lie as they did before.
 * Things lists what to press, which component should react and where it would be dropped, with a
 * function that opens the scene. The helpers give the objects the names used in that list. Lie
 * describes the positions as text, so that one comparison before and after covers all movable
 * objects, and not just the one in hand.
 */
using System.Numerics;
using Engine;

namespace Game.Tests;

/// <summary>When something opens during a drag, the dragged object goes back to its place, and nothing else happens.</summary>
public sealed class HeldTests
{
    /// <summary>
    /// Opens the named sample in a fresh robot and waits as long as the sample itself asks for.
    /// </summary>
    static Robot Sample(string name)
    {
        var robot = new Robot();
        var sample = Samples.Find(name)!;
        sample.Open();
        return robot.Wait(sample.After);
    }

    /// <summary>
    /// The page is set before the desktop opens, so that the board comes up on it.
    /// </summary>
    static Robot Board(string id, int page) =>
        BoardPlayer.OpenDesktop(id, state: player => player.boardpages[id] = page).OpenBoard(id);

    /// <summary>Opens the evidence box beside the browser, with a note of this form in view.</summary>
    static Robot Note(int form)
    {
        var robot = new Robot();
        Samples.OpenDesktop("");
        Samples.OpenBrowser();
        // The clue is picked by its form and must have no link. Its object is renamed so that the
        // list below can find it as "note".
        robot.ShowNote(Samples.Clue(clue => clue.form == form && clue.link == 0).ID.ToString()).Object.Name = "note";
        robot.Wait(1);
        return robot;
    }

    /// <summary>Opens a letter with a clue; the evidence box comes out when the clue is dragged.</summary>
    static Robot Letter()
    {
        var robot = Desk.OpenWithTask().Wait(1);
        Home.mailTip.Open("1500002");
        // Renames the first marked phrase, and then the bar of the evidence box, to the short
        // names used by the tests.
        robot.Wait(1.5).Stage.Root.GetBelow<MultiplyTextRedImage>().First().Object.Children[0].Name = "phrase";
        Home.notebook.Object.Find("img_drag")!.Name = "box";
        return robot;
    }

    /// <summary>
    /// What is pressed, the component that is then dragged, and where it would be dropped: empty if it is only pressed.
    /// </summary>
    public static TheoryData<string, Type, string, Func<Robot>> Things => new()
    {
        { "note", typeof(DragNoteItem), "inputpanel", () => Note(0) },
        { "note", typeof(NoteItem), "", () => Note(3) },
        { "phrase", typeof(MovingClue), "box", Letter },
        { "piece", typeof(ReasoningDragRole), "blank", () => Board("4003", 0) },
        { "dot", typeof(DragLine), "dot", () => Board("4003", 1) },
        { "card", typeof(FlipCard), "card", () => Board("4008", 0) },
        { "frame", typeof(DragFrame), "row", () => Board("4007", 1) },
        { "cloud", typeof(DragCloudItem), "talk", () => Board("4007", 4) },
        { "yulun_newsbox", typeof(YulunNewsBox), "yulunZbox", () => Sample("Dialog/Yulun/yulunDialog:cards") },
        { "item0", typeof(HackerItem), "item5", () => Sample("Dialog/Hacker/hackerdialog").ClickAt(new(900, 500)).Wait(2) },
        { "piece1", typeof(BigVoiceItem), "blank1", () => Sample("Houtai/HoutaiPanel:pieces") },
        { "RedPoint", typeof(RedPoint), "", () => Sample("Duikang/duikangDialog") },
        { "dot1", typeof(FingercodeDialog), "dot9", () => Sample("Dialog/invadephoneDialog:open").Click("app-Calendar").Wait(6) },
    };

    [Theory, MemberData(nameof(Things))]
    public void It_goes_back(string what, Type held, string over, Func<Robot> open)
    {
        using var robot = open();
        // The positions are taken once, before the first try, so each later try also shows that
        // the one before left nothing behind.
        var (input, thing, lies) = (robot.Stage.Input, robot.See(what), Lie(robot));
        Try(gameManager.saveManager.ShowPausePanel);
        Try(() => robot.Host.Inject(new InputEvent(InputKind.FocusLost)));
        // Escape is tried only on things that are dragged; for a thing that is merely pressed the
        // place to drop is empty.
        if (over != "") Try(() => robot.Press(Key.Escape));
        Assert.Null(robot.Find<PausePanel>());

        void Try(Action interrupt)
        {
            var at = Robot.Middle(thing);
            robot.Hold(at);
            // A first move of 30 to the left starts the drag before the pointer goes to the
            // target. The thing itself is excluded as a target because some pairs, such as dot and
            // dot, share one name.
            if (over != "")
                Move(robot, at - new Vector2(30, 0)).Wait(0.6).Hover(robot.OnScreen.First(o => o.Name == over && o != thing));
            // Nothing is dragged when the thing was only pressed, so the object under the pointer
            // is taken. The component may sit on it or on one of its ancestors.
            var inHand = input.Dragged ?? input.Hit(at)!;
            Assert.Contains(inHand.Ancestors().Prepend(inHand), o => o.Components.Any(held.IsInstanceOfType));
            interrupt();
            // The button is released where the pointer is, over the target, so a drag that had
            // survived would drop its object there.
            robot.Wait(0.1).Release(input.Pixel).Wait(0.2);
            Assert.Equal((null, false), (input.Dragged, input.IsLocked));
            if (robot.Find<PausePanel>() is not null) robot.Press(Key.Escape);
            // Brings the pointer back to where it was when the positions were taken, and leaves
            // time for the way home.
            Move(robot, at).Wait(1.5);
            Assert.Equal(lies, Lie(robot));
        }
    }

    [Theory]
    [InlineData("img_drag"), InlineData("knob")]
    public void What_is_only_moved_stays_where_it_was_brought(string what)
    {
        using var robot = Letter();
        // Names the first knob that is visible, as other scroll views may be hidden.
        robot.Stage.Root.GetBelow<ScrollView>().Select(view => view.Knob).OfType<SceneObject>().First(knob => knob.ActiveInTree).Name = "knob";
        var (thing, before) = (robot.See(what), Lie(robot));
        var at = Robot.Middle(thing);
        Move(robot.Hold(at), at + new Vector2(40, 40));
        var brought = Lie(robot);
        gameManager.saveManager.ShowPausePanel();
        Move(robot, at).Release(at).Press(Key.Escape).Wait(1);
        // Moves once more with the button up: an object that still followed the pointer would
        // leave its place now.
        Move(robot, at - new Vector2(40, 40)).Wait(1);
        Assert.Equal(brought, Lie(robot));
        // Shows that the drag had moved something; otherwise the line above would hold even if
        // nothing had happened.
        Assert.NotEqual(before, brought);
    }

    /// <summary>
    /// Moves the pointer and lets a moment pass, so that the game takes in the move before the next
    /// step.
    /// </summary>
    static Robot Move(Robot robot, Vector2 to)
    {
        robot.Host.Inject(new InputEvent(InputKind.Move, to.X, to.Y));
        return robot.Wait(0.05);
    }

    /// <summary>The positions of all draggable objects, threads and lines.</summary>
    static string Lie(Robot robot) =>
        string.Join('\n', robot.Stage.Scene.Walk().Where(o => o.ActiveInTree && o.Components.Any(c => c is IBeginDrag or IPointerUp and not Button or Yarn or Polyline))
        .Select(o => $"{o} {o.GetHashCode()} {Vector2.Round(o.WorldPosition)} {o.Get<Polyline>()?.Points.Count}").Order());
}
