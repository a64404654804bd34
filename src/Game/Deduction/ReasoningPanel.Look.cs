using System.Numerics;
using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

// The look of the board: a table under a lamp, with evidence around the question, and later on both sides of the pages.
partial class ReasoningPanel
{
    /// <summary>Distance of the open papers from the middle of the board.</summary>
    public const float PapersX = 690;

    /// <summary>Width of the question, between the two columns of evidence.</summary>
    const float QuestionWidth = 548;

    SceneObject missingNotice = null!, buttons = null!, questionSheet = null!, faces = null!, closingLight = null!, verdict = null!;
    Panel blackout = null!;
    readonly List<Portrait> portraits = [];
    Text verdictText = null!, txt_continue = null!;
    Button btn_begin = null!, btn_exit = null!;

    /// <summary>Holds the open papers, at most one on each side, and enlarged pictures.</summary>
    internal SceneObject showpanel = null!;

    [Sample(EachFileOf = typeof(Board), After = 5)]
    static ReasoningPanel Sample(string id)
    {
        Samples.OpenDesktop(Chapter.All.First(chapter => chapter.Row.need_reason.Ids().Contains(id)).Code);
        gameManager.reasoningManager!.ShowReasoningPanel(id, hasAllClues: false);
        return gameManager.reasoningManager.open!;
    }

    [Sample(":begun", EachFileOf = typeof(Board))]
    static void Begun(string id) => AtPage(id, 1);

    [Sample(":last", EachFileOf = typeof(Board))]
    static void AtLastPage(string id) => AtPage(id, WindowFile.Read<Board>(Resources.Root, id).Pages.Length);

    [Sample(":read", EachFileOf = typeof(Board), After = 1)]
    static void Opened(string id)
    {
        var board = AtPage(id, 1);
        Samples.Wait(2);
        foreach (var item in board.reasoningItems.TakeLast(2)) board.ShowPapersOf(item);
    }

    [Sample(":solved", EachFileOf = typeof(Board), After = 12)]
    static void Solved(string id) => AtPage(id, WindowFile.Read<Board>(Resources.Root, id).Pages.Length + 1);

    /// <param name="page">Counted from 1; one more than there are pages shows the verdict.</param>
    internal static ReasoningPanel AtPage(string id, int page)
    {
        var board = Sample(id);
        playerdata.boardpages[id] = page - 1;
        Samples.Wait(seconds: 5);       // until the evidence is dealt
        board.Begin();
        return board;
    }

    static ReasoningPanel Look(Board board)
    {
        // For the papers that the player opens.
        var panel = new ReasoningPanel { board = board, showpanel = Group("showpanel").Fill() };
        var questionTack = new Tack { Stuck = true };
        panel.questionSheet = QuestionSheet(board.Title, questionTack);

        var threads = Group("threads").Fill();
        threads.TakesPointer = false;
        var evidence = Group("labels").Fill();
        for (var i = 0; i < board.Clues.Length; i++)
        {
            var item = ReasoningItem.Make(board.Clues[i], panel, i, board.Clues.Length);
            panel.reasoningItems.Add(item);
            evidence.Add(item);
            item.Object.ToBack();       // so that the stacked labels of the lower ones stay visible
            if (item.IsFound) threads.Add(item.TieTo(questionTack).Fill());
        }

        panel.faces = Group("faces", Portraits(board, 176, (i, count) => new((i - (count - 1) / 2f) * 168, 206 + i % 2 * 14)));
        panel.reasoningMiddle = ReasoningMiddle.Make(board, panel);
        panel.MakeNoticeAndButtons();

        panel.blackout = Block(new(0xFF05070C));        // fades out when the lamp is switched on
        panel.closingLight = Picture("Board/light").At(0, 40, 600, 600).Hide();
        panel.closingLight.Scale = default;     // grows over the board when it is solved
        panel.closingLight.Get<Image>()!.Sprite!.IsSoft = true;
        panel.Object.Name = "ReasoningPanel" + board.Id;
        panel.Object.Layer = ZOrder.Boards;
        panel.Object.With(new MenuSounds());
        return panel.Fill().WithChildren(
            new Panel { Color = Ground }.Fill(),
            Picture("Board/table", Framing.Cover).Fill(),
            threads,
            panel.faces,
            panel.questionSheet,
            evidence,
            Picture("Board/dusk", Framing.Cover).Fill(),
            panel.reasoningMiddle.Hide(),
            panel.Verdict(),
            panel.missingNotice,
            panel.buttons,
            panel.showpanel,
            panel.blackout.Fill(),
            panel.closingLight);
    }

    /// <summary>The board's question on a sheet of paper with a tack at its upper edge.</summary>
    static SceneObject QuestionSheet(string title, Tack tack)
    {
        var question = Paper.Paragraph(title, 34, align: TextAlign.Top, head: true);
        var sheet = Paper.Sheet(shadow: 26).Object.With(new LayoutGroup { Stretches = true, Left = 30, Right = 30, Top = 44, Bottom = 36 });
        tack.Object.With(new LayoutIgnored());
        return sheet.WithChildren(question, tack.FromTop(20)).At(0, -30, QuestionWidth, 0);
    }

    /// <summary>Makes the notice about missing clues and the buttons, which fade in when the lamp is on.</summary>
    void MakeNoticeAndButtons()
    {
        var missing = Label("", Title, Lamp, TextAlign.Top);
        if (MissingClues > 0) missing.SetText("^board_missing", MissingClues.ToString());
        missingNotice = Group("toppanel", missing.At(0, -250, QuestionWidth, 200)).Fill();

        var isBegun = playerdata.boardpages.GetValueOrDefault(board.Id) > 0;
        btn_begin = MainButton(isBegun ? "^board_again" : "^board_begin", Begin, brand: Paper.TablePalette).PressedByKeys();
        btn_begin.Object.Alpha = 0;
        btn_exit = Button("^board_leave", Leave, "back");
        buttons = Group("bottompanel",
            btn_exit.FromBottomLeft(HomeScene.Dock, 32, 300, 52).Name("btn_exit"),
            btn_begin.FromBottom(72, 360, 64).Name("btn_begin").Hide()).Fill();
        missingNotice.Alpha = buttons.Alpha = 0;
    }

    /// <summary>
    /// Photographs of the persons in the question. Unknown persons are shadows; a click on one
    /// tells how to find out who it is. The persons to be found stay shadows until the verdict.
    /// </summary>
    /// <param name="place">Returns the position of a photograph from its index and their number.</param>
    internal static IEnumerable<SceneObject> Portraits(Board board, float breadth, Func<int, int, Vector2> place)
    {
        BoardPiece[] all = [.. board.About, .. board.People];
        return all.Select((person, i) =>
        {
            var isToBeFound = i >= board.About.Length;
            var isNamed = person.Clue == "" || gameManager.IsTestMode || Clue.IsOwned(person.Clue);
            var isKnown = !isToBeFound && Clue.KnowsFace(person.Face) && isNamed;
            var photo = Portrait.Make(person, isKnown, breadth, i % 2 == 0 ? -3 : 2.4f).Object;
            if (!isKnown) photo.OnClick(() => ReasonBubble.Show(HowToIdentify(person)));
            photo.WithChildren(new Tack { Stuck = true }.FromTop(4));
            photo.Position = place(i, all.Length);
            return photo;
        });

        static string HowToIdentify(BoardPiece person) =>
            person.Clue != "" && Advice.For([person.Clue]) is { } advice ? advice.ToString() : "^board_who";
    }

    /// <summary>Builds the verdict: a photograph and one sentence.</summary>
    SceneObject Verdict()
    {
        verdictText = Label(board.Solved, 40, Lamp, TextAlign.Center).Serif();
        txt_continue = Label("^board_continue", Small, new SKColor(0xFFB9A58C), TextAlign.Center, wrap: false);
        (verdictText.Object.Alpha, txt_continue.Object.Alpha) = (0, 0);
        verdict = Group("img_result",
            Paper.Sheet(shadow: 40).WithChildren(Picture("Image/" + board.Picture, Framing.Cover).Fill(margin: 20)).At(0, 70, 1200, 690),
            verdictText.At(0, -350, 1500, 110),
            txt_continue.At(0, -450, 600, 40)).Fill();
        for (var i = 0; i < board.People.Length; i++)       // at most two, one on each side
        {
            var side = i % 2 == 0 ? -1 : 1;
            portraits.Add(Portrait.Make(board.People[i], isKnown: false, 196, side * -5).At(side * 640, -160));
            verdict.Add(portraits[^1]);
        }
        verdict.Alpha = 0;
        verdict.Scale = new(1, 0);
        verdict.Active = false;
        return verdict;
    }
}
