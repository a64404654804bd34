using static Game.Scenery;

namespace Game;

/// <summary>A scene of the prologue: of two lamps over the dark city, the smiling one goes out, the old one stays on.</summary>
public sealed class Scene08 : PrologueCanvas
{
    const float FrameTime = 0.2f;

    // See Blink. The last frame stays.
    const string OldLampFrames = "0000000101111", SmilingLampFrames = "111101111111010100";

    readonly SceneObject oldLamp = MakeOldLamp("on"), smilingLamp = MakeSmilingLamp("on");
    readonly SceneObject caption = Subtitle("^prologue_lamps");

    [Template("Canvas/Canvas08")]
    Scene08()
    {
        oldLamp.Alpha = 0;
        var sill = new Scenery(
            Piece("Canvas/windows"),
            Piece("Canvas/windows-last"),
            Piece("Canvas/sill"),
            MakeOldLamp("off"),
            MakeSmilingLamp("off"),
            oldLamp,
            smilingLamp);
        this.Fill().WithChildren(sill, caption);
    }

    /// <param name="state">"on" or "off".</param>
    static SceneObject MakeOldLamp(string state) => Piece("Canvas/deng1_" + state, 1030, 670, 500);
    static SceneObject MakeSmilingLamp(string state) => Piece("Canvas/deng2_" + state, 1540, 743, 677);

    protected override void Started()
    {
        gameManager.soundManager.PlaySoundLoop(Sounds.NightAir);
        ShowBetween(caption, from: 1, until: 3.5f);
        Run(Blink(oldLamp, OldLampFrames));
        Run(Blink(smilingLamp, SmilingLampFrames));
        Delay(5, () => OpenNext("Canvas09"));
    }

    /// <param name="frames">A character for each frame: 1 for on, 0 for off.</param>
    static Routine Blink(SceneObject lamp, string frames)
    {
        foreach (var frame in frames)
        {
            lamp.FadeTo(frame == '1' ? 1 : 0, 0.1f);
            yield return FrameTime;
        }
    }
}
