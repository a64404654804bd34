/*
 * Checks the lookups of DataManager against tables of a few rows. Each test adds rows to the
 * content fixture with With, then calls Load, which writes them to the fixture's folder and reads
 * them back through a DataManager, so rows added after Load would not be seen. The texts sit in
 * the static I18N.instance, which Load replaces and Dispose clears.
 */
using Engine;

namespace Game.Tests;

/// <summary>How the game looks up rows in its tables.</summary>
public class DataManagerTests : IDisposable
{
    readonly ContentFixture content = new();

    DataManager Load()
    {
        var story = content.Read();
        story.Write(content.Folder);
        I18N.instance = new I18N(story.Texts.ToTable());
        var manager = new DataManager { dataFolder = content.Folder };
        manager.LoadNow();
        return manager;
    }

    public void Dispose()
    {
        I18N.instance = null!; // the next test loads the real texts
        content.Dispose();
    }

    [Theory]
    [InlineData("lisa snyder", "110001", "1,3")]
    [InlineData("Who is LISA SNYDER?", "110001", "1,3")]
    [InlineData("lisa", "110001", "")]
    [InlineData("Lisa Snyder", "110002", "3")]
    public void The_browser_finds_pages_whose_word_was_typed(string typed, string chapter, string found)
    {
        using var robot = new Robot();
        GameManager.EnsureLoaded();        // searching needs a player
        // Rows 2 and 3 share word and picture, and only 3 is found; row 4 has no word and must not
        // match. The common row counts in both chapters, so 110002 finds 3 alone.
        content.With("pages", """
            - { ID: 1, method: Lisa Snyder }
            - { ID: 2, method: Lisa Snyder, pic: face }
            - { ID: 4 }
            """).With("chapters/common/pages", "- { ID: 3, method: Lisa Snyder, pic: face }");
        Assert.Equal(found, string.Join(',', Load().GetSearchResults(chapter, typed).Select(page => page.ID)));
    }

    [Fact]
    public void Rows_come_in_the_order_of_the_file_and_only_those_of_the_chapter()
    {
        content.With("goals", "- { ID: 3, contest: 1 }\n- { ID: 1, last: 2, contest: 1 }\n- { ID: 2, last: 2, contest: 1 }")
            .With("chapters/110002/goals", "- { ID: 4, contest: 1 }");
        var tables = Load();
        Assert.Equal([3u, 1u, 2u], tables.GetMissionItems("110001").Select(goal => goal.ID));
        // Goals 1 and 2 both carry last: 2, and the first in the file wins. Goal 4 has no last,
        // which gives an empty text.
        Assert.Equal("1", tables.GetLastMissionItem("110001"));
        Assert.Equal("", tables.GetLastMissionItem("110002"));
        Assert.Empty(tables.GetMissionItems(" 110001"));
    }

    [Fact]
    public void A_tracked_person_shows_once_any_clue_about_them_is_owned()
    {
        content.With("clues", "- { ID: 10, found: test }\n- { ID: 11, found: test }").With("tracking", "- { ID: 5, itemids: [10, 11] }");
        var tables = Load();
        var game = new GameManager();
        Assert.Empty(tables.GetShowSurveillanceItems("110001", byCamera: true));
        // Clue 10 stays missing, as one ID of itemids is enough. The lookup is not handed the
        // player and has to find the current one itself.
        game.player.playerdata.itemlist.Add("11");
        Assert.Single(tables.GetShowSurveillanceItems("110001", byCamera: true));
    }

    [Fact]
    public void Of_two_people_with_one_name_the_register_gives_the_last()
    {
        content.With("register", "- { id: 4, name0: Ann }\n- { id: 9, name0: Ann }").With("chapters/110002/register", "- { id: 12, name0: Ann }");
        var tables = Load();
        Assert.Equal((9, 0, 0), (tables.Get44ItemID("Ann", "110001"), tables.Get44ItemID("ann", "110001"), tables.Get44ItemID("Ann", "110003")));
    }

    [Fact]
    public void Loading_beside_the_game_ends_ready_or_with_a_reason()
    {
        // Has to come first, because it writes the files that the second manager reads.
        var good = Load();
        var bad = new DataManager { dataFolder = content.Folder };
        File.Delete(bad.GetDataConfigPath("data17"));
        var stage = new Stage(new HeadlessHost(64, 36));
        stage.Persistent.Add(bad.Object);
        // Loading advances as the stage steps. The limit of 300 turns a load that never ends into
        // a failed assertion instead of a hang.
        for (var i = 0; i < 300 && bad.Problem is null; i++) stage.Step();
        Assert.Contains("qoz_deploy_data17.data is missing", bad.Problem);
        Assert.True(good.IsReady);
        Assert.False(bad.IsReady);
    }
}
