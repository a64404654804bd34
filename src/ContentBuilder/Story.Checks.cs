using Data;

namespace ContentBuilder;

// Checks that run when everything has been read: for mistakes that the game wouldn't report.
partial class Story
{
    void Check()
    {
        Texts.Check();
        if (duplicates is [])        // otherwise these two would also report what only follows from a duplicate
        {
            openedFiles.ForEach(file => file.ReportUnread(Problems));
            requiredPhrases.ForEach(MarkPhrase);
        }
        CheckReferences();
        foreach (var chapter in Rows("chapter")) CheckChapter(chapter);
        foreach (var clue in Rows("clues")) CheckClue(clue);
        CheckPasswords();
        Rules.Check();
        foreach (var goal in Rows("goals")) CheckGoal(goal);
        foreach (var target in FinishedRows("targets")) Machines.CheckTarget(this, target);
        foreach (var person in FinishedRows("tracking")) Routes.CheckPerson(this, person);
        CheckReachability();
        CheckUnlockingNews();
        CheckTicker();
        CheckOpinion();
        foreach (var (node, hunt) in All<HuntPlan>()) Servers.CheckHunt(this, node, hunt);
        foreach (var chapter in FinishedRows("chapter")) new Guides(this).Check(chapter);
        CheckUnused();
        foreach (var letter in Rows("mails")) CheckLetter(letter);
        CheckAccounts();
        foreach (var page in Rows("pages")) CheckPage(page);
        foreach (var (node, forum) in All<Forum>()) CheckForum(node, forum);
    }

    // Chapters that aren't finished

    /// <summary>Returns true for content of a chapter without a last question. It may refer to missing rows.</summary>
    public bool IsUnfinished(Node node) => UnfinishedPaths.Any(node.Location.Contains);

    IEnumerable<Row> FinishedRows(string table) => Rows(table).Where(row => !IsUnfinished(row.Node));

    /// <summary>Parts of the paths of all unfinished content: chapters, and the boards and calls that belong to them.</summary>
    string[] UnfinishedPaths => field ??= FindUnfinishedPaths();

    string[] FindUnfinishedPaths()
    {
        var finishedChapters = Rows("goals").Where(IsClosedWithCase).Select(goal => goal.Chapter);
        var chapters = Rows("chapter").Select(chapter => chapter.Id).Except(finishedChapters).ToArray();
        var goals = Rows("goals").Where(goal => chapters.Contains(goal.Chapter));
        var boards = goals.Select(goal => goal.Node["renwu"]?.Scalar).OfType<string>();
        var calls = talks.Where(call => chapters.Contains(Voices.ChapterOf(call.Node.Word("bank"))));
        return
        [
            .. chapters,
            .. boards.Select(board => $"boards/{board}.yaml"),
            .. calls.Select(call => $"talks/{call.TalkFile}.yaml"),
        ];
    }

    // Ids, names and phrases

    /// <summary>Reports ids that are used twice, and proposes the next free one for each.</summary>
    void ReportDuplicates()
    {
        var proposedIds = new HashSet<(string, uint)>();
        foreach (var row in duplicates)
        {
            var table = row.Table.Name;
            var freeId = uint.Parse(row.Id);
            while (byId.ContainsKey((table, freeId.ToString())) || proposedIds.Contains((table, freeId))) freeId++;
            proposedIds.Add((table, freeId));
            var other = byId[(table, row.Id)];
            Problems.Error(row.Node, $"{row.Id} is already used at {other.Node.Location}; {freeId} is free");
        }
    }

    void CheckReferences()
    {
        foreach (var reference in links.Concat(mentions))
            if (!Exists(reference) && !IsUnfinished(reference.Node))
                ReportMissing(reference);
        foreach (var link in links.Where(link => link.Table == "calls"))
            CheckCallFile(link);
    }

    bool Exists(Reference reference)
    {
        var (_, table, id) = reference;
        if (id == "0") return true;        // stands for none
        return table == "boards" ? HasFile(table, id) : Find(table, id) is not null;
    }

    void ReportMissing(Reference reference)
    {
        var (node, table, id) = reference;
        if (table == "calls") Problems.Error(node, $"{id} is neither in calls nor the ID of a talk");
        else Problems.Error(node, $"{id} is not in {table}");
    }

    /// <summary>Checks that the game finds the file of a call, which is named after the call's number.</summary>
    void CheckCallFile(Reference link)
    {
        var call = Find("calls", link.Id);
        if (call is null || !call.HasOwnFile) return;
        var expectedFile = TalkFileOf(link.Id);
        if (call.TalkFile != expectedFile)
            Problems.Error(link.Node,
                $"call {link.Id} would never come: the game looks for it in talks/{expectedFile}.yaml, "
                + $"and it is in {call.Node.File}");
    }

    /// <summary>Marks a phrase in a text, which converts it to Traditional Chinese separately.</summary>
    void MarkPhrase(MarkedPhrase marked)
    {
        if (marked.Text == marked.Phrase) return;
        if (Texts[marked.Text] is not { } text || Texts[marked.Phrase] is not { } phrase) return;
        text.Phrase = phrase;
        CheckContains("en", text.En, phrase.En);
        CheckContains("cn", text.Cn, phrase.Cn);
        CheckContains("tc", text.Tc, phrase.Tc);

        void CheckContains(string language, string whole, string part)
        {
            if (!whole.Contains(part, StringComparison.Ordinal))
                Problems.Error(marked.Node, $"the phrase \"{part}\" does not stand in the {language} text \"{whole}\"");
        }
    }

    /// <summary>Reports a name that the game cuts off in a list.</summary>
    void CheckLength(Node node, string name, int longest, string where)
    {
        if (name.Length > longest)
            Problems.Error(node, $"\"{name}\" is cut after {longest} letters {where}: give it a shorter form");
    }

    /// <summary>Reports rows that nothing leads to: the player would never see them, nor their clues.</summary>
    void CheckUnused()
    {
        string[] tables =
            ["mails", "posts", "comments", "messages", "contacts", "chats", "disguises", "serverfiles", "phonelines"];
        var linkedRows = links.Select(link => (link.Table, link.Id)).ToHashSet();
        foreach (var row in tables.SelectMany(Rows))
            if (!linkedRows.Contains((row.Table.Name, row.Id)))
                Problems.Error(row.Node, $"nothing leads to {row.Id} of {row.Table.Name}");
    }

    // Chapters and their questions

    /// <summary>Checks that a case begins with its opening call, and that the calls at the end lead to the result.</summary>
    void CheckChapter(Row chapter)
    {
        if (IsUnfinished(chapter.Node))
        {
            Problems.Warning(chapter.Node,
                "nobody can play this chapter until one of its goals has last: 2; what it speaks of may be missing till then");
            return;
        }
        var openingFile = TalkFileOf(chapter.Id);
        var opening = talks.Find(call => call.TalkFile == openingFile);
        if (opening is null)
            Problems.Error(chapter.Node, $"nobody calls to begin this case: it needs talks/{openingFile}.yaml");
        else if (!Does(opening, "end", "started"))
            Problems.Error(opening.Node, "the case never begins: end: [played, task, started, log]");
        foreach (var call in talks.Where(IsRungAfterHandIn))
            if (!Does(call, "end", "result") && !Does(call, "after", "result"))
                Problems.Error(call.Node, "the case is never closed: after: [result]");

        bool IsRungAfterHandIn(Row call) =>
            Rules.HasRule(chapter.Id, StoryEvent.HandIn, new(ConsequenceKind.Talk, call.TalkFile));

        static bool Does(Row call, string when, string consequence) =>
            call.Node.List(when).Any(node => node.Scalar == consequence);
    }

    void CheckGoal(Row goal)
    {
        CheckBoardIsListed(goal);
        if (IsClosedWithCase(goal) && !Rows("goals").Any(other => other.Chapter == goal.Chapter && AllowsHandIn(other)))
            Problems.Error(goal.Node, "nobody can hand in this case: another of its goals needs last: 1");
        if (ContestGoals.Contains(goal.Id)) return;
        var shares = Rows("clues").SelectMany(clue => clue.Node.List("goals")).Where(share => share["goal"]?.Scalar == goal.Id);
        CheckShares(goal.Node, $"the clues of goal {goal.Id}", shares);
    }

    void CheckBoardIsListed(Row goal)
    {
        var board = goal.Node["renwu"];
        var chapter = Find("chapter", goal.Chapter);
        if (board?.Scalar is null || chapter is null) return;
        var isListed = chapter.Node.List("need_reason").Any(listed => listed.Scalar == board.Scalar);
        if (!isListed)
            Problems.Error(board, $"board {board.Scalar} must stand in chapter.yaml, too: need_reason: [{board.Scalar}]");
    }

    /// <summary>Returns true for the question after which the player can hand in the case.</summary>
    static bool AllowsHandIn(Row goal) => goal.Node["last"]?.Scalar == "1";

    /// <summary>Returns true for the question that is completed when the case is closed.</summary>
    static bool IsClosedWithCase(Row goal) => goal.Node["last"]?.Scalar == "2";

    /// <summary>Reports shares of less than 100 %: the board or password that they open would stay closed.</summary>
    void CheckShares(Node node, string what, IEnumerable<Node> shares)
    {
        var sum = shares.Sum(share => share.Number("percent", 0));
        if (sum < 100) Problems.Error(node, $"{what} add up to {sum} %, not to 100");
    }

    // Clues

    void CheckClue(Row clue)
    {
        CheckPerson(clue);
        CheckSection(clue);
        CheckCall(clue);
        if (clue.Node["percent"] is { } share && clue.Node["passwordID"] is null)
            Problems.Error(share, "the cracker gathers facts for a password: which one? passwordID: <its clue>");
        if (!ObtainableClues.Contains(clue.Id))
            Problems.Error(clue.Node,
                $"nothing leads to clue {clue.Id}. If a window gives it by itself, say where: found: <window or ^text>");
    }

    /// <summary>Checks that a clue is filed on a person's page, unless a window gives it by itself.</summary>
    void CheckPerson(Row clue)
    {
        // The entry `found` can also be the key of a text, or the clue's own picture.
        var place = clue.Node["found"];
        var isOwnPicture = place?.Scalar == clue.Node["image"]?.Scalar;
        var isGivenByWindow = place is { IsPlainWord: true } && !isOwnPicture;
        if (clue.Node["role"] is null && !isGivenByWindow)
            Problems.Error(clue.Node, $"clue {clue.Id} is nobody's: say whose page it is filed on, role: <its person>");
    }

    /// <summary>Checks that a clue is filed in a section that the person's page has.</summary>
    void CheckSection(Row clue)
    {
        var section = clue.Node["sign"];
        var person = Find("persons", clue.Node["role"]?.Scalar);
        if (section is null || person is null) return;
        // `signs` are the sections in chapter 110004.
        var sectionsOfPerson = person.Node.List("sign").Concat(person.Node.List("signs"));
        if (sectionsOfPerson.All(other => other.Scalar != section.Scalar))
            Problems.Error(section, $"clue {clue.Id} is filed under {section.Scalar}, which person {person.Id} doesn't use: "
                + $"sign: [..., {section.Scalar}]");
    }

    /// <summary>Checks a call that needs several clues. The last one taken brings it, so each of them must name it.</summary>
    void CheckCall(Row clue)
    {
        if (clue.Node["videoid"] is not { } call) return;
        foreach (var other in clue.Node.List("needotherid"))
        {
            var otherCall = Find("clues", other.Scalar)?.Node["videoid"];
            if (otherCall?.Scalar != call.Scalar)
                Problems.Error(other,
                    $"clue {other.Scalar} must bring the call {call.Scalar} too, or taking it last loses the call");
        }
    }

    /// <summary>Checks that the clues about a person are enough for the password in the cracker.</summary>
    void CheckPasswords()
    {
        var facts = Rows("clues").Where(clue => clue.Node["percent"] is not null && clue.Node["passwordID"] is not null);
        foreach (var factsOfPerson in facts.GroupBy(clue => (Password: clue.Node["passwordID"]!.Scalar, Person: PersonOf(clue))))
        {
            // Only the best clue of a slot counts.
            var bestFacts = factsOfPerson.GroupBy(SlotOf).Select(slot => slot.MaxBy(clue => clue.Node.Number("percent", 0))!);
            var first = factsOfPerson.First();
            CheckShares(first.Node["percent"]!, $"the facts about {first.Get("name")} for password {factsOfPerson.Key.Password}",
                bestFacts.Select(clue => clue.Node));
        }

        static string PersonOf(Row clue) => clue.Get("name").Replace(" ", "").ToLowerInvariant();

        // Two clues are halves of the same fact. Both count, as if each had its own slot.
        string SlotOf(Row clue)
        {
            var isHalf = Rules.FindIds(RowName.OneFact).Contains(clue.Id);
            return isHalf ? clue.Id : clue.Get("passwordnumber");
        }
    }

    // Accounts and letters

    void CheckAccounts()
    {
        foreach (var mailbox in Rows("accounts").Where(IsMailbox)) CheckMailbox(mailbox);
        foreach (var account in FinishedRows("accounts").Where(IsLocked)) CheckHasPasswordClue(account);
        foreach (var sameUser in Rows("accounts").GroupBy(account => account.Get("user")))
            if (sameUser.Count() > 1)
                Problems.Error(sameUser.Last().Node, $"user {sameUser.Key} is already used at {sameUser.First().Node.Location}");
    }

    void CheckMailbox(Row mailbox)
    {
        foreach (var sent in mailbox.Node.List("inbox"))
            if (Find("mails", sent.Scalar) is { } letter) CheckCorrespondent(letter, "geter");
        if (mailbox.Node.Word("password").Contains(".0"))
            Problems.Error(mailbox.Node, "the mail login leaves \".0\" out of a password, so nobody could type this one");
    }

    /// <summary>Checks that a clue tells the password of a locked account.</summary>
    void CheckHasPasswordClue(Row account)
    {
        var isPlayersOwn = account.Chapter == RuleBook.Everywhere;      // these are open
        var hasClue = unlocks.Exists(unlock => unlock.Target == FullId(account));
        if (!isPlayersOwn && !hasClue)
            Problems.Error(account.Node["password"]!, $"no clue says \"{account.Get("password")}\", so nobody could log in here");
    }

    void CheckLetter(Row letter)
    {
        CheckCorrespondent(letter, "sender");
        foreach (var part in new[] { "sender", "title" })
            if (letter.Node[part] is null or { Scalar: "" }) Problems.Error(letter.Node, $"letter {letter.Id} needs its {part}");
        var ignoresLinks = letter.Node["type"]?.Scalar is null or "0";
        var hasLink = letter.Node.List("info").Any(paragraph => paragraph["link"] is not null);
        if (ignoresLinks && hasLink)
            Problems.Error(letter.Node, "the links of this letter open nothing: type: 4, or 1 if its reader is logged in there");
        if (HasLock(letter) && letter.Node["reasoningID"] is null)
            Problems.Error(letter.Node, "nobody could open this letter: which clue is its word? reasoningID: 10231");
    }

    /// <summary>Checks the length of a sender or recipient in a mailbox, which leaves out the address in brackets.</summary>
    /// <param name="part">"sender" or "geter".</param>
    void CheckCorrespondent(Row letter, string part)
    {
        if (Texts[letter.Get(part)] is not { } correspondent) return;
        foreach (var name in correspondent.InAllLanguages.Distinct())
        {
            var nameWithoutAddress = name.Split('(')[0].TrimEnd();
            CheckLength(letter.Node[part]!, nameWithoutAddress, ListedName.MaxInMailbox, "in a mailbox");
        }
    }

    /// <summary>Returns true if the player has to unlock a letter with a word. In content that is `open: 1`.</summary>
    internal static bool HasLock(Row letter) => letter.Node.Flag("open");

    // Pages in the browser

    void CheckPage(Row page)
    {
        CheckTab(page);
        var opensSite = page.Node["type"]?.Scalar is null or "0";
        if (opensSite && page.Node["Jump"] is { Scalar: { } site } jump) CheckSite(jump, site);
        CheckCanBeFound(page);
    }

    void CheckForum(Node node, Forum forum)
    {
        foreach (var entry in forum.Open.Concat(forum.Protected).Concat(forum.Deleted))
            if (entry.Page != "") CheckSite(node, entry.Page);
    }

    /// <summary>Reports the name of a site that neither the game's code nor a file of content has.</summary>
    void CheckSite(Node node, string site)
    {
        var hasFile = windowFiles.Exists(window => window.Name == site);
        if (!hasFile) CheckName(node, "site", site, typeof(SiteName));
    }

    void CheckTab(Row page)
    {
        var tab = page.Get("tab");
        var place = page.Node["tab"] ?? page.Node;
        if (tab == "")
        {
            Problems.Error(place, $"page {page.Id} needs the word on its tab: tab");
            return;
        }
        var names = TabNames(tab);
        var gameNames = ListedName.OwnTabs.SelectMany(TabNames);
        if (gameNames.Intersect(names, StringComparer.OrdinalIgnoreCase).FirstOrDefault() is { } takenName)
        {
            Problems.Error(place,
                $"the game opens a tab \"{takenName}\" by itself, and it would take the place of this page: "
                + "give it another word");
            return;
        }
        var isReplacedByShorterText = ListedName.TabTexts.ContainsKey(tab);
        if (isReplacedByShorterText) return;
        foreach (var name in names.Distinct())
            CheckLength(place, name, ListedName.MaxOnTab, "on its tab");
    }

    string[] TabNames(string tab) => Texts[tab]?.InAllLanguages ?? [tab];

    /// <summary>Checks that the player can find a page: by a clue's phrase, by its address or through a link.</summary>
    void CheckCanBeFound(Row page)
    {
        if (IsOnlyInImageSearch(page)) return;
        if (SearchWord(page) is not { } word) return;
        if (word.En.Trim() == "" || word.Cn.Trim() == "")
        {
            Problems.Error(page.Node, "an empty search word would match every search");
            return;
        }
        var isLinked = links.Exists(link => link.Table == "pages" && link.Id == page.Id);
        if (!isLinked && !IsUnfinished(page.Node) && !Rows("clues").Any(clue => FindsPage(clue, page, word)))
            Problems.Error(page.Node, $"nobody finds page {page.Id}: no clue says \"{word.En}\", and nothing links there");
    }

    /// <summary>Returns true if the player who types the clue's phrase in the browser finds the page.</summary>
    bool FindsPage(Row clue, Row page, LocalizedText searchWord)
    {
        if (Texts[clue.Get("message")] is not { } phrase) return false;
        if (phrase.En.Contains(searchWord.En, StringComparison.OrdinalIgnoreCase)) return true;
        var address = Texts[page.Get("URL")]?.En ?? "";
        return address.EndsWith("/" + phrase.En.Trim(), StringComparison.OrdinalIgnoreCase);
    }

    static bool IsOnlyInImageSearch(Row page) => page.Node["pic"] is not null;

    /// <summary>Returns the word that a search must contain to find the page; its field is called `method`.</summary>
    LocalizedText? SearchWord(Row page) => Texts[page.Get("method")];

    // News

    /// <summary>Checks that only the last article of a chapter's `newsid2` has `unlock`, which works nowhere else.</summary>
    void CheckUnlockingNews()
    {
        var lastArticles = Rows("chapter").Select(chapter => chapter.Node.List("newsid2").LastOrDefault()?.Scalar).ToHashSet();
        foreach (var article in Rows("news").Where(article => !lastArticles.Contains(article.Id)))
            if (article.Node["unlock"] is { } unlock)
                Problems.Error(unlock,
                    "nothing gives this: only the last of a chapter's newsid2 unlocks clues, in the older browser. "
                    + $"Mark them in the article instead: clue: {unlock.Items.First().Scalar}");
    }

    /// <summary>Checks the articles in the news ticker on the desktop.</summary>
    void CheckTicker()
    {
        var idsInRows = Rows("clues").Concat(Rows("accounts")).Select(row => row.Node["newsid"]).OfType<Node>();
        var idsInChapters = Rows("chapter").SelectMany(chapter => chapter.Node.List("newsid2"));
        foreach (var id in idsInRows.Concat(idsInChapters))
            if (Find("news", id.Scalar) is { } article) CheckTickerArticle(id, article);
    }

    /// <summary>Checks that an article has a picture and one paragraph, and a page where its clue can be taken.</summary>
    void CheckTickerArticle(Node place, Row article)
    {
        var paragraphs = article.Node.List("arrowid").ToArray();
        if (paragraphs.Length > 1)
            Problems.Error(place, $"news {article.Id} is shown on the desktop, so it may have only one paragraph");
        if (article.Node["picname"] is null)
            Problems.Error(article.Node, $"news {article.Id} is shown on the desktop, so it needs its picture: picname");
        var hasClue = paragraphs.Any(paragraph => paragraph["clue"] is not null);
        if (hasClue && !Rows("pages").Any(ShowsArticle))
            Problems.Error(article.Node,
                $"on the desktop nobody can take a clue from news {article.Id}: a page must show it, too");

        bool ShowsArticle(Row page) => page.Node["type"]?.Scalar == "2" && page.Node["Jump"]?.Scalar == article.Id;
    }

    /// <summary>Checks the city of each card in the opinion game, and spells it as the map does.</summary>
    void CheckOpinion()
    {
        var cities = All<Land>().SelectMany(land => land.Content.Cities.Keys).ToArray();
        foreach (var card in Rows("opinion"))
        {
            var name = card.Get("city");
            var city = Array.Find(cities, city => city.Equals(name, StringComparison.OrdinalIgnoreCase));
            if (city is not null) card.Set("city", city);
            else Problems.Error(card.Node["city"] ?? card.Node, $"there is no city {name}: {string.Join(", ", cities)}");
        }
    }
}
