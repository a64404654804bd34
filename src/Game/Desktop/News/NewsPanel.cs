using Engine;

namespace Game;

/// <summary>The news of the night: one headline at a time, a card below shows it, and a click opens the article.</summary>
public sealed partial class NewsPanel : Component, IEnter, IExit, IClickWithin
{
    public const float InX = 237.5f, OutX = -573;
    const float Rotation = 60;
    const int MostCards = 3;

    /// <summary>Ids in order of arrival.</summary>
    public readonly List<string> newslist = [];

    NewsContentItem? currentitem, article;
    /// <summary>An article is open for reading.</summary>
    public bool IsOpen { get; private set; }

    protected override void Created() => I18N.OnLanguageChanged += Headline;
    protected override void Destroyed() => I18N.OnLanguageChanged -= Headline;

    protected override void Started()
    {
        btn_open.Clicked += () => OpenNews(-1);
        btn_left.Clicked += () => Turn(-1);
        btn_right.Clicked += LunBoNews;
        PointerExit();
        Refresh();
    }

    // It holds still under the pointer.
    public void PointerEnter() => CancelCalls(LunBoNews);
    public void PointerExit() => Repeat(1, Rotation, LunBoNews);
    public void ClickWithin() => Object.ToFront();

    public void ShowNewsPanel(Action? then = null) => Object.MoveXTo(InX, 0.3f).Then(() => then?.Invoke());
    public void HideNewsPanel() => Object.MoveXTo(OutX, 0.3f);

    public void SetNewContent(string id) => Take(id, fromLeft: false);

    /// <summary>The next one of the list.</summary>
    public void LunBoNews() => Turn(1);

    void Turn(int way)
    {
        if (newslist.Count < 2 || currentitem is null) return;
        Take(newslist[(newslist.IndexOf(currentitem.id) + way + newslist.Count) % newslist.Count], way < 0);
    }

    void Take(string id, bool fromLeft)
    {
        if (id == "0") return;
        if (!newslist.Contains(id)) newslist.Add(id);
        if (contentPanel.Children.Count > MostCards) { Refresh(); return; }     // it comes with the rotation

        currentitem?.Hide(fromLeft);
        currentitem = NewsContentItem.Card(id);
        contentPanel.Add(currentitem);
        currentitem.Show(fromLeft);

        Refresh();
        Headline(I18N.instance.gameLang);
    }

    void Headline(LanguageCode language)
    {
        if (currentitem is null) return;
        txt_title.Object.KillTweens();
        txt_title.Say(currentitem.Title);
        txt_title.Type(1);
        var width = txt_title.Layout.Width;
        var runs = width > Window;      // one that fits stands still
        txt_title.Object.X = runs ? Window / 2 : -Window / 2;
        if (runs) txt_title.Object.MoveXTo(-Window / 2 - width - 10, 10).With(Eases.Linear).Loop();
    }

    void Refresh()
    {
        btn_left.Interactable = btn_right.Interactable = newslist.Count > 1;
        if (currentitem is not null) txt_num.Say($"{newslist.IndexOf(currentitem.id) + 1}/{newslist.Count}");
    }

    /// <summary>Opens the article and the card below the headline: 1 opens, 0 closes, -1 does the other of the two.</summary>
    public void OpenNews(int open)
    {
        if (currentitem is null) return;
        article.IfAlive()?.Close();
        IsOpen = open == -1 ? !IsOpen : open == 1;
        contentPanel.ScaleTo(1, IsOpen ? 1 : 0, 0.3f).With(Eases.InOutCirc);
        if (!IsOpen) return;
        var home = gameManager.homeScene!;
        article = NewsContentItem.Article(currentitem.id);
        home.middle.Add(article);
        home.middle.ToFront();
        article.Object.FadeTo(1, 0.2f);
        home.logPanel.OpenAllList(0);
    }
}
