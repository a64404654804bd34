/*
 * Builds the notice of a new letter and fills it in. The constructor puts the notice, still
 * hidden, under the component's own object, which waits below the screen; sliding moves that
 * object, while the notice itself is only switched on and off. Every letter that is announced
 * passes through Show, also while the notice is already up.
 */
using static Game.Posthorn;
using static Game.Theme;

namespace Game;

partial class MailTip
{
    /// <summary>
    /// The middle lies 24 + 420 / 2 = 234 left of the screen's right edge, which leaves a margin of
    /// 24.
    /// </summary>
    const float Width = 420, Height = 128, DefaultX = -24 - Width / 2;

    readonly Text sender = OneLine(bold: true, brand: Brand);
    readonly Text subject = OneLine(size: Small, color: Brand.Soft);
    readonly SceneObject stamp = new("stamp");

    /// <summary>Inactive while it is below the screen, so that clicks are ignored when it has just appeared.</summary>
    readonly SceneObject notice;

    [Sample]
    static void Sample()
    {
        playerdata.maillist.Clear();
        Home.SendMail(Chapter.Current.Row.taskmail.Ids()[0]);
    }

    [Template("Desktop/mailTip")]
    MailTip()
    {
        notice = MakeNotice();
        // All positions of the notice count from the lower right corner of the screen.
        this.Pin(1, 0).At(DefaultX, HiddenY, 0, 0).WithChildren(notice.At(0, 0, Width, Height).Hide());
    }

    SceneObject MakeNotice()
    {
        const float textLeft = 116;
        var paper = new Panel { Color = Brand.Sheet, Radius = 8, Shadow = 28 };
        var button = new Button { Face = paper, Colors = [Brand.Sheet, SKColors.White, Brand.Ground] };
        button.Clicked += OpenClicked;
        var caption = OneLine("^newmail_from", Small, Brand.Accent);
        var sheet = new SceneObject("mailNotice").With(paper).With(button).With(new MenuSounds());
        // From the top, the texts take 16 to 42, 42 to 74 and 76 to 104, clear of the striped
        // edge, which starts at 120.
        return sheet.ClipChildren(cornerRadius: 8).WithChildren(
            new AirmailEdge().AlongBottom(height: 8),
            stamp.Pin(0, 0.5f).At(20, 4, 76, 76),
            caption.AlongTop(top: 16, height: 26, left: textLeft, right: 20),
            sender.AlongTop(top: 42, height: 32, left: textLeft, right: 20),
            subject.AlongTop(top: 76, height: 28, left: textLeft, right: 20));
    }

    void Show(Letter mail)
    {
        sender.SetText(() => SplitSender(I18N.Say(mail.sender)).Name);
        subject.SetText(mail.title);
        // The notice is reused, so the last sender's face must go before the next one is added.
        stamp.DestroyChildren();
        stamp.Add(Face(I18N.Say(mail.sender), 76, radius: 8));
    }
}
