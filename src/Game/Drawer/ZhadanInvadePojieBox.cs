using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>Shows how a server is cracked: first its password, then its address and its port. The caller reports each finished step.</summary>
sealed class ZhadanInvadePojieBox : Component, IKey
{
    readonly InvadePojieBox steps = InvadePojieBox.Make(("lock", "^invade_step2"), ("server", "^crack_server"), ("unlocked", "^invade_step3"));
    readonly SceneObject getPassword = Group("getPassword").Hide();
    readonly Text password = OneLine("", Title, Brand.Accent, TextAlign.Center, font: "mono");

    TargetRow server = null!;
    Action onCracked = null!;

    /// <summary>All passwords that were found, joined together.</summary>
    public string truepassword { get; private set; } = "";

    [Sample(Chapter = "110002", After = 6)]
    static void Sample() => Open().Step(1);

    [Sample(":server", Chapter = "110002", After = 1.4f)]
    static void Server() => Open().Step(2);

    static ZhadanInvadePojieBox Open()
    {
        var box = Windows.Open<ZhadanInvadePojieBox>();
        box.Init(0, gameManager.dataManager.dic33.Values.First(server => server.ip.Length > 2), () => { });
        box.InitShow();
        Samples.Wait(2);
        return box;
    }

    [Template("zhadan/pojieBox")]
    static SceneObject Look()
    {
        var box = new ZhadanInvadePojieBox();
        return box.At(0, 0, 760, 340).Object.With(new Panel { Color = Brand.Ground, Border = Brand.Line, Radius = Corner, Shadow = 30 })
            .WithChildren(box.steps.At(0, 76), box.getPassword.At(0, -76), box.password.At(0, -76, 660, 44));
    }

    /// <param name="step">The last finished step; 0 for none.</param>
    /// <param name="cracked">Called when the server is open.</param>
    public void Init(int step, TargetRow server, Action cracked)
    {
        (this.server, onCracked) = (server, cracked);
        Step(step);
    }

    public void InitShow() => steps.InitShow();
    public void StepLoading(int step, bool success) => steps.StepLoading(step, success);

    /// <summary>Marks a step as finished, and plays the search that follows it.</summary>
    public void Step(int step)
    {
        steps.Step(step);
        if (step == 1) GetPassword();
        if (step == 2) Run(Pojie());
    }

    void GetPassword()
    {
        var found = RunPassword.GetPassword();
        truepassword += found;
        getPassword.Active = true;
        getPassword.DestroyChildren();
        var slots = RunPassword.Make();
        getPassword.Add(slots);
        Run(slots.SetPassword(found));
    }

    Routine Pojie()
    {
        getPassword.Active = false;
        yield return 0.5f;
        yield return Show("^invade_label15", server.ip[1..]);       // without the "#" of the table
        yield return Show("^invade_label17", server.port[1..]);
        password.SetText("^invade_label19_1");
        password.Type(0.5f);
        onCracked();
    }

    /// <summary>Types a line, lets it flicker and removes it.</summary>
    Routine Show(string label, string value)
    {
        password.SetText(() => I18N.Say(label) + value);
        password.Type(0.5f);
        yield return 1;
        yield return password.Object.FadeTo(0.5f, 0.3f);
        password.Object.FadeTo(1, 0.3f);
        yield return 0.6f;
        yield return password.Object.FadeTo(0, 0.5f);
        password.SetText("");
        password.Object.Alpha = 1;
    }

    /// <summary>Lets a tester skip the animation with the key 0.</summary>
    bool IKey.Takes(Key key) => key == Key.D0 && gameManager.IsTestMode;
    void IKey.KeyDown(Key key) => onCracked();
}
