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
    const double Pause = 0.3; // seconds between two automatic saves
    const double Retry = 30;  // seconds until a save that failed is tried again

    double lastTime = double.NegativeInfinity;
    bool waiting;
    Task? writing;      // beside the game: a disk may take longer than a frame
    string aside = "";     // where the save lies that it replaces

    static string AutoPath => Path.Combine(UserFolder.Path, AutoSave);
    static string ManualFolder => Path.Combine(UserFolder.Path, "ManualSave");

    /// <summary>Raised with the reason when a save could not be written. The last good one is still there.</summary>
    public event Action<string>? SaveFailed;

    /// <summary>Progress is being written.</summary>
    public event Action? Saving;

    /// <summary>Where an automatic save lies that could not be read, nor its backup; empty when all is well.</summary>
    public string DamagedSave { get; private set; } = "";

    /// <summary>The automatic save comes from a newer version of the game. It is left alone, and put aside before another takes its place.</summary>
    public bool IsNewerSave { get; private set; }

    /// <summary>Another program had the automatic save when it was wanted. It is put aside before another takes its place.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>The newest automatic save could not be read, and the one before it took its place.</summary>
    public bool UsedBackup { get; private set; }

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

    public void ShowSettingPanel() => gameManager.setting.Active = true;
    public void ShowChoiceLevel() => Open<ChoiceLevel>();
    public void ShowPausePanel() => Open<PausePanel>();

    /// <param name="closed">What happens when the player is done with saves.</param>
    public void ShowSavePanel(int type, Action? closed = null) => Open<SavePanel>()?.Init(type, closed);

    /// <summary>Opens one of them; nothing when it is open.</summary>
    static T? Open<T>() where T : Component =>
        gameManager.panels.GetBelow<T>().Any() ? null : Templates.Create<T>(gameManager.panels);

    /// <summary>Plays on with a save. The records of all chapters stay, whichever save is played.</summary>
    public void LoginSystem(PlayerData saved)
    {
        saved.alllevelinfo = getAllLevelInfo();
        player.playerdata = saved;
        SavePlayerData();
        gameManager.musicManager.Stop();
        gameManager.panels.DestroyChildren();
        Stage.Current.Load("loading");
    }

    /// <summary>The automatic save. Within 0.3 s of the last one it is written when that time is over.</summary>
    public void SavePlayerData(bool isshowlogo = false)
    {
        waiting = true;
        Frame();
    }

    protected override void Frame()
    {
        if (writing is { IsCompleted: true }) EndWriting();
        if (!waiting || writing is not null || Clock.Now - lastTime < Pause) return;
        BeginWriting();
        if (Running.WaitFor(writing!)) EndWriting();
    }

    /// <summary>Writes at once what still waits: before the scene changes, the state is replaced, or the game ends.</summary>
    public void FinishSaving()
    {
        if (writing is not null) EndWriting();
        if (!waiting) return;
        BeginWriting();
        EndWriting();
    }

    /// <summary>Everything is on the disk; what still waits is written now.</summary>
    public bool IsSaved
    {
        get
        {
            FinishSaving();
            return !waiting;
        }
    }

    void BeginWriting()
    {
        aside = IsNewerSave || IsHeld ? SetAside(AutoPath, IsNewerSave ? "newer" : "unread") : AutoPath;
        player.playerdata.savetime = Now;
        Saving?.Invoke();
        waiting = false;
        var (path, save) = (AutoPath, SaveFile.Pack(player.playerdata));
        writing = Task.Run(() => SafeFile.Write(path, save, keepBackup: true));
    }

    /// <summary>Waits for it, if it is still under way.</summary>
    void EndWriting()
    {
        var work = writing!;
        writing = null;     // whatever comes of it
        var isWritten = Try(work.GetAwaiter().GetResult);
        lastTime = isWritten ? Clock.Now : Clock.Now + Retry;
        if (isWritten) IsNewerSave = IsHeld = false;
        else
        {
            waiting = true;
            if (aside != AutoPath) Try(() => File.Move(aside, AutoPath), tells: false);        // nothing has taken its place
        }
    }

    /// <summary>False when the disk refuses.</summary>
    /// <param name="tells">The player hears that progress couldn't be written.</param>
    bool Try(Action change, bool tells = true)
    {
        try
        {
            change();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Write("Saving failed: " + error.Message);
            if (tells) SaveFailed?.Invoke(error.Message);
            return false;
        }
    }

    public bool IsHasAutoSave() => GetAutoSaveItem() is not null;

    /// <summary>Makes the automatic save the current state; without one nothing changes, nor when the current state is the newest.</summary>
    public void LoadAutoData()
    {
        if (GetAutoSaveItem() is { } saved) player.playerdata = saved;
    }

    /// <summary>
    /// The automatic save, or its backup when it is damaged. A damaged file is set aside, so that no later save destroys
    /// what might be rescued.
    /// </summary>
    public PlayerData? GetAutoSaveItem()
    {
        if (!IsSaved) return player.playerdata;     // newer than all that is on the disk
        if (TakeUp() is { } newest) return newest;
        var damaged = "";
        foreach (var path in new[] { AutoPath, AutoPath + ".bak" })
        {
            var saved = SaveFile.Read(path, out var held);
            if (IsHeld = held) return null;
            if (saved is not null)
            {
                if (IsNewerSave = saved.IsNewer) return null;
                UsedBackup |= damaged != "";
                return saved;
            }
            if (!File.Exists(path)) continue;
            Log.Write("The automatic save is damaged");
            damaged = SetAside(path, "damaged");
        }
        if (damaged != "") DamagedSave = damaged;
        return null;
    }

    /// <summary>
    /// When the game was left while another program held the automatic save, a newer one lies beside it. It takes that one's place now,
    /// and is given back only if it still can't: then it is played from where it lies.
    /// </summary>
    PlayerData? TakeUp()
    {
        var beside = SafeFile.Beside(AutoPath);
        if (SaveFile.Read(beside) is not { } newest) return null;       // there is none, or the game was killed while it wrote half of it
        if (File.Exists(AutoPath)) SetAside(AutoPath, "older");
        if (Try(() => File.Move(beside, AutoPath), tells: false) || newest.IsNewer) return null;
        IsHeld = true;
        return newest;
    }

    /// <summary>The new name of the file, or the old one when it can't be moved.</summary>
    static string SetAside(string path, string why)
    {
        try
        {
            return SafeFile.SetAside(path, why);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return path;
        }
    }

    /// <summary>A new player, on the disk at once. The records of all chapters stay: no other save need have them.</summary>
    public void CreateNewPlayer(string playername)
    {
        FinishSaving();
        var records = getAllLevelInfo();
        player.playerdata = PlayerData.CreateNewPlayerData(playername);
        player.playerdata.alllevelinfo = records;
        waiting = true;
        FinishSaving();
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
        return Try(() => SaveFile.Write(Path.Combine(ManualFolder, FileName(data)), data)) ? FileName(data) : null;
    }

    /// <summary>False when it can't be deleted; it is still there then.</summary>
    public bool DeleteSave(string path) => Try(() => SafeFile.Delete(Path.Combine(ManualFolder, path)), tells: false);

    public static bool HasSave(string path) => Path.Exists(Path.Combine(ManualFolder, path));

    /// <summary>Reads one save: the automatic one by its name, or a manual one.</summary>
    public PlayerData? LoadData(string path) =>
        path == AutoSave ? GetAutoSaveItem() : SaveFile.Read(Path.Combine(ManualFolder, path));

    /// <summary>The manual saves, newest first.</summary>
    public List<PlayerData> GetAllSaveList() => [.. ManualSaves(out _).Select(save => save.Data)];

    /// <summary>The file names of the manual saves, in the same order.</summary>
    public List<string> GetAllSavePathList() => [.. ManualSaves(out _).Select(save => save.Name)];

    /// <summary>By the time they say themselves: copied files all have the same age.</summary>
    /// <param name="held">When those were written that another program has just now.</param>
    internal static List<(string Name, PlayerData Data)> ManualSaves(out List<DateTime> held)
    {
        held = [];
        var saves = new List<(FileInfo File, PlayerData Data)>();
        foreach (var file in Directory.Exists(ManualFolder) ? new DirectoryInfo(ManualFolder).GetFiles("*.es3") : [])
            if (SaveFile.Read(file.FullName, out var isHeld) is { } data) saves.Add((file, data));
            else if (isHeld) held.Add(file.LastWriteTime);
        return [.. saves.OrderByDescending(save => save.Data.savetime).ThenByDescending(save => save.File.CreationTimeUtc).Select(save => (save.File.Name, save.Data))];
    }

    /// <summary>When the automatic save was written.</summary>
    internal static DateTime AutoTime => File.GetLastWriteTime(AutoPath);

    /// <summary>The best of every chapter over all saves and what is being played: most clues (by progress index), fewest minutes (index + 1000).</summary>
    public OrderedDictionary<int, string> getAllLevelInfo()
    {
        var best = new OrderedDictionary<int, string>();
        var saves = GetAllSaveList();
        if (GetAutoSaveItem() is { } auto) saves.Add(auto);
        saves.Add(player.playerdata);       // the automatic save may not be readable just now
        foreach (var (key, record) in saves.SelectMany(save => save.alllevelinfo))
            if (!best.TryGetValue(key, out var old) || (key < 100 ? Player.Number(record) > Player.Number(old) : Player.Number(record) < Player.Number(old)))
                best[key] = record;
        return best;
    }

    static long Now => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    static string FileName(PlayerData data) => $"{Safe(data.nickname)}_{data.savetime}.es3";

    /// <summary>A nickname as every file system takes it; the true one stands inside the file.</summary>
    static string Safe(string nickname)
    {
        var name = new StringBuilder();
        foreach (var rune in nickname.EnumerateRunes().Take(40))
            name.Append(Rune.IsControl(rune) || "<>:\"/\\|?*.%\uFFFD".Contains(rune.ToString()) ? $"%{rune.Value:X2}" : rune.ToString());
        return name.ToString().Trim();
    }
}
