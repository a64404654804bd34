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
            // While the voice is being analysed, and for lines without one, the mouth moves evenly.
            var evenStep = sample / 2 % 3;
            var isAnalysed = Coroutine.TryAwait(loudness) && loudness.IsCompletedSuccessfully && sample < loudness.Result.Length;
            var volume = isAnalysed ? loudness.Result[sample] : evenStep * 0.3f;
            return volume switch { < SoftFrom => Closed, < LoudFrom => "soft", _ => "loud" };
        }
    }
}
