using Data;
using Engine;
using static Game.DNADialog;
using static Game.Theme;

namespace Game;

/// <summary>Compares the two samples: after some seconds the bands that they share light up, the player gets the result as a clue, and the archive closes.</summary>
sealed class DNAStep03 : Component
{
    const int ChangesPerTick = 5, LineCount = 10, PlaceCount = 15;
    const float CompareSeconds = 5, ResultSeconds = 3, GelWidth = 380, LaneWidth = 132;

    // Places of each person's bands, out of fifteen. Half of the son's are the same as his father's.
    static readonly int[] father = [0, 2, 3, 6, 8, 9, 12, 13], son = [1, 2, 4, 6, 7, 9, 11, 13];

    readonly List<Text> txt_linenums = [];
    readonly List<(SceneObject Band, int Place)> bands = [];
    readonly List<SceneObject> links = [];
    DNADialog dnadialog = null!;
    SceneObject dnapanel = null!;
    Text txt_title = null!;
    string[] str_nums = [];

    protected override void Started()
    {
        dnadialog.DisableClosing();
        str_nums = I18N.Say("^dna_lines").Split('\n');
        txt_title.SetText(() => string.Format(I18N.Say("^dna13"), I18N.Say("^livename40"), I18N.Say("^name_ht0519")));
        Repeat(0.1f, 0.3f, SetNums);
        if (LiveStream.IsArchiveOpen) gameManager.homeScene!.due.GiveAfter(FindIds(RowName.BloodTie)[0], this);       // so that quitting during the comparison doesn't lose the clue
        Run(ShowResult());
    }

    /// <summary>Changes some lines and the light of all bands at random, to show that the comparison runs.</summary>
    void SetNums()
    {
        for (var i = 0; i < ChangesPerTick; i++) txt_linenums[Random.Shared.Next(txt_linenums.Count)].Content = str_nums[Random.Shared.Next(str_nums.Length)];
        foreach (var (band, _) in bands) band.Alpha = 0.25f + 0.6f * Random.Shared.NextSingle();
    }

    Routine ShowResult()
    {
        yield return CompareSeconds;
        StopTimers(SetNums);
        foreach (var (band, place) in bands)
        {
            var isShared = father.Contains(place) && son.Contains(place);
            band.FadeTo(isShared ? 1 : 0.2f, 0.4f);
        }
        foreach (var link in links) link.FadeTo(1, 0.4f);
        dnapanel.Active = true;
        dnapanel.Alpha = 0;
        dnapanel.FadeTo(1, 0.3f);
        gameManager.soundManager.PlaySound(Sounds.BoardSolved);
        yield return ResultSeconds;
        // After the time is up, the clue is no longer given, and the next try begins without it.
        if (LiveStream.IsArchiveOpen && !Clue.IsOwned(FindIds(RowName.BloodTie)[0]))
        {
            Clue.Give(FindIds(RowName.BloodTie), highlight: false);
            yield return ResultSeconds;
        }
        dnadialog.Hide();
    }

    // --- looks -------------------------------------------------------------------------------------------------

    internal static DNAStep03 Make(DNADialog dnadialog)
    {
        var step = new DNAStep03 { dnadialog = dnadialog, txt_title = OneLine("", 32, Store.Ink, bold: true) };
        var lines = Column(4).Name("lines");
        for (var i = 0; i < LineCount; i++)
        {
            var line = OneLine("", Small, Store.Soft, font: "mono").At(0, 0, 0, 26);
            step.txt_linenums.Add(line);
            lines.Add(line);
        }
        step.dnapanel = new Panel { Color = Ward.Sheet, Radius = 10, Shadow = 30, TakesPointer = false }.Name("dnapanel").Pin(0, 0).At(Margin, 40, 540, 84)
            .WithChildren(
                Block(Ward.Accent, 3).Left(6, 16, 18, 18),
                OneLine("^dna_result", Title, Ward.Ink, bold: true).Fill(40, 0, 190),
                Picture("Stream/bands").Pin(1, 0).At(-14, 4, 170, 116)).Hide().Object;
        return step.WithChildren(
            new Panel { Color = Store.Ground }.Fill(),
            step.txt_title.Top(44, Margin, 30, Margin),
            lines.Fill(Margin, 96, 480, 40),
            step.MakeGel().Right(GelWidth, Margin, 30, 40),
            step.dnapanel);
    }

    /// <summary>Makes the plate with a lane of bands for each person.</summary>
    Panel MakeGel()
    {
        const float top = 68, edge = 32, bandDistance = 25, laneGap = GelWidth - 2 * LaneWidth - 2 * edge;
        var plate = new Panel { Color = Store.Sheet, Border = Store.Line, BorderWidth = 2, Radius = 12, TakesPointer = false };
        foreach (var place in father.Intersect(son)) links.Add(Block(Store.Accent.WithAlpha(150)).Pin(0, 1).At(edge + LaneWidth, -top - place * bandDistance - 5, laneGap, 3).Object);
        foreach (var link in links) link.Alpha = 0;
        foreach (var (i, lane) in new[] { son, father }.Index())
        {
            var x = edge + i * (LaneWidth + laneGap);
            var person = i == 0 ? "^livename40" : "^name_ht0519";
            plate.WithChildren(
                OneLine(person, Small, Store.Soft, TextAlign.Center).Pin(0, 1).At(x - 16, -20, LaneWidth + 32, 28),
                Block(Store.Ground.WithAlpha(140), 6).Pin(0, 1).At(x, -top + 8, LaneWidth, PlaceCount * bandDistance));
            foreach (var place in lane)
            {
                var band = Block(Store.Accent, 4).Pin(0, 1).At(x + 8, -top - place * bandDistance, LaneWidth - 16, 12).Object;
                bands.Add((band, place));
                plate.WithChildren(band);
            }
        }
        return plate.WithChildren(links);
    }
}
