using static Game.LiveBroadingChatBox;
using static Game.Theme;

namespace Game;

/// <summary>The window that shows a ringing phone until ORZ answers, and then opens the chat.</summary>
public sealed class LiveBroadingChatLogin : CustomDialog
{
    const float AvatarSize = 132, CircleSize = AvatarSize + 44, BeadSize = 12;
    const int BeadCount = 12, LitBeads = 4;

    /// <summary>Height of the avatar above the middle of the window: at first, and while it rings.</summary>
    const float FirstY = 94, RingingY = 34;

    readonly SceneObject beads = new("img_logocircle");
    readonly SceneObject avatar;

    [Template("Livebroadcasting/livebroadingchatLogin"), Sample(Chapter = "110005", After = 2.4f)]
    LiveBroadingChatLogin()
    {
        width = 520;
        height = 480;
        AddBeads();
        avatar = Group("logo",
            beads.At(0, 0, CircleSize, CircleSize),
            Avatar(StreamerAvatar, radius: AvatarSize / 2).At(0, 0, AvatarSize, AvatarSize));
        Window(this, "^orz_chat", icon: "comment", color: Brand.Ground, content:
        [
            avatar.At(0, FirstY, AvatarSize, AvatarSize),
            OneLine("^orz_ringing", Title, Brand.Ink, TextAlign.Center).AlongBottom(bottom: 34, height: 40, sides: 24),
        ]);
        this.At(-240, 0);
    }

    /// <summary>Adds beads in a circle, some of them lit, so that the rotation is visible.</summary>
    void AddBeads()
    {
        const float radius = (CircleSize - BeadSize) / 2;
        for (var i = 0; i < BeadCount; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2 * MathF.PI / BeadCount);
            var isLit = i < LitBeads;
            var color = isLit ? Brand.Accent.WithAlpha((byte)(255 - 50 * i)) : Brand.Line;
            beads.Add(Block(color, radius: BeadSize / 2).At(sin * radius, cos * radius, BeadSize, BeadSize));
        }
    }

    protected override void AfterShowSize() => Run(Ring());

    Routine Ring()
    {
        yield return 0.5f;
        avatar.MoveYTo(RingingY, 0.5f);
        yield return avatar.ScaleTo(1.3f, 0.5f);
        yield return 0.5f;
        yield return beads.RotateTo(-4 * 360, 2).With(Eases.InOutCirc);
        Hide();
        LiveStream.OnAir?.OpenChat();
    }
}
