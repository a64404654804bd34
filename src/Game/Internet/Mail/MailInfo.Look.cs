/*
 * Builds the page of an open letter and fills in its head. Look makes the whole tree of objects
 * with empty texts and keeps the parts that change in fields, which are null until then. ShowHead
 * writes a letter into those parts and can run again, since it empties the containers first.
 * Enlarge calls Look once more for a second sheet, gives it the same letter and hands it to
 * ScalePanel.
 */
using Data;
using Engine;
using static Game.Posthorn;
using static Game.Theme;

namespace Game;

partial class MailInfo
{
    /// <summary>
    /// The sheet is 966 - 2 * 24 = 918 wide and its text 918 - 2 * 64 = 790. MailCode takes
    /// TextWidth as its own width, so a change here also resizes the lock.
    /// </summary>
    const float PageWidth = 966, Margin = 24, SheetPadding = 64, StampWidth = 116;
    internal const float TextWidth = PageWidth - 2 * Margin - 2 * SheetPadding;

    Text txt_title = null!, mailTime = null!;
    SceneObject correspondent = null!, body = null!, stamp = null!;
    ScrollView scroll = null!;

    internal static MailInfo Look()
    {
        var info = new MailInfo { body = new SceneObject("mailInfoScrollcontent").With(new LayoutGroup { Spacing = 18 }), stamp = new SceneObject("stamp") };
        info.txt_title = Kit.Paragraph("", 40, Brand.Ink, font: "serif", spacing: 1);
        info.correspondent = new SceneObject("getName").With(new LayoutGroup { Stretches = true });
        info.mailTime = Kit.Paragraph("", Small, Brand.Soft);

        // The words get 790 - 116 - 72 = 602, so words, gap and stamp together fill TextWidth
        // exactly.
        const float gap = 72, wordsWidth = TextWidth - StampWidth - gap;
        var head = new SceneObject("mailInfoBox").With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Spacing = gap }).WithChildren(
            Column(8,
                info.txt_title.At(0, 0, wordsWidth, 0),
                info.correspondent.At(0, 0, wordsWidth, 0),
                info.mailTime.At(0, 0, wordsWidth, 0)).At(0, 0, wordsWidth, 0),
            info.stamp.At(0, 0, StampWidth, 136));

        var sheet = new SceneObject("sheet") { ClipRadius = 6 }.With(new Panel { Color = Brand.Sheet, Radius = 6, Shadow = 14 })
            .With(new LayoutGroup { Left = SheetPadding, Top = 52, Right = SheetPadding, Bottom = 64, Spacing = 28 }).WithChildren(
                Edge(),
                head.At(0, 0, TextWidth, 0),
                Block(Brand.Line).At(0, 0, TextWidth, 1),
                info.body.At(0, 0, TextWidth, 0));
        var page = new SceneObject("page").With(new LayoutGroup { Stretches = true, Left = Margin, Top = 4, Right = Margin, Bottom = 40 })
            .WithChildren(sheet.At(0, 0, PageWidth - 2 * Margin, 0)).At(0, 0, PageWidth, 0);
        info.scroll = Scroll(page, brand: Brand);
        // The lambda reads backCallback at the click, so a callback set after Look still counts.
        // Passing the field itself would keep the one it held here.
        var back = QuietButton("^mail_back", () => info.backCallback(), "back", Brand).OnEscape().Name("backButton");
        var zoom = IconButton("search", info.Enlarge, 48, brand: Brand).Tooltip("^zoom", Side.Left).Name("btn_zoom");
        return info.WithChildren(
            back.FromTopLeft(16, 12, 190, 48),
            zoom.FromTopRight(Margin, 12),
            info.scroll.Fill(top: 72)).Hide();

        // LayoutIgnored keeps the strip out of the sheet's column. Otherwise it would be stacked
        // below the top padding of 52 and push the head down, instead of lying along the upper
        // edge.
        static SceneObject Edge()
        {
            var edge = new AirmailEdge().AlongTop(height: 8).Object;
            return edge.With(new LayoutIgnored());
        }
    }

    void ToTop() => scroll.ScrollToTop();

    void Enlarge()
    {
        // The width is that of the sheet alone, 918, because the copy leaves out the page's
        // margins.
        ScalePanel.Open(PageWidth - 2 * Margin, MakeCopy, refreshOriginal: RefreshContent);

        SceneObject MakeCopy()
        {
            // The copy has its own texts and containers. It needs the letter, mailbox and folder
            // before RefreshContent, which reads them.
            var copy = Look();
            copy.data15 = data15;
            copy.userMail = userMail;
            copy.currenttype = currenttype;
            copy.RefreshContent();
            // Finds the sheet by the name that Look gives it, so both names must change together.
            return copy.Object.Find("sheet")!;
        }
    }

    void ShowHead(Letter mail, bool isSent)
    {
        static string Soft(string words) => $"<color=#6B5B50>{words}</color>";
        var other = I18N.Say(isSent ? mail.geter : mail.sender);
        // The name must be the beginning of the whole text, because the next line cuts off as many
        // characters as the name has.
        var name = Posthorn.SplitSender(other).Name;
        var afterName = other[name.Length..];       // " (l.snyder@posthorn.nine)"
        txt_title.SetText($"<size=22>{Soft(I18N.Say("^mail_titleKey"))}</size>{I18N.Say(mail.title)}");
        correspondent.DestroyChildren();
        var label = I18N.Say(isSent ? "^mail_geterKey" : "^mail_senderKey");
        // The name can be taken as a clue if the signature below can.
        var signedTexts = isSent || IsLocked ? [] : Passage.Of(mail);
        correspondent.Add(AuthorName(name, signedTexts, Brand, line: $"{Soft(label)}<b>{name}</b>{Soft(afterName)}"));
        mailTime.SetText(Posthorn.SentAt(mail));
        // Emptied first, or each refresh would add another stamp and face on top of the last.
        stamp.DestroyChildren();
        stamp.WithChildren(Picture("Email/stamp").Fill(), Posthorn.Face(other, 96, 2));
        if (!mail.IsDraft) stamp.Add(Picture("Email/postmark").At(-58, -34, 150, 90));
    }
}
