/*
 * Shows the staff of the back door system as a table of small cards, one of which can be opened
 * into a full card. A person comes from two sources: the staff list supplies the face and the door
 * text, the register supplies the personal data, and the position in the list joins them.
 * PersonPanel lays out the cards that RoleItem makes; pressing one calls ShowPerson, which has
 * Singleperson build the full card from a second, longer register lookup. Two groups share the
 * room and take turns being active, and the back button reads from them where it leads.
 */
using static Game.Furniture;
using static Game.Theme;
using static Game.Wellnigh;

namespace Game;

/// <summary>The people on file: cards on a table, which can be opened.</summary>
sealed class PersonPanel : Component
{
    readonly Action leave;
    /// <summary>
    /// Exactly one of these two groups is active at a time. GoBack relies on that to tell the table
    /// from an open card.
    /// </summary>
    readonly SceneObject cards = Group("listpanel");
    readonly SceneObject openCard = Group("singleperson");

    internal PersonPanel(HoutaiPanel system, Action leave)
    {
        this.leave = leave;
        AddCards(system.Content.Staff);
        this.Furnish("personpanel", RoomTitle("^houtai01"), GoBack,
            cards.Fill(),
            openCard.Fill().Hide());
    }

    void AddCards(BackstagePerson[] staff)
    {
        const int columns = 4;
        const float columnStep = RoleItem.Width + 16, rowStep = RoleItem.Height + 14, firstRowY = 336;
        // The index is also the key into the register, so the order of the staff list matters.
        // Moving an entry would pair its face and door with another person's data.
        foreach (var (i, file) in staff.Index())
        {
            var card = RoleItem.Make(i + 1, file, ShowPerson);      // the register counts people from 1
            // A person missing from the register leaves a gap in the grid, because the place
            // follows from the index and not from the number of cards made.
            if (card is null) continue;
            // Index 5 gives row 1, column 1: x is (1 - 1.5) * 432 = -216, and y is 336 - 166 =
            // 170.
            var (row, column) = Math.DivRem(i, columns);
            var x = OffsetInRow(column, columns, columnStep);
            cards.Add(card.At(x, firstRowY - row * rowStep, RoleItem.Width, RoleItem.Height));
        }
    }

    /// <summary>Returns from an open card to the others, or from there to the corridor.</summary>
    void GoBack()
    {
        if (cards.Active)
        {
            leave();
            return;
        }
        openCard.Active = false;
        cards.Active = true;
    }

    void ShowPerson(int id, BackstagePerson file)
    {
        // The group is reused for each person, so the card opened before must go first, or both
        // would lie on top of each other.
        openCard.DestroyChildren();
        openCard.Add(Singleperson.Make(id, file).At(0, -40, 1180, 680));
        openCard.Active = true;
        cards.Active = false;
    }

    /// <summary>
    /// Derives the displayed number from the id: person 1 gets 1558001. Both card sizes use it, so
    /// they agree.
    /// </summary>
    internal static string NumberLine(int id) => $"{I18N.Say("^houtai11")} {id + 1558000}";

    internal static string GenderLine(string gender)
    {
        // Upper and lower case F both count; any other value, even an empty one, gets the other
        // wording.
        var isFemale = gender.Equals("F", StringComparison.OrdinalIgnoreCase);
        return I18N.Say("^houtai12") + I18N.Say(isFemale ? "^customer_data_Gender02" : "^customer_data_Gender01");
    }
}

/// <summary>Makes a small card. Closed files can't be opened.</summary>
static class RoleItem
{
    internal const float Width = 416, Height = 152;

    /// <summary>The files of all people from this chapter are closed.</summary>
    const string ClosedChapter = "110003";

    static readonly SKColor closedColor = new(0xFFB23A30);

    /// <param name="id">Id of the person in the register.</param>
    /// <returns>Null if the register doesn't have the person.</returns>
    internal static SceneObject? Make(int id, BackstagePerson file, Action<int, BackstagePerson> open)
    {
        var entry = gameManager.sqlManager.FindPerson(id.ToString());
        // The pattern fits only a result of exactly five fields in this order. Null or another
        // length means no card.
        if (entry is not [var name, var gender, var birth, var identityNumber, var chapter]) return null;
        var isClosed = chapter == ClosedChapter;

        var paper = new Panel { Color = Brand.Sheet, Radius = 6, Shadow = 10, Border = Brand.Line };
        var button = SheetButton(paper, () => open(id, file));
        // A closed file keeps its card on the table, but ShowPerson is never reached from it.
        button.Interactable = !isClosed;

        var photograph = Avatar(file.Face, radius: 6);
        photograph.Object.Alpha = isClosed ? 0.55f : 1;
        var nameLine = OneLine("", Body, Brand.Ink, bold: true).Saying(() => name);
        var numberLine = DetailLine(() => PersonPanel.NumberLine(id));
        var genderAndBirth = DetailLine(() => $"{PersonPanel.GenderLine(gender)}　{I18N.Say("^houtai13")}{birth}");
        var identityLine = DetailLine(() => $"{I18N.Say("^houtai14")} {identityNumber}");
        // Paper and button sit on the same object, so the whole card is the click area and its own
        // border lights up.
        return new SceneObject($"role{id}").With(paper).With(button).WithChildren(
            photograph.FromLeft(16, 104, 120),
            nameLine.AlongTop(top: 14, height: 30, left: 136, right: 16),
            numberLine.AlongTop(top: 46, height: 26, left: 136, right: 100),
            MakeStatus(isClosed).AlongTop(top: 46, height: 26, left: 300, right: 16),
            genderAndBirth.AlongTop(top: 76, height: 26, left: 136, right: 12),
            identityLine.AlongTop(top: 106, height: 26, left: 136, right: 12));
    }

    static Text DetailLine(Func<string> words) => OneLine("", Small, Brand.Soft).Saying(words);

    static Text MakeStatus(bool isClosed)
    {
        var text = isClosed ? "^houtai16" : "^houtai15";
        var color = isClosed ? closedColor : Brand.Accent;
        return OneLine(text, Small, color, TextAlign.Right, bold: true);
    }
}

/// <summary>Makes the full card of a person.</summary>
static class Singleperson
{
    internal static SceneObject Make(int id, BackstagePerson file)
    {
        var photograph = Snapshot(Avatar(file.Face), tilt: -2, border: 12);
        var doorCaption = OneLine("^houtai_door", 20, Brand.Soft);
        var door = Paragraph(file.Door, 30, Brand.Ink, font: "serif", spacing: 1.1f);
        var card = new Panel { Color = Brand.Sheet, Radius = 8, Shadow = 28, Border = Brand.Line };
        return card.Name("card").WithChildren(
            Block(Amber).AlongTop(height: 10),
            photograph.FromTopLeft(64, 72, 300, 340),
            doorCaption.FromTopLeft(64, 448, 320, 30),
            door.Name("door").FromTopLeft(64, 482, 320, 0),
            MakeFacts(id).Fill(left: 430, top: 60, right: 64, bottom: 40));
    }

    /// <summary>Makes a list of all that the register knows about the person.</summary>
    static SceneObject MakeFacts(int id)
    {
        // FindPerson returns less, for a small card.
        var entry = gameManager.sqlManager.FindFile(id.ToString())!;
        // Fields are read by position, so these indexes must match the order in which FindFile
        // returns them, up to the ninth.
        var fullName = entry[0];
        var gender = entry[1];
        var birth = entry[2];
        var identityNumber = entry[3];
        var address = entry[4];
        var chatAccount = entry[5];
        var telephone = entry[6];
        var mail = entry[7];
        var position = entry[8];

        // This name goes through I18N, whereas the small card prints its name as the register
        // gives it.
        var name = Paragraph("", 44, Brand.Ink, font: "serif", spacing: 1).Saying(() => I18N.Say(fullName));
        var number = OneLine("", 22, Brand.Soft).Saying(() => $"{PersonPanel.NumberLine(id)}　{PersonPanel.GenderLine(gender)}");
        return Column(14,
            name,
            number.At(0, 0, 0, 40),
            MakeRow("^houtai13", () => birth),
            MakeRow("^houtai14", () => identityNumber),
            MakeRow("^houtai18", () => I18N.Say(position)),
            MakeRow("^houtai19", () => I18N.Say(address)),
            MakeRow("^houtai20", () => I18N.Say(telephone)),
            MakeRow("^houtai17", () => I18N.Say(mail)),
            MakeRow("^clue_title0009", () => I18N.Say(chatAccount)));
    }

    /// <summary>Makes a row that is as high as its text, with the caption at the left and a line below.</summary>
    static SceneObject MakeRow(string captionText, Func<string> value)
    {
        const float captionWidth = 170;
        var text = Paragraph("", 24, Brand.Ink, spacing: 1.1f).Saying(value);
        // Caption and underline are left out of the layout, so the text alone sets the height of
        // the row and a long value pushes the next row down.
        var caption = OneLine(captionText, 20, Brand.Soft).Object.With(new LayoutIgnored());
        var underline = Rule(Brand.Line).Object.With(new LayoutIgnored());
        // The left padding keeps the text clear of the caption, which is 10 narrower than this
        // space.
        var layout = new LayoutGroup { Stretches = true, Left = captionWidth, Bottom = 10 };
        return new SceneObject("row").With(layout).WithChildren(
            text,
            caption.FromTopLeft(0, 3, captionWidth - 10, 30),
            underline.AlongBottom(height: 1));
    }
}
