using Data;
using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>
/// Sends the lure to a telephone: the player types the address of the picture, then the owner opens or ignores it.
/// </summary>
public sealed class FishPhoneInvadeDialog : CustomDialog
{
    /// <summary>ID of the target, a <see cref="TargetRow"/>.</summary>
    public string userid = "";

    /// <summary>True if <see cref="picture"/> is the right one.</summary>
    public bool pojieSucc;

    bool IsPictureRight => pojieSucc;

    /// <summary>Name of the picture that was sent.</summary>
    public string picture = "";

    /// <summary>True once the owner has opened the picture.</summary>
    public bool IsOpened { get; private set; }

    /// <summary>True once the owner has ignored the picture.</summary>
    public bool IsIgnored { get; private set; }

    TargetRow target = null!;
    Machine machine = null!;
    string address = "";

    readonly InvadeConsole console;
    readonly SceneObject mail = Group("mail");
    readonly Text link = OneLine("", Title, Brand.Accent, font: "mono");

    FishPhoneInvadeDialog() =>
        console = new("^fish_address", Label("", Title, Brand.Soft, TextAlign.TopLeft), CheckAddress, ("sent", "^fish_step1"), ("eye", "^fish_step2"), ("phone", "^fish_step3"));

    [Sample(Chapter = "110002")]
    static void Sample()
    {
        var target = BreakIn.SampleTarget(isPhone: true);
        Windows.Open<FishPhoneInvadeDialog>(lure =>
        {
            lure.userid = target.ID.ToString();
            lure.pojieSucc = true;      // the picture is the right one
            lure.picture = target.imgselect.Split(':')[0];      // "c2_lure_choir:1;c2_lure_exam:0"
        });
    }

    [Template("Dialog/FishPhoneInvadeDialog")]
    static SceneObject Look()
    {
        const float edge = 32, foot = 100;
        var window = new FishPhoneInvadeDialog { width = 1000, height = 792 };
        return Window(window, "^fish_title", icon: "tool-phishing", color: Brand.Ground, content:
        [
            window.console.Steps.FromTop(24),
            Snapshot(window.mail, tilt: -2, border: 12).FromTopLeft(edge + 16, 192, 376, 258),
            window.link.AlongTop(top: 214, height: 40, left: 472, right: edge), window.console.Status.AlongTop(top: 272, height: 150, left: 472, right: edge),
            window.console.Code.AlongBottom(bottom: foot, height: InvadeCodeRun.Height, sides: edge), window.console.AlongBottom(bottom: 22, height: InvadeConsole.LineHeight, sides: edge),
        ]).At(-240, 0);
    }

    protected override void Started()
    {
        target = Tables.Targets[userid];
        machine = ReadMachine(target);
        address = machine.Lures.GetValueOrDefault(picture) ?? I18N.Say(target.url);
        link.Content = address;
        mail.Add(Picture("Image/" + picture, Framing.Cover).Fill());
    }

    /// <summary>
    /// Marks in the save that the player has once typed the right address for this telephone. From then on it needn't be typed,
    /// whichever picture is sent.
    /// </summary>
    string AddressStep => "lure" + userid;

    protected override void AfterShowSize()
    {
        if (playerdata.opened.Contains(AddressStep)) SuggestAddress();
        console.Steps.InitShow();
        console.Code.Run(lineCount: 13, result: "address?");
        console.Focus();
        RingAt(machine, BreakInMoment.Address);
    }

    public void PressEnter() => console.PressEnter();

    void SuggestAddress()
    {
        console.Suggest(address);
        console.ShowStatus("^fish_known");
    }

    /// <summary>Sends the picture if the address is right.</summary>
    void CheckAddress(string typed)
    {
        console.ShowStatus("^fish_checking");
        if (!typed.Matches(address))
        {
            console.Refuse(delay: 2);
            return;
        }
        gameManager.player.SetOpened(AddressStep);
        EndCallAt(machine, BreakInMoment.Address);      // otherwise it would seem to explain why the picture is ignored
        Run(Send());
    }

    Routine Send()
    {
        console.Lock();
        console.Code.Run();
        console.Steps.StepLoading(1, success: true);
        yield return 3;
        CompleteStep(1, "^fish_arrived");
        console.Steps.StepLoading(2, success: IsPictureRight);
        if (!IsPictureRight)
        {
            yield return 2;
            IsIgnored = true;
            console.Code.Finish("failed", Alarm);
            gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
            console.ShowStatus("^fish_ignored", bad: true);
            yield return 3;
            Hide();
            yield break;
        }
        yield return 3;
        CompleteStep(2, "^fish_looks");
        console.Steps.StepLoading(3, success: true);
        yield return 3;
        CompleteStep(3, "^fish_open");
        IsOpened = true;        // from now on closing the window counts as a success, too
        yield return 2;
        Hide();
    }

    void CompleteStep(int step, string words)
    {
        console.CompleteStep(step);
        console.ShowStatus(words);
    }
}
