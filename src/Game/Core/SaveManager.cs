using System.Text;
using Engine;

namespace Game;

/// <summary>
/// Keeps the player's progress: one automatic save, written after every change that matters, and manual saves in a
/// folder of their own. No file is lost to a crash, a full disk or damage.
/// </summary>
public sealed class SaveManager(Player player) : Component
{
    internal const string AutoSave = "AutoSaveData.es3";
    const double SaveInterval = 0.3; // seconds between two automatic saves
    const double RetryDelay = 30;  // seconds until a save that failed is tried again
    const string Replaced = "other";     // why an automatic save was set aside: another one is played

    double lastTime = double.NegativeInfinity;
    bool isSavePending;
    Task? writeTask;      // beside the game: a disk may take longer than a frame
    string playedDigest = "";     // digest of the automatic save that is being played; none: what lies there has to stay

    internal static string AutoPath => PathOf(AutoSave);
    static string BackupPath => AutoPath + ".bak";
    internal static string ManualFolder => Path.Combine(UserFolder.Path, "ManualSave");

    /// <summary>The automatic save lies in the player's folder, with all that had to make room for it; its name begins theirs, and no manual save's.</summary>
    static string PathOf(string save) => Path.Combine(save.StartsWith(AutoSave) ? UserFolder.Path : ManualFolder, save);

    /// <summary>Raised with the reason when a save could not be written. The last good one is still there.</summary>
    public event Action<string>? SaveFailed;

    /// <summary>Progress is being written.</summary>
    public event Action? Saving;

    /// <summary>It has been written.</summary>
    public event Action? Saved;

    /// <summary>Where an automatic save lies that could not be read, nor its backup; empty when all is well, and after the next good save.</summary>
    public string DamagedSave { get; private set; } = "";

    /// <summary>The automatic save comes from a newer version of the game. It is left alone, and put aside before another takes its place.</summary>
    public bool IsNewerSave { get; private set; }

    /// <summary>Another program had the automatic save when it was wanted. It is put aside before another takes its place.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>The newest automatic save was damaged, and the one before it took its place. False again after the next good save.</summary>
    public bool UsedBackup { get; private set; }

    /// <summary>The one before was damaged, too: what can still be read is played. False again after the next good save.</summary>
    public bool UsedDamaged { get; private set; }

    protected override void Created()
    {
        Stage.Current.Leaving += FinishSaving;
        Stage.Current.Ending += FinishSaving;
    }

    protected override void Destroyed()
    {
        Stage.Current.Leaving -= FinishSaving;
        Stage.Current.Ending -= FinishSaving;
    }

    // --- the panels of all that is saved, over every scene ---

    public void ShowSettingPanel()
    {
        gameManager.DelDrag();
        gameManager.setting.Active = true;
    }

    public void ShowChoiceLevel() => OpenPanel<ChoiceLevel>();
    public void ShowPausePanel() => OpenPanel<PausePanel>();

    /// <param name="closed">What happens when the player is done with saves.</param>
    public void ShowSavePanel(int type, Action? closed = null) => OpenPanel<SavePanel>()?.Init(type, closed);

    /// <summary>Opens one of them; nothing when it is open.</summary>
    static T? OpenPanel<T>() where T : Component
    {
        if (gameManager.panels.GetBelow<T>().Any()) return null;
        gameManager.DelDrag();
        return Templates.Create<T>(gameManager.panels);
    }

    /// <summary>
    /// Whoever puts another state in the place of the player's does it here: what was being played stays under Load, and the records of all chapters
    /// stay, whatever is played. False, and nothing happens, when something of it can't be written.
    /// </summary>
    /// <param name="next">The save that takes the place, if it is one.</param>
    public bool Replace(Action change, PlayerData? next = null)
    {
        if (!IsSaved || !TryKeepCurrent(next)) return false;
        var records = getAllLevelInfo();
        if (next is { IsDamaged: false } && next.Digest == SaveFile.DigestOf(AutoPath)) playedDigest = next.Digest;
        change();
        player.playerdata.alllevelinfo = records;
        SavePlayerData();
        return true;
    }

    /// <summary>It is written from memory, unless it lies under Load already: the automatic save may be held, damaged or another machine's by now.</summary>
    bool TryKeepCurrent(PlayerData? next)
    {
        var played = player.playerdata;
        return !played.HasStory || GetAllSaveList().Append(next).OfType<PlayerData>().Any(save => SaveFile.HaveSameProgress(save, played))
            || TryFileChange(() => SaveFile.Write(SafeFile.Aside(AutoPath, Replaced), played));
    }

    /// <summary>Plays on with a save. False when it can't take the place of what is being played.</summary>
    public bool LoginSystem(PlayerData saved)
    {
        if (!Replace(() => player.playerdata = saved, saved)) return false;
        gameManager.musicManager.Stop();
        gameManager.panels.DestroyChildren();
        Stage.Current.Load("loading");
        return true;
    }

    /// <summary>The player is about to leave. Only over a desk is there anything to keep: at the title it would become a save of nobody.</summary>
    public void Keep()
    {
        if (GameManager.IsInChapter) SavePlayerData();
    }

    /// <summary>The automatic save, with all that this step still changes. Within 0.3 s of the last one it is written when that time is over.</summary>
    public void SavePlayerData(bool isshowlogo = false) => isSavePending = true;

    protected override void Frame()
    {
        if (writeTask is { IsCompleted: true }) EndWriting();
        if (isSavePending && writeTask is null && Clock.Always - lastTime >= SaveInterval) WriteInBackground();
    }

    /// <summary>The game goes on meanwhile.</summary>
    void WriteInBackground()
    {
        BeginWriting();
        if (Running.WaitFor(writeTask!)) EndWriting();
    }

    /// <summary>Writes at once what still waits: before the scene changes, the state is replaced, or the game ends.</summary>
    public void FinishSaving()
    {
        if (writeTask is not null) EndWriting();
        if (!isSavePending) return;
        BeginWriting();
        EndWriting();
    }

    /// <summary>Everything is on the disk; what still waits is written now.</summary>
    public bool IsSaved
    {
        get
        {
            FinishSaving();
            return !isSavePending;
        }
    }

    void BeginWriting()
    {
        // What couldn't be read, or not by this version, leaves its place with all that belongs to it.
        if (!IsLoaded && (IsNewerSave || IsHeld))
            foreach (var path in new[] { BackupPath, SafeFile.Beside(AutoPath) }) SetAside(path);
        player.playerdata.savetime = Now;
        Saving?.Invoke();
        isSavePending = false;
        var save = SaveFile.Serialize(player.playerdata);
        var (next, last) = (player.playerdata.Digest, playedDigest);
        writeTask = Task.Run(() =>
        {
            SafeFile.Write(AutoPath, save, last == "" ? SafeFile.Aside(AutoPath, Replaced) : BackupPath);
            playedDigest = next;
            // Another machine has written since: the next save would destroy it.
            if (last != "" && SaveFile.DigestOf(BackupPath) != last) SetAside(BackupPath);
        });
    }

    /// <summary>Waits for it, if it is still under way.</summary>
    void EndWriting()
    {
        var work = writeTask!;
        writeTask = null;     // also when it has failed
        var isWritten = TryFileChange(work.GetAwaiter().GetResult);
        lastTime = isWritten ? Clock.Always : Clock.Always + RetryDelay;
        isSavePending |= !isWritten;
        if (!isWritten) return;
        IsNewerSave = IsHeld = UsedBackup = UsedDamaged = false;
        DamagedSave = "";
        Saved?.Invoke();
    }

    /// <summary>False when the disk refuses.</summary>
    /// <param name="isReported">The player hears that progress couldn't be written.</param>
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

    public bool IsHasAutoSave() => IsLoaded || GetAutoSaveItem() is not null;

    /// <summary>What is being played stands in memory, whatever has become of its file.</summary>
    bool IsLoaded => playedDigest != "";

    /// <summary>Makes the automatic save the current state; without one nothing changes, nor when the current state is the newest.</summary>
    public void LoadAutoData()
    {
        if (IsLoaded) LoadIfNewer();
        else if (GetAutoSaveItem() is { } saved) (player.playerdata, playedDigest) = (saved, saved.Digest);
    }

    /// <summary>Another machine, or another copy of the game, may have played on since this one has read or written the save.</summary>
    void LoadIfNewer()
    {
        if (IsSaved && SaveFile.Read(AutoPath) is { IsDamaged: false, IsNewer: false } other && other.Digest != playedDigest && other.savetime >= player.playerdata.savetime)
            Replace(() => player.playerdata = other, other);
    }

    /// <summary>
    /// The automatic save; its backup when it is damaged; and when both are, what can still be read. No later save destroys what might be rescued.
    /// </summary>
    public PlayerData? GetAutoSaveItem()
    {
        if (!IsSaved) return player.playerdata;     // newer than all that is on the disk
        var recovered = RecoverTemporary();
        if (IsHeld) return recovered;
        PlayerData? damaged = null;
        foreach (var path in new[] { AutoPath, BackupPath })
        {
            var saved = SaveFile.Read(path, out var isLocked);
            if (IsHeld = isLocked) return null;
            if (saved is { IsDamaged: false })
            {
                if (path == BackupPath && File.Exists(AutoPath))
                {
                    SetAside(AutoPath, "damaged");
                    UsedBackup = true;
                }
                return (IsNewerSave = saved.IsNewer) ? null : saved;
            }
            damaged ??= saved;
        }
        UsedDamaged |= damaged is not null;
        if (damaged is null)
            foreach (var path in new[] { AutoPath, BackupPath }.Where(File.Exists)) DamagedSave = SetAside(path, "damaged");
        return damaged;
    }

    /// <summary>
    /// When the game was killed, or left while another program held the automatic save, one more lies beside it. The later of the two is played, in the
    /// same second that one, and the other stays under Load. Where it can't take the place it is played from where it lies.
    /// </summary>
    PlayerData? RecoverTemporary()
    {
        var temporary = SafeFile.Beside(AutoPath);
        var unfinished = SaveFile.Read(temporary, out var isLocked);
        IsHeld = isLocked;
        if (unfinished is null) return null;
        if (unfinished.IsDamaged || SaveFile.Read(AutoPath) is { IsDamaged: false } saved && saved.savetime > unfinished.savetime)
        {
            SetAside(temporary);
            return null;
        }
        SetAside(AutoPath);
        if (TryFileChange(() => File.Move(temporary, AutoPath), isReported: false) || unfinished.IsNewer) return null;
        IsHeld = true;
        return unfinished;
    }

    /// <summary>The new name of the file, or the old one when it can't be moved. Under Load it is a save like any other.</summary>
    static string SetAside(string path, string why = Replaced)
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

    /// <summary>A new player, written at once. False when the last one's story can't make room.</summary>
    public bool CreateNewPlayer(string playername)
    {
        if (!Replace(() => player.playerdata = PlayerData.CreateNewPlayerData(playername))) return false;
        WriteInBackground();
        return true;
    }

    /// <summary>Writes the current state as a new manual save. Returns its file name, or nothing when it failed.</summary>
    public string? CreateNewSave(string playername)
    {
        player.playerdata.nickname = playername;
        return WriteManualSave();
    }

    /// <summary>Replaces a manual save by the current state, which gets a new name. Returns it, or nothing when it failed; the old save then stays, as it does when it can't be deleted.</summary>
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
        while (File.Exists(Path.Combine(ManualFolder, FileName(data)))) data.savetime++;
        return TryFileChange(() => SaveFile.Write(Path.Combine(ManualFolder, FileName(data)), data)) ? FileName(data) : null;
    }

    /// <summary>False when it can't be deleted; it is still there then.</summary>
    public bool DeleteSave(string path) => TryFileChange(() => SafeFile.Delete(PathOf(path)), isReported: false);

    public static bool HasSave(string path) => Path.Exists(PathOf(path));

    /// <summary>Reads one save: the automatic one by its name, or a manual one.</summary>
    public PlayerData? LoadData(string path) => path == AutoSave ? GetAutoSaveItem() : SaveFile.Read(PathOf(path));

    /// <summary>The manual saves, and automatic ones that had to make room, newest first.</summary>
    public List<PlayerData> GetAllSaveList() => [.. ManualSaves(out _).Select(save => save.Data)];

    /// <summary>The file names of the manual saves, in the same order.</summary>
    public List<string> GetAllSavePathList() => [.. ManualSaves(out _).Select(save => save.Name)];

    /// <summary>By the time they say themselves: copied files all have the same age.</summary>
    /// <param name="lockedTimes">When those were written that another program has just now.</param>
    internal static List<ManualSave> ManualSaves(out List<DateTime> lockedTimes)
    {
        lockedTimes = [];
        var saves = new List<ManualSave>();
        FileInfo[] Files(string folder, string pattern) => Directory.Exists(folder) ? new DirectoryInfo(folder).GetFiles(pattern) : [];
        foreach (var file in Files(ManualFolder, "*.es3").Concat(Files(UserFolder.Path, AutoSave + ".*-*")))
            if (SaveFile.Read(file.FullName, out var isLocked) is { } data) saves.Add(new(file.Name, data, file.CreationTimeUtc));
            else if (isLocked) lockedTimes.Add(file.LastWriteTime);
        // Sorted by LINQ, or as tuples, they would need code that isn't compiled ahead, and the first save would wait for it.
        saves.Sort((a, b) => b.Data.savetime.CompareTo(a.Data.savetime) is var order and not 0 ? order : b.Created.CompareTo(a.Created));
        return saves;
    }

    internal sealed record ManualSave(string Name, PlayerData Data, DateTime Created);

    /// <summary>When the automatic save was written.</summary>
    internal static DateTime AutoTime => File.GetLastWriteTime(AutoPath);

    /// <summary>The best of every chapter over all saves and what is being played: most clues (by progress index), fewest minutes (index + 1000).</summary>
    public OrderedDictionary<int, string> getAllLevelInfo()
    {
        var best = new OrderedDictionary<int, string>();
        var automatic = new[] { AutoPath, BackupPath }.Select(path => SaveFile.Read(path)).OfType<PlayerData>();      // whether they can be played or not
        foreach (var save in GetAllSaveList().Concat(automatic).OrderBy(save => save.IsDamaged).Prepend(player.playerdata))
            foreach (var (key, record) in save.alllevelinfo)
                if (!best.TryGetValue(key, out var old)
                    || !save.IsDamaged && (key < 100 ? Player.Number(record) > Player.Number(old) : Player.Number(record) < Player.Number(old)))
                    best[key] = record;
        return best;
    }

    static long Now => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    static string FileName(PlayerData data) => $"{EscapeForFile(data.nickname)}_{data.savetime}.es3";

    /// <summary>A nickname as every file system takes it; the true one stands inside the file.</summary>
    static string EscapeForFile(string nickname)
    {
        var name = new StringBuilder();
        foreach (var rune in nickname.EnumerateRunes().Take(40))
            name.Append(Rune.IsControl(rune) || "<>:\"/\\|?*.%\uFFFD".Contains(rune.ToString()) ? $"%{rune.Value:X2}" : rune.ToString());
        return name.ToString().Trim();
    }
}
