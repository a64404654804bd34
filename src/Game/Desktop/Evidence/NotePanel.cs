using Engine;

namespace Game;

/// <summary>The notes of one person, in sections.</summary>
public sealed partial class NotePanel : Component
{
    const float SlideDistance = 438;

    ItemBox ownitembox = null!;

    /// <summary>Adds the note to its section.</summary>
    /// <param name="isNew">True if the clue is new; false if the note is restored from the save.</param>
    internal NoteItem AddItem(ClueRow clue, bool isNew)
    {
        var note = NoteItem.Make(clue, ownitembox, this, isNew);
        var section = SectionOf(clue);
        section.Add(note);
        if (Clue.RevealsName(clue)) note.Object.Index = HeadingCount;       // the name comes first, below the heading
        section.Active = true;

        if (isNew) CenterOnItem(note);
        else gameManager.homeScene?.goalDialog.Count(clue);         // a restored clue; new ones are counted by the box
        return note;
    }

    /// <summary>Slides the notes in, and then allows other people to be chosen.</summary>
    public void Show(bool atOnce)
    {
        Object.Active = true;
        Object.KillTweens();
        Object.X = SlideDistance;
        Object.FadeTo(1, atOnce ? 0 : 0.3f);
        Object.MoveXTo(0, atOnce ? 0 : 0.5f).Then(() => ownitembox.iscanchangetab = true);
    }

    public void Hide(bool atOnce)
    {
        Object.KillTweens();
        Object.MoveXTo(-SlideDistance, 0.3f);
        Object.FadeTo(0, atOnce ? 0 : 0.3f).Then(() => Object.Active = false);
    }
}
