using Data;
using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>Before a telephone opens: what would its owner look at, at once? The player imagines three pictures and sends one.</summary>
public sealed class FishPhoneThought : Component
{
    const float CardWidth = 400, CardHeight = 300;

    /// <summary>The target, a row of TargetRow.</summary>
    public string ObjID = "";

    /// <summary>The picture that was sent, and whether it is the right one.</summary>
    public string Picture => choiced?.Name ?? "";
    public bool IsRight => choiced?.isTrue == true;

    TargetRow data33 = null!;
    Machine machine = null!;
    FishChoiceObj? choiced;
    bool startThought;

    SceneObject imgTop = null!, imgBottom = null!, choiceBox = null!, codes = null!;
    Button btnStart = null!;
    Text question = null!;
    Image face = null!;

    [Sample(Chapter = "110002")]
    static void Sample() => new BreakIn(BreakIn.Sample(isPhone: true)).Begin();

    [Template("Dialog/fishphonethought")]
    static SceneObject Look()
    {
        var thought = new FishPhoneThought { choiceBox = Row(44), codes = Group("codes").Fill() };
        thought.btnStart = MainButton("^fish_send", thought.StartThought, "sent", Brand).Why("^fish_nopicture").Name("btnStart");
        thought.btnStart.Interactable = false;
        thought.face = new Image { Framing = Framing.Cover, Radius = 58 };
        thought.question = Label("^fish_thought", Head, Brand.Ink, TextAlign.Center, bold: true);
        thought.imgTop = new Panel { Color = Brand.Ground }.Top(200).Object;
        thought.imgBottom = new Panel { Color = Brand.Ground }.Bottom(120).Object;
        thought.Object.With(new MenuSounds()).With(new Panel { Color = new(0xFF050A0E) });
        thought.Object.Alpha = 0;
        return thought.Object.Fill(HomeScene.Dock, HomeScene.Bar).Holds(thought.imgTop, thought.imgBottom,
            new Panel { Color = Brand.Sheet, Border = Brand.Accent, BorderWidth = 2, Radius = 60, TakesPointer = false }.Pin(0.5f, 1).At(0, -64, 120, 120).Holds(thought.face.Fill(2, 2, 2, 2)),
            thought.question.Top(60, 100, 212, 100), thought.choiceBox.At(0, -20, 0, CardHeight + 40), thought.codes,
            thought.btnStart.Pin(0.5f, 0).At(0, 150, 320, 60));
    }

    protected override void Started()
    {
        data33 = gameManager.dataManager.dic33[ObjID];
        machine = Read(data33);
        face.Sprite = VorlaResources.instance.LoadAvatar(data33.avatar);
        foreach (var entry in data33.imgselect.Split(';'))
        {
            var choice = FishChoiceObj.Make(this, entry.Split(':')[0], entry.EndsWith(":1"));
            choiceBox.Add(choice.At(0, 0, CardWidth, CardHeight));
        }
        choiceBox.X = -(choiceBox.Children.Count * (CardWidth + 44) - 44) / 2;
        gameManager.homeScene!.notebook.Hide();     // it would cover one of the pictures
        Run(Opening());
    }

    Routine Opening()
    {
        (imgTop.Y, imgBottom.Y, choiceBox.Alpha, btnStart.Object.Alpha) = (200, -120, 0, 0);
        Run(Image.Prepare(Object));
        yield return Object.FadeTo(1, 1);
        imgTop.MoveYTo(0, 0.3f);
        yield return imgBottom.MoveYTo(0, 0.3f);
        btnStart.Object.FadeTo(1, 0.6f);
        yield return choiceBox.FadeTo(1, 0.6f);
        Call(machine, BreakInMoment.Lure);
    }

    /// <summary>One picture at a time is clear.</summary>
    internal void ObjFoces(FishChoiceObj chosen)
    {
        if (startThought) return;
        choiced?.Blur();
        choiced = chosen;
        chosen.Clear();
        btnStart.Interactable = true;
    }

    void StartThought()
    {
        if (choiced is null || startThought) return;
        startThought = true;
        btnStart.Interactable = false;
        Run(Thought());
    }

    /// <summary>The picture is wrapped up and sent; whether it was the right one will show.</summary>
    Routine Thought()
    {
        choiceBox.Get<LayoutGroup>()!.Frozen = true;
        foreach (var other in choiceBox.Children) if (other != choiced!.Object) other.FadeTo(0, 0.4f);
        choiced!.Object.MoveXTo(choiceBox.Width / 2, 0.5f);
        yield return Code(-500, "^fish_code1", 3.8f);
        yield return Code(500, "^fish_code2", 3);
        Sound("right");
        yield return choiced!.Object.FadeTo(0, 0.8f);
        yield return Object.FadeTo(0, 1.5f);
        Object.Destroy();
    }

    Routine Code(float x, string title, float time)
    {
        var code = InvadeCodeRun.Make();
        codes.Add(Group("code",
            Block(Brand.Accent, 6).Top(36).Holds(Label(title, Small, Brand.Ground, TextAlign.Center, bold: true).Fill()),
            code.Fill(0, 44)).At(x, -20, 480, 44 + InvadeCodeRun.Tall));
        code.Run();
        yield return time;
    }

    /// <summary>One of the pictures: out of focus until it is thought of.</summary>
    internal sealed class FishChoiceObj : Component, IClick, IEnter, IExit
    {
        FishPhoneThought parObj = null!;
        Image vagueImg = null!;
        Panel frame = null!;
        SceneObject card = null!;       // grows, and its neighbours stay where they are

        public bool isTrue { get; private init; }
        public string Name { get; private init; } = "";

        internal static FishChoiceObj Make(FishPhoneThought parObj, string picture, bool isTrue)
        {
            var choice = new FishChoiceObj { parObj = parObj, isTrue = isTrue, Name = picture, frame = new Panel { Color = Brand.Sheet, Border = Brand.Line, BorderWidth = 3, Radius = 14, Shadow = 24 } };
            var clear = Picture("Image/" + picture + (Resources.Has($"Image/{picture}_en") && !I18N.IsChinese ? "_en" : ""), Framing.Cover, 11);
            choice.vagueImg = Picture($"Image/{picture}-1", Framing.Cover, 11);
            choice.card = choice.frame.Fill().Holds(clear.Fill(3, 3, 3, 3), choice.vagueImg.Fill(3, 3, 3, 3)).Object;
            return choice.Name(picture).Holds(choice.card);
        }

        public void Click(PointerEvent e) => parObj.ObjFoces(this);
        public void PointerEnter() => frame.Border = Brand.Accent;
        public void PointerExit() => frame.Border = parObj.choiced == this ? Brand.Accent : Brand.Line;

        public void Clear()
        {
            frame.Border = Brand.Accent;
            vagueImg.Object.FadeTo(0, 0.3f);
            card.ScaleTo(1.08f, 0.2f);
        }

        public void Blur()
        {
            frame.Border = Brand.Line;
            vagueImg.Object.FadeTo(1, 0.3f);
            card.ScaleTo(1, 0.2f);
        }
    }
}
