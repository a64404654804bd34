using Data;

namespace ContentBuilder;

/// <summary>Reads the servers and telephones that the player breaks into: content/machines/3300001.yaml and so on, each named after its target. Must run after the tables are read, because clues name the texts in which they are found.</summary>
public static class Machines
{
    /// <summary>The shortest time for a break-in: in less, the player couldn't find anything.</summary>
    public const int MinSeconds = 30;

    /// <summary>Said when the time begins, if a machine has no `start` of its own.</summary>
    const string DefaultStart = "^invade_label29";

    public static Machine Read(Story story, Node node, string target)
    {
        var seconds = node.Number("seconds", 60, MinSeconds);
        var start = node["start"] is { } said ? story.Texts.Add(said, $"^machine_{target}_start") : DefaultStart;
        var warnings = node.List("warnings").Select((warning, i) => new MachineWarning(warning.Number("left", 0, 1, seconds), story.Texts.Add(warning, $"^machine_{target}_warning{i}"))).ToArray();
        var calls = Calls(story, node["calls"]);
        var files = node["files"]?.Entries.ToDictionary(file => file.Key, file => new MachinePage(story.Kind<FileLook>(file.Value, "look"), Lines(story, file.Value, file.Key))) ?? [];
        var lures = node["lures"]?.Entries.ToDictionary(lure => lure.Key, lure => lure.Value.Scalar ?? "") ?? [];
        var apps = node.List("apps").Select((app, i) => App(story, app, $"machine_{target}_{i}")).ToArray();
        var machine = new Machine(seconds, start, [.. warnings.OrderByDescending(warning => warning.SecondsLeft)], calls, files, lures,
            Wallpaper: node["wallpaper"]?.Scalar ?? "", apps, Place: node["place"]?.Scalar ?? "", Why: story.Text(node, "why", $"machine_{target}"));
        CheckNetwork(story, node, machine);
        if (story.Find("targets", target) is { } row)
        {
            CheckMission(story, row.Node, machine);
            foreach (var file in row.Node.List("file")) CheckFile(story, file, machine, seen: []);
        }
        else story.ReportError(node, $"{target} is not in targets");
        return machine;
    }

    /// <summary>Checks that a calendar can be read to its end: it shows only its first day until the telephone has joined a network.</summary>
    static void CheckNetwork(Story story, Node node, Machine machine)
    {
        // Never: it can't be unlocked.
        var settingsToOpen = machine.Apps.Where(app => app.Kind == PhoneAppKind.Settings && app.Lock != PhoneLock.Never);
        var canJoinNetwork = settingsToOpen.Any(settings => settings.Entries.Any(network => network.Password != ""));
        if (machine.Apps.Any(app => app.NeedsNetwork) && !canJoinNetwork)
            story.ReportError(node, "the calendar never comes in: a network in the `settings` needs its password");
    }

    /// <summary>Checks that a target has a file in machines/, and a telephone exactly one picture that its owner opens.</summary>
    public static void CheckTarget(Story story, Row target)
    {
        var method = target.Node["method"]?.Scalar;
        var isLamp = method is null;
        if (isLamp) return;     // the hunt's lamps are targets, too, but have a puzzle instead of a machine
        if (!story.HasFile("machines", target.Id))
            story.ReportError(target.Node, $"there is no machines/{target.Id}.yaml, which says what lies there");
        var isTelephone = method == "0";
        var rightPictures = target.Node.List("imgselect").Count(picture => picture.Scalar?.EndsWith(":1") == true);
        if (isTelephone && rightPictures != 1)
            story.ReportError(target.Node["imgselect"] ?? target.Node, "one of the pictures is right, and only one: imgselect: [\"choir:1\", \"cat:0\"]");
    }

    /// <summary>Checks that `files` of the machine contains what a file on the server shows, or what a search in it finds.</summary>
    static void CheckFile(Story story, Node listed, Machine machine, HashSet<string> seen)
    {
        if (story.Find("serverfiles", listed.Scalar) is not { } row) return;
        if (!seen.Add(row.Id)) return;
        var isFolder = row.Node["type"]?.Scalar != "1";
        if (isFolder)
        {
            if (row.Node["del"] is { } deleted) ReportNoRecording(story, deleted);
            foreach (var file in row.Node.List("files")) CheckFile(story, file, machine, seen);
            return;
        }
        var pageName = row.Node["files"]?.Scalar;       // despite its name the page that the file shows
        var page = pageName is null ? null : machine.Files.GetValueOrDefault(pageName);
        CheckRecording(story, row.Node, pageName, page);
        CheckSearchWords(story, row.Node, machine);
        if (row.Node["searchfile"] is null && page is null)
            story.ReportError(row.Node["files"] ?? row.Node, $"{pageName ?? "nothing"} is not among the `files` in machines/; there is {string.Join(", ", machine.Files.Keys)}");
    }

    /// <summary>Checks that only a recording can be deleted, and that it has a title, whose clue the player gets by deleting it.</summary>
    static void CheckRecording(Story story, Node file, string? pageName, MachinePage? page)
    {
        if (page?.Look != FileLook.Wave)
        {
            if (file["del"] is { } deleted) ReportNoRecording(story, deleted);
            return;
        }
        if (page.Lines is not [var title, ..])
            story.ReportError(file, $"the recording {pageName} needs its title: lines: [^key]");
        else if (title.Clue != "" && title.Clue != file["del"]?.Scalar)
            story.ReportError(file, $"nobody can take clue {title.Clue} from a recording, only delete it: del: {title.Clue}");
    }

    static void ReportNoRecording(Story story, Node deleted) =>
        story.ReportError(deleted, "only a recording can be deleted: look: wave");

    /// <summary>Checks the words for which the player can search in a file, written as "Varley:c2_voice_jon": the word, and the file that it finds.</summary>
    static void CheckSearchWords(Story story, Node file, Machine machine)
    {
        foreach (var word in file.List("searchfile"))
            if (word.Scalar?.Split(':') is not [not "", var found] || !machine.Files.ContainsKey(found))
                story.ReportError(word, $"a word finds one of the `files` in machines/: \"{word.Scalar?.Split(':')[0]}:name\"; there is {string.Join(", ", machine.Files.Keys)}");
    }

    /// <summary>Checks that all clues on a machine belong to its mission. The player needs only those to win, and a lost attempt takes only those back.</summary>
    static void CheckMission(Story story, Node target, Machine machine)
    {
        static IEnumerable<string> Ids(Node? list) => list?.Items.Select(item => item.Scalar ?? "") ?? [];
        var lines = machine.Files.Values.SelectMany(file => file.Lines).Concat(machine.Apps.SelectMany(app => app.Entries).SelectMany(entry => entry.Lines));
        foreach (var clue in Ids(target["collect"]).Concat(lines.Select(line => line.Clue)).Except(Ids(target["mission"])))
            if (clue is not ("" or "0"))
                story.ReportError(target, $"clue {clue} is found on this machine, so it belongs to its `mission`");
    }

    static PhoneApp App(Story story, Node node, string key)
    {
        var phoneLock = story.Kind<PhoneLock>(node, "lock", PhoneLock.None);
        var kind = story.Kind<PhoneAppKind>(node, "app");
        var name = story.Text(node, "name", key);
        // A password is translated, digits aren't.
        var code = phoneLock == PhoneLock.Password ? story.Text(node, "code", key) : node["code"]?.Scalar ?? "";
        // The name of a picture, or the key of a text, which begins with "^".
        var hint = node["hint"]?["picture"]?.Scalar ?? story.Text(node, "hint", key);
        PhoneQuestion[] questions = [.. node.List("questions").Select((question, i) => Question(story, question, $"{key}_q{i}"))];
        PhoneEntry[] entries = [.. node.List("entries").Select((entry, i) => Entry(story, entry, $"{key}_{i}"))];
        var music = node.Number("track", -1);
        var app = new PhoneApp(kind, name, phoneLock, code, hint, questions, music, entries, NeedsNetwork: node.Flag("network"));
        CheckLock(story, node, app);
        CheckContent(story, node, app);
        return app;
    }

    static PhoneQuestion Question(Story story, Node node, string key)
    {
        var text = story.Text(node, "ask", key);
        var answers = node.List("answers").Select((answer, i) => story.Texts.Add(answer, $"^{key}_{i}")).ToArray();
        return new(text, answers, node.Number("right", 0, 0, answers.Length - 1));
    }

    static PhoneEntry Entry(Story story, Node node, string key) =>
        new(story.Text(node, "name", key), node.Number("day", 0, 1, 31), story.Text(node, "password", key), Lines(story, node, key), node["picture"]?.Scalar ?? "");

    /// <summary>Checks that the player can open an application, unless it is locked for good.</summary>
    static void CheckLock(Story story, Node node, PhoneApp app)
    {
        var missing = app.DescribeMissing();
        if (missing != "") story.ReportError(node, $"nobody could open this: lock: {node["lock"]?.Scalar} needs {missing}");
        if (app.Lock == PhoneLock.Code && !app.Code.All(char.IsAsciiDigit))
            story.ReportError(node["code"] ?? node, $"nobody could type {app.Code} on a pad of digits: code: \"0419\", or lock: password");
        var isPattern = app.Code.All(dot => dot is >= '1' and <= '9') && app.Code.Distinct().Count() == app.Code.Length;
        if (app.Lock == PhoneLock.Pattern && !isPattern)
            story.ReportError(node["code"] ?? node, $"nobody could draw {app.Code}: a pattern joins dots from 1 to 9, each once");
        if (node["hint"]?["picture"] is { } picture && app.Lock is not (PhoneLock.Code or PhoneLock.Password))
            story.ReportError(picture, "only a code or a password has a picture as its hint");
    }

    /// <summary>Checks what lies in an application: pictures among the pictures and nowhere else, music in the player, and no clues in the settings.</summary>
    static void CheckContent(Story story, Node node, PhoneApp app)
    {
        if (app.Kind == PhoneAppKind.Settings && app.Entries.SelectMany(entry => entry.Lines).FirstOrDefault(line => line.Clue != "") is { } lost)
            story.ReportError(node, $"nobody can take clue {lost.Clue} from the settings");
        if (app.Kind == PhoneAppKind.Music && (app.Track < 0 || !story.HasMusic($"{app.Track}")))
            story.ReportError(node["track"] ?? node, "which piece plays in it? track: 19, one of sound/Music");
        var needsPictures = app.Kind == PhoneAppKind.Pictures;
        foreach (var entry in node.List("entries"))
        {
            var hasPicture = entry["picture"] is not null;
            if (hasPicture != needsPictures)
                story.ReportError(entry, "what lies among `pictures`, and only that, has a picture: picture: Image/c2_box");
        }
    }

    /// <summary>Reads `lines`: texts, maps with a `head` above the `text`, or `recording: 41`, a clip of the chapter's voices. A line that repeats a clue names it: `clue: 10112`.</summary>
    static MachineLine[] Lines(Story story, Node node, string key) => [.. node.List("lines").Select((line, i) =>
    {
        var head = line["head"] is { } above ? story.Texts.Add(above, $"^{key}_head{i}") : "";
        var (mine, recording) = (line.Flag("mine"), line.Number("recording", -1));
        var text = recording < 0 ? story.Texts.Add(line, $"^{key}_line{i}") : "";
        var clue = story.Id(line, "clue", "clues");
        if (clue != "") story.RequirePhrase(line, text, story.PhraseOf(clue));
        else if (text != "") clue = story.ClueFoundIn(text);
        return new MachineLine(head, text, clue, mine, recording);
    })];

    /// <summary>Reads which call comes at which moment of the break-in.</summary>
    static Dictionary<BreakInMoment, string> Calls(Story story, Node? calls)
    {
        if (calls is null) return [];
        return Enum.GetValues<BreakInMoment>().Select(moment => (moment, Call: story.Id(calls, EnumText.Format(moment), "calls"))).Where(one => one.Call != "").ToDictionary();
    }
}
