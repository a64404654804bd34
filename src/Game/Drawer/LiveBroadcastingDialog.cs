using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>An earlier form of the live show, all in one window: the player picks one of two wishes, types the answer, and may be wrong as often as they like.</summary>
sealed class LiveBroadcastingDialog : CustomDialog
{
    const float Breadth = 840, Scale = Breadth / 1280, Height = 720 * Scale, Lane = 34, CountDown = 1200;
    const int Idle = 0, Speaking = 1, Flustered = 2, Happy = 4;

    readonly Show show = WindowFile.Read<Show>(Resources.Root, "110005");
    readonly SpriteAnimation img_man = Portraits.Of("ORZ");
    readonly Danmu danmupanel;
    readonly SceneObject leftpanel = Group("leftpanel"), rightcontent = new SceneObject("rightcontent").With(new LayoutGroup { Stretches = true, Spacing = 10, Right = 14, Bottom = 14 });
    readonly Text txt_zimu = Label("", Title, Ink, TextAlign.Center).Name("subtitle");
    readonly Meter img_sliderfilled = Meter(8, color: Lamp);
    readonly InputField inputField = TextField(I18N.Say("^live_type"), 40);
    readonly Button btn_send;
    ScrollView rightscroll = null!;
    string? sent;
    Wish? chosen;

    /// <summary>What nobody has wished for yet.</summary>
    internal List<Wish> leftshowspecials { get; }

    /// <summary>The last wish is granted.</summary>
    public bool isover { get; private set; }

    LiveBroadcastingDialog()
    {
        leftshowspecials = [.. show.Wishes[..^1]];
        danmupanel = new(Lane, () => Enumerable.Range(0, 5));
        btn_send = MainButton("^lure_send", Reply, "sent").Name("btn_send");
        inputField.Submitted += Reply;
    }

    [Sample(Chapter = "110005", After = 9)]
    static void Sample() => Windows.Open<LiveBroadcastingDialog>();

    [Sample(":answered", Chapter = "110005", After = 8)]
    static void Answered()
    {
        Sample();
        Samples.Wait(9);
        var window = Windows.Find<LiveBroadcastingDialog>()!;
        window.StartTime(window.leftpanel.GetBelow<SpecialDanmu>().First().Wish);
        Samples.Wait(1);
        window.inputField.Text = "Goodbye";
        window.Reply();
    }

    [Template("Livebroadcasting/oldDialog")]
    static SceneObject Look()
    {
        var window = new LiveBroadcastingDialog { width = 1340, height = TitleBar + Height + 140 };
        var view = Group("view", Picture("Stream/room").Fill(), Picture("Stream/lights").Fill(), window.img_man.Pin(0.5f, 0).At(0, 58, 560, 560), Picture("Stream/desk").Fill()).At(0, 0, 1280, 720);
        view.Scale = new(Scale);
        window.rightscroll = Scroll(window.rightcontent);
        var picture = Group("picture", view, window.danmupanel.Top(Lane * 5, 0, 16), window.leftpanel.Fill()).Pin(0, 1).At(20, -20, Breadth, Height);
        picture.Clip = Corner;
        return Window(window, "^live_title", icon: "microphone", content: [picture,
            window.img_sliderfilled.Pin(0, 1).At(20, -Height - 32, Breadth, 8), window.txt_zimu.Pin(0, 1).At(20, -Height - 48, Breadth, 72),
            window.rightscroll.Fill(Breadth + 44, 20, 12, 96), window.inputField.Object.Parent!.Bottom(56, Breadth + 44, 24, 190), window.btn_send.Pin(1, 0).At(-20, 24, 158, 56)]);
    }

    protected override void AfterShowSize()
    {
        Object.With(new Takeover { Music = Tracks.OnAir, HoldsCalls = true, StopsClocks = true });
        Enable(false);
        Repeat(1, 2, () => Fly(show.Comments["between"]));
        Run(Play());
    }

    // --- the show ----------------------------------------------------------------------------------------------

    Routine Play()
    {
        yield return Say(show.Scenes["call"].Lines[..2]);
        for (var fan = 0; leftshowspecials.Count >= 2; fan++)
        {
            var first = Random.Shared.Next(leftshowspecials.Count - 1);
            yield return Grant(show.Fans[Math.Min(fan, show.Fans.Length - 2)], leftshowspecials[first], leftshowspecials[first + 1]);
        }
        yield return Say(show.Scenes["question"].Lines);
        yield return Grant(show.Fans[^1], show.Wishes[^1]);
        yield return Say(show.Scenes["answer"].Lines);
        isover = true;
        txt_zimu.Say("^live_over");
        img_man.Object.Active = false;
    }

    /// <summary>One of the wishes is chosen; with it both are gone. It stays until somebody has the answer.</summary>
    Routine Grant(FanTalk fan, params Wish[] offered)
    {
        chosen = null;
        for (var i = 0; i < offered.Length; i++) leftpanel.Add(new SpecialDanmu(offered[i], StartTime).At(0, i == 0 ? -50 : -165, Breadth - 80, 100));
        yield return Until(() => chosen is not null);
        var wish = chosen!;
        leftshowspecials.RemoveAll(offered.Contains);
        leftpanel.DestroyChildren();
        AddRow(wish.Person, () => LiveBroadcastingDialog2.Question(wish));
        img_sliderfilled.Share = 1;
        img_sliderfilled.RunTo(0, CountDown).With(Eases.Linear);
        for (var isright = false; !isright;)
        {
            Enable(true);
            sent = null;
            yield return Until(() => sent is not null);
            Enable(false);
            var answer = sent!;
            isright = I18N.instance.IsText(Clue.Row(wish.RightAnswer)!.message, answer);
            yield return Speak(() => I18N.Say(wish.Reading, I18N.Plain(answer)), isright ? Happy : Flustered);
            foreach (var _ in Enumerable.Range(0, 5)) Fly([new(isright ? fan.Right : fan.Wrong, true)]);
            AddRow(wish.Person, () => I18N.Say(isright ? fan.Right : fan.Wrong));
            yield return 2;
        }
        img_sliderfilled.RunTo(0, 0.3f);
    }

    void StartTime(Wish wish) => chosen = wish;

    void Reply()
    {
        var words = inputField.Text.Trim();
        if (words == "" || !btn_send.Interactable) return;
        inputField.Text = "";
        AddRow("", () => I18N.Plain(words));
        sent = words;
    }

    void Enable(bool on)
    {
        btn_send.Interactable = on;
        inputField.ReadOnly = !on;
        if (on) inputField.Focus();
    }

    // --- what is said and written ------------------------------------------------------------------------------

    Routine Say(ShowLine[] lines)
    {
        foreach (var line in lines) yield return Speak(() => I18N.Say(line.Text), line.ByHost ? Speaking : Flustered);
    }

    Routine Speak(Func<string> words, int mood)
    {
        txt_zimu.Say(words);
        txt_zimu.Type(2);
        img_man.SetState(mood);
        yield return 3;
        img_man.SetState(Idle);
        txt_zimu.Say("");
    }

    void Fly(ShowComment[] comments)
    {
        var words = Label(comments[Random.Shared.Next(comments.Length)].Text, Body, SKColors.White, wrap: false);
        words.Style = words.Style with { Shadow = new(0xE0000000) };
        words.Fit = Fit.Both;
        danmupanel.Fly(words, way => way / 126);
    }

    /// <param name="person">Who writes; nobody is the player.</param>
    void AddRow(string person, Func<string> words)
    {
        var said = Paragraph("", Body, person == "" ? Accent : Ink);
        said.Say(words);
        rightcontent.Add(new SceneObject("row").With(new LayoutGroup { Stretches = true, Left = 14, Right = 14, Top = 8, Bottom = 10 }).With(new Panel { Color = Raised, Radius = Corner }).Holds(said));
        Stage.Current.Arrange();
        rightscroll.ToEnd();
    }
}

/// <summary>A wish that crosses the picture and stays. A press asks whether it is the one.</summary>
sealed class SpecialDanmu : Component
{
    readonly Panel img_bk = new() { Color = Ground.WithAlpha(225), Border = Line, Radius = 20 };
    readonly SceneObject answers;

    public Wish Wish { get; }

    public SpecialDanmu(Wish wish, Action<Wish> chosen)
    {
        Wish = wish;
        answers = Row(10, IconButton("close", () => Select(false), 52).Name("btn_no"), MainButton("^live_this", () => chosen(wish)).Name("btn_ok").At(0, 0, 130, 52)).Hide();
        this.Name("specialdanmu").Object.With(img_bk).OnClick(Choose).Holds(Label(wish.Question, Body, Ink).Fill(24, 0, 230), answers.Pin(1, 0.5f).At(-20, 0, 0, 52));
        Object.Alpha = 0;
    }

    protected override void Started() => Object.FadeTo(1, 0.5f);

    void Choose()
    {
        foreach (var other in Object.Parent!.GetBelow<SpecialDanmu>()) other.Select(other == this);
    }

    void Select(bool on)
    {
        answers.Active = on;
        img_bk.Border = on ? Lamp : Line;
    }
}
