using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A password field with a button. It joins a network or unlocks an application.</summary>
sealed class PhonePasswordDialog : Component
{
    readonly InputField inputField = TextField("", 30);
    readonly Text txt_tip = OneLine("^invade_phone0204", Small, Intrusion.Alarm).Hide();
    Func<string, bool> isRight = null!;
    Action opened = null!;

    internal static SceneObject Make(string button, Palette look, Func<string, bool> isRight, Action opened)
    {
        var asked = new PhonePasswordDialog { isRight = isRight, opened = opened };
        asked.inputField.Submitted += asked.Check;
        asked.inputField.Delay(0.1f, asked.inputField.Focus);       // by then the field is on the screen
        return asked.Object.With(new LayoutGroup { Stretches = true, Spacing = 8 }).WithChildren(
            asked.inputField.InFrame().At(0, 0, 0, 52),
            asked.txt_tip.At(0, 0, 0, 26),
            MainButton(button, asked.inputField.Submit, brand: look).Name("btn_sure").At(0, 0, 0, 48));
    }

    /// <summary>
    /// The lock with a password, which is case-sensitive. Full stops are
    /// ignored, because the word may come from the end of a sentence.
    /// </summary>
    internal static SceneObject Lock(PhoneApp app, Action opened)
    {
        static string Plain(string word) => word.Trim().Replace(".", "");
        bool IsPassword(string typed)
        {
            // In the game's language, or as it is written in the telephone's file.
            string[] accepted = [I18N.Say(app.Code), app.Code];
            return accepted.Any(word => Plain(word) == Plain(typed));
        }
        SceneObject hint = IsPicture(app.Hint) ? HintPicture(app.Hint).At(0, 0, 0, 200) : Label(app.Hint, Body, Intrusion.Brand.Ink, TextAlign.Center).At(0, 0, 0, 64);
        return new SceneObject("password").With(new LayoutGroup { Stretches = true, Spacing = 20, Left = 44, Right = 44 }).WithChildren(hint, Make("^phone_open", Intrusion.Brand, IsPassword, opened));
    }

    /// <summary>True if the hint names a picture; otherwise it is the key of a text, or empty.</summary>
    internal static bool IsPicture(string hint) => hint != "" && !hint.StartsWith('^');

    /// <summary>The owner's hint as a picture; a click enlarges it.</summary>
    internal static HighLightPic HintPicture(string hint) => CluePicture(StoryPicturePath(hint), radius: 10);

    void Check()
    {
        if (isRight(inputField.Text))
        {
            opened();
            return;
        }
        txt_tip.Object.Active = true;
        inputField.MarkWrong();
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
    }
}
