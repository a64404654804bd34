using Data;
using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

partial class InvadeDialog
{
    const float Edge = 32, Line = 60, Foot = Edge + Line, Console = 178;

    private protected override float Raised => 56;

    InvadePojieBox pojieBox = null!;
    InvadeCodeRun codeRun = null!;
    RunPassword textInfo = null!;
    InvadeListBox listBox = null!;
    SceneObject door = null!, inside = null!, titleBox = null!, resultBox = null!, writeBox = null!, pojie = null!;
    InputField editInput = null!;
    Button btn_enter = null!;
    Text name = null!, machineName = null!, address = null!, taskStepLabel = null!, status = null!, pojieTxtInfo = null!;
    Image face = null!;

    [Sample(Chapter = "110002")]
    static void Sample() => new BreakIn(BreakIn.Sample(isPhone: false)).Begin();

    [Sample(":inside", Chapter = "110002")]
    static void Opened()
    {
        Sample();
        Samples.Wait(1);
        var console = Windows.Find<InvadeDialog>()!;
        console.Open();
        Samples.Wait(1);
        console.Object.Find("btnOk")!.Get<Button>()!.Press();
        console.listBox.Choose(gameManager.dataManager.dic42[console.target.file.Ids()[0]].files.Ids()[0]);
    }

    [Template("Dialog/invadeDialog")]
    static SceneObject Look()
    {
        var console = new InvadeDialog();
        (console.editInput, console.btn_enter) = InputLine(console.PressEnter);
        console.taskStepLabel = Words("^invade01_label01", Body, Brand.Soft);
        console.writeBox = Group("writeBox", console.taskStepLabel.Pin(0, 0.5f).At(0, 0, 170, Line),
            console.editInput.Object.Parent!.Fill(180, 0, 220), console.btn_enter.Pin(1, 0.5f).At(0, 0, 200, Line));
        return console.Frame("^invade_title", "server", console.Door(), console.Inside().Hide(), console.writeBox.Bottom(Line, Edge, Edge / 2 + 8, Edge));
    }

    // --- the door ----------------------------------------------------------------------------------------------

    SceneObject Door()
    {
        face = new Image { Framing = Framing.Cover, Radius = 30 };
        (name, address) = (Words("", Title, Brand.Ink, bold: true), Words("", Body, Brand.Accent, font: "mono"));
        titleBox = Group("titleBox", new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 32, TakesPointer = false }.Pin(0, 0.5f).At(0, 0, 64, 64).Holds(Icon("server", 30, Brand.Accent), face.At(0, 0, 60, 60)),
            name.Fill(84, 0, 0, 30), address.Fill(84, 36));
        pojieBox = InvadePojieBox.Make(("link", "^invade_step1"), ("lock", "^invade_step2"), ("unlocked", "^invade_step3"));
        codeRun = InvadeCodeRun.Make();
        (status, pojieTxtInfo) = (Words("^invade_type", Title, Brand.Ink, TextAlign.Center), Words("", 40, Brand.Accent, TextAlign.Center, bold: true, font: "mono"));
        textInfo = RunPassword.Make();
        pojie = Plate(12).Holds(pojieTxtInfo.Fill());
        resultBox = Group("resultBox", status.Top(40), pojieBox.Pin(0.5f, 0).At(0, 0));
        const float console = Foot + 24 + Console;
        return door = Group("door", Plate(12).Pin(0, 1).At(Edge - 12, -20, 460, 88), titleBox.Pin(0, 1).At(Edge, -30, 440, 68), Plate().Bottom(console), new Fading { Color = Plate().Color }.Bottom(90, 0, console),
            textInfo.At(0, 110, 0, 0).Hide(), pojie.At(0, 110, 600, 100).Hide(),
            codeRun.Pin(0, 0).At(Edge, Foot + 24, 556, InvadeCodeRun.Tall), resultBox.Pin(1, 0).At(-Edge, Foot + 24, 590, Console)).Fill();
    }

    void ShowTarget()
    {
        name.Say(target.name);
        address.Say(target.url);
        face.Sprite = VorlaResources.instance.LoadAvatar(target.avatar);
        machineName.Say(target.name);
        listBox.SetFile(this, target, machine);
    }

    Routine ShowDoor()
    {
        foreach (var part in new[] { titleBox, codeRun.Object, resultBox, writeBox }) part.Alpha = 0;
        gameManager.LightShow(titleBox);
        yield return 0.3f;
        pojieBox.InitShow();
        yield return 0.8f;
        gameManager.LightShow(codeRun.Object);
        gameManager.LightShow(resultBox);
        codeRun.Run(12, "address?");
        yield return 0.3f;
        gameManager.LightShow(writeBox);
        editInput.Focus();
    }

    void Tell(string words, bool bad = false)
    {
        status.Say(words);
        status.Color = bad ? Alarm : Brand.Ink;
    }

    void ShowPassword()
    {
        taskStepLabel.Say("^invade01_label04");
        Tell("^invade_label25");
        textInfo.Object.Active = true;
        codeRun.Run();
    }

    /// <summary>Where the server stands, piece by piece.</summary>
    Routine ShowPlace()
    {
        textInfo.Object.Active = false;
        pojie.Active = true;
        Tell("^invade_label22");
        codeRun.Run();
        yield return 0.5f;
        foreach (var (label, value) in new[] { ("^invade_label15", target.ip), ("^invade_label17", target.port) })
        {
            pojieTxtInfo.Content = I18N.Say(label) + value.TrimStart('#');
            pojie.Alpha = 1;
            yield return pojieTxtInfo.Type(0.5f);
            yield return pojie.FadeTo(0.5f, 0.3f);
            yield return pojie.FadeTo(1, 0.3f);
            yield return 0.3f;
            yield return pojie.FadeTo(0, 0.4f);
        }
        pojie.Alpha = 1;
        pojieTxtInfo.Say("^invade_label19_1");
        Tell("^invade_label23");
        codeRun.Run(0, "ok");
    }

    // --- inside ------------------------------------------------------------------------------------------------

    SceneObject Inside()
    {
        listBox = InvadeListBox.Make();
        machineName = Words("", Title, Brand.Ink, bold: true);
        return inside = Group("inside",
            Block(Brand.Ground.WithAlpha(150)).Fill(), Plate().Top(130), Plate().Bottom(Foot + 8),
            Head(294, 52).Fill(Edge, 20, Edge), machineName.Top(40, Edge + 294, 18, 260),
            listBox.Fill(Edge, 146, Edge, Foot + 22)).Fill();
    }

    private protected override void Warn(string words, bool urgent)
    {
        Sound("creak");
        machineName.Say(words);
        machineName.Color = urgent ? Alarm : Theme.Warning;
        machineName.Type(0.5f);
    }

    void ShowFiles()
    {
        taskStepLabel.Say(">");
        editInput.Object.Parent!.Fill(34, 0, 220);
        (editInput.ReadOnly, editInput.Placeholder, btn_enter.Interactable) = (false, I18N.Say("^invade_typequit"), true);
        door.Active = false;
        gameManager.LightShow(inside);
        listBox.ShowRoot();
    }
}
