using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Makes channels heard. One thread decodes a little ahead of the device and glides the volumes; the system
/// mixes. Until <see cref="Open"/>, and on a computer without sound, playing costs nothing.
/// </summary>
public static unsafe class AudioDevice
{
    static readonly List<Voice> started = [];
    static readonly AutoResetEvent wake = new(false);
    static volatile bool open;

    /// <summary>Call it after the window is there; it returns at once and the device opens beside the game.</summary>
    public static void Open()
    {
        if (open) return;
        open = true;
        new Thread(Run) { IsBackground = true, Name = "sound", Priority = ThreadPriority.AboveNormal }.Start();
    }

    internal static Voice? Start(AudioChannel channel, AudioClip clip, bool loop, float from)
    {
        if (!open) return null;
        var voice = new Voice(channel, clip, loop, from);
        lock (started) started.Add(voice);
        wake.Set();
        return voice;
    }

    static void Run()
    {
        SDL_AudioDeviceID device = 0;
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (device == 0)
        {
            Log.Write("No sound: " + SDL_GetError());
            open = false;
            return;
        }

        var voices = new List<Voice>();
        while (true)
        {
            lock (started)
            {
                voices.AddRange(started);
                started.Clear();
            }
            voices.RemoveAll(voice => !voice.Feed(device));
            wake.WaitOne(voices.Count > 0 ? 10 : Timeout.Infinite);
        }
    }
}
