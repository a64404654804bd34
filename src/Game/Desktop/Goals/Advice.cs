using Data;
using Engine;

namespace Game;

/// <summary>What whoever asks for something that is missing is told: one thing that can be done now.</summary>
/// <param name="Words">In the player's language.</param>
/// <param name="Until">What the player has then.</param>
/// <param name="IsFirst">What was asked for can't be had yet: this comes first.</param>
/// <param name="At">Where that is, as a <see cref="Hint"/> says it.</param>
sealed record Advice(Func<string> Words, string[] Until, bool IsFirst = false, string At = "")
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
        var all = missing.OrderBy(id => Array.FindIndex(Hints, hint => hint.Until.Contains(id))).Select(id => To(id, asked)).OfType<Advice>().ToArray();
        return all.FirstOrDefault(advice => !advice.IsFirst) ?? all.FirstOrDefault();
    }

    /// <param name="id">Of a clue, a board, or whatever else the case tells of.</param>
    /// <param name="asked">Nothing comes before itself.</param>
    static Advice? To(string id, HashSet<string> asked)
    {
        if (!asked.Add(id)) return null;
        if ((gameManager.reasoningManager?.Find(id) ?? gameManager.reasoningManager?.BoardBefore(id)) is { } board) return First(Solve(board, asked));
        var hints = Hints.Where(hint => hint.Until.Contains(id)).ToArray();
        if (hints.FirstOrDefault(hint => hint.After.All(Consequences.HasHappened)) is { } now)
            return new(() => Say(now), now.Until, At: now.At);
        return First(hints.SelectMany(hint => hint.After).Where(fact => !Consequences.HasHappened(fact)).Select(fact => To(fact.Id, asked)).FirstOrDefault(advice => advice is not null));
    }

    /// <summary>Whoever has been there, or is there, has read past it.</summary>
    static string Say(Hint hint) => Clue.MarkOf(hint.Until) switch
    {
        SqlItem => I18N.Say("^goal_record"),
        null when !hint.Until.Any(id => Clue.IsLeft(id) && playerdata.seen.Contains(id)) => I18N.Say(hint.Text),
        _ => I18N.Say("^goal_again", I18N.Say(hint.Text)),
    };

    static Advice? First(Advice? advice) => advice is null ? null : advice with { IsFirst = true };

    /// <summary>A board is solved once all of its papers are there.</summary>
    static Advice? Solve(Board board, HashSet<string> asked) =>
        board.Clues.Select(clue => clue.Clue).Where(clue => !Clue.Owned(clue)).ToArray() is [_, ..] missing ? For(missing, asked)
        : new(() => I18N.Say("^goal_board", I18N.Say(board.Title)), [board.Id], At: $"board {board.Id}");

    /// <summary>What lies there shines from now on.</summary>
    public void Seek() => Clue.Seek([.. Until.Where(Clue.IsLeft)]);

    public override string ToString() => IsFirst ? I18N.Say("^goal_first", Words()) : Words();

    /// <summary>The way there, for whoever has been there; null when there is none.</summary>
    public Action? Way
    {
        get
        {
            if (gameManager.homeScene is not { } home) return null;
            if (Clue.MarkOf(Until) is { } here) return () => { here.Object.GetAbove<CustomDialog>()?.SetFront(); Clue.TurnTo(here); };
            if (Data.Words.Read<Place>(At) is not var (place, id)) return null;
            Action? open = place switch
            {
                Place.Page => Until.Any(playerdata.seen.Contains) ? () => home.ReturnTo(id) : null,
                Place.Mail => playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(id) == true ? () => home.mailTip.Open(id) : () => BrowserMail.Bring(null, gameManager.dataManager.dic15[id]),
                Place.Tool => () => home.computerButtonBox.Choose(int.Parse(id)),
                Place.Board => () => gameManager.reasoningManager!.ShowReasoningPanel(id, isover: true),
            };
            return open is null ? null : () => { open(); home.Run(LookFor(place == Place.Page ? id : "")); };
        }
    }

    /// <summary>What is sought comes into view as soon as it is there: far below, or on another page of a site that was left elsewhere.</summary>
    Routine LookFor(string page)
    {
        var home = gameManager.homeScene!;
        yield return Shown();
        if (page != "" && Clue.MarkOf(Until) is null)
        {
            if (home.newbrowserDialog?.currenttab?.Page.Get<IHasPages>() is { } site) site.TurnTo(Until);
            else home.OpenPage(page, asOwner: false);
            yield return Shown();
        }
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
