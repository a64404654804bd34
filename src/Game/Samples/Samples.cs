using System.Reflection;
using Data;
using Engine;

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
    public static IReadOnlyList<Sample> All => field ??= [.. FindAll().OrderBy(sample => sample.Name, StringComparer.Ordinal)];

    /// <summary>
    /// Finds a sample by its whole name or the part after the last "/". Letters and
    /// web pages have their numbers as names, a page of a board `Board/4011:2`.
    /// </summary>
    public static Sample? Find(string name) =>
        All.FirstOrDefault(sample => IsSameName(sample.Name, name))
        ?? All.FirstOrDefault(sample => IsSameName(sample.Name[(sample.Name.LastIndexOf('/') + 1)..], name))
        ?? FindByID(name);

    static bool IsSameName(string name, string asked) => name.Equals(asked, StringComparison.OrdinalIgnoreCase);

    /// <summary>Makes a sample of each template, and of each other method that is marked.</summary>
    static IEnumerable<Sample> FindAll()
    {
        var methods = typeof(Samples).Assembly.GetTypes().SelectMany(Templates.MakersIn).ToArray();
        var templates = methods.SelectMany(Templates.PathsOf, (method, path) => (Method: method, Path: path)).ToArray();
        var marked = methods.Except(templates.Select(template => template.Method))
            .Where(method => method.IsDefined(typeof(SampleAttribute)))
            .ToArray();
        // These templates can't be opened without a file: in place of their own sample, there is one for each file.
        var needFile = marked.Where(method => MarkOf(method).EachFileOf is not null)
            .Select(method => PathOf(method.DeclaringType!))
            .ToHashSet();

        var all = new Dictionary<string, Sample>();
        foreach (var (method, path) in templates)
            if (!needFile.Contains(path)) all.Add(path, ForTemplate(path, MarkOf(method)));
        foreach (var method in marked)
            foreach (var sample in ForMethod(method, MarkOf(method), PathOf(method.DeclaringType!)))
                all[sample.Name] = sample;
        return all.Values;

        static SampleAttribute MarkOf(MethodBase method) => method.GetCustomAttribute<SampleAttribute>() ?? new();

        // The path of the first template in the class; the name of a class that has none.
        string PathOf(Type type) => templates.FirstOrDefault(template => template.Method.DeclaringType == type).Path ?? type.Name;
    }

    /// <summary>Makes the sample of a letter, a web page or a page of a board. They are too many for <see cref="All"/>.</summary>
    static Sample? FindByID(string id)
    {
        const int anyChapter = 0;
        if (FindBoardPage() is { } boardPage)
            return MakeSample(anyChapter, () => ReasoningPanel.AtPage(boardPage.Board, boardPage.Step));
        if (Find<DATA15_ARRAY, Letter>(letter => letter.ID) is { } letter)
            return MakeSample(letter.eventid, () => BrowserMail.Sample(id));
        if (Find<DATA2_ARRAY, PageRow>(page => page.ID) is { } page)
            return MakeSample(page.eventid, () => OpenBrowser().AddNewPanel(page, asOwner: false));
        return null;

        // Such as "Board/4011:2".
        (string Board, int Step)? FindBoardPage()
        {
            if (id.Split('/', ':') is not ["Board", var name, var number] || !int.TryParse(number, out var step)) return null;
            return WindowFile.Names(Resources.Root, typeof(Board)).Contains(name) ? (name, step) : null;
        }

        T? Find<TTable, T>(Func<T, uint> idOf) where TTable : ITable<T>
        {
            // Letter and PageRow are other names of DATA15 and DATA2, and each table's file is named after its class.
            var file = TableFile.Path(Resources.Root, typeof(T).Name.ToLowerInvariant());
            return TableFile.Read<TTable>(file).items.Find(row => idOf(row).ToString() == id);
        }

        Sample MakeSample(int chapter, Action open) => new(id, DefaultDelay, () =>
        {
            OpenDesktop(Chapter.Find(chapter.ToString())?.Code ?? "");
            open();
        });
    }

    static Sample ForTemplate(string path, SampleAttribute mark) => new(path, mark.After, () => OpenTemplate(path, mark.Chapter));

    /// <summary>Makes the sample of a marked method, or one for each file if it needs one.</summary>
    /// <param name="ownPath">Path of the template in the same class.</param>
    static IEnumerable<Sample> ForMethod(MethodBase method, SampleAttribute mark, string ownPath)
    {
        // Such as "Board/4011", or "Board/4011:solved" if the mark has a name.
        if (mark.EachFileOf is { } kind)
            return WindowFile.Names(Resources.Root, kind).Select(file => MakeSample($"{kind.Name}/{file}{mark.Name}", file));

        // ":letter" makes "Dialog/mailDialog:letter". A method without a name
        // opens the template itself, in place of the template's own sample.
        var beginsWithOwnPath = mark.Name == "" || mark.Name.StartsWith(':');
        return [MakeSample(beginsWithOwnPath ? ownPath + mark.Name : mark.Name)];

        Sample MakeSample(string name, params object[] arguments) => new(name, mark.After, () =>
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
        Home.mailTip.HideMail();
        Wait(1);
    }

    /// <summary>Gives the player the clues of a chapter, and marks its boards as solved and its calls as heard.</summary>
    static void FillSave(string chapter, int found)
    {
        var player = playerdata;
        var data = gameManager.dataManager;
        player.nickname = "Wren";
        player.isstarttask = player.getMask = true;     // the case has begun, so the desktop opens without the chapter's film
        var clues = data.GetAllItems(chapter).Where(clue => RequestedClues?.Contains(clue.ID.ToString()) != false);
        var cluesByLiveRoom = clues.ToLookup(Game.Clue.IsOfLiveRoom, clue => clue.ID.ToString());
        player.itemlist = [.. cluesByLiveRoom[false].Take(found)];
        player.temporaryhopelist = [.. cluesByLiveRoom[true]];      // clues from the live room have a list of their own
        player.reasoninglist = RequestedClues is null ? [.. Chapter.Current.Row.need_reason.Ids()] : [];
        var calls = Tables.Calls.Values.Where(call => call.eventid.ToString() == chapter).Select(call => call.ID.ToString());
        var talks = WindowFile.ReadAll<Talk>(Resources.Root).Select(file => file.Content)
            .Where(talk => talk.Bank == chapter);       // a call belongs to the chapter whose voices it uses
        // The calls that were heard. They give clues, so with only some clues there were none.
        player.videotiplist = RequestedClues is null ? [.. calls, .. talks.Select(talk => talk.Id).Where(id => id != "")] : [];
        player.isYulunCourse01 = player.isYulunCourse04 = 1;        // the lessons of Public Calm were seen
        player.isYulunGameOver = true;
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
        Home.computerButtonBox.FrontTool(ComputerButtonBox.Browser);
        Wait(0.5);
        return Home.newbrowserDialog!;
    }

    public static ClueRow Clue(Func<ClueRow, bool> fits) => gameManager.dataManager.GetAllItems(Chapter.Current.Code).First(fits);
    public static PageRow Page(Func<PageRow, bool> fits) =>
        Tables.Pages.Values.First(page => page.eventid.ToString() == Chapter.Current.Code && fits(page));
    public static CallRow Call() =>
        Tables.Calls.Values.First(call => call.type == 0 && call.eventid.ToString() == Chapter.Current.Code);

    static void OpenTemplate(string path, string chapter)
    {
        var slash = path.IndexOf('/');
        var folder = path[..Math.Max(0, slash)];
        var name = path[(slash + 1)..];
        if (folder == "Browser")
        {
            OpenSite(name, chapter);
            return;
        }
        if (folder == "Animation")
        {
            var chapterOfFilm = Chapter.All.FirstOrDefault(one => one.Film?.Template == path)?.Code ?? "";
            OpenDesktop(chapter != "" ? chapter : chapterOfFilm);
            StartChapter();     // begins with the film
            return;
        }
        OpenDesktop(chapter);
        switch (folder)
        {
            case "Desktop": break;      // the desktop is already open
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
    }

    /// <summary>Starts the chapter again, with its film.</summary>
    public static void StartChapter(bool isFilmSeen = false)
    {
        Chapter.GoTo(Chapter.Current.Code);
        playerdata.getMask = isFilmSeen;
        Stage.Current.Load("homego");
    }

    /// <summary>Opens a site in the browser, as its search result does if there is one.</summary>
    static void OpenSite(string site, string chapter)
    {
        var pages = GameManager.EnsureLoaded().dataManager.dic2.Values;
        var searchResult = pages.FirstOrDefault(page => page.Kind == PageKind.Site && page.Jump == "#" + site);
        if (searchResult is null)
        {
            OpenDesktop(chapter);
            OpenBrowser().AddNewPanel(site, site, site + ".nine");
            return;
        }
        var chapterOfSite = Chapter.Find(searchResult.eventid.ToString())?.Code ?? "";
        OpenDesktop(chapter != "" ? chapter : chapterOfSite);
        OpenBrowser().AddNewPanel(searchResult, asOwner: false);
    }
}
