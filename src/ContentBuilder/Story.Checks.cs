using Data;

namespace ContentBuilder;

// Checks that run when everything has been read: for mistakes that the game wouldn't report.
partial class Story
{
    /// <summary>True for content of a chapter that can't be finished yet, because none of its questions has `last: 2`. It may refer to missing rows.</summary>
    public bool IsUnfinished(Node node) => unfinishedPaths.Any(node.Location.Contains);
    List<string> unfinishedPaths
    {
        get
        {
            if (field is not null) return field;
            var finished = Rows("goals").Where(IsClosedWithCase).Select(goal => goal.Chapter);
            var chapters = Rows("chapter").Select(chapter => chapter.Id).Except(finished).ToList();
            var boards = Rows("goals").Where(goal => chapters.Contains(goal.Chapter)).Select(goal => goal.Node["renwu"]?.Scalar).OfType<string>();
            var calls = talks.Where(call => call.Node["bank"]?.Scalar is { } bank && chapters.Contains(Voices.ChapterOf(bank)));
            field = [.. chapters, .. boards.Select(board => $"boards/{board}.yaml"), .. calls.Select(call => $"talks/{call.TalkFile}.yaml")];
            return field;
        }
    }

    void Check()
    {
        Texts.Check();
        if (duplicates is [])        // otherwise these two would also report what only follows from a duplicate
        {
            openedFiles.ForEach(file => file.ReportUnread(Problems));
            requiredPhrases.ForEach(MarkPhrase);
        }
        foreach (var (node, table, id) in links.Concat(mentions))
        {
            var exists = table == "boards" ? HasFile(table, id) : Find(table, id) is not null;
            if (id != "0" && !exists && !IsUnfinished(node))
                Problems.Error(node, table == "calls" ? $"{id} is neither in calls nor the ID of a talk" : $"{id} is not in {table}");
        }
        foreach (var (node, table, id) in links)
            if (table == "calls" && Find(table, id) is { TalkFile: not "" } call && call.TalkFile != "videoDialog" + id)
                Problems.Error(node, $"call {id} would never come: the game looks for it in talks/videoDialog{id}.yaml, and it is in {call.Node.File}");
        foreach (var chapter in Rows("chapter"))
            if (IsUnfinished(chapter.Node))
                Problems.Warning(chapter.Node, "nobody can play this chapter until one of its goals has last: 2; what it speaks of may be missing till then");
            else CheckChapter(chapter);
        foreach (var clue in Rows("clues"))
            CheckClue(clue);
        CheckPasswords();
        Rules.Check();
        foreach (var goal in Rows("goals"))
            CheckGoal(goal);
        foreach (var target in Rows("targets").Where(target => !IsUnfinished(target.Node)))
            Machines.CheckTarget(this, target);
        foreach (var person in Rows("tracking").Where(person => !IsUnfinished(person.Node)))
            Routes.CheckPerson(this, person);
        CheckReachability();
        CheckUnlockingNews();
        CheckTicker();
        CheckOpinion();
        foreach (var (node, hunt) in All<HuntPlan>())
            Servers.CheckHunt(this, node, hunt);
        foreach (var chapter in Rows("chapter").Where(chapter => !IsUnfinished(chapter.Node)))
            Guides.Check(this, chapter);
        CheckUnused();
        foreach (var letter in Rows("mails"))
            CheckLetter(letter);
        CheckAccounts();
        foreach (var page in Rows("pages"))
            CheckPage(page);
        foreach (var (node, forum) in All<Forum>())
        {
            var entries = forum.Open.Concat(forum.Protected).Concat(forum.Deleted);
            foreach (var entry in entries.Where(entry => entry.Page != "")) CheckSite(node, entry.Page);
        }
    }

    /// <summary>Checks the letters and passwords of mailboxes, that the player can log in to each locked account, and that no user name is used twice.</summary>
    void CheckAccounts()
    {
        var mailboxes = Rows("accounts").Where(IsMailbox).ToArray();
        foreach (var sent in mailboxes.SelectMany(mailbox => mailbox.Node.List("inbox")))
            if (Find("mails", sent.Scalar) is { } letter) CheckCorrespondent(letter, "geter");
        foreach (var mailbox in mailboxes.Where(mailbox => mailbox.Node["password"]?.Scalar?.Contains(".0") == true))
            Problems.Error(mailbox.Node, "the mail login leaves \".0\" out of a password, so nobody could type this one");
        // The player's own accounts are open.
        var othersAccounts = Rows("accounts").Where(account => account.Chapter != RuleBook.Everywhere);
        foreach (var account in othersAccounts.Where(account => IsLocked(account) && !IsUnfinished(account.Node)))
        {
            var hasPassword = unlocks.Exists(unlock => unlock.Target == FullId(account));
            if (!hasPassword)
                Problems.Error(account.Node["password"]!, $"no clue says \"{account.Get("password")}\", so nobody could log in here");
        }
        foreach (var accounts in Rows("accounts").GroupBy(account => account.Get("user")).Where(accounts => accounts.Count() > 1))
            Problems.Error(accounts.Last().Node, $"user {accounts.Key} is already used at {accounts.First().Node.Location}");
    }

    /// <summary>Reports a name that the game cuts off in a list.</summary>
    void CheckLength(Node node, string name, int longest, string where)
    {
        if (name.Length > longest)
            Problems.Error(node, $"\"{name}\" is cut after {longest} letters {where}: give it a shorter form");
    }

    /// <summary>Checks the length of a sender or recipient in a mailbox, which leaves out the address in brackets.</summary>
    /// <param name="part">"sender" or "geter".</param>
    void CheckCorrespondent(Row letter, string part)
    {
        if (Texts[letter.Get(part)] is { } correspondent)
            foreach (var name in new[] { correspondent.En, correspondent.Cn, correspondent.Tc }.Distinct())
                CheckLength(letter.Node[part]!, name.Split('(')[0].TrimEnd(), ListedName.MaxInMailbox, "in a mailbox");
    }

    void CheckLetter(Row letter)
    {
        CheckCorrespondent(letter, "sender");
        foreach (var part in new[] { "sender", "title" })
            if (letter.Node[part] is null or { Scalar: "" }) Problems.Error(letter.Node, $"letter {letter.Id} needs its {part}");
        var ignoresLinks = letter.Node["type"]?.Scalar is null or "0";
        if (ignoresLinks && letter.Node.List("info").Any(part => part["link"] is not null))
            Problems.Error(letter.Node, "the links of this letter open nothing: type: 4, or 1 if its reader is logged in there");
        if (HasLock(letter) && letter.Node["reasoningID"] is null)
            Problems.Error(letter.Node, "nobody could open this letter: which clue is its word? reasoningID: 10231");
    }

    /// <summary>True if the player has to unlock a letter with a word. In content that is `open: 1`.</summary>
    internal static bool HasLock(Row letter) => letter.Node.Flag("open");

    /// <summary>Reports the name of a site that neither the game's code nor a file of content has.</summary>
    void CheckSite(Node node, string site)
    {
        if (windowFiles.All(window => window.Name != site)) CheckName(node, "site", site, typeof(SiteName));
    }

    void CheckPage(Row page)
    {
        CheckTab(page);
        var opensSite = page.Node["type"]?.Scalar is null or "0";
        if (opensSite && page.Node["Jump"] is { Scalar: { } site } jump) CheckSite(jump, site);
        CheckIsFound(page);
    }

    void CheckTab(Row page)
    {
        var tab = page.Get("tab");
        var takenName = ListedName.OwnTabs.SelectMany(Names).Intersect(Names(tab), StringComparer.OrdinalIgnoreCase).FirstOrDefault();
        var isShownByOtherText = ListedName.TabTexts.ContainsKey(tab);      // then the player sees a text that fits
        if (tab == "") Problems.Error(page.Node, $"page {page.Id} needs the word on its tab: tab");
        else if (takenName is not null)
            Problems.Error(page.Node["tab"] ?? page.Node, $"the game opens a tab \"{takenName}\" by itself, and it would take the place of this page: give it another word");
        else if (!isShownByOtherText)
            foreach (var name in Names(tab).Distinct())
                CheckLength(page.Node["tab"] ?? page.Node, name, ListedName.MaxOnTab, "on its tab");

        string[] Names(string title) => Texts[title] is { } text ? [text.En, text.Cn, text.Tc] : [title];
    }

    /// <summary>Checks that the player can find a page: by a clue's phrase, by its address or through a link.</summary>
    void CheckIsFound(Row page)
    {
        if (IsOnlyInImageSearch(page) || SearchWord(page) is not { } word) return;
        if (word.En.Trim() == "" || word.Cn.Trim() == "")
            Problems.Error(page.Node, "an empty search word would match every search");
        else if (!IsUnfinished(page.Node) && !IsLinked() && !Rows("clues").Any(Finds))
            Problems.Error(page.Node, $"nobody finds page {page.Id}: no clue says \"{word.En}\", and nothing links there");

        bool IsLinked() => links.Any(link => (link.Table, link.Id) == ("pages", page.Id));

        // True if the player who types the clue's phrase in the browser finds the page.
        bool Finds(Row clue) =>
            Texts[clue.Get("message")] is { } phrase && (phrase.En.Contains(word.En, StringComparison.OrdinalIgnoreCase) || IsAddress(phrase.En.Trim()));
        bool IsAddress(string phrase) =>
            Texts[page.Get("URL")]?.En.EndsWith("/" + phrase, StringComparison.OrdinalIgnoreCase) == true;
    }

    static bool IsOnlyInImageSearch(Row page) => page.Node["pic"] is not null;

    /// <summary>The word that a search must contain to find the page; its field is called `method`.</summary>
    LocalizedText? SearchWord(Row page) => Texts[page.Get("method")];

    /// <summary>Reports rows that nothing leads to: the player would never see them, nor their clues.</summary>
    void CheckUnused()
    {
        var used = links.Select(reference => (reference.Table, reference.Id)).ToHashSet();
        foreach (var table in new[] { "mails", "posts", "comments", "messages", "contacts", "chats", "disguises", "serverfiles", "phonelines" })
            foreach (var row in Rows(table))
                if (!used.Contains((table, row.Id)))
                    Problems.Error(row.Node, $"nothing leads to {row.Id} of {table}");
    }

    /// <summary>Reports ids that are used twice, and proposes the next free one for each. Nothing else is reported about these rows, because it would only follow from that.</summary>
    void ReportDuplicates()
    {
        var proposed = new HashSet<(string, uint)>();
        foreach (var row in duplicates)
        {
            var table = row.Table.Name;
            var free = uint.Parse(row.Id);
            while (byId.ContainsKey((table, free.ToString())) || proposed.Contains((table, free))) free++;
            proposed.Add((table, free));
            Problems.Error(row.Node, $"{row.Id} is already used at {byId[(table, row.Id)].Node.Location}; {free} is free");
        }
    }

    /// <summary>Checks that only the last article of a chapter's `newsid2` has `unlock`, which works nowhere else.</summary>
    void CheckUnlockingNews()
    {
        var unlockingArticles = Rows("chapter").Select(row => row.Node.List("newsid2").LastOrDefault()?.Scalar).ToHashSet();
        foreach (var article in Rows("news"))
            if (article.Node["unlock"] is { } unlock && !unlockingArticles.Contains(article.Id))
                Problems.Error(unlock, $"nothing gives this: only the last of a chapter's newsid2 unlocks clues, in the older browser. Mark them in the article instead: clue: {unlock.Items.First().Scalar}");
    }

    /// <summary>Checks the articles in the news ticker on the desktop: each needs a picture and a single paragraph, and its clue can be taken only on a page.</summary>
    void CheckTicker()
    {
        var openedByRows = Rows("clues").Concat(Rows("accounts")).Select(row => row.Node["newsid"]).OfType<Node>();
        var openedByChapters = Rows("chapter").SelectMany(row => row.Node.List("newsid2"));
        foreach (var id in openedByRows.Concat(openedByChapters))
        {
            if (Find("news", id.Scalar)?.Node is not { } article) continue;
            var paragraphs = article.List("arrowid").ToArray();
            if (paragraphs.Length > 1)
                Problems.Error(id, $"news {id.Scalar} is shown on the desktop, so it may have only one paragraph");
            if (article["picname"] is null)
                Problems.Error(article, $"news {id.Scalar} is shown on the desktop, so it needs its picture: picname");
            var hasClue = paragraphs.Any(paragraph => paragraph["clue"] is not null);
            var isOnPage = Rows("pages").Any(page => page.Node["type"]?.Scalar == "2" && page.Node["Jump"]?.Scalar == id.Scalar);
            if (hasClue && !isOnPage)
                Problems.Error(article, $"on the desktop nobody can take a clue from news {id.Scalar}: a page must show it, too");
        }
    }

    /// <summary>Checks the city of each card, and spells it as the map does.</summary>
    void CheckOpinion()
    {
        var cities = All<Land>().SelectMany(land => land.Content.Cities.Keys).ToArray();
        foreach (var card in Rows("opinion"))
        {
            var city = cities.FirstOrDefault(known => known.Equals(card.Get("city"), StringComparison.OrdinalIgnoreCase));
            if (city is not null) card.Set("city", city);
            else
                Problems.Error(card.Node["city"] ?? card.Node, $"there is no city {card.Get("city")}: {string.Join(", ", cities)}");
        }
    }

    /// <summary>Tells a text which phrase is marked in it, for its conversion to Traditional Chinese. Reports a phrase that isn't in the text.</summary>
    void MarkPhrase((Node Node, string Text, string Phrase) marked)
    {
        var (node, text, phrase) = marked;
        if (text == phrase || Texts[text] is not { } whole || Texts[phrase] is not { } part)
            return;
        whole.Phrase = part;
        foreach (var (language, all, wanted) in new[] { ("en", whole.En, part.En), ("cn", whole.Cn, part.Cn), ("tc", whole.Tc, part.Tc) })
            if (!all.Contains(wanted, StringComparison.Ordinal))
                Problems.Error(node, $"the phrase \"{wanted}\" does not stand in the {language} text \"{all}\"");
    }

    /// <summary>Checks that a case begins with its opening call, and that the calls after it is handed in lead to the result.</summary>
    void CheckChapter(Row chapter)
    {
        var opening = talks.Find(call => call.TalkFile == "videoDialog" + chapter.Id);
        if (opening is null)
            Problems.Error(chapter.Node, $"nobody calls to begin this case: it needs talks/videoDialog{chapter.Id}.yaml");
        else if (!Does(opening, "end", "started"))
            Problems.Error(opening.Node, "the case never begins: end: [played, task, started, log]");
        var callsAfterHandIn = talks.Where(call => Rules.HasRule(chapter.Id, StoryEvent.HandIn, new(ConsequenceKind.Talk, call.TalkFile)));
        foreach (var call in callsAfterHandIn.Where(call => !Does(call, "end", "result") && !Does(call, "after", "result")))
            Problems.Error(call.Node, "the case is never closed: after: [result]");

        static bool Does(Row call, string when, string action) => call.Node.List(when).Any(does => does.Scalar == action);
    }

    void CheckClue(Row clue)
    {
        CheckPerson(clue);
        CheckCall(clue);
        if (clue.Node["percent"] is { } share && clue.Node["passwordID"] is null)
            Problems.Error(share, "the cracker gathers facts for a password: which one? passwordID: <its clue>");
        if (!ObtainableClues.Contains(clue.Id))
            Problems.Error(clue.Node, $"nothing leads to clue {clue.Id}. If a window gives it by itself, say where: found: <window or ^text>");
    }

    /// <summary>Checks that a clue is filed under a person, and in a section of the notebook that this person has: `sign`.</summary>
    void CheckPerson(Row clue)
    {
        var place = clue.Node["found"]?.Scalar;
        // Without `found` the clue is marked in a text. Otherwise that is the key of a text, the clue's picture, or a window that gives the clue by itself.
        var isGivenByWindow = place is not (null or ['^', ..]) && place != clue.Node["image"]?.Scalar;
        if (clue.Node["role"] is null && !isGivenByWindow)
            Problems.Error(clue.Node, $"clue {clue.Id} is nobody's: say whose page it is filed on, role: <its person>");
        if (clue.Node["role"]?.Scalar is { } person && clue.Node["sign"] is { } sign && Find("persons", person)?.Node is { } personNode)
        {
            // `signs` are those of chapter 110004.
            var signsOfPerson = personNode.List("sign").Concat(personNode.List("signs")).Select(used => used.Scalar);
            if (!signsOfPerson.Contains(sign.Scalar))
                Problems.Error(sign, $"clue {clue.Id} is filed under {sign.Scalar}, which person {person} doesn't use: sign: [..., {sign.Scalar}]");
        }
    }

    /// <summary>Checks a call that comes when the player has several clues. Whichever is taken last brings the call, so each of them must name it.</summary>
    void CheckCall(Row clue)
    {
        if (clue.Node["needotherid"] is { } others && clue.Node["videoid"] is { } call)
            foreach (var other in others.Items)
                if (Find("clues", other.Scalar)?.Node["videoid"]?.Scalar != call.Scalar)
                    Problems.Error(other, $"clue {other.Scalar} must bring the call {call.Scalar} too, or taking it last loses the call");
    }

    void CheckGoal(Row goal)
    {
        if (goal.Node["renwu"] is { Scalar: { } board } node && Find("chapter", goal.Chapter) is { } chapter)
        {
            var isListed = chapter.Node.List("need_reason").Any(listed => listed.Scalar == board);
            if (!isListed) Problems.Error(node, $"board {board} must stand in chapter.yaml, too: need_reason: [{board}]");
        }
        var canHandIn = Rows("goals").Any(other => other.Chapter == goal.Chapter && AllowsHandIn(other));
        if (IsClosedWithCase(goal) && !canHandIn)
            Problems.Error(goal.Node, "nobody can hand in this case: another of its goals needs last: 1");
        if (ContestGoals.Contains(goal.Id))
            return;    // completed without clues
        CheckShares(goal.Node, $"the clues of goal {goal.Id}", Rows("clues").SelectMany(clue => clue.Node.List("goals")).Where(share => share["goal"]?.Scalar == goal.Id));
    }

    /// <summary>True for the question after which the player can hand in the case.</summary>
    static bool AllowsHandIn(Row goal) => goal.Node["last"]?.Scalar == "1";

    /// <summary>True for the question that is completed when the case is closed.</summary>
    static bool IsClosedWithCase(Row goal) => goal.Node["last"]?.Scalar == "2";

    /// <summary>Checks that the clues about a person are enough for the password in the cracker, with one clue in each slot.</summary>
    void CheckPasswords()
    {
        var all = Rows("clues").Where(clue => clue.Node["percent"] is not null && clue.Node["passwordID"] is not null);
        foreach (var clues in all.GroupBy(clue => (Password: clue.Node["passwordID"]?.Scalar, Name: clue.Get("name").Replace(" ", "").ToLowerInvariant())))
        {
            var slots = clues.GroupBy(SlotOf);
            var bestClues = slots.Select(slot => slot.MaxBy(clue => clue.Node.Number("percent", 0))!.Node);
            CheckShares(clues.First().Node["percent"]!, $"the facts about {clues.First().Get("name")} for password {clues.Key.Password}", bestClues);
        }

        // Only the best clue of a slot counts, except for two that are halves of the same fact: both count, as if each had its own slot.
        string SlotOf(Row clue)
        {
            var isHalf = Rules.FindIds(RowName.OneFact).Contains(clue.Id);
            return isHalf ? clue.Id : clue.Get("passwordnumber");
        }
    }

    /// <summary>Reports shares that add up to less than 100 %, because the board or password that they open would stay closed.</summary>
    void CheckShares(Node node, string what, IEnumerable<Node> shares)
    {
        var sum = shares.Sum(share => share.Number("percent", 0));
        if (sum < 100) Problems.Error(node, $"{what} add up to {sum} %, not to 100");
    }
}
