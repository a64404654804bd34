/*
 * Builds the telephone window and switches what it shows. The telephone and the hang-up button
 * stand at the left; the page at the right holds the contact list, which fades out while a ringing
 * page or a talk takes its place. The constructor lays everything out once, and the rest of the
 * class then calls the methods here as a call goes on: HideList, ShowRinging, HideRinging and at
 * last ShowList. The hang-up button is shared state: WantsEscape asks whether it can be clicked,
 * so showing or hiding it also decides what Escape does.
 */
using static Game.Theme;

namespace Game;

partial class PhoneCallDialog
{
    /// <summary>Colours of lamplight and of a book of cream paper.</summary>
    internal static readonly Palette Brand = new(Ground: new(0xFFF3E7CF), Sheet: new(0xFFFFFAEE), Line: new(0xFFDCC8A2),
        Ink: new(0xFF35251B), Soft: new(0xFF765F48), Accent: new(0xFF97392D));

    /// <summary>
    /// PageLeft also sets the width of the space where the telephone and button are centred: the
    /// button starts at (450 - 260) / 2 = 95.
    /// </summary>
    const float PageLeft = 450, Edge = 28, RowHeight = 96, HangUpWidth = 260;

    internal readonly Conversation conversation;
    readonly Telephone telephone = new();
    readonly Button hangUpButton;
    readonly Panel page = new() { Color = Brand.Ground, Radius = 8, Shadow = 30, TakesPointer = false };
    readonly SceneObject contactList;
    readonly SceneObject rows = new("listContent");
    /// <summary>
    /// HideRinging destroys the page without clearing this property, and runs again when the player
    /// hangs up after a talk. The check in the getter is there for that second time.
    /// </summary>
    RingingPage? ringingPage { get => field.IfAlive(); set; }
    DeleteWindow? finalQuestion;        // before the final call

    [Sample(Chapter = "110003")]
    static PhoneCallDialog Sample() => Windows.Open<PhoneCallDialog>();

    [Sample(":ringing", Chapter = "110003", After = 2)]
    static void Ringing()
    {
        var telephone = Sample();
        // BeforeShowSize fills the contacts, and an empty list would make the index below throw,
        // so the chapter needs a contact who is known.
        Samples.Wait(1);
        telephone.Ring(telephone.contacts[0]);
    }

    /// <summary>
    /// Starts like the ringing sample, but waits longer: the talk opens only after the pause of 0.5
    /// s and the 3 s of ringing in RingContact.
    /// </summary>
    [Sample(":talk", Chapter = "110003", After = 9)]
    static void Talking() => Ringing();

    [Template("Dialog/phoneDialog")]
    PhoneCallDialog()
    {
        width = 1232;
        height = 824;
        var table = Picture("Tools/telephone_table", Framing.Cover);
        hangUpButton = MainButton("^call_hangup", HangUp, "phone-off", Brand).OnEscape();
        contactList = MakeContactList();
        page.WithChildren(contactList.Fill());
        // Both are centred in the space beside the page.
        const float telephoneLeft = (PageLeft - Telephone.Size) / 2, hangUpLeft = (PageLeft - HangUpWidth) / 2;
        Window(this, "^btntool12", icon: "tool-phone", color: new(0xFF3D2619), content:
        [
            table.Fill(),
            telephone.FromBottomLeft(telephoneLeft, 104),
            hangUpButton.Name("hangup").FromBottomLeft(hangUpLeft, Edge, HangUpWidth, 60).Hide(),
            page.Name("page").Fill(left: PageLeft, top: Edge, right: Edge, bottom: Edge),
        ]);
        this.At(-240, 0);
        // The callback looks up talkInfo at each use, so one conversation serves every talk of
        // this window, and does nothing while none is open.
        conversation = Conversation.AddTo(this, () => talkInfo?.GoOn());
    }

    /// <summary>Shrinks the window to a message, which says that there is no contact yet and how to find one.</summary>
    void ShowNobody()
    {
        // The constructor has already built the window with the full height, so the object gets
        // the new height as well as the field.
        height = 180 + TitleBarHeight;
        Object.Height = height;
        telephone.Object.Active = false;
        page.Object.Active = false;
        var nobody = OneLine("^no_phone", 36, Brand.Ground, TextAlign.Center, font: "serif");
        var hint = Label("", Body, Brand.Line, TextAlign.Center);
        page.Object.Parent!.WithChildren(
            nobody.At(0, 0, width - 80, 50),
            hint.At(0, -32, width - 80, 66));
        Repeat(first: 0, every: 1, () =>        // the hint changes with what the player finds meanwhile
        {
            // FirstHint can be null, which leaves the hint empty. The message then sits in the
            // middle; otherwise it moves up by 28 to make room.
            hint.SetText(PhoneBook.FirstHint?.ToString() ?? "");
            nobody.Object.Y = hint.Content == "" ? 0 : 28;
        });
    }

    // --- list of contacts --------------------------------------------------------------------------------------

    SceneObject MakeContactList()
    {
        rows.With(new LayoutGroup { Stretches = true, Spacing = 14, Right = 18 });
        return Group("numList",
            OneLine("^phone_book", 34, Brand.Ink, bold: true, font: "serif").AlongTop(top: 30, height: 50, sides: 44),
            Rule(Brand.Accent.WithAlpha(120)).AlongTop(top: 90, height: 2, sides: 44),
            Scroll(rows, brand: Brand).Fill(left: 44, top: 116, right: 26, bottom: 34));
    }

    /// <param name="isCalled">True if the talk is finished, and can be read again.</param>
    void AddRow(Contact contact, bool isCalled)
    {
        // Both buttons lead to Click, which looks for the record again, so isCalled decides only
        // how the row looks.
        var button = isCalled
            ? Button("^phone_again", () => Click(contact), "note", Brand)
            : MainButton("^phone_call", () => Click(contact), "phone", Brand);
        var clueMark = Badge("").Name("mark");
        // A contact without a record has no lines to search, so the mark appears only on a talk
        // that can be read again.
        if (PhoneBook.IsWorthReading(contact)) button.WithChildren(clueMark.FromTopRight(-4, -4, 14, 14));

        const float edge = 18, textLeft = 100, buttonWidth = 184;
        // 18 + 184 + 18 = 220: the button with its edge, and a gap so that long names end before
        // it.
        const float textRight = edge + buttonWidth + 18;
        var face = Crickle.Face(contact.head, contact.name, 64);
        var name = OneLine(contact.name, Body, Brand.Ink, bold: true);
        var number = OneLine(contact.phone, Small, Brand.Soft, font: "mono");
        var row = new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 10, TakesPointer = false }.Object;
        row.Name("contact" + contact.ID).WithChildren(
            face.FromLeft(edge),
            name.AlongTop(top: 16, height: 32, left: textLeft, right: textRight),
            number.AlongTop(top: 50, height: 28, left: textLeft, right: textRight),
            button.Name("callBtn").FromRight(edge, buttonWidth, 52));
        rows.Add(row.At(0, 0, 0, RowHeight));
        // FillList adds a row every 0.1 s, so the fades of neighbouring rows overlap.
        row.FadeIn(0.25f);
    }

    void HideList()
    {
        contactList.KillTweens();
        contactList.FadeTo(0, 0.3f).Then(() => contactList.Active = false);
    }

    void ShowList()
    {
        // Stops a fade of HideList that is still running. Its last step would otherwise deactivate
        // the list just shown, for example when the player leaves a talk within 0.3 s.
        contactList.KillTweens();
        contactList.Active = true;
        contactList.FadeTo(1, 0.3f);
    }

    /// <summary>Asks whether the player is sure, and shows how many clues are found.</summary>
    void ConfirmFinalCall(Action ring)
    {
        // A question that was declined may still exist from an earlier click; only the newest is
        // kept.
        finalQuestion?.Object.Destroy();
        var losesNothing = ItemBox.IsAllFound;
        // Enter agrees only if nothing is left to find, so that a hasty key press doesn't end the
        // case too early.
        var question = Confirm(yes: "^phone_call", no: "^tijiaotip02", enterSaysYes: losesNothing);
        question.confirmCallback = () =>
        {
            question.Hide();
            ring();
        };
        finalQuestion = question;
        page.Object.Parent!.Add(question);      // over the whole window
        var clueCount = string.Format(I18N.Say("^tips0502"), $"{Clue.OwnedCount} / {Chapter.Current.ClueCount}");
        question.Show($"{I18N.Say("^tips0501")}\n{clueCount}");
    }

    // --- ringing -----------------------------------------------------------------------------------------------

    void ShowRinging(Contact contact)
    {
        ringingPage = new RingingPage(contact);
        page.WithChildren(ringingPage.Fill());
        OfferHangUp();
        // Runs beside RingContact, which counts RingSeconds itself and doesn't wait for the
        // dialling to finish.
        Run(telephone.Dial());
    }

    /// <summary>Shows the button that hangs up, away from the telephone, so that it isn't pressed by mistake.</summary>
    /// <param name="isOver">True if the other side has hung up, so that the button only leads back to the list.</param>
    internal void OfferHangUp(bool isOver = false)
    {
        if (isOver) telephone.LayDown();
        // The same button serves both cases, so caption and icon are set each time; after a talk
        // they would otherwise still lead "back" at the next call.
        hangUpButton.Caption().SetText(isOver ? "^phone_book" : "^call_hangup");
        hangUpButton.IconImage().Source = isOver ? "Icon/back" : "Icon/phone-off";
        hangUpButton.Object.Active = true;
    }

    /// <summary>
    /// Also takes the hang-up button away, so a talk in progress can't be ended with it or with
    /// Escape until ShowEnd offers it again.
    /// </summary>
    void HideRinging()
    {
        ringingPage?.Object.Destroy();
        hangUpButton.Object.Active = false;
    }

    /// <summary>Shows the contact whose telephone rings, with waves around the face.</summary>
    sealed class RingingPage : Component
    {
        const float FaceSize = 190, FaceY = 130, DotSeconds = 0.3f;
        const int MaxDots = 3;

        readonly SceneObject ripples = Ripples(FaceSize, Brand.Accent);
        readonly Text status = Paragraph("", Title, Brand.Soft, TextAlign.Top);
        int dots;

        internal RingingPage(Contact contact)
        {
            var name = OneLine(contact.name, 40, Brand.Ink, TextAlign.Center, bold: true, font: "serif");
            var number = OneLine(contact.phone, Body, Brand.Soft, TextAlign.Center, font: "mono");
            this.Name("phoneCall").WithChildren(
                ripples.Name("ripBox").At(0, FaceY),
                Crickle.Face(contact.head, contact.name, FaceSize).At(0, FaceY),
                name.AlongTop(top: 396, height: 56, sides: 40),
                number.AlongTop(top: 456, height: 32, sides: 40),
                status.AlongTop(top: 512, height: 88, sides: 40));
            Repeat(first: 0, every: DotSeconds, ShowNextDot);
        }

        void ShowNextDot()
        {
            // Counts 1, 2, 3, 0 and starts over, which takes 4 × 0.3 = 1.2 s.
            dots = dots < MaxDots ? dots + 1 : 0;
            status.SetText(() => I18N.Say("^calling") + new string('.', dots));
        }

        internal void ShowNoAnswer(string reason)
        {
            // Without this, the next dot would replace the reason within 0.3 s. The page then
            // stays until the player hangs up.
            StopTimers();
            ripples.Active = false;
            status.SetText(reason);
            status.Color = Brand.Accent;
        }
    }
}
