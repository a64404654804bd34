/*
 * Builds the login window with its two fields, their warnings and a folded list of mailboxes. A
 * click on the address field calls OfferMailboxes, and the button calls SubMail. Row makes an
 * entry for the list, and Unfold opens or closes the list together with the area that lies behind
 * it.
 */
using Engine;
using static Game.Posthorn;
using static Game.Theme;

namespace Game;

partial class MailLogin
{
    const float Breadth = 520;

    /// <summary>
    /// Each field has its own warning, directly below it. Both objects bear the same name, so tell
    /// them apart by these fields and not by a search.
    /// </summary>
    Text wrongUser = null!, wrongPassword = null!;
    SceneObject mailboxList = null!, besideList = null!;

    [Template("Dialog/mailLogin")]
    static SceneObject Look()
    {
        var login = new MailLogin
        {
            width = 680, height = 560,
            userNameInput = DropField("^mail_address", brand: Brand),
            passwordInput = DropField("^field_password", password: true, brand: Brand),
            wrongUser = Warning(), wrongPassword = Warning(),
        };
        login.userNameInput.Object.OnClick(login.OfferMailboxes);
        // Needs both input fields, so it comes after the initializer.
        login.fields = new LoginFields(login.userNameInput, login.passwordInput, passwordOf: PasswordOf);

        // The list opens below the field, in front of everything else in the window.
        login.mailboxList = new SceneObject("choiceAccount") { Pivot = new(0.5f, 1), Scale = new(1, 0) }
            .With(new Panel { Color = Brand.Sheet, Radius = 8, Border = Brand.Line, Shadow = 18 })
            .With(new LayoutGroup { Stretches = true, Left = 6, Top = 6, Right = 6, Bottom = 6, Spacing = 2 });
        // Covers the window but stands before the list in the content, so it takes clicks beside
        // the list and not those on it.
        login.besideList = new Area().Fill().Hide();

        var slogan = Label("^mail_slogan", Small, Brand.Soft, TextAlign.Center, wrap: false);
        // The address field is centred at 32 and 56 high, so it ends at 4. The list hangs from its
        // upper edge at 0, just below, and covers the password field when open.
        return Window(login, "^mail_login", icon: "mail", color: Brand.Ground, content:
        [
            new AirmailEdge().AlongTop(height: 8),
            Logo("posthorn").At(0, 164, 308, 84), slogan.At(0, 104, Breadth, 28),
            login.userNameInput.At(0, 32, Breadth, 56), login.wrongUser.At(0, -12, Breadth - 8, 26),
            login.passwordInput.At(0, -60, Breadth, 56), login.wrongPassword.At(0, -104, Breadth - 8, 26),
            MainButton("^mail_btnlogin", login.SubMail, brand: Brand).Name("loginBtn").At(0, -168, Breadth, 56),
            login.besideList, login.mailboxList.At(0, 0, Breadth, 0),
        ]).At(-240, 0);
    }

    static Text Warning() => OneLine(size: Small, color: Brand.Accent).Name("wrong_warding").Hide();

    /// <summary>Creates a row of the list of mailboxes.</summary>
    /// <param name="shownAddress">What the row says: the name of the
    /// mailbox, or the player's address for the player's own.</param>
    static SceneObject Row(string mailbox, string shownAddress, Action choose)
    {
        // The button tints this panel: transparent at rest, then one colour for hovering and one
        // for pressing. The row doesn't fold the list itself, so choose has to.
        var face = new Panel { Radius = 6 };
        var row = new Button { Face = face, Colors = [Brand.Ground.WithAlpha(0), Brand.Ground, Brand.Raised] };
        row.Clicked += choose;
        var picture = mailbox == HomeScene.OwnMailbox ? Posthorn.OwnFace(36, 6) : Posthorn.Face(name: mailbox, address: mailbox, 36, 6);
        return new SceneObject("account").With(face).With(row)
            .WithChildren(
                picture.FromLeft(8),
                OneLine(I18N.EscapeInput(shownAddress), brand: Brand).Fill(left: 56, right: 12))
            .At(0, 0, 0, 48);
    }

    void Unfold(bool open)
    {
        // Switched at once, not after the animation, because Frame and Dismiss take this flag as
        // the sign that the list is open.
        besideList.Active = open;
        // Stops a movement that is still running, or folding and unfolding would both change the
        // scale after two quick clicks.
        mailboxList.KillTweens();
        mailboxList.ScaleTo(1, open ? 1 : 0, 0.2f);
    }
}
