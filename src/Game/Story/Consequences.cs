using System.Globalization;
using Data;
using Engine;

namespace Game;

/// <summary>
/// Carries out what follows from an event, written as a short command: "mail 1500012" delivers a letter, "clues 10001;10002" adds two clues. Content
/// and code use the same commands for calls, clues, chats, phone talks, boards and contests. The rules of a chapter say which commands follow from
/// which event.
/// </summary>
public static class Consequences
{
    public static void Do(Consequence follows)
    {
        if (gameManager.homeScene is not { } home) return;
        var value = follows.Value;
        Action act = follows.Kind switch
        {
            Outcome.Mail => () => home.SendMail(value),
            Outcome.News => () => home.AddNews(value),
            Outcome.Clues => () => Clue.Give(value.Split(';'), true),
            Outcome.Goals => () => home.goalDialog.CompleteItem(value),
            Outcome.Call or Outcome.Ring or Outcome.Talk or Outcome.Comment => () => home.Await(follows),
            Outcome.Failed => () => TaskFailed.Show(value),
            Outcome.Film => () => { home.due.Hold([follows]); Windows.Bring(value); },
            Outcome.Contest => () => Contest.Start(value),
            Outcome.HandIn => home.notebook.HandIn,
            Outcome.Desktop => () => { home.StartTask2(); home.logPanel.Open(); },
            Outcome.Started => () => playerdata.isstarttask = true,
            Outcome.Tool => () => home.computerButtonBox.FrontTool(int.Parse(value)),
            Outcome.Clock => () => home.hB3Top.Set(DateTime.Parse(value, CultureInfo.InvariantCulture)),
            Outcome.Later => HoursLater.Pass,
            Outcome.Window => () => Windows.Bring(value),
            Outcome.Result => home.notebook.StartCloseAllDialog0,
            Outcome.LastWord => Hunt.NoteLastWord,
            Outcome.Dial => () => NewZhadanLogin.Dial(value),
            Outcome.Enter => () => ZhadanInvade.Visit(value),
            Outcome.Achievement => () => gameManager.UnlockAchievements(value),
            Outcome.Silence or Outcome.Played or Outcome.Task or Outcome.Log or Outcome.Tell or Outcome.Music or Outcome.Unknown =>
                () => Log.Write($"\"{follows}\" can't follow here"),       // only phone talks use Silence, and only calls the others
        };
        act();
    }

    public static void Do(IEnumerable<Consequence>? all)
    {
        foreach (var follows in all ?? []) Do(follows);
    }

    /// <summary>Carries out what the current chapter's rules say about an event, such as opening an account.</summary>
    public static void Follow(Occasion what, string id = "") => Do(Of(what, id));

    /// <summary>What follows from an event by the current chapter's rules, under their conditions.</summary>
    public static Consequence[] Of(Occasion what, string id = "")
    {
        var allRules = gameManager.dataManager.Rules.Rules;
        var rules = new[] { Chapter.Current.Code, RuleBook.Everywhere }.SelectMany(chapter => allRules.GetValueOrDefault(chapter, []));
        return [.. rules.Where(rule => rule.When == what && rule.Id == id && IsTime(rule.After, rule.Before)).SelectMany(rule => rule.Then)];
    }

    /// <summary>True if the first fact has happened and the second hasn't. Null is no condition.</summary>
    public static bool IsTime(Fact? after, Fact? before) => (after is null || HasHappened(after)) && (before is null || !HasHappened(before));

    internal static bool HasHappened(Fact fact) => fact.Kind switch
    {
        Happening.Clue => playerdata.itemlist.Contains(fact.Id),
        Happening.Call => playerdata.videotiplist.Contains(fact.Id),
        Happening.Rung => playerdata.phoneCall.Contains(fact.Id),
        Happening.Opened => playerdata.Mailbox(HomeScene.OwnMailbox)?.GetValueOrDefault(fact.Id) == 1,
        Happening.Solved => playerdata.reasoninglist.Contains(fact.Id),
        Happening.Answered => gameManager.homeScene?.goalDialog.goalitemlist.GetValueOrDefault(fact.Id)?.IsComplete == true,
        Happening.Sealed => playerdata.completeHideGame,
    };

    /// <summary>What follows at once from taking a clue, except letters.</summary>
    public static IEnumerable<Consequence> Of(ClueRow clue) =>
    [
        .. CallFor(clue),
        .. clue.newsid.Ids().Select(id => new Consequence(Outcome.News, id)),
        .. Of(Occasion.Clue, clue.ID.ToString()),
    ];

    /// <summary>The call that follows from a clue, once the player owns all clues that the call requires.</summary>
    public static IEnumerable<Consequence> CallFor(ClueRow clue) =>
        clue.videoid.Ids().Length > 0 && playerdata.ContainItemList(clue.needotherid.Ids()) ? [new(Outcome.Call, clue.videoid.Ids()[0])] : [];

    /// <summary>The letters that follow from a clue.</summary>
    public static IEnumerable<Consequence> Mails(ClueRow clue) => clue.newemail.Ids().Select(id => new Consequence(Outcome.Mail, id));
}
