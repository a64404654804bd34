using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Creates a false identity: the player chooses a few facts, then a name and a face appear.</summary>
sealed class CamouflageDialog : CustomDialog
{
    const string FalseName = "Franklin", FalseFace = "gil";

    static readonly string[][] facts = [["^forge_age1", "^forge_age2", "^forge_age3"], ["^forge_work1", "^forge_work2", "^forge_work3"], ["^forge_home1", "^forge_home2", "^forge_home3"]];

    readonly Text txt_title = OneLine("", Title, Ink, bold: true), txt_name = OneLine("", Title, Lamp, TextAlign.Center, bold: true);
    readonly PicTurnOver9 portrait = new();
    readonly TypewriterEffect typing = new();
    Button[] dropdowns = [];

    [Sample(After = 1)]
    static void Sample() => Windows.Open<CamouflageDialog>();

    [Sample(":made", After = 3)]
    static void Made()
    {
        Sample();
        Samples.Wait(1);
        Windows.Find<CamouflageDialog>()!.ShowAvatar();
    }

    [Template("Dialog/camouflage")]
    static SceneObject Look()
    {
        var tool = new CamouflageDialog { width = 820, height = 540 };
        tool.txt_name.Object.With(tool.typing);
        tool.portrait.Picture = VorlaResources.instance.LoadAvatar(FalseFace);
        tool.dropdowns = [.. facts.Select(AnswerButton)];
        var who = new ToggleGroup();
        return Window(tool, "^cam_title", icon: "tool-disguise", content: [
            tool.txt_title.AlongTop(top: 22, height: 40, sides: 36),
            Row(12,
                Choice("^forge_known", who, on: true, () => tool.ChangeIsStranger(isstranger: false)).Name("known"),
                Choice("^forge_stranger", who, chosen: () => tool.ChangeIsStranger(isstranger: true)).Name("stranger")).FromTopLeft(36, 80, 0, 48),
            Column(12, tool.dropdowns.Select(button => button.At(0, 0, 0, 54).Object)).FromTopLeft(36, 152, 372, 0),
            MainButton("^forge_sure", tool.ShowAvatar, "person").Name("btn_sure").FromBottomLeft(36, 32, 372, 56),
            tool.portrait.FromTopRight(44, 84, 300, 300), tool.txt_name.FromBottomRight(44, 40, 300, 44)]);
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
        txt_title.SetText("^forge_title");
        txt_title.Type(0.6f);
    }

    /// <summary>Lets the player choose the facts of a stranger. Those of a known person are fixed.</summary>
    void ChangeIsStranger(bool isstranger)
    {
        foreach (var dropdown in dropdowns) dropdown.Interactable = isstranger;
    }

    void ShowAvatar()
    {
        typing.StartEffect(FalseName);
        portrait.Cover();
        portrait.StartShowPic();
    }
}
