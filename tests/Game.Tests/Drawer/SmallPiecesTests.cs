/*
 * Tests small things that need no case: the checks and helpers of StringExtension, the title bar
 * and the choice of a player. The text functions are called directly, while the two windows are
 * opened and read by the robot.
 */
using Engine;

namespace Game.Tests;

public sealed class SmallPiecesTests
{
    [Theory]
    [InlineData("night.desk+1@posthorn.example", true)]
    [InlineData("night@posthorn", false)]
    [InlineData("to night@posthorn.example", false)]
    public void Only_a_whole_text_is_a_mail_address(string text, bool isOne) =>
        Assert.Equal(isOne, StringExtension.IsEmail(text));

    /// <summary>
    /// The number needs eleven digits and a known beginning; 139 is accepted, 154 and 184 are not.
    /// The line break at the end is there because `$` in a .NET pattern also matches just before a
    /// final one.
    /// </summary>
    [Theory]
    [InlineData("13912345678", true)]
    [InlineData("15412345678", false)]
    [InlineData("18412345678", false)]
    [InlineData("1391234567", false)]
    [InlineData("139123456789", false)]
    [InlineData("13912345678\n", false)]
    public void Only_a_whole_text_is_a_mobile_number(string text, bool isOne) =>
        Assert.Equal(isOne, StringExtension.IsMobilePhone(text));

    [Fact]
    public void Addresses_are_found_anywhere_in_a_text()
    {
        Assert.True(StringExtension.IsIP("from 10.0.0.255 at nine"));
        Assert.True(StringExtension.IsIP("256.1.1.1"));     // it contains 56.1.1.1
        // Three numbers are not enough for an address.
        Assert.False(StringExtension.IsIP("10.0.256"));
        Assert.True(StringExtension.IsDomain("see defoss.nine."));
        Assert.False(StringExtension.IsDomain("defoss"));
    }

    [Fact]
    public void Texts_are_joined_filled_and_digested()
    {
        Assert.Equal("ab", StringExtension.Concat("a", "", "b"));
        Assert.Equal("9 pm", StringExtension.Format("{0} pm", 9));
        // "x2" writes each byte as two small hexadecimal digits, keeping a leading zero, so 16
        // bytes give 32 characters.
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", StringExtension.ConvertToMD5("abc", "x2"));
    }

    [Fact]
    public void The_title_bar_says_the_time_and_the_box_whom_they_look_for()
    {
        using var robot = Open();
        Windows.Open<BkTitle>();
        robot.Wait(0.3);
        Assert.Contains(I18N.Say("^text_crim") + "100", robot.Words);
        Assert.Contains("TUK-35468", robot.Words);
        robot.See(DateTime.Now.ToString("d"));
    }

    /// <summary>
    /// The names are separated by semicolons, and the part after the last one is the chosen player.
    /// "Ida;Wim;" ends with an empty part, so nobody is chosen.
    /// </summary>
    [Theory]
    [InlineData("Ida;;Wim", "Wim")]
    [InlineData("Ida;Wim;", "")]
    public void Of_those_who_play_here_the_last_is_chosen_until_another_is(string players, string chosen)
    {
        using var robot = Desk.Open();
        // Stored before the window opens, which takes its players from here.
        Preferences.Set("players", players);
        var profiles = Windows.Open<Profiles>();
        Assert.Equal(chosen, profiles.currentusername);
        robot.Wait(0.3).Click("useritem-Ida").Wait(0.3);
        // A click moves the selection, so no other row stays selected.
        Assert.Equal(["Ida"], profiles.Object.GetBelow<UserItem>().Where(row => row.isselected).Select(row => row.un));
        Preferences.Delete("players");
    }
}
