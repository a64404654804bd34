/*
 * Plays out the sending of a phishing mail in the game as three windows, where the main button of
 * one step opens the next. The first window keeps the picked link and hands it to the second,
 * which shows it with a recipient from the current chapter. The third is opened by its type alone,
 * so neither link nor recipient reaches it; it runs a timed progress bar and then shows an outcome
 * that was fixed when it was built. FishStep gives all three their width and frame.
 */
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>An older form for phishing mails, in three steps. The first: the player chooses the link.</summary>
sealed class FishDialog1 : CustomDialog
{
    readonly Text titleLabel = FishStep.MakeTitle();
    readonly SceneObject links;
    readonly Button nextButton;
    LinkRow? chosenLink;

    /// <summary>Id of the chosen link; empty if there is none.</summary>
    public string choiceLinkID => chosenLink?.ID.ToString() ?? "";

    [Template("Dialog/fishStep1"), Sample(Chapter = "110002")]
    static SceneObject Look() => new FishDialog1(SampleLinks());

    internal FishDialog1(LinkRow[] offered)
    {
        height = 608;
        links = Column(12, offered.Select(link => new FishItem2(link, Choose).Object));
        // The lambda reads chosenLink at the click, so the latest choice counts. The "!" holds
        // because the button stays disabled until Choose has set a link.
        nextButton = MainButton("^sql_next", () => Windows.Open(new FishDialog2(chosenLink!)), "forward", Brand);
        nextButton.Interactable = false;
        FishStep.Build(this,
            titleLabel,
            links.AlongTop(top: 84, height: 0, sides: FishStep.Margin),
            nextButton.Name("btn_go").FromBottomRight(FishStep.Margin, 28, 240, 54));
    }

    protected override void AfterShowSize() => FishStep.TypeTitle(titleLabel, "^txt_fishdialog1");

    void Choose(FishItem2 chosen)
    {
        // Compares each row with the clicked one, so the earlier choice loses its highlight in the
        // same pass.
        foreach (var item in links.GetBelow<FishItem2>()) item.Focus(item == chosen);
        chosenLink = chosen.Link;
        nextButton.Interactable = true;
    }

    /// <summary>Three pages of this chapter's web, as links to choose from.</summary>
    internal static LinkRow[] SampleLinks()
    {
        var pages = Tables.Pages.Values.Where(page => page.eventid.ToString() == Chapter.Current.Code && HasIcon(page));
        // Repeated titles are dropped before three are taken, so they use up no place. A chapter
        // with fewer suitable pages gives a shorter array; the sample of the second step needs at
        // least one.
        return [.. pages.DistinctBy(page => page.title).Take(3).Select(MakeLink)];

        static bool HasIcon(PageRow page) => Whereabouts.IconFor(I18N.Say(page.URL)) is not null;
        // The ID comes from the place in the result, not from the page: three links get 3400001,
        // 3400002 and 3400003.
        static LinkRow MakeLink(PageRow page, int i) => new() { ID = 3400001 + (uint)i, title = page.title, link = page.URL };
    }
}

/// <summary>A link in the list.</summary>
sealed class FishItem2 : Component
{
    readonly Panel background = new() { Color = Brand.Sheet, Border = Brand.Line, Radius = 10 };
    readonly Text titleLabel;

    public LinkRow Link { get; }
    public bool isSelect { get; private set; }

    public FishItem2(LinkRow link, Action<FishItem2> choose)
    {
        Link = link;
        titleLabel = OneLine(link.title, bold: true, brand: Brand);
        var address = OneLine(link.link, Small, Brand.Soft, font: "mono");
        var icon = new Image { Sprite = Whereabouts.IconFor(I18N.Say(link.link)), Framing = Framing.Cover, Radius = 10 };
        // The row doesn't highlight itself. It reports to the window, which can reach the other
        // rows and calls Focus on all of them.
        Object.With(background).OnClick(() => choose(this));
        this.Name("fishitem" + link.ID).At(0, 0, 0, 112).WithChildren(
            icon.Name("img_ad").FromLeft(20, 72, 72),
            titleLabel.AlongTop(top: 22, height: 34, left: 112, right: 20),
            address.AlongTop(top: 60, height: 28, left: 112, right: 20));
    }

    public void Focus(bool on)
    {
        isSelect = on;
        background.Color = on ? Brand.Sheet.Mix(Brand.Accent, 0.14f) : Brand.Sheet;
        background.Border = on ? Brand.Accent : Brand.Line;
        titleLabel.Color = on ? Brand.Accent : Brand.Ink;
    }
}

/// <summary>The second step: shows the recipient and the link before sending.</summary>
sealed class FishDialog2 : CustomDialog
{
    readonly Text titleLabel = FishStep.MakeTitle();

    [Template("Dialog/fishStep2"), Sample(Chapter = "110002")]
    static SceneObject Look() => new FishDialog2(FishDialog1.SampleLinks()[0]);

    internal FishDialog2(LinkRow link)
    {
        height = 420;
        // First throws if no target passes IsPhone, so this window can only be built in a chapter
        // that has such a target.
        var recipient = Chapter.Current.Targets.First(IsPhone);
        var name = OneLine(recipient.sqlname, Title, Brand.Ink, bold: true);
        var linkTitle = OneLine(link.title, Title, Brand.Ink);
        var sendButton = MainButton("^lure_send", () => Windows.Open<FishDialog3>(), "sent", Brand);
        FishStep.Build(this,
            titleLabel,
            MakeField("^lure_to", name).AlongTop(top: 84, height: 84, sides: FishStep.Margin),
            MakeField("^lure_with", linkTitle).AlongTop(top: 180, height: 84, sides: FishStep.Margin),
            sendButton.Name("btn_send").FromBottomRight(FishStep.Margin, 28, 240, 54));
        this.At(60, -40);
    }

    static Panel MakeField(string name, Text value) =>
        new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 10 }.WithChildren(
            OneLine(name, Small, Brand.Soft).Fill(left: 20, right: 520),
            value.Fill(left: 170, right: 20));

    protected override void AfterShowSize() => FishStep.TypeTitle(titleLabel, "^txt_fishdialog4");
}

/// <summary>The third step: shows the progress, and whether the link was opened.</summary>
sealed class FishDialog3 : CustomDialog
{
    /// <summary>
    /// The samples depend on this length: their After values, 10 and 23, fall within the progress
    /// and just past its end. Change them together.
    /// </summary>
    const float SendSeconds = 22;

    /// <summary>
    /// Set once in the constructor, where it also decides which end button is made. The progress
    /// has no influence on it.
    /// </summary>
    readonly bool succeeds;
    readonly Meter fill = Meter(16, Brand);
    readonly Text percentLabel = OneLine("0%", Head, Brand.Ink, TextAlign.Center, font: "mono");
    readonly Text statusLabel = OneLine("^txt_fishdialog8-1", Body, Brand.Soft, TextAlign.Center);

    /// <summary>The button that appears at the end: to look at the victim's computer, or to try again.</summary>
    readonly Button endButton;

    [Template("Dialog/fishStep3"), Sample(Chapter = "110002", After = 10)]
    static SceneObject Look() => new FishDialog3(succeeds: true);

    /// <param name="succeeds">True if the recipient opens the link.</param>
    FishDialog3(bool succeeds)
    {
        this.succeeds = succeeds;
        height = 360;
        endButton = succeeds ? MakeOpenButton() : MakeRetryButton();
        FishStep.Build(this,
            percentLabel.AlongTop(top: 32, height: 60, sides: FishStep.Margin),
            fill.AlongTop(top: 112, height: 16, sides: 60),
            statusLabel.AlongTop(top: 148, height: 32, sides: FishStep.Margin),
            endButton.Hide());
        this.At(120, -80);
    }

    Button MakeOpenButton() =>
        MainButton("^lure_look", OpenComputer, "folder", Brand).Name("btn_checkfile").FromBottom(32, 280, 54);

    // The form is still open behind this window.
    Button MakeRetryButton() =>
        Button("^btn_retry", Hide, "reload", Brand).Name("btn_reset").FromBottom(32, 240, 54);

    /// <summary>Opens the victim's computer. It has sample files, because the story doesn't use this form.</summary>
    void OpenComputer()
    {
        Windows.Open<PishCmp>();
        Hide();
    }

    /// <summary>
    /// Starts once the window is shown. Linear easing makes the percentage climb evenly, so 50%
    /// comes after 11 seconds, and the result waits for the end of the tween.
    /// </summary>
    protected override void AfterShowSize() =>
        Tween.Value(fill, 0, 1, SendSeconds, ShowProgress).With(Eases.Linear).Then(ShowResult);

    void ShowProgress(float share)
    {
        fill.Level = share;
        // The cast cuts off the fraction: a share of 0.456 shows 45%, and 100% appears only when
        // the share reaches 1.
        percentLabel.Content = $"{(int)(share * 100)}%";
    }

    void ShowResult()
    {
        var color = succeeds ? Brand.Accent : Alarm;
        statusLabel.SetText(succeeds ? "^txt_fishdialog9" : "^txt_fishdialog10");
        statusLabel.Color = color;
        fill.Bar.Color = color;
        endButton.Object.Active = true;
    }

    [Sample(":failed", Chapter = "110002", After = 23)]
    static void Failed() => Windows.Open(new FishDialog3(succeeds: false));
}

/// <summary>What the windows of the three steps share.</summary>
static class FishStep
{
    internal const float Margin = 32;

    /// <summary>Makes the empty title at the top of a step, see <see cref="TypeTitle"/>.</summary>
    internal static Text MakeTitle() => OneLine("", Title, Brand.Ink, bold: true).AlongTop(top: 24, height: 40, sides: Margin);

    /// <summary>
    /// Sets the width but not the height, so each constructor must set its own height before it
    /// calls this.
    /// </summary>
    internal static void Build(CustomDialog step, params SceneObject[] content)
    {
        step.width = 760;
        Window(step, "^fish_title", icon: "tool-phishing", color: Brand.Ground, content: content);
    }

    /// <summary>
    /// Called from AfterShowSize, so the title stays empty until the window is shown. The text must
    /// be set before Type, which animates it. The 0.4 seconds cover the whole title, so a longer
    /// one is typed faster.
    /// </summary>
    internal static void TypeTitle(Text title, string words)
    {
        title.SetText(words);
        title.Type(0.4f);
    }
}
