using System.Text;
using Engine;

namespace Game;

/// <summary>
/// Saves the player's progress: one automatic save, written after every important change, and manual
/// saves in a folder of their own. A crash, a full disk or a damaged file never costs the last good save.
/// </summary>
public sealed class SaveManager(Player player) : Component
{
    internal const string AutoSave = "AutoSaveData.es3";

    // A save that is "set aside" gets another name, which contains the reason. The player finds it under Load.
    const string Replaced = "other", Damaged = "damaged";

    /// <summary>Minimum seconds between two automatic saves.</summary>
    const double SaveInterval = 0.3;

    /// <summary>Seconds until a failed save is tried again.</summary>
    const double RetryDelay = 30;

    double nextSaveTime = double.NegativeInfinity;      // the earliest time of the next automatic save
    bool isSavePending;         // true from a request until writing begins, and after a failure
    Task? writeTask;            // writes in the background, because a disk may take longer than a frame

    /// <summary>
    /// Digest of the automatic save that is being played; "" before one is
    /// loaded, when the files on the disk must not be overwritten.
    /// </summary>
    string playedDigest = "";

    internal static string AutoPath => PathOf(AutoSave);
    static string BackupPath => AutoPath + ".bak";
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
    public bool IsSaveLocked { get; private set; }

    /// <summary>
    /// True if the newest automatic save was damaged, and its backup is played. Reset by the next successful save.
    /// </summary>
    public bool UsedBackup { get; private set; }

    /// <summary>
    /// True if the backup was damaged, too, and the readable part is played. Reset by the next successful save.
    /// </summary>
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
    /// Replaces the current player's state, for another save, chapter or player. The old state is kept as a save under Load
    /// first, and the records of all chapters are carried over. Returns false without a change if the old state can't be saved.
    /// </summary>
    /// <param name="next">The save that the change loads, if there is one.</param>
    public bool ReplacePlayer(Action change, PlayerData? next = null)
    {
        if (!TryFlush()) return false;
        if (!TryKeepCurrent(next)) return false;
        var records = getAllLevelInfo();
        var loadsAutoSave = next is { IsDamaged: false } && next.Digest == SaveFile.DigestOf(AutoPath);
        if (loadsAutoSave) playedDigest = next!.Digest;     // the next automatic save may then replace the file
        change();
        player.playerdata.alllevelinfo = records;
        SavePlayerData();
        return true;
    }

    /// <summary>Continues with the state in a save. Returns false if the current state can't be kept.</summary>
    bool ReplacePlayerBy(PlayerData saved) => ReplacePlayer(() => player.playerdata = saved, next: saved);

    /// <summary>Keeps the current state under Load, unless it is there already. Returns false if that fails.</summary>
    /// <param name="next">The save that is about to be loaded. If it has the same progress, nothing would be lost.</param>
    bool TryKeepCurrent(PlayerData? next)
    {
        var played = player.playerdata;
        if (!played.HasProgress) return true;
        var others = GetAllSaveList().Append(next).OfType<PlayerData>();
        var isKept = others.Any(save => SaveFile.HaveSameProgress(save, played));
        if (isKept) return true;
        // Not copied from the automatic save, which may be locked, damaged, or replaced by another machine.
        return TryFileChange(() => SaveFile.Write(SafeFile.PathAside(AutoPath, Replaced), played));
    }

    /// <summary>
    /// Continues the game from a save: loads it and opens its desktop. Returns false if the current state can't be kept.
    /// </summary>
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
        if (!ReplacePlayer(() => player.playerdata = PlayerData.CreateNewPlayerData(playername))) return false;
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

    protected override void Frame()
    {
        if (writeTask is { IsCompleted: true }) EndWriting();
        if (isSavePending && writeTask is null && Clock.AppTime >= nextSaveTime) WriteInBackground();
    }

    /// <summary>Starts writing the automatic save; the game continues meanwhile.</summary>
    void WriteInBackground()
    {
        BeginWriting();
        if (Coroutine.TryAwait(writeTask!)) EndWriting();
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
    public bool TryFlush()
    {
        FinishSaving();
        return !isSavePending;
    }

    /// <summary>Begins to write the automatic save on another thread.</summary>
    void BeginWriting()
    {
        var couldNotLoad = IsFromNewerVersion || IsSaveLocked;
        if (!IsLoaded && couldNotLoad) SetAsideFilesBesideSave();
        player.playerdata.savetime = Now;
        Saving?.Invoke();
        isSavePending = false;
        var contents = SaveFile.Serialize(player.playerdata);
        var newDigest = player.playerdata.Digest;       // Serialize has updated it
        var lastDigest = playedDigest;
        writeTask = Task.Run(() => WriteAutoSave(contents, newDigest, lastDigest));
    }

    /// <summary>
    /// Sets aside the backup and the temporary file of an automatic save that
    /// couldn't be loaded, because writing a new one would replace them.
    /// </summary>
    static void SetAsideFilesBesideSave()
    {
        SetAside(BackupPath, Replaced);
        SetAside(SafeFile.TemporaryPath(AutoPath), Replaced);
    }

    /// <summary>
    /// Writes the automatic save. The old file becomes the backup if it was played, and otherwise is set aside.
    /// </summary>
    /// <param name="lastDigest">Digest of the save that was played until now; "" if none was loaded.</param>
    void WriteAutoSave(byte[] contents, string newDigest, string lastDigest)
    {
        var wasPlayed = lastDigest != "";
        var placeOfOldFile = wasPlayed ? BackupPath : SafeFile.PathAside(AutoPath, Replaced);
        SafeFile.Write(AutoPath, contents, placeOfOldFile);
        playedDigest = newDigest;
        if (!wasPlayed) return;
        // The old file is the backup now. If it isn't the save that was played here, another machine that uses
        // the same folder has written it. Then it is set aside, because the next save replaces the backup.
        var isFromOtherMachine = SaveFile.DigestOf(BackupPath) != lastDigest;
        if (isFromOtherMachine) SetAside(BackupPath, Replaced);
    }

    /// <summary>Waits until the save is written, and reports the result.</summary>
    void EndWriting()
    {
        var task = writeTask!;
        writeTask = null;     // also if writing has failed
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
        IsFromNewerVersion = IsSaveLocked = UsedBackup = UsedDamaged = false;
        DamagedSave = "";
    }

    /// <summary>Runs a change of files. Returns false if it fails.</summary>
    /// <param name="isReported">Tells the player that the progress couldn't be saved.</param>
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

    public bool IsHasAutoSave() => IsLoaded || GetAutoSaveItem() is not null;

    /// <summary>
    /// True while the automatic save is the one being played; its state is then in memory, whatever happens to the file.
    /// </summary>
    bool IsLoaded => playedDigest != "";

    /// <summary>
    /// Loads the automatic save, if there is one. While it is being played, loads it again only if the file is newer.
    /// </summary>
    public void LoadAutoData()
    {
        if (IsLoaded)
        {
            LoadIfNewer();
            return;
        }
        if (GetAutoSaveItem() is not { } saved) return;
        player.playerdata = saved;
        playedDigest = saved.Digest;
    }

    /// <summary>
    /// Loads the automatic save if another machine, or another copy of
    /// the game, has continued it since it was last read or written here.
    /// </summary>
    void LoadIfNewer()
    {
        if (!TryFlush()) return;
        var saved = SaveFile.Read(AutoPath);
        if (saved is null || saved.IsDamaged || saved.IsFromNewerVersion) return;
        var isOtherSave = saved.Digest != playedDigest;
        var isOlder = saved.savetime < player.playerdata.savetime;
        if (isOtherSave && !isOlder) ReplacePlayerBy(saved);
    }

    /// <summary>
    /// Returns the automatic save, or its backup if it is damaged, or whatever can be read if both are. Damaged files are
    /// set aside, here or by the next save, so that none is overwritten. Returns null if there is no save, or none that can
    /// be played: <see cref="IsSaveLocked"/>, <see cref="IsFromNewerVersion"/> and <see cref="DamagedSave"/> say why.
    /// </summary>
    public PlayerData? GetAutoSaveItem()
    {
        if (!TryFlush()) return player.playerdata;     // newer than the files
        // If the game was killed while saving, the newest state is in a temporary file. This file usually becomes the
        // automatic save again, and is read as such. While another program prevents that, the recovered state is returned.
        var recovered = RecoverTemporary();
        return IsSaveLocked ? recovered : ReadSaveOrBackup();
    }

    PlayerData? ReadSaveOrBackup()
    {
        var saved = ReadUnlessLocked(AutoPath);
        if (IsSaveLocked) return null;
        if (saved is { IsDamaged: false }) return UnlessFromNewerVersion(saved);

        var backup = ReadUnlessLocked(BackupPath);
        if (IsSaveLocked) return null;
        if (backup is { IsDamaged: false })
        {
            SetAsideDamagedSave();
            return UnlessFromNewerVersion(backup);
        }

        var readablePart = saved ?? backup;
        if (readablePart is null) SetAsideUnreadableFiles();
        else UsedDamaged = true;        // the next save sets its file aside
        return readablePart;
    }

    /// <summary>Reads a save, and notes in <see cref="IsSaveLocked"/> whether another program has locked the file.</summary>
    PlayerData? ReadUnlessLocked(string path)
    {
        var saved = SaveFile.Read(path, out var isLocked);
        IsSaveLocked = isLocked;
        return saved;
    }

    /// <summary>Returns the save, or null if only a newer version of the game can play it.</summary>
    PlayerData? UnlessFromNewerVersion(PlayerData saved)
    {
        IsFromNewerVersion = saved.IsFromNewerVersion;
        return IsFromNewerVersion ? null : saved;
    }

    /// <summary>Sets the damaged automatic save aside, because its backup is played. Does nothing if it is missing.</summary>
    void SetAsideDamagedSave()
    {
        if (!File.Exists(AutoPath)) return;
        SetAside(AutoPath, Damaged);
        UsedBackup = true;
    }

    /// <summary>Sets the automatic save and its backup aside, because nothing can be read from either.</summary>
    void SetAsideUnreadableFiles()
    {
        foreach (var path in new[] { AutoPath, BackupPath })
            if (File.Exists(path)) DamagedSave = SetAside(path, Damaged);
    }

    /// <summary>
    /// Recovers the temporary file that remains if the game was killed while saving, or if the automatic save was locked
    /// then. The newer of the two becomes the automatic save, and the other is set aside. Returns the recovered save only
    /// if another program prevents that: then <see cref="IsSaveLocked"/> is true, and the automatic save can't be read.
    /// </summary>
    PlayerData? RecoverTemporary()
    {
        var temporary = SafeFile.TemporaryPath(AutoPath);
        var unfinished = ReadUnlessLocked(temporary);
        if (unfinished is null) return null;
        if (unfinished.IsDamaged || IsOlderThanAutoSave(unfinished))
        {
            SetAside(temporary, Replaced);
            return null;
        }
        SetAside(AutoPath, Replaced);
        var isMoved = TryFileChange(() => File.Move(temporary, AutoPath), isReported: false);
        if (isMoved || unfinished.IsFromNewerVersion) return null;      // the newer version will find the temporary file
        IsSaveLocked = true;
        return unfinished;
    }

    static bool IsOlderThanAutoSave(PlayerData other) =>
        SaveFile.Read(AutoPath) is { IsDamaged: false } saved && other.savetime < saved.savetime;

    /// <summary>Renames a save, so that it is listed under Load. Returns the new path, or the old one if that fails.</summary>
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
    public string? SaveManualPlayerData(string path)
    {
        var name = WriteManualSave();
        if (name is not null) DeleteSave(path);
        return name;
    }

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
    public bool DeleteSave(string path) => TryFileChange(() => SafeFile.Delete(PathOf(path)), isReported: false);

    public static bool HasSave(string path) => Path.Exists(PathOf(path));

    /// <summary>Reads a save by its file name: the automatic one or a manual one.</summary>
    public PlayerData? LoadData(string path) => path == AutoSave ? GetAutoSaveItem() : SaveFile.Read(PathOf(path));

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
        lockedTimes = [];
        var saves = new List<ManualSave>();
        foreach (var file in FindFiles(ManualFolder, "*.es3").Concat(FindFiles(UserFolder.Path, savesSetAside)))
        {
            var data = SaveFile.Read(file.FullName, out var isLocked);
            if (data is not null) saves.Add(new(file.Name, data, file.CreationTimeUtc));
            else if (isLocked) lockedTimes.Add(file.LastWriteTime);
        }
        // OrderBy with two keys would need code that isn't compiled ahead, which would delay the first save.
        saves.Sort(NewestFirst);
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
    /// The records of every chapter over all saves and the current state: the most clues, with the chapter's
    /// number as key, and the fewest minutes, with this number + <see cref="Player.MinutesKeyOffset"/>.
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

    /// <summary>
    /// Replaces characters of a nickname that some file systems don't allow. The save itself contains the original.
    /// </summary>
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
