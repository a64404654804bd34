using Data;
using Engine;

namespace Game;

/// <summary>
/// Behind a lamp of the hunt. The code that has got in runs at the left; at the right lie the panels that must be passed, one after the other.
/// Nobody leaves but through the last one.
/// </summary>
sealed partial class ZhadanInvade : CustomDialog
{
    /// <summary>What cools a hot lamp, and the gates behind it. Once it is cool it stays so.</summary>
    internal const string PipesPanel = "waterpipepanel01";
    const string GatesPanel = "zhadan03";

    /// <summary>The server, a row of TargetRow.</summary>
    public string userid = "";

    /// <summary>The panel that lies there: at first the one that the server's row names.</summary>
    string panel = "";

    TargetRow target = null!;
    Circuit? circuit;
    Running? restartRoutine;

    static NewZhadanDialog? Map => Windows.Find<NewZhadanDialog>();

    /// <summary>Opens the server of a lamp, unless one is open already.</summary>
    public static void Visit(string server)
    {
        if (Windows.Find<ZhadanInvade>() is null) Windows.Open<ZhadanInvade>(window => window.userid = server);
    }

    protected override void Started()
    {
        target = gameManager.dataManager.dic33[userid];
        if (panel == "") panel = target.file;
        backdrop.Source = "Tools/Servers/" + userid;
        Object.Layer = Above.Download;      // its clock runs: no other window hides it
        PojieSuccess();
    }

    protected override void AfterShowSize() => Run(ShowInside());

    Routine ShowInside()
    {
        gameManager.homeScene!.notebook.Object.ToFront();
        codeRunBox.Init(target);
        codeRunBox.Run(15, "success");
        yield return 0.9f;
        codeRunBox.Complete(true);
        codeRunBox.HideServerBox();
        yield return 0.3f;
        if (panel == PanelName.Hot && playerdata.opened.Contains(PipesPanel)) ShowGates(); else ShowPanel(panel);
    }

    /// <summary>Whoever gets in here needn't go back to the lamp before. The one that nobody has to find can still be found.</summary>
    void PojieSuccess()
    {
        var slot = Array.IndexOf(playerdata.boomList, userid);
        if (slot <= 0 || HuntState.IsHidden(playerdata.boomList[slot - 1])) return;
        Map?.ExplainSpared(playerdata.boomList[slot - 1]);
        playerdata.boomList[slot - 1] = "0";
    }

    // --- from panel to panel -----------------------------------------------------------------------------------

    /// <param name="name">One of the game's own, or a file in content/circuits.</param>
    void ShowPanel(string name) => SetContent(name switch
    {
        PanelName.Decoy => ServerLook.Card("^servers_decoy", "^servers_leave", LeaveLamp),
        PanelName.Hot => LoadBar.Make<ZhadanLoad>(this),
        PipesPanel => WaterpipeManager.Make(PipesPanel, FinishCooling),
        _ => MakeCircuit(name),
    });

    void SetContent(SceneObject content)
    {
        zhadanBox.DestroyChildren();
        zhadanBox.Add(content);
    }

    internal void ShowPipes() => ShowPanel(PipesPanel);

    void FinishCooling()
    {
        gameManager.player.KeepOpen(PipesPanel);
        Delay(2, ShowGates);
    }

    void ShowGates()
    {
        codeRunBox.ShowWhileTrue("^zhadan_label18");
        ShowPanel(GatesPanel);
    }

    SceneObject MakeCircuit(string name)
    {
        circuit = WindowFile.Read<Circuit>(Resources.Root, name);
        playerdata.zhadanhide = circuit.Loop != "";
        if (circuit.Loop != "") codeRunBox.ShowWhileTrue(circuit.Loop);
        if (circuit.Title != "")
        {
            bk.Find("title")!.Get<Text>()!.Say(circuit.Title);
            bk.Find("sign")!.Get<Image>()!.Source = "Icon/home";
        }
        return ZhadanDialog.Make(this, circuit).Object;
    }

    /// <summary>The wiring is spoilt: behind a curtain, dark as the room, it is put back as it was.</summary>
    internal void Restart()
    {
        restartRoutine?.Stop();        // its last light may still fade
        white.Object.KillTweens();
        restartRoutine = Run(Restarting());
    }

    Routine Restarting()
    {
        (white.Object.Active, white.Object.Alpha) = (true, 0);
        yield return white.Object.FadeTo(1, 1);
        SetContent(ZhadanDialog.Make(this, circuit!));
        yield return white.Object.FadeTo(0, 0.6f);
        white.Object.Active = false;
    }

    /// <summary>True while the wiring is neither solved nor spoilt, and every spark that isn't at its lamp is on its way.</summary>
    internal bool IsDeciding => zhadanBox.GetBelow<ZhadanDialog>().Any(map => map.IsDeciding);

    /// <summary>The lamp is out, and the player still sees its door open.</summary>
    internal bool IsOpening { get; private set; }

    /// <summary>
    /// Every spark is at its lamp, and whoever leaves now needn't come back: nobody loses any more while the lamp opens. Only in the lighthouse the clock goes on:
    /// its door is still shut, and whoever lives there is due.
    /// </summary>
    internal void FinishCircuit()
    {
        IsOpening = true;
        if (circuit!.Call != "") gameManager.homeScene!.due.Hold([ResidentCall]);
        else
        {
            HuntState.PutOut(userid);
            if (circuit.Last) foreach (var server in HuntState.Plan.Stages[^1].Servers) HuntState.PutOut(server);        // no way leads back
            Map?.zhadanInvoke.StopInterval();
        }
        gameManager.saveManager.SavePlayerData();
        codeRunBox.TaskOver();
        Run(ShowSolved());
    }

    Consequence ResidentCall => new(Outcome.Ring, circuit!.Call);

    Routine ShowSolved()
    {
        yield return 0.5f;      // one has seen the last lamp go on
        if (circuit!.Call == "" && !circuit.Last)
        {
            SetContent(LoadBar.Make<ZhadanSucceLoad>(this));
            yield break;
        }
        gameManager.soundManager.PlaySound(Sounds.BoardSolved);
        SetContent(circuit.Last ? ServerLook.Message(circuit.Won) : ServerLook.Glow());
        yield return 2;
        if (!circuit.Last)
        {
            SetContent(LoadBar.Make<ZhadanLoad1>(this));
            yield break;
        }
        if (Contest.Find<Hunt>() is { } hunt) hunt.Run(hunt.StartLastMinute()); else Hide();
    }

    /// <summary>Whoever lives here speaks.</summary>
    internal void RingResident() => gameManager.homeScene!.Ring(Talks.Find(circuit!.Call), circuit.Call, ResidentCall);

    /// <summary>The door is open.</summary>
    internal void ShowResult()
    {
        IsOpening = false;
        HuntState.PutOut(userid);
        gameManager.saveManager.SavePlayerData();
        SetContent(ServerLook.Card(circuit!.Won, circuit.Leave, () =>
        {
            if (HuntState.CurrentStage is { } stage) Map?.ZhadanSuccess(stage, userid);
            Hide();
        }));
    }

    /// <summary>Nothing was behind this lamp: it counts as done, and that is saved.</summary>
    void LeaveLamp()
    {
        HuntState.PutOut(userid);
        gameManager.saveManager.SavePlayerData();
        Hide();
    }
}
