using Data;
using Engine;
using static Game.Toothbook;

namespace Game;

/// <summary>A person's page on Toothbook, as a visitor or as its owner sees it.</summary>
public sealed partial class SocialBrowser : Component
{
    const float WelcomeTime = 2, CallAfter = 3;

    Account data14 = null!;
    bool isowner;

    /// <summary>0 until the page is built, 1 from then on.</summary>
    public int isover { get; private set; }

    /// <summary>Greets the owner; then the page opens.</summary>
    public void StartWelcome(Account account)
    {
        data14 = account;
        var greeting = Greeting();
        if (HasGoals) Consequences.Do("goals " + data14.missionID[1..]);
        // Also while the player looks at another tab.
        Delay(WelcomeTime, () =>
        {
            Init(data14, isowner: true);
            greeting.ToFront();
            greeting.FadeTo(0, 0.3f).Then(greeting.Destroy);
        });
    }

    bool HasGoals => data14.missionID.Ids().Length > 0;

    /// <summary>Whoever has logged in before, and not out, comes as its owner again.</summary>
    public void Come(Account account)
    {
        Init(account, playerdata.opened.Contains(account.ID.ToString()));
        Visit();
    }

    void Init(Account account, bool isowner)
    {
        if (isover != 0) return;
        isover = 1;
        (data14, this.isowner) = (account, isowner);
        if (HasGoals) Consequences.Do("goals " + data14.missionID.Ids()[isowner ? ^1 : 0]);
        Build();
    }

    void Visit()
    {
        var follows = Consequences.Of(Occasion.Visit, data14.ID.ToString()).Where(action => !Talks.IsHeard(action)).ToLookup(follows => follows.IsCall);
        Consequences.Do(follows[false]);
        if (!follows[true].Any()) return;
        // Somebody looks over the player's shoulder. Until then nothing on the page can be taken, only read.
        cover.Active = true;
        Delay(CallAfter, () => cover.Active = false);
        gameManager.homeScene!.due.In(CallAfter, follows[true]);
    }

    // Somebody may have logged in or out in another tab.
    protected override void Enabled()
    {
        if (isover == 1) ShowBar();
    }

    bool IsLocked => data14.@lock == 1 && !isowner;

    static bool GoesOn => Chapter.Current.PagesHaveGoneOn;
    string[] Posts => (GoesOn && data14.inbox.Ids() is { Length: > 0 } ? data14.inbox : data14.discussid).Ids();
    string Likes => GoesOn && data14.like is not ("" or "#0") ? data14.like : data14.likes;

    /// <summary>A line of the profile that may be a clue as a whole.</summary>
    static Passage Line(string words, string clue)
    {
        var item = clue.Ids().FirstOrDefault("");
        // In a later chapter the friendly stranger's page gives more than his number and name.
        if (Consequences.Of(Occasion.Instead, item) is [var clues]) item = clues.Value.Replace(';', '*');
        return new Passage(words, item, item == "" ? "" : words);
    }

    /// <summary>The motto of somebody who has a show is the way there, until that is over.</summary>
    bool IsOnAir => Clue.Row(Clue.In(data14.sign)) is { form: 9 } && !playerdata.iszhiboover;

    protected override void Frame()
    {
        if (isover == 1 && live.Active && playerdata.iszhiboover) live.Active = false;
    }

    /// <summary>The show begins as soon as the motto, which is its clue, lies in the evidence box: its note leads there again.</summary>
    void GoToShow()
    {
        var way = Clue.In(data14.sign);
        if (!Clue.Owned(way)) Clue.Give([way], false);
        Run(Go());

        Routine Go()
        {
            yield return Until(() => Clue.Owned(way) && gameManager.homeScene?.notebook.IsFiling == false);
            new LiveStream().Start();
        }
    }

    /// <summary>To the login page. A visitor can come back; the page of an owner who leaves is closed.</summary>
    void Login()
    {
        if (gameManager.homeScene?.newbrowserDialog is not { currenttab: { } tab } browser) return;
        if (isowner)
        {
            gameManager.player.KeepOpen(data14.ID.ToString(), false);
            tab.Discard();
        }
        OpenLogin(browser, isowner ? null : tab);
    }
}
