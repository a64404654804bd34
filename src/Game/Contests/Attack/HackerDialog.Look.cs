using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

partial class HackerDialog
{
    public const float Width = 1500, Height = 850, CharacterSize = 24;
    const float HeaderHeight = 84, Edge = 40, TextWidth = 600, CornerDistance = 212, RowHeight = 176;

    /// <summary>Colours of an old green screen.</summary>
    public static readonly SKColor Glass = new(0xFF04100A), Wire = new(0xFF1C4A33), Dim = new(0xFF62B88A), Bright = new(0xFF9CF5BE), Alarm = new(0xFFFF8A7A);

    /// <summary>Colours of the three types of corners, by type - 1.</summary>
    public static readonly SKColor[] ShapeColors = [new(0xFFFFD48A), new(0xFF8EEBB0), new(0xFF9CD8FF)];

    /// <summary>Types of the corners at the beginning, row by row from the top: no triangle is solved.</summary>
    static readonly int[] startTypes = [2, 2, 1, 3, 3, 1, 1, 3, 1, 2];

    Text title = null!, startNote = null!, deskNote = null!, lineNumber = null!;        // the header, from left to right
    Image lantern = null!, litLantern = null!;
    EdgeGlow red = null!;
    SceneObject screen = null!, mast = null!, examples = null!, stableBadge = null!;
    ScrollView scrollRect = null!;
    HackerItem[] hackerItems = [];
    HackerTriangle[] hackerTriangles = [];

    [Sample(Chapter = "110003", After = 26)]
    static void Sample()
    {
        HackerBk.OpenDark();
        Windows.Open<HackerDialog>();
    }

    [Template("Dialog/Hacker/hackerdialog")]
    static SceneObject Look()
    {
        var terminal = new HackerDialog
        {
            title = HeaderText(Theme.Title, Bright), startNote = HeaderText(Theme.Body, Dim), deskNote = HeaderText(Theme.Body, Dim),
            lineNumber = Kit.OneLine("", Theme.Body, Dim, TextAlign.Right, font: "mono"),
            lantern = Kit.Picture("Tools/lantern"), litLantern = Kit.Picture("Tools/lantern-lit"),
            scrollRect = Kit.Scroll(Kit.Column(14), bar: false), red = new EdgeGlow { Color = Theme.Danger },
        };
        terminal.Object.Layer = ZOrder.Attack;
        terminal.lantern.Color = Dim;
        terminal.screen = new Panel { Color = Glass, Border = Wire, BorderWidth = 2, Radius = 18, Shadow = 30 }.At(0, 45, Width, Height).WithChildren(
            Kit.Row(28, terminal.title, terminal.startNote, terminal.deskNote).FromTopLeft(Edge, 18, 0, 50),
            terminal.lineNumber.FromTopRight(Edge, 18, 360, 50),
            Kit.Rule(Wire).AlongTop(top: HeaderHeight, height: 1, sides: Edge),
            terminal.scrollRect.AlongLeft(left: Edge, width: TextWidth, top: HeaderHeight + 24, bottom: Edge),
            terminal.litLantern.Pin(1, 0.5f).At(-250, -HeaderHeight / 2, 400, 560),
            terminal.lantern.Pin(1, 0.5f).At(-250, -HeaderHeight / 2, 400, 560));
        terminal.screen.ClipRadius = 18;
        terminal.MakeMast();
        terminal.MakeExample();
        terminal.MakeBadge();
        // StartAnimation and ShowPuzzle fade these in.
        foreach (var part in new[] { terminal.red.Object, terminal.screen, terminal.lantern.Object, terminal.litLantern.Object, terminal.mast, terminal.examples, terminal.stableBadge })
            part.Alpha = 0;
        return terminal.Fill().WithChildren(terminal.red.Fill(), terminal.screen).Object;
    }

    static Text HeaderText(float size, SKColor color)
    {
        var text = Kit.OneLine("", size, color, font: "mono");
        (text.Ellipsis, text.Fit) = (false, Fit.Both);
        return text;
    }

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
        Repeat(0.3f, 0.2f, ShowRandomLineNumber);
    }

    static Tween Type(Text text, string words)
    {
        text.SetText(words);
        return text.Type(0.5f);
    }

    /// <summary>Shows a new random line number, as if the connection changed all the time to stay hidden.</summary>
    void ShowRandomLineNumber() => lineNumber.SetText($"{I18N.Say("^hacker14")}00{RandomSource.Shared.Next(1_000_000, 20_000_000):X}");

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
    float TypeLine(string typist, string words) => AddLine().Init(typist, words);

    /// <summary>Prints a line of the machine, and returns how long that takes.</summary>
    /// <param name="endings">Text key of the words that follow each other at
    /// the end of the line, such as "LOOKING FOR GUESTS;COMPLETE".</param>
    float PrintLine(string words, string endings) => AddLine().Init2(words, I18N.Say(endings).Split(';'));

    TyperCode AddLine()
    {
        RemoveWaitingLine();
        var line = TyperCode.Make();
        scrollRect.Content.Add(line);
        ScrollTo(line);
        return line;
    }

    /// <summary>Scrolls down to a new line in the next frame, when it has its text.</summary>
    void ScrollTo(Component newLine) => newLine.Delay(0, scrollRect.ScrollToEnd);

    /// <summary>A row with the buttons "yes" and "no".</summary>
    sealed class HackerButton : Component
    {
        /// <summary>True once the player has clicked one of the buttons.</summary>
        public bool IsAnswered { get; set; }

        public bool iscanclick => !IsAnswered;
    }

    /// <summary>The player's last answer to the question whether to restart.</summary>
    bool wantsRestart;

    /// <summary>Adds a row with the buttons "yes" and "no" below the last line.</summary>
    HackerButton AddChoice()
    {
        var choice = new HackerButton();
        var greenOnGlass = new Palette(Ground: Glass, Sheet: Glass, Line: Wire, Ink: Bright, Soft: Dim, Accent: Bright);
        Button Answer(string words, bool yes) => Kit.Button(words, () =>
        {
            if (choice.IsAnswered) return;
            wantsRestart = yes;
            choice.IsAnswered = true;
            choice.Object.Interactable = false;
            choice.Object.FadeTo(0.35f, 0.2f);
        }, brand: greenOnGlass);
        choice.Object.SizeDelta = new(0, 56);
        scrollRect.Content.Add(choice.WithChildren(
            Answer("^hacker_yes", yes: true).FromLeft(0, 190, 52),
            Answer("^hacker_no", yes: false).FromLeft(206, 190, 52)));
        ScrollTo(choice);
        return choice;
    }

    /// <summary>Lights the drawn lantern.</summary>
    /// <param name="share">Brightness of the drawn lantern, from 0 to 1.</param>
    void LightLantern(float share)
    {
        litLantern.Object.Alpha = share;
        lantern.Color = Dim.Mix(Theme.Lamp, share);
    }

    // --- the mast ----------------------------------------------------------------------------------------------

    /// <summary>Builds the puzzle: ten corners, and the six triangles between them that point up.</summary>
    void MakeMast()
    {
        // The corners by number:
        //       0
        //      1 2
        //     3 4 5
        //    6 7 8 9
        const int rows = 4;
        var places = new List<Vector2>();
        for (var row = 0; row < rows; row++)
            for (var i = 0; i <= row; i++) places.Add(new((i - row / 2f) * CornerDistance, (1.5f - row) * RowHeight));
        hackerItems = [.. startTypes.Select((type, i) => HackerItem.Make(type, $"item{i}"))];
        foreach (var item in hackerItems) item.hackerDialog = this;

        int[][] corners = [[0, 1, 2], [1, 3, 4], [2, 4, 5], [3, 6, 7], [4, 7, 8], [5, 8, 9]];
        hackerTriangles = [.. corners.Select(three => new HackerTriangle([.. three.Select(i => hackerItems[i])], [.. three.Select(i => places[i])]))];
        mast = Kit.Group("img_ip", [.. hackerTriangles.Select(triangle => triangle.Object), .. hackerItems.Select((item, i) => item.At(places[i].X, places[i].Y).Object)]);
        screen.Add(mast.Pin(1, 0.5f).At(-Edge, -HeaderHeight / 2, 780, 700).Hide());
    }

    /// <summary>
    /// Shows a solved triangle, with three different shapes, and an unsolved one. This explains the rule without words.
    /// </summary>
    void MakeExample()
    {
        examples = Kit.Group("img_example",
            Example(1, 2, 3).At(-140, 10),
            Example(2, 2, 1).At(140, 10));
        screen.Add(examples.FromBottomLeft(Edge, 90, TextWidth, 230).Hide());

        static SceneObject Example(params int[] types)
        {
            Vector2[] places = [new(0, 68), new(-84, -68), new(84, -68)];
            var items = types.Select(type => HackerItem.Make(type, "example", 60)).ToArray();
            foreach (var item in items) item.iscandrag = item.TakesPointer = false;
            return Kit.Group("triangle", [new HackerTriangle(items, places), .. items.Select((item, i) => item.At(places[i].X, places[i].Y).Object)]);
        }
    }

    /// <summary>The badge that is shown when the mast is solved.</summary>
    void MakeBadge()
    {
        stableBadge = new Panel { Color = Glass, Border = Bright, BorderWidth = 2, Radius = 12, TakesPointer = false }.Pin(1, 0.5f).At(-275, -HeaderHeight / 2, 350, 96)
            .WithChildren(Kit.Label("^hacker10", Theme.Head, Bright, TextAlign.Center, bold: true, wrap: false).Fill()).Object;
        screen.Add(stableBadge);
    }

    Routine ShowPuzzle()
    {
        puzzleStart = Clock.Now;
        gameManager.soundManager.PlayHackerSound(HackerSounds.RepairBegins);
        lantern.Object.FadeTo(0, 0.3f);
        foreach (var part in new[] { mast, examples })
        {
            (part.Active, part.Scale) = (true, new(1 / 1.3f));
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
