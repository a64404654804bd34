/*
 * Opens the entries of Samples.All one after another, each in a Robot of its own, and runs a
 * checker over the screen that results. Faults are gathered as text under the sample's name and
 * asserted once after the loop, so one run can report several samples. The last test looks samples
 * up by number instead.
 */
namespace Game.Tests;

/// <summary>Every screen of the game alone, also those that no story opens yet.</summary>
public class SampleTests
{
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    [InlineData("en", 800, 600)]
    [InlineData("cn", 800, 600)]
    public void Every_screen_opens_alone_with_whole_words_and_without_dead_spots(string language, int width, int height)
    {
        var faults = new List<string>();
        foreach (var sample in Samples.All)
        {
            // Comes before Open, which is handed no robot, and is disposed before the next sample
            // starts its own.
            using var robot = new Robot(language, width, height);
            try
            {
                sample.Open();
                robot.Wait(sample.After).Shot($"sample-{sample.FileName}-{language}");
                faults.AddRange(ReachCheck.DeadSpots(robot).Select(dead => $"{sample.Name}: {dead}"));
            }
            catch (Exception fault)
            {
                // A sample that throws becomes one more entry, and the loop goes on to the next.
                faults.Add($"{sample.Name}: {fault.Message}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void No_field_asks_for_what_it_refuses_and_nothing_is_met_by_silence(string language)
    {
        var faults = new List<string>();
        foreach (var sample in Samples.All)
        {
            using var robot = new Robot(language);
            // There is no catch here: an exception ends the test at this sample.
            sample.Open();
            robot.Wait(sample.After);
            faults.AddRange(AnswerCheck.FindFaults(robot).Select(fault => $"{sample.Name}: {fault}"));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Theory]
    [InlineData("1500001", "Your new password")]        // in another person's mailbox
    [InlineData("20150", "88 beds. One of them is yours.")]
    [InlineData("Board/4007:3", "Who could have told NinePM by then?")]
    public void A_letter_and_a_page_open_by_their_number(string row, string words)
    {
        using var robot = new Robot();
        Samples.Find(row)!.Open();
        robot.See(words, 3);
        // "1500" begins the first row's "1500001", so this fails if Find accepts part of a number.
        Assert.Null(Samples.Find("1500"));
    }
}
