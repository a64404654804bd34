/*
 * Builds the form that the chat login shows for a forgotten password: one box asks for the name,
 * the other announces that a password is on its way. Make creates both boxes and returns the
 * component hidden; Enabled then starts with the asking box. The send button and the text field
 * both lead to ChangePassword, which switches to the second box if ChatLogin knows the name.
 * ShowBox does the switching, so one box is active while the other is not.
 */
using Engine;
using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>For whoever has forgotten a password: Crickle asks for the name, and sends a new one by post. Nothing changes.</summary>
sealed class Forgotten : Component
{
    const float Breadth = 440;

    InputField changeUser = null!;
    SceneObject changePasswordBox = null!, changeSuccess = null!;
    Text changeWrongWarning = null!;

    [Sample("Chat/forgotten")]
    static void Sample() => Stage(login => login.ShowForgotten(true));

    /// <summary>
    /// The form has to be shown before ShowBox picks the second box, because Enabled goes back to
    /// the asking box.
    /// </summary>
    [Sample("Chat/forgotten:sent")]
    static void Sent() => Stage(login =>
    {
        login.ShowForgotten(true);
        login.Object.GetBelow<Forgotten>().First().ShowBox(sent: true);
    });

    static void Stage(Action<ChatLogin> then)
    {
        Windows.Open<ChatLogin>();
        Samples.Wait(0.5);
        then(Windows.Find<ChatLogin>()!);
    }

    internal static Forgotten Make(Action back)
    {
        var box = new Forgotten { changeUser = TextField(I18N.Say("^chat_user")), changeWrongWarning = Words("^chat_forgotten_wrong", Small, Night.Accent, TextAlign.Center).Name("changeWrongWarning").Hide() };
        // The input's frame is its parent object, so the parent gets the colours and is placed in
        // the box below.
        var field = box.changeUser.Object.Parent!;
        (field.Get<Panel>()!.Color, field.Get<Panel>()!.Border) = (Night.Sheet, Night.Ink.WithAlpha(60));
        var send = MainButton("^chat_forgotten_send", box.ChangePassword, brand: Night).Name("succBtn");
        box.changeUser.Changed += name => send.Interactable = name.Trim() != "";
        // Submitting from the field does not pass through the button, so ChangePassword checks for
        // a blank name itself.
        box.changeUser.Submitted += box.ChangePassword;

        static Text Title(string words) => Label(words, Head, Night.Ink, TextAlign.Center, bold: true, wrap: false).At(0, 82, Breadth, 60);
        static Text Line(string words) => Label(words, Body, Night.Soft, TextAlign.Top).At(0, 12, Breadth, 68);
        box.changePasswordBox = Group("changePasswordBox", Title("^chat_forgotten_title"), Line("^chat_forgotten_ask"),
            field.At(0, -64, Breadth, 56), box.changeWrongWarning.At(0, -111, Breadth, 28), send.At(0, -166, Breadth, 56)).Fill();
        box.changeSuccess = Group("changeSuccess", Title("^chat_forgotten_sent"), Line("^chat_forgotten_wait"), Picture("Chat/snail").At(0, -122, 256, 160)).Fill();
        // The back button lies outside both boxes and so stays in place whichever is active.
        return box.Object.Fill().Holds(box.changePasswordBox, box.changeSuccess, QuietButton("^menu_back", back, brand: Night).OnEscape().Name("bakBtn").At(0, -236, Breadth, 44)).Hide().Get<Forgotten>()!;
    }

    protected override void Enabled() => ShowBox(sent: false);

    void ShowBox(bool sent)
    {
        (changePasswordBox.Active, changeSuccess.Active) = (!sent, sent);
        // The name is cleared in both directions, so no old entry is there when the asking box
        // returns.
        changeUser.Text = "";
    }

    /// <summary>
    /// Opens the asking box with a name filled in. The name is set last because ShowBox empties the
    /// field.
    /// </summary>
    internal void Enter(string name)
    {
        ShowBox(sent: false);
        changeUser.Text = name;
    }

    void ChangePassword()
    {
        var name = changeUser.Text.Trim();
        if (name == "") return;
        if (ChatLogin.Knows(name))
        {
            Echo.Catch();
            ShowBox(sent: true);
            return;
        }
        // An unknown name leaves the asking box open, and the field receives the warning.
        changeUser.TypeAgain(changeWrongWarning);
    }
}
