using System.Numerics;
using Engine;
using SkiaSharp;
using Xunit.Sdk;

namespace Game.Tests;

/// <summary>
/// Plays the real game without a display and faster than real time, through the same input as a
/// person: finds objects by name, by visible text or by clue phrase, and clicks, drags and types.
/// </summary>
public sealed class Robot : IDisposable
{
    static Robot? last;
    readonly HeadlessHost host;

    /// <param name="home">Folder of an earlier robot, to go on with its saves.</param>
    public Robot(string language = "en", int width = 1920, int height = 1080, string? home = null)
    {
        last?.Dispose();        // a failed test may have left its game running, and only one can run
        last = this;
        Home = home is null ? TestFolder.New() : TestFolder.Use(home);
        Stage.Strict = true;
        Templates.Register(typeof(GameManager).Assembly);
        host = new HeadlessHost(width, height) { Prerenders = false };
        Stage = new Stage(host);
        I18N.instance.setLanguage(language.ToUpperInvariant());
    }

    public string Home { get; }
    public Stage Stage { get; }
    public HeadlessHost Host => host;

    /// <summary>Runs one step of the game. The bench also draws it.</summary>
    public Action<Stage> Step { get; set; } = stage => stage.Step();

    /// <summary>Watches films and credits to the end instead of skipping them.</summary>
    public bool WatchesFilms { get; set; }

    /// <summary>Called before each click or drag, to hear a call that has to be heard first.</summary>
    public Action? BeforeInput { get; set; }

    /// <summary>Opens the menu during presses and drags, checks that these have no effect, and then repeats them.</summary>
    public bool InterruptsInput { get; set; }

    public void Dispose()
    {
        if (last != this) return;
        last = null;
        Stage.End();
    }

    // --- time --------------------------------------------------------------------------------------------------

    public Robot Wait(double seconds)
    {
        for (var t = 0.0; t < seconds - 1e-6; t += Clock.Step) Step(Stage);
        return this;
    }

    public Robot Until(Func<bool> condition, double atMost = 60, string what = "what the robot waits for")
    {
        for (var t = 0.0; !condition(); t += Clock.Step)
        {
            if (t > atMost) throw Failure($"{what} did not happen within {atMost} s");
            Step(Stage);
        }
        return this;
    }

    /// <summary>Waits until an object with this name or text is on screen, and returns it.</summary>
    public SceneObject See(string nameOrText, double atMost = 60)
    {
        SceneObject? found = null;
        Until(() => (found = Find(nameOrText)) is not null, atMost, $"\"{nameOrText}\" on screen");
        return found!;
    }

    public T See<T>(double atMost = 60) where T : Component
    {
        T? found = null;
        Until(() => (found = Find<T>()) is not null, atMost, typeof(T).Name + " on screen");
        return found!;
    }

    /// <summary>Loads a desktop, and skips the title card of its chapter.</summary>
    public Robot Open(string scene)
    {
        Stage.Load(scene);
        return SkipTitleCard();
    }

    public Robot SkipTitleCard()
    {
        Wait(Clock.Step);
        if (Find<ClickPass>() is not null)
        {
            if (!WatchesFilms) Press(Key.Enter).Wait(1.1).Press(Key.Enter);
            See<EventCanvas>(90);
        }
        if (Find<EventCanvas>() is null) return this;
        See("img_mouse");
        Press(Key.Space);
        return Until(() => gameManager.homeScene is not null).Wait(0.1);
    }

    // --- finding -----------------------------------------------------------------------------------------------

    public IEnumerable<SceneObject> OnScreen => VisibleObjects().Where(IsWithinScreen);

    /// <summary>All objects that are neither hidden nor faded out, in drawing order, including those beside the screen.</summary>
    List<SceneObject> VisibleObjects()
    {
        var all = new List<SceneObject>();
        Collect(Stage.Root);
        return all;

        void Collect(SceneObject o)
        {
            if (!o.Active || !o.Alive || o.Alpha < 0.05f || o.Scale.X == 0 || o.Scale.Y == 0) return;
            all.Add(o);
            for (var i = 0; i < o.Children.Count; i++) Collect(o.Children[i]);
        }
    }

    bool IsWithinScreen(SceneObject o)
    {
        var rect = o.ScreenRect;
        return !(rect.Right < 0 || rect.Bottom < 0 || rect.Left > host.Width || rect.Top > host.Height);
    }

    /// <summary>
    /// The frontmost visible object with this name or text. A text matches by its key, as a whole, or else in part.
    /// </summary>
    public SceneObject? Find(string nameOrText)
    {
        var all = VisibleObjects();
        // Finding the position costs the most, so it is checked last.
        SceneObject? Last(Predicate<SceneObject> wanted) => all.FindLast(o => wanted(o) && IsWithinScreen(o));
        return Last(o => o.Name == nameOrText || o.Get<I18NText>()?.Key == nameOrText)
            ?? Last(o => TextOf(o) == nameOrText)
            ?? Last(o => TextOf(o)?.Contains(nameOrText, StringComparison.Ordinal) == true);
    }

    public T? Find<T>() where T : Component =>
        VisibleObjects().FindLast(o => o.Get<T>() is not null && IsWithinScreen(o))?.Components.OfType<T>().Last();

    static string? TextOf(SceneObject o) => o.Get<Text>() is { } text ? text.Layout.Plain : null;

    /// <summary>All visible text, for messages and for tests of wording.</summary>
    public string Words => string.Join('\n', OnScreen.Select(TextOf).Where(t => !string.IsNullOrWhiteSpace(t)));

    // --- acting ------------------------------------------------------------------------------------------------

    public Robot Click(string nameOrText) => Click(See(nameOrText));

    /// <summary>Clicks an object once it can be clicked. Clicks again if the game has ignored the first press.</summary>
    public Robot Click(SceneObject target)
    {
        if (target.GetAbove<VideoDialog>() is null) BeforeInput?.Invoke();
        Until(() => !Stage.Input.IsLocked, 5, "input");
        var at = WaitUntilStill(target);
        // Something that is about to go may cover the object, such as a question that rises, or a new call.
        for (var t = 0.0; t < 3 && target.ActiveInTree && !Hits(target, at); t += Clock.Step) Step(Stage);
        if (!target.Alive || !target.ActiveInTree) return this;     // it was just disappearing
        // An explanation of the tutorial has to be clicked away first.
        while (Stage.Input.Hit(at)?.GetAbove<CoursePanel>() is { IsExplanation: true } lesson && !target.IsIn(lesson.Object))
            Until(() => lesson.IsRead, 5).ClickAt(at).Wait(0.5);
        // The evidence box that has come out for a clue goes with a press elsewhere.
        if (!Hits(target, at) && gameManager.homeScene is { Evidence: { IsOpen: true, isshow: false } } home) ClickAt(Middle(home.hB3Top)).Wait(0.5);
        if (!Hits(target, at))
            throw Failure($"{target} is covered by {Stage.Input.Hit(at)?.ToString() ?? "nothing that takes the pointer"}");
        at = InterruptsClick(at) ? WaitUntilStill(target) : at;
        var now = Clock.AppTime;
        Tap(at, 0);
        // The object had only just appeared: read it first, then click again.
        return Stage.Input.IgnoredPress is { Since: var since } && since > now ? Wait(1.1).Tap(at, 0) : this;
    }

    bool Hits(SceneObject target, Vector2 at) => Stage.Input.Hit(at) is { } hit && (hit.IsIn(target) || target.IsIn(hit));

    /// <summary>Waits until the object has stopped moving and can be used, and returns its middle.</summary>
    Vector2 WaitUntilStill(SceneObject target)
    {
        var at = Middle(target);
        for (var steps = 0; steps < 45; steps++)
        {
            Step(Stage);
            var next = Middle(target);
            var isDisabled = !target.InteractableInTree || target.GetAbove<Button>() is { Interactable: false };
            if (next == at && !isDisabled) break;
            at = next;
        }
        return at;
    }

    /// <summary>Moves the pointer onto an object.</summary>
    public Robot Hover(SceneObject target) => Hover(Middle(target));
    public Robot Hover(Vector2 pixel)
    {
        Inject(InputKind.Move, pixel);
        Step(Stage);
        return this;
    }

    /// <summary>Clicks a phrase within a text.</summary>
    public Robot ClickPhrase(string phrase) => ClickAt(PlaceOf(phrase));

    public Vector2 PlaceOf(string phrase)
    {
        var o = See(phrase);
        var text = o.Get<Text>()!;
        var rect = text.Layout.RectsOf(text.Layout.Plain.IndexOf(phrase, StringComparison.Ordinal), phrase.Length, o.Rect).First();
        var p = o.ScreenMatrix.MapPoint(rect.MidX, rect.MidY);
        return new Vector2(p.X, p.Y);
    }

    /// <param name="button">1 is the right one.</param>
    public Robot ClickAt(Vector2 pixel, int button = 0)
    {
        InterruptsClick(pixel);
        return Tap(pixel, button);
    }

    Robot Tap(Vector2 pixel, int button)
    {
        Inject(InputKind.Move, pixel);
        Step(Stage);
        Inject(InputKind.Down, pixel, button);
        Step(Stage);
        Inject(InputKind.Up, pixel, button);
        Step(Stage);
        return this;
    }

    /// <summary>Presses, and keeps pressing until <see cref="Release"/>.</summary>
    public Robot Hold(Vector2 pixel, bool isFirst = true)
    {
        if (isFirst) TryInterrupt(pixel, pixel);
        Inject(InputKind.Move, pixel);
        Step(Stage);
        Inject(InputKind.Down, pixel);
        Step(Stage);
        return this;
    }

    public Robot Release(Vector2 pixel)
    {
        Inject(InputKind.Up, pixel);
        Step(Stage);
        return this;
    }

    // --- interruptions -----------------------------------------------------------------------------------------

    bool isSecond;

    /// <summary>Interrupts every other click. Returns true if the click has to be repeated.</summary>
    bool InterruptsClick(Vector2 at) => (isSecond = !isSecond) && TryInterrupt(at, at);

    /// <summary>True if the player could open the menu now.</summary>
    bool CanPause(Vector2 at) =>
        gameManager.homeScene is not null && !Stage.Input.IsLocked && Find<PausePanel>() is null && Stage.Input.Hit(at) is { Name: not "floatBox" };

    /// <summary>
    /// Begins a click or drag, and opens the menu before it ends. Fails if
    /// it has an effect all the same. Returns true if it has to be repeated.
    /// </summary>
    bool TryInterrupt(Vector2 from, Vector2 to, double hold = 0)
    {
        if (!InterruptsInput || !CanPause(from)) return false;
        Hold(from, isFirst: false).Wait(hold);
        foreach (var way in new[] { 0.5f, 1 })
        {
            Inject(InputKind.Move, Vector2.Lerp(from, to, way));
            Step(Stage);
        }
        if (!CanPause(to))
        {
            Stage.Input.CancelPress();
            Release(to);
            return true;
        }
        gameManager.saveManager.ShowPausePanel();
        Step(Stage);
        var before = (playerdata.itemlist.Count, Windows.All.Count());
        Release(to).Wait(0.1);
        if (Stage.Input.IsLocked) throw Failure("The menu doesn't answer");
        if (before != (playerdata.itemlist.Count, Windows.All.Count())) throw Failure("Something has happened behind the menu");
        Press(Key.Escape).Until(() => Find<PausePanel>() is null, 1, "the menu closes").Wait(0.6);
        return true;
    }

    /// <param name="hold">Seconds to keep pressing before moving.</param>
    public Robot Drag(SceneObject from, SceneObject to, double hold = 0)
    {
        BeforeInput?.Invoke();
        TryInterrupt(Middle(from), Middle(to), hold);
        return DragTo(Middle(from), Middle(to), hold);
    }

    public Robot Drag(Vector2 from, Vector2 to, double hold = 0)
    {
        TryInterrupt(from, to, hold);
        return DragTo(from, to, hold);
    }

    Robot DragTo(Vector2 from, Vector2 to, double hold)
    {
        Inject(InputKind.Move, from);
        Inject(InputKind.Down, from);
        Step(Stage);
        Wait(hold);
        for (var i = 1; i <= 10; i++)
        {
            Inject(InputKind.Move, Vector2.Lerp(from, to, i / 10f));
            Step(Stage);
        }
        Inject(InputKind.Up, to);
        Step(Stage);
        return this;
    }

    /// <summary>Drags along these points without letting go.</summary>
    public Robot DragAlong(params Vector2[] points)
    {
        TryInterrupt(points[0], points[^1]);
        Inject(InputKind.Move, points[0]);
        Inject(InputKind.Down, points[0]);
        Step(Stage);
        for (var i = 1; i < points.Length; i++)
            for (var t = 1; t <= 5; t++)
            {
                Inject(InputKind.Move, Vector2.Lerp(points[i - 1], points[i], t / 5f));
                Step(Stage);
            }
        Inject(InputKind.Up, points[^1]);
        Step(Stage);
        return this;
    }

    /// <summary>Turns the wheel over an object: up, or down when negative.</summary>
    public Robot Scroll(SceneObject over, float steps)
    {
        Hover(over);
        host.Inject(new InputEvent(InputKind.Wheel, Amount: steps));
        return Wait(0.3);
    }

    public Robot Type(string text)
    {
        host.Inject(new InputEvent(InputKind.Text, Text: text));
        Step(Stage);
        return this;
    }

    public Robot Press(Key key, bool control = false, bool shift = false)
    {
        host.Inject(new InputEvent(InputKind.Key, Key: key, Control: control, Shift: shift));
        Step(Stage);
        host.Inject(new InputEvent(InputKind.KeyUp, Key: key));
        return this;
    }

    void Inject(InputKind kind, Vector2 at, int button = 0) => host.Inject(new InputEvent(kind, at.X, at.Y, button));

    public static Vector2 Middle(SceneObject o) => new(o.ScreenRect.MidX, o.ScreenRect.MidY);

    // --- looking -----------------------------------------------------------------------------------------------

    /// <summary>
    /// Checks the screen: every text must be on it, legible and complete. Saves a picture
    /// if LIGHT_SHOTS names a folder, so that the tests' screens can be looked at.
    /// </summary>
    public Robot Shot(string name)
    {
        Stage.Arrange();        // as before drawing: something may have appeared just now
        foreach (var o in OnScreen)
        {
            InkCheck.Check(o);
            if (o.Get<Text>() is { Content: not "" } text && !IsCut(o)) CheckText(o, text, name);
            if (o.Get<InputField>() is { Text: "", PlaceholderScale: < 0.8f } field)
                throw new XunitException($"{name}: \"{field.Placeholder}\" is too long for its field");
        }
        if (Environment.GetEnvironmentVariable("LIGHT_SHOTS") is not { Length: > 0 } folder) return this;
        Stage.Draw(always: true);
        Directory.CreateDirectory(folder);
        Game.Shot.Save(Stage, Path.Combine(folder, name + ".png"));
        return this;
    }

    /// <summary>True if the object may be cut off, because it scrolls or lies in a window that the player can move.</summary>
    static bool IsCut(SceneObject o) => o.Ancestors().Any(parent => parent.ClipRadius is not null && parent.Name != "window");

    void CheckText(SceneObject o, Text text, string name)
    {
        void Check(bool good, string fault) { if (!good) throw new XunitException($"{name}: \"{text.Content}\" {fault}"); }
        Check(new SKRect(-1, -1, host.Width + 1, host.Height + 1).Contains(o.ScreenRect), $"lies at {o.ScreenRect}");
        Check(text.Layout.Lines[0].Height * Stage.Zoom > 15, "is too small to read");
        var over = text.Layout.Lines.Count > 1 ? 6 : 14;    // a single line may be higher than its box
        Check(text.Layout.Height <= o.Height + over && text.Layout.Width <= o.Width + 1, $"needs {text.Layout.Width} x {text.Layout.Height}, not {o.Size}");
    }

    XunitException Failure(string why) => new($"{why}. On screen:\n{Words}");
}
