/*
 * Builds a row of the letter list and adapts its look to the state of its letter. Look creates the
 * parts, attaches the row to its object and passes clicks on to Clicked. Show can then run
 * whenever the state changes, but needs the letter to be set, since it reads the lock and the
 * preview from it.
 */
using Engine;
using static Game.Posthorn;
using static Game.Theme;

namespace Game;

partial class MailList
{
    /// <summary>
    /// The face spans 36 to 92 from the left, so it ends 16 before the names at 108.
    /// </summary>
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
        // Made after the initializer because it needs the finished ground, which it colours. The
        // handler looks up Clicked at each click, so it can be assigned later.
        row.button = new Button { Face = row.ground };
        row.button.Clicked += () => row.Clicked();
        // Names get 400 - 108 - 20 = 272, which leaves 20 free before the subjects.
        const float nameX = 108, subjectX = 400, nameWidth = subjectX - nameX - 20;
        var o = new SceneObject("mail_list").With(row.ground).With(row.button).With(row).WithChildren(
            row.newIcon.FromLeft(12, 10, 10),
            row.face.FromLeft(36, FaceSize, FaceSize),
            row.mailName.FromTopLeft(nameX, 14, nameWidth, 34),
            row.mailTime.FromTopLeft(nameX, 49, nameWidth, 28),
            row.mailTitle.AlongTop(top: 14, height: 34, left: subjectX, right: 20),
            row.mailInfo.AlongTop(top: 49, height: 28, left: subjectX, right: 20));
        o.SizeDelta = new(0, Height);
        return o;
    }

    /// <summary>Updates the row: unread letters are white, and the text of a locked one is hidden.</summary>
    public void Show()
    {
        // Each property below is set for both cases, so a row that was unread loses its dot, bold
        // type and border when Show runs again. A locked letter that is neither Unread nor Read
        // has no dot, but its text stays hidden.
        var unread = State == LetterState.Unread;
        var isLocked = data15.HasLock && State != LetterState.Read;     // such a letter counts as read once it is unlocked
        newIcon.Active = unread;
        mailName.Style = mailName.Style with { Bold = unread };
        mailTitle.Style = mailTitle.Style with { Bold = unread };
        mailInfo.SetText(isLocked ? Hidden : Preview(data15));
        // A row that isn't unread is transparent at rest and only shows a faint sheet under the
        // pointer.
        if (unread) button.SetColors(Brand.Sheet, hovered: SkiaSharp.SKColors.White, pressed: Brand.Raised);
        else button.SetColors(Brand.Sheet.WithAlpha(0), hovered: Brand.Sheet.WithAlpha(150), pressed: Brand.Raised);
        ground.Border = unread ? Brand.Line : null;
    }
}
