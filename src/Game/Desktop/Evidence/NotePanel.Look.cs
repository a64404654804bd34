using Data;
using Engine;
using static Game.Theme;

namespace Game;

partial class NotePanel
{
    internal const int LastSection = SectionCount - 1;
    const int SectionCount = 8, HeadingCount = 1;

    /// <summary>Space below the last note.</summary>
    const float BottomMargin = 24;

    /// <summary>The sections, each with its heading and notes.</summary>
    readonly SceneObject[] panels = new SceneObject[SectionCount];
    ScrollView scrollRect = null!;

    internal static NotePanel Make(PersonRow person, ItemBox box)
    {
        var panel = new NotePanel { ownitembox = box };
        var mainSections = MainSections(person);
        for (var i = 0; i < SectionCount; i++)
        {
            var isMain = mainSections.Contains(i.ToString());
            panel.panels[i] = Column(10, Label(Heading(person, i), Small, isMain ? Ink : Soft, bold: isMain, wrap: false).At(0, 0, 0, 26));
            panel.panels[i].Active = false;      // until it gets its first note
        }
        var list = new SceneObject("notes").With(new LayoutGroup { Stretches = true, Spacing = 24, Right = 18, Bottom = BottomMargin }).WithChildren(panel.panels);
        panel.scrollRect = Scroll(list);
        panel.Fill().WithChildren(panel.scrollRect.Fill(left: 24, top: 16, right: 6)).Object.Active = false;
        return panel.Name("notepanel(Clone)");        // named like an object built from a template
    }

    /// <summary>Key of a section's heading. The hunt has other sections.</summary>
    static string Heading(PersonRow person, int section) =>
        section < huntHeadings.Length && FindIds(RowName.Hunt).Contains(person.ID.ToString()) ? huntHeadings[section] : "^note_sign" + section;

    /// <summary>The sections that matter most for this person. Their headings stand out.</summary>
    static string[] MainSections(PersonRow person) =>
        (Chapter.Current.HasNewerPosts && person.signs is not ("" or "#0") ? person.signs : person.sign).Ids();

    static readonly string[] huntHeadings = ["^vantitle", "^boom_new20", "^boom_new27"];

    SceneObject SectionOf(ClueRow clue) => panels[Math.Clamp(clue.sign, 0, LastSection)];

    internal void HideEmptySections()
    {
        foreach (var section in panels) section.Active = section.Children.Count(o => o.Alive) > HeadingCount;
    }

    /// <summary>Scrolls until the note is in the middle.</summary>
    internal void CenterOnItem(SceneObject note)
    {
        Stage.Current.Arrange();
        var middle = -scrollRect.Content.FromScreen(new(note.ScreenRect.MidX, note.ScreenRect.MidY)).Y;
        scrollRect.ScrollTo(middle - scrollRect.Object.Height / 2, 1);
    }
}
