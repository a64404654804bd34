using Data;
using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>An older form for phishing mails, in three steps. The first: the player chooses the link.</summary>
sealed class FishDialog1 : CustomDialog
{
    readonly SceneObject links = Column(12);
    readonly Text txt_title = FishStep.Title();
    readonly Button btn_go;
    LinkRow? chosenLink;

    /// <summary>Id of the chosen link; empty if there is none.</summary>
    public string choiceLinkID => chosenLink?.ID.ToString() ?? "";

    FishDialog1() =>
        btn_go = MainButton("^sql_next", () => Windows.Open<FishDialog2>(next => next.Fill(chosenLink!)), "forward", Brand).Name("btn_go");

    [Sample(Chapter = "110002")]
    static void Sample() => Windows.Open<FishDialog1>(form => form.Fill(SampleLinks()));

    /// <summary>Three pages of this chapter's web, as links to choose from.</summary>
    internal static LinkRow[] SampleLinks() => [.. Tables.Pages.Values
        .Where(page => page.eventid.ToString() == Chapter.Current.Code && Whereabouts.IconFor(I18N.Say(page.URL)) is not null)
        .DistinctBy(page => page.title).Take(3).Select((page, i) => new LinkRow { ID = 3400001 + (uint)i, title = page.title, link = page.URL })];

    [Template("Dialog/fishStep1")]
    static SceneObject Look()
    {
        var form = new FishDialog1 { width = FishStep.Breadth, height = 608 };
        form.btn_go.Interactable = false;
        return FishStep.MakeWindow(form, form.txt_title, form.links.AlongTop(top: 84, height: 0, sides: 32), form.btn_go.FromBottomRight(32, 28, 240, 54));
    }

    internal void Fill(LinkRow[] offered) => links.WithChildren(offered.Select(link => new FishItem2(link, Choose).Object));

    protected override void AfterShowSize() => FishStep.TypeTitle(txt_title, "^txt_fishdialog1");

    void Choose(FishItem2 chosen)
    {
        foreach (var item in links.GetBelow<FishItem2>()) item.Focus(item == chosen);
        chosenLink = chosen.Link;
        btn_go.Interactable = true;
    }
}

/// <summary>A link in the list.</summary>
sealed class FishItem2 : Component
{
    readonly Panel boxBak = new() { Color = Brand.Sheet, Border = Brand.Line, Radius = 10 };
    readonly Text txt_title, txt_url;

    public LinkRow Link { get; }
    public bool isSelect { get; private set; }

    public FishItem2(LinkRow link, Action<FishItem2> choose)
    {
        (Link, txt_title, txt_url) = (link, OneLine(link.title, bold: true, brand: Brand), OneLine(link.link, Small, Brand.Soft, font: "mono"));
        Object.Name("fishitem" + link.ID).With(boxBak).OnClick(() => choose(this)).At(0, 0, 0, 112).WithChildren(
            new Image { Sprite = Whereabouts.IconFor(I18N.Say(link.link)), Framing = Framing.Cover, Radius = 10 }.Name("img_ad").FromLeft(20, 72, 72),
            txt_title.AlongTop(top: 22, height: 34, left: 112, right: 20),
            txt_url.AlongTop(top: 60, height: 28, left: 112, right: 20));
    }

    public void Focus(bool on)
    {
        isSelect = on;
        (boxBak.Color, boxBak.Border) = on ? (Brand.Sheet.Mix(Brand.Accent, 0.14f), Brand.Accent) : (Brand.Sheet, Brand.Line);
        txt_title.Color = on ? Brand.Accent : Brand.Ink;
    }
}

/// <summary>The second step: shows the recipient and the link before sending.</summary>
sealed class FishDialog2 : CustomDialog
{
    readonly Text txt_title = FishStep.Title(), txt_name = OneLine("", Title, Brand.Ink, bold: true), txt_linkname = OneLine("", Title, Brand.Ink);

    [Sample(Chapter = "110002")]
    static void Sample() => Windows.Open<FishDialog2>(form => form.Fill(FishDialog1.SampleLinks()[0]));

    [Template("Dialog/fishStep2")]
    static SceneObject Look()
    {
        var form = new FishDialog2 { width = FishStep.Breadth, height = 420 };
        return FishStep.MakeWindow(form, form.txt_title, MakeField("^lure_to", form.txt_name).AlongTop(top: 84, height: 84, sides: 32), MakeField("^lure_with", form.txt_linkname).AlongTop(top: 180, height: 84, sides: 32),
            MainButton("^lure_send", () => Windows.Open<FishDialog3>(), "sent", Brand).Name("btn_send").FromBottomRight(32, 28, 240, 54)).At(60, -40);
    }

    static Panel MakeField(string name, Text value) =>
        new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 10 }.WithChildren(
        OneLine(name, Small, Brand.Soft).Fill(left: 20, right: 520),
        value.Fill(left: 170, right: 20));

    internal void Fill(LinkRow link)
    {
        txt_name.SetText(gameManager.dataManager.GetAll33Items(Chapter.Current.Code).First(IsPhone).sqlname);
        txt_linkname.SetText(link.title);
    }

    protected override void AfterShowSize() => FishStep.TypeTitle(txt_title, "^txt_fishdialog4");
}

/// <summary>The third step: shows the progress, and whether the link was opened.</summary>
sealed class FishDialog3 : CustomDialog
{
    const float SendSeconds = 22;

    readonly Meter fill = Meter(16, Brand);
    readonly Text txt_percent = OneLine("0%", Head, Brand.Ink, TextAlign.Center, font: "mono"), txt_content = OneLine("^txt_fishdialog8-1", Body, Brand.Soft, TextAlign.Center);
    readonly Button btn_checkfile, retryButton;

    /// <summary>True if the recipient opens the link.</summary>
    public bool issuccess = true;

    FishDialog3()
    {
        btn_checkfile = MainButton("^lure_look", OpenComputer, "folder", Brand).Name("btn_checkfile");
        // The form is still open behind this window.
        retryButton = Button("^btn_retry", Hide, "reload", Brand).Name("btn_reset");

        // The story doesn't use this form, so the victim's computer has sample files.
        void OpenComputer()
        {
            Windows.Open<PishCmp>(computer => computer.Init(PhishPhone.Victim.ID.ToString(), PishCmp.AddSampleFiles()));
            Hide();
        }
    }

    [Sample(Chapter = "110002", After = 10)]
    static void Sample() => Windows.Open<FishDialog3>();

    [Sample(":failed", Chapter = "110002", After = 23)]
    static void Failed() => Windows.Open<FishDialog3>(form => form.issuccess = false);

    [Template("Dialog/fishStep3")]
    static SceneObject Look()
    {
        var form = new FishDialog3 { width = FishStep.Breadth, height = 360 };
        return FishStep.MakeWindow(form, form.txt_percent.AlongTop(top: 32, height: 60, sides: 32), form.fill.AlongTop(top: 112, height: 16, sides: 60), form.txt_content.AlongTop(top: 148, height: 32, sides: 32),
            form.btn_checkfile.Hide().FromBottom(32, 280, 54), form.retryButton.Hide().FromBottom(32, 240, 54)).At(120, -80);
    }

    protected override void AfterShowSize() => Tween.Value(fill, 0, 1, SendSeconds, share =>
    {
        fill.Level = share;
        txt_percent.Content = $"{(int)(share * 100)}%";
    }).With(Eases.Linear).Then(ShowResult);

    void ShowResult()
    {
        txt_content.SetText(issuccess ? "^txt_fishdialog9" : "^txt_fishdialog10");
        fill.Bar.Color = txt_content.Color = issuccess ? Brand.Accent : Alarm;
        (btn_checkfile.Object.Active, retryButton.Object.Active) = (issuccess, !issuccess);
    }
}

/// <summary>The parts that the three steps share.</summary>
static class FishStep
{
    internal const float Breadth = 760;

    internal static Text Title() => OneLine("", Game.Theme.Title, Brand.Ink, bold: true).AlongTop(top: 24, height: 40, sides: 32);

    internal static SceneObject MakeWindow(CustomDialog form, params SceneObject[] content) =>
        Window(form, "^fish_title", icon: "tool-phishing", color: Brand.Ground, content: content);

    internal static void TypeTitle(Text title, string words)
    {
        title.SetText(words);
        title.Type(0.4f);
    }
}
