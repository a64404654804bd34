/*
 * Checks how sound clips decode and how a channel plays them, using a single two-second tone. The
 * decoding tests read samples straight from the clip, while the channel tests move time by hand
 * with Clock.Advance and then ask the channel whether and where it is playing. No test has to wait
 * for real playback, so a minute of pause costs nothing.
 */
namespace Engine.Tests;

public class AudioTests
{
    static readonly AudioClip tone = AudioClip.Load(Fixture("tone.ogg"))!; // 440 Hz for 2 s: ends where it began

    static string Fixture(string name) => Path.Combine(AppContext.BaseDirectory, "Fixtures", name);

    [Fact]
    public void The_length_of_a_clip_is_known_without_playing_it() => Assert.Equal(2f, tone.Length, 4);

    /// <summary>
    /// The slice takes twenty values, ten for each of the two seconds, and would throw if there
    /// were fewer.
    /// </summary>
    [Fact]
    public void An_even_tone_is_equally_loud_from_its_beginning_to_its_end() =>
        Assert.All(tone.Loudness(10)[..20], loud => Assert.InRange(loud, 0.9f, 1));

    [Fact]
    public void A_missing_or_damaged_clip_is_none()
    {
        var damaged = Path.GetTempFileName();
        // Forty bytes keep a real beginning but no sound, so loading has to fail on the content
        // and not on a missing file.
        File.WriteAllBytes(damaged, File.ReadAllBytes(Fixture("tone.ogg"))[..40]);
        Assert.Null(AudioClip.Load(damaged));
        Assert.Null(AudioClip.Load(Fixture("none.ogg")));
        File.Delete(damaged);
    }

    [Fact]
    public void Sounds_end_with_the_games_clock()
    {
        var channel = new AudioChannel();
        channel.Play(tone, loop: true);
        channel.PlayOneShot(tone);
        Clock.Advance(100);
        Assert.True(channel.IsPlaying, "a loop goes on");

        // Playing null ends the loop but leaves one-shots alone, so silence here proves that the
        // one-shot had ended by itself.
        channel.Play(null);
        Assert.False(channel.IsPlaying, "the one-shot is over");

        channel.PlayOneShot(tone);
        Clock.Advance(1);
        channel.PlayOneShot(tone);
        // The one-shots run from 0 to 2 and from 1 to 3 seconds; the checks fall at 2.5 and 3.1.
        Clock.Advance(1.5);
        Assert.True(channel.IsPlaying, "the second one-shot overlaps the first");
        Clock.Advance(0.6);
        Assert.False(channel.IsPlaying);

        channel.Play(tone);
        channel.PlayOneShot(tone);
        channel.Stop();
        Assert.False(channel.IsPlaying);
    }

    [Fact]
    public void A_song_is_paused_moved_and_slowed()
    {
        var channel = new AudioChannel();
        channel.Play(tone, from: 0.5f);
        Clock.Advance(0.5);
        channel.Pause();
        Clock.Advance(60);
        Assert.Equal(1, channel.Position, 0.001f);
        Assert.True(channel.IsPlaying);
        channel.Resume();
        channel.Pitch = 0.5f;
        Clock.Advance(1);
        Assert.Equal(1.5f, channel.Position, 0.001f);
        channel.Position = 0.2f;
        Clock.Advance(0.2);
        Assert.Equal(0.3f, channel.Position, 0.001f);
        // At half pitch 3.5 seconds move the song by 1.75, from 0.3 to 2.05. That is just past its
        // end, where the channel lets go of the clip.
        Clock.Advance(3.5);
        Assert.Null(channel.Clip);
    }

    [Theory, InlineData(1.5f), InlineData(1.71f), InlineData(1.99f)]
    public void A_sound_can_be_moved_close_to_its_end(float from)
    {
        var rest = Decode(from);
        Assert.Equal(Decode(0)[^rest.Length..], rest, (a, b) => Math.Abs(a - b) < 0.001f);
        Assert.Equal(2 - from, rest.Length / 44100f, 0.001f);

        static float[] Decode(float from)
        {
            var samples = new List<float>();
            for (var parts = tone.Decode(loop: false, from); parts.MoveNext();) samples.AddRange(parts.Current);
            return [.. samples];
        }
    }

    [Fact]
    public void A_loop_joins_without_a_step()
    {
        var samples = new List<float>();
        // A loop has no end, so the count stops it after three seconds, well past the join at two.
        for (var parts = tone.Decode(loop: true); samples.Count < 3 * 44100 && parts.MoveNext();) samples.AddRange(parts.Current);

        // A sine of amplitude 0.5 at 440 Hz changes by at most 0.031 from one sample to the next.
        // A click at the join would be far steeper than twice that.
        var steepest = 0.5f * 440 * 2 * MathF.PI / 44100;
        var step = samples.Zip(samples.Skip(1), (a, b) => Math.Abs(a - b)).Max();
        Assert.InRange(step, 0, steepest * 2);
    }
}
