using System.Globalization;
using System.Text;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Asks a new player for a name, then for confirmation.</summary>
public sealed class CreateUserPanel : Component, IKey
{
    const int MaxLength = 16;

    public required LoginCanvas loginCanvas { get; init; }

    InputField inputField = null!;
    Engine.Text advice = null!;
    DeleteWindow sureWindow = null!;

    /// <summary>The name that the player was asked to confirm.</summary>
    string askedName = "";

    /// <summary>The typed name without invisible characters.</summary>
    string Nickname => string.Concat(inputField.Text.EnumerateRunes().Where(IsVisible)).Trim();
    static bool IsVisible(Rune rune) => Rune.GetUnicodeCategory(rune) is not (UnicodeCategory.Format or UnicodeCategory.Control);

    protected override void Enabled()
    {
        inputField.Text = "";
        inputField.Focus();
        Object.Alpha = 0;
        Object.FadeTo(1, 0.15f);
    }

    protected override void Started()
    {
        inputField.Submitted += Create;
        inputField.SubmittedEmpty = Create;
        inputField.Changed += _ => ShowAdvice("^newplayer_hint", Soft);
        sureWindow.confirmCallback = SignUp;
        sureWindow.cancelCallback += inputField.Focus;      // after it has hidden the window
    }

    void Create()
    {
        if (sureWindow.Object.Active) return;
        if (FindProblem() is { } problem)
        {
            ShowAdvice(I18N.Say(problem, MaxLength.ToString()), Warning);
            return;
        }
        askedName = Nickname;
        var question = I18N.Say("^newplayer_ask", askedName);
        // Tries again if the save was locked, so that the question can say whose progress is kept.
        gameManager.saveManager.LoadAutoData();
        if (playerdata.HasProgress) question += "\n\n" + I18N.Say("^newplayer_keep", playerdata.nickname);
        else if (gameManager.saveManager is { IsSaveLocked: true } or { IsFromNewerVersion: true })
            question += "\n\n" + I18N.Say("^newplayer_aside");
        sureWindow.Show(question);
    }

    /// <summary>Key of the reason why the name can't be used; null if it can.</summary>
    string? FindProblem()
    {
        if (Nickname == "") return "^newplayer_empty";
        if (new StringInfo(Nickname).LengthInTextElements > MaxLength) return "^newplayer_long";
        if (!TextLayout.CanShow(Nickname)) return "^newplayer_letters";
        return gameManager.IsContainSensitiveWords(Nickname) ? "^newplayer_forbidden" : null;
    }

    void ShowAdvice(string text, SkiaSharp.SKColor color)
    {
        advice.SetText(text);
        advice.Color = color;
    }

    void SignUp()
    {
        sureWindow.Hide();
        if (!gameManager.saveManager.CreateNewPlayer(askedName)) return;
        Object.Interactable = false;        // there is no way back now
        Run(Enter());
    }

    Routine Enter()
    {
        yield return 0.3f;
        loginCanvas.Enter(askedName);
    }

    bool IKey.Takes(Key key) => key == Key.Escape;

    void IKey.KeyDown(Key key)
    {
        if (Object.Interactable) Back();
    }

    void Back()
    {
        Object.Active = false;
        loginCanvas.loginPanel.Object.Active = true;
    }

    internal SceneObject Look()
    {
        inputField = TextField();
        advice = Paragraph("^newplayer_hint", Body, Soft);
        sureWindow = Confirm(enterSaysYes: true);
        return Object.Fill().WithChildren(LoginCanvas.TextArea(
            Label("^newplayer_title", Title, bold: true, wrap: false).FromTopLeft(LoginCanvas.TextLeft, 424, 600, 48),
            inputField.InFrame().FromTopLeft(LoginCanvas.TextLeft, 492, 520, 60),
            advice.FromTopLeft(LoginCanvas.TextLeft, 568, 520, 60),
            MainButton("^newplayer_create", Create).FromTopLeft(LoginCanvas.TextLeft, 672, 252, 56),
            Button("^menu_settings", gameManager.saveManager.ShowSettingPanel).Name("btn_setting").FromTopLeft(LoginCanvas.TextLeft + 264, 672, 122, 56),
            Button("^menu_back", Back).FromTopLeft(LoginCanvas.TextLeft + 398, 672, 122, 56)),
            sureWindow);
    }
}
