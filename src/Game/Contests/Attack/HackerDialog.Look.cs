namespace Game;

partial class HackerDialog
{
    public const float Width = 1500, Height = 850, CharacterSize = 24;
    const float Radius = 18, HeaderHeight = 84, Edge = 40, TextWidth = 600, CornerDistance = 212, RowHeight = 176;

    /// <summary>Colours of an old green screen.</summary>
    public static readonly SKColor Glass = new(0xFF04100A), Wire = new(0xFF1C4A33), Dim = new(0xFF62B88A);
    public static readonly SKColor Bright = new(0xFF9CF5BE), Alarm = new(0xFFFF8A7A);

    /// <summary>Colours of the three types of pieces, by type - 1.</summary>
    public static readonly SKColor[] ShapeColors = [new(0xFFFFD48A), new(0xFF8EEBB0), new(0xFF9CD8FF)];

    /// <summary>Types of the pieces at the beginning, row by row from the top: no triangle is solved.</summary>
    static readonly int[] startTypes = [2, 2, 1, 3, 3, 1, 1, 3, 1, 2];

    /// <summary>
    /// The triangles between the corners that point up, by the numbers of their corners:
    /// <code>
    ///    0
    ///   1 2
    ///  3 4 5
    /// 6 7 8 9
    /// </code>
    /// </summary>
    static readonly int[][] triangleCorners = [[0, 1, 2], [1, 3, 4], [2, 4, 5], [3, 6, 7], [4, 7, 8], [5, 8, 9]];

    /// <summary>Places of the corners on the mast, from the middle.</summary>
    static readonly Vector2[] cornerPlaces = FindCornerPlaces();

    /// <summary>Red light in the dark, before the terminal is on.</summary>
    readonly EdgeGlow red = new() { Color = Theme.Danger };

    readonly SceneObject screen = new Panel { Color = Glass, Border = Wire, BorderWidth = 2, Radius = Radius, Shadow = 30 };

    // The header, from left to right.
    readonly Text title = MakeHeaderText(Theme.Title, Bright);
    readonly Text startNote = MakeHeaderText(Theme.Body, Dim);
    readonly Text deskNote = MakeHeaderText(Theme.Body, Dim);
    readonly Text lineNumber = Kit.OneLine("", Theme.Body, Dim, TextAlign.Right, font: "mono");

    readonly ScrollView lines = Kit.Scroll(Kit.Column(14), bar: false);
    readonly Image lantern = Kit.Picture("Tools/lantern");
    readonly SceneObject litLantern = Kit.Picture("Tools/lantern-lit");

    readonly HackerItem[] pieces;
    readonly HackerTriangle[] triangles;

    /// <summary>The puzzle: ten pieces, and six triangles between them.</summary>
    readonly SceneObject mast = Kit.Group("img_ip");

    /// <summary>A solved triangle, with three different shapes, and an unsolved one: they explain the rule.</summary>
    readonly SceneObject examples = Kit.Group("img_example",
        MakeExample(1, 2, 3).At(-140, 10),
        MakeExample(2, 2, 1).At(140, 10));

    /// <summary>The badge that is shown when the mast is solved.</summary>
    readonly SceneObject stableBadge = MakeBadge();

    [Sample(Chapter = "110003", After = 26)]
    static void Sample()
    {
        HackerBk.OpenDark();
        Windows.Open<HackerDialog>();
    }

    [Template("Dialog/Hacker/hackerdialog")]
    HackerDialog()
    {
        lantern.Color = Dim;
        pieces = [.. startTypes.Select(type => new HackerItem(type, this))];
        triangles = [.. triangleCorners.Select(MakeTriangle)];
        BuildMast();
        BuildScreen();
        SceneObject[] fadedInLater = [red, screen, lantern, litLantern, mast, examples, stableBadge];
        foreach (var part in fadedInLater) part.Alpha = 0;
        Object.Layer = ZOrder.Attack;
        this.Fill().WithChildren(
            red.Fill(),
            screen.At(0, 45, Width, Height));
    }

    void BuildScreen()
    {
        const float middleY = -HeaderHeight / 2;        // of the part below the header
        const float lanternRight = 250, badgeRight = 275;       // so both have the same middle
        screen.ClipChildren(cornerRadius: Radius);
        screen.WithChildren(
            Kit.Row(28, title, startNote, deskNote).FromTopLeft(Edge, 18, 0, 50),
            lineNumber.FromTopRight(Edge, 18, 360, 50),
            Kit.Rule(Wire).AlongTop(top: HeaderHeight, height: 1, sides: Edge),
            lines.AlongLeft(left: Edge, width: TextWidth, top: HeaderHeight + 24, bottom: Edge),
            litLantern.Pin(1, 0.5f).At(-lanternRight, middleY, 400, 560),      // fades in behind the drawn lantern
            lantern.Pin(1, 0.5f).At(-lanternRight, middleY, 400, 560),
            mast.Pin(1, 0.5f).At(-Edge, middleY, 780, 700).Hide(),
            examples.FromBottomLeft(Edge, 90, TextWidth, 230).Hide(),
            stableBadge.Pin(1, 0.5f).At(-badgeRight, middleY, 350, 96));
    }

    static Text MakeHeaderText(float size, SKColor color)
    {
        var text = Kit.OneLine("", size, color, font: "mono");
        text.Ellipsis = false;
        text.Fit = Fit.Both;
        return text;
    }

    static SceneObject MakeBadge()
    {
        var words = Kit.OneLine("^hacker10", Theme.Head, Bright, TextAlign.Center, bold: true);
        var badge = new Panel { Color = Glass, Border = Bright, BorderWidth = 2, Radius = 12, TakesPointer = false };
        return badge.WithChildren(words.Fill());
    }

    // --- parts of the mast -------------------------------------------------------------------------------------

    static Vector2[] FindCornerPlaces()
    {
        const int rows = 4;
        const float middleRow = (rows - 1) / 2f;
        var places = new List<Vector2>();
        for (var row = 0; row < rows; row++)
            for (var i = 0; i <= row; i++)
            {
                var x = (i - row / 2f) * CornerDistance;
                var y = (middleRow - row) * RowHeight;
                places.Add(new(x, y));
            }
        return [.. places];
    }

    /// <summary>Fills the mast, which is the puzzle: triangles, and in front of them the pieces on their corners.</summary>
    void BuildMast()
    {
        mast.WithChildren(triangles.Select(triangle => triangle.Object));
        foreach (var (i, piece) in pieces.Index())
        {
            var place = cornerPlaces[i];
            mast.Add(piece.Name($"item{i}").At(place.X, place.Y, HackerItem.Size, HackerItem.Size));
        }
    }

    HackerTriangle MakeTriangle(int[] corners) =>
        new([.. corners.Select(i => pieces[i])], [.. corners.Select(i => cornerPlaces[i])]);

    static SceneObject MakeExample(params int[] types)
    {
        const float size = 60;
        Vector2[] places = [new(0, 68), new(-84, -68), new(84, -68)];
        HackerItem[] items = [.. types.Select(type => new HackerItem(type))];
        var example = Kit.Group("triangle", new HackerTriangle(items, places));
        foreach (var (i, place) in places.Index()) example.Add(items[i].Name("example").At(place.X, place.Y, size, size));
        return example;
    }

    // --- the beginning -----------------------------------------------------------------------------------------

    /// <summary>Fades in the terminal: red light swells in the dark, then a lantern appears, and the titles are typed.</summary>
    Routine StartAnimation()
    {
        yield return 2;
        gameManager.soundManager.PlaySound("hacker/dark");
        yield return red.Object.FadeTo(1, 2).With(Eases.InOutQuad);
        yield return red.Object.FadeTo(0, 2).With(Eases.InOutQuad);
        gameManager.soundManager.PlaySound(Sounds.ComputerStarts);
        screen.FadeTo(1, 0.6f);
        yield return lantern.Object.FadeTo(1, 2.5f).With(Eases.InOutQuad);
        yield return 1.5f;
        yield return Type(title, "^hacker11");
        startNote.SetText("^hacker13");
        yield return 0.3f;
        yield return Type(deskNote, "^hacker12");
        yield return 0.1f;
        ShowRandomLineNumber();
        lineNumber.Object.FadeTo(1, 0.3f);
        Repeat(first: 0.3f, every: 0.2f, ShowRandomLineNumber);
    }

    static Tween Type(Text text, string words)
    {
        text.SetText(words);
        return text.Type(0.5f);
    }

    /// <summary>Shows a new random line number, as if the connection changed all the time to stay hidden.</summary>
    void ShowRandomLineNumber() =>
        lineNumber.SetText($"{I18N.Say("^hacker14")}00{RandomSource.Shared.Next(1_000_000, 20_000_000):X}");

    // --- the terminal ------------------------------------------------------------------------------------------

    /// <summary>A temporary line, such as a spinning sign; the next line replaces it.</summary>
    TyperCode? waitingLine;

    Routine ShowSpinningSign(int turns, float seconds)
    {
        waitingLine = AddLine();
        yield return waitingLine.Spin(turns, seconds);
    }

    void RemoveWaitingLine()
    {
        waitingLine?.Object.Destroy();
        waitingLine = null;
    }

    /// <summary>Types a line, and returns how long that takes.</summary>
    /// <param name="typist">Text key of the name before the line; "" for the player's own machine.</param>
    float TypeLine(string typist, string words) => AddLine().TypeCommand(typist, words);

    /// <summary>Prints a line of the machine, and returns how long that takes.</summary>
    /// <param name="endings">Text key of the words that follow each other at its end: "LOOKING FOR GUESTS;COMPLETE".</param>
    float PrintLine(string words, string endings) => AddLine().PrintAnswer(words, I18N.Say(endings).Split(';'));

    TyperCode AddLine()
    {
        RemoveWaitingLine();
        var line = new TyperCode();
        lines.Content.Add(line);
        ScrollTo(line);
        return line;
    }

    /// <summary>Scrolls down to a new line in the next frame, when it has its text.</summary>
    void ScrollTo(Component newLine) => newLine.Delay(0, lines.ScrollToEnd);

    /// <summary>Despite its name, a row with two buttons, "yes" and "no".</summary>
    sealed class HackerButton : Component
    {
        public bool IsAnswered { get; set; }
        public bool iscanclick => !IsAnswered;
    }

    /// <summary>The player's last answer to the question whether to restart.</summary>
    bool wantsRestart;

    /// <summary>Adds a row with the buttons "yes" and "no" below the last line.</summary>
    HackerButton AddChoice()
    {
        var row = new HackerButton();       // despite its name, holds both buttons
        var yes = MakeAnswer("^hacker_yes", () => Answer(row, yes: true));
        var no = MakeAnswer("^hacker_no", () => Answer(row, yes: false));
        row.Object.SizeDelta = new(0, 56);
        row.WithChildren(
            yes.FromLeft(0, 190, 52),
            no.FromLeft(206, 190, 52));
        lines.Content.Add(row);
        ScrollTo(row);
        return row;
    }

    static Button MakeAnswer(string words, Action action)
    {
        var greenOnGlass = new Palette(Ground: Glass, Sheet: Glass, Line: Wire, Ink: Bright, Soft: Dim, Accent: Bright);
        return Kit.Button(words, action, brand: greenOnGlass);
    }

    /// <summary>Keeps the answer, and dims the row with its buttons.</summary>
    void Answer(HackerButton row, bool yes)
    {
        if (row.IsAnswered) return;
        wantsRestart = yes;
        row.IsAnswered = true;
        row.Object.Interactable = false;
        row.Object.FadeTo(0.35f, 0.2f);
    }

    /// <summary>Lights the drawn lantern with this brightness, from 0 to 1.</summary>
    void LightLantern(float brightness)
    {
        litLantern.Alpha = brightness;
        lantern.Color = Dim.Mix(Theme.Lamp, brightness);
    }

    // --- the mast ----------------------------------------------------------------------------------------------

    Routine ShowPuzzle()
    {
        puzzleStart = Clock.Now;
        gameManager.soundManager.PlayHackerSound(HackerSounds.RepairBegins);
        lantern.Object.FadeTo(0, 0.3f);
        foreach (var part in new[] { mast, examples })
        {
            part.Active = true;
            part.Scale = new(1 / 1.3f);
            part.ScaleTo(1, 0.3f);
            part.FadeTo(1, 0.3f);
        }
        yield return 0.3f;
    }

    Routine ShowBadge()
    {
        gameManager.soundManager.PlaySound(Sounds.ResultAppears);
        stableBadge.Scale = new(0.6f);
        stableBadge.FadeTo(1, 0.2f);
        yield return stableBadge.ScaleTo(1, 0.2f);
        var words = stableBadge.Children[0];
        for (var i = 0; i < 3; i++)
        {
            yield return words.FadeTo(0.2f, 0.5f);
            yield return words.FadeTo(1, 0.5f);
        }
        foreach (var part in new[] { mast, examples, stableBadge })
        {
            part.FadeTo(0, 0.3f);
            part.ScaleTo(0, 0.3f).Then(() => part.Active = false);
        }
        lantern.Object.FadeTo(1, 1);
    }
}
