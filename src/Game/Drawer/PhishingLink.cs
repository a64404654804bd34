using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>Sends a phishing link: a bar fills in jumps, then the victim's machine opens or the attempt has failed.</summary>
sealed class PhishingLink : CustomDialog
{
    readonly LinkBar loadBox = new();
    readonly Image imgLoadType = Icon("load", 28, Brand.Accent);
    readonly Text title = OneLine("", Title, Brand.Ink, bold: true), txtGeting = OneLine("", Body, Brand.Accent);
    readonly Button againBtn = Button("^btn_retry", icon: "reload", brand: Brand).Name("againBtn");

    bool succeeds, isPhone;
    string nameID = "";
    string[] searchFile = [];

    public bool runing { get; private set; }

    [Sample(Chapter = "110002", After = 2)]
    static void Sample() =>
        Windows.Open<PhishingLink>(link => link.Init(succeeds: true, isPhone: true, PhishPhone.Victim.ID.ToString(), PhishPhone.AddSampleApps()));

    [Sample(":failed", Chapter = "110002", After = 9)]
    static void Failed() =>
        Windows.Open<PhishingLink>(link => link.Init(succeeds: false, isPhone: false, PhishPhone.Victim.ID.ToString(), []));

    [Template("Dialog/pishLink")]
    static SceneObject Look()
    {
        var link = new PhishingLink { width = 640, height = 330 };
        link.againBtn.Clicked += link.Again;
        return Window(link, "^fish_title", icon: "tool-phishing", color: Brand.Ground, content: [
            link.title.AlongTop(top: 24, height: 40, sides: 36), link.loadBox.AlongTop(top: 84, height: 44, sides: 36),
            link.imgLoadType.FromTopLeft(36, 150), link.txtGeting.AlongTop(top: 148, height: 32, left: 76, right: 36), link.againBtn.Hide().FromBottom(24, 220, 52)]);
    }

    /// <param name="succeeds">True if the victim opens the link.</param>
    /// <param name="id">Row of the victim, see <see cref="TargetRow"/>.</param>
    /// <param name="file">What is stored on the machine, rows of DATA35.</param>
    public void Init(bool succeeds, bool isPhone, string id, string[] file)
    {
        this.succeeds = succeeds;
        this.isPhone = isPhone;
        nameID = id;
        searchFile = file;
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
        for (var dots = 0; runing; dots = (dots + 1) % 4)
        {
            var shownDots = dots;       // a copy, because the text is made again when the language changes
            txtGeting.SetText(() => I18N.Say(isPhone ? "^txt_fishdialog8-2" : "^txt_fishdialog8-1") + new string('.', shownDots));
            yield return 0.2f;
        }
    }

    Routine Send()
    {
        yield return loadBox.FillInJumps(succeeds);
        runing = false;
        if (!succeeds)
        {
            ShowFailure();
            yield break;
        }
        ShowResult("^txt_fishdialog9", "check", Brand.Accent);
        yield return 1;
        if (isPhone) Windows.Open<PhishPhone>(phone => phone.Init(nameID, searchFile));
        else Windows.Open<PishCmp>(computer => computer.Init(nameID, searchFile));
        Hide();
    }

    void ShowFailure()
    {
        ShowResult("^txt_fishdialog10", "close", Alarm);
        loadBox.TurnRed();
        title.Color = Alarm;
        againBtn.Object.Active = true;
    }

    void ShowResult(string words, string icon, SkiaSharp.SKColor color)
    {
        txtGeting.SetText(words);
        imgLoadType.Source = "Icon/" + icon;
        imgLoadType.Color = txtGeting.Color = color;
    }

    /// <summary>Goes back to the list of targets.</summary>
    void Again()
    {
        if (Windows.Find<PhishingDialog1>() is null) Windows.Open<PhishingDialog1>();
        Hide();
    }
}

/// <summary>The same bar without text. The window closes when it is full.</summary>
sealed class VirLink : CustomDialog
{
    readonly LinkBar loadBox = new();

    [Sample(Chapter = "110002", After = 2)]
    static void Sample() => Windows.Open<VirLink>();

    [Template("Link/virLink")]
    static SceneObject Look()
    {
        var link = new VirLink { width = 520, height = 140 };
        return Window(link, "^vir_title", icon: "upload", color: Brand.Ground, closes: false, content: [link.loadBox.AlongTop(top: 22, height: 44, sides: 28)]);
    }

    protected override void AfterShowSize() => Run(Send());

    Routine Send()
    {
        yield return loadBox.FillInJumps(succeeds: true);
        yield return 1;
        Hide();
    }
}

/// <summary>
/// A progress bar made of cells. It fills in three or four jumps; a failed attempt stops at half of it at the latest.
/// </summary>
sealed class LinkBar : Component
{
    const int Cells = 20;
    const float FailureShare = 0.6f;

    readonly Panel[] cells = [.. Enumerable.Range(0, Cells).Select(_ => Block(Brand.Line, 3))];

    /// <summary>Number of lit cells.</summary>
    public int loadStep { get; private set; }

    /// <summary>The number of lit cells after each jump, for tests.</summary>
    internal List<int> Jumps { get; } = [];

    public LinkBar()
    {
        // Each cell has an equal share of the width, less a gap.
        for (var i = 0; i < Cells; i++)
        {
            this.WithChildren(cells[i].Fill(left: 2, right: 2));
            (cells[i].Object.AnchorMin, cells[i].Object.AnchorMax) = (new((float)i / Cells, 0), new((i + 1f) / Cells, 1));
        }
    }

    /// <summary>Lights the cells in three or four jumps, with a pause after each.</summary>
    internal Routine FillInJumps(bool succeeds)
    {
        var jumpCount = RandomSource.Shared.Next(3, 5);
        for (var i = 1; i <= jumpCount; i++)
        {
            var hasFailed = !succeeds && i >= jumpCount * FailureShare;
            if (hasFailed) yield break;
            var isLast = i == jumpCount;
            // The bar is divided into equal parts, one for each jump. A jump ends at a random place in its part.
            var litCells = isLast ? Cells : (int)MathF.Round((i - 1 + RandomSource.Shared.NextSingle()) * Cells / jumpCount);
            Jumps.Add(litCells);        // for tests
            var filling = Run(FillTo(litCells));
            if (isLast) yield return filling;
            else yield return MathF.Round(1 + 2 * RandomSource.Shared.NextSingle());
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
