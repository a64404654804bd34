using Data;
using Engine;

namespace Game;

/// <summary>
/// The chat with ORZ. Each time it is opened, it is built from the state of the show: first
/// the earlier lines, then the new ones, and then the answer field or a reply to pick.
/// </summary>
public sealed partial class LiveBroadingChatBox : CustomDialog, IKey, INoteTarget
{
    // Values of PlayerData.livebroadingchatstep. In the last talk each offered reply adds one.
    internal const int BackOnAir = 2, RulesTold = 3, AfterThird = 4, Questioned = 5;

    /// <summary>How many replies of the last talk have been offered.</summary>
    static int OfferedReplies { get => Math.Max(0, Step - Questioned); set => Step = Questioned + value; }

    const float LinePause = 2;

    LiveStream show = null!;
    ChatLabelInfo? newestRow;
    bool? lastIsMine;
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

    protected override void AfterShowSize()
    {
        if (LiveStream.OnAir is not { } running)
        {
            Hide();
            return;
        }
        show = running;
        ShowStatus(isOnAir: show.HasWish && !show.IsWon);
        Run(lostWish is { } wish ? CommentOnLoss(wish) : Talk());
    }

    /// <summary>
    /// The wish that was lost, and the wrong answer, which is null if time
    /// was up. Set only if the chat opens for ORZ's comment on the loss.
    /// </summary>
    internal (Wish Wish, string? Answer)? lostWish;

    // --- the talk ----------------------------------------------------------------------------------------------

    /// <summary>
    /// Shows the lines of the show so far, continues the talk from there,
    /// and opens the answer field if a question waits for an answer.
    /// </summary>
    Routine Talk()
    {
        // Before ORZ names the clue below, where the player may take it at once.
        var hadSearchClue = Clue.IsOwned(show.SearchClue);
        if (Step < BackOnAir)
        {
            conversation.Begin();
            yield return SayLines(Chat.Hello);
            Step = BackOnAir;
            show.GoBackOnAir();
            EndTalk();
            yield break;
        }
        ShowEarlier(Chat.Hello);
        if (!show.HasWish) yield break;        // the rules come with the first wish

        if (Step == BackOnAir) yield return SayLines(Chat.Rules); else ShowEarlier(Chat.Rules);
        Step = Math.Max(Step, RulesTold);

        yield return ShowGrantedWishes();
        if (show.IsWon)
        {
            yield return SayGoodNight();
            yield break;
        }
        if (show.NeedsAnswer) yield return LiveStream.IsLastWish ? DiscussLastWish(show.Wish) : DiscussWish(show.Wish);
        else if (show.WillVanAsk) yield return ShowSearchHints(hadSearchClue);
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

    /// <summary>
    /// Shows above the field what the player has to find before Van's question,
    /// until the question is asked or the player takes the clue that ORZ has named.
    /// </summary>
    /// <param name="hadSearchClue">True if the player had that clue already when the chat was opened.</param>
    Routine ShowSearchHints(bool hadSearchClue)
    {
        // Each round shows one hint, until the hint changes.
        while (show.WillVanAsk)
        {
            var shownHint = show.SearchHint;
            ShowAboveField(() => show.SearchHint);
            yield return Until(() => !show.WillVanAsk || show.SearchHint != shownHint || HasTakenSearchClue());
            if (HasTakenSearchClue())
            {
                Hide();     // the chat closes as it does when the clue of a wish is taken
                yield break;
            }
        }

        bool HasTakenSearchClue() => !hadSearchClue && Clue.IsOwned(show.SearchClue);
    }

    /// <summary>Shows a granted wish with the player's answer and ORZ's thanks.</summary>
    /// <param name="isThanked">False if ORZ hasn't written his thanks yet.</param>
    Routine ShowGranted(Wish wish, int index, bool isThanked)
    {
        ShowEarlier(wish.Talk);
        if (index < playerdata.livebroadinganswerrecords.Count) AddMine(playerdata.livebroadinganswerrecords[index]);
        var hasOwnThanks = index < Chat.Right.Length;       // the first and the second wish
        var isThird = index == Chat.Right.Length;
        if (hasOwnThanks)
        {
            ChatLine[] thanks = [new(Chat.Right[index], IsMine: false, "")];
            if (isThanked) ShowEarlier(thanks); else yield return SayLines(thanks);
        }
        else if (isThird)
        {
            // ORZ says where to look before Van's question. No clock follows
            // that could tell whether he has said it already, so Step does.
            var isFirstTime = Step == RulesTold;
            Step = Math.Max(Step, AfterThird);
            if (isFirstTime) yield return SayLines(Chat.Third); else ShowEarlier(Chat.Third);
        }
    }

    Routine CommentOnLoss((Wish Wish, string? Answer) lost)
    {
        conversation.Begin(isRecorded: true);
        ShowEarlier(lost.Wish.Talk.Select(line => line with { Clue = "" }));     // no clue can be taken from a lost wish
        if (lost.Answer is { } answer) AddMine(answer);
        yield return SayLines([new(Chat.Wrong, IsMine: false, "")]);
        EndTalk();
    }

    /// <summary>Lets ORZ say where to look for the answer, and opens the answer field.</summary>
    Routine DiscussWish(Wish wish)
    {
        // The clue in ORZ's words; he writes them anew each time until it is taken.
        var hasTakenClue = Clue.IsOwned(wish.Clue);
        if (hasTakenClue) ShowEarlier(wish.Talk); else yield return SayLines(wish.Talk);
        OpenField();
        var isFirstWish = playerdata.compeletehopelist.Count == 0;
        var isClueLeft = !Clue.IsOwned(wish.Clue);      // the player may have taken it while ORZ was writing
        if (isFirstWish && isClueLeft) ShowCourse1();
    }

    /// <summary>
    /// Lets ORZ talk about Van's question. The player's reply starts the last clock
    /// and closes the chat; the answer field opens when the player comes back.
    /// </summary>
    Routine DiscussLastWish(Wish wish)
    {
        var reply = wish.Talk.Where(line => line.IsMine).ToArray();
        var told = wish.Talk.Except(reply);
        if (Step < Questioned) yield return SayLines(told); else ShowEarlier(told);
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
            // saved; FindLastOfferedReply finds this line by it.
            if (Chat.Over[i].IsMine) OfferedReplies = Chat.Over[..(i + 1)].Count(line => line.IsMine);
            yield return SayLines([Chat.Over[i]]);
        }
        show.EndShow();
        EndTalk();
    }

    /// <summary>Index of the last talk's line that was offered last as a reply; 0 if none has been offered.</summary>
    int FindLastOfferedReply()
    {
        var replyIndexes = Chat.Over.Index().Where(line => line.Item.IsMine).Select(line => line.Index);
        return replyIndexes.Take(OfferedReplies).LastOrDefault(0);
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
            if (line.IsMine) newestRow.Show(); else newestRow.StartTyping(Sounds.StreamerWrites);
            ScrollToEnd();
            yield return Until(() => !newestRow.IsLoading);
            HighlightWords();
            ScrollToEnd();
            var lineEnd = Clock.Now;
            var seconds = line.IsMine ? pause / 2 : pause;
            isSkipping = false;     // may be left from the pause before
            yield return Until(() => isSkipping || Clock.Now - lineEnd > seconds);
        }
    }

    /// <summary>Skips to the end of the current line, or the pause after it. Called by a click.</summary>
    void Skip()
    {
        if (replies.TryHandleClick()) return;
        if (newestRow is { IsLoading: true }) newestRow.ShowReply(); else isSkipping = true;
    }

    void EndTalk()
    {
        conversation.End();
        DelaysCalls = false;
        Hide();
    }

    // --- answers -----------------------------------------------------------------------------------------------

    /// <summary>
    /// Sends the text in the answer field. ORZ reads it out if it is a known
    /// answer to this wish, right or wrong; any other text costs only time.
    /// </summary>
    void SendAnswer()
    {
        if (!sendButton.Interactable) return;
        var sent = Normalize(answerField.Content);
        var known = show.Wish.Answers.Select(clue => Clue.Text(Clue.Row(clue)!)).ToArray();
        var index = Array.FindIndex(known, answer => Normalize(answer) == sent);
        AddMine(answerField.Content);
        gameManager.soundManager.PlaySound(Sounds.MessageGoes);
        CloseField();
        if (index < 0)
        {
            var hint = Clue.Text(Clue.Row(show.Wish.Clue)!);      // ORZ's words that say where to look
            var nearWords = known.Append(hint).Select(Normalize);
            var isNear = sent != "" && nearWords.Any(word => word.Contains(sent) || sent.Contains(word));
            Run(ShowWrongAnswer(isNear ? [Chat.Near] : Chat.Elsewhere));
            return;
        }
        playerdata.livebroadinganswerrecords.Add(known[index]);
        gameManager.saveManager.SavePlayerData();
        show.ReadOut(known[index], index);
        EndTalk();
    }

    /// <summary>A note that was dropped before the answer field was open.</summary>
    ClueRow? droppedNote;

    string INoteTarget.RefusalReason(ClueRow clue) =>
        LiveStream.NoAnswerReason is { Length: > 0 } why ? why : answerField.RefusalReason(clue);
    void INoteTarget.SetEnter() => answerField.SetEnter();
    void INoteTarget.SetExit() => answerField.SetExit();

    /// <summary>
    /// Puts a note into the answer field, wherever in the chat it was dropped. The player still has to send it.
    /// </summary>
    public void Drop(ClueRow clue)
    {
        if (answerField.Object.Active) answerField.Drop(clue); else droppedNote = clue;
    }

    /// <summary>Keeps only letters and digits, in lower case, to compare typed text.</summary>
    static string Normalize(string text) => string.Concat(text.Where(char.IsLetterOrDigit)).ToLowerInvariant();

    Routine ShowWrongAnswer(string[] reply)
    {
        yield return SayLines(reply.Select(line => new ChatLine(line, IsMine: false, "")), pause: 1);
        OpenField();
    }

    bool IKey.Takes(Key key) => key is Key.Space or Key.Enter;

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Enter && sendButton.Object.Active) sendButton.Press(); else Skip();
    }
}
