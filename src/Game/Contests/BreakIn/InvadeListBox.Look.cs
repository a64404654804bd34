using Data;
using Engine;
using SkiaSharp;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

partial class InvadeListBox
{
    const float ShelfWidth = 432, Edge = 6, BoardHeight = 34, TopGap = 14, FileWidth = 180, FileHeight = 112, LabelHeight = 48;
    const int FilesPerRow = 2;

    static readonly SKColor wood = new(0xFF59452F), woodDark = new(0xFF2A2018);

    SceneObject shelf = null!, listBox = null!, fileInfoBox = null!;
    readonly Dictionary<string, Panel> frames = [];

    internal static InvadeListBox Make()
    {
        var box = new InvadeListBox { listBox = Column(0), fileInfoBox = new SceneObject("fileInfoBox") };
        box.shelf = new Panel { Color = new(0xF0101417), Border = woodDark, BorderWidth = Edge, Radius = 4, Shadow = 20 }.Pin(0, 1).WithChildren(Scroll(box.listBox, brand: Brand).Fill(margin: Edge));
        return box.WithChildren(box.shelf, box.fileInfoBox.Fill(left: ShelfWidth + 24));
    }

    // --- the shelf ---------------------------------------------------------------------------------------------

    /// <summary>Rebuilds the shelf: a board for each folder, with its files as objects on it.</summary>
    internal void ShowShelf()
    {
        listBox.DestroyChildren();
        frames.Clear();
        var contentHeight = 2 * Edge;
        foreach (var entry in root)
        {
            // A file that is in no folder has an empty board, too.
            var files = IsFolder(Row(entry)) ? Visible(Row(entry).files) : [];
            foreach (var filesOnBoard in files.Chunk(FilesPerRow).DefaultIfEmpty([]))       // without files, the board is empty
            {
                contentHeight += TopGap + FileHeight;
                listBox.Add(new SceneObject("things").With(new LayoutGroup { Flow = Flow.Right, FitsAlong = false, Spacing = 16, Left = 18, Top = TopGap })
                    .WithChildren(filesOnBoard.Select(FileOnShelf)).At(0, 0, 0, TopGap + FileHeight));
            }
            contentHeight += BoardHeight;
            listBox.Add(BoardEdge(entry));
        }
        shelf.At(0, 0, ShelfWidth, MathF.Min(contentHeight, Object.Height));
    }

    /// <summary>The front edge of a board, with the name of its folder or file.</summary>
    SceneObject BoardEdge(string id)
    {
        var row = Row(id);
        return Clickable(new Panel { Color = wood }, () => Choose(id)).Name("file" + id).WithChildren(
            Block(SKColors.White.WithAlpha(30)).AlongTop(height: 3),
            Block(woodDark).AlongBottom(height: 3),
            Icon(IconOf(row), 20, Lamp).FromLeft(16),
            OneLine(row.name, Small, Ledger.Sheet, bold: true).Fill(left: 46, right: 8)).At(0, 0, 0, BoardHeight);
    }

    static string IconOf(ServerFileRow row)
    {
        if (row.open == Locked) return "lock";
        return IsFolder(row) ? "folder" : "file";
    }

    SceneObject FileOnShelf(string id)
    {
        var row = Row(id);
        var look = LookOf(row);
        var name = Label(row.name, Small, Ledger.Ink, TextAlign.Center);
        name.Style = name.Style with { LineSpacing = 1 };
        var edge = look == "log" ? 26 : 14;         // printer paper has holes at the sides
        // On small screens the text is larger, and may need more room than
        // the label in the picture has. Then a slip covers that label.
        var slipHeight = MathF.Max(LabelHeight, HeightOf(row.name, Small, FileWidth - 2 * edge));
        var needsSlip = slipHeight > LabelHeight;
        var slip = Block(needsSlip ? Ledger.Sheet : Clear, 3);
        frames[id] = new Panel { Color = Clear, Border = Brand.Accent, BorderWidth = 4, Radius = 10, TakesPointer = false };
        var thing = Clickable(new Panel { Color = Clear, BorderWidth = 3, Radius = 8 }, () => Choose(id)).Name("file" + id).WithChildren(
            Picture("Tools/thing_" + look).Fill(),
            slip.AlongTop(top: 12, height: slipHeight, sides: edge),
            name.AlongTop(top: 12, height: slipHeight, sides: edge),
            frames[id].Fill(left: -4, top: -4, right: -4, bottom: -2).Hide());
        if (row.open == Locked) thing.WithChildren(Icon("lock", 30, Danger).FromBottomRight(10, 10));
        return thing.At(0, 0, FileWidth, FileHeight).Object;
    }

    /// <summary>What a file on the shelf looks like, as the end of its picture's name.</summary>
    string LookOf(ServerFileRow file)
    {
        if (file.searchfile != "") return "index";
        var look = machine.Files.GetValueOrDefault(PageKey(file))?.Look ?? FileLook.Letters;
        return look.ToString().ToLowerInvariant();
    }

    static Button Clickable(Panel face, Action action)
    {
        var button = new Button { ShowState = state => face.Border = state is ButtonState.Hovered or ButtonState.Pressed ? Brand.Accent : null };
        button.Clicked += action;
        face.Object.With(button);
        return button;
    }

    /// <summary>Frames the file whose content is shown.</summary>
    void MarkSelected(string id)
    {
        foreach (var (fileId, frame) in frames) frame.Object.Active = fileId == id;
    }

    // --- the content -------------------------------------------------------------------------------------------

    /// <summary>Shows a folder's files as a list, with sizes and dates.</summary>
    void ShowFileList(IEnumerable<string> ids)
    {
        fileInfoBox.DestroyChildren();
        var list = new SceneObject("list").With(new LayoutGroup { Stretches = true, Left = 24, Right = 24, Top = 20, Bottom = 22 }).Pin(0, 1);
        fileInfoBox.Add(list.With(new Panel { Color = Ledger.Sheet, Radius = 3, Shadow = 18 }));
        (list.AnchorMax, list.SizeDelta) = (new(1, 1), default);        // as wide as the box
        foreach (var id in ids) list.Add(FileRow(id));
    }

    /// <summary>A row of the list: from the right edge its date and size, and its name in the remaining width.</summary>
    Button FileRow(string id)
    {
        var row = Row(id);
        Text size = OneLine("", Small, Ledger.Soft, font: "mono"), time = OneLine(row.time, Small, Ledger.Soft, font: "mono");
        if (IsFolder(row)) size.SetText("^invade_files", $"{Remaining(row.files).Count()}"); else size.SetText(row.size);
        float sizeWidth = WidthOf(size), timeWidth = WidthOf(time);
        var rightOfSize = 12 + timeWidth + 28;
        var rightOfName = rightOfSize + sizeWidth + 16;
        return Clickable(new Panel { Color = Clear, Radius = 6 }, () => Choose(id)).Name("row" + id).WithChildren(
            Icon(IconOf(row), 24, Ledger.Accent).FromLeft(12),
            OneLine(row.name, Body, Ledger.Ink).Fill(left: 50, right: rightOfName),
            size.FromRight(rightOfSize, sizeWidth, 40),
            time.FromRight(12, timeWidth, 40),
            Rule(Ledger.Line).AlongBottom(height: 1)).At(0, 0, 0, 56);

        static float WidthOf(Text words) => MathF.Ceiling(TextLayout.MeasureWidth(words.Content, words.Style)) + 1;
    }

    /// <summary>Shows what is written in a file, as a recording, accounts, letters or a log.</summary>
    /// <param name="name">Key of the file in <see cref="Machine.Files"/>.</param>
    /// <param name="deletionClue">The clue that the player gets by deleting the file; "" if it can't be deleted.</param>
    /// <param name="back">Called by a button that returns to the search; null for no button.</param>
    void ShowFileImg(string name, string deletionClue, Action? back = null)
    {
        fileInfoBox.DestroyChildren();
        if (!machine.Files.TryGetValue(name, out var file))
        {
            Log.Write($"nothing is written in {name}");
            return;
        }
        SceneObject page = file.Look switch
        {
            FileLook.Wave => Recording(name, file, deletionClue),
            FileLook.Accounts => Accounts(file),
            FileLook.Letters => Letters(file),
            FileLook.Log => Printout(file),
        };
        fileInfoBox.Add(Group("page", page).Fill(bottom: back is null ? 0 : 56));
        if (back is not null) fileInfoBox.Add(Button("^invade_back", back, "back", Brand).FromBottomRight(20, 14, 200, 44));
        page.Alpha = 0;
        page.FadeTo(1, 0.15f);
    }

    /// <summary>
    /// A recording, which can't be played here: a cassette with its wave and a description, and perhaps a button that deletes it.
    /// </summary>
    /// <param name="deletionClue">The clue that the player gets by deleting the recording; "" if it can't be deleted.</param>
    SceneObject Recording(string name, MachinePage file, string deletionClue)
    {
        var wave = new Waveform(name) { Color = Brand.Accent };
        var words = Label(file.Lines[0].Text, Body, Ledger.Ink, TextAlign.Center);
        var cassette = Picture("Tools/thing_wave").Object.WithChildren(words.AlongTop(top: 24, height: 104, sides: 36));
        var delete = DangerButton("^c2_vault_delete", icon: "dustbin").Name("btn_delete");
        delete.Clicked += () => dialog.Run(Wipe());
        delete.Object.Active = deletionClue != "";
        return new Panel { Color = Brand.Ground.WithAlpha(235), Border = Brand.Line, Radius = 10 }.Name("recording").WithChildren(
            cassette.FromTop(28, 396, 246),
            wave.Fill(left: 56, top: 296, right: 56, bottom: 112),
            delete.FromBottom(32, 320, 56)).Fill().Object;

        Routine Wipe()
        {
            delete.Interactable = false;
            PlaySound("wiped");
            dialog.DelFile(deletionClue);
            yield return Tween.Value(wave.Object, 1, 0, 0.7f, left => wave.Strength = left).With(Eases.InCubic);
            if (!wave.Alive) yield break;
            wave.Color = Brand.Line;
            words.SetText("^invade_deleted");
            words.Color = Ledger.Soft;
        }
    }

    static SceneObject Accounts(MachinePage file)
    {
        var paper = Column(24, file.Lines.Select(line => ClueParagraph(new Passage(line.Text, line.Clue), Ledger, Theme.Title, 1.4f).Object));
        UntakenCluesNotice.AddTo(paper, Ledger);
        return new Panel { Color = Ledger.Sheet, Radius = 3, Shadow = 18 }.Fill(margin: 36).WithChildren(
            new RuledPaper { Color = Ledger.Line }.Fill(),
            paper.Fill(left: RuledPaper.Margin + 24, top: 48, right: 40, bottom: 40));
    }

    /// <summary>A log file on printer paper.</summary>
    static SceneObject Printout(MachinePage file)
    {
        var lines = ScrollContent(10, Ledger, file.Lines.Select(line => ClueParagraph(new Passage(line.Text, line.Clue), Ledger, Small, 1.3f, font: "mono").Object));
        return new Panel { Color = Ledger.Sheet, Radius = 3, Shadow = 18 }.Fill(margin: 8).WithChildren(Scroll(lines, brand: Ledger).Fill(left: 26, top: 18, right: 10, bottom: 14));
    }

    static SceneObject Letters(MachinePage file)
    {
        var letters = ScrollContent(16, Brand, file.Lines.Select(line =>
        {
            var letter = new Panel { Color = Ledger.Sheet, Radius = 3 };
            letter.Object.With(new LayoutGroup { Stretches = true, Left = 28, Right = 28, Top = 18, Bottom = 22, Spacing = 8 });
            return letter.WithChildren(
                OneLine(line.Head, Small, Ledger.Soft).At(0, 0, 0, 28),
                ClueParagraph(new Passage(line.Text, line.Clue), Ledger)).Object;
        }));
        return Scroll(letters, brand: Brand).Fill(left: 20, top: 20, right: 12, bottom: 20);
    }

    /// <summary>What is shown in a scroll view: a column with room for the scroll bar.</summary>
    static SceneObject ScrollContent(float spacing, Palette look, params IEnumerable<SceneObject> content)
    {
        var list = new SceneObject("list").With(new LayoutGroup { Stretches = true, Spacing = spacing, Right = 18 }).WithChildren(content);
        UntakenCluesNotice.AddTo(list, look);
        return list;
    }

    /// <summary>Lined paper of an account book.</summary>
    sealed class RuledPaper : Graphic
    {
        public const float Margin = 76;
        const float LineHeight = 43;

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            Brush.Color = Color.Fade(alpha * 0.7f);
            for (var y = rect.Top + LineHeight; y < rect.Bottom - 8; y += LineHeight)
                canvas.DrawRect(rect.Left, y, rect.Width, 1, Brush);
            Brush.Color = Danger.Fade(alpha * 0.6f);
            canvas.DrawRect(rect.Left + Margin, rect.Top, 2, rect.Height, Brush);
        }
    }

    static readonly Palette Ledger = new(Ground: new(0xFFE7DFCC), Sheet: new(0xFFF4EEDF), Line: new(0xFFB9C7CF), Ink: new(0xFF2B2A33), Soft: new(0xFF6A6673), Accent: new(0xFF9A4B2B));

    // --- search ------------------------------------------------------------------------------------------------

    /// <param name="placeholder">Key of the text in the empty search field.</param>
    /// <param name="entries">Words that can be found, and the file that each one opens.</param>
    void ShowSearchPanel(string placeholder, (string Word, string File)[] entries)
    {
        fileInfoBox.DestroyChildren();
        var input = TextField(I18N.Say(placeholder), 40);
        var wrongLabel = OneLine("^invade_notfound", Body, Alarm, TextAlign.Center).Hide();
        void Search()
        {
            if (!TryShowResult(input.Text, entries, back: () => ShowSearchPanel(placeholder, entries)))
                input.MarkWrong(wrongLabel);
        }
        input.Submitted += Search;
        fileInfoBox.Add(Group("search",
            new Panel { Color = Brand.Ground.WithAlpha(235), Border = Brand.Line, Radius = 10 }.Fill(),
            Icon("search", 56, Brand.Soft).At(0, 130),
            input.InFrame().At(-74, 30, 420, 56),
            MainButton("^invade_search", input.Submit, brand: Brand).Name("btnSure").At(216, 30, 140, 56),
            wrongLabel.At(0, -40, 500, 40)).Fill());
        input.Focus();
    }
}
