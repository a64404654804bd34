using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>The newsreader of the film. Her lips follow the voice clip, and she blinks now and then.</summary>
sealed class Newsreader : Component
{
    readonly SceneObject closedEyes = Piece("Animation/event4_reader_blink").Hide(), mouth = Piece("Animation/event4_reader_talk").Hide();
    Lips? lips;

    public Newsreader() => Object.Fill().WithChildren(Piece("Animation/event4_reader"), closedEyes, mouth);

    /// <summary>Plays a voice clip. Returns its length, or 4 seconds if there is none.</summary>
    public float Say(AudioClip? voice)
    {
        var time = voice?.Length ?? 4;
        gameManager.soundManager.PlayAudioClip(voice);
        lips = new(voice, time);
        return time;
    }

    /// <summary>Stops the lips in the middle of a word.</summary>
    public void StopSpeaking() => lips = null;

    protected override void Started() => Run(Blink());

    protected override void Frame() => mouth.Active = lips is { CurrentShape: not "" } && !closedEyes.Active;

    Routine Blink()
    {
        while (true)
            foreach (var openSeconds in new[] { 3, 2, 4 })
            {
                yield return openSeconds;
                closedEyes.Active = true;
                yield return 0.1f;
                closedEyes.Active = false;
            }
    }
}
