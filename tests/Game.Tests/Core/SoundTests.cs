/*
 * Checks which voice SoundManager finds for a line, how long it tells callers to wait, and what
 * each of its two stop calls ends. Voices are looked up among the real sound files, and lengths
 * stand for clips where the manager returns nothing else.
 */
using Engine;

namespace Game.Tests;

public sealed class SoundTests : IDisposable
{
    readonly Robot robot = new();
    readonly SoundManager sound;

    public SoundTests() => sound = GameManager.EnsureLoaded().soundManager;

    public void Dispose()
    {
        robot.Dispose();
        // The language belongs to the whole process and would carry over into the next test.
        I18N.instance.setLanguage(LanguageCode.EN);
    }

    static string Voices => Path.Combine(Resources.Root, "Resources", "Sound");

    /// <summary>Number of any line that has a voice; the builder renumbers them whenever lines are added or removed.</summary>
    static int Spoken(string bank) =>
        int.Parse(Path.GetFileNameWithoutExtension(Directory.GetFiles(Path.Combine(Voices, bank)).Order().First()));

    [Theory]
    [InlineData(LanguageCode.EN, "110000", "teach_en")]
    [InlineData(LanguageCode.CN, "110001", "event01_cn")]
    [InlineData(LanguageCode.TC, "110001", "event01_cn")]
    [InlineData(LanguageCode.FR, "110001", null)]
    [InlineData(LanguageCode.EN, "999999", null)]
    public void A_voice_comes_from_the_bank_of_its_chapter_and_language(LanguageCode language, string chapter, string? bank)
    {
        I18N.instance.setLanguage(language);
        // Where no voice is expected, the number still comes from a real bank, so that the null is
        // due to the language or the chapter and not to an unknown line.
        var spoken = Spoken(bank ?? "event01_en");
        var clip = sound.GetEventSound(spoken, chapter);
        Assert.Equal(bank is null ? null : Path.Combine(Voices, bank, $"{spoken}.ogg"), clip?.Path);
        // With false as the last argument the voice is not played. Without a clip the length is 0,
        // so a caller doesn't wait.
        Assert.Equal(clip?.Length ?? 0, sound.PlayEventFinished(chapter, spoken, false));
        Assert.False(sound.audiosource.IsPlaying, "only the length was asked for");
    }

    [Fact]
    public void The_words_after_a_failure_stay_the_same_from_the_third_on()
    {
        float[] lengths = [.. new[] { (1, 0), (2, 0), (3, 1), (5, 1) }.Select(call => sound.PlayFailed(call.Item1, call.Item2))];
        Assert.Equal(lengths[2], lengths[3]);
        // Above half a second means that each call found a real clip.
        Assert.Equal(4, lengths.Count(length => length > 0.5f));
        Assert.NotEqual(lengths[0], lengths[1]);
    }

    [Fact]
    public void The_action_after_an_effect_waits_for_a_voice_too()
    {
        bool done = false, never = false;
        var voice = sound.PlayEventFinished("110000", Spoken("teach_en"), true);
        sound.PlaySound(Sounds.MenuClick, () => done = true);
        sound.PlaySound(999, () => never = true);
        // This ends 0.2 before the voice does, and the next wait ends 0.3 after it.
        robot.Wait(voice - 0.2);
        Assert.False(done);
        robot.Wait(0.5);
        Assert.True(done);
        Assert.False(never);
    }

    [Fact]
    public void Stop_ends_effects_and_the_ring_but_not_what_goes_on_below()
    {
        sound.PlaySoundLoop(Sounds.CallRings);
        sound.PlaySoundsLoop(Sounds.NightCafe);
        sound.PlaySound(Sounds.Title);
        robot.Wait(60);
        Assert.True(sound.audiosource.IsPlaying, "it rings until someone answers");
        sound.Stop();
        Assert.False(sound.audiosource.IsPlaying);
        Assert.True(sound.audiosourceloop.IsPlaying);
        // The looping sound has a source of its own, which Stop leaves alone.
        sound.StopLoop();
        Assert.False(sound.audiosourceloop.IsPlaying);
    }
}
