using System.Reflection;

namespace Game;

/// <summary>
/// Finds and opens the samples: one for each template, and one for each method with <see cref="SampleAttribute"/>.
/// </summary>
public static class Samples
{
    const string DefaultChapter = "110001";
    internal const float DefaultDelay = 3;

    /// <summary>The chapter after --chapter: every desktop opens in it, whatever the sample asks for.</summary>
    public static string? RequestedChapter { get; set; }

    /// <summary>The clues after --own: every desktop opens with only these, and with no board solved.</summary>
    public static string[]? RequestedClues { get; set; }

    /// <summary>All samples, by name.</summary>
    public static IReadOnlyList<Sample> All => field ??=
        [.. typeof(Samples).Assembly.GetTypes().SelectMany(FindIn).OrderBy(sample => sample.Name, StringComparer.Ordinal)];

    /// <summary>
    /// Finds a sample by its whole name or the part after the last "/". Letters and
    /// web pages have their numbers as names, a page of a board `Board/4011:2`.
    /// </summary>
    public static Sample? Find(string name) =>
        All.FirstOrDefault(sample => name.Equals(sample.Name, StringComparison.OrdinalIgnoreCase))
        ?? All.FirstOrDefault(sample => name.Equals(sample.ShortName, StringComparison.OrdinalIgnoreCase))
        ?? FindByID(name);

    /// <summary>Makes the samples of a class: one for each of its templates, and those of its other marked methods.</summary>
    static IEnumerable<Sample> FindIn(Type type)
    {
        var samples = new Dictionary<string, Sample>();
        var methods = Templates.MakersIn(type);
        foreach (var method in methods)
            foreach (var path in Templates.PathsOf(method)) samples.Add(path, ForTemplate(path, MarkOf(method)));

        // A marked method shows the class's first template in some state. Without a name it replaces the template's own sample.
        var template = samples.Keys.FirstOrDefault(type.Name);
        foreach (var method in methods.Where(IsOnlySample))
        {
            var mark = MarkOf(method);
            if (mark.EachFileOf is not null) samples.Remove(template);       // can't be opened without a file
            foreach (var sample in ForMethod(method, mark, template)) samples[sample.Name] = sample;
        }
        return samples.Values;

        static bool IsOnlySample(MethodBase method) =>
            method.IsDefined(typeof(SampleAttribute)) && !method.IsDefined(typeof(TemplateAttribute));
        static SampleAttribute MarkOf(MethodBase method) => method.GetCustomAttribute<SampleAttribute>() ?? new();
    }

    /// <summary>Makes the sample of a letter, a web page or a page of a board. They are too many for <see cref="All"/>.</summary>
    static Sample? FindByID(string id)
    {
        if (FindBoardPage(id) is { } place) return MakeSample(chapter: "", () => ReasoningPanel.AtPage(place.Board, place.Page));
        if (FindLetter(id) is { } letter) return MakeSample(ChapterOf(letter.eventid), () => BrowserMail.Sample(id));
        if (FindPage(id) is { } page)
            return MakeSample(ChapterOf(page.eventid), () => OpenBrowser().OpenPage(page, asOwner: false));
        return null;

        Sample MakeSample(string chapter, Action open) => new(id, DefaultDelay, () =>
        {
            OpenDesktop(chapter);
            open();
        });
    }

    static Letter? FindLetter(string id) => ReadTable<DATA15_ARRAY>("data15").items.Find(row => row.ID.ToString() == id);
    static PageRow? FindPage(string id) => ReadTable<DATA2_ARRAY>("data2").items.Find(row => row.ID.ToString() == id);

    /// <summary>Reads a table from its file, for code that runs before the game has loaded all tables.</summary>
    internal static T ReadTable<T>(string name) => TableFile.Read<T>(TableFile.Path(Resources.Root, name));

    /// <summary>Returns the code of the chapter to which a row belongs; "" if it belongs to all.</summary>
    static string ChapterOf(int eventid) => Chapter.Find(eventid.ToString())?.Code ?? "";

    /// <summary>Reads a page of a board from a name such as "Board/4011:2". Returns null if there is no such board.</summary>
    static (string Board, int Page)? FindBoardPage(string name)
    {
        if (name.Split('/', ':') is not ["Board", var board, var number] || !int.TryParse(number, out var page)) return null;
        var exists = WindowFile.Names(Resources.Root, typeof(Board)).Contains(board);
        return exists ? (board, page) : null;
    }

    /// <summary>Makes the sample that builds a template. Its method can be marked with the chapter and the delay.</summary>
    static Sample ForTemplate(string path, SampleAttribute mark) => new(path, mark.After, () => OpenTemplate(path, mark.Chapter));

    /// <summary>Makes the sample of a marked method, or one for each file if the method needs one.</summary>
    /// <param name="template">Path of the first template in the same class. The sample's name begins with it.</param>
    static IEnumerable<Sample> ForMethod(MethodBase method, SampleAttribute mark, string template)
    {
        if (mark.EachFileOf is not { } kind) return [MakeSample(template)];
        return WindowFile.Names(Resources.Root, kind).Select(file => MakeSample($"{kind.Name}/{file}", file));

        Sample MakeSample(string path, params object[] arguments) => new(mark.NameFor(path), mark.After, () =>
        {
            OpenDesktop(mark.Chapter);
            method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        });
    }

    /// <summary>
    /// Opens the desktop on the last evening of a chapter: all clues are found, all calls heard, all letters delivered.
    /// </summary>
    /// <param name="found">Number of clues to own, if not all.</param>
    public static void OpenDesktop(string chapter, int found = int.MaxValue)
    {
        GameManager.EnsureLoaded();
        if (chapter == "") chapter = DefaultChapter;
        var code = Chapter.GoTo(RequestedChapter ?? chapter).Code;      // --chapter comes before what the sample asks for
        FillSave(code, found);
        Stage.Current.Load("homego");
        Wait(0);        // the desktop is created in the next step
        // Letters and clues that would arrive later are delivered now.
        var lettersAndClues = playerdata.due!.Where(pending => pending.Kind is ConsequenceKind.Mail or ConsequenceKind.Clues);
        Home.PendingConsequences.LetHappen(lettersAndClues);
        Home.LetterNotice.HideMail();
        Wait(1);
    }

    /// <summary>
    /// Gives the player the clues of a chapter, and marks its boards as solved and its calls as
    /// heard. With only some clues there are no boards and calls, because these give clues, too.
    /// </summary>
    static void FillSave(string chapter, int found)
    {
        var player = playerdata;
        player.nickname = "Wren";
        player.isstarttask = player.getMask = true;     // the case has begun, so the desktop opens without the chapter's film
        player.isYulunCourse01 = player.isYulunCourse04 = 1;        // the lessons of Public Calm were seen
        player.isYulunGameOver = true;

        var hasAllClues = RequestedClues is null;
        var clues = gameManager.dataManager.GetAllItems(chapter);
        if (!hasAllClues) clues.RemoveAll(clue => !RequestedClues!.Contains(clue.ID.ToString()));
        var cluesByLiveRoom = clues.ToLookup(Game.Clue.IsOfLiveRoom, clue => clue.ID.ToString());
        player.itemlist = [.. cluesByLiveRoom[false].Take(found)];
        player.temporaryhopelist = [.. cluesByLiveRoom[true]];      // clues from the live room have a list of their own
        player.reasoninglist = hasAllClues ? [.. Chapter.Current.Row.need_reason.Ids()] : [];
        player.videotiplist = hasAllClues ? CallsOf(chapter) : [];
    }

    /// <summary>Ids of all calls of a chapter, from the table and from files of their own.</summary>
    static List<string> CallsOf(string chapter)
    {
        var fromTable = Tables.Calls.Values.Where(call => call.eventid.ToString() == chapter).Select(call => call.ID.ToString());
        var files = WindowFile.ReadAll<Talk>(Resources.Root).Select(file => file.Content);
        // A file doesn't name its chapter, but the chapter whose voices speak.
        var fromFiles = files.Where(talk => talk.Bank == chapter && talk.Id != "").Select(talk => talk.Id);
        return [.. fromTable, .. fromFiles];
    }

    /// <summary>Advances the game's time.</summary>
    public static void Wait(double seconds)
    {
        do
        {
            Stage.Current.Step();
            seconds -= Clock.Step;
        }
        while (seconds > 0);
    }

    /// <summary>Opens the browser at its start page.</summary>
    public static NewBrowserDialog OpenBrowser()
    {
        Home.Dock.FrontTool(ComputerButtonBox.Browser);
        Wait(0.5);
        return Home.Browser!;
    }

    public static ClueRow Clue(Func<ClueRow, bool> fits) => gameManager.dataManager.GetAllItems(Chapter.Current.Code).First(fits);
    public static PageRow Page(Func<PageRow, bool> fits) =>
        Tables.Pages.Values.First(page => page.eventid.ToString() == Chapter.Current.Code && fits(page));
    public static CallRow Call() =>
        Tables.Calls.Values.First(call => call.type == 0 && call.eventid.ToString() == Chapter.Current.Code);

    /// <summary>Opens a template as the game does. The first part of its path says where it belongs.</summary>
    /// <param name="chapter">The chapter of the desktop; "" for the one to which the film or site belongs.</param>
    static void OpenTemplate(string path, string chapter)
    {
        GameManager.EnsureLoaded();
        var slash = path.IndexOf('/');
        var folder = path[..Math.Max(0, slash)];
        var name = path[(slash + 1)..];
        var site = folder == "Browser" ? FindSite(name) : null;
        OpenDesktop(chapter != "" ? chapter : FindChapter());
        switch (folder)
        {
            case "Desktop": break;      // is already open
            case "Animation": StartChapter(); break;        // begins with the film
            case "Browser" when site is not null: OpenBrowser().OpenPage(site, asOwner: false); break;
            case "Browser": OpenBrowser().OpenPage(name, title: name, address: name + ".nine"); break;
            case "Dialog" or "Chat" or "Livebroadcasting": Windows.Open(path, isTool: true); break;
            case "Scene": Stage.Current.Load(name); break;
            case "Canvas":      // a part of the prologue, which the start scene shows
                Stage.Current.Load("start");
                Wait(0);        // its manager is created in the next step
                gameManager.startAniManager!.ChangeScene(name, isjump: false);
                break;
            default:
                Stage.Current.Scene.DestroyChildren();
                Templates.Create(path, Stage.Current.Scene);
                break;
        }

        string FindChapter()
        {
            if (site is not null) return ChapterOf(site.eventid);
            var chapterOfFilm = Chapter.All.FirstOrDefault(one => one.Film?.Template == path);
            return chapterOfFilm?.Code ?? "";
        }
    }

    /// <summary>The search result that opens a site; null for a site that can't be found by searching.</summary>
    static PageRow? FindSite(string name) =>
        Tables.Pages.Values.FirstOrDefault(page => page.Kind == PageKind.Site && page.Jump == "#" + name);

    /// <summary>Starts the chapter again, with its film.</summary>
    public static void StartChapter(bool isFilmSeen = false)
    {
        Chapter.GoTo(Chapter.Current.Code);
        playerdata.getMask = isFilmSeen;
        Stage.Current.Load("homego");
    }
}
