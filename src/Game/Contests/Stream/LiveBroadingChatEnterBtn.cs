using Data;
using Engine;

namespace Game;

/// <summary>
/// The button on the desktop that opens the chat with ORZ. After the
/// player has left the show unfinished, it starts the show again.
/// </summary>
sealed class LiveBroadingChatEnterBtn : EnterButton, INoteTarget
{
    protected override bool ShouldShow => LiveStream.OnAir is not null || CanReturn;
    protected override bool CanOpen => LiveStream.OnAir is not null || Contest.IsDeskFree;
    /// <summary>True while the show is unfinished and doesn't run.</summary>
    static bool CanReturn =>
        !playerdata.iszhiboover && FindIds(RowName.WayOnAir).All(Clue.IsOwned) && gameManager.homeScene is { ArePanelsHidden: false };

    /// <summary>True while the button's label names the chat; false while it names the way back to the show.</summary>
    bool isLabelledChat = true;
    SceneObject unread = null!;
    readonly Text question = Label("", Theme.Body, Theme.Ink, TextAlign.Left, bold: true);

    /// <summary>True while the chat is closed and the player hasn't taken the clue that ORZ names there.</summary>
    static bool HasUnread =>
        LiveStream.OnAir is { NeedsAnswer: true } show && !Clue.IsOwned(show.Wish.Clue) && Windows.Find<LiveBroadingChatBox>() is null;

    /// <summary>The current question; "" while the large stage still shows it.</summary>
    static string CurrentQuestion
    {
        get
        {
            if (Windows.Find<LiveBroadcastingDialog2>() is not { ismax: false }) return "";
            return LiveStream.OnAir switch
            {
                { NeedsAnswer: true } show => LiveBroadcastingDialog2.Question(show.Wish),
                { WillVanAsk: true } show => show.SearchHint,
                _ => "",
            };
        }
    }

    internal override float CoveredHeight => base.CoveredHeight + (question.Content == "" ? 0 : question.Layout.Height + 12);

    /// <summary>Shows the question at the button while the open evidence box covers the panel of the show.</summary>
    protected override void Frame()
    {
        base.Frame();
        unread.Active = HasUnread;
        question.Content = CurrentQuestion;
        var isEvidenceBoxOpen = gameManager.homeScene is { Evidence.VisibleWidth: ItemBox.Breadth };
        question.Object.Active = isEvidenceBoxOpen;
        question.Object.Height = question.Layout.Height;
        UpdateCaption();
    }

    void UpdateCaption()
    {
        var opensChat = LiveStream.OnAir is not null;
        if (isLabelledChat == opensChat) return;
        isLabelledChat = opensChat;
        caption.SetText(opensChat ? "^orz_chat" : "^live_back");
    }

    protected override void Open()
    {
        if (LiveStream.OnAir is { } show) show.OpenChat(); else new LiveStream().Start();
    }

    string INoteTarget.RefusalReason(ClueRow clue)
    {
        if (LiveStream.NoAnswerReason is { Length: > 0 } reason) return reason;
        return Clue.IsPicture(clue) ? "^field_picture" : "";
    }

    /// <summary>Opens the chat and puts the note into its answer field.</summary>
    void INoteTarget.Drop(ClueRow clue)
    {
        Open();
        Windows.Find<LiveBroadingChatBox>()?.Drop(clue);
    }

    internal static LiveBroadingChatEnterBtn Look()
    {
        var button = new LiveBroadingChatEnterBtn();
        button.unread = Block(Theme.Danger, 11).Name("unread").FromTopRight(4, 4, 22, 22).Hide().Object;
        button.Build("^orz_chat", "liveBroadingchatEnterBtn", Group("streamer", Avatar(LiveBroadingChatBox.StreamerAvatar, 56).Fill(), button.unread), 112);
        button.WithChildren(button.question.FromBottomRight(0, 200, ItemBox.Breadth - 48, 0));
        return button.FromBottomRight(24, BottomMargin, 220, 168);
    }
}
