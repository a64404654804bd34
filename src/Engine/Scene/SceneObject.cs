using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// One thing in the scene: a rectangle under a parent, with components that give it looks and behaviour.
/// y points up; children are drawn, and hit, in order: the last one is in front.
/// </summary>
public sealed class SceneObject
{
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

    /// <summary>Where it is on screen, with all below it.</summary>
    internal SKRectI Pixels;

    /// <summary>Its place in the order of drawing.</summary>
    internal int LastEntry;
    internal bool IsChanged;
    internal ClipArea? ClipArea;
    internal bool IsSeen => (active || Lingers) && alpha > 0.001f && scale.X != 0 && scale.Y != 0;

    // --- the rectangle -----------------------------------------------------------------------------------------

    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>Place of the pivot, seen from the anchor.</summary>
    public Vector2 Position { get => position; set => Set(ref position, value); }

    /// <summary>Size beyond the anchored stretch; with anchors in one point it is the size itself.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => Set(ref sizeDelta, value); }

    public Vector2 Scale { get => scale; set => Set(ref scale, value); }
    public float Rotation { get => rotation; set => Set(ref rotation, value); }

    /// <summary>Alpha of this object with all below it.</summary>
    public float Alpha { get => alpha; set => SetLook(ref alpha, value); }

    /// <summary>False: neither this object nor any below it takes the pointer.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>False: buttons and fields here and below look and act disabled.</summary>
    public bool Interactable { get => interactable; set => SetLook(ref interactable, value); }
    bool interactable = true;
    public bool InteractableInTree => interactable && (Parent?.InteractableInTree ?? true);

    /// <summary>Children are cut off at the rectangle, with this corner radius; null does not clip.</summary>
    public float? Clip { get => clip; set => SetLook(ref clip, value); }
    float? clip;

    /// <summary>Own drawing order, above everything without one. Hits follow it.</summary>
    public int? Layer { get => layer; set => SetLook(ref layer, value); }

    public float X { get => position.X; set => Position = position with { X = value }; }
    public float Y { get => position.Y; set => Position = position with { Y = value }; }

    /// <summary>The real size, anchors included.</summary>
    public Vector2 Size
    {
        get => anchorMin == anchorMax || Parent is null ? sizeDelta : (anchorMax - anchorMin) * Parent.Size + sizeDelta;
        set => SizeDelta = anchorMin == anchorMax || Parent is null ? value : value - (anchorMax - anchorMin) * Parent.Size;
    }

    public float Width { get => Size.X; set => Size = Size with { X = value }; }
    public float Height { get => Size.Y; set => Size = Size with { Y = value }; }

    /// <summary>Sizes the object after its content, as far as the group that it stands in leaves that to it.</summary>
    internal void Hug(Vector2 content) => Size = new(widthIsGiven ? Size.X : content.X, heightIsGiven ? Size.Y : content.Y);

    internal void GiveWidth(float width) { widthIsGiven = true; Width = width; }
    internal void GiveHeight(float height) { heightIsGiven = true; Height = height; }
    bool widthIsGiven, heightIsGiven;

    /// <summary>Place of the pivot, seen from the parent's pivot.</summary>
    public Vector2 LocalPosition
    {
        get => position + AnchorPoint;
        set => Position = value - AnchorPoint;
    }

    Vector2 AnchorPoint => Parent is null
        ? Vector2.Zero
        : (anchorMin + (anchorMax - anchorMin) * pivot - Parent.pivot) * Parent.Size;

    /// <summary>The rectangle in its own drawing space: origin at the pivot, y down.</summary>
    public SKRect Rect
    {
        get
        {
            var size = Size;
            return SKRect.Create(-pivot.X * size.X, (pivot.Y - 1) * size.Y, size.X, size.Y);
        }
    }

    /// <summary>From the own drawing space to the parent's.</summary>
    public SKMatrix LocalMatrix
    {
        get
        {
            var at = LocalPosition;
            if (rotation == 0) return new SKMatrix(scale.X, 0, at.X, 0, scale.Y, -at.Y, 0, 0, 1);
            return SKMatrix.CreateTranslation(at.X, -at.Y)
                .PreConcat(SKMatrix.CreateRotationDegrees(-rotation))
                .PreConcat(SKMatrix.CreateScale(scale.X, scale.Y));
        }
    }

    /// <summary>From the own drawing space to pixels of the window.</summary>
    public SKMatrix ScreenMatrix => Parent is null ? LocalMatrix : Parent.ScreenMatrix.PreConcat(LocalMatrix);

    /// <summary>The rectangle's bounds in pixels of the window.</summary>
    public SKRect ScreenRect => ScreenMatrix.MapRect(Rect);

    /// <summary>Place of the pivot in the units of the whole screen, from its centre.</summary>
    public Vector2 WorldPosition
    {
        get => Stage.Current.ToWorld(ScreenMatrix.MapPoint(0, 0));
        set
        {
            if (Parent is null || !Parent.ScreenMatrix.TryInvert(out var inverse)) return;
            var p = inverse.MapPoint(Stage.Current.ToScreen(value));
            LocalPosition = new Vector2(p.X, -p.Y);
        }
    }

    /// <summary>A point of the window, seen from the pivot (y up).</summary>
    public Vector2 FromScreen(Vector2 pixel)
    {
        if (!ScreenMatrix.TryInvert(out var inverse)) return new Vector2(float.NaN);
        var p = inverse.MapPoint(pixel.X, pixel.Y);
        return new Vector2(p.X, -p.Y);
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Stage.Changed(this);
    }

    /// <summary>For what moves nothing else.</summary>
    void SetLook<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Stage.Repaint(this);
    }

    // --- the tree ----------------------------------------------------------------------------------------------

    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            if (OnStage && (Parent?.ActiveInTree ?? true)) ApplyActive();
            Stage.Changed(this);
        }
    }

    /// <summary>True: its last picture can still be seen when it isn't active any more.</summary>
    public bool Lingers { get; set; }

    /// <summary>When it last appeared or disappeared, in <see cref="Clock.Always"/>.</summary>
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
        if (Parent == parent && parent is not null) { ToFront(); return; }
        var place = keepPlace && OnStage ? WorldPosition : default;
        Stage.Changed(this);
        Parent?.children.Remove(this);
        Parent = parent;
        widthIsGiven = heightIsGiven = false;
        parent?.children.Add(this);
        if (parent is { OnStage: true })
        {
            if (!OnStage) Enter(); else ApplyActive();
        }
        else if (OnStage) GoOff();
        if (keepPlace && OnStage) WorldPosition = place;
        Stage.Changed(this);
    }

    public int Index
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is null) return;
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Stage.Changed(this);
        }
    }

    public void ToFront() { if (Parent is not null && Parent.children[^1] != this) Index = int.MaxValue; }
    public void ToBack() => Index = 0;

    /// <summary>First object below (at any depth) with that name, else null. "a/b" walks children.</summary>
    public SceneObject? Find(string path)
    {
        var slash = path.IndexOf('/');
        if (slash >= 0) return children.FirstOrDefault(c => c.Alive && c.Name == path[..slash])?.Find(path[(slash + 1)..]);
        foreach (var child in children)
        {
            if (!child.Alive) continue;
            if (child.Name == path) return child;
            if (child.Find(path) is { } found) return found;
        }
        return null;
    }

    /// <summary>This object and all below it, parents first.</summary>
    public IEnumerable<SceneObject> Walk()
    {
        yield return this;
        for (var i = 0; i < children.Count; i++)
            foreach (var below in children[i].Walk())
                yield return below;
    }

    /// <summary>Whether this is the other object or lies below it, at any depth.</summary>
    public bool IsIn(SceneObject other)
    {
        for (var o = this; o is not null; o = o.Parent) if (o == other) return true;
        return false;
    }

    public IEnumerable<SceneObject> Ancestors()
    {
        for (var o = Parent; o is not null; o = o.Parent) yield return o;
    }

    /// <summary>Takes effect at the end of the frame; until then the object stays in the tree, but no longer counts as alive.</summary>
    public void Destroy()
    {
        if (!Alive) return;
        Die();
        Stage.Current.Bury(this);
    }

    void Die() { foreach (var o in Walk().ToArray()) o.Alive = false; }

    public void DestroyChildren()
    {
        foreach (var child in children.ToArray()) child.Destroy();
    }

    // --- components --------------------------------------------------------------------------------------------

    public SceneObject With(Component component)
    {
        component.Attach(this);
        components.Add(component);
        if (OnStage)
        {
            component.EnsureCreated();
            if (ActiveInTree) component.SetEnabled(true);
        }
        Stage.Changed(this);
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

    // --- life --------------------------------------------------------------------------------------------------

    /// <summary>Enters the stage: every component of the tree is created before any is enabled.</summary>
    internal void Enter()
    {
        Create();
        ApplyActive();
    }

    /// <summary>A parent that is just being created hasn't reached this object yet; whoever made it wants it ready.</summary>
    internal void CreateEarly()
    {
        if (Ancestors().Any(o => o.OnStage)) Create();
    }

    /// <summary>Taken out of the tree it rests, and goes on when it is put back.</summary>
    void GoOff()
    {
        foreach (var o in Walk().ToArray())
        {
            o.OnStage = false;
            foreach (var c in o.components.ToArray()) c.SetEnabled(false);
        }
    }

    // Lists are read as they stand: a component may add others, above or below, while it is created.
    void Create()
    {
        if (OnStage) return;
        OnStage = true;
        for (var i = 0; i < components.Count; i++) components[i].EnsureCreated();
        for (var i = 0; i < children.Count; i++) children[i].Create();
    }

    void ApplyActive()
    {
        var on = ActiveInTree;
        foreach (var c in components.ToArray())
        {
            if (ActiveInTree != on) return;     // one of them has switched the object, and that has been done
            c.SetEnabled(on);
        }
        foreach (var child in children.ToArray()) if (child.active) child.ApplyActive();
    }

    internal void Leave()
    {
        Stage.Changed(this);
        Die();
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
