/*
 * Builds the window of a server as two layers, the locked door and the files inside, and animates
 * the way from one to the other. The constructor makes both layers, with the inside hidden, and
 * puts the input line over them as a sibling, so that it serves both. ShowDoor brings in the
 * locked view, ShowPasswordSearch and ShowNetworkAddress change what the door displays, and
 * ShowFiles swaps the layers. These steps share the console and its code panel, where each new run
 * stops the one before.
 */
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

partial class InvadeDialog
{
    /// <summary>
    /// Foot is 32 + 60 = 92, the strip at the bottom that the input line needs. What stands above
    /// that line is placed relative to it.
    /// </summary>
    const float Edge = 32, Foot = Edge + InvadeConsole.LineHeight, ProgressHeight = 178;

    readonly InvadeConsole console;
    readonly RunPassword passwordFinder = new();
    readonly InvadeListBox listBox;
    readonly SceneObject door, inside;      // shown one after the other
    readonly SceneObject titleBox, progressBox, resultPlate;
    readonly Text resultText = OneLine("", 40, Brand.Accent, TextAlign.Center, bold: true, font: "mono");
    readonly Text headline;      // inside: the machine's name, and later the latest warning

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
        // Takes the first file of the first folder, so the sample target needs a folder that has a
        // file; index 0 of an empty list would throw.
        var firstFolder = Tables.ServerFiles[window.target.file.Ids()[0]];
        window.listBox.Choose(firstFolder.files.Ids()[0]);
    }

    [Template("Dialog/invadeDialog")]
    static SceneObject Look() => new InvadeDialog($"{BreakIn.SampleTarget(isPhone: false).ID}");

    internal InvadeDialog(string userid) : base(userid, showsHours: true)
    {
        // Made here because two owners need it: the console writes to it, while progressBox gives
        // it its place.
        var status = OneLine("", Title, Brand.Ink, TextAlign.Center);
        console = new("^invade_type", status, TryInput,
            ("link", "^invade_step1"),
            ("lock", "^invade_step2"),
            ("unlocked", "^invade_step3"));
        listBox = new(this, target, machine);
        headline = OneLine(target.name, Title, Brand.Ink, bold: true);
        titleBox = MakeTitleBox();
        progressBox = Group("resultBox",
            status.AlongTop(height: 40),
            console.Steps.FromBottom(0));
        resultPlate = TextBacking(radius: 12).WithChildren(resultText.Fill());
        // The two layers place parts that are held in fields, such as titleBox, resultPlate,
        // listBox and headline, so those have to be assigned before these calls.
        door = MakeDoor();
        inside = MakeInside();
        BuildWindow("server", viewOffset: 56,
            door.Fill(),
            inside.Fill().Hide(),
            console.AlongBottom(bottom: Edge / 2 + 8, height: InvadeConsole.LineHeight, sides: Edge));
    }

    // --- the locked server -------------------------------------------------------------------------------------

    /// <summary>Makes the portrait, the name and the address of the server.</summary>
    SceneObject MakeTitleBox()
    {
        var portrait = MakeSheet(radius: 32).WithChildren(
            Icon("server", 30, Brand.Accent),       // seen if there is no face
            Avatar(target.avatar, radius: 30).At(0, 0, 60, 60));
        var name = OneLine(target.name, Title, Brand.Ink, bold: true);
        return Group("titleBox",
            portrait.FromLeft(0, 64, 64),
            name.Fill(left: 84, bottom: 30),
            OneLine(target.url, Body, Brand.Accent, font: "mono").Fill(left: 84, top: 36));
    }

    SceneObject MakeDoor()
    {
        // With Foot at 92, the progress starts at 116 and the backing ends at 116 + 178 = 294,
        // where the soft edge continues it upwards by 90.
        const float progressBottom = Foot + 24, backingHeight = progressBottom + ProgressHeight;
        var softEdge = new VerticalGradient { Color = BackingColor };
        return Group("door",
            TextBacking(radius: 12).FromTopLeft(Edge - 12, 20, 460, 88),
            titleBox.FromTopLeft(Edge, 30, 440, 68),
            TextBacking().AlongBottom(height: backingHeight),
            softEdge.AlongBottom(bottom: backingHeight, height: 90),
            passwordFinder.At(0, 110, 0, 0).Hide(),
            resultPlate.At(0, 110, 600, 100).Hide(),
            console.Code.FromBottomLeft(Edge, progressBottom, 556, InvadeCodeRun.Height),
            progressBox.FromBottomRight(Edge, progressBottom, 590, ProgressHeight));
    }

    Routine ShowDoor()
    {
        // All four parts become transparent before the first wait, so that none is seen before its
        // turn.
        titleBox.Alpha = 0;
        console.Code.Object.Alpha = 0;
        progressBox.Alpha = 0;
        console.Object.Alpha = 0;
        FlickerIn(titleBox);
        yield return 0.3f;
        console.Steps.Appear();
        yield return 0.8f;
        FlickerIn(console.Code.Object);
        FlickerIn(progressBox);
        // Doesn't wait for the listing: the input line appears 0.3 seconds later, while code may
        // still be printing.
        console.Code.Run(lineCount: 13, result: "address?");
        yield return 0.3f;
        FlickerIn(console.Object);
        console.Focus();
    }

    void ShowPasswordSearch()
    {
        console.SetLine(PasswordCaption);
        console.ShowStatus("^invade_label25");      // the machine tries all passwords
        passwordFinder.Object.Active = true;
        // Without a line count the code goes on until the next run, which ShowNetworkAddress
        // starts.
        console.Code.Run();
    }

    /// <summary>Shows the server's IP address and port, one after the other, and then that it is open.</summary>
    Routine ShowNetworkAddress()
    {
        passwordFinder.Object.Active = false;
        resultPlate.Active = true;
        console.ShowStatus("^invade_label22");      // "Going in"
        console.Code.Run();
        yield return 0.5f;
        yield return FlashResult("^invade_label15", target.ip);
        yield return FlashResult("^invade_label17", target.port);
        // FlashResult leaves the plate at alpha 0, so it has to be raised again for the last text,
        // which stays.
        resultPlate.Alpha = 1;
        resultText.SetText("^invade_label19_1");        // "The door is open"
        console.ShowStatus("^invade_label23");      // "Inside"
        // Replaces the endless run from above by a single line and the result.
        console.Code.Finish("ok");
    }

    /// <summary>Types a result, lets it blink, and fades it out.</summary>
    Routine FlashResult(string caption, string value)
    {
        resultText.Content = I18N.Say(caption) + value.TrimStart('#');       // the table has "#2101" for 2101
        resultPlate.Alpha = 1;
        yield return resultText.Type(0.5f);
        // The blink is one dip to half strength and back. The final fade to 0 lets the next
        // caption replace this one unseen.
        yield return resultPlate.FadeTo(0.5f, 0.3f);
        yield return resultPlate.FadeTo(1, 0.3f);
        yield return 0.3f;
        yield return resultPlate.FadeTo(0, 0.4f);
    }

    // --- inside ------------------------------------------------------------------------------------------------

    SceneObject MakeInside()
    {
        // The headline starts at 32 + 294 = 326, to the right of the clock. The list keeps clear
        // of both backings: it begins at 146, below the upper one's 130, and ends 114 above the
        // bottom, where the lower one is 100 high.
        const float clockWidth = 294;       // with the gap to what is beside it
        return Group("inside",
            Block(Brand.Ground.WithAlpha(150)).Fill(),
            TextBacking().AlongTop(height: 130),
            TextBacking().AlongBottom(height: Foot + 8),
            MakeHead(listLeft: clockWidth, listTop: 52).Fill(left: Edge, top: 20, right: Edge),
            headline.AlongTop(top: 18, height: 40, left: Edge + clockWidth, right: 260),
            listBox.Fill(left: Edge, top: 146, right: Edge, bottom: Foot + 22));
    }

    private protected override void Warn(string words, bool isUrgent)
    {
        PlaySound("creak");
        // Overwrites the machine's name, and nothing here puts it back, so a warning stays until
        // the next one.
        headline.SetText(words);
        headline.Color = isUrgent ? Alarm : Theme.Warning;
        headline.Type(0.5f);
    }

    void ShowFiles()
    {
        console.Unlock("^invade_typequit");
        // Hides the code, the steps and the status along with the door, since they are its
        // children. The input line is not, and remains usable after Unlock.
        door.Active = false;
        FlickerIn(inside);
        listBox.ShowRoot();
    }
}
