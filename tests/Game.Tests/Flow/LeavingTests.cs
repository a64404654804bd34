using Engine;

namespace Game.Tests;

/// <summary>The menu says what will be there again, and what begins anew.</summary>
public sealed class LeavingTests
{
    static void BreakIn(bool isPhone) => new BreakIn(Game.BreakIn.Sample(isPhone)).Begin();

    static void Hunt(int stage, bool isRead = true)
    {
        var (won, due) = (HuntState.Plan.Stages[..stage], HuntState.Plan.Stages[stage]);
        playerdata.OpenedMail = [.. won.Select(stage => stage.Letter)];
        playerdata.OpenMail = [.. playerdata.OpenedMail, .. isRead ? [due.Letter] : Array.Empty<string>()];
        foreach (var server in won.SelectMany(stage => stage.Servers)) HuntState.PutOut(server);
        Consequences.Do("contest Hunt");
    }

    public static TheoryData<string, string, string, Action> Moments => new()
    {
        { "nothing", "110002", "", () => { } },
        { "first call", "110002", "^leave_call", () => { playerdata.isstarttask = false; Home.Ring(Talks.Named("videoDialog110002"), ""); } },
        { "telephone", "110002", "^leave_phone", () => BreakIn(true) },
        { "server", "110002", "^leave_server", () => BreakIn(false) },
        { "lamps", "110005", "^leave_hunt", () => Hunt(1) },
        { "letter without a lamp", "110005", "^hunt_over_text", () => Hunt(2) },
        { "duel", "110005", "^leave_duel", () => Consequences.Do("contest Duel") },
        { "attack", "110003", "^leave_contest", () => Consequences.Do("contest Attack") },
    };

    [Theory, MemberData(nameof(Moments))]
    public void Whoever_leaves_is_told_what_begins_again(string moment, string chapter, string anew, Action begin)
    {
        foreach (var language in new[] { "en", "cn" })
        {
            using var robot = Desk.Open(chapter, language, player => player.isstarttask = player.getMask = true);
            begin();
            robot.Wait(3);
            gameManager.saveManager.ShowPausePanel();
            robot.Wait(0.3).Click("^menu_quit").Wait(0.5).Shot($"leave-{moment}-{language}");
            var question = robot.See<DeleteWindow>().Object.GetBelow<Text>().Select(text => text.Content).First(text => text.StartsWith(I18N.Say("^menu_quit_ask")));
            Assert.Equal(anew == "" ? I18N.Say("^menu_quit_ask") : $"{I18N.Say("^menu_quit_ask")}\n\n{I18N.Say(anew)}", question);
        }
    }

    [Fact]
    public void What_is_typed_over_a_menu_goes_into_no_field_behind_it_until_it_has_gone()
    {
        using var robot = Desk.OpenQuiet("110001").Wait(2);
        var sent = 0;
        var field = Kit.TextField("", 60);
        field.Submitted += () => sent++;
        Home.middle.Add(field.Object.Parent!.At(0, 0, 400, 60));
        robot.Click(field.Object).Type("Edwin");
        gameManager.saveManager.ShowPausePanel();
        robot.Wait(0.5).Type("x").Press(Key.Enter);
        Assert.Equal(("Edwin", 0), (field.Text, sent));
        robot.Press(Key.Escape).Wait(1).Type(" S");
        Assert.Equal("Edwin S", field.Text);        // whoever goes back goes on
    }
}
