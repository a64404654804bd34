using System.Globalization;
using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>
/// The older board of goals: on the left the one whom it is about, on the right what there is to find out, in groups that open and shut.
/// Every answer adds to the accuracy; with all of it the case can be handed in.
/// </summary>
sealed class GoalBox : CustomDialog
{
    const int Person = 8, Secret = 9;

    /// <summary>What stands on the left: 8 the picture of somebody, 9 what is still to be found out, 0 what is known. On the right: the way to find it out.</summary>
    public List<DATA20> baselists = [], lists = [];

    // What is still to be found out.
    readonly Dictionary<string, MissionItem> missionlists = [];
    readonly Dictionary<string, MissionBaseItem> basemissionlists = [];
    readonly Dictionary<int, MissionPanel> basePanels = [];
    SceneObject baseGroup = null!, groups = null!;
    Text txt_no = null!;
    AccuracyUI accuracyUI = null!;
    Button btn_sumbit = null!;
    float percent;

    protected override void AfterShowSize()
    {
        InitBase();
        Init();
    }

    void InitBase()
    {
        Type(txt_no, playerdata.eventno);
        foreach (var goal in baselists)
        {
            var item = MissionBaseItem.Make(goal);
            baseGroup.Add(item);
            if (goal.pos is Person or Secret) basemissionlists[goal.ID.ToString()] = item;
        }
    }

    void Init()
    {
        playerdata.InitMissionList(lists);
        foreach (var goal in lists)
        {
            if (!basePanels.TryGetValue(goal.pos, out var panel)) groups.Add(basePanels[goal.pos] = panel = MissionPanel.Make(goal.pos));
            var item = MissionItem.Make(goal);
            missionlists[goal.ID.ToString()] = item;
            panel.content.Add(item);
        }
        foreach (var panel in basePanels.Values) panel.OpenPanel(true);
    }

    /// <param name="ids">Separated by ";". What isn't on the board is passed over.</param>
    public void CompleteItem(string ids)
    {
        var sum = 0f;
        foreach (var id in ids.Split(';'))
        {
            if (missionlists.Remove(id, out var row)) { row.CompeleteMission(); sum += Share(row.date20); }
            if (basemissionlists.Remove(id, out var card)) { card.CompleteBaseMission(); sum += Share(card.data20); }
        }
        if (sum == 0) return;
        accuracyUI.FreshAcc(percent += sum);
        if (percent >= 100) Delay(1.5f, StartSubmit);
    }

    static float Share(DATA20 goal) => goal.percent.Ids() is [var share, ..] ? float.Parse(share, CultureInfo.InvariantCulture) : 0;

    void StartSubmit()
    {
        btn_sumbit.Object.Active = true;
        accuracyUI.Object.Active = false;
    }

    internal static void Type(Text text, string words)
    {
        text.Say(words);
        text.Type(0.02f * text.Layout.Plain.Length);
    }

    // --- the look ----------------------------------------------------------------------------------------------

    const float Side = 380;

    [Template("Dialog/goalBox")]
    static SceneObject Look()
    {
        var box = new GoalBox { width = 1160, height = 660 + TitleBar, baseGroup = Column(16), groups = Column(18), accuracyUI = CellMeter(), txt_no = Words("", Small, Soft, font: "mono") };
        box.btn_sumbit = MainButton("^submit_case", () => Windows.Open<MissionResult>(), "check").Name("btn_sumbit");
        return Window(box, "^goal_title", icon: "tool-evidence", content:
        [
            Block(Raised.WithAlpha(110)).Left(Side), box.txt_no.Pin(0, 1).At(28, -24, Side - 56, 28), Scroll(box.baseGroup).Fill(28, 64, 1160 - Side + 22, 24),
            Scroll(box.groups).Fill(Side + 28, 24, 16, 96), box.accuracyUI.Pin(0, 0).At(Side + 28, 28), box.btn_sumbit.Pin(1, 0).At(-28, 24, 320, 52).Hide(),
        ]);
    }

    /// <summary>What the first case knows of Edwin.</summary>
    [Sample(After = 5)]
    static void Sample() => Example().CompleteItem("1;3;4");

    internal static GoalBox Example()
    {
        static DATA20 Goal(uint id, int pos, string clue) => new() { ID = id, pos = pos, title = Clue.Row(clue)!.title, content = Clue.Row(clue)!.message, percent = "#25" };
        playerdata.eventno = Chapter.Current.Code;
        var board = Windows.Open<GoalBox>(board =>
        {
            board.baselists = [new() { ID = 1, pos = Person, content = "edwin", percent = "#25" }, Goal(2, 0, "10001"), Goal(3, Secret, "10022")];
            board.lists = [Goal(4, 0, "10005"), Goal(5, 0, "10007"), Goal(6, 1, "10015"), Goal(7, 1, "10013"), Goal(8, 3, "10010")];
        });
        Samples.Wait(1);
        return board;
    }
}

/// <summary>A card on the left: a face, or a line about the person.</summary>
sealed class MissionBaseItem : Component
{
    public required DATA20 data20 { get; init; }

    readonly Text txt_content = Paragraph("", Body, Ink);
    readonly Image img_avatar = Icon("person", 110, Line);

    bool IsPerson => data20.pos == 8;

    public static MissionBaseItem Make(DATA20 goal)
    {
        var item = new MissionBaseItem { data20 = goal };
        item.Name("missionbaseitem").Object.With(Card()).With(new LayoutGroup { Stretches = true, Spacing = 6, Left = 18, Right = 18, Top = 14, Bottom = 14 });
        if (item.IsPerson) item.Holds(Group("img_frame", item.img_avatar).At(0, 0, 0, 220));
        else item.Holds(Words(goal.title, Small, Soft).At(0, 0, 0, 26), item.txt_content);
        return item;
    }

    protected override void Started()
    {
        if (!IsPerson) GoalBox.Type(txt_content, data20.pos == 0 ? data20.content : "^mission_content10");
    }

    public void CompleteBaseMission()
    {
        if (!IsPerson) { GoalBox.Type(txt_content, data20.content); return; }
        (img_avatar.Color, img_avatar.Sprite, img_avatar.Radius) = (SkiaSharp.SKColors.White, VorlaResources.instance.LoadAvatar(data20.content), 10);
        img_avatar.At(0, 0, 220, 220);
    }
}

/// <summary>A line on the right: known, or not yet.</summary>
sealed class MissionItem : Component
{
    const float Beat = 0.3f;

    public required DATA20 date20 { get; init; }

    readonly Text txt_content = Paragraph("", Body, Soft), txt_status = Words("", Small, Soft, TextAlign.Right);
    readonly Panel img_dot = Block(Line, 5);
    readonly Image img_status = Icon("check", 20, Accent);

    public static MissionItem Make(DATA20 goal)
    {
        var item = new MissionItem { date20 = goal };
        var isDone = playerdata.GetMissionItemStatus(goal.ID.ToString()) == "1";
        item.Say(isDone);
        item.Light(isDone);
        item.Finish(isDone);
        return item.Name("missionitem01").At(0, 0, 0, 40).Holds(item.img_dot.Pin(0, 0.5f).At(4, 0, 10, 10), item.txt_content.Fill(30, 4, 150), item.img_status.Pin(1, 0.5f).At(-4, 0), item.txt_status.Fill(0, 4, 34));
    }

    void Say(bool isDone) => txt_content.Say(() => I18N.Say(date20.title) + (I18N.IsChinese ? "：" : ": ") + I18N.Say(isDone ? date20.content : "^mission_content10"));
    void Light(bool on) => (txt_content.Color, img_dot.Color) = on ? (Ink, Accent) : (Soft, Line);

    void Finish(bool isDone)
    {
        img_status.Object.Active = isDone;
        txt_status.Say(isDone ? "^Select_Chapter02" : "^goal_open");
    }

    /// <summary>It is known now: the line says it, and blinks.</summary>
    public void CompeleteMission()
    {
        StopRoutines();
        Run(Blink());
    }

    Routine Blink()
    {
        Say(true);
        for (var i = 0; i < 5; i++)
        {
            yield return Beat;
            Light(i % 2 == 0);
        }
        yield return 0.2f;
        Finish(true);
        foreach (var color in new[] { Accent, Soft, Accent })
        {
            yield return 0.2f;
            txt_status.Color = color;
        }
    }
}

/// <summary>A group of lines under the way in which they are found out. A click on its head opens or shuts it.</summary>
sealed class MissionPanel : Component
{
    public SceneObject content { get; } = Column(0);

    readonly Image img_arrow = Icon("chevron-down", 20, Soft);
    bool isopen;

    public static MissionPanel Make(int way)
    {
        var panel = new MissionPanel();
        var head = Group("btn_open", ClueMethod.Make(ClueMethod.names[way]).Fill(), panel.img_arrow.Pin(1, 0.5f).At(-4, 0)).At(0, 0, 0, 40).OnClick(() => panel.OpenPanel(!panel.isopen));
        panel.Object.With(new LayoutGroup { Stretches = true, Spacing = 6 });
        return panel.Holds(head, panel.content);
    }

    public void OpenPanel(bool open)
    {
        StopRoutines();
        Run(Turn(open));
    }

    /// <summary>One line after the other.</summary>
    Routine Turn(bool open)
    {
        isopen = open;
        img_arrow.Source = open ? "Icon/chevron-up" : "Icon/chevron-down";
        foreach (var line in content.Children)
        {
            line.Active = open;
            yield return 0.05f;
        }
    }
}

/// <summary>A way to find something out, with its sign.</summary>
sealed class ClueMethod : Component
{
    internal static readonly string[] names = ["^tab_search", "^tab_social", "^tab_camouflage", "^tab_crack", "^tab_taohua", "^tab_picAls", "^tab_jiankong", "^tab_fishing"];
    static readonly string[] sprites = ["search", "people", "tool-disguise", "tool-password", "comment", "tool-picture", "eye", "tool-phishing"];

    readonly Image img_icon = Icon("question", 22, Accent);
    readonly Text txt_name = Words("", Body, Ink, bold: true);

    public static ClueMethod Make(string key)
    {
        var way = new ClueMethod();
        way.Init(key);
        return way.Holds(way.img_icon.Pin(0, 0.5f), way.txt_name.Fill(34));
    }

    /// <summary>Other words change only the text.</summary>
    public void Init(string key)
    {
        txt_name.Say(key);
        if (Array.IndexOf(names, key) is var i and >= 0) img_icon.Source = "Icon/" + sprites[i];
    }
}
