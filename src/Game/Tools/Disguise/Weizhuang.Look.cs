using Engine;
using static Game.Theme;

namespace Game;

partial class Weizhuang
{
    SceneObject personParent = null!, list = null!, noobject = null!;
    Button submitBtn = null!;

    [Template("Dialog/weizhuang")]
    static SceneObject Look()
    {
        var tool = new Weizhuang { width = 900, height = 520 };
        tool.personParent = new SceneObject("personParent").With(new LayoutGroup { Stretches = true, Spacing = 12, Right = 16 });
        tool.submitBtn = MainButton("^cam_label03", tool.ChoicePerson, "tool-disguise").Name("submitBtn");
        tool.submitBtn.Interactable = false;
        tool.list = Group("list",
            Label("^cam_label01", Small, Soft, wrap: false).Pin(0, 1).At(106, -18, 300, 28), Label("^cam_label02", Small, Soft, wrap: false).Pin(0, 1).At(498, -18, 300, 28),
            Scroll(tool.personParent).Fill(32, 56, 16, 100), tool.submitBtn.Pin(0.5f, 0).At(0, 28, 340, 56)).Fill();
        tool.noobject = Row(20, Icon("tool-disguise", 40, Soft), Label("^cam_label04", Title, Soft).At(0, 0, 600, 90)).Fill(32);
        tool.noobject.Active = false;
        return Window(tool, "^cam_title", icon: "tool-disguise", content: [tool.list, tool.noobject]).At(-240, 50);
    }

    void AddRow(Camlist row)
    {
        rows.Add(row);
        personParent.Add(row.Look(() => ChoiceUser(row)));
    }

    /// <summary>The window is as high as its list, and small when it has nobody to offer.</summary>
    void Fit()
    {
        var isEmpty = rows.Count == 0;
        (width, height) = isEmpty ? (745, 180) : (900, TitleBar + 56 + Math.Min(rows.Count, 4) * (Camlist.Height + 12) + 108);
        list.Active = !isEmpty;
        noobject.Active = isEmpty;
    }

    void ShowSubmit(bool isHeld)
    {
        submitBtn.Interactable = true;
        submitBtn.Object.GetBelow<Text>().First().Say(isHeld ? "^search_chat" : "^cam_label03");
    }
}
