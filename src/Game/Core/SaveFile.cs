using System.Collections;
using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Engine;

namespace Game;

/// <summary>One save on the disk: a container with the player's state as JSON text under "playerdata", and a digest of that text, which tells damage from news.</summary>
static class SaveFile
{
    const string Key = "playerdata", DigestKey = "digest";

    /// <summary>Bytes; a long game takes a hundredth of it. Reading costs ten times as much memory.</summary>
    const long MaxBytes = 8 << 20;

    /// <summary>In the year 5138.</summary>
    const long LatestTime = 100_000_000_000;

    static readonly SaveFormat format = new(new JsonSerializerOptions
    {
        IncludeFields = true,
        RespectNullableAnnotations = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    });

    /// <summary>Writes a player nowhere: the first time takes as long as a hundred others.</summary>
    public static void PrepareSerializer() => Serialize(new PlayerData());

    /// <summary>Throws when it can't be written; the old file then stays.</summary>
    public static void Write(string path, PlayerData player) => SafeFile.Write(path, Serialize(player));

    /// <summary>All that will stand in the file.</summary>
    public static byte[] Serialize(PlayerData player)
    {
        var text = JsonSerializer.Serialize(player, format.PlayerData);
        var container = new Dictionary<string, string> { [Key] = text, [DigestKey] = player.Digest = ComputeDigest(text) };
        return JsonSerializer.SerializeToUtf8Bytes(container, format.DictionaryStringString);
    }

    /// <summary>What also changes where nobody does anything, or is the same in all saves.</summary>
    static readonly string[] incidentalFields =
    [
        nameof(PlayerData.savetime), nameof(PlayerData.accountTime), nameof(PlayerData.startTime), nameof(PlayerData.endTime), nameof(PlayerData.alllevelinfo), nameof(PlayerData.told), nameof(PlayerData.seen), nameof(PlayerData.sought), nameof(PlayerData.unread),
        nameof(PlayerData.zhadantime), nameof(PlayerData.boomLastTime), nameof(PlayerData.livebroadinglefttime), nameof(PlayerData.livebroadtotaltime),
    ];

    /// <summary>Between the two nothing has happened but time.</summary>
    public static bool HaveSameProgress(PlayerData one, PlayerData other) => JsonNode.DeepEquals(ToComparable(one), ToComparable(other));

    static JsonObject ToComparable(PlayerData player)
    {
        var story = JsonSerializer.SerializeToNode(player, format.PlayerData)!.AsObject();
        foreach (var name in incidentalFields) story.Remove(name);
        return story;
    }

    /// <summary>Fields that saves once had. Whoever deletes one from <see cref="PlayerData"/> puts its name here: otherwise each save that has it counts as newer, and nobody gets in.</summary>
    public static readonly HashSet<string> RemovedFields = [];

    static string ComputeDigest(string text) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    static Dictionary<string, string>? ReadContainer(string path)
    {
        if (new FileInfo(path).Length > MaxBytes) throw new IOException("It is too large to be a save.");
        return JsonSerializer.Deserialize(SafeFile.Read(path), format.DictionaryStringString);
    }

    static bool IsReadError(Exception error) => error is JsonException or IOException or UnauthorizedAccessException;

    /// <summary>Tells whether it is the save that somebody knows; nothing when it is missing or can't be read.</summary>
    public static string? DigestOf(string path)
    {
        try
        {
            return ReadContainer(path)?.GetValueOrDefault(Key) is { } text ? ComputeDigest(text) : null;
        }
        catch (Exception error) when (IsReadError(error))
        {
            return null;
        }
    }

    public static PlayerData? Read(string path) => Read(path, out _);

    /// <summary>Nothing when the file is missing or can't be read; the log then says why.</summary>
    /// <param name="isLocked">It may be in order: another program has it and doesn't let go.</param>
    public static PlayerData? Read(string path, out bool isLocked)
    {
        isLocked = false;
        if (!File.Exists(path)) return null;
        try
        {
            var container = ReadContainer(path);
            if (container?.GetValueOrDefault(Key) is { } text && JsonSerializer.Deserialize(text, format.PlayerData) is { } player)
            {
                foreach (var field in typeof(PlayerData).GetFields()) DropNulls(field.GetValue(player));
                if (player.savetime > LatestTime) player.savetime /= 1000;      // was written in milliseconds
                foreach (var name in RemovedFields) player.unknown?.Remove(name);
                player.due?.RemoveAll(follows => follows.Kind == Data.Outcome.Unknown && follows.Value.StartsWith("read "));     // once letters opened by themselves, too
                // Older saves have no digest. In those nothing was unknown, so whatever is has been damaged.
                player.Digest = ComputeDigest(text);
                if (container.TryGetValue(DigestKey, out var digest) ? digest != player.Digest : player.IsNewer) MakePlayable(player);
                return player;
            }
            Log.Write("No progress in the save " + NameForLog(path));
        }
        catch (Exception error) when (IsReadError(error))
        {
            isLocked = SafeFile.IsHeld(error);
            Log.Write($"The save {NameForLog(path)} can't be read: {error.Message}");
        }
        return null;
    }

    /// <summary>What can still be read of it can be played.</summary>
    static void MakePlayable(PlayerData player)
    {
        player.Digest = "";
        player.unknown = null;
        player.due?.RemoveAll(follows => follows.Kind == Data.Outcome.Unknown);
        player.eventid = Math.Clamp(player.eventid, 1, GameManager.maxChapter);
    }

    /// <summary>Takes out empty entries, which a damaged save may have: readers of the lists don't expect them.</summary>
    static void DropNulls(object? entries)
    {
        if (entries is HashSet<string?> set) set.Remove(null);
        if (entries is IDictionary named)
            foreach (var key in named.Keys.Cast<object>().ToArray())
                if (named[key] is { } entry) DropNulls(entry); else named.Remove(key);
        else if (entries is IList { IsFixedSize: false } list)
            for (var i = list.Count - 1; i >= 0; i--)
                if (list[i] is { } entry) DropNulls(entry); else list.RemoveAt(i);
    }

    /// <summary>The log keeps no names: a manual save is known by the time at its end.</summary>
    static string NameForLog(string path) => Path.GetFileName(path).Split('_')[^1];
}

[JsonSerializable(typeof(PlayerData))]
[JsonSerializable(typeof(Dictionary<string, string>))]
[JsonSourceGenerationOptions(IncludeFields = true)]
partial class SaveFormat : JsonSerializerContext;
