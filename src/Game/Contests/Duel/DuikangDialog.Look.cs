using static Game.Theme;

namespace Game;

partial class DuikangDialog
{
    const float Margin = 28, AllyWidth = 412, PictureHeight = 276, LinesHeight = 412;
    const int LogRows = 3, LogRowHeight = 26;

    /// <summary>Colours of the duel: a cold night.</summary>
    internal static readonly Palette Brand = new(
        Ground: new(0xFF060A12),
        Sheet: new(0xFF0C1420),
        Line: new(0xFF22364C),
        Ink, Soft, Accent);

    /// <summary>Colours of points that the player has taken over, and of those from which Van rings.</summary>
    internal static readonly SKColor Bright = new(0xFFBFEFFF), Red = new(0xFFFF6A5E);

    /// <summary>The points on the map, each with the city into which it rings.</summary>
    static readonly (int X, int Y, string City)[] pointPlaces =
    [
        (330, 140, "dreg"), (630, 130, "dreg"), (200, 335, "dreg"), (500, 390, "uyagh"),
        (190, 570, "uyagh"), (390, 700, "driord"), (690, 450, "sultiarm"), (735, 725, "tawilah"),
        (920, 150, "glalos"), (970, 320, "glalos"), (890, 705, "sultiarm"), (1000, 580, "gauti"),
        (1010, 735, "aridru"), (1060, 190, "gauti"), (1200, 130, "phax"), (1195, 340, "phax"),
    ];

    /// <summary>Place of the lighthouse with the old computer, on the map.</summary>
    internal static readonly Vector2 OldLighthouse = new(1262, 326);

    readonly Country country = new()
    {
        ShadeColor = new(0x9C060B18),
        PanelMargins = new(0, 0, right: Margin + AllyWidth, bottom: Margin + (LogRows + 1) * LogRowHeight),
    };

    readonly DuikangPoint[] duikangPoints;

    /// <summary>What the attack writes above the cities.</summary>
    readonly Text[] cityMessages;

    /// <summary>The rows of the attack's log, the first one brightest.</summary>
    readonly Text[] logRows = [MakeLogRow(alpha: 200), MakeLogRow(alpha: 140), MakeLogRow(alpha: 80)];

    readonly SceneObject logBox = Group("gridline");
    readonly SceneObject clockBox = Group("timebox");

    /// <summary>The box with Vididu in front of the old computer, and below her what she types.</summary>
    readonly SceneObject allyBox = Group("cioBox");
    readonly SceneObject litRoom = Picture("Canvas/lighthouse_on");
    readonly SceneObject allyLines = Column(14);
    readonly ScrollView allyView;

    /// <summary>Darkens the map, and keeps the player from it, while Vididu explains the duel.</summary>
    readonly SceneObject cover = new Panel { Color = new(0x9604070D) }.Name("zhezhao");

    readonly SceneObject bannerBox = Group("resultBox");
    readonly Text banner = OneLine("", 64, SKColors.White, TextAlign.Center, bold: true).Serif();

    [Sample(Chapter = "110005", After = 19)]
    static void Explanation() => Windows.Open<DuikangDialog>(board => board.Run(board.StartSaySomething()));

    [Sample(":won", Chapter = "110005", After = 40)]
    static void Won()
    {
        const float explanationSeconds = 14;
        Explanation();
        var board = Windows.Find<DuikangDialog>()!;
        board.Delay(explanationSeconds, board.TakeAllPoints);
    }

    /// <summary>Takes the first points, too, not only the one that wins.</summary>
    void TakeAllPoints()
    {
        duikangPoints[keyPointIndex].Object.Active = true;
        var visiblePoints = duikangPoints.Where(point => point.Object.Active).ToArray();
        foreach (var point in visiblePoints) point.Setblue();
    }

    [Template("Duikang/duikangDialog")]
    DuikangDialog()
    {
        AddRedLights();
        cityMessages = AddCityMessages();
        duikangPoints = AddPoints();
        allyView = Scroll(allyLines, bar: false);
        BuildAllyBox();
        foreach (var (i, row) in logRows.Index())
            logBox.Add(row.AlongTop(top: i * LogRowHeight, height: LogRowHeight));
        BuildBanner();
        clockBox.WithChildren(TimeLeft.Fill());
        HideUntilExplained();

        var content = Group("content",
            country,
            cover.Fill(),
            logBox.FromBottomLeft(Margin, Margin, 1100, LogRows * LogRowHeight),
            clockBox.FromTopRight(Margin, Margin, 210, 92),
            allyBox.FromBottomRight(Margin, Margin, AllyWidth, PictureHeight + LinesHeight),
            bannerBox);
        Object.Layer = ZOrder.Attack;
        Object.With(new Panel { Color = Brand.Ground });
        this.Fill().WithChildren(content.Fill().With(new ShowWhenReady()));
    }

    // --- parts -------------------------------------------------------------------------------------------------

    /// <summary>Adds to each city the red light that it gets when the attack has taken it.</summary>
    void AddRedLights()
    {
        foreach (var city in Country.Land.Cities.Keys)
        {
            var red = Picture($"Country/{city}-red").Name("red").Object;
            red.Alpha = 0;
            country.LightsOf(city).Add(red.Fill());
        }
    }

    Text[] AddCityMessages()
    {
        var messages = new List<Text>();
        foreach (var city in Country.Land.Cities.Values)
        {
            var message = OneLine("", 16, Red, TextAlign.Center, font: "mono");
            message.Style = message.Style with { Shadow = Ground };
            country.View.Add(message.Anchor(0, 1).At(city.X, -city.Y - 52, 220, 24));
            messages.Add(message);
        }
        return [.. messages];
    }

    DuikangPoint[] AddPoints()
    {
        var points = new DuikangPoint[pointPlaces.Length];
        foreach (var (i, (x, y, city)) in pointPlaces.Index())
        {
            points[i] = new DuikangPoint(this, i, new(x, y), city);
            country.View.Add(points[i].FromTopLeft(x, y, 0, 0).Hide());
        }
        return points;
    }

    void BuildAllyBox()
    {
        var ground = Block(Brand.Sheet.WithAlpha(238), Corner);
        ground.Border = Brand.Line;
        ground.Shadow = 24;
        allyBox.WithChildren(
            ground.Fill(),
            MakeAllyPicture().AlongTop(top: 1, height: PictureHeight, sides: 1),
            allyView.Fill(left: 22, top: PictureHeight + 18, right: 18, bottom: 18));
    }

    /// <summary>Makes the picture of Vididu in the lighthouse.</summary>
    SceneObject MakeAllyPicture()
    {
        var room = Group("room",
            Picture("Canvas/lighthouse").Fill(),
            litRoom.Fill());
        room.Scale = new(0.4f);
        var picture = Group("picture",
            room.At(30, 0, 2560, 1080),
            Portraits.For("Vididu").FromBottomLeft(0, 0, PictureHeight, PictureHeight));
        picture.ClipChildren(cornerRadius: Corner);
        return picture;
    }

    static Text MakeLogRow(byte alpha) => OneLine("", Small, Soft.WithAlpha(alpha), font: "mono");

    /// <summary>Stretches the banner across the middle of the screen.</summary>
    void BuildBanner()
    {
        bannerBox.AnchorMin = new(0, 0.5f);
        bannerBox.AnchorMax = new(1, 0.5f);
        bannerBox.At(0, 0, 0, 170).WithChildren(
            Block(Brand.Ground.WithAlpha(225)).Fill(),
            banner.Fill());
    }

    void HideUntilExplained()
    {
        litRoom.Alpha = 0;
        logBox.Alpha = 0;
        allyBox.Scale = new(1, 0);
        clockBox.Scale = new(1, 0);
        bannerBox.Scale = new(0, 1);
    }

    // --- what the attack writes --------------------------------------------------------------------------------

    /// <summary>Changes the messages above the cities, one at a time.</summary>
    Routine ChangeCityMessages()
    {
        foreach (var message in cityMessages) message.SetText(OneOf(attackMessages));
        while (true)
        {
            yield return 0.2f;
            OneOf(cityMessages).SetText(OneOf(attackMessages));
        }
    }

    /// <summary>Changes all rows of the log together.</summary>
    Routine ChangeLog()
    {
        var lines = MakeLogLines();
        while (true)
        {
            foreach (var row in logRows) row.SetText(OneOf(lines));
            yield return 0.2f;
        }
    }

    static T OneOf<T>(T[] items) => items[RandomSource.Shared.Next(items.Length)];

    /// <summary>Makes the log of the attack. It comes from seven places in turn, each time a little stronger.</summary>
    static string[] MakeLogLines()
    {
        // The last place begins with the lowest rate, and grows faster.
        (string Place, decimal FirstRate, decimal Growth)[] sources =
        [
            (Country.NameOf("driord"), 14279.5m, 0.1m),
            (Country.NameOf("dreg"), 14229.2m, 0.1m),
            (Country.NameOf("aridru"), 14263.7m, 0.1m),
            ("^duel_abroad", 14121.4m, 0.1m),
            (Country.NameOf("sultiarm"), 14036.7m, 0.1m),
            (Country.NameOf("uyagh"), 13999.2m, 0.1m),
            (Country.NameOf("phax"), 13295, 1),
        ];
        (string Address, string Protocol)[] packets =
        [
            ("192.0.2.1", "SYN"), ("192.0.2.9", "UDP&ICMP"), ("192.0.2.17", "SYN"), ("192.0.2.23", "SYN"),
            ("192.0.2.24", "ACK"), ("192.0.2.38", "ACK"), ("192.0.2.59", "TCP"), ("198.51.100.2", "TCP"),
            ("198.51.100.11", "UDP&ICMP"), ("198.51.100.21", "SYN"), ("198.51.100.40", "TCP"), ("198.51.100.71", "SYN"),
            ("198.51.100.105", "ACK"), ("203.0.113.3", "SYN"), ("203.0.113.8", "UDP&ICMP"), ("203.0.113.19", "SYN"),
            ("203.0.113.24", "SYN"), ("203.0.113.66", "ACK"), ("203.0.113.219", "UDP&ICMP"),
        ];
        var lines = new string[packets.Length];
        for (var i = 0; i < lines.Length; i++)
        {
            var (round, sourceIndex) = Math.DivRem(i, sources.Length);
            var source = sources[sourceIndex];
            var place = PadCityName(I18N.Say(source.Place));
            var rate = FormattableString.Invariant($"{source.FirstRate + round * source.Growth}Mbps");
            lines[i] = $"2021-12-25         {packets[i].Address,-22}{place}{rate,-18}{packets[i].Protocol}";
        }
        return lines;
    }

    /// <summary>Pads the name to a column of 14 characters. Chinese names get wide blanks, like their characters.</summary>
    static string PadCityName(string city) => char.IsAscii(city[0]) ? city.PadRight(14) : city.PadRight(8, '\u3000');

    // --- cities ------------------------------------------------------------------------------------------------

    /// <summary>Turns one city after the other red as time runs out.</summary>
    void ShowTakenCities()
    {
        var passedSeconds = TotalSeconds - TimeLeft.SecondsLeft;
        var takenCount = passedSeconds * Country.Land.Cities.Count / TotalSeconds;
        foreach (var city in country.AllLights.Take(takenCount))
        {
            var hasOwnLight = city.Get<Image>()!.Visible;       // until it is red
            if (hasOwnLight) Run(TurnCityRed(city));
        }
    }

    static Routine TurnCityRed(SceneObject city)
    {
        var red = city.Find("red")!;
        city.Get<Image>()!.Visible = false;
        yield return red.FadeTo(0.8f, 0.12f);
        yield return red.FadeTo(0.2f, 0.12f);
        yield return red.FadeTo(1, 0.12f);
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

    // --- Vididu's lines, and the banner ------------------------------------------------------------------------

    /// <summary>Types a line of Vididu's, or shows it at once if the player has clicked.</summary>
    Routine TypeLine(string line, float secondsPerPixel)
    {
        const float extraWidth = 15;        // so that a very short line takes a moment, too
        const float scrollInterval = 0.095f;
        var row = Paragraph("", 22, Ink, font: "mono", spacing: 1.2f);
        row.SetText(line, InitialPoints.ToString());      // one line says how many points there are at the beginning
        allyLines.Add(row);

        var width = TextLayout.MeasureWidth(row.Content, row.Style) + extraWidth;
        var typingTime = width * secondsPerPixel;
        row.Type(typingTime).With(Eases.Linear);
        // The row grows while it is typed.
        for (var passed = 0f; passed < typingTime && !isHurried; passed += scrollInterval)
        {
            allyView.ScrollToLast(0);
            yield return scrollInterval;
        }
        if (isHurried) row.Type(0);
        allyView.ScrollToLast(0);
    }

    /// <summary>Shows a banner across the screen for some seconds.</summary>
    /// <param name="visiblePoint">A point that the banner must not cover.</param>
    Routine Announce(string words, SKColor color, DuikangPoint? visiblePoint = null)
    {
        var coversPoint = visiblePoint is not null && IsBehindBanner(visiblePoint);
        bannerBox.Y = coversPoint ? -260 : 0;
        banner.SetText(words);
        banner.Color = color;
        yield return bannerBox.ScaleTo(1, 0.3f);
        yield return 2.3f;
        yield return bannerBox.ScaleTo(x: 0, y: 1, time: 0.3f);
    }

    /// <summary>True if a banner in the middle of the screen would cover the point.</summary>
    bool IsBehindBanner(DuikangPoint point)
    {
        var pointY = point.Object.ScreenRect.MidY / Stage.Current.Zoom;
        return Math.Abs(pointY - Object.Height / 2) < 160;
    }
}
