using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Plays the channels' sounds. One thread decodes a little ahead of the device and smooths the volumes;
/// the system mixes. Until <see cref="Open"/>, and on a computer without sound, playing costs nothing.
/// </summary>
public static unsafe class AudioDevice
{
    static readonly List<Voice> newVoices = [];
    static readonly AutoResetEvent wake = new(false);
    static volatile bool isOpen;

    /// <summary>Opens the device in the background. Call it after the window exists.</summary>
    public static void Open()
    {
        if (isOpen) return;
        isOpen = true;
        new Thread(FeedVoices) { IsBackground = true, Name = "sound", Priority = ThreadPriority.AboveNormal }.Start();
    }

    /// <summary>Lets the sound thread play a clip. Returns null if there is no device.</summary>
    internal static Voice? Start(AudioChannel channel, AudioClip clip, bool loop, float from)
    {
        if (!isOpen) return null;
        var voice = new Voice(channel, clip, loop, from);
        lock (newVoices) newVoices.Add(voice);
        wake.Set();
        return voice;
    }

    /// <summary>The work of the sound thread: opens the device, and passes it the sounds that play.</summary>
    static void FeedVoices()
    {
        SDL_AudioDeviceID device = 0;
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (device == 0)
        {
            Log.Write("No sound: " + SDL_GetError());
            isOpen = false;
            return;
        }

        var voices = new List<Voice>();
        while (true)
        {
            lock (newVoices)
            {
                voices.AddRange(newVoices);
                newVoices.Clear();
            }
            voices.RemoveAll(voice => !voice.Feed(device));
            wake.WaitOne(voices.Count > 0 ? 10 : Timeout.Infinite);
        }
    }
}
