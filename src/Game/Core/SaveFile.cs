using System.Collections;
using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Game;

/// <summary>
/// Reads and writes a save: a JSON container with the player's state as JSON text under "playerdata",
/// and a digest of this text. With the digest a damaged save can be told from one of a newer version.
/// </summary>
static class SaveFile
{
    const string Key = "playerdata", DigestKey = "digest";

    /// <summary>Maximum size of a save; a long game takes a hundredth of it. Reading needs ten times as much memory.</summary>
    const long MaxBytes = 8 << 20;

    /// <summary>Unix seconds, in the year 5138; greater values are milliseconds.</summary>
    const long LatestTime = 100_000_000_000;

    /// <summary>Fields that change without progress, or are the same in all saves. Comparing two saves ignores them.</summary>
    static readonly string[] incidentalFields =
    [
        nameof(PlayerData.savetime), nameof(PlayerData.accountTime), nameof(PlayerData.startTime), nameof(PlayerData.endTime),
        nameof(PlayerData.alllevelinfo), nameof(PlayerData.arrivals),
        nameof(PlayerData.told), nameof(PlayerData.seen), nameof(PlayerData.sought), nameof(PlayerData.unread),
        nameof(PlayerData.zhadantime), nameof(PlayerData.boomLastTime),
        nameof(PlayerData.livebroadinglefttime), nameof(PlayerData.livebroadtotaltime),
    ];

    /// <summary>
    /// Fields that saves once had. Add the name of each field that you delete from <see cref="PlayerData"/>;
    /// otherwise old saves that have it count as those of a newer version, and can't be loaded.
    /// </summary>
    public static readonly HashSet<string> RemovedFields = [];

    static readonly SaveFormat format = new(new JsonSerializerOptions
    {
        IncludeFields = true,
        RespectNullableAnnotations = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    });

    // --- writing -----------------------------------------------------------------------------------------------

    /// <summary>Serialises an empty player, because the first time takes a hundred times longer.</summary>
    public static void PrepareSerializer() => Serialize(new PlayerData());

    /// <summary>Writes a save. Throws if that fails; the old file then stays.</summary>
    public static void Write(string path, PlayerData player) => SafeFile.Write(path, Serialize(player));

    /// <summary>Returns the contents of a player's save. Also updates the player's <see cref="PlayerData.Digest"/>.</summary>
    public static byte[] Serialize(PlayerData player)
    {
        var text = JsonSerializer.Serialize(player, format.PlayerData);
        player.Digest = ComputeDigest(text);
        var container = new Dictionary<string, string> { [Key] = text, [DigestKey] = player.Digest };
        return JsonSerializer.SerializeToUtf8Bytes(container, format.DictionaryStringString);
    }

    static string ComputeDigest(string text) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    // --- comparing ---------------------------------------------------------------------------------------------

    /// <summary>True if two saves differ only in fields like play time.</summary>
    public static bool HaveSameProgress(PlayerData one, PlayerData other) =>
        JsonNode.DeepEquals(ToComparable(one), ToComparable(other));

    /// <summary>The saved fields of a player, without those that don't count as progress.</summary>
    static JsonObject ToComparable(PlayerData player)
    {
        var fields = JsonSerializer.SerializeToNode(player, format.PlayerData)!.AsObject();
        foreach (var name in incidentalFields) fields.Remove(name);
        return fields;
    }

    // --- reading -----------------------------------------------------------------------------------------------

    /// <summary>Returns the digest of the save in this file, or null if the file is missing or can't be read.</summary>
    public static string? DigestOf(string path)
    {
        try
        {
            var text = ReadContainer(path)?.GetValueOrDefault(Key);
            return text is null ? null : ComputeDigest(text);
        }
        catch (Exception error) when (IsReadError(error))
        {
            return null;
        }
    }

    public static PlayerData? Read(string path) => Read(path, out _);

    /// <summary>Reads a save. Returns null if the file is missing or can't be read; the log then says why.</summary>
    /// <param name="isLocked">True if another program has locked the file, which may be intact.</param>
    public static PlayerData? Read(string path, out bool isLocked)
    {
        isLocked = false;
        if (!File.Exists(path)) return null;
        try
        {
            var player = ReadPlayer(ReadContainer(path));
            if (player is null) Log.Write("No progress in the save " + NameForLog(path));
            return player;
        }
        catch (Exception error) when (IsReadError(error))
        {
            isLocked = SafeFile.IsLocked(error);
            Log.Write($"The save {NameForLog(path)} can't be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Reads the texts in a save: the player's state as JSON, and the digest.</summary>
    static Dictionary<string, string>? ReadContainer(string path)
    {
        if (new FileInfo(path).Length > MaxBytes) throw new IOException("It is too large to be a save.");
        return JsonSerializer.Deserialize(SafeFile.Read(path), format.DictionaryStringString);
    }

    static bool IsReadError(Exception error) => error is JsonException or IOException or UnauthorizedAccessException;

    /// <summary>Reads the player's state from the container, and converts or repairs it if needed; null if it has none.</summary>
    static PlayerData? ReadPlayer(Dictionary<string, string>? container)
    {
        var text = container?.GetValueOrDefault(Key);
        if (text is null) return null;
        var player = JsonSerializer.Deserialize(text, format.PlayerData);
        if (player is null) return null;

        foreach (var field in typeof(PlayerData).GetFields()) RemoveNullElements(collection: field.GetValue(player));
        ConvertOldSave(player);
        player.Digest = ComputeDigest(text);
        if (IsDamaged(container!, player)) RepairDamagedSave(player);
        return player;
    }

    /// <summary>
    /// Removes each null from a collection and the collections in it: a damaged save can have some, which the game doesn't
    /// expect. Does nothing with a value that isn't a collection.
    /// </summary>
    static void RemoveNullElements(object? collection)
    {
        switch (collection)
        {
            case HashSet<string?> set:
                set.Remove(null);
                break;
            case IDictionary dictionary:
                foreach (var key in dictionary.Keys.Cast<object>().ToArray())
                {
                    if (dictionary[key] is null) dictionary.Remove(key);
                    else RemoveNullElements(dictionary[key]);
                }
                break;
            case IList { IsFixedSize: false } list:
                for (var i = list.Count - 1; i >= 0; i--)
                {
                    if (list[i] is null) list.RemoveAt(i);
                    else RemoveNullElements(list[i]);
                }
                break;
        }
    }

    /// <summary>Converts or removes what older versions saved in another way.</summary>
    static void ConvertOldSave(PlayerData player)
    {
        if (player.savetime > LatestTime) player.savetime /= 1000;      // once in milliseconds
        foreach (var name in RemovedFields) player.unknown?.Remove(name);
        player.due?.RemoveAll(OpensLetter);

        // Letters once opened by themselves, as a consequence such as "read 1500012". Now the player opens them.
        static bool OpensLetter(Consequence pending) =>
            pending.Kind == ConsequenceKind.Unknown && pending.Value.StartsWith("read ");
    }

    /// <summary>True if the player's state isn't what was written into the file.</summary>
    static bool IsDamaged(Dictionary<string, string> container, PlayerData player)
    {
        if (container.TryGetValue(DigestKey, out var savedDigest)) return savedDigest != player.Digest;
        // Only old versions wrote no digest. What this version doesn't know in such a save can't be new, so it is damaged.
        return player.IsFromNewerVersion;
    }

    /// <summary>Marks a save as damaged, and removes what this version doesn't understand, so that it can be played.</summary>
    static void RepairDamagedSave(PlayerData player)
    {
        player.Digest = "";     // the mark
        player.unknown = null;
        player.due?.RemoveAll(pending => pending.Kind == ConsequenceKind.Unknown);
        player.eventid = Math.Clamp(player.eventid, 1, GameManager.maxChapter);
    }

    /// <summary>Returns the last part of a save's file name, so that the log doesn't have the player's name.</summary>
    static string NameForLog(string path) => Path.GetFileName(path).Split('_')[^1];
}

[JsonSerializable(typeof(PlayerData))]
[JsonSerializable(typeof(Dictionary<string, string>))]
[JsonSourceGenerationOptions(IncludeFields = true)]
partial class SaveFormat : JsonSerializerContext;
