using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class DuikangDialog
{
    const float Width = 1840, Height = 980, Aside = 480, Gap = 20, Log = 214, Head = 44;
    const int Rows = 7;

    /// <summary>A cold night, and red where somebody rings in it.</summary>
    internal static readonly Palette Brand = new(Ground: new(0xFF060A12), Sheet: new(0xFF0C1420), Line: new(0xFF22364C), Ink, Soft, Accent);

    /// <summary>Of what the player has taken.</summary>
    internal static readonly SKColor Bright = new(0xFFBFEFFF), Red = new(0xFFFF6A5E);

    /// <summary>The points in the land, and the city into which each of them rings.</summary>
    static readonly (int X, int Y, string City)[] places =
    [
        (340, 130, "dreg"), (610, 130, "dreg"), (205, 330, "dreg"), (500, 380, "uyagh"), (190, 560, "uyagh"), (380, 690, "driord"), (690, 440, "sultiarm"), (730, 740, "tawilah"),
        (900, 150, "glalos"), (1010, 310, "glalos"), (880, 740, "sultiarm"), (1010, 600, "gauti"), (1290, 560, "aridru"), (1320, 750, "aridru"), (1180, 170, "phax"), (1290, 390, "phax"),
    ];

    readonly SceneObject cioBox = Group("cioBox"), timebox = Group("timebox"), gridline = Block(Red).Name("gridline"), resultBox = Group("resultBox"), ciocontent = Column(26);
    readonly SceneObject zhezhao = new Panel { Color = new SKColor(0xFF04070D).WithAlpha(150), TakesPointer = true }.Name("zhezhao");
    readonly Text banner = Words("", 64, SKColors.White, TextAlign.Center, bold: true);
    readonly Text[] group1texts = LogRows(Soft), group2texts = LogRows(Red.Mix(Ink, 0.35f));
    DuikangPoint[] duikangPoints = [];
    ScrollView scrollRect = null!;

    [Sample(Chapter = "110005", After = 19)]
    static void Sample() => Windows.Open<DuikangDialog>(board => board.Run(board.StartSaySomething()));

    [Sample(":won", Chapter = "110005", After = 34)]
    static void Won() => Windows.Open<DuikangDialog>(board => board.Run(board.StartSaySomething())).Delay(9, () =>
    {
        var board = Windows.Find<DuikangDialog>()!;
        board.duikangPoints[board.currentKeypoint].Object.Active = true;
        foreach (var point in board.duikangPoints.Where(point => point.Object.Active).ToArray()) point.Setblue();
    });

    [Template("Duikang/duikangDialog")]
    static SceneObject Look()
    {
        var board = new DuikangDialog();
        board.Object.Layer = Above.Attack;
        var land = new Country();
        land.View.Alpha = 0.75f;
        board.duikangPoints = [.. places.Select((place, i) => DuikangPoint.Make(board, i, new(place.X, place.Y), place.City))];
        land.View.Holds(board.duikangPoints.Select(point => point.Object));

        var map = Frame().Pin(0, 1).At(0, 0, Width - Aside - Gap, Height - Log - Gap).Holds(land, board.zhezhao.Fill(), board.gridline.Top(3), board.resultBox.Fill());
        map.Clip = Corner;
        board.gridline.Scale = new(0, 1);
        board.resultBox.Holds(Block(Brand.Ground.WithAlpha(225)).Fill(0, 300, 0, 300), board.banner.Fill());
        board.resultBox.Scale = new(0, 1);

        var log = Frame().Pin(0, 0).At(0, 0, Width - Aside - Gap, Log).Holds([.. board.group1texts.Select((row, i) => row.Pin(0, 1).At(24, -14 - i * 27, 240, 26).Object),
            .. board.group2texts.Select((row, i) => row.Pin(0, 1).At(290, -14 - i * 27, Width - Aside - Gap - 310, 26).Object)]);

        board.scrollRect = Scroll(board.ciocontent, bar: false);
        board.cioBox.Holds(Frame().Fill(), Words("cio", Title, Accent, font: "mono").Top(Head, 26, 18, 26), board.scrollRect.Fill(26, 74, 26, 24));
        board.cioBox.Scale = new(1, 0);
        board.timebox.Holds(board.Clock.Fill());
        board.timebox.Scale = new(1, 0);
        return board.Fill().Object.With(new Appearing(0)).With(new Panel { Color = Brand.Ground, TakesPointer = true }).Holds(Group("board", map, log,
            board.timebox.Pin(1, 1).At(0, 0, Aside, 118), board.cioBox.Pin(1, 1).At(0, -138, Aside, Height - 138)).At(0, 0, Width, Height));

        static SceneObject Frame() => new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = Corner, TakesPointer = false }.Object;
    }

    static Text[] LogRows(SKColor color) => [.. Enumerable.Range(0, Rows).Select(_ => Words("", Small, color, font: "mono"))];

    /// <summary>Every line rings from somewhere else, and a little faster each time.</summary>
    static string[] AttackLog()
    {
        string[] from = [Country.NameOf("driord"), Country.NameOf("dreg"), Country.NameOf("aridru"), "^duel_abroad", Country.NameOf("sultiarm"), Country.NameOf("uyagh"), Country.NameOf("phax")],
            protocols = ["SYN", "UDP&ICMP", "SYN", "SYN", "ACK", "ACK", "TCP", "TCP", "UDP&ICMP", "SYN", "TCP", "SYN", "ACK", "SYN", "UDP&ICMP", "SYN", "SYN", "ACK", "UDP&ICMP"],
            addresses = [.. new[] { 1, 9, 17, 23, 24, 38, 59 }.Select(last => $"192.0.2.{last}"), .. new[] { 2, 11, 21, 40, 71, 105 }.Select(last => $"198.51.100.{last}"),
                .. new[] { 3, 8, 19, 24, 66, 219 }.Select(last => $"203.0.113.{last}")];
        decimal[] rates = [14279.5m, 14229.2m, 14263.7m, 14121.4m, 14036.7m, 13999.2m, 13295];
        return [.. addresses.Select((address, i) => (i % from.Length, i / from.Length) is var (city, round)
            ? $"2021-12-25         {address,-22}{Padded(I18N.Say(from[city]))}{FormattableString.Invariant($"{rates[city] + round * (city == 6 ? 1 : 0.1m)}Mbps"),-18}{protocols[i]}" : "")];
    }

    /// <summary>Fourteen letters wide. Chinese characters are wider than those, and so are the blanks between them.</summary>
    static string Padded(string city) => char.IsAscii(city[0]) ? city.PadRight(14) : city.PadRight(8, '\u3000');

    static Routine Flicker(Text[] rows, string[] lines)
    {
        while (true)
        {
            foreach (var row in rows) row.Say(lines[Random.Shared.Next(lines.Length)]);
            yield return 0.2f;
        }
    }

    /// <summary>She types as fast as she thinks.</summary>
    /// <param name="pace">Seconds for each unit of its length.</param>
    Routine Write(string line, float pace)
    {
        var row = Paragraph(line, 25, Ink, font: "mono", spacing: 1.2f);
        ciocontent.Add(row);
        var time = (TextLayout.Advance(I18N.Say(line), row.Style) + 15) * pace;
        row.Type(time).With(Eases.Linear);
        for (var passed = 0f; passed < time && !isHurried; passed += 0.095f)
        {
            scrollRect.ToEnd();
            yield return 0.095f;
        }
        if (isHurried) row.Type(0);
        scrollRect.ToEnd();
    }

    /// <param name="about">The point that it speaks of stays in sight.</param>
    Routine Announce(string words, SKColor color, int about = -1)
    {
        resultBox.Y = about >= 0 && Math.Abs(places[about].Y - (Height - Log - Gap) / 2) < 130 ? -190 : 0;
        banner.Say(words);
        banner.Color = color;
        yield return resultBox.ScaleTo(1, 0.3f);
        yield return 2.3f;
        yield return resultBox.ScaleTo(0, 1, 0.3f);
    }
}
