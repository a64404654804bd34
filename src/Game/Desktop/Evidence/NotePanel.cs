using static Game.Theme;

namespace Game;

/// <summary>The notes of one person, in sections.</summary>
public sealed class NotePanel : Component
{
    internal const int LastSection = SectionCount - 1;
    const int SectionCount = 8, HeadingCount = 1;
    const float SlideDistance = 438, SlideTime = 0.5f, FadeTime = 0.3f;

    /// <summary>Space below the last note.</summary>
    const float BottomMargin = 24;

    static readonly string[] huntHeadings = ["^vantitle", "^boom_new20", "^boom_new27"];

    readonly ItemBox box;

    /// <summary>The sections, each with its heading and notes. They are hidden while they have no notes.</summary>
    readonly SceneObject[] sections;
    readonly ScrollView list;

    internal NotePanel(PersonRow person, ItemBox box)
    {
        this.box = box;
        sections = [.. Enumerable.Range(0, SectionCount).Select(section => MakeSection(person, section))];
        var layout = new LayoutGroup { Stretches = true, Spacing = 24, Right = 18, Bottom = BottomMargin };
        list = Scroll(new SceneObject("notes").With(layout).WithChildren(sections));
        this.Name(Templates.NameOf("notepanel")).Fill().Hide().WithChildren(list.Fill(left: 24, top: 16, right: 6));
    }

    /// <summary>Makes a section with its heading. It is hidden until a note is added.</summary>
    static SceneObject MakeSection(PersonRow person, int section)
    {
        var isMain = MainSections(person).Contains(section.ToString());
        var label = OneLine(Heading(person, section), Small, isMain ? Ink : Soft, bold: isMain);
        return Column(10, label.At(0, 0, width: 0, height: 26)).Hide();     // the column sets the width
    }

    /// <summary>Key of a section's heading. The hunt has other sections.</summary>
    static string Heading(PersonRow person, int section)
    {
        var isOfHunt = FindIds(RowName.Hunt).Contains(person.ID.ToString());
        if (isOfHunt && section < huntHeadings.Length) return huntHeadings[section];
        return "^note_sign" + section;
    }

    /// <summary>The sections that matter most for this person. Their headings stand out.</summary>
    static string[] MainSections(PersonRow person)
    {
        // People who return in a later chapter, with newer posts, can have other main sections there.
        var newerSections = Chapter.Current.HasNewerPosts ? person.signs.Ids() : [];
        return newerSections.Length > 0 ? newerSections : person.sign.Ids();
    }

    /// <summary>Adds the note to its section.</summary>
    /// <param name="isNew">True if the clue is new; false if the note is restored from the save.</param>
    internal NoteItem AddItem(ClueRow clue, bool isNew)
    {
        var note = new NoteItem(clue, box, this, isNew);
        var section = sections[Math.Clamp(clue.sign, 0, LastSection)];
        section.Add(note);
        if (Clue.RevealsName(clue)) note.Object.Index = HeadingCount;       // the name comes first, below the heading
        section.Active = true;
        if (isNew) CenterOnItem(note);
        return note;
    }

    internal void HideEmptySections()
    {
        foreach (var section in sections) section.Active = section.Children.Count(o => o.Alive) > HeadingCount;
    }

    /// <summary>Scrolls until the note is in the middle.</summary>
    internal void CenterOnItem(SceneObject note)
    {
        Stage.Current.Arrange();        // the note may be new
        var middleOfNote = list.Content.FromScreen(new(note.ScreenRect.MidX, note.ScreenRect.MidY));
        var distanceFromTop = -middleOfNote.Y;
        list.ScrollTo(distanceFromTop - list.Object.Height / 2, time: 1);
    }

    /// <summary>Slides the notes in, and then allows other people to be chosen.</summary>
    public void Show(bool atOnce)
    {
        var slideTime = atOnce ? 0 : SlideTime;
        var fadeTime = atOnce ? 0 : FadeTime;
        Object.Active = true;
        Object.KillTweens();
        Object.X = SlideDistance;
        Object.FadeTo(1, fadeTime);
        Object.MoveXTo(0, slideTime).Then(() => box.AreNotesSliding = false);
    }

    public void Hide(bool atOnce)
    {
        Object.KillTweens();
        Object.MoveXTo(-SlideDistance, FadeTime);
        Object.FadeTo(0, atOnce ? 0 : FadeTime).Then(() => Object.Active = false);
    }
}
