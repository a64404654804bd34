using Engine;

namespace Game;

/// <summary>How a voice moves the mouth, from moment to moment: not at all, "soft" or "loud".</summary>
public sealed class Lips(AudioClip? voice, float seconds)
{
    const int PerSecond = 9;
    const float Soft = 0.14f, Loud = 0.5f;

    readonly double began = Clock.Now;
    readonly Task<float[]> loudness = Task.Run(() => voice?.Loudness(PerSecond) ?? []);

    public string Now
    {
        get
        {
            var time = Clock.Now - began;
            if (time >= seconds) return "";
            var at = (int)(time * PerSecond);
            // Until it is known, and for lines without a voice, one speaks evenly.
            var loud = loudness.IsCompletedSuccessfully && at < loudness.Result.Length ? loudness.Result[at] : at / 2 % 3 * 0.3f;
            return loud < Soft ? "" : loud < Loud ? "soft" : "loud";
        }
    }
}
