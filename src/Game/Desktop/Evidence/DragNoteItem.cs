using static Game.Theme;

namespace Game;

/// <summary>A target for notes, such as a field. It lights up while a note is dragged over it.</summary>
public interface INoteTarget
{
    /// <summary>Key of the reason why it doesn't accept the note; "" if it does.</summary>
    string RefusalReason(ClueRow clue);
    bool Accepts(ClueRow clue) => RefusalReason(clue) == "";
    void Drop(ClueRow clue);

    /// <summary>Called when a note that it accepts is dragged over it, and when that note leaves.</summary>
    void SetEnter() { }
    void SetExit() { }
}

/// <summary>A form with fields. A note that is dropped beside the fields goes to the right one.</summary>
public interface IHasFields : INoteTarget
{
    /// <summary>The field for this note; null while the form accepts nothing.</summary>
    INoteTarget? FieldFor(ClueRow clue);

    string INoteTarget.RefusalReason(ClueRow clue) => FieldFor(clue)?.RefusalReason(clue) ?? "";
    bool INoteTarget.Accepts(ClueRow clue) => FieldFor(clue)?.Accepts(clue) == true;
    void INoteTarget.Drop(ClueRow clue) => FieldFor(clue)?.Drop(clue);
}

/// <summary>A note that is dragged to a field. If it isn't accepted, it glides back, and the reason is shown.</summary>
public sealed class DragNoteItem : Component, IDrag, IEndDrag
{
    const float ReturnTime = 0.25f, MaxTextWidth = 420;

    readonly ClueRow clue;
    readonly ItemBox box;
    INoteTarget? target;        // the target under the pointer that accepts the note
    Vector2 pickedUpAt;

    /// <summary>Makes a copy of the note, which follows the pointer. Until it is dropped, the evidence box is hidden.</summary>
    internal static void PickUp(NoteItem note, ItemBox from)
    {
        if (gameManager.homeScene is not { } home) return;
        var copy = new DragNoteItem(note.ClueRow, from);
        home.WindowLayer.Add(copy);
        copy.FollowPointer();
        copy.pickedUpAt = copy.Object.WorldPosition;
        Stage.Current.Input.TakeDrag(copy);
        from.Hide();
    }

    /// <summary>Makes the slip of paper that the player drags, with the clue's text, and its picture if it has one.</summary>
    DragNoteItem(ClueRow clue, ItemBox box)
    {
        this.clue = clue;
        this.box = box;
        var paper = new Panel { Color = Raised, Radius = 8, Border = Accent, Shadow = 22, TakesPointer = false };
        var layout = new LayoutGroup { FitsAcross = true, Left = 20, Right = 20, Top = 12, Bottom = 12, Spacing = 8 };
        var style = new TextStyle { Size = Body, Color = Ink };
        var words = new Text(Clue.Text(clue)) { Fit = Fit.Both, MaxWidth = MaxTextWidth, Style = style };
        this.Name(Templates.NameOf("dragnoteitem")).Object.With(paper).With(layout);
        if (Clue.IsPicture(clue))
        {
            var picture = Picture(StoryPicturePath(clue.image), Framing.Cover, radius: 4);
            Object.Add(picture.At(0, 0, 168, 112));
        }
        Object.Add(words);
        Object.Layer = ZOrder.Carried;
        Object.Rotation = -2;
        Object.TakesPointer = false;
    }

    void FollowPointer() => Object.WorldPosition = Stage.Current.Input.World + new Vector2(0, 8);

    /// <summary>Moves the note with the pointer, and lights up the field or form there if it accepts the note.</summary>
    public void Drag(PointerEvent e)
    {
        FollowPointer();
        var newTarget = TargetsUnder(e).FirstOrDefault(place => place.Accepts(clue));
        if (newTarget == target) return;
        target?.SetExit();
        newTarget?.SetEnter();
        target = newTarget;
    }

    /// <summary>
    /// The targets under the pointer, innermost first. Over a field, the field
    /// is the only one: the form around it doesn't take the note instead.
    /// </summary>
    IEnumerable<INoteTarget> TargetsUnder(PointerEvent e)
    {
        if (Stage.Current.Input.Hit(e.Pixel, except: Object) is not { } hit) return [];
        var fromInnermost = hit.Ancestors().Prepend(hit);
        var targets = fromInnermost.Select(o => o.Get<INoteTarget>()).OfType<INoteTarget>();
        return targets.FirstOrDefault() is NoteField field ? [field] : targets;
    }

    /// <summary>Gives the note to the field or form under the pointer. If it isn't accepted, the note glides back.</summary>
    public void EndDrag(PointerEvent e)
    {
        var dropTarget = target;
        LeaveTarget();        // before the drop, so that the target is no longer lit up
        var isAccepted = !e.IsCancelled && dropTarget is Component { Alive: true };
        if (isAccepted)
        {
            dropTarget!.Drop(clue);
            Object.Destroy();
            return;
        }
        if (!e.IsCancelled) ExplainRefusal(e);
        box.ShowAfterDrag();
        Object.MoveWorldTo(pickedUpAt, ReturnTime).Then(Object.Destroy);
    }

    /// <summary>Says why the field or form under the pointer doesn't accept the note.</summary>
    void ExplainRefusal(PointerEvent e)
    {
        var outermost = TargetsUnder(e).LastOrDefault();        // knows about everything inside it
        var reason = outermost?.RefusalReason(clue) ?? "";
        if (reason != "") ReasonBubble.Show(reason);
    }

    void LeaveTarget()
    {
        if (target is Component { Alive: true }) target.SetExit();
        target = null;
    }

    // Also runs when a call or a window interrupts the drag.
    protected override void Destroyed()
    {
        LeaveTarget();
        if (gameManager.homeScene is not null) box.ShowAfterDrag();
    }
}
