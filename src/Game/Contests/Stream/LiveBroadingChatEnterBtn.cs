namespace Game;

/// <summary>The button that opens the chat with ORZ, or starts the show again after the player has left it.</summary>
sealed class LiveBroadingChatEnterBtn : EnterButton, INoteTarget
{
    const float Size = 112;

    /// <summary>The red dot for unread words.</summary>
    readonly SceneObject unread = Block(Theme.Danger, radius: 11);

    /// <summary>The current question, beside the button.</summary>
    readonly Text question = Label("", Theme.Body, Theme.Ink, TextAlign.Left, bold: true);

    /// <summary>Text key of the button's label, which names the chat or the way to the show.</summary>
    string shownCaption = "";

    internal LiveBroadingChatEnterBtn()
    {
        const float questionWidth = ItemBox.Breadth - 48;       // a little less than the evidence box, over which it lies
        var picture = Group("streamer",
            Avatar(LiveBroadingChatBox.StreamerAvatar, radius: Size / 2).Fill(),
            unread.Name("unread").FromTopRight(4, 4, 22, 22).Hide());
        Build("^orz_chat", "liveBroadingchatEnterBtn", picture, Size);
        this.FromBottomRight(24, BottomMargin, 220, 168).WithChildren(
            question.FromBottomRight(right: 0, bottom: 200, questionWidth, height: 0));     // Frame sets its height
    }

    protected override bool ShouldShow => LiveStream.OnAir is not null || CanReturn;
    protected override bool CanOpen => LiveStream.OnAir is not null || Contest.IsDeskFree;

    /// <summary>True while the show is unfinished and doesn't run.</summary>
    static bool CanReturn =>
        !LiveStream.IsFinished
        && FindIds(RowName.WayOnAir).All(Clue.IsOwned)
        && gameManager.homeScene is { ArePanelsHidden: false };

    /// <summary>True while the chat is closed and the player hasn't taken the clue that ORZ names there.</summary>
    static bool HasUnread =>
        LiveStream.OnAir is { NeedsAnswer: true } show
        && !Clue.IsOwned(show.Wish.Clue)
        && Windows.Find<LiveBroadingChatBox>() is null;

    /// <summary>The current question; "" while the large stage still shows it.</summary>
    static string CurrentQuestion
    {
        get
        {
            if (Windows.Find<LiveBroadcastingDialog2>() is not { IsLarge: false }) return "";
            return LiveStream.OnAir switch
            {
                { NeedsAnswer: true } show => LiveBroadcastingDialog2.Question(show.Wish),
                { WillVanAsk: true } show => show.SearchHint,
                _ => "",
            };
        }
    }

    internal override float CoveredHeight
    {
        get
        {
            var questionHeight = question.Content == "" ? 0 : question.Layout.Height + 12;
            return base.CoveredHeight + questionHeight;
        }
    }

    /// <summary>Shows the question at the button while the open evidence box covers the panel of the show.</summary>
    protected override void Frame()
    {
        base.Frame();
        unread.Active = HasUnread;
        question.Content = CurrentQuestion;
        var evidenceWidth = gameManager.homeScene?.Evidence?.VisibleWidth;
        var isEvidenceBoxOpen = evidenceWidth == ItemBox.Breadth;       // not while it slides in or out
        question.Object.Active = isEvidenceBoxOpen;
        question.Object.Height = question.Layout.Height;
        UpdateCaption();
    }

    void UpdateCaption()
    {
        var key = CaptionKey;
        if (key == shownCaption) return;
        shownCaption = key;
        caption.SetText(key);
    }

    static string CaptionKey
    {
        get
        {
            if (LiveStream.OnAir is not null) return "^orz_chat";
            return LiveStream.HasBegun ? "^live_back" : "^live_visit";
        }
    }

    protected override void Open()
    {
        if (LiveStream.OnAir is { } show) show.OpenChat();
        else new LiveStream().Start();
    }

    string INoteTarget.RefusalReason(ClueRow clue)
    {
        var reason = LiveStream.NoAnswerReason;
        if (reason != "") return reason;
        return Clue.IsPicture(clue) ? "^field_picture" : "";
    }

    /// <summary>Opens the chat and puts the note into its answer field.</summary>
    void INoteTarget.Drop(ClueRow clue)
    {
        Open();
        Windows.Find<LiveBroadingChatBox>()?.Drop(clue);
    }
}
