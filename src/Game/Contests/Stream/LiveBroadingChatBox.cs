namespace Game;

/// <summary>The chat with ORZ. Each time it is opened, it is built from the state of the show.</summary>
public sealed partial class LiveBroadingChatBox : CustomDialog, IKey, INoteTarget
{
    const float LinePause = 2;

    // Values of PlayerData.livebroadingchatstep. In the last talk each offered reply adds one.
    internal const int BackOnAir = 2, RulesTold = 3, AfterThird = 4, Questioned = 5;

    readonly LiveStream show = LiveStream.OnAir!;
    ChatLabelInfo? newestRow;
    bool? lastIsMine;       // of the newest row; null before the first
    bool isSkipping;

    ShowChat Chat => show.Show.Chat;

    static int Step
    {
        get => playerdata.livebroadingchatstep;
        set
        {
            if (playerdata.livebroadingchatstep == value) return;
            playerdata.livebroadingchatstep = value;
            gameManager.saveManager.SavePlayerData();
        }
    }

    /// <summary>How many replies of the last talk have been offered.</summary>
    static int OfferedReplies
    {
        get => Math.Max(0, Step - Questioned);
        set => Step = Questioned + value;
    }

    protected override void AfterShowSize()
    {
        ShowStatus(isOnAir: show.HasWish && !show.IsWon);
        Run(show.LostWish is { } lost ? CommentOnLoss(lost) : Talk());
    }

    // --- the talk ----------------------------------------------------------------------------------------------

    /// <summary>Shows the lines of the show so far, continues the talk, and opens the answer field for a question.</summary>
    Routine Talk()
    {
        if (Step < BackOnAir)
        {
            yield return Greet();
            yield break;
        }
        ShowEarlier(Chat.Hello);
        if (!show.HasWish) yield break;        // the rules come with the first wish

        // Read before ORZ names this clue, because the player can take it while he writes.
        var hadSearchClue = Clue.IsOwned(show.SearchClue);
        yield return Tell(Chat.Rules, isNew: Step == BackOnAir);
        Step = Math.Max(Step, RulesTold);

        yield return ShowGrantedWishes();
        if (show.IsWon) yield return SayGoodNight();
        else if (show.NeedsAnswer) yield return LiveStream.IsLastWish ? DiscussLastWish(show.Wish) : DiscussWish(show.Wish);
        else if (show.WillVanAsk) yield return ShowSearchHints(hadSearchClue);
    }

    /// <summary>Plays the talk before the show, after which ORZ goes back on air.</summary>
    Routine Greet()
    {
        conversation.Begin();
        yield return SayLines(Chat.Hello);
        Step = BackOnAir;
        show.GoBackOnAir();
        EndTalk();
    }

    Routine ShowGrantedWishes()
    {
        var granted = show.GrantedWishes;
        for (var i = 0; i < granted.Length; i++)
        {
            var isLatest = i == granted.Length - 1;
            // ORZ writes his thanks before the clock of the next wish can start.
            var isThanked = !isLatest || show.IsClockRunning;
            yield return ShowGranted(granted[i], i, isThanked);
        }
    }

    /// <summary>Shows what the player has to find before Van's question, until it is asked or ORZ's clue is taken.</summary>
    /// <param name="hadSearchClue">True if the player had that clue already when the chat was opened.</param>
    Routine ShowSearchHints(bool hadSearchClue)
    {
        while (IsSearching())
        {
            var shownHint = show.SearchHint;
            ShowAboveField(() => show.SearchHint);
            yield return Until(() => !IsSearching() || show.SearchHint != shownHint);
        }
        if (HasTakenSearchClue()) Hide();     // the chat closes as it does when the clue of a wish is taken

        bool IsSearching() => show.WillVanAsk && !HasTakenSearchClue();
        bool HasTakenSearchClue() => !hadSearchClue && Clue.IsOwned(show.SearchClue);
    }

    /// <summary>Shows a granted wish with the player's answer, and what ORZ writes after it.</summary>
    /// <param name="isThanked">False if ORZ hasn't written his thanks yet.</param>
    Routine ShowGranted(Wish wish, int index, bool isThanked)
    {
        ShowEarlier(wish.Talk);
        if (index < LiveStream.SentAnswers.Count) AddMine(LiveStream.SentAnswers[index]);
        var thanks = Chat.Right;        // for the first and the second wish
        var isThird = index == thanks.Length;
        if (index < thanks.Length) yield return Tell([MakeLine(thanks[index])], isNew: !isThanked);
        else if (isThird) yield return TellAfterThird();
    }

    /// <summary>Lets ORZ write after the third wish where to look before Van's question, or shows it if he has done so.</summary>
    Routine TellAfterThird()
    {
        var isNew = Step < AfterThird;
        if (isNew) Step = AfterThird;       // saved, so that he writes it only once
        yield return Tell(Chat.Third, isNew);
    }

    /// <summary>Makes a line of ORZ's without a clue.</summary>
    static ChatLine MakeLine(string text) => new(text, IsMine: false, Clue: "");

    Routine CommentOnLoss(LostWish lost)
    {
        conversation.Begin(isRecorded: true);
        ShowEarlier(lost.Wish.Talk.Select(line => line with { Clue = "" }));     // no clue can be taken from a lost wish
        if (lost.Answer is { } answer) AddMine(answer.Text);
        yield return SayLines([MakeLine(Chat.Wrong)]);
        EndTalk();
    }

    /// <summary>Lets ORZ say where to look for the answer, and opens the answer field.</summary>
    Routine DiscussWish(Wish wish)
    {
        // Until the player has taken the clue in ORZ's words, he writes them again each time the chat is opened.
        var hadClue = Clue.IsOwned(wish.Clue);
        yield return Tell(wish.Talk, isNew: !hadClue);
        OpenField();
        var isFirstWish = LiveStream.GrantedCount == 0;
        var hasClueNow = Clue.IsOwned(wish.Clue);       // it can be taken while he writes
        if (isFirstWish && !hasClueNow) ExplainHighlights();
    }

    /// <summary>Lets ORZ talk about Van's question. The player's reply starts the last clock and closes the chat.</summary>
    Routine DiscussLastWish(Wish wish)
    {
        var reply = wish.Talk.Where(line => line.IsMine).ToArray();
        yield return Tell(wish.Talk.Except(reply), isNew: Step < Questioned);
        Step = Questioned;
        if (!show.IsClockRunning)
        {
            yield return SayLines(reply);
            show.StartLastClock();
            EndTalk();
            yield break;
        }
        ShowEarlier(reply);
        OpenField();
    }

    /// <summary>Plays the talk after the show. Its last reply ends the contest.</summary>
    Routine SayGoodNight()
    {
        var start = FindLastOfferedReply();      // if the player has closed the chat during this talk, it continues there
        ShowEarlier(Chat.Over[..start]);
        conversation.Begin(isRecorded: true);
        for (var i = start; i < Chat.Over.Length; i++)
        {
            var line = Chat.Over[i];
            var repliesSoFar = Chat.Over.Take(i + 1).Count(earlier => earlier.IsMine);      // with this line
            if (line.IsMine) OfferedReplies = repliesSoFar;     // saved, so that FindLastOfferedReply finds this line again
            yield return SayLines([line]);
        }
        show.EndShow();
        EndTalk();
    }

    /// <summary>Returns the index of the last talk's line that was offered last as a reply; 0 if none has been offered.</summary>
    int FindLastOfferedReply()
    {
        var replyIndexes = Chat.Over.Index().Where(line => line.Item.IsMine).Select(line => line.Index);
        return replyIndexes.Take(OfferedReplies).LastOrDefault(0);
    }

    /// <summary>Lets people write these lines one by one, or shows them at once if they were written earlier.</summary>
    Routine Tell(IEnumerable<ChatLine> lines, bool isNew)
    {
        if (isNew) yield return SayLines(lines);
        else ShowEarlier(lines);
    }

    void ShowEarlier(IEnumerable<ChatLine> lines)
    {
        foreach (var line in lines) Add(line).Show();
        HighlightWords();
        ScrollToEnd();
    }

    /// <summary>Adds lines one by one: ORZ writes his, and the player has to pick each reply.</summary>
    Routine SayLines(IEnumerable<ChatLine> lines, float pause = LinePause)
    {
        foreach (var line in lines)
        {
            if (line.IsMine) yield return OfferReply(line.Text);
            newestRow = Add(line);
            newestRow.AnimateIn();
            if (line.IsMine) newestRow.Show();
            else newestRow.StartTyping(Sounds.StreamerWrites);
            ScrollToEnd();
            yield return Until(() => !newestRow.IsLoading);
            HighlightWords();
            ScrollToEnd();
            yield return WaitOrSkip(line.IsMine ? pause / 2 : pause);
        }
    }

    Func<bool> WaitOrSkip(float seconds)
    {
        var start = Clock.Now;
        isSkipping = false;     // may be left from the pause before
        return Until(() => isSkipping || Clock.Now - start > seconds);
    }

    /// <summary>Skips to the end of the current line, or the pause after it. Called by a click.</summary>
    void Skip()
    {
        if (replies.TryHandleClick()) return;       // a reply is offered, which the click has picked or pointed out
        if (newestRow is { IsLoading: true }) newestRow.ShowReply();
        else isSkipping = true;
    }

    void EndTalk()
    {
        conversation.End();
        DelaysCalls = false;        // calls of the story may come again
        Hide();
    }

    // --- answers -----------------------------------------------------------------------------------------------

    /// <summary>Sends the answer. ORZ reads it out if it is a known one, right or wrong; any other costs only time.</summary>
    void SendAnswer()
    {
        if (!sendButton.Interactable) return;
        var sent = answerField.Content;
        AddMine(sent);
        gameManager.soundManager.PlaySound(Sounds.MessageGoes);
        CloseField();

        var answers = show.Wish.Answers.Select(TextOf).ToArray();
        var index = Array.FindIndex(answers, answer => Normalize(answer) == Normalize(sent));
        var isKnown = index >= 0;
        if (!isKnown)
        {
            string[] reply = IsNearAnswer(sent) ? [Chat.Near] : Chat.Elsewhere;     // "warm", or "read the question again"
            Run(ShowWrongAnswer(reply));
            return;
        }
        LiveStream.SentAnswers.Add(answers[index]);
        gameManager.saveManager.SavePlayerData();
        show.ReadOut(answers[index], index);
        EndTalk();
    }

    static string TextOf(string clue) => Clue.Text(Clue.Row(clue)!);

    /// <summary>True if the text is a part of a known answer, or of ORZ's hint, or contains one of them.</summary>
    bool IsNearAnswer(string sent)
    {
        var text = Normalize(sent);
        var nearWords = show.Wish.Answers.Append(show.Wish.Clue).Select(clue => Normalize(TextOf(clue)));
        return text != "" && nearWords.Any(words => words.Contains(text) || text.Contains(words));
    }

    /// <summary>Keeps only letters and digits, in lower case, to compare typed text.</summary>
    static string Normalize(string text) => string.Concat(text.Where(char.IsLetterOrDigit)).ToLowerInvariant();

    /// <summary>Lets ORZ say that the text is no answer, and opens the answer field again.</summary>
    Routine ShowWrongAnswer(string[] reply)
    {
        yield return SayLines(reply.Select(MakeLine), pause: 1);
        OpenField();
    }

    // --- notes and keys ----------------------------------------------------------------------------------------

    /// <summary>A note that was dropped on the chat before the answer field was open, and is put there when it opens.</summary>
    ClueRow? noteForField;

    string INoteTarget.RefusalReason(ClueRow clue)
    {
        var reason = LiveStream.NoAnswerReason;
        return reason != "" ? reason : answerField.RefusalReason(clue);
    }

    void INoteTarget.SetEnter() => answerField.SetEnter();
    void INoteTarget.SetExit() => answerField.SetExit();

    /// <summary>Puts a note into the answer field, wherever in the chat it was dropped. The player has to send it.</summary>
    public void Drop(ClueRow clue)
    {
        if (answerField.Object.Active) answerField.Drop(clue);
        else noteForField = clue;
    }

    bool IKey.Takes(Key key) => key is Key.Space or Key.Enter;

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Enter && sendButton.Object.Active) sendButton.Press();
        else Skip();
    }
}
