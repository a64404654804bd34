using System.Globalization;
using System.Numerics;
using Engine;

namespace Game;

/// <summary>The notice of a new mail; the one way to deliver mails. It stays until it is clicked or a mail client opens, and lies where it hides nothing.</summary>
public sealed partial class MailTip : Component
{
    const float Out = -Height / 2 - 40, Time = 0.5f;

    /// <summary>The account that the mail client shows.</summary>
    public string userid = "";

    /// <summary>The mailbox of the mail on the notice.</summary>
    public string username = "";

    string mailid = "";
    (string Mailbox, string Letter) before;     // the notice showed it until the newest letter came
    double shownAt;
    double came;
    Vector2 to;
    bool isFree = true, waits;
    (CustomDialog? Window, bool Notes) openBefore;      // when the place was chosen

    /// <summary>The notice is on screen.</summary>
    public bool IsShown { get; private set; }

    static HomeScene homeScene => gameManager.homeScene!;

    /// <summary>Inactive while it lies below the screen, so that clicks are ignored when it has just slid in.</summary>
    SceneObject Notice => Object.Children[0];

    /// <summary>Delivers a mail once and tells the player of it. The newest takes the notice at once; the dock and the client tell of the others.</summary>
    public void SetMail(string mailbox, string mailid)
    {
        if (!gameManager.dataManager.dic15.TryGetValue(mailid, out var mail)) return;
        if (playerdata.Mailbox(mailbox)?.ContainsKey(mailid) == true) return;
        gameManager.soundManager.PlaySound(Sounds.MailArrives);
        Tell(mailbox, mail);
        SlideIn();
        Deliver(mailbox, mailid);
        if (homeScene.browserMail is { } client && client.userMail == mailbox) client.Receive();
        Object.ToFront();
    }

    /// <summary>Delivers a mail into the mailbox that the client shows, where it appears at once. No notice slides in: the page that sent it speaks of it.</summary>
    public void SetMail1(string mailbox, string mailid)
    {
        Deliver(mailbox, mailid);
        homeScene.browserMail?.Refresh();
    }

    /// <summary>The player has asked for a letter: it opens in the own mailbox, and is delivered if it hasn't come yet.</summary>
    internal void Open(string mailid)
    {
        Object.Active = true;
        gameManager.soundManager.PlaySound(Sounds.MailArrives);
        Tell(HomeScene.OwnMailbox, gameManager.dataManager.dic15[mailid]);
        if (playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(mailid) != true) Deliver(HomeScene.OwnMailbox, mailid);
        OpenMail();
    }

    static void Deliver(string mailbox, string mailid)
    {
        playerdata.arrivals[mailid] = HB3Top.Now.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        gameManager.player.SendMail(mailbox, mailid, 0, true);
    }

    void Tell(string mailbox, Letter mail)
    {
        var newest = (mailbox, mail.ID.ToString());
        before = IsShown ? (username, mailid) : newest;
        shownAt = Clock.Now;
        (username, mailid) = newest;
        Show(mail);
    }

    void SlideIn()
    {
        var place = FindPlace();
        if (!IsShown) Object.X = place.X;
        (IsShown, came) = (true, Clock.Now);
        Notice.Active = true;
        MoveTo(place);
    }

    /// <summary>The player clicks the notice: opens the letter that it showed when the player aimed at it.</summary>
    void OpenClicked()
    {
        if (Clock.Now - shownAt < Input.ReactionTime) (username, mailid) = before;
        OpenMail();
    }

    /// <summary>Shows the letter in the client.</summary>
    public void OpenMail()
    {
        if (homeScene.browserMail is not { } client)
        {
            homeScene.computerButtonBox.OpenTool(ComputerButtonBox.OwnMail);
            homeScene.browserMail?.OpenFirst(mailid);
        }
        else if (client.userMail == username)
        {
            client.Refresh();
            client.OpenLetter(mailid);
        }
        else if (username == HomeScene.OwnMailbox && !IsSwitching) Run(SwitchToOwn(client, mailid));
        SlideOut();
    }

    /// <summary>A letter is on its way to the screen, while somebody else's mailbox makes room for it.</summary>
    internal bool IsSwitching { get; private set; }

    /// <param name="letter">Another one may be announced meanwhile.</param>
    Routine SwitchToOwn(BrowserMail client, string letter)
    {
        IsSwitching = true;
        client.SetFront();
        yield return Time;
        client.KeepPlace();
        client.Close();
        yield return 1f;
        IsSwitching = false;
        if (homeScene.browserMail is not null) yield break;
        var own = Windows.Open<BrowserMail>();
        own.Login(HomeScene.OwnMailbox, HomeScene.OwnMailbox);
        own.OpenFirst(letter);
    }

    protected override void Frame()
    {
        if (gameManager.homeScene is null) return;      // the whole desktop goes
        Wait(homeScene.isshowvideo || homeScene.Hider?.Began > came || !isFree);
        if (homeScene.eventsystem.Dragged is not null) Object.TakesPointer = false;     // what is carried is dropped on what lies below
        if (!IsShown || !FreeCorner.MayMove || Notice.HasPointer()) return;
        if (isFree && Clock.Now - homeScene.eventsystem.LastUsed < FreeCorner.Often) return;       // the hand may be on its way to it
        MoveTo(FindPlace());
    }

    /// <summary>Somebody calls, something that began after the letter came wants to be looked at, or there is no free place: it is announced again afterwards.</summary>
    void Wait(bool on)
    {
        Object.TakesPointer = !on;
        if (waits == on) return;
        waits = on;
        Object.FadeTo(on ? 0 : 1, 0.2f);
    }

    public void HideMail()
    {
        if (IsShown) SlideOut();
    }

    /// <summary>The letter is being read: nobody need be told of it any more.</summary>
    internal void Seen(string mail)
    {
        if (mail == mailid) HideMail();
    }

    static float Usual => MathF.Ceiling(Stage.Current.Root.Height / 4);

    void MoveTo(Vector2 place)
    {
        if (place == to) return;
        to = place;
        Object.MoveXTo(place.X, Time);
        Object.MoveYTo(place.Y, Time);
    }

    /// <summary>
    /// From the lower right corner: at the right edge, or near it where nothing is being read. The notice stays there as long as it can,
    /// but returns to the edge once the window or the notes for which it moved are closed.
    /// </summary>
    Vector2 FindPlace()
    {
        var corner = Stage.Current.Root.Size / 2 * new Vector2(1, -1);
        var open = (Windows.Front, homeScene.Evidence.Shown > 0);
        var wanted = IsShown && open == openBefore ? to : new(Place, Usual);
        openBefore = open;
        var free = FreeCorner.For(Width, Height, now: corner + wanted, except: [Object, homeScene.Remark?.Object]);
        isFree = free.IsFree;
        return free.Middle - corner;
    }

    void SlideOut()
    {
        (IsShown, to) = (false, default);
        Object.MoveYTo(Out, Time).With(Eases.InCubic).Then(() => Notice.Active = IsShown);      // a click that is under way still reaches it
    }
}
