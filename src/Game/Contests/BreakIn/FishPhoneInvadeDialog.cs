using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>Sends the lure to a telephone: the player types its address, then the owner opens or ignores it.</summary>
public sealed class FishPhoneInvadeDialog : CustomDialog
{
    const float Edge = 32;

    /// <summary>ID of the target, a <see cref="TargetRow"/>.</summary>
    public readonly string userid;

    /// <summary>True if the picture is the right one, so that the owner will open it.</summary>
    public readonly bool pojieSucc;

    bool IsPictureRight => pojieSucc;

    /// <summary>True once the owner has opened the picture.</summary>
    public bool IsOpened { get; private set; }

    /// <summary>True once the owner has ignored the picture.</summary>
    public bool IsIgnored { get; private set; }

    readonly Machine machine;
    readonly string address;
    readonly InvadeConsole console;

    /// <summary>Marks in the save that the player has typed the right address. From then on it needn't be typed.</summary>
    string AddressStep => "lure" + userid;

    [Template("Dialog/FishPhoneInvadeDialog"), Sample(Chapter = "110002")]
    static SceneObject Look()
    {
        var target = BreakIn.SampleTarget(isPhone: true);
        var firstPicture = target.imgselect.Split(':')[0];      // "c2_lure_choir:1;c2_lure_exam:0"
        return new FishPhoneInvadeDialog(target.ID.ToString(), firstPicture, isPictureRight: true);
    }

    /// <param name="picture">Name of the picture that is sent.</param>
    internal FishPhoneInvadeDialog(string userid, string picture, bool isPictureRight)
    {
        this.userid = userid;
        pojieSucc = isPictureRight;
        var target = Tables.Targets[userid];
        machine = ReadMachine(target);
        address = machine.Lures.GetValueOrDefault(picture) ?? I18N.Say(target.url);

        var status = Label("", Title, Brand.Soft, TextAlign.TopLeft);
        console = new("^fish_address", status, TryAddress,
            ("sent", "^fish_step1"),
            ("eye", "^fish_step2"),
            ("phone", "^fish_step3"));
        var mail = Group("mail", Picture("Image/" + picture, Framing.Cover).Fill());
        var link = OneLine("", Title, Brand.Accent, font: "mono");
        link.Content = address;

        const float textLeft = 472;
        width = 1000;
        height = 792;
        Window(this, "^fish_title", icon: "tool-phishing", color: Brand.Ground, content:
        [
            console.Steps.FromTop(24),
            Snapshot(mail, tilt: -2, border: 12).FromTopLeft(Edge + 16, 192, 376, 258),
            link.AlongTop(top: 214, height: 40, left: textLeft, right: Edge),
            status.AlongTop(top: 272, height: 150, left: textLeft, right: Edge),
            console.Code.AlongBottom(bottom: 100, height: InvadeCodeRun.Height, sides: Edge),
            console.AlongBottom(bottom: 22, height: InvadeConsole.LineHeight, sides: Edge),
        ]);
        this.At(-240, 0);
    }

    protected override void AfterShowSize()
    {
        if (playerdata.opened.Contains(AddressStep))
        {
            console.Suggest(address);
            console.ShowStatus("^fish_known");
        }
        console.Steps.Appear();
        console.Code.Run(lineCount: 13, result: "address?");
        console.Focus();
        EndCallFor(BreakInMoment.Lure, machine);        // the picture is chosen, so advice on the choice comes too late
        StartCallFor(BreakInMoment.Address, machine);
    }

    public void PressEnter() => console.PressEnter();

    /// <summary>Sends the picture if the address is right, otherwise returns false.</summary>
    bool TryAddress(string typed)
    {
        console.ShowStatus("^fish_checking");
        if (!typed.Matches(address))
        {
            console.Refuse(delay: 2);
            return false;
        }
        gameManager.player.SetOpened(AddressStep);
        EndCallFor(BreakInMoment.Address, machine);     // this call has explained where to find the address
        Run(Send());
        return true;
    }

    Routine Send()
    {
        console.Lock();
        console.Code.Run();
        console.Steps.FillStep(number: 1, success: true);
        yield return 3;
        CompleteStep(1, "^fish_arrived");
        console.Steps.FillStep(number: 2, success: IsPictureRight);
        yield return IsPictureRight ? OpenPicture() : IgnorePicture();
        Hide();
    }

    Routine IgnorePicture()
    {
        yield return 2;
        IsIgnored = true;
        console.Code.Finish("failed", Alarm);
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        console.ShowStatus("^fish_ignored", bad: true);
        yield return 3;
    }

    Routine OpenPicture()
    {
        yield return 3;
        CompleteStep(2, "^fish_looks");
        console.Steps.FillStep(number: 3, success: true);
        yield return 3;
        CompleteStep(3, "^fish_open");
        IsOpened = true;        // from now on closing the window counts as a success, too
        yield return 2;
    }

    void CompleteStep(int step, string words)
    {
        console.CompleteStep(step);
        console.ShowStatus(words);
    }
}
