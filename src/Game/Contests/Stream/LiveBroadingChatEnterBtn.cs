using Engine;

namespace Game;

/// <summary>ORZ can be written to as long as he is on air.</summary>
sealed class LiveBroadingChatEnterBtn : EnterButton
{
    protected override bool IsWanted => LiveStream.OnAir is not null;
    protected override bool StaysInReach => true;
    int told;
    SceneObject unread = null!;

    /// <summary>He has said where to look, or would if somebody listened.</summary>
    static bool HasNews => LiveStream.OnAir is { Waits: true } show && !Clue.Owned(show.Wish.Clue) && Windows.Find<LiveBroadingChatBox>() is null;

    /// <summary>Open evidence covers the clock: then it stands here.</summary>
    protected override void Frame()
    {
        base.Frame();
        unread.Active = HasNews;
        var left = LiveStream.OnAir is { ClockRuns: true } && gameManager.homeScene is { Evidence.Shown: > 0 } ? playerdata.livebroadinglefttime : 0;
        if (left == told) return;
        told = left;
        caption.Say(() => left == 0 ? I18N.Say("^orz_chat") : $"{I18N.Say("^orz_chat")} {left}s");
    }

    protected override void Open() => LiveStream.OnAir?.ShowHiTalk();

    internal static LiveBroadingChatEnterBtn Look()
    {
        var place = new LiveBroadingChatEnterBtn();
        place.unread = Block(Theme.Danger, 11).Name("unread").Pin(1, 1).At(-4, -4, 22, 22).Hide().Object;
        place.Draw("^orz_chat", "liveBroadingchatEnterBtn", Group("streamer", Avatar(LiveBroadingChatBox.Streamer, 56).Fill(), place.unread), 112);
        return place.Pin(1, 0).At(-24, Foot, 220, 168);
    }
}
