using static Game.Theme;

namespace Game;

/// <summary>Creates a false identity: the player chooses a few facts, then a name and a face appear.</summary>
sealed class CamouflageDialog : CustomDialog
{
    const string FalseName = "Franklin", FalseFace = "gil";

    /// <summary>The answers to choose from, for each fact.</summary>
    static readonly string[][] facts =
    [
        ["^forge_age1", "^forge_age2", "^forge_age3"],
        ["^forge_work1", "^forge_work2", "^forge_work3"],
        ["^forge_home1", "^forge_home2", "^forge_home3"],
    ];

    readonly Text title = OneLine("", Title, Ink, bold: true);
    readonly Button[] answerButtons = [.. facts.Select(AnswerButton)];
    readonly PicTurnOver9 portrait = new();
    readonly TypewriterEffect typing = new();

    [Template("Dialog/camouflage"), Sample(After = 1)]
    CamouflageDialog()
    {
        const float margin = 36, leftWidth = 372;
        width = 820;
        height = 540;
        portrait.Picture = VorlaResources.instance.LoadAvatar(FalseFace);
        var name = OneLine("", Title, Lamp, TextAlign.Center, bold: true);
        name.Object.With(typing);
        var answers = Column(12, answerButtons.Select(button => button.At(0, 0, 0, 54).Object));
        Window(this, "^cam_title", icon: "tool-disguise", content:
        [
            title.AlongTop(top: 22, height: 40, sides: margin),
            MakeChoice().FromTopLeft(margin, 80, 0, 48),
            answers.FromTopLeft(margin, 152, leftWidth, 0),
            MainButton("^forge_sure", ShowAvatar, "person").Name("btn_sure").FromBottomLeft(margin, 32, leftWidth, 56),
            portrait.FromTopRight(44, 84, 300, 300),
            name.FromBottomRight(44, 40, 300, 44),
        ]);
    }

    /// <summary>Makes the choice between a known person and a stranger.</summary>
    SceneObject MakeChoice()
    {
        var group = new ToggleGroup();
        var known = Choice("^forge_known", group, on: true, () => ChangeIsStranger(isstranger: false));
        var stranger = Choice("^forge_stranger", group, chosen: () => ChangeIsStranger(isstranger: true));
        return Row(12, known.Name("known"), stranger.Name("stranger"));
    }

    /// <summary>A button that shows the next answer at each press.</summary>
    static Button AnswerButton(string[] answers)
    {
        var current = 0;
        var button = Button(answers[0], icon: "chevron-down");
        button.Clicked += () =>
        {
            current = (current + 1) % answers.Length;
            button.Caption().SetText(answers[current]);
        };
        button.Interactable = false;        // until the player chooses a stranger
        return button;
    }

    protected override void AfterShowSize()
    {
        title.SetText("^forge_title");
        title.Type(0.6f);
    }

    /// <summary>Lets the player choose the facts of a stranger. Those of a known person are fixed.</summary>
    void ChangeIsStranger(bool isstranger)
    {
        foreach (var button in answerButtons) button.Interactable = isstranger;
    }

    void ShowAvatar()
    {
        typing.StartEffect(FalseName);
        portrait.Cover();
        portrait.StartShowPic();
    }

    [Sample(":made", After = 3)]
    static void Made()
    {
        var tool = Windows.Open<CamouflageDialog>();
        Samples.Wait(1);
        tool.ShowAvatar();
    }
}
