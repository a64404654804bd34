using Engine;
using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>The form for a forgotten password. Crickle asks for the account and promises a new password by post, but nothing changes.</summary>
sealed class ForgottenPassword : Component
{
    const float Breadth = 440;

    WordField changeUser = null!;
    SceneObject changePasswordBox = null!, changeSuccess = null!;
    Text changeWrongWarning = null!;

    [Sample("Chat/forgotten")]
    static void Sample() => OpenLogin(login => login.ShowForgotten(true));

    [Sample("Chat/forgotten:sent")]
    static void Sent() => OpenLogin(login =>
    {
        login.ShowForgotten(true);
        login.Object.GetBelow<ForgottenPassword>().First().ShowBox(sent: true);
    });

    static void OpenLogin(Action<ChatLogin> then)
    {
        Windows.Open<ChatLogin>();
        Samples.Wait(0.5);
        then(Windows.Find<ChatLogin>()!);
    }

    internal static ForgottenPassword Make(Action back)
    {
        var box = new ForgottenPassword
        {
            changeUser = new("^chat_account", Night),
            changeWrongWarning = OneLine("^chat_forgotten_wrong", Small, Night.Accent, TextAlign.Center).Name("changeWrongWarning").Hide(),
        };
        var field = box.changeUser.Field.With(box.changeUser);
        var send = MainButton("^chat_forgotten_send", box.changeUser.Submit, brand: Night).Name("succBtn");
        box.changeUser.Submitted += box.ChangePassword;

        static Text Title(string words) => Label(words, Head, Night.Ink, TextAlign.Center, bold: true, wrap: false).At(0, 82, Breadth, 60);
        static Text Line(string words) => Label(words, Body, Night.Soft, TextAlign.Top).At(0, 12, Breadth, 68);
        box.changePasswordBox = Group("changePasswordBox", Title("^chat_forgotten_title"), Line("^chat_forgotten_ask"),
            field.At(0, -64, Breadth, 56), box.changeWrongWarning.At(0, -111, Breadth, 28), send.At(0, -166, Breadth, 56)).Fill();
        box.changeSuccess = Group("changeSuccess", Title("^chat_forgotten_sent"), Line("^chat_forgotten_wait"), Picture("Chat/snail").At(0, -122, 256, 160)).Fill();
        var backButton = QuietButton("^menu_back", back, brand: Night).OnEscape().Name("bakBtn").At(0, -236, Breadth, 44);
        return box.Fill().WithChildren(box.changePasswordBox, box.changeSuccess, backButton).Hide();
    }

    /// <summary>The field for the account; null once the form was sent.</summary>
    internal NoteField? Account => changePasswordBox.Active ? changeUser : null;

    protected override void Enabled() => ShowBox(sent: false);

    void ShowBox(bool sent)
    {
        (changePasswordBox.Active, changeSuccess.Active) = (!sent, sent);
        changeUser.Text = "";
        if (!sent) changeUser.Focus();
    }

    void ChangePassword()
    {
        if (ChatLogin.IsKnownName(changeUser.Text.Trim()))
        {
            ShowBox(sent: true);
            return;
        }
        changeUser.MarkWrong(changeWrongWarning);
    }
}
