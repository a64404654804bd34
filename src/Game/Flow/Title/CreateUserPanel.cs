/*
 * Takes a new player's name from the text field to a created player. Create checks the name, keeps
 * it in askedName and opens the question; confirming runs SignUp, which creates the player and
 * hands over to the login canvas, while cancelling puts the focus back in the field. Enabled
 * clears the form, and Started connects the events of the field and the window.
 */
using System.Globalization;
using System.Text;
using static Game.LoginCanvas;
using static Game.Theme;

namespace Game;

/// <summary>Asks a new player for a name, then for confirmation.</summary>
public sealed class CreateUserPanel : Component, IKey
{
    const int MaxLength = 16;
    const string LengthHint = "^newplayer_hint";

    readonly LoginCanvas loginCanvas;
    readonly InputField inputField = TextField();
    readonly Engine.Text advice = Paragraph(LengthHint, Body, Soft);
    readonly DeleteWindow sureWindow = Confirm(enterSaysYes: true);

    /// <summary>The name that the player was asked to confirm.</summary>
    string askedName = "";

    internal CreateUserPanel(LoginCanvas loginCanvas)
    {
        this.loginCanvas = loginCanvas;
        var title = OneLine("^newplayer_title", Title, bold: true);
        var createButton = MainButton("^newplayer_create", Create);
        var settingsButton = Button("^menu_settings", gameManager.saveManager.ShowSettingPanel);
        var buttons = Row(12,
            createButton.At(0, 0, 252, 56),
            settingsButton.Name("btn_setting").At(0, 0, 122, 56),
            Button("^menu_back", Back).At(0, 0, 122, 56));
        this.Fill().WithChildren(
            TextArea(
                title.FromTopLeft(TextLeft, 424, 600, 48),
                inputField.InFrame().FromTopLeft(TextLeft, 492, 520, 60),
                advice.FromTopLeft(TextLeft, 568, 520, 60),
                buttons.FromTopLeft(TextLeft, 672, 520, 56)),
            sureWindow);
    }

    protected override void Enabled()
    {
        inputField.Text = "";
        inputField.Focus();
        Object.FadeIn(0.15f);
    }

    protected override void Started()
    {
        inputField.Submitted += Create;
        // An empty submit takes the same path, so that FindProblem can give the reason.
        inputField.SubmittedEmpty = Create;
        inputField.Changed += _ => ShowAdvice(LengthHint, Soft);
        // Assigned, not added, so SignUp has to hide the window itself.
        sureWindow.confirmCallback = SignUp;
        sureWindow.cancelCallback += inputField.Focus;      // after it has hidden the window
    }

    void ShowAdvice(string text, SKColor color)
    {
        advice.SetText(text);
        advice.Color = color;
    }

    /// <summary>The typed name without invisible characters.</summary>
    string Nickname => string.Concat(inputField.Text.EnumerateRunes().Where(IsVisible)).Trim();
    /// <summary>
    /// Without this, a name made only of zero-width spaces (U+200B) would look empty and still pass
    /// the first check. The joiner U+200D is dropped too, so an emoji family of three people counts
    /// as three elements.
    /// </summary>
    static bool IsVisible(Rune rune) => Rune.GetUnicodeCategory(rune) is not (UnicodeCategory.Format or UnicodeCategory.Control);

    /// <summary>Key of the reason why the name can't be used; null if it can.</summary>
    string? FindProblem()
    {
        // The first check that fails decides which reason the player sees.
        if (Nickname == "") return "^newplayer_empty";
        // Counts text elements, not chars: an e followed by a combining accent is two chars but
        // one element.
        if (new StringInfo(Nickname).LengthInTextElements > MaxLength) return "^newplayer_long";
        if (!TextLayout.CanShow(Nickname)) return "^newplayer_letters";
        return gameManager.IsContainSensitiveWords(Nickname) ? "^newplayer_forbidden" : null;
    }

    void Create()
    {
        // A submit while the question is open must not replace askedName, which is the name the
        // player is confirming.
        if (sureWindow.Object.Active) return;
        if (FindProblem() is { } problem)
        {
            ShowAdvice(I18N.Say(problem, MaxLength.ToString()), Warning);
            return;
        }
        askedName = Nickname;
        gameManager.saveManager.LoadAutoData();     // the notice below names the player of the latest save
        var question = I18N.Say("^newplayer_ask", askedName);
        var notice = NoticeOfOldSave();
        sureWindow.Show(notice == "" ? question : $"{question}\n\n{notice}");
    }

    /// <summary>Says what happens to the progress of an earlier player; "" if there is none.</summary>
    static string NoticeOfOldSave()
    {
        // Progress that could be loaded takes precedence; the unreadable states matter only when
        // there is none.
        if (playerdata.HasProgress) return I18N.Say("^newplayer_keep", playerdata.nickname);
        var isUnreadable = gameManager.saveManager is { IsSaveLocked: true } or { IsFromNewerVersion: true };
        return isUnreadable ? I18N.Say("^newplayer_aside") : "";
    }

    void SignUp()
    {
        sureWindow.Hide();
        // On failure the form stays usable with the typed name, so the player can try again.
        if (!gameManager.saveManager.CreateNewPlayer(askedName)) return;
        Object.Interactable = false;        // there is no way back now
        Delay(0.3f, () => loginCanvas.Enter(askedName));
    }

    bool IKey.Takes(Key key) => key == Key.Escape;

    void IKey.KeyDown(Key key)
    {
        // SignUp turns input off, so Escape can't bring back the login panel during the 0.3
        // seconds before Enter is called.
        if (Object.Interactable) Back();
    }

    void Back()
    {
        Object.Active = false;
        loginCanvas.loginPanel.Object.Active = true;
    }
}
