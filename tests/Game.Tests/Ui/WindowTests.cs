/*
 * Checks how windows and panels on the desk open, close, come to the front and are dragged. Each
 * test works on an empty desk that fills the stage, on which Open puts small windows that count
 * the presses of their button and how often they finished growing. While a window grows, the
 * stage's input is locked, so most tests wait 0.3 s after opening one before they go on. The order
 * of the desk's children is the order of the windows, with the front one last.
 */
using System.Numerics;
using Engine;

namespace Game.Tests;

public sealed class WindowTests : IDisposable
{
    readonly Robot robot = new();
    readonly SceneObject desk = new("middle");

    public WindowTests()
    {
        // The player's course is set before any window is made.
        GameManager.EnsureLoaded().player.playerdata.SetCourse(1);
        robot.Stage.Scene.Add(desk.Fill());
    }

    public void Dispose() => robot.Dispose();

    sealed class Letter : CustomDialog
    {
        /// <summary>
        /// Pressed is raised by the button that Open adds, Grown when the window has reached its
        /// full size. A window closed too early keeps Grown at 0.
        /// </summary>
        public int Pressed, Grown;
        protected override void AfterShowSize() => Grown++;
    }

    Letter Open(string title, float x = 0, float y = 0)
    {
        var letter = new Letter { width = 600, height = 400 };
        // Pinned to the middle of the desk, so x and y count from there. The window has to be on
        // the desk before Show is called.
        desk.Add(Kit.Window(letter, title, [Kit.Button(title + " button", () => letter.Pressed++).Object]).Pin(0.5f, 0.5f));
        letter.At(x, y);
        letter.Show();
        return letter;
    }

    [Fact]
    public void Nothing_can_be_clicked_until_a_window_has_grown()
    {
        var under = Open("Under");
        robot.Wait(0.3);
        // At 900 to the right, a window 600 wide covers 600 to 1200 and leaves the first one, from
        // -300 to 300, uncovered. If the click on the first fails, it is because of the growing
        // and not because something lies over it.
        var over = Open("Over", 900);
        var button = Robot.Middle(under.Object.Find("Button")!);
        robot.Wait(0.1);
        Assert.Null(robot.Find("Over button"));
        robot.ClickAt(button);
        Assert.Equal((0, 0), (under.Pressed, over.Grown));
        // About a quarter of a second after opening, the window has grown and both buttons work.
        robot.Wait(0.15).Click("Over button").ClickAt(button);
        Assert.Equal((1, 1, 1), (under.Pressed, over.Pressed, over.Grown));
    }

    [Fact]
    public void What_is_hidden_before_its_pictures_are_made_appears_when_it_is_shown_again()
    {
        var page = new SceneObject("page").With(new ShowWhenReady()).WithChildren(Kit.Picture("Desktop/110001").At(0, 0, 800, 450));
        desk.Add(page);
        // One step lets the page start waiting for its picture, and it is hidden before that is
        // done. Shown again, it must still become fully opaque instead of staying invisible.
        robot.Wait(Clock.Step);
        page.Active = false;
        robot.Wait(0.1);
        page.Active = true;
        robot.Wait(0.1);
        Assert.Equal(1, page.Alpha);
    }

    [Fact]
    public void A_window_closed_while_it_grows_is_gone_and_gives_the_pointer_back()
    {
        var other = Open("Other");
        robot.Wait(0.3);
        var letter = Open("Letter", 700);
        robot.Wait(0.1);
        // Closed after a tenth of a second, in the middle of growing. Unless closing released the
        // input, the click on the other window would be lost.
        letter.Close();
        robot.Click("Other button").Wait(0.3);
        Assert.False(letter.Alive);
        Assert.Equal((1, 0), (other.Pressed, letter.Grown));

        var lost = Open("Lost");
        // Destroyed without Close, as happens when its parent goes. The lock must end here too, or
        // nothing could be pressed any more.
        lost.Object.Destroy();
        robot.Wait(0.1);
        Assert.False(robot.Stage.Input.IsLocked);
    }

    [Fact]
    public void Any_click_inside_brings_a_window_to_the_front_before_what_the_click_opens()
    {
        Letter first = Open("First"), second = Open("Second", 450, 100);
        robot.Wait(0.3).Click("First button");
        Assert.Equal(1, first.Pressed);
        // The last child is the one in front.
        Assert.Same(first.Object, desk.Children[^1]);

        // Without this flag a click leaves the window where it is in the order.
        second.isneedtolastSibling = false;
        robot.Click(second.Object.Find("img_drag")!);
        Assert.Same(first.Object, desk.Children[^1]);

        // The window comes to the front before the button's action runs. The other way round,
        // First would be moved over the Third that it has just opened.
        first.Object.Find("Button")!.Get<Button>()!.Clicked += () => Open("Third");
        robot.Click("First button").Wait(0.3);
        Assert.Equal("Third", desk.Children[^1].Find("title")!.Get<Text>()!.Content);
    }

    [Fact]
    public void The_title_bar_moves_a_window_and_never_leaves_the_screen()
    {
        var letter = Open("Letter");
        robot.Wait(0.3);
        var title = Robot.Middle(letter.Object.Find("title")!);
        robot.Drag(title, title + new Vector2(200, -50));
        // Screen pixels count downwards and scene positions upwards, so a drag by -50 in y raises
        // the window by 50.
        Assert.Equal(new Vector2(200, 50), letter.Object.Position);

        robot.Host.SetWindow(2560, 1080, false);
        // The target lies far outside the screen, and the window has to stop where its title bar
        // can still be reached.
        robot.Wait(0.1).Drag(Robot.Middle(letter.Object.Find("title")!), new Vector2(5000, 3000));
        CanBeGrabbed();
        robot.Drag(Robot.Middle(letter.Object.Find("title")!), new Vector2(900, -300));
        // Nor can it be moved under the top bar.
        Assert.Equal(HomeScene.BarHeight, letter.Object.Find("img_drag")!.ScreenRect.Top, 1f);
        robot.Host.SetWindow(1280, 720, false);     // a narrower screen shows less
        robot.Wait(0.1);
        CanBeGrabbed();

        void CanBeGrabbed()
        {
            // The middle of the title bar must lie inside the right and bottom edges.
            var handle = Robot.Middle(letter.Object.Find("img_drag")!);
            Assert.True(handle.X < robot.Host.Width && handle.Y < robot.Host.Height, $"{handle}");
        }
    }

    [Fact]
    public void A_panel_moves_within_its_limits_and_finds_its_way_back()
    {
        var drag = new UIDragDialog { limitminpos = new(-100, -100), limitmaxpos = new(300, 100) };
        var panel = new SceneObject("panel").With(new Panel()).With(drag).At(50, 0, 200, 100);
        desk.Add(panel);
        // The first drag brings the panel from 50, 0 to the middle of the desk. The second goes
        // 940 pixels right and 40 up: x stops at its limit of 300, and y arrives at 40.
        robot.Drag(panel, desk).Drag(Robot.Middle(panel), new Vector2(1900, 500));
        Assert.Equal(new Vector2(300, 40), panel.Position);
        // False leads to the origin, true to the place where the panel started.
        drag.ResetPosition(false);
        Assert.Equal(Vector2.Zero, panel.Position);
        drag.ResetPosition(true);
        Assert.Equal(new Vector2(50, 0), panel.Position);
    }

    [Fact]
    public void A_name_shows_while_the_pointer_rests_on_a_thing()
    {
        var button = Kit.IconButton("mail").Tooltip("^btn_open");
        // The window hangs 300 below the middle, so its upper edge is at -100 and the button stays
        // uncovered.
        desk.Add(button, Open("Letter", 0, -300).Object);
        robot.Hover(button).Wait(0.3).See(I18N.instance.getValue("^btn_open"));
        robot.Shot("hint").Hover(desk.Find("title")!);
        Assert.Null(robot.Find(I18N.instance.getValue("^btn_open")));
    }
}
