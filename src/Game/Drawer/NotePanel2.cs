using System.Numerics;
using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>
/// A notebook for what people wish for on air: a section for each of eleven wishes, and one for what belongs to a bomb. A wish that has
/// come true shows a card in place of its notes.
/// </summary>
sealed class NotePanel2 : Component
{
    const int Wishes = 11, Bomb = 11;
    const float Breadth = 480, Hidden = 520;

    readonly SceneObject[] hopepanels = new SceneObject[Wishes + 1], panels = new SceneObject[Wishes + 1];
    ScrollView scrollRect = null!;

    /// <summary>Files a note; its section shows from now on.</summary>
    public void AddItem(int section, string itemid)
    {
        var note = new Panel { Color = Raised, Radius = 8, TakesPointer = false }.Name("note" + itemid);
        note.Object.With(new LayoutGroup { Stretches = true, Left = 14, Right = 14, Top = 10, Bottom = 10 });
        var words = Paragraph("", 20);
        words.Say(() => Clue.Words(Clue.Row(itemid)!));
        panels[section].Add(note.Holds(words));
        Open(section, true);
    }

    void Open(int section, bool on) => hopepanels[section].Active = panels[section].Active = on;

    /// <summary>The wish has come true.</summary>
    public void CompeleteHope(int hopeid)
    {
        panels[hopeid].DestroyChildren();
        panels[hopeid].Add(NoteItemOver.Make());
        Open(hopeid, true);
        if (!playerdata.hopelist.Contains(hopeid)) playerdata.hopelist.Add(hopeid);
    }

    /// <summary>Nobody wishes for anything any more. What belongs to the bomb stays.</summary>
    public void DestroyAllHopeItem()
    {
        for (var wish = 0; wish < Wishes; wish++)
        {
            panels[wish].DestroyChildren();
            Open(wish, false);
        }
    }

    public void DestroyBoomItem(string itemid)
    {
        foreach (var note in panels[Bomb].Children.Where(note => note.Name == "note" + itemid)) note.Destroy();
        if (!panels[Bomb].Children.Any(note => note.Alive)) Open(Bomb, false);
    }

    public void Show() => Object.MoveXTo(0, 0.5f);
    public void Hide() => Object.MoveXTo(Hidden, 0.3f);
    public void CenterOnItem(SceneObject note) => scrollRect.Reveal(note);

    // --- the look ----------------------------------------------------------------------------------------------

    [Template("Dialog/notePanel2")]
    static SceneObject Look()
    {
        var panel = new NotePanel2();
        var list = new SceneObject("notes").With(new LayoutGroup { Stretches = true, Spacing = 12, Right = 18, Bottom = 24 });
        for (var i = 0; i <= Wishes; i++)
        {
            var number = i + 1;
            var title = Words("", Small, Soft, bold: true);
            var isBomb = i == Bomb;
            title.Say(() => isBomb ? I18N.Say("^hope_bomb") : I18N.Say("^livequestion") + " " + number);
            list.Add(panel.hopepanels[i] = Group("hope" + i, title.Fill(), Rule().Bottom(1)).At(0, 0, 0, 34).Hide());
            list.Add(panel.panels[i] = Column(8).Name("panel" + i).Hide());
        }
        panel.scrollRect = Scroll(list);
        return panel.Right(Breadth, top: HomeScene.Bar).Holds(Card(shadow: 24).Fill(), Icon("lamp", 26, Lamp).Pin(0, 1).At(24, -22), Words("^hope_title", Title, Ink, bold: true).Top(40, 62, 16, 24), panel.scrollRect.Fill(24, 76, 6, 0));
    }

    /// <summary>In the middle of the show: the first wish is fulfilled.</summary>
    [Sample(Chapter = "110005")]
    static void Sample()
    {
        var panel = Windows.Open<NotePanel2>();
        foreach (var wish in WindowFile.Read<Show>(Resources.Root, "110005").Wishes.Take(4))
            foreach (var clue in wish.Answers.Prepend(wish.Clue).Take(2)) panel.AddItem(wish.Id, clue);
        panel.AddItem(Bomb, Samples.Clue(clue => clue.role.Ids().Any(Named(RowName.Hunt).Contains)).ID.ToString());
        Samples.Wait(0.1);
        panel.CompeleteHope(0);
    }
}

/// <summary>A wish that has come true: a ring closes, a tick appears in it, and then it says so.</summary>
sealed class NoteItemOver : Component
{
    const float Beat = 0.5f, Radius = 20;

    readonly Polyline img_fx = new() { Color = Accent, Width = 3 };
    readonly Image img_ok = Icon("check", 22, Accent);
    readonly Text txt_content = Words("", Body, Ink);

    public static NoteItemOver Make()
    {
        var card = new NoteItemOver();
        var ring = Group("ring", card.img_fx.At(0, 0, 0, 0), card.img_ok).Pin(0, 0.5f).At(14, 0, 2 * Radius, 2 * Radius);
        card.Name("noteitem_over").Object.With(new Panel { Color = Accent.WithAlpha(22), Border = Accent.WithAlpha(120), Radius = 8, TakesPointer = false });
        return card.At(0, 0, 0, 64).Holds(ring, card.txt_content.Fill(72));
    }

    protected override void Started()
    {
        img_ok.Object.Alpha = 0;
        Run(Close());
    }

    Routine Close()
    {
        yield return Tween.Run(Object, Beat, t => img_fx.Points = [.. Enumerable.Range(0, (int)(t * 40) + 1).Select(i => Radius * new Vector2(MathF.Sin(i * MathF.Tau / 40), MathF.Cos(i * MathF.Tau / 40)))]);
        yield return img_ok.Object.FadeTo(1, Beat);
        txt_content.Say("^Select_Chapter02");
        txt_content.Type(Beat);
    }
}
