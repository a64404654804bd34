using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>Sends a phishing link: a bar fills in jumps, then the victim's machine opens or the attempt has failed.</summary>
sealed class PhishingLink : CustomDialog
{
    readonly bool succeeds, isPhone;
    readonly TargetRow victim;
    readonly string[] files;

    readonly Text title = OneLine("", Title, Brand.Ink, bold: true);
    readonly LinkBar bar = new();
    readonly Image statusIcon = Icon("load", 28, Brand.Accent);
    readonly Text statusLabel = OneLine("", Body, Brand.Accent);
    readonly Button retryButton;

    /// <summary>True while the bar fills.</summary>
    public bool runing { get; private set; }

    [Template("Dialog/pishLink"), Sample(Chapter = "110002", After = 2)]
    static SceneObject Look() =>
        new PhishingLink(succeeds: true, isPhone: true, PhishPhone.Victim, PhishPhone.AddSampleApps());

    /// <param name="succeeds">True if the victim opens the link.</param>
    /// <param name="files">What is stored on the victim's machine: ids in the table of files.</param>
    internal PhishingLink(bool succeeds, bool isPhone, TargetRow victim, string[] files)
    {
        this.succeeds = succeeds;
        this.isPhone = isPhone;
        this.victim = victim;
        this.files = files;
        width = 640;
        height = 330;
        retryButton = Button("^btn_retry", ReturnToTargets, "reload", Brand);
        Window(this, "^fish_title", icon: "tool-phishing", color: Brand.Ground, content:
        [
            title.AlongTop(top: 24, height: 40, sides: 36),
            bar.AlongTop(top: 84, height: 44, sides: 36),
            statusIcon.FromTopLeft(36, 150),
            statusLabel.AlongTop(top: 148, height: 32, left: 76, right: 36),
            retryButton.Name("againBtn").FromBottom(24, 220, 52).Hide(),
        ]);
    }

    protected override void AfterShowSize()
    {
        title.SetText(isPhone ? "^txt_fishdialog8-3" : "^txt_fishdialog8-4");
        runing = true;
        Run(AnimateDots());
        Run(Send());
    }

    Routine AnimateDots()
    {
        var words = isPhone ? "^txt_fishdialog8-2" : "^txt_fishdialog8-1";
        for (var dotCount = 0; runing; dotCount = (dotCount + 1) % 4)
        {
            var dots = new string('.', dotCount);
            statusLabel.SetText(() => I18N.Say(words) + dots);
            yield return 0.2f;
        }
    }

    Routine Send()
    {
        yield return bar.FillInJumps(succeeds);
        runing = false;
        if (!succeeds)
        {
            ShowFailure();
            yield break;
        }
        ShowResult("^txt_fishdialog9", "check", Brand.Accent);
        yield return 1;
        if (isPhone) Windows.Open(new PhishPhone(victim, files));
        else Windows.Open(new PishCmp(victim, files));
        Hide();
    }

    void ShowFailure()
    {
        ShowResult("^txt_fishdialog10", "close", Alarm);
        bar.TurnRed();
        title.Color = Alarm;
        retryButton.Object.Active = true;
    }

    void ShowResult(string words, string icon, SkiaSharp.SKColor color)
    {
        statusLabel.SetText(words);
        statusIcon.Source = "Icon/" + icon;
        statusIcon.Color = color;
        statusLabel.Color = color;
    }

    void ReturnToTargets()
    {
        if (Windows.Find<PhishingDialog1>() is null) Windows.Open<PhishingDialog1>();
        Hide();
    }

    [Sample(":failed", Chapter = "110002", After = 9)]
    static void Failed() => Windows.Open(new PhishingLink(succeeds: false, isPhone: false, PhishPhone.Victim, files: []));
}

/// <summary>The same bar without text. The window closes when it is full.</summary>
sealed class VirLink : CustomDialog
{
    readonly LinkBar bar = new();

    [Sample(Chapter = "110002", After = 2)]
    static void Sample() => Windows.Open<VirLink>();

    [Template("Link/virLink")]
    VirLink()
    {
        width = 520;
        height = 140;
        Window(this, "^vir_title", icon: "upload", color: Brand.Ground, closes: false, content:
        [
            bar.AlongTop(top: 22, height: 44, sides: 28),
        ]);
    }

    protected override void AfterShowSize() => Run(Send());

    Routine Send()
    {
        yield return bar.FillInJumps(succeeds: true);
        yield return 1;
        Hide();
    }
}

/// <summary>A progress bar of cells, which fills in three or four jumps. A failed attempt stops at half at the latest.</summary>
sealed class LinkBar : Component
{
    const int Cells = 20;

    readonly Panel[] cells = [.. Enumerable.Range(0, Cells).Select(_ => Block(Brand.Line, radius: 3))];

    /// <summary>Number of lit cells.</summary>
    public int loadStep { get; private set; }

    /// <summary>The number of lit cells after each jump, for tests.</summary>
    internal List<int> Jumps { get; } = [];

    public LinkBar()
    {
        const float halfGap = 2;
        for (var i = 0; i < Cells; i++)
        {
            var cell = cells[i].Fill(left: halfGap, right: halfGap);
            this.WithChildren(cell);
            // Each has an equal share of the width.
            cell.Object.AnchorMin = new((float)i / Cells, 0);
            cell.Object.AnchorMax = new((i + 1f) / Cells, 1);
        }
    }

    /// <summary>Lights the cells in three or four jumps, with pauses between them. A failed attempt stops after half.</summary>
    internal Routine FillInJumps(bool succeeds)
    {
        var jumpCount = RandomSource.Shared.Next(3, 5);
        var jumpsToMake = succeeds ? jumpCount : jumpCount / 2;
        for (var i = 1; i <= jumpsToMake; i++)
        {
            var isLast = i == jumpCount;
            var litCells = isLast ? Cells : RandomEnd(i);
            Jumps.Add(litCells);        // for tests
            var filling = Run(FillTo(litCells));
            if (isLast) yield return filling;
            else yield return MathF.Round(1 + 2 * RandomSource.Shared.NextSingle());        // the cells fill meanwhile
        }

        // The bar is divided into equal parts, one for each jump. A jump ends at a random place in its part.
        int RandomEnd(int jump)
        {
            var endInParts = jump - 1 + RandomSource.Shared.NextSingle();
            return (int)MathF.Round(endInParts * Cells / jumpCount);
        }
    }

    Routine FillTo(int to)
    {
        for (; loadStep < to; loadStep++)
        {
            cells[loadStep].Color = Brand.Accent;
            yield return 0.01f;
        }
    }

    internal void TurnRed()
    {
        for (var i = 0; i < loadStep; i++) cells[i].Color = Alarm;
    }
}
