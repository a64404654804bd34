/*
 * Checks which track is heard and how loud it is, with Robot letting the time pass. A test asks
 * the MusicManager of the game for music, waits until the fades are over and reads Track and
 * Volume. Changing the track takes a fade out and a fade in, so tests wait 2.1 seconds for it, and
 * 1.1 for a change of volume alone.
 */
using Engine;

namespace Game.Tests;

public sealed class MusicTests : IDisposable
{
    readonly Robot robot = new();
    readonly GameManager game = GameManager.EnsureLoaded();
    readonly MusicManager music;

    public MusicTests()
    {
        music = game.musicManager;
        // Set before each test, since one of them lowers it to 0.1.
        Preferences.Set("musicvol", 0.8f);
    }

    public void Dispose() => robot.Dispose();

    string? Track => Path.GetFileNameWithoutExtension(music.audiosource.Clip?.Path);
    /// <summary>
    /// Rounded, so that the end of a fade can be compared with an exact number.
    /// </summary>
    float Volume => MathF.Round(music.audiosource.Volume, 2);

    [Theory]
    [InlineData(1, 3, "3")]
    [InlineData(2, 3, "20")]
    [InlineData(3, 3, "21")]
    [InlineData(5, 3, "22")]
    [InlineData(4, 3, "2")]
    [InlineData(2, 4, "1")]
    [InlineData(5, 8, "8")]
    public void The_desktop_sounds_different_as_the_story_goes_on(int progress, int asked, string heard)
    {
        // Has to be set before the music is asked for, because the story's progress decides which
        // track stands for number 3 or 4. Number 8 stays 8.
        game.player.playerdata.eventid = progress;
        music.PlayMusicLoop(asked, false);
        robot.Wait(2.1);
        Assert.Equal((heard, 0.8f), (Track, Volume));
        // Ten minutes later the same track must still be on.
        robot.Wait(600);
        Assert.Equal(heard, Track);
    }

    [Fact]
    public void A_new_track_waits_until_the_old_one_has_faded_and_the_last_one_asked_for_wins()
    {
        music.PlayMusicLoop(8, false);
        robot.Wait(2.1);
        music.PlayMusicLoop(7, false);
        robot.Wait(0.5);
        Assert.Equal("8", Track);
        // Half a second into the fade, about half of 0.8 is left. Track 7 hasn't begun, so asking
        // for 8 again must cancel it.
        Assert.InRange(Volume, 0.3f, 0.5f);
        music.PlayMusicLoop(8, false);
        robot.Wait(2.1);
        Assert.Equal(("8", 0.8f), (Track, Volume));
    }

    [Fact]
    public void Music_steps_back_for_voices_also_while_it_changes()
    {
        music.PlayMusicLoop(7, startsDucked: true);
        robot.Wait(2.1);
        Assert.Equal(0.15f, Volume);
        music.PlayMusicLoop(7, false);
        robot.Wait(2.1);
        Assert.Equal(0.15f, Volume); // already playing: nothing changes
        music.ResumeVol();
        robot.Wait(1.1);
        Assert.Equal(0.8f, Volume);

        music.PlayMusicLoop(8, false);
        // Comes while the tracks are changing, so the new one may only rise to 0.15.
        music.LowerVol(0.15f);
        robot.Wait(2.1);
        Assert.Equal(("8", 0.15f), (Track, Volume));
    }

    [Fact]
    public void It_stays_soft_until_all_who_speak_have_ended()
    {
        music.PlayMusicLoop(7, false);
        robot.Wait(2.1);
        music.LowerVol(0.15f, game);
        // Two speakers now hold the music down, one named by game and one without a name. The
        // lower level counts.
        music.LowerVol(0);
        robot.Wait(1.1);
        Assert.Equal(0, Volume);
        // Ends only the request without a name. The one of game remains, so IsDucked is still true
        // and the next track starts softly.
        music.ResumeVol();
        music.PlayMusicLoop(8, startsDucked: music.IsDucked);
        robot.Wait(2.1);
        Assert.Equal(("8", 0.15f), (Track, Volume));
        music.ResumeVol(game);
        robot.Wait(1.1);
        Assert.Equal(0.8f, Volume);
    }

    [Fact]
    public void Music_that_is_softer_than_the_voices_need_stays_as_it_is()
    {
        Preferences.Set("musicvol", 0.1f);
        music.PlayMusicLoop(7, startsDucked: true);
        music.LowerVol(0.15f);
        robot.Wait(2.1);
        // The level for voices is an upper limit: 0.1 is already below 0.15 and isn't raised to
        // it.
        Assert.Equal(0.1f, Volume);
    }

    [Fact]
    public void One_track_leads_to_the_next()
    {
        music.PlayNormalMusic(0, 8);
        robot.Wait(5);
        Assert.True(music.audiosource.IsPlaying);
        // Track 8 must follow by itself within the limit of 90; the extra 1.1 is for its fade in.
        robot.Until(() => Track == "8", 90).Wait(1.1);
        Assert.Equal(0.8f, Volume, 2);
    }

    [Fact]
    public void After_a_stop_it_is_quiet_until_music_is_asked_for()
    {
        music.PlayMusicLoop(8, false);
        robot.Wait(2.1);
        // PlayMusic gives way to music that is playing, unlike PlayMusicLoop, which replaces it.
        // After Stop the same call is heard.
        music.PlayMusic(7);
        robot.Wait(2.1);
        Assert.Equal("8", Track);

        music.Stop();
        robot.Wait(2.1);
        Assert.Equal((false, 0.8f), (music.audiosource.IsPlaying, Volume));
        music.PlayMusic(7);
        robot.Wait(2.1);
        Assert.Equal("7", Track);
    }
}
