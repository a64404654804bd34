using Data;

namespace ContentBuilder;

/// <summary>
/// Reads the servers and telephones that the player breaks into: content/machines/3300001.yaml and so on, each named after its
/// target. Must run after the tables are read, because clues name the texts in which they are found.
/// </summary>
public sealed class Machines(Story story, string target)
{
    /// <summary>The shortest time for a break-in: in less, the player couldn't find anything.</summary>
    public const int MinSeconds = 30;

    /// <summary>Said when the time begins, if a machine has no `start` of its own.</summary>
    const string DefaultStart = "^invade_label29";

    readonly string key = "machine_" + target;

    public Machine Read(Node node)
    {
        var seconds = node.Number("seconds", 60, MinSeconds);
        var start = node["start"] is null ? DefaultStart : story.Text(node, "start", key);
        var warnings = node.List("warnings").Select((warning, i) => ReadWarning(warning, i, seconds));
        var warningsInOrder = warnings.OrderByDescending(warning => warning.SecondsLeft).ToArray();
        var calls = ReadCalls(node["calls"]);
        var files = ReadMap(node["files"], ReadFile);
        var lures = ReadMap(node["lures"], (_, lure) => lure.Scalar ?? "");
        var apps = node.List("apps").Select((app, i) => ReadApp(app, $"{key}_{i}")).ToArray();
        var why = story.Text(node, "why", key);
        var machine = new Machine(seconds, start, warningsInOrder, calls, files, lures,
            Wallpaper: node.Word("wallpaper"), apps, Place: node.Word("place"), why);
        CheckNetwork(node, machine);
        if (story.Find("targets", target) is { } row)
        {
            CheckMission(row.Node, machine);
            foreach (var file in row.Node.List("file")) CheckServerFile(file, machine, visited: []);
        }
        else story.ReportError(node, $"{target} is not in targets");
        return machine;
    }

    static Dictionary<string, T> ReadMap<T>(Node? map, Func<string, Node, T> read) =>
        map is null ? [] : map.Entries.ToDictionary(entry => entry.Key, entry => read(entry.Key, entry.Value));

    MachineWarning ReadWarning(Node node, int index, int seconds)
    {
        var secondsLeft = node.Number("left", 0, 1, seconds);
        return new(secondsLeft, story.Texts.Add(node, $"^{key}_warning{index}"));
    }

    /// <summary>Reads which call comes at which moment of the break-in.</summary>
    Dictionary<BreakInMoment, string> ReadCalls(Node? node)
    {
        var calls = new Dictionary<BreakInMoment, string>();
        if (node is null) return calls;
        foreach (var moment in Enum.GetValues<BreakInMoment>())
        {
            var call = story.Id(node, EnumText.Format(moment), "calls");
            if (call != "") calls[moment] = call;
        }
        return calls;
    }

    MachinePage ReadFile(string name, Node file)
    {
        var look = story.Kind<FileLook>(file, "look");
        return new(look, ReadLines(file, name));
    }

    MachineLine[] ReadLines(Node node, string key) =>
        [.. node.List("lines").Select((line, i) => ReadLine(line, $"^{key}_head{i}", $"^{key}_line{i}"))];

    /// <summary>Reads a text with a `head`, or a `recording`. A line that repeats a clue names it: `clue: 10112`.</summary>
    MachineLine ReadLine(Node node, string headKey, string textKey)
    {
        var head = node["head"] is { } above ? story.Texts.Add(above, headKey) : "";
        var isByOwner = node.Flag("mine");
        var recording = node.Number("recording", -1);
        var text = recording < 0 ? story.Texts.Add(node, textKey) : "";
        var clue = story.Id(node, "clue", "clues");
        if (clue != "") story.RequirePhrase(node, text, story.PhraseOf(clue));
        else if (text != "") clue = story.ClueFoundIn(text);
        return new(head, text, clue, isByOwner, recording);
    }

    // Telephones

    PhoneApp ReadApp(Node node, string key)
    {
        var phoneLock = story.Kind<PhoneLock>(node, "lock", PhoneLock.None);
        var kind = story.Kind<PhoneAppKind>(node, "app");
        var name = story.Text(node, "name", key);
        // A password is translated, digits aren't.
        var code = phoneLock == PhoneLock.Password ? story.Text(node, "code", key) : node.Word("code");
        // The name of a picture, or the key of a text, which begins with "^".
        var hint = node["hint"]?["picture"]?.Scalar ?? story.Text(node, "hint", key);
        var questions = node.List("questions").Select((question, i) => ReadQuestion(question, $"{key}_q{i}")).ToArray();
        var entries = node.List("entries").Select((entry, i) => ReadEntry(entry, $"{key}_{i}")).ToArray();
        var music = node.Number("track", -1);
        var app = new PhoneApp(kind, name, phoneLock, code, hint, questions, music, entries, NeedsNetwork: node.Flag("network"));
        CheckLock(node, app);
        CheckContent(node, app);
        return app;
    }

    PhoneQuestion ReadQuestion(Node node, string key)
    {
        var text = story.Text(node, "ask", key);
        var answers = node.List("answers").Select((answer, i) => story.Texts.Add(answer, $"^{key}_{i}")).ToArray();
        var rightAnswer = node.Number("right", 0, 0, answers.Length - 1);
        return new(text, answers, rightAnswer);
    }

    PhoneEntry ReadEntry(Node node, string key)
    {
        var name = story.Text(node, "name", key);
        var day = node.Number("day", 0, 1, 31);
        var password = story.Text(node, "password", key);
        return new(name, day, password, ReadLines(node, key), node.Word("picture"));
    }

    /// <summary>Checks that the player can open an application, unless it is locked for good.</summary>
    void CheckLock(Node node, PhoneApp app)
    {
        var missing = app.DescribeMissing();
        if (missing != "") story.ReportError(node, $"nobody could open this: lock: {node["lock"]?.Scalar} needs {missing}");
        var code = node["code"] ?? node;
        if (app.Lock == PhoneLock.Code && !app.Code.All(char.IsAsciiDigit))
            story.ReportError(code, $"nobody could type {app.Code} on a pad of digits: code: \"0419\", or lock: password");
        if (app.Lock == PhoneLock.Pattern && !IsPattern(app.Code))
            story.ReportError(code, $"nobody could draw {app.Code}: a pattern joins dots from 1 to 9, each once");
        var canHavePicture = app.Lock is PhoneLock.Code or PhoneLock.Password;
        if (node["hint"]?["picture"] is { } picture && !canHavePicture)
            story.ReportError(picture, "only a code or a password has a picture as its hint");
    }

    static bool IsPattern(string code)
    {
        var hasRepeatedDot = code.Distinct().Count() < code.Length;
        return !hasRepeatedDot && code.All(dot => dot is >= '1' and <= '9');
    }

    /// <summary>Checks that pictures lie only among the pictures, music in the player, and no clue in the settings.</summary>
    void CheckContent(Node node, PhoneApp app)
    {
        var lineWithClue = app.Entries.SelectMany(entry => entry.Lines).FirstOrDefault(line => line.Clue != "");
        if (app.Kind == PhoneAppKind.Settings && lineWithClue is not null)
            story.ReportError(node, $"nobody can take clue {lineWithClue.Clue} from the settings");
        var hasMusic = app.Track >= 0 && story.HasMusic($"{app.Track}");
        if (app.Kind == PhoneAppKind.Music && !hasMusic)
            story.ReportError(node["track"] ?? node, "which piece plays in it? track: 19, one of sound/Music");
        var needsPictures = app.Kind == PhoneAppKind.Pictures;
        foreach (var entry in node.List("entries"))
        {
            var hasPicture = entry["picture"] is not null;
            if (hasPicture != needsPictures)
                story.ReportError(entry, "what lies among `pictures`, and only that, has a picture: picture: Image/c2_box");
        }
    }

    /// <summary>Checks that a telephone can join a network if its calendar needs one to show more than the first day.</summary>
    void CheckNetwork(Node node, Machine machine)
    {
        var openSettings = machine.Apps.Where(app => app.Kind == PhoneAppKind.Settings && app.Lock != PhoneLock.Never);
        var canJoinNetwork = openSettings.SelectMany(settings => settings.Entries).Any(network => network.Password != "");
        if (machine.Apps.Any(app => app.NeedsNetwork) && !canJoinNetwork)
            story.ReportError(node, "the calendar never comes in: a network in the `settings` needs its password");
    }

    // Servers

    /// <summary>Checks that the machine has what a file on the server shows, or what a search in it finds.</summary>
    void CheckServerFile(Node id, Machine machine, HashSet<string> visited)
    {
        if (story.Find("serverfiles", id.Scalar) is not { } file) return;
        if (!visited.Add(file.Id)) return;
        var isFolder = file.Node["type"]?.Scalar != "1";
        if (isFolder)
        {
            CheckIsNotDeleted(file.Node);
            foreach (var child in file.Node.List("files")) CheckServerFile(child, machine, visited);
            return;
        }
        var pageName = file.Node["files"]?.Scalar;       // despite its name the page that the file shows
        var page = machine.Files.GetValueOrDefault(pageName ?? "");
        if (page?.Look == FileLook.Wave) CheckRecording(file.Node, pageName!, page);
        else CheckIsNotDeleted(file.Node);
        CheckSearchWords(file.Node, machine);
        if (page is null && file.Node["searchfile"] is null)
            story.ReportError(file.Node["files"] ?? file.Node, $"{pageName ?? "nothing"} is not among the `files` in machines/; "
                + $"there is {string.Join(", ", machine.Files.Keys)}");
    }

    void CheckIsNotDeleted(Node file)
    {
        if (file["del"] is { } deleted) story.ReportError(deleted, "only a recording can be deleted: look: wave");
    }

    /// <summary>Checks that a recording has a title, whose clue the player gets by deleting the recording.</summary>
    void CheckRecording(Node file, string pageName, MachinePage page)
    {
        if (page.Lines is [])
        {
            story.ReportError(file, $"the recording {pageName} needs its title: lines: [^key]");
            return;
        }
        var clue = page.Lines[0].Clue;
        if (clue != "" && clue != file["del"]?.Scalar)
            story.ReportError(file, $"nobody can take clue {clue} from a recording, only delete it: del: {clue}");
    }

    /// <summary>Checks search words such as "Varley:c2_voice_jon": the word, and the file that it finds.</summary>
    void CheckSearchWords(Node file, Machine machine)
    {
        foreach (var node in file.List("searchfile"))
        {
            var parts = (node.Scalar ?? "").Split(':');
            var isRight = parts.Length == 2 && parts[0] != "" && machine.Files.ContainsKey(parts[1]);
            if (!isRight)
                story.ReportError(node, $"a word finds one of the `files` in machines/: \"{parts[0]}:name\"; "
                    + $"there is {string.Join(", ", machine.Files.Keys)}");
        }
    }

    // Targets

    /// <summary>Checks that all clues belong to the mission: a lost attempt takes only those back.</summary>
    void CheckMission(Node target, Machine machine)
    {
        var linesInFiles = machine.Files.Values.SelectMany(file => file.Lines);
        var linesInApps = machine.Apps.SelectMany(app => app.Entries).SelectMany(entry => entry.Lines);
        var cluesInLines = linesInFiles.Concat(linesInApps).Select(line => line.Clue);
        var cluesOfTarget = target.List("collect").Select(clue => clue.Scalar ?? "");
        var cluesOfMission = target.List("mission").Select(clue => clue.Scalar ?? "");
        foreach (var clue in cluesOfTarget.Concat(cluesInLines).Except(cluesOfMission))
            if (clue is not ("" or "0"))
                story.ReportError(target, $"clue {clue} is found on this machine, so it belongs to its `mission`");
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
            story.ReportError(target.Node["imgselect"] ?? target.Node,
                "one of the pictures is right, and only one: imgselect: [\"choir:1\", \"cat:0\"]");
    }
}
