using static Game.Theme;

namespace Game;

/// <summary>The news ticker: shows one headline at a time. A click opens the article.</summary>
public sealed class NewsPanel : Component, IEnter, IExit, IClick, IClickWithin
{
    public const float InX = 237.5f, OutX = -573;
    public const float Breadth = 450, Height = 96;
    const float HeadlineSeconds = 60, SlideTime = 0.3f, Margin = 20, ButtonSize = 36;

    /// <summary>Width of the visible part of the headline.</summary>
    const float HeadlineWidth = Breadth - 2 * Margin;

    readonly Text headline = OneLine("", Body, Ink);
    readonly Text number = OneLine("", Small, Soft, TextAlign.Center);
    readonly Button previousButton, nextButton;

    /// <summary>Ids of the news in order of arrival.</summary>
    public readonly List<string> newslist = [];

    /// <summary>Id of the news whose headline is shown; "" for none.</summary>
    string current = "";

    internal NewsPanel()
    {
        previousButton = IconButton("chevron-left", ShowPrevious, ButtonSize);
        nextButton = IconButton("chevron-right", ShowNext, ButtonSize);
        var openButton = IconButton("chevron-down", OpenNews, ButtonSize);
        var controls = Row(0, previousButton, number.At(0, 0, 56, ButtonSize), nextButton, openButton);
        var title = OneLine("^news_title", Small, Lamp, bold: true);

        headline.Fit = Fit.Both;
        headline.Object.Pivot = new(0, 0.5f);
        var headlineArea = Group("headline", headline);
        headlineArea.ClipChildren();
        this.Name("news").Object.With(Card(Theme.Panel.WithAlpha(235))).With(new MenuSounds()).WithChildren(
            title.AlongTop(height: 44, left: Margin, right: 200),
            controls.FromTopRight(8, 6, 0, ButtonSize),
            headlineArea.FromBottomLeft(Margin, 10, HeadlineWidth, 36));
    }

    protected override void Created() => I18N.OnLanguageChanged += Translate;
    protected override void Destroyed() => I18N.OnLanguageChanged -= Translate;
    void Translate(LanguageCode _) => ShowHeadline();

    protected override void Started()
    {
        StartChanging();
        Refresh();
    }

    // The headlines change by themselves, except under the pointer.
    public void PointerEnter() => StopTimers(ShowNext);
    public void PointerExit() => StartChanging();
    void StartChanging() => Repeat(first: 1, every: HeadlineSeconds, ShowNext);
    public void ClickWithin() => Object.ToFront();
    public void Click(PointerEvent e) => OpenNews();

    /// <param name="whenIn">Called when the ticker has slid in.</param>
    internal void SlideIn(Action? whenIn = null) => Object.MoveXTo(InX, SlideTime).Then(() => whenIn?.Invoke());
    internal void SlideOut() => Object.MoveXTo(OutX, SlideTime);
    public void ShowNewsPanel(Action? then = null) => SlideIn(then);
    public void HideNewsPanel() => SlideOut();

    public void SetNewContent(string id) => ShowNews(id);

    /// <summary>Shows the headline of this news item, and adds the item if it is new.</summary>
    /// <param name="id">"0" for none.</param>
    internal void ShowNews(string id)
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

    void ShowNext() => Turn(1);
    void ShowPrevious() => Turn(-1);
    public void LunBoNews() => ShowNext();

    /// <summary>Shows the next headline (1) or the previous one (-1).</summary>
    void Turn(int step)
    {
        var count = newslist.Count;
        if (count < 2) return;
        var next = (newslist.IndexOf(current) + step + count) % count;      // the first follows the last
        ShowNews(newslist[next]);
    }

    /// <summary>Types the headline. One that is too long for its place scrolls through it again and again.</summary>
    void ShowHeadline()
    {
        // Edges of the headline's place, from its middle.
        const float leftEdge = -HeadlineWidth / 2, rightEdge = HeadlineWidth / 2, gap = 10;
        const float typingTime = 1, scrollTime = 10;
        if (current == "") return;
        headline.Object.KillTweens();
        headline.SetText(Tables.Articles[current].title);
        headline.Type(typingTime);
        var textWidth = headline.Layout.Width;
        var isTooLong = textWidth > HeadlineWidth;
        headline.Object.X = isTooLong ? rightEdge : leftEdge;
        if (isTooLong) headline.Object.MoveXTo(leftEdge - textWidth - gap, scrollTime).With(Eases.Linear).Loop();
    }

    /// <summary>Shows the number of the current headline, and whether there are others.</summary>
    void Refresh()
    {
        var hasSeveral = newslist.Count > 1;
        previousButton.Interactable = hasSeveral;
        nextButton.Interactable = hasSeveral;
        if (current != "") number.SetText($"{newslist.IndexOf(current) + 1}/{newslist.Count}");
    }

    /// <summary>Opens the article of the current headline, and closes the last one.</summary>
    public void OpenNews()
    {
        if (current == "") return;
        Windows.Find<NewsContentItem>()?.Hide();
        Windows.Open(new NewsContentItem(Tables.Articles[current]));
        Home.logPanel.Fold();
    }
}
