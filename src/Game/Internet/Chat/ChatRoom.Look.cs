using static Game.Crickle;
using static Game.Theme;

namespace Game;

partial class ChatRoom
{
    const float HeadHeight = 84, FootHeight = 92, Margin = 28, SignMargin = 14;

    readonly ScrollView chatRoom;

    /// <summary>Empty space above the first messages, so that the last one is always next to the text field.</summary>
    readonly SceneObject topSpacer = new SceneObject("above").At(0, 0, 0, 0);

    // The head, with the friend and the buttons.
    readonly Text chatName;
    readonly Text status = OneLine(size: Small, color: Page.Soft);
    readonly Panel onlineDot = new() { Radius = 5, TakesPointer = false, Visible = false };
    readonly Button toTopButton;
    readonly Button enlargeButton;

    // The text field, in which the player writes.
    readonly SceneObject composer;
    readonly Panel field = new() { Color = Page.Sheet, Radius = 28, Border = Page.Line, TakesPointer = false };
    readonly Text draft = OneLine(color: Page.Soft);
    readonly Image send = Icon("sent", 26, Page.Soft);

    readonly SceneObject trustGained = MakeTrustSign("^trust_up", "heart", Page.Accent);
    readonly SceneObject trustLost = MakeTrustSign("^trust_down", "warning", Rust);

    internal ChatRoom(ChatBox box, ChatList row, FriendRow friend, Account owner) : base(Margin, FootHeight, gap: 8)
    {
        this.box = box;
        this.row = row;
        this.friend = friend;
        this.owner = owner;
        var layout = new LayoutGroup { Stretches = true, Right = 18, Bottom = 20 };
        content = new SceneObject("content").With(layout).WithChildren(topSpacer);
        chatRoom = Scroll(content, brand: Page);
        chatName = OneLine(friend.personnikename, bold: true, brand: Page);
        toTopButton = IconButton("arrow-up", () => chatRoom.ScrollTo(0, 0.29f), brand: Page);
        enlargeButton = IconButton("search", Enlarge, brand: Page).Tooltip("^zoom", Side.Left);
        screenshotButton = MakeScreenshotButton();
        continueHint = OneLine("^call_continue", Small, Page.Accent, TextAlign.Right).Object;
        composer = MakeComposer();
        selectCanvas = Replies(Page);

        var isRecord = box.chatType == ChatType.Story;      // the player only reads it
        composer.Active = !isRecord;
        this.Name("chat_room").Fill().Hide().WithChildren(
            chatRoom.Fill(left: Margin, top: HeadHeight, right: 10, bottom: isRecord ? 0 : FootHeight),
            MakeHead().AlongTop(height: HeadHeight),
            composer.Fill(),
            selectCanvas.Anchor(0.5f, 0),
            trustGained,
            trustLost);
    }

    SceneObject MakeHead()
    {
        const float nameX = Margin + 68;
        return Block(Page.Sheet).Name("head").WithChildren(
            Face(friend.personavatar, friend.personnikename, 52).FromLeft(Margin),
            chatName.Name("chatName").FromLeft(nameX, 460, 32),
            onlineDot.FromTopLeft(nameX, 52, 10, 10),
            status.FromTopLeft(nameX + 18, 44, 300, 26),
            toTopButton.Name("btn_top").FromRight(16),
            enlargeButton.Name("btn_zoom").FromRight(64).Hide(),
            screenshotButton.FromRight(112),
            Rule(Page.Line).AlongBottom(height: 1));
    }

    SceneObject MakeComposer()
    {
        field.WithChildren(
            draft.Fill(left: 26, right: 70),
            continueHint.FromRight(70, 220, 30).Hide(),
            send.FromRight(24));
        return Group("composer", field.AlongBottom(bottom: 20, height: 56, sides: Margin));
    }

    /// <summary>Makes a sign below the head which says that the friend now trusts the player more or less.</summary>
    static SceneObject MakeTrustSign(string title, string icon, SKColor color)
    {
        var name = OneLine(title, Small, Page.Sheet, bold: true).Name("name");
        var why = OneLine("", Small, Page.Sheet).Name("Text");
        name.Fit = why.Fit = Fit.Both;
        var sign = Block(color, radius: 22).WithChildren(Icon(icon, 22, Page.Sheet), name, why);
        sign.Object.With(new LayoutGroup
        {
            Flow = Flow.Right, FitsAcross = true, CrossAlign = 0.5f, Spacing = 10, Left = 18, Right = 20, Top = 9, Bottom = 9,
        });
        return sign.FromTop(HeadHeight + SignMargin).Hide();
    }

    // --- status and draft --------------------------------------------------------------------------------------

    void SetOnlineType(bool online)
    {
        chatName.Object.Y = 13;     // makes room for the status below the name
        onlineDot.Visible = true;
        onlineDot.Color = online ? Page.Accent : Page.Soft;
        status.SetText(online ? "^chat_online" : "^chat_offline");
    }

    /// <summary>Shows that a message is being written: a friend's in the status, the player's in the text field.</summary>
    void ShowWriting(ChatMessage message)
    {
        if (!message.IsMine)
        {
            status.SetText("^write_ing");
            return;
        }
        draft.SetText(() => message.Preview);
        draft.Color = Page.Ink;
        draft.Type(ThinkingTime * 0.75f);
    }

    void EmptyField()
    {
        draft.SetText("");
        draft.Color = Page.Soft;
    }

    /// <summary>Highlights the text field to ask for a click.</summary>
    void HighlightField(bool on)
    {
        field.Border = on ? Page.Accent : Page.Line;
        field.BorderWidth = on ? 2 : 1;
        send.Color = on ? Page.Accent : Page.Soft;
    }

    // --- answers -----------------------------------------------------------------------------------------------

    float spaceForSign, spaceForAnswers;        // above and below the messages

    protected override void ReserveSpace(float height)
    {
        spaceForAnswers = height;
        PlaceMessages();
    }

    /// <summary>Places the messages between the head and the text field, without the space that is reserved there.</summary>
    void PlaceMessages() =>
        chatRoom.Fill(left: Margin, top: HeadHeight + spaceForSign, right: 10, bottom: FootHeight + spaceForAnswers);

    /// <summary>True if no message has to be scrolled into view: there is still empty space above the first one.</summary>
    bool AreAllMessagesVisible => topSpacer.Height > 0;

    /// <summary>Reserves space above the messages for a trust sign, so that it covers none of them.</summary>
    void ReserveSpaceForSign(float height)
    {
        var addedHeight = height - spaceForSign;
        spaceForSign = height;
        PlaceMessages();
        // A live chat shows its newest message. Afterwards the player may be reading another, which stays in place.
        if (!box.chatOver || AreAllMessagesVisible) ScrollToEnd();
        else chatRoom.Offset += addedHeight;
    }

    protected override void OnAnswered(string id)
    {
        var line = Tables.LiveMessages[id];
        var reason = line.judeg;
        if (reason != "") ShowTrustSign(isGained: line.TrustType != 0, reason);
    }

    /// <summary>Shows for a while that the friend now trusts the player more or less, and why.</summary>
    void ShowTrustSign(bool isGained, string reason)
    {
        var (sign, otherSign) = isGained ? (trustGained, trustLost) : (trustLost, trustGained);
        otherSign.KillTweens();
        otherSign.Active = false;
        sign.Find("Text")!.Get<Text>()!.SetText(reason);
        sign.KillTweens();
        sign.Active = true;
        Stage.Current.Arrange();        // fits the sign's height to its new text
        ReserveSpaceForSign(sign.Height + 2 * SignMargin);
        SlideIn(sign);
        if (!isGained) Run(ShakeTrustLost());
        var shownTime = 2 * I18N.ReadingTime(reason);
        sign.FadeTo(0, 0.3f).After(shownTime).Then(() =>
        {
            sign.Active = false;
            ReserveSpaceForSign(0);
        });
    }

    /// <summary>Lets a trust sign appear below the head.</summary>
    static void SlideIn(SceneObject sign)
    {
        const float shownY = -HeadHeight - SignMargin;
        sign.Alpha = 0;
        sign.Y = shownY + 24;
        sign.FadeTo(1, 0.2f);
        sign.MoveYTo(shownY, 0.25f).With(Eases.OutBack);
    }

    Routine ShakeTrustLost()
    {
        yield return 0.25f;
        foreach (var x in new[] { 9, -9, 9, 0 }) yield return trustLost.MoveXTo(x, 0.06f);
    }

    /// <summary>Shows that nothing more can be written here or, in the player's own chats, to whom in a disguise.</summary>
    void ShowClosed()
    {
        var canWriteInDisguise = box.chatType == ChatType.Own && Home.Dock.CanDisguise;
        if (canWriteInDisguise)
        {
            draft.Style = draft.Style with { Size = Small, Wrap = true };
            draft.SetText(Weizhuang.PartnerToWrite);
        }
        else draft.SetText("^frd_over");
        // These two buttons help to read the chat again.
        toTopButton.Object.Active = true;
        enlargeButton.Object.Active = true;
        var isSignShown = spaceForSign > 0;
        if (isSignShown) MoveSignToField();
    }

    /// <summary>Moves the trust sign to the text field, now unused: above the messages it could cover a clue.</summary>
    void MoveSignToField()
    {
        foreach (var sign in new[] { trustGained, trustLost }) sign.FromBottomLeft(Margin + 6, (FootHeight - sign.Height) / 2);
        ReserveSpaceForSign(0);
    }

    protected override void ScrollToEnd()
    {
        if (!Object.ActiveInTree) return;
        Stage.Current.Arrange();
        var time = box.chatOver ? 0 : 0.2f;
        // The spacer fills what few messages leave free, so that the last one is next to the text field.
        // The content's height includes the spacer, which is therefore added again.
        var free = MathF.Max(0, chatRoom.Object.Height - content.Height + topSpacer.Height);
        if (free != topSpacer.Height) topSpacer.SizeTo(0, free, time);
        chatRoom.ScrollToLast(time);
    }
}
