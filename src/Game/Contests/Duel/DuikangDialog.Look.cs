using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class DuikangDialog
{
    const float Margin = 28, AllyWidth = 412, PictureHeight = 276, LinesHeight = 412;
    const int LogRows = 3, LogRowHeight = 26;

    /// <summary>Colours of the duel: a cold night.</summary>
    internal static readonly Palette Brand = new(Ground: new(0xFF060A12), Sheet: new(0xFF0C1420), Line: new(0xFF22364C), Ink, Soft, Accent);

    /// <summary>Colours of points that the player has taken over, and of those from which Van rings.</summary>
    internal static readonly SKColor Bright = new(0xFFBFEFFF), Red = new(0xFFFF6A5E);

    /// <summary>The points on the map, each with the city into which it rings.</summary>
    static readonly (int X, int Y, string City)[] pointPlaces =
    [
        (330, 140, "dreg"), (630, 130, "dreg"), (200, 335, "dreg"), (500, 390, "uyagh"), (190, 570, "uyagh"), (390, 700, "driord"), (690, 450, "sultiarm"), (735, 725, "tawilah"),
        (920, 150, "glalos"), (970, 320, "glalos"), (890, 705, "sultiarm"), (1000, 580, "gauti"), (1010, 735, "aridru"), (1060, 190, "gauti"), (1200, 130, "phax"), (1195, 340, "phax"),
    ];

    /// <summary>Place of the lighthouse with the old computer, on the map.</summary>
    internal static readonly Vector2 OldLighthouse = new(1262, 326);

    readonly SceneObject allyBox = Group("cioBox"), clockBox = Group("timebox"), logBox = Group("gridline"), bannerBox = Group("resultBox"), allyLines = Column(14);
    readonly SceneObject cover = new Panel { Color = new SKColor(0xFF04070D).WithAlpha(150), TakesPointer = true }.Name("zhezhao"), litRoom = Picture("Canvas/lighthouse_on").Fill();
    readonly Text banner = OneLine("", 64, SKColors.White, TextAlign.Center, bold: true).Serif();
    readonly Country country = new() { ShadeColor = new(0x9C060B18), PanelMargins = new(0, 0, Margin + AllyWidth, Margin + (LogRows + 1) * LogRowHeight) };

    /// <summary>What the attack writes above the cities.</summary>
    readonly Text[] cityMessages = [.. Country.Land.Cities.Keys.Select(_ => OneLine("", 16, Red, TextAlign.Center, font: "mono"))];

    /// <summary>The rows of the attack's log.</summary>
    readonly Text[] logRows = [.. Enumerable.Range(0, LogRows).Select(i => OneLine("", Small, Soft.WithAlpha((byte)(200 - 60 * i)), font: "mono"))];

    DuikangPoint[] duikangPoints = [];
    ScrollView scrollRect = null!;

    [Sample(Chapter = "110005", After = 19)]
    static void Sample() => Windows.Open<DuikangDialog>(board => board.Run(board.StartSaySomething()));

    [Sample(":won", Chapter = "110005", After = 40)]
    static void Won()
    {
        const float explanationSeconds = 14;
        Windows.Open<DuikangDialog>(board => board.Run(board.StartSaySomething())).Delay(explanationSeconds, () =>
        {
            var board = Windows.Find<DuikangDialog>()!;
            board.duikangPoints[board.keyPointIndex].Object.Active = true;
            // The picture shows the first points as taken, too, not only the one that wins.
            foreach (var point in board.duikangPoints.Where(point => point.Object.Active).ToArray()) point.Setblue();
        });
    }

    [Template("Duikang/duikangDialog")]
    static SceneObject Look()
    {
        var board = new DuikangDialog();
        board.Object.Layer = ZOrder.Attack;
        var view = board.country.View;
        foreach (var name in Country.Land.Cities.Keys)
        {
            var red = Picture($"Country/{name}-red").Fill();
            red.Object.Alpha = 0;
            board.country.LightsOf(name).Add(red.Name("red"));
        }
        foreach (var (city, message) in Country.Land.Cities.Values.Zip(board.cityMessages))
        {
            message.Style = message.Style with { Shadow = Ground };
            view.Add(message.Anchor(0, 1).At(city.X, -city.Y - 52, 220, 24));
        }
        board.duikangPoints = [.. pointPlaces.Select((place, i) => DuikangPoint.Make(board, i, new(place.X, place.Y), place.City))];
        view.WithChildren(board.duikangPoints.Select(point => point.Object));

        board.bannerBox.WithChildren(Block(Brand.Ground.WithAlpha(225)).Fill(), board.banner.Fill());
        (board.bannerBox.AnchorMin, board.bannerBox.AnchorMax) = (new(0, 0.5f), new(1, 0.5f));
        board.bannerBox.Scale = new(0, 1);
        board.logBox.WithChildren(board.logRows.Select((row, i) => row.AlongTop(top: i * LogRowHeight, height: LogRowHeight).Object));
        board.logBox.Alpha = 0;
        board.clockBox.WithChildren(board.TimeLeft.Fill());
        board.clockBox.Scale = new(1, 0);
        var content = Group("content",
            board.country.Object,
            board.cover.Fill(),
            board.logBox.FromBottomLeft(Margin, Margin, 1100, LogRows * LogRowHeight),
            board.clockBox.FromTopRight(Margin, Margin, 210, 92),
            board.MakeAllyBox().FromBottomRight(Margin, Margin, AllyWidth, PictureHeight + LinesHeight),
            board.bannerBox.At(0, 0, 0, 170));
        return board.Fill().Object.With(new Panel { Color = Brand.Ground, TakesPointer = true }).WithChildren(content.Fill().With(new ShowWhenReady()));
    }

    /// <summary>Builds the box with Vididu in front of the old computer, and below her what she types.</summary>
    SceneObject MakeAllyBox()
    {
        var room = Group("room", Picture("Canvas/lighthouse").Fill(), litRoom).At(30, 0, 2560, 1080);
        room.Scale = new(0.4f);
        litRoom.Alpha = 0;
        var picture = Group("picture", room, Portraits.For("Vididu").Object.FromBottomLeft(0, 0, PictureHeight, PictureHeight)).AlongTop(top: 1, height: PictureHeight, sides: 1);
        picture.ClipRadius = Corner;
        scrollRect = Scroll(allyLines, bar: false);
        allyBox.Scale = new(1, 0);
        var ground = new Panel { Color = Brand.Sheet.WithAlpha(238), Border = Brand.Line, Radius = Corner, Shadow = 24, TakesPointer = false };
        return allyBox.WithChildren(
            ground.Fill(),
            picture,
            scrollRect.Fill(left: 22, top: PictureHeight + 18, right: 18, bottom: 18));
    }

    /// <summary>The log of the attack. It comes from seven places in turn, each time a little stronger.</summary>
    static string[] MakeLogLines()
    {
        // One line for each address, with its protocol.
        string[] addresses = [.. new[] { 1, 9, 17, 23, 24, 38, 59 }.Select(last => $"192.0.2.{last}"), .. new[] { 2, 11, 21, 40, 71, 105 }.Select(last => $"198.51.100.{last}"),
            .. new[] { 3, 8, 19, 24, 66, 219 }.Select(last => $"203.0.113.{last}")];
        string[] protocols = ["SYN", "UDP&ICMP", "SYN", "SYN", "ACK", "ACK", "TCP", "TCP", "UDP&ICMP", "SYN", "TCP", "SYN", "ACK", "SYN", "UDP&ICMP", "SYN", "SYN", "ACK", "UDP&ICMP"];

        // The places, each with its rate in the first round.
        string[] from = [Country.NameOf("driord"), Country.NameOf("dreg"), Country.NameOf("aridru"), "^duel_abroad", Country.NameOf("sultiarm"), Country.NameOf("uyagh"), Country.NameOf("phax")];
        decimal[] rates = [14279.5m, 14229.2m, 14263.7m, 14121.4m, 14036.7m, 13999.2m, 13295];
        return [.. addresses.Select(MakeLine)];

        string MakeLine(string address, int i)
        {
            var (round, source) = Math.DivRem(i, from.Length);
            // The last place begins with the lowest rate, and grows faster.
            var growth = source == from.Length - 1 ? 1 : 0.1m;
            var rate = FormattableString.Invariant($"{rates[source] + round * growth}Mbps");
            return $"2021-12-25         {address,-22}{PadCityName(I18N.Say(from[source]))}{rate,-18}{protocols[i]}";
        }
    }

    /// <summary>Pads the name to a column of 14 characters; Chinese names with wide blanks, because their characters are wider.</summary>
    static string PadCityName(string city) => char.IsAscii(city[0]) ? city.PadRight(14) : city.PadRight(8, '\u3000');

    /// <summary>Changes the rows to random lines again and again.</summary>
    /// <param name="all">True to change all rows together; false to change one at a time.</param>
    static Routine Flicker(Text[] rows, string[] lines, bool all)
    {
        foreach (var row in rows) row.SetText(lines[Random.Shared.Next(lines.Length)]);
        while (true)
        {
            yield return 0.2f;
            var changed = all ? rows : [rows[Random.Shared.Next(rows.Length)]];
            foreach (var row in changed) row.SetText(lines[Random.Shared.Next(lines.Length)]);
        }
    }

    /// <summary>Turns one city after the other red as time runs out.</summary>
    void ShowTakenCities()
    {
        var taken = (TotalSeconds - TimeLeft.count_down) * Country.Land.Cities.Count / TotalSeconds;
        // A city that is red already has its own light hidden.
        foreach (var city in country.AllLights.Take(taken).Where(city => city.Get<Image>()!.Visible)) Run(TurnCityRed(city));
    }

    static Routine TurnCityRed(SceneObject city)
    {
        city.Get<Image>()!.Visible = false;
        foreach (var light in new[] { 0.8f, 0.2f, 1 }) yield return city.Find("red")!.FadeTo(light, 0.12f);
    }

    /// <summary>Gives all cities their own light again, and hides what the attack has written.</summary>
    void RestoreCities()
    {
        foreach (var city in country.AllLights)
        {
            city.Get<Image>()!.Visible = true;
            city.Find("red")!.FadeTo(0, 1.5f);
        }
        foreach (var message in cityMessages) message.Object.FadeTo(0, 1);
        logBox.FadeTo(0, 1);
    }

    /// <summary>Types a line of Vididu's, or shows it at once if the player has clicked.</summary>
    /// <param name="secondsPerPixel">Seconds for each pixel of the line's width.</param>
    Routine TypeLine(string line, float secondsPerPixel)
    {
        var row = Paragraph("", 22, Ink, font: "mono", spacing: 1.2f);
        row.SetText(line, $"{InitialPoints}");      // one line says how many points there are at the beginning
        allyLines.Add(row);
        const float extraWidth = 15;        // so that a very short line takes a moment, too
        var time = (TextLayout.MeasureWidth(row.Content, row.Style) + extraWidth) * secondsPerPixel;
        row.Type(time).With(Eases.Linear);
        const float scrollInterval = 0.095f;        // the row grows while it is typed
        for (var passed = 0f; passed < time && !isHurried; passed += scrollInterval)
        {
            scrollRect.ScrollToLast(0);
            yield return scrollInterval;
        }
        if (isHurried) row.Type(0);
        scrollRect.ScrollToLast(0);
    }

    /// <summary>Shows a banner across the screen for some seconds.</summary>
    /// <param name="visiblePoint">Index of a point that the banner must not cover; -1 for none.</param>
    Routine Announce(string words, SKColor color, int visiblePoint = -1)
    {
        float DistanceFromMiddle(DuikangPoint point) =>
            Math.Abs(point.Object.ScreenRect.MidY / Stage.Current.Zoom - Object.Height / 2);
        var coversPoint = visiblePoint >= 0 && DistanceFromMiddle(duikangPoints[visiblePoint]) < 160;
        bannerBox.Y = coversPoint ? -260 : 0;
        banner.SetText(words);
        banner.Color = color;
        yield return bannerBox.ScaleTo(1, 0.3f);
        yield return 2.3f;
        yield return bannerBox.ScaleTo(x: 0, y: 1, time: 0.3f);
    }
}
