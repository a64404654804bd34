using static Game.Scenery;

namespace Game;

/// <summary>A scene of the prologue: two police officers wait at a door. The resident opens and is safe, so they leave.</summary>
public sealed class Scene06 : PrologueCanvas
{
    const float OpenAngle = 80, LaterZoom = 1.25f;

    readonly DoorLeaf doorLeaf = new("Canvas/door_leaf");
    readonly SceneObject light = Piece("Canvas/door_light");
    readonly SceneObject police = Piece("Canvas/police"), policeLit = Piece("Canvas/police_lit");
    readonly SceneObject caption = Subtitle("^prologue_door");
    readonly Scenery corridor;

    [Template("Canvas/Canvas06")]
    Scene06()
    {
        light.Alpha = 0;
        policeLit.Alpha = 0;
        corridor = new(
            Piece("Canvas/door"),
            light,
            Piece("Canvas/tenant"),
            doorLeaf.InDrawing(1280, 507, 352, 706),
            police,
            policeLit) { ZoomCenter = 600 };
        this.Fill().WithChildren(corridor, caption);
    }

    protected override void Started()
    {
        gameManager.soundManager.PlaySoundLoop(Sounds.NightAir);
        corridor.Prepare(LaterZoom);
        ShowBetween(caption, from: 1, until: 4);
        Run(Open());
    }

    Routine Open()
    {
        yield return 2.4f;
        gameManager.soundManager.PlayAudioClip(Resources.Sound("Sound/film/door"));
        yield return 0.3f;
        light.FadeTo(1, 1);
        policeLit.FadeTo(1, 1);
        yield return Tween.Value(doorLeaf, 0, OpenAngle, 1.4f, angle => doorLeaf.Angle = angle).With(Eases.InOutQuad);
        yield return 0.9f;
        // A cut to some time later, when the officers have left.
        police.Active = false;
        policeLit.Active = false;
        corridor.Zoom = LaterZoom;
        yield return 2;
        OpenNext("Canvas07");
    }
}
