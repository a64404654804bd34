using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Settings of this player, kept in one file across starts. A change is written a moment later, at the latest when the game ends.
/// </summary>
public static class Preferences
{
    const int WriteMilliseconds = 300;          // after a change; others in this time are written with it
    const int RetryMilliseconds = 30_000;       // before a failed write is tried again

    static readonly Lock gate = new();
    static readonly Timer saveTimer = new(_ => Save());
    static Dictionary<string, string> values = [];
    static string? file;
    static bool changed;

    /// <summary>True if another program had locked the file: before writing, its settings are read and merged.</summary>
    static bool mustMergeFile;

    static Preferences() => AppDomain.CurrentDomain.ProcessExit += (_, _) => Save();

    public static bool Has(string key) => Find(key) is not null;
    public static string Text(string key, string otherwise = "") => Find(key) ?? otherwise;
    public static int Int(string key, int otherwise = 0) =>
        int.TryParse(Find(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : otherwise;
    public static float Float(string key, float otherwise = 0) =>
        float.TryParse(Find(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static void Set(string key, string value) => Change(key, value);
    public static void Set(string key, int value) => Change(key, value.ToString(CultureInfo.InvariantCulture));
    public static void Set(string key, float value) => Change(key, value.ToString(CultureInfo.InvariantCulture));
    public static void Delete(string key) => Change(key, null);

    static string? Find(string key)
    {
        lock (gate)
        {
            Load();
            return values.GetValueOrDefault(key);
        }
    }

    /// <summary>Sets a value, or removes it if it is null, and writes the file a moment later.</summary>
    static void Change(string key, string? value)
    {
        lock (gate)
        {
            Load();
            if (values.GetValueOrDefault(key) == value) return;
            if (value is null) values.Remove(key);
            else values[key] = value;
            if (!changed) saveTimer.Change(WriteMilliseconds, Timeout.Infinite);
            changed = true;
        }
    }

    /// <summary>Writes changes now instead of a moment later.</summary>
    public static void Save()
    {
        lock (gate)
        {
            if (!changed) return;
            try
            {
                if (mustMergeFile) MergeFile();
                SafeFile.Write(file!, JsonSerializer.SerializeToUtf8Bytes(values));
                changed = false;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Write($"Preferences can't be written: {file} ({e.Message})");
                saveTimer.Change(RetryMilliseconds, Timeout.Infinite);
            }
        }
    }

    /// <summary>Reads the settings when they are first needed, and again if a test has changed the player's folder.</summary>
    static void Load()
    {
        var path = Path.Combine(UserFolder.Path, "preferences.json");
        if (path == file) return;
        Save();     // still to the old file
        file = path;
        values = [];
        changed = mustMergeFile = false;
        if (!File.Exists(path)) return;
        try
        {
            values = ReadFile(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write($"Preferences can't be read: {path} ({e.Message})");
            // The next save adds the settings of a locked file; a file that can't be read for another reason is replaced.
            mustMergeFile = SafeFile.IsLocked(e);
        }
    }

    /// <summary>Reads the file that was locked. Settings changed meanwhile win.</summary>
    static void MergeFile()
    {
        var newer = values;
        values = ReadFile(file!);
        mustMergeFile = false;
        foreach (var (key, value) in newer) values[key] = value;
    }

    static Dictionary<string, string> ReadFile(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(SafeFile.Read(path)) ?? [];
        }
        catch (JsonException)
        {
            Log.Write($"Preferences are damaged, starting with new ones: {path}, kept as {SafeFile.SetAside(path)}");
            return [];
        }
    }
}
