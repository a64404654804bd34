/*
 * Checks how a table of texts is read and how a text is made ready for display. Most tests pass a
 * small table to Text, which builds an I18N from it, sets the language and asks for a key. Two
 * more follow names through layout and label, and the last one checks that the language is kept in
 * the preferences.
 */
using Engine;

namespace Game.Tests;

public class I18NTests
{
    /// <summary>
    /// The argument file is the content of the table, not a path: rows of cells divided by tabs,
    /// with the column names in the first row.
    /// </summary>
    static string Text(string file, LanguageCode language, string key, params string[] parameters)
    {
        var texts = new I18N(file);
        // The language outlives the instance, so it is set on each call and no test depends on the
        // one before.
        texts.setLanguage(language);
        return texts.getValue(key, parameters);
    }

    const string header = "key\tCN\tEN\tTC\n";

    /// <summary>
    /// An empty cell gives a space, but a cell that isn't there gives the message. Of two rows with
    /// one key the first counts. Columns are found by name, and a note above the header hides them
    /// all.
    /// </summary>
    [Theory]
    [InlineData(header + "^a\t灯\tlamp\t", "CN:灯 EN:lamp TC: ")]
    [InlineData(header + "^a\t灯", "CN:灯 EN:Translation missing for ^a TC:Translation missing for ^a")]
    [InlineData(header + "^a\t灯\tlamp\t燈\n^a\t火\tfire\t火", "CN:灯 EN:lamp TC:燈")]
    [InlineData("\r\nkey\tEN\tnotes\tCN\r\r#^a\tno\r^a\tlamp\t灯", "CN:灯 EN:lamp TC:Translation missing for ^a")]
    [InlineData("# a note\n" + header + "^a\t灯\tlamp\t燈", "CN:Translation missing for ^a EN:Translation missing for ^a TC:Translation missing for ^a")]
    public void A_key_has_one_text_per_language(string file, string expected) =>
        Assert.Equal(expected, string.Join(" ", new[] { LanguageCode.CN, LanguageCode.EN, LanguageCode.TC }.Select(code => $"{code}:{Text(file, code, "^a")}")));

    /// <summary>
    /// A placeholder without a parameter stays as it is. A parameter that looks like a key isn't
    /// looked up: "^b" must not become "wrong".
    /// </summary>
    [Theory]
    [InlineData("one\\ntwo", "one\ntwo")]
    [InlineData("Hello {0}", "Hello {0}")]
    [InlineData("Hello {0}", "Hello Ann", "Ann")]
    [InlineData("Hello {0}", "Hello ^b", "^b")]
    [InlineData("Hello {1}", "Hello {1}", "Ann")]
    public void Placeholders_are_filled_and_line_breaks_made(string text, string expected, params string[] parameters) =>
        Assert.Equal(expected, Text($"key\tEN\n^a\t{text}\n^b\twrong", LanguageCode.EN, "^a", parameters));

    [Fact]
    public void A_name_filled_in_is_no_markup()
    {
        var text = Text("key\tEN\n^a\t<b>Hello {0}</b>", LanguageCode.EN, "^a", "<size=90>Ann");
        // The tag from the table is gone and the one in the name is still text. U+2060 is an
        // invisible word joiner, removed to compare only what is seen.
        Assert.Equal("Hello <size=90>Ann", new TextLayout(text, new TextStyle()).Plain.Replace("\u2060", ""));
    }

    [Theory]
    [InlineData("^home08")]
    [InlineData("<b>Ann</b>")]
    [InlineData("Ann")]
    public void A_name_shown_alone_is_the_name(string name)
    {
        var label = Kit.Label(I18N.EscapeInput(name));
        Assert.Equal(name, label.Layout.Plain.Replace("\u2060", ""));
        label.Object.Destroy();
    }

    [Fact]
    public void Keys_are_exact()
    {
        Assert.Equal("", Text(header, LanguageCode.EN, ""));
        // Keys aren't trimmed, so a leading space makes another key.
        Assert.Equal("Translation missing for  ^a", Text("key\tEN\n^a\tlamp", LanguageCode.EN, " ^a"));
    }

    [Fact]
    public void The_language_is_remembered_by_name()
    {
        new I18N("").setLanguage("TC");
        Assert.Equal("TC", Preferences.Text("game_language"));
        Assert.Equal(LanguageCode.TC, new I18N("").gameLang);
        // Enum parsing in .NET also accepts numbers as text, so "1" has to be refused explicitly.
        Assert.Throws<ArgumentException>(() => new I18N("").setLanguage("1"));
    }
}
