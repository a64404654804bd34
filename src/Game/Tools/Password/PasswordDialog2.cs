namespace Game;

/// <summary>A run of the cracker: random characters, until each tube shows one of the password, which is a clue.</summary>
public sealed partial class PasswordDialog2 : CustomDialog, IKey
{
    const float SlotTime = 0.5f, FailTime = 2;

    /// <summary>The password to find; empty if clues are missing.</summary>
    public string Password { get; }

    /// <summary>Id of the clue that the password is; empty if clues are missing.</summary>
    public string trueCode => passwordClue;
    readonly string passwordClue;

    /// <summary>Percent that the clues in the slots add up to, at most 100.</summary>
    readonly float knownPercent;

    /// <summary>Why none of the slots counts; shown if they add up to nothing.</summary>
    internal string UselessReason { private get; init; } = "";

    /// <summary>The clues that are still missing, for the hint after a failure.</summary>
    internal MissingClues? MissingFacts { private get; init; }

    /// <summary>Called at the end of the run; true if the password was found.</summary>
    internal Action<bool>? Finished { private get; init; }

    /// <summary>True when the run has ended, with or without the password.</summary>
    public bool HasEnded { get; private set; }

    // Old names.
    public string pw => Password;
    public bool passEnd => HasEnded;

    /// <summary>True when the password was found: a click takes it.</summary>
    bool isFound;

    bool IsPasswordTaken => Clue.IsOwned(passwordClue);
    bool CanTakePassword => isFound && !IsPasswordTaken;

    /// <summary>True if no clue is missing, and the password belongs to this chapter.</summary>
    bool IsSolvable => Password != "" && Chapter.Current.Row.passwords1.Ids().Contains(Password);

    protected override void Started() => Run(IsSolvable ? FindPassword() : Fail());

    Routine FindPassword()
    {
        Home.PendingConsequences.GiveWhenClosed(passwordClue, this);       // quitting during the run doesn't lose the password
        StartScramble();
        var order = Enumerable.Range(0, tubes.Length).ToArray();
        RandomSource.Shared.Shuffle(order);
        foreach (var (index, slot) in order.Index())
        {
            yield return SlotTime;
            if (slot < Password.Length)       // a short password leaves tubes empty
            {
                tubes[slot].Show(Password[slot].ToString(), lit: true);
                symbolStrip.StopSymbolAt(Password[slot]);
                PlayClick();
            }
            ShowPercent((index + 1) * 100f / tubes.Length);
        }
        EndScramble(Password);
        Finished?.Invoke(true);
        isFound = true;      // a click takes the password
        ShowResult();
        yield return 0.5f;
        PlayClick();
        yield return 0.2f;
        PlayClick();
        HasEnded = true;     // the next run can be started
    }

    Routine Fail()
    {
        StartScramble();
        ShowPercent(knownPercent);
        yield return FailTime;
        EndScramble("");
        ShowFailed();
        Finished?.Invoke(false);
        for (var i = 0; i < 3; i++)
        {
            PlayClick();
            yield return 0.2f;
        }
        HasEnded = true;     // the next run can be started
    }

    static void PlayClick() => gameManager.soundManager.PlaySound(Sounds.LockStaysShut);

    bool IKey.Takes(Key key) => CanTakePassword && Windows.Front == this && key is Key.Enter or Key.Space;
    void IKey.KeyDown(Key key) => GetPassword();

    /// <summary>Closes both windows of the cracker. Closing this one takes the password.</summary>
    public void GetPassword()
    {
        if (!CanTakePassword || IsClosing) return;
        Windows.Find<PasswordDialog1>()?.Hide();
        Hide();
    }

    protected override void Frame()
    {
        StayAboveSlots();
        TakeWhenLeft();
    }

    /// <summary>Keeps this window in front of the one with the slots, PasswordDialog1, until the password is taken.</summary>
    void StayAboveSlots()
    {
        var isRunning = !HasEnded;
        var isPasswordLeft = IsSolvable && !IsPasswordTaken;
        var isNeeded = isRunning || isPasswordLeft;
        if (isNeeded && !IsClosing && Windows.Front is PasswordDialog1) SetFront();
    }

    /// <summary>Takes the password when the player turns to a window outside of the cracker, except in a contest.</summary>
    void TakeWhenLeft()
    {
        var isOtherInFront = Windows.Front is not (null or PasswordDialog1 or PasswordDialog2);
        if (CanTakePassword && isOtherInFront && gameManager.homeScene?.IsTakenOver == false) GetPassword();
    }

    /// <summary>Takes the password, however the window was closed, also during the run.</summary>
    protected override void Closing()
    {
        if (!IsSolvable || IsPasswordTaken) return;
        MovingClue.Fly(MovingClue.MakeSlip(Password), tubeBox.Object.WorldPosition);
        Clue.Give([passwordClue]);
    }
}
