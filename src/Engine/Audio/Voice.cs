using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>One sound on its way to the device. It belongs to the sound thread; the game only calls <see cref="Stop"/>.</summary>
sealed unsafe class Voice(AudioChannel channel, AudioClip clip, bool loop, float from) : IDisposable
{
    const float BufferSeconds = 0.08f, FadeSeconds = 0.02f;

    readonly IEnumerator<ArraySegment<float>> parts = clip.Decode(loop, from);
    readonly float[] block = new float[clip.Rate / 100 * clip.Channels];     // a hundredth of a second
    SDL_AudioStream* stream;
    ArraySegment<float> part;
    float gain = channel.Gain, pitch = 1;
    bool ended;
    volatile bool stopped;

    public void Stop() => stopped = true;

    /// <summary>Passes the next moments of the sound to the device. Returns false when all of it was heard.</summary>
    public bool Feed(SDL_AudioDeviceID device)
    {
        if (stream is null && !TryConnect(device)) return false;
        var isPaused = channel.VoicePaused && gain == 0;        // a pause begins with a short fade
        if (isPaused && !stopped) return true;
        UpdatePitch();
        QueueSamples();
        var isHeardToEnd = ended && SDL_GetAudioStreamAvailable(stream) <= 0;
        if (isHeardToEnd) Dispose();
        return !isHeardToEnd;
    }

    void UpdatePitch()
    {
        if (pitch == channel.VoicePitch) return;
        pitch = channel.VoicePitch;
        SDL_SetAudioStreamFrequencyRatio(stream, pitch);
    }

    /// <summary>Passes on samples until the device has enough for the next moments.</summary>
    void QueueSamples()
    {
        var wantedBytes = (int)(BufferSeconds * clip.Rate) * clip.Channels * sizeof(float);
        while (!ended && SDL_GetAudioStreamQueued(stream) < wantedBytes)
        {
            var count = FillBlock();
            fixed (float* samples = block) SDL_PutAudioStreamData(stream, (nint)samples, count * sizeof(float));
            var hasFadedOut = stopped && gain == 0;
            ended = count < block.Length || hasFadedOut;
            if (ended) SDL_FlushAudioStream(stream);
        }
    }

    bool TryConnect(SDL_AudioDeviceID device)
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = clip.Channels, freq = clip.Rate };
        stream = SDL_CreateAudioStream(&format, null);
        if (stream is not null && SDL_BindAudioStream(device, stream)) return true;
        Log.Write("Sound does not play: " + SDL_GetError());
        Dispose();
        return false;
    }

    /// <summary>Fills the block with the next samples. Returns how many: at the end of the sound, fewer than fit in.</summary>
    int FillBlock()
    {
        var count = 0;
        while (count < block.Length)
        {
            if (part.Count == 0) part = ReadPart();
            if (part.Count == 0) break;
            var taken = Math.Min(part.Count, block.Length - count);
            part[..taken].CopyTo(block, count);
            part = part[taken..];
            count += taken;
        }
        ApplyVolume(block.AsSpan(0, count));
        return count;
    }

    /// <summary>Applies the volume to the samples. It moves gradually to that of the channel, so that it doesn't click.</summary>
    void ApplyVolume(Span<float> samples)
    {
        var targetGain = stopped ? 0 : channel.Gain;
        var maxChange = 1 / (FadeSeconds * clip.Rate);
        for (var i = 0; i < samples.Length; i++)
        {
            // The volume changes only with the first sample of a moment, so that left and right are equally loud.
            var isFirstOfMoment = i % clip.Channels == 0;
            if (isFirstOfMoment) gain += Math.Clamp(targetGain - gain, -maxChange, maxChange);
            samples[i] *= gain;
        }
    }

    /// <summary>Returns the next part of the sound; an empty one at its end.</summary>
    ArraySegment<float> ReadPart()
    {
        try
        {
            if (parts.MoveNext()) return parts.Current;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or ArgumentException or InvalidOperationException)
        {
            Log.Write($"Sound is damaged: {clip.Path} ({e.Message})");
        }
        return default;
    }

    public void Dispose()
    {
        if (stream is not null) SDL_DestroyAudioStream(stream);
        stream = null;
        parts.Dispose();
    }
}
