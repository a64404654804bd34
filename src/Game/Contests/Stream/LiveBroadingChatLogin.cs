using Engine;
using static Game.LiveBroadingChatBox;
using static Game.Theme;

namespace Game;

/// <summary>The window that shows a ringing phone until ORZ answers, and then opens the chat.</summary>
public sealed class LiveBroadingChatLogin : CustomDialog
{
    const float AvatarSize = 132;

    SceneObject ringingAvatar = null!, beads = null!;

    protected override void AfterShowSize() => Run(StartLoad());

    Routine StartLoad()
    {
        yield return 0.5f;
        ringingAvatar.MoveYTo(0, 0.5f);
        yield return ringingAvatar.ScaleTo(1.3f, 0.5f);
        yield return 0.5f;
        yield return beads.RotateTo(-1440, 2).With(Eases.InOutCirc);
        Hide();
        LiveStream.OnAir?.OpenChat();
    }

    [Template("Livebroadcasting/livebroadingchatLogin"), Sample(Chapter = "110005", After = 2.4f)]
    static SceneObject Look()
    {
        var login = new LiveBroadingChatLogin { width = 520, height = 480 };
        login.beads = new SceneObject("img_logocircle").At(0, 0, AvatarSize + 44, AvatarSize + 44);
        // Beads in a circle, some of them lit, so that the rotation is visible.
        const float radius = (AvatarSize + 32) / 2;
        for (var i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 6);
            var color = i < 4 ? Brand.Accent.WithAlpha((byte)(255 - 50 * i)) : Brand.Line;
            login.beads.Add(Block(color, 6).At(sin * radius, cos * radius, 12, 12).Object);
        }
        login.ringingAvatar = Group("logo", login.beads, Avatar(StreamerAvatar, AvatarSize / 2).At(0, 0, AvatarSize, AvatarSize)).At(0, 60, AvatarSize, AvatarSize);
        return Window(login, "^orz_chat", icon: "comment", color: Brand.Ground, content: [Group("body", login.ringingAvatar).At(0, 34, 0, 0), OneLine("^orz_ringing", Title, Brand.Ink, TextAlign.Center).AlongBottom(bottom: 34, height: 40, sides: 24)]).At(-240, 0);
    }
}
