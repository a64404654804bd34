namespace Game;

/// <summary>
/// A call without consequences, shown on a small card while the player continues working. Its lines advance only
/// while the card is visible. Any other voice interrupts the remark, which continues later with the first line that
/// wasn't heard. A remark that the player hasn't read can be opened from the dock, see <see cref="CallerButton"/>.
/// </summary>
sealed partial class Remark : Component, IClick
{
    const float PauseAfterVoice = 0.8f, MusicVolume = 0.15f;

    enum Phase
    {
        Speaking,
        Finished,       // the last line is over, but stays on the card until the player presses something
        Leaving,        // the card disappears
    }

    readonly Talk talk;
    readonly Consequence pendingCall;       // stays in the queue until the remark is over
    Phase phase;
    TalkLine? line;             // the current one
    int nextIndex;              // index of the next line
    float secondsToNext;        // until the next line begins; counts only while the card is visible
    double heardAt;             // when the current line has been said, and counts as heard
    double lastChange;          // when the current line began, or the last one ended
    bool wasMissed;             // true if the player clicked a line away too soon to have read it, or was in another program
    bool isUnderstood;
    ITyping? fieldInUse;        // the text field that has the focus, or had it before the press on the card

    static AudioChannel Voice => gameManager.soundManager.RemarkVoice;

    internal string CallId => talk.Id;

    /// <summary>False once the last line is over, while it stays on the card.</summary>
    internal bool IsSpeaking => phase == Phase.Speaking;

    /// <summary>True if the remark no longer tells the player anything new. It is then dropped.</summary>
    internal static bool IsOutdated(Talk talk) => talk.Until is { } fact && Consequences.HasHappened(fact);

    /// <summary>
    /// The index of the line with which a call begins: the first that the player
    /// hasn't heard if it is an interrupted remark, and 0 for all other calls.
    /// </summary>
    internal static int FirstLineOf(Talk talk)
    {
        if (!HomeScene.IsRemark(talk)) return 0;
        // A remark stays in the queue of pending consequences until it was heard to its end.
        var isUnfinished = playerdata.due?.Contains(new(ConsequenceKind.Call, talk.Id)) == true;
        if (!isUnfinished) return 0;
        var firstUnheard = Array.FindIndex(talk.Lines, line => !playerdata.seen.Contains(line.Text));
        var isAllKnown = firstUnheard < 0;      // from the last time that the chapter was played
        return isAllKnown ? 0 : firstUnheard;
    }

    protected override void Created() => nextIndex = FirstLineOf(talk);

    protected override void Destroyed()
    {
        if (IsSpeaking) StopVoice();
    }

    protected override void Frame()
    {
        if (phase == Phase.Leaving) return;
        if (phase == Phase.Speaking && Home.IsPlayerBusy) Interrupt();        // the player listens to a call or something else
        else if (phase == Phase.Finished && IsLastLineDone) FoldIntoDock();
        else UpdateCard();
    }

    /// <summary>
    /// True if the last line, which stays on the card after the remark, needn't stay
    /// any longer: the player has pressed something, or listens to something else.
    /// </summary>
    bool IsLastLineDone
    {
        get
        {
            var hasPressedSince = Home.Input.LastPressed > lastChange;
            var isNextRemarkSpeaking = Home.Remark is not null;     // never this one, which is over
            return hasPressedSince || isNextRemarkSpeaking || Home.IsPlayerBusy;
        }
    }

    /// <summary>Keeps the card in a free corner. The time until the next line runs only while the card is visible.</summary>
    void UpdateCard()
    {
        if (FreeCorner.IsTimeToSearch) FindCorner();
        UpdateClickable();
        if (!Home.Input.Held) fieldInUse = Home.Input.Focus;        // a press on the card takes the focus, and Click returns it
        if (!IsSpeaking || !IsVisible) return;
        if (Home.Input.IsAway) wasMissed = true;      // the player is in another program
        secondsToNext -= Clock.Delta;
        if (secondsToNext < 0) Advance();
    }

    /// <summary>
    /// Lets the card take clicks once it has been visible for a moment, but
    /// not while the player drags something, which can be dropped below the card.
    /// </summary>
    void UpdateClickable()
    {
        var isDragging = Home.Input.Dragged is not null;
        if (Home.Input.Held && !isDragging) return;     // a click that began below the card must also end there
        var wasSeen = IsVisible && Clock.Now - shownAt > Input.ReactionTime;
        Object.TakesPointer = wasSeen && !isDragging;
    }

    void IClick.Click(PointerEvent e)
    {
        if (fieldInUse is Component { Alive: true }) Home.Input.SetFocus(fieldInUse);     // the player can go on typing
        var isTooSoonToHaveRead = Clock.Now - lastChange < Input.ReactionTime;
        if (isTooSoonToHaveRead) wasMissed = true;
        if (phase == Phase.Speaking) Advance();
        if (phase == Phase.Finished) FoldIntoDock();        // at once if that was the last line
    }

    /// <summary>Says the next line, or ends the remark after the last one.</summary>
    void Advance()
    {
        if (line is not null) playerdata.seen.Add(line.Text);
        if (nextIndex == talk.Lines.Length) Finish();
        else if (IsOutdated(talk)) Interrupt();     // not Finish: a remark that wasn't heard to its end isn't logged
        else SayLine(talk.Lines[nextIndex]);
    }

    /// <summary>
    /// Shows a line and speaks it. The line counts as heard when its voice ends, or when there was time to read it if it has
    /// none. It stays on the card for a pause after the voice, and at least until there was time to read it.
    /// </summary>
    void SayLine(TalkLine next)
    {
        line = next;
        nextIndex++;
        gameManager.musicManager.LowerVol(MusicVolume, this);
        var clip = gameManager.soundManager.GetEventSound(line.Clip, talk.Bank);
        var voiceTime = gameManager.soundManager.Speak(clip, Voice);
        var readingTime = I18N.ReadingTime(line.Text);
        lastChange = Clock.Now;
        heardAt = Clock.Now + (clip is null ? readingTime : voiceTime);
        secondsToNext = MathF.Max(voiceTime + PauseAfterVoice, readingTime);
        ShowLine(line, clip);
    }

    /// <summary>
    /// Interrupts the remark, which says the rest when the player has time, or is dropped if it is
    /// outdated by then. If all lines were heard, and the last one only stays to be read, the remark ends instead.
    /// </summary>
    internal void Interrupt()
    {
        var isLineHeard = line is not null && Clock.Now >= heardAt;
        if (isLineHeard) playerdata.seen.Add(line!.Text);
        var isAllHeard = isLineHeard && nextIndex == talk.Lines.Length;
        if (isAllHeard)
        {
            Finish();
            return;
        }
        StopVoice();
        FadeOut();
        Home.PendingConsequences.LetHappen(pendingCall);        // starts the same remark again later
    }

    /// <summary>Ends the remark and counts it as heard. The last line stays on the card until the next press.</summary>
    /// <param name="isUnderstood">True if the player has done what the remark is about, and needn't read it again.</param>
    internal void Finish(bool isUnderstood = false)
    {
        this.isUnderstood = isUnderstood;
        phase = Phase.Finished;
        StopVoice();
        lastChange = Clock.Now;      // the next press after this moment folds the card
        playerdata.PlayedCalls.Add(talk.Id);
        VideoDialog.Log(talk, [.. talk.Lines.Select(line => line.Text)]);
        gameManager.reasoningManager?.OnCallEnded(talk.Id);
        Home.PendingConsequences.Remove(pendingCall);
    }

    void StopVoice()
    {
        Voice.Stop();
        gameManager.musicManager.ResumeVol(this);
    }
}
