using Engine;

namespace Game;

/// <summary>The telephone: the player rings people, talks to them, and can read again what was said.</summary>
public sealed partial class PhoneCallDialog : CustomDialog, IKey
{
    const float Rings = 3;

    List<Contact> phone = [];
    PhoneInfo? talkInfo;
    Running? ringing;

    /// <summary>It rings, or the line is quiet again: nobody speaks.</summary>
    internal override bool WantsEscape => hangup.CanClick;

    public override bool IsOutdated => talkInfo is null && ringing is null && !sure.Object.Active && !PhoneBook.Listed().SequenceEqual(phone);

    protected override void BeforeShowSize()
    {
        phone = PhoneBook.Listed();
        if (phone.Count == 0) ShowNobody();
        gameManager.saveManager.SavePlayerData();
    }

    protected override void AfterShowSize() => Run(ShowList());

    Routine ShowList()
    {
        foreach (var contact in phone)
        {
            AddRow(contact, isCalled: PhoneBook.Record(contact) is not null);
            yield return 0.1f;
        }
    }

    /// <summary>The player chooses somebody: to ring, or to read what was said.</summary>
    void Click(Contact contact)
    {
        if (ringing is not null || talkInfo is not null) return;
        if (PhoneBook.Record(contact) is { } record) { HideList(); Talk(contact).Read(record); }
        // With clues missing, the same question was answered when the case was handed in.
        else if (contact.IsLast() && Clue.Found >= Chapter.Current.Row.number) Ask(() => Ring(contact));
        else Ring(contact);
    }

    /// <summary>From the first digit on nobody else rings.</summary>
    void Ring(Contact contact)
    {
        HoldsCalls = true;
        ringing = Run(PhoneCalling(contact));
    }

    Routine PhoneCalling(Contact contact)
    {
        yield return Until(() => !gameManager.homeScene!.isshowvideo);      // somebody may have begun to speak just now
        HideList();
        yield return 0.5f;
        ShowRinging(contact);
        yield return Rings;
        if (PhoneBook.Silence(contact) is { Length: > 0 } why)
        {
            ShowSilence(why);
            HoldsCalls = false;
            yield break;
        }
        HideRinging();
        Talk(contact).Call();
    }

    /// <summary>The player lays the handset down: back to the book, unless the world goes on with something else.</summary>
    internal void HangUp()
    {
        if (talkInfo is { LeadsOn: true }) { Close(); return; }
        StopRoutines();
        HideRinging();
        ringing = null;
        HoldsCalls = false;
        gameManager.soundManager.Stop();
        telephone.LayDown();
        BackToList();
    }

    /// <summary>From a talk back to the book, in which somebody else may stand now.</summary>
    internal void BackToList()
    {
        talkInfo?.HangUp();
        talkInfo?.Object.Destroy();
        talkInfo = null;
        phone = PhoneBook.Listed();
        foreach (var row in listContent.Children.ToArray()) row.Destroy();
        Run(ShowList());
        ShowBook();
    }

    /// <summary>Whoever turns to something else after a talk has laid the handset down: it would keep others from ringing.</summary>
    protected override void Frame()
    {
        if (talkInfo is { IsOver: true } && !IsClosing && Windows.Front != this) HangUp();
    }

    PhoneInfo Talk(Contact contact) => talkInfo = ShowTalk(PhoneInfo.Make(this, contact));

    bool IKey.Takes(Key key) => HoldsCalls && key is Key.Space or Key.Enter;
    void IKey.KeyDown(Key key) => talkInfo?.GoOn();

    /// <summary>However the window closes, the handset is laid down.</summary>
    protected override void Closing()
    {
        if (ringing is not null)
        {
            StopRoutines();
            // After the sounds of the window, which end all others.
            gameManager.homeScene?.Delay(0.05f, () => Telephone.Sound("down"));
        }
        talkInfo?.HangUp();
    }
}
