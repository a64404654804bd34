namespace Game;

/// <summary>The conversation with one friend: a record to read, or a live chat in which the player chooses the answers.</summary>
sealed partial class ChatRoom : Dialogue
{
    // The bad endings of a live chat.
    const int PartnerLeft = 1, PlayerBlocked = 2;

    const float ThinkingTime = 1, NextFriendLine = 1.5f, HintAfter = 5;

    readonly ChatBox box;
    readonly ChatList row;
    readonly FriendRow friend;
    readonly Account owner;

    ChatMessage? previousMessage;
    ChatLabelInfo? newestLabel;
    bool isAnswerInField;       // the text field already shows the player's only answer, to be read before it is sent

    // --- a live chat -------------------------------------------------------------------------------------------

    /// <summary>Starts a live chat at a line.</summary>
    public void StartChat(string firstLine)
    {
        SetOnlineType(online: true);
        toTopButton.Object.Active = false;      // a live chat stays at its end
        said = row.Messages;      // the conversation adds its lines to the friend's list of messages
        Run(Converse(firstLine));
    }

    protected override (float Next, float Hint) Delays => (Next: NextFriendLine, Hint: HintAfter);

    protected override Line Read(string id)
    {
        var line = Tables.LiveMessages[id];
        return new(line.replyType, line.replyBtn, line.EndType, line.title);
    }

    protected override Routine Say(string id)
    {
        var message = Message(id);
        // The player has already read an answer in the field before sending it; see WaitForClick.
        if (!isAnswerInField)
        {
            ShowWriting(message);
            yield return ThinkingTime;
        }
        isAnswerInField = false;
        EmptyField();
        Add(message, isLive: true);
        yield return Until(() => newestLabel is not { IsLoading: true });
        row.ShowLast();
        SetOnlineType(online: true);        // in place of "writing"
        ScrollToEnd();
    }

    protected override Routine WaitForClick(string? answer)
    {
        if (answer is not null)
        {
            ShowWriting(Message(answer));       // the player reads the answer before sending it
            isAnswerInField = true;
        }
        HighlightField(on: true);
        yield return base.WaitForClick(answer);
        HighlightField(on: false);
    }

    /// <summary>Shows a message at once that a friend is still typing; otherwise continues the chat.</summary>
    public override void GoOn()
    {
        if (newestLabel is { IsLoading: true }) newestLabel.ShowReply();
        else base.GoOn();
    }

    protected override Routine End(int how)
    {
        var failed = how is PartnerLeft or PlayerBlocked;
        if (failed)
        {
            yield return 2;
            Add(ChatMessage.Notice(how == PartnerLeft ? "^frd_underLine" : "^pull_black"));
            SetOnlineType(online: false);
        }
        else
        {
            playerdata.AddCamChatInfo(row.ID, row.Messages);      // keeps the chat, to be read again
            gameManager.saveManager.SavePlayerData();
        }
        ShowClosed();
        box.ChatOver();
        if (failed) ExplainFailure();
        else ShowUntakenClues();
    }

    /// <summary>Schedules the comment on a failed chat, with the chat on paper and the player's last mistake.</summary>
    void ExplainFailure()
    {
        // After an answer that lost the friend's trust (TrustType 0), the column "judeg" says why.
        var lines = row.Messages.Select(Tables.LiveMessages.GetValueOrDefault);
        var lastMistake = lines.LastOrDefault(line => line is { TrustType: 0, judeg: not "" });
        TaskFailed.FailedTalk = (Said: PrintChat(), Why: lastMistake?.judeg ?? "^talk_lost");
        // The desktop keeps this, because the player may have closed the window by then.
        Home.PendingConsequences.Schedule(1, [new(ConsequenceKind.Comment, "chat")]);
    }

    /// <summary>The chat on paper, as evidence looks: the friend and all written messages.</summary>
    ProofPaper PrintChat()
    {
        var title = new ProofLine(ProofKind.Title, friend.personnikename, Face: friend.personavatar);
        var messages = row.Messages.Select(Message).Where(message => message.Kind == ChatMessage.Kinds.Text);
        var lines = messages.Select(message => new ProofLine(ProofKind.Text, message.Content.Text, IsByOwner: message.IsMine));
        return new(PaperKind.Chat, [title, .. lines]);
    }

    // --- a record ----------------------------------------------------------------------------------------------

    /// <summary>Shows all messages that were written so far.</summary>
    public void ShowRecord()
    {
        if (row.Messages.Count == 0) return;
        if (DateOf(row.Messages[0]) is { } date) Add(ChatMessage.Notice(date));
        foreach (var id in row.Messages) Add(Message(id));
        // In other people's chats, finding the clues is up to the player.
        if (box.chatType != ChatType.Story) ShowUntakenClues();
        EnableScreenshot();
        ShowClosed();
    }

    /// <summary>Opens an enlarged copy of the record.</summary>
    void Enlarge()
    {
        const float width = 820, margin = 36;
        ScalePanel.Open(width, copy: MakeCopy, onClose: RefreshContent);

        SceneObject MakeCopy()
        {
            var copy = new ChatRoom(box, row, friend, owner);
            copy.ShowRecord();
            var paper = new Panel { Color = Crickle.Page.Ground, Radius = 12 };
            var layout = new LayoutGroup { Left = margin, Right = margin, Top = 12, Bottom = margin };
            return new SceneObject("sheet").With(paper).With(layout).At(0, 0, width, 0).WithChildren(
                copy.content.At(0, 0, width - 2 * margin, 0));
        }
    }

    /// <summary>Rebuilds the record, so that it shows the clues taken from its enlarged copy.</summary>
    public void RefreshContent()
    {
        foreach (var line in content.Children.Where(line => line != topSpacer).ToArray()) line.Destroy();
        previousMessage = null;
        ShowRecord();
    }

    /// <summary>Points out clues that the player still has to take.</summary>
    void ShowUntakenClues()
    {
        UntakenCluesNotice.AddTo(content);
        ScrollToEnd();
    }

    /// <summary>The date of the last message that has one.</summary>
    public string Date => row.Messages.Select(DateOf).LastOrDefault(date => !string.IsNullOrEmpty(date)) ?? "";

    /// <summary>The date of a recorded message, which is its title; null for notices and lines of live chats.</summary>
    static string? DateOf(string id) =>
        Tables.RecordedMessages.GetValueOrDefault(id) is { IsNotice: false } message ? message.title : null;

    public ChatMessage Message(string id)
    {
        if (Tables.RecordedMessages.TryGetValue(id, out var record)) return ChatMessage.Of(record);
        return ChatMessage.Of(Tables.LiveMessages[id], friend, owner);
    }

    /// <param name="isLive">True for a message written just now: it fades in, and a friend's is typed first.</param>
    void Add(ChatMessage message, bool isLive = false)
    {
        newestLabel = null;
        if (message.Kind == ChatMessage.Kinds.Notice) content.Add(ChatLabelInfo.Notice(message.Content.Text));
        else AddBubble(message, isLive);
        previousMessage = message;
        ScrollToEnd();
    }

    void AddBubble(ChatMessage message, bool isLive)
    {
        var isAfterNotice = previousMessage is null or { Kind: ChatMessage.Kinds.Notice };
        var follows = !isAfterNotice && previousMessage!.IsMine == message.IsMine;        // the author of both is the same
        newestLabel = new ChatLabelInfo(message, follows, canCollect: box.chatOver);
        content.Add(newestLabel);
        if (isLive && !message.IsMine) newestLabel.StartTyping();
        else newestLabel.Show();
        if (!isLive) return;
        newestLabel.AnimateIn();
        if (message.IsMine) gameManager.soundManager.PlaySound(Sounds.MessageGoes);
    }
}
