using Engine;
using static Game.Theme;

namespace Game;

partial class PhoneCallDialog
{
    /// <summary>Colours of lamplight and of a book of cream paper.</summary>
    internal static readonly Palette Brand = new(Ground: new(0xFFF3E7CF), Sheet: new(0xFFFFFAEE), Line: new(0xFFDCC8A2), Ink: new(0xFF35251B), Soft: new(0xFF765F48), Accent: new(0xFF97392D));

    const float PageLeft = 450, Edge = 28, RowHeight = 96;

    internal Conversation conversation = null!;
    Telephone telephone = null!;
    SceneObject page = null!, numList = null!, listContent = null!;
    SceneObject phoneCall = null!, ripples = null!;     // while the telephone rings
    Text txtCalling = null!;
    DeleteWindow? confirmation;
    Button hangup = null!;

    [Sample(Chapter = "110003")]
    static PhoneCallDialog Sample() => Windows.Open<PhoneCallDialog>();

    [Sample(":ringing", Chapter = "110003", After = 2)]
    static void Ringing()
    {
        var telephone = Sample();
        Samples.Wait(1);
        telephone.Ring(telephone.contacts[0]);
    }

    [Sample(":talk", Chapter = "110003", After = 9)]
    static void Talking() => Ringing();

    [Template("Dialog/phoneDialog")]
    static SceneObject Look()
    {
        var window = new PhoneCallDialog { width = 1232, height = 824, telephone = Telephone.Make(), listContent = new SceneObject("listContent").With(new LayoutGroup { Stretches = true, Spacing = 14, Right = 18 }) };
        window.numList = Group("numList",
            OneLine("^phone_book", 34, Brand.Ink, bold: true, font: "serif").AlongTop(top: 30, height: 50, sides: 44),
            Rule(Brand.Accent.WithAlpha(120)).AlongTop(top: 90, height: 2, sides: 44),
            Scroll(window.listContent, brand: Brand).Fill(left: 44, top: 116, right: 26, bottom: 34)).Fill();
        window.page = new Panel { Color = Brand.Ground, Radius = 8, Shadow = 30, TakesPointer = false }.Fill(left: PageLeft, top: Edge, right: Edge, bottom: Edge).Name("page").WithChildren(window.numList);
        window.hangup = MainButton("^call_hangup", window.HangUp, "phone-off", Brand).OnEscape().Name("hangup").Hide();
        Window(window, "^btntool12", icon: "tool-phone", color: new(0xFF3D2619), content:
            [Picture("Tools/telephone_table", Framing.Cover).Fill(), window.telephone.FromBottomLeft((PageLeft - 380) / 2, 104), window.hangup.FromBottomLeft((PageLeft - 260) / 2, Edge, 260, 60), window.page]);
        window.conversation = Conversation.AddTo(window, () => window.talkInfo?.GoOn());
        return window.At(-240, 0);
    }

    /// <summary>Shrinks the window to a message, which says that there is no contact yet and how to find one.</summary>
    void ShowNobody()
    {
        height = 180 + TitleBarHeight;
        Object.Height = height;
        telephone.Object.Active = page.Active = false;
        var nobody = OneLine("^no_phone", 36, Brand.Ground, TextAlign.Center, font: "serif");
        var hint = Label("", Body, Brand.Line, TextAlign.Center);
        page.Parent!.WithChildren(nobody.At(0, 0, width - 80, 50), hint.At(0, -32, width - 80, 66));
        Repeat(0, 1, () =>
        {
            hint.SetText(PhoneBook.FirstHint?.ToString() ?? "");
            nobody.Object.Y = hint.Content == "" ? 0 : 28;
        });
    }

    // --- list of contacts --------------------------------------------------------------------------------------

    /// <param name="isCalled">The talk is finished, and can be read again.</param>
    void AddRow(Contact contact, bool isCalled)
    {
        var call = isCalled ? Button("^phone_again", () => Click(contact), "note", Brand) : MainButton("^phone_call", () => Click(contact), "phone", Brand);
        if (PhoneBook.IsWorthReading(contact)) call.WithChildren(Badge("").Name("mark").FromTopRight(-4, -4, 14, 14));
        var row = new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 10, TakesPointer = false }.Name("contact" + contact.ID).At(0, 0, 0, RowHeight).WithChildren(
            Crickle.Face(contact.head, contact.name, 64).FromLeft(18),
            OneLine(contact.name, Body, Brand.Ink, bold: true).AlongTop(top: 16, height: 32, left: 100, right: 220),
            OneLine(contact.phone, Small, Brand.Soft, font: "mono").AlongTop(top: 50, height: 28, left: 100, right: 220),
            call.Name("callBtn").FromRight(18, 184, 52));
        listContent.Add(row);
        row.Object.Alpha = 0;
        row.Object.FadeTo(1, 0.25f);
    }

    void HideList()
    {
        numList.KillTweens();
        numList.FadeTo(0, 0.3f).Then(() => numList.Active = false);
    }

    void ShowList()
    {
        numList.KillTweens();
        numList.Active = true;
        numList.FadeTo(1, 0.3f);
    }

    /// <summary>Asks whether the player is sure, and shows how many clues are found.</summary>
    void ConfirmFinalCall(Action ring)
    {
        confirmation?.Object.Destroy();
        var losesNothing = ItemBox.IsAllFound;
        confirmation = Confirm(yes: "^phone_call", no: "^tijiaotip02", enterSaysYes: losesNothing);
        page.Parent!.Add(confirmation);
        confirmation.confirmCallback = () => { confirmation.Hide(); ring(); };
        var clueCount = string.Format(I18N.Say("^tips0502"), $"{Clue.OwnedCount} / {Chapter.Current.Row.number}");
        confirmation.Show($"{I18N.Say("^tips0501")}\n{clueCount}");
    }

    // --- ringing -----------------------------------------------------------------------------------------------

    void ShowRinging(Contact contact)
    {
        const float face = 190;
        txtCalling = Paragraph("", Title, Brand.Soft, TextAlign.Top);
        ripples = Ripples(face, Brand.Accent).Name("ripBox").At(0, 130);
        phoneCall = Group("phoneCall", ripples, Crickle.Face(contact.head, contact.name, face).At(0, 130),
            OneLine(contact.name, 40, Brand.Ink, TextAlign.Center, bold: true, font: "serif").AlongTop(top: 396, height: 56, sides: 40),
            OneLine(contact.phone, Body, Brand.Soft, TextAlign.Center, font: "mono").AlongTop(top: 456, height: 32, sides: 40),
            txtCalling.AlongTop(top: 512, height: 88, sides: 40)).Fill();
        page.Add(phoneCall);
        OfferHangUp();
        Run(telephone.Dial());
        var dots = 0;
        Repeat(0, 0.3f, () =>
        {
            dots = (dots + 1) % 4;
            var shown = dots;       // the text is built again when the language changes
            txtCalling.SetText(() => I18N.Say("^calling") + new string('.', shown));
        });
    }

    /// <summary>
    /// Shows the button that hangs up, below the telephone: there a
    /// player who clicks through the talk doesn't press it by mistake.
    /// </summary>
    /// <param name="isOver">The other side has hung up: the button only leads back to the list.</param>
    internal void OfferHangUp(bool isOver = false)
    {
        if (isOver) telephone.LayDown();
        hangup.Caption().SetText(isOver ? "^phone_book" : "^call_hangup");
        hangup.Object.GetBelow<Image>().First().Source = isOver ? "Icon/back" : "Icon/phone-off";
        hangup.Object.Active = true;
    }

    void ShowNoAnswer(string why)
    {
        StopTimers();
        ripples.Active = false;
        txtCalling.SetText(why);
        txtCalling.Color = Brand.Accent;
    }

    void HideRinging()
    {
        StopTimers();
        phoneCall.IfAlive()?.Destroy();
        hangup.Object.Active = false;
    }

    PhoneInfo ShowTalk(PhoneInfo talk)
    {
        page.Add(talk.Fill());
        return talk;
    }
}
