using Data;
using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

partial class InvadeDialog
{
    const float Edge = 32, Foot = Edge + InvadeConsole.LineHeight, ProgressHeight = 178;

    private protected override float ViewOffset => 56;

    readonly InvadeConsole console;
    RunPassword passwordFinder = null!;
    InvadeListBox listBox = null!;
    SceneObject door = null!, inside = null!, titleBox = null!, progressBox = null!, resultPlate = null!;
    Text doorTitle = null!, address = null!, resultText = null!;
    Text headline = null!;      // inside: the machine's name, and later the latest warning
    Image face = null!;

    InvadeDialog() =>
        console = new("^invade_type", OneLine("", Title, Brand.Ink, TextAlign.Center), TakeInput, ("link", "^invade_step1"), ("lock", "^invade_step2"), ("unlocked", "^invade_step3"));

    [Sample(Chapter = "110002")]
    static void OpenLocked() => new BreakIn(BreakIn.SampleTarget(isPhone: false)).Begin();

    [Sample(":inside", Chapter = "110002")]
    static void Opened()
    {
        OpenLocked();
        Samples.Wait(1);
        var window = Windows.Find<InvadeDialog>()!;
        window.OpenFiles();
        Samples.Wait(1);
        window.Object.Find("btnOk")!.Get<Button>()!.Press();        // closes the message that covers the files
        var firstFolder = Tables.ServerFiles[window.target.file.Ids()[0]];
        var firstFile = firstFolder.files.Ids()[0];
        window.listBox.Choose(firstFile);
    }

    [Template("Dialog/invadeDialog")]
    static SceneObject Look()
    {
        var window = new InvadeDialog();
        var consoleLine = window.console.AlongBottom(bottom: Edge / 2 + 8, height: InvadeConsole.LineHeight, sides: Edge);
        return window.BuildWindow("^invade_title", icon: "server", window.Door(), window.Inside().Hide(), consoleLine);
    }

    // --- the locked server -------------------------------------------------------------------------------------

    SceneObject Door()
    {
        face = new Image { Framing = Framing.Cover, Radius = 30 };
        doorTitle = OneLine("", Title, Brand.Ink, bold: true);
        address = OneLine("", Body, Brand.Accent, font: "mono");
        var portrait = new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 32, TakesPointer = false }.WithChildren(
            Icon("server", 30, Brand.Accent),
            face.At(0, 0, 60, 60));
        titleBox = Group("titleBox",
            portrait.FromLeft(0, 64, 64),
            doorTitle.Fill(left: 84, bottom: 30),
            address.Fill(left: 84, top: 36));
        resultText = OneLine("", 40, Brand.Accent, TextAlign.Center, bold: true, font: "mono");
        passwordFinder = new RunPassword();
        resultPlate = TextBacking(12).WithChildren(resultText.Fill());
        progressBox = Group("resultBox",
            console.Status.AlongTop(height: 40),
            console.Steps.FromBottom(0));
        const float backingHeight = Foot + 24 + ProgressHeight;
        door = Group("door",
            TextBacking(12).FromTopLeft(Edge - 12, 20, 460, 88),
            titleBox.FromTopLeft(Edge, 30, 440, 68),
            TextBacking().AlongBottom(height: backingHeight),
            new VerticalGradient { Color = BackingColor }.AlongBottom(bottom: backingHeight, height: 90),
            passwordFinder.At(0, 110, 0, 0).Hide(),
            resultPlate.At(0, 110, 600, 100).Hide(),
            console.Code.FromBottomLeft(Edge, Foot + 24, 556, InvadeCodeRun.Height),
            progressBox.FromBottomRight(Edge, Foot + 24, 590, ProgressHeight));
        return door.Fill();
    }

    void ShowTarget()
    {
        doorTitle.SetText(target.name);
        address.SetText(target.url);
        face.Sprite = VorlaResources.instance.LoadAvatar(target.avatar);
        headline.SetText(target.name);
        listBox.SetFile(this, target, machine);
    }

    Routine ShowDoor()
    {
        foreach (var part in new[] { titleBox, console.Code.Object, progressBox, console.Object }) part.Alpha = 0;
        FlickerIn(titleBox);
        yield return 0.3f;
        console.Steps.InitShow();
        yield return 0.8f;
        FlickerIn(console.Code.Object);
        FlickerIn(progressBox);
        console.Code.Run(lineCount: 13, result: "address?");
        yield return 0.3f;
        FlickerIn(console.Object);
        console.Focus();
    }

    /// <summary>Shows how the password is searched.</summary>
    void ShowPasswordSearch()
    {
        console.SetLine("^invade01_label04");
        console.ShowStatus("^invade_label25");
        passwordFinder.Object.Active = true;
        console.Code.Run();
    }

    /// <summary>Shows the server's IP address and port, one after the other.</summary>
    Routine ShowNetworkAddress()
    {
        passwordFinder.Object.Active = false;
        resultPlate.Active = true;
        console.ShowStatus("^invade_label22");
        console.Code.Run();
        yield return 0.5f;
        foreach (var (label, value) in new[] { ("^invade_label15", target.ip), ("^invade_label17", target.port) })
        {
            resultText.Content = I18N.Say(label) + value.TrimStart('#');       // "#2101" in the table
            resultPlate.Alpha = 1;
            yield return resultText.Type(0.5f);
            yield return resultPlate.FadeTo(0.5f, 0.3f);
            yield return resultPlate.FadeTo(1, 0.3f);
            yield return 0.3f;
            yield return resultPlate.FadeTo(0, 0.4f);
        }
        resultPlate.Alpha = 1;
        resultText.SetText("^invade_label19_1");        // the server is open
        console.ShowStatus("^invade_label23");
        console.Code.Finish("ok");
    }

    // --- inside ------------------------------------------------------------------------------------------------

    SceneObject Inside()
    {
        listBox = InvadeListBox.Make();
        headline = OneLine("", Title, Brand.Ink, bold: true);
        inside = Group("inside",
            Block(Brand.Ground.WithAlpha(150)).Fill(),
            TextBacking().AlongTop(height: 130),
            TextBacking().AlongBottom(height: Foot + 8),
            Header(294, 52, withHours: true).Fill(left: Edge, top: 20, right: Edge),
            headline.AlongTop(top: 18, height: 40, left: Edge + 294, right: 260),
            listBox.Fill(left: Edge, top: 146, right: Edge, bottom: Foot + 22));
        return inside.Fill();
    }

    private protected override void Warn(string words, bool isUrgent)
    {
        PlaySound("creak");
        headline.SetText(words);
        headline.Color = isUrgent ? Alarm : Theme.Warning;
        headline.Type(0.5f);
    }

    void ShowFiles()
    {
        console.Unlock("^invade_typequit");
        door.Active = false;
        FlickerIn(inside);
        listBox.ShowRoot();
    }
}
