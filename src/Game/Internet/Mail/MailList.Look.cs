using Engine;
using static Game.Posthorn;
using static Game.Theme;

namespace Game;

partial class MailList
{
    const float Height = 92, FaceSize = 56;

    Text mailName = null!, mailTitle = null!, mailTime = null!, mailInfo = null!;
    SceneObject face = null!, newIcon = null!;
    Panel ground = null!;
    Button button = null!;

    [Sample]
    static void Sample() => Windows.Open<BrowserMail>();

    [Template("mail_list")]
    static SceneObject Look()
    {
        var row = new MailList
        {
            mailName = OneLine(brand: Brand), mailTime = OneLine(size: Small, color: Brand.Soft),
            mailTitle = OneLine(brand: Brand), mailInfo = OneLine(size: Small, color: Brand.Soft),
            face = new SceneObject("face"),
            newIcon = Block(Brand.Accent, 5),
            ground = new Panel { Radius = 8 },
        };
        row.button = new Button { Face = row.ground };
        row.button.Clicked += () => row.Clicked();
        const float name = 108, subject = 400;
        var o = new SceneObject("mail_list").With(row.ground).With(row.button).With(row).WithChildren(
            row.newIcon.Pin(0, 0.5f).At(12, 0, 10, 10),
            row.face.Pin(0, 0.5f).At(36, 0, FaceSize, FaceSize),
            row.mailName.Pin(0, 1).At(name, -14, subject - name - 20, 34), row.mailTime.Pin(0, 1).At(name, -49, subject - name - 20, 28),
            row.mailTitle.Top(34, subject, 14, 20), row.mailInfo.Top(28, subject, 49, 20));
        o.SizeDelta = new(0, Height);
        return o;
    }

    /// <summary>Updates the row: unread letters are white, and the text of a locked one is hidden.</summary>
    public void Show()
    {
        var unread = State == 0;
        newIcon.Active = unread;
        mailName.Style = mailName.Style with { Bold = unread };
        mailTitle.Style = mailTitle.Style with { Bold = unread };
        mailInfo.SetText(data15.open == 1 && State != 1 ? Hidden : Preview(data15));
        button.Colors = unread
            ? [Brand.Sheet, SkiaSharp.SKColors.White, Brand.Raised]
            : [Brand.Sheet.WithAlpha(0), Brand.Sheet.WithAlpha(150), Brand.Raised];
        ground.Color = button.Colors[(int)button.State];
        ground.Border = unread ? Brand.Line : null;
    }
}
