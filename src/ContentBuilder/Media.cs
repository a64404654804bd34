namespace ContentBuilder;

/// <summary>Copies the sounds, and reports missing pictures and portraits.</summary>
public static class Media
{
    /// <summary>Copies all sounds but the voices; the paths below the folder become resource paths.</summary>
    public static void Copy(string from, string resources)
    {
        if (!Directory.Exists(from))
            return;
        foreach (var source in Directory.EnumerateFiles(from, "*.ogg", SearchOption.AllDirectories))
            if (!Voices.IsBankFolder(Path.GetFileName(Path.GetDirectoryName(source)!)))
                CopyIfChanged(source, Path.Combine(resources, Path.GetRelativePath(from, source)));
    }

    public static void CopyIfChanged(string from, string to)
    {
        var (source, target) = (new FileInfo(from), new FileInfo(to));
        // CopyTo keeps the time.
        var isUnchanged = target.Exists && target.Length == source.Length && target.LastWriteTimeUtc == source.LastWriteTimeUtc;
        if (isUnchanged) return;
        target.Directory!.Create();
        source.CopyTo(to, overwrite: true);
    }

    /// <summary>Reports the pictures and portraits that the content names, but that don't exist.</summary>
    /// <param name="faces">Names of all portraits.</param>
    public static void Check(Story story, string resources, ISet<string> faces, Action<Node, string> reportMissing)
    {
        // "0" is written for a missing picture, which was reported.
        foreach (var (node, picture) in FindPictures(story).Where(one => !one.Picture.EndsWith("/0")))
            foreach (var path in PathsPerLanguage(picture))
                if (!Exists(resources, path))
                    reportMissing(node, $"there is no picture {path}");
        foreach (var node in FindPortraits(story))
            CheckPortrait(node, node.Scalar!);
        foreach (var (node, board) in story.All<Data.Board>())
            foreach (var piece in board.Pages.SelectMany(page => page.Pieces).Concat([.. board.About, .. board.People]))
                CheckPortrait(node, piece.Face);
        foreach (var (node, talk) in story.All<Data.Talk>())
            foreach (var speaker in talk.AllLines().Select(line => line.Speaker).Append(talk.Speaker))
            {
                // "Daniel" is the moving face of a call, "daniel" the portrait of the same person.
                var portrait = faces.Contains(speaker.ToLowerInvariant()) ? speaker.ToLowerInvariant() : speaker;
                CheckPortrait(node, portrait);
            }

        void CheckPortrait(Node node, string name)
        {
            if (name != "" && !faces.Contains(name)) reportMissing(node, $"there is no portrait {name}");
        }
    }

    static bool Exists(string resources, string picture) =>
        new[] { ".skp", ".png", ".jpg" }.Any(ending => File.Exists(Path.Combine(resources, picture + ending)));

    /// <summary>All pictures that the content names, with the place that names them.</summary>
    static IEnumerable<(Node Node, string Picture)> FindPictures(Story story) =>
        [.. PicturesOfRows(story), .. PicturesInChats(story), .. PicturesInCalls(story), .. PicturesOnBoards(story), .. PicturesOnMachines(story), .. PicturesInOtherWindows(story)];

    static IEnumerable<(Node Node, string Picture)> PicturesOfRows(Story story)
    {
        foreach (var chapter in story.Rows("chapter"))
            foreach (var folder in new[] { "Desktop", "Result" })
                yield return (chapter.Node, $"{folder}/{chapter.Id}");
        (string Table, string Entry, string Folder)[] entries =
            // A goal names the folder, too.
            [("clues", "image", "Image/"), ("posts", "image", "Social/"), ("pages", "pic", "Social/"), ("news", "picname", "News/"), ("goals", "picture", "")];
        foreach (var (table, entry, folder) in entries)
            foreach (var row in story.Rows(table))
                if (row.Node[entry] is { Scalar: { } picture } node)
                    yield return (node, folder + picture);
        foreach (var mail in story.Rows("mails"))
            foreach (var paragraph in mail.Node.List("info"))
                if (paragraph["picture"] is { Scalar: { } picture } node)
                    yield return (node, "Email/" + picture);
        foreach (var target in story.Rows("targets"))
            foreach (var lure in target.Node.List("imgselect"))
            {
                var picture = lure.Scalar!.Split(':')[0];       // "choir:1" is a picture, and 1 if it is the right one
                yield return (lure, "Image/" + picture);
                yield return (lure, $"Image/{picture}-1");      // blurred
            }
    }

    /// <summary>Photographs, stickers and cards in chats.</summary>
    static IEnumerable<(Node Node, string Picture)> PicturesInChats(Story story)
    {
        var messages = story.Rows("messages").Select(row => (row.Node, Kind: row.Get("type"), Content: row.Get("content")));
        // `infoType` is written as "2.0". A line has either `frdreply`, which the contact says, or `content`, which the player says.
        var chatLines = story.Rows("chats").Select(row => (row.Node, Kind: row.Get("infoType")[..1], Content: row.Get("frdreply") + row.Get("content")));
        foreach (var (node, kind, picture) in messages.Concat(chatLines))
        {
            const string photograph = "1", sticker = "2", card = "3";        // 3 is also a notice, which has no picture
            var hasPicture = kind is photograph or sticker || kind == card && picture != "";
            if (hasPicture) yield return (node, (kind == sticker ? "Biaoqing/" : "Image/") + picture);
        }
    }

    // In calls, on boards and on machines, some entries name a picture with its folder, others without.

    static IEnumerable<(Node Node, string Picture)> PicturesInCalls(Story story) =>
        from talk in story.All<Data.Talk>()
        from picture in talk.Content.AllLines().Select(line => line.Picture).Append(talk.Content.Room)
        where picture != ""
        select (talk.Node, picture);

    static IEnumerable<(Node Node, string Picture)> PicturesOnBoards(Story story)
    {
        foreach (var (node, board) in story.All<Data.Board>())
        {
            var withoutFolder = board.Pages.SelectMany(page => page.Overlay.Concat(page.Pieces.Select(piece => piece.Picture))).Append(board.Picture);
            foreach (var picture in withoutFolder.Where(picture => picture != ""))
                yield return (node, "Image/" + picture);
            foreach (var detail in board.Pages.SelectMany(page => page.Uncovers))
                yield return (node, detail.Picture);
            foreach (var line in board.Clues.SelectMany(clue => clue.Source).SelectMany(paper => paper.Lines))
                if (line.Kind is Data.ProofKind.Picture or Data.ProofKind.Searched)
                    yield return (node, line.Text);
        }
    }

    static IEnumerable<(Node Node, string Picture)> PicturesOnMachines(Story story)
    {
        foreach (var (node, machine) in story.All<Data.Machine>())
        {
            var pictureOfRoom = machine.Place;
            var withFolder = machine.Apps.SelectMany(app => app.Entries).Select(entry => entry.Picture).Append(pictureOfRoom);
            foreach (var picture in withFolder.Where(picture => picture != ""))
                yield return (node, picture);
            // The wallpaper and the hints are named without their folder.
            if (machine.Wallpaper != "") yield return (node["wallpaper"]!, "Image/" + machine.Wallpaper);
            foreach (var app in node.List("apps"))
                if (app["hint"]?["picture"] is { Scalar: { } picture } hint)
                    yield return (hint, "Image/" + picture);
        }
    }

    static IEnumerable<(Node Node, string Picture)> PicturesInOtherWindows(Story story)
    {
        foreach (var (node, route) in story.All<Data.Route>())
            yield return (node, "Tools/" + route.Map);
        foreach (var (node, hunt) in story.All<Data.HuntPlan>())
            foreach (var server in hunt.Stages.SelectMany(stage => stage.Servers))
                yield return (story.Find("targets", server)?.Node ?? node, "Tools/Servers/" + server);
        foreach (var (node, machine) in story.All<Data.Terminal>())
            foreach (var line in machine.Answers.Where(line => line.Picture != ""))
                yield return (node, "Duikang/" + line.Picture);
        foreach (var (node, person) in story.All<Data.Reunion>())
            yield return (node, "Browser/" + person.Picture);
    }

    /// <summary>Returns the paths of all languages for a name with "*".</summary>
    static string[] PathsPerLanguage(string picture) =>
        picture.Contains('*') ? [picture.Replace("*", "_CN"), picture.Replace("*", "_TC"), picture.Replace("*", "_EN")] : [picture];

    /// <summary>All entries that name a portrait.</summary>
    static IEnumerable<Node> FindPortraits(Story story) =>
        story.All<Data.GrumblyPage>().Select(page => page.Node["picture"]).OfType<Node>().Concat(
        from table in Table.All
        from row in story.Rows(table.Name)
        from place in new[] { row.Node }.Concat(row.Node.List("related")).Concat(row.Node.List("disguise"))
        from field in new[] { "avatar", "personavatar", "photo", "head", "logo" }
        let node = place[field]
        where node?.Scalar is not null
        select node);
}
