using static Game.Scenery;

namespace Game;

/// <summary>A scene of the prologue: an empty chair, while the moonlight moves over the floor.</summary>
public sealed class Scene07 : PrologueCanvas
{
    readonly SceneObject caption = Subtitle("^prologue_chair");
    readonly Scenery room = new(Piece("Canvas/chair")) { Pan = -0.15f };

    [Template("Canvas/Canvas07")]
    Scene07() => this.Fill().WithChildren(room, caption);

    protected override void Started()
    {
        room.PanTo(0.15f, 6);
        ShowBetween(caption, from: 1, until: 3.5f);
        Delay(5, () => OpenNext("Canvas08"));
    }
}
