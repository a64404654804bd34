using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>The people on file: cards on a table, which can be opened.</summary>
sealed class PersonPanel : Component
{
    const int Columns = 4;

    SceneObject listpanel = null!, singleperson = null!;

    internal static SceneObject Make(HoutaiPanel system, TotalPanel total)
    {
        var panel = new PersonPanel { listpanel = Group("listpanel").Fill(), singleperson = Group("singleperson").Fill().Hide() };
        // The register counts people from 1.
        for (var i = 0; i < system.Content.Staff.Length; i++)
            if (RoleItem.Make(i + 1, system.Content.Staff[i], panel.ShowSinglePerson) is { } card)
                panel.listpanel.Add(card.At((i % Columns - (Columns - 1) / 2f) * (RoleItem.Width + 16), 336 - i / Columns * (RoleItem.Height + 14)));
        void Back()
        {
            if (panel.listpanel.Active) total.ShowCorridor();
            else
            {
                panel.singleperson.Active = false;
                panel.listpanel.Active = true;
            }
        }
        return HoutaiPanel.MakeRoom("personpanel", HoutaiPanel.Title("^houtai01"), Back, panel.listpanel, panel.singleperson).With(panel);
    }

    void ShowSinglePerson(int dbid, BackstagePerson file)
    {
        singleperson.DestroyChildren();
        singleperson.Add(Singleperson.Make(dbid, file).At(0, -40));
        singleperson.Active = true;
        listpanel.Active = false;
    }

    internal static string NumberLine(int dbid) => $"{I18N.Say("^houtai11")} {dbid + 1558000}";
    internal static string GenderLine(string gender) =>
        I18N.Say("^houtai12") + I18N.Say(gender.Equals("F", StringComparison.OrdinalIgnoreCase) ? "^customer_data_Gender02" : "^customer_data_Gender01");
}

/// <summary>Makes a small card. Closed files can't be opened.</summary>
static class RoleItem
{
    internal const float Width = 416, Height = 152;

    /// <summary>The files of all people from this chapter are closed.</summary>
    const string ClosedChapter = "110003";

    static readonly SKColor closedColor = new(0xFFB23A30);

    /// <param name="dbid">Id of the person in the register.</param>
    /// <returns>Null if the register doesn't have the person.</returns>
    internal static SceneObject? Make(int dbid, BackstagePerson file, Action<int, BackstagePerson> show)
    {
        if (gameManager.sqlManager.SelectWherePersonTable(dbid.ToString()) is not [var name, var gender, var birth, var identityNumber, var chapter])
            return null;
        var brand = Wellnigh.Brand;
        var isClosed = chapter == ClosedChapter;        // all people of that chapter have closed files
        Text Line(Func<string> words, float size = Small, SKColor? color = null, bool bold = false)
        {
            var line = OneLine("", size, color ?? brand.Soft, bold: bold);
            line.SetText(words);
            return line;
        }
        var txt_status = OneLine(isClosed ? "^houtai16" : "^houtai15", Small, isClosed ? closedColor : brand.Accent, TextAlign.Right, bold: true);
        var img_role = Avatar(file.Face, 6).FromLeft(16, 104, 120);
        if (isClosed) img_role.Object.Alpha = 0.55f;
        var img_bk = new Panel { Color = brand.Sheet, Radius = 6, Shadow = 10, Border = brand.Line };
        var button = new Button();
        button.ShowState = state =>
        {
            var over = state is ButtonState.Hovered or ButtonState.Pressed;
            img_bk.Border = over ? Wellnigh.Amber : brand.Line;
            img_bk.BorderWidth = over ? 3 : 1;
        };
        button.Interactable = !isClosed;
        button.Clicked += () => show(dbid, file);
        return new SceneObject("role" + dbid).With(img_bk).With(button).WithChildren(
            img_role,
            Line(() => name, Body, brand.Ink, bold: true).AlongTop(top: 14, height: 30, left: 136, right: 16),
            Line(() => PersonPanel.NumberLine(dbid)).AlongTop(top: 46, height: 26, left: 136, right: 100),
            txt_status.AlongTop(top: 46, height: 26, left: 300, right: 16),
            Line(() => $"{PersonPanel.GenderLine(gender)}　{I18N.Say("^houtai13")}{birth}").AlongTop(top: 76, height: 26, left: 136, right: 12),
            Line(() => $"{I18N.Say("^houtai14")} {identityNumber}").AlongTop(top: 106, height: 26, left: 136, right: 12)).At(0, 0, Width, Height);
    }
}

/// <summary>Makes the full card of a person.</summary>
static class Singleperson
{
    internal static SceneObject Make(int dbid, BackstagePerson file)
    {
        var brand = Wellnigh.Brand;
        // The whole row; SelectWherePersonTable returns less, for a small card.
        var person = gameManager.sqlManager.SelectWherePersonTable2(dbid.ToString())!;
        // The columns of the register, in their order.
        string fullName = person[0], gender = person[1], birth = person[2], identityNumber = person[3], address = person[4];
        string chatAccount = person[5], telephone = person[6], mail = person[7], position = person[8];
        SceneObject Row(string label, Func<string> value)
        {
            const float captionWidth = 170;
            var said = Paragraph("", 24, brand.Ink, spacing: 1.1f);
            said.SetText(value);
            var caption = OneLine(label, 20, brand.Soft).FromTopLeft(0, 3, captionWidth - 10, 30).Object.With(new LayoutIgnored());
            var underline = Rule(brand.Line).AlongBottom(height: 1).Object.With(new LayoutIgnored());
            return new SceneObject("row").With(new LayoutGroup { Stretches = true, Left = captionWidth, Bottom = 10 }).WithChildren(said, caption, underline);
        }
        var name = Paragraph("", 44, brand.Ink, font: "serif", spacing: 1);
        name.SetText(() => I18N.Say(fullName));
        var number = OneLine("", 22, brand.Soft);
        number.SetText(() => $"{PersonPanel.NumberLine(dbid)}　{PersonPanel.GenderLine(gender)}");
        var lines = Column(14,
            name,
            number.At(0, 0, 0, 40),
            Row("^houtai13", () => birth),
            Row("^houtai14", () => identityNumber),
            Row("^houtai18", () => I18N.Say(position)),
            Row("^houtai19", () => I18N.Say(address)),
            Row("^houtai20", () => I18N.Say(telephone)),
            Row("^houtai17", () => I18N.Say(mail)),
            Row("^clue_title0009", () => I18N.Say(chatAccount)));
        var photograph = Snapshot(Avatar(file.Face), -2, 12).FromTopLeft(64, 72, 300, 340);
        var doorLabel = OneLine("^houtai_door", 20, brand.Soft);
        var door = Paragraph(file.Door, 30, brand.Ink, font: "serif", spacing: 1.1f).Name("door");
        return new Panel { Color = brand.Sheet, Radius = 8, Shadow = 28, Border = brand.Line }.Name("card").At(0, 0, 1180, 680).WithChildren(
            Block(Wellnigh.Amber).AlongTop(height: 10), photograph,
            doorLabel.FromTopLeft(64, 448, 320, 30),
            door.FromTopLeft(64, 482, 320, 0),
            lines.Fill(left: 430, top: 60, right: 64, bottom: 40)).Object;
    }
}
