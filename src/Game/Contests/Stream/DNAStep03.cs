using static Game.DNADialog;
using static Game.Theme;

namespace Game;

/// <summary>Compares the two samples: shared bands light up, the player gets the result, and the archive closes.</summary>
sealed class DNAStep03 : Component
{
    const int ChangesPerTick = 5, LineCount = 10;
    const float CompareSeconds = 5, ResultSeconds = 3;
    const string FatherName = "^name_ht0519", SonName = "^livename40";

    /// <summary>The rows in which each person has a band. Half of the son's are the same as his father's.</summary>
    static readonly int[] father = [0, 2, 3, 6, 8, 9, 12, 13], son = [1, 2, 4, 6, 7, 9, 11, 13];

    readonly DNADialog archive;
    readonly Text title = OneLine("", 32, Store.Ink, bold: true);
    readonly Text[] lines = [.. Enumerable.Range(0, LineCount).Select(_ => OneLine("", Small, Store.Soft, font: "mono"))];
    readonly List<(SceneObject Band, int Row)> bands = [];

    /// <summary>The lines between bands that both persons have; visible once the samples have been compared.</summary>
    readonly List<SceneObject> matchLines = [];
    readonly SceneObject resultPanel;

    internal DNAStep03(DNADialog archive)
    {
        this.archive = archive;
        title.SetText(() => string.Format(I18N.Say("^dna13"), I18N.Say(SonName), I18N.Say(FatherName)));
        var codeLines = Column(4, lines.Select(line => line.At(0, 0, 0, 26).Object));
        resultPanel = MakeResultPanel();
        this.WithChildren(
            new Panel { Color = Store.Ground }.Fill(),
            title.AlongTop(top: 30, height: 44, sides: Margin),
            codeLines.Name("lines").Fill(left: Margin, top: 96, right: 480, bottom: 40),
            MakeGel().AlongRight(right: Margin, width: GelWidth, top: 30, bottom: 40),
            resultPanel.FromBottomLeft(Margin, 40, 540, 84).Hide());
    }

    protected override void Started()
    {
        archive.DisableClosing();
        Repeat(first: 0.1f, every: 0.3f, Flicker);
        // While the live show asks for it, the result is a clue. The player gets it
        // at the end, or after coming back if the game is quit during the comparison.
        if (LiveStream.NeedsArchive) Home.PendingConsequences.GiveWhenClosed(FindId(RowName.BloodTie), this);
        Run(ShowResult());
    }

    /// <summary>Changes some lines and the light of all bands at random, to show that the comparison runs.</summary>
    void Flicker()
    {
        var choices = I18N.Say("^dna_lines").Split('\n');
        for (var i = 0; i < ChangesPerTick; i++)
        {
            var line = lines[RandomSource.Shared.Next(lines.Length)];
            line.Content = choices[RandomSource.Shared.Next(choices.Length)];
        }
        foreach (var (band, _) in bands) band.Alpha = 0.25f + 0.6f * RandomSource.Shared.NextSingle();
    }

    Routine ShowResult()
    {
        yield return CompareSeconds;
        StopTimers(Flicker);
        ShowSharedBands();
        resultPanel.Active = true;
        resultPanel.FadeIn(0.3f);
        gameManager.soundManager.PlaySound(Sounds.ResultAppears);
        yield return ResultSeconds;
        var resultClues = FindIds(RowName.BloodTie);
        // If time has run out in the live show meanwhile, the next try begins without these clues.
        var isShowWaiting = LiveStream.NeedsArchive;
        if (isShowWaiting && !Clue.IsOwned(resultClues[0]))
        {
            Clue.Give(resultClues);
            yield return ResultSeconds;
        }
        archive.Hide();
    }

    void ShowSharedBands()
    {
        foreach (var (band, row) in bands)
        {
            var isShared = father.Contains(row) && son.Contains(row);
            band.FadeTo(isShared ? 1 : 0.2f, 0.4f);
        }
        foreach (var matchLine in matchLines) matchLine.FadeTo(1, 0.4f);
    }

    static SceneObject MakeResultPanel() =>
        new Panel { Color = Ward.Sheet, Radius = 10, Shadow = 30, TakesPointer = false }.Name("dnapanel").WithChildren(
            Block(Ward.Accent, radius: 3).AlongLeft(left: 16, width: 6, sides: 18),
            OneLine("^dna_result", Title, Ward.Ink, bold: true).Fill(left: 40, right: 190),
            Picture("Stream/bands").FromBottomRight(14, 4, 170, 116));

    const int RowCount = 15;
    const float GelWidth = 380, GelEdge = 32, LaneWidth = 132, LaneGap = GelWidth - 2 * LaneWidth - 2 * GelEdge;
    const float FirstBandTop = 68, BandDistance = 25, BandHeight = 12;

    static float BandTop(int row) => FirstBandTop + row * BandDistance;

    /// <summary>Makes the plate with a lane of bands for each person.</summary>
    Panel MakeGel()
    {
        var plate = new Panel { Color = Store.Sheet, Border = Store.Line, BorderWidth = 2, Radius = 12, TakesPointer = false };
        AddLane(plate, SonName, son, x: GelEdge);
        AddLane(plate, FatherName, father, x: GelEdge + LaneWidth + LaneGap);
        foreach (var sharedRow in father.Intersect(son))
        {
            var matchLine = Block(Store.Accent.WithAlpha(150)).Object;
            matchLine.Alpha = 0;
            matchLines.Add(matchLine);
            // Across the gap between the lanes, at half the height of the bands.
            plate.WithChildren(matchLine.FromTopLeft(GelEdge + LaneWidth, BandTop(sharedRow) + 5, LaneGap, 3));
        }
        return plate;
    }

    void AddLane(Panel plate, string person, int[] rows, float x)
    {
        var name = OneLine(person, Small, Store.Soft, TextAlign.Center);
        var lane = Block(Store.Ground.WithAlpha(140), radius: 6);
        plate.WithChildren(
            name.FromTopLeft(x - 16, 20, LaneWidth + 32, 28),
            lane.FromTopLeft(x, FirstBandTop - 8, LaneWidth, RowCount * BandDistance));
        foreach (var row in rows)
        {
            var band = Block(Store.Accent, radius: 4).Object;
            bands.Add((band, row));
            plate.WithChildren(band.FromTopLeft(x + 8, BandTop(row), LaneWidth - 16, BandHeight));
        }
    }
}
