using static Game.Intrusion;
using static Game.Theme;

namespace Game;

partial class InvadeListBox
{
    const float ShelfWidth = 432, Edge = 6, BoardHeight = 34, TopGap = 14, FileWidth = 180, FileHeight = 112, LabelHeight = 48;
    const int FilesPerRow = 2;

    static readonly SKColor wood = new(0xFF59452F), woodDark = new(0xFF2A2018);

    /// <summary>Colours of paper in an office.</summary>
    static readonly Palette Ledger = new(
        Ground: new(0xFFE7DFCC), Sheet: new(0xFFF4EEDF), Line: new(0xFFB9C7CF),
        Ink: new(0xFF2B2A33), Soft: new(0xFF6A6673), Accent: new(0xFF9A4B2B));

    readonly Panel shelf = new() { Color = new(0xF0101417), Border = woodDark, BorderWidth = Edge, Radius = 4, Shadow = 20 };
    readonly SceneObject boards = Column(0);
    readonly SceneObject fileInfoBox = Group("fileInfoBox");

    /// <summary>The frame of each file on the shelf, which marks the one whose content is shown.</summary>
    readonly Dictionary<string, Panel> frames = [];

    internal InvadeListBox(InvadeDialog dialog, TargetRow target, Machine machine)
    {
        this.dialog = dialog;
        this.machine = machine;
        root = target.file.Ids();
        shelf.WithChildren(Scroll(boards, brand: Brand).Fill(margin: Edge));
        this.WithChildren(
            shelf.Pin(0, 1),
            fileInfoBox.Fill(left: ShelfWidth + 24));
    }

    // --- the shelf ---------------------------------------------------------------------------------------------

    /// <summary>Rebuilds the shelf: a board for each folder, with its files as objects on it.</summary>
    internal void ShowShelf()
    {
        boards.DestroyChildren();
        frames.Clear();
        SceneObject[] parts = [.. root.SelectMany(MakeBoard)];
        boards.Add(parts);
        var contentHeight = 2 * Edge + parts.Sum(part => part.Height);
        shelf.At(0, 0, ShelfWidth, MathF.Min(contentHeight, Object.Height));
    }

    /// <summary>Makes rows with the files of a folder, and the board below. A board without files has one empty row.</summary>
    /// <param name="id">A folder, or a file that is in no folder.</param>
    IEnumerable<SceneObject> MakeBoard(string id)
    {
        var row = Row(id);
        var files = IsFolder(row) ? Visible(row.files) : [];
        foreach (var filesOfRow in files.Chunk(FilesPerRow).DefaultIfEmpty([]))
            yield return MakeFiles(filesOfRow).At(0, 0, 0, TopGap + FileHeight);
        yield return MakeBoardEdge(id).At(0, 0, 0, BoardHeight);
    }

    SceneObject MakeFiles(string[] ids)
    {
        var layout = new LayoutGroup { Flow = Flow.Right, FitsAlong = false, Spacing = 16, Left = 18, Top = TopGap };
        return new SceneObject("files").With(layout).WithChildren(ids.Select(MakeFile));
    }

    /// <summary>Makes the front edge of a board, with the name of its folder or file.</summary>
    Button MakeBoardEdge(string id)
    {
        var row = Row(id);
        var name = OneLine(row.name, Small, Ledger.Sheet, bold: true);
        var light = Block(SKColors.White.WithAlpha(30));
        var shadow = Block(woodDark);
        var board = MakeClickable(new Panel { Color = wood }, () => Choose(id));
        return board.Name("file" + id).WithChildren(
            light.AlongTop(height: 3),
            shadow.AlongBottom(height: 3),
            Icon(IconOf(row), 20, Lamp).FromLeft(16),
            name.Fill(left: 46, right: 8));
    }

    static string IconOf(ServerFileRow row)
    {
        if (IsLocked(row)) return "lock";
        return IsFolder(row) ? "folder" : "file";
    }

    /// <summary>Makes a file as an object on the shelf, such as a bundle of letters, with its name on a label.</summary>
    SceneObject MakeFile(string id)
    {
        var row = Row(id);
        var look = LookOf(row);
        var name = Label(row.name, Small, Ledger.Ink, TextAlign.Center);
        name.Style = name.Style with { LineSpacing = 1 };
        var edge = look == "log" ? 26 : 14;         // printer paper has holes at the sides
        var nameHeight = MathF.Max(LabelHeight, HeightOf(row.name, Small, FileWidth - 2 * edge));
        // Text is larger on small screens: a name too high for the label is written on a slip that covers it.
        var needsSlip = nameHeight > LabelHeight;
        var slip = Block(needsSlip ? Ledger.Sheet : Clear, radius: 3);
        var lockSign = Icon("lock", 30, Danger);
        lockSign.Object.Active = IsLocked(row);
        var frame = new Panel { Color = Clear, Border = Brand.Accent, BorderWidth = 4, Radius = 10, TakesPointer = false };
        frames[id] = frame;

        var button = MakeClickable(new Panel { Color = Clear, BorderWidth = 3, Radius = 8 }, () => Choose(id));
        return button.Name("file" + id).At(0, 0, FileWidth, FileHeight).WithChildren(
            Picture("Tools/thing_" + look).Fill(),
            slip.AlongTop(top: 12, height: nameHeight, sides: edge),
            name.AlongTop(top: 12, height: nameHeight, sides: edge),
            frame.Fill(left: -4, top: -4, right: -4, bottom: -2).Hide(),
            lockSign.FromBottomRight(10, 10));
    }

    /// <summary>What a file on the shelf looks like, as the end of its picture's name.</summary>
    string LookOf(ServerFileRow file)
    {
        if (IsSearch(file)) return "index";
        var look = machine.Files.GetValueOrDefault(PageKey(file))?.Look ?? FileLook.Letters;
        return look.ToString().ToLowerInvariant();
    }

    /// <summary>Makes a button of a panel, whose border lights up while it is hovered.</summary>
    static Button MakeClickable(Panel face, Action action)
    {
        var button = new Button();
        button.Clicked += action;
        button.ShowState = state =>
        {
            var isHovered = state is ButtonState.Hovered or ButtonState.Pressed;
            face.Border = isHovered ? Brand.Accent : null;
        };
        face.Object.With(button);
        return button;
    }

    /// <summary>Frames the file whose content is shown.</summary>
    void MarkSelected(string id)
    {
        foreach (var (fileId, frame) in frames) frame.Object.Active = fileId == id;
    }

    // --- a list of files ---------------------------------------------------------------------------------------

    /// <summary>Shows a folder's files as a list, with sizes and dates.</summary>
    void ShowFileList(IEnumerable<string> ids)
    {
        fileInfoBox.DestroyChildren();
        var layout = new LayoutGroup { Stretches = true, Left = 24, Right = 24, Top = 20, Bottom = 22 };
        var list = MakePaper().Name("list").Object.With(layout).WithChildren(ids.Select(MakeFileRow));
        fileInfoBox.Add(list.AlongTop(height: 0));       // as high as its rows
    }

    /// <summary>Makes a row of the list: an icon and the name, and at the right end the size and the date.</summary>
    SceneObject MakeFileRow(string id)
    {
        const float edge = 12;
        var row = Row(id);
        var name = OneLine(row.name, Body, Ledger.Ink);
        var size = MakeSize(row);
        var date = OneLine(row.time, Small, Ledger.Soft, font: "mono");
        float sizeWidth = WidthOf(size), dateWidth = WidthOf(date);
        var sizeRight = edge + dateWidth + 28;
        var nameRight = sizeRight + sizeWidth + 16;
        var button = MakeClickable(new Panel { Color = Clear, Radius = 6 }, () => Choose(id));
        return button.Name("row" + id).At(0, 0, 0, 56).WithChildren(
            Icon(IconOf(row), 24, Ledger.Accent).FromLeft(edge),
            name.Fill(left: 50, right: nameRight),
            size.FromRight(sizeRight, sizeWidth, 40),
            date.FromRight(edge, dateWidth, 40),
            Rule(Ledger.Line).AlongBottom(height: 1));
    }

    /// <summary>Makes the text with the size of a file, or with the number of files in a folder.</summary>
    static Text MakeSize(ServerFileRow row)
    {
        var size = OneLine("", Small, Ledger.Soft, font: "mono");
        if (IsFolder(row)) size.SetText("^invade_files", $"{Remaining(row.files).Count()}");
        else size.SetText(row.size);
        return size;
    }

    static float WidthOf(Text words) => MathF.Ceiling(TextLayout.MeasureWidth(words.Content, words.Style)) + 1;

    // --- the content of a file ---------------------------------------------------------------------------------

    /// <summary>Shows what is written in a file, as a recording, accounts, letters or a log.</summary>
    /// <param name="name">Key of the file in <see cref="Machine.Files"/>.</param>
    /// <param name="deletionClue">The clue that the player gets by deleting the file; "" if it can't be deleted.</param>
    /// <param name="back">Called by a button that returns to the search; null for no button.</param>
    void ShowFileContent(string name, string deletionClue, Action? back = null)
    {
        fileInfoBox.DestroyChildren();
        if (!machine.Files.TryGetValue(name, out var file))
        {
            Log.Write($"nothing is written in {name}");
            return;
        }
        SceneObject page = file.Look switch
        {
            FileLook.Wave => new Recording(this, name, file.Lines[0].Text, deletionClue).Fill(),
            FileLook.Accounts => MakeAccounts(file).Fill(margin: 36),
            FileLook.Letters => MakeLetters(file).Fill(left: 20, top: 20, right: 12, bottom: 20),
            FileLook.Log => MakePrintout(file).Fill(margin: 8),
        };
        var footHeight = back is null ? 0 : 56;
        fileInfoBox.Add(Group("page", page).Fill(bottom: footHeight));
        if (back is not null) fileInfoBox.Add(Button("^invade_back", back, "back", Brand).FromBottomRight(20, 14, 200, 44));
        page.FadeIn(0.15f);
    }

    static MultiplyText MakeLine(MachineLine line, float size = Body, float spacing = 1.3f, string font = "sans") =>
        ClueParagraph(new Passage(line.Text, line.Clue), Ledger, size, spacing, font: font);

    static Panel MakePaper() => new() { Color = Ledger.Sheet, Radius = 3, Shadow = 18 };

    /// <summary>Makes a page of an account book, with a column for dates and lines.</summary>
    static Panel MakeAccounts(MachinePage file)
    {
        var lines = Column(24, file.Lines.Select(line => MakeLine(line, Theme.Title, spacing: 1.4f).Object));
        UntakenCluesNotice.AddTo(lines, Ledger);        // says if the lines contain clues to take
        return MakePaper().WithChildren(
            new RuledPaper { Color = Ledger.Line }.Fill(),
            lines.Fill(left: RuledPaper.Margin + 24, top: 48, right: 40, bottom: 40));
    }

    /// <summary>Makes a log file on printer paper.</summary>
    static Panel MakePrintout(MachinePage file)
    {
        var lines = file.Lines.Select(line => MakeLine(line, Small, font: "mono").Object);
        var column = MakeScrolledColumn(spacing: 10, Ledger, lines);
        return MakePaper().WithChildren(Scroll(column, brand: Ledger).Fill(left: 26, top: 18, right: 10, bottom: 14));
    }

    static ScrollView MakeLetters(MachinePage file) =>
        Scroll(MakeScrolledColumn(spacing: 16, Brand, file.Lines.Select(MakeLetter)), brand: Brand);

    static SceneObject MakeLetter(MachineLine line)
    {
        var paper = new Panel { Color = Ledger.Sheet, Radius = 3 };
        var layout = new LayoutGroup { Stretches = true, Left = 28, Right = 28, Top = 18, Bottom = 22, Spacing = 8 };
        return paper.Object.With(layout).WithChildren(
            OneLine(line.Head, Small, Ledger.Soft).At(0, 0, 0, 28),
            MakeLine(line));
    }

    /// <summary>Makes a column that can be scrolled. If it contains clues to take, a notice at its end says so.</summary>
    static SceneObject MakeScrolledColumn(float spacing, Palette look, IEnumerable<SceneObject> content)
    {
        var layout = new LayoutGroup { Stretches = true, Spacing = spacing, Right = 18 };
        var list = new SceneObject("list").With(layout).WithChildren(content);
        UntakenCluesNotice.AddTo(list, look);
        return list;
    }

    /// <summary>A recording, which can't be played here, but perhaps deleted: a cassette with a wave and a description.</summary>
    sealed class Recording : Component
    {
        readonly InvadeDialog dialog;
        readonly string deletionClue;
        readonly Text words;
        readonly Waveform wave;
        readonly Button deleteButton;

        /// <param name="deletionClue">The clue that the player gets by deleting the recording; "" if it can't be deleted.</param>
        internal Recording(InvadeListBox files, string name, string description, string deletionClue)
        {
            dialog = files.dialog;
            this.deletionClue = deletionClue;
            words = Label(description, Body, Ledger.Ink, TextAlign.Center);
            wave = new Waveform(name) { Color = Brand.Accent };
            deleteButton = DangerButton("^c2_vault_delete", () => dialog.Run(Delete()), icon: "dustbin");
            deleteButton.Object.Active = deletionClue != "";
            var cassette = Picture("Tools/thing_wave").WithChildren(words.AlongTop(top: 24, height: 104, sides: 36));
            Object.With(new Panel { Color = Brand.Ground.WithAlpha(235), Border = Brand.Line, Radius = 10 });
            this.Name("recording").WithChildren(
                cassette.FromTop(28, 396, 246),
                wave.Fill(left: 56, top: 296, right: 56, bottom: 112),
                deleteButton.Name("btn_delete").FromBottom(32, 320, 56));
        }

        /// <summary>Deletes the recording, whose wave becomes flat. It goes on if the player opens another file.</summary>
        Routine Delete()
        {
            deleteButton.Interactable = false;
            PlaySound("wiped");
            dialog.DeleteFile(deletionClue);
            yield return Tween.Value(wave.Object, 1, 0, 0.7f, left => wave.Strength = left).With(Eases.InCubic);
            if (!wave.Alive) yield break;
            wave.Color = Brand.Line;
            words.SetText("^invade_deleted");
            words.Color = Ledger.Soft;
        }
    }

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

    // --- search ------------------------------------------------------------------------------------------------

    /// <param name="placeholder">Key of the text in the empty search field.</param>
    /// <param name="entries">Words that can be found, and the file that each one opens.</param>
    void ShowSearchPanel(string placeholder, (string Word, string File)[] entries)
    {
        fileInfoBox.DestroyChildren();
        var field = TextField(I18N.Say(placeholder), maxLength: 40);
        var wrongLabel = OneLine("^invade_notfound", Body, Alarm, TextAlign.Center);
        var searchButton = MainButton("^invade_search", field.Submit, brand: Brand);
        var ground = new Panel { Color = Brand.Ground.WithAlpha(235), Border = Brand.Line, Radius = 10 };
        field.Submitted += Search;
        var panel = Group("search",
            ground.Fill(),
            Icon("search", 56, Brand.Soft).At(0, 130),
            field.InFrame().At(-74, 30, 420, 56),
            searchButton.Name("btnSure").At(216, 30, 140, 56),
            wrongLabel.At(0, -40, 500, 40).Hide());
        fileInfoBox.Add(panel.Fill());
        field.Focus();

        void Search()
        {
            var isFound = TryShowResult(field.Text, entries, back: () => ShowSearchPanel(placeholder, entries));
            if (!isFound) field.MarkWrong(wrongLabel);
        }
    }
}
