using System.Collections;
using Data;
using ProtoBuf;

namespace ContentBuilder;

/// <summary>Reads all content into records, checks it, and writes it as the game's data.</summary>
public sealed partial class Story
{
    /// <summary>A place of the content that names a row.</summary>
    readonly record struct Reference(Node Node, string Table, string Id);

    /// <summary>A text in which a phrase is marked. Both are keys.</summary>
    readonly record struct MarkedPhrase(Node Node, string Text, string Phrase);

    /// <summary>A board, a call, a page and so on, each of which becomes a file of the game.</summary>
    readonly record struct WindowContent(Node Node, string Name, object Content);

    readonly string content;
    readonly List<Node> openedFiles = [];
    readonly Dictionary<Table, List<Row>> rows = Table.All.ToDictionary(table => table, _ => new List<Row>());
    readonly Dictionary<(string Table, string Id), Row> byId = [];
    readonly List<Row> duplicates = [];     // rows whose id is used twice
    readonly List<Row> talks;               // calls with a file of their own
    readonly List<WindowContent> windowFiles = [];
    readonly Dictionary<string, CloseUp[]> closeUps = [];
    readonly List<Reference> links = [];            // places from which the player can get to a row
    readonly List<Reference> mentions = [];         // places that only name a row, which must exist
    readonly List<(Node Node, string Clue)> clueSources = [];               // places where the player can take a clue
    readonly List<MarkedPhrase> requiredPhrases = [];

    public Problems Problems { get; } = new();
    public Texts Texts { get; }
    public Rules Rules { get; }
    public Voices Voices { get; }

    /// <summary>Clues that the player can find somewhere.</summary>
    public HashSet<string> ObtainableClues { get; } = [];

    /// <summary>Goals that are completed by a contest, not by clues.</summary>
    public HashSet<string> ContestGoals { get; } = [];

    public Story(string content)
    {
        this.content = content;
        Texts = new(Problems);
        Rules = new(this);
        Voices = new(this, content);
        ReadTexts();
        // All ids first, so that rows can refer to each other in any order.
        foreach (var file in FindFiles("chapters")) LoadTable(file);
        talks = [.. FindFiles("talks").Select(LoadTalk).OfType<Row>()];
        ReportDuplicates();
        foreach (var table in Table.All)
            foreach (var row in rows[table].Except(duplicates)) FillRecord(row);
        ReadCalls();
        ReadCloseUps();
        ReadAllWindows();
        foreach (var chapter in Rows("chapter")) SetClueSummary(chapter);
        Check();
    }

    // Finding what was read

    public IReadOnlyList<Row> Rows(string table) => rows[Table.Get(table)];

    /// <summary>The row with this id, or null.</summary>
    public Row? Find(string table, string? id) => id is null ? null : byId.GetValueOrDefault((table, id));

    /// <summary>All contents of one type, such as all boards, with the YAML from which they were read.</summary>
    public IEnumerable<(Node Node, T Content)> All<T>() => AllNamed<T>().Select(file => (file.Node, file.Content));

    /// <summary>All contents of one type with their names, such as "4001" for a board.</summary>
    public IEnumerable<(string Name, Node Node, T Content)> AllNamed<T>()
    {
        foreach (var file in windowFiles)
            if (file.Content is T content) yield return (file.Name, file.Node, content);
    }

    /// <summary>Returns true if the content has a file of this name, without ".yaml", in a folder.</summary>
    public bool HasFile(string folder, string? name) =>
        name is not null && File.Exists(Path.Combine(content, folder, name + ".yaml"));

    /// <summary>Returns true if there is this track. Content without sounds, as in tests, isn't checked.</summary>
    public bool HasMusic(string name)
    {
        var sounds = Path.Combine(content, "sound");
        return !Directory.Exists(sounds) || File.Exists(Path.Combine(sounds, "Music", name + ".ogg"));
    }

    /// <summary>Returns the clue whose `found` names this text, or "".</summary>
    public string ClueFoundIn(string text) => Rows("clues").FirstOrDefault(clue => clue.Node["found"]?.Scalar == text)?.Id ?? "";

    /// <summary>Returns the text key of a clue's phrase.</summary>
    public string PhraseOf(string clue) => Find("clues", clue)?.Get("message") ?? "";

    /// <summary>Returns the clues that a call gives.</summary>
    public IEnumerable<string> CluesFromCall(string call)
    {
        if (Find("calls", call)?.Node is not { } node) return [];
        var cluesInTable = node.List("itemid").Select(clue => clue.Scalar ?? "");
        // `end: clues 10231` or `end: [log, clues 10231]`.
        var consequences = node.Children.SelectMany(entry => entry.Children.Append(entry)).ToHashSet();
        var cluesInConsequences = clueSources.Where(source => consequences.Contains(source.Node)).Select(source => source.Clue);
        return cluesInTable.Concat(cluesInConsequences);
    }

    /// <summary>Returns the name that a call with this number has in talks/.</summary>
    static string TalkFileOf(string callId) => "videoDialog" + callId;

    // Reading files

    IEnumerable<string> FindFiles(string folder)
    {
        var path = Path.Combine(content, folder);
        if (!Directory.Exists(path)) return [];
        return Directory.EnumerateFiles(path, "*.yaml", SearchOption.AllDirectories).Order(StringComparer.Ordinal);
    }

    Node? OpenFile(string file)
    {
        var node = Node.Read(content, file, Problems);
        if (node is not null) openedFiles.Add(node);
        return node;
    }

    /// <summary>Returns the entries of a file; none if it is empty.</summary>
    IEnumerable<(string Key, Node Value)> ReadEntries(string file) => OpenFile(file)?.Entries ?? [];

    void ReadTexts()
    {
        foreach (var (key, text) in FindFiles("texts").SelectMany(ReadEntries))
            if (key.StartsWith('^')) Texts.Define(key, text);
            else Problems.Error(text, $"the name of a text begins with ^: ^{key}");
    }

    void ReadCloseUps()
    {
        foreach (var (picture, node) in FindFiles("closeups").SelectMany(ReadEntries))
            closeUps[picture] = CloseUps.Read(this, node);
    }

    /// <summary>Reads the calls in talks/, and those in the table that have settings for which it has no columns.</summary>
    void ReadCalls()
    {
        foreach (var call in talks.Except(duplicates))
        {
            var isInTable = call.Node["ID"] is not null;
            if (!isInTable) FillRecord(call);       // otherwise it was filled with the other rows
            windowFiles.Add(new(call.Node, call.TalkFile, new Talks(call).Read()));
        }
        foreach (var call in Rows("calls").Where(call => !call.HasOwnFile))
        {
            var hasSettings = call.Node.Entries.Any(entry => Talks.Settings.Contains(entry.Key));
            if (hasSettings) windowFiles.Add(new(call.Node, TalkFileOf(call.Id), new Talks(call).Read()));
        }
    }

    void ReadAllWindows()
    {
        ReadWindows("boards", (node, name) => new Boards(this).Read(node, name));
        ReadWindows("machines", (node, name) => new Machines(this, name).Read(node));
        ReadWindows("routes", (node, name) => Routes.Read(this, node, name));
        ReadWindows("backstage", (node, _) => new Backstages(this).Read(node));
        ReadWindows("shows", (node, name) => new Shows(this, name).Read(node));
        ReadWindows("terminals", (node, name) => Terminals.Read(this, node, name));
        ReadWindows("lands", (node, _) => Lands.Read(this, node));
        ReadWindows("hunts", (node, _) => new Hunts(this).Read(node));
        ReadWindows("guides", (node, name) => new Guides(this).Read(node, name));
        ReadWindows("circuits", (node, name) => Servers.ReadCircuit(this, node, name));
        ReadWindows("waterpipes", (node, name) => Servers.ReadWaterpipe(this, node, name));
        var sites = new Sites(this);
        ReadPages("drives", (node, page, _) => sites.Drive(node, page));
        ReadPages("meetagain", sites.Reunion);
        ReadPages("grumbly", (node, page, _) => sites.Grumbly(node, page));
        ReadPages("forum", (node, page, _) => sites.Forum(node, page));
        ReadWindows("recordings", (node, name) => Recordings.Read(this, node, name));
    }

    /// <summary>Reads a folder in which each window has a file.</summary>
    void ReadWindows(string folder, Func<Node, string, object> read)
    {
        foreach (var file in FindFiles(folder))
        {
            if (OpenFile(file) is not { } node) continue;
            var name = Path.GetFileNameWithoutExtension(file);
            windowFiles.Add(new(node, name, read(node, name)));
        }
    }

    /// <summary>Reads the pages of a site: each chapter has a file, in which the pages are listed by name.</summary>
    void ReadPages(string folder, Func<Node, string, string, object> read)
    {
        foreach (var file in FindFiles(folder))
        {
            var chapter = Path.GetFileNameWithoutExtension(file);
            foreach (var (name, node) in ReadEntries(file))
            {
                var page = read(node, name, chapter);
                var sameName = windowFiles.Find(other => other.Name == name && other.Content.GetType() == page.GetType());
                if (sameName.Node is { } first) Problems.Error(node, $"{name} is already used at {first.Location}");
                windowFiles.Add(new(node, name, page));
            }
        }
    }

    // Reading rows

    /// <summary>Reads the rows of a table, or the rules of a chapter, without filling their records yet.</summary>
    void LoadTable(string file)
    {
        if (OpenFile(file) is not { } list) return;
        var name = Path.GetFileNameWithoutExtension(file);
        var chapter = Path.GetFileName(Path.GetDirectoryName(file)!);
        if (name == "rules")
        {
            Rules.Read(list, chapter);
            return;
        }
        var table = Array.Find(Table.All, table => table.Name == name);
        var knownNames = Table.All.Select(table => table.Name);
        if (table is null)
            Problems.Error(list, $"there is no table {name}; tables are {string.Join(", ", knownNames)}");
        else if (!list.IsList)
            Problems.Error(list, "a table file is a list of rows, each beginning with \"- ID:\"");
        else
            foreach (var node in list.Items) AddRow(new(this, table, node, chapter));
    }

    Row? LoadTalk(string file)
    {
        if (OpenFile(file) is not { } node) return null;
        var row = new Row(this, Table.Get("calls"), node, "common", Path.GetFileNameWithoutExtension(file));
        // A call without a number isn't in the table: it is only started by its file's name.
        if (node["ID"] is not null) AddRow(row);
        return row;
    }

    void AddRow(Row row)
    {
        rows[row.Table].Add(row);
        if (!uint.TryParse(row.Id, out _))
        {
            Problems.Error(row.Node, "a row needs its number: ID");
            return;
        }
        var id = (row.Table.Name, row.Id);
        if (byId.TryAdd(id, row)) return;
        // The older row keeps its number, because it may be mentioned in many places.
        var other = byId[id];
        var isNewer = LastChange(row) >= LastChange(other);
        byId[id] = isNewer ? other : row;
        duplicates.Add(isNewer ? row : other);
    }

    /// <summary>Returns when the row's file was changed.</summary>
    DateTime LastChange(Row row) => File.GetLastWriteTimeUtc(Path.Combine(content, row.Node.File));

    /// <summary>Fills the record of a row: first the fields that its table describes, then the plain ones.</summary>
    static void FillRecord(Row row)
    {
        SetDefaults(row);
        foreach (var field in row.Table.Fields) field.Fill(row, row.Node[field.Name]);
        foreach (var (name, node) in row.Node.Entries)
            if (!HasReader(row.Table, name)) SetPlainField(row, name, node);
    }

    /// <summary>Fills in what follows from the place of a row: its chapter, and whether a call has a file of its own.</summary>
    static void SetDefaults(Row row)
    {
        var table = row.Table;
        var hasChapterNumber = table.Record.GetField("eventid")?.FieldType == typeof(int);
        if (hasChapterNumber && row.Node["eventid"] is null)
        {
            // The search has a number of its own for this.
            var everyChapter = table.Name == "pages" ? Table.EveryChapter : "0";
            var isInChapter = int.TryParse(row.Chapter, out _);
            row.Set("eventid", isInChapter ? row.Chapter : everyChapter);
        }
        if (table.Name == "register") row.Set("event", row.Chapter);      // its name for `eventid`
        if (row.HasOwnFile) row.Set("type", "1");       // tells the game to read the call from its own file
    }

    /// <summary>Returns true for an entry that a field of the table reads, or that is read with the call.</summary>
    static bool HasReader(Table table, string entry)
    {
        var isReadWithCall = table.Name == "calls" && (entry == "voice" || Talks.Settings.Contains(entry));
        return isReadWithCall || table.Fields.Any(field => field.Name == entry);
    }

    static void SetPlainField(Row row, string name, Node node)
    {
        var isId = name is "ID" or "id";
        var isText = row.Table.Record.GetField(name)?.FieldType == typeof(string);
        if (isId || isText) row.Set(name, Converters.TextOrLiteral(new(row, node, row.TextKey(name))), node);
        else row.Story.ReportError(node, $"{row.Table.Name} have no {name}");       // other numbers need a field that checks them
    }

    /// <summary>Fills in how many clues a chapter has, and which of them are passwords for the cracker.</summary>
    void SetClueSummary(Row chapter)
    {
        var clues = Rows("clues").Where(clue => clue.Chapter == chapter.Id).ToArray();
        if (chapter.Node["number"] is null)
        {
            var count = clues.Count(clue => !IsUncounted(clue));
            chapter.Set("number", count.ToString());
        }
        var passwordClues = clues.Select(clue => clue.Node["passwordID"]?.Scalar).OfType<string>();
        var passwords = passwordClues.Select(clue => Texts[PhraseOf(clue)]?.En).OfType<string>().Distinct().ToArray();
        if (passwords.Length > 0) chapter.Set("passwords1", "#" + string.Join(';', passwords));
    }

    /// <summary>Returns true for clues that aren't evidence: those of the live show, and that for the code window.</summary>
    internal bool IsUncounted(Row clue)
    {
        RowName[] personsOfShow = [RowName.Wishes, RowName.Boss, RowName.Hunt];
        var isOfShow = personsOfShow.SelectMany(Rules.FindIds).Contains(clue.Node["role"]?.Scalar);
        return isOfShow || Rules.FindIds(RowName.Backstage).Contains(clue.Id);
    }

    // For converters and readers

    public void ReportError(Node node, string message) => Problems.Error(node, message);

    /// <summary>Reports an error, and returns "0" in place of the wrong or missing value, so that reading can continue.</summary>
    public string ReportAndReplace(Node node, string message)
    {
        ReportError(node, message);
        return "0";
    }

    /// <summary>Records that the player can get from this place of the content to a row.</summary>
    public void AddLink(Node node, string table, string id) => links.Add(new(node, table, id));

    /// <summary>Records that this place only names a row, which must exist, but can't be reached from here.</summary>
    public void AddMention(Node node, string table, string id) => mentions.Add(new(node, table, id));

    /// <summary>Records that the player can take a clue at this place of the content.</summary>
    public void AddClueSource(Node node, string clue)
    {
        ObtainableClues.Add(clue);
        clueSources.Add((node, clue));
    }

    /// <summary>Records that a phrase is marked in a text, so the text must contain it.</summary>
    public void RequirePhrase(Node node, string text, string phrase) => requiredPhrases.Add(new(node, text, phrase));

    /// <summary>Reports a name that isn't among the constants of the class, by which the game's code knows it.</summary>
    public void CheckName(Node node, string kind, string name, Type names)
    {
        var knownNames = names.GetFields().Select(field => (string)field.GetValue(null)!).ToArray();
        if (!knownNames.Contains(name))
            ReportError(node,
                $"there is no {kind} {name}, only {string.Join(", ", knownNames)}; a new one needs its name in {names.Name}");
    }

    // Readers for the entries of a window's file

    /// <summary>Returns the enum value that an entry names. Without a fallback the entry is required.</summary>
    public T Kind<T>(Node node, string name, T? fallback = null) where T : struct, Enum
    {
        if (node[name] is not { } given)
        {
            if (fallback is null) ReportError(node, $"what is its {name}? {name}: {EnumText.ListNames<T>()}");
            return fallback ?? default;
        }
        if (EnumText.Parse<T>(given.Scalar ?? "") is (var kind, "")) return kind;        // with nothing behind the word
        ReportError(given, $"there is no {name} {given.Scalar}, only {EnumText.ListNames<T>()}");
        return default;
    }

    /// <summary>Returns the key of the text in an entry; "" without one. In place it gets the key "^prefix_name".</summary>
    public string Text(Node node, string name, string prefix) =>
        node[name] is { } text ? Texts.Add(text, $"^{prefix}_{name}") : "";

    /// <summary>Returns the keys of a list of texts, such as "^prefix_name0" for one that is written in place.</summary>
    public string[] TextList(Node node, string name, string prefix) =>
        [.. node.List(name).Select((text, i) => Texts.Add(text, $"^{prefix}_{name}{i}"))];

    /// <summary>Returns the id in an entry, and records that the player can get to that row; "" without one.</summary>
    public string Id(Node node, string name, string table)
    {
        if (node[name] is not { Scalar: { } id } given) return "";
        AddLink(given, table, id);
        return id;
    }

    /// <summary>Returns the ids of the rows in a list, to which the player can get from it.</summary>
    public string[] IdList(Node node, string name, string table)
    {
        foreach (var id in node.List(name)) AddLink(id, table, id.Scalar ?? "");
        return [.. node.List(name).Select(id => id.Scalar ?? "")];
    }

    /// <summary>Returns the chapter of the required `bank`, whose voices speak, or <see cref="Talk.FailureBank"/>.</summary>
    public string VoiceChapter(Node node)
    {
        if (node["bank"] is not { Scalar: { } bank } given)
            return ReportAndReplace(node, "whose voices speak here? It needs its voice `bank`");
        var chapter = Voices.ChapterOf(bank);
        var chapters = Rows("chapter");
        // Content without chapters, as in tests, isn't checked.
        var isKnown = bank == Talk.FailureBank || Find("chapter", chapter) is not null || chapters.Count == 0;
        if (!isKnown)
        {
            var banks = chapters.Select(one => Voices.BankName(one.Id)).Append(Talk.FailureBank);
            ReportError(given, $"there is no voice bank {bank}: {string.Join(", ", banks)}");
        }
        return chapter;
    }

    /// <summary>Returns the coordinates in a required entry.</summary>
    // Without the entry, the error names the place where it is missing.
    public int[] Points(Node node, string name) => Points(node[name] ?? node);

    /// <summary>Returns coordinates in a drawing: x, y, x, y and so on. There are always pairs, even after an error.</summary>
    public int[] Points(Node node)
    {
        const int wrong = -1;
        var numbers = node.Items.Select(item => int.TryParse(item.Scalar, out var number) ? number : wrong).ToArray();
        var hasPairs = numbers.Length >= 2 && numbers.Length % 2 == 0;
        if (!hasPairs || numbers.Contains(wrong))
            ReportError(node, "places are whole numbers: [x, y], or [x, y, x, y] for a way");
        var pairCount = numbers.Length / 2;
        return numbers[..(2 * pairCount)];
    }

    // Output

    public void Write(string data)
    {
        Directory.CreateDirectory(Path.Combine(data, "DataConfig"));
        foreach (var table in Table.All)
            WriteTable(data, table.DataName, table.Array, rows[table].Select(row => row.Record));
        var chaptersByProgress = Rows("chapter")
            .Select((chapter, i) => new DATA0 { ID = (uint)i + 1, eventid = int.Parse(chapter.Id) });
        WriteTable(data, "data0", typeof(DATA0_ARRAY), chaptersByProgress);
        File.WriteAllText(Path.Combine(data, "texts.txt"), Texts.ToTable());
        CloseUp.Write(data, closeUps);
        Rules.Book.Write(data);
        WriteWindows(data);
    }

    /// <summary>Replaces the files of an earlier build.</summary>
    void WriteWindows(string data)
    {
        foreach (var kind in WindowFile.Kinds)
            foreach (var old in Directory.CreateDirectory(Path.Combine(data, WindowFile.FolderOf(kind))).EnumerateFiles())
                old.Delete();
        foreach (var (_, name, content) in windowFiles)
            WindowFile.Write(data, name, content);
    }

    static void WriteTable(string data, string name, Type array, IEnumerable<object> records)
    {
        var table = Activator.CreateInstance(array)!;
        var items = (IList)array.GetProperty("items")!.GetValue(table)!;
        foreach (var record in records)
            items.Add(record);
        using var stream = File.Create(TableFile.Path(data, name));
        Serializer.NonGeneric.Serialize(stream, table);
    }
}
