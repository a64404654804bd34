using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class CombatVan
{
    const float Width = 980, Height = 720, Face = 520, Edge = 40, Band = 150;

    static readonly SKColor night = new(0xFF030605);

    readonly Panel bk = new() { Color = HackerDialog.Glass, Border = HackerDialog.Wire, BorderWidth = 2, Radius = 20 };
    readonly SceneObject content = Column(12), place = Group("van"), imgTop = Block(SKColors.Black).Name("imgTop"), imgBottom = Block(SKColors.Black).Name("imgBottom");
    readonly Image tabbak = Picture("Canvas/halo");
    readonly Text zimu = Label("", 40, SKColors.White, TextAlign.Center), words = Label("^vd0565", 60, Lamp, TextAlign.Center).Serif();
    readonly CombatLoad combatLoad = new();
    SpriteAnimation van = null!;
    ScrollView scrollRect = null!;
    SelectGroup selectGroup = null!;

    [Template("Duikang/combatvan"), Sample(Chapter = "110005", After = 18)]
    static SceneObject Look()
    {
        var room = new CombatVan();
        room.Object.Layer = Above.Attack;
        room.scrollRect = Scroll(room.content, bar: false);
        room.tabbak.Color = HackerDialog.Bright;
        room.van = Portraits.Of("Van");
        room.selectGroup = Replies(new(HackerDialog.Glass, HackerDialog.Glass, HackerDialog.Wire, Ink, HackerDialog.Dim, HackerDialog.Bright));
        room.selectGroup.Object.Width = Face + 60;
        foreach (var later in new[] { room.tabbak.Object, room.words.Object, room.combatLoad.Object }) later.Alpha = 0;
        (room.place.Scale, room.bk.Object.Scale) = (new(1, 0), new(0));
        (room.imgTop.Y, room.imgBottom.Y) = (200, -200);
        return room.Fill().Object.With(new Panel { Color = night, TakesPointer = true }).Holds(
            Group("room",
                room.tabbak.At(-Face / 2 - Edge, 0, 1500, 1100),
                room.bk.At(-Face / 2 - Edge, 0, Width, Height).Holds(room.scrollRect.Fill(Edge, 34, Edge, 34)),
                Group("beside", room.place.Holds(room.van.Fill()).At(0, 100, Face, Face), room.combatLoad.At(0, -220, Face - 60, 30), room.selectGroup.At(0, -310))
                    .At(Width / 2 + Edge / 2, 0, Face, Height)).At(0, 30, 0, 0),
            room.imgTop.Top(60), room.imgBottom.Bottom(Band).Holds(room.zimu.Fill(200, 20, 200, 36)), room.words.At(0, 0, 1500, 160));
    }

    Routine Open()
    {
        imgTop.MoveYTo(0, 0.3f);
        yield return imgBottom.MoveYTo(0, 0.3f);
        yield return bk.Object.ScaleTo(1, 0.3f);
    }

    Routine Close()
    {
        imgTop.MoveYTo(200, 0.3f);
        imgBottom.MoveYTo(-200, 0.3f);
        combatLoad.Object.FadeTo(0, 0.8f);
        tabbak.Object.FadeTo(0, 0.8f);
        yield return 0.8f;
        yield return bk.Object.ScaleTo(1, 0, 0.3f);
    }

    /// <summary>All of the room but the words that are said in it.</summary>
    Tween Dim(float alpha, float time)
    {
        imgBottom.FadeTo(alpha, time);
        return Object.Find("room")!.FadeTo(alpha, time);
    }

    /// <summary>Said slowly, and by nobody else.</summary>
    Routine SayAlone()
    {
        words.Object.Alpha = 1;
        yield return words.Type(2.2f).With(Eases.Linear);
    }

    // --- its lines ---------------------------------------------------------------------------------------------

    Row AddRow()
    {
        foreach (var above in content.GetBelow<Row>()) above.Rest();
        var row = new Row();
        content.Add(row);
        Delay(0, scrollRect.ToEnd);
        return row;
    }

    /// <summary>A line of the terminal; its cursor blinks behind what is typed until the next one comes.</summary>
    sealed class Row : Component
    {
        readonly Text txt = Paragraph("", 28, HackerDialog.Bright, font: "mono");
        readonly Panel cursor = Block(HackerDialog.Bright);

        public Row()
        {
            Object.With(new LayoutGroup { Flow = Flow.Right, Spacing = 48, Across = 0.5f, Hugs = true });
            txt.Fit = Fit.Both;
            txt.Style = txt.Style with { Wrap = false };
            this.Holds(txt.Holds(cursor.Pin(0, 0.5f).At(0, 0, 13, 28)));
            cursor.Object.FadeTo(0.2f, 0.3f).Loop(backAndForth: true);
        }

        public void Type(string words, float time)
        {
            txt.Say(() => ">> " + (words.StartsWith('^') ? I18N.Say(words) : words));
            txt.Type(time).With(Eases.Linear);
        }

        protected override void Frame()
        {
            if (cursor.Object.Active) cursor.Object.X = txt.Layout.RectsOf(txt.Shown, 0, new(0, 0, txt.Object.Width, txt.Object.Height)).First().Left + 16;
        }

        public void Rest() => cursor.Object.Active = false;
    }

    /// <summary>Whatever the player types here, the command is the same.</summary>
    void AddDelete()
    {
        delInput = AddRow();
        delInput.Type("", 0);
        delInput.Object.Get<LayoutGroup>()!.Spacing = 16;
        var field = TextField(maxLength: 22);
        field.Style = field.Style with { Font = "mono", Size = 28, Color = HackerDialog.Bright };
        var line = field.Object.Parent!;
        (line.Get<Panel>()!.Color, line.Get<Panel>()!.Border) = (HackerDialog.Glass, HackerDialog.Wire);
        var button = Button("^duel_delete", brand: new(HackerDialog.Glass, HackerDialog.Glass, HackerDialog.Dim, HackerDialog.Bright, HackerDialog.Dim, HackerDialog.Bright));
        var caption = button.Caption();
        caption.Style = caption.Style with { Font = "mono" };
        button.Clicked += () =>
        {
            isPressed = true;
            button.Object.Destroy();
            line.Destroy();
        };
        field.Submitted += () => { if (field.Text.Trim() != "") button.Press(); };
        delInput.Holds(line.At(0, 0, 440, 52), button.At(0, 0, 260, 52));
        delInput.Rest();
    }

    /// <summary>Somebody holds it up. Whoever doesn't see that it waits is shown after a while.</summary>
    void AddPage(string picture, Action clicked)
    {
        foreach (var above in content.GetBelow<Row>()) above.Rest();
        var (page, light) = (Picture("Duikang/" + picture), Picture("Canvas/halo"));
        page.At(0, 0, 455, 390);
        light.Object.Alpha = 0;
        page.TakesPointer = true;
        var row = Group("page", light.At(0, 0, 760, 660), page);
        row.SizeDelta = new(0, 400);
        row.Alpha = 0;
        row.FadeTo(1, 1.2f);
        content.Add(row);
        Delay(0, scrollRect.ToEnd);
        light.Object.FadeTo(0.9f, 1).After(5).Loop(backAndForth: true);
        var breath = row.ScaleTo(1.05f, 1).After(5).Loop(backAndForth: true);
        page.Object.Name("lamp").OnClick(() =>
        {
            page.Object.Interactable = false;
            light.Object.KillTweens();
            breath.Kill();
            row.ScaleTo(1, 0.5f);
            light.Object.FadeTo(0.6f, 1);
            clicked();
        });
    }
}
