using Data;
using Engine;

namespace Game;

/// <summary>
/// The notes of one person, in sections. Here a new clue enters the player's state and sets off what it brings:
/// a call, news, mails.
/// </summary>
public sealed partial class NotePanel : Component
{
    const float MailAfter = 5;

    ItemBox ownitembox = null!;

    /// <summary>Files a clue in its section.</summary>
    /// <param name="isadd">The clue is new; else it comes back with the desktop and only counts for its goals.</param>
    internal NoteItem AddItem(ClueRow clue, bool isadd)
    {
        var note = NoteItem.Make(clue, ownitembox, this, isadd);
        var section = SectionOf(clue);
        section.Add(note);
        if (clue.changename == 1) note.Object.Index = Headings;
        section.Active = true;

        if (isadd) Record(clue);
        else ItemBox.AddPercents(clue.ID.ToString());
        if (isadd) CenterOnItem(note);
        return note;
    }

    /// <summary>The clue is the player's from now on. What it sets off starts once.</summary>
    void Record(ClueRow clue)
    {
        var id = clue.ID.ToString();
        if (Clue.Owned(id)) return;
        (Clue.IsOfLiveRoom(clue) ? playerdata.temporaryhopelist : playerdata.itemlist).Add(id);
        Consequences.Do(Consequences.Of(clue));
        foreach (var mail in Consequences.Mails(clue)) Delay(MailAfter, () => Consequences.Do(mail));
    }

    /// <summary>Slides in; then other persons can be chosen again.</summary>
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
