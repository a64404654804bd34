/*
 * Runs the lines of all calls, from the Talks folder and from the table of calls, through the
 * subtitle of one open video dialog and collects those that need too much room.
 */
using Data;
using Engine;

namespace Game.Tests;

public class SubtitleTests
{
    /// <summary>On the narrowest screen, with a long name.</summary>
    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    [InlineData("tc")]
    public void Every_line_of_every_call_fits_on_two_lines(string language)
    {
        using var robot = Desk.Open(language: language);
        var files = Directory.GetFiles(Path.Combine(Resources.Root, "Talks")).Select(file => WindowFile.Read<Talk>(Resources.Root, Path.GetFileNameWithoutExtension(file)));
        var rows = Tables.Calls.Values.Select(row => Talks.FromRow(row, "110001"));
        var lines = files.Concat(rows).SelectMany(talk => talk.AllLines());

        Home.StartVideoDialog("videoDialog110001");
        var subtitle = robot.See<VideoDialog>().Object.Find("subtitle")!.Get<Text>()!;
        var broken = new List<string>();
        foreach (var line in lines)
        {
            // The one subtitle is refilled for each line, so its layout must be read before the
            // next SetText.
            subtitle.SetText(line.Text, "Bartholomew the Third");
            if (subtitle.Layout.Lines.Count > 2 || subtitle.Layout.Height > subtitle.Object.Height)
                broken.Add(subtitle.Layout.Plain);
        }
        // Failures are gathered first, so that one run lists them all.
        Assert.Empty(broken);
    }
}
