using static Game.Intrusion;

namespace Game;

/// <summary>The server window of a lamp in the hunt: running code, and the panels that the player solves one by one.</summary>
sealed class ZhadanInvade : CustomDialog
{
    /// <summary>The pipes that cool a hot lamp. Once they are solved, the player starts at the gates behind them.</summary>
    internal const string PipesPanel = "waterpipepanel01";
    const string GatesPanel = "zhadan03";

    /// <summary>Despite its name: id of the lamp's server, a row of TargetRow.</summary>
    public readonly string userid;
    internal string ServerId => userid;

    readonly TargetRow server;
    readonly string firstPanel;
    readonly InvadeCodeRun codeRunBox = new(lineCount: 18);
    readonly SceneObject panelBox = Group("zhadanBox");
    readonly SceneObject darkCurtain = Block(Brand.Ground);
    Circuit? circuit;
    Coroutine? restartRoutine;

    static NewZhadanDialog? Map => Windows.Find<NewZhadanDialog>();

    [Sample(Chapter = "110005")]
    static void Sample() => OpenSample("zhadan01");
    [Sample(":decoy", Chapter = "110005")]
    static void Decoy() => OpenSample(PanelName.Decoy);
    [Sample(":hot", Chapter = "110005", After = 6)]
    static void Hot() => OpenSample(PanelName.Hot);
    [Sample(":pipes", Chapter = "110005")]
    static void Cooling() => OpenSample(PipesPanel);
    [Sample(":gates", Chapter = "110005")]
    static void GatesSample() => OpenSample(GatesPanel);
    [Sample(":bars", Chapter = "110005")]
    static void Bars() => OpenSample("zhadan02");
    [Sample(":pairs", Chapter = "110005")]
    static void Pairs() => OpenSample("zhadan04");

    /// <summary>Opens the server that begins with this panel, or the one with the hot lamp if there is none.</summary>
    static void OpenSample(string panel)
    {
        var server = FindServer(panel) ?? FindServer(PanelName.Hot)!;
        Windows.Open(new ZhadanInvade(server.ID.ToString(), panel));

        static TargetRow? FindServer(string panel) =>
            Tables.Targets.Values.FirstOrDefault(server => FirstPanelOf(server) == panel);
    }

    /// <summary>Opens the server of a lamp, unless one is open already.</summary>
    public static void Visit(string server)
    {
        if (Windows.Find<ZhadanInvade>() is null) Windows.Open(new ZhadanInvade(server));
    }

    [Template("zhadan/zhadanInvade")]
    static SceneObject Look() => new ZhadanInvade(HuntState.Plan.Stages[0].Servers[0]);

    /// <param name="firstPanel">Name of the panel to begin with, if it isn't the server's own.</param>
    ZhadanInvade(string serverId, string? firstPanel = null)
    {
        userid = serverId;
        server = Tables.Targets[serverId];
        this.firstPanel = firstPanel ?? FirstPanelOf(server);
        Object.Layer = ZOrder.Download;      // above other windows, because its clock runs
        var place = Picture("Tools/Servers/" + serverId, Framing.Cover);
        darkCurtain.Name("white").FromRight(0, ServerLook.ContentWidth, ServerLook.ContentHeight).Hide();
        ServerLook.BuildFrame(this, codeRunBox, place, panelBox, darkCurtain);
    }

    /// <summary>A lamp's server names its first panel where other servers name a file.</summary>
    static string FirstPanelOf(TargetRow server) => server.file;

    protected override void Started() => PutOutSkippedLamp();

    /// <summary>Marks the lamp before this one as put out: by finding this one, the player has skipped it.</summary>
    void PutOutSkippedLamp()
    {
        if (HuntState.BurningLampBefore(ServerId) is not { } skipped) return;
        if (HuntState.IsHidden(skipped)) return;        // the player can still look for it
        Map?.ExplainSpared(skipped);
        HuntState.PutOutLamp(skipped);
    }

    protected override void AfterShowSize() => Run(ShowInside());

    Routine ShowInside()
    {
        Home.CaseEvidence.Object.ToFront();
        codeRunBox.ShowMachine(server);
        codeRunBox.Run(lineCount: 16, result: "success");
        yield return 0.9f;
        codeRunBox.Complete(success: true);
        codeRunBox.ShowOpen();
        yield return 0.3f;
        // The player has solved the pipes on an earlier visit.
        var isCooled = firstPanel == PanelName.Hot && playerdata.opened.Contains(PipesPanel);
        if (isCooled) ShowGates(); else ShowPanel(firstPanel);
    }

    // --- panels ------------------------------------------------------------------------------------------------

    /// <param name="name">A panel with code of its own, or a file in content/circuits.</param>
    void ShowPanel(string name) => SetContent(name switch
    {
        PanelName.Decoy => ServerLook.Card("^servers_decoy", "^servers_leave", LeaveLamp),
        PanelName.Hot => new ZhadanLoad(this),      // stops early, and leads to the pipes
        PipesPanel => new WaterpipeManager(PipesPanel, FinishCooling),
        _ => OpenCircuit(name),
    });

    void SetContent(SceneObject content)
    {
        panelBox.DestroyChildren();
        panelBox.Add(content);
    }

    internal void ShowPipes() => ShowPanel(PipesPanel);

    void FinishCooling()
    {
        gameManager.player.SetOpened(PipesPanel);
        Delay(2, ShowGates);
    }

    void ShowGates()
    {
        codeRunBox.ShowLoop("^zhadan_label18");        // says that the server is caught in a loop
        ShowPanel(GatesPanel);
    }

    /// <summary>Opens a wiring. Only that of the lighthouse has a text, which says in what the server is caught.</summary>
    ZhadanDialog OpenCircuit(string name)
    {
        circuit = WindowFile.Read<Circuit>(Resources.Root, name);
        HuntState.IsInLighthouse = circuit.CodeText != "";
        if (HuntState.IsInLighthouse) codeRunBox.ShowLoop(circuit.CodeText);
        if (circuit.Title != "") ShowHomeTitle(circuit.Title);
        return new ZhadanDialog(this, circuit);
    }

    /// <summary>Sets the window's title, and the icon of a house instead of a server.</summary>
    void ShowHomeTitle(string title)
    {
        bk.Find("title")!.Get<Text>()!.SetText(title);
        bk.Find("sign")!.Get<Image>()!.Source = "Icon/home";
    }

    /// <summary>Replaces the wiring by a fresh one behind a dark curtain.</summary>
    internal void Restart()
    {
        restartRoutine?.Stop();        // its curtain may still be fading out
        darkCurtain.KillTweens();
        restartRoutine = Run(Restarting());
    }

    Routine Restarting()
    {
        darkCurtain.Active = true;
        darkCurtain.Alpha = 0;
        yield return darkCurtain.FadeTo(1, 1);
        SetContent(new ZhadanDialog(this, circuit!));
        yield return darkCurtain.FadeTo(0, 0.6f);
        darkCurtain.Active = false;
    }

    // --- the solved wiring -------------------------------------------------------------------------------------

    /// <summary>True while the wiring is neither solved nor failed, and no spark waits for a click.</summary>
    internal bool IsDeciding => panelBox.GetBelow<ZhadanDialog>().Any(wiring => wiring.IsDeciding);

    /// <summary>True from the solved wiring until the result is shown.</summary>
    internal bool IsResultPending { get; private set; }

    /// <summary>True if the house is inhabited: the player has to call the resident before the door opens.</summary>
    bool HasResident => circuit!.Call != "";

    Consequence ResidentCall => new(ConsequenceKind.Ring, circuit!.Call);

    /// <summary>Called when the wiring is solved. Puts out the lamp at once, or first calls the resident of its house.</summary>
    internal void FinishCircuit()
    {
        IsResultPending = true;
        // The call comes a little later, when the player has seen the result; or in the next session, if the player quits now.
        if (HasResident) Home.PendingConsequences.SaveForLater([ResidentCall]);
        else PutOutLamp();
        gameManager.saveManager.SavePlayerData();
        codeRunBox.Stop();
        Run(ShowSolved());
    }

    /// <summary>Puts out the lamp and pauses its clock.</summary>
    void PutOutLamp()
    {
        HuntState.PutOutLamp(ServerId);
        if (circuit!.LeadsToLastMinute) PutOutLastStage();      // the other lamps, too
        Map?.LampClock.Pause();
        codeRunBox.ShowOpen();
    }

    /// <summary>Puts out all lamps of the last stage, because the player can't return to them from the last minute.</summary>
    static void PutOutLastStage()
    {
        foreach (var server in HuntState.Plan.Stages[^1].Servers) HuntState.PutOutLamp(server);
    }

    Routine ShowSolved()
    {
        yield return 0.5f;      // time to see the last lamp go on
        if (circuit!.LeadsToLastMinute) yield return GoToLastMinute();
        else if (HasResident) yield return GoToDoor();
        else SetContent(new ZhadanSucceLoad(this));       // a progress bar; when it is full, the result is shown
    }

    Routine GoToLastMinute()
    {
        gameManager.soundManager.PlaySound(Sounds.ResultAppears);
        SetContent(ServerLook.Message(circuit!.WonText));
        yield return 2;
        if (Contest.Find<Hunt>() is { } hunt) hunt.Run(hunt.StartLastMinute());
        else Hide();        // in a sample
    }

    /// <summary>Shows the light in the lighthouse, then a progress bar that stops at the resident's door.</summary>
    Routine GoToDoor()
    {
        gameManager.soundManager.PlaySound(Sounds.ResultAppears);
        SetContent(ServerLook.Glow());
        yield return 2;
        SetContent(new ZhadanLoad1(this));
    }

    /// <summary>Calls the resident, and stops the clock: after the call, only the window is left to close.</summary>
    internal void RingResident()
    {
        Home.Ring(Talks.Find(circuit!.Call), circuit.Call, ResidentCall);
        Map?.LampClock.Pause();
    }

    /// <summary>Shows the result when the progress bar has finished, with a button that closes the window.</summary>
    internal void ShowResult()
    {
        IsResultPending = false;
        HuntState.PutOutLamp(ServerId);
        gameManager.saveManager.SavePlayerData();
        codeRunBox.ShowOpen();
        SetContent(ServerLook.Card(circuit!.WonText, circuit.CloseLabel, Leave));

        void Leave()
        {
            if (HuntState.CurrentStage is { } stage) Map?.FinishLamp(stage, ServerId);
            Hide();
        }
    }

    /// <summary>Closes the server of a harmless lamp, and saves that it is dealt with.</summary>
    void LeaveLamp()
    {
        HuntState.PutOutLamp(ServerId);
        gameManager.saveManager.SavePlayerData();
        Hide();
    }
}
