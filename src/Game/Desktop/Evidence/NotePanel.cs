using Engine;

namespace Game;

/// <summary>The notes of one person, in sections.</summary>
public sealed partial class NotePanel : Component
{
    ItemBox ownitembox = null!;

    /// <summary>Adds the note to its section.</summary>
    /// <param name="isadd">The clue is new. Otherwise the note is restored from the save, and only counts for its questions.</param>
    internal NoteItem AddItem(ClueRow clue, bool isadd)
    {
        var note = NoteItem.Make(clue, ownitembox, this, isadd);
        var section = SectionOf(clue);
        section.Add(note);
        if (clue.changename == 1) note.Object.Index = HeadingCount;
        section.Active = true;

        if (isadd) CenterOnItem(note); else gameManager.homeScene?.goalDialog.Count(clue);
        return note;
    }

    /// <summary>Slides the notes in, and then allows other people to be chosen.</summary>
    public void Show(bool atOnce)
    {
        Object.Active = true;
        Object.KillTweens();
        Object.X = 438;
        Object.FadeTo(1, atOnce ? 0 : 0.3f);
        Object.MoveXTo(0, atOnce ? 0 : 0.5f).Then(() => ownitembox.iscanchangetab = true);
    }

    public void Hide(bool atOnce)
    {
        Object.KillTweens();
        Object.MoveXTo(-438, 0.3f);
        Object.FadeTo(0, atOnce ? 0 : 0.3f).Then(() => Object.Active = false);
    }
}
