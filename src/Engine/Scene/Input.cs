using System.Numerics;

namespace Engine;

/// <summary>Pointer and keyboard: finds the object under the pointer and tells the nearest handler above it.</summary>
public sealed class Input
{
    /// <summary>How far the pointer may move between presses that mean the same place, in pixels at design size.</summary>
    public const float Near = 24;

    /// <summary>Seconds for which the player may still be pressing, or moving towards, what was there before a change.</summary>
    public const float ReactionTime = 0.8f;

    const float MinMovement = 6;        // pixels at design size: less neither begins a drag nor counts as a use of the mouse
    const double DoubleClick = 0.35;

    const int LeftButton = 0, RightButton = 1;

    /// <summary>
    /// Stands for typed text in <see cref="IKey.Takes"/>: a message,
    /// a question or a menu takes it, and so blocks typing behind it.
    /// </summary>
    const Key TypedText = Key.None;

    readonly Stage stage;
    readonly HitTest hits;
    readonly List<SceneObject> hovered = [];
    readonly HashSet<Key> heldKeys = [];
    readonly Queue<InputEvent> waitingEvents = new();
    SceneObject? pressTarget;   // the frontmost object at the pointer when the button went down
    SceneObject? dragged;
    SceneObject? ignoredTarget; // had just appeared in front of what the player meant: the press goes to what lies behind
    Vector2 pressedAt, lastDragPixel;
    Vector2 lastUsedPixel;      // where the pointer was when it last moved noticeably
    double lastClick = -1;
    Vector2 lastClickPixel;
    int clicks;
    int? activeButton;          // has begun the present press or drag: other buttons are ignored until it is released
    bool canClick;              // false if the present press can only begin a drag, see DragBelow

    // The guards ignore presses on a target that has just appeared, until they are told that the player has seen it.
    readonly MisclickGuard pointerGuard = new(o => o.TakesPointer && o.Ancestors().All(parent => parent.TakesPointer));
    readonly Dictionary<Key, MisclickGuard> keyGuards = new()
    {
        [Key.Space] = new(o => o.Get<IKey>()?.Takes(Key.Space) == true),
        [Key.Enter] = new(o => o.Get<IKey>()?.Takes(Key.Enter) == true),
    };
    Vector2 aimPlace;   // where the pointer was when it last moved to another place, or pressed

    internal Input(Stage stage) => (this.stage, hits) = (stage, new(stage));

    /// <summary>Pixels of the window, from the top left.</summary>
    public Vector2 Pixel { get; private set; }
    public Vector2 World => stage.ToWorld(Pixel);

    /// <summary>True if the left button went down in this step, whatever it has hit, and also while input is off.</summary>
    public bool WentDown { get; private set; }
    /// <summary>True if the left button went up in this step.</summary>
    public bool Released { get; private set; }
    /// <summary>True while the left button is down, whatever lies under the pointer.</summary>
    public bool Held { get; private set; }
    /// <summary>How far the pointer is from where it last pressed, in pixels at design size.</summary>
    public float Moved => Vector2.Distance(Pixel, pressedAt) / stage.Zoom;

    /// <summary>True if in this step a button went down, or a key that no <see cref="IKey"/> has taken.</summary>
    public bool AnyPress { get; private set; }

    /// <summary>True if a key or button is down, or was down for a part of this step.</summary>
    public bool AnyHeld => AnyPress || Held || activeButton is not null || heldKeys.Count > 0;

    /// <summary>When the player last moved or pressed something. Tiny moves don't count: some mice tremble untouched.</summary>
    public double LastUsed { get; private set; } = double.NegativeInfinity;

    /// <summary>When the player last did more than move the pointer.</summary>
    public double LastPressed { get; private set; } = double.NegativeInfinity;

    /// <summary>True while the player is in another program. Not all displays report the return: a press ends it, too.</summary>
    public bool IsAway { get; private set; }

    /// <summary>The last press that was ignored because its target had just appeared: where, when, and until when.</summary>
    public (Vector2 Pixel, double Since, double Until)? IgnoredPress { get; private set; }

    /// <summary>Keys that went down in this step and that no <see cref="IKey"/> has taken. A held one counts once.</summary>
    public List<InputEvent> Keys { get; } = [];

    /// <summary>Keys that were let go in this step.</summary>
    public List<Key> ReleasedKeys { get; } = [];
    public bool IsHeld(Key key) => heldKeys.Contains(key);

    public ITyping? Focus { get; private set; }
    public SceneObject? Dragged => dragged.IfAlive();

    // --- locks -------------------------------------------------------------------------------------------------

    /// <summary>The components that have locked input, and whether the wheel still works for them.</summary>
    readonly Dictionary<Component, bool> locks = [];

    /// <summary>True while objects get no input, except the wheel if every lock allows that.</summary>
    public bool IsLocked => locks.Count > 0;

    bool CanScroll => locks.Values.All(canScroll => canScroll);

    /// <summary>
    /// Locks input until the owner calls <see cref="Unlock"/>, or is destroyed or
    /// paused: neither a closed window nor one behind a menu can freeze the game.
    /// </summary>
    /// <param name="canScroll">True if the wheel still scrolls.</param>
    public void Lock(Component owner, bool canScroll = false)
    {
        var wasLocked = IsLocked;
        locks[owner] = canScroll;
        if (wasLocked) return;
        CancelPress();
        Hover(null);
    }

    /// <summary>Ends the lock of this owner. Input stays locked while another component has a lock.</summary>
    public void Unlock(Component owner) => locks.Remove(owner);

    internal void UnlockAll() => locks.Clear();

    void EndLocksOfStoppedOwners()
    {
        foreach (var owner in locks.Keys.ToArray())
            if (!owner.Alive || stage.IsPaused(owner.Object)) Unlock(owner);
    }

    /// <summary>Cancels the drag or press that is under way: nothing is dropped or clicked.</summary>
    public void CancelPress()
    {
        var pressed = pressTarget.IfAlive();
        EndDrag(isCancelled: true);
        pressTarget = null;
        if (pressed is null) return;
        var button = activeButton ?? LeftButton;
        var e = new PointerEvent { Pixel = Pixel, Button = button, PressTarget = pressed, IsCancelled = true };
        Bubble<IPointerUp>(pressed, e, (handler, release) => handler.PointerUp(release));
    }

    /// <summary>Forgets what was pressed, hovered and typed in, because the scene is left.</summary>
    internal void Reset()
    {
        SetFocus(null);
        UnlockAll();
        pressTarget = dragged = null;
        hovered.Clear();
    }

    // --- one step ----------------------------------------------------------------------------------------------

    internal void Step(List<InputEvent> events)
    {
        WentDown = Released = AnyPress = false;
        Keys.Clear();
        ReleasedKeys.Clear();
        EndLocksOfStoppedOwners();
        var isDraggedHidden = dragged is { ActiveInTree: false };
        if (isDraggedHidden) CancelPress();
        foreach (var e in events)
        {
            NoteUse(e);
            waitingEvents.Enqueue(e);
        }
        HandleWaitingEvents();
        if (!IsLocked && dragged is null) Hover(Hit(Pixel));       // something else may lie under a resting pointer
        var isFieldHidden = Focus is Component { Alive: false } or Component { IsEnabled: false };
        if (isFieldHidden) SetFocus(null);
        // The input method's candidates follow the caret.
        if (events.Count > 0 && Focus is not null) stage.Host.StartTextInput(Focus.Caret);
    }

    /// <summary>Handles the events in their order. One that has to wait for the next step delays those behind it.</summary>
    void HandleWaitingEvents()
    {
        while (waitingEvents.Count > 0 && !MustWait(waitingEvents.Peek()))
        {
            var next = waitingEvents.Dequeue();
            Stage.RunSafely(() => Handle(next));
        }
    }

    /// <summary>Notes when the player did something, and whether the player is in another program.</summary>
    void NoteUse(InputEvent e)
    {
        if (e.Kind == InputKind.FocusLost) IsAway = true;
        if (e.Kind is InputKind.FocusGained or InputKind.Down or InputKind.Key) IsAway = false;
        if (e.Kind == InputKind.Move)
        {
            var pixel = new Vector2(e.X, e.Y);
            var isTremble = Vector2.Distance(pixel, lastUsedPixel) <= MinMovement * stage.Zoom;
            if (isTremble) return;
            lastUsedPixel = pixel;
        }
        else LastPressed = Clock.Now;
        LastUsed = Clock.Now;
    }

    /// <summary>
    /// True for a release that comes in the same step as its press, as
    /// touchpads send it: code that looks once a step would miss one of them.
    /// </summary>
    bool MustWait(InputEvent e) => WentDown && e is { Kind: InputKind.Up, Button: LeftButton };

    void Handle(InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.Move: Move(new Vector2(e.X, e.Y)); break;
            case InputKind.Down: ButtonDown(e); break;
            case InputKind.Up: ButtonUp(e); break;
            case InputKind.Wheel when CanScroll: Wheel(e.Amount); break;
            case InputKind.Key: KeyDown(e); break;
            case InputKind.KeyUp:
                heldKeys.Remove(e.Key);
                ReleasedKeys.Add(e.Key);
                break;
            case InputKind.Text when !IsLocked: Type(e.Text ?? ""); break;
            case InputKind.Composition when !IsLocked && GoesToFocus(TypedText): Focus!.Compose(e.Text ?? ""); break;
            case InputKind.FocusLost:       // the window isn't told what is released from now on
                Held = false;
                heldKeys.Clear();
                CancelPress();
                activeButton = null;
                break;
            case InputKind.FocusGained: stage.RaiseFocusReturned(); break;
        }
    }

    void ButtonDown(InputEvent e)
    {
        Move(new Vector2(e.X, e.Y));
        if (e.Button == LeftButton) WentDown = Held = true;
        AnyPress = true;
        var isOtherHeld = activeButton is not null && activeButton != e.Button;
        if (!IsLocked && !isOtherHeld) Press(e.Button);
    }

    void ButtonUp(InputEvent e)
    {
        Move(new Vector2(e.X, e.Y));
        if (e.Button == LeftButton)
        {
            Released = true;
            Held = false;
        }
        if (activeButton == e.Button) Release(e.Button);
    }

    void Wheel(float amount)
    {
        AllowPressesOnNewObjects(Hit(Pixel));       // a player who scrolls has seen them
        var turn = new PointerEvent { Pixel = Pixel, Wheel = amount };
        Bubble<IWheel>(Hit(Pixel), turn, (handler, e) => handler.Wheel(e));
    }

    void KeyDown(InputEvent e)
    {
        if (!e.Repeated) heldKeys.Add(e.Key);
        var isSpaceOrReturn = e.Key is Key.Space or Key.Enter;
        if (!isSpaceOrReturn) EndSeriesOfSpaceOrReturn();        // the player isn't only clicking through a call
        var isTaken = !IsLocked && GiveKey(e);
        if (isTaken || e.Repeated) return;
        AnyPress = true;
        Keys.Add(e);
    }

    /// <summary>Gives typed text to the field with the focus.</summary>
    void Type(string typed)
    {
        // A space either presses something in front of the field or is typed, never both.
        var key = typed == " " ? Key.Space : TypedText;
        if (!GoesToFocus(key)) return;
        // A player who types has seen the screen, and isn't only clicking through a call with space or return.
        EndSeriesOfSpaceOrReturn();
        AllowKeysOnNewObjects(pressed: null);
        Focus!.Type(ToHalfWidth(typed));
    }

    /// <summary>
    /// True if the text field with the focus gets this key: neither something
    /// that takes it, nor a message, a question or a menu lies over the field.
    /// </summary>
    bool GoesToFocus(Key key)
    {
        if (Focus is null) return false;
        if (Focus.IsComposing) return true;
        if (key == Key.Escape) return false;
        var isKeyTaken = FindTaker(key, inFrontOf: Focus) is not null;
        var isCovered = FindTaker(TypedText, inFrontOf: Focus) is not null;     // by a message, a question or a menu
        return !isKeyTaken && !isCovered;
    }

    /// <summary>Gives a key to the text field with the focus, or to the frontmost object that takes it.</summary>
    /// <returns>True if an <see cref="IKey"/> has taken the key. False also for a key
    /// that goes to a text field: <see cref="Keys"/> has it all the same.</returns>
    bool GiveKey(InputEvent e)
    {
        if (GoesToFocus(e.Key))
        {
            Focus!.Press(e);
            return false;
        }
        if (e.Repeated) return false;       // a held key acts only once
        if (e.Key == Key.Escape && Dragged is not null)
        {
            CancelPress();      // and does nothing else
            return true;
        }
        return Offer(e.Key);
    }

    /// <summary>Gives a key to the frontmost object that takes it.</summary>
    /// <returns>True if there is one, also when it has appeared only just before and the key is ignored.</returns>
    public bool Offer(Key key)
    {
        if (FindTaker(key) is not { } target) return false;
        var taker = target.Get<IKey>()!;
        if (keyGuards.TryGetValue(key, out var guard))      // space and return, with which players click through calls
        {
            var isMeant = TryAccept(guard, target, taker.IsIrreversible);
            if (!isMeant) return true;
        }
        else if (!taker.IsIrreversible) AllowKeysOnNewObjects(pressed: target);        // the player has seen the screen
        taker.KeyDown(key);
        return true;
    }

    // --- misclicks ---------------------------------------------------------------------------------------------

    /// <summary>Lets space and return reach an object at once, because the player has just opened it.</summary>
    public void Expect(SceneObject opened)
    {
        foreach (var guard in keyGuards.Values) guard.AcceptAtOnce(opened);
    }

    /// <summary>Lets space and return press even what has just appeared, because the player has seen it.</summary>
    /// <param name="pressed">The object that was pressed with another key, if any.</param>
    void AllowKeysOnNewObjects(SceneObject? pressed)
    {
        foreach (var guard in keyGuards.Values) guard.AcceptAllVisible(aim: pressed);
    }

    /// <summary>Lets the pointer press even what has just appeared, because the player has seen it.</summary>
    /// <param name="hit">The frontmost object at the pointer.</param>
    void AllowPressesOnNewObjects(SceneObject? hit) => pointerGuard.AcceptAllVisible(aim: FindPressable(hit));

    /// <summary>Ends the series of presses of space and return: what follows isn't clicking through a call any more.</summary>
    void EndSeriesOfSpaceOrReturn()
    {
        foreach (var guard in keyGuards.Values) guard.EndSeries();
    }

    /// <summary>
    /// Returns false if a press is ignored because its target has just appeared. The
    /// game then shows the player <see cref="IgnoredPress"/>, until the target can be pressed.
    /// </summary>
    bool TryAccept(MisclickGuard guard, SceneObject target, bool isIrreversible)
    {
        if (guard.TryAccept(target, isIrreversible)) return true;
        var ignoredUntil = guard.AcceptsFrom(target, isIrreversible);
        IgnoredPress = (Pixel, Since: Clock.AppTime, Until: ignoredUntil);
        return false;
    }

    /// <summary>Finds the frontmost object that takes a key; null if there is none.</summary>
    /// <param name="inFrontOf">Objects behind this text field don't count.</param>
    SceneObject? FindTaker(Key key, ITyping? inFrontOf = null)
    {
        var field = (inFrontOf as Component)?.Object;
        var front = FindFrontmost(o => TakesKey(o) || o == field);      // the field itself, if no taker is in front of it
        return front is not null && TakesKey(front) ? front : null;

        bool TakesKey(SceneObject o) => o.Get<IKey>()?.Takes(key) == true;
    }

    /// <summary>Finds the frontmost active object that meets a condition; null if there is none.</summary>
    SceneObject? FindFrontmost(Func<SceneObject, bool> condition)
    {
        SceneObject? front = null;
        var frontLayer = int.MinValue;
        Search(stage.Root, outerLayer: int.MinValue);
        return front;

        void Search(SceneObject o, int outerLayer)
        {
            if (!o.Active || !o.Alive) return;
            var layer = Math.Max(outerLayer, o.Layer ?? int.MinValue);
            // Later objects lie in front of earlier ones, unless their layer is lower.
            if (layer >= frontLayer && condition(o)) (front, frontLayer) = (o, layer);
            for (var i = 0; i < o.Children.Count; i++) Search(o.Children[i], layer);
        }
    }

    // --- moving and dragging -----------------------------------------------------------------------------------

    void Move(Vector2 pixel)
    {
        if (pixel == Pixel) return;
        Pixel = pixel;
        if (!IsLocked) Drag();
        var hit = Hit(pixel);
        if (!IsLocked) Hover(hit);
        var isAtNewPlace = Vector2.Distance(pixel, aimPlace) > Near * stage.Zoom;
        if (!isAtNewPlace) return;
        aimPlace = pixel;
        AllowPressesOnNewObjects(hit);      // a player who aims at another place has seen what is there
    }

    /// <summary>Drags the pressed object along, once the pointer has moved far enough from the place of the press.</summary>
    void Drag()
    {
        var canStart = pressTarget is { Alive: true } && activeButton == LeftButton && dragged is null;
        if (canStart && Moved > MinMovement) StartDrag(pressTarget!);
        if (dragged is not { Alive: true }) return;
        var delta = (Pixel - lastDragPixel) / stage.Zoom;
        lastDragPixel = Pixel;
        delta.Y = -delta.Y;     // units count upwards
        var movement = new PointerEvent { Pixel = Pixel, Delta = delta, PressTarget = pressTarget, Dragged = dragged };
        Notify<IDrag>(dragged, handler => handler.Drag(movement));
    }

    void StartDrag(SceneObject pressed)
    {
        var taker = OfferDrag(pressed);
        dragged ??= taker;      // unless its handler has called TakeDrag, to drag a copy instead
        lastDragPixel = pressedAt;
    }

    /// <summary>Begins to drag the pressed object, or the nearest above it that can be dragged. Returns it, or null.</summary>
    SceneObject? OfferDrag(SceneObject pressed)
    {
        var start = new PointerEvent { Pixel = pressedAt, PressTarget = pressed };
        for (var o = pressed; o is not null; o = o.Parent)
        {
            var canBeDragged = o.Get<IBeginDrag>() is not null || o.Get<IDrag>() is not null;
            if (!canBeDragged) continue;
            start.Bubbles = false;
            Notify<IBeginDrag>(o, handler => handler.BeginDrag(start));
            if (!start.Bubbles) return o;       // otherwise the handler leaves the drag to an object above
        }
        return null;
    }

    void EndDrag(bool isCancelled = false)
    {
        if (dragged is null) return;
        var released = dragged;
        dragged = null;
        var e = new PointerEvent { Pixel = Pixel, PressTarget = pressTarget, Dragged = released, IsCancelled = isCancelled };
        if (released.Alive) Notify<IEndDrag>(released, handler => handler.EndDrag(e));
    }

    /// <summary>Hands a running drag over to another object, such as a copy that was lifted off a list.</summary>
    public void TakeDrag(SceneObject by)
    {
        dragged = by;
        pressTarget ??= by;
        lastDragPixel = Pixel;
    }

    // --- pressing and clicking ---------------------------------------------------------------------------------

    /// <summary>Returns the object, or the nearest one above it, that reacts to a press.</summary>
    static SceneObject? FindPressable(SceneObject? o)
    {
        while (o is not null && !TakesPress(o)) o = o.Parent;
        return o;
    }

    static bool TakesPress(SceneObject o) =>
        o.Components.Any(component => component is IClick or IPointerDown or IBeginDrag or IDrag);

    /// <summary>
    /// Presses what lies under the pointer. If that has just appeared, the player wanted to press something
    /// else: then the press goes to what the player aimed at, if that lies behind, or else does nothing.
    /// </summary>
    void Press(int button)
    {
        activeButton = button;
        pressTarget = ignoredTarget = null;
        aimPlace = pressedAt = Pixel;
        var target = FindPressable(Hit(Pixel));
        if (target is null || TryAccept(pointerGuard, target, IsIrreversible(target)))
        {
            PressFrontmost(button);
            AcceptNextPress(target);
        }
        else if (pointerGuard.IsPartOfAim(target))      // such as a reply that has just appeared in a call
        {
            ignoredTarget = target;
            PressFrontmost(button);     // the call
        }
    }

    /// <summary>Lets the next press reach all that is visible now, also what this press has just opened at the pointer.</summary>
    void AcceptNextPress(SceneObject? pressed)
    {
        var next = FindPressable(Hit(Pixel));
        pointerGuard.AcceptAllVisible(aim: next);
        if (next is not null && next != pressed) pointerGuard.AcceptAtOnce(next);       // this press has opened it
    }

    static bool IsIrreversible(SceneObject target) =>
        target.Ancestors().Prepend(target).Any(o => o.Get<IKey>() is { IsIrreversible: true });

    /// <summary>Presses the frontmost object at the pointer, except <see cref="ignoredTarget"/>.</summary>
    void PressFrontmost(int button)
    {
        var hit = Hit(Pixel, except: ignoredTarget);
        CountClicks();
        var pressedField = hit?.GetAbove<ITyping>();
        if (pressedField != Focus) SetFocus(null);      // a pressed field takes the focus itself
        pressTarget = hit;
        canClick = true;
        var press = new PointerEvent { Pixel = Pixel, Button = button, PressTarget = hit, Clicks = clicks };
        Bubble<IPointerDown>(hit, press, (handler, e) => handler.PointerDown(e));
    }

    /// <summary>Counts the presses that follow each other quickly at one place: two are a double click.</summary>
    void CountClicks()
    {
        var isSamePlace = Vector2.Distance(Pixel, lastClickPixel) <= Near * stage.Zoom;
        var isRepeated = isSamePlace && Clock.AppTime - lastClick < DoubleClick;
        clicks = isRepeated ? clicks + 1 : 1;
        lastClick = Clock.AppTime;
        lastClickPixel = Pixel;
    }

    /// <summary>Called by a press handler that has just removed its object: gives the press to what lies there now.</summary>
    public void PressAgain()
    {
        if (activeButton is not { } button) return;
        lastClick = -1;     // not a double click
        PressFrontmost(button);
    }

    /// <summary>Called by a press handler: the press clicks nothing below the cover, but can still begin a drag there.</summary>
    public void DragBelow(SceneObject cover)
    {
        pressTarget = Hit(Pixel, except: cover);
        canClick = false;
    }

    /// <summary>Ends a drag, and tells the pressed object of the release. Clicks it if it wasn't dragged.</summary>
    void Release(int button)
    {
        var pressed = pressTarget.IfAlive();
        var wasDragged = dragged is not null;
        EndDrag();
        pressTarget = null;
        activeButton = null;
        if (IsLocked || pressed is null || !canClick) return;
        var e = new PointerEvent { Pixel = Pixel, Button = button, PressTarget = pressed, Clicks = clicks };
        Bubble<IPointerUp>(pressed, e, (handler, release) => handler.PointerUp(release));
        if (wasDragged) AllowPressesOnNewObjects(Hit(Pixel));       // the player has seen them while dragging
        else if (pressed.Alive) Click(pressed, e);
    }

    /// <summary>Tells the handlers of a click. They need to be the same under press and release.</summary>
    void Click(SceneObject pressed, PointerEvent e)
    {
        var hit = Hit(Pixel, except: ignoredTarget);
        if (e.Button == RightButton)
        {
            var rightClicked = FindSameHandler<IRightClick>(pressed, hit);
            Bubble<IRightClick>(rightClicked, e, (handler, click) => handler.RightClick(click));
        }
        if (e.Button != LeftButton) return;
        ReportClickWithin(pressed, hit);        // to its window, for example, which comes to the front
        var clicked = FindSameHandler<IClick>(pressed, hit);
        Bubble<IClick>(clicked, e, (handler, click) => handler.Click(click));
    }

    /// <summary>Tells all objects around a click, such as a window, which comes to the front. Only one gets the click.</summary>
    static void ReportClickWithin(SceneObject pressed, SceneObject? released)
    {
        for (var o = pressed; o is not null; o = o.Parent)
        {
            var isReleasedInside = released?.IsIn(o) == true;
            if (isReleasedInside && o.Get<IClickWithin>() is { } handler) Stage.RunSafely(handler.ClickWithin);
        }
    }

    /// <summary>Returns the nearest handler above both objects, or null if each has another one.</summary>
    static SceneObject? FindSameHandler<T>(SceneObject pressed, SceneObject? hit) where T : class
    {
        var handler = FindHandler<T>(pressed);
        return FindHandler<T>(hit) == handler ? handler : null;
    }

    // --- hovering ----------------------------------------------------------------------------------------------

    /// <summary>Tells the objects that the pointer has left, and then those that it has entered.</summary>
    /// <param name="hit">The frontmost object at the pointer. Those above it are hovered, too.</param>
    void Hover(SceneObject? hit)
    {
        for (var i = hovered.Count - 1; i >= 0; i--)
        {
            var o = hovered[i];
            var isStillHovered = o.Alive && hit?.IsIn(o) == true;
            if (isStillHovered) continue;
            hovered.RemoveAt(i);
            if (o.Alive) Notify<IExit>(o, handler => handler.PointerExit());
        }
        for (var o = hit; o is not null; o = o.Parent)
        {
            if (hovered.Contains(o)) continue;
            if (o.Get<IEnter>() is null && o.Get<IExit>() is null) continue;
            hovered.Add(o);
            Notify<IEnter>(o, handler => handler.PointerEnter());
        }
    }

    // --- finding -----------------------------------------------------------------------------------------------

    /// <summary>The frontmost object at a point of the window.</summary>
    public SceneObject? Hit(Vector2 pixel, SceneObject? except = null) =>
        hits.Find(pixel, except, firstOnly: true).FirstOrDefault();

    /// <summary>All objects at a point, front to back.</summary>
    public IReadOnlyList<SceneObject> HitAll(Vector2 pixel, SceneObject? except = null) =>
        [.. hits.Find(pixel, except, firstOnly: false)];

    /// <summary>The first object with that tag under a point, front to back.</summary>
    public SceneObject? HitTag(Vector2 pixel, string tag, SceneObject? except = null) =>
        HitAll(pixel, except).FirstOrDefault(o => o.Tag == tag);

    // --- telling -----------------------------------------------------------------------------------------------

    static SceneObject? FindHandler<T>(SceneObject? o) where T : class
    {
        while (o is not null && o.Get<T>() is null) o = o.Parent;
        return o;
    }

    /// <summary>Tells all handlers of this kind on the object.</summary>
    static void Notify<T>(SceneObject o, Action<T> tell) where T : class
    {
        foreach (var component in o.Components.ToArray())
        {
            if (component is T handler && component.IsEnabled) Stage.RunSafely(() => tell(handler));
        }
    }

    /// <summary>Tells the nearest handler, from the object upwards, and the next if it lets the event pass.</summary>
    static void Bubble<T>(SceneObject? o, PointerEvent e, Action<T, PointerEvent> tell) where T : class
    {
        for (var target = FindHandler<T>(o); target is not null; target = FindHandler<T>(target.Parent))
        {
            e.Bubbles = false;      // a handler that lets the event pass sets it to true
            Notify<T>(target, handler => tell(handler, e));
            if (!e.Bubbles) return;
        }
    }

    // --- typing ------------------------------------------------------------------------------------------------

    /// <summary>Replaces the full-width letters and digits of Chinese keyboards by ordinary ones.</summary>
    static string ToHalfWidth(string typed)
    {
        const int distance = '０' - '0';        // the same for all letters and digits
        return string.Concat(typed.Select(c => IsFullWidth(c) ? (char)(c - distance) : c));

        static bool IsFullWidth(char c) => c is >= '０' and <= '９' or >= 'Ａ' and <= 'Ｚ' or >= 'ａ' and <= 'ｚ';
    }

    public void SetFocus(ITyping? field)
    {
        if (Focus == field) return;
        var formerFocus = Focus;
        Focus = field;
        formerFocus?.FocusChanged(false);
        field?.FocusChanged(true);
        if (field is null) stage.Host.StopTextInput(); else stage.Host.StartTextInput(field.Caret);
    }
}
