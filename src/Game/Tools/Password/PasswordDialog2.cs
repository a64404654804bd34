using Data;
using Engine;

namespace Game;

/// <summary>The cracker at work: characters race, and one tube after the other holds on to its own. The password is a clue.</summary>
public sealed partial class PasswordDialog2 : CustomDialog, IKey
{
    const float SlotTime = 0.5f, FailTime = 2;

    /// <summary>The password to find, and the clue that it is; both empty when too little is known.</summary>
    public string pw = "", trueCode = "";

    /// <summary>How much is known of the person, up to 100.</summary>
    public float knownPercent;

    /// <summary>Why nothing is known, though something was tried.</summary>
    internal string uselessReason = "";

    /// <summary>What would have been needed.</summary>
    internal MissingFacts? missingFacts;

    /// <summary>Is told whether the password was found.</summary>
    public Action<bool>? finished;

    /// <summary>The run is over, one way or the other.</summary>
    public bool passEnd { get; private set; }

    bool iscanclick;

    bool ishasitem => Clue.Owned(trueCode);

    bool IsSolvable => pw != "" && Chapter.Current.Row.passwords1.Ids().Contains(pw);

    protected override void Started() => Run(IsSolvable ? GetPasswords() : Fail());

    Routine GetPasswords()
    {
        gameManager.homeScene!.due.Keep(trueCode, this);
        StartScramble();
        var order = Enumerable.Range(0, passwords.Length).ToArray();
        Random.Shared.Shuffle(order);
        foreach (var (count, slot) in order.Index())
        {
            yield return SlotTime;
            if (slot < pw.Length)
            {
                passwords[slot].Show(pw[slot].ToString(), true);
                code.SetNum(pw[slot]);
                Click();
            }
            ShowPercent((count + 1) * 100f / passwords.Length);
        }
        EndScramble(pw);
        finished?.Invoke(true);
        iscanclick = true;
        ShowResult();
        yield return 0.5f;
        Click();
        yield return 0.2f;
        Click();
        passEnd = true;
    }

    Routine Fail()
    {
        StartScramble();
        ShowPercent(knownPercent);
        yield return FailTime;
        EndScramble("");
        ShowFailed();
        finished?.Invoke(false);
        for (var i = 0; i < 3; i++)
        {
            Click();
            yield return 0.2f;
        }
        passEnd = true;
    }

    static void Click() => gameManager.soundManager.PlaySound(Sounds.LockStaysShut);

    bool IKey.Takes(Key key) => key is Key.Enter or Key.Space && iscanclick && !ishasitem && Windows.Front == this;
    void IKey.KeyDown(Key key) => GetPassword();

    /// <summary>Takes the password. The machine has done its work and makes room.</summary>
    public void GetPassword()
    {
        if (!iscanclick || IsClosing || ishasitem) return;
        Windows.Find<PasswordDialog1>()?.Hide();
        Hide();
    }

    // The form doesn't hide the machine at work, nor a password that is still to be taken. Whoever goes on to the mailbox, or closes the window, takes it along.
    protected override void Frame()
    {
        if (!IsClosing && (!passEnd || IsSolvable && !ishasitem) && Windows.Front is PasswordDialog1) SetFront();
        if (iscanclick && Windows.Front is not (null or PasswordDialog1 or PasswordDialog2) && gameManager.homeScene?.IsTaken == false) GetPassword();
    }

    protected override void Closing()
    {
        if (!IsSolvable || ishasitem) return;
        MovingClue.Fly(MovingClue.Slip(pw), imgBk.Object.WorldPosition);
        Clue.Give([trueCode], false);
    }
}
