using static Game.Theme;

namespace Game;

/// <summary>The site of the Wishing Loop, where people swap things and post wishes. "While true" is a loop without end.</summary>
public sealed class BrowserWhileTrue : Component
{
    const float Breadth = 1080, Gap = 20, NoteWidth = (Breadth - Gap) / 2, NoteHeight = 132, NoteMargin = 28;

    static readonly Palette brand = new(Ground: new(0xFFF6F2FF), Sheet: new(0xFFFFFFFF), Line: new(0xFFDCD3F4),
        Ink: new(0xFF2B2152), Soft: new(0xFF6A5F92), Accent: new(0xFF99302B));
    static readonly SKColor[] papers = [new(0xFFFFE3DF), new(0xFFFFF1CC), new(0xFFDDF3E9), new(0xFFE9E3FF)];

    static readonly string[] wishers =
        ["Oda_71", "MaryRS", "bo_11", "nightcook", "room_211", "exam_eve", "last_dumpling", "third_shift", "ORZ", "NinePM"];

    /// <summary>Raised with true when the wishes are shown, with false when the things to swap are.</summary>
    event Action<bool>? ViewChanged;

    /// <summary>The notes of people who offer things to swap.</summary>
    readonly SceneObject swapOffers;

    /// <summary>The wishes, with a tab for those that came true.</summary>
    readonly SceneObject wishBoard;
    readonly ScrollView scroll;

    /// <summary>The tabs above the wishes, each with the wishes that it shows.</summary>
    readonly List<(Text Text, SceneObject Underline, SceneObject Wishes)> tabs = [];

    [Template("Browser/" + SiteName.WishingLoop)]
    BrowserWhileTrue()
    {
        var offerNotes = NumberedKeys("^c5_swap", 4).Select((text, index) => MakeNote(text, color: index + 1));
        swapOffers = MakePapers(offerNotes);
        wishBoard = MakeWishBoard();
        var closedNotice = WebNotice(brand, "^c5_wish_closed", "^loop_close", radius: 28);
        SceneObject[] sections =
        [
            MakeFront().At(0, 0, PageBreadth, 320),
            MakeViewButtons(wish: () => closedNotice.Active = true).At(0, 0, Breadth, 60),
            swapOffers,
            wishBoard,
        ];
        scroll = this.BuildWebPage(brand, head: null, spacing: 30, sections, top: 0);
        this.WithChildren(closedNotice);
    }

    /// <param name="on">True for the wishes, false for the things to swap.</param>
    void ShowWishes(bool on)
    {
        swapOffers.Active = !on;
        wishBoard.Active = on;
        ViewChanged?.Invoke(on);
    }

    /// <summary>Shows the wishes of one tab, and underlines it.</summary>
    void ShowTab(int chosen)
    {
        foreach (var (i, (text, underline, wishes)) in tabs.Index())
        {
            var isChosen = i == chosen;
            text.Color = isChosen ? brand.Accent : brand.Soft;
            underline.Active = isChosen;
            wishes.Active = isChosen;
        }
        scroll.ScrollToTop();
    }

    protected override void Started()
    {
        ShowWishes(false);
        ShowTab(0);
    }

    // --- top of the page ---------------------------------------------------------------------------------------

    static SceneObject MakeFront()
    {
        var name = OneLine("^loop_name", 54, SKColors.White, TextAlign.Center, font: "serif");
        return PictureBehind(Picture("Browser/wishes", Framing.Cover),
            name.At(0, 24, 760, 76),
            OneLine("^loop_slogan", 24, new(0xFFE9E3FF), TextAlign.Center).At(0, -30, 760, 36));
    }

    /// <param name="wish">Called when the player wants to post a wish.</param>
    SceneObject MakeViewButtons(Action wish) => Group("views",
        MakeViewButton("^loop_swap", opensWishes: false).Name("btnJiaoyiBox").FromLeft(0, 190, 56),
        MakeViewButton("^loop_wishes", opensWishes: true).Name("btnXuyuanBox").FromLeft(210, 190, 56),
        MainButton("^loop_wish", wish, "lamp", brand).Name("btnXuyuan").FromRight(0, 250, 56));

    /// <summary>Makes the button of a view: filled while the view is open, otherwise outlined.</summary>
    /// <param name="opensWishes">True if the view has the wishes, false if it has the things to swap.</param>
    SceneObject MakeViewButton(string text, bool opensWishes)
    {
        var ground = new Panel { Radius = 28, Border = brand.Ink, BorderWidth = 2 };
        var label = OneLine(text, Body, brand.Ink, TextAlign.Center, bold: true);
        var button = new Button { Face = ground };
        button.Clicked += () => ShowWishes(opensWishes);
        ViewChanged += showsWishes =>
        {
            var isOpen = showsWishes == opensWishes;
            if (isOpen) button.SetColors(brand.Ink, hovered: brand.Ink, pressed: brand.Ink);
            else button.SetColors(brand.Ground, hovered: brand.Line, pressed: brand.Line);
            label.Color = isOpen ? SKColors.White : brand.Ink;
        };
        return new SceneObject("view").With(ground).With(button).WithChildren(label.Fill(left: 12, right: 12));
    }

    // --- wishes ------------------------------------------------------------------------------------------------

    /// <summary>Makes the wishes behind two tabs: all, and those that came true.</summary>
    SceneObject MakeWishBoard()
    {
        var wishes = MakePapers(wishers.Select(MakeWish));
        var fulfilledNotes = NumberedKeys("^c5_true", 3).Select((text, index) => MakeNote(text, color: index + 2));
        var fulfilled = MakePapers(fulfilledNotes);
        var tabBar = Group("tabs",
            AddTab("^loop_tab1", wishes),
            AddTab("^loop_tab2", fulfilled));
        return Stack(Breadth, 24, tabBar.At(0, 0, Breadth, 50), wishes, fulfilled).Name("pinglun");
    }

    /// <summary>Makes a tab that shows these wishes.</summary>
    SceneObject AddTab(string name, SceneObject wishes)
    {
        const float step = 200;
        var index = tabs.Count;
        var text = OneLine(name, 24, brand.Soft, TextAlign.Center, bold: true);
        var underline = Block(brand.Accent, radius: 2).Name("Image");
        tabs.Add((text, underline.Object, wishes));
        return new SceneObject("wishTab" + index).OnClick(() => ShowTab(index)).FromLeft(index * step, 190, 48).WithChildren(
            text.Fill(),
            underline.AlongBottom(height: 4, sides: 20));
    }

    /// <summary>Lays out papers in pairs.</summary>
    static SceneObject MakePapers(IEnumerable<SceneObject> notes) =>
        Stack(Breadth, Gap, notes.Chunk(2).Select(pair => Beside(Gap, pair)));

    /// <summary>Makes a slip of coloured paper.</summary>
    /// <param name="color">Number of the paper's colour; after the last one they begin again.</param>
    /// <param name="footHeight">Space below the text, for other lines.</param>
    static SceneObject MakeNote(string text, int color, float height = NoteHeight, float footHeight = 0) =>
        Block(papers[color % papers.Length], radius: 14).Name("note").At(0, 0, NoteWidth, height).WithChildren(
            Label(text, 24, brand.Ink).Fill(left: NoteMargin, top: 14, right: NoteMargin, bottom: 14 + footHeight));

    /// <summary>Makes a wish with the name of its author, and below it an answer if there is one.</summary>
    static SceneObject MakeWish(string author, int index)
    {
        const float nameHeight = 30;
        var key = $"^c5_wish{index + 1:00}";
        var isAnswered = author == "NinePM";       // the only wish with an answer
        var answerHeight = isAnswered ? 58 : 0;
        var name = OneLine(author, Small, brand.Soft, bold: true);
        var height = NoteHeight + answerHeight;
        var footHeight = nameHeight + answerHeight;     // what is below the wish
        var note = MakeNote(key, color: index, height, footHeight);
        note.WithChildren(name.AlongBottom(bottom: 14 + answerHeight, height: 28, sides: NoteMargin));
        if (!isAnswered) return note;
        return note.WithChildren(
            OneLine("bo_11", Small, brand.Soft, bold: true).FromBottomLeft(60, 14, 110, 28),
            OneLine(key + "_reply", Body, brand.Ink).AlongBottom(bottom: 12, height: 32, left: 170, right: 36));
    }
}
