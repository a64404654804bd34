using Engine;

namespace Game;

/// <summary>ORZ can be written to as long as he is on air.</summary>
sealed class LiveBroadingChatEnterBtn : EnterButton
{
    protected override bool IsWanted => LiveStream.OnAir is not null;
    protected override bool StaysInReach => true;
    int told;

    /// <summary>Open evidence covers the clock: then it stands here.</summary>
    protected override void Frame()
    {
        base.Frame();
        var left = LiveStream.OnAir is { ClockRuns: true } && gameManager.homeScene is { Evidence.Shown: > 0 } ? playerdata.livebroadinglefttime : 0;
        if (left == told) return;
        told = left;
        caption.Say(() => left == 0 ? I18N.Say("^orz_chat") : $"{I18N.Say("^orz_chat")} {left}s");
    }

    protected override void Open() => LiveStream.OnAir?.ShowHiTalk();

    internal static LiveBroadingChatEnterBtn Look()
    {
        var place = new LiveBroadingChatEnterBtn();
        place.Draw("^orz_chat", "liveBroadingchatEnterBtn", Avatar(LiveBroadingChatBox.Streamer, 56).Object, 112);
        return place.Pin(1, 0).At(-24, 24, 220, 168);
    }
}
