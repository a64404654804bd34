using System.Globalization;
using static Game.Theme;

namespace Game;

/// <summary>The older list of questions: facts about a person on the left, questions on the right, and the accuracy.</summary>
sealed class GoalBox : CustomDialog
{
    /// <summary>Values of `pos` for the cards on the left: a known fact, the person's picture, a fact to find out.</summary>
    internal const int Known = 0, Person = 8, Secret = 9;

    const float SideWidth = 380;

    readonly List<QuestionRow> cards;

    /// <summary>The questions on the right. Their `pos` is the method, an index in <see cref="ClueMethod.names"/>.</summary>
    readonly List<QuestionRow> questions;

    // Questions and cards that aren't complete yet, by id.
    readonly Dictionary<string, MissionItem> openQuestions = [];
    readonly Dictionary<string, MissionBaseItem> openCards = [];
    readonly Dictionary<int, MissionPanel> questionGroups = [];
    readonly SceneObject cardColumn = Column(16);
    readonly SceneObject questionColumn = Column(18);
    readonly Text caseNumber = OneLine("", Small, Soft, font: "mono");
    readonly AccuracyUI accuracyMeter = CellMeter();
    readonly Button submitButton = MainButton("^submit_case", () => Windows.Open<MissionResult>(), "check");
    float percent;

    [Template("Dialog/goalBox")]
    static SceneObject Look() => new GoalBox(cards: [], questions: []);

    /// <param name="cards">Facts about a person, for the left side.</param>
    /// <param name="questions">For the right side.</param>
    GoalBox(List<QuestionRow> cards, List<QuestionRow> questions)
    {
        this.cards = cards;
        this.questions = questions;
        width = 1160;
        height = 660 + TitleBarHeight;
        const float rightSide = SideWidth + 28;
        Window(this, "^goal_title", icon: "tool-evidence", content:
        [
            Block(Raised.WithAlpha(110)).AlongLeft(width: SideWidth),
            caseNumber.FromTopLeft(28, 24, SideWidth - 56, 28),
            Scroll(cardColumn).AlongLeft(left: 28, width: SideWidth - 28 - 24, top: 64, bottom: 24),
            Scroll(questionColumn).Fill(left: rightSide, top: 24, right: 16, bottom: 96),
            accuracyMeter.FromBottomLeft(rightSide, 28),
            submitButton.Name("btn_sumbit").FromBottomRight(28, 24, 320, 52).Hide(),
        ]);
    }

    protected override void AfterShowSize()
    {
        ShowCards();
        ShowQuestions();
    }

    void ShowCards()
    {
        SayTyped(caseNumber, playerdata.eventno);
        foreach (var card in cards)
        {
            var item = new MissionBaseItem(card);
            cardColumn.Add(item);
            var isOpen = card.pos is Person or Secret;      // a known fact is complete from the beginning
            if (isOpen) openCards[card.ID.ToString()] = item;
        }
    }

    void ShowQuestions()
    {
        playerdata.InitMissionList(questions);      // saves new ones as open
        foreach (var question in questions)
        {
            var item = new MissionItem(question);
            openQuestions[question.ID.ToString()] = item;
            GroupFor(method: question.pos).content.Add(item);
        }
        foreach (var group in questionGroups.Values) group.OpenPanel(open: true);
    }

    MissionPanel GroupFor(int method)
    {
        if (questionGroups.TryGetValue(method, out var group)) return group;
        group = new MissionPanel(method);
        questionGroups[method] = group;
        questionColumn.Add(group);
        return group;
    }

    /// <summary>Shows the answers of questions and cards, and raises the accuracy. At 100 % the case can be handed in.</summary>
    /// <param name="ids">Ids of questions and cards, separated by ";". Those that aren't open are ignored.</param>
    public void CompleteItem(string ids)
    {
        var addedPercent = 0f;
        foreach (var id in ids.Split(';'))
        {
            if (openQuestions.Remove(id, out var question))
            {
                question.CompeleteMission();
                addedPercent += PercentOf(question.Goal);
            }
            if (openCards.Remove(id, out var card))
            {
                card.CompleteBaseMission();
                addedPercent += PercentOf(card.Goal);
            }
        }
        if (addedPercent == 0) return;
        percent += addedPercent;
        accuracyMeter.FreshAcc(percent);       // animates the meter
        if (percent >= 100) Delay(1.5f, StartSubmit);
    }

    /// <summary>How much the answer adds to the accuracy. The table has a list of one number, "#25", or an empty one.</summary>
    static float PercentOf(QuestionRow goal) =>
        goal.percent.Ids() is [var percent, ..] ? float.Parse(percent, CultureInfo.InvariantCulture) : 0;

    void StartSubmit()
    {
        submitButton.Object.Active = true;
        accuracyMeter.Object.Active = false;
    }

    internal static void SayTyped(Text text, string words)
    {
        text.SetText(words);
        text.Type(0.02f * text.Layout.Plain.Length);
    }

    // --- samples -----------------------------------------------------------------------------------------------

    /// <summary>Facts about Edwin from the second case.</summary>
    [Sample(After = 5)]
    static void Sample() => OpenSample().CompleteItem("1;3;4");

    internal static GoalBox OpenSample()
    {
        const int search = 0, toothbook = 1, crack = 3;     // methods, see ClueMethod.names
        playerdata.eventno = Chapter.Current.Code;
        var edwin = new QuestionRow { ID = 1, pos = Person, content = "edwin", percent = "#25" };
        List<QuestionRow> cards = [edwin, Goal(2, Known, "10001"), Goal(3, Secret, "10022")];
        List<QuestionRow> questions =
        [
            Goal(4, search, "10005"),
            Goal(5, search, "10007"),
            Goal(6, toothbook, "10015"),
            Goal(7, toothbook, "10013"),
            Goal(8, crack, "10010"),
        ];
        var board = Windows.Open(new GoalBox(cards, questions));
        Samples.Wait(1);
        return board;

        // A goal that is answered by the text of a clue.
        static QuestionRow Goal(uint id, int pos, string clue)
        {
            var row = Clue.Row(clue)!;
            return new() { ID = id, pos = pos, title = row.title, content = row.message, percent = "#25" };
        }
    }
}

/// <summary>A card on the left: the person's picture or a fact.</summary>
sealed class MissionBaseItem : Component
{
    readonly Text contentLabel = Paragraph("", Body, Ink);
    readonly Image portrait = Icon("person", 110, Line);

    /// <summary>The fact. A person's card has the name of a picture in place of its text.</summary>
    internal QuestionRow Goal { get; }
    public QuestionRow data20 => Goal;

    bool IsPerson => Goal.pos == GoalBox.Person;

    public MissionBaseItem(QuestionRow goal)
    {
        Goal = goal;
        Object.With(Card()).With(new LayoutGroup { Stretches = true, Spacing = 6, Left = 18, Right = 18, Top = 14, Bottom = 14 });
        this.Name("missionbaseitem");
        if (IsPerson)
        {
            this.WithChildren(Group("img_frame", portrait).At(0, 0, 0, 220));
            return;
        }
        this.WithChildren(
            OneLine(goal.title, Small, Soft).At(0, 0, 0, 26),
            contentLabel);
    }

    protected override void Started()
    {
        if (IsPerson) return;
        var isKnown = Goal.pos == GoalBox.Known;
        GoalBox.SayTyped(contentLabel, isKnown ? Goal.content : "^mission_content10");
    }

    public void CompleteBaseMission()
    {
        if (!IsPerson)
        {
            GoalBox.SayTyped(contentLabel, Goal.content);
            return;
        }
        portrait.Color = SkiaSharp.SKColors.White;
        portrait.Sprite = VorlaResources.instance.LoadAvatar(Goal.content);
        portrait.Radius = 10;
        portrait.At(0, 0, 220, 220);
    }
}

/// <summary>A row on the right: a question, with its answer once that is known.</summary>
sealed class MissionItem : Component
{
    const float BlinkTime = 0.3f;

    readonly Text contentLabel = Paragraph("", Body, Soft);
    readonly Text statusLabel = OneLine("", Small, Soft, TextAlign.Right);
    readonly Panel dot = Block(Line, radius: 5);
    readonly Image checkMark = Icon("check", 20, Accent);

    internal QuestionRow Goal { get; }
    public QuestionRow date20 => Goal;

    public MissionItem(QuestionRow goal)
    {
        Goal = goal;
        var isDone = playerdata.GetMissionItemStatus(goal.ID.ToString()) == "1";
        ShowText(isDone);
        ShowColors(isDone);
        ShowStatus(isDone);
        this.Name("missionitem01").At(0, 0, 0, 40).WithChildren(
            dot.FromLeft(4, 10, 10),
            contentLabel.Fill(left: 30, top: 4, right: 150),
            checkMark.FromRight(4),
            statusLabel.Fill(top: 4, right: 34));
    }

    void ShowText(bool isDone)
    {
        var answer = isDone ? Goal.content : "^mission_content10";
        contentLabel.SetText(() =>
        {
            var colon = I18N.IsChinese ? "：" : ": ";
            return I18N.Say(Goal.title) + colon + I18N.Say(answer);
        });
    }

    void ShowColors(bool isLit)
    {
        contentLabel.Color = isLit ? Ink : Soft;
        dot.Color = isLit ? Accent : Line;
    }

    void ShowStatus(bool isDone)
    {
        checkMark.Object.Active = isDone;
        statusLabel.SetText(isDone ? "^Select_Chapter02" : "^goal_open");
    }

    /// <summary>Shows the answer, and lets the row blink.</summary>
    public void CompeleteMission()
    {
        StopRoutines();
        Run(Blink());
    }

    Routine Blink()
    {
        ShowText(isDone: true);
        for (var i = 0; i < 5; i++)
        {
            yield return BlinkTime;
            ShowColors(isLit: i % 2 == 0);
        }
        yield return 0.2f;
        ShowStatus(isDone: true);
        foreach (var color in new[] { Accent, Soft, Accent })
        {
            yield return 0.2f;
            statusLabel.Color = color;
        }
    }
}

/// <summary>A group of questions that are answered by the same method. A click on its head unfolds or folds it.</summary>
sealed class MissionPanel : Component
{
    public SceneObject content { get; } = Column(0);

    readonly Image arrow = Icon("chevron-down", 20, Soft);
    bool isUnfolded;

    public MissionPanel(int method)
    {
        var head = Group("btn_open",
            new ClueMethod(ClueMethod.names[method]).Fill(),
            arrow.FromRight(4));
        head.OnClick(() => OpenPanel(!isUnfolded));
        Object.With(new LayoutGroup { Stretches = true, Spacing = 6 });
        this.WithChildren(
            head.At(0, 0, 0, 40),
            content);
    }

    public void OpenPanel(bool open)
    {
        StopRoutines();
        Run(ShowLines(open));
    }

    /// <summary>Shows or hides the rows, one after the other.</summary>
    Routine ShowLines(bool open)
    {
        isUnfolded = open;
        arrow.Source = open ? "Icon/chevron-up" : "Icon/chevron-down";
        foreach (var line in content.Children)
        {
            line.Active = open;
            yield return 0.05f;
        }
    }
}

/// <summary>A method of investigation, with its icon.</summary>
sealed class ClueMethod : Component
{
    internal static readonly string[] names =
    [
        "^tab_search", "^tab_social", "^tab_camouflage", "^tab_crack",
        "^tab_taohua", "^tab_picAls", "^tab_jiankong", "^tab_fishing",
    ];
    static readonly string[] icons =
    [
        "search", "people", "tool-disguise", "tool-password",
        "comment", "tool-picture", "eye", "tool-phishing",
    ];

    readonly Image iconImage = Icon("question", 22, Accent);
    readonly Text nameLabel = OneLine("", Body, Ink, bold: true);

    public ClueMethod(string key)
    {
        Init(key);
        this.WithChildren(
            iconImage.Pin(0, 0.5f),
            nameLabel.Fill(left: 34));
    }

    /// <summary>Shows the method with this key. Any other text keeps the icon.</summary>
    public void Init(string key)
    {
        nameLabel.SetText(key);
        var method = Array.IndexOf(names, key);
        if (method >= 0) iconImage.Source = "Icon/" + icons[method];
    }
}
