using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using NVorbis;

namespace ContentBuilder;

/// <summary>Finds the recording for each spoken line. It is found by its words, so it stays with its line when others are added, removed or moved; punctuation and letter case may differ. A line without a recording is silent.</summary>
public sealed partial class Voices(Story story, string content)
{
    /// <summary>Numbers from this one on are for lines whose preferred number is used for other words.</summary>
    const int FirstSpare = 1000;

    /// <summary>What each recording says, as a digest, by its path: "event01_en/12". Written by voices.py.</summary>
    readonly Dictionary<string, string> recordedDigests = ReadDigests(Path.Combine(content, "sound/production/voices.lock"));

    static Dictionary<string, string> ReadDigests(string file) =>
        File.Exists(file) ? File.ReadLines(file).Select(line => line.Split(' ')).ToDictionary(clip => clip[0], clip => clip[^1]) : [];

    /// <summary>The words for which a number was picked in this build, as a digest of both languages.</summary>
    readonly Dictionary<(string Bank, int Number), string> pickedDigests = [];

    /// <summary>Where the lines without a recording are written.</summary>
    public SortedSet<string> SilentLines { get; } = [];

    public static bool IsBankFolder(string folder) => folder.EndsWith("_en") || folder.EndsWith("_cn");

    /// <summary>The number under which the game finds the voice of a line: the preferred one, unless it is used for other words.</summary>
    public int PickNumber(string bank, int preferred, string text)
    {
        // In the bank of failures the number says how often the player has failed, so it can't be another.
        if (preferred < 0 || bank == Data.Talk.FailureBank || story.Texts[text] is not { } words) return preferred;
        var spoken = InBothLanguages(words).ToArray();
        var digest = string.Concat(spoken.Select(line => line.Digest));
        var number = Enumerable.Range(FirstSpare, short.MaxValue).Prepend(preferred).First(IsFree);
        pickedDigests[(bank, number)] = digest;
        return number;

        // A number is also free if it is used for the same words.
        bool IsFree(int number)
        {
            var isPickedForOthers = pickedDigests.GetValueOrDefault((bank, number), digest) != digest;
            var isRecordingOfOthers = spoken.Any(line => recordedDigests.GetValueOrDefault($"{bank}_{line.Language}/{number}", line.Digest) != line.Digest);
            return !isPickedForOthers && !isRecordingOfOthers;
        }
    }

    /// <summary>Copies the recording of each line to the place where the game looks for it.</summary>
    public void Copy(string resources, Action<Node, string> reportProblem)
    {
        var (from, to) = (Path.Combine(content, "sound/Sound"), Path.Combine(resources, "Sound"));
        var recordingByName = FindRecordings(from, reportProblem);
        Directory.CreateDirectory(to);
        foreach (var old in Directory.GetDirectories(to).Where(folder => IsBankFolder(folder)).SelectMany(Directory.GetFiles))
        {
            var name = Path.ChangeExtension(Path.GetRelativePath(to, old), null).Replace('\\', '/');
            if (!recordingByName.ContainsKey(name)) File.Delete(old);
        }
        foreach (var (name, recording) in recordingByName)
            Media.CopyIfChanged(Path.Combine(from, recording + ".ogg"), Path.Combine(to, name + ".ogg"));
    }

    /// <summary>Finds the recording of each line, by the path at which the game looks for it, such as "event01_en/12". Collects lines without a recording in <see cref="SilentLines"/>.</summary>
    /// <param name="reportProblem">Reports what is only a warning in a draft: recordings that are too short or too long.</param>
    Dictionary<string, string> FindRecordings(string folder, Action<Node, string> reportProblem)
    {
        var recordingsOfWords = recordedDigests.Where(clip => File.Exists(Path.Combine(folder, clip.Key + ".ogg"))).ToLookup(clip => (Bank: clip.Key.Split('/')[0], Digest: clip.Value), clip => clip.Key);
        var digestByName = new Dictionary<string, string>();
        var recordingByName = new Dictionary<string, string>();
        foreach (var (node, bank, number, text) in SpokenLines())
            foreach (var (language, words, digest) in InBothLanguages(text))
            {
                var name = $"{bank}_{language}/{number}";
                digestByName.TryAdd(name, digest);
                var hasOtherWords = digestByName[name] != digest;
                if (hasOtherWords)
                {
                    story.Problems.Error(node, $"voice {number} of {bank} says something else already; {FreeNumber(bank)} is free");
                    continue;
                }
                var candidates = recordingsOfWords[($"{bank}_{language}", digest)];
                var recording = candidates.Contains(name) ? name : candidates.FirstOrDefault();
                if (recording is null)
                {
                    SilentLines.Add(node.Location);
                    continue;
                }
                recordingByName[name] = recording;
                var seconds = Duration(Path.Combine(folder, recording + ".ogg"));
                if (!CanLast(seconds, words, language))
                    reportProblem(node, $"the voice Sound/{recording} lasts {seconds:0.0} s, which can't be \"{words}\"");
            }
        return recordingByName;

        int FreeNumber(string bank) =>
            Enumerable.Range(0, FirstSpare).First(number => !recordedDigests.ContainsKey($"{bank}_en/{number}"));
    }

    static bool CanLast(double seconds, string words, string language)
    {
        var charactersPerSecond = language == "en" ? 15 : 4.5;
        var usualSeconds = words.Length / charactersPerSecond;
        return seconds >= usualSeconds * 0.4 && seconds <= usualSeconds * 3 + 3;
    }

    static IEnumerable<(string Language, string Words, string Digest)> InBothLanguages(LocalizedText text) =>
        [("en", text.En, Digest(text.En)), ("cn", text.Cn, Digest(text.Cn))];

    /// <summary>Must be the same as in voices.py.</summary>
    static string Digest(string words) =>
        Convert.ToHexStringLower(SHA1.HashData(Encoding.UTF8.GetBytes(Unspoken().Replace(words, "").ToLowerInvariant())))[..12];

    [GeneratedRegex(@"[^\p{L}\p{N}]+")]
    private static partial Regex Unspoken();

    static double Duration(string file)
    {
        using var voice = new VorbisReader(file);
        return voice.TotalTime.TotalSeconds;
    }

    /// <summary>A line that is spoken in the game, with the number under which the game finds its voice.</summary>
    record SpokenLine(Node Node, string Bank, int Number, LocalizedText Text);

    IEnumerable<SpokenLine> SpokenLines() => [.. LinesInTables(), .. LinesInWindows(), .. LinesOfShows(), .. LinesOfFilms()];

    IEnumerable<SpokenLine> LinesInTables()
    {
        foreach (var call in story.Rows("calls").Where(call => call.TalkFile == ""))
        {
            // Despite its name the voice of each line, such as "0:12;0:13", where 12 and 13 are the clips.
            var voices = call.Get("videoid");
            if (voices == "") continue;
            foreach (var (text, voice) in call.Get("content").Split(';').Zip(voices.Split(';')))
                if (story.Texts[text] is { } words)
                    yield return new(words.Node, BankName(call.Chapter), int.Parse(voice.Split(':')[1]), words);
        }
        foreach (var line in story.Rows("phonelines"))
            if (line.Node["sound"] is { Scalar: { } clip } && int.TryParse(clip, out var number) && story.Texts[line.Get("frdreply")] is { } words)
                yield return new(words.Node, BankName(line.Chapter), number, words);
    }

    IEnumerable<SpokenLine> LinesInWindows()
    {
        foreach (var (node, recording) in story.All<Data.Recording>())
            if (JoinTexts(node, recording.Lines.Select(line => line.Text)) is { } words)
                yield return new(node, BankName(recording.Bank), recording.Clip, words);
        foreach (var (_, board) in story.All<Data.Board>())
            foreach (var (text, clip) in new[] { (board.Wrong, board.WrongClip), (board.Solved, board.SolvedClip) })
                if (clip >= 0 && story.Texts[text] is { } words && story.Find("goals", board.Goal) is { } goal)
                    yield return new(words.Node, BankName(goal.Chapter), clip, words);
        foreach (var (_, talk) in story.All<Data.Talk>())
            foreach (var line in talk.AllLines())
                if (line.Clip >= 0 && story.Texts[line.Text] is { } words)
                    yield return new(words.Node, BankName(talk.Bank), line.Clip, words);
        foreach (var (_, machine) in story.All<Data.Terminal>())
            foreach (var (i, text) in machine.Says.Index())
                if (story.Texts[text] is { } words)
                    yield return new(words.Node, BankName(machine.Bank), machine.Clip + i, words);
        foreach (var (_, backstage) in story.All<Data.Backstage>())
        {
            var lines = backstage.Folders.Select(folder => folder.Says).Append(backstage.First).Select(line => (line.Text, line.Clip));
            var pieces = backstage.Voices.SelectMany(voice => voice.Pieces).Select(piece => (piece.Text, piece.Clip));
            foreach (var (text, clip) in lines.Concat(pieces))
                if (clip >= 0 && story.Texts[text] is { } words)
                    yield return new(words.Node, BankName(backstage.Bank), clip, words);
        }
    }

    IEnumerable<SpokenLine> LinesOfShows()
    {
        foreach (var (_, show) in story.All<Data.Show>())
        {
            foreach (var line in show.Scenes.Values.SelectMany(scene => scene.Lines))
                if (line.Clip >= 0 && story.Texts[line.Text] is { } words)
                    yield return new(words.Node, Shows.Bank, line.Clip, words);
            // A wish is read aloud with the player's answer in it, so it has a recording for each answer.
            foreach (var wish in show.Wishes)
                foreach (var (i, clue) in wish.Answers.Index())
                    if (story.Texts[wish.Reading] is { } reading && story.Texts[story.PhraseOf(clue)] is { } answer)
                    {
                        var words = new LocalizedText(reading.Node, reading.En.Replace("{0}", answer.En), reading.Cn.Replace("{0}", answer.Cn), tc: null);
                        yield return new(words.Node, Shows.WishBank, wish.Clip + i, words);
                    }
        }
    }

    /// <summary>The voices of films, the news and the last question.</summary>
    IEnumerable<SpokenLine> LinesOfFilms()
    {
        var cast = Path.Combine(content, "sound/production/cast.yaml");
        if (!File.Exists(cast)) yield break;
        foreach (var clip in Node.Read(content, cast, story.Problems)?.List("texts") ?? [])
            if (JoinTexts(clip, clip.List("lines").Select(line => line.Scalar ?? "")) is { } words)
                yield return new(clip, clip["bank"]?.Scalar ?? "", clip.Number("voice", 0), words);
    }

    /// <summary>The text of one recording with several lines; null if none of them is written yet.</summary>
    LocalizedText? JoinTexts(Node node, IEnumerable<string> keys)
    {
        var lines = keys.Select(key => story.Texts[key]).OfType<LocalizedText>().ToArray();
        return lines is [] ? null : new(node, string.Join(' ', lines.Select(line => line.En)), string.Concat(lines.Select(line => line.Cn)), tc: null);
    }

    /// <summary>The voice bank of a chapter: "teach" for the first, then "event01" and so on.</summary>
    public static string BankName(string chapter) => chapter switch { "110000" => "teach", ['1', '1', '0', '0', .. var number] => "event" + number, _ => chapter };

    /// <summary>The chapter of a voice bank.</summary>
    public static string ChapterOf(string bank)
    {
        if (bank == "teach") return "110000";
        return bank.StartsWith("event") ? "1100" + bank["event".Length..] : bank;
    }
}
