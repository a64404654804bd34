/*
 * Lays out the disguise window. Look fills the rows first, because the size and the content both
 * depend on them: without rows the window gives a reason, otherwise it shows a scrolling list
 * above a submit button. The button starts disabled, until ShowSubmit enables it and picks its
 * caption.
 */
using Engine;
using static Game.Theme;

namespace Game;

partial class Weizhuang
{
    const float ListTop = 56, FooterHeight = 108;

    Button submitBtn = null!;

    [Template("Dialog/weizhuang")]
    static SceneObject Look()
    {
        var tool = new Weizhuang { rows = AvailablePartners() };
        // The window is as high as its list, and small if the list is empty.
        var isEmpty = tool.rows.Count == 0;
        // At most four rows count, each with the 12 that the list puts between rows; further ones
        // are reached by scrolling. Two rows of 132 give 2 * (132 + 12) = 288.
        var listHeight = tool.rows.Take(4).Sum(row => row.Height + 12);
        (tool.width, tool.height) = isEmpty ? (745, 180) : (900, TitleBarHeight + ListTop + listHeight + FooterHeight);
        return Window(tool, "^cam_title", icon: "tool-disguise", content: isEmpty ? EmptyNotice() : tool.List()).At(-240, 50);
    }

    static SceneObject[] EmptyNotice()
    {
        var why = Label("", Title, Soft);
        why.SetText(NoPartnerReason);
        return [Icon("tool-disguise", 44, Soft).FromLeft(40), why.Fill(left: 112, right: 32).Name("noobject")];
    }

    SceneObject[] List()
    {
        var personParent = new SceneObject("personParent").With(new LayoutGroup { Stretches = true, Spacing = 12, Right = 16 });
        foreach (var row in rows) personParent.Add(row.Build(() => SelectRow(row)));
        submitBtn = MainButton("^cam_label03", ChoicePerson, "tool-disguise").DisabledReason("^cam_choose").Name("submitBtn");
        submitBtn.Interactable = false;
        return
        [
            Label("^cam_label01", Small, Soft, wrap: false).FromTopLeft(106, 18, 300, 28),
            Label("^cam_label02", Small, Soft, wrap: false).FromTopLeft(498, 18, 300, 28),
            Scroll(personParent).Fill(left: 32, top: ListTop, right: 16, bottom: FooterHeight - 12), submitBtn.FromBottom(28, 340, 56),
        ];
    }

    /// <param name="hasTalked">The chat was finished before, and can only be read again.</param>
    void ShowSubmit(bool hasTalked)
    {
        // The button is created in List, so this may only be called when the window has at least
        // one row.
        submitBtn.Interactable = true;
        submitBtn.Caption().SetText(hasTalked ? "^search_chat" : "^cam_label03");
    }
}
