/*
 * Lays out one folder's reports as a row of small sheets that open on a click. ShowReports stores
 * the reports and builds the row through ShowSheets. A click runs OpenReport, which passes
 * ShowSheets on as the closed callback, so the row can be rebuilt from the stored reports.
 */
using static Game.Furniture;
using static Game.Wellnigh;

namespace Game;

/// <summary>The reports of one folder, side by side. Read ones have a tick.</summary>
sealed class ResultListPanel : Component
{
    const float SheetWidth = 392, SheetHeight = 540, Spacing = 432;

    /// <summary>The sheets lie a little askew, each by another angle in degrees.</summary>
    static readonly float[] tilts = [-1.2f, 0.8f, -0.5f, 1.4f];

    readonly HoutaiPanel system;
    /// <summary>
    /// Kept in a field because ShowSheets also runs as a callback, when no folder is passed in.
    /// </summary>
    Report[] reports = [];

    internal ResultListPanel(HoutaiPanel system)
    {
        this.system = system;
        Object.Name = "result01";
    }

    internal void ShowReports(BackstageFolder folder)
    {
        reports = folder.Reports;
        Object.Active = true;
        ShowSheets();
    }

    void ShowSheets()
    {
        // Without this, each rebuild would add a second set of sheets over the old ones.
        Object.DestroyChildren();
        foreach (var (i, report) in reports.Index())
        {
            var sheet = MakeSheet(report);
            // The angles repeat after four sheets: index 4 gives 4 % 4 = 0, so -1.2 degrees again.
            sheet.Rotation = tilts[i % tilts.Length];
            Object.Add(sheet.At(OffsetInRow(i, reports.Length, Spacing), -40, SheetWidth, SheetHeight));
        }
    }

    void OpenReport(Report report)
    {
        // Set before SavePlayerData below, so that the save includes it.
        playerdata.isopenreport = true;
        gameManager.soundManager.PlaySound("backstage/report");
        gameManager.saveManager.SavePlayerData();
        system.ShowSheet(new ReasonPic(report, system, closed: ShowSheets));
    }

    /// <summary>Makes a small picture of a report, which opens it.</summary>
    SceneObject MakeSheet(Report report)
    {
        var paper = new Panel { Color = Paper.Strip, Radius = 2, Shadow = 18, Border = Brand.Line };
        var button = SheetButton(paper, () => OpenReport(report));
        var number = OneLine("", 20, Brand.Soft).Saying(() => $"{I18N.Say("^houtai120")} {report.Number}");
        var title = Label(report.Title, 34, Brand.Ink, TextAlign.TopLeft).Serif();
        var sheet = new SceneObject($"report{report.Number}").With(paper).With(button).WithChildren(
            Logo("wellnigh").FromTopLeft(32, 26, 118, 32),
            number.FromTopLeft(32, 76, 260, 30),
            title.AlongTop(top: 124, height: 130, left: 32, right: 28));
        AddBars(sheet);
        // Checked only while the sheet is built, so a new tick needs another ShowSheets.
        if (playerdata.IsReportOpen(report.Number)) sheet.Add(MakeTick().FromBottomRight(24, 24, 40, 40));
        return sheet;
    }

    /// <summary>Adds bars that stand for the text, which is too small to read here.</summary>
    static void AddBars(SceneObject sheet)
    {
        float[] lengths = [290, 244, 198, 290, 244, 120];
        foreach (var (i, length) in lengths.Index())
        {
            var bar = Block(Brand.Soft.WithAlpha(60), radius: 2);
            // Tops run from 290 to 290 + 5 * 28 = 430, so the last bar ends at 436, inside the
            // sheet's height of 540.
            sheet.Add(bar.FromTopLeft(32, 290 + i * 28, length, 6));
        }
    }

    /// <summary>
    /// The radius is half of the 40 by 40 size given in MakeSheet, which makes the block a circle.
    /// </summary>
    static Panel MakeTick() => Block(Brand.Accent, radius: 20).WithChildren(Icon("check", 24, SkiaSharp.SKColors.White));
}
