using Data;
using Engine;

namespace Game;

/// <summary>What whoever asks for something that is missing is told: one thing that can be done now. At first it only names the place.</summary>
/// <param name="Words">In the player's language.</param>
/// <param name="Until">What the player has then.</param>
/// <param name="IsFirst">What was asked for can't be had yet: this comes first.</param>
/// <param name="At">Where that is, as a <see cref="Hint"/> says it.</param>
/// <param name="Hint">The hint that says it, if one does.</param>
sealed record Advice(Func<string> Words, string[] Until, bool IsFirst = false, string At = "", string Hint = "")
{
    static (string Chapter, Hint[] Hints) guide = ("", []);

    static Hint[] Hints
    {
        get
        {
            var chapter = Chapter.Current.Code;
            if (guide.Chapter != chapter) guide = (chapter, WindowFile.Exists<Guide>(Resources.Root, chapter) ? WindowFile.Read<Guide>(Resources.Root, chapter).Hints : []);
            return guide.Hints;
        }
    }

    /// <summary>For any of these, in the order in which one meets them: what can be had now, before what needs something else first.</summary>
    public static Advice? For(IEnumerable<string> missing) => For(missing, []);

    static Advice? For(IEnumerable<string> missing, HashSet<string> asked)
    {
        var all = missing.OrderBy(Due.Brings).ThenBy(id => Array.FindIndex(Hints, hint => hint.Until.Contains(id))).Select(id => To(id, asked)).OfType<Advice>().ToArray();
        return all.FirstOrDefault(advice => !advice.IsFirst) ?? all.FirstOrDefault();
    }

    /// <param name="id">Of a clue, a board, or whatever else the case tells of.</param>
    /// <param name="asked">Nothing comes before itself.</param>
    static Advice? To(string id, HashSet<string> asked)
    {
        if (!asked.Add(id)) return null;
        if (Due.Brings(id)) return OnItsWay([id]);
        if ((gameManager.reasoningManager?.Find(id) ?? gameManager.reasoningManager?.BoardBefore(id)) is { } board) return First(Solve(board, asked));
        var hints = Hints.Where(hint => hint.Until.Contains(id)).ToArray();
        var now = Array.FindAll(hints, hint => hint.After.All(Consequences.HasHappened));
        if ((Array.Find(now, hint => HasCome(hint) || IsComing(hint)) ?? now.FirstOrDefault()) is { } hint)
            return HasCome(hint) ? Tell(hint) : OnItsWay(hint.Until);
        return First(hints.SelectMany(hint => hint.After).Where(fact => !Consequences.HasHappened(fact)).Select(fact => To(fact.Id, asked)).FirstOrDefault(advice => advice is not null));
    }

    /// <summary>A letter that is still on its way is named to nobody.</summary>
    static bool HasCome(Hint hint) => Data.Words.Read<Place>(hint.At) is not (Place.Mail, var letter) || BrowserMail.MailboxOf(letter) is not null;
    static bool IsComing(Hint hint) => playerdata.due?.Contains(hint.At) == true;       // both are written "mail 1500049"

    static Advice OnItsWay(string[] until) => new(() => I18N.Say("^goal_coming"), until);

    static Advice Tell(Hint hint) => new(() => I18N.Say(hint.Text), hint.Until, At: hint.At, Hint: hint.Text);

    static Advice? First(Advice? advice) => advice is null ? null : advice with { IsFirst = true };

    /// <summary>A board is solved once all of its papers are there.</summary>
    static Advice? Solve(Board board, HashSet<string> asked) =>
        board.Clues.Select(clue => clue.Clue).Where(clue => !Clue.Owned(clue)).ToArray() is [_, ..] missing ? For(missing, asked)
        : new(() => I18N.Say("^goal_board", I18N.Say(board.Title)), [board.Id], At: $"board {board.Id}");

    /// <summary>The player has all that it leads to, or has taken it and it loads.</summary>
    public bool IsDone => Until.All(id => Hint != "" && Due.Brings(id) || kinds.Any(kind => Consequences.HasHappened(new(kind, id))));

    static readonly Happening[] kinds = [Happening.Clue, Happening.Call, Happening.Rung, Happening.Opened, Happening.Solved, Happening.Answered];

    /// <summary>Nobody is asked to do what they have done: whoever has it before their eyes is told so, and whoever has had it there, that something was missed.</summary>
    public override string ToString()
    {
        var told = !WasSeen ? Words() : IsHere ? I18N.Say("^goal_here") : I18N.Say("^goal_again", Words());
        return IsFirst && Hint + At != "" ? I18N.Say("^goal_first", told) : told;
    }

    bool WasSeen => Hint != "" && Left.Any(playerdata.seen.Contains);

    IEnumerable<string> Left => Until.Where(id => Clue.IsLeft(id) && !Due.Brings(id));

    /// <summary>It can be taken in the window in front.</summary>
    public bool IsHere => Clue.MarkOf(Until) is { } mark && IsInFront(mark.Object);

    static bool IsInFront(SceneObject place) => Windows.Front is { } front && place.IsIn(front.Object) && gameManager.reasoningManager?.open is null;

    /// <summary>Whoever has been told, has read there since, and asks again, is shown the very phrase.</summary>
    bool Shows => Hint != "" && playerdata.seen.Contains(Hint);

    /// <summary>The player has asked, and is told.</summary>
    public void Ask()
    {
        var home = gameManager.homeScene!;
        if (Shows)
        {
            Clue.Seek([.. Left]);
            if (IsHere) home.Run(TurnThere());
        }
        else if (Hint != "") home.Run(LetRead());
    }

    /// <summary>Waits until the player has been there for so long that a quick reader would have come by it. Whoever goes on searching there is shown it without asking again.</summary>
    Routine LetRead()
    {
        const float beat = 0.5f, quick = 0.5f, patient = 2, least = 10;
        for (var time = 0f; Left.Any(id => !Clue.IsSought(id));)
        {
            yield return beat;
            if (ToRead is not [_, ..] there) continue;
            time += beat;
            var reading = there.Max(Clue.TimeTo);
            if (time > quick * reading) playerdata.seen.Add(Hint);
            if (time > patient * reading + least) Clue.Seek([.. Left]);
        }
    }

    /// <summary>What lies in front and leads to it, down to its end: the phrases themselves, or a page from which one goes on to them.</summary>
    Component[] ToRead
    {
        get
        {
            var marks = Until.Select(id => Clue.MarkOf([id])).OfType<Component>().Where(mark => IsInFront(mark.Object)).ToArray();
            return marks is [] && Page is { ActiveInTree: true } page && IsInFront(page) ? [.. page.GetBelow<Text>().Where(text => text.Object.ActiveInTree).TakeLast(1)] : marks;
        }
    }

    /// <summary>The page that it leads to, as it lies in the browser.</summary>
    SceneObject? Page => Data.Words.Read<Place>(At) is (Place.Page, var id) ? gameManager.homeScene!.newbrowserDialog?.FindPage(gameManager.dataManager.dic2[id])?.Page : null;

    /// <summary>Opens the place as it was left, or where the player has read past something; null when there is none, or nobody has found it yet.</summary>
    public Action? Way
    {
        get
        {
            if (gameManager.homeScene is not { } home || Data.Words.Read<Place>(At) is not var (place, id)) return null;
            Action? open = place switch
            {
                Place.Page => Until.Any(playerdata.seen.Contains) ? () => home.ReturnTo(id) : null,
                Place.Mail => BrowserMail.MailboxOf(id) == HomeScene.OwnMailbox ? () => home.mailTip.Open(id) : () => BrowserMail.Bring(null, gameManager.dataManager.dic15[id]),
                Place.Tool => () => home.computerButtonBox.Choose(int.Parse(id)),
                Place.Board => () => gameManager.reasoningManager!.ShowReasoningPanel(id, isover: true),
            };
            var isRead = Shows || WasSeen;
            return open is null ? null : () => { open(); home.Run(TurnThere(isRead)); };
        }
    }

    /// <summary>The right page of a site, or chat of an account, comes up as soon as it is there.</summary>
    /// <param name="isRead">The phrase comes into view, too.</param>
    Routine TurnThere(bool isRead = true)
    {
        yield return Shown();
        if (Clue.MarkOf(Until) is null) (Page?.Get<IHasPages>() ?? Windows.Front as IHasPages)?.TurnTo(Until);
        if (!isRead) yield break;
        yield return Shown();
        yield return Settling;
        if (Clue.MarkOf(Until) is { } there) Clue.TurnTo(there);
    }

    Func<bool> Shown()
    {
        var until = Clock.Now + Patience;
        return Component.Until(() => Clue.MarkOf(Until) is not null || Clock.Now > until);
    }

    const float Patience = 2, Settling = 0.5f;
}
