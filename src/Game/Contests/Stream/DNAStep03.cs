using Data;
using Engine;
using static Game.DNADialog;
using static Game.Theme;

namespace Game;

/// <summary>
/// Compares the two samples: after some seconds the bands that they share
/// light up, the player gets the result as a clue, and the archive closes.
/// </summary>
sealed class DNAStep03 : Component
{
    const int ChangesPerTick = 5, LineCount = 10, RowCount = 15;
    const float CompareSeconds = 5, ResultSeconds = 3, GelWidth = 380, LaneWidth = 132;

    // The rows, of fifteen, in which each person has a band. Half of the son's are the same as his father's.
    static readonly int[] father = [0, 2, 3, 6, 8, 9, 12, 13], son = [1, 2, 4, 6, 7, 9, 11, 13];
    const string FatherName = "^name_ht0519", SonName = "^livename40";

    readonly List<Text> lines = [];
    readonly List<(SceneObject Band, int Row)> bands = [];

    /// <summary>The lines between bands that both persons have; visible once the samples have been compared.</summary>
    readonly List<SceneObject> matchLines = [];
    DNADialog archive = null!;
    SceneObject resultPanel = null!;
    Text title = null!;
    string[] randomLines = [];

    protected override void Started()
    {
        archive.DisableClosing();
        randomLines = I18N.Say("^dna_lines").Split('\n');
        title.SetText(() => string.Format(I18N.Say("^dna13"), I18N.Say(SonName), I18N.Say(FatherName)));
        Repeat(0.1f, 0.3f, Flicker);
        // While the live show asks for it, the result is a clue. The player gets it
        // at the end, or after coming back if the game is quit during the comparison.
        if (LiveStream.NeedsArchive) Home.due.GiveWhenClosed(FindIds(RowName.BloodTie)[0], this);
        Run(ShowResult());
    }

    /// <summary>Changes some lines and the light of all bands at random, to show that the comparison runs.</summary>
    void Flicker()
    {
        for (var i = 0; i < ChangesPerTick; i++)
            lines[RandomSource.Shared.Next(lines.Count)].Content = randomLines[RandomSource.Shared.Next(randomLines.Length)];
        foreach (var (band, _) in bands) band.Alpha = 0.25f + 0.6f * RandomSource.Shared.NextSingle();
    }

    Routine ShowResult()
    {
        yield return CompareSeconds;
        StopTimers(Flicker);
        foreach (var (band, row) in bands)
        {
            var isShared = father.Contains(row) && son.Contains(row);
            band.FadeTo(isShared ? 1 : 0.2f, 0.4f);
        }
        foreach (var match in matchLines) match.FadeTo(1, 0.4f);
        resultPanel.Active = true;
        resultPanel.Alpha = 0;
        resultPanel.FadeTo(1, 0.3f);
        gameManager.soundManager.PlaySound(Sounds.ResultAppears);
        yield return ResultSeconds;
        // No clue if the live show has been lost during the comparison, because the next try begins without it.
        if (LiveStream.NeedsArchive && !Clue.IsOwned(FindIds(RowName.BloodTie)[0]))
        {
            Clue.Give(FindIds(RowName.BloodTie), highlight: false);
            yield return ResultSeconds;
        }
        archive.Hide();
    }

    // --- looks -------------------------------------------------------------------------------------------------

    internal static DNAStep03 Make(DNADialog dnadialog)
    {
        var step = new DNAStep03 { archive = dnadialog, title = OneLine("", 32, Store.Ink, bold: true) };
        var column = Column(4).Name("lines");
        for (var i = 0; i < LineCount; i++)
        {
            var line = OneLine("", Small, Store.Soft, font: "mono").At(0, 0, 0, 26);
            step.lines.Add(line);
            column.Add(line);
        }
        step.resultPanel = new Panel { Color = Ward.Sheet, Radius = 10, Shadow = 30, TakesPointer = false }.Name("dnapanel").FromBottomLeft(Margin, 40, 540, 84)
            .WithChildren(
                Block(Ward.Accent, 3).AlongLeft(left: 16, width: 6, sides: 18),
                OneLine("^dna_result", Title, Ward.Ink, bold: true).Fill(left: 40, right: 190),
                Picture("Stream/bands").FromBottomRight(14, 4, 170, 116)).Hide().Object;
        return step.WithChildren(
            new Panel { Color = Store.Ground }.Fill(),
            step.title.AlongTop(top: 30, height: 44, sides: Margin),
            column.Fill(left: Margin, top: 96, right: 480, bottom: 40),
            step.MakeGel().AlongRight(right: Margin, width: GelWidth, top: 30, bottom: 40),
            step.resultPanel);
    }

    /// <summary>Makes the plate with a lane of bands for each person.</summary>
    Panel MakeGel()
    {
        const float top = 68, edge = 32, bandDistance = 25, laneGap = GelWidth - 2 * LaneWidth - 2 * edge;
        var plate = new Panel { Color = Store.Sheet, Border = Store.Line, BorderWidth = 2, Radius = 12, TakesPointer = false };
        foreach (var sharedRow in father.Intersect(son))
        {
            var match = Block(Store.Accent.WithAlpha(150)).FromTopLeft(edge + LaneWidth, top + sharedRow * bandDistance + 5, laneGap, 3).Object;
            match.Alpha = 0;
            matchLines.Add(match);
        }
        foreach (var (i, (person, rows)) in new[] { (SonName, son), (FatherName, father) }.Index())
        {
            var x = edge + i * (LaneWidth + laneGap);
            plate.WithChildren(
                OneLine(person, Small, Store.Soft, TextAlign.Center).FromTopLeft(x - 16, 20, LaneWidth + 32, 28),
                Block(Store.Ground.WithAlpha(140), 6).FromTopLeft(x, top - 8, LaneWidth, RowCount * bandDistance));
            foreach (var row in rows)
            {
                var band = Block(Store.Accent, 4).FromTopLeft(x + 8, top + row * bandDistance, LaneWidth - 16, 12).Object;
                bands.Add((band, row));
                plate.WithChildren(band);
            }
        }
        return plate.WithChildren(matchLines);
    }
}
