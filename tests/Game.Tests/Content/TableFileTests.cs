/*
 * Pins the protobuf bytes of the tables and the errors for files that are damaged or missing.
 * Parse turns handwritten hex into a table and Bytes turns a table back into hex, so both
 * directions are compared with literal bytes. The file tests work on temporary paths and expect
 * the path of the bad file in the answer, be it a result of Manifest or the message of an
 * exception.
 */
using Data;
using ProtoBuf;

namespace Game.Tests;

/// <summary>The tables' wire format, byte by byte: other tools write these files too.</summary>
public class TableFileTests
{
    static T Parse<T>(string hex) => Serializer.Deserialize<T>(new MemoryStream(Convert.FromHexString(hex.Replace(" ", ""))));

    static string Bytes<T>(T table)
    {
        using var stream = new MemoryStream();
        TableFile.Write(stream, table);
        return Convert.ToHexString(stream.ToArray());
    }

    [Fact]
    public void Records_are_read_in_order_with_defaults_for_what_is_left_out()
    {
        // 0A opens a record and the next byte is its length: 02, then 12, which is 18 bytes. An
        // int of -1 is extended to 64 bits and takes ten bytes; 2D is field 5 as a little-endian
        // float, 1.5.
        var news = Parse<DATA43_ARRAY>("0A 02 08 03  0A 12 08 01 10 FFFFFFFFFFFFFFFFFF01 2D 0000C03F");
        Assert.Equal([3u, 1u], news.items.Select(item => item.ID));
        Assert.Equal(("", 0, 0f), (news.items[0].name, news.items[0].eventid, news.items[0].newslv));
        Assert.Equal((-1, 1.5f), (news.items[1].eventid, news.items[1].newslv));
    }

    [Fact]
    public void Fields_of_an_unknown_tag_are_kept_and_harm_nothing()
    {
        // Tag 99 holds the text "new".
        var table = Parse<DATA0_ARRAY>("0A 0A 08 05 10 06 9A06 03 6E6577");
        Assert.Equal((5u, 6), (table.items[0].ID, table.items[0].eventid));
        Assert.Equal("new", Extensible.GetValue<string>(table.items[0], 99));
        // The key 9A06 is 99 * 8 + 2 = 794 as a varint. Writing must put the unknown field back,
        // here at the end of the record.
        Assert.EndsWith("9A06036E6577", Bytes(table));
    }

    [Fact]
    public void A_number_is_a_varint_and_a_text_is_utf8()
    {
        var table = new DATA31_ARRAY();
        table.items.Add(new() { ID = 300, eventid = -1, photo = "灯" });
        // 300 is 2 * 128 + 44, hence AC 02 with the low seven bits first. The length 19 is 25
        // bytes, of which 19 are spelled out; other fields follow, so only the start is compared.
        Assert.StartsWith("0A" + "19" + "08AC02" + "10FFFFFFFFFFFFFFFFFF01" + "1A03E781AF", Bytes(table));
    }

    [Theory]
    [InlineData("texts.txt")]
    [InlineData("Talks/call.json")]
    [InlineData("Routes/driord.json")]
    [InlineData("Resources/_avatar.atlas")]
    [InlineData("Resources/Call/110003.skp")]
    public void A_file_that_was_emptied_is_named(string name)
    {
        var data = Directory.CreateTempSubdirectory("light").FullName;
        var file = Path.Combine(data, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        // The manifest must be written while the file still has content. "{}" serves for every
        // type, since the check does not parse the file.
        File.WriteAllText(file, "{}");
        Manifest.Write(data);
        Assert.Null(Manifest.FindDamaged(data));
        File.WriteAllText(file, "");
        Assert.Equal(file, Manifest.FindDamaged(data));
        // Without texts no window could show the message.
        if (name == "texts.txt") Assert.Contains(file, Assert.Throws<InvalidDataException>(() => I18N.Load(file)).Message);
        // The named file is still empty here, yet the broken list itself is what must be reported.
        var list = Path.Combine(data, "files.txt");
        File.WriteAllText(list, "D41D8C");
        Assert.Equal(list, Manifest.FindDamaged(data));
        Directory.Delete(data, true);
    }

    [Fact]
    public void An_empty_file_is_an_empty_table()
    {
        // GetTempFileName creates the file with zero bytes, which in protobuf is a valid message
        // without fields.
        var path = Path.GetTempFileName();
        Assert.Empty(TableFile.Read<DATA1_ARRAY>(path).items);
        File.Delete(path);
    }

    [Theory]
    [InlineData("missing", null)]
    [InlineData("damaged", "0A 50 08 01")] // ends in the middle of a record
    [InlineData("damaged", "0F FF FF")]
    public void A_file_that_cannot_be_read_is_named(string what, string? hex)
    {
        // GetRandomFileName only makes up a name, so without hex the file does not exist. In the
        // last case 0F asks for wire type 7, which protobuf does not have.
        var path = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());
        if (hex is not null)
            File.WriteAllBytes(path, Convert.FromHexString(hex.Replace(" ", "")));
        var error = Assert.Throws<InvalidDataException>(() => TableFile.Read<DATA1_ARRAY>(path));
        Assert.Contains(path, error.Message);
        Assert.Contains(what, error.Message);
        File.Delete(path);
    }
}
