using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>The newsreader: her mouth follows her voice, and now and then she blinks.</summary>
sealed class Newsreader : Component
{
    readonly SceneObject eye = Piece("Animation/event4_reader_blink").Hide(), mouth = Piece("Animation/event4_reader_talk").Hide();
    Lips? lips;

    public Newsreader() => Object.Fill().Holds(Piece("Animation/event4_reader"), eye, mouth);

    /// <summary>Tells how long it takes; without a voice, as long as one reads.</summary>
    public float Say(AudioClip? voice)
    {
        var time = voice?.Length ?? 4;
        gameManager.soundManager.PlayAudioClip(voice);
        lips = new(voice, time);
        return time;
    }

    /// <summary>Stops in the middle of a word.</summary>
    public void Hush() => lips = null;

    protected override void Started() => Run(Blink());

    protected override void Frame() => mouth.Active = lips is { Now: not "" } && !eye.Active;

    Routine Blink()
    {
        while (true)
            foreach (var open in new[] { 3, 2, 4 })
            {
                yield return open;
                eye.Active = true;
                yield return 0.1f;
                eye.Active = false;
            }
    }
}
