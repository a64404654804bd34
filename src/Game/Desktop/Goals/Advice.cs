using Data;
using Engine;

namespace Game;

/// <summary>The answer to a player who asks about something missing: one thing that can be done now. At first the words only name the place.</summary>
/// <param name="Words">In the player's language.</param>
/// <param name="Until">Ids of what the player has after following the advice: clues, calls, a board.</param>
/// <param name="IsPrerequisite">True if what the player asked about can't be had yet, and this comes first.</param>
/// <param name="At">The place to go to, written as in <see cref="Hint"/>; "" for none.</param>
/// <param name="Hint">Text key of the chapter's hint that the words come from; "" for none.</param>
sealed record Advice(Func<string> Words, string[] Until, bool IsPrerequisite = false, string At = "", string Hint = "")
{
    static (string Chapter, Hint[] Hints) cachedHints = ("", []);

    static Hint[] Hints
    {
        get
        {
            var chapter = Chapter.Current.Code;
            if (cachedHints.Chapter != chapter)
            {
                var hints = WindowFile.Exists<Guide>(Resources.Root, chapter) ? WindowFile.Read<Guide>(Resources.Root, chapter).Hints : [];
                cachedHints = (chapter, hints);
            }
            return cachedHints.Hints;
        }
    }

    /// <summary>Advice on one of the missing facts: the first that can be had now, in the order of the story, or else what has to come before.</summary>
    public static Advice? For(IEnumerable<string> missing) => For(missing, []);

    static Advice? For(IEnumerable<string> missing, HashSet<string> visited)
    {
        var all = missing.OrderBy(PendingConsequences.IsBringing).ThenBy(id => Array.FindIndex(Hints, hint => hint.Gives.Contains(id))).Select(id => ForFact(id, visited)).OfType<Advice>().ToArray();
        return all.FirstOrDefault(advice => !advice.IsPrerequisite) ?? all.FirstOrDefault();
    }

    /// <param name="id">Id of a clue, a board, a call or another fact that hints name.</param>
    /// <param name="visited">Facts that are already being looked into, against endless recursion.</param>
    static Advice? ForFact(string id, HashSet<string> visited)
    {
        if (!visited.Add(id)) return null;
        if (PendingConsequences.IsBringing(id)) return OnItsWay([id]);
        if ((gameManager.reasoningManager?.Find(id) ?? gameManager.reasoningManager?.BoardLeadingTo(id)) is { } board) return AsPrerequisite(ForBoard(board, visited));
        var hints = Hints.Where(hint => hint.Gives.Contains(id)).ToArray();
        var now = Array.FindAll(hints, hint => hint.After.All(Consequences.HasHappened));
        if ((Array.Find(now, hint => IsReachable(hint) || IsPending(hint)) ?? now.FirstOrDefault()) is { } hint)
            return IsReachable(hint) ? FromHint(hint) : OnItsWay(hint.Gives);
        return AsPrerequisite(hints.SelectMany(hint => hint.After).Where(fact => !Consequences.HasHappened(fact)).Select(fact => ForFact(fact.Id, visited)).FirstOrDefault(advice => advice is not null));
    }

    /// <summary>False while the hint leads to a letter that hasn't arrived: its title would mean nothing yet.</summary>
    static bool IsReachable(Hint hint) => Data.EnumText.Parse<Place>(hint.At) is not (Place.Mail, var letter) || BrowserMail.MailboxOf(letter) is not null;
    static bool IsPending(Hint hint) => playerdata.due?.Contains(hint.At) == true;       // both are written "mail 1500049"

    static Advice OnItsWay(string[] until) => new(() => I18N.Say("^goal_coming"), until);

    static Advice FromHint(Hint hint) => new(() => I18N.Say(hint.Text), hint.Gives, At: hint.At, Hint: hint.Text);

    static Advice? AsPrerequisite(Advice? advice) => advice is null ? null : advice with { IsPrerequisite = true };

    /// <summary>Advice to solve the board, or to find the clues that it still lacks.</summary>
    static Advice? ForBoard(Board board, HashSet<string> visited)
    {
        var missing = board.Clues.Select(clue => clue.Clue).Where(clue => !Clue.IsOwned(clue)).ToArray();
        if (missing.Length > 0) return For(missing, visited);
        return new(() => I18N.Say("^goal_board", I18N.Say(board.Title)), [board.Id], At: $"board {board.Id}");
    }

    /// <summary>True if the player has all that the advice leads to. A clue that is being downloaded counts.</summary>
    public bool IsDone => Until.All(id => Hint != "" && PendingConsequences.IsBringing(id) || doneKinds.Any(kind => Consequences.HasHappened(new(kind, id))));

    static readonly FactKind[] doneKinds = [FactKind.Clue, FactKind.Call, FactKind.Rung, FactKind.Opened, FactKind.Solved, FactKind.Answered];

    /// <summary>The words as they are true now: the player may be at the place, or may have been there and left a clue.</summary>
    public override string ToString()
    {
        var isFirst = IsPrerequisite && Hint + At != "";
        if (HasSeenClues && !IsInFrontWindow) return I18N.Say(isFirst ? "^goal_again_first" : "^goal_again", Words());
        var told = IsHighlighted ? I18N.Say("^goal_here") : Words();
        return isFirst ? I18N.Say("^goal_first", told) : told;
    }

    bool HasSeenClues => UntakenClues.Any(playerdata.seen.Contains);

    string[] UntakenClues => Hint == "" ? [] : [.. Until.Where(id => Clue.IsUntaken(id) && !PendingConsequences.IsBringing(id))];

    /// <summary>True if one of the clues can be taken in the window in front.</summary>
    public bool IsInFrontWindow => MarkInFront(UntakenClues) is not null;

    /// <summary>True if one of the clues in the window in front is highlighted.</summary>
    bool IsHighlighted => MarkInFront([.. UntakenClues.Where(Clue.IsHighlighted)]) is not null;

    static Component? MarkInFront(string[] clues) =>
        Clue.FindMark(clues) is { } mark && Windows.Front is { } front && mark.Object.IsIn(front.Object) && gameManager.reasoningManager?.open is null ? mark : null;

    /// <summary>Called when the player has asked and is shown this advice.</summary>
    public void OnAsked()
    {
        var home = gameManager.homeScene!;
        if (IsHighlighted) home.Run(ScrollThere());
        foreach (var clue in UntakenClues) home.Run(HighlightWhenRead(clue));
    }

    /// <summary>Highlights a clue once its page has been in front for as long as reading up to the clue takes.</summary>
    static Routine HighlightWhenRead(string clue)
    {
        const float interval = 0.5f, longest = 30;
        for (var time = 0f; Clue.IsUntaken(clue) && !Clue.IsHighlighted(clue);)
        {
            yield return interval;
            if (MarkInFront([clue]) is not { } mark) continue;
            time += interval;
            if (time >= MathF.Min(Clue.ReadingTimeTo(mark), longest)) Clue.Highlight(clue);
        }
    }

    /// <summary>The page that the advice leads to, if it is open in the browser.</summary>
    SceneObject? Page => Data.EnumText.Parse<Place>(At) is (Place.Page, var id) ? gameManager.homeScene!.newbrowserDialog?.FindPage(gameManager.dataManager.dic2[id])?.Page : null;

    /// <summary>Opens the place as the player left it, scrolled to a clue that was left there. Null if there is no place, or the player hasn't found that page yet.</summary>
    public Action? OpenPlace
    {
        get
        {
            if (gameManager.homeScene is not { } home || Data.EnumText.Parse<Place>(At) is not var (place, id)) return null;
            Action? open = place switch
            {
                Place.Page => Until.Any(playerdata.seen.Contains) ? () => home.ReopenPage(id) : null,
                Place.Mail => BrowserMail.MailboxOf(id) == HomeScene.OwnMailbox ? () => home.mailTip.Open(id) : () => BrowserMail.OpenElsewhere(null, gameManager.dataManager.dic15[id]),
                Place.Tool => () => home.computerButtonBox.Choose(int.Parse(id)),
                Place.Board => () => gameManager.reasoningManager!.ShowReasoningPanel(id, isover: true),
            };
            return open is null ? null : () =>
            {
                var scrollsToClue = HasSeenClues;       // opening the place changes that
                open();
                home.Run(ScrollThere(scrollsToClue));
            };
        }
    }

    /// <summary>Turns to the page of the site, or the chat of the account, that has the clue.</summary>
    /// <param name="scrollsToClue">Also scrolls until the clue is in view.</param>
    Routine ScrollThere(bool scrollsToClue = true)
    {
        yield return UntilShown();
        if (Clue.FindMark(Until) is null) (Page?.Get<IHasPages>() ?? Windows.Front as IHasPages)?.ShowPageWith(Until);
        if (!scrollsToClue) yield break;
        yield return UntilShown();
        yield return SettleTime;
        if (Clue.FindMark(Until) is { } there) Clue.ScrollTo(there);
    }

    Func<bool> UntilShown()
    {
        var until = Clock.Now + ShowTimeout;
        return Component.Until(() => Clue.FindMark(Until) is not null || Clock.Now > until);
    }

    const float ShowTimeout = 2, SettleTime = 0.5f;
}
