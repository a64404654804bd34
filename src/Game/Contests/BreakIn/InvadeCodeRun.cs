using static Game.Intrusion;

namespace Game;

/// <summary>Shows scrolling code during a break-in, then the result. Some windows add a header about the machine.</summary>
public sealed class InvadeCodeRun : Component
{
    const float LineSeconds = 0.2f, Edge = 18;
    const int LineCount = 5;

    /// <summary>Height of the panel with <see cref="LineCount"/> lines.</summary>
    public const float Height = LineCount * CodeRun.RowHeight + 32;

    readonly CodeRun code;
    Coroutine? printing;

    internal InvadeCodeRun(int lineCount = LineCount)
    {
        code = new CodeRun(Brand.Soft.WithAlpha(200), lineCount);
        var openText = OneLine("^invade_label23", Theme.Body, Brand.Accent, bold: true);
        openNotice = MakeNotice(Icon("unlocked", 26, Brand.Accent), openText);
        loopNotice = MakeNotice(loopSign, loopText);
        Object.With(new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 8 });
        this.WithChildren(code.Fill(left: Edge, top: 14, right: Edge, bottom: 14));
    }

    /// <summary>Starts to print lines of code, and ends with a result. A run that is still going on is stopped.</summary>
    /// <param name="lineCount">Number of lines before the result; by default they go on until the next call.</param>
    public void Run(int lineCount = int.MaxValue, string result = "", SKColor? color = null)
    {
        printing?.Stop();
        printing = base.Run(PrintLines(lineCount, result, color ?? Brand.Accent));
    }

    Routine PrintLines(int lineCount, string result, SKColor resultColor)
    {
        yield return code.TypeListing(LineSeconds, lineCount);
        yield return 0.5f;
        code.Add("> " + result, LineSeconds, color: resultColor);
    }

    /// <summary>Ends the code with one more line and a result.</summary>
    public void Finish(string result, SKColor? color = null) => Run(lineCount: 1, result, color);

    /// <summary>Stops the code and the dots of the header.</summary>
    public void Stop()
    {
        printing?.Stop();
        waitingDots?.Stop();
    }

    // --- the header --------------------------------------------------------------------------------------------

    public const float HeaderHeight = 190;

    readonly Text serverName = Label("", Theme.Title, Brand.Ink, bold: true);
    readonly Text progress = OneLine("", Theme.Body, Brand.Soft);
    readonly Text loopText = Label("", Theme.Body, Brand.Ink);         // what loops
    readonly Image logo = new() { Radius = 12, Framing = Framing.Cover };
    readonly Image loopSign = Icon("reload", 26, Theme.Lamp);
    readonly SceneObject openNotice, loopNotice;
    Coroutine? waitingDots;

    /// <summary>Builds the header: the machine's name, and its state: being opened, open, or caught in a loop.</summary>
    internal SceneObject Header() => Group("serverBox",
        logo.FromTopLeft(0, 0, 84, 84),
        serverName.AlongTop(height: 84, left: 100),
        progress.AlongTop(top: 108, height: 66, left: 4),
        openNotice.AlongTop(top: 108, height: 66).Hide(),
        loopNotice.AlongTop(top: 108, height: 66).Hide());

    static SceneObject MakeNotice(Image sign, Text words) => MakeSheet().WithChildren(
        sign.Anchor(0, 0.5f).At(30, 0, 26, 26),
        words.Fill(left: 56, right: 12));

    /// <summary>Shows a machine in the header, with dots that move while it is being opened.</summary>
    public void ShowMachine(TargetRow server)
    {
        serverName.SetText(server.sqlname);
        logo.Sprite = VorlaResources.instance.LoadAvatar(server.logo);
        waitingDots = Run(MoveDots());
    }

    Routine MoveDots()
    {
        string[] steps = ["", "..", "...."];
        while (true)
            foreach (var dots in steps)
            {
                progress.SetText(() => I18N.Say("^invade_label22") + dots);
                yield return 0.4f;
            }
    }

    /// <summary>Stops the moving dots, and lets the code run on without end.</summary>
    /// <param name="success">True to say in the header that the machine is open.</param>
    public void Complete(bool success)
    {
        Stop();
        if (success) progress.SetText("^invade_label23");
        Run();      // prints code until the next call
    }

    /// <summary>Shows in the header that the machine is open.</summary>
    public void ShowOpen() => ShowState(openNotice);

    /// <summary>Shows in the header that the machine is caught in a loop, with a turning sign.</summary>
    /// <param name="tip">What loops; "" keeps the text before.</param>
    public void ShowLoop(string tip)
    {
        if (tip != "") loopText.SetText(tip);
        ShowState(loopNotice);
        const float secondsPerTurn = 6;
        var sign = loopSign.Object;
        sign.KillTweens();
        Tween.Value(sign, 0, -360, secondsPerTurn, angle => sign.Rotation = angle).With(Eases.Linear).Loop();
    }

    /// <summary>Replaces the progress in the header by one of the two notices.</summary>
    void ShowState(SceneObject notice)
    {
        if (notice.Active) return;
        progress.Object.Active = false;
        openNotice.Active = notice == openNotice;
        loopNotice.Active = notice == loopNotice;
        FlickerIn(notice);
    }

    // Old names.
    public void TaskOver() => Stop();
    public void HideServerBox() => ShowOpen();
    public void ShowWhileTrue(string tip) => ShowLoop(tip);
    public void Init(TargetRow server) => ShowMachine(server);
}
