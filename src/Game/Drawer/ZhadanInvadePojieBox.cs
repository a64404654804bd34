using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>Shows how a server is cracked: its password, its address and its port. The caller reports each step.</summary>
sealed class ZhadanInvadePojieBox : Component, IKey
{
    readonly InvadePojieBox steps = new(("lock", "^invade_step2"), ("server", "^crack_server"), ("unlocked", "^invade_step3"));
    readonly SceneObject passwordSlots = Group("getPassword");
    readonly Text line = OneLine("", Title, Brand.Accent, TextAlign.Center, font: "mono");

    readonly TargetRow server;
    readonly Action onCracked;

    string foundPasswords = "";     // all of them, joined together

    public string truepassword => foundPasswords;

    [Template("zhadan/pojieBox")]
    static SceneObject Look() => new ZhadanInvadePojieBox(SampleServer(), cracked: () => { });

    internal ZhadanInvadePojieBox(TargetRow server, Action cracked)
    {
        this.server = server;
        onCracked = cracked;
        Object.With(new Panel { Color = Brand.Ground, Border = Brand.Line, Radius = Corner, Shadow = 30 });
        this.At(0, 0, 760, 340).WithChildren(
            steps.At(0, 76),
            passwordSlots.At(0, -76).Hide(),
            line.At(0, -76, 660, 44));
        Step(0);        // none is finished
    }

    public void InitShow() => steps.Appear();
    public void StepLoading(int step, bool success) => steps.FillStep(step, success);

    /// <summary>Marks a step as finished, and plays the search that follows it.</summary>
    public void Step(int step)
    {
        steps.CompleteStep(step);
        if (step == 1) ShowNextPassword();
        if (step == 2) Run(FindAddressAndPort());
    }

    /// <summary>Makes up a random password, and animates how it is found.</summary>
    void ShowNextPassword()
    {
        var password = RunPassword.GetPassword();
        foundPasswords += password;
        var animation = new RunPassword();
        passwordSlots.DestroyChildren();
        passwordSlots.Add(animation);
        passwordSlots.Active = true;
        Run(animation.SetPassword(password));       // despite its name, plays the animation
    }

    Routine FindAddressAndPort()
    {
        passwordSlots.Active = false;
        yield return 0.5f;
        yield return Show("^invade_label15", server.ip[1..]);       // without the "#" of the table
        yield return Show("^invade_label17", server.port[1..]);
        line.SetText("^invade_label19_1");
        line.Type(0.5f);
        onCracked();
    }

    /// <summary>Types a line, lets it flicker and removes it.</summary>
    Routine Show(string label, string value)
    {
        line.SetText(() => I18N.Say(label) + value);
        line.Type(0.5f);
        yield return 1;
        yield return line.Object.FadeTo(0.5f, 0.3f);
        line.Object.FadeTo(1, 0.3f);
        yield return 0.6f;
        yield return line.Object.FadeTo(0, 0.5f);
        line.SetText("");
        line.Object.Alpha = 1;
    }

    /// <summary>Lets a tester skip the animation with the key 0.</summary>
    bool IKey.Takes(Key key) => key == Key.D0 && gameManager.IsTestMode;
    void IKey.KeyDown(Key key) => onCracked();

    [Sample(Chapter = "110002", After = 6)]
    static void Sample() => OpenSample().Step(1);

    [Sample(":server", Chapter = "110002", After = 1.4f)]
    static void Server() => OpenSample().Step(2);

    static ZhadanInvadePojieBox OpenSample()
    {
        var box = Windows.Open<ZhadanInvadePojieBox>();
        box.InitShow();
        Samples.Wait(2);
        return box;
    }

    static TargetRow SampleServer() => Tables.Targets.Values.First(server => server.ip is not ("" or "#0"));
}
