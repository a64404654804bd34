using System.Collections;
using Data;
using ProtoBuf;

namespace ContentBuilder;

/// <summary>Reads all content into records, checks it, and writes it as the game's data.</summary>
public sealed partial class Story
{
    readonly Dictionary<Table, List<Row>> rows = Table.All.ToDictionary(table => table, _ => new List<Row>());
    readonly Dictionary<(string Table, string Id), Row> byId = [];
    readonly List<(Node Node, string Table, string Id)> links = [];         // places from which the player can get to a row
    readonly List<(Node Node, string Table, string Id)> mentions = [];      // places that only name a row, which must exist
    readonly List<(Node Node, string Clue)> clueSources = [];               // places where the player can take a clue
    readonly List<(Node Node, string Text, string Phrase)> requiredPhrases = [];
    // Contents that become a file each: boards, calls, pages and so on.
    readonly List<(Node Node, string Name, object Content)> windowFiles = [];
    readonly Dictionary<string, CloseUp[]> closeUps = [];
    readonly string content;
    readonly List<Node> openedFiles = [];
    readonly List<Row> duplicates = [];     // rows whose id is used twice
    readonly List<Row> talks;          // calls with a file of their own

    public Problems Problems { get; } = new();
    public Texts Texts { get; }
    public Rules Rules { get; }
    public Voices Voices { get; }

    /// <summary>Clues that the player can find somewhere.</summary>
    public HashSet<string> ObtainableClues { get; } = [];

    /// <summary>Goals that are completed by a contest, not by clues.</summary>
    public HashSet<string> ContestGoals { get; } = [];

    public IReadOnlyList<Row> Rows(string table) => rows[Table.Get(table)];

    /// <summary>All contents of one type, such as all boards, with the YAML from which they were read.</summary>
    public IEnumerable<(Node Node, T Content)> All<T>() =>
        windowFiles.Where(file => file.Content is T).Select(file => (file.Node, (T)file.Content));

    /// <summary>All contents of one type with their names, such as "4001" for a board.</summary>
    public IEnumerable<(string Name, Node Node, T Content)> AllNamed<T>() =>
        windowFiles.Where(file => file.Content is T).Select(file => (file.Name, file.Node, (T)file.Content));

    /// <summary>True if the content has a file of this name, without ".yaml", in a folder.</summary>
    public bool HasFile(string folder, string? name) =>
        name is not null && File.Exists(Path.Combine(content, folder, name + ".yaml"));

    /// <summary>True if there is this track. Content without sounds, as in tests, isn't checked.</summary>
    public bool HasMusic(string name) =>
        !Directory.Exists(Path.Combine(content, "sound")) || File.Exists(Path.Combine(content, "sound/Music", name + ".ogg"));

    /// <summary>The row with this id, or null.</summary>
    public Row? Find(string table, string? id) => id is null ? null : byId.GetValueOrDefault((table, id));

    public Story(string content)
    {
        this.content = content;
        Texts = new(Problems);
        Rules = new(this);
        Voices = new(this, content);
        ReadTexts();
        // All ids first, so that rows can refer to each other in any order.
        foreach (var file in Files(content, "chapters"))
            LoadRows(file);
        talks = Files(content, "talks").Select(file => LoadTalk(file)).OfType<Row>().ToList();
        ReportDuplicates();
        foreach (var table in Table.All)
            foreach (var row in rows[table].Except(duplicates))
                FillRecord(row);
        ReadCalls();
        foreach (var file in Files(content, "closeups"))
            foreach (var (picture, node) in OpenFile(file)?.Entries ?? [])
                closeUps[picture] = CloseUps.Read(this, node);
        ReadAllWindows();
        FillClueSummary();
        Check();
    }

    void ReadTexts()
    {
        foreach (var file in Files(content, "texts"))
            foreach (var (key, text) in OpenFile(file)?.Entries ?? [])
                if (key.StartsWith('^')) Texts.Define(key, text);
                else Problems.Error(text, $"the name of a text begins with ^: ^{key}");
    }

    /// <summary>Reads the calls in talks/, and those in the table that have settings for which it has no columns.</summary>
    void ReadCalls()
    {
        foreach (var row in talks.Except(duplicates))
        {
            if (row.Node["ID"] is null)     // otherwise it is in the table of calls, too, and was filled with the other rows
                FillRecord(row);
            windowFiles.Add((row.Node, row.TalkFile, Talks.Read(row)));
        }
        var rowsWithSettings = Rows("calls").Where(row => row.TalkFile == "" && row.Node.Entries.Any(entry => Talks.Settings.Contains(entry.Key)));
        foreach (var row in rowsWithSettings)
            // The name that a call with this number has in talks/.
            windowFiles.Add((row.Node, "videoDialog" + row.Id, Talks.Read(row)));
    }

    void ReadAllWindows()
    {
        ReadWindows("boards", (node, name) => new Boards(this).Read(node, name));
        ReadWindows("machines", (node, name) => Machines.Read(this, node, name));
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

    Node? OpenFile(string file)
    {
        var node = Node.Read(content, file, Problems);
        if (node is not null) openedFiles.Add(node);
        return node;
    }

    /// <summary>Reads a folder in which each window has a file.</summary>
    void ReadWindows(string folder, Func<Node, string, object> read)
    {
        foreach (var file in Files(content, folder))
        {
            if (OpenFile(file) is not { } node) continue;
            var name = Path.GetFileNameWithoutExtension(file);
            windowFiles.Add((node, name, read(node, name)));
        }
    }

    /// <summary>Reads the pages of a site: each chapter has a file, in which the pages are listed by name.</summary>
    void ReadPages(string folder, Func<Node, string, string, object> read)
    {
        foreach (var file in Files(content, folder))
            foreach (var (page, node) in OpenFile(file)?.Entries ?? [])
            {
                var pageContent = read(node, page, Path.GetFileNameWithoutExtension(file));
                var sameName = windowFiles.Find(other => other.Name == page && other.Content.GetType() == pageContent.GetType());
                if (sameName.Node is { } first)
                    Problems.Error(node, $"{page} is already used at {first.Location}");
                windowFiles.Add((node, page, pageContent));
            }
    }

    /// <summary>The clue whose `found` names this text, or "".</summary>
    public string ClueFoundIn(string text) => Rows("clues").FirstOrDefault(clue => clue.Node["found"]?.Scalar == text)?.Id ?? "";

    static IEnumerable<string> Files(string content, string folder) => Directory.Exists(Path.Combine(content, folder))
        ? Directory.EnumerateFiles(Path.Combine(content, folder), "*.yaml", SearchOption.AllDirectories).Order(StringComparer.Ordinal) : [];

    void LoadRows(string file)
    {
        if (OpenFile(file) is not { } list)
            return;
        var (name, chapter) = (Path.GetFileNameWithoutExtension(file), Path.GetFileName(Path.GetDirectoryName(file)!));
        if (name == "rules")
        {
            Rules.Read(list, chapter);
            return;
        }
        var table = Table.All.FirstOrDefault(table => table.Name == name);
        if (table is null)
            Problems.Error(list, $"there is no table {name}; tables are {string.Join(", ", Table.All.Select(table => table.Name))}");
        else if (!list.IsList)
            Problems.Error(list, "a table file is a list of rows, each beginning with \"- ID:\"");
        else
            foreach (var node in list.Items)
                AddRow(new(this, table, node, chapter));
    }

    /// <summary>Adds a row to its table. Reports a missing number. Of two rows with the same one, remembers the newer as a duplicate: the older may be mentioned in many places.</summary>
    void AddRow(Row row)
    {
        rows[row.Table].Add(row);
        if (!uint.TryParse(row.Id, out _))
            Problems.Error(row.Node, "a row needs its number: ID");
        else if (!byId.TryAdd((row.Table.Name, row.Id), row))
        {
            var other = byId[(row.Table.Name, row.Id)];
            var isNew = LastChange(row) >= LastChange(other);
            duplicates.Add(isNew ? row : other);
            if (!isNew)
                byId[(row.Table.Name, row.Id)] = row;
        }
    }

    /// <summary>When the row's file was changed.</summary>
    DateTime LastChange(Row row) => File.GetLastWriteTimeUtc(Path.Combine(content, row.Node.File));

    Row? LoadTalk(string file)
    {
        if (OpenFile(file) is not { } node)
            return null;
        var row = new Row(this, Table.Get("calls"), node, "common", Path.GetFileNameWithoutExtension(file));
        if (node["ID"] is not null)     // a call without a number isn't in the table: it is only started by its file's name
            AddRow(row);
        return row;
    }

    /// <summary>Fills the record of a row: first the fields that its table describes, then the plain ones.</summary>
    static void FillRecord(Row row)
    {
        SetDefaults(row);
        var table = row.Table;
        foreach (var field in table.Fields)
            field.Fill(row, row.Node[field.Name]);
        foreach (var (name, node) in row.Node.Entries)
        {
            var hasOwnReader = table.Fields.Any(field => field.Name == name);
            var isReadWithCall = table.Name == "calls" && (name == "voice" || Talks.Settings.Contains(name));
            if (hasOwnReader || isReadWithCall) continue;
            // Other numbers need a field that checks them.
            if (table.Record.GetField(name)?.FieldType == typeof(string) || name is "ID" or "id")
                row.Set(name, Converters.TextOrLiteral(row, node, row.TextKey(name)), node);
            else
                row.Story.Problems.Error(node, $"{table.Name} have no {name}");
        }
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
            row.Set("eventid", int.TryParse(row.Chapter, out _) ? row.Chapter : everyChapter);
        }
        if (table.Name == "register")
            row.Set("event", row.Chapter);      // its name for `eventid`
        if (row.TalkFile != "")
            row.Set("type", "1");       // tells the game to read the call from its own file
    }

    /// <summary>Fills in how many clues a chapter has, and which of them are passwords for the cracker.</summary>
    void FillClueSummary()
    {
        foreach (var chapter in Rows("chapter"))
        {
            var clues = Rows("clues").Where(clue => clue.Chapter == chapter.Id).ToArray();
            if (chapter.Node["number"] is null) chapter.Set("number", clues.Count(clue => !IsUncounted(clue)).ToString());
            var passwordClues = clues.Select(clue => clue.Node["passwordID"]?.Scalar).OfType<string>();
            var passwords = passwordClues.Select(clue => Texts[PhraseOf(clue)]?.En).OfType<string>().Distinct().ToArray();
            if (passwords is not []) chapter.Set("passwords1", "#" + string.Join(';', passwords));
        }
    }

    /// <summary>True for clues that don't count as evidence: those of the live show, and the one that opens the code window.</summary>
    internal bool IsUncounted(Row clue)
    {
        var showPersons = new[] { RowName.Wishes, RowName.Boss, RowName.Hunt }.SelectMany(Rules.FindIds);
        return Rules.FindIds(RowName.Backstage).Contains(clue.Id) || showPersons.Contains(clue.Node["role"]?.Scalar);
    }

    // For converters and readers

    public void ReportError(Node node, string message) => Problems.Error(node, message);

    /// <summary>Reports an error, and returns "0" in place of the wrong or missing value, so that reading can continue.</summary>
    public string ReportAndReplace(Node node, string message)
    {
        ReportError(node, message);
        return "0";
    }

    /// <summary>Records that the player can take a clue at this place of the content.</summary>
    public void AddClueSource(Node node, string clue)
    {
        ObtainableClues.Add(clue);
        clueSources.Add((node, clue));
    }

    /// <summary>The clues that a call gives.</summary>
    public IEnumerable<string> CluesFromCall(string call)
    {
        if (Find("calls", call)?.Node is not { } node) return [];
        // `end: clues 10231` or `end: [log, clues 10231]`.
        var consequences = node.Children.SelectMany(entry => entry.Children.Append(entry)).ToHashSet();
        var cluesOfConsequences = clueSources.Where(source => consequences.Contains(source.Node)).Select(source => source.Clue);
        return node.List("itemid").Select(clue => clue.Scalar ?? "").Concat(cluesOfConsequences);
    }

    /// <summary>Reports a name that isn't among the constants of the class, by which the game's code knows it.</summary>
    public void CheckName(Node node, string kind, string name, Type names)
    {
        var all = names.GetFields().Select(field => (string)field.GetValue(null)!).ToArray();
        if (!all.Contains(name))
            ReportError(node, $"there is no {kind} {name}, only {string.Join(", ", all)}; a new one needs its name in {names.Name}");
    }

    /// <summary>Records that the player can get from this place of the content to a row.</summary>
    public void AddLink(Node node, string table, string id) => links.Add((node, table, id));

    /// <summary>Records that this place of the content only names a row, for example as a condition: the row must exist, but the player can't get to it from this place.</summary>
    public void AddMention(Node node, string table, string id) => mentions.Add((node, table, id));

    // Readers for the entries of a window's file

    /// <summary>The enum value that an entry names, or the fallback if it is left out. Without a fallback the entry is required.</summary>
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

    /// <summary>The key of the text in the entry <paramref name="name"/>; "" if the entry is left out. A text that is written in place gets the key "^prefix_name".</summary>
    public string Text(Node node, string name, string prefix) =>
        node[name] is { } text ? Texts.Add(text, $"^{prefix}_{name}") : "";

    /// <summary>The id of the row that an entry names, to which the player can get from this entry; "" if the entry is left out.</summary>
    public string Id(Node node, string name, string table)
    {
        if (node[name] is not { Scalar: { } id } given) return "";
        AddLink(given, table, id);
        return id;
    }

    /// <summary>The chapter whose voices speak, or <see cref="Talk.FailureBank"/>. The entry `bank` is required.</summary>
    public string VoiceChapter(Node node)
    {
        if (node["bank"] is not { Scalar: { } bank } given)
            return ReportAndReplace(node, "whose voices speak here? It needs its voice `bank`");
        var chapter = Voices.ChapterOf(bank);
        var chapters = Rows("chapter");
        // Content without chapters, as in tests, isn't checked.
        var isKnown = bank == Talk.FailureBank || Find("chapter", chapter) is not null || chapters.Count == 0;
        if (!isKnown)
            ReportError(given, $"there is no voice bank {bank}: {string.Join(", ", chapters.Select(one => Voices.BankName(one.Id)))}, {Talk.FailureBank}");
        return chapter;
    }

    /// <summary>The coordinates in a required entry.</summary>
    // Without the entry, the error names the place where it is missing.
    public int[] Points(Node node, string name) => Points(node[name] ?? node);

    /// <summary>Coordinates in a drawing: x, y, x, y and so on. There are always pairs: after an error, a single number at the end is left out.</summary>
    public int[] Points(Node node)
    {
        var numbers = node.Items.Select(item => int.TryParse(item.Scalar, out var number) ? number : -1).ToArray();
        if (numbers.Length < 2 || numbers.Length % 2 != 0 || numbers.Contains(-1))
            ReportError(node, "places are whole numbers: [x, y], or [x, y, x, y] for a way");
        var pairs = numbers.Length / 2;
        return numbers[..(2 * pairs)];
    }

    /// <summary>Records that a phrase is marked in a text, so the text must contain it.</summary>
    public void RequirePhrase(Node node, string text, string phrase) => requiredPhrases.Add((node, text, phrase));

    /// <summary>The text key of a clue's phrase.</summary>
    public string PhraseOf(string clue) => Find("clues", clue)?.Get("message") ?? "";

    // Output

    public void Write(string data)
    {
        Directory.CreateDirectory(Path.Combine(data, "DataConfig"));
        foreach (var table in Table.All)
            WriteTable(data, table.DataName, table.Array, rows[table].Select(row => row.Record));
        var chaptersByProgress = Rows("chapter").Select((chapter, i) => new DATA0 { ID = (uint)i + 1, eventid = int.Parse(chapter.Id) });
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
