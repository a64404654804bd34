namespace Game;

/// <summary>A talk on the telephone: voiced lines, the player's answers, and their consequences.</summary>
sealed partial class PhoneInfo : Dialogue
{
    // Values of `EndType` in the table: how a talk ends. After any other value the talk isn't saved.
    const int Good = 0, Failed = 1, ChainStep = 2, Interrupted = 4;

    const float DotsSeconds = 1.2f, PauseAfterLine = 0.3f, PauseAfterOwnLine = 0.5f;
    const float OwnLineSeconds = 1, HintDelay = 1, InterruptionDelay = 6;

    readonly Contact contact;
    readonly PhoneCallDialog dialog;
    Coroutine? talk;
    bool hasFailed;

    /// <summary>Seconds until the last line has been heard: the talk waits so long before it goes on.</summary>
    float secondsToHear = OwnLineSeconds;

    public bool IsTalking { get; private set; }

    /// <summary>True when the talk has ended but the player hasn't hung up yet.</summary>
    public bool IsOver => talk is not null && !IsTalking;

    /// <summary>True if hanging up triggers something that needs the desktop.</summary>
    public bool HasSequel { get; private set; }

    /// <summary>What follows from the talk when the player has hung up; nothing before the talk has ended.</summary>
    Consequence[] afterHangUp = [];

    /// <summary>Shows a finished talk.</summary>
    /// <param name="ids">The ids of its lines.</param>
    public void Read(List<string> ids)
    {
        ShowEarlierTalk(ids);
        ShowEnd(isRead: true);
    }

    /// <summary>Starts the talk when the contact has answered.</summary>
    public void Call()
    {
        IsTalking = true;
        gameManager.musicManager.LowerVol(0.15f);
        var earlierTalks = contact.ContinuesChain() ? playerdata.phoneRecord.GetValueOrDefault(contact.ChainKey()) : null;
        if (earlierTalks is not null) ShowEarlierTalk(earlierTalks);        // this talk continues them
        dialog.conversation.Begin();
        var firstLine = contact.reply.Ids()[0];
        talk = Run(Converse(firstLine));
    }

    protected override (float Next, float Hint) Delays => (secondsToHear, secondsToHear + HintDelay);

    protected override Line Read(string id)
    {
        var line = Tables.PhoneLines[id];
        return new(line.replyType, line.replyBtn, line.EndType, line.title != "" ? line.title : line.content);
    }

    protected override Routine Say(string id)
    {
        var line = Tables.PhoneLines[id];
        gameManager.soundManager.Stop();
        var row = Add(line);
        if (IsMine(line))
        {
            secondsToHear = OwnLineSeconds;
            yield return PauseAfterOwnLine;
            yield break;
        }
        row.ShowDots();
        ScrollToEnd();
        yield return WaitOrClick(DotsSeconds);
        row.Show();
        ScrollToEnd();
        if (line.sound.Split(':') is [_, var clip])      // "0:52" is clip 52
        {
            var voiceSeconds = gameManager.soundManager.PlayVoice(Chapter.Current.Code, int.Parse(clip));
            var isSilent = voiceSeconds <= 0;
            secondsToHear = isSilent ? I18N.SpeakingTime(line.frdreply) : voiceSeconds;
        }
        yield return PauseAfterLine;        // Delays adds the rest of the voice, unless the player clicks
    }

    static bool IsMine(PhoneLine line) => string.IsNullOrWhiteSpace(line.frdreply);
    static string TextOf(PhoneLine line) => IsMine(line) ? line.content : line.frdreply;

    // --- the end -----------------------------------------------------------------------------------------------

    /// <param name="how">How the talk ends: Good, Failed, ChainStep, Interrupted, or another value if it isn't saved.</param>
    protected override Routine End(int how)
    {
        IsTalking = false;
        hasFailed = how == Failed;
        HasSequel = how is Failed or Interrupted || FindConsequences().Length > 0;
        var continuesLater = how == ChainStep && contact.ChainKey() != "";
        var isRecorded = how == Good || continuesLater;
        if (isRecorded) PhoneBook.SaveRecord(contact, said);
        if (how == Good) NoteSuccess();
        if (how == Failed) PrepareFailure();
        if (how == Interrupted) PrepareInterruption();
        // The consequences are saved now, and happen when the player hangs up. SaveRecord can have changed them.
        if (!hasFailed) afterHangUp = Home.PendingConsequences.SaveForLater(FindConsequences());
        gameManager.saveManager.SavePlayerData();
        ShowEnd();
        dialog.conversation.End();
        yield break;
    }

    /// <summary>What follows from a finished talk with this contact, as things are now.</summary>
    Consequence[] FindConsequences() => Consequences.For(StoryEvent.Rung, contact.ID.ToString());

    void NoteSuccess()
    {
        var isPorter = FindIds(RowName.Porter).Contains(contact.ID.ToString());
        if (isPorter) playerdata.canPlayHideGame = true;
        playerdata.camFailedTime["phone"] = 0;
    }

    /// <summary>Hangs up after the last word, which triggers what follows from the failure.</summary>
    void PrepareFailure()
    {
        TaskFailed.FailedTalk = (PrintTalk(), "^talk_lost");
        Delay(secondsToHear + HintDelay, dialog.HangUp);
    }

    /// <summary>Prints the talk, for the page that shows why the player has failed.</summary>
    ProofPaper PrintTalk()
    {
        return new(PaperKind.Messages, [new(ProofKind.Title, contact.name), .. said.Select(PrintedLine)]);

        ProofLine PrintedLine(string id)
        {
            var line = Tables.PhoneLines[id];
            return new(ProofKind.Text, TextOf(line), IsByOwner: IsMine(line));
        }
    }

    /// <summary>Lets another caller cut in some seconds later, even if the player has hung up or rings again.</summary>
    void PrepareInterruption()
    {
        // The interruption is saved at once, so that quitting doesn't lose it.
        var interruption = Home.PendingConsequences.SaveForLater(Consequences.For(StoryEvent.Cut, contact.ID.ToString()));
        Home.Delay(InterruptionDelay, () =>
        {
            var telephone = Windows.Find<PhoneCallDialog>();
            telephone?.DelaysCalls = false;      // lets the other caller cut in
            Home.PendingConsequences.LetHappen(interruption);
            telephone?.Close();
        });
    }

    /// <summary>Ends the talk and triggers what follows from it or, if the player has failed, from the failure.</summary>
    public void HangUp()
    {
        talk?.Stop();
        gameManager.musicManager.ResumeVol();
        dialog.DelaysCalls = false;
        if (hasFailed)
        {
            // A caller who has listened in comments on the failure first. Otherwise the page about the failure opens at once.
            Consequences.Do(Chapter.Current.CallerHearsPlayer ? "comment phone" : "failed phone");
            return;
        }
        Home.Delay(0.3f, () => Home.PendingConsequences.LetHappen(afterHangUp));
    }
}
