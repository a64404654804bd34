using System.Numerics;
using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A note on the way to a field: it follows the pointer, and the field below lights up.</summary>
public sealed class DragNoteItem : Component, IDrag, IEndDrag
{
    DATA1 data1 = null!;
    ItemBox box = null!;
    DragInputField? currentdraginputfield;

    /// <summary>Lifts a copy off the note. The evidence box closes until it is dropped.</summary>
    internal static void PickUp(NoteItem note, ItemBox from)
    {
        if (gameManager.homeScene is not { } home) return;
        var copy = new DragNoteItem { data1 = note.data1, box = from };
        var words = new Text { Fit = Fit.Both, MaxWidth = 420, Content = Clue.Text(note.data1), Style = new() { Size = Body, Color = Ink } };
        var face = new Panel { Color = Raised, Radius = 8, Border = Accent, Shadow = 22, TakesPointer = false };
        copy.Name("dragnoteitem(Clone)").Holds(words).Object.With(face).With(new LayoutGroup { Hugs = true, Left = 20, Right = 20, Top = 12, Bottom = 12 });
        copy.Object.Layer = Above.Carried;
        copy.Object.Rotation = -2;
        copy.Object.TakesPointer = false;
        home.middle.Add(copy);
        copy.Follow();
        Stage.Current.Input.TakeDrag(copy);
        from.Hide();
    }

    void Follow() => Object.WorldPosition = Stage.Current.Input.World + new Vector2(0, 8);

    public void Drag(PointerEvent e)
    {
        Follow();
        var field = Stage.Current.Input.Hit(e.Pixel, except: Object)?.GetAbove<DragInputField>();
        if (field == currentdraginputfield) return;
        currentdraginputfield?.SetExit();
        field?.SetEnter();
        currentdraginputfield = field;
    }

    public void EndDrag(PointerEvent e)
    {
        // Input that was switched off takes the note out of the hand.
        if (Stage.Current.Input.On && currentdraginputfield is { Alive: true }) currentdraginputfield.SetContent(Clue.Text(data1), true);
        Object.Destroy();
    }

    // Also when a call or a window takes the note out of the hand.
    protected override void Destroyed()
    {
        currentdraginputfield.IfAlive()?.SetExit();
        if (gameManager.homeScene is not null) box.Show();
    }
}
