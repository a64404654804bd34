/*
 * Shows a form in the chat login that asks for an account and then claims to have sent a password,
 * though it only changes pages. The constructor builds an asking page and a sent page and leaves
 * the whole form hidden. Submitting the account field runs PretendToSend, which goes to the sent
 * page for a known name and marks the field wrong otherwise. ShowPage keeps just one page active,
 * and the Account property relies on that to tell whether the field is in use.
 */
using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>The form for a forgotten password. Crickle promises a new one by post, but nothing changes.</summary>
sealed class ForgottenPassword : Component
{
    const float Breadth = 440;

    readonly WordField accountField = new("^chat_account", Night);
    readonly Text unknownWarning = OneLine("^chat_forgotten_wrong", Small, Night.Accent, TextAlign.Center);
    readonly SceneObject askingPage;
    readonly SceneObject sentPage;

    [Sample("Chat/forgotten")]
    static void Sample() => OpenLogin(login => login.ShowForgotten(true));

    /// <summary>
    /// ShowForgotten comes first, because Enabled returns to the asking page and would undo an
    /// earlier choice of the sent page.
    /// </summary>
    [Sample("Chat/forgotten:sent")]
    static void Sent() => OpenLogin(login =>
    {
        login.ShowForgotten(true);
        login.Object.GetBelow<ForgottenPassword>().First().ShowPage(isSent: true);
    });

    static void OpenLogin(Action<ChatLogin> then)
    {
        Windows.Open<ChatLogin>();
        Samples.Wait(0.5);
        then(Windows.Find<ChatLogin>()!);
    }

    internal ForgottenPassword(Action back)
    {
        // This is the one way to PretendToSend: the send button calls accountField.Submit instead
        // of calling it directly.
        accountField.Submitted += PretendToSend;
        // MakeAskingPage uses accountField and unknownWarning, which exist by now because field
        // initializers run before the constructor's body.
        askingPage = MakeAskingPage();
        sentPage = Group("changeSuccess",
            MakeTitle("^chat_forgotten_sent"),
            MakeLine("^chat_forgotten_wait"),
            Picture("Chat/snail").At(0, -122, 256, 160));
        this.Fill().Hide().WithChildren(
            askingPage.Fill(),
            sentPage.Fill(),
            QuietButton("^menu_back", back, brand: Night).OnEscape().Name("bakBtn").At(0, -236, Breadth, 44));
    }

    SceneObject MakeAskingPage()
    {
        var field = accountField.Field;
        // A WordField takes the notes that are dropped on the object to which it is added: here its own frame.
        field.With(accountField);
        var sendButton = MainButton("^chat_forgotten_send", accountField.Submit, brand: Night);
        return Group("changePasswordBox",
            MakeTitle("^chat_forgotten_title"),
            MakeLine("^chat_forgotten_ask"),
            field.At(0, -64, Breadth, 56),
            unknownWarning.Name("changeWrongWarning").At(0, -111, Breadth, 28).Hide(),
            sendButton.Name("succBtn").At(0, -166, Breadth, 56));
    }

    static Text MakeTitle(string words) =>
        OneLine(words, Head, Night.Ink, TextAlign.Center, bold: true).At(0, 82, Breadth, 60);

    static Text MakeLine(string words) => Label(words, Body, Night.Soft, TextAlign.Top).At(0, 12, Breadth, 68);

    /// <summary>The field for the account; null once the form was sent.</summary>
    internal NoteField? Account => askingPage.Active ? accountField : null;

    /// <summary>
    /// Whenever the form is enabled it starts again at the asking page with an empty field.
    /// </summary>
    protected override void Enabled() => ShowPage(isSent: false);

    void ShowPage(bool isSent)
    {
        askingPage.Active = !isSent;
        sentPage.Active = isSent;
        accountField.Text = "";
        // The field takes the focus only on the asking page, since the sent page hides it.
        if (!isSent) accountField.Focus();
    }

    void PretendToSend()
    {
        // Spaces around the name do not count: " ann " is looked up as "ann".
        if (ChatLogin.IsKnownName(accountField.Text.Trim())) ShowPage(isSent: true);
        else accountField.MarkWrong(unknownWarning);
    }
}
