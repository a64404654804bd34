using static Game.Toothbook;

namespace Game;

/// <summary>A person's page on Toothbook, as its owner or a visitor sees it.</summary>
public sealed partial class SocialBrowser : Component
{
    const float WelcomeTime = 2, CallDelay = 3;

    Account Owner { get; set; } = null!;

    /// <summary>True if the player is logged in as the owner.</summary>
    bool isowner;

    /// <summary>Despite its name: 0 until the page is built, 1 from then on.</summary>
    public int isover { get; private set; }

    bool IsBuilt => isover != 0;

    /// <summary>Welcomes the owner, then opens the page.</summary>
    public void StartWelcome(Account account)
    {
        Owner = account;
        var greeting = ShowGreeting();
        Consequences.CloseQuestions(Owner.missionID);      // all questions about this page
        // Unlike a coroutine, a delayed call also runs while another tab is selected.
        Delay(WelcomeTime, () =>
        {
            Init(Owner, isowner: true);
            greeting.ToFront();
            greeting.FadeTo(0, 0.3f).Then(greeting.Destroy);
        });
    }

    /// <summary>Opens the page for a visitor, or for its owner if the player is still logged in.</summary>
    public void Open(Account account)
    {
        Init(account, playerdata.opened.Contains(account.ID.ToString()));
        FollowVisit();
    }

    void Init(Account account, bool isowner)
    {
        if (IsBuilt) return;
        isover = 1;     // the page is built
        Owner = account;
        this.isowner = isowner;
        CloseQuestion();
        Build();
    }

    /// <summary>Closes the question that this page answers: the first by a visit, the last by the owner's view.</summary>
    void CloseQuestion()
    {
        var questions = Owner.missionID.Ids();
        if (questions is []) return;
        var answered = isowner ? questions[^1] : questions[0];
        Consequences.CloseQuestions(answered);
    }

    /// <summary>Does what the story's rules say about a visit to this page. Calls begin some seconds later.</summary>
    void FollowVisit()
    {
        var allConsequences = Consequences.For(StoryEvent.Visit, Owner.ID.ToString());
        var consequences = allConsequences.Where(consequence => !Talks.IsHeard(consequence)).ToArray();
        var calls = consequences.Where(consequence => consequence.IsCall).ToArray();
        Consequences.Do(consequences.Where(consequence => !consequence.IsCall));
        if (calls is []) return;
        // A call is about to start. Until then the page can be read and scrolled, but no clue can be taken.
        clickShield.Active = true;
        Delay(CallDelay, () => clickShield.Active = false);
        Home.PendingConsequences.Schedule(CallDelay, calls);
    }

    /// <summary>When the player leaves the page, closes the notice, which would cover the post that is shown next.</summary>
    protected override void Disabled() => noAccessNotice.Active = false;

    // The player may have logged in or out in another tab.
    protected override void Enabled()
    {
        if (IsBuilt) ShowBar();
    }

    bool IsLocked => Owner.@lock == 1 && !isowner;

    // In later chapters, some pages have newer posts and likes, in columns of their own.

    string[] Posts
    {
        get
        {
            var newerPosts = Chapter.Current.HasNewerPosts ? Owner.inbox.Ids() : [];
            return newerPosts.Length > 0 ? newerPosts : Owner.discussid.Ids();
        }
    }

    string Likes
    {
        get
        {
            var hasNewerLikes = Chapter.Current.HasNewerPosts && Owner.like is not ("" or "#0");
            return hasNewerLikes ? Owner.like : Owner.likes;
        }
    }

    /// <summary>Creates a line of the profile. If the table names a clue for it, the whole line can be taken.</summary>
    /// <param name="clueColumn">The table's column for this line, with at most one clue.</param>
    static Passage MakeClueLine(string words, string clueColumn)
    {
        var namedClue = clueColumn.Ids().FirstOrDefault("");
        var givenClues = FindGivenClues(namedClue);
        var markedPhrase = givenClues == "" ? "" : words;
        return new Passage(words, givenClues, markedPhrase);
    }

    /// <summary>
    /// Returns what the player gets for a clue: the clue itself, unless a rule of the story gives others instead,
    /// such as "1*2". In a later chapter the friendly stranger's page gives more than his number and name.
    /// </summary>
    static string FindGivenClues(string clue)
    {
        var replacements = Consequences.For(StoryEvent.Instead, clue);
        return replacements is [var replacement] ? replacement.Value.Replace(';', '*') : clue;
    }

    /// <summary>Id of the clue in the owner's motto; "" if there is none.</summary>
    string MottoClue => Clue.In(Owner.sign);

    /// <summary>True while the owner has a live show that isn't over. The motto is then the clue that leads there.</summary>
    bool IsOnAir
    {
        get
        {
            const int liveShow = 9;
            return Clue.Row(MottoClue)?.form == liveShow && !playerdata.iszhiboover;
        }
    }

    protected override void Frame()
    {
        if (IsBuilt && live.Active && playerdata.iszhiboover) live.Active = false;
    }

    /// <summary>Takes the motto as a clue, and starts the live show once its note is in the evidence box.</summary>
    void GoToShow()
    {
        if (!Clue.IsOwned(MottoClue)) Clue.Give([MottoClue]);
        Run(Go());

        Routine Go()
        {
            yield return Until(IsNoteFiled);
            new LiveStream().Start();
        }

        // The note flies into the evidence box, which the show would cover.
        bool IsNoteFiled() => Clue.IsOwned(MottoClue) && gameManager.homeScene?.CaseEvidence.IsFiling == false;
    }

    /// <summary>Opens the login page. An owner is logged out, and the page closed; a visitor can come back to it.</summary>
    void Login()
    {
        var browser = gameManager.homeScene?.Browser;
        var tab = browser?.currenttab;
        if (browser is null || tab is null) return;
        if (!isowner)
        {
            OpenLogin(browser, from: tab);
            return;
        }
        gameManager.player.SetOpened(Owner.ID.ToString(), open: false);
        tab.Discard();
        OpenLogin(browser);
    }
}
