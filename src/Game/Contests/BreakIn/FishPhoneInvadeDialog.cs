using Data;
using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>The lure is on its way: the player types where it waits, and then it depends on whether the owner of the telephone looks.</summary>
public sealed class FishPhoneInvadeDialog : CustomDialog
{
    /// <summary>The target, a row of DATA33.</summary>
    public string userid = "";

    /// <summary>The right picture was chosen; and which it was.</summary>
    public bool pojieSucc;
    public string picture = "";

    /// <summary>The owner has looked, or never will; null until that is clear.</summary>
    public bool? IsOpened { get; private set; }

    DATA33 target = null!;
    Machine machine = null!;
    string address = "";
    bool run;

    InvadePojieBox pojieBox = null!;
    InvadeCodeRun codeRun = null!;
    InputField editInput = null!;
    SceneObject mail = null!;
    Text link = null!, resultObj = null!;
    Button btn_enter = null!;

    [Sample(Chapter = "110002")]
    static void Sample()
    {
        var target = BreakIn.Sample(isPhone: true);
        Windows.Open<FishPhoneInvadeDialog>(lure => (lure.userid, lure.pojieSucc, lure.picture) = (target.ID.ToString(), true, target.imgselect.Split(':')[0]));
    }

    [Template("Dialog/FishPhoneInvadeDialog")]
    static SceneObject Look()
    {
        const float edge = 32, foot = 100;
        var window = new FishPhoneInvadeDialog { width = 1000, height = 792, mail = Group("mail") };
        (window.editInput, window.btn_enter) = InputLine(window.PressEnter);
        window.pojieBox = InvadePojieBox.Make(("sent", "^fish_step1"), ("eye", "^fish_step2"), ("phone", "^fish_step3"));
        window.codeRun = InvadeCodeRun.Make();
        window.link = Words("", Title, Brand.Accent, font: "mono");
        window.resultObj = Label("^fish_address", Title, Brand.Soft, TextAlign.TopLeft);
        return Window(window, "^fish_title", icon: "tool-phishing", color: Brand.Ground, content:
        [
            window.pojieBox.Pin(0.5f, 1).At(0, -24),
            Snapshot(window.mail, -2, border: 12).Pin(0, 1).At(edge + 16, -192, 376, 258),
            window.link.Top(40, 472, 214, edge), window.resultObj.Top(150, 472, 272, edge),
            window.codeRun.Bottom(InvadeCodeRun.Tall, edge, foot, edge),
            Words("^invade01_label01", Body, Brand.Soft).Pin(0, 0).At(edge, 24, 130, 56),
            window.editInput.Object.Parent!.Bottom(56, edge + 140, 24, 250), window.btn_enter.Pin(1, 0).At(-edge, 24, 200, 56),
        ]).At(-240, 0);
    }

    protected override void Started()
    {
        target = gameManager.dataManager.dic33[userid];
        machine = Read(target);
        address = machine.Lures.GetValueOrDefault(picture) ?? I18N.Say(target.url);
        link.Content = address;
        mail.Add(Picture("Image/" + picture, Framing.Cover).Fill());
    }

    protected override void AfterShowSize()
    {
        pojieBox.InitShow();
        codeRun.Run(12, "address?");
        editInput.Focus();
        Call(machine, "address");
    }

    /// <summary>Takes the typed address.</summary>
    public void PressEnter()
    {
        var typed = editInput.Text.Trim();
        if (run || typed == "") return;
        editInput.Text = "";
        Run(typed.Equals(address, StringComparison.OrdinalIgnoreCase) ? Send() : Refuse());
    }

    Routine Refuse()
    {
        run = true;
        pojieBox.StepLoading(1, false);
        Tell("^fish_checking");
        yield return 2;
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        Tell("^invade_nobody", bad: true);
        yield return 1.5f;
        Tell("^fish_address");
        run = false;
    }

    Routine Send()
    {
        run = true;
        editInput.ReadOnly = true;
        btn_enter.Interactable = false;
        codeRun.Run();
        Tell("^fish_checking");
        pojieBox.StepLoading(1, true);
        yield return 3;
        Pass(1, "^fish_arrived");
        pojieBox.StepLoading(2, pojieSucc);
        if (!pojieSucc)
        {
            yield return 2;
            IsOpened = false;
            codeRun.Run(0, "failed", Alarm);
            gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
            Tell("^fish_ignored", bad: true);
            yield return 3;
            Hide();
            yield break;
        }
        yield return 3;
        Pass(2, "^fish_looks");
        pojieBox.StepLoading(3, true);
        yield return 3;
        Pass(3, "^fish_open");
        yield return 2;
        IsOpened = true;
        Hide();
    }

    void Pass(int step, string words)
    {
        pojieBox.Step(step);
        Sound("right");
        Tell(words);
    }

    void Tell(string words, bool bad = false)
    {
        resultObj.Say(words);
        resultObj.Color = bad ? Alarm : Brand.Ink;
    }
}
