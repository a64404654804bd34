using Engine;

namespace Game;

/// <summary>The news ticker: shows one headline at a time. A click opens the article.</summary>
public sealed partial class NewsPanel : Component, IEnter, IExit, IClick, IClickWithin
{
    public const float InX = 237.5f, OutX = -573;
    const float HeadlineSeconds = 60;

    /// <summary>Ids of the news in order of arrival.</summary>
    public readonly List<string> newslist = [];

    /// <summary>Id of the news whose headline is shown; "" for none.</summary>
    string current = "";

    protected override void Created() => I18N.OnLanguageChanged += Translate;
    protected override void Destroyed() => I18N.OnLanguageChanged -= Translate;
    void Translate(LanguageCode _) => ShowHeadline();

    protected override void Started()
    {
        btn_open.Clicked += OpenNews;
        btn_left.Clicked += () => ShowNext(-1);
        btn_right.Clicked += () => ShowNext(1);
        PointerExit();       // starts the change of headlines
        Refresh();
    }

    // The headlines change by themselves, except under the pointer.
    public void PointerEnter() => StopTimers(LunBoNews);
    public void PointerExit() => Repeat(1, HeadlineSeconds, LunBoNews);
    public void ClickWithin() => Object.ToFront();
    public void Click(PointerEvent e) => OpenNews();

    public void ShowNewsPanel(Action? then = null) => Object.MoveXTo(InX, 0.3f).Then(() => then?.Invoke());
    public void HideNewsPanel() => Object.MoveXTo(OutX, 0.3f);

    /// <summary>Shows the headline of this news item, and adds the item if it is new.</summary>
    /// <param name="id">"0" for none.</param>
    public void SetNewContent(string id)
    {
        if (id == "0") return;
        if (!newslist.Contains(id)) newslist.Add(id);
        current = id;
        Refresh();
        ShowHeadline();
    }

    internal void Clear()
    {
        Windows.Find<NewsContentItem>()?.Hide();
        newslist.Clear();
        current = "";
    }

    /// <summary>Shows the next headline; called again and again.</summary>
    public void LunBoNews() => ShowNext(1);

    /// <param name="step">1 for the next headline, -1 for the previous one.</param>
    void ShowNext(int step)
    {
        if (newslist.Count < 2) return;
        var next = (newslist.IndexOf(current) + step + newslist.Count) % newslist.Count;
        SetNewContent(newslist[next]);
    }

    /// <summary>Types the headline. One that is too long scrolls through again and again.</summary>
    void ShowHeadline()
    {
        if (current == "") return;
        txt_title.Object.KillTweens();
        txt_title.SetText(Tables.Articles[current].title);
        txt_title.Type(1);
        var textWidth = txt_title.Layout.Width;
        var scrolls = textWidth > HeadlineWidth;      // a short headline doesn't move
        txt_title.Object.X = scrolls ? HeadlineWidth / 2 : -HeadlineWidth / 2;
        if (scrolls) txt_title.Object.MoveXTo(-HeadlineWidth / 2 - textWidth - 10, 10).With(Eases.Linear).Loop();
    }

    void Refresh()
    {
        btn_left.Interactable = btn_right.Interactable = newslist.Count > 1;
        if (current != "") txt_num.SetText($"{newslist.IndexOf(current) + 1}/{newslist.Count}");
    }

    /// <summary>Opens the article of the current headline, and closes the last one.</summary>
    public void OpenNews()
    {
        if (current == "") return;
        Windows.Find<NewsContentItem>()?.Hide();
        Windows.Open<NewsContentItem>(article => article.News = Tables.Articles[current]);
        Home.logPanel.Fold();
    }
}
