using ConfirmDialog = Game.DeleteWindow;
using static Game.Theme;

namespace Game;

// Hands in the case.
partial class ItemBox
{
    const float ReadyDelay = 7, ReadingPause = 1.5f;

    readonly Button handInButton;
    ConfirmDialog? handInDialog;

    /// <summary>Triggers what follows when the case can be handed in, such as a call.</summary>
    ScheduledCall? readyTimer;
    Coroutine? askRoutine;

    /// <summary>True if a call before the hand-in has led to a film or a contest. The case then isn't handed in.</summary>
    bool hasFilmOrContestBegun;

    internal bool CanSubmit => handInButton is { Object.Active: true, Interactable: true };

    /// <summary>Updates the button's text, which a call may have changed.</summary>
    internal void RefreshHandInLabel() => handInButton.Caption().SetText(Chapter.Current.HandInLabel);

    /// <summary>Shows the button that hands in the case, or hides it if a needed clue has been taken back.</summary>
    internal void OfferHandIn(bool isReady)
    {
        if (handInButton.Object.Active == isReady) return;
        handInButton.Object.Active = isReady;
        handInButton.Interactable = isReady;
        playerdata.CanHandIn = isReady;
        gameManager.saveManager.SavePlayerData();
        readyTimer?.Cancel();
        if (gameManager.homeScene is not { } home) return;
        home.QuestionPanel.OfferHandIn(isReady);
        if (isReady) readyTimer = Delay(ReadyDelay, () => Consequences.Trigger(StoryEvent.Ready));      // may start a call
    }
    public void ShowSubmit(bool isReady = true) => OfferHandIn(isReady);

    /// <summary>Plays all pending calls before the case is handed in, and sets <see cref="hasFilmOrContestBegun"/>.</summary>
    /// <param name="isQuestionNext">True if the player is asked something next. Remarks then wait until it is answered.</param>
    Routine HearCalls(bool isQuestionNext = false)
    {
        TriggerReadyNow();
        var heardBefore = playerdata.PlayedCalls.Count;
        var wasTakenOver = Home.IsTakenOverExceptByCall;       // the current call may itself lead to a film or a contest
        yield return Home.PlayPendingCalls(isQuestionNext);
        var hasHeardCall = playerdata.PlayedCalls.Count > heardBefore;
        if (hasHeardCall) yield return ReadingPause;        // time to see what the call has brought
        hasFilmOrContestBegun = Home.IsTakenOver && !wasTakenOver;
    }

    /// <summary>Triggers at once what was to follow some seconds later, such as a call that has to be heard first.</summary>
    void TriggerReadyNow()
    {
        if (readyTimer is not { IsPending: true }) return;
        readyTimer.Cancel();
        Consequences.Trigger(StoryEvent.Ready);
    }

    /// <summary>
    /// Asks whether to hand in the case, after the pending calls. If a film, a contest
    /// or the result is left from the last session, it comes instead of the question.
    /// </summary>
    internal void AskToHandIn()
    {
        if (askRoutine is { IsRunning: true }) return;
        var continuesLastSession = gameManager.homeScene?.PendingConsequences.ContinueLastSession() == true;
        if (!continuesLastSession) askRoutine = Run(AskAfterCalls());
    }
    public void ShowTishiAlert() => AskToHandIn();

    /// <summary>Asks whether to hand in the case, unless one of the pending calls has changed the situation.</summary>
    Routine AskAfterCalls()
    {
        var pressedLabel = Chapter.Current.HandInLabel;
        yield return HearCalls(isQuestionNext: true);
        // After a call the button may do something else, which the player hasn't asked for.
        var isStillWanted = Chapter.Current.HandInLabel == pressedLabel;
        if (isStillWanted && !hasFilmOrContestBegun) ShowQuestion();
    }

    /// <summary>Asks whether to hand in the case. In a chapter without this question, hands it in at once.</summary>
    void ShowQuestion()
    {
        if (Chapter.Current.HandInQuestion is not { Length: > 0 } question)
        {
            Submit();
            return;
        }
        var unread = NewestUnreadMail;
        handInDialog?.Object.Destroy();
        handInDialog = MakeHandInDialog(unread);
        Home.AlertLayer.Add(handInDialog);
        AddAdvice(handInDialog);
        var foundClues = $"{Clue.OwnedCount} / {Chapter.Current.ClueCount}";
        handInDialog.Show(WarningAbout(unread) + I18N.Say(question, foundClues));

        static string WarningAbout(Letter? unread)
        {
            if (unread is null) return "";
            var sender = Posthorn.SplitSender(I18N.Say(unread.sender)).Name;
            return I18N.Say("^tijiao_unread", sender) + "\n";
        }
    }

    /// <summary>Makes the question whether to hand in the case. A no opens the unread letter, if there is one.</summary>
    ConfirmDialog MakeHandInDialog(Letter? unread)
    {
        var no = unread is null ? "^tijiaotip02" : "^tijiao_read";
        var dialog = Kit.Confirm(yes: "^submit_case", no: no, enterSaysYes: IsAllFound);
        dialog.Object.With(new Takeover { DelaysCalls = true, PausesClocks = true });
        dialog.confirmCallback = () =>
        {
            dialog.Hide();
            Submit();
        };
        dialog.cancelCallback = () =>
        {
            dialog.Hide();
            if (unread is not null) Home.OpenLetter(unread.ID.ToString());
        };
        return dialog;
    }

    /// <summary>Lists below the question which questions and clues the player still lacks, with advice on each.</summary>
    static void AddAdvice(ConfirmDialog handInDialog)
    {
        var details = handInDialog.details;
        details.WithChildren(MakeOpenQuestions(beforeOpeningPlace: handInDialog.Hide));
        details.Active = details.Children.Count > 0;
    }

    /// <summary>Lists the open questions with advice on each, and then advice on the other missing clues.</summary>
    /// <param name="beforeOpeningPlace">Called before the link of an advice opens its place.</param>
    static IEnumerable<SceneObject> MakeOpenQuestions(Action beforeOpeningPlace)
    {
        var openQuestions = Home.QuestionPanel.Unanswered;
        if (openQuestions.Length > 0) yield return Paragraph("^tijiao_open", Small, Soft, TextAlign.Top).Object;
        foreach (var question in openQuestions) yield return WithAdvice(question.Question, question.Advice);

        var otherClues = Clue.Missing.Where(clue => !openQuestions.Any(question => question.IsHelpedBy(clue)));
        var otherIds = otherClues.Select(clue => clue.ID.ToString()).ToArray();
        if (otherIds.Length == 0) yield break;
        var warning = otherIds.Length == 1 ? "^tijiao_missing_one" : "^tijiao_missing";
        yield return WithAdvice(warning, Advice.For(otherIds));

        SceneObject WithAdvice(string words, Advice? advice)
        {
            var line = Paragraph(words, align: TextAlign.Top);
            if (advice is null) return Column(2, line);
            var note = new AdviceNote(beforeOpeningPlace, TextAlign.Top);
            note.Show(advice);
            return Column(2, line, note);
        }
    }

    /// <summary>True if the player misses nothing by handing in the case: no clue, and no unread letter.</summary>
    internal static bool IsAllFound => !Clue.Missing.Any() && NewestUnreadMail is null;

    /// <summary>The newest unread letter of this case; locked ones don't count.</summary>
    static Letter? NewestUnreadMail
    {
        get
        {
            var unread = playerdata.Mailbox(HomeScene.OwnMailbox)?.Where(letter => letter.Value == LetterState.Unread);
            var letters = unread?.Select(letter => Tables.Letters.GetValueOrDefault(letter.Key));       // oldest first
            return letters?.LastOrDefault(IsUnlockedAndOfThisCase);

            static bool IsUnlockedAndOfThisCase(Letter? mail)
            {
                if (mail is null) return false;
                var isUnlocked = mail.open == 0;
                var isOfThisCase = mail.eventid.ToString() == Chapter.Current.Code;
                return isUnlocked && isOfThisCase;
            }
        }
    }

    /// <summary>Hands in the case, if that is still possible.</summary>
    public void Submit()
    {
        if (playerdata.CanHandIn && handInButton.Interactable) HandIn();
    }

    internal void HandIn()
    {
        if (gameManager.homeScene is { } home) Run(HandInAfterCalls(home));
    }

    /// <summary>Plays the pending calls, and then hands in the case. The chapter decides how it ends.</summary>
    Routine HandInAfterCalls(HomeScene home)
    {
        // The hand-in stays in the save until it has happened, so that the player can't undo it by quitting.
        var handIn = new Consequence(ConsequenceKind.HandIn);
        home.PendingConsequences.SaveForLater([handIn]);
        handInButton.Interactable = Chapter.Current.CanHandInAgain;
        // If the case can be handed in again, the player may come back to the contests.
        if (!Chapter.Current.CanHandInAgain) Contest.EndAll();
        // No call may start while the question fades out.
        yield return Until(() => !IsQuestionVisible());
        yield return HearCalls();
        home.PendingConsequences.Remove(handIn);
        if (hasFilmOrContestBegun) handInButton.Interactable = true;       // the player can hand in the case later
        else Chapter.Current.HandIn(home);

        bool IsQuestionVisible() => handInDialog is { Object.Active: true };
    }

    /// <summary>Ends the chapter: answers the last question, closes the windows one after the other, opens the result.</summary>
    internal void EndChapter() => Run(CloseWindowsAndShowResult());
    public void StartCloseAllDialog() => EndChapter();

    /// <summary>Closes the case and then all windows, one after the other, and opens the result.</summary>
    Routine CloseWindowsAndShowResult()
    {
        CloseCase();
        // If the player quits while the windows close, the save still leads to the result.
        Home.PendingConsequences.SaveForLater([new(ConsequenceKind.Result)]);
        // Locks the desktop while the windows close.
        var closing = new SceneObject("closing").With(new Takeover { DelaysCalls = true, LocksDock = true });
        Home.Object.Add(closing);
        foreach (var window in OpenWindows())
        {
            window.Close();
            yield return 0.5f;
        }
        ShowResult();
        closing.Destroy();
        Hide();
    }

    /// <summary>Ends the chapter at once, without closing the evidence box.</summary>
    internal void EndChapterAtOnce()
    {
        CloseCase();
        foreach (var window in OpenWindows()) window.Close();
        ShowResult();
    }
    public void StartCloseAllDialog0() => EndChapterAtOnce();

    /// <summary>Closes the case in the save: after quitting, the game goes on with the result.</summary>
    static void CloseCase()
    {
        Contest.EndAll();
        Home.PendingConsequences.DeliverClues();        // such as unfinished downloads
        // The last question stays open if the case is handed in before an important letter has arrived.
        var lastQuestion = gameManager.dataManager.GetLastMissionItem(Chapter.Current.Code);
        if (!Chapter.Current.EndsTooSoon) Home.QuestionPanel.CloseQuestions(lastQuestion);
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>All open windows except alerts.</summary>
    static CustomDialog[] OpenWindows()
    {
        var screensAndTools = Home.WindowLayer.Children.Concat(Home.ToolLayer.Children);
        return [.. screensAndTools.Select(o => o.Get<CustomDialog>()).OfType<CustomDialog>()];
    }

    static void ShowResult()
    {
        Home.EnlargedPicture?.Destroy();
        if (Windows.Find<MissionResult>() is null) Windows.Open<MissionResult>();
    }
}
