using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>Where somebody sat. The moon moves on over the floor.</summary>
public sealed class Scene07 : PrologueCanvas
{
    readonly SceneObject txt = Words("^prologue_chair");
    Scenery room = null!;

    protected override void Started()
    {
        room.LookTo(0.15f, 6);
        Say(txt, 1, 3.5f);
        Delay(5, () => GoOn("Canvas08"));
    }

    [Template("Canvas/Canvas07")]
    static SceneObject Look()
    {
        var scene = new Scene07 { room = new Scenery(Piece("Canvas/chair")) { Look = -0.15f } };
        return scene.Fill().Holds(scene.room, scene.txt);
    }
}
