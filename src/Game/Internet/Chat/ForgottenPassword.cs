using Engine;
using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>
/// The form for a forgotten password. Crickle asks for the account and promises a new password by post, but nothing changes.
/// </summary>
sealed class ForgottenPassword : Component
{
    const float Breadth = 440;

    WordField accountField = null!;
    SceneObject askingPage = null!, sentPage = null!;
    Text unknownWarning = null!;

    [Sample("Chat/forgotten")]
    static void Sample() => OpenLogin(login => login.ShowForgotten(true));

    [Sample("Chat/forgotten:sent")]
    static void Sent() => OpenLogin(login =>
    {
        login.ShowForgotten(true);
        login.Object.GetBelow<ForgottenPassword>().First().ShowPage(sent: true);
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
            accountField = new("^chat_account", Night),
            unknownWarning = OneLine("^chat_forgotten_wrong", Small, Night.Accent, TextAlign.Center).Name("changeWrongWarning").Hide(),
        };
        var field = box.accountField.Field;
        // A WordField takes the notes that are dropped on the object to which it is added: here its own frame.
        field.With(box.accountField);
        var send = MainButton("^chat_forgotten_send", box.accountField.Submit, brand: Night).Name("succBtn");
        box.accountField.Submitted += box.PretendToSend;

        static Text Title(string words) =>
            Label(words, Head, Night.Ink, TextAlign.Center, bold: true, wrap: false).At(0, 82, Breadth, 60);
        static Text Line(string words) => Label(words, Body, Night.Soft, TextAlign.Top).At(0, 12, Breadth, 68);
        box.askingPage = Group("changePasswordBox",
            Title("^chat_forgotten_title"),
            Line("^chat_forgotten_ask"),
            field.At(0, -64, Breadth, 56),
            box.unknownWarning.At(0, -111, Breadth, 28),
            send.At(0, -166, Breadth, 56)).Fill();
        box.sentPage = Group("changeSuccess",
            Title("^chat_forgotten_sent"),
            Line("^chat_forgotten_wait"),
            Picture("Chat/snail").At(0, -122, 256, 160)).Fill();
        var backButton = QuietButton("^menu_back", back, brand: Night).OnEscape().Name("bakBtn").At(0, -236, Breadth, 44);
        return box.Fill().WithChildren(box.askingPage, box.sentPage, backButton).Hide();
    }

    /// <summary>The field for the account; null once the form was sent.</summary>
    internal NoteField? Account => askingPage.Active ? accountField : null;

    protected override void Enabled() => ShowPage(sent: false);

    void ShowPage(bool sent)
    {
        (askingPage.Active, sentPage.Active) = (!sent, sent);
        accountField.Text = "";
        if (!sent) accountField.Focus();
    }

    void PretendToSend()
    {
        if (ChatLogin.IsKnownName(accountField.Text.Trim()))
        {
            ShowPage(sent: true);
            return;
        }
        accountField.MarkWrong(unknownWarning);
    }
}
