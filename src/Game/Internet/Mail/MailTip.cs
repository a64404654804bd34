using System.Globalization;

namespace Game;

/// <summary>The notice of a new letter, which also delivers it. It lies where it covers nothing that is being read.</summary>
public sealed partial class MailTip : Component
{
    const float HiddenY = -Height / 2 - 40, SlideTime = 0.5f;

    /// <summary>The mailbox that the mail client shows; the player's own while it is closed.</summary>
    internal string OpenMailbox { get; set; } = "";

    (string Mailbox, string Letter) letterOnNotice = ("", "");
    (string Mailbox, string Letter) previousLetter;     // the letter on the notice until the newest one arrived
    double letterShownAt;
    double appearedAt;
    Vector2 target;
    Tween? slide;
    bool hasFreePlace = true, isHidden;
    // The front window when the place was chosen, and whether notes were visible.
    (CustomDialog? Front, bool HasNotes) surroundingsWhenPlaced;

    /// <summary>True from the arrival of a letter until the notice is dismissed, even while it is hidden.</summary>
    public bool IsShown { get; private set; }

    /// <summary>Delivers a letter once and announces it. The notice shows only the newest one.</summary>
    public void Deliver(string mailbox, string mailid)
    {
        if (!Tables.Letters.TryGetValue(mailid, out var mail)) return;
        if (playerdata.Mailbox(mailbox)?.ContainsKey(mailid) == true) return;
        gameManager.soundManager.PlaySound(Sounds.MailArrives);
        ShowOnNotice(mailbox, mail);
        SlideIn();
        AddToMailbox(mailbox, mailid);
        var client = Home.browserMail;
        if (client?.Mailbox == mailbox) client.Receive();
        Object.ToFront();
    }

    /// <summary>Delivers a letter to the mailbox that is open, without a notice: the page that sent it mentions it.</summary>
    public void DeliverQuietly(string mailbox, string mailid)
    {
        AddToMailbox(mailbox, mailid);
        Home.browserMail?.Refresh();
    }

    // Old names.
    public string userid => OpenMailbox;
    public string username => letterOnNotice.Mailbox;
    public void SetMail(string mailbox, string mailid) => Deliver(mailbox, mailid);
    public void SetMail1(string mailbox, string mailid) => DeliverQuietly(mailbox, mailid);

    /// <summary>Opens a letter that the player has asked for in the player's own mailbox, and delivers it if necessary.</summary>
    internal void Open(string mailid)
    {
        Object.Active = true;
        gameManager.soundManager.PlaySound(Sounds.MailArrives);
        ShowOnNotice(HomeScene.OwnMailbox, Tables.Letters[mailid]);
        var isDelivered = playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(mailid) == true;
        if (!isDelivered) AddToMailbox(HomeScene.OwnMailbox, mailid);
        OpenMail();     // the letter on the notice
    }

    static void AddToMailbox(string mailbox, string mailid)
    {
        playerdata.arrivals[mailid] = HB3Top.Now.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        gameManager.player.SendMail(mailbox, mailid, LetterState.Unread, issave: true);
    }

    void ShowOnNotice(string mailbox, Letter mail)
    {
        var newest = (mailbox, mail.ID.ToString());
        // A click right after the notice has changed is meant for the letter before, if there was one.
        previousLetter = IsShown ? letterOnNotice : newest;
        letterShownAt = Clock.Now;
        letterOnNotice = newest;
        Show(mail);
    }

    void SlideIn()
    {
        appearedAt = Clock.Now;
        if (IsShown) return;
        var place = FindPlace();
        IsShown = true;
        notice.Active = true;
        Object.X = place.X;       // it comes straight up from below the screen
        MoveTo(place);
    }

    /// <summary>Opens the letter on the notice, or the one before if the letter has only just changed.</summary>
    void OpenClicked()
    {
        var hasJustChanged = Clock.Now - letterShownAt < Input.ReactionTime;
        if (hasJustChanged) letterOnNotice = previousLetter;
        OpenMail();
    }

    /// <summary>Opens the letter on the notice in the player's own mailbox, which replaces any other that is open.</summary>
    public void OpenMail()
    {
        var (mailbox, letter) = letterOnNotice;
        if (Home.browserMail is not { } client)
        {
            Home.Dock.OpenTool(ComputerButtonBox.OwnMail);
            Home.browserMail?.StartWith(letter);
        }
        else if (client.Mailbox == mailbox)
        {
            client.Refresh();
            client.OpenLetter(letter);
        }
        else if (mailbox == HomeScene.OwnMailbox && !IsSwitching) Run(SwitchToOwn(client, letter));
        SlideOut();
    }

    /// <summary>True while another person's mailbox closes to make room for a letter to the player.</summary>
    internal bool IsSwitching { get; private set; }

    /// <summary>Replaces another person's mailbox by the player's own.</summary>
    /// <param name="letter">The letter to open, because the notice may show another one meanwhile.</param>
    Routine SwitchToOwn(BrowserMail client, string letter)
    {
        IsSwitching = true;
        client.SetFront();
        yield return SlideTime;     // so that the player sees which mailbox is closed
        client.KeepForReturn();
        client.Close();
        yield return 1f;        // until the client has closed
        IsSwitching = false;
        if (Home.browserMail is not null) yield break;     // the player has opened a mailbox meanwhile
        var own = Windows.Open<BrowserMail>();
        own.Login(HomeScene.OwnMailbox, HomeScene.OwnPassword);
        own.StartWith(letter);
    }

    protected override void Frame()
    {
        if (gameManager.homeScene is null) return;      // the desktop is being closed
        // True if something has taken over the desktop since the letter arrived.
        var isTakenOver = Home.TopHidingTakeover?.StartTime > appearedAt;
        SetHidden(Home.IsCallOpen || isTakenOver || !hasFreePlace);
        var isDragging = Home.Input.Dragged is not null;
        Object.TakesPointer = !isHidden && !isDragging;     // a dragged note is dropped on what is below the notice
        StandStillForPointer();
        // The notice never moves away from the pointer, except while it is hidden because no place is free.
        var mayMove = !hasFreePlace || !IsPointerComing;
        if (IsShown && mayMove && FreeCorner.IsTimeToSearch) MoveTo(FindPlace());
    }

    /// <summary>True if the pointer is on the notice, or may be on its way to it.</summary>
    bool IsPointerComing => notice.HasPointer() || Clock.Now - Home.Input.LastUsed < FreeCorner.SearchInterval;

    /// <summary>Interrupts a move to another place while the player may be about to click the notice.</summary>
    void StandStillForPointer()
    {
        var isArriving = Clock.Now - appearedAt < SlideTime;
        if (IsShown && !isArriving && IsPointerComing) slide?.Pause();
        else slide?.Resume();
    }

    /// <summary>Fades the notice out or in.</summary>
    void SetHidden(bool on)
    {
        if (isHidden == on) return;
        isHidden = on;
        Object.FadeTo(on ? 0 : 1, 0.2f);
    }

    public void HideMail()
    {
        if (IsShown) SlideOut();
    }

    /// <summary>Dismisses the notice if it shows this letter, which is being read now.</summary>
    internal void DismissFor(string mail)
    {
        if (mail == letterOnNotice.Letter) HideMail();
    }

    static float DefaultY => MathF.Ceiling(Stage.Current.Root.Height / 4);

    void MoveTo(Vector2 place)
    {
        if (place == target) return;
        target = place;
        slide?.Kill();
        if (isHidden) Object.Position = place;
        else slide = Object.MoveTo(place.X, place.Y, SlideTime);
    }

    /// <summary>Finds a place from the lower right corner: at the right edge, or near it where nothing is being read.</summary>
    Vector2 FindPlace()
    {
        // FreeCorner counts positions from the middle of the screen, the notice from the lower right corner.
        var corner = Stage.Current.Root.Size / 2 * new Vector2(1, -1);
        var preferredPlace = StayOrReturn();
        var free = FreeCorner.Find(Width, Height, near: corner + preferredPlace, except: [Object, Home.Remark?.Object]);
        hasFreePlace = free.IsFree;
        return free.Center - corner;
    }

    /// <summary>
    /// Returns the notice's present place. When another window is in front, or the notes were opened
    /// or closed, returns the place at the right edge: what was in the way there may be gone.
    /// </summary>
    Vector2 StayOrReturn()
    {
        var surroundings = (Windows.Front, Home.Evidence.VisibleWidth > 0);
        var hasChanged = surroundings != surroundingsWhenPlaced;
        surroundingsWhenPlaced = surroundings;
        return IsShown && !hasChanged ? target : new(DefaultX, DefaultY);
    }

    void SlideOut()
    {
        IsShown = false;
        target = default;       // so that the next notice moves, even if it gets the same place
        slide?.Kill();
        slide = Object.MoveYTo(HiddenY, SlideTime).With(Eases.InCubic);
        slide.Then(() => notice.Active = false);        // until then, a click that has begun still reaches the notice
    }
}
