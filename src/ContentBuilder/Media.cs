using Data;

namespace ContentBuilder;

/// <summary>Copies the sounds, and reports missing pictures and portraits.</summary>
public static class Media
{
    /// <summary>Copies all sounds but the voices; the paths below the folder become resource paths.</summary>
    public static void Copy(string from, string resources)
    {
        if (!Directory.Exists(from)) return;
        foreach (var source in Directory.EnumerateFiles(from, "*.ogg", SearchOption.AllDirectories))
        {
            var folder = Path.GetFileName(Path.GetDirectoryName(source)!);
            if (Voices.IsBankFolder(folder)) continue;
            CopyIfChanged(source, Path.Combine(resources, Path.GetRelativePath(from, source)));
        }
    }

    public static void CopyIfChanged(string from, string to)
    {
        var source = new FileInfo(from);
        var target = new FileInfo(to);
        // CopyTo keeps the time.
        var isUnchanged = target.Exists && target.Length == source.Length && target.LastWriteTimeUtc == source.LastWriteTimeUtc;
        if (isUnchanged) return;
        target.Directory!.Create();
        source.CopyTo(to, overwrite: true);
    }

    /// <summary>Reports the pictures and portraits that the content names, but that don't exist.</summary>
    /// <param name="portraits">Names of all portraits.</param>
    public static void Check(Story story, string resources, ISet<string> portraits, Action<Node, string> reportMissing)
    {
        foreach (var (node, picture) in FindPictures(story))
        {
            var isReported = picture.EndsWith("/0");        // "0" is written for a picture that an entry should have named
            if (isReported) continue;
            foreach (var path in PathsPerLanguage(picture).Where(path => !Exists(resources, path)))
                reportMissing(node, $"there is no picture {path}");
        }
        foreach (var (node, portrait) in FindPortraits(story))
            if (portrait != "" && !portraits.Contains(portrait))
                reportMissing(node, $"there is no portrait {portrait}");
        foreach (var (node, speaker) in FindSpeakers(story))
        {
            // "Daniel" is the moving face of a call, "daniel" the portrait of the same person.
            var hasPortrait = portraits.Contains(speaker) || portraits.Contains(speaker.ToLowerInvariant());
            if (speaker != "" && !hasPortrait) reportMissing(node, $"there is no portrait {speaker}");
        }
    }

    static bool Exists(string resources, string picture)
    {
        string[] endings = [".skp", ".png", ".jpg"];
        return endings.Any(ending => File.Exists(Path.Combine(resources, picture + ending)));
    }

    /// <summary>Returns the paths of all languages for a name with "*".</summary>
    static string[] PathsPerLanguage(string picture)
    {
        if (!picture.Contains('*')) return [picture];
        return [picture.Replace("*", "_CN"), picture.Replace("*", "_TC"), picture.Replace("*", "_EN")];
    }

    // Portraits

    /// <summary>Returns all portraits in rows, on boards and on a site, with the place that names them.</summary>
    static IEnumerable<(Node Node, string Portrait)> FindPortraits(Story story)
    {
        string[] names = ["avatar", "personavatar", "photo", "head", "logo"];
        foreach (var row in Table.All.SelectMany(table => story.Rows(table.Name)))
        {
            Node[] persons = [row.Node, .. row.Node.List("related"), .. row.Node.List("disguise")];
            foreach (var portrait in persons.SelectMany(person => names.Select(name => person[name])).OfType<Node>())
                yield return (portrait, portrait.Scalar ?? "");
        }
        foreach (var (node, page) in story.All<GrumblyPage>())
            yield return (node["picture"] ?? node, page.Picture);
        foreach (var (node, board) in story.All<Board>())
            foreach (var piece in board.Pages.SelectMany(page => page.Pieces).Concat(board.About).Concat(board.People))
                yield return (node, piece.Face);
    }

    static IEnumerable<(Node Node, string Speaker)> FindSpeakers(Story story)
    {
        foreach (var (node, talk) in story.All<Talk>())
            foreach (var speaker in talk.AllLines().Select(line => line.Speaker).Append(talk.Speaker))
                yield return (node, speaker);
    }

    // Pictures. Some entries name them with their folder, others without.

    /// <summary>Returns all pictures that the content names, with the place that names them.</summary>
    static IEnumerable<(Node Node, string Picture)> FindPictures(Story story) =>
    [
        .. PicturesOfRows(story), .. PicturesOfTargets(story), .. PicturesInChats(story), .. PicturesInCalls(story),
        .. PicturesOnBoards(story), .. PicturesOnMachines(story), .. PicturesInOtherWindows(story),
    ];

    static IEnumerable<(Node Node, string Picture)> PicturesOfRows(Story story)
    {
        foreach (var chapter in story.Rows("chapter"))
        {
            yield return (chapter.Node, "Desktop/" + chapter.Id);
            yield return (chapter.Node, "Result/" + chapter.Id);
        }
        (string Table, string Entry, string Folder)[] entries =
        [
            ("clues", "image", "Image/"), ("posts", "image", "Social/"), ("pages", "pic", "Social/"),
            ("news", "picname", "News/"), ("goals", "picture", ""),
        ];
        foreach (var (table, entry, folder) in entries)
            foreach (var row in story.Rows(table))
                if (row.Node[entry] is { Scalar: { } picture } node) yield return (node, folder + picture);
        foreach (var paragraph in story.Rows("mails").SelectMany(mail => mail.Node.List("info")))
            if (paragraph["picture"] is { Scalar: { } picture } node) yield return (node, "Email/" + picture);
    }

    /// <summary>Returns the pictures among which the player looks for the one that the owner of a telephone opens.</summary>
    static IEnumerable<(Node Node, string Picture)> PicturesOfTargets(Story story)
    {
        foreach (var node in story.Rows("targets").SelectMany(target => target.Node.List("imgselect")))
        {
            var picture = node.Scalar!.Split(':')[0];       // "choir:1" is a picture, and 1 if it is the right one
            yield return (node, $"Image/{picture}");
            yield return (node, $"Image/{picture}-1");      // blurred
        }
    }

    /// <summary>Returns photographs, stickers and cards in chats.</summary>
    static IEnumerable<(Node Node, string Picture)> PicturesInChats(Story story)
    {
        var messages = story.Rows("messages").Select(row => (row.Node, Kind: row.Get("type"), Content: row.Get("content")));
        // `infoType` is written as "2.0". A line has either `frdreply`, which the contact says, or `content`, which the player
        // says.
        var lines = story.Rows("chats")
            .Select(row => (row.Node, Kind: row.Get("infoType")[..1], Content: row.Get("frdreply") + row.Get("content")));
        foreach (var (node, kind, content) in messages.Concat(lines))
        {
            const string photograph = "1", sticker = "2", cardOrNotice = "3";
            if (kind == sticker) yield return (node, "Biaoqing/" + content);
            if (kind == photograph) yield return (node, "Image/" + content);
            var isCard = kind == cardOrNotice && content != "";      // a notice has no picture
            if (isCard) yield return (node, "Image/" + content);
        }
    }

    static IEnumerable<(Node Node, string Picture)> PicturesInCalls(Story story)
    {
        foreach (var (node, talk) in story.All<Talk>())
            foreach (var picture in talk.AllLines().Select(line => line.Picture).Append(talk.Room))
                if (picture != "") yield return (node, picture);
    }

    static IEnumerable<(Node Node, string Picture)> PicturesOnBoards(Story story)
    {
        foreach (var (node, board) in story.All<Board>())
        {
            var overlays = board.Pages.SelectMany(page => page.Overlay);
            var pieces = board.Pages.SelectMany(page => page.Pieces).Select(piece => piece.Picture);
            foreach (var picture in overlays.Concat(pieces).Append(board.Picture))
                if (picture != "") yield return (node, "Image/" + picture);
            foreach (var detail in board.Pages.SelectMany(page => page.Uncovers))
                yield return (node, detail.Picture);
            foreach (var line in board.Clues.SelectMany(clue => clue.Source).SelectMany(paper => paper.Lines))
                if (line.Kind is ProofKind.Picture or ProofKind.Searched) yield return (node, line.Text);
        }
    }

    static IEnumerable<(Node Node, string Picture)> PicturesOnMachines(Story story)
    {
        foreach (var (node, machine) in story.All<Machine>())
        {
            var room = machine.Place;
            var entries = machine.Apps.SelectMany(app => app.Entries);
            foreach (var picture in entries.Select(entry => entry.Picture).Append(room))
                if (picture != "") yield return (node, picture);
            if (machine.Wallpaper != "") yield return (node["wallpaper"]!, "Image/" + machine.Wallpaper);
            foreach (var app in node.List("apps"))
                if (app["hint"]?["picture"] is { } hint) yield return (hint, "Image/" + hint.Scalar);
        }
    }

    static IEnumerable<(Node Node, string Picture)> PicturesInOtherWindows(Story story)
    {
        foreach (var (node, route) in story.All<Route>())
            yield return (node, "Tools/" + route.Map);
        foreach (var (node, hunt) in story.All<HuntPlan>())
            foreach (var server in hunt.Stages.SelectMany(stage => stage.Servers))
                yield return (story.Find("targets", server)?.Node ?? node, "Tools/Servers/" + server);
        foreach (var (node, terminal) in story.All<Terminal>())
            foreach (var line in terminal.Answers)
                if (line.Picture != "") yield return (node, "Duikang/" + line.Picture);
        foreach (var (node, person) in story.All<Reunion>())
            yield return (node, "Browser/" + person.Picture);
    }
}
