using static Game.Theme;

namespace Game;

// The look of the board: a table under a lamp, with evidence around the question, and later on both sides of the pages.
partial class ReasoningPanel
{
    /// <summary>Distance of the open papers from the middle of the board.</summary>
    public const float PapersX = 690;

    /// <summary>Width of the question, between the two columns of evidence.</summary>
    const float QuestionWidth = 548;

    readonly SceneObject questionSheet, faces, missingNotice, buttons, verdict, closingLight;
    readonly Panel blackout = Block(new(0xFF05070C));        // fades out when the lamp is switched on
    readonly Button beginButton, leaveButton;
    readonly Text verdictText, continueHint = OneLine("^board_continue", Small, new SKColor(0xFFB9A58C), TextAlign.Center);

    /// <summary>Photographs of the persons to be found, beside the verdict.</summary>
    readonly List<Portrait> portraits = [];

    /// <summary>Holds the open papers, at most one on each side, and enlarged pictures.</summary>
    internal readonly SceneObject showpanel = Group("showpanel");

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

    internal ReasoningPanel(Board board)
    {
        this.board = board;
        var questionTack = new Tack { Stuck = true };
        questionSheet = MakeQuestionSheet(questionTack);
        var threads = Group("threads");
        threads.TakesPointer = false;
        var evidence = Group("labels");
        AddEvidence(evidence, threads, questionTack);
        faces = Group("faces", MakePortraits(board, 176, PlaceBelowQuestion));
        reasoningMiddle = new ReasoningMiddle(board, this);
        missingNotice = MakeMissingNotice();
        beginButton = MakeBeginButton();
        leaveButton = Button("^board_leave", Leave, "back");
        buttons = Group("bottompanel",
            leaveButton.FromBottomLeft(HomeScene.DockWidth, 32, 300, 52).Name("btn_exit"),
            beginButton.FromBottom(72, 360, 64).Name("btn_begin").Hide());
        verdictText = Label(board.Solved, 40, Lamp, TextAlign.Center).Serif();
        verdict = MakeVerdict();
        closingLight = MakeClosingLight();
        missingNotice.Alpha = buttons.Alpha = 0;        // until the lamp is on

        Object.Layer = ZOrder.Boards;
        Object.With(new MenuSounds());
        this.Name("ReasoningPanel" + board.Id).Fill().WithChildren(
            new Panel { Color = Ground }.Fill(),
            Picture("Board/table", Framing.Cover).Fill(),
            threads.Fill(),
            faces,
            questionSheet.At(0, -30, QuestionWidth, 0),
            evidence.Fill(),
            Picture("Board/dusk", Framing.Cover).Fill(),
            reasoningMiddle.Hide(),
            verdict.Fill(),
            missingNotice.Fill(),
            buttons.Fill(),
            showpanel.Fill(),
            blackout.Fill(),
            closingLight.At(0, 40, 600, 600));

        static Vector2 PlaceBelowQuestion(int i, int count)
        {
            var stepsFromMiddle = i - (count - 1) / 2f;
            var isRaised = i % 2 == 1;      // every second one, for a less even row
            return new(stepsFromMiddle * 168, isRaised ? 220 : 206);
        }
    }

    /// <summary>Lays out the evidence around the question, and ties what is found to it.</summary>
    void AddEvidence(SceneObject evidence, SceneObject threads, Tack questionTack)
    {
        for (var i = 0; i < board.Clues.Length; i++)
        {
            var item = new ReasoningItem(board.Clues[i], this, i, board.Clues.Length);
            reasoningItems.Add(item);
            evidence.Add(item);
            item.Object.ToBack();       // so that the stacked labels of the lower ones stay visible
            if (item.IsFound) threads.Add(item.TieTo(questionTack).Fill());
        }
    }

    /// <summary>Makes the board's question on a sheet of paper with a tack at its upper edge.</summary>
    SceneObject MakeQuestionSheet(Tack tack)
    {
        var question = Paper.Paragraph(board.Title, 34, align: TextAlign.Top, head: true);
        var layout = new LayoutGroup { Stretches = true, Left = 30, Right = 30, Top = 44, Bottom = 36 };
        tack.Object.With(new LayoutIgnored());
        return Paper.Sheet(shadow: 26).Object.With(layout).WithChildren(question, tack.FromTop(20));
    }

    /// <summary>Makes the notice that says how many clues are missing; empty if the player has all.</summary>
    SceneObject MakeMissingNotice()
    {
        var missing = Label("", Title, Lamp, TextAlign.Top);
        if (MissingClues > 0) missing.SetText("^board_missing", MissingClues.ToString());
        return Group("toppanel", missing.At(0, -250, QuestionWidth, 200));
    }

    Button MakeBeginButton()
    {
        var isBegun = playerdata.boardpages.GetValueOrDefault(board.Id) > 0;
        var label = isBegun ? "^board_again" : "^board_begin";
        return MainButton(label, Begin, brand: Paper.TablePalette).PressedByKeys();
    }

    /// <summary>Makes the light that grows over the board when it is solved.</summary>
    static SceneObject MakeClosingLight()
    {
        var light = Picture("Board/light");
        light.Sprite!.IsSoft = true;
        light.Object.Scale = default;
        return light.Hide().Object;
    }

    /// <summary>
    /// Makes photographs of the persons in the question. Unknown persons are shadows; a click on
    /// one tells how to find out who it is. The persons to be found stay shadows until the verdict.
    /// </summary>
    /// <param name="place">Returns the position of a photograph from its index and their number.</param>
    internal static IEnumerable<SceneObject> MakePortraits(Board board, float breadth, Func<int, int, Vector2> place)
    {
        BoardPiece[] persons = [.. board.About, .. board.People];       // People are those to be found
        return persons.Select(MakePhoto);

        SceneObject MakePhoto(BoardPiece person, int i)
        {
            var isToBeFound = i >= board.About.Length;
            var isNamed = person.Clue == "" || gameManager.IsTestMode || Clue.IsOwned(person.Clue);
            var isKnown = !isToBeFound && Clue.KnowsFace(person.Face) && isNamed;
            var photo = new Portrait(person, isKnown, breadth, tilt: i % 2 == 0 ? -3 : 2.4f).Object;
            if (!isKnown) photo.OnClick(() => ReasonBubble.Show(HowToIdentify(person)));
            photo.WithChildren(new Tack { Stuck = true }.FromTop(4));
            photo.Position = place(i, persons.Length);
            return photo;
        }

        static string HowToIdentify(BoardPiece person)
        {
            var advice = person.Clue == "" ? null : Advice.For([person.Clue]);
            return advice is null ? "^board_who" : advice.ToString();
        }
    }

    /// <summary>Makes the verdict: a photograph, one sentence, and on each side at most one person who was to be found.</summary>
    SceneObject MakeVerdict()
    {
        var picture = Picture("Image/" + board.Picture, Framing.Cover);
        var photograph = Paper.Sheet(shadow: 40).WithChildren(picture.Fill(margin: 20));
        verdictText.Object.Alpha = 0;
        continueHint.Object.Alpha = 0;
        var result = Group("img_result",
            photograph.At(0, 70, 1200, 690),
            verdictText.At(0, -350, 1500, 110),
            continueHint.At(0, -450, 600, 40));
        for (var i = 0; i < board.People.Length; i++)
        {
            var side = i % 2 == 0 ? -1 : 1;
            var person = new Portrait(board.People[i], isKnown: false, 196, tilt: side * -5);
            portraits.Add(person);
            result.Add(person.At(side * 640, -160));
        }
        return result.Hide();
    }
}
