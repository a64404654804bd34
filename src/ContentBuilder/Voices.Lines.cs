using Data;

namespace ContentBuilder;

// Finds all lines that are spoken in the game.
partial class Voices
{
    /// <param name="Node">Where the line is written.</param>
    /// <param name="Number">The number under which the game finds its voice.</param>
    record SpokenLine(Node Node, string Bank, int Number, LocalizedText Text);

    IEnumerable<SpokenLine> SpokenLines()
    {
        var texts = TextsInTables().Concat(TextsOnBoards()).Concat(TextsInWindows()).Concat(TextsOfShows());
        foreach (var (bank, number, text) in texts)
            if (number >= 0 && story.Texts[text] is { } words) yield return new(words.Node, bank, number, words);
        foreach (var line in WishesWithAnswers().Concat(JoinedLines())) yield return line;
    }

    // Texts with a recording of their own; the number is -1 for those without a voice.

    IEnumerable<(string Bank, int Number, string Text)> TextsInTables()
    {
        foreach (var call in story.Rows("calls").Where(call => !call.HasOwnFile))
        {
            // Despite its name the voice of each line, such as "0:12;0:13", where 12 and 13 are the clips.
            var voices = call.Get("videoid");
            if (voices == "") continue;
            foreach (var (text, voice) in call.Get("content").Split(';').Zip(voices.Split(';')))
                yield return (BankName(call.Chapter), int.Parse(voice.Split(':')[1]), text);
        }
        foreach (var line in story.Rows("phonelines"))
            yield return (BankName(line.Chapter), line.Node.Number("sound", -1), line.Get("frdreply"));
    }

    IEnumerable<(string Bank, int Number, string Text)> TextsOnBoards()
    {
        foreach (var (_, board) in story.All<Board>())
        {
            if (story.Find("goals", board.Goal) is not { } goal) continue;
            yield return (BankName(goal.Chapter), board.WrongClip, board.Wrong);
            yield return (BankName(goal.Chapter), board.SolvedClip, board.Solved);
        }
    }

    IEnumerable<(string Bank, int Number, string Text)> TextsInWindows()
    {
        foreach (var (_, talk) in story.All<Talk>())
            foreach (var line in talk.AllLines()) yield return (BankName(talk.Bank), line.Clip, line.Text);
        foreach (var (_, terminal) in story.All<Terminal>())
            foreach (var (i, text) in terminal.Says.Index()) yield return (BankName(terminal.Bank), terminal.Clip + i, text);
        foreach (var (_, backstage) in story.All<Backstage>())
        {
            var bank = BankName(backstage.Bank);
            foreach (var line in backstage.Folders.Select(folder => folder.Says).Append(backstage.First))
                yield return (bank, line.Clip, line.Text);
            foreach (var piece in backstage.Voices.SelectMany(voice => voice.Pieces)) yield return (bank, piece.Clip, piece.Text);
        }
    }

    IEnumerable<(string Bank, int Number, string Text)> TextsOfShows() =>
        from show in story.All<Show>()
        from scene in show.Content.Scenes.Values
        from line in scene.Lines
        select (Shows.Bank, line.Clip, line.Text);

    // Recordings of several texts

    /// <summary>Returns each wish with each answer in it, because it is read aloud with the one that the player gives.</summary>
    IEnumerable<SpokenLine> WishesWithAnswers()
    {
        foreach (var wish in story.All<Show>().SelectMany(show => show.Content.Wishes))
            foreach (var (i, clue) in wish.Answers.Index())
            {
                var reading = story.Texts[wish.Reading];
                var answer = story.Texts[story.PhraseOf(clue)];
                if (reading is null || answer is null) continue;
                var english = reading.En.Replace("{0}", answer.En);
                var chinese = reading.Cn.Replace("{0}", answer.Cn);
                yield return new(reading.Node, Shows.WishBank, wish.Clip + i, new(reading.Node, english, chinese, tc: null));
            }
    }

    /// <summary>Returns recorded conversations, and the voices of films, the news and the last question.</summary>
    IEnumerable<SpokenLine> JoinedLines()
    {
        foreach (var (node, recording) in story.All<Recording>())
            if (JoinTexts(node, recording.Lines.Select(line => line.Text)) is { } words)
                yield return new(node, BankName(recording.Bank), recording.Clip, words);
        var cast = Path.Combine(content, "sound/production/cast.yaml");
        if (!File.Exists(cast)) yield break;
        foreach (var clip in Node.Read(content, cast, story.Problems)?.List("texts") ?? [])
            if (JoinTexts(clip, clip.List("lines").Select(line => line.Scalar ?? "")) is { } words)
                yield return new(clip, clip.Word("bank"), clip.Number("voice", 0), words);
    }

    /// <summary>Returns the text of one recording with several lines; null if none of them is written yet.</summary>
    LocalizedText? JoinTexts(Node node, IEnumerable<string> keys)
    {
        var lines = keys.Select(key => story.Texts[key]).OfType<LocalizedText>().ToArray();
        if (lines is []) return null;
        var english = string.Join(' ', lines.Select(line => line.En));
        var chinese = string.Concat(lines.Select(line => line.Cn));
        return new(node, english, chinese, tc: null);
    }
}
