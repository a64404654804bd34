using System.Collections;
using Data;
using ProtoBuf;

namespace ContentBuilder;

/// <summary>Everything that writers wrote, read into records, checked, and written as the game's data.</summary>
public sealed class Story
{
    readonly Dictionary<Table, List<Row>> rows = Table.All.ToDictionary(table => table, _ => new List<Row>());
    readonly Dictionary<(string Table, string Id), Row> byId = [];
    readonly List<(Node Node, string Table, string Id)> references = [];
    readonly List<(Node Node, string Text, string Phrase)> phrases = [];
    readonly List<(Node Node, string Name, object Content)> windows = [];
    readonly Dictionary<string, CloseUp[]> closeUps = [];
    readonly string content;
    readonly List<Row> taken = [];     // rows whose number another one has
    readonly List<Row> calls;          // those with a window of their own

    public Problems Problems { get; } = new();
    public Texts Texts { get; }
    public Rules Rules { get; }
    public Voices Voices { get; }
    public GameCode Code { get; }

    /// <summary>Clues that something in the story gives.</summary>
    public HashSet<string> Found { get; } = [];

    /// <summary>Goals that a contest completes, not clues.</summary>
    public HashSet<string> Won { get; } = [];

    public IReadOnlyList<Row> Rows(string table) => rows[Table.Named(table)];

    /// <summary>What belongs to single windows: all boards, say.</summary>
    public IEnumerable<(Node Node, T Content)> Of<T>() => windows.Where(window => window.Content is T).Select(window => (window.Node, (T)window.Content));
    public IEnumerable<(string Name, T Content)> Named<T>() => windows.Where(window => window.Content is T).Select(window => (window.Name, (T)window.Content));
    public bool HasFile(string folder, string? name) => name is not null && File.Exists(Path.Combine(content, folder, name + ".yaml"));
    public Row? Find(string table, string? id) => id is null ? null : byId.GetValueOrDefault((table, id));

    public Story(string content)
    {
        this.content = content;
        (Texts, Rules, Voices, Code) = (new(Problems), new(this), new(this, content), new(content));
        foreach (var file in Files(content, "texts"))
            foreach (var (key, text) in Node.Read(content, file, Problems)?.Entries ?? [])
                if (key.StartsWith('^')) Texts.Define(key, text);
                else Problems.Error(text, $"the name of a text begins with ^: ^{key}");

        // All ids first, so that rows can look at each other whatever their order.
        foreach (var file in Files(content, "chapters"))
            FindRows(content, file);
        calls = Files(content, "talks").Select(file => FindTalk(content, file)).OfType<Row>().ToList();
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
            foreach (var (picture, node) in Node.Read(content, file, Problems)?.Entries ?? [])
                closeUps[picture] = CloseUps.Read(this, node);
        ReadWindows("boards", (node, name) => new Boards(this).Read(node, name));
        ReadWindows("machines", (node, name) => Machines.Read(this, node, name));
        ReadWindows("routes", (node, name) => Routes.Read(this, node, name));
        ReadWindows("backstage", (node, _) => new Backstages(this).Read(node));
        ReadWindows("shows", (node, name) => new Shows(this, name).Read(node));
        ReadWindows("terminals", (node, name) => Terminals.Read(this, node, name));
        ReadWindows("lands", (node, _) => Lands.Read(this, node));
        ReadWindows("hunts", (node, _) => new Hunts(this).Read(node));
        ReadWindows("circuits", (node, name) => Servers.Circuit(this, node, name));
        ReadWindows("waterpipes", (node, name) => Servers.Waterpipe(this, node, name));
        var sites = new Sites(this);
        ReadPages("drives", (node, page, _) => sites.Drive(node, page));
        ReadPages("meetagain", sites.Reunion);
        ReadPages("grumbly", (node, page, _) => sites.Grumbly(node, page));
        ReadPages("forum", (node, page, _) => sites.Forum(node, page));
        ReadWindows("recordings", (node, name) => Recordings.Read(this, node, name));
        CountClues();
        Check();
    }

    /// <summary>Content of which every window has a file.</summary>
    void ReadWindows(string folder, Func<Node, string, object> read)
    {
        foreach (var file in Files(content, folder))
            if (Node.Read(content, file, Problems) is { } node && Path.GetFileNameWithoutExtension(file) is var name)
                windows.Add((node, name, read(node, name)));
    }

    /// <summary>Pages of a site: a file for each chapter, in which every page stands under its name.</summary>
    void ReadPages(string folder, Func<Node, string, string, object> read)
    {
        foreach (var file in Files(content, folder))
            foreach (var (page, node) in Node.Read(content, file, Problems)?.Entries ?? [])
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

    void FindRows(string content, string file)
    {
        if (Node.Read(content, file, Problems) is not { } list)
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
            taken.Add(row);
    }

    Row? FindTalk(string content, string file)
    {
        if (Node.Read(content, file, Problems) is not { } node)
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
            row.Set("eventid", int.TryParse(row.Chapter, out _) ? row.Chapter : table.File == "pages" ? "111111" : "0");
        if (table.Record == typeof(DATA44))
            row.Set("event", row.Chapter);
        if (row.Name != "")
            row.Set("type", "1");
        foreach (var field in table.Fields)
            field.Read(row, row.Node[field.Name]);
        foreach (var (name, node) in row.Node.Entries)
            if (table.Fields.Any(field => field.Name == name) || table.File == "calls" && (name == "voice" || Talks.Settings.Contains(name)))
                continue;
            else if (table.Record.GetField(name) is not null)
                row.Set(name, Forms.Shown(row, node, row.Key(name)), node);
            else
                row.Story.Problems.Error(node, $"{table.File} have no {name}");
    }

    void CountClues()
    {
        foreach (var chapter in Rows("chapter"))
            if (chapter.Node["number"] is null)
                chapter.Set("number", Rows("clues").Count(clue => clue.Chapter == chapter.Id && !IsExtra(clue)).ToString());
    }

    /// <summary>Clues of the live stream and the one that opens the code window don't count as found evidence.</summary>
    bool IsExtra(Row clue) => Rules.Named("backstage").Contains(clue.Id) || new[] { "wishes", "boss", "hunt" }.SelectMany(Rules.Named).Contains(clue.Node["role"]?.Word);

    // What forms tell while they read.

    public string Fail(Node node, string message)
    {
        Problems.Error(node, message);
        return "0";
    }

    public void Refer(Node node, string table, string id) => references.Add((node, table, id));

    // What files of windows are made of; "" is what a writer has left out.

    /// <summary>A text, whose key ends with the name of its entry.</summary>
    public string Text(Node node, string name, string key) => node[name] is { } text ? Texts.Add(text, $"^{key}_{name}") : "";

    /// <summary>The row of another table.</summary>
    public string Id(Node node, string name, string table)
    {
        if (node[name] is not { Word: { } id } given) return "";
        Refer(given, table, id);
        return id;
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

    // Checks.

    /// <summary>Until a chapter has its last goal nobody can play it, and what it speaks of may still be missing.</summary>
    public bool IsUnwritten(Node node) => unwritten.Any(node.Place.Contains);
    List<string> unwritten
    {
        get
        {
            if (field is not null) return field;
            var chapters = Rows("chapter").Select(chapter => chapter.Id).Except(Rows("goals").Where(goal => goal.Node["last"]?.Word == "2").Select(goal => goal.Chapter)).ToList();
            var boards = Rows("goals").Where(goal => chapters.Contains(goal.Chapter)).Select(goal => goal.Node["renwu"]?.Word).OfType<string>();
            return field = [.. chapters, .. boards.Select(board => $"boards/{board}.yaml"), .. calls.Where(call => call.Node["bank"]?.Word is { } bank && chapters.Contains(Voices.ChapterOf(bank))).Select(call => $"talks/{call.Name}.yaml")];
        }
    }

    void Check()
    {
        Texts.Check();
        foreach (var (node, table, id) in references)
            if (id != "0" && Find(table, id) is null && !IsUnwritten(node))
                Problems.Error(node, $"{id} is not in {table}");
        foreach (var (node, text, phrase) in phrases)
            CheckPhrase(node, text, phrase);
        foreach (var clue in Rows("clues"))
            CheckClue(clue);
        foreach (var goal in Rows("goals"))
            CheckGoal(goal);
        foreach (var target in Rows("targets").Where(target => !IsUnwritten(target.Node)))
            Machines.CheckTarget(this, target);
        foreach (var person in Rows("tracking").Where(person => !IsUnwritten(person.Node)))
            Routes.CheckPerson(this, person);
        CheckTicker();
        CheckOpinion();
        foreach (var (node, hunt) in Of<HuntPlan>())
            Servers.CheckHunt(this, node, hunt);
        CheckUse();
        foreach (var account in Rows("accounts").Where(account => account.Node["type"]?.Word == "2" && account.Node["password"]?.Word?.Contains(".0") == true))
            Problems.Error(account.Node, "the mail login leaves \".0\" out of a password, so nobody could type this one");
        foreach (var same in Rows("accounts").GroupBy(account => account.Get("user")).Where(same => same.Count() > 1))
            Problems.Error(same.Last().Node, $"user {same.Key} is already used at {same.First().Node.Place}");
        foreach (var page in Rows("pages"))
            CheckPage(page);
    }

    /// <summary>A page is found by a word that some clue says, or by its address; or something leads there.</summary>
    void CheckPage(Row page)
    {
        if (page.Node["type"]?.Word is null or "0" && page.Node["Jump"] is { Word: { } site } jump && !Code.HasSite(site) && windows.All(window => window.Name != site))
            Problems.Error(jump, $"there is no site {site}");
        if (page.Node["pic"] is not null || Texts[page.Get("method")] is not { } word) return;
        if (word.En.Trim() == "" || word.Cn.Trim() == "") Problems.Error(page.Node, "an empty search word would match every search");
        else if (!IsUnwritten(page.Node) && !references.Any(link => (link.Table, link.Id) == ("pages", page.Id) && !link.Node.Place.Contains("rules.yaml"))
            && !Rows("clues").Any(clue => Texts[clue.Get("message")] is { } said && (said.En.Contains(word.En, StringComparison.OrdinalIgnoreCase)
                || Texts[page.Get("URL")]?.En.EndsWith("/" + said.En.Trim(), StringComparison.OrdinalIgnoreCase) == true)))
            Problems.Error(page.Node, $"nobody finds page {page.Id}: no clue says \"{word.En}\", and nothing links there");
    }

    /// <summary>What lies in no mailbox, page or chat is never seen, nor are its clues.</summary>
    void CheckUse()
    {
        var used = references.Select(reference => (reference.Table, reference.Id)).ToHashSet();
        foreach (var table in new[] { "mails", "posts", "comments", "messages", "contacts", "chats", "disguises", "serverfiles", "phonelines" })
            foreach (var row in Rows(table))
                if (!used.Contains((table, row.Id)))
                    Problems.Error(row.Node, $"nothing leads to {row.Id} of {table}");
    }

    /// <summary>Said first, and nothing else of these rows: all that would follow from it. Each gets a number of its own proposed, the next that its table doesn't have.</summary>
    void ReportTaken()
    {
        var proposed = new HashSet<(string, uint)>();
        foreach (var row in taken)
        {
            var number = uint.Parse(row.Id);
            while (byId.ContainsKey((row.Table.File, number.ToString())) || !proposed.Add((row.Table.File, number))) number++;
            Problems.Error(row.Node, $"{row.Id} is already used at {byId[(row.Table.File, row.Id)].Node.Place}; {number} is free");
        }
    }

    /// <summary>The ticker shows a single paragraph. Only the older browser, which opens with the last of the news there, gives what they `unlock`.</summary>
    void CheckTicker()
    {
        var opening = Rows("chapter").Select(row => row.Node.List("newsid2").LastOrDefault()?.Word).ToHashSet();
        foreach (var article in Rows("news"))
            if (article.Node["unlock"] is { } unlock && !opening.Contains(article.Id))
                Problems.Error(unlock, $"nothing gives this: only the last of a chapter's newsid2 unlocks clues, in the older browser. Mark them in the article instead: clue: {unlock.Items.First().Word}");
        var shown = Rows("clues").Concat(Rows("accounts")).Select(row => row.Node["newsid"]).Concat(Rows("chapter").SelectMany(row => row.Node.List("newsid2")));
        foreach (var node in shown.OfType<Node>())
            if (Find("news", node.Word)?.Node is { } article)
            {
                if (article["arrowid"]?.Items.Count() > 1) Problems.Error(node, $"news {node.Word} is shown on the desktop, so it may have only one paragraph");
                if (article["picname"] is null) Problems.Error(article, $"news {node.Word} is shown on the desktop, so it needs its picture: picname");
                if (article.List("arrowid").Any(line => line["clue"] is not null) && !Rows("pages").Any(page => page.Node["type"]?.Word == "2" && page.Node["Jump"]?.Word == node.Word))
                    Problems.Error(article, $"on the desktop nobody can take a clue from news {node.Word}: a page must show it, too");
            }
    }

    /// <summary>A card's city, however it is written.</summary>
    void CheckOpinion()
    {
        var cities = Of<Land>().SelectMany(land => land.Content.Cities.Keys).ToArray();
        foreach (var card in Rows("opinion"))
            if (cities.FirstOrDefault(city => city.Equals(card.Get("city"), StringComparison.OrdinalIgnoreCase)) is { } city) card.Set("city", city);
            else Problems.Error(card.Node["city"] ?? card.Node, $"there is no city {card.Get("city")}: {string.Join(", ", cities)}");
    }

    void CheckPhrase(Node node, string text, string phrase)
    {
        if (text == phrase || Texts[text] is not { } whole || Texts[phrase] is not { } part)
            return;
        whole.Phrase = part;
        foreach (var (language, all, wanted) in new[] { ("en", whole.En, part.En), ("cn", whole.Cn, part.Cn), ("tc", whole.Tc, part.Tc) })
            if (!all.Contains(wanted, StringComparison.Ordinal))
                Problems.Error(node, $"the phrase \"{wanted}\" does not stand in the {language} text \"{all}\"");
    }

    void CheckClue(Row clue)
    {
        if (clue.Node["passwordID"] is { } found && Find("chapter", clue.Chapter) is { } chapter && Texts[Message(found.Word ?? "")] is { } password)
            foreach (var word in new[] { password.En, password.Cn, password.Tc }.Distinct())
                if (chapter.Node.List("passwords1").All(listed => listed.Word != word))
                    Problems.Error(found, $"the cracker can't find \"{word}\": it must stand in chapter.yaml, too: passwords1: [{word}]");
        if (clue.Node["percent"] is { } share && clue.Node["passwordID"] is null)
            Problems.Error(share, "the cracker gathers facts for a password: which one? passwordID: <its clue>");
        if (clue.Node["role"] is null && (clue.Node["found"]?.Word is null or ['^', ..] || clue.Node["found"]!.Word == clue.Node["image"]?.Word))
            Problems.Error(clue.Node, $"clue {clue.Id} is nobody's: say whose page it is filed on, role: <its person>");
        if (!Found.Contains(clue.Id))
            Problems.Error(clue.Node, $"nothing leads to clue {clue.Id}. If a window gives it by itself, say where: found: <window or ^text>");
        if (clue.Node["needotherid"] is { } others && clue.Node["videoid"] is { } call)
            foreach (var other in others.Items)
                if (Find("clues", other.Word)?.Node["videoid"]?.Word != call.Word)
                    Problems.Error(other, $"clue {other.Word} must bring the call {call.Word} too, or taking it last loses the call");
    }

    void CheckGoal(Row goal)
    {
        if (goal.Node["renwu"] is { Word: { } board } node && Find("chapter", goal.Chapter) is { } chapter && chapter.Node.List("need_reason").All(listed => listed.Word != board))
            Problems.Error(node, $"board {board} must stand in chapter.yaml, too: need_reason: [{board}]");
        if (goal.Node["last"]?.Word == "2" && !Rows("goals").Any(other => other.Chapter == goal.Chapter && other.Node["last"]?.Word == "1"))
            Problems.Error(goal.Node, "nobody can hand in this case: another of its goals needs last: 1");
        if (Won.Contains(goal.Id))
            return;
        var sum = Rows("clues").SelectMany(clue => clue.Node.List("goals"))
            .Where(share => share["goal"]?.Word == goal.Id).Sum(share => share.Number("percent", 0));
        if (sum < 100)
            Problems.Error(goal.Node, $"the clues of goal {goal.Id} add up to {sum} %, not to 100");
    }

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
