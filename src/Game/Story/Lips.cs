namespace Game;

/// <summary>Tells how far the mouth is open while a voice plays: "" (closed), "soft" or "loud".</summary>
public sealed class Lips(AudioClip? voice, float seconds)
{
    /// <summary>The shape of a mouth that is closed. The other shapes are "soft" and "loud".</summary>
    public const string Closed = "";

    const int SamplesPerSecond = 9;
    const float SoftFrom = 0.14f, LoudFrom = 0.5f;

    readonly double startTime = Clock.Now;
    readonly Task<float[]> loudness = Task.Run(() => voice?.Loudness(SamplesPerSecond) ?? []);

    /// <summary>The shape of the mouth at this moment: the louder the voice, the wider it is open.</summary>
    public string CurrentShape
    {
        get
        {
            var time = Clock.Now - startTime;
            if (time >= seconds) return Closed;
            var sample = (int)(time * SamplesPerSecond);
            var isAnalysed = Coroutine.TryAwait(loudness) && loudness.IsCompletedSuccessfully;      // doesn't wait in real time
            var hasSample = isAnalysed && sample < loudness.Result.Length;      // false for lines without a voice
            var volume = hasSample ? loudness.Result[sample] : EvenVolume(sample);
            return volume switch { < SoftFrom => Closed, < LoudFrom => "soft", _ => "loud" };
        }
    }

    /// <summary>A volume that rises and falls evenly, while the voice is being analysed and for lines without a voice.</summary>
    static float EvenVolume(int sample)
    {
        ReadOnlySpan<float> volumes = [0, 0.3f, 0.6f];      // closed, soft and loud
        const int samplesForEach = 2;
        return volumes[sample / samplesForEach % volumes.Length];
    }
}
