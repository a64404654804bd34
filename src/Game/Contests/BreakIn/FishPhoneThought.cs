using Data;
using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>
/// The screen on which the player chooses a lure: one of several pictures, which the telephone's owner might open.
/// </summary>
public sealed class FishPhoneThought : Component
{
    const float CardWidth = 400, CardHeight = 300, CardGap = 44, TopBarHeight = 200, BottomBarHeight = 120;

    /// <summary>ID of the target, a <see cref="TargetRow"/>.</summary>
    public string ObjID = "";

    /// <summary>Name of the selected picture; "" without one.</summary>
    public string Picture => selected?.Name ?? "";
    /// <summary>True if the owner will open the selected picture.</summary>
    public bool IsRight => selected?.isTrue == true;

    TargetRow target = null!;
    Machine machine = null!;
    FishChoiceObj? selected;
    bool isSending;

    SceneObject imgTop = null!, imgBottom = null!, choiceBox = null!, codes = null!;
    Button btnStart = null!;
    Text question = null!;
    Image face = null!;

    [Sample(Chapter = "110002")]
    static void Sample() => new BreakIn(BreakIn.SampleTarget(isPhone: true)).Begin();

    [Template("Dialog/fishphonethought")]
    static SceneObject Look()
    {
        var thought = new FishPhoneThought { choiceBox = Row(CardGap), codes = Group("codes").Fill() };
        thought.btnStart = MainButton("^fish_send", thought.StartSending, "sent", Brand).DisabledReason("^fish_nopicture").Name("btnStart");
        thought.btnStart.Interactable = false;
        thought.face = new Image { Framing = Framing.Cover, Radius = 58 };
        thought.question = Label("^fish_thought", Head, Brand.Ink, TextAlign.Center, bold: true);
        thought.imgTop = new Panel { Color = Brand.Ground }.AlongTop(height: TopBarHeight).Object;
        thought.imgBottom = new Panel { Color = Brand.Ground }.AlongBottom(height: BottomBarHeight).Object;
        thought.Object.With(new MenuSounds()).With(new Panel { Color = new(0xFF050A0E) });
        thought.Object.Alpha = 0;
        return thought.Object.Fill(left: HomeScene.Dock, top: HomeScene.Bar).WithChildren(
            thought.imgTop,
            thought.imgBottom,
            new Panel { Color = Brand.Sheet, Border = Brand.Accent, BorderWidth = 2, Radius = 60, TakesPointer = false }.FromTop(64, 120, 120).WithChildren(thought.face.Fill(margin: 2)),
            thought.question.AlongTop(top: 212, height: 60, sides: 100),
            thought.choiceBox.At(0, -20, 0, CardHeight + 40),
            thought.codes,
            thought.btnStart.FromBottom(150, 320, 60));
    }

    protected override void Started()
    {
        target = Tables.Targets[ObjID];
        machine = ReadMachine(target);
        face.Sprite = VorlaResources.instance.LoadAvatar(target.avatar);
        foreach (var entry in target.imgselect.Split(';'))      // picture:1 for the right one, picture:0 for the others
        {
            var choice = FishChoiceObj.Make(this, entry.Split(':')[0], isTrue: entry.EndsWith(":1"));
            choiceBox.Add(choice.At(0, 0, CardWidth, CardHeight));
        }
        var rowWidth = choiceBox.Children.Count * (CardWidth + CardGap) - CardGap;
        choiceBox.X = -rowWidth / 2;
        Home.notebook.Hide();     // would cover a picture
        Run(FadeIn());
    }

    Routine FadeIn()
    {
        // Both bars slide in from outside the screen.
        imgTop.Y = TopBarHeight;
        imgBottom.Y = -BottomBarHeight;
        choiceBox.Alpha = btnStart.Object.Alpha = 0;
        Run(Image.Prepare(Object));     // renders the pictures in the background while they are still transparent
        yield return Object.FadeTo(1, 1);
        imgTop.MoveYTo(0, 0.3f);
        yield return imgBottom.MoveYTo(0, 0.3f);
        btnStart.Object.FadeTo(1, 0.6f);
        yield return choiceBox.FadeTo(1, 0.6f);
        RingAt(machine, BreakInMoment.Lure);
    }

    /// <summary>Selects a picture, which becomes sharp, and blurs the one that was selected before.</summary>
    internal void ObjFoces(FishChoiceObj chosen)
    {
        if (isSending) return;
        selected?.Blur();
        selected = chosen;
        chosen.Sharpen();
        btnStart.Interactable = true;
    }

    void StartSending()
    {
        if (selected is null || isSending) return;
        isSending = true;
        btnStart.Interactable = false;
        Run(SendPicture());
    }

    /// <summary>
    /// Animates how the selected picture is packed and sent, then closes.
    /// <see cref="FishPhoneInvadeDialog"/> shows whether it was the right one.
    /// </summary>
    Routine SendPicture()
    {
        choiceBox.Get<LayoutGroup>()!.Frozen = true;        // so that the selected picture can move to the middle
        foreach (var other in choiceBox.Children) if (other != selected!.Object) other.FadeTo(0, 0.4f);
        selected!.Object.MoveXTo(choiceBox.Width / 2, 0.5f);
        yield return ShowCode(-500, "^fish_code1", 3.8f);
        yield return ShowCode(500, "^fish_code2", 3);
        PlaySound("right");
        yield return selected!.Object.FadeTo(0, 0.8f);
        yield return Object.FadeTo(0, 1.5f);
        Object.Destroy();
    }

    Routine ShowCode(float x, string title, float seconds)
    {
        var code = new InvadeCodeRun();
        codes.Add(Group("code",
            Block(Brand.Accent, 6).AlongTop(height: 36).WithChildren(Label(title, Small, Brand.Ground, TextAlign.Center, bold: true).Fill()),
            code.Fill(top: 44)).At(x, -20, 480, 44 + InvadeCodeRun.Height));
        code.Run();
        yield return seconds;
    }

    /// <summary>One of the pictures, blurred until it is selected.</summary>
    internal sealed class FishChoiceObj : Component, IClick, IEnter, IExit
    {
        FishPhoneThought parent = null!;
        Image blurredImage = null!;
        Panel frame = null!;
        SceneObject card = null!;       // scaled alone, so that the neighbours keep their places

        public bool isTrue { get; private init; }
        public string Name { get; private init; } = "";

        internal static FishChoiceObj Make(FishPhoneThought parent, string picture, bool isTrue)
        {
            var choice = new FishChoiceObj { parent = parent, isTrue = isTrue, Name = picture, frame = new Panel { Color = Brand.Sheet, Border = Brand.Line, BorderWidth = 3, Radius = 14, Shadow = 24 } };
            var isTranslated = Resources.Has($"Image/{picture}_en") && !I18N.IsChinese;
            var clear = Picture(isTranslated ? $"Image/{picture}_en" : $"Image/{picture}", Framing.Cover, 11);
            choice.blurredImage = Picture($"Image/{picture}-1", Framing.Cover, 11);
            choice.card = choice.frame.Fill().WithChildren(
                clear.Fill(margin: 3),
                choice.blurredImage.Fill(margin: 3)).Object;
            return choice.Name(picture).WithChildren(choice.card);
        }

        public void Click(PointerEvent e) => parent.ObjFoces(this);
        public void PointerEnter() => frame.Border = Brand.Accent;
        public void PointerExit() => frame.Border = parent.selected == this ? Brand.Accent : Brand.Line;

        public void Sharpen()
        {
            frame.Border = Brand.Accent;
            blurredImage.Object.FadeTo(0, 0.3f);
            card.ScaleTo(1.08f, 0.2f);
        }

        public void Blur()
        {
            frame.Border = Brand.Line;
            blurredImage.Object.FadeTo(1, 0.3f);
            card.ScaleTo(1, 0.2f);
        }
    }
}
