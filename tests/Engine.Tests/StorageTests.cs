/*
 * Checks what the game keeps in the player's folder: files replaced with a backup, the log, the
 * lock and the preferences. xUnit makes a new instance for each test, so each gets a temporary
 * folder through LIGHT_HOME, and Dispose puts the variable back and deletes the folder.
 * Preferences are static and outlive the instance, so the tests call StartAgain to have them read
 * from disk again.
 */
namespace Engine.Tests;

public sealed class StorageTests : IDisposable
{
    readonly string home = Directory.CreateTempSubdirectory("light").FullName;
    /// <summary>
    /// Field initializers run before the constructor's body, so this still sees the value from
    /// outside.
    /// </summary>
    readonly string? before = Environment.GetEnvironmentVariable("LIGHT_HOME");

    public StorageTests() => Environment.SetEnvironmentVariable("LIGHT_HOME", home);

    public void Dispose()
    {
        Environment.SetEnvironmentVariable("LIGHT_HOME", before);
        Directory.Delete(home, true);
    }

    string InHome(string name) => Path.Combine(home, name);

    [Fact]
    public void A_file_is_replaced_whole_and_the_previous_one_kept()
    {
        var save = InHome("save");
        SafeFile.Write(save, "one"u8, save + ".bak");
        SafeFile.Write(save, "two"u8, save + ".bak");
        // The third write shows that the backup moves along: it holds "two", no longer "one".
        SafeFile.Write(save, "three"u8, save + ".bak");
        Assert.Equal(("three", "two"), (File.ReadAllText(save), File.ReadAllText(save + ".bak")));

        Directory.CreateDirectory(save + ".new"); // nothing can be written beside it
        // The failure has to come before either file is touched, or the backup would already hold
        // "three".
        Assert.ThrowsAny<Exception>(() => SafeFile.Write(save, "four"u8, save + ".bak"));
        Assert.Equal(("three", "two"), (File.ReadAllText(save), File.ReadAllText(save + ".bak")));
    }

    [Fact]
    public void A_log_that_cannot_be_written_does_not_stop_the_game()
    {
        Log.Write("in the folder before");
        Environment.SetEnvironmentVariable("LIGHT_HOME", Directory.CreateDirectory(InHome("locked")).FullName);
        Directory.CreateDirectory(InHome("locked/log.txt"));
        Log.Write("first");
        // Nothing is asserted: the test passes if no call throws, including one that follows a
        // failure.
        Log.Write("second");
    }

    [Fact]
    public void A_folder_belongs_to_one_run_of_the_game() =>
        Assert.Equal((true, false), (UserFolder.TryLock(), UserFolder.TryLock()));

    [Fact]
    public void Preferences_survive_a_start()
    {
        Preferences.Set("name", "灯 \"light\"");
        Preferences.Set("volume", 0.25f);
        Preferences.Set("language", 2);
        Preferences.Set("gone", 1);
        Preferences.Delete("gone");
        StartAgain();
        Assert.Equal("灯 \"light\"", Preferences.Text("name"));
        Assert.Equal(0.25f, Preferences.Float("volume"));
        Assert.Equal(2, Preferences.Int("language"));
        Assert.False(Preferences.Has("gone"));
        Assert.Equal(7, Preferences.Int("gone", 7));
    }

    /// <summary>
    /// An object cut short, an empty file, and valid JSON that is a list instead of an object.
    /// </summary>
    [Theory]
    [InlineData("{\"language\":")]
    [InlineData("")]
    [InlineData("[1, 2]")]
    public void Damaged_preferences_are_set_aside_and_the_game_goes_on(string damaged)
    {
        File.WriteAllText(InHome("preferences.json"), damaged);
        Assert.Equal(-1, Preferences.Int("language", -1));
        Preferences.Set("language", 1);
        StartAgain();

        Assert.Equal(1, Preferences.Int("language", -1));
        // Single also demands that the damaged file was set aside just once, with its content
        // unchanged.
        Assert.Equal(damaged, File.ReadAllText(Directory.GetFiles(home, "preferences.json.damaged*").Single()));
        Assert.Contains("preferences.json", File.ReadAllText(InHome("log.txt")));
    }

    [Fact]
    public void Preferences_that_another_program_holds_lose_nothing()
    {
        Preferences.Set("volume", 0.25f);
        StartAgain();
        // After StartAgain the file hasn't been read yet, so this value is set while the stored
        // volume is out of reach. Both must be there in the end.
        using (new FileStream(InHome("preferences.json"), FileMode.Open, FileAccess.ReadWrite, FileShare.None)) Preferences.Set("language", 2);
        Directory.CreateDirectory(InHome("preferences.json.new"));      // and then they can't be written
        Preferences.Save();
        Directory.Delete(InHome("preferences.json.new"));
        StartAgain();
        Assert.Equal((0.25f, 2), (Preferences.Float("volume"), Preferences.Int("language")));
    }

    /// <summary>Preferences are read again when the player's folder is another one.</summary>
    void StartAgain()
    {
        // Saved first, as values held only in memory would be lost when another folder is read.
        Preferences.Save();
        var other = Directory.CreateDirectory(InHome("other")).FullName;
        Environment.SetEnvironmentVariable("LIGHT_HOME", other);
        // Any access will do: it makes Preferences notice the other folder. Without it, the
        // variable would be back at home before anyone looked, and nothing would be read again.
        Preferences.Has("");
        Environment.SetEnvironmentVariable("LIGHT_HOME", home);
    }
}
