using Engine;

namespace Game.Tests;

public sealed class SoundTests : IDisposable
{
    readonly Robot robot = new();
    readonly SoundManager sound;

    public SoundTests() => sound = GameManager.Ready().soundManager;

    public void Dispose()
    {
        robot.Dispose();
        I18N.instance.setLanguage(LanguageCode.EN);
    }

    [Theory]
    [InlineData(LanguageCode.EN, "110000", "Sound/teach_en/3.ogg")]
    [InlineData(LanguageCode.CN, "110001", "Sound/event01_cn/3.ogg")]
    [InlineData(LanguageCode.TC, "110001", "Sound/event01_cn/3.ogg")]
    [InlineData(LanguageCode.FR, "110001", null)]
    [InlineData(LanguageCode.EN, "999999", null)]
    public void A_voice_comes_from_the_bank_of_its_chapter_and_language(LanguageCode language, string chapter, string? file)
    {
        I18N.instance.setLanguage(language);
        var clip = sound.GetEventSound(3, chapter);
        Assert.Equal(file, clip is null ? null : Path.GetRelativePath(Path.Combine(Resources.Root, "Resources"), clip.Path).Replace('\\', '/'));
        Assert.Equal(clip?.Length ?? 0, sound.PlayEventFinished(chapter, 3, false));
        Assert.False(sound.audiosource.IsPlaying, "only the length was asked for");
    }

    [Fact]
    public void The_words_after_a_failure_stay_the_same_from_the_third_on()
    {
        float[] lengths = [.. new[] { (1, 0), (2, 0), (3, 1), (5, 1) }.Select(call => sound.PlayFailed(call.Item1, call.Item2))];
        Assert.Equal(lengths[2], lengths[3]);
        Assert.Equal(4, lengths.Count(length => length > 0.5f));
        Assert.NotEqual(lengths[0], lengths[1]);
    }

    [Fact]
    public void The_action_after_an_effect_waits_for_a_voice_too()
    {
        bool done = false, never = false;
        var voice = sound.PlayEventFinished("110000", 3, true);
        sound.PlaySound(16, () => done = true);
        sound.PlaySound(999, () => never = true);
        robot.Wait(voice - 0.2);
        Assert.False(done);
        robot.Wait(0.5);
        Assert.True(done);
        Assert.False(never);
    }

    [Fact]
    public void Stop_ends_effects_and_the_ring_but_not_what_goes_on_below()
    {
        sound.PlaySoundLoop(2);
        sound.PlaySoundsLoop(44);
        sound.PlaySound(18);
        robot.Wait(60);
        Assert.True(sound.audiosource.IsPlaying, "it rings until someone answers");
        sound.Stop();
        Assert.False(sound.audiosource.IsPlaying);
        Assert.True(sound.audiosourceloop.IsPlaying);
        sound.StopLoop();
        Assert.False(sound.audiosourceloop.IsPlaying);
    }
}
