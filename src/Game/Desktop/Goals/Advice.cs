namespace Game;

/// <summary>
/// The answer to a player who asks about something missing: one thing
/// that can be done now. At first the words only name the place.
/// </summary>
/// <param name="Words">In the player's language.</param>
/// <param name="Results">Ids of what the player has after following the advice: clues, calls, a board.</param>
/// <param name="IsPrerequisite">True if what the player asked about can't be had yet, and this comes first.</param>
/// <param name="At">The place to go to, written as in <see cref="Hint"/>; "" for none.</param>
/// <param name="Hint">Text key of the chapter's hint that the words come from; "" for none.</param>
sealed record Advice(Func<string> Words, string[] Results, bool IsPrerequisite = false, string At = "", string Hint = "")
{
    static (string Chapter, Hint[] Hints) cachedHints = ("", []);

    static Hint[] Hints
    {
        get
        {
            var chapter = Chapter.Current.Code;
            if (cachedHints.Chapter != chapter) cachedHints = (chapter, ReadHints(chapter));
            return cachedHints.Hints;
        }
    }

    static Hint[] ReadHints(string chapter)
    {
        var hasHints = WindowFile.Exists<Guide>(Resources.Root, chapter);
        return hasHints ? WindowFile.Read<Guide>(Resources.Root, chapter).Hints : [];
    }

    /// <summary>
    /// Advice on one of the missing facts: the first that can be had
    /// now, in the order of the story, or else what has to come before.
    /// </summary>
    /// <param name="visited">Facts for which advice is already being looked for; null for none.</param>
    public static Advice? For(IEnumerable<string> missing, HashSet<string>? visited = null)
    {
        visited ??= [];
        // Facts that arrive by themselves come last, because false is sorted before true.
        var sorted = missing.OrderBy(ArrivesByItself).ThenBy(IndexOfHint);
        var onEach = sorted.Select(id => ForFact(id, visited)).OfType<Advice>().ToArray();
        var firstPossible = onEach.FirstOrDefault(advice => !advice.IsPrerequisite);
        return firstPossible ?? onEach.FirstOrDefault();

        static bool ArrivesByItself(string id) => PendingConsequences.IsBringing(id);

        // Hints are in the order of the story. The index is -1 for a fact that no hint gives,
        // such as the clue that follows a board: advice on it comes first.
        static int IndexOfHint(string id) => Array.FindIndex(Hints, hint => hint.Gives.Contains(id));
    }

    /// <summary>
    /// Advice on how to get this fact: to wait for it, to solve the board that leads to it,
    /// to follow a hint, or else to get what a hint needs first. Null if nothing leads to it.
    /// </summary>
    /// <param name="id">Id of a clue, a board, a call or another fact that hints name.</param>
    /// <param name="visited">Facts for which advice is already being looked for, against endless recursion.</param>
    static Advice? ForFact(string id, HashSet<string> visited)
    {
        if (!visited.Add(id)) return null;
        if (PendingConsequences.IsBringing(id)) return OnItsWay([id]);
        if (FindBoard(id) is { } board) return AsPrerequisite(ForBoard(board, visited));
        var hints = Array.FindAll(Hints, hint => hint.Gives.Contains(id));
        var possibleHints = Array.FindAll(hints, hint => hint.After.All(Consequences.HasHappened));
        if (BestOf(possibleHints) is { } best) return FromHint(best);
        return AsPrerequisite(ForFirstNeedOf(hints, visited));
    }

    /// <summary>The board with this id, or the one that has to be solved for the clue with this id.</summary>
    static Board? FindBoard(string id)
    {
        var boards = gameManager.reasoningManager;
        return boards?.Find(id) ?? boards?.BoardLeadingTo(id);
    }

    /// <summary>Advice on the first fact that has to come before one of these hints can be followed.</summary>
    static Advice? ForFirstNeedOf(Hint[] hints, HashSet<string> visited)
    {
        var missingFacts = hints.SelectMany(hint => hint.After).Where(fact => !Consequences.HasHappened(fact));
        return missingFacts.Select(fact => ForFact(fact.Id, visited)).FirstOrDefault(advice => advice is not null);
    }

    /// <summary>The first hint whose place can be reached, or whose letter is on its way; otherwise the first of all.</summary>
    static Hint? BestOf(Hint[] possible) =>
        Array.Find(possible, hint => IsReachable(hint) || IsPending(hint)) ?? possible.FirstOrDefault();

    /// <summary>False while the hint leads to a letter that hasn't arrived: its title would mean nothing yet.</summary>
    static bool IsReachable(Hint hint)
    {
        if (FindId(Place.Mail, hint.At) is not { } letter) return true;
        var mailbox = BrowserMail.MailboxOf(letter);        // null until the letter arrives
        return mailbox is not null;
    }

    /// <summary>Returns the id in a place such as "mail 1500049"; null if it is a place of another kind.</summary>
    static string? FindId(Place kind, string place)
    {
        if (Data.EnumText.Parse<Place>(place) is not { } parsed) return null;
        return parsed.Kind == kind ? parsed.Value : null;
    }

    /// <summary>True if the letter to which the hint leads will arrive by itself.</summary>
    static bool IsPending(Hint hint)
    {
        Consequence arrival = hint.At;      // a letter's place and its arrival are both written "mail 1500049"
        return playerdata.due?.Contains(arrival) == true;
    }

    /// <summary>Advice to wait for clues or other facts, because they come by themselves.</summary>
    static Advice OnItsWay(string[] facts) => new(() => I18N.Say("^goal_coming"), Results: facts);

    /// <summary>
    /// The hint in its own words, or advice to wait if it leads to a letter that hasn't arrived: letters come by themselves.
    /// </summary>
    static Advice FromHint(Hint hint)
    {
        if (!IsReachable(hint)) return OnItsWay(hint.Gives);
        return new(() => I18N.Say(hint.Text), hint.Gives, At: hint.At, Hint: hint.Text);
    }

    static Advice? AsPrerequisite(Advice? advice) => advice is null ? null : advice with { IsPrerequisite = true };

    /// <summary>Advice to solve the board, or to find the clues that it still lacks.</summary>
    static Advice? ForBoard(Board board, HashSet<string> visited)
    {
        var neededClues = board.Clues.Select(evidence => evidence.Clue);
        var missing = neededClues.Where(id => !Clue.IsOwned(id)).ToArray();
        if (missing.Length > 0) return For(missing, visited);
        return new(() => I18N.Say("^goal_board", I18N.Say(board.Title)), [board.Id], At: $"board {board.Id}");
    }

    /// <summary>True if the player has all that the advice leads to. A clue that is being downloaded counts.</summary>
    public bool IsDone => Results.All(IsReached);

    /// <summary>True if the player has what this id stands for, such as a clue or a call.</summary>
    bool IsReached(string id)
    {
        // A hint has been followed as soon as its result is on the way. Advice to wait holds until it has arrived.
        var isFromHint = Hint != "";
        if (isFromHint && PendingConsequences.IsBringing(id)) return true;
        return possibleKinds.Any(kind => Consequences.HasHappened(new(kind, id)));      // the id alone doesn't say what it is
    }

    /// <summary>What an id in <see cref="Results"/> can stand for.</summary>
    static readonly FactKind[] possibleKinds =
        [FactKind.Clue, FactKind.Call, FactKind.Rung, FactKind.Opened, FactKind.Solved, FactKind.Answered];

    /// <summary>
    /// The advice in words that fit the moment: the player may be at the place, or may have been there and left a clue.
    /// </summary>
    public override string ToString()
    {
        var isAdviceToWait = Hint == "" && At == "";
        var comesFirst = IsPrerequisite && !isAdviceToWait;
        var hasLeftClueThere = HasSeenClues && !IsInFrontWindow;
        if (hasLeftClueThere)
        {
            var youLeftSomething = comesFirst ? "^goal_again_first" : "^goal_again";
            return I18N.Say(youLeftSomething, Words());
        }
        var words = IsHighlightedInFront ? I18N.Say("^goal_here") : Words();        // "It's right here"
        return comesFirst ? I18N.Say("^goal_first", words) : words;                 // "First: ..."
    }

    /// <summary>True if one of the untaken clues was on the screen before.</summary>
    bool HasSeenClues => UntakenClues.Any(playerdata.seen.Contains);

    /// <summary>Ids of the clues to which the hint leads and which the player can still take.</summary>
    string[] UntakenClues
    {
        get
        {
            return Hint == "" ? [] : [.. Results.Where(CanBeTaken)];

            static bool CanBeTaken(string id) => Clue.IsUntaken(id) && !PendingConsequences.IsBringing(id);
        }
    }

    /// <summary>True if one of the clues can be taken in the window in front.</summary>
    public bool IsInFrontWindow => MarkInFront(UntakenClues) is not null;

    /// <summary>True if one of the clues in the window in front is highlighted.</summary>
    bool IsHighlightedInFront => MarkInFront([.. UntakenClues.Where(Clue.IsHighlighted)]) is not null;

    /// <summary>The mark of one of these clues in the front window; null if there is none or a board covers it.</summary>
    internal static Component? MarkInFront(string[] clues)
    {
        var isBoardOpen = gameManager.reasoningManager?.open is not null;
        if (isBoardOpen) return null;
        return Windows.Front is { } front ? Clue.FindMark(clues, front.Object) : null;
    }

    /// <summary>Called when the player has asked and is shown this advice.</summary>
    public void OnAsked()
    {
        if (IsHighlightedInFront) Home.Run(ScrollToClue());
        Home.readingTimes.HighlightWhenRead(UntakenClues);
    }

    /// <summary>The page that the advice leads to, if it is open in the browser.</summary>
    SceneObject? Page
    {
        get
        {
            if (FindId(Place.Page, At) is not { } id) return null;
            var tab = Home.Browser?.FindPage(Tables.Pages[id]);
            return tab?.Page;
        }
    }

    /// <summary>
    /// The action that opens the place as the player left it, scrolled to a clue that was
    /// left there. Null if there is no place, or the player hasn't found that page yet.
    /// </summary>
    public Action? OpenPlace
    {
        get
        {
            if (gameManager.homeScene is not { } home) return null;
            if (Data.EnumText.Parse<Place>(At) is not (var place, var id)) return null;
            var hasFoundPage = Results.Any(playerdata.seen.Contains);     // a page that was open has shown its clues
            if (place == Place.Page && !hasFoundPage) return null;
            return () =>
            {
                var hasSeenClues = HasSeenClues;        // read first, because opening the place counts as seeing its clues
                Open(home, place, id);
                home.Run(hasSeenClues ? ScrollToClue() : ShowPageWithClue());
            };
        }
    }

    /// <summary>Opens the page, letter, tool or board with this id.</summary>
    static void Open(HomeScene home, Place place, string id)
    {
        switch (place)
        {
            case Place.Page: home.ReopenPage(id); break;
            case Place.Mail: OpenLetter(home, id); break;
            case Place.Tool: home.Dock.Choose(int.Parse(id)); break;
            case Place.Board: gameManager.reasoningManager!.ShowReasoningPanel(id, hasAllClues: true); break;
        }
    }

    /// <summary>Opens a letter of the player or of another person.</summary>
    static void OpenLetter(HomeScene home, string letter)
    {
        var isOwn = BrowserMail.MailboxOf(letter) == HomeScene.OwnMailbox;
        if (isOwn) home.OpenLetter(letter);
        else BrowserMail.OpenInOtherMailbox(Tables.Letters[letter]);
    }

    /// <summary>Turns to the page of the site, or the chat of the account, that has the clue.</summary>
    Routine ShowPageWithClue()
    {
        yield return UntilShown();
        if (ShownClue is not null) yield break;
        var site = Page?.Get<IHasPages>();
        var otherWindow = Windows.Front as IHasPages;       // such as a chat
        (site ?? otherWindow)?.ShowPageWith(Results);
    }

    /// <summary>Turns to the page with the clue, and scrolls until the clue is in view.</summary>
    Routine ScrollToClue()
    {
        yield return ShowPageWithClue();
        yield return UntilShown();
        yield return SettleTime;
        if (ShownClue is { } clue) Clue.ScrollTo(clue);
    }

    /// <summary>An untaken clue to which the advice leads; null if none is on the screen.</summary>
    Component? ShownClue => Clue.FindMark(Results);

    /// <summary>Waits until the clue is shown, or for two seconds.</summary>
    Func<bool> UntilShown()
    {
        var timeout = Clock.Now + ShowTimeout;
        return Component.Until(() => ShownClue is not null || Clock.Now > timeout);
    }

    const float ShowTimeout = 2, SettleTime = 0.5f;
}
