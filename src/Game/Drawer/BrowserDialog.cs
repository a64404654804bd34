namespace Game;

/// <summary>An older browser with an address field. Of Toothbook it opens the pages of people named in the address.</summary>
sealed class BrowserDialog : OlderBrowser
{
    const string StartPage = "^browser_home", SocialNetwork = "toothbook.nine";

    readonly InputField addressField = TextField("", maxLength: 90);

    [Template("Dialog/oldBrowser"), Sample]
    BrowserDialog()
    {
        addressField.Submitted += Go;
        var goButton = IconButton("forward", Go, 48);
        Build("^btntool09", "tool-browser",
            addressField.InFrame().Fill(left: 12, top: BarHeight, right: 140, bottom: 8),
            goButton.Name("searchBtn").FromBottomRight(76, 10),
            IconButton("star", OpenFavourites, 48).Name("btn_favourite").FromBottomRight(16, 10));
    }

    protected override void AfterShowSize() => Open(I18N.Say(StartPage), Whereabouts.Address, _ => HomePage());

    SceneObject HomePage()
    {
        var brand = Whereabouts.Brand;
        var field = TextField("", maxLength: 60);
        field.Submitted += SearchTyped;
        field.Style = field.Style with { Color = brand.Ink };
        var frame = field.InFrame();        // to place the field, the frame around it is placed
        var paper = frame.Get<Panel>()!;
        paper.Color = brand.Sheet;
        paper.Border = brand.Line;
        return Group("homepanel",
            new Panel { Color = brand.Ground }.Fill(),
            Picture("Browser/cities", Framing.Cover).AlongBottom(height: 280),
            Logo("whereabouts").At(0, 200, 560, 112),
            frame.Name("inputpanel").At(-100, 60, 640, 60),
            MainButton("^browser_go", SearchTyped, "search", brand).Name("btn_search").At(326, 60, 188, 60));

        void SearchTyped()
        {
            var typed = field.Text.Trim();
            if (typed != "") Search(typed);
        }
    }

    void OpenFavourites()
    {
        var toothbook = new FavouriteButton("toothbook", "^toothbook", "^toothbook_slogan", AddToothBookPanel);
        var meetAgain = new FavouriteButton("imiss", "^browser_fav_meet", "^browser_fav_meet_tip", OpenMeetAgain);
        Open(I18N.Say("^browser_favourites"), address: "", _ => Group("favouritePanel",
            new Panel { Color = Whereabouts.Brand.Ground }.Fill(),
            toothbook.At(-80, 60),
            meetAgain.At(80, 60)));
    }

    void OpenMeetAgain() =>
        Open(I18N.Say("^browser_fav_meet"), "meetagain.nine", panel => Templates.Create("Browser/" + SiteName.MeetAgain, panel));

    protected override void SelectTab(ButtonBrowser tab)
    {
        base.SelectTab(tab);
        addressField.Text = AddHttp(tab.Address);
    }

    protected override void CloseTab(ButtonBrowser tab)
    {
        var isStartPage = tab == Tabs[0];
        if (Tabs.Count < 2) Close();
        else if (!isStartPage) base.CloseTab(tab);
    }

    /// <summary>Brings an address into one form, however it was typed: "https://www.toothbook.nine".</summary>
    internal static string AddHttp(string address)
    {
        if (address.Trim() == "") return address;
        var plain = I18N.Say(address).Replace('：', ':');        // an address can be a text key
        foreach (var part in new[] { "http://", "https://", "www." }) plain = plain.Replace(part, "");
        return "https://www." + plain;
    }

    /// <summary>Opens the Toothbook page of each person named in the address.</summary>
    void Go()
    {
        if (!addressField.Text.Contains(SocialNetwork)) return;     // the site only in lower case, the names in any
        var asked = addressField.Text.ToLowerInvariant();
        foreach (var account in Chapter.Current.ToothbookAccounts)
            if (asked.Contains(I18N.Say(account.nickname).ToLowerInvariant()))
                AddSocialPanel(account.ID.ToString(), owner: false);
    }

    /// <summary>Opens a person's Toothbook page, which looks different to its owner.</summary>
    public void AddSocialPanel(string id, bool owner)
    {
        var account = Tables.Accounts[id];
        var name = I18N.Say(account.nickname);
        var label = owner ? name + " *" : name;     // tabs are found by their labels, so each look of the page has its own
        Open(label, $"{SocialNetwork}/{name}", panel => NewBrowserDialog.Profile(account, owner, panel));
    }

    [Sample(":person", After = 2)]
    static void Person()
    {
        var browser = OpenSample();
        var firstAccount = Chapter.Current.ToothbookAccounts.First();
        browser.addressField.Text = $"{SocialNetwork}/{I18N.Say(firstAccount.nickname)}";
        browser.Go();
    }

    [Sample(":found", After = 1)]
    static void Found() => OpenSample().Search("Edwin Snyder");

    [Sample(":favourites", After = 1)]
    static void Favourites() => OpenSample().OpenFavourites();

    static BrowserDialog OpenSample()
    {
        var browser = Windows.Open<BrowserDialog>();
        Samples.Wait(1);
        return browser;
    }
}
