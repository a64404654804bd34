using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Data;
using NVorbis;

namespace ContentBuilder;

/// <summary>
/// Finds the recording for each spoken line. It is found by its words, so it stays with its line when others are added, removed
/// or moved; punctuation and letter case may differ. A line without a recording is silent.
/// </summary>
public sealed partial class Voices(Story story, string content)
{
    /// <summary>Numbers from this one on are for lines whose preferred number is used for other words.</summary>
    const int FirstSpare = 1000;

    /// <summary>What each recording says, as a digest, by its path: "event01_en/12". Written by voices.py.</summary>
    readonly Dictionary<string, string> recordedDigests = ReadDigests(Path.Combine(content, "sound/production/voices.lock"));

    /// <summary>The words for which a number was picked in this build, as a digest of both languages.</summary>
    readonly Dictionary<(string Bank, int Number), string> pickedDigests = [];

    /// <summary>Where the lines without a recording are written.</summary>
    public SortedSet<string> SilentLines { get; } = [];

    static Dictionary<string, string> ReadDigests(string file)
    {
        if (!File.Exists(file)) return [];
        return File.ReadLines(file).Select(line => line.Split(' ')).ToDictionary(words => words[0], words => words[^1]);
    }

    // Banks

    public static bool IsBankFolder(string folder) => folder.EndsWith("_en") || folder.EndsWith("_cn");

    /// <summary>Returns the voice bank of a chapter: "teach" for the first, then "event01" and so on.</summary>
    public static string BankName(string chapter)
    {
        if (chapter == "110000") return "teach";
        return chapter.StartsWith("1100") ? "event" + chapter["1100".Length..] : chapter;
    }

    /// <summary>Returns the chapter of a voice bank.</summary>
    public static string ChapterOf(string bank)
    {
        if (bank == "teach") return "110000";
        return bank.StartsWith("event") ? "1100" + bank["event".Length..] : bank;
    }

    // Numbers

    /// <summary>Returns the number of a line's voice: the preferred one, unless it is used for other words.</summary>
    public int PickNumber(string bank, int preferred, string text)
    {
        // In the bank of failures the number says how often the player has failed, so it can't be another.
        var isFixed = preferred < 0 || bank == Talk.FailureBank;
        if (isFixed || story.Texts[text] is not { } words) return preferred;
        var number = preferred;
        if (!IsFree(bank, number, words)) number = FirstSpare;
        while (!IsFree(bank, number, words)) number++;
        pickedDigests[(bank, number)] = DigestOfBoth(words);
        return number;
    }

    /// <summary>Returns true for a number that isn't used, or only for the same words.</summary>
    bool IsFree(string bank, int number, LocalizedText text)
    {
        var digest = DigestOfBoth(text);
        var isPickedForOthers = pickedDigests.GetValueOrDefault((bank, number), digest) != digest;
        return !isPickedForOthers && SpokenLanguages(text).All(IsRecordingFree);

        bool IsRecordingFree(SpokenWords spoken) =>
            recordedDigests.GetValueOrDefault($"{bank}_{spoken.Language}/{number}", spoken.Digest) == spoken.Digest;
    }

    // Recordings

    /// <summary>Copies the recording of each line to the place where the game looks for it.</summary>
    public void Copy(string resources, Action<Node, string> reportProblem)
    {
        var source = Path.Combine(content, "sound/Sound");
        var target = Path.Combine(resources, "Sound");
        var recordingByName = FindRecordings(source, reportProblem);
        Directory.CreateDirectory(target);
        foreach (var oldFile in Directory.GetDirectories(target).Where(IsBankFolder).SelectMany(Directory.GetFiles))
        {
            var name = Path.ChangeExtension(Path.GetRelativePath(target, oldFile), null).Replace('\\', '/');
            if (!recordingByName.ContainsKey(name)) File.Delete(oldFile);
        }
        foreach (var (name, recording) in recordingByName)
            Media.CopyIfChanged(Path.Combine(source, recording + ".ogg"), Path.Combine(target, name + ".ogg"));
    }

    /// <summary>
    /// Finds the recording of each line, by the path at which the game looks for it, such as "event01_en/12". Collects lines
    /// without a recording in <see cref="SilentLines"/>.
    /// </summary>
    /// <param name="reportProblem">Reports what is only a warning in a draft: recordings that are too short or too long.</param>
    Dictionary<string, string> FindRecordings(string folder, Action<Node, string> reportProblem)
    {
        var existing = recordedDigests.Where(recording => File.Exists(Path.Combine(folder, recording.Key + ".ogg")));
        var recordingsByWords = existing.ToLookup(
            recording => (Folder: recording.Key.Split('/')[0], Digest: recording.Value), recording => recording.Key);
        var digestByName = new Dictionary<string, string>();
        var recordingByName = new Dictionary<string, string>();
        foreach (var line in SpokenLines())
            foreach (var spoken in SpokenLanguages(line.Text))
            {
                var bankFolder = $"{line.Bank}_{spoken.Language}";
                var name = $"{bankFolder}/{line.Number}";
                digestByName.TryAdd(name, spoken.Digest);
                var isUsedForOthers = digestByName[name] != spoken.Digest;
                if (isUsedForOthers)
                {
                    story.ReportError(line.Node,
                        $"voice {line.Number} of {line.Bank} says something else already; {FindFreeNumber(line.Bank)} is free");
                    continue;
                }
                var candidates = recordingsByWords[(bankFolder, spoken.Digest)];
                var recording = candidates.Contains(name) ? name : candidates.FirstOrDefault();
                if (recording is null)
                {
                    SilentLines.Add(line.Node.Location);
                    continue;
                }
                recordingByName[name] = recording;
                var seconds = ReadDuration(Path.Combine(folder, recording + ".ogg"));
                if (!CanLast(seconds, spoken))
                    reportProblem(line.Node,
                        $"the voice Sound/{recording} lasts {seconds:0.0} s, which can't be \"{spoken.Words}\"");
            }
        return recordingByName;
    }

    int FindFreeNumber(string bank)
    {
        var number = 0;
        while (recordedDigests.ContainsKey($"{bank}_en/{number}")) number++;
        return number;
    }

    static double ReadDuration(string file)
    {
        using var voice = new VorbisReader(file);
        return voice.TotalTime.TotalSeconds;
    }

    static bool CanLast(double seconds, SpokenWords spoken)
    {
        var charactersPerSecond = spoken.Language == "en" ? 15 : 4.5;
        var usualSeconds = spoken.Words.Length / charactersPerSecond;
        return seconds >= usualSeconds * 0.4 && seconds <= usualSeconds * 3 + 3;
    }

    // Words

    readonly record struct SpokenWords(string Language, string Words, string Digest);

    static SpokenWords[] SpokenLanguages(LocalizedText text) =>
        [new("en", text.En, Digest(text.En)), new("cn", text.Cn, Digest(text.Cn))];

    static string DigestOfBoth(LocalizedText text) => Digest(text.En) + Digest(text.Cn);

    /// <summary>Must be the same as in voices.py.</summary>
    static string Digest(string words)
    {
        var spoken = Unspoken().Replace(words, "").ToLowerInvariant();
        var hash = SHA1.HashData(Encoding.UTF8.GetBytes(spoken));
        return Convert.ToHexStringLower(hash)[..12];
    }

    [GeneratedRegex(@"[^\p{L}\p{N}]+")]
    private static partial Regex Unspoken();
}
