using static Game.Theme;

namespace Game;

/// <summary>A password field with a button. It joins a network or unlocks an application.</summary>
sealed class PhonePasswordDialog : Component
{
    readonly Func<string, bool> isRight;
    readonly Action opened;
    readonly InputField field = TextField(maxLength: 30);
    readonly Text warning = OneLine("^invade_phone0204", Small, Intrusion.Alarm).Hide();

    /// <param name="isRight">Tells whether the typed text is the password.</param>
    /// <param name="opened">Called with the right password.</param>
    internal PhonePasswordDialog(string button, Palette look, Func<string, bool> isRight, Action opened)
    {
        this.isRight = isRight;
        this.opened = opened;
        field.Submitted += Check;
        field.Delay(seconds: 0.1f, field.Focus);      // only a field that is on the screen can have the focus
        var submitButton = MainButton(button, field.Submit, brand: look);
        Object.With(new LayoutGroup { Stretches = true, Spacing = 8 });
        this.WithChildren(
            field.InFrame().At(0, 0, 0, 52),
            warning.At(0, 0, 0, 26),
            submitButton.Name("btn_sure").At(0, 0, 0, 48));
    }

    void Check()
    {
        if (isRight(field.Text))
        {
            opened();
            return;
        }
        warning.Object.Active = true;
        field.MarkWrong();
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
    }

    /// <summary>Makes the lock with a password: the owner's hint, and the field.</summary>
    internal static SceneObject Lock(PhoneApp app, Action opened)
    {
        var layout = new LayoutGroup { Stretches = true, Spacing = 20, Left = 44, Right = 44 };
        return new SceneObject("password").With(layout).WithChildren(
            MakeHint(app.Hint),
            new PhonePasswordDialog("^phone_open", Intrusion.Brand, typed => IsPassword(typed, app), opened));
    }

    static SceneObject MakeHint(string hint)
    {
        if (IsPicture(hint)) return HintPicture(hint).At(0, 0, 0, 200);
        return Label(hint, Body, Intrusion.Brand.Ink, TextAlign.Center).At(0, 0, 0, 64);
    }

    /// <summary>True if the text is the password, in the game's language or as it is written in the telephone's file.</summary>
    static bool IsPassword(string typed, PhoneApp app) => IsSame(typed, I18N.Say(app.Code)) || IsSame(typed, app.Code);

    /// <summary>Compares passwords, which are case-sensitive. Full stops, as at the end of a sentence, are ignored.</summary>
    static bool IsSame(string typed, string password)
    {
        return Plain(typed) == Plain(password);

        static string Plain(string word) => word.Trim().Replace(".", "");
    }

    /// <summary>True if the hint names a picture; otherwise it is the key of a text, or empty.</summary>
    internal static bool IsPicture(string hint) => hint != "" && !hint.StartsWith('^');

    /// <summary>Makes the owner's hint as a picture; a click enlarges it.</summary>
    internal static PagePicture HintPicture(string hint) => CluePicture(StoryPicturePath(hint), radius: 10);
}
