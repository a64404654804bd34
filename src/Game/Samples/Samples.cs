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

    /// <summary>By its whole name, or by what stands behind the last "/".</summary>
    public static Sample? Named(string name) => All.FirstOrDefault(sample => Is(sample.Name, name)) ?? All.FirstOrDefault(sample => Is(sample.Name[(sample.Name.LastIndexOf('/') + 1)..], name));

    static bool Is(string name, string asked) => name.Equals(asked, StringComparison.OrdinalIgnoreCase);

    static IEnumerable<Sample> Find()
    {
        var all = new Dictionary<string, Sample>();
        foreach (var type in typeof(Samples).Assembly.GetTypes())
        {
            var methods = type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
            var paths = methods.SelectMany(PathsOf).ToArray();
            foreach (var method in methods)
            {
                var mark = method.GetCustomAttribute<SampleAttribute>();
                foreach (var path in PathsOf(method)) all.TryAdd(path, new(path, mark?.After ?? Usual, () => Show(path, mark?.Chapter ?? "")));
                if (mark is null || PathsOf(method).Any()) continue;
                foreach (var sample in Of(method, mark, paths.FirstOrDefault(type.Name))) all[sample.Name] = sample;
            }
        }
        return all.Values;
    }

    static IEnumerable<string> PathsOf(MethodInfo look) => look.GetCustomAttributes<TemplateAttribute>().Select(template => template.Path);

    static IEnumerable<Sample> Of(MethodInfo method, SampleAttribute mark, string name)
    {
        Sample Opened(string name, params object[] file) => new(name, mark.After, () =>
        {
            Desk(mark.Chapter);
            method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, file, null);
        });
        return mark.Each is { } kind ? WindowFile.Names(Resources.Root, kind).Select(file => Opened($"{kind.Name}/{file}{mark.Name}", file))
            : [Opened(mark.Name == "" || mark.Name.StartsWith(':') ? name + mark.Name : mark.Name)];
    }

    /// <summary>Opens a desktop on the last evening of a chapter: everything is found, everybody has called.</summary>
    static void Desk(string chapter)
    {
        var player = GameManager.Ready().player.playerdata;
        Chapter.GoTo(OnlyChapter ?? (chapter == "" ? FirstCase : chapter));
        player.isstarttask = player.getMask = true;
        player.itemlist = [.. gameManager.dataManager.GetAllItems(Chapter.Current.Code).Select(clue => clue.ID.ToString())];
        player.reasoninglist = [.. Chapter.Current.Row.need_reason.Ids()];
        player.videotiplist = [.. gameManager.dataManager.dic39.Keys];
        Stage.Current.Load("homego");
        Wait(0);
        gameManager.homeScene!.mailTip.HideMail();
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

    static void Show(string path, string chapter)
    {
        var (room, name) = (path[..Math.Max(0, path.IndexOf('/'))], path[(path.IndexOf('/') + 1)..]);
        if (room == "Browser") { Visit(name, chapter); return; }
        Desk(chapter);
        if (room == "Scene") Stage.Current.Load(name);
        else if (room is "Dialog" or "Chat") Windows.Open(path, isTool: true);
        else if (room != "Desktop") Alone(() => Templates.Create(path, Stage.Current.Scene));
    }

    /// <summary>Opens a site in the browser, as the search finds it where it does.</summary>
    static void Visit(string site, string chapter)
    {
        var page = GameManager.Ready().dataManager.dic2.Values.FirstOrDefault(page => page.type == 0 && page.Jump == "#" + site);
        Desk(chapter == "" && Chapter.Find(page?.eventid.ToString() ?? "") is { } own ? own.Code : chapter);
        if (page is null) Browser().AddNewPanel(site, site, site + ".nine"); else Browser().AddNewPanel(page, asOwner: false);
    }

    /// <summary>Opens something that needs no desk.</summary>
    static void Alone(Action open)
    {
        Stage.Current.Scene.DestroyChildren();
        open();
    }
}
