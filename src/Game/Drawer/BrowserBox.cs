using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>
/// The oldest browser. Its start page has the news and a search for
/// up to three words; buttons lead to the mails and to Toothbook.
/// </summary>
sealed class BrowserBox : OlderBrowser
{
    const int MaxWords = 3;

    readonly List<string> searchitem = [];
    readonly Text txt_searchcontent = OneLine("", Title, Ink);

    [Sample]
    static void Sample()
    {
        var browser = Windows.Open<BrowserBox>();
        Samples.Wait(0.5);
        foreach (var page in Tables.Pages.Values.Where(page => page.eventid.ToString() == Chapter.Current.Code && page.method != "").DistinctBy(page => I18N.Say(page.method)).Take(2))
            browser.SetSearchContent(I18N.Say(page.method));
    }

    /// <summary>An article with a clue that the player doesn't own yet.</summary>
    [Sample(":news", After = 1)]
    static void News()
    {
        Sample();
        Samples.Wait(0.5);
        var (id, clue) = (Chapter.Current.Row.newsid2.Ids()[^1], playerdata.itemlist[0]);
        Tables.Articles[id].unlock = "#" + clue;       // lists in tables begin with "#"
        playerdata.itemlist.Remove(clue);
        Windows.Find<BrowserBox>()!.AddNewsPanel(id);
    }

    [Template(WindowName.Browser)]
    static SceneObject Look()
    {
        var browser = new BrowserBox();
        return browser.Build("^btntool09", "window", Row(12, Button("^btn_mail", () => Home.computerButtonBox.OpenTool(ComputerButtonBox.OwnMail), "mail").Name("btn_email").At(0, 0, 200, 46),
            Button("^toothbook", browser.AddToothBookPanel, "people").Name("btn_toothbook").At(0, 0, 200, 46)).FromBottomLeft(12, 7, 0, 46));
    }

    protected override void AfterShowSize() => Open(I18N.Say("^browser_home"), "", _ => FavouriteBrowser());

    /// <summary>The start page: a search for the chosen words, and the latest article.</summary>
    SceneObject FavouriteBrowser()
    {
        var id = Chapter.Current.Row.newsid2.Ids()[^1];
        var news = Tables.Articles[id];
        var card = Card(Ground).Name("newsbox").Object.OnClick(() => AddNewsPanel(id)).WithChildren(
            new Image("News/" + news.picname.TrimStart('#')) { Framing = Framing.Cover, Radius = 6 }.AlongLeft(left: 16, width: 300, sides: 16),
            Paragraph(news.title, Title, bold: true).AlongTop(top: 24, height: 0, left: 340, right: 24),
            Paragraph(news.FirstParagraph, Body, Soft).AlongTop(top: 76, height: 0, left: 340, right: 24));
        var searchField = new Panel { Color = Ground, Border = Accent, Radius = 30 }.WithChildren(txt_searchcontent.Fill(left: 26, right: 26));
        return Group("favourite",
            new Panel { Color = Theme.Panel }.Fill(),
            searchField.At(-150, 200, 640, 60),
            MainButton("^browser_go", SearchChosenWords, "search").Name("btn_search").At(276, 200, 180, 60),
            IconButton("close", ClearWords, 56).Name("btn_del").At(408, 200),
            card.At(0, -60, 900, 230));
    }

    void SearchChosenWords()
    {
        if (searchitem.Count > 0) Search([.. searchitem]);
    }

    /// <summary>Adds a word to the search, unless there are three.</summary>
    public void SetSearchContent(string word)
    {
        if (searchitem.Count >= MaxWords) return;
        searchitem.Add(word);
        txt_searchcontent.SetText(string.Join(" + ", searchitem));
    }

    void ClearWords()
    {
        searchitem.Clear();
        txt_searchcontent.SetText("");
    }

    /// <summary>
    /// Opens the chapter's latest article, the only one that this browser shows, so
    /// that one tab is enough. Its clues can be taken once, however often it is opened.
    /// </summary>
    public void AddNewsPanel(string newsid) => Open(I18N.Say("^new_txt"), "", panel =>
    {
        var article = Tables.Articles[newsid];
        var items = article.unlock.Ids();
        var page = NewBrowserDialog.Article(article, "", panel);
        var get = MainButton("^oldnews_get", icon: "add").Name("btn_get");
        get.Object.Active = items.Length > 0;
        get.Interactable = !playerdata.ContainItemList(items);
        get.Clicked += () =>
        {
            get.Interactable = false;
            // Closing the window meanwhile cancels it: the article then offers the clues again.
            const float secondsToTake = 1.5f;
            Delay(secondsToTake, () => Home.notebook.AddNewItems(items));
        };
        return page.WithChildren(get.FromBottomRight(32, 28, 240, 56));
    });
}
