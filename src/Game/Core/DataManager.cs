using Data;
using Engine;

namespace Game;

/// <summary>
/// The tables of the game: every record by its key, in the order of the files, and the questions that several features ask.
/// Records are shared; nobody changes them.
/// </summary>
public sealed class DataManager : Component
{
    const float Rest = 3; // seconds left to the start-up before loading begins

    public string dataFolder = Resources.Root;

    public OrderedDictionary<string, DATA0> dic0 { get; private set; } = [];
    public OrderedDictionary<string, DATA1> dic1 { get; private set; } = [];
    public OrderedDictionary<string, DATA2> dic2 { get; private set; } = [];
    public OrderedDictionary<string, DATA3> dic3 { get; private set; } = [];
    public OrderedDictionary<string, DATA11> dic11 { get; private set; } = [];
    public OrderedDictionary<string, DATA13> dic13 { get; private set; } = [];
    public OrderedDictionary<string, DATA14> dic14 { get; private set; } = [];
    public OrderedDictionary<string, DATA14> dic14_userid { get; private set; } = [];
    public OrderedDictionary<string, DATA15> dic15 { get; private set; } = [];
    public OrderedDictionary<string, DATA16> dic16 { get; private set; } = [];
    public OrderedDictionary<string, DATA17> dic17 { get; private set; } = [];
    public OrderedDictionary<string, DATA20> dic20 { get; private set; } = [];
    public OrderedDictionary<string, DATA21> dic21 { get; private set; } = [];
    public OrderedDictionary<string, DATA22> dic22 { get; private set; } = [];
    public OrderedDictionary<string, DATA23> dic23 { get; private set; } = [];
    public OrderedDictionary<string, DATA24> dic24 { get; private set; } = [];
    public OrderedDictionary<string, DATA31> dic31 { get; private set; } = [];
    public OrderedDictionary<string, DATA33> dic33 { get; private set; } = [];
    public OrderedDictionary<string, DATA34> dic34 { get; private set; } = [];
    public OrderedDictionary<string, DATA35> dic35 { get; private set; } = [];
    public OrderedDictionary<string, DATA36> dic36 { get; private set; } = [];
    public OrderedDictionary<string, DATA37> dic37 { get; private set; } = [];
    public OrderedDictionary<string, DATA38> dic38 { get; private set; } = [];
    public OrderedDictionary<string, DATA39> dic39 { get; private set; } = [];
    public OrderedDictionary<string, DATA41> dic41 { get; private set; } = [];
    public OrderedDictionary<string, DATA42> dic42 { get; private set; } = [];
    public OrderedDictionary<string, DATA43> dic43 { get; private set; } = [];
    public OrderedDictionary<string, DATA44> dic44 { get; private set; } = [];

    /// <summary>All tables are there. The title waits for it.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Why the tables can't be loaded, and which file it is; the game can't start then.</summary>
    public string? Problem { get; private set; }
    public string ProblemFile { get; private set; } = "";

    protected override void Created() => Run(InitDataConfig());

    /// <summary>One table after the other, read and parsed beside the game so that no frame waits for it.</summary>
    Routine InitDataConfig()
    {
        yield return Rest;
        foreach (var load in Loads())
        {
            if (IsReady) yield break;
            var loading = Task.Run(load);
            yield return Until(() => loading.IsCompleted);
            if (loading.Exception is { InnerException: var error })
            {
                Problem = error!.Message;
                ProblemFile = error.Data["file"] as string ?? "";
                Log.Write(Problem);
                yield break;
            }
        }
        IsReady = true;
    }

    /// <summary>Loads everything now, for tools and tests that can't wait.</summary>
    public void LoadNow()
    {
        foreach (var load in Loads())
            load();
        IsReady = true;
    }

    IEnumerable<Action> Loads() =>
    [
        () => dic0 = Read<DATA0_ARRAY, DATA0>("data0", row => row.ID),
        () => dic1 = Read<DATA1_ARRAY, DATA1>("data1", row => row.ID),
        () => dic2 = Read<DATA2_ARRAY, DATA2>("data2", row => row.ID),
        () => dic3 = Read<DATA3_ARRAY, DATA3>("data3", row => row.ID),
        () => dic11 = Read<DATA11_ARRAY, DATA11>("data11", row => row.ID),
        () => dic13 = Read<DATA13_ARRAY, DATA13>("data13", row => row.ID),
        () =>
        {
            dic14 = Read<DATA14_ARRAY, DATA14>("data14", row => row.ID);
            dic14_userid = ByKey("data14", dic14.Values, row => row.user);
        },
        () => dic15 = Read<DATA15_ARRAY, DATA15>("data15", row => row.ID),
        () => dic16 = Read<DATA16_ARRAY, DATA16>("data16", row => row.ID),
        () => dic17 = Read<DATA17_ARRAY, DATA17>("data17", row => row.ID),
        () => dic20 = Read<DATA20_ARRAY, DATA20>("data20", row => row.ID),
        () => dic21 = Read<DATA21_ARRAY, DATA21>("data21", row => row.ID),
        () => dic22 = Read<DATA22_ARRAY, DATA22>("data22", row => row.ID),
        () => dic23 = Read<DATA23_ARRAY, DATA23>("data23", row => row.ID),
        () => dic24 = Read<DATA24_ARRAY, DATA24>("data24", row => row.ID),
        () => dic31 = Read<DATA31_ARRAY, DATA31>("data31", row => row.ID),
        () => dic33 = Read<DATA33_ARRAY, DATA33>("data33", row => row.ID),
        () => dic34 = Read<DATA34_ARRAY, DATA34>("data34", row => row.ID),
        () => dic35 = Read<DATA35_ARRAY, DATA35>("data35", row => row.ID),
        () => dic36 = Read<DATA36_ARRAY, DATA36>("data36", row => row.ID),
        () => dic37 = Read<DATA37_ARRAY, DATA37>("data37", row => row.ID),
        () => dic38 = Read<DATA38_ARRAY, DATA38>("data38", row => row.ID),
        () => dic39 = Read<DATA39_ARRAY, DATA39>("data39", row => row.ID),
        () => dic41 = Read<DATA41_ARRAY, DATA41>("data41", row => row.ID),
        () => dic42 = Read<DATA42_ARRAY, DATA42>("data42", row => row.ID),
        () => dic43 = Read<DATA43_ARRAY, DATA43>("data43", row => row.ID),
        () => dic44 = Read<DATA44_ARRAY, DATA44>("data44", row => row.id),
    ];

    public string GetDataConfigPath(string fileName) => TableFile.Path(dataFolder, fileName);

    OrderedDictionary<string, T> Read<TTable, T>(string name, Func<T, long> id) where TTable : ITable<T> =>
        ByKey(name, TableFile.Read<TTable>(GetDataConfigPath(name)).items, row => id(row).ToString());

    OrderedDictionary<string, T> ByKey<T>(string name, IEnumerable<T> rows, Func<T, string> key)
    {
        var table = new OrderedDictionary<string, T>();
        foreach (var row in rows)
            if (!table.TryAdd(key(row), row))
                throw new InvalidDataException($"The game's data file {GetDataConfigPath(name)} is damaged: {key(row)} stands in it twice. Please install the game again.")
                    { Data = { ["file"] = GetDataConfigPath(name) } };
        return table;
    }

    // Rows of one chapter. eventid is its code, such as "110001".

    static List<T> Of<T>(OrderedDictionary<string, T> table, string eventid, Func<T, int> chapter) =>
        table.Values.Where(row => chapter(row).ToString() == eventid).ToList();

    public List<DATA1> GetAllItems(string eventid) => Of(dic1, eventid, row => row.eventid);
    public List<DATA20> GetMissionItems(string eventid) => Of(dic20, eventid, row => row.eventid);
    public List<DATA33> GetAll33Items(string eventid) => Of(dic33, eventid, row => row.eventid);
    public List<DATA36> GetSurveillanceItems(string eventid) => Of(dic36, eventid, row => row.eventid);
    public List<DATA37> GetAll37Items(string eventid) => Of(dic37, eventid, row => row.eventid);
    public List<DATA44> GetAllSqlItem(string eventid) => dic44.Values.Where(person => person.@event == eventid).ToList();

    /// <summary>Accounts of the chapter and those that exist in every chapter.</summary>
    public List<DATA14> GetData14ByEventid(string eventid) =>
        dic14.Values.Where(account => account.eventid == 0 || account.eventid.ToString() == eventid).ToList();

    /// <summary>What the browser finds: pages whose search word stands in what the player typed.</summary>
    public List<DATA2> GetSearchResults(string eventid, string condition)
    {
        const int everyChapter = 111111;
        var typed = condition.ToLowerInvariant();
        return dic2.Values.Where(page => page.method != ""
            && (page.eventid == everyChapter || page.pic == "" && page.eventid.ToString() == eventid)
            && typed.Contains(I18N.instance.getValue(page.method).ToLowerInvariant(), StringComparison.Ordinal)).ToList();
    }

    /// <summary>The saved state of each goal of the chapter.</summary>
    public Dictionary<string, int> GetCurrentMissionItems(string eventid)
    {
        var states = new Dictionary<string, int>();
        foreach (var goal in GetMissionItems(eventid))
            if (playerdata.missionlist.TryGetValue(goal.ID.ToString(), out var state))
                states.Add(goal.ID.ToString(), int.Parse(state));
            else
                Log.Write("item.Key:" + goal.ID);
        return states;
    }

    /// <summary>The goal that is complete when the case is closed, or "".</summary>
    public string GetLastMissionItem(string eventid) =>
        GetMissionItems(eventid).FirstOrDefault(goal => goal.last == 2)?.ID.ToString() ?? "";

    /// <summary>Whom the player can trace: those of whom a clue is owned.</summary>
    public List<DATA36> GetShowSurveillanceItems(string eventid) => GetSurveillanceItems(eventid)
        .Where(target => gameManager.isbug || target.itemids.Ids().Any(playerdata.itemlist.Contains)).ToList();

    public Dictionary<string, DATA43> GetYulunNewsInfo(string eventid, string newsType) => Of(dic43, eventid, row => row.eventid)
        .Where(news => news.type.Replace(".0", "") == newsType).ToDictionary(news => news.ID.ToString());

    /// <summary>The person's number in the Civil Register, 0 when there is none. Of several with the same name, the last.</summary>
    public int Get44ItemID(string name, string eventID) =>
        GetAllSqlItem(eventID).LastOrDefault(person => I18N.instance.getValue(person.name0) == name)?.id ?? 0;
}
