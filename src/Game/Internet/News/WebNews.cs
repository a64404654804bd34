using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>An article in the browser.</summary>
public sealed class WebNews : Component
{
    const float ColumnWidth = 740, AdWidth = 272, Gap = 48, WideColumnWidth = 940, BannerHeight = 200;

    // The number of the article decides who advertises beside it.
    static readonly string[] advertisers = ["lampkin", "defoss", "brightstep"];

    ArticleRow data13 = null!;
    Publisher publisher = null!;
    SceneObject content = null!;

    /// <summary>
    /// True if nothing is beside the article. It is then wide and low: with little
    /// space between its lines, a flat photograph, and the date at its end.
    /// </summary>
    bool IsWide => !publisher.Advertises;

    float MainWidth => IsWide ? WideColumnWidth : ColumnWidth;

    [Sample]
    static void Sample() =>
        Samples.OpenBrowser().AddNewPanel(Samples.Page(page => page.Kind == PageKind.Article), asOwner: false);

    [Sample(":large")]
    static void Large()
    {
        Sample();
        Samples.Wait(1);
        Windows.Find<NewBrowserDialog>()!.currenttab!.Page.Get<WebNews>()!.Enlarge();
    }

    [Template("Browser/web_news")]
    static SceneObject Look() => new SceneObject("web_news").With(new WebNews());

    /// <param name="address">Address of the page, which tells its publisher.</param>
    public void Init(ArticleRow article, string address)
    {
        (data13, publisher) = (article, Publisher.ForAddress(address));
        content = Article();
        var columns = IsWide ? content : Beside(Gap, content, Advertisement()).At(0, 0, ColumnWidth + Gap + AdWidth, 0);
        Object.WithChildren(WebPage(publisher.Brand, head: null, spacing: 28, [publisher.Masthead(), columns], top: 0).Fill());
    }

    SceneObject Article()
    {
        var article = new SceneObject("content").With(new LayoutGroup { Stretches = true, Spacing = 26 }).At(0, 0, MainWidth, 0);
        FillArticle(article);
        return article;
    }

    /// <summary>Rebuilds the article, so that it shows the clues taken from its enlarged copy.</summary>
    public void RefreshContent()
    {
        content.DestroyChildren();
        FillArticle(content);
    }

    void FillArticle(SceneObject article)
    {
        var brand = publisher.Brand;
        var title = Paragraph(data13.title, 40, brand.Ink, bold: publisher.Font == "sans", font: publisher.Font, spacing: 1.05f).Name("txt_title");
        var date = Group("date", OneLine(data13.newsTime, Small, brand.Soft).Name("txt_time").Fill(right: 60),
            IconButton("search", Enlarge, brand: brand).Tooltip("^zoom", Game.Side.Left).Name("btn_zoom").Pin(1, 0.5f)).At(0, 0, 0, 36);
        article.WithChildren(title);
        if (!IsWide) article.Add(date);
        if (Photograph() is { } photograph) article.WithChildren(photograph);
        var (apart, spacing) = IsWide ? (20, 1.15f) : (26, 1.4f);
        article.WithChildren(Stack(MainWidth, apart, [.. Passages(Passage.Of(data13), brand, MainWidth, "News/", 24, spacing)]));
        if (IsWide) article.Add(date);
    }

    SceneObject? Photograph()
    {
        var name = data13.picname.TrimStart('#');
        var hasPhotograph = name is not ("" or "0");
        if (!hasPhotograph) return null;
        var picture = CluePicture("News/" + name).Object;
        if (picture.Get<Image>() is not { Sprite: { } sprite } image) return null;
        image.Framing = Framing.Cover;
        var height = IsWide ? BannerHeight : MainWidth * sprite.Height / sprite.Width;
        return picture.Name("img_news0").At(0, 0, MainWidth, height);
    }

    void Enlarge()
    {
        const float margin = 48;
        var width = MainWidth + 2 * margin;
        ScalePanel.Open(width, MakeCopy, refreshOriginal: RefreshContent);

        SceneObject MakeCopy() => new SceneObject("sheet").With(new Panel { Color = publisher.Brand.Ground, Radius = 6 })
            .With(new LayoutGroup { Left = margin, Right = margin, Top = 44, Bottom = 56 }).WithChildren(Article()).At(0, 0, width, 0);
    }

    SceneObject Advertisement()
    {
        var (brand, who) = (publisher.Brand, advertisers[data13.ID % advertisers.Length]);
        return new SceneObject("AD01").With(new Panel { Color = brand.Sheet, Border = brand.Line, TakesPointer = false })
            .With(new LayoutGroup { Stretches = true, Left = 20, Right = 20, Top = 12, Bottom = 28, Spacing = 18 }).WithChildren(
                OneLine("^ad", Small, brand.Soft).At(0, 0, 0, 26),
                Avatar(who, 12).At(0, 0, 0, AdWidth - 40),
                Logo(who).At(0, 0, 0, 52),
                Paragraph("^ad_" + who, Body, brand.Ink, TextAlign.Top)).At(0, 0, AdWidth, 0);
    }
}
