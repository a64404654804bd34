using System.Globalization;

namespace Game;

/// <summary>
/// Carries out what follows from an event, written as a short command: "mail 1500012" delivers a letter,
/// "clues 10001;10002" adds two clues. Content and code use the same commands for calls, clues, chats,
/// phone talks, boards and contests. The rules of a chapter say which commands follow from which event.
/// </summary>
public static class Consequences
{
    /// <summary>Carries out one consequence, and saves its result at once.</summary>
    public static void Do(Consequence consequence)
    {
        if (gameManager.homeScene is not { } home) return;
        var action = ActionFor(consequence, home);
        action();
        gameManager.saveManager.SavePlayerData();
    }

    public static void Do(IEnumerable<Consequence>? all)
    {
        foreach (var consequence in all ?? []) Do(consequence);
    }

    /// <summary>Returns the method that carries out a consequence.</summary>
    static Action ActionFor(Consequence consequence, HomeScene home)
    {
        var value = consequence.Value;
        return consequence.Kind switch
        {
            ConsequenceKind.Mail => () => home.SendMail(value),
            ConsequenceKind.News => () => home.AddNews(value),
            ConsequenceKind.Clues => () => Clue.Give(value.Split(';'), raisesBox: true),
            ConsequenceKind.Goals => () => home.QuestionPanel.CloseQuestions(value),
            ConsequenceKind.Call or ConsequenceKind.Ring or ConsequenceKind.Talk or ConsequenceKind.Comment =>
                () => home.Enqueue(consequence),
            ConsequenceKind.Failed => () => TaskFailed.Show(value),
            ConsequenceKind.Film => () =>
            {
                home.PendingConsequences.SaveForLater([consequence]);        // so that quitting doesn't lose the film
                Windows.OpenOrFocus(value);
            },
            ConsequenceKind.Contest => () => Contest.Start(value),
            ConsequenceKind.HandIn => home.CaseEvidence.HandIn,
            ConsequenceKind.Desktop => home.ShowDesktop,
            ConsequenceKind.Started => () => playerdata.HasTask = true,
            ConsequenceKind.Tool => () => home.Dock.FrontTool(int.Parse(value)),
            ConsequenceKind.Clock => () => home.TopBar.AdvanceTo(DateTime.Parse(value, CultureInfo.InvariantCulture)),
            ConsequenceKind.Later => HoursLater.Pass,       // shows "some hours later"
            ConsequenceKind.Window => () => Windows.OpenOrFocus(value),
            ConsequenceKind.Result => home.CaseEvidence.EndChapterAtOnce,       // closes the case, and opens the result
            ConsequenceKind.Achievement => () => gameManager.UnlockAchievements(value),
            // In the hunt:
            ConsequenceKind.LastWord => Hunt.LogInterruptedCall,
            ConsequenceKind.Dial => () => NewZhadanLogin.Dial(value),           // dials the line of a server
            ConsequenceKind.Enter => () => ZhadanInvade.Visit(value),           // opens the server of a lamp
            // Only phone talks can carry out Silence, and only calls the others.
            ConsequenceKind.Silence or ConsequenceKind.Played or ConsequenceKind.Task or ConsequenceKind.Log
                or ConsequenceKind.Tell or ConsequenceKind.Music or ConsequenceKind.Unknown =>
                () => Log.Write($"\"{consequence}\" can't follow here"),
        };
    }

    /// <summary>Closes questions of the case for good, given as a list of ids from a table, which can be empty.</summary>
    public static void CloseQuestions(string ids)
    {
        var questions = ids.Ids();
        if (questions.Length > 0) Do(new Consequence(ConsequenceKind.Goals, string.Join(';', questions)));
    }

    /// <summary>Carries out what the current chapter's rules say about an event, such as opening an account.</summary>
    public static void Trigger(StoryEvent what, string id = "") => Do(For(what, id));

    /// <summary>What follows from an event by the current chapter's rules, under their conditions.</summary>
    public static Consequence[] For(StoryEvent what, string id = "")
    {
        var allRules = gameManager.dataManager.Rules.Rules;
        string[] chapters = [Chapter.Current.Code, RuleBook.Everywhere];
        var rules = chapters.SelectMany(chapter => allRules.GetValueOrDefault(chapter, []));
        var rulesForEvent = rules.Where(rule => rule.When == what && rule.Id == id);
        var valid = rulesForEvent.Where(rule => IsStoryBetween(rule.After, rule.Before));
        return [.. valid.SelectMany(rule => rule.Then)];
    }

    /// <summary>True if the first fact has happened and the second hasn't. Null is no condition.</summary>
    public static bool IsStoryBetween(Fact? after, Fact? before) =>
        (after is null || HasHappened(after)) && (before is null || !HasHappened(before));

    /// <summary>True if a condition is met, such as that the player owns a certain clue.</summary>
    internal static bool HasHappened(Fact fact) => fact.Kind switch
    {
        FactKind.Clue => playerdata.itemlist.Contains(fact.Id),
        FactKind.Call => playerdata.PlayedCalls.Contains(fact.Id),      // someone has called the player
        FactKind.Rung => playerdata.phoneCall.Contains(fact.Id),        // the player has called someone
        FactKind.Opened => playerdata.Mailbox(HomeScene.OwnMailbox)?.GetValueOrDefault(fact.Id) == LetterState.Read,
        FactKind.Solved => playerdata.reasoninglist.Contains(fact.Id),
        FactKind.Answered => gameManager.homeScene?.QuestionPanel.Questions.GetValueOrDefault(fact.Id)?.IsComplete == true,
        FactKind.Sealed => HuntState.IsHiddenLampSealed,
    };

    /// <summary>What follows at once from taking a clue, except letters.</summary>
    public static IEnumerable<Consequence> For(ClueRow clue) =>
    [
        .. CallFor(clue),
        .. clue.newsid.Ids().Select(id => new Consequence(ConsequenceKind.News, id)),
        .. For(StoryEvent.Clue, clue.ID.ToString()),
    ];

    /// <summary>The call that follows from a clue, once the player owns all clues that the call requires.</summary>
    public static IEnumerable<Consequence> CallFor(ClueRow clue)
    {
        var calls = clue.videoid.Ids();
        if (calls.Length == 0) return [];
        var ownsRequired = playerdata.ContainItemList(clue.needotherid.Ids());
        return ownsRequired ? [new(ConsequenceKind.Call, calls[0])] : [];
    }

    /// <summary>The letters that follow from a clue.</summary>
    public static IEnumerable<Consequence> MailsFor(ClueRow clue) =>
        clue.newemail.Ids().Select(id => new Consequence(ConsequenceKind.Mail, id));
}
