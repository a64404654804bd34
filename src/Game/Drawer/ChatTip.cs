using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>A notice of a new chat message. A click opens the player's own chats.</summary>
sealed class ChatTip : Component
{
    const float Width = 420, Height = 128, BlockSeconds = 8, SlideTime = 0.5f;

    /// <summary>Place of the notice to the right of the screen.</summary>
    const float HiddenX = Width + 40;

    /// <summary>Darkens and blocks everything else.</summary>
    readonly Panel shade = new() { Color = SKColors.Black.WithAlpha(150) };
    readonly SceneObject notice;
    readonly SceneObject facePlace = Group("avatar");
    readonly Text senderLabel = OneLine("", bold: true, brand: Page);
    readonly Text recipientLabel = OneLine("", Small, Page.Accent);
    readonly Text subjectLabel = OneLine("", Small, Page.Soft);
    readonly Panel count = Badge("1");
    bool isClosed;

    [Template("Chat/chatTip")]
    ChatTip()
    {
        notice = Group("notice", MakeCard().Fill());
        this.Fill().WithChildren(
            shade.Fill().Hide(),
            notice.Pin(1, 0.5f).At(HiddenX, -120, Width, Height));
    }

    SceneObject MakeCard()
    {
        const float textLeft = 116, textRight = 60;
        var card = new Panel { Color = Page.Ground, Radius = 14, Shadow = 28 }.WithChildren(
            facePlace.FromLeft(20, 76, 76),
            recipientLabel.AlongTop(top: 14, height: 26, left: textLeft, right: textRight),
            senderLabel.AlongTop(top: 42, height: 32, left: textLeft, right: textRight),
            subjectLabel.AlongTop(top: 80, height: 28, left: textLeft, right: textRight),
            count.FromBottomRight(18, 16),
            IconButton("close", HideChat, 36, Page.Soft).Name("btn_close").FromTopRight(8, 8));
        return card.Object.OnClick(OpenChat);
    }

    /// <summary>Fills the notice and slides it in. Called once for each notice.</summary>
    /// <param name="isforce">True to darken and block everything else for some seconds.</param>
    public void ShowChatTip(string avatar, string from, string content, bool isforce)
    {
        isClosed = false;
        shade.Object.Active = isforce;
        if (isforce) Delay(BlockSeconds, HideCover);
        Object.ToFront();
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.CricketChirps);
        facePlace.WithChildren(Face(avatar, from, 76));
        recipientLabel.SetText("^chattip_to", playerdata.nickname);
        senderLabel.SetText(from);
        subjectLabel.SetText(content);
        notice.MoveXTo(-24, SlideTime);
    }

    void HideCover() => shade.Object.Active = false;

    /// <summary>Opens the chats and closes the notice; works once for each notice.</summary>
    public void OpenChat()
    {
        if (isClosed) return;
        HideChat();
        Windows.Open<ChatLogin>().ChatBoxLogin(playerdata.chatLoginID, ChatType.Own, "", "");
    }

    public void HideChat()
    {
        isClosed = true;
        HideCover();
        notice.MoveXTo(HiddenX, SlideTime);
    }

    public void Addcount()
    {
        var number = count.Object.GetBelow<Text>().First();
        number.Content = (int.Parse(number.Content) + 1).ToString();
    }

    [Sample]
    static void Sample() => Show(isforce: false);

    [Sample(":forced")]
    static void Urgent() => Show(isforce: true);

    static void Show(bool isforce)
    {
        var tip = Templates.Create<ChatTip>(Home.AlertLayer);
        tip.ShowChatTip("gil", "Gil", "^oldchat_last1", isforce);
        tip.Addcount();
    }
}
