using Data;
using Engine;

namespace Game;

/// <summary>
/// The chat with ORZ behind the stage. Whenever it is opened, it is built from how far the show is: first what was said, then what is still to be said,
/// the field for an answer, or a reply that the player owes.
/// </summary>
public sealed partial class LiveBroadingChatBox : CustomDialog, IKey, ITakesNotes
{
    // PlayerData.livebroadingchatstep. In the closing talk each reply that is offered is a step.
    const int BackOnAir = 2, Wishes = 3, AfterThird = 4, Questioned = 5;
    const float Rests = 2;

    LiveStream stage = null!;
    ChatLabelInfo? newest;
    bool? lastIsMine;
    bool hurried;

    ShowChat Chat => stage.Show.Chat;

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
        if (LiveStream.OnAir is { } show) stage = show; else { Hide(); return; }
        ShowStatus(stage.HasWish && !stage.IsWon);
        Run(lost is { } wish ? GiveUp(wish) : Talk());
    }

    /// <summary>It was the wrong answer, or none came in time: he says one thing more.</summary>
    internal (Wish Wish, string? Answer)? lost;

    // --- what is said ------------------------------------------------------------------------------------------

    Routine Talk()
    {
        var word = stage.SearchWords;
        var isTaken = Clue.Owned(word);
        if (Step < BackOnAir)
        {
            conversation.Begin();
            yield return Say(Chat.Hello);
            Step = BackOnAir;
            stage.StartVan();
            Leave();
            yield break;
        }
        Recall(Chat.Hello);
        if (!stage.HasWish) yield break;

        if (Step == BackOnAir) yield return Say(Chat.Rules); else Recall(Chat.Rules);
        Step = Math.Max(Step, Wishes);

        var granted = playerdata.compeletehopelist;
        for (var i = 0; i < granted.Count; i++) yield return Remember(stage.Show.Wish(int.Parse(granted[i].Split(';')[0])), i, isNew: i == granted.Count - 1 && !stage.ClockRuns);
        if (stage.IsWon) yield return SayGoodNight();
        else if (stage.Waits) yield return Ask(stage.Wish);
        else while (stage.WillAsk)
        {
            var before = stage.Before;
            ShowQuestion(() => stage.Before);
            yield return Until(() => !stage.WillAsk || stage.Before != before || Clue.Owned(word) != isTaken);      // the player has found a part of it
            if (Clue.Owned(word) == isTaken) continue;
            Hide();     // as when the words of a wish are taken
            yield break;
        }
    }

    /// <summary>A wish that has come true, and what he says to that.</summary>
    Routine Remember(Wish wish, int place, bool isNew)
    {
        Recall(wish.Talk);
        if (place < playerdata.livebroadinganswerrecords.Count) AddMine(playerdata.livebroadinganswerrecords[place]);
        if (place < Chat.Right.Length)
        {
            ChatLine[] thanks = [new(Chat.Right[place], false, "")];
            if (isNew) yield return Say(thanks); else Recall(thanks);
        }
        else if (place == Chat.Right.Length)
        {
            isNew = Step == Wishes;
            Step = Math.Max(Step, AfterThird);
            if (isNew) yield return Say(Chat.Third); else Recall(Chat.Third);
        }
    }

    Routine GiveUp((Wish Wish, string? Answer) over)
    {
        conversation.Begin(isRecorded: true);
        Recall(over.Wish.Talk.Select(line => line with { Clue = "" }));     // there is nothing to look up any more
        if (over.Answer is { } answer) AddMine(answer);
        yield return Say([new(Chat.Wrong, false, "")]);
        Leave();
    }

    /// <summary>Where to look for the answer, and the field for it. Before the last clock starts, the player has to say so.</summary>
    Routine Ask(Wish wish)
    {
        var (reply, isLast) = (wish.Talk.Where(line => line.IsMine).ToArray(), wish.Talk.Any(line => line.IsMine));
        var told = wish.Talk.Except(reply);
        if (isLast ? Step < Questioned : !Clue.Owned(wish.Clue)) yield return Say(told); else Recall(told);
        if (isLast) Step = Questioned;
        if (isLast && !stage.ClockRuns)
        {
            yield return Say(reply);
            stage.StartTime();
            Leave();
            yield break;
        }
        Recall(reply);
        OpenField();
        if (playerdata.compeletehopelist.Count == 0 && !Clue.Owned(wish.Clue)) ShowCourse1();
    }

    /// <summary>The show is over. The last reply ends the contest.</summary>
    Routine SayGoodNight()
    {
        var replies = Chat.Over.Index().Where(line => line.Item.IsMine).Select(line => line.Index).ToArray();
        var known = Step > Questioned ? replies[Math.Min(Step - Questioned, replies.Length) - 1] : 0;
        Recall(Chat.Over[..known]);
        conversation.Begin(isRecorded: true);
        for (var i = known; i < Chat.Over.Length; i++)
        {
            if (Chat.Over[i].IsMine) Step = Questioned + 1 + Array.IndexOf(replies, i);
            yield return Say([Chat.Over[i]]);
        }
        stage.Over();
        Leave();
    }

    void Recall(IEnumerable<ChatLine> lines)
    {
        foreach (var line in lines) Add(line).Show();
        LightWords();
        ToEnd();
    }

    /// <summary>He writes one line after the other, and waits for the player's.</summary>
    Routine Say(IEnumerable<ChatLine> lines, float pause = Rests)
    {
        foreach (var line in lines)
        {
            if (line.IsMine) yield return Offer(line.Text);
            (newest = Add(line)).Rise();
            if (line.IsMine) newest.Show(); else newest.Write(Sounds.StreamerWrites);
            ToEnd();
            yield return Until(() => !newest.IsLoading);
            LightWords();
            ToEnd();
            var (since, rests) = (Clock.Now, line.IsMine ? pause / 2 : pause);
            hurried = false;
            yield return Until(() => hurried || Clock.Now - since > rests);
        }
    }

    /// <summary>A click: whoever reads quickly need not wait.</summary>
    void GoOn()
    {
        if (selectCanvas.GoOn()) return;
        if (newest is { IsLoading: true }) newest.ShowReply(); else hurried = true;
    }

    void Leave()
    {
        conversation.End();
        HoldsCalls = false;
        Hide();
    }

    // --- answers -----------------------------------------------------------------------------------------------

    /// <summary>Sends what stands in the field. Only what answers such a wish is read out; everything else costs nothing but time.</summary>
    void AddQuestion()
    {
        if (!btn_send.Interactable) return;
        var (sent, known) = (Letters(answers.Content), stage.Wish.Answers.Select(clue => Clue.Text(Clue.Row(clue)!)).ToArray());
        var place = Array.FindIndex(known, answer => Letters(answer) == sent);
        AddMine(answers.Content);
        gameManager.soundManager.PlaySound(Sounds.MessageGoes);
        CloseField();
        if (place < 0)
        {
            var isNear = sent != "" && known.Append(Clue.Text(Clue.Row(stage.Wish.Clue)!)).Any(word => Letters(word).Contains(sent) || sent.Contains(Letters(word)));
            Run(ShowWrongAnswer(isNear ? [Chat.Near] : Chat.Elsewhere));
            return;
        }
        playerdata.livebroadinganswerrecords.Add(known[place]);
        gameManager.saveManager.SavePlayerData();
        stage.OrzReadQuestion(known[place], place);
        Leave();
    }

    /// <summary>A note that was dropped before the field was open.</summary>
    ClueRow? brought;

    string ITakesNotes.WhyNot(ClueRow clue) => LiveStream.WhyNoAnswer is { Length: > 0 } why ? why : answers.WhyNot(clue);
    void ITakesNotes.SetEnter() => answers.SetEnter();
    void ITakesNotes.SetExit() => answers.SetExit();

    /// <summary>Puts the note into the field, wherever in the chat it was dropped. The player still sends it.</summary>
    public void Drop(ClueRow clue)
    {
        if (answers.Object.Active) answers.Drop(clue); else brought = clue;
    }

    /// <summary>What counts of a text that may have been typed.</summary>
    static string Letters(string text) => string.Concat(text.Where(char.IsLetterOrDigit)).ToLowerInvariant();

    Routine ShowWrongAnswer(string[] reply)
    {
        yield return Say(reply.Select(line => new ChatLine(line, false, "")), pause: 1);
        OpenField();
    }

    bool IKey.Takes(Key key) => key is Key.Space or Key.Enter;

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Enter && btn_send.Object.Active) btn_send.Press(); else GoOn();
    }
}
