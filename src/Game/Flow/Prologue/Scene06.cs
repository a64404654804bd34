using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>Two in uniform wait before a door. It opens, somebody stands in the light, and they aren't needed.</summary>
public sealed class Scene06 : PrologueCanvas
{
    SceneObject open = null!, person = null!, police = null!, policeLit = null!, txt = null!;

    protected override void Started()
    {
        gameManager.soundManager.PlaySoundLoop(Sounds.NightAir);
        Say(txt, 1, 4);
        Run(Open());
    }

    Routine Open()
    {
        yield return 2.4f;
        gameManager.soundManager.PlayAudioClip(Resources.Sound("Sound/film/door"));
        yield return 0.3f;
        open.FadeTo(1, 0.5f);
        policeLit.FadeTo(1, 0.5f);
        yield return 0.4f;
        person.FadeTo(1, 1);
        yield return 1.6f;
        police.Active = false;
        policeLit.FadeTo(0, 0.5f);
        yield return 2.3f;
        GoOn("Canvas07");
    }

    [Template("Canvas/Canvas06")]
    static SceneObject Look()
    {
        var scene = new Scene06
        {
            open = Piece("Canvas/door_open"), person = Piece("Canvas/tenant"),
            police = Piece("Canvas/police"), policeLit = Piece("Canvas/police_lit"),
            txt = Words("^prologue_door"),
        };
        scene.open.Alpha = scene.person.Alpha = scene.policeLit.Alpha = 0;
        return scene.Fill().Holds(new Scenery(Piece("Canvas/door"), scene.open, scene.person, scene.police, scene.policeLit), scene.txt);
    }
}
