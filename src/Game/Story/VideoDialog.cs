namespace Game;

/// <summary>
/// A call: an animated face, voiced lines with subtitles, replies to choose from, and
/// consequences. All calls of the story use this window, each with its own <see cref="Talk"/>.
/// </summary>
public sealed partial class VideoDialog : Component, IPointerDown, IClick, IKey, IWheel
{
    /// <summary>Seconds after a subtitle is complete in which a click was probably still meant to complete it.</summary>
    const double SkipGuardSeconds = 0.6;

    internal readonly Talk talk;

    /// <summary>
    /// The queued consequence that started the call. It stays in the queue
    /// until the end of the call, and is then replaced by what follows.
    /// </summary>
    readonly Consequence? pendingCall;
    Consequence[] followUps = [];

    readonly Takeover takeover = new() { DelaysCalls = true, PausesClocks = true };
    readonly HomeScene homeScene = Home;        // Home is already null in the last frame of a desktop that is destroyed
    readonly double openedAt = Clock.Now;

    readonly List<string> transcript;       // lines and replies so far, in the form that the log saves
    readonly List<TalkLine> linesAhead;     // lines that are still to be said
    TalkLine? line;             // the current one
    bool isAnswered;            // true once the player has replied to the current line
    bool isLineRead;            // true once there was time to read it
    Tween? typewriter;
    double? subtitleCompleteAt;     // when the subtitle is typed out; null if that was skipped
    BadEndDosVan? console;
    ITyping? formerFocus;       // had the keyboard before the call

    /// <summary>True once the last line is over and the window is closing.</summary>
    internal bool hundown => isClosing;
    bool isClosing;

    /// <summary>True if the call starts over next time when the player quits now.</summary>
    internal bool RestartsIfLeft
    {
        get
        {
            if (pendingCall is not null) return !isClosing && PendingConsequences.IsKept(pendingCall);
            // Of the calls without an entry in the queue, only the opening call starts over, until the case has begun.
            return !Chapter.HasTask;
        }
    }

    /// <summary>True if the player can work on the desktop during the call.</summary>
    bool CanPlayerWork => talk is { IsInCorner: true, KeepsDeskLit: true };

    /// <summary>Opens a call. The window gets this name with "(Clone)", like all objects that are made from templates.</summary>
    internal static VideoDialog Open(Talk talk, string name, SceneObject parent, Consequence? pendingCall = null)
    {
        var call = new VideoDialog(talk, name + "(Clone)", pendingCall);
        parent.Add(call);
        return call;
    }

    protected override void Created()
    {
        Object.With(takeover);
        Object.TakesPointer = false;        // until BecomeClickable
        if (homeScene.Input.Dragged is not null) gameManager.CancelDrag();
        TakeKeyboard();
        const float musicVolume = 0.15f;
        gameManager.musicManager.LowerVol(musicVolume);
        Show();
        skipButton.Active = IsNextPartKnown;
        // Run by the desktop, because SayLine stops the routines of the call.
        foreach (var photograph in picture.Photographs) homeScene.Run(Image.Prepare(photograph));
        foreach (var consequence in talk.Begin ?? []) Do(consequence);
        const float usualDelay = 2;
        if (BeginsByItself) Delay(talk.FirstLineDelay ?? usualDelay, Begin);
    }

    /// <summary>Says the first line, unless the player has already clicked for it.</summary>
    void Begin()
    {
        if (line is null) NextStep();
    }

    /// <summary>
    /// Takes the keyboard from the text field that the player is using, if any. The
    /// call then gets what is typed, and passes it on to the field so that nothing is lost.
    /// </summary>
    void TakeKeyboard()
    {
        var input = homeScene.Input;
        formerFocus = input.Focus;
        var field = InterruptedField;       // the former focus if it is a text field, or null
        // The player was probably typing just now: then space and return still belong to the field for a moment.
        if (field is { Text: not "" }) lastTyped = input.LastUsed;
        input.SetFocus(field is null ? null : this);
    }

    // --- clicks and keys ---------------------------------------------------------------------------------------

    /// <summary>False if the first line waits for a click.</summary>
    bool BeginsByItself => talk.FirstLineDelay is not < 0;

    protected override void Frame()
    {
        BecomeClickable();
        if (homeScene.Input.Focus is InputField clicked) TakeKeyboardFrom(clicked);
        var hasBegun = line is not null;
        if (talk.IsInCorner && hasBegun && FreeCorner.IsTimeToSearch) MoveToFreeCorner();
        if (CanPlayerWork) AdvanceOnDesktopClick();
    }

    /// <summary>
    /// Lets the call take clicks and lock the dock, but only once it has been open for a moment and
    /// no button is held: a click that began on the desktop or in the dock must also end there.
    /// </summary>
    void BecomeClickable()
    {
        var wasJustOpened = Clock.Now - openedAt <= Input.ReactionTime;
        if (homeScene.Input.Held || wasJustOpened) return;
        Object.TakesPointer = true;
        takeover.LocksDock = !CanPlayerWork;
    }

    /// <summary>
    /// Takes the focus from a field that the player has clicked during the call, because space
    /// and return advance the call. The field still gets what is typed, see <see cref="ITyping.Type"/>.
    /// </summary>
    void TakeKeyboardFrom(InputField clicked)
    {
        formerFocus = clicked;
        homeScene.Input.SetFocus(this);
    }

    /// <summary>
    /// Advances the call with a click on the desktop: a player who continues working
    /// has understood the line. Does nothing while the line is still being read.
    /// </summary>
    void AdvanceOnDesktopClick()
    {
        if (!isLineRead) return;
        var input = homeScene.Input;
        if (!input.WentDown) return;
        var isOnCall = input.Hit(input.Pixel)?.IsIn(Object) == true;
        if (!isOnCall) Advance();
    }

    void IPointerDown.PointerDown(PointerEvent e)
    {
        if (talk.AdvancesOnPress) Advance();
    }

    void IClick.Click(PointerEvent e)
    {
        if (!talk.AdvancesOnPress) Advance();
    }

    /// <summary>Space and return advance the call, and don't reach a form behind it, unless the player is typing.</summary>
    bool IKey.Takes(Key key) => CanAdvance(key) && !IsTyping;

    void IKey.KeyDown(Key key) => Advance();

    /// <summary>
    /// Advances the call after a click or key, or answers if replies are offered.
    /// Ignores a click or key that was meant to complete the subtitle but came just too late.
    /// </summary>
    void Advance()
    {
        var beginsSoon = line is null && talk.IsInCorner && BeginsByItself;        // needs no click
        if (isClosing || beginsSoon || IsSubtitleJustComplete) return;
        var areRepliesOffered = selectGroup.TryHandleClick();       // picks the only reply, or points out that there are several
        if (!areRepliesOffered) NextStep();
    }

    /// <summary>True for a moment after the subtitle was typed to its end, unless the player has skipped the typing.</summary>
    bool IsSubtitleJustComplete => Clock.Now - subtitleCompleteAt is >= 0 and < SkipGuardSeconds;

    /// <summary>Scrolls what is behind the call, so that the player can read it meanwhile.</summary>
    void IWheel.Wheel(PointerEvent e)
    {
        if (!talk.KeepsDeskLit) return;
        var behind = homeScene.Input.HitAll(e.Pixel).FirstOrDefault(o => !o.IsIn(Object));
        behind?.GetAbove<ScrollView>()?.Wheel(e);
    }

    // --- going on ----------------------------------------------------------------------------------------------

    /// <summary>Does the next step of the call, as a click does.</summary>
    internal void ClickZimu() => NextStep();

    /// <summary>Does the next step: completes the subtitle, shows the replies, says the next line, or ends the call.</summary>
    void NextStep()
    {
        var isSubtitleTyping = typewriter is { IsRunning: true };
        var isLocked = isSubtitleTyping && console is { Alive: true };      // beside Van's console, no line can be skipped
        if (IsConsoleAsking || isLocked) console!.Object.Pulse();
        else if (isSubtitleTyping) CompleteSubtitle();
        else if (OpenReplies.Length > 0) OfferReplies();
        else if (TakeNextLine() is { } next) SayLine(next);
        else if (!isClosing && !IsConsoleReplying) HangUp();
    }

    /// <summary>True until the player has answered the question in Van's console.</summary>
    bool IsConsoleAsking => console is { IsAnswered: false };

    /// <summary>True while Van's console types its reply to the player's answer. The call can't end meanwhile.</summary>
    bool IsConsoleReplying => console is { IsAnswered: true, HasShownAnswer: false };

    /// <summary>Shows the rest of the subtitle at once. The next click then advances without a delay.</summary>
    void CompleteSubtitle()
    {
        typewriter!.Finish();
        subtitleCompleteAt = null;
    }

    /// <summary>True if the player knows all lines up to the next question or the end, so that they can be skipped.</summary>
    bool IsNextPartKnown
    {
        get
        {
            if (console is not null || AwaitsChoice) return false;
            var upcoming = linesAhead.FindAll(CanBeSaid);
            var questionIndex = upcoming.FindIndex(next => next.Replies.Length > 1);
            var nextPart = questionIndex < 0 ? upcoming : upcoming[..(questionIndex + 1)];
            return nextPart.Count > 0 && nextPart.TrueForAll(next => playerdata.seen.Contains(next.Text));
        }
    }

    /// <summary>True if the conditions of a line are met. Lines can depend on what the player has done or found.</summary>
    static bool CanBeSaid(TalkLine next) => Consequences.IsStoryBetween(next.After, next.Before);

    /// <summary>The possible replies to the current line; none once the player has answered.</summary>
    TalkReply[] OpenReplies => line is null || isAnswered ? [] : line.Replies;

    /// <summary>True while the player has to choose one of several replies.</summary>
    bool AwaitsChoice => OpenReplies.Length > 1;

    /// <summary>Skips to the next question that gives a choice, or to the end.</summary>
    internal void SkipKnown()
    {
        if (selectGroup.Object.Active) selectGroup.HideSelect();
        while (!isClosing && !AwaitsChoice)
        {
            typewriter?.Finish();
            if (OpenReplies.Length == 1) ChooseReply(chosen: 0);
            else NextStep();        // says the next line, or hangs up after the last one
        }
        if (isClosing) return;
        typewriter!.Finish();       // shows the question at once
        OfferReplies();
    }

    /// <summary>Removes and returns the next line whose conditions are met, or null. Drops the lines before it.</summary>
    TalkLine? TakeNextLine()
    {
        var index = linesAhead.FindIndex(CanBeSaid);
        if (index < 0) return null;
        var next = linesAhead[index];
        linesAhead.RemoveRange(0, index + 1);
        return next;
    }

    // --- saying a line -----------------------------------------------------------------------------------------

    /// <summary>Begins a line: shows the speaker, plays the voice and types the subtitle.</summary>
    void SayLine(TalkLine said)
    {
        line = said;
        isAnswered = false;
        isLineRead = false;
        transcript.Add(said.Text);
        skipButton.Active = IsNextPartKnown;
        playerdata.seen.Add(said.Text);
        StopRoutines();    // of the previous line, before this one starts its own
        gameManager.soundManager.Stop();
        ShowSpeaker(said);
        continueHint.Active = false;
        var seconds = StartVoice(said);
        Run(AfterVoice(seconds));
        TypeSubtitle(said.Text, seconds);
        if (said.Effect is { } effect) Do(effect);
    }

    void ShowSpeaker(TalkLine said)
    {
        if (said.Speaker != "") picture.ShowFace(said.Speaker);
        if (!talk.IsInCorner)
        {
            picture.ShowPhotograph(said.Picture);
            Run(picture.CutToShotFor(said));
        }
        picture.Face.SetState(said.Face, skipsGlitch: talk.HoldsFace);
    }

    /// <summary>Plays the voice, which moves the lips. Returns how long the line lasts, with or without a voice.</summary>
    float StartVoice(TalkLine said)
    {
        var sound = gameManager.soundManager;
        var seconds = sound.PlayVoice(talk.Bank, said.Clip);
        var hasNoVoice = said.Clip < 0;
        if (hasNoVoice) seconds = talk.SilentLineSeconds;
        else if (seconds <= 0) seconds = I18N.SpeakingTime(said.Text);      // the voice is missing in this language
        picture.Face.Lips = new(sound.LastLine, seconds);
        return seconds;
    }

    /// <summary>Types the subtitle while the voice speaks.</summary>
    void TypeSubtitle(string text, float lineSeconds)
    {
        const float lead = 0.3f;        // the subtitle is complete just before the voice ends
        subtitle.SetText(text, playerdata.nickname);
        var typingSeconds = lineSeconds > lead ? lineSeconds - lead : lineSeconds;
        typewriter = subtitle.Type(typingSeconds);
        var isTyped = typingSeconds > 0;        // otherwise the subtitle is complete at once
        subtitleCompleteAt = isTyped ? Clock.Now + typingSeconds : null;
    }

    /// <summary>
    /// Stops the face when the voice is over, and shows that the player can continue. A
    /// second later the line counts as read, and a click on the desktop also continues.
    /// </summary>
    Routine AfterVoice(float seconds)
    {
        yield return seconds;
        StopFace();
        yield return Until(CanContinue);
        continueHint.Active = true;
        yield return 1;
        isLineRead = true;
    }

    /// <summary>False while replies are visible, and while the call waits for Van's console.</summary>
    bool CanContinue()
    {
        var isLastLine = linesAhead.Count == 0;
        var mustWaitToEnd = isLastLine && IsConsoleReplying;        // the call ends after the console's reply
        return !selectGroup.Object.Active && !IsConsoleAsking && !mustWaitToEnd;
    }

    void StopFace()
    {
        if (talk.HoldsFace) picture.Face.Stop();
        else picture.Face.StopSpeaking();
    }

    // --- replies and the end -----------------------------------------------------------------------------------

    /// <summary>Answers the current line with the reply of this index, and goes on with what the caller says to it.</summary>
    void ChooseReply(int chosen)
    {
        var reply = line!.Replies[chosen];
        isAnswered = true;
        transcript.Add(CallTranscript.OwnPrefix + reply.Text);
        if (line.Replies.Length > 1)
        {
            playerdata.cioAnwser[line.Text] = chosen;       // a report in Wellnigh's system shows the answer
            gameManager.saveManager.SavePlayerData();
        }
        if (reply.Effect is { } effect) Do(effect);
        linesAhead.InsertRange(0, reply.Answer);
        NextStep();
    }

    /// <summary>Ends the call: what its <see cref="Talk.End"/> lists happens now, the rest once the window is closed.</summary>
    void HangUp()
    {
        isClosing = true;
        skipButton.Active = false;
        StopRoutines();
        gameManager.musicManager.ResumeVol();
        gameManager.soundManager.Stop();
        StopFace();
        subtitle.SetText("");
        continueHint.Active = false;
        gameManager.soundManager.PlaySound(Sounds.NextLine);
        foreach (var consequence in talk.End ?? []) Do(consequence);
        SaveFollowUps();
        Run(Hide());
    }

    /// <summary>Saves what follows from the call in the queue of pending consequences, in the place of the call.</summary>
    void SaveFollowUps()
    {
        followUps = homeScene.PendingConsequences.SaveForLater(talk.After ?? [], insteadOf: pendingCall);
        homeScene.PendingConsequences.Cancel(talk.Id);      // removes the same call if it is queued a second time
    }

    /// <summary>Closes the window, returns the keyboard, and starts what follows from the call.</summary>
    void Close()
    {
        Object.Destroy();
        if (formerFocus is Component { Alive: true }) homeScene.Input.SetFocus(formerFocus);
        gameManager.reasoningManager?.OnCallEnded(talk.Id);
        homeScene.PendingConsequences.LetHappen(followUps);
        gameManager.saveManager.SavePlayerData();
    }
}
