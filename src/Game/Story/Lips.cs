using Engine;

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

    public string CurrentShape
    {
        get
        {
            var time = Clock.Now - startTime;
            if (time >= seconds) return Closed;
            var sample = (int)(time * SamplesPerSecond);
            var isAnalysed = Coroutine.TryAwait(loudness) && loudness.IsCompletedSuccessfully && sample < loudness.Result.Length;
            var volume = isAnalysed ? loudness.Result[sample] : EvenVolume(sample);
            return volume switch { < SoftFrom => Closed, < LoudFrom => "soft", _ => "loud" };
        }
    }

    /// <summary>Moves the mouth evenly while the voice is being analysed, and for lines without a voice.</summary>
    static float EvenVolume(int sample)
    {
        var step = sample / 2 % 3;      // closed, soft, loud, for two samples each
        return step * 0.3f;
    }
}
