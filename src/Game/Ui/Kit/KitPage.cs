using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Shows all parts of the kit on one page, to compare them.</summary>
static class KitPage
{
    [Template("kit")]
    static SceneObject Look()
    {
        var group = new ToggleGroup();
        var field = TextField("Type a name");
        var typed = TextField();
        typed.Text = "夜间服务台 Night Desk";
        SceneObject Cell(string title, params SceneObject[] content) =>
            Card().WithChildren(Column(20, [Label(title, Small, Soft).At(0, 0, 0, 24), .. content]).Fill(left: 24, top: 20, right: 24, bottom: 20)).Object;

        var left = Cell("Buttons", Row(16,
            MainButton("Answer"),
            Button("Open", icon: "folder"),
            DangerButton("Delete"),
            QuietButton("Later")).At(0, 0, 0, 56),
            Row(8,
                IconButton("close"),
                IconButton("search"),
                IconButton("settings"),
                IconButton("mail"),
                IconButton("copy"),
                Badge("3"),
                Badge("7", Accent)).At(0, 0, 0, 48)).At(-472, 396, 920, 208);
        var off = Button("Disabled");
        off.Interactable = false;
        var choices = Cell("Choosing", Row(16,
            Choice("简体中文", group, on: true),
            Choice("English", group),
            Choice("繁體中文", group)).At(0, 0, 0, 48),
            Row(32,
                Switch(true),
                Switch(),
                Slider(0.6f),
                off).At(0, 0, 0, 56)).At(472, 396, 920, 208);
        var typing = Cell("Typing", field.InFrame(), typed.InFrame()).At(-472, 136, 920, 280);
        var words = Cell("Words", Label("A light left on 留灯", Head).At(0, 0, 0, 52),
            Paragraph("Looking is power: before telling what you found, ask <color=#5BD1E6>who gets hurt</color> if we are wrong. 看见就是力量。", Body),
            Paragraph("Small print in the soft colour, never below eighteen.", Small, Soft)).At(472, 136, 920, 280);
        var list = Column(4, Enumerable.Range(1, 14).Select(i => (SceneObject)Card(i == 2 ? Accent.WithAlpha(36) : Raised, 6, line: false)
            .WithChildren(Label($"Row {i}  第{i}行").Fill(left: 16)).At(0, 0, 0, 44)));
        var scroll = Card().WithChildren(Scroll(list).Fill(margin: 12)).At(-472, -256, 920, 472);
        var meter = Meter();
        meter.Level = 0.35f;
        var signs = Cell("Colours", Row(12, new[] { Ground, Theme.Panel, Raised, Line, Ink, Soft, Accent, Warning, Danger, Lamp }.Select(c => (SceneObject)Card(c).At(0, 0, 72, 72))).At(0, 0, 0, 72),
            meter.At(0, 0, 300, 6)).At(472, -256, 920, 472);
        return new SceneObject("kit").Fill().WithChildren(left, choices, typing, words, scroll, signs);
    }
}
