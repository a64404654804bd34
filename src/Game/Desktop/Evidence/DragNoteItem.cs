using System.Numerics;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A place for notes, such as a field: it lights up while a note is over it.</summary>
public interface ITakesNotes
{
    /// <summary>Key of why it doesn't take that note; "" when it does.</summary>
    string WhyNot(ClueRow clue);
    bool Takes(ClueRow clue) => WhyNot(clue) == "";
    void Drop(ClueRow clue);

    /// <summary>A note that it takes comes over it, and leaves.</summary>
    void SetEnter() { }
    void SetExit() { }
}

/// <summary>A form. A note that is dropped beside its fields finds its own.</summary>
public interface IHasFields : ITakesNotes
{
    /// <summary>Where the note belongs; null while nothing is taken.</summary>
    ITakesNotes? FieldFor(ClueRow clue);

    string ITakesNotes.WhyNot(ClueRow clue) => FieldFor(clue)?.WhyNot(clue) ?? "";
    bool ITakesNotes.Takes(ClueRow clue) => FieldFor(clue)?.Takes(clue) == true;
    void ITakesNotes.Drop(ClueRow clue) => FieldFor(clue)?.Drop(clue);
}

/// <summary>
/// A note on the way to a field: it follows the pointer, and the field below lights up. What isn't taken glides back, and whoever meant a
/// field is told why.
/// </summary>
public sealed class DragNoteItem : Component, IDrag, IEndDrag
{
    const float Back = 0.25f;

    ClueRow data1 = null!;
    ItemBox box = null!;
    ITakesNotes? below;
    Vector2 lifted;

    /// <summary>Lifts a copy off the note. The evidence box closes until it is dropped.</summary>
    internal static void PickUp(NoteItem note, ItemBox from)
    {
        if (gameManager.homeScene is not { } home) return;
        var copy = new DragNoteItem { data1 = note.data1, box = from };
        var words = new Text { Fit = Fit.Both, MaxWidth = 420, Content = Clue.Text(note.data1), Style = new() { Size = Body, Color = Ink } };
        var face = new Panel { Color = Raised, Radius = 8, Border = Accent, Shadow = 22, TakesPointer = false };
        if (note.data1.form is 3 or 4) copy.Holds(Picture(SearchedPicture.PathOf(note.data1.image), Framing.Cover, 4).At(0, 0, 168, 112));
        copy.Name("dragnoteitem(Clone)").Holds(words).Object.With(face).With(new LayoutGroup { Hugs = true, Left = 20, Right = 20, Top = 12, Bottom = 12, Spacing = 8 });
        copy.Object.Layer = Above.Carried;
        copy.Object.Rotation = -2;
        copy.Object.TakesPointer = false;
        home.middle.Add(copy);
        copy.Follow();
        copy.lifted = copy.Object.WorldPosition;
        Stage.Current.Input.TakeDrag(copy);
        from.Hide();
    }

    void Follow() => Object.WorldPosition = Stage.Current.Input.World + new Vector2(0, 8);

    public void Drag(PointerEvent e)
    {
        Follow();
        var place = Places(e).FirstOrDefault(place => place.Takes(data1));
        if (place == below) return;
        below?.SetExit();
        place?.SetEnter();
        below = place;
    }

    /// <summary>The places for notes under the pointer, innermost first. A note over a field is meant for that field alone, not for the form around it.</summary>
    IEnumerable<ITakesNotes> Places(PointerEvent e)
    {
        if (Stage.Current.Input.Hit(e.Pixel, except: Object) is not { } hit) return [];
        var places = new[] { hit }.Concat(hit.Ancestors()).Select(o => o.Get<ITakesNotes>()).OfType<ITakesNotes>();
        return places.FirstOrDefault() is NoteField field ? [field] : places;
    }

    public void EndDrag(PointerEvent e)
    {
        var place = below;
        Leave();        // first: what the place then says about the note stays
        if (!e.IsTaken && place is Component { Alive: true })
        {
            place.Drop(data1);
            Object.Destroy();
            return;
        }
        // The outermost knows whatever could have been done with it there.
        if (!e.IsTaken && Places(e).LastOrDefault()?.WhyNot(data1) is { Length: > 0 } why) Reason.Say(why);
        box.Show();
        Object.MoveWorldTo(lifted, Back).Then(Object.Destroy);
    }

    void Leave()
    {
        if (below is Component { Alive: true }) below.SetExit();
        below = null;
    }

    // Also when a call or a window takes the note out of the hand.
    protected override void Destroyed()
    {
        Leave();
        if (gameManager.homeScene is not null) box.Show();
    }
}
