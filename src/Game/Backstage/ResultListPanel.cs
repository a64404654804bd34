using Data;
using Engine;

namespace Game;

/// <summary>The reports of one folder, side by side. Read ones have a tick.</summary>
sealed class ResultListPanel : Component
{
    const float Breadth = 392, Height = 540, Spacing = 432;

    BackstageFolder? folder;

    internal static ResultListPanel Make(HoutaiPanel system) =>
        new ResultListPanel { houtaiPanel = system }.Name("result01").Fill().Hide();

    HoutaiPanel houtaiPanel = null!;

    internal void ShowItems(BackstageFolder opened)
    {
        folder = opened;
        Object.Active = true;
        ShowSheets();
    }

    void ShowSheets()
    {
        Object.DestroyChildren();
        var reports = folder!.Reports;
        float[] tilts = [-1.2f, 0.8f, -0.5f, 1.4f];
        foreach (var (i, report) in reports.Index())
        {
            var sheet = Sheet(report).At((i - (reports.Length - 1) / 2f) * Spacing, -40);
            sheet.Rotation = tilts[i % tilts.Length];
            Object.Add(sheet);
        }
    }

    void ShowReport(Report report)
    {
        playerdata.isopenreport = true;
        gameManager.soundManager.PlaySound("backstage/report");
        gameManager.saveManager.SavePlayerData();
        houtaiPanel.ShowSheet(ReasonPic.Make(report, houtaiPanel, ShowSheets));
    }

    SceneObject Sheet(Report report)
    {
        var brand = Wellnigh.Brand;
        var paper = new Panel { Color = Paper.Strip, Radius = 2, Shadow = 18, Border = brand.Line };
        var button = new Button { ShowState = state => (paper.Border, paper.BorderWidth) = state is ButtonState.Idle ? (brand.Line, 1) : (Wellnigh.Amber, 3) };
        button.Clicked += () => ShowReport(report);
        var number = OneLine("", 20, brand.Soft);
        number.SetText(() => $"{I18N.Say("^houtai120")} {report.Number}");
        var o = new SceneObject("report" + report.Number).With(paper).With(button).WithChildren(
            Logo("wellnigh").FromTopLeft(32, 26, 118, 32),
            number.FromTopLeft(32, 76, 260, 30),
            Label(report.Title, 34, brand.Ink, TextAlign.TopLeft).Serif().AlongTop(top: 124, height: 130, left: 32, right: 28)).At(0, 0, Breadth, Height);
        // Bars stand for the text, which is too small to read here.
        for (var i = 0; i < 6; i++)
        {
            var isLast = i == 5;
            var length = isLast ? 120 : 290 - i % 3 * 46;
            o.WithChildren(Block(brand.Soft.WithAlpha(60), 2).FromTopLeft(32, 290 + i * 28, length, 6));
        }
        if (playerdata.IsReportOpen(report.Number))
            o.WithChildren(Block(brand.Accent, 20).FromBottomRight(24, 24, 40, 40).WithChildren(Icon("check", 24, SkiaSharp.SKColors.White)));
        return o;
    }
}
