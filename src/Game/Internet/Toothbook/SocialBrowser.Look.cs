/*
 * Builds the visible parts of a profile page: a top bar, a cover with the owner's details, and
 * three columns with the posts in the middle. Init stores the account and the isowner flag and
 * then calls Build, which reads both, so nothing here that depends on them may run earlier. Most
 * of the page is made once; only the bar is refilled later, through ShowBar, when the page is
 * enabled again. The fields for the notice, the click shield and the live button are kept because
 * the other methods of the class switch them on and off after the page is built.
 */
using static Game.Theme;
using static Game.Toothbook;

namespace Game;

partial class SocialBrowser
{
    /// <summary>
    /// Breadth is the three columns with their two gaps: 612 + 2 * (252 + 20) = 1156.
    /// </summary>
    const float SideWidth = 252, Gap = 20, PostsWidth = 612, Breadth = PostsWidth + 2 * (SideWidth + Gap);
    const float CoverHeight = 132, FaceSize = 156;

    /// <summary>
    /// Indexed by the owner's ID modulo the length, so a page keeps its colour. Adding or removing
    /// an entry recolours existing pages.
    /// </summary>
    static readonly SKColor[] covers =
        [new(0xFF2E8FE0), new(0xFF3C9C93), new(0xFF7E70C4), new(0xFFD27C54), new(0xFF5B86A8), new(0xFFB8618A)];

    /// <summary>
    /// One notice serves all the related people: a click on any of them shows it, and Disabled
    /// hides it.
    /// </summary>
    readonly SceneObject noAccessNotice = WebNotice(Brand, "^social_noway", "^btn_ok", radius: 14);
    /// <summary>
    /// The group stays in the page for good while ShowBar replaces its content.
    /// </summary>
    readonly SceneObject bar = Group("bar");

    /// <summary>Keeps the player from taking clues until a call begins.</summary>
    readonly SceneObject clickShield = new Area().Name("zhedang");

    /// <summary>Leads to the owner's live show. Visible while the show can be entered.</summary>
    readonly SceneObject live;

    /// <summary>The list of posts.</summary>
    public SceneObject discussPanel { get; } =
        new SceneObject("discussPanel").With(new LayoutGroup { Spacing = 20, Stretches = true });

    /// <summary>
    /// Null until Build has made the page, because the scroll view comes from WebPage.
    /// </summary>
    public ScrollView scrollRect { get; private set; } = null!;

    [Sample]
    static void Sample() =>
        Samples.OpenBrowser().OpenPage(Samples.Page(page => page.Kind == PageKind.Profile), asOwner: false);

    [Sample(":owner", After = 4)]
    static void Own() => Samples.OpenBrowser().OpenPage(Samples.Page(page => page.Kind == PageKind.Profile), asOwner: true);

    /// <summary>
    /// No account is known yet, so Owner is still null here. What depends on it waits for Build.
    /// </summary>
    [Template("Browser/browser_social")]
    SocialBrowser()
    {
        // Made here without regard to the account; MakeProfile decides whether it is shown.
        live = MainButton("^social_live", GoToShow, "play", Brand with { Accent = new(0xFFD8323C) });
        Object.With(new Panel { Color = Brand.Ground });
    }

    /// <summary>
    /// Must run only once, since a second run would add the same bar, post list and live button
    /// again. Init ensures this by returning early if the page is built.
    /// </summary>
    void Build()
    {
        // For a locked page, visitors get a single notice in place of the posts. The columns at
        // the sides are made either way.
        if (IsLocked) discussPanel.Add(MakeLockNotice().At(0, 0, 0, 260));
        else ListPosts();
        ShowBar();
        var columns = Beside(Gap,
            Column(20, MakeAbout(), Paragraph("^toothbook_smallprint", Small, Brand.Soft)).At(0, 0, SideWidth, 0),
            discussPanel.At(0, 0, PostsWidth, 0),
            Column(20, MakeRelated(), MakeCard("^social_likes", Likes.Ids().Select(MakeLike))).At(0, 0, SideWidth, 0));
        SceneObject[] sections =
        [
            MakeProfile().At(0, 0, PageBreadth, CoverHeight + 100),
            columns.At(0, 0, Breadth, 0),
        ];
        var page = WebPage(Brand, bar.At(0, 0, 0, HeadHeight), spacing: 24, sections, top: 0);
        // The notice is a sibling of the page, not part of its scrolled content, so it stays in
        // place however far the player has scrolled.
        this.WithChildren(page.Fill(), noAccessNotice);
        scrollRect = page.GetBelow<ScrollView>().First();
        // Inside the scroll view, so that the mouse wheel still scrolls the page.
        scrollRect.Object.Add(clickShield.Fill().Hide());
    }

    /// <summary>
    /// Posts chooses between the newer and the older column of the account, depending on the
    /// chapter.
    /// </summary>
    void ListPosts()
    {
        // The index counts the ids, not the posts that are found: if the second of three ids has
        // no row, the items are named socialitem0 and socialitem2.
        foreach (var (i, id) in Posts.Index())
        {
            var post = Tables.Posts.GetValueOrDefault(id);
            if (post is not null) discussPanel.Add(new SocailItem1(post, isowner, PostsWidth).Name("socialitem" + i));
        }
    }

    // --- top bar -----------------------------------------------------------------------------------------------

    /// <summary>Rebuilds the top bar, which shows who is logged in.</summary>
    void ShowBar()
    {
        // Enabled calls this method again whenever the player returns to the tab, so the old
        // content has to go first.
        bar.DestroyChildren();
        var content = isowner ? MakeOwnerBar() : MakeVisitorBar();
        bar.Add(content.Fill());
    }

    /// <summary>Makes the top bar for visitors, with the account to which the player is logged in, if there is one.</summary>
    SceneObject MakeVisitorBar()
    {
        // The opened accounts are ids in text form. Ids without a row become null and are dropped
        // by OfType; of the rest, the last one counts. With "3" and "7" opened, the bar shows
        // account 7.
        var guest = playerdata.opened.Select(Tables.Accounts.GetValueOrDefault).OfType<Account>().LastOrDefault();
        if (guest is null)
        {
            var loginButton = MainButton("^toothbook_login", Login, "person", Brand);
            return Head(loginButton.Name("btn_login").FromRight(0, 190, 44));
        }
        // Shares its handler with the other two buttons of the bar. Login goes by isowner, not by
        // the button: a visitor gets the login page with a way back to this tab.
        var switchButton = Button("^toothbook_switch", Login, "person", Brand);
        return MakeAccountBar(guest, switchButton.Name("btn_login"));
    }

    /// <summary>
    /// Here isowner is true, so Login removes the account from the opened ones and discards this
    /// tab before it opens the login page.
    /// </summary>
    SceneObject MakeOwnerBar() => MakeAccountBar(Owner, Button("^toothbook_logout", Login, "leave", Brand).Name("btn_logout"));

    /// <summary>Makes the top bar with an account, and a button to leave or change it.</summary>
    static SceneObject MakeAccountBar(Account account, Button button) => Head(
        OneLine(account.nickname, Body, Brand.Ink, TextAlign.Right, bold: true).FromRight(236, 260, 40),
        Face(account.avatar, 44).FromRight(180),
        button.FromRight(0, 164, 44));

    // --- profile -----------------------------------------------------------------------------------------------

    /// <summary>Makes the cover with the owner's face, name, number and motto.</summary>
    SceneObject MakeProfile()
    {
        // The margin is what remains at each side when Breadth is centred in the page. The text
        // starts 32 to the right of the face.
        const float margin = (PageBreadth - Breadth) / 2, textX = margin + FaceSize + 32;
        // With a cover of 132 and a face of 156, the face starts at 132 - 78 = 54 and ends at 210,
        // within the 232 that Build reserves for the profile.
        const float faceTop = CoverHeight - FaceSize / 2, faceBorder = 5;       // half of the face is over the cover
        // The remainder picks one of six colours: an ID of 8 gives index 2. A negative ID would
        // give an index outside the array.
        var cover = Block(covers[Owner.ID % covers.Length]);
        cover.WithChildren(Picture("Browser/smiles", Framing.Cover).Fill());
        var face = new Panel { Color = Brand.Sheet, Radius = FaceSize * 0.3f, Shadow = 12, TakesPointer = false };
        // The picture is 156 - 2 * 5 = 146 wide, so a rim of the panel's own colour shows around
        // it.
        face.WithChildren(Face(Owner.avatar, FaceSize - 2 * faceBorder).Name("img_avatar"));
        // The name and the number take their clues from separate columns, and a rule of the story
        // may replace such a clue with others.
        var nameLine = MakeClueLine(Owner.nickname, clueColumn: Owner.nick_clueID);
        var name = ClueParagraph(nameLine, Brand, 34, spacing: 1.1f, bold: true);
        var userNumber = Owner.user.WithoutPointZero();        // the table may store 500311 as "500311.0"
        var numberLine = MakeClueLine(userNumber, clueColumn: Owner.clueID);
        var number = ClueParagraph(numberLine, Brand with { Ink = Brand.Soft }, Body, spacing: 1.1f);
        // No clue is passed along, unlike for the name and number: a clue in the motto is part of
        // its text, where MottoClue also finds it.
        var motto = ClueParagraph(new Passage(Owner.sign), Brand, Body, spacing: 1.1f);
        motto.WrapAt(560);       // as wide as its text, up to this width
        // Frame only switches the button off, once the show is over, so this line alone decides
        // whether it appears at all.
        live.Active = IsOnAir;
        return Group("profile",
            cover.AlongTop(height: CoverHeight),
            face.FromTopLeft(margin, faceTop, FaceSize, FaceSize),
            name.Name("txt_nickname").FromTopLeft(textX, CoverHeight + 14, 640, 0),
            number.Name("txt_id").FromTopLeft(textX, CoverHeight + 60, 300, 0),
            motto.Name("txt_sign").FromTopRight(margin, CoverHeight + 62),
            live.Name("btn_live").FromTopRight(margin, CoverHeight + 12, 290, 44));
    }

    // --- cards at the sides ------------------------------------------------------------------------------------

    static SceneObject MakeCard(string title, params IEnumerable<SceneObject> content)
    {
        var paper = new Panel { Color = Brand.Sheet, Radius = 14, Border = Brand.Line };
        var layout = new LayoutGroup { Stretches = true, Left = 18, Right = 14, Top = 16, Bottom = 20, Spacing = 14 };
        var heading = OneLine(title, Body, Brand.Ink, bold: true);
        // The heading comes first because the layout stacks the children in order. Content given
        // as a query is only evaluated here.
        return new SceneObject("card").With(paper).With(layout).WithChildren([heading.At(0, 0, 0, 30), .. content]);
    }

    /// <summary>Makes a row of a card: a picture beside lines of text.</summary>
    static SceneObject MakeRow(string name, SceneObject picture, params SceneObject[] lines) =>
        new SceneObject(name).With(new LayoutGroup { Stretches = true, Left = 36 })
            .WithChildren(picture.With(new LayoutIgnored()))
            .WithChildren(lines);

    SceneObject MakeAbout() => MakeCard("^social_about",
        MakeFact("heart", "^social_hobby", Owner.hobby),
        MakeFact("clock", "^social_profession", Owner.profession),
        MakeFact("home", "^social_address", Owner.address));

    static SceneObject MakeFact(string icon, string label, string value) => MakeRow("row",
        Icon(icon, 22, Brand.Accent).FromTopLeft(0, 4),
        OneLine(label, Small, Brand.Soft).At(0, 0, 0, 26),
        MakeTightParagraph(value, Body, Brand.Ink));

    /// <summary>Makes the list of related people. Their pages can't be opened.</summary>
    SceneObject MakeRelated()
    {
        // Three lists of the same length, such as "lisa;edwin".
        var faces = Owner.related_avatar.Ids();
        // Entries belong together by position. Zip stops at the shortest list, so with three faces
        // but two names the third person is left out.
        var names = Owner.related_nickname.Ids();
        var relations = Owner.related_introduce.Ids();
        IEnumerable<(string Face, string Name, string Relation)> people = faces.Zip(names, relations);
        return MakeCard("^social_related", people.Select(person => MakePerson(person.Face, person.Name, person.Relation)));
    }

    SceneObject MakePerson(string face, string name, string relation)
    {
        // The face spans from -3 to 25, which keeps it clear of the text that MakeRow starts at
        // 36. The relation stands above the name.
        var person = MakeRow("related",
            Face(face, 28).FromTopLeft(-3, 3),
            MakeTightParagraph(relation, Small, Brand.Soft),
            MakeTightParagraph(name, Body, Brand.Ink));
        return person.OnClick(() => noAccessNotice.Active = true);
    }

    static SceneObject MakeLike(string like) => MakeRow("like",
        Icon("heart", 20, new(0xFFE0587A)).FromTopLeft(0, 5),
        MakeTightParagraph(like, Body, Brand.Ink));

    /// <summary>Makes a paragraph with narrow line spacing.</summary>
    static Text MakeTightParagraph(string words, float size, SKColor color) => Paragraph(words, size, color, spacing: 1.05f);

    // --- notices -----------------------------------------------------------------------------------------------

    static SceneObject MakeLockNotice() =>
        new Panel { Color = Brand.Sheet, Radius = 14, Border = Brand.Line }.Name("img_lock").WithChildren(
            Icon("lock", 56, Brand.Soft).At(0, 36),
            Label("^social_locked", Title, Brand.Soft, TextAlign.Center).At(0, -44, PostsWidth - 60, 48));

    /// <summary>Covers the page with a welcome to its owner.</summary>
    SceneObject ShowGreeting()
    {
        // Starts empty because the text needs an argument: the next line passes the nickname,
        // itself put through I18N, to the welcome text.
        var words = OneLine("", Theme.Head, SKColors.White, TextAlign.Center, bold: true);
        words.SetText("^toothbook_welcome", I18N.Say(Owner.nickname));
        var tooth = Picture("Browser/toothbook").Object;
        var greeting = new Panel { Color = Sky }.Name("welcome_back").WithChildren(
            tooth.At(0, 60, 180, 180),
            words.At(0, -90, 1000, 60)).Object;
        // StartWelcome adds the greeting before the page exists. Build adds its children later,
        // which is why the greeting is then brought to the front.
        Object.Add(greeting.Fill());
        // The tooth has to start at scale zero for the next line to let it grow to full size in
        // half a second, slightly overshooting on the way.
        tooth.Scale = default;
        tooth.ScaleTo(1, 0.5f).With(Eases.OutBack);
        // The caller owns the greeting from here on: StartWelcome fades it out and destroys it.
        return greeting;
    }
}
