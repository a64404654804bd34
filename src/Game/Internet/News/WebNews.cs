using static Game.Theme;

namespace Game;

/// <summary>An article in the browser.</summary>
public sealed class WebNews : Component
{
    const float ColumnWidth = 740, AdWidth = 272, Gap = 48, WideColumnWidth = 940, BannerHeight = 200;

    // The number of the article decides who advertises beside it.
    static readonly string[] advertisers = ["lampkin", "defoss", "brightstep"];

    readonly SceneObject content = new SceneObject("content").With(new LayoutGroup { Stretches = true, Spacing = 26 });
    ArticleRow Article { get; set; } = null!;
    Publisher publisher = null!;

    /// <summary>True if nothing is beside the article, which is then wide and low.</summary>
    bool IsWide => !publisher.Advertises;

    float MainWidth => IsWide ? WideColumnWidth : ColumnWidth;

    [Sample]
    static void Sample() =>
        Samples.OpenBrowser().OpenPage(Samples.Page(page => page.Kind == PageKind.Article), asOwner: false);

    [Sample(":large")]
    static void Large()
    {
        Sample();
        Samples.Wait(1);
        Windows.Find<NewBrowserDialog>()!.currenttab!.Page.Get<WebNews>()!.Enlarge();
    }

    [Template("Browser/web_news")]
    WebNews() { }

    /// <param name="address">Address of the page, which tells its publisher.</param>
    public void Init(ArticleRow article, string address)
    {
        Article = article;
        publisher = Publisher.ForAddress(address);
        FillArticle();
        content.At(0, 0, MainWidth, 0);
        SceneObject[] sections = [publisher.Masthead(), IsWide ? content : MakeColumns()];
        Object.Add(WebPage(publisher.Brand, head: null, spacing: 28, sections, top: 0).Fill());
    }

    /// <summary>Makes two columns: the article, and an advertisement beside it.</summary>
    SceneObject MakeColumns() =>
        Beside(Gap, content, MakeAdvertisement()).At(0, 0, ColumnWidth + Gap + AdWidth, 0);

    /// <summary>Rebuilds the article, so that it shows the clues taken from its enlarged copy.</summary>
    public void RefreshContent()
    {
        content.DestroyChildren();
        FillArticle();
    }

    void FillArticle()
    {
        var brand = publisher.Brand;
        var title = Paragraph(Article.title, 40, brand.Ink, bold: publisher.Font == "sans", font: publisher.Font, spacing: 1.05f);
        var date = MakeDate().At(0, 0, 0, 36);
        var isDateAtEnd = IsWide;
        content.Add(title.Name("txt_title"));
        if (!isDateAtEnd) content.Add(date);
        if (MakePhotograph() is { } photograph) content.Add(photograph);
        content.Add(MakeText());
        if (isDateAtEnd) content.Add(date);
    }

    /// <summary>Makes the line with the date, and the button that enlarges the article.</summary>
    SceneObject MakeDate()
    {
        var date = OneLine(Article.newsTime, Small, publisher.Brand.Soft);
        var zoomButton = IconButton("search", Enlarge, brand: publisher.Brand).Tooltip("^zoom", Game.Side.Left);
        return Group("date",
            date.Name("txt_time").Fill(right: 60),
            zoomButton.Name("btn_zoom").Pin(1, 0.5f));
    }

    SceneObject? MakePhotograph()
    {
        var name = Article.picname.TrimStart('#');
        var hasPhotograph = name is not ("" or "0");
        if (!hasPhotograph) return null;
        var picture = CluePicture("News/" + name, Framing.Cover);
        if (picture.Object.Get<Image>()!.Sprite is not { } sprite) return null;
        var height = IsWide ? BannerHeight : MainWidth * sprite.Height / sprite.Width;
        return picture.Name("img_news0").At(0, 0, MainWidth, height);
    }

    SceneObject MakeText()
    {
        var passages = Passages(Passage.Of(Article), publisher.Brand, MainWidth, "News/", 24, spacing: IsWide ? 1.15f : 1.4f);
        return Stack(MainWidth, spacing: IsWide ? 20 : 26, passages);
    }

    /// <summary>Shows an enlarged copy of the article above everything else.</summary>
    void Enlarge()
    {
        const float margin = 48;
        var width = MainWidth + 2 * margin;
        // Clues that are taken from the copy are then marked as taken in the article, too.
        ScalePanel.Open(width, copy: MakeCopy, onClose: RefreshContent);

        SceneObject MakeCopy()
        {
            var copy = new WebNews { Article = Article, publisher = publisher };
            copy.FillArticle();
            var paper = new Panel { Color = publisher.Brand.Ground, Radius = 6 };
            var layout = new LayoutGroup { Left = margin, Right = margin, Top = 44, Bottom = 56 };
            return PageCard(paper, width, layout, copy.content.At(0, 0, MainWidth, 0)).Name("sheet");
        }
    }

    SceneObject MakeAdvertisement()
    {
        const float margin = 20;
        var brand = publisher.Brand;
        var advertiser = advertisers[Article.ID % advertisers.Length];
        var layout = new LayoutGroup { Stretches = true, Left = margin, Right = margin, Top = 12, Bottom = 28, Spacing = 18 };
        return PageCard(BorderedSheet(brand), AdWidth, layout,
            OneLine("^ad", Small, brand.Soft).At(0, 0, 0, 26),
            Avatar(advertiser, 12).At(0, 0, 0, AdWidth - 2 * margin),
            Logo(advertiser).At(0, 0, 0, 52),
            Paragraph("^ad_" + advertiser, Body, brand.Ink, TextAlign.Top)).Name("AD01");
    }
}
