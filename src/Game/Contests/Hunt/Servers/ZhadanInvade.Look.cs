using Data;
using Engine;
using static Game.Intrusion;

namespace Game;

partial class ZhadanInvade
{
    InvadeCodeRun codeRunBox = null!;
    readonly Image backdrop = Picture("", Framing.Cover);
    SceneObject panelBox = null!;
    Panel darkCurtain = null!;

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

    /// <summary>
    /// Opens the server that has this panel. A panel that no server begins with is shown on the server with the hot lamp.
    /// </summary>
    static void OpenSample(string panel)
    {
        var server = FindServer(panel) ?? FindServer(PanelName.Hot)!;
        // Despite its name, userid is the server's id.
        Windows.Open<ZhadanInvade>(window => (window.userid, window.panel) = (server.ID.ToString(), panel));

        // A lamp's server names its first panel where other servers name a file.
        static TargetRow? FindServer(string panel) => Tables.Targets.Values.FirstOrDefault(server => server.file == panel);
    }

    [Template("zhadan/zhadanInvade")]
    static SceneObject Look()
    {
        var window = new ZhadanInvade { codeRunBox = new InvadeCodeRun(18), panelBox = Group("zhadanBox"), darkCurtain = Block(Brand.Ground) };
        var curtain = window.darkCurtain.Name("white").Anchor(1, 0.5f).At(-ServerLook.ContentWidth / 2, 0, ServerLook.ContentWidth, ServerLook.ContentHeight);
        return ServerLook.Frame(window, window.codeRunBox, window.backdrop, window.panelBox, curtain.Hide());
    }
}
