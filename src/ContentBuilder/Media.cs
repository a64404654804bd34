using System.Security.Cryptography;
using System.Text;
using NVorbis;

namespace ContentBuilder;

/// <summary>Copies the sounds, and says which pictures and voices the story still lacks.</summary>
public static class Media
{
    /// <summary>Copies what is new or changed; the paths below the folder become resource paths.</summary>
    public static void Copy(string from, string resources)
    {
        if (!Directory.Exists(from))
            return;
        foreach (var source in new DirectoryInfo(from).EnumerateFiles("*.ogg", SearchOption.AllDirectories))
        {
            var target = new FileInfo(Path.Combine(resources, Path.GetRelativePath(from, source.FullName)));
            if (target.Exists && target.Length == source.Length && target.LastWriteTimeUtc == source.LastWriteTimeUtc)
                continue;
            target.Directory!.Create();
            source.CopyTo(target.FullName, overwrite: true);
        }
    }

    public static void Check(Story story, string content, string resources, ISet<string> faces, Action<Node, string> missing)
    {
        foreach (var (node, picture) in Pictures(story))
            foreach (var path in Localized(picture))
                if (!Exists(resources, path))
                    missing(node, $"there is no picture {path}");
        foreach (var node in Faces(story))
            if (!faces.Contains(node.Word!))
                missing(node, $"there is no portrait {node.Word}");
        foreach (var (node, board) in story.Of<Data.Board>())
            foreach (var piece in board.Steps.SelectMany(step => step.Pieces).Concat([.. board.About, .. board.People]))
                if (piece.Face != "" && !faces.Contains(piece.Face))
                    missing(node, $"there is no portrait {piece.Face}");
        foreach (var (node, talk) in story.Of<Data.Talk>())
            foreach (var speaker in talk.Spoken().Select(line => line.Speaker).Append(talk.Speaker))
                if (speaker != "" && !faces.Contains(speaker) && !faces.Contains(speaker.ToLowerInvariant()))
                    missing(node, $"there is no portrait {speaker}");
        var spoken = File.ReadLines(Path.Combine(content, "sound/production/voices.lock")).Select(line => line.Split(' ')).ToLookup(clip => clip[0], clip => clip[^1]);
        foreach (var (node, bank, clip, text) in Voices(story))
            foreach (var (language, words, perSecond) in new[] { ("en", text.En, 15.0), ("cn", text.Cn, 4.5) })
                if (spoken[$"{bank}_{language}/{clip}"].Any(made => made != Digest(words)))
                    missing(node, $"the voice Sound/{bank}_{language}/{clip} doesn't say \"{words}\" yet: run content/sound/production/voices.py");
                else if (Length(Path.Combine(resources, "Sound", $"{bank}_{language}", $"{clip}.ogg")) is not { } seconds)
                    missing(node, $"there is no voice Sound/{bank}_{language}/{clip} for \"{words}\"");
                else if (seconds < words.Length / perSecond * 0.4 || seconds > words.Length / perSecond * 3 + 3)
                    missing(node, $"the voice Sound/{bank}_{language}/{clip} lasts {seconds:0.0} s, which can't be \"{words}\"");
    }

    /// <summary>As voices.py notes the words of a clip.</summary>
    static string Digest(string words) => Convert.ToHexStringLower(SHA1.HashData(Encoding.UTF8.GetBytes(words)))[..12];

    static bool Exists(string resources, string picture) => new[] { ".skp", ".png", ".jpg" }.Any(ending => File.Exists(Path.Combine(resources, picture + ending)));

    static IEnumerable<(Node Node, string Picture)> Pictures(Story story)
    {
        foreach (var chapter in story.Rows("chapter"))
            foreach (var folder in new[] { "Desktop", "Result" })
                yield return (chapter.Node, $"{folder}/{chapter.Id}");
        foreach (var clue in story.Rows("clues"))
            if (clue.Node["image"] is { Word: { } picture } node)
                yield return (node, "Image/" + picture);
        foreach (var post in story.Rows("posts"))
            if (post.Node["image"] is { Word: { } picture } node && post.Get("imagetype") == "0")
                yield return (node, "Social/" + picture);
        foreach (var page in story.Rows("pages"))
            if (page.Node["pic"] is { Word: { } picture } node)
                yield return (node, "Social/" + picture);
        foreach (var target in story.Rows("targets"))
            foreach (var lure in target.Node.List("imgselect"))
                foreach (var path in new[] { "", "-1" })             // clear and blurred
                    yield return (lure, "Image/" + lure.Word!.Split(':')[0] + path);
        foreach (var article in story.Rows("news"))
            if (article.Node["picname"] is { Word: { } picture } node)
                yield return (node, "News/" + picture);
        foreach (var (node, talk) in story.Of<Data.Talk>())
            foreach (var picture in talk.Spoken().Select(line => line.Picture).Append(talk.Room))
                if (picture != "")
                    yield return (node, picture);
        foreach (var goal in story.Rows("goals"))
            if (goal.Node["picture"] is { Word: { } picture } node)
                yield return (node, picture);
        foreach (var (node, board) in story.Of<Data.Board>())
        {
            foreach (var picture in board.Steps.SelectMany(step => step.Overlay.Concat(step.Pieces.Select(piece => piece.Picture))).Append(board.Picture).Where(picture => picture != ""))
                yield return (node, "Image/" + picture);
            foreach (var detail in board.Steps.SelectMany(step => step.Uncovers))
                yield return (node, detail.Picture);
            foreach (var line in board.Clues.SelectMany(clue => clue.Source).SelectMany(paper => paper.Lines))
                if (line.Kind is Data.ProofKind.Picture or Data.ProofKind.Searched)
                    yield return (node, line.Text);
        }
        foreach (var (node, machine) in story.Of<Data.Machine>())
            if (machine.Place != "")
                yield return (node, machine.Place);
        foreach (var (node, person) in story.Of<Data.Reunion>())
            yield return (node, "Browser/" + person.Picture);
        foreach (var mail in story.Rows("mails"))
            foreach (var paragraph in mail.Node.List("info"))
                if (paragraph["picture"] is { Word: { } picture } node)
                    yield return (node, "Email/" + picture);
    }

    /// <summary>A name with "*" has a picture for each language.</summary>
    static string[] Localized(string picture) => picture.Contains('*') ? [picture.Replace("*", "_CN"), picture.Replace("*", "_TC"), picture.Replace("*", "_EN")] : [picture];

    static IEnumerable<Node> Faces(Story story) =>
        from table in Table.All
        from row in story.Rows(table.File)
        from place in new[] { row.Node }.Concat(row.Node.List("related")).Concat(row.Node.List("disguise"))
        from field in new[] { "avatar", "personavatar", "photo", "head", "logo" }
        let node = place[field]
        where node?.Word is not null
        select node;

    static IEnumerable<(Node Node, string Bank, int Clip, Wording Text)> Voices(Story story)
    {
        foreach (var call in story.Rows("calls"))
            if (call.Name == "" && call.Get("videoid") != "")
                foreach (var (text, voice) in call.Get("content").Split(';').Zip(call.Get("videoid").Split(';')))
                    if (story.Texts[text] is { } words)
                        yield return (words.Node, Bank(call.Chapter), int.Parse(voice.Split(':')[1]), words);
        foreach (var line in story.Rows("phonelines"))
            if (line.Node["sound"] is { Word: { } clip } && int.TryParse(clip, out var number) && story.Texts[line.Get("frdreply")] is { } words)
                yield return (words.Node, Bank(line.Chapter), number, words);
        foreach (var (node, recording) in story.Of<Data.Recording>())
            if (recording.Lines.Select(line => story.Texts[line.Text]).OfType<Wording>().ToList() is { Count: > 0 } lines)
                yield return (node, Bank(recording.Bank), recording.Clip, new(node, string.Join(' ', lines.Select(line => line.En)), string.Concat(lines.Select(line => line.Cn)), null));
        foreach (var (_, board) in story.Of<Data.Board>())
            foreach (var (text, clip) in new[] { (board.Wrong, board.WrongClip), (board.Solved, board.SolvedClip) })
                if (clip >= 0 && story.Texts[text] is { } words && story.Find("goals", board.Goal) is { } goal)
                    yield return (words.Node, Bank(goal.Chapter), clip, words);
        foreach (var (_, talk) in story.Of<Data.Talk>())
            foreach (var line in talk.Spoken())
                if (line.Clip >= 0 && story.Texts[line.Text] is { } words)
                    yield return (words.Node, Bank(talk.Bank), line.Clip, words);
        foreach (var (_, machine) in story.Of<Data.Terminal>())
            foreach (var (text, i) in machine.Says.Select((text, i) => (text, i)))
                if (story.Texts[text] is { } words)
                    yield return (words.Node, Bank(machine.Bank), machine.Clip + i, words);
        foreach (var (_, house) in story.Of<Data.Backstage>())
            foreach (var (text, clip) in house.Folders.Select(folder => folder.Says).Append(house.First).Select(line => (line.Text, line.Clip)).Concat(house.Voices.SelectMany(voice => voice.Pieces).Select(piece => (piece.Text, piece.Clip))))
                if (clip >= 0 && story.Texts[text] is { } words)
                    yield return (words.Node, Bank(house.Bank), clip, words);
        foreach (var (_, show) in story.Of<Data.Show>())
        {
            foreach (var scene in show.Scenes.Values)
                foreach (var (i, line) in scene.Lines.Index())
                    if (story.Texts[line.Text] is { } words)
                        yield return (words.Node, "sean&van", scene.Clip + i, words);
            foreach (var wish in show.Wishes)
                foreach (var (i, clue) in wish.Answers.Index())
                    if (story.Texts[wish.Reading] is { } words && story.Texts[story.Message(clue)] is { } answer)
                        yield return (words.Node, "seanreadquestion", wish.Clip + i, new(words.Node, words.En.Replace("{0}", answer.En), words.Cn.Replace("{0}", answer.Cn), null));
        }
    }

    /// <summary>The voices of a chapter: "teach" for the first, then "event01" and so on.</summary>
    static string Bank(string chapter) => chapter switch { "110000" => "teach", "failed" => "failed", _ => $"event{chapter[^2..]}" };

    /// <summary>The other way round.</summary>
    public static string ChapterOf(string bank) => bank == "teach" ? "110000" : bank.StartsWith("event") ? "1100" + bank[5..] : bank;

    static double? Length(string file)
    {
        if (!File.Exists(file))
            return null;
        using var voice = new VorbisReader(file);
        return voice.TotalTime.TotalSeconds;
    }
}
