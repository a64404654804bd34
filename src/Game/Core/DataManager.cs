namespace Game;

/// <summary>
/// The game's tables: every row by its key, in the order of the file, and
/// queries that several features share. Rows are shared and must not be changed.
/// </summary>
public sealed class DataManager : Component
{
    /// <summary>Seconds after the start before loading begins, so that the start-up runs smoothly.</summary>
    const float LoadDelay = 3;

    public string dataFolder = Resources.Root;

    public OrderedDictionary<string, DATA0> dic0 { get; private set; } = [];
    public OrderedDictionary<string, ClueRow> dic1 { get; private set; } = [];
    public OrderedDictionary<string, PageRow> dic2 { get; private set; } = [];
    public OrderedDictionary<string, DisguiseRow> dic3 { get; private set; } = [];
    public OrderedDictionary<string, ChapterRow> dic11 { get; private set; } = [];
    public OrderedDictionary<string, ArticleRow> dic13 { get; private set; } = [];
    public OrderedDictionary<string, Account> dic14 { get; private set; } = [];
    public OrderedDictionary<string, Account> dic14_userid { get; private set; } = [];
    public OrderedDictionary<string, Letter> dic15 { get; private set; } = [];
    public OrderedDictionary<string, PostRow> dic16 { get; private set; } = [];
    public OrderedDictionary<string, CommentRow> dic17 { get; private set; } = [];
    public OrderedDictionary<string, QuestionRow> dic20 { get; private set; } = [];
    public OrderedDictionary<string, ReportRow> dic21 { get; private set; } = [];
    public OrderedDictionary<string, RecordedMessageRow> dic22 { get; private set; } = [];
    public OrderedDictionary<string, FriendRow> dic23 { get; private set; } = [];
    public OrderedDictionary<string, LiveMessageRow> dic24 { get; private set; } = [];
    public OrderedDictionary<string, PersonRow> dic31 { get; private set; } = [];
    public OrderedDictionary<string, TargetRow> dic33 { get; private set; } = [];
    public OrderedDictionary<string, LinkRow> dic34 { get; private set; } = [];
    public OrderedDictionary<string, PhoneFileRow> dic35 { get; private set; } = [];
    public OrderedDictionary<string, TrackedRow> dic36 { get; private set; } = [];
    public OrderedDictionary<string, Contact> dic37 { get; private set; } = [];
    public OrderedDictionary<string, PhoneLine> dic38 { get; private set; } = [];
    public OrderedDictionary<string, CallRow> dic39 { get; private set; } = [];
    public OrderedDictionary<string, DATA41> dic41 { get; private set; } = [];
    public OrderedDictionary<string, ServerFileRow> dic42 { get; private set; } = [];
    public OrderedDictionary<string, NewsCardRow> dic43 { get; private set; } = [];
    public OrderedDictionary<string, CitizenRow> dic44 { get; private set; } = [];

    // --- loading -----------------------------------------------------------------------------------------------

    /// <summary>True once all tables are loaded. The title waits for this.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Why the tables can't be loaded, or null. The game can't start then.</summary>
    public string? Problem { get; private set; }
    public string ProblemFile { get; private set; } = "";

    protected override void Created() => Run(InitDataConfig());

    /// <summary>Loads one table after the other in the background, so that no frame waits.</summary>
    Routine InitDataConfig()
    {
        yield return LoadDelay;
        foreach (var load in LoadSteps())
        {
            if (IsReady) yield break;    // LoadNow was called meanwhile
            var loading = Task.Run(load);
            yield return loading;
            if (loading.Exception is { } failure)
            {
                ReportProblem(failure.InnerException!);
                yield break;
            }
        }
        IsReady = true;
    }

    void ReportProblem(Exception error)
    {
        Problem = error.Message;
        ProblemFile = error.Data["file"] as string ?? "";       // set by the methods that make these errors
        Log.Write(Problem);
    }

    /// <summary>Loads all tables before it returns; for tools and tests.</summary>
    public void LoadNow()
    {
        foreach (var load in LoadSteps()) load();
        IsReady = true;
    }

    /// <summary>The steps of loading: the files are checked, then each table is read.</summary>
    Action[] LoadSteps() =>
    [
        CheckFiles,
        () => dic0 = Read<DATA0_ARRAY, DATA0>(row => row.ID),
        () => dic1 = Read<DATA1_ARRAY, ClueRow>(row => row.ID),
        () => dic2 = Read<DATA2_ARRAY, PageRow>(row => row.ID),
        () => dic3 = Read<DATA3_ARRAY, DisguiseRow>(row => row.ID),
        () => dic11 = Read<DATA11_ARRAY, ChapterRow>(row => row.ID),
        () => dic13 = Read<DATA13_ARRAY, ArticleRow>(row => row.ID),
        () => dic14 = Read<DATA14_ARRAY, Account>(row => row.ID),
        () => dic15 = Read<DATA15_ARRAY, Letter>(row => row.ID),
        () => dic16 = Read<DATA16_ARRAY, PostRow>(row => row.ID),
        () => dic17 = Read<DATA17_ARRAY, CommentRow>(row => row.ID),
        () => dic20 = Read<DATA20_ARRAY, QuestionRow>(row => row.ID),
        () => dic21 = Read<DATA21_ARRAY, ReportRow>(row => row.ID),
        () => dic22 = Read<DATA22_ARRAY, RecordedMessageRow>(row => row.ID),
        () => dic23 = Read<DATA23_ARRAY, FriendRow>(row => row.ID),
        () => dic24 = Read<DATA24_ARRAY, LiveMessageRow>(row => row.ID),
        () => dic31 = Read<DATA31_ARRAY, PersonRow>(row => row.ID),
        () => dic33 = Read<DATA33_ARRAY, TargetRow>(row => row.ID),
        () => dic34 = Read<DATA34_ARRAY, LinkRow>(row => row.ID),
        () => dic35 = Read<DATA35_ARRAY, PhoneFileRow>(row => row.ID),
        () => dic36 = Read<DATA36_ARRAY, TrackedRow>(row => row.ID),
        () => dic37 = Read<DATA37_ARRAY, Contact>(row => row.ID),
        () => dic38 = Read<DATA38_ARRAY, PhoneLine>(row => row.ID),
        () => dic39 = Read<DATA39_ARRAY, CallRow>(row => row.ID),
        () => dic41 = Read<DATA41_ARRAY, DATA41>(row => row.ID),
        () => dic42 = Read<DATA42_ARRAY, ServerFileRow>(row => row.ID),
        () => dic43 = Read<DATA43_ARRAY, NewsCardRow>(row => row.ID),
        () => dic44 = Read<DATA44_ARRAY, CitizenRow>(row => row.id),
        () => dic14_userid = BuildTable("data14", dic14.Values, row => row.user),     // the accounts by user name
        MapTextsToClues,
        // Otherwise the first call or the first save would wait for these.
        () => _ = Rules,        // the first access reads the file
        WindowFile.PrepareSerializers,
        SaveFile.PrepareSerializer,
    ];

    /// <summary>The data folder whose files were found undamaged, so that they are checked only once.</summary>
    static string? checkedFolder;

    /// <summary>Throws an error if a file of the game is damaged or missing.</summary>
    void CheckFiles()
    {
        if (checkedFolder == dataFolder) return;
        var damagedFile = Manifest.FindDamaged(dataFolder);
        if (damagedFile is not null) throw DamageError(damagedFile, "it isn't as it was installed");
        checkedFolder = dataFolder;
    }

    static InvalidDataException DamageError(string file, string why) =>
        new($"The game's data file {file} is damaged: {why}. Please install the game again.") { Data = { ["file"] = file } };

    /// <summary>Reads the table with this type of rows: those of type DATA15 (Letter) are in the file "data15".</summary>
    OrderedDictionary<string, T> Read<TTable, T>(Func<T, long> idOf) where TTable : ITable<T>
    {
        var fileName = typeof(T).Name.ToLowerInvariant();
        var rows = TableFile.Read<TTable>(GetDataConfigPath(fileName)).items;
        return BuildTable(fileName, rows, row => idOf(row).ToString());
    }

    /// <summary>Makes a table of rows by their keys. Throws an error that names the file if two rows have the same key.</summary>
    OrderedDictionary<string, T> BuildTable<T>(string fileName, IEnumerable<T> rows, Func<T, string> keyOf)
    {
        var table = new OrderedDictionary<string, T>();
        foreach (var row in rows)
        {
            var key = keyOf(row);
            if (!table.TryAdd(key, row)) throw DamageError(GetDataConfigPath(fileName), $"{key} stands in it twice");
        }
        return table;
    }

    public string GetDataConfigPath(string fileName) => TableFile.Path(dataFolder, fileName);

    // --- what isn't in the tables ------------------------------------------------------------------------------

    /// <summary>The places of a picture that show something when the player looks closely.</summary>
    public CloseUp[] GetCloseUps(string picture) => CloseUps.GetValueOrDefault(picture, []);
    Dictionary<string, CloseUp[]> CloseUps => field ??= CloseUp.Read(dataFolder);

    /// <summary>The rules of all chapters: what follows from which event. See <see cref="Consequences"/>.</summary>
    public RuleBook Rules => field ??= RuleBook.Read(dataFolder);

    /// <summary>Id of the clue that a text or a picture contains, or "".</summary>
    public string FindClue(string text) => clueOfText.GetValueOrDefault(text, "");
    Dictionary<string, string> clueOfText = [];

    /// <summary>Notes for <see cref="FindClue"/> which clue each text or picture contains. The clue's row names it.</summary>
    void MapTextsToClues()
    {
        var cluesWithSource = dic1.Values.Where(clue => clue.sources != "");
        clueOfText = cluesWithSource.ToDictionary(clue => clue.sources, clue => clue.ID.ToString());
    }

    // --- rows of one chapter -----------------------------------------------------------------------------------

    // eventid is the chapter's code, such as "110001".

    static List<T> RowsOfChapter<T>(OrderedDictionary<string, T> table, string eventid, Func<T, int> chapter) =>
        table.Values.Where(row => chapter(row).ToString() == eventid).ToList();

    /// <summary>All clues of a chapter.</summary>
    public List<ClueRow> GetAllItems(string eventid) => RowsOfChapter(dic1, eventid, row => row.eventid);

    /// <summary>The questions of a case.</summary>
    public List<QuestionRow> GetMissionItems(string eventid) => RowsOfChapter(dic20, eventid, row => row.eventid);

    /// <summary>The servers and telephones that can be broken into.</summary>
    public List<TargetRow> GetAll33Items(string eventid) => RowsOfChapter(dic33, eventid, row => row.eventid);

    /// <summary>The people who can be tracked.</summary>
    public List<TrackedRow> GetSurveillanceItems(string eventid) => RowsOfChapter(dic36, eventid, row => row.eventid);

    /// <summary>The contacts on the telephone.</summary>
    public List<Contact> GetAll37Items(string eventid) => RowsOfChapter(dic37, eventid, row => row.eventid);

    /// <summary>The people in the Civil Register.</summary>
    public List<CitizenRow> GetAllSqlItem(string eventid) => dic44.Values.Where(person => person.@event == eventid).ToList();

    /// <summary>Accounts of this chapter, and those that exist in every chapter.</summary>
    public List<Account> GetData14ByEventid(string eventid) =>
        dic14.Values.Where(account => account.eventid == 0 || account.eventid.ToString() == eventid).ToList();

    /// <summary>
    /// Pages that the browser's search finds: the input contains their search word or is
    /// the last part of their address, and the player owns the clues that they require.
    /// </summary>
    public List<PageRow> GetSearchResults(string eventid, string condition)
    {
        const int everyChapter = 111111;
        var typed = condition.Trim().ToLowerInvariant();
        return dic2.Values.Where(page => IsInChapter(page) && HasRequiredClues(page) && FitsInput(page)).ToList();

        bool IsInChapter(PageRow page)
        {
            if (page.eventid == everyChapter) return true;
            // Of the pages that belong to one chapter, those with a picture are found only by the image search.
            var isOnlyInImageSearch = page.pic != "";
            return !isOnlyInImageSearch && page.eventid.ToString() == eventid;
        }

        static bool HasRequiredClues(PageRow page) => playerdata.ContainItemList(page.point.Ids());

        bool FitsInput(PageRow page)
        {
            var searchWord = I18N.Say(page.method).ToLowerInvariant();
            if (searchWord == "") return false;     // only links lead to the page
            var hasSearchWord = typed.Contains(searchWord, StringComparison.Ordinal);
            return hasSearchWord || I18N.Say(page.URL).EndsWith("/" + typed, StringComparison.Ordinal);
        }
    }

    /// <summary>Id of the question that is answered by closing the case, or "".</summary>
    public string GetLastMissionItem(string eventid)
    {
        const int answeredByClosing = 2;
        var question = GetMissionItems(eventid).Find(row => row.last == answeredByClosing);
        return question?.ID.ToString() ?? "";
    }

    /// <summary>People whom the player can track, because a clue about them is owned. In test mode all people.</summary>
    /// <param name="byCamera">True for people who are tracked by street
    /// cameras, false for those whose telephone is located.</param>
    public List<TrackedRow> GetShowSurveillanceItems(string eventid, bool byCamera = false)
    {
        return GetSurveillanceItems(eventid).Where(target => IsKnown(target) && IsTrackedByCamera(target) == byCamera).ToList();

        static bool IsKnown(TrackedRow target) => gameManager.IsTestMode || target.itemids.Ids().Any(Clue.IsOwned);
        // Only a located telephone has a route.
        static bool IsTrackedByCamera(TrackedRow target) => !WindowFile.Exists<Route>(Resources.Root, target.ID.ToString());
    }

    /// <summary>The cards of the opinion game of one type, by their ids. Older tables write the type "1" as "1.0".</summary>
    public Dictionary<string, NewsCardRow> GetYulunNewsInfo(string eventid, string newsType)
    {
        var cards = RowsOfChapter(dic43, eventid, row => row.eventid);
        return cards.Where(card => card.type.WithoutPointZero() == newsType).ToDictionary(card => card.ID.ToString());
    }

    /// <summary>Id of the person in the Civil Register, or 0. If several have this name, the last one.</summary>
    public int Get44ItemID(string name, string eventID) =>
        GetAllSqlItem(eventID).LastOrDefault(person => I18N.Say(person.name0) == name)?.id ?? 0;
}
