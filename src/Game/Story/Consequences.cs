using System.Globalization;
using Data;
using Engine;

namespace Game;

/// <summary>
/// What follows from something the player does or hears: "mail 1500012" delivers a letter, "clues 10001;10002" files two clues.
/// Calls, clues, chats, phone talks, boards and contests all speak this small language, in content/ and in code; so do the
/// rules of a chapter, which say what follows from what.
/// </summary>
public static class Consequences
{
    static readonly Dictionary<string, Action<HomeScene, string>> actions = new()
    {
        ["mail"] = (home, id) => home.SendMail(id),
        ["read"] = (home, id) => home.OpenLetter(id),               // a letter that nobody may miss
        ["news"] = (home, id) => home.AddNews(id),
        ["clues"] = (_, ids) => Clue.Give(ids.Split(';'), true),
        ["goals"] = (home, ids) => home.goalDialog.CompleteItem(ids),
        ["call"] = (home, id) => home.CallSoon(id),                 // when the player has time
        ["ring"] = (home, id) => home.ShowVideoTip(id),             // as soon as the screen is free
        ["talk"] = (home, window) => home.StartVideoDialog(window),  // a call without a number
        ["board"] = (_, call) => gameManager.reasoningManager?.Introduce(call),
        ["failed"] = (_, kind) => TaskFailed.Show(kind),
        ["desktop"] = (home, _) => { home.StartTask2(); home.logPanel.Open(); },
        ["started"] = (_, _) => playerdata.isstarttask = true,
        ["tool"] = (home, id) => home.computerButtonBox.FrontTool(int.Parse(id)),
        ["clock"] = (home, time) => home.hB3Top.Set(DateTime.Parse(time, CultureInfo.InvariantCulture)),
        ["later"] = (_, _) => HoursLater.Pass(),                    // one sees that time has passed
        ["window"] = (_, path) => Windows.Bring(path),
        ["result"] = (home, _) => home.notebook.StartCloseAllDialog0(),
        ["epilogue"] = (_, _) => Windows.Open("Dialog/jiewei/jiewei"),
        ["contest"] = (_, name) => Contest.Start(name),
        ["lastword"] = (_, _) => Hunt.NoteLastWord(),               // whoever was cut off can't be rung again
        ["dial"] = (_, server) => NewZhadanLogin.Dial(server),      // the line of a lamp
        ["enter"] = (_, server) => ZhadanInvade.Visit(server),      // a lamp of the hunt
        ["achievement"] = (_, id) => gameManager.UnlockAchievements(id),
    };

    /// <summary>Does what the words say; empty ones and an empty value mean nothing.</summary>
    public static void Do(string action)
    {
        if (action == "" || gameManager.homeScene is not { } home) return;
        var (name, value) = Split(action);
        if (actions.TryGetValue(name, out var act)) act(home, value);
        else Log.Write($"there is no consequence \"{name}\"");
    }

    internal static bool Knows(string name) => actions.ContainsKey(name);

    public static void Do(IEnumerable<string>? all)
    {
        foreach (var action in all ?? []) Do(action);
    }

    /// <summary>Does what follows in this chapter when something happens, such as "visit" and the number of an account.</summary>
    public static void Follow(string what, string id = "") => Do(Of(what, id));

    /// <summary>What follows then, by the chapter's rules.</summary>
    public static string[] Of(string what, string id = "")
    {
        var (when, rules) = (id == "" ? what : $"{what} {id}", gameManager.dataManager.Rules.Rules);
        return [.. new[] { Chapter.Current.Code, RuleBook.Everywhere }.SelectMany(chapter => rules.GetValueOrDefault(chapter, []))
            .Where(rule => rule.When == when && IsTime(rule.After, rule.Before)).SelectMany(rule => rule.Then)];
    }

    /// <summary>The one has happened, and the other hasn't; "" asks nothing.</summary>
    public static bool IsTime(string after, string before) => (after == "" || HasHappened(after)) && (before == "" || !HasHappened(before));

    static bool HasHappened(string what) => Split(what) switch
    {
        ("clue", var clue) => playerdata.itemlist.Contains(clue),
        ("call", var call) => playerdata.videotiplist.Contains(call),
        ("opened", var mail) => playerdata.Mailbox(HomeScene.OwnMailbox)?.GetValueOrDefault(mail) == 1,
        var (_, contact) => playerdata.phoneCall.Contains(contact),
    };

    /// <summary>The name of an action, and the value behind the blank.</summary>
    public static (string Name, string Value) Split(string action) =>
        action.IndexOf(' ') is var blank and > 0 ? (action[..blank], action[(blank + 1)..]) : (action, "");

    /// <summary>What a clue sets off at once when it becomes the player's, but for its letters.</summary>
    public static IEnumerable<string> Of(ClueRow clue) =>
    [
        .. Call(clue),
        .. clue.newsid.Ids().Select(id => "news " + id),
        .. Of("clue", clue.ID.ToString()),
    ];

    /// <summary>The call that a clue brings, once the clues it needs are owned, too.</summary>
    public static IEnumerable<string> Call(ClueRow clue) =>
        clue.videoid.Ids().Length > 0 && playerdata.ContainItemList(clue.needotherid.Ids()) ? ["call " + clue.videoid] : [];

    /// <summary>The letters that a clue brings.</summary>
    public static IEnumerable<string> Mails(ClueRow clue) => clue.newemail.Ids().Select(id => "mail " + id);
}
