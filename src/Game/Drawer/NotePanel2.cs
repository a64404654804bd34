using static Game.Theme;

namespace Game;

/// <summary>An older list of notes for the live show: a section for each of eleven wishes, and one for the bomb.</summary>
sealed class NotePanel2 : Component
{
    const int WishCount = 11, BombSection = 11, SectionCount = 12;
    const float Breadth = 480, HiddenX = 520;

    // The heading and the notes of each section.
    readonly SceneObject[] headings = [.. Enumerable.Range(0, SectionCount).Select(MakeHeading)];
    readonly SceneObject[] noteLists = [.. Enumerable.Range(0, SectionCount).Select(i => Column(8).Name("panel" + i))];
    readonly ScrollView notesView;

    [Template("Dialog/notePanel2")]
    NotePanel2()
    {
        var list = new SceneObject("notes").With(new LayoutGroup { Stretches = true, Spacing = 12, Right = 18, Bottom = 24 });
        for (var i = 0; i < SectionCount; i++)
        {
            list.Add(headings[i].Hide());
            list.Add(noteLists[i].Hide());
        }
        notesView = Scroll(list);
        this.AlongRight(width: Breadth, top: HomeScene.BarHeight).WithChildren(
            Card(shadow: 24).Fill(),
            Icon("lamp", 26, Lamp).FromTopLeft(24, 22),
            OneLine("^hope_title", Title, Ink, bold: true).AlongTop(top: 16, height: 40, left: 62, right: 24),
            notesView.Fill(left: 24, top: 76, right: 6));
    }

    static SceneObject MakeHeading(int section)
    {
        var title = OneLine("", Small, Soft, bold: true);
        var number = section + 1;
        if (section == BombSection) title.SetText("^hope_bomb");
        else title.SetText(() => I18N.Say("^livequestion") + " " + number);
        return Group("hope" + section,
            title.Fill(),
            Rule().AlongBottom(height: 1)).At(0, 0, 0, 34);
    }

    /// <summary>Adds a note and shows its section.</summary>
    /// <param name="section">The id of a wish, from 0, or <see cref="BombSection"/>.</param>
    public void AddItem(int section, string itemid)
    {
        var note = new Panel { Color = Raised, Radius = 8, TakesPointer = false }.Name("note" + itemid);
        note.Object.With(new LayoutGroup { Stretches = true, Left = 14, Right = 14, Top = 10, Bottom = 10 });
        var words = Paragraph("", 20);
        words.SetText(() => Clue.FullText(Clue.Row(itemid)!));
        noteLists[section].Add(note.WithChildren(words));
        ShowSection(section, on: true);
    }

    void ShowSection(int section, bool on)
    {
        headings[section].Active = on;
        noteLists[section].Active = on;
    }

    /// <summary>Marks a wish as fulfilled: a card takes the place of its notes.</summary>
    public void CompeleteHope(int hopeid)
    {
        noteLists[hopeid].DestroyChildren();
        noteLists[hopeid].Add(new NoteItemOver());
        ShowSection(hopeid, on: true);
        if (!playerdata.hopelist.Contains(hopeid)) playerdata.hopelist.Add(hopeid);
    }

    /// <summary>Empties and hides all wishes. The section of the bomb stays.</summary>
    public void DestroyAllHopeItem()
    {
        for (var wish = 0; wish < WishCount; wish++)
        {
            noteLists[wish].DestroyChildren();
            ShowSection(wish, on: false);
        }
    }

    public void DestroyBoomItem(string itemid)
    {
        var notes = noteLists[BombSection].Children;
        foreach (var note in notes.Where(note => note.Name == "note" + itemid)) note.Destroy();
        if (!notes.Any(note => note.Alive)) ShowSection(BombSection, on: false);
    }

    public void Show() => Object.MoveXTo(0, 0.5f);
    public void Hide() => Object.MoveXTo(HiddenX, 0.3f);
    public void CenterOnItem(SceneObject note) => notesView.BringIntoView(note);

    /// <summary>The middle of the show: the first wish is fulfilled.</summary>
    [Sample(Chapter = "110005")]
    static void Sample()
    {
        var panel = Windows.Open<NotePanel2>();
        var show = WindowFile.Read<Show>(Resources.Root, "110005");
        foreach (var wish in show.Wishes.Take(4))
        {
            panel.AddItem(section: wish.Id, wish.Clue);
            panel.AddItem(section: wish.Id, wish.Answers[0]);
        }
        panel.AddItem(BombSection, Samples.Clue(IsOfHunt).ID.ToString());
        Samples.Wait(0.1);
        panel.CompeleteHope(hopeid: 0);     // a "hope" is a wish

        // The hunt for the bomb is a person of its own in the notebook.
        static bool IsOfHunt(ClueRow clue) => clue.role.Ids().Any(FindIds(RowName.Hunt).Contains);
    }
}

/// <summary>The card of a fulfilled wish: a ring closes, a tick appears in it, then the text.</summary>
sealed class NoteItemOver : Component
{
    const float StepTime = 0.5f, Radius = 20;

    readonly Polyline ringLine = new() { Color = Accent, Width = 3 };
    readonly Image tick = Icon("check", 22, Accent);
    readonly Text label = OneLine("", Body, Ink);

    public NoteItemOver()
    {
        var ring = Group("ring", ringLine, tick);
        Object.With(new Panel { Color = Accent.WithAlpha(22), Border = Accent.WithAlpha(120), Radius = 8, TakesPointer = false });
        this.Name("noteitem_over").At(0, 0, 0, 64).WithChildren(
            ring.FromLeft(14, 2 * Radius, 2 * Radius),
            label.Fill(left: 72));
    }

    protected override void Started()
    {
        tick.Object.Alpha = 0;
        Run(Play());
    }

    Routine Play()
    {
        const int corners = 40;
        yield return Tween.Run(Object, StepTime, DrawRing);
        yield return tick.Object.FadeTo(1, StepTime);
        label.SetText("^Select_Chapter02");
        label.Type(StepTime);

        void DrawRing(float share)
        {
            var pointCount = (int)(share * corners) + 1;
            ringLine.Points = [.. Enumerable.Range(0, pointCount).Select(PointOnRing)];
        }

        static Vector2 PointOnRing(int i) =>
            Radius * new Vector2(MathF.Sin(i * MathF.Tau / corners), MathF.Cos(i * MathF.Tau / corners));
    }
}
