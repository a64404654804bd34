using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>The pages of a telephone's applications.</summary>
static class PhonePage
{
    const float TitleHeight = 96;

    /// <summary>Shown for an entry without lines.</summary>
    internal const string EmptyEntry = "^invade_phone04";

    internal static readonly Palette Chat = new(Ground: new(0xFF101820), Sheet: new(0xFF25323E), Line: new(0xFF33424F), Ink: new(0xFFF0F4F8), Soft: new(0xFF9DB0C0), Accent: new(0xFF3FB86B));
    static readonly Palette Mine = Chat with { Sheet = new(0xFF1F6B46) };
    internal static readonly Palette Paper = new(Ground: new(0xFFF3EAD6), Sheet: new(0xFFFBF5E8), Line: new(0xFFD9CBB0), Ink: new(0xFF3A3340), Soft: new(0xFF7D6F66), Accent: new(0xFFB0522E)) { Raised = new(0xFF8E4427) };

    /// <summary>Builds the page of an application.</summary>
    public static SceneObject For(InvadePhoneDialog phone, PhoneApp app) => app.Kind switch
    {
        PhoneAppKind.Messages => Messages(phone, app),
        PhoneAppKind.Diary => Diary(phone, app),
        PhoneAppKind.Calendar => PhoneNet.Calendar(phone, app),
        PhoneAppKind.Pictures => Pictures(phone, app),
        PhoneAppKind.Music => Frame(InvadeMusicPlayer.Colors, app.Name, phone.ShowHome, new InvadeMusicPlayer(phone.SongOf(app)).Fill()),
        PhoneAppKind.Settings => PhoneNet.Settings(phone, app),
        PhoneAppKind.Browser => Browser(phone, app),
    };

    /// <summary>Icon of an application on the home screen.</summary>
    public static (string Icon, SKColor Color) IconOf(PhoneAppKind kind) => kind switch
    {
        PhoneAppKind.Messages => ("comment", new(0xFF3FB86B)),
        PhoneAppKind.Diary => ("edit", new(0xFFD98A3D)),
        PhoneAppKind.Calendar => ("calendar", new(0xFFD65252)),
        PhoneAppKind.Pictures => ("picture", new(0xFF4C86D9)),
        PhoneAppKind.Music => ("music", new(0xFFCB5C8F)),
        PhoneAppKind.Settings => ("settings", new(0xFF6E7C8C)),
        PhoneAppKind.Browser => ("tool-browser", new(0xFF3E9DA8)),
    };

    public static Button Back(Action action) => IconButton("chevron-left", action, 44, SKColors.White).OnEscape().Name("back");

    /// <summary>The frame of a page: its title, a button that goes back, and the content.</summary>
    internal static SceneObject Frame(Palette look, string title, Action back, params IEnumerable<SceneObject> content) =>
        new Panel { Color = look.Ground }.Fill().WithChildren([
            .. content, Block(look.Raised).AlongTop(height: TitleHeight),
            OneLine(title, Body, SKColors.White, TextAlign.Center, bold: true).AlongTop(top: 48, height: 40, sides: 70), Back(back).FromTopLeft(12, 46)]).Object;

    internal static ScrollView List(float spacing, float edge, Palette look, params IEnumerable<SceneObject> rows)
    {
        var list = new SceneObject("list").With(new LayoutGroup { Stretches = true, Spacing = spacing, Left = edge, Right = edge, Top = 18, Bottom = 24 }).WithChildren(rows);
        UntakenCluesNotice.AddTo(list, look);
        return Scroll(list, brand: look).Fill(top: TitleHeight);
    }

    // --- messages ----------------------------------------------------------------------------------------------

    static SceneObject Messages(InvadePhoneDialog phone, PhoneApp app) =>
        EntryList(phone, app, look: Chat, page: Conversation, sign: (entry, i) =>
    {
        var initial = OneLine("", Title, SKColors.White, TextAlign.Center, bold: true);
        initial.SetText(() => I18N.Say(entry.Name)[..1].ToUpperInvariant());
        var hue = (205 + i * 65) % 360;     // a different colour for each person
        return Block(SKColor.FromHsl(hue, 38, 46), 29).WithChildren(initial.Fill());
    });

    /// <summary>A list of entries, each with a picture, its name and its last line; a click opens its own page.</summary>
    /// <param name="page">Makes the page of an entry. The action returns to the list.</param>
    /// <param name="sign">Makes the picture beside an entry, from the entry and its index.</param>
    /// <param name="pictureWidth">Width of the pictures.</param>
    static SceneObject EntryList(InvadePhoneDialog phone, PhoneApp app, Palette look, Func<PhoneEntry, Action, SceneObject> page, Func<PhoneEntry, int, Component> sign, float pictureWidth = 58)
    {
        void Back() => phone.ShowPage(EntryList(phone, app, look, page, sign, pictureWidth));
        var textLeft = pictureWidth + 36;
        return Frame(look, app.Name, phone.ShowHome, List(0, 0, look, app.Entries.Select(EntryRow)));

        SceneObject EntryRow(PhoneEntry entry, int i)
        {
            var face = new Panel { Color = look.Ground };
            var button = new Button { Face = face, Colors = [look.Ground, look.Sheet, look.Line, look.Ground] };
            button.Clicked += () =>
            {
                phone.ReadEntries.Add(entry);
                phone.ShowPage(page(entry, Back));
            };
            face.Object.With(button);
            button.Interactable = entry.Lines.Length > 0;
            var isNew = button.Interactable && !phone.ReadEntries.Contains(entry);
            if (isNew) face.WithChildren(Block(look.Accent, 6).Name("new").FromRight(20, 12, 12));
            return face.Name("entry" + i).WithChildren(
                sign(entry, i).FromLeft(20, pictureWidth, 58),
                OneLine(entry.Name, Body, isNew ? look.Ink : look.Soft, bold: isNew).AlongTop(top: 16, height: 30, left: textLeft, right: 44),
                OneLine(LastLine(entry), Small, look.Soft).AlongTop(top: 48, height: 28, left: textLeft, right: 44),
                Rule(look.Line).AlongBottom(height: 1, left: textLeft)).At(0, 0, 0, 94).Object;
        }

        static string LastLine(PhoneEntry entry)
        {
            if (entry.Lines is not [.., var line]) return EmptyEntry;
            return line.Recording < 0 ? line.Text : "^phone_voice";
        }
    }

    /// <summary>The text of a line, or a player for its recording.</summary>
    internal static SceneObject Line(MachineLine line, Palette look, float spacing = 1.2f) =>
        line.Recording < 0 ? ClueParagraph(new Passage(line.Text, line.Clue), look, spacing: spacing).Object : new InvadePhoneRecord(line.Recording, look);

    static SceneObject Conversation(PhoneEntry entry, Action back)
    {
        return Frame(Chat, entry.Name, back, List(8, 18, Chat, entry.Lines.SelectMany(WithHead)));

        static SceneObject[] WithHead(MachineLine line) =>
            line.Head == "" ? [Bubble(line)] : [OneLine(line.Head, Small, Chat.Soft, TextAlign.Center).At(0, 0, 0, 34), Bubble(line)];
    }

    static SceneObject Bubble(MachineLine line)
    {
        var look = line.IsByOwner ? Mine : Chat;
        var said = Line(line, look);
        const float maxTextWidth = InvadePhoneDialog.ScreenWidth - 110;
        var words = said.Get<MultiplyText>();       // null for a recording, which has a fixed width
        words?.AudoWidth(maxTextWidth);     // as wide as its longest line, up to this width
        var bubble = new Panel { Color = look.Sheet, Radius = 20 };
        bubble.Object.With(new LayoutGroup { FitsAcross = true, Left = 18, Right = 18, Top = 10, Bottom = 12 });
        return new SceneObject("line").With(new LayoutGroup { CrossAlign = line.IsByOwner ? 1 : 0 }).WithChildren(bubble.WithChildren(said));
    }

    // --- diary -------------------------------------------------------------------------------------------------

    static SceneObject Diary(InvadePhoneDialog phone, PhoneApp app)
    {
        return Frame(Paper, app.Name, phone.ShowHome, List(18, 32, Paper, app.Entries.SelectMany(EntryRows)));

        static IEnumerable<SceneObject> EntryRows(PhoneEntry entry)
        {
            yield return OneLine(entry.Name, Head, Paper.Accent, font: "serif").At(0, 0, 0, 62).Object;
            if (entry.Lines.Length == 0) yield return OneLine(EmptyEntry, Body, Paper.Soft).At(0, 0, 0, 36).Object;
            foreach (var line in entry.Lines) yield return Line(line, Paper, 1.45f);
        }
    }

    // --- pictures ----------------------------------------------------------------------------------------------

    static readonly Palette albumLook = new(Ground: new(0xFF0B0D12), Sheet: new(0xFF1A1E27), Line: new(0xFF2A303C), Ink: new(0xFFF2F2EE), Soft: new(0xFFA4ABB8), Accent: new(0xFF6FA4EE)) { Raised = new(0xFF1B2433) };

    static SceneObject Pictures(InvadePhoneDialog phone, PhoneApp app) =>
        EntryList(phone, app, look: albumLook, page: Photograph, sign: (entry, _) => Picture(entry.Picture, Framing.Cover, radius: 8), pictureWidth: 87);

    /// <summary>A picture as wide as the screen, with its caption.</summary>
    static SceneObject Photograph(PhoneEntry entry, Action back) => Frame(albumLook, entry.Name, back, List(20, 0, albumLook,
    [
        .. Passages([new Passage(entry.Picture, Kind: PassageKind.Picture)], albumLook, InvadePhoneDialog.ScreenWidth),
        new SceneObject("caption").With(new LayoutGroup { Stretches = true, Spacing = 10, Left = 28, Right = 28 }).WithChildren(entry.Lines.Select(line => Line(line, albumLook, 1.4f))),
    ]));

    // --- browser -----------------------------------------------------------------------------------------------

    static readonly Palette webLook = new(Ground: SKColors.White, Sheet: new(0xFFEFF4F5), Line: new(0xFFD5DFE2), Ink: new(0xFF1F2C33), Soft: new(0xFF5E6F78), Accent: new(0xFF1F7682)) { Raised = new(0xFF24707B) };

    /// <summary>The history of the browser.</summary>
    static SceneObject Browser(InvadePhoneDialog phone, PhoneApp app) =>
        EntryList(phone, app, look: webLook, page: Visited, sign: (_, _) => Block(webLook.Sheet, 29).WithChildren(Icon("tool-browser", 30, webLook.Accent)));

    static SceneObject Visited(PhoneEntry entry, Action back)
    {
        return Frame(webLook, entry.Name, back, List(18, 28, webLook, entry.Lines.SelectMany(WithHead)));

        static SceneObject[] WithHead(MachineLine line) =>
            line.Head == "" ? [Line(line, webLook, 1.4f)] : [Paragraph(line.Head, Title, webLook.Accent, bold: true, spacing: 1.15f), Line(line, webLook, 1.4f)];
    }

    [Sample("Dialog/invadephoneDialog:browser", Chapter = "110002")]
    static void SampleOfBrowser()
    {
        var phone = InvadePhoneDialog.OpenSample();
        phone.ShowPage(For(phone, SampleBrowser));
    }

    [Sample("Dialog/invadephoneDialog:pictures", Chapter = "110002")]
    static void SampleOfPictures()
    {
        var phone = InvadePhoneDialog.OpenSample();
        phone.ShowPage(For(phone, phone.FindApp(PhoneAppKind.Pictures)));
    }

    [Sample("Dialog/invadephoneDialog:photograph", Chapter = "110002")]
    static void SampleOfPhotograph()
    {
        var phone = InvadePhoneDialog.OpenSample();
        phone.ShowPage(Photograph(phone.FindApp(PhoneAppKind.Pictures).Entries[1], phone.ShowHome));
    }

    [Sample("Dialog/invadephoneDialog:code", Chapter = "110002")]
    static void SampleOfCode()
    {
        var phone = InvadePhoneDialog.OpenSample();
        phone.ShowLock(phone.FindApp(PhoneAppKind.Diary) with { Hint = "c2_box" });
    }

    [Sample("Dialog/invadephoneDialog:recording", Chapter = "110002")]
    static void SampleOfRecording()
    {
        var phone = InvadePhoneDialog.OpenSample();
        phone.ShowPage(Conversation(SampleBrowser.Entries[1], phone.ShowHome));
    }

    [Sample("Dialog/invadephoneDialog:password", Chapter = "110002")]
    static void SampleOfPassword() => InvadePhoneDialog.OpenSample().ShowLock(SampleBrowser);

    /// <summary>A browser for samples and tests, because no telephone of the story has one yet.</summary>
    internal static PhoneApp SampleBrowser =>
        new(PhoneAppKind.Browser, "^phone_browser", PhoneLock.Password, "^c2_forum_a_title", "^c2_phone_diary_hint", [], -1,
    [
        new("^c2_forum_a_title", 0, "", [new("^c2_forum_a_by", "^c2_forum_a_line1", "", false), new("", "^c2_forum_a_line2", "", false)]),
        new("^c2_forum_a_name1", 0, "", [new("^c2_forum_a_time1", "^c2_forum_a_comment1", "", false), new("", "", "", false, Recording: 1), new("", "", "", true, Recording: 2)]),
        new("^c2_forum_a_by", 0, "", []),
    ]);
}
