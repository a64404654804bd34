namespace Game;

/// <summary>The telephone: the player rings people, talks to them, and can read finished talks again.</summary>
public sealed partial class PhoneCallDialog : CustomDialog, IKey
{
    const float RingSeconds = 3;

    List<Contact> contacts = [];
    PhoneInfo? talkInfo;
    Coroutine? ringing;

    /// <summary>True while the telephone rings or after a talk, when Escape hangs up.</summary>
    internal override bool WantsEscape => hangUpButton.CanClick;

    public override bool IsOutdated => !IsInUse && !PhoneBook.Listed().SequenceEqual(contacts);

    bool IsInUse => talkInfo is not null || ringing is not null || finalQuestion is { Object.Active: true };

    protected override void BeforeShowSize()
    {
        contacts = PhoneBook.Listed();
        if (contacts.Count == 0) ShowNobody();
        gameManager.saveManager.SavePlayerData();
    }

    protected override void AfterShowSize() => Run(FillList());

    Routine FillList()
    {
        foreach (var contact in contacts)
        {
            AddRow(contact, isCalled: PhoneBook.FindRecord(contact) is not null);
            yield return 0.1f;
        }
    }

    /// <summary>Rings the contact, or shows the talk if it is finished.</summary>
    void Click(Contact contact)
    {
        if (ringing is not null || talkInfo is not null) return;
        if (PhoneBook.FindRecord(contact) is { } record)
        {
            HideList();
            OpenTalk(contact).Read(record);
            return;
        }
        // The final call ends the case, so the player confirms it. Without all clues, handing in the case was confirmed before.
        var hasAllClues = Clue.OwnedCount >= Chapter.Current.ClueCount;
        var mustConfirm = contact.IsFinalCall() && hasAllClues;
        if (mustConfirm) ConfirmFinalCall(() => Ring(contact));
        else Ring(contact);
    }

    /// <summary>Starts to ring the contact. Until the player hangs up, no video call can come in.</summary>
    void Ring(Contact contact)
    {
        DelaysCalls = true;
        ringing = Run(RingContact(contact));
    }

    Routine RingContact(Contact contact)
    {
        yield return Until(() => !Home.IsCallOpen);      // a video call may have just started
        HideList();
        yield return 0.5f;
        ShowRinging(contact);
        yield return RingSeconds;
        var reason = PhoneBook.NoAnswerReason(contact);
        if (reason != "")
        {
            ringingPage!.ShowNoAnswer(reason);
            DelaysCalls = false;     // video calls may come in again
            yield break;        // the player still has to hang up
        }
        HideRinging();
        OpenTalk(contact).Call();
    }

    /// <summary>Hangs up and returns to the list, or closes the window if the consequences need the desktop.</summary>
    internal void HangUp()
    {
        if (talkInfo is { HasSequel: true })
        {
            Close();
            return;
        }
        StopRoutines();
        HideRinging();
        ringing = null;
        DelaysCalls = false;
        gameManager.soundManager.Stop();
        telephone.LayDown();
        BackToList();
    }

    /// <summary>Closes the talk and shows the list with its current contacts.</summary>
    internal void BackToList()
    {
        talkInfo?.HangUp();
        talkInfo?.Object.Destroy();
        talkInfo = null;
        contacts = PhoneBook.Listed();
        rows.DestroyChildren();
        Run(FillList());
        ShowList();
    }

    /// <summary>Hangs up when the player turns to another window after a talk; otherwise no video call could come in.</summary>
    protected override void Frame()
    {
        var isTalkOver = talkInfo is { IsOver: true };
        if (isTalkOver && !IsClosing && Windows.Front != this) HangUp();
    }

    PhoneInfo OpenTalk(Contact contact)
    {
        talkInfo = new PhoneInfo(this, contact);
        page.WithChildren(talkInfo.Fill());
        return talkInfo;
    }

    bool IKey.Takes(Key key) => DelaysCalls && key is (Key.Space or Key.Enter);
    void IKey.KeyDown(Key key) => talkInfo?.GoOn();

    /// <summary>Hangs up, however the window was closed.</summary>
    protected override void Closing()
    {
        if (ringing is not null)
        {
            StopRoutines();
            // Closing a window stops all sounds, so the sound of the handset begins a moment later.
            gameManager.homeScene?.Delay(0.05f, () => Telephone.PlaySound("down"));
        }
        talkInfo?.HangUp();
    }
}
