using static Game.Scenery;

namespace Game;

/// <summary>The newsreader of the film. Her lips follow the voice clip, and she blinks now and then.</summary>
sealed class Newsreader : Component
{
    const float SilentTime = 4;

    readonly SceneObject closedEyes = Piece("Animation/event4_reader_blink"), mouth = Piece("Animation/event4_reader_talk");
    Lips? lips;

    public Newsreader() => this.Fill().WithChildren(
        Piece("Animation/event4_reader"),
        closedEyes.Hide(),
        mouth.Hide());

    /// <summary>Plays a voice clip, and returns how long it takes. Without a clip she moves her lips in silence.</summary>
    public float Say(AudioClip? voice)
    {
        var time = voice?.Length ?? SilentTime;
        gameManager.soundManager.Speak(voice);
        lips = new(voice, time);
        return time;
    }

    /// <summary>Stops the lips in the middle of a word.</summary>
    public void StopSpeaking() => lips = null;

    protected override void Started() => Run(Blink());

    protected override void Frame()
    {
        var isMouthOpen = lips is not null && lips.CurrentShape != Lips.Closed;
        var isBlinking = closedEyes.Active;     // the picture with the open mouth has open eyes, and would hide the closed ones
        mouth.Active = isMouthOpen && !isBlinking;
    }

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
