using Data;
using Engine;
using SkiaSharp;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

partial class InvadeListBox
{
    const float Tree = 330, RowHeight = 46;

    SceneObject listBox = null!, fileInfoBox = null!;
    readonly Dictionary<string, Panel> lights = [];

    internal static InvadeListBox Make()
    {
        var box = new InvadeListBox { listBox = Column(4), fileInfoBox = new SceneObject("fileInfoBox") };
        return box.Holds(
            new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 8 }.Pin(0, 0.5f).Fill(0, 0, 1168 - Tree).Holds(Scroll(box.listBox, brand: Brand).Fill(12, 12, 8, 12)),
            new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 8 }.Fill(Tree + 16).Holds(box.fileInfoBox.Fill()));
    }

    // --- the tree ----------------------------------------------------------------------------------------------

    void ShowTree()
    {
        listBox.DestroyChildren();
        lights.Clear();
        foreach (var top in root)
        {
            listBox.Add(Entry(top, 0));
            if (IsFolder(Row(top))) foreach (var file in Present(Row(top).files)) listBox.Add(Entry(file, 26));
        }
    }

    SceneObject Entry(string id, float indent)
    {
        var row = Row(id);
        var light = new Panel { Color = Brand.Accent.WithAlpha(0), Radius = 6 };
        lights[id] = light;
        var icon = Icon(row.open == Locked ? "lock" : IsFolder(row) ? "folder" : "file", 22, IsFolder(row) ? Brand.Accent : Brand.Soft);
        return Pressed(light, () => Choose(id)).Name("file" + id).Holds(
            icon.Pin(0, 0.5f).At(12 + indent, 0),
            Words(row.name, indent > 0 ? Small : Body, Brand.Ink).Fill(46 + indent, 0, 8)).At(0, 0, 0, RowHeight);
    }

    static Button Pressed(Panel face, Action action)
    {
        var button = new Button { Look = state => face.Border = state is ButtonState.Over or ButtonState.Pressed ? Brand.Accent : null };
        button.Clicked += action;
        face.Object.With(button);
        return button;
    }

    void Light(string id)
    {
        foreach (var (of, light) in lights) light.Color = Brand.Accent.WithAlpha((byte)(of == id ? 40 : 0));
    }

    // --- what is shown -----------------------------------------------------------------------------------------

    void ShowFileList(IEnumerable<string> ids)
    {
        fileInfoBox.DestroyChildren();
        var list = List(6);
        fileInfoBox.Add(Scroll(list, brand: Brand).Fill(16, 16, 10, 16));
        foreach (var id in ids)
        {
            var row = Row(id);
            var size = Words("", Small, Brand.Soft, TextAlign.Right, font: "mono");
            if (IsFolder(row)) size.Say("^invade_files", row.size); else size.Say(row.size);
            list.Add(Pressed(new Panel { Color = Brand.Ground, Radius = 8 }, () => Choose(id)).Name("row" + id).Holds(
                Icon(row.open == Locked ? "lock" : IsFolder(row) ? "folder" : "file", 26, Brand.Accent).Pin(0, 0.5f).At(18, 0),
                Words(row.name, Body, Brand.Ink).Fill(60, 0, 330),
                size.Pin(1, 0.5f).At(-180, 0, 140, 40),
                Words(row.time, Small, Brand.Soft, TextAlign.Right, font: "mono").Pin(1, 0.5f).At(-20, 0, 150, 40)).At(0, 0, 0, 62));
        }
    }

    /// <summary>What a file holds, as it says itself.</summary>
    /// <param name="del">The clue that its deletion is.</param>
    void ShowFileImg(string name, string del, Action? back = null)
    {
        fileInfoBox.DestroyChildren();
        if (!machine.Files.TryGetValue(name, out var file)) { Log.Write($"nothing is written in {name}"); return; }
        SceneObject page = file.Look switch
        {
            "wave" => Recording(name, file, del),
            "accounts" => Accounts(file),
            "log" => Printout(file),
            _ => Letters(file),
        };
        fileInfoBox.Add(Group("page", page).Fill(0, 0, 0, back is null ? 0 : 56));
        if (back is not null) fileInfoBox.Add(Button("^invade_back", back, "back", Brand).Pin(1, 0).At(-20, 14, 200, 44));
        page.Alpha = 0;
        page.FadeTo(1, 0.15f);
    }

    /// <summary>Nobody plays it.</summary>
    SceneObject Recording(string name, MachinePage file, string del)
    {
        var wave = new Waveform(name) { Color = Brand.Accent };
        var words = Label(file.Lines[0].Text, Theme.Title, Brand.Ink, TextAlign.Center);
        var delete = DangerButton("^c2_vault_delete", icon: "dustbin").Name("btn_delete");
        delete.Clicked += () => parObj.Run(Wipe());
        delete.Object.Active = del != "";
        return Group("recording", words.Top(90, 40, 44, 40), wave.Fill(56, 160, 56, 150), delete.Pin(0.5f, 0).At(0, 44, 320, 56)).Fill();

        Routine Wipe()
        {
            delete.Interactable = false;
            Sound("wiped");
            parObj.DelFile(del);
            yield return Tween.Value(wave.Object, 1, 0, 0.7f, left => wave.Strength = left).With(Eases.InCubic);
            if (!wave.Alive) yield break;
            wave.Color = Brand.Line;
            words.Say("^invade_deleted");
            words.Color = Brand.Soft;
        }
    }

    static SceneObject Accounts(MachinePage file)
    {
        var paper = Column(24, file.Lines.Select(line => ClueParagraph(new Passage(line.Text, line.Clue), Ledger, Theme.Title, 1.4f).Object));
        return new Panel { Color = Ledger.Sheet, Radius = 3, Shadow = 18 }.Fill(36, 36, 36, 36).Holds(
            new Ruled { Color = Ledger.Line }.Fill(), paper.Fill(Ruled.Margin + 24, 48, 40, 40));
    }

    /// <summary>What a machine has noted, line by line.</summary>
    static SceneObject Printout(MachinePage file)
    {
        var lines = List(10, file.Lines.Select(line => ClueParagraph(new Passage(line.Text, line.Clue), Ledger, Small, 1.3f, font: "mono").Object));
        return new Panel { Color = Ledger.Sheet, Radius = 3, Shadow = 18 }.Fill(20, 20, 20, 20).Holds(Scroll(lines, brand: Ledger).Fill(28, 20, 12, 16));
    }

    static SceneObject Letters(MachinePage file)
    {
        var letters = List(16, file.Lines.Select(line =>
        {
            var letter = new Panel { Color = Ledger.Sheet, Radius = 3 };
            letter.Object.With(new LayoutGroup { Stretches = true, Left = 28, Right = 28, Top = 18, Bottom = 22, Spacing = 8 });
            return letter.Holds(Words(line.Head, Small, Ledger.Soft).At(0, 0, 0, 28), ClueParagraph(new Passage(line.Text, line.Clue), Ledger)).Object;
        }));
        return Scroll(letters, brand: Brand).Fill(20, 20, 12, 20);
    }

    /// <summary>Leaves room for the scroll bar.</summary>
    static SceneObject List(float spacing, params IEnumerable<SceneObject> content) =>
        new SceneObject("list").With(new LayoutGroup { Stretches = true, Spacing = spacing, Right = 18 }).Holds(content);

    /// <summary>Paper of an account book.</summary>
    sealed class Ruled : Graphic
    {
        public const float Margin = 76;
        const float Step = 43;

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            Brush.Color = Color.Fade(alpha * 0.7f);
            for (var y = rect.Top + Step; y < rect.Bottom - 8; y += Step) canvas.DrawRect(rect.Left, y, rect.Width, 1, Brush);
            Brush.Color = Danger.Fade(alpha * 0.6f);
            canvas.DrawRect(rect.Left + Margin, rect.Top, 2, rect.Height, Brush);
        }
    }

    static readonly Palette Ledger = new(Ground: new(0xFFE7DFCC), Sheet: new(0xFFF4EEDF), Line: new(0xFFB9C7CF), Ink: new(0xFF2B2A33), Soft: new(0xFF6A6673), Accent: new(0xFF9A4B2B));

    // --- search ------------------------------------------------------------------------------------------------

    void ShowSearchPanel(string[][] entries)
    {
        fileInfoBox.DestroyChildren();
        var input = TextField("", 40);
        var wrongLabel = Words("^invade_notfound", Body, Alarm, TextAlign.Center).Hide();
        void Search()
        {
            if (!Result(input.Text, entries)) wrongLabel.ShowFor(2);
        }
        input.Submitted += Search;
        fileInfoBox.Add(Group("search", Icon("search", 56, Brand.Soft).At(0, 130), input.Object.Parent!.At(-74, 30, 420, 56),
            MainButton("^invade_search", Search, brand: Brand).Name("btnSure").At(216, 30, 140, 56), wrongLabel.At(0, -40, 500, 40)).Fill());
        input.Focus();
    }
}
