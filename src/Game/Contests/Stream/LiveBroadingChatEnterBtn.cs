using Engine;

namespace Game;

/// <summary>ORZ can be written to as long as he is on air.</summary>
sealed class LiveBroadingChatEnterBtn : EnterButton
{
    protected override bool IsWanted => LiveStream.OnAir is not null;
    protected override bool StaysInReach => true;
    protected override void Open() => LiveStream.OnAir?.ShowHiTalk();

    internal static LiveBroadingChatEnterBtn Look()
    {
        var place = new LiveBroadingChatEnterBtn();
        place.Draw("^orz_chat", "liveBroadingchatEnterBtn", Avatar(LiveBroadingChatBox.Streamer, 56).Object, 112);
        return place.Pin(1, 0).At(-24, 24, 220, 168);
    }
}
