using System.Collections;
using Data;
using ProtoBuf;

namespace ContentBuilder;

/// <summary>Everything that writers wrote, read into records, checked, and written as the game's data.</summary>
public sealed partial class Story
{
    readonly Dictionary<Table, List<Row>> rows = Table.All.ToDictionary(table => table, _ => new List<Row>());
    readonly Dictionary<(string Table, string Id), Row> byId = [];
    readonly List<(Node Node, string Table, string Id)> references = [], mentions = [];
    readonly List<(Node Node, string Clue)> gifts = [];
    readonly List<(Node Node, string Text, string Phrase)> phrases = [];
    readonly List<(Node Node, string Name, object Content)> windows = [];
    readonly Dictionary<string, CloseUp[]> closeUps = [];
    readonly string content;
    readonly List<Node> files = [];
    readonly List<Row> taken = [];     // rows whose number another one has
    readonly List<Row> calls;          // those with a window of their own

    public Problems Problems { get; } = new();
    public Texts Texts { get; }
    public Rules Rules { get; }
    public Voices Voices { get; }

    /// <summary>Clues that something in the story gives.</summary>
    public HashSet<string> Found { get; } = [];

    /// <summary>Goals that a contest completes, not clues.</summary>
    public HashSet<string> Won { get; } = [];

    public IReadOnlyList<Row> Rows(string table) => rows[Table.Named(table)];

    /// <summary>What belongs to single windows: all boards, say.</summary>
    public IEnumerable<(Node Node, T Content)> Of<T>() => windows.Where(window => window.Content is T).Select(window => (window.Node, (T)window.Content));
    public IEnumerable<(string Name, T Content)> Named<T>() => windows.Where(window => window.Content is T).Select(window => (window.Name, (T)window.Content));
    public bool HasFile(string folder, string? name) => name is not null && File.Exists(Path.Combine(content, folder, name + ".yaml"));
    public bool HasMusic(string name) => !Directory.Exists(Path.Combine(content, "sound")) || File.Exists(Path.Combine(content, "sound/Music", name + ".ogg"));
    public Row? Find(string table, string? id) => id is null ? null : byId.GetValueOrDefault((table, id));

    public Story(string content)
    {
        this.content = content;
        (Texts, Rules, Voices) = (new(Problems), new(this), new(this, content));
        foreach (var file in Files(content, "texts"))
            foreach (var (key, text) in Open(file)?.Entries ?? [])
                if (key.StartsWith('^')) Texts.Define(key, text);
                else Problems.Error(text, $"the name of a text begins with ^: ^{key}");

        // All ids first, so that rows can look at each other whatever their order.
        foreach (var file in Files(content, "chapters"))
            FindRows(file);
        calls = Files(content, "talks").Select(file => FindTalk(file)).OfType<Row>().ToList();
        ReportTaken();
        foreach (var table in Table.All)
            foreach (var row in rows[table].Except(taken))
                Read(row);
        foreach (var row in calls.Except(taken))
        {
            if (row.Node["ID"] is null)
                Read(row);
            windows.Add((row.Node, row.Name, Talks.Read(row)));
        }
        foreach (var row in Rows("calls").Where(row => row.Name == "" && row.Node.Entries.Any(entry => Talks.Settings.Contains(entry.Key))))
            windows.Add((row.Node, "videoDialog" + row.Id, Talks.Read(row)));
        foreach (var file in Files(content, "closeups"))
            foreach (var (picture, node) in Open(file)?.Entries ?? [])
                closeUps[picture] = CloseUps.Read(this, node);
        ReadWindows("boards", (node, name) => new Boards(this).Read(node, name));
        ReadWindows("machines", (node, name) => Machines.Read(this, node, name));
        ReadWindows("routes", (node, name) => Routes.Read(this, node, name));
        ReadWindows("backstage", (node, _) => new Backstages(this).Read(node));
        ReadWindows("shows", (node, name) => new Shows(this, name).Read(node));
        ReadWindows("terminals", (node, name) => Terminals.Read(this, node, name));
        ReadWindows("lands", (node, _) => Lands.Read(this, node));
        ReadWindows("hunts", (node, _) => new Hunts(this).Read(node));
        ReadWindows("guides", (node, name) => new Guides(this).Read(node, name));
        ReadWindows("circuits", (node, name) => Servers.Circuit(this, node, name));
        ReadWindows("waterpipes", (node, name) => Servers.Waterpipe(this, node, name));
        var sites = new Sites(this);
        ReadPages("drives", (node, page, _) => sites.Drive(node, page));
        ReadPages("meetagain", sites.Reunion);
        ReadPages("grumbly", (node, page, _) => sites.Grumbly(node, page));
        ReadPages("forum", (node, page, _) => sites.Forum(node, page));
        ReadWindows("recordings", (node, name) => Recordings.Read(this, node, name));
        SumUpClues();
        Check();
    }

    Node? Open(string file)
    {
        var node = Node.Read(content, file, Problems);
        if (node is not null) files.Add(node);
        return node;
    }

    /// <summary>Content of which every window has a file.</summary>
    void ReadWindows(string folder, Func<Node, string, object> read)
    {
        foreach (var file in Files(content, folder))
            if (Open(file) is { } node && Path.GetFileNameWithoutExtension(file) is var name)
                windows.Add((node, name, read(node, name)));
    }

    /// <summary>Pages of a site: a file for each chapter, in which every page stands under its name.</summary>
    void ReadPages(string folder, Func<Node, string, string, object> read)
    {
        foreach (var file in Files(content, folder))
            foreach (var (page, node) in Open(file)?.Entries ?? [])
            {
                var found = read(node, page, Path.GetFileNameWithoutExtension(file));
                if (windows.Find(other => other.Name == page && other.Content.GetType() == found.GetType()).Node is { } first)
                    Problems.Error(node, $"{page} is already used at {first.Place}");
                windows.Add((node, page, found));
            }
    }

    /// <summary>The clue that names this text as the place where it is found.</summary>
    public string ClueIn(string text) => Rows("clues").FirstOrDefault(clue => clue.Node["found"]?.Word == text)?.Id ?? "";

    static IEnumerable<string> Files(string content, string folder) => Directory.Exists(Path.Combine(content, folder))
        ? Directory.EnumerateFiles(Path.Combine(content, folder), "*.yaml", SearchOption.AllDirectories).Order(StringComparer.Ordinal) : [];

    void FindRows(string file)
    {
        if (Open(file) is not { } list)
            return;
        var (name, chapter) = (Path.GetFileNameWithoutExtension(file), Path.GetFileName(Path.GetDirectoryName(file)!));
        if (name == "rules")
        {
            Rules.Read(list, chapter);
            return;
        }
        var table = Table.All.FirstOrDefault(table => table.File == name);
        if (table is null)
            Problems.Error(list, $"there is no table {name}; tables are {string.Join(", ", Table.All.Select(table => table.File))}");
        else if (!list.IsList)
            Problems.Error(list, "a table file is a list of rows, each beginning with \"- ID:\"");
        else
            foreach (var node in list.Items)
                AddRow(new(this, table, node, chapter));
    }

    void AddRow(Row row)
    {
        rows[row.Table].Add(row);
        if (!uint.TryParse(row.Id, out _))
            Problems.Error(row.Node, "a row needs its number: ID");
        else if (!byId.TryAdd((row.Table.File, row.Id), row))
        {
            var other = byId[(row.Table.File, row.Id)];
            var isNew = Changed(row) >= Changed(other);
            taken.Add(isNew ? row : other);
            if (!isNew)
                byId[(row.Table.File, row.Id)] = row;
        }
    }

    /// <summary>Of two rows with the same number the new one stands in the file that was changed last.</summary>
    DateTime Changed(Row row) => File.GetLastWriteTimeUtc(Path.Combine(content, row.Node.File));

    Row? FindTalk(string file)
    {
        if (Open(file) is not { } node)
            return null;
        var row = new Row(this, Table.Named("calls"), node, "common", Path.GetFileNameWithoutExtension(file));
        if (node["ID"] is not null)
            AddRow(row);
        return row;
    }

    /// <summary>Fills the record: the fields that the table describes, then the plain ones.</summary>
    static void Read(Row row)
    {
        var table = row.Table;
        if (table.Record.GetField("eventid") is { } chapter && chapter.FieldType == typeof(int) && row.Node["eventid"] is null)
            row.Set("eventid", int.TryParse(row.Chapter, out _) ? row.Chapter : table.File == "pages" ? Table.EveryChapter : "0");
        if (table.Record == typeof(DATA44))
            row.Set("event", row.Chapter);
        if (row.Name != "")
            row.Set("type", "1");
        foreach (var field in table.Fields)
            field.Read(row, row.Node[field.Name]);
        foreach (var (name, node) in row.Node.Entries)
            if (table.Fields.Any(field => field.Name == name) || table.File == "calls" && (name == "voice" || Talks.Settings.Contains(name)))
                continue;
            else if (table.Record.GetField(name)?.FieldType == typeof(string) || name is "ID" or "id")      // other numbers need a reader that knows them
                row.Set(name, Forms.Shown(row, node, row.Key(name)), node);
            else
                row.Story.Problems.Error(node, $"{table.File} have no {name}");
    }

    /// <summary>A chapter's row says how many clues there are, and which of them are passwords for the cracker.</summary>
    void SumUpClues()
    {
        foreach (var chapter in Rows("chapter"))
        {
            var clues = Rows("clues").Where(clue => clue.Chapter == chapter.Id).ToArray();
            if (chapter.Node["number"] is null) chapter.Set("number", clues.Count(clue => !IsExtra(clue)).ToString());
            var passwords = clues.Select(clue => Texts[Message(clue.Node["passwordID"]?.Word ?? "")]?.En).OfType<string>().Distinct().ToArray();
            if (passwords is not []) chapter.Set("passwords1", "#" + string.Join(';', passwords));
        }
    }

    /// <summary>Clues of the live stream and the one that opens the code window don't count as found evidence.</summary>
    internal bool IsExtra(Row clue) => Rules.Named(RowName.Backstage).Contains(clue.Id) || new[] { RowName.Wishes, RowName.Boss, RowName.Hunt }.SelectMany(Rules.Named).Contains(clue.Node["role"]?.Word);

    // What forms tell while they read.

    public string Fail(Node node, string message)
    {
        Problems.Error(node, message);
        return "0";
    }

    /// <summary>Here the player gets a clue.</summary>
    public void Give(Node node, string clue)
    {
        Found.Add(clue);
        gifts.Add((node, clue));
    }

    /// <summary>The clues that a call brings.</summary>
    public IEnumerable<string> GivenBy(string call)
    {
        if (Find("calls", call)?.Node is not { } node) return [];
        var parts = node.Parts.SelectMany(part => part.Parts.Append(part)).ToHashSet();
        return node.List("itemid").Select(clue => clue.Word ?? "").Concat(gifts.Where(gift => parts.Contains(gift.Node)).Select(gift => gift.Clue));
    }

    /// <summary>The game has this name for something, one of those that the class holds.</summary>
    public void Expect(Node node, string kind, string name, Type names)
    {
        var all = names.GetFields().Select(field => (string)field.GetValue(null)!).ToArray();
        if (!all.Contains(name)) Fail(node, $"there is no {kind} {name}, only {string.Join(", ", all)}; a new one needs its name in {names.Name}");
    }

    /// <summary>From here one comes to that row.</summary>
    public void Refer(Node node, string table, string id) => references.Add((node, table, id));

    /// <summary>That row is only named here: something waits for it, or takes it back.</summary>
    public void Mention(Node node, string table, string id) => mentions.Add((node, table, id));

    // What files of windows are made of; "" is what a writer has left out.

    /// <summary>The word for a kind of thing; what it is when it is left out, if it may be.</summary>
    public T Kind<T>(Node node, string name, T? otherwise = null) where T : struct, Enum
    {
        if (node[name] is not { } given)
        {
            if (otherwise is null) Fail(node, $"what is its {name}? {name}: {Words.All<T>()}");
            return otherwise ?? default;
        }
        if (Words.Read<T>(given.Word ?? "") is (var kind, "")) return kind;
        Fail(given, $"there is no {name} {given.Word}, only {Words.All<T>()}");
        return default;
    }

    /// <summary>A text, whose key ends with the name of its entry.</summary>
    public string Text(Node node, string name, string key) => node[name] is { } text ? Texts.Add(text, $"^{key}_{name}") : "";

    /// <summary>The row of another table.</summary>
    public string Id(Node node, string name, string table)
    {
        if (node[name] is not { Word: { } id } given) return "";
        Refer(given, table, id);
        return id;
    }

    /// <summary>The chapter whose voices speak, or "failed".</summary>
    public string Bank(Node node)
    {
        if (node["bank"] is not { Word: { } bank } given) return Fail(node, "whose voices speak here? It needs its voice `bank`");
        var chapter = Voices.ChapterOf(bank);
        if (bank != "failed" && Rows("chapter") is [_, ..] chapters && Find("chapter", chapter) is null)
            Fail(given, $"there is no voice bank {bank}: {string.Join(", ", chapters.Select(one => Voices.Bank(one.Id)))}, failed");
        return chapter;
    }

    /// <summary>One or several places in a drawing.</summary>
    public int[] Places(Node node)
    {
        var numbers = node.Items.Select(item => int.TryParse(item.Word, out var number) ? number : -1).ToArray();
        if (numbers.Length < 2 || numbers.Length % 2 != 0 || numbers.Contains(-1)) Fail(node, "places are whole numbers: [x, y], or [x, y, x, y] for a way");
        return numbers;
    }

    /// <summary>The phrase is marked in the text, so it has to stand in it.</summary>
    public void Mark(Node node, string text, string phrase) => phrases.Add((node, text, phrase));

    /// <summary>The text key of a clue's phrase.</summary>
    public string Message(string clue) => Find("clues", clue)?.Get("message") ?? "";

    // Output.

    public void Write(string data)
    {
        Directory.CreateDirectory(Path.Combine(data, "DataConfig"));
        foreach (var table in Table.All)
            WriteTable(data, table.Data, table.Array, rows[table].Select(row => row.Record));
        WriteTable(data, "data0", typeof(DATA0_ARRAY), Rows("chapter").Select((chapter, i) =>
            new DATA0 { ID = (uint)i + 1, eventid = int.Parse(chapter.Id) }));
        File.WriteAllText(Path.Combine(data, "texts.txt"), Texts.File());
        CloseUp.Write(data, closeUps);
        Rules.Book.Write(data);
        WriteWindows(data);
    }

    /// <summary>Nothing of an earlier build is left.</summary>
    void WriteWindows(string data)
    {
        foreach (var kind in WindowFile.Kinds)
            foreach (var old in Directory.CreateDirectory(Path.Combine(data, WindowFile.FolderOf(kind))).EnumerateFiles())
                old.Delete();
        foreach (var (_, name, content) in windows)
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
