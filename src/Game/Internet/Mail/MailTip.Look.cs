using Data;
using Engine;
using static Game.Posthorn;
using static Game.Theme;

namespace Game;

partial class MailTip
{
    const float Width = 420, Height = 128, DefaultX = -24 - Width / 2;

    Text txt_from = null!, txt_subject = null!;
    SceneObject stamp = null!;

    [Sample]
    static void Sample()
    {
        playerdata.maillist.Clear();
        Home.SendMail(Chapter.Current.Row.taskmail.Ids()[0]);
    }

    [Template("Desktop/mailTip")]
    static SceneObject Look()
    {
        var tip = new MailTip
        {
            txt_from = OneLine(bold: true, brand: Brand),
            txt_subject = OneLine(size: Small, color: Brand.Soft),
            stamp = new SceneObject("stamp"),
        };
        var face = new Panel { Color = Brand.Sheet, Radius = 8, Shadow = 28 };
        var button = new Button { Face = face, Colors = [Brand.Sheet, SkiaSharp.SKColors.White, Brand.Ground] };
        button.Clicked += tip.OpenClicked;
        var letter = new SceneObject("mailNotice") { ClipRadius = 8 }.With(face).With(button).With(new MenuSounds()).WithChildren(
            new AirmailEdge().AlongBottom(height: 8),
            tip.stamp.Pin(0, 0.5f).At(20, 4, 76, 76),
            OneLine("^newmail_from", Small, Brand.Accent).AlongTop(top: 16, height: 26, left: 116, right: 20),
            tip.txt_from.AlongTop(top: 42, height: 32, left: 116, right: 20),
            tip.txt_subject.AlongTop(top: 76, height: 28, left: 116, right: 20));
        // Its position is relative to the lower right corner.
        return tip.FromBottomRight(-DefaultX, HiddenY, 0, 0).WithChildren(letter.At(0, 0, Width, Height).Hide());
    }

    void Show(Letter mail)
    {
        var sender = I18N.Say(mail.sender);
        txt_from.SetText(() => Posthorn.SplitSender(I18N.Say(mail.sender)).Name);
        txt_subject.SetText(mail.title);
        stamp.DestroyChildren();
        stamp.Add(Posthorn.Face(sender, 76, 8));
    }
}
