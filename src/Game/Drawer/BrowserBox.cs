using static Game.Theme;

namespace Game;

/// <summary>The oldest browser: news, a search for up to three words, and buttons for the mails and Toothbook.</summary>
sealed class BrowserBox : OlderBrowser
{
    const int MaxWords = 3;

    readonly List<string> searchWords = [];
    readonly Text searchText = OneLine("", Title, Ink);

    static string LatestArticle => Chapter.Current.Row.newsid2.Ids()[^1];

    [Template(WindowName.Browser)]
    BrowserBox()
    {
        var mailButton = Button("^btn_mail", () => Home.Dock.OpenTool(ComputerButtonBox.OwnMail), "mail");
        var buttons = Row(12,
            mailButton.Name("btn_email").At(0, 0, 200, 46),
            Button("^toothbook", AddToothBookPanel, "people").Name("btn_toothbook").At(0, 0, 200, 46));
        Build("^btntool09", "window", buttons.FromBottomLeft(12, 7, 0, 46));
    }

    protected override void AfterShowSize() => Open(I18N.Say("^browser_home"), address: "", _ => MakeStartPage());

    /// <summary>The start page: a search for the chosen words, and the latest article.</summary>
    SceneObject MakeStartPage()
    {
        var searchField = new Panel { Color = Ground, Border = Accent, Radius = 30 }.WithChildren(
            searchText.Fill(left: 26, right: 26));
        var searchButton = MainButton("^browser_go", SearchChosenWords, "search");
        return Group("favourite",
            new Panel { Color = Theme.Panel }.Fill(),
            searchField.At(-150, 200, 640, 60),
            searchButton.Name("btn_search").At(276, 200, 180, 60),
            IconButton("close", ClearWords, 56).Name("btn_del").At(408, 200),
            MakeNewsCard(LatestArticle).At(0, -60, 900, 230));
    }

    /// <summary>Makes a card with the beginning of an article. A click opens the article.</summary>
    SceneObject MakeNewsCard(string id)
    {
        const float textLeft = 340;
        var news = Tables.Articles[id];
        var picture = new Image("News/" + news.picname.TrimStart('#')) { Framing = Framing.Cover, Radius = 6 };
        var title = Paragraph(news.title, Title, bold: true);
        var beginning = Paragraph(news.FirstParagraph, Body, Soft);
        return Card(Ground).Name("newsbox").Object.OnClick(() => AddNewsPanel(id)).WithChildren(
            picture.AlongLeft(left: 16, width: 300, sides: 16),
            title.AlongTop(top: 24, height: 0, left: textLeft, right: 24),
            beginning.AlongTop(top: 76, height: 0, left: textLeft, right: 24));
    }

    void SearchChosenWords()
    {
        if (searchWords.Count > 0) Search([.. searchWords]);
    }

    /// <summary>Adds a word to the search, unless there are three.</summary>
    public void SetSearchContent(string word)
    {
        if (searchWords.Count >= MaxWords) return;
        searchWords.Add(word);
        searchText.SetText(string.Join(" + ", searchWords));
    }

    void ClearWords()
    {
        searchWords.Clear();
        searchText.SetText("");
    }

    /// <summary>Opens the latest article, the only one that this browser shows. Its clues can be taken once.</summary>
    public void AddNewsPanel(string newsid)
    {
        Open(I18N.Say("^new_txt"), address: "", MakePage);

        SceneObject MakePage(SceneObject panel)
        {
            var article = Tables.Articles[newsid];
            var page = NewBrowserDialog.Article(article, address: "", panel);
            return page.WithChildren(MakeTakeButton(clues: article.unlock.Ids()).FromBottomRight(32, 28, 240, 56));
        }
    }

    /// <summary>Makes the button that takes the clues of an article, a moment after it is pressed.</summary>
    Button MakeTakeButton(string[] clues)
    {
        var button = MainButton("^oldnews_get", icon: "add").Name("btn_get");
        button.Object.Active = clues.Length > 0;
        button.Interactable = !playerdata.ContainItemList(clues);
        button.Clicked += () =>
        {
            button.Interactable = false;
            // Closing the window meanwhile cancels it: the article then offers the clues again.
            const float secondsToTake = 1.5f;
            Delay(secondsToTake, () => Home.CaseEvidence.Give(clues));
        };
        return button;
    }

    [Sample]
    static void Sample()
    {
        var browser = Windows.Open<BrowserBox>();
        Samples.Wait(0.5);
        var pages = Tables.Pages.Values.Where(page => page.eventid.ToString() == Chapter.Current.Code && page.method != "");
        foreach (var word in pages.Select(page => I18N.Say(page.method)).Distinct().Take(2)) browser.SetSearchContent(word);
    }

    /// <summary>An article with a clue that the player doesn't own yet.</summary>
    [Sample(":news", After = 1)]
    static void News()
    {
        Sample();
        Samples.Wait(0.5);
        var clue = playerdata.itemlist[0];
        Tables.Articles[LatestArticle].unlock = "#" + clue;       // lists in tables begin with "#"
        playerdata.itemlist.Remove(clue);
        Windows.Find<BrowserBox>()!.AddNewsPanel(LatestArticle);
    }
}
