using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A rectangle in the scene, with a parent, children, and components that give it appearance
/// and behaviour. y points up. The last child is in front, for drawing and for the pointer.
/// </summary>
public sealed class SceneObject : IPlaceable
{
    SceneObject IPlaceable.Object => this;

    readonly List<SceneObject> children = [];
    readonly List<Component> components = [];
    bool active = true;
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), position, sizeDelta, scale = Vector2.One;
    float rotation, alpha = 1;
    int? layer;

    public SceneObject(string name = "") => Name = name;

    public string Name { get; set; }
    public string Tag { get; set; } = "";
    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => children;
    public IReadOnlyList<Component> Components => components;

    /// <summary>False from the moment <see cref="Destroy"/> is called, or its scene is left.</summary>
    public bool Alive { get; private set; } = true;

    internal bool OnStage { get; private set; }

    // --- kept by the painter ---

    /// <summary>Bounds on the screen, including everything below the object.</summary>
    internal SKRectI Pixels;

    /// <summary>
    /// Index in the painter's list of the last graphic that belongs to this
    /// object, or to one below it. Only later entries can cover the object.
    /// </summary>
    internal int LastEntry;
    internal bool IsInvalidated;
    internal ClipArea? ClipArea;
    internal bool IsDrawn => (active || StaysVisible) && alpha > 0.001f && scale.X != 0 && scale.Y != 0;

    // --- the rectangle -----------------------------------------------------------------------------------------

    public Vector2 AnchorMin { get => anchorMin; set => SetAndRearrange(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => SetAndRearrange(ref anchorMax, value); }
    public Vector2 Pivot { get => pivot; set => SetAndRearrange(ref pivot, value); }

    /// <summary>Position of the pivot relative to the anchor.</summary>
    public Vector2 Position { get => position; set => SetAndRearrange(ref position, value); }

    /// <summary>Size in addition to the distance of the anchors; if they are at one point, the size itself.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => SetAndRearrange(ref sizeDelta, value); }

    public Vector2 Scale { get => scale; set => SetAndRearrange(ref scale, value); }
    public float Rotation { get => rotation; set => SetAndRearrange(ref rotation, value); }

    /// <summary>Opacity of this object and everything below it.</summary>
    public float Alpha { get => alpha; set => SetAndRepaint(ref alpha, value); }

    /// <summary>If false, neither this object nor anything below it gets the pointer.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>If false, buttons and fields here and below are disabled.</summary>
    public bool Interactable { get => interactable; set => SetAndRepaint(ref interactable, value); }
    bool interactable = true;
    public bool InteractableInTree => interactable && (Parent?.InteractableInTree ?? true);

    /// <summary>Clips the children to the rectangle with corners of this radius: sharp ones for 0. Null doesn't clip.</summary>
    public float? ClipRadius { get => clipRadius; set => SetAndRepaint(ref clipRadius, value); }
    float? clipRadius;

    /// <summary>Drawing order. Objects with a layer are drawn above all those without, and get the pointer first.</summary>
    public int? Layer { get => layer; set => SetAndRepaint(ref layer, value); }

    public float X { get => position.X; set => Position = position with { X = value }; }
    public float Y { get => position.Y; set => Position = position with { Y = value }; }

    /// <summary>The actual size, including the distance of the anchors.</summary>
    public Vector2 Size
    {
        get => AnchorDistance + sizeDelta;
        set => SizeDelta = value - AnchorDistance;
    }

    Vector2 AnchorDistance => anchorMin == anchorMax || Parent is null ? Vector2.Zero : (anchorMax - anchorMin) * Parent.Size;

    public float Width { get => Size.X; set => Size = Size with { X = value }; }
    public float Height { get => Size.Y; set => Size = Size with { Y = value }; }

    /// <summary>Fits the size to the content, except where a layout group has set it.</summary>
    internal void FitTo(Vector2 content)
    {
        var width = widthIsGiven ? Width : content.X;
        var height = heightIsGiven ? Height : content.Y;
        Size = new(width, height);
    }

    /// <summary>Called by a layout group that sets the width of its children. <see cref="FitTo"/> then keeps it.</summary>
    internal void GiveWidth(float width) { widthIsGiven = true; Width = width; }
    internal void GiveHeight(float height) { heightIsGiven = true; Height = height; }
    bool widthIsGiven, heightIsGiven;

    /// <summary>Position of the pivot relative to the parent's pivot.</summary>
    public Vector2 LocalPosition
    {
        get => position + AnchorPoint;
        set => Position = value - AnchorPoint;
    }

    /// <summary>The point from which <see cref="Position"/> counts, relative to the parent's pivot.</summary>
    Vector2 AnchorPoint
    {
        get
        {
            if (Parent is null) return Vector2.Zero;
            var shareOfParent = anchorMin + (anchorMax - anchorMin) * pivot;        // in between, if the anchors are apart
            return (shareOfParent - Parent.pivot) * Parent.Size;
        }
    }

    /// <summary>The rectangle in local drawing space: origin at the pivot, y down.</summary>
    public SKRect Rect
    {
        get
        {
            var size = Size;
            return SKRect.Create(-pivot.X * size.X, (pivot.Y - 1) * size.Y, size.X, size.Y);
        }
    }

    /// <summary>Transforms local drawing space to the parent's.</summary>
    public SKMatrix LocalMatrix
    {
        get
        {
            var at = LocalPosition;
            var isUpright = rotation == 0;      // most objects are, and their matrix is found faster
            if (isUpright) return new SKMatrix { ScaleX = scale.X, ScaleY = scale.Y, TransX = at.X, TransY = -at.Y, Persp2 = 1 };
            return SKMatrix.CreateTranslation(at.X, -at.Y)
                .PreConcat(SKMatrix.CreateRotationDegrees(-rotation))
                .PreConcat(SKMatrix.CreateScale(scale.X, scale.Y));
        }
    }

    /// <summary>Transforms local drawing space to pixels of the window.</summary>
    public SKMatrix ScreenMatrix => Parent is null ? LocalMatrix : Parent.ScreenMatrix.PreConcat(LocalMatrix);

    /// <summary>Bounds of the rectangle in pixels of the window.</summary>
    public SKRect ScreenRect => ScreenMatrix.MapRect(Rect);

    /// <summary>Position of the pivot in units from the middle of the screen.</summary>
    public Vector2 WorldPosition
    {
        get => Stage.Current.ToWorld(ScreenMatrix.MapPoint(0, 0));
        set
        {
            if (Parent is null || !Parent.ScreenMatrix.TryInvert(out var toParent)) return;
            var inParent = toParent.MapPoint(Stage.Current.ToScreen(value));
            LocalPosition = new Vector2(inParent.X, -inParent.Y);
        }
    }

    /// <summary>Converts a pixel of the window to a position relative to the pivot (y up). NaN if the scale is 0.</summary>
    public Vector2 FromScreen(Vector2 pixel)
    {
        if (!ScreenMatrix.TryInvert(out var toObject)) return new Vector2(float.NaN);
        var inObject = toObject.MapPoint(pixel.X, pixel.Y);
        return new Vector2(inObject.X, -inObject.Y);
    }

    /// <summary>Setter for properties that change the layout, and so also the picture.</summary>
    void SetAndRearrange<T>(ref T field, T value) { if (Fields.TrySet(ref field, value)) Stage.Rearrange(this); }

    /// <summary>Setter for properties that need a repaint but no new layout.</summary>
    void SetAndRepaint<T>(ref T field, T value) { if (Fields.TrySet(ref field, value)) Stage.Repaint(this); }

    // --- the tree ----------------------------------------------------------------------------------------------

    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            var isParentActive = Parent is null || Parent.ActiveInTree;
            if (OnStage && isParentActive) ApplyActive();
            Stage.Rearrange(this);
        }
    }

    /// <summary>If true, the object is drawn although it is inactive, such as the content of a window that closes.</summary>
    public bool StaysVisible { get; set; }

    /// <summary>
    /// Time of the last change between active and inactive, in <see cref="Clock.AppTime"/>. All
    /// components of an object are switched together; one without components doesn't know the time.
    /// </summary>
    internal double SwitchedAt => components.Count > 0 ? components[0].SwitchedAt : double.NegativeInfinity;

    public bool ActiveInTree => active && Alive && (Parent is null ? OnStage : Parent.ActiveInTree);

    public SceneObject Add(SceneObject child)
    {
        child.SetParent(this);
        return this;
    }

    public SceneObject Add(params ReadOnlySpan<SceneObject> several)
    {
        foreach (var child in several) child.SetParent(this);
        return this;
    }

    /// <summary>Moves the object under another parent, as its last child.</summary>
    public void SetParent(SceneObject? parent, bool keepPlace = false)
    {
        if (Parent == parent && parent is not null)
        {
            ToFront();
            return;
        }
        var worldPosition = keepPlace && OnStage ? WorldPosition : default;
        Stage.Rearrange(this);      // repaints the old place
        Parent?.children.Remove(this);
        Parent = parent;
        widthIsGiven = heightIsGiven = false;       // they were given by the old parent's layout group
        parent?.children.Add(this);
        FollowParent();
        if (keepPlace && OnStage) WorldPosition = worldPosition;
        Stage.Rearrange(this);
    }

    /// <summary>Enters or leaves the stage like the new parent.</summary>
    void FollowParent()
    {
        var isParentOnStage = Parent is { OnStage: true };
        if (isParentOnStage && OnStage) ApplyActive();      // one of the two parents may be active, and the other inactive
        else if (isParentOnStage) EnterStage();
        else if (OnStage) LeaveStage();
    }

    public int Index
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is null) return;
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Stage.Rearrange(this);
        }
    }

    public void ToFront() { if (Parent is not null && Parent.children[^1] != this) Index = int.MaxValue; }
    public void ToBack() => Index = 0;

    /// <summary>Finds the first object with that name, at any depth. "a/b" finds b at any depth in the direct child a.</summary>
    public SceneObject? Find(string path)
    {
        var slash = path.IndexOf('/');
        if (slash >= 0)
        {
            var start = children.Find(child => child.Alive && child.Name == path[..slash]);
            return start?.Find(path[(slash + 1)..]);
        }
        foreach (var child in children)
        {
            if (!child.Alive) continue;
            if (child.Name == path) return child;
            if (child.Find(path) is { } found) return found;
        }
        return null;
    }

    /// <summary>Returns this object and everything below it, parents first.</summary>
    public IEnumerable<SceneObject> Walk()
    {
        yield return this;
        for (var i = 0; i < children.Count; i++)
            foreach (var below in children[i].Walk())
                yield return below;
    }

    /// <summary>True if this is the other object, or lies below it at any depth.</summary>
    public bool IsIn(SceneObject other)
    {
        for (var o = this; o is not null; o = o.Parent) if (o == other) return true;
        return false;
    }

    public IEnumerable<SceneObject> Ancestors()
    {
        for (var o = Parent; o is not null; o = o.Parent) yield return o;
    }

    /// <summary>Destroys the object at the end of the step. Until then it is in the tree, but not <see cref="Alive"/>.</summary>
    public void Destroy()
    {
        if (!Alive) return;
        MarkDestroyed();
        Stage.Current.DestroyLater(this);
    }

    void MarkDestroyed() { foreach (var o in Walk().ToArray()) o.Alive = false; }

    public void DestroyChildren()
    {
        foreach (var child in children.ToArray()) child.Destroy();
    }

    // --- components --------------------------------------------------------------------------------------------

    /// <summary>Adds a component. On the stage, it is created and enabled at once.</summary>
    public SceneObject With(Component component)
    {
        component.Attach(this);
        components.Add(component);
        if (OnStage)
        {
            component.EnsureCreated();
            if (ActiveInTree) component.SetEnabled(true);
        }
        Stage.Rearrange(this);
        return this;
    }

    public T Add<T>() where T : Component, new()
    {
        var component = new T();
        With(component);
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var c in components) if (c is T found) return found;
        return null;
    }

    public T? GetAbove<T>() where T : class
    {
        for (var o = this; o is not null; o = o.Parent) if (o.Get<T>() is { } found) return found;
        return null;
    }

    public IEnumerable<T> GetBelow<T>() where T : class => Walk().SelectMany(o => o.components).OfType<T>();

    // --- life cycle --------------------------------------------------------------------------------------------

    /// <summary>Adds the tree to the stage. Every component is created before any is enabled.</summary>
    internal void EnterStage()
    {
        Create();
        ApplyActive();
    }

    /// <summary>Creates the components now, if a parent is just being created and hasn't reached this object yet.</summary>
    internal void CreateEarly()
    {
        if (Ancestors().Any(o => o.OnStage)) Create();
    }

    /// <summary>Disables all components of a tree that is taken off the stage. They are enabled again when it returns.</summary>
    void LeaveStage()
    {
        foreach (var o in Walk().ToArray())
        {
            o.OnStage = false;
            foreach (var c in o.components.ToArray()) c.SetEnabled(false);
        }
    }

    /// <summary>Creates the components of this object and of those below.</summary>
    void Create()
    {
        if (OnStage) return;
        OnStage = true;
        // Indexed loops, because a component may add others while it is created.
        for (var i = 0; i < components.Count; i++) components[i].EnsureCreated();
        for (var i = 0; i < children.Count; i++) children[i].Create();
    }

    /// <summary>Enables or disables the components of this object, and of those below, after a change of the tree.</summary>
    void ApplyActive()
    {
        var on = ActiveInTree;
        foreach (var c in components.ToArray())
        {
            if (ActiveInTree != on) return;     // a component has switched the object, which has called this method again
            c.SetEnabled(on);
        }
        foreach (var child in children.ToArray()) if (child.active) child.ApplyActive();
    }

    /// <summary>Ends all components of this object and of those below, and takes it out of its parent.</summary>
    internal void RemoveFromStage()
    {
        Stage.Rearrange(this);
        MarkDestroyed();
        foreach (var o in Walk().ToArray())
        {
            foreach (var c in o.components) c.End();
            o.OnStage = false;
        }
        Parent?.children.Remove(this);
        Parent = null;
    }

    public static implicit operator SceneObject(Component component) => component.Object;

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";
}
