using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>Two lamps on a sill over the dark city: the one that asks blinks and goes out, the old one is left on.</summary>
public sealed class Scene08 : PrologueCanvas
{
    const float Picture = 0.2f;

    // A letter for each picture: 1 on, 0 off. The last one stays.
    const string Deng1 = "0000000101111", Deng2 = "111101111111010100";

    SceneObject old = null!, asking = null!, txt = null!;

    protected override void Started()
    {
        gameManager.soundManager.PlaySoundLoop(Sounds.NightAir);
        Say(txt, 1, 3.5f);
        Run(Blink(old, Deng1));
        Run(Blink(asking, Deng2));
        Delay(5, () => GoOn("Canvas09"));
    }

    static Routine Blink(SceneObject lamp, string pictures)
    {
        foreach (var picture in pictures)
        {
            lamp.FadeTo(picture - '0', 0.1f);
            yield return Picture;
        }
    }

    [Template("Canvas/Canvas08")]
    static SceneObject Look()
    {
        var scene = new Scene08
        {
            old = Piece("Canvas/deng1_on", 1030, 670, 500), asking = Piece("Canvas/deng2_on", 1540, 743, 677),
            txt = Words("^prologue_lamps"),
        };
        scene.old.Alpha = 0;
        return scene.Fill().Holds(new Scenery(
            Piece("Canvas/windows"), Piece("Canvas/windows-last"), Piece("Canvas/sill"),
            Piece("Canvas/deng1_off", 1030, 670, 500), Piece("Canvas/deng2_off", 1540, 743, 677), scene.old, scene.asking), scene.txt);
    }
}
