using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class SaoleiDialog
{
    const float SideWidth = 340, Edge = 40, LampWidth = 820, LampHeight = 808, RuleGap = 14, RulesHeight = 264;

    /// <summary>Colours of brass, glass and warm light.</summary>
    internal static readonly Palette Brand = new(Ground: new(0xFF150B05), Sheet: new(0xFF2A190D), Line: new(0xFF5F4022), Ink: new(0xFFFFEBC8), Soft: new(0xFFCFAE80), Accent: new(0xFFFFC65A));

    readonly SceneObject grid = Group("grid"), tray = Group("tray");
    readonly Text txt_leftcount = OneLine("", Title, Brand.Ink, bold: true), warning = OneLine("", Body, Danger.Mix(SKColors.White, 0.35f), TextAlign.Center, bold: true);
    readonly Image glowingFilament = Picture("Tools/Lamp/filament");
    SceneObject face = null!, dark = null!, label = null!;

    [Sample(":lost", Chapter = "110004", After = 2.5f)]
    static void Touched() =>
        OpenHalfDone(lamp => lamp.Open(Array.FindIndex(lamp.items, item => item is { HasPart: true, IsMarked: false })));

    [Sample(":won", Chapter = "110004", After = 4)]
    static void Won() => OpenHalfDone(lamp =>
    {
        for (var i = 0; i < lamp.items.Length; i++)
            if (lamp.items[i] is { HasPart: true, IsMarked: false }) lamp.Mark(i);
    });

    [Sample(Chapter = "110004")]
    static void Sample() => OpenHalfDone(_ => { });

    /// <summary>Opens the lamp with more than half of its squares solved.</summary>
    static void OpenHalfDone(Action<SaoleiDialog> then)
    {
        var lamp = Windows.Open<SaoleiDialog>();
        Samples.Wait(ShortPause + 1);        // clicks are ignored at first
        for (var i = 0; i < lamp.items.Length * 0.6f; i++)
            if (lamp.items[i].HasPart) lamp.Mark(i); else lamp.Open(i);
        then(lamp);
    }

    [Template("Dialog/Saolei/saoleidialog")]
    static SceneObject Look()
    {
        Text[] rules = [Rule("^saolei_rule", Brand.Ink), Rule("^saolei_first", Brand.Accent), Rule("^saolei_rest", Brand.Soft)];
        // On small screens the text is larger.
        var extraHeight = MathF.Max(0, rules.Sum(rule => rule.Layout.Height + RuleGap) - RulesHeight);
        var lamp = new SaoleiDialog { width = LampWidth + SideWidth + Edge + 20, height = TitleBarHeight + LampHeight + 12 + extraHeight };
        lamp.face = Group("face",
            Picture("Tools/Lamp/face").Fill(),
            Label("^saolei_lost", Title, new(0xFF3A2415), TextAlign.Center, bold: true).At(0, -196, 380, 90)).At(0, 0, 654, 654);
        lamp.dark = new Panel { Color = new SKColor(0xFF080403).WithAlpha(200), Radius = 327, TakesPointer = false }.At(0, 0, 654, 654).Object;
        lamp.label = NamePlate().At(0, 0, 560, 210);
        foreach (var later in new[] { lamp.face, lamp.dark, lamp.label }) later.Alpha = 0;

        var body = Picture("Tools/Lamp/open").FromLeft(10, LampWidth, LampHeight).WithChildren(Group("inside", lamp.grid, lamp.dark, lamp.label, lamp.face).At(0, -6));
        var side = lamp.SidePanel(rules).FromRight(Edge, SideWidth, LampHeight - 2 * Edge + extraHeight);
        return Window(lamp, "^saolei_title", icon: "lamp", color: Brand.Ground, content: [body, side]);

        static Text Rule(string text, SKColor color) => Paragraph(text, Body, color).At(0, 0, SideWidth, 0);
    }

    SceneObject SidePanel(Text[] rules)
    {
        const float toggleWidth = (SideWidth - 12) / 2;
        var coldFilament = Picture("Tools/Lamp/filament-cold");
        var group = new ToggleGroup();
        return Group("side",
            coldFilament.AlongTop(height: 51).WithChildren(glowingFilament.Fill()),
            TimeLeft.FromTop(66, 200, 70),
            warning.AlongTop(top: 140, height: 32),
            txt_leftcount.AlongTop(top: 186, height: 40),
            tray.AlongTop(top: 232, height: 62),
            Column(RuleGap, rules.Select(rule => rule.Object)).AlongTop(top: 318, height: 0),
            ModeToggle("^saolei_open", "plate-over", group, marks: false).FromBottomLeft(0, 44, toggleWidth, 92),
            ModeToggle("^saolei_mark", "flag", group, marks: true).FromBottomRight(0, 44, toggleWidth, 92),
            OneLine("^saolei_right", Small, Brand.Soft, TextAlign.Center).AlongBottom(height: 30, sides: -Edge / 2));
    }

    /// <summary>
    /// Makes one of the two toggles that choose whether a click opens or marks a square. The right button always marks.
    /// </summary>
    Toggle ModeToggle(string text, string picture, ToggleGroup group, bool marks)
    {
        var face = new Panel { Radius = 10 };
        var words = OneLine(text, Body, align: TextAlign.Center, bold: true);
        var toggle = new Toggle { Group = group };
        toggle.ShowState = on =>
        {
            (face.Color, face.Border) = on ? (Brand.Line, Brand.Accent) : (Brand.Sheet, Brand.Line);
            face.BorderWidth = on ? 2 : 1;
            words.Color = on ? Brand.Ink : Brand.Soft;
        };
        toggle.Changed += on =>
        {
            if (on) marksOnClick = marks;
        };
        face.Object.With(toggle);
        face.Name(marks ? "btn_mark" : "btn_open").WithChildren(
            Picture("Tools/Lamp/" + picture).FromTop(8, 42, 42),
            words.AlongBottom(bottom: 6, height: 32, sides: 6));
        toggle.SetSilently(!marks);     // at first, a click opens a square
        return toggle;
    }

    /// <summary>The name plate inside the lamp, shown after the win.</summary>
    static SceneObject NamePlate()
    {
        SKColor brass = new(0xFFD9B274), engraved = new(0xFF2E1B0B);
        var plate = new Panel { Color = brass, Border = new(0xFFFFEFC8), BorderWidth = 2, Radius = 12, Shadow = 30, TakesPointer = false };
        // A rivet in each corner.
        foreach (var (x, y) in new[] { (0f, 0f), (0f, 1f), (1f, 0f), (1f, 1f) }) plate.WithChildren(Block(engraved.WithAlpha(150), 5).Pin(x, y).At(14 - 28 * x, 14 - 28 * y, 10, 10));
        var words = Label("^saolei_won", Body, engraved, TextAlign.Center, bold: true);
        words.Style = words.Style with { LineSpacing = 1.5f };
        return plate.WithChildren(words.Fill(left: 34, top: 10, right: 34, bottom: 10)).Object;
    }

    /// <summary>Shortens the glowing part of the filament to the part of the time that is left.</summary>
    void AnimateTimeLeft(float seconds)
    {
        var share = TimeLeft.count_down / (float)TotalSeconds;
        Tween.Value(glowingFilament, glowingFilament.FillAmount, share, seconds, now => glowingFilament.FillAmount = now);
    }

    /// <summary>Shows how many marks are left, and a part on the tray for each mark that was used.</summary>
    void ShowCount()
    {
        txt_leftcount.SetText("^saolei03", marksLeft.ToString());
        tray.DestroyChildren();
        const int partsPerRow = 11;
        const float slotSize = SideWidth / partsPerRow;
        for (var i = 0; i < LampInside.PartCount; i++)
        {
            var (row, column) = (i / partsPerRow, i % partsPerRow);
            var isUsed = i < LampInside.PartCount - marksLeft;
            var part = isUsed ? Picture("Tools/Lamp/ear").Object : Block(Brand.Sheet, slotSize / 2).Object;
            tray.Add(part.FromTopLeft(column * slotSize + 2, (row * slotSize + 2), slotSize - 4, slotSize - 4));
        }
    }
}
