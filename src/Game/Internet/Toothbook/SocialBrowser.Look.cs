using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;
using static Game.Toothbook;

namespace Game;

partial class SocialBrowser
{
    const float SideWidth = 252, Gap = 20, PostsWidth = 612, Breadth = PostsWidth + 2 * (SideWidth + Gap), CoverHeight = 132, FaceSize = 156;

    static readonly SKColor[] covers = [new(0xFF2E8FE0), new(0xFF3C9C93), new(0xFF7E70C4), new(0xFFD27C54), new(0xFF5B86A8), new(0xFFB8618A)];

    readonly SceneObject noAccessNotice = WebNotice(Brand, "^social_noway", "^btn_ok", radius: 14);
    SceneObject clickShield = null!, live = null!, bar = null!;

    /// <summary>The list of posts.</summary>
    public SceneObject discussPanel { get; private set; } = null!;

    public ScrollView scrollRect { get; private set; } = null!;

    [Sample]
    static void Sample() =>
        Samples.OpenBrowser().AddNewPanel(Samples.Page(page => page.Kind == PageKind.Profile), asOwner: false);

    [Sample(":owner", After = 4)]
    static void Own() => Samples.OpenBrowser().AddNewPanel(Samples.Page(page => page.Kind == PageKind.Profile), asOwner: true);

    [Template("Browser/browser_social")]
    static SceneObject Look() =>
        new SceneObject("browser_social").With(new Panel { Color = Brand.Ground }).With(new SocialBrowser());

    void Build()
    {
        discussPanel = new SceneObject("discussPanel").With(new LayoutGroup { Spacing = 20, Stretches = true }).At(0, 0, PostsWidth, 0);
        if (IsLocked) discussPanel.WithChildren(LockNotice());
        else ListPosts();

        var columns = Beside(Gap,
            Column(20,
                About(),
                Paragraph("^toothbook_smallprint", Small, Brand.Soft)).At(0, 0, SideWidth, 0), discussPanel,
            Column(20,
                Related(),
                Liked()).At(0, 0, SideWidth, 0)).At(0, 0, Breadth, 0);
        bar = Group("bar").At(0, 0, 0, HeadHeight);
        ShowBar();
        var page = WebPage(Brand, bar, spacing: 24, [Profile(), columns], top: 0);
        scrollRect = page.GetBelow<ScrollView>().First();
        clickShield = new Area().Name("zhedang").Fill().Hide();
        Object.WithChildren(page.Fill(), noAccessNotice);
        scrollRect.Object.Add(clickShield);     // inside the scroll view, so that the mouse wheel still scrolls the page
    }

    void ListPosts()
    {
        foreach (var (i, id) in Posts.Index())
            if (Tables.Posts.TryGetValue(id, out var post))
                discussPanel.WithChildren(SocailItem1.Make(post, isowner, PostsWidth).Name("socialitem" + i));
    }

    void ShowBar()
    {
        bar.DestroyChildren();
        bar.Add((isowner ? OwnerBar() : VisitorBar()).Fill());
    }

    /// <summary>The top bar for visitors. It shows the account to which the player is logged in, if there is one.</summary>
    SceneObject VisitorBar()
    {
        var guest = playerdata.opened.Select(Tables.Accounts.GetValueOrDefault).OfType<Account>().LastOrDefault();
        if (guest is not null) return AccountBar(guest, Button("^toothbook_switch", Login, "person", Brand).Name("btn_login"));
        return Head(MainButton("^toothbook_login", Login, "person", Brand).Name("btn_login").FromRight(0, 190, 44));
    }

    SceneObject OwnerBar() => AccountBar(data14, Button("^toothbook_logout", Login, "leave", Brand).Name("btn_logout"));

    /// <summary>The top bar with an account, and a button to leave or change it.</summary>
    static SceneObject AccountBar(Account account, Button button)
    {
        var name = OneLine(account.nickname, Body, Brand.Ink, TextAlign.Right, bold: true);
        return Head(name.FromRight(236, 260, 40), Face(account.avatar, 44).FromRight(180), button.FromRight(0, 164, 44));
    }

    /// <summary>The cover with the owner's face, name, number and motto.</summary>
    SceneObject Profile()
    {
        const float margin = (PageBreadth - Breadth) / 2, textX = margin + FaceSize + 32;
        var cover = Block(covers[data14.ID % covers.Length]).AlongTop(height: CoverHeight).WithChildren(Picture("Browser/smiles", Framing.Cover).Fill());
        var face = new Panel { Color = Brand.Sheet, Radius = FaceSize * 0.3f, Shadow = 12, TakesPointer = false }.FromTopLeft(margin, CoverHeight - 78, FaceSize, FaceSize)
            .WithChildren(Face(data14.avatar, FaceSize - 10).Name("img_avatar"));
        var name = ClueParagraph(ProfileLine(data14.nickname, data14.nick_clueID), Brand, 34, 1.1f, bold: true).Name("txt_nickname");
        var number = ClueParagraph(ProfileLine(data14.user.WithoutPointZero(), data14.clueID), Brand with { Ink = Brand.Soft }, Body, 1.1f).Name("txt_id");
        return Group("profile",
            cover,
            face,
            name.FromTopLeft(textX, CoverHeight + 14, 640, 0),
            number.FromTopLeft(textX, CoverHeight + 60, 300, 0),
            Motto().Name("txt_sign").FromTopRight(margin, CoverHeight + 62),
            OnAir().FromTopRight(margin, CoverHeight + 12)).At(0, 0, PageBreadth, CoverHeight + 100);
    }

    /// <summary>Creates a button that leads to the owner's live show, visible while the show can be entered.</summary>
    SceneObject OnAir()
    {
        live = MainButton("^social_live", GoToShow, "play", Brand with { Accent = new(0xFFD8323C) }).At(0, 0, 290, 44).Name("btn_live");
        live.Active = IsOnAir;
        return live;
    }

    /// <summary>Creates the owner's motto, which can contain a clue.</summary>
    MultiplyText Motto()
    {
        var motto = ClueParagraph(new(data14.sign), Brand, Body, 1.1f);
        motto.AudoWidth(560);
        return motto;
    }

    static SceneObject SideCard(string title, params IEnumerable<SceneObject> content) =>
        new SceneObject("card").With(new Panel { Color = Brand.Sheet, Radius = 14, Border = Brand.Line })
            .With(new LayoutGroup { Stretches = true, Left = 18, Right = 14, Top = 16, Bottom = 20, Spacing = 14 })
            .WithChildren([OneLine(title, Body, Brand.Ink, bold: true).At(0, 0, 0, 30), .. content]);

    SceneObject About()
    {
        static SceneObject Row(string icon, string label, string value) =>
            new SceneObject("row").With(new LayoutGroup { Stretches = true, Left = 36 })
            .WithChildren(
                Icon(icon, 22, Brand.Accent).FromTopLeft(0, 4).Object.With(new LayoutIgnored()),
                OneLine(label, Small, Brand.Soft).At(0, 0, 0, 26),
                TightParagraph(value, Body, Brand.Ink));
        return SideCard("^social_about",
            Row("heart", "^social_hobby", data14.hobby), Row("clock", "^social_profession", data14.profession),
            Row("home", "^social_address", data14.address));
    }

    /// <summary>Creates the list of related people. Their pages can't be opened.</summary>
    SceneObject Related()
    {
        // Three lists of the same length, such as "lisa;edwin".
        string[] faces = data14.related_avatar.Ids(), names = data14.related_nickname.Ids(), relations = data14.related_introduce.Ids();
        return SideCard("^social_related", faces.Zip(names, relations).Select(Person));

        SceneObject Person((string Face, string Name, string Relation) person) =>
            new SceneObject("related").With(new LayoutGroup { Stretches = true, Left = 36 }).OnClick(() => noAccessNotice.Active = true)
                .WithChildren(
                    Face(person.Face, 28).FromTopLeft(-3, 3).Object.With(new LayoutIgnored()),
                    TightParagraph(person.Relation, Small, Brand.Soft),
                    TightParagraph(person.Name, Body, Brand.Ink));
    }

    /// <summary>Creates a paragraph with narrow line spacing.</summary>
    static Text TightParagraph(string words, float size, SKColor color)
    {
        var lines = Paragraph(words, size, color);
        lines.Style = lines.Style with { LineSpacing = 1.05f };
        return lines;
    }

    SceneObject Liked() =>
        SideCard("^social_likes", Likes.Ids().Select(like => new SceneObject("like").With(new LayoutGroup { Stretches = true, Left = 36 })
        .WithChildren(
            Icon("heart", 20, new(0xFFE0587A)).FromTopLeft(0, 5).Object.With(new LayoutIgnored()),
            TightParagraph(like, Body, Brand.Ink))));

    static SceneObject LockNotice() =>
        new Panel { Color = Brand.Sheet, Radius = 14, Border = Brand.Line }.Name("img_lock").At(0, 0, 0, 260)
        .WithChildren(
            Icon("lock", 56, Brand.Soft).At(0, 36),
            Label("^social_locked", Title, Brand.Soft, TextAlign.Center).At(0, -44, PostsWidth - 60, 48));

    /// <summary>Covers the page with a welcome to its owner.</summary>
    SceneObject Greeting()
    {
        var words = Label("", Theme.Head, SKColors.White, TextAlign.Center, bold: true, wrap: false);
        words.SetText("^toothbook_welcome", I18N.Say(data14.nickname));
        var tooth = Picture("Browser/toothbook").At(0, 60, 180, 180).Object;
        var greeting = new Panel { Color = Sky }.Name("welcome_back").Fill().WithChildren(tooth, words.At(0, -90, 1000, 60)).Object;
        tooth.Scale = default;
        tooth.ScaleTo(1, 0.5f).With(Eases.OutBack);
        Object.Add(greeting);
        return greeting;
    }
}
