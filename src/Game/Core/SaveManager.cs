using System.Text;

namespace Game;

/// <summary>
/// Saves the player's progress: one automatic save, written after every important change, and manual
/// saves in a folder of their own. A crash, a full disk or a damaged file never costs the last good save.
/// </summary>
public sealed class SaveManager(Player player) : Component
{
    internal const string AutoSave = "AutoSaveData.es3";

    // Reasons for which an automatic save is set aside: it gets a name with the reason, and is listed in the menu "Load".
    const string Replaced = "other", Damaged = "damaged";

    /// <summary>Minimum seconds between two automatic saves.</summary>
    const double SaveInterval = 0.3;

    /// <summary>Seconds until a failed save is tried again.</summary>
    const double RetryDelay = 30;

    double nextSaveTime = double.NegativeInfinity;      // the earliest time of the next automatic save
    bool isSavePending;         // true from a request until writing begins, and after a failure
    Task? writeTask;            // writes in the background, because a disk may take longer than a frame

    /// <summary>Digest of the automatic save when it was last loaded or written here; "" before that.</summary>
    string loadedDigest = "";

    /// <summary>
    /// True once the automatic save was loaded or written here. Its state is then in memory, so the next save may replace it.
    /// </summary>
    bool IsAutoSaveLoaded => loadedDigest != "";

    internal static string AutoPath => PathOf(AutoSave);
    static string BackupPath => AutoPath + ".bak";

    /// <summary>The newest state until it replaces the automatic save. If the game is killed before, the file remains.</summary>
    static string TemporaryPath => SafeFile.TemporaryPath(AutoPath);

    internal static string ManualFolder => Path.Combine(UserFolder.Path, "ManualSave");

    /// <summary>
    /// Automatic saves, and those that were set aside, are in the player's folder.
    /// Their names begin with <see cref="AutoSave"/>, unlike those of manual saves.
    /// </summary>
    static string PathOf(string save) => Path.Combine(save.StartsWith(AutoSave) ? UserFolder.Path : ManualFolder, save);

    /// <summary>Raised with the reason when a save couldn't be written. The last good one still exists.</summary>
    public event Action<string>? SaveFailed;

    /// <summary>Raised when writing begins.</summary>
    public event Action? Saving;

    /// <summary>Raised when the automatic save has been written.</summary>
    public event Action? Saved;

    /// <summary>
    /// Path of an automatic save that is damaged beyond repair, like its
    /// backup; "" if there is none. Reset by the next successful save.
    /// </summary>
    public string DamagedSave { get; private set; } = "";

    /// <summary>
    /// True if the automatic save comes from a newer version of the game.
    /// It is left unchanged, and set aside before another one is written.
    /// </summary>
    public bool IsFromNewerVersion { get; private set; }

    /// <summary>
    /// True if another program had locked the automatic save when it was read. It is set aside before another one is written.
    /// </summary>
    public bool IsSaveLocked => isSaveLocked;
    bool isSaveLocked;

    /// <summary>True if the automatic save was damaged, and its backup is played. Reset by the next successful save.</summary>
    public bool UsedBackup { get; private set; }

    /// <summary>True if the backup was damaged, too, and a readable part is played. Reset by the next successful save.</summary>
    public bool UsedDamaged { get; private set; }

    protected override void Created()
    {
        Stage.Current.SceneUnloading += FinishSaving;
        Stage.Current.Ending += FinishSaving;
    }

    protected override void Destroyed()
    {
        Stage.Current.SceneUnloading -= FinishSaving;
        Stage.Current.Ending -= FinishSaving;
    }

    // --- panels over every scene -------------------------------------------------------------------------------

    public void ShowSettingPanel()
    {
        gameManager.CancelDrag();
        gameManager.setting.Active = true;
    }

    public void ShowChoiceLevel() => OpenPanel<ChoiceLevel>();
    public void ShowPausePanel() => OpenPanel<PausePanel>();

    /// <param name="type">What the saves are opened for: SavePanel.Load, Save or ChapterEnd.</param>
    /// <param name="closed">Called when the player closes the saves.</param>
    public void ShowSavePanel(int type, Action? closed = null) => OpenPanel<SavePanel>()?.Init(type, closed);

    /// <summary>Opens a panel, or returns null if it is open already.</summary>
    static T? OpenPanel<T>() where T : Component
    {
        if (gameManager.panels.GetBelow<T>().Any()) return null;
        gameManager.CancelDrag();
        return Templates.Create<T>(gameManager.panels);
    }

    // --- another player, save or chapter -----------------------------------------------------------------------

    /// <summary>
    /// Replaces the current player's state, for another save, chapter or player. First keeps the old state as a save in the menu
    /// "Load". The records of all chapters are carried over. Returns false without a change if the old state can't be saved.
    /// </summary>
    /// <param name="next">The save that the change loads, if there is one.</param>
    public bool ReplacePlayer(Action change, PlayerData? next = null)
    {
        if (!TryFinishSaving() || !TryKeepCurrent(next)) return false;
        var records = getAllLevelInfo();
        change();
        player.playerdata.alllevelinfo = records;
        SavePlayerData();
        return true;
    }

    /// <summary>Continues with the state in a save. Returns false if the current state can't be kept.</summary>
    bool ReplacePlayerBy(PlayerData saved) => ReplacePlayer(() => Load(saved), next: saved);

    /// <summary>Continues with this state. If it is that of the automatic save, the next save may replace the file.</summary>
    void Load(PlayerData saved)
    {
        player.playerdata = saved;
        var isAutoSave = saved.Digest == SaveFile.DigestOf(AutoPath);
        if (isAutoSave) loadedDigest = saved.Digest;
    }

    /// <summary>Saves the current state for the menu "Load", if no save has its progress. Returns false if that fails.</summary>
    /// <param name="next">The save that is about to be loaded, if there is one.</param>
    bool TryKeepCurrent(PlayerData? next)
    {
        var played = player.playerdata;
        if (!played.HasProgress) return true;
        var saves = GetAllSaveList();
        if (next is not null) saves.Add(next);      // it may be the automatic save, which isn't in the list
        if (saves.Exists(save => SaveFile.HaveSameProgress(save, played))) return true;
        // Writes the state instead of copying the automatic save, which may be locked, damaged, or from another machine.
        return TryFileChange(() => SaveFile.Write(NewPathInLoadMenu(), played));
    }

    /// <summary>Returns an unused path for an automatic save that is to be listed in the menu "Load".</summary>
    static string NewPathInLoadMenu() => SafeFile.PathAside(AutoPath, Replaced);

    /// <summary>Loads a save and opens its desktop. Returns false if the current state can't be kept.</summary>
    public bool LoginSystem(PlayerData saved)
    {
        if (!ReplacePlayerBy(saved)) return false;
        gameManager.musicManager.Stop();
        gameManager.panels.DestroyChildren();
        Stage.Current.Load("loading");
        return true;
    }

    /// <summary>Starts with a new player, and saves at once. Returns false if the current state can't be kept.</summary>
    public bool CreateNewPlayer(string playername)
    {
        var newPlayer = PlayerData.CreateNewPlayerData(playername);
        if (!ReplacePlayer(() => player.playerdata = newPlayer)) return false;
        WriteInBackground();
        return true;
    }

    // --- writing the automatic save ----------------------------------------------------------------------------

    /// <summary>Saves before the player leaves the game or the desktop. At the title there is nothing to save.</summary>
    public void SaveBeforeLeaving()
    {
        if (GameManager.IsInChapter) SavePlayerData();
    }

    /// <summary>
    /// Requests an automatic save, which includes all changes of the current
    /// frame. It is written at once, or 0.3 s after the previous one.
    /// </summary>
    public void SavePlayerData(bool isshowlogo = false) => isSavePending = true;

    /// <summary>Reports a save that has been written in the background, and begins to write a requested one.</summary>
    protected override void Frame()
    {
        if (writeTask is { IsCompleted: true }) EndWriting();
        var canWrite = writeTask is null && Clock.AppTime >= nextSaveTime;
        if (isSavePending && canWrite) WriteInBackground();
    }

    /// <summary>Starts writing the automatic save. The game continues meanwhile, and <see cref="Frame"/> sees the end.</summary>
    void WriteInBackground()
    {
        BeginWriting();
        var isWritten = Coroutine.TryAwait(writeTask!);     // waits only in tests, whose time is simulated
        if (isWritten) EndWriting();
    }

    /// <summary>Writes a requested save at once: before the scene changes, the state is replaced, or the game ends.</summary>
    public void FinishSaving()
    {
        if (writeTask is not null) EndWriting();
        if (!isSavePending) return;
        BeginWriting();
        EndWriting();
    }

    /// <summary>Writes a requested save at once. Returns false if that fails, so that progress is only in memory.</summary>
    public bool TryFinishSaving()
    {
        FinishSaving();
        return !isSavePending;
    }

    /// <summary>Begins to write the automatic save on another thread. <see cref="EndWriting"/> handles the result.</summary>
    void BeginWriting()
    {
        var couldNotLoad = !IsAutoSaveLoaded && (IsFromNewerVersion || IsSaveLocked);
        if (couldNotLoad) KeepBackupAndTemporaryFile();
        player.playerdata.savetime = Now;
        Saving?.Invoke();
        isSavePending = false;
        var contents = SaveFile.Serialize(player.playerdata);
        var newDigest = player.playerdata.Digest;       // Serialize has updated it
        writeTask = Task.Run(() => WriteAutoSave(contents, newDigest));
    }

    /// <summary>Sets the backup and the temporary file aside, which the next automatic save would replace.</summary>
    static void KeepBackupAndTemporaryFile()
    {
        SetAside(BackupPath, Replaced);
        SetAside(TemporaryPath, Replaced);
    }

    /// <summary>Writes the automatic save. The old file becomes the backup; one that was never loaded is set aside.</summary>
    void WriteAutoSave(byte[] contents, string newDigest)
    {
        if (IsAutoSaveLoaded)
        {
            SafeFile.Write(AutoPath, contents, backup: BackupPath);
            KeepForeignBackup();
        }
        else SafeFile.Write(AutoPath, contents, backup: NewPathInLoadMenu());
        loadedDigest = newDigest;       // what is written here counts as loaded
    }

    /// <summary>
    /// Sets the backup aside, before the next save replaces it, if another machine that uses the same folder has written it.
    /// </summary>
    void KeepForeignBackup()
    {
        var isOwnBackup = SaveFile.DigestOf(BackupPath) == loadedDigest;
        if (!isOwnBackup) SetAside(BackupPath, Replaced);
    }

    /// <summary>Waits until the save is written, and reports the result. After a failure it is written again later.</summary>
    void EndWriting()
    {
        var task = writeTask!;
        writeTask = null;
        var isWritten = TryFileChange(() => task.GetAwaiter().GetResult());     // waits, and throws the task's error
        nextSaveTime = Clock.AppTime + SaveInterval;
        if (!isWritten)
        {
            nextSaveTime += RetryDelay;
            isSavePending = true;
            return;
        }
        ForgetLoadProblems();
        Saved?.Invoke();
    }

    /// <summary>Resets what the title warns of, once a good automatic save has replaced the one that caused it.</summary>
    void ForgetLoadProblems()
    {
        IsFromNewerVersion = isSaveLocked = UsedBackup = UsedDamaged = false;
        DamagedSave = "";
    }

    /// <summary>Runs a change of files. Returns false if it fails.</summary>
    /// <param name="isReported">True to tell the player that the progress couldn't be saved.</param>
    bool TryFileChange(Action change, bool isReported = true)
    {
        try
        {
            change();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Write("Saving failed: " + error.Message);
            if (isReported) SaveFailed?.Invoke(error.Message);
            return false;
        }
    }

    // --- reading the automatic save ----------------------------------------------------------------------------

    public bool IsHasAutoSave() => IsAutoSaveLoaded || GetAutoSaveItem() is not null;

    /// <summary>Loads the automatic save, if there is one. Once it is loaded, loads it again only if the file is newer.</summary>
    public void LoadAutoData()
    {
        if (IsAutoSaveLoaded) LoadIfNewer();
        else if (GetAutoSaveItem() is { } saved)
        {
            player.playerdata = saved;
            loadedDigest = saved.Digest;
        }
    }

    /// <summary>
    /// Loads the automatic save if another machine, or another copy of the game, has continued it since it was last loaded or
    /// written here. If this game has a save to write, that comes first: the other one is then listed in the menu "Load".
    /// </summary>
    void LoadIfNewer()
    {
        if (!TryFinishSaving()) return;
        var saved = SaveFile.Read(AutoPath);
        if (saved is null || saved.IsDamaged || saved.IsFromNewerVersion) return;
        var isOtherSave = saved.Digest != loadedDigest;
        var isOlder = saved.savetime < player.playerdata.savetime;
        if (isOtherSave && !isOlder) ReplacePlayerBy(saved);
    }

    /// <summary>
    /// Returns the newest state that can be played, after finishing a save that was interrupted. Returns null if there is
    /// none: <see cref="IsSaveLocked"/>, <see cref="IsFromNewerVersion"/> and <see cref="DamagedSave"/> then say why.
    /// </summary>
    public PlayerData? GetAutoSaveItem()
    {
        if (!TryFinishSaving()) return player.playerdata;     // the newest state, which can't be written
        var unfinished = SaveFile.Read(TemporaryPath, out isSaveLocked);        // exists if the game was killed while saving
        if (isSaveLocked) return null;
        if (unfinished is null || TryFinishInterruptedSave(unfinished)) return ReadSaveOrBackup();

        // The automatic save is locked. The newer state is played from its temporary file, if this version can.
        if (unfinished.IsFromNewerVersion) return ReadSaveOrBackup();
        isSaveLocked = true;
        return unfinished;
    }

    /// <summary>
    /// Replaces the automatic save by the state that the game was writing when it was killed, or sets
    /// that state aside if it is damaged or older. Returns false if the automatic save is locked.
    /// </summary>
    bool TryFinishInterruptedSave(PlayerData unfinished)
    {
        if (unfinished.IsDamaged || IsOlderThanAutoSave(unfinished))
        {
            SetAside(TemporaryPath, Replaced);
            return true;
        }
        SetAside(AutoPath, Replaced);
        return TryFileChange(() => File.Move(TemporaryPath, AutoPath), isReported: false);
    }

    static bool IsOlderThanAutoSave(PlayerData other) =>
        SaveFile.Read(AutoPath) is { IsDamaged: false } saved && other.savetime < saved.savetime;

    /// <summary>
    /// Returns the automatic save if it is intact, or else its backup if that is intact, or else the
    /// readable part of one of them. Returns null if nothing can be read, or one of them is locked.
    /// </summary>
    PlayerData? ReadSaveOrBackup()
    {
        var saved = SaveFile.Read(AutoPath, out isSaveLocked);
        if (isSaveLocked) return null;
        if (saved is { IsDamaged: false }) return RefuseNewerVersion(saved);

        var backup = SaveFile.Read(BackupPath, out isSaveLocked);
        if (isSaveLocked) return null;
        if (backup is { IsDamaged: false })
        {
            UsedBackup |= File.Exists(AutoPath);        // it may be missing instead of damaged
            SetAside(AutoPath, Damaged);
            return RefuseNewerVersion(backup);
        }

        var readablePart = saved ?? backup;
        if (readablePart is null) SetAsideUnreadableFiles();
        else UsedDamaged = true;        // the next save sets the damaged file aside
        return readablePart;
    }

    /// <summary>
    /// Returns the save, or null if only a newer version of the game can play it; <see cref="IsFromNewerVersion"/> then says so.
    /// </summary>
    PlayerData? RefuseNewerVersion(PlayerData saved)
    {
        IsFromNewerVersion = saved.IsFromNewerVersion;
        return IsFromNewerVersion ? null : saved;
    }

    /// <summary>Sets the automatic save and its backup aside, because nothing can be read from either.</summary>
    void SetAsideUnreadableFiles()
    {
        foreach (var path in new[] { AutoPath, BackupPath })
            if (File.Exists(path)) DamagedSave = SetAside(path, Damaged);
    }

    /// <summary>Renames a save, so that the menu "Load" lists it. Returns the new path, or the old one if that fails.</summary>
    /// <param name="why">Part of the new name.</param>
    static string SetAside(string path, string why)
    {
        try
        {
            return File.Exists(path) ? SafeFile.SetAside(path, why) : path;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return path;
        }
    }

    // --- manual saves ------------------------------------------------------------------------------------------

    /// <summary>Renames the current player, and writes a manual save. Returns its file name, or null if that fails.</summary>
    public string? CreateNewSave(string playername)
    {
        player.playerdata.nickname = playername;
        return WriteManualSave();
    }

    /// <summary>
    /// Replaces a manual save by the current state. Returns the new
    /// file name, or null if writing fails; the old save is then kept.
    /// </summary>
    public string? SaveManualPlayerData(string oldName)
    {
        var newName = WriteManualSave();
        if (newName is not null) DeleteSave(oldName);
        return newName;
    }

    /// <summary>Writes the current state as a manual save. Returns its file name, or null if that fails.</summary>
    string? WriteManualSave()
    {
        var data = player.playerdata;
        data.savetime = Now;
        while (HasSave(FileName(data))) data.savetime++;    // makes the name unique, because the time is a part of it
        var name = FileName(data);
        var isWritten = TryFileChange(() => SaveFile.Write(PathOf(name), data));
        return isWritten ? name : null;
    }

    /// <summary>Deletes a save. Returns false if that fails.</summary>
    public bool DeleteSave(string name) => TryFileChange(() => SafeFile.Delete(PathOf(name)), isReported: false);

    public static bool HasSave(string name) => Path.Exists(PathOf(name));

    /// <summary>Reads a save by its file name: the automatic one or a manual one.</summary>
    public PlayerData? LoadData(string name) => name == AutoSave ? GetAutoSaveItem() : SaveFile.Read(PathOf(name));

    /// <summary>The manual saves, and automatic saves that were set aside, newest first.</summary>
    public List<PlayerData> GetAllSaveList() => [.. ManualSaves(out _).Select(save => save.Data)];

    /// <summary>File names of the saves in <see cref="GetAllSaveList"/>, in the same order.</summary>
    public List<string> GetAllSavePathList() => [.. ManualSaves(out _).Select(save => save.Name)];

    /// <summary>
    /// The manual saves, and automatic saves that were set aside, with their file names,
    /// newest first. The time in the save counts, because copied files have equal dates.
    /// </summary>
    /// <param name="lockedTimes">Dates of the saves that another program has locked.</param>
    internal static List<ManualSave> ManualSaves(out List<DateTime> lockedTimes)
    {
        const string savesSetAside = AutoSave + ".*-*";      // such as "AutoSaveData.es3.damaged-20211224-235900"
        FileInfo[] files = [.. FindFiles(ManualFolder, "*.es3"), .. FindFiles(UserFolder.Path, savesSetAside)];
        lockedTimes = [];
        var saves = new List<ManualSave>();
        foreach (var file in files)
        {
            var data = SaveFile.Read(file.FullName, out var isLocked);
            if (data is not null) saves.Add(new(file.Name, data, file.CreationTimeUtc));
            else if (isLocked) lockedTimes.Add(file.LastWriteTime);
        }
        saves.Sort(NewestFirst);        // OrderBy for two keys isn't compiled ahead of time, and would be slow at first
        return saves;

        static FileInfo[] FindFiles(string folder, string pattern) =>
            Directory.Exists(folder) ? new DirectoryInfo(folder).GetFiles(pattern) : [];

        static int NewestFirst(ManualSave a, ManualSave b)
        {
            var order = b.Data.savetime.CompareTo(a.Data.savetime);
            return order != 0 ? order : b.Created.CompareTo(a.Created);
        }
    }

    internal sealed record ManualSave(string Name, PlayerData Data, DateTime Created);

    /// <summary>When the automatic save was last written.</summary>
    internal static DateTime AutoSaveTime => File.GetLastWriteTime(AutoPath);

    /// <summary>
    /// The best records of every chapter in all saves and the current state: the most clues, and the fewest
    /// minutes. The keys are those of <see cref="PlayerData.alllevelinfo"/>.
    /// </summary>
    public OrderedDictionary<int, string> getAllLevelInfo()
    {
        var best = new OrderedDictionary<int, string>();
        // The automatic saves have records even if they can't be played.
        var automaticSaves = new[] { AutoPath, BackupPath }.Select(path => SaveFile.Read(path)).OfType<PlayerData>();
        // Damaged saves come last, because they only add records that no other save has.
        var saves = GetAllSaveList().Concat(automaticSaves).OrderBy(save => save.IsDamaged);
        foreach (var save in saves.Prepend(player.playerdata)) AddBetterRecords(save, best);
        return best;
    }

    /// <summary>Replaces the best records by those of the save that are better. A damaged save only adds missing ones.</summary>
    static void AddBetterRecords(PlayerData save, OrderedDictionary<int, string> best)
    {
        foreach (var (key, record) in save.alllevelinfo)
        {
            var isFirst = best.TryAdd(key, record);
            if (isFirst || save.IsDamaged) continue;
            if (IsBetter(key, Player.ParseNumber(record), Player.ParseNumber(best[key]))) best[key] = record;
        }

        static bool IsBetter(int key, int record, int old)
        {
            var isMinutes = key >= Player.MinutesKeyOffset;        // else a number of clues
            return isMinutes ? record < old : record > old;
        }
    }

    static long Now => Clock.SystemTime.ToUnixTimeSeconds();

    static string FileName(PlayerData data) => $"{EscapeForFile(data.nickname)}_{data.savetime}.es3";

    /// <summary>Replaces characters of a nickname that some file systems don't allow. The save itself has the original.</summary>
    static string EscapeForFile(string nickname)
    {
        const int maxLength = 40;       // fits into every file system, even if all characters are escaped
        const string forbidden = "<>:\"/\\|?*.%\uFFFD";        // the last one stands for half a surrogate pair
        var name = new StringBuilder();
        foreach (var rune in nickname.EnumerateRunes().Take(maxLength))
        {
            var isAllowed = !Rune.IsControl(rune) && !forbidden.Contains(rune.ToString());
            name.Append(isAllowed ? rune.ToString() : $"%{rune.Value:X2}");
        }
        return name.ToString().Trim();
    }
}
