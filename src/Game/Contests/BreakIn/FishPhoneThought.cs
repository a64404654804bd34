using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>The screen on which the player chooses a lure: a picture that the telephone's owner might open.</summary>
public sealed class FishPhoneThought : Component
{
    const float CardWidth = 400, CardHeight = 300, CardGap = 44, TopBarHeight = 200, BottomBarHeight = 120;

    /// <summary>ID of the target, a <see cref="TargetRow"/>.</summary>
    public readonly string ObjID;

    /// <summary>Name of the selected picture; "" without one.</summary>
    public string Picture => selected?.PictureName ?? "";

    /// <summary>True if the owner will open the selected picture.</summary>
    public bool IsRight => selected?.isTrue == true;

    readonly TargetRow target;
    readonly SceneObject topBar = new Panel { Color = Brand.Ground };
    readonly SceneObject bottomBar = new Panel { Color = Brand.Ground };
    readonly SceneObject choices = Row(CardGap);
    readonly SceneObject codes = Group("codes");
    readonly Button sendButton;
    FishChoiceObj? selected;
    bool isSending;

    [Sample(Chapter = "110002")]
    static void Sample() => new BreakIn(BreakIn.SampleTarget(isPhone: true)).Begin();

    [Template("Dialog/fishphonethought")]
    static SceneObject Look() => new FishPhoneThought(BreakIn.SampleTarget(isPhone: true).ID.ToString());

    internal FishPhoneThought(string id)
    {
        ObjID = id;
        target = Tables.Targets[id];
        AddChoices();
        var question = Label("^fish_thought", Head, Brand.Ink, TextAlign.Center, bold: true);
        sendButton = MainButton("^fish_send", StartSending, "sent", Brand).DisabledReason("^fish_nopicture");
        sendButton.Interactable = false;

        var choicesWidth = choices.Children.Count * (CardWidth + CardGap) - CardGap;
        var choicesLeft = -choicesWidth / 2;        // so that they are centred
        Object.With(new MenuSounds()).With(new Panel { Color = new(0xFF050A0E) });
        this.Fill(left: HomeScene.DockWidth, top: HomeScene.BarHeight).WithChildren(
            topBar.AlongTop(height: TopBarHeight),
            bottomBar.AlongBottom(height: BottomBarHeight),
            MakePortrait().FromTop(64, 120, 120),
            question.AlongTop(top: 212, height: 60, sides: 100),
            choices.At(choicesLeft, -20, 0, CardHeight + 40),
            codes.Fill(),
            sendButton.Name("btnStart").FromBottom(150, 320, 60));
        Object.Alpha = 0;
    }

    void AddChoices()
    {
        foreach (var entry in target.imgselect.Split(';'))      // picture:1 for the right one, picture:0 for the others
        {
            var picture = entry.Split(':')[0];
            var choice = new FishChoiceObj(this, picture, isTrue: entry.EndsWith(":1"));
            choices.Add(choice.At(0, 0, CardWidth, CardHeight));
        }
    }

    Panel MakePortrait()
    {
        var frame = new Panel { Color = Brand.Sheet, Border = Brand.Accent, BorderWidth = 2, Radius = 60, TakesPointer = false };
        return frame.WithChildren(Avatar(target.avatar, radius: 58).Fill(margin: 2));
    }

    protected override void Started()
    {
        Home.CaseEvidence.Hide();     // would cover a picture
        Run(FadeIn());
    }

    Routine FadeIn()
    {
        // Both bars slide in from outside the screen.
        topBar.Y = TopBarHeight;
        bottomBar.Y = -BottomBarHeight;
        choices.Alpha = 0;
        sendButton.Object.Alpha = 0;
        Run(Image.Prepare(Object));     // renders the pictures in the background while they are still transparent
        yield return Object.FadeTo(1, 1);
        topBar.MoveYTo(0, 0.3f);
        yield return bottomBar.MoveYTo(0, 0.3f);
        sendButton.Object.FadeTo(1, 0.6f);
        yield return choices.FadeTo(1, 0.6f);
        StartCallFor(BreakInMoment.Lure, ReadMachine(target));      // gives advice on the choice
    }

    /// <summary>Selects a picture, which becomes sharp, and blurs the one that was selected before.</summary>
    internal void Select(FishChoiceObj chosen)
    {
        if (isSending) return;
        selected?.Blur();
        selected = chosen;
        chosen.Sharpen();
        sendButton.Interactable = true;
    }

    void StartSending()
    {
        if (selected is null || isSending) return;
        isSending = true;
        sendButton.Interactable = false;
        Run(SendPicture(selected.Object));
    }

    /// <summary>Packs and sends the selected picture, then closes: <see cref="FishPhoneInvadeDialog"/> has the result.</summary>
    Routine SendPicture(SceneObject picture)
    {
        choices.Get<LayoutGroup>()!.Frozen = true;        // so that the selected picture can move to the middle
        foreach (var other in choices.Children.Where(choice => choice != picture)) other.FadeTo(0, 0.4f);
        picture.MoveXTo(choices.Width / 2, 0.5f);
        // On both sides of the picture.
        yield return ShowCode(x: -500, "^fish_code1", seconds: 3.8f);
        yield return ShowCode(x: 500, "^fish_code2", seconds: 3);
        PlaySound("right");
        yield return picture.FadeTo(0, 0.8f);
        yield return Object.FadeTo(0, 1.5f);
        Object.Destroy();
    }

    /// <summary>Shows running code with a title, and waits some seconds.</summary>
    Routine ShowCode(float x, string title, float seconds)
    {
        const float titleHeight = 36, codeTop = titleHeight + 8;
        var heading = Block(Brand.Accent, radius: 6);
        heading.WithChildren(Label(title, Small, Brand.Ground, TextAlign.Center, bold: true).Fill());
        var code = new InvadeCodeRun();
        var box = Group("code",
            heading.AlongTop(height: titleHeight),
            code.Fill(top: codeTop));
        codes.Add(box.At(x, -20, 480, codeTop + InvadeCodeRun.Height));
        code.Run();
        yield return seconds;
    }

    /// <summary>One of the pictures, blurred until it is selected.</summary>
    internal sealed class FishChoiceObj : Component, IClick, IEnter, IExit
    {
        readonly FishPhoneThought parent;
        readonly Image blurredImage;
        readonly Panel frame = new() { Color = Brand.Sheet, Border = Brand.Line, BorderWidth = 3, Radius = 14, Shadow = 24 };

        /// <summary>Scaled alone, so that the neighbours keep their places.</summary>
        SceneObject Card => frame.Object;

        public readonly bool isTrue;
        public readonly string PictureName;

        internal FishChoiceObj(FishPhoneThought parent, string picture, bool isTrue)
        {
            this.parent = parent;
            this.isTrue = isTrue;
            PictureName = picture;
            var clearPath = $"Image/{picture}";
            var englishPath = clearPath + "_en";        // exists if the picture contains words
            var showsEnglish = !I18N.IsChinese && Resources.Has(englishPath);
            var clearImage = Picture(showsEnglish ? englishPath : clearPath, Framing.Cover, radius: 11);
            blurredImage = Picture(clearPath + "-1", Framing.Cover, radius: 11);
            frame.WithChildren(
                clearImage.Fill(margin: 3),
                blurredImage.Fill(margin: 3));
            this.Name(picture).WithChildren(frame.Fill());
        }

        public void Click(PointerEvent e) => parent.Select(this);
        public void PointerEnter() => frame.Border = Brand.Accent;
        public void PointerExit() => frame.Border = parent.selected == this ? Brand.Accent : Brand.Line;

        public void Sharpen()
        {
            frame.Border = Brand.Accent;
            blurredImage.Object.FadeTo(0, 0.3f);
            Card.ScaleTo(1.08f, 0.2f);
        }

        public void Blur()
        {
            frame.Border = Brand.Line;
            blurredImage.Object.FadeTo(1, 0.3f);
            Card.ScaleTo(1, 0.2f);
        }
    }

    internal void ObjFoces(FishChoiceObj chosen) => Select(chosen);      // old name
}
