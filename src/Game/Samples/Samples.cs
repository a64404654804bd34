using System.Reflection;
using Data;
using Engine;

namespace Game;

/// <summary>Every screen of the game alone: each template has a sample, and so has whatever else carries the mark.</summary>
public static class Samples
{
    const string FirstCase = "110001";
    internal const float Usual = 3;

    /// <summary>Opens every desktop in this chapter, whatever a sample asks for.</summary>
    public static string? OnlyChapter { get; set; }

    /// <summary>All of them, by name.</summary>
    public static IReadOnlyList<Sample> All => field ??= [.. Find().OrderBy(sample => sample.Name, StringComparer.Ordinal)];

    /// <summary>By its whole name, or by what stands behind the last "/"; a letter or a page by its number, also a page of a board, `Board/4011:2`.</summary>
    public static Sample? Named(string name) => All.FirstOrDefault(sample => Is(sample.Name, name)) ?? All.FirstOrDefault(sample => Is(sample.Name[(sample.Name.LastIndexOf('/') + 1)..], name)) ?? OfRow(name);

    static bool Is(string name, string asked) => name.Equals(asked, StringComparison.OrdinalIgnoreCase);

    static IEnumerable<Sample> Find()
    {
        var methods = typeof(Samples).Assembly.GetTypes().SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)).ToArray();
        var looks = methods.SelectMany(Templates.PathsOf, (look, path) => (Look: look, Path: path)).ToArray();
        var all = looks.ToDictionary(look => look.Path, look => OfTemplate(look.Path, look.Look.GetCustomAttribute<SampleAttribute>() ?? new()));
        foreach (var method in methods.Except(looks.Select(look => look.Look)))
        {
            if (method.GetCustomAttribute<SampleAttribute>() is not { } mark) continue;
            var own = looks.FirstOrDefault(look => look.Look.DeclaringType == method.DeclaringType).Path ?? method.DeclaringType!.Name;
            if (mark.Each is not null) all.Remove(own);     // it is nothing without a file
            foreach (var sample in OfMethod(method, mark, own)) all[sample.Name] = sample;
        }
        return all.Values;
    }

    /// <summary>There are too many for <see cref="All"/>.</summary>
    static Sample? OfRow(string id)
    {
        T? Find<TTable, T>(Func<T, uint> number) where TTable : ITable<T> =>
            TableFile.Read<TTable>(TableFile.Path(Resources.Root, typeof(T).Name.ToLowerInvariant())).items.Find(row => number(row).ToString() == id);
        Sample In(int chapter, Action open) => new(id, Usual, () => { Desk(Chapter.Find(chapter.ToString())?.Code ?? ""); open(); });
        if (id.Split('/', ':') is ["Board", var board, var number] && WindowFile.Names(Resources.Root, typeof(Board)).Contains(board) && int.TryParse(number, out var step))
            return In(0, () => ReasoningPanel.AtPage(board, step));
        return Find<DATA15_ARRAY, Letter>(letter => letter.ID) is { } letter ? In(letter.eventid, () => BrowserMail.Sample(id))
            : Find<DATA2_ARRAY, PageRow>(page => page.ID) is { } page ? In(page.eventid, () => Browser().AddNewPanel(page, asOwner: false))
            : null;
    }

    static Sample OfTemplate(string path, SampleAttribute mark) => new(path, mark.After, () => Show(path, mark.Chapter));

    static IEnumerable<Sample> OfMethod(MethodInfo method, SampleAttribute mark, string own)
    {
        Sample Opened(string name, params object[] file) => new(name, mark.After, () =>
        {
            Desk(mark.Chapter);
            method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, file, null);
        });
        return mark.Each is { } kind ? WindowFile.Names(Resources.Root, kind).Select(file => Opened($"{kind.Name}/{file}{mark.Name}", file))
            : [Opened(mark.Name == "" || mark.Name.StartsWith(':') ? own + mark.Name : mark.Name)];
    }

    /// <summary>Opens a desktop on the last evening of a chapter: everything is found, everybody has called, and the letters are there.</summary>
    /// <param name="found">How many clues, when not all.</param>
    public static void Desk(string chapter, int found = int.MaxValue)
    {
        var (player, data) = (GameManager.Ready().player.playerdata, gameManager.dataManager);
        var code = Chapter.GoTo(OnlyChapter ?? (chapter == "" ? FirstCase : chapter)).Code;
        player.nickname = "Wren";
        player.isstarttask = player.getMask = true;
        var ofLiveRoom = data.GetAllItems(code).ToLookup(Game.Clue.IsOfLiveRoom, clue => clue.ID.ToString());
        player.itemlist = [.. ofLiveRoom[false].Take(found)];
        player.temporaryhopelist = [.. ofLiveRoom[true]];
        player.reasoninglist = [.. Chapter.Current.Row.need_reason.Ids()];
        player.videotiplist = [.. data.dic39.Values.Where(call => call.eventid.ToString() == code).Select(call => call.ID.ToString()), .. WindowFile.All<Talk>(Resources.Root).Where(talk => talk.Content is { Id: not "" } call && call.Bank == code).Select(talk => talk.Content.Id)];
        player.isYulunCourse01 = player.isYulunCourse04 = 1;
        player.isYulunGameOver = true;
        Stage.Current.Load("homego");
        Wait(0);
        var home = gameManager.homeScene!;
        home.due.Happen(playerdata.due!.Where(left => left.Kind is Outcome.Mail or Outcome.Clues));
        home.mailTip.HideMail();
        Wait(1);
    }

    /// <summary>Lets the game's time pass, for what has to come first.</summary>
    public static void Wait(double seconds)
    {
        do Stage.Current.Step(); while ((seconds -= Clock.Step) > 0);
    }

    /// <summary>Opens the browser, at its first page.</summary>
    public static NewBrowserDialog Browser()
    {
        gameManager.homeScene!.computerButtonBox.FrontTool(ComputerButtonBox.Browser);
        Wait(0.5);
        return gameManager.homeScene.newbrowserDialog!;
    }

    /// <summary>The first clue of this chapter that fits; the first page that the search finds; the first call.</summary>
    public static ClueRow Clue(Func<ClueRow, bool> fits) => gameManager.dataManager.GetAllItems(Chapter.Current.Code).First(fits);
    public static PageRow Page(Func<PageRow, bool> fits) => gameManager.dataManager.dic2.Values.First(page => page.eventid.ToString() == Chapter.Current.Code && fits(page));
    public static DATA39 Call() => gameManager.dataManager.dic39.Values.First(call => call.type == 0 && call.eventid.ToString() == Chapter.Current.Code);

    static void Show(string path, string chapter)
    {
        var (room, name) = (path[..Math.Max(0, path.IndexOf('/'))], path[(path.IndexOf('/') + 1)..]);
        if (room == "Browser") { Visit(name, chapter); return; }
        Desk(chapter != "" ? chapter : Chapter.All.FirstOrDefault(chapter => chapter.Film?.Template == path)?.Code ?? "");
        switch (room)
        {
            case "Desktop": break;      // it lies there
            case "Dialog" or "Chat" or "Livebroadcasting": Windows.Open(path, isTool: true); break;
            case "Scene": Stage.Current.Load(name); break;
            case "Canvas":
                Stage.Current.Load("start");
                Wait(0);
                gameManager.startAniManager!.ChangeScene(name, false);
                break;
            case "Animation": Begin(); break;
            default:
                Stage.Current.Scene.DestroyChildren();
                Templates.Create(path, Stage.Current.Scene);
                break;
        }
    }

    /// <summary>Begins the chapter anew, with its film.</summary>
    public static void Begin(bool isFilmSeen = false)
    {
        Chapter.GoTo(Chapter.Current.Code);
        playerdata.getMask = isFilmSeen;
        Stage.Current.Load("homego");
    }

    /// <summary>Opens a site in the browser, as the search finds it where it does.</summary>
    static void Visit(string site, string chapter)
    {
        var page = GameManager.Ready().dataManager.dic2.Values.FirstOrDefault(page => page.type == 0 && page.Jump == "#" + site);
        Desk(chapter == "" && Chapter.Find(page?.eventid.ToString() ?? "") is { } own ? own.Code : chapter);
        if (page is null) Browser().AddNewPanel(site, site, site + ".nine"); else Browser().AddNewPanel(page, asOwner: false);
    }
}
