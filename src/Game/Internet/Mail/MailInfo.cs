using static Game.Posthorn;
using static Game.Theme;

namespace Game;

/// <summary>The open letter: its head, and its text, clues, pictures and links, or its lock.</summary>
public sealed class MailInfo : Component
{
    const float PageWidth = 966, Margin = 24, SheetPadding = 64, StampWidth = 116;
    const float SheetWidth = PageWidth - 2 * Margin;
    internal const float TextWidth = SheetWidth - 2 * SheetPadding;

    public Action backCallback = () => { };

    readonly Text subject = Paragraph("", 40, Brand.Ink, font: "serif", spacing: 1);
    readonly SceneObject correspondent = new SceneObject("getName").With(new LayoutGroup { Stretches = true });
    readonly Text mailTime = Paragraph("", Small, Brand.Soft);
    readonly SceneObject stamp = new("stamp");
    readonly SceneObject body = new SceneObject("mailInfoScrollcontent").With(new LayoutGroup { Spacing = 18 });
    readonly ScrollView scroll;

    Letter Letter { get; set; } = null!;
    string mailbox = "";
    int folder;

    internal MailInfo()
    {
        var layout = new LayoutGroup { Stretches = true, Left = Margin, Top = 4, Right = Margin, Bottom = 40 };
        var page = new SceneObject("page").With(layout).WithChildren(MakeSheet().At(0, 0, SheetWidth, 0));
        scroll = Scroll(page.At(0, 0, PageWidth, 0), brand: Brand);
        var backButton = QuietButton("^mail_back", () => backCallback(), "back", Brand).OnEscape();
        var zoomButton = IconButton("search", Enlarge, 48, brand: Brand).Tooltip("^zoom", Side.Left);
        this.Hide().WithChildren(
            backButton.Name("backButton").FromTopLeft(16, 12, 190, 48),
            zoomButton.Name("btn_zoom").FromTopRight(Margin, 12),
            scroll.Fill(top: 72));
    }

    SceneObject MakeSheet()
    {
        var paper = new Panel { Color = Brand.Sheet, Radius = 6, Shadow = 14 };
        var layout = new LayoutGroup { Left = SheetPadding, Top = 52, Right = SheetPadding, Bottom = 64, Spacing = 28 };
        return new SceneObject("sheet").ClipChildren(cornerRadius: 6).With(paper).With(layout).WithChildren(
            new AirmailEdge().Object.With(new LayoutIgnored()).AlongTop(height: 8),
            MakeHead().At(0, 0, TextWidth, 0),
            Block(Brand.Line).At(0, 0, TextWidth, 1),
            body.At(0, 0, TextWidth, 0));
    }

    /// <summary>Makes the head of the letter: at the left its subject, correspondent and date, at the right the stamp.</summary>
    SceneObject MakeHead()
    {
        const float gap = 72, wordsWidth = TextWidth - StampWidth - gap;
        return Beside(gap,
            Column(8, subject, correspondent, mailTime).At(0, 0, wordsWidth, 0),
            stamp.At(0, 0, StampWidth, 136)).Name("mailInfoBox");
    }

    internal string Id => Letter.ID.ToString();

    /// <summary>True until the lock was opened, which marks the letter as read.</summary>
    bool IsLocked => Letter.HasLock && playerdata.Mailbox(mailbox)?.GetValueOrDefault(Id) != LetterState.Read;

    /// <param name="mailbox">The mailbox that contains the letter.</param>
    /// <param name="folder">The folder, such as <see cref="BrowserMail.Inbox"/>.</param>
    public void Reset(Letter mail, string mailbox, int folder)
    {
        Letter = mail;
        this.mailbox = mailbox;
        this.folder = folder;
        Object.Active = true;
        RefreshContent();
        scroll.ScrollToTop();
        Consequences.Trigger(StoryEvent.Opened, Id);
        // Some letters of the hunt start a clock when they are opened.
        Contest.Find<Hunt>()?.OnLetterOpened(Id);
    }

    /// <summary>Rebuilds the letter, so that it shows clues taken elsewhere.</summary>
    public void RefreshContent()
    {
        ShowHead();
        ShowBody();
    }

    /// <summary>Shows the content of a letter that has just been unlocked.</summary>
    public void ShowUnlocked() => ShowBody();
    public void OpenCodeMail() => ShowUnlocked();       // old name

    /// <summary>Shows a larger copy of the sheet over the window.</summary>
    void Enlarge()
    {
        ScalePanel.Open(SheetWidth, copy: MakeCopy, onClose: RefreshContent);

        SceneObject MakeCopy()
        {
            var copy = new MailInfo { Letter = Letter, mailbox = mailbox, folder = folder };
            copy.RefreshContent();
            return copy.Object.Find("sheet")!;
        }
    }

    // --- head --------------------------------------------------------------------------------------------------

    void ShowHead()
    {
        var isSent = folder == BrowserMail.Sent;
        var other = I18N.Say(isSent ? Letter.geter : Letter.sender);
        var caption = MakeSoft(I18N.Say("^mail_titleKey"));
        subject.SetText($"<size=22>{caption}</size>{I18N.Say(Letter.title)}");
        correspondent.DestroyChildren();
        correspondent.Add(MakeCorrespondentLine(other, isSent));
        mailTime.SetText(SentAt(Letter));
        stamp.DestroyChildren();
        stamp.WithChildren(
            Picture("Email/stamp").Fill(),
            Face(other, 96, radius: 2));
        if (!Letter.IsDraft) stamp.Add(Picture("Email/postmark").At(-58, -34, 150, 90));
    }

    /// <summary>Makes a line such as "From: Lisa Snyder (l.snyder@posthorn.nine)". The name can be a clue.</summary>
    MultiplyText MakeCorrespondentLine(string other, bool isSent)
    {
        var name = SplitSender(other).Name;
        var address = other[name.Length..];       // with the blank and the brackets
        var caption = I18N.Say(isSent ? "^mail_geterKey" : "^mail_senderKey");
        var signedTexts = isSent || IsLocked ? [] : Passage.Of(Letter);
        return AuthorName(name, signedTexts, Brand, line: $"{MakeSoft(caption)}<b>{name}</b>{MakeSoft(address)}");
    }

    static string MakeSoft(string words) => $"<color=#6B5B50>{words}</color>";

    // --- body --------------------------------------------------------------------------------------------------

    /// <summary>Rebuilds the content, or the lock if the letter is still locked.</summary>
    void ShowBody()
    {
        body.DestroyChildren();
        var isTemplate = Letter.type == 3;
        if (IsLocked) Templates.Create<MailCode>(body).Name("mail_code").Init(Letter);
        else if (isTemplate) Templates.Create("Email/" + Letter.info, body)?.Name("mailInfo1");
        else AddPassages(Passage.Of(Letter));
    }

    void AddPassages(IReadOnlyList<Passage> passages)
    {
        foreach (var (i, part) in Passages(passages, Brand, TextWidth, "Email/", spacing: 1.14f).Index())
        {
            var isLink = passages[i].Kind == PassageKind.Link;      // a link keeps its own name
            if (!isLink) part.Name = "mailInfo" + i;
            body.Add(part);
        }
    }
}
