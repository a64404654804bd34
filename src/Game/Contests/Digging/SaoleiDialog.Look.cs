using static Game.Theme;

namespace Game;

partial class SaoleiDialog
{
    const float Edge = 40, LampWidth = 820, LampHeight = 808, GlassSize = 654;
    const float SideWidth = 340, RuleGap = 14, RulesHeight = 264;

    /// <summary>Colours of brass, glass and warm light.</summary>
    internal static readonly Palette Brand = new(
        Ground: new(0xFF150B05), Sheet: new(0xFF2A190D), Line: new(0xFF5F4022),
        Ink: new(0xFFFFEBC8), Soft: new(0xFFCFAE80), Accent: new(0xFFFFC65A));

    static readonly SKColor warningColor = Danger.Mix(SKColors.White, 0.35f);

    readonly SceneObject grid = Group("grid");

    /// <summary>The lamp's face, which appears after a lost round.</summary>
    readonly SceneObject face = MakeFace();

    /// <summary>Darkens the lamp behind its name plate.</summary>
    readonly SceneObject dark = Block(new SKColor(0xFF080403).WithAlpha(200), radius: GlassSize / 2);

    /// <summary>The name plate inside the lamp, shown after the win.</summary>
    readonly SceneObject namePlate = MakeNamePlate();

    /// <summary>The filament burns down with the time.</summary>
    readonly Image glowingFilament = Picture("Tools/Lamp/filament");
    readonly Text warning = OneLine("", Body, warningColor, TextAlign.Center, bold: true);
    readonly Text marksLeftText = OneLine("", Title, Brand.Ink, bold: true);
    readonly SceneObject tray = Group("tray");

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
        var solvedCount = lamp.items.Length * 0.6f;
        for (var i = 0; i < solvedCount; i++)
        {
            if (lamp.items[i].HasPart) lamp.Mark(i);
            else lamp.Open(i);
        }
        then(lamp);
    }

    [Template("Dialog/Saolei/saoleidialog")]
    SaoleiDialog()
    {
        Text[] rules =
        [
            MakeRule("^saolei_rule", Brand.Ink),
            MakeRule("^saolei_first", Brand.Accent),
            MakeRule("^saolei_rest", Brand.Soft),
        ];
        // On small screens the text is larger. If the rules don't fit then, the window grows.
        var neededHeight = rules.Sum(rule => rule.Layout.Height + RuleGap);
        var extraHeight = MathF.Max(0, neededHeight - RulesHeight);
        width = LampWidth + SideWidth + Edge + 20;
        height = TitleBarHeight + LampHeight + 12 + extraHeight;
        Window(this, "^saolei_title", icon: "lamp", color: Brand.Ground, content:
        [
            MakeLamp().FromLeft(10, LampWidth, LampHeight),
            MakeSide(rules).FromRight(Edge, SideWidth, LampHeight - 2 * Edge + extraHeight),
        ]);
    }

    // --- the lamp ----------------------------------------------------------------------------------------------

    SceneObject MakeLamp()
    {
        foreach (var later in new[] { face, dark, namePlate }) later.Alpha = 0;
        var inside = Group("inside",
            grid,
            dark.At(0, 0, GlassSize, GlassSize),
            namePlate.At(0, 0, 560, 210),
            face.At(0, 0, GlassSize, GlassSize));
        return Picture("Tools/Lamp/open").WithChildren(inside.At(0, -6));
    }

    static SceneObject MakeFace() => Group("face",
        Picture("Tools/Lamp/face").Fill(),
        Label("^saolei_lost", Title, new(0xFF3A2415), TextAlign.Center, bold: true).At(0, -196, 380, 90));

    /// <summary>Makes a brass plate with engraved words, and a rivet in each corner.</summary>
    static SceneObject MakeNamePlate()
    {
        SKColor brass = new(0xFFD9B274), shine = new(0xFFFFEFC8), engraved = new(0xFF2E1B0B);
        var plate = new Panel { Color = brass, Border = shine, BorderWidth = 2, Radius = 12, Shadow = 30, TakesPointer = false };
        var words = Label("^saolei_won", Body, engraved, TextAlign.Center, bold: true);
        words.Style = words.Style with { LineSpacing = 1.5f };
        return plate.WithChildren(
            MakeRivet().FromBottomLeft(14, 14, 10, 10),
            MakeRivet().FromTopLeft(14, 14, 10, 10),
            MakeRivet().FromBottomRight(14, 14, 10, 10),
            MakeRivet().FromTopRight(14, 14, 10, 10),
            words.Fill(left: 34, top: 10, right: 34, bottom: 10));

        Panel MakeRivet() => Block(engraved.WithAlpha(150), radius: 5);
    }

    // --- the side ----------------------------------------------------------------------------------------------

    static Text MakeRule(string text, SKColor color) => Paragraph(text, Body, color).At(0, 0, SideWidth, 0);

    SceneObject MakeSide(Text[] rules)
    {
        const float toggleWidth = (SideWidth - 12) / 2;
        var filament = Picture("Tools/Lamp/filament-cold").WithChildren(glowingFilament.Fill());
        var modes = new ToggleGroup();
        var openMode = MakeModeToggle("^saolei_open", "plate-over", modes, marks: false);
        var markMode = MakeModeToggle("^saolei_mark", "flag", modes, marks: true);
        var rightButtonHint = OneLine("^saolei_right", Small, Brand.Soft, TextAlign.Center);
        return Group("side",
            filament.AlongTop(height: 51),
            TimeLeft.FromTop(66, 200, 70),
            warning.AlongTop(top: 140, height: 32),
            marksLeftText.AlongTop(top: 186, height: 40),
            tray.AlongTop(top: 232, height: 62),
            Column(RuleGap, rules.Select(rule => rule.Object)).AlongTop(top: 318, height: 0),
            openMode.Name("btn_open").FromBottomLeft(0, 44, toggleWidth, 92),
            markMode.Name("btn_mark").FromBottomRight(0, 44, toggleWidth, 92),
            rightButtonHint.AlongBottom(height: 30, sides: -Edge / 2));
    }

    /// <summary>Makes a toggle that chooses whether a click opens or marks a square. The right button always marks.</summary>
    Toggle MakeModeToggle(string text, string picture, ToggleGroup group, bool marks)
    {
        var ground = new Panel { Radius = 10 };
        var words = OneLine(text, Body, align: TextAlign.Center, bold: true);
        var toggle = new Toggle { Group = group };
        toggle.ShowState = isOn =>
        {
            ground.Color = isOn ? Brand.Line : Brand.Sheet;
            ground.Border = isOn ? Brand.Accent : Brand.Line;
            ground.BorderWidth = isOn ? 2 : 1;
            words.Color = isOn ? Brand.Ink : Brand.Soft;
        };
        toggle.Changed += isOn =>
        {
            if (isOn) marksOnClick = marks;
        };
        ground.Object.With(toggle).WithChildren(
            Picture("Tools/Lamp/" + picture).FromTop(8, 42, 42),
            words.AlongBottom(bottom: 6, height: 32, sides: 6));
        toggle.SetSilently(!marks);     // at first, a click opens a square
        return toggle;
    }

    // --- what changes ------------------------------------------------------------------------------------------

    /// <summary>Shortens the glowing part of the filament to the part of the time that is left.</summary>
    void AnimateTimeLeft(float seconds)
    {
        var share = TimeLeft.SecondsLeft / (float)TotalSeconds;
        Tween.Value(glowingFilament, glowingFilament.FillAmount, share, seconds, now => glowingFilament.FillAmount = now);
    }

    /// <summary>Shows how many marks are left, and a part on the tray for each mark that was used.</summary>
    void ShowCount()
    {
        const int slotsPerRow = 11;
        const float gap = 4;
        const float slotDistance = SideWidth / slotsPerRow;     // from one slot to the next, with the gap
        const float slotSize = slotDistance - gap;
        marksLeftText.SetText("^saolei03", marksLeft.ToString());
        tray.DestroyChildren();
        var usedMarks = LampInside.PartCount - marksLeft;
        for (var i = 0; i < LampInside.PartCount; i++)
        {
            var (row, column) = Math.DivRem(i, slotsPerRow);
            SceneObject slot = i < usedMarks ? Picture("Tools/Lamp/ear") : Block(Brand.Sheet, radius: slotDistance / 2);
            var left = column * slotDistance + gap / 2;
            var top = row * slotDistance + gap / 2;
            tray.Add(slot.FromTopLeft(left, top, slotSize, slotSize));
        }
    }
}
