using Engine;
using SkiaSharp;
using static Game.Intrusion;

namespace Game;

/// <summary>The screen on which a break-in runs, until a word says what came of it. Its head, for windows that have room, says whose machine that is and how far one has got.</summary>
public sealed class InvadeCodeRun : Component
{
    const float LineSeconds = 0.2f, Edge = 18;
    const int LineCount = 5;

    /// <summary>As high as its lines.</summary>
    public const float Height = LineCount * CodeRun.Row + 32;

    CodeRun code = null!;
    Running? run;

    internal static InvadeCodeRun Make(int lineCount = LineCount)
    {
        var screen = new InvadeCodeRun { code = CodeRun.Make(Brand.Soft.WithAlpha(200), lineCount) };
        screen.Object.With(new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 8 });
        return screen.Holds(screen.code.Fill(Edge, 14, Edge, 14));
    }

    /// <summary>Runs lines and ends them with a word, in place of a run that still goes on.</summary>
    /// <param name="codeNum">How many after the first; without a number they run until the next call.</param>
    public void Run(int codeNum = int.MaxValue, string lastLabel = "", SKColor? color = null)
    {
        run?.Stop();
        run = Run(Running());

        Routine Running()
        {
            yield return code.Idle(LineSeconds, codeNum < int.MaxValue ? codeNum + 1 : codeNum);
            yield return 0.5f;
            code.Add("> " + lastLabel, LineSeconds, color: color ?? Brand.Accent);
        }
    }

    /// <summary>Everything on it stands still.</summary>
    public void TaskOver()
    {
        run?.Stop();
        waitingDots?.Stop();
    }

    // --- the head ----------------------------------------------------------------------------------------------

    public const float HeadTall = 190;

    readonly Text serverName = Label("", Theme.Title, Brand.Ink, bold: true), progress = Words("", Theme.Body, Brand.Soft), invadeTip = Label("", Theme.Body, Brand.Ink);
    readonly Image logo = new() { Radius = 12, Framing = Framing.Cover };
    SceneObject opened = null!, whileTrue = null!;
    Running? waitingDots;

    /// <summary>Whose machine it is, and below that one of three: still on the way in, inside, or caught in something that has no end.</summary>
    internal SceneObject Head()
    {
        opened = State(Icon("unlocked", 26, Brand.Accent), Words("^invade_label23", Theme.Body, Brand.Accent, bold: true)).Hide();
        whileTrue = State(Icon("reload", 26, Theme.Lamp).Name("turns"), invadeTip).Hide();
        return Group("serverBox", logo.Pin(0, 1).At(0, 0, 84, 84), serverName.Top(84, 100), progress.Top(66, 4, 108), opened, whileTrue);

        static SceneObject State(Image sign, Text words) => new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 8, TakesPointer = false }
            .Holds(sign.Anchor(0, 0.5f).At(30, 0, 26, 26), words.Fill(56, 0, 12)).Top(66, 0, 108).Object;
    }

    /// <summary>Begins with somebody's machine.</summary>
    public void Init(TargetRow server)
    {
        serverName.Say(server.sqlname);
        logo.Sprite = VorlaResources.instance.LoadAvatar(server.logo);
        waitingDots = Run(Waiting());

        Routine Waiting()
        {
            for (var dots = ""; ; dots = dots.Length < 4 ? dots + ".." : "")
            {
                var now = dots;
                progress.Say(() => I18N.Say("^invade_label22") + now);
                yield return 0.4f;
            }
        }
    }

    /// <summary>The door is open, or has given way to something else: from now on the code runs without end.</summary>
    public void Complete(bool success)
    {
        TaskOver();
        if (success) progress.Say("^invade_label23");
        Run();
    }

    public void HideServerBox() => ShowState(opened);

    /// <summary>It goes round and round in there.</summary>
    /// <param name="tip">What does; "" leaves what was said before.</param>
    public void ShowWhileTrue(string tip)
    {
        if (tip != "") invadeTip.Say(tip);
        ShowState(whileTrue);
        var sign = whileTrue.Find("turns")!;
        sign.KillTweens();
        Tween.Value(sign, 0, -360, 6, angle => sign.Rotation = angle).With(Eases.Linear).Loop();
    }

    void ShowState(SceneObject box)
    {
        (progress.Object.Active, opened.Active, whileTrue.Active) = (false, box == opened, box == whileTrue);
        gameManager.LightShow(box);
    }
}
