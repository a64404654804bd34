/*
 * Checks the life of a scene on a headless screen: the moments of components, routines, tweens,
 * input, scrolling and painting. Each test has its own host, stage and log; small components write
 * what happens to them into the log, and the test compares its order. Input goes into the host in
 * pixels and is seen by the next step, so the helpers inject and step together. Painting tests
 * compare a partial repaint with a full one, byte by byte. Stage.Strict and Clock.IsPaused are
 * static, so a test that changes them has to put them back.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine.Tests;

public class SceneTests
{
    readonly HeadlessHost host = new(1920, 1080);
    readonly Stage stage;
    readonly List<string> log = [];

    public SceneTests()
    {
        // Strict is static and outlives a test, so it is set before each stage is made. Tests that
        // expect a fault switch it off themselves.
        Stage.Strict = true;
        stage = new Stage(host);
    }

    sealed class Probe(List<string> log, string name) : Component
    {
        protected override void Created() => log.Add(name + " created");
        protected override void Enabled() => log.Add(name + " enabled");
        protected override void Started() => log.Add(name + " started");
        protected override void Frame() => log.Add(name + " frame");
        protected override void Disabled() => log.Add(name + " disabled");
        protected override void Destroyed() => log.Add(name + " destroyed");
    }

    /// <summary>
    /// Runs whole steps until the time is reached, so the last one may go past it. The small
    /// tolerance keeps rounding in the sum from adding one step too many.
    /// </summary>
    void Steps(double seconds) { for (var t = 0.0; t < seconds - 1e-6; t += Clock.Step) stage.Step(); }

    [Fact]
    public void Moments_come_in_order_and_all_are_created_before_any_is_started()
    {
        var parent = new SceneObject("a").With(new Probe(log, "a")).WithChildren(new SceneObject("b").With(new Probe(log, "b")));
        stage.Scene.Add(parent);
        // Adding creates and then enables the whole tree at once, without a step. Only starting
        // waits for the first step.
        Assert.Equal(["a created", "b created", "a enabled", "b enabled"], log);
        log.Clear();
        stage.Step();
        Assert.Equal(["a started", "b started", "a frame", "b frame"], log);
        log.Clear();
        parent.Destroy();
        Assert.False(parent.Alive);
        Assert.Contains(parent, stage.Scene.Children);      // until the end of the frame
        stage.Step();
        Assert.DoesNotContain(parent, stage.Scene.Children);
        // Here the order goes object by object, parent first, while creating and enabling go
        // through the whole tree one moment at a time. Frame entries are left out because they
        // don't matter to this order.
        Assert.Equal(["a disabled", "a destroyed", "b disabled", "b destroyed"], log.Where(l => !l.EndsWith("frame")));
    }

    [Fact]
    public void Nothing_moves_on_in_a_scene_that_was_left()
    {
        var (o, steps) = (new SceneObject("lamp"), 0);
        stage.Scene.Add(o);
        // The tween loops without end, so nothing but leaving the scene can stop it.
        Tween.Run(o, 1, _ => steps++).Loop();
        Steps(0.1);
        Assert.NotEqual(0, steps);
        stage.Load("nowhere");
        stage.Step();
        // The count is cleared only after the step in which the scene changes, so a last call
        // during the change does no harm.
        steps = 0;
        Steps(0.1);
        Assert.Equal((false, 0), (o.Alive, steps));
    }

    sealed class Builder(SceneObject under, SceneObject made) : Component
    {
        protected override void Created() => under.Add(made);
    }

    [Fact]
    public void What_a_component_adds_while_it_is_created_is_created_too()
    {
        var layer = new SceneObject("layer");
        var made = new SceneObject("made").With(new Probe(log, "made"));
        // The builder sits on the parent of the layer and is created first, so it adds to a layer
        // that is not created yet. The new object must still get its moments, and get them once.
        stage.Scene.Add(new SceneObject("scene").With(new Builder(layer, made)).WithChildren(layer));
        Assert.Equal(["made created", "made enabled"], log);
    }

    sealed class Template(SceneObject under, List<string> log) : Component
    {
        [Template("Tests/inner")] static SceneObject Inner() => new SceneObject().With(new Marker());
        /// <summary>
        /// Made is read as soon as Create returns, so "ready" is logged only if the marker's
        /// Created has run by then, although the layer above it is still waiting for its own.
        /// </summary>
        protected override void Created() =>
            log.Add(Templates.Create("Tests/inner", under)!.Get<Marker>()!.Made ? "ready" : "raw");
    }

    sealed class Marker : Component
    {
        public bool Made;
        protected override void Created() => Made = true;
    }

    [Fact]
    public void What_a_template_gives_is_created_even_while_its_parent_is_not()
    {
        // Makes the method marked as a template known under its name before the component asks for
        // it.
        Templates.Register(typeof(SceneTests).Assembly);
        var layer = new SceneObject("layer");
        stage.Scene.Add(new SceneObject().With(new Template(layer, log)).WithChildren(layer));
        Assert.Equal(["ready"], log);
    }

    sealed class Shy : Component
    {
        /// <summary>
        /// Hides the object in the middle of enabling it, before the probe that was added after
        /// this component has had its turn.
        /// </summary>
        protected override void Enabled() => Object.Active = false;
    }

    [Fact]
    public void Nothing_lives_on_in_an_object_that_is_hidden_or_taken_out()
    {
        var shy = new SceneObject().With(new Shy()).With(new Probe(log, "shy"));
        stage.Scene.Add(shy);
        Steps(0.1);
        Assert.Equal(["shy created"], log);
        Routine Walk() { log.Add("walks"); yield return null; }
        // The object is hidden, so a routine given to one of its components must not be left
        // running.
        Assert.False(shy.Get<Probe>()!.Run(Walk()).IsRunning);

        var parked = new SceneObject().With(new Probe(log, "parked"));
        stage.Scene.Add(parked);
        Steps(0.02);
        log.Clear();
        // Without a parent the object leaves the scene but stays alive: it is disabled, gets no
        // frames and can be added again later.
        parked.SetParent(null);
        Steps(0.1);
        Assert.Equal(["parked disabled"], log);
        stage.Scene.Add(parked);
        // This is one single step, as the one "parked frame" below shows. Coming back enables the
        // object but neither creates nor starts it again.
        Steps(0.02);
        parked.SetParent(null);
        // An object can be destroyed outside a scene too. It was disabled when it was taken out,
        // so only "destroyed" is added.
        parked.Destroy();
        Steps(0.02);
        Assert.Equal(["parked disabled", "parked enabled", "parked frame", "parked disabled", "parked destroyed"], log);
    }

    [Fact]
    public void What_a_delayed_call_makes_has_started_before_it_is_drawn()
    {
        var owner = stage.Scene.Add<Empty>();
        // The call falls due within the first step, and what it adds must start in that same step.
        // The last entry is "started" and not "frame", since the first frame comes later.
        owner.Delay(0.01f, () => stage.Scene.Add(new SceneObject().With(new Probe(log, "late"))));
        stage.Step();
        Assert.Equal("late started", log[^1]);
    }

    [Fact]
    public void Hidden_objects_start_when_first_shown()
    {
        var o = new SceneObject { Active = false }.With(new Probe(log, "o"));
        stage.Scene.Add(o);
        stage.Step();
        // A hidden object is created when it is added, but being enabled and started waits until
        // it is shown.
        Assert.Equal(["o created"], log);
        o.Active = true;
        stage.Step();
        // Hiding and showing again enables the object a second time but must not start it a second
        // time.
        o.Active = false;
        o.Active = true;
        stage.Step();
        Assert.Single(log, "o started");
    }

    [Fact]
    public void Routines_end_with_deactivation_while_delayed_calls_go_on()
    {
        var c = stage.Scene.Add<Empty>();
        var o = new SceneObject();
        stage.Scene.Add(o);
        var owner = o.Add<Empty>();
        // Walk waits for a routine that runs on a component of another object, so the entries show
        // that waiting works across owners. It takes 0.5 and then 0.2 seconds, well within the
        // second that is stepped.
        Routine Walk() { log.Add("one"); yield return 0.5f; log.Add("two"); yield return c.Run(Inner()); log.Add("three"); }
        Routine Inner() { yield return 0.2f; log.Add("inner"); }
        owner.Run(Walk());
        Steps(1);
        Assert.Equal(["one", "two", "inner", "three"], log);

        log.Clear();
        // Run goes on to the first yield at once, so "one" is logged before the object is hidden;
        // the rest of the walk is dropped.
        owner.Run(Walk());
        owner.Delay(0.6f, () => log.Add("call"));
        var runs = 0;
        // The interval is shorter than a step, so one step has to make several calls to keep up
        // the rate.
        owner.Repeat(0, 0.01f, () => runs++);
        o.Active = false;
        Steps(1);
        Assert.Equal(["one", "call"], log);
        Assert.InRange(runs, 99, 102);      // shorter than a frame, yet a hundred times a second
        o.Destroy();
        stage.Step();
        // Cleared after the step that completes the destruction, so that only calls from a
        // destroyed owner would count.
        runs = 0;
        Steps(0.1);
        Assert.Equal(0, runs);
    }

    [Fact]
    public void Work_beside_the_game_takes_no_time_that_is_only_played()
    {
        Routine Load()
        {
            // This sleeps in real time, while the steps below play 0.1 seconds of game time almost
            // at once. A step therefore has to wait for the task, or the log would still be empty
            // at the check.
            yield return Task.Run(() => Thread.Sleep(50));
            log.Add("loaded");
            var broken = Task.Run(() => throw new InvalidOperationException());
            // A failed task counts as finished: its exception isn't thrown into the routine, which
            // goes on and can read the status itself.
            yield return broken;
            log.Add(broken.Status.ToString());
        }
        stage.Scene.Add<Empty>().Run(Load());
        Steps(0.1);
        Assert.Equal(["loaded", "Faulted"], log);
    }

    /// <summary>
    /// Does nothing itself; it serves as owner for routines, delayed calls, animations and input
    /// locks.
    /// </summary>
    sealed class Empty : Component;

    [Fact]
    public void Tweens_complete_once_unless_killed_or_left_without_target()
    {
        var o = new SceneObject();
        stage.Scene.Add(o);
        o.MoveTo(100, 50, 0.4f).Then(() => log.Add("moved"));
        // Killing ends the tween without calling what should follow it, so "never" must not
        // appear.
        o.ScaleTo(2, 0.4f).Then(() => log.Add("never")).Kill();
        // A tween of no length is complete at once, so its action runs right here, before any
        // step.
        o.FadeTo(0, 0).Then(() => log.Add("at once"));
        Assert.Equal(["at once"], log);
        Steps(0.2);
        // At half time the default ease gives 1 - 0.5 * 0.5 = 0.75, so X is near 75. The range
        // allows for whole steps.
        Assert.InRange(o.X, 60, 90);        // out-quadratic: past the middle
        Steps(0.5);
        Assert.Equal(new Vector2(100, 50), o.Position);
        Assert.Equal(["at once", "moved"], log);
        o.MoveTo(0, 0, 0.2f).Then(() => log.Add("never"));
        // Without its target the tween ends silently, so the log stays at two entries.
        o.Destroy();
        Steps(0.5);
        Assert.Equal(2, log.Count);
    }

    [Theory, InlineData(0), InlineData(0.2f)]
    public void A_tween_calls_every_action_that_follows_it(float duration)
    {
        // With no duration the tween is already complete when the second action is attached, and
        // that action must still be called. The object is in no scene, which doesn't keep the
        // tween from running.
        new SceneObject().FadeTo(0, duration).Then(() => log.Add("first")).Then(() => log.Add("second"));
        Steps(0.5);
        Assert.Equal(["first", "second"], log);
    }

    [Fact]
    public void A_named_animation_is_played_by_its_name_and_an_unknown_one_skipped()
    {
        var o = new SceneObject();
        stage.Scene.Add(o);
        var owner = o.Add<Empty>();
        // Yielding a tween makes the routine wait for its end, so "waved" comes only after 0.2
        // seconds.
        Routine Wave() { yield return o.MoveTo(10, 0, 0.2f); log.Add("waved"); }
        owner.RegisterAnimation("wave", Wave);
        // An unknown name gives null and starts nothing.
        Assert.Null(owner.Play("bow"));
        owner.Play("wave");
        Steps(0.5);
        Assert.Equal(["waved"], log);
    }

    [Fact]
    public void The_last_animation_wins_and_can_be_frozen()
    {
        var o = new SceneObject();
        stage.Scene.Add(o);
        var owner = o.Add<Empty>();
        Routine Go(float x) { o.MoveXTo(x, 1).With(Eases.Linear); yield return 1; log.Add("at " + x); }
        owner.RegisterAnimation("right", () => Go(100));
        owner.RegisterAnimation("left", () => Go(-100));
        owner.Play("right");
        Steps(0.5);
        // The new animation ends the one before together with the tween it began, so "at 100" is
        // not logged and X turns back from about 50.
        owner.Play("left");
        Steps(0.5);
        // Halfway from 50 to -100, X stands near -25. Freezing holds both the tween and the
        // waiting routine, so two more seconds change nothing.
        owner.FreezeAnimation();
        var x = o.X;
        Steps(2);
        Assert.Equal(x, o.X);
        owner.FreezeAnimation(false);
        // Half a second was left when it was frozen, so 0.6 is enough to arrive.
        Steps(0.6);
        Assert.Equal(-100, o.X);
        Assert.Equal(["at -100"], log);
    }

    [Fact]
    public void A_delayed_tween_starts_from_where_its_target_then_is()
    {
        var o = new SceneObject();
        stage.Scene.Add(o);
        o.MoveXTo(100, 0.2f).After(0.5f).With(Eases.Linear);
        // The delay holds for a tween without duration too: it jumps when the half second is over,
        // not at once.
        o.MoveYTo(50, 0).After(0.5f).Then(() => log.Add("jumped"));
        // Set after the tween was made, but before it begins. A quarter of the way from 80 to 100
        // is 85, while a start remembered from the beginning would give 25.
        o.X = 80;
        Steps(0.4);
        Assert.Equal(new Vector2(80, 0), o.Position);
        Assert.Empty(log);
        Steps(0.15);
        Assert.InRange(o.X, 80, 99);
        Assert.Equal(50, o.Y);
        Assert.Single(log);
    }

    [Fact]
    public void A_tween_stands_still_while_it_is_paused()
    {
        var o = new SceneObject();
        stage.Scene.Add(o);
        // Closing the path adds the way back to the start: four sides of 30 in 1.2 seconds make
        // 100 units a second. After 0.6 seconds the object is at the corner (30, 30).
        var way = o.PathTo([new(30, 0), new(30, 30), new(0, 30)], 1.2f, straight: true, closed: true).With(Eases.Linear);
        Steps(0.6);
        way.Pause();
        Steps(5);
        Assert.Equal(30, o.X, 3f);
        Assert.Equal(30, o.Y, 3f);
        way.Resume();
        // 0.6 seconds of the way are left; the five seconds of pause don't count towards them.
        Steps(0.7);
        Assert.False(way.IsRunning);
        Assert.Equal(0, o.Position.Length(), 0.01f);
    }

    /// <summary>
    /// Takes part in all kinds of input and logs them by name, so that a test sees who was told
    /// what, and in which order.
    /// </summary>
    sealed class Spot(List<string> log, string name) : Component, IClick, IRightClick, IEnter, IExit, IBeginDrag, IDrag, IEndDrag, IKey
    {
        public void Click(PointerEvent e) => log.Add(name + " click");
        public void RightClick(PointerEvent e) => log.Add(name + " right click");
        public void PointerEnter() => log.Add(name + " enter");
        public void PointerExit() => log.Add(name + " exit");
        public void BeginDrag(PointerEvent e) => log.Add(name + " begin");
        /// <summary>
        /// Moves the object instead of logging, so tests read the course of a drag from its
        /// position.
        /// </summary>
        public void Drag(PointerEvent e) => Object.Position += e.Delta;
        /// <summary>
        /// Tells a drop from a drag that was broken off.
        /// </summary>
        public void EndDrag(PointerEvent e) => log.Add(name + (e.IsCancelled ? " taken" : " end"));
        /// <summary>
        /// Asks for all keys, so a key missing from the log was used up somewhere else.
        /// </summary>
        public bool Takes(Key key) => true;
        public void KeyDown(Key key) => log.Add(name + " key");
    }

    /// <summary>
    /// Makes a square of 100 units around the given middle. Without a layer it is ordered by when
    /// it was added, later ones in front.
    /// </summary>
    SceneObject Place(string name, float x, float y, int? layer = null)
    {
        var o = new SceneObject(name) { Layer = layer }.With(new Panel()).With(new Spot(log, name)).At(x, y, 100, 100);
        stage.Scene.Add(o);
        return o;
    }

    void Pointer(InputKind kind, float x, float y)
    {
        // Turns scene units, measured up from the middle, into pixels measured down from the top
        // left: (30, 0) becomes (990, 540). That fits only the window of 1920 by 1080, where a
        // unit is a pixel.
        host.Inject(new InputEvent(kind, 960 + x, 540 - y));
        stage.Step();
    }

    /// <summary>
    /// The move comes first so that the object under the pointer is entered before it is pressed.
    /// </summary>
    void Click(float x, float y) { Pointer(InputKind.Move, x, y); Pointer(InputKind.Down, x, y); Pointer(InputKind.Up, x, y); }

    [Fact]
    public void The_frontmost_object_is_hit_and_layers_come_before_order()
    {
        Place("lifted", 0, 0, layer: 5);
        Place("back", 20, 0);
        Place("front", 40, 0);
        // All three objects cover x = 30. The first one wins although it was added first, because
        // its layer counts before the order.
        Click(30, 0);
        Assert.Equal(["lifted enter", "lifted click"], log);
        log.Clear();
        // The lifted object ends at x = 50, so at 60 the choice is between the other two, and the
        // later one is in front.
        Click(60, 0);
        Assert.Equal(["lifted exit", "front enter", "front click"], log);
        Assert.Equal(["lifted", "front", "back"], stage.Input.HitAll(new Vector2(990, 540)).Select(o => o.Name));

        // Lasting objects lie above every layer of a scene, and so do their own layers.
        var lasting = Place("lasting", 0, 0);
        var hint = Place("hint", 0, 0, layer: 3);
        stage.Persistent.Add(lasting.Add(hint));
        Assert.Equal(["hint", "lasting", "lifted"], stage.Input.HitAll(new Vector2(960, 540)).Select(o => o.Name).Take(3));
    }

    [Fact]
    public void An_ignored_object_is_not_hit_at_a_part_with_a_layer_of_its_own()
    {
        Place("back", 0, 0);
        var window = Place("window", 0, 0);
        window.Add(Place("bar", 0, 0, layer: 3));
        Assert.Equal("bar", stage.Input.Hit(new Vector2(960, 540))?.Name);
        // The bar belongs to the window but is sorted by its own layer. Leaving out the window has
        // to leave out the bar as well, or the bar would be hit here.
        Assert.Equal("back", stage.Input.Hit(new Vector2(960, 540), except: window)?.Name);
    }

    [Fact]
    public void A_drag_ends_with_the_press_and_when_input_is_switched_off()
    {
        var note = Place("note", 0, 0);
        Pointer(InputKind.Move, 0, 0);
        Pointer(InputKind.Down, 0, 0);
        // The pointer jumps far outside the object in one move, and the drag still follows it by
        // the full 300 units.
        Pointer(InputKind.Move, 300, 0);
        Assert.Equal(new Vector2(300, 0), note.Position);
        Pointer(InputKind.Up, 300, 0);
        // A press that became a drag ends without a click.
        Assert.Equal(["note enter", "note begin", "note end"], log);

        log.Clear();
        Pointer(InputKind.Down, 300, 0);
        Pointer(InputKind.Move, 100, 0);
        stage.Input.Lock(new Empty());
        // The drag was broken off by the lock, so this move no longer carries the note and it
        // stays at 100.
        Pointer(InputKind.Move, 0, 0);
        Assert.Equal(["note begin", "note taken", "note exit"], log);
        Assert.Equal(new Vector2(100, 0), note.Position);
    }

    /// <summary>
    /// The drag is cancelled because something has opened over the object, or the player has switched to another program.
    /// </summary>
    [Theory]
    [InlineData(true, true), InlineData(true, false), InlineData(false, true), InlineData(false, false)]
    public void A_cancelled_drag_neither_drops_nor_clicks(bool drags, bool leaves)
    {
        var note = Place("note", 0, 0);
        Pointer(InputKind.Move, 0, 0);
        Pointer(InputKind.Down, 0, 0);
        if (drags) Pointer(InputKind.Move, 30, 0);
        if (leaves) host.Inject(new InputEvent(InputKind.FocusLost)); else stage.Input.CancelPress();
        // The button is still held, but the cancelled press must not begin or go on with a drag. X
        // stays at 30, or at 0 if nothing was dragged, and the release makes no click.
        Pointer(InputKind.Move, 40, 0);
        Pointer(InputKind.Up, 40, 0);
        Assert.Equal(drags ? 30 : 0, note.X);
        Assert.Equal(drags ? ["note enter", "note begin", "note taken"] : ["note enter"], log);
    }

    [Fact]
    public void Escape_puts_back_what_is_dragged_and_only_then_is_for_others()
    {
        Place("note", 0, 0);
        Pointer(InputKind.Move, 0, 0);
        Pointer(InputKind.Down, 0, 0);
        Pointer(InputKind.Move, 30, 0);
        log.Clear();
        for (var i = 0; i < 2; i++)
        {
            // The first Escape is used up by the drag, so the note hears of a key only the second
            // time.
            host.Inject(new InputEvent(InputKind.Key, Key: Key.Escape));
            stage.Step();
        }
        Assert.Equal(["note taken", "note key"], log);
    }

    [Fact]
    public void Cancelling_a_word_in_the_input_method_closes_nothing()
    {
        Place("window", 0, 0);
        var field = new InputField();
        stage.Scene.Add(new SceneObject("field") { SizeDelta = new(300, 60) }.With(field));
        stage.Step();
        field.Focus();
        // While a word is being composed, Escape belongs to the input method and the window hears
        // nothing. With an empty composition the word is over, and the same key goes through to
        // the window.
        foreach (var unfinished in new[] { "deng", "" })
        {
            host.Inject(new InputEvent(InputKind.Composition, Text: unfinished));
            host.Inject(new InputEvent(InputKind.Key, Key: Key.Escape));
            stage.Step();
            Assert.Equal(unfinished == "" ? ["window key"] : [], log);
        }
    }

    [Fact]
    public void A_trembling_mouse_does_not_count_as_work()
    {
        Pointer(InputKind.Move, 100, 100);
        var rests = Clock.Now;
        // The pointer stays within two units of where it came to rest, so the time of last use
        // must not change.
        for (var i = 0; i < 9; i++) Pointer(InputKind.Move, 100 + i % 3, 100 - i % 2);
        Assert.Equal(rests, stage.Input.LastUsed);
        // Each move is only one unit, no more than the trembling, but they add up to eight.
        for (var i = 0; i < 9; i++) Pointer(InputKind.Move, 100 + i, 100);      // slowly, but it moves
        Assert.NotEqual(rests, stage.Input.LastUsed);
    }

    [Fact]
    public void Nothing_that_stands_locks_what_lies_over_it()
    {
        var (page, menu) = (stage.Scene.Add<Empty>(), Place("menu", 0, 0));
        // The persistent menu lies over the scene. While the clock is paused the scene stands, and
        // a lock held by one of its components must not keep the menu from being clicked.
        stage.Persistent.Add(menu);
        Clock.IsPaused = true;
        stage.Input.Lock(page);
        Click(0, 0);
        Assert.Contains("menu click", log);
        Clock.IsPaused = false;
    }

    [Fact]
    public void A_destroyed_owner_unlocks_input()
    {
        var owner = new SceneObject();
        stage.Scene.Add(owner);
        stage.Input.Lock(owner.Add<Empty>());
        Place("spot", 0, 0);
        Click(0, 0);
        // While input is locked, not even the entering is told.
        Assert.Empty(log);
        // The lock depends on its owner: once the object is gone nobody else has to unlock.
        owner.Destroy();
        stage.Step();
        Click(0, 0);
        Assert.Contains("spot click", log);
    }

    [Fact]
    public void A_right_click_is_a_click_of_its_own()
    {
        Place("mine", 0, 0);
        Pointer(InputKind.Move, 0, 0);
        // Press and release are both waiting when the step begins, and still give one whole right
        // click and no left one.
        host.Inject(new InputEvent(InputKind.Down, 960, 540, Button: 1));
        host.Inject(new InputEvent(InputKind.Up, 960, 540, Button: 1));
        stage.Step();
        Assert.Equal(["mine enter", "mine right click"], log);
    }

    [Fact]
    public void A_tap_whose_press_and_release_come_at_once_is_still_both()
    {
        Place("tapped", 0, 0);
        // Two whole taps are queued before the first step. They must be spread over several steps,
        // so that a press can be seen before its release.
        foreach (var kind in new[] { InputKind.Move, InputKind.Down, InputKind.Up, InputKind.Down, InputKind.Up })
            host.Inject(new InputEvent(kind, 960, 540));
        var seen = "";
        for (var i = 0; i < 4; i++)
        {
            stage.Step();
            // The release is written first, so a step that took in a press together with its own
            // release would show as "up down" and spoil the order.
            seen += (stage.Input.Released ? "up " : "") + (stage.Input.WentDown ? "down " : "");
        }
        Assert.Equal("down up down up ", seen);
        Assert.Equal(["tapped enter", "tapped click", "tapped click"], log);
    }

    [Fact]
    public void A_held_key_counts_once_until_it_is_let_go()
    {
        // The local function hides the type of the same name, so the type is written with its
        // namespace here.
        void Key(InputKind kind, bool repeated = false) { host.Inject(new InputEvent(kind, Key: Engine.Key.Escape, Repeated: repeated)); stage.Step(); }
        Key(InputKind.Key);
        Assert.True(stage.Input.AnyPress);
        // A repeated key is neither a new press nor listed among the keys, yet it still counts as
        // held.
        Key(InputKind.Key, repeated: true);
        Assert.Empty(stage.Input.Keys);
        Assert.False(stage.Input.AnyPress);
        Assert.True(stage.Input.AnyHeld);
        Key(InputKind.KeyUp);
        Assert.Equal([Engine.Key.Escape], stage.Input.ReleasedKeys);
        Assert.False(stage.Input.AnyHeld);
        host.Inject(new InputEvent(InputKind.Key, Key: Engine.Key.Space));
        Key(InputKind.KeyUp);
        Assert.True(stage.Input.AnyHeld);       // a tap shorter than a step
    }

    [Theory]
    [InlineData(50, true, "clicked")]       // nothing to scroll
    [InlineData(500, false, "clicked")]     // switched off
    [InlineData(500, true, null)]
    public void A_list_that_does_not_scroll_leaves_a_shaky_click_alone(float length, bool scrolls, string? heard)
    {
        var button = new Button();
        button.Clicked += () => log.Add("clicked");
        var content = new SceneObject().At(0, 0, 100, length).WithChildren(new SceneObject().With(new Panel()).With(button).Fill());
        stage.Scene.Add(new SceneObject().With(new ScrollView { Content = content, PlayerCanScroll = scrolls }).At(0, 0, 100, 100).WithChildren(content));
        Pointer(InputKind.Move, 0, 30);
        Pointer(InputKind.Down, 0, 30);
        // Eight units are enough to turn the press into scrolling where there is something to
        // scroll, and then the click is lost. In the other cases the button must still hear it.
        Pointer(InputKind.Move, 0, 38);
        Pointer(InputKind.Up, 0, 38);
        // Gives null if nothing was heard and throws on a second entry, so the click comes once or
        // not at all.
        Assert.Equal(heard, log.SingleOrDefault());
    }

    /// <summary>On a page of ten screens, whose knob is a tenth of its bar.</summary>
    [Theory]
    [InlineData(46, 45, 27, 270)]       // on the knob
    [InlineData(34, 45, 27, 270)]       // beside it
    [InlineData(20, 45, 27, 0)]         // on the page, which is at its top already
    [InlineData(46, -45, 0, 900)]       // at the end of the bar: the knob jumps there
    [InlineData(46, 0, 27, 720)]        // and can be dragged at once
    [InlineData(34, 0, 0, 0)]           // nothing to press
    public void A_scroll_bar_can_be_dragged_from_a_little_beside_it(float x, float y, float down, float scrolled)
    {
        // The knob is 10 units high on a bar of 100 and so has 90 to travel for 900 units of page:
        // one unit of drag scrolls ten, and 27 scroll 270. A press in the middle of the bar brings
        // the knob there, at 450, and 27 more make 720.
        var (content, knob) = (new SceneObject().At(0, 0, 100, 1000), new SceneObject().With(new Panel()));
        var track = new Panel().WithChildren(knob).AlongRight(width: 6).Object;
        var view = new ScrollView { Content = content, Track = track, Knob = knob };
        stage.Scene.Add(new SceneObject().With(new Area()).With(view).At(0, 0, 100, 100).WithChildren(content, track));
        stage.Step();
        Pointer(InputKind.Move, x, y);
        Pointer(InputKind.Down, x, y);
        // Moves down in nine equal parts, as a hand would. y keeps its new value, so the release
        // comes where the last move ended.
        for (var i = 0; i < 9; i++) Pointer(InputKind.Move, x, y -= down / 9);
        Pointer(InputKind.Up, x, y);
        // Gives the scrolling time to come to rest before the offset is read.
        Steps(1);
        Assert.Equal(scrolled, view.Offset, 5f);
    }

    [Fact]
    public void Contacts_are_told_when_they_begin_and_end()
    {
        var band = new CollisionSensor();
        band.Entered += o => log.Add(o.Name + " in");
        band.Left += o => log.Add(o.Name + " out");
        stage.Scene.Add(new SceneObject("band").With(band).At(0, 0, 100, 20));
        var letter = new SceneObject("letter").With(new CollisionSensor()).At(0, 100, 20, 20);
        stage.Scene.Add(letter);
        // The two touch while the letter is less than 20 units from the middle of the band. After
        // 0.3 seconds the default ease has done 0.51 of the way, which puts it at about -2, and in
        // the end it rests at -100, clear of the band.
        letter.MoveYTo(-100, 1);
        Steps(0.3);
        Assert.Equal(["letter in"], log);
        Steps(0.8);
        Assert.Equal(["letter in", "letter out"], log);
    }

    /// <summary>The right button places flags in a minefield, so it must not leave a button in its pressed look.</summary>
    [Fact]
    public void Each_mouse_button_goes_down_and_up_and_only_the_left_one_clicks()
    {
        var button = new Button();
        stage.Scene.Add(new SceneObject().With(new Panel()).With(button).At(0, 0, 100, 100));
        button.Clicked += () => log.Add("clicked");
        Pointer(InputKind.Move, 0, 0);
        host.Inject(new InputEvent(InputKind.Down, 960, 540, Button: 1));
        stage.Step();
        Assert.Equal(ButtonState.Pressed, button.State);
        host.Inject(new InputEvent(InputKind.Up, 960, 540, Button: 1));
        stage.Step();
        // The pointer is still over the button, so after the release it goes back to hovered and
        // not to its resting look.
        Assert.Equal(ButtonState.Hovered, button.State);
        Assert.Empty(log);
    }

    sealed class Broken : Component
    {
        /// <summary>
        /// Fails in each step, to show that the others still get their turn.
        /// </summary>
        protected override void Frame() => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void A_fault_costs_one_action_and_input_goes_on()
    {
        Stage.Strict = false;
        var owner = stage.Scene.Add<Empty>();
        // Locks input at once and fails later, without unlocking. The end of the routine has to
        // release what its owner had locked.
        Routine Lock() { stage.Input.Lock(owner); yield return 0.1f; throw new InvalidOperationException("broken"); }
        owner.Run(Lock());
        Assert.True(stage.Input.IsLocked);
        Steps(0.2);
        Assert.False(stage.Input.IsLocked);
        stage.Scene.Add<Broken>();
        owner.Delay(0.1f, () => log.Add("on it goes"));
        // The delayed call is due after 0.1 seconds and must come although another component fails
        // in the same steps.
        Steps(0.2);
        Assert.Single(log);
        Stage.Strict = true;
    }

    [Theory]
    [InlineData(1024, 768, 1920, 1440)]
    [InlineData(2560, 1080, 2560, 1080)]
    [InlineData(1280, 720, 1920, 1080)]
    public void Every_screen_shows_at_least_the_design(int width, int height, float unitsWide, float unitsHigh)
    {
        // The smaller of the two ratios to 1920 by 1080 sets the scale, and the other side gets
        // more units. At 1024 by 768 that is 1024 / 1920 = 0.533, and 768 / 0.533 = 1440 units of
        // height.
        host.SetWindow(width, height, false);
        stage.Step();
        stage.Step();
        Assert.Equal(unitsWide, stage.Scene.Width, 1f);
        Assert.Equal(unitsHigh, stage.Scene.Height, 1f);
        var corner = new SceneObject().FromTopRight(10, 10, 50, 50);
        stage.Scene.Add(corner);
        // The margin of ten units is turned into pixels: at 1024 wide it is 5.3, so the right edge
        // lies at 1018.7.
        Assert.Equal(width - 10 * width / unitsWide, corner.ScreenRect.Right, 0.5f);
        // The object hangs on the top right corner, so setting and reading its world position has
        // to convert there and back.
        corner.WorldPosition = new Vector2(7, 9);
        Assert.Equal(7, corner.WorldPosition.X, 0.01f);
        Assert.Equal(9, corner.WorldPosition.Y, 0.01f);
    }

    /// <summary>Only the changed part is repainted, with the same result as a full repaint.</summary>
    [Fact]
    public void A_change_shows_as_if_all_was_drawn_anew()
    {
        // The shadow reaches beyond the panel, so what is repainted must be larger than the object
        // itself.
        SceneObject Box(string name, SKColor color, float x, float y, float size, params SceneObject[] inside) =>
            new SceneObject(name).With(new Panel { Color = color, Shadow = 20 }).At(x, y, size, size).WithChildren(inside);
        var inner = Box("inner", SKColors.Red, 40, 0, 60);
        var window = Box("window", SKColors.Gray, -200, 0, 200, inner);
        // Lies outside the row it belongs to, and gets a layer of its own below. Moving the row
        // must repaint this place as well.
        var hint = Box("hint", SKColors.Lime, 90, 90, 80);
        var row = Box("row", SKColors.Blue, 0, 0, 60, hint);
        var other = Box("other", SKColors.Silver, 200, 0, 200, row);
        (window.ClipRadius, other.ClipRadius, hint.Layer, hint.Active) = (0, 12, 5, false);
        var cover = new SceneObject().With(new Panel { Color = SKColors.Navy }).At(-100, 0, 700, 600);
        cover.Active = false;
        stage.Scene.Add(window, other, cover);
        // Lets everything settle and paints it once, so that each change below starts from a
        // finished picture.
        Steps(0.1);
        stage.Draw();
        // Each change builds on the ones before it, so their order matters: the row moves twice
        // while its hint is shown, and the cover appears and goes before the small changes begin.
        foreach (var change in new Action[]
        {
            () => cover.Active = true, () => (inner.X, cover.X) = (20, 300), () => (window.X, other.X, cover.Active) = (-150, 150, false),
            () => inner.X += 30, () => inner.Get<Panel>()!.Color = SKColors.Yellow, () => window.X += 50, () => hint.Active = true, () => row.X -= 30,
            () => row.X -= 30, () => hint.Active = false, () => inner.SetParent(other), () => inner.Layer = 3, () => row.Destroy(), () => window.ClipRadius = null, () => inner.Active = false,
        })
        {
            change();
            stage.Step();
            Assert.True(stage.Draw());
            var seen = Picture();
            stage.Draw(always: true);
            // One entry is logged for each change that passed, so the count in the message is the
            // index of the one that failed.
            Assert.True(seen.AsSpan().SequenceEqual(Picture()), "change " + log.Count);
            log.Add("fine");
        }
    }

    [Theory]
    [InlineData(1366, 768), InlineData(1920, 1080), InlineData(1600, 900)]
    public void Words_that_fold_away_leave_nothing_behind(int width, int height)
    {
        host.SetWindow(width, height, false);
        // At a width such as 1366 a unit is 0.71 pixels, so the edges of the text fall between
        // pixels. Those are the rows a partial repaint could forget.
        var words = new SceneObject().With(new Text { Content = "或用自己的号登录 Log in as yourself", Style = new() { Size = 22, Color = SKColors.White } }).At(-13, -250, 440, 40);
        stage.Scene.Add(new SceneObject().With(new Panel { Color = SKColors.Navy }).Fill().WithChildren(words));
        Steps(0.1);
        stage.Draw();
        words.ScaleTo(1, 0, 0.2f);
        // Draws after each step, so the text shrinks from picture to picture. A row that is not
        // cleaned once would stay until the comparison.
        for (var i = 0; i < 15; i++)
        {
            stage.Step();
            stage.Draw();
        }
        var seen = Picture();
        stage.Draw(always: true);
        Assert.True(seen.AsSpan().SequenceEqual(Picture()));
    }

    /// <summary>Repaints in every step, and counts how often it is drawn.</summary>
    sealed class Restless : Graphic
    {
        public int Drawn;
        protected override void Frame() => Repaint();
        public override void Draw(SKCanvas canvas, SKRect rect, float alpha) => Drawn++;
    }

    [Fact]
    public void Covered_objects_are_not_drawn()
    {
        var restless = new Restless();
        var notice = new SceneObject().WithChildren(new SceneObject().With(restless).At(0, 0, 100, 100));
        var window = new SceneObject { Active = false }.With(new Panel { Color = SKColors.Gray, Radius = 10 }).At(0, 0, 400, 400);
        stage.Scene.Add(notice, window);
        Steps(0.1);
        Assert.True(stage.Draw());
        // Several steps asked for a repaint, but one draw paints the graphic once.
        Assert.Equal(1, restless.Drawn);

        window.Active = true;
        Steps(0.1);
        Assert.True(stage.Draw());
        Assert.Equal(1, restless.Drawn);        // not drawn again: a window covers it
        Steps(0.1);
        // The covered graphic still asks for a repaint in each step, but nothing visible has
        // changed, so there is nothing to draw.
        Assert.False(stage.Draw());

        notice.Alpha = 0;
        Steps(0.1);
        // Making it transparent may cost one more draw; after that its requests must come to
        // nothing again.
        stage.Draw();
        Steps(0.1);
        Assert.False(stage.Draw());
    }

    sealed class Torn : Graphic
    {
        /// <summary>
        /// Leaves a saved canvas state behind when it throws, which the stage has to undo for the
        /// graphics that follow.
        /// </summary>
        public override void Draw(SKCanvas canvas, SKRect rect, float alpha) { canvas.Save(); throw new InvalidOperationException("torn"); }
    }

    [Fact]
    public void A_graphic_that_fails_is_left_out()
    {
        Stage.Strict = false;
        stage.Scene.Add(new SceneObject().With(new Torn()).At(0, 0, 10, 10), new SceneObject().With(new Panel { Color = SKColors.Lime }).At(100, 0, 50, 50));
        Steps(0.1);
        stage.Draw();
        // After a second draw the third has nothing to do, so a failing graphic doesn't keep the
        // screen repainting.
        stage.Draw();
        Assert.False(stage.Draw());
        using var image = host.Surface.Snapshot();
        using var pixels = image.PeekPixels();
        // This is the middle of the second panel, at (100, 0) in the scene: it is painted although
        // the graphic before it failed.
        Assert.Equal(SKColors.Lime, pixels.GetPixelColor(1060, 540));
        Stage.Strict = true;
    }

    /// <summary>The filter is computed in strips, and only for every fourth pixel while the game runs.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_filter_covers_the_whole_picture(bool still)
    {
        stage.Scene.Add(new SceneObject().With(new Panel { Color = SKColors.Red }).Fill());
        // The shader swaps red and blue, so any pixel the filter leaves out stays red and shows up
        // at the end.
        stage.Filters.Add(new Filter("blue", "half4 main(float2 p) { return picture.eval(p).bgra; }") { On = true });
        Steps(0.1);
        while (!stage.Draw(still)) stage.Step();
        using var image = host.Surface.Snapshot();
        using var bitmap = SKBitmap.FromImage(image);
        // One single color in the whole picture means no strip, seam or edge was missed.
        Assert.Equal([SKColors.Blue], bitmap.Pixels.Distinct());
    }

    byte[] Picture()
    {
        using var image = host.Surface.Snapshot();
        using var pixels = image.PeekPixels();
        // Copies the pixels, because the image they belong to is released on return and the
        // pictures are compared later.
        return pixels.GetPixelSpan().ToArray();
    }

    /// <summary>Reads the pixels behind it, so the screen has to be painted in one piece.</summary>
    sealed class Mirror : Graphic
    {
        public override bool ReadsPixels => true;
        /// <summary>
        /// Draws nothing, so it changes how the screen is painted but not what is seen.
        /// </summary>
        public override void Draw(SKCanvas canvas, SKRect rect, float alpha) { }
    }

    [Fact]
    public void Painted_in_strips_a_screen_looks_the_same()
    {
        stage.Scene.Add(new SceneObject().With(new Panel { Color = SKColors.Navy }).Fill());
        // Spreads tilted, half transparent panels and lines of text over the whole height, so
        // wherever two strips meet, something crosses the seam.
        for (var i = 0; i < 30; i++)
        {
            var tilted = new SceneObject().With(new Panel { Color = SKColors.Orange.WithAlpha(120), Radius = 20 }).At(i * 50 - 700, i * 34 - 500, 300, 90);
            tilted.Rotation = i * 11;
            stage.Scene.Add(tilted, new SceneObject().With(new Text($"line {i}")).At(0, i * 34 - 500, 400, 40));
        }
        Steps(0.1);
        stage.Draw();
        var first = Picture();
        // Held through the next draw to check that painting leaves the pixels of a snapshot still
        // in use as they were.
        using var kept = host.Surface.Snapshot();
        // Index 0 is the background, so this removes the first tilted panel and the pictures must
        // differ.
        stage.Scene.Children[1].Destroy();
        Steps(0.1);
        stage.Draw(always: true);
        var strips = Picture();
        Assert.NotEqual(first, strips);
        using var old = kept.PeekPixels();
        Assert.Equal(first, old.GetPixelSpan().ToArray());      // an older picture that is still in use doesn't change

        // Below a graphic that reads pixels nothing is painted in strips, above it everything is.
        var mirror = new SceneObject().With(new Mirror()).Fill();
        stage.Scene.Add(mirror);
        // The scene has 60 other children by now, so 0 puts the mirror behind everything, 60 in
        // front of everything and 20 in between.
        foreach (var place in new[] { 0, 20, 60 })
        {
            mirror.Index = place;
            Steps(0.1);
            stage.Draw(always: true);
            // Soft edges are rounded a little differently.
            Assert.True(strips.Zip(Picture(), (a, b) => Math.Abs(a - b)).Max() < 20);
        }
    }

    [Fact]
    public void A_scene_that_stands_goes_on_where_it_was_and_what_lies_over_it_does_not_wait()
    {
        // Both tweens write their share into the same variable, and step marks where the log stood
        // when the pause began.
        var (moved, step) = (0f, 0);
        Begin(stage.Scene.Add<Empty>(), "scene");
        Steps(0.5);
        Clock.IsPaused = true;
        Begin(stage.Persistent.Add<Empty>(), "menu");
        (moved, step) = (0, log.Count);
        // Five seconds are far more than the half second the scene still needs, yet only the
        // entries of the menu may appear.
        Steps(5);
        Assert.Equal(["menu waited", "menu called", "menu moved"], log[step..]);
        Clock.IsPaused = false;
        Steps(0.4);
        // The scene had played 0.5 seconds before the pause and 0.4 after it, so its tween is at
        // about 0.9, neither finished nor begun anew.
        Assert.InRange(moved, 0.8f, 0.95f);
        Assert.Equal(step + 3, log.Count);
        Steps(0.2);
        Assert.Equal(["scene waited", "scene called", "scene moved"], log[(step + 3)..]);

        // Starts three ways of waiting one second: a routine, a delayed call and a tween. The
        // tween is linear, so its share equals the seconds played.
        void Begin(Empty owner, string name)
        {
            owner.Run(Wait());
            owner.Delay(1, () => log.Add(name + " called"));
            Tween.Run(owner.Object, 1, share => moved = share).With(Eases.Linear).Then(() => log.Add(name + " moved"));

            Routine Wait() { yield return 1; log.Add(name + " waited"); }
        }
    }

    /// <summary>The window has its new size before the stage is told.</summary>
    [Fact]
    public void Nothing_is_painted_beyond_a_smaller_surface()
    {
        using var memory = new SKBitmap(new SKImageInfo(1920, 1080));
        memory.Erase(SKColors.Red);
        // This surface uses the memory of the bitmap but knows only its upper half. Paint that
        // goes too far would land in the red rows below, where it can be seen.
        using var half = SKSurface.Create(memory.Info.WithSize(1920, 540), memory.GetPixels(), memory.RowBytes);
        stage.Scene.Add(new SceneObject().With(new Panel { Color = SKColors.Lime }).Fill());
        Steps(0.1);
        stage.Paint(half.Canvas);
        // Checks the last pixel inside the surface and the first one below it.
        Assert.Equal((SKColors.Lime, SKColors.Red), (memory.GetPixel(1919, 539), memory.GetPixel(0, 540)));
    }

    [Fact]
    public void What_has_changed_below_a_smaller_surface_is_left_out()
    {
        using var wideHost = new HeadlessHost(8000, 720);
        var wideStage = new Stage(wideHost);
        var bar = new Panel { Color = SKColors.Lime };
        // The height sets the scale here, 720 / 1080, so the bar of 90 units covers the pixel rows
        // from 660 to 720.
        wideStage.Scene.Add(bar.AlongBottom(height: 90).Object);
        wideStage.Step();
        wideStage.Draw();
        bar.Color = SKColors.Red;
        // The window now ends at row 650, above the changed bar. No step follows, so the stage
        // still has its old layout when it draws and must cope with a change that lies wholly
        // outside.
        wideHost.SetWindow(8000, 650, fullScreen: false);
        Assert.True(wideStage.Draw());
    }

    [Fact]
    public void A_still_screen_is_not_drawn_again_and_costs_no_memory()
    {
        var column = new SceneObject().With(new LayoutGroup { Stretches = true }).At(0, 0, 400, 0);
        for (var i = 0; i < 20; i++) column.Add(new Text($"line {i}") { Fit = Fit.Height });
        // Both layout groups set the width of the inner object; the outer one wins.
        column.Add(new SceneObject().With(new LayoutGroup { Flow = Flow.Right }).WithChildren(new Text("word") { Fit = Fit.Both }));
        stage.Scene.Add(column);
        // Gives the layout time to settle. If the two groups kept overruling each other, the
        // screen would go on changing and the second draw below would find work.
        Steps(0.2);
        Assert.True(stage.Draw());
        Steps(0.2);
        Assert.False(stage.Draw());
        // Counting starts only after the stage has stepped and drawn, so what is allocated once at
        // the beginning is not included. A hundred rounds also catch what is allocated only now
        // and then.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++) { stage.Step(); stage.Draw(); }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
