/*
 * Turns the data of a telephone's application into the page that shows it. For picks the builder
 * by the application's kind, and the builders share Frame for the title bar, List for the scrolled
 * rows and Line for a text or recording. Messages, pictures and the browser go through EntryList,
 * which shows a list first and opens a page for each entry; the others are a single page. Going
 * from one page to another means making a new one and handing it to phone.ShowPage, so whatever
 * must last, such as ReadEntries, is kept on the telephone. The samples at the end open single
 * pages on a sample telephone.
 */
using static Game.Theme;

namespace Game;

/// <summary>The pages of a telephone's applications.</summary>
static class PhonePage
{
    /// <summary>
    /// Frame draws its bar this high and List starts its scrolled area at the same height, so the
    /// two stay flush when this changes.
    /// </summary>
    const float TitleHeight = 96;

    internal const string EmptyEntry = "^invade_phone04";

    internal static readonly Palette Chat = new(
        Ground: new(0xFF101820), Sheet: new(0xFF25323E), Line: new(0xFF33424F),
        Ink: new(0xFFF0F4F8), Soft: new(0xFF9DB0C0), Accent: new(0xFF3FB86B));

    /// <summary>Colours of what the telephone's owner has written in a chat.</summary>
    static readonly Palette ownerLook = Chat with { Sheet = new(0xFF1F6B46) };

    /// <summary>
    /// Besides the diary's page, nothing here uses these colours; Raised is the one that Frame
    /// gives to the title bar.
    /// </summary>
    internal static readonly Palette Paper = new(
        Ground: new(0xFFF3EAD6), Sheet: new(0xFFFBF5E8), Line: new(0xFFD9CBB0),
        Ink: new(0xFF3A3340), Soft: new(0xFF7D6F66), Accent: new(0xFFB0522E))
    {
        Raised = new(0xFF8E4427),
    };

    /// <summary>
    /// Doesn't look at the application's lock, so a caller that cares about it has to deal with it
    /// first. There is no default case: a new kind needs an arm here and in IconOf, or the switch
    /// throws when it meets that kind.
    /// </summary>
    public static SceneObject For(InvadePhoneDialog phone, PhoneApp app) => app.Kind switch
    {
        PhoneAppKind.Messages => new EntryList(phone, app, Chat, Conversation, MakeInitial).Make(),
        PhoneAppKind.Diary => Diary(phone, app),
        PhoneAppKind.Calendar => PhoneNet.Calendar(phone, app),
        PhoneAppKind.Pictures => new EntryList(phone, app, albumLook, Photograph, MakeSmallPicture, pictureWidth: 87).Make(),
        PhoneAppKind.Music => Music(phone, app),
        PhoneAppKind.Settings => PhoneNet.Settings(phone, app),
        PhoneAppKind.Browser => new EntryList(phone, app, webLook, Visited, MakeBrowserIcon).Make(),
    };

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

    // --- parts of all pages ------------------------------------------------------------------------------------

    public static Button Back(Action action) => IconButton("chevron-left", action, 44, SKColors.White).OnEscape().Name("back");

    /// <summary>Makes the frame of a page: its title, a button that goes back, and the content.</summary>
    internal static SceneObject Frame(Palette look, string title, Action back, params IEnumerable<SceneObject> content)
    {
        // The title keeps 70 free on both sides, because the back button reaches to 12 + 44 = 56
        // from the left edge.
        var titleText = OneLine(title, Body, SKColors.White, TextAlign.Center, bold: true);
        var page = new Panel { Color = look.Ground }.Fill();
        // Frame doesn't move the content below the bar. A List leaves that room itself, while the
        // music player fills the whole page, including the part behind the bar.
        page.WithChildren(content);
        return page.WithChildren(
            Block(look.Raised).AlongTop(height: TitleHeight),
            titleText.AlongTop(top: 48, height: 40, sides: 70),
            Back(back).FromTopLeft(12, 46));
    }

    /// <summary>Makes the scrolled content of a page. If it contains clues to take, a notice at its end says so.</summary>
    /// <param name="edge">Margin on both sides.</param>
    internal static ScrollView List(float spacing, float edge, Palette look, params IEnumerable<SceneObject> rows)
    {
        var layout = new LayoutGroup { Stretches = true, Spacing = spacing, Left = edge, Right = edge, Top = 18, Bottom = 24 };
        var list = new SceneObject("list").With(layout).WithChildren(rows);
        // The rows must already be in the list at this point, so that the notice comes after them.
        UntakenCluesNotice.AddTo(list, look);
        return Scroll(list, brand: look).Fill(top: TitleHeight);
    }

    /// <summary>Makes the text of a line, or a player for its recording.</summary>
    internal static SceneObject Line(MachineLine line, Palette look, float spacing = 1.2f)
    {
        // A recording is known by its number, and 0 is a valid one; only a negative number means
        // text. The line's text, its clue and the spacing are not used for a recording.
        if (line.Recording >= 0) return new InvadePhoneRecord(line.Recording, look);
        return ClueParagraph(new Passage(line.Text, line.Clue), look, spacing: spacing);
    }

    /// <summary>A list of entries, each with a picture, its name and its last line; a click opens its own page.</summary>
    /// <param name="makePage">Makes the page of an entry. The action returns to the list.</param>
    /// <param name="makePicture">Makes the picture beside an entry, from the entry and its index.</param>
    sealed class EntryList(
        InvadePhoneDialog phone, PhoneApp app, Palette look,
        Func<PhoneEntry, Action, SceneObject> makePage, Func<PhoneEntry, int, Component> makePicture, float pictureWidth = 58)
    {
        /// <summary>
        /// Builds the rows anew on each call, so the marks of new entries follow the current state
        /// of ReadEntries.
        /// </summary>
        internal SceneObject Make() =>
            Frame(look, app.Name, phone.ShowHome, List(spacing: 0, edge: 0, look, app.Entries.Select(MakeRow)));

        void Show() => phone.ShowPage(Make());

        void Open(PhoneEntry entry)
        {
            // Recorded before the page replaces the list. When the page's back button calls Show,
            // the list is made again and the entry no longer counts as new.
            phone.ReadEntries.Add(entry);
            phone.ShowPage(makePage(entry, Show));
        }

        SceneObject MakeRow(PhoneEntry entry, int index)
        {
            // An entry without lines has no page to open. It is never marked as new either, since
            // the player could not get rid of the mark.
            var canOpen = entry.Lines.Length > 0;
            var isNew = canOpen && !phone.ReadEntries.Contains(entry);
            var face = new Panel { Color = look.Ground };
            var button = new Button { Face = face, Colors = [look.Ground, look.Sheet, look.Line, look.Ground] };
            button.Clicked += () => Open(entry);
            button.Interactable = canOpen;
            var name = OneLine(entry.Name, Body, isNew ? look.Ink : look.Soft, bold: isNew);
            var lastLine = OneLine(LastLine(entry), Small, look.Soft);

            // The mark of a new entry takes 20 + 12 = 32 from the right edge, so the texts end
            // before it.
            const float right = 44;
            // The picture starts at 20, which leaves a gap of 16 before the text. The usual width
            // of 58 puts the text at 94, and the wider pictures of the album, 87, put it at 123.
            var textLeft = pictureWidth + 36;
            var row = face.Object.With(button).Name("entry" + index);
            var newMark = Block(look.Accent, radius: 6).Name("new");
            if (isNew) row.Add(newMark.FromRight(20, 12, 12));
            return row.At(0, 0, 0, 94).WithChildren(
                makePicture(entry, index).FromLeft(20, pictureWidth, 58),
                name.AlongTop(top: 16, height: 30, left: textLeft, right: right),
                lastLine.AlongTop(top: 48, height: 28, left: textLeft, right: right),
                Rule(look.Line).AlongBottom(height: 1, left: textLeft));
        }

        static string LastLine(PhoneEntry entry)
        {
            if (entry.Lines.Length == 0) return EmptyEntry;
            var line = entry.Lines[^1];
            var isRecording = line.Recording >= 0;
            // The text of a recording may be empty, as in the samples below, so a fixed label
            // stands in the list instead.
            return isRecording ? "^phone_voice" : line.Text;
        }
    }

    // --- messages ----------------------------------------------------------------------------------------------

    /// <summary>Makes the initial of a person, in a different colour for each.</summary>
    static Panel MakeInitial(PhoneEntry person, int index)
    {
        var initial = OneLine("", Title, SKColors.White, TextAlign.Center, bold: true);
        // The name is a key for a text, so it is translated before the first letter is cut off;
        // the key itself would give its leading sign. The translated name must have at least one
        // character for [..1] to work.
        initial.SetText(() => I18N.Say(person.Name)[..1].ToUpperInvariant());
        // Steps around the colour circle: indices 0 to 3 give 205, 270, 335 and 400 - 360 = 40. A
        // hue comes back only after 72 people.
        var hue = (205 + index * 65) % 360;
        return Block(SKColor.FromHsl(hue, 38, 46), radius: 29).WithChildren(initial.Fill());
    }

    /// <summary>
    /// Shows the lines in the order of the data. A line with a head gets it as a centred row above
    /// its bubble, and a line without one adds just the bubble, so that no empty row opens a gap.
    /// </summary>
    static SceneObject Conversation(PhoneEntry entry, Action back)
    {
        return Frame(Chat, entry.Name, back, List(spacing: 8, edge: 18, Chat, entry.Lines.SelectMany(WithHead)));

        static SceneObject[] WithHead(MachineLine line)
        {
            if (line.Head == "") return [MakeBubble(line)];
            return [OneLine(line.Head, Small, Chat.Soft, TextAlign.Center).At(0, 0, 0, 34), MakeBubble(line)];
        }
    }

    static SceneObject MakeBubble(MachineLine line)
    {
        // With 36 of padding, the widest bubble is the screen less 74. The list's edges take
        // another 36, so at least 38 stay free on one side and show who is speaking.
        const float maxTextWidth = InvadePhoneDialog.ScreenWidth - 110;
        var look = line.IsByOwner ? ownerLook : Chat;
        var said = Line(line, look);
        if (said.Get<MultiplyText>() is { } words) words.WrapAt(maxTextWidth);       // a recording has a fixed width
        // Makes the bubble as wide as its words, up to the limit set above, instead of as wide as
        // the list.
        var padding = new LayoutGroup { FitsAcross = true, Left = 18, Right = 18, Top = 10, Bottom = 12 };
        var bubble = new Panel { Color = look.Sheet, Radius = 20 }.Object.With(padding).WithChildren(said);
        // The list stretches its rows, so the bubble goes into a row of its own that can be
        // stretched in its place. Within that row the owner's bubbles stand at the right and the
        // others at the left.
        var side = new LayoutGroup { CrossAlign = line.IsByOwner ? 1 : 0 };
        return new SceneObject("line").With(side).WithChildren(bubble);
    }

    // --- diary -------------------------------------------------------------------------------------------------

    static SceneObject Diary(InvadePhoneDialog phone, PhoneApp app)
    {
        // All entries run on in one page, so nothing is opened and ReadEntries isn't touched.
        return Frame(Paper, app.Name, phone.ShowHome, List(spacing: 18, edge: 32, Paper, app.Entries.SelectMany(EntryRows)));

        static IEnumerable<SceneObject> EntryRows(PhoneEntry entry)
        {
            yield return OneLine(entry.Name, Head, Paper.Accent, font: "serif").At(0, 0, 0, 62);
            // The heading has already been returned, so an empty entry still shows its name, with
            // this note in place of lines.
            if (entry.Lines.Length == 0) yield return OneLine(EmptyEntry, Body, Paper.Soft).At(0, 0, 0, 36);
            foreach (var line in entry.Lines) yield return Line(line, Paper, spacing: 1.45f);
        }
    }

    // --- pictures ----------------------------------------------------------------------------------------------

    static readonly Palette albumLook = new(
        Ground: new(0xFF0B0D12), Sheet: new(0xFF1A1E27), Line: new(0xFF2A303C),
        Ink: new(0xFFF2F2EE), Soft: new(0xFFA4ABB8), Accent: new(0xFF6FA4EE))
    {
        Raised = new(0xFF1B2433),
    };

    /// <summary>
    /// The index isn't needed, but EntryList passes it to whatever makes its pictures. Cover fills
    /// the 87 by 58 that the row gives.
    /// </summary>
    static Image MakeSmallPicture(PhoneEntry entry, int index) => Picture(entry.Picture, Framing.Cover, radius: 8);

    /// <summary>Makes the page of a picture, which is as wide as the screen, with its caption.</summary>
    static SceneObject Photograph(PhoneEntry entry, Action back)
    {
        var picture = Passages([new Passage(entry.Picture, Kind: PassageKind.Picture)], albumLook, InvadePhoneDialog.ScreenWidth);
        // The list has no edge here, so that the picture can reach both sides of the screen. The
        // caption therefore brings its own margins.
        var caption = new SceneObject("caption").With(new LayoutGroup { Stretches = true, Spacing = 10, Left = 28, Right = 28 });
        foreach (var line in entry.Lines) caption.Add(Line(line, albumLook, spacing: 1.4f));
        return Frame(albumLook, entry.Name, back, List(spacing: 20, edge: 0, albumLook, [.. picture, caption]));
    }

    // --- music -------------------------------------------------------------------------------------------------

    static SceneObject Music(InvadePhoneDialog phone, PhoneApp app) =>
        Frame(InvadeMusicPlayer.Colors, app.Name, phone.ShowHome, new InvadeMusicPlayer(phone.SongOf(app)).Fill());

    // --- browser -----------------------------------------------------------------------------------------------

    static readonly Palette webLook = new(
        Ground: SKColors.White, Sheet: new(0xFFEFF4F5), Line: new(0xFFD5DFE2),
        Ink: new(0xFF1F2C33), Soft: new(0xFF5E6F78), Accent: new(0xFF1F7682))
    {
        Raised = new(0xFF24707B),
    };

    /// <summary>
    /// Each page gets the same icon, so neither the entry nor the index matters; they are there to
    /// fit makePicture. The radius of 29 makes a circle of the 58 by 58 box.
    /// </summary>
    static Panel MakeBrowserIcon(PhoneEntry entry, int index) =>
        Block(webLook.Sheet, radius: 29).WithChildren(Icon("tool-browser", 30, webLook.Accent));

    /// <summary>Makes a page that the owner has visited.</summary>
    static SceneObject Visited(PhoneEntry entry, Action back)
    {
        return Frame(webLook, entry.Name, back, List(spacing: 18, edge: 28, webLook, entry.Lines.SelectMany(WithHead)));

        static SceneObject[] WithHead(MachineLine line)
        {
            // The same text serves with and without a head; a head only puts a title in front of
            // it.
            var text = Line(line, webLook, spacing: 1.4f);
            if (line.Head == "") return [text];
            return [Paragraph(line.Head, Title, webLook.Accent, bold: true, spacing: 1.15f), text];
        }
    }

    // --- samples -----------------------------------------------------------------------------------------------

    [Sample("Dialog/invadephoneDialog:browser", Chapter = "110002")]
    static void SampleOfBrowser() => OpenSample(phone => For(phone, SampleBrowser));
    [Sample("Dialog/invadephoneDialog:pictures", Chapter = "110002")]
    static void SampleOfPictures() => OpenSample(phone => For(phone, phone.FindApp(PhoneAppKind.Pictures)));

    /// <summary>
    /// Takes the second picture, so the sample telephone needs at least two of them. Back leads to
    /// the home screen, as no list was opened before.
    /// </summary>
    [Sample("Dialog/invadephoneDialog:photograph", Chapter = "110002")]
    static void SampleOfPhotograph() =>
        OpenSample(phone => Photograph(phone.FindApp(PhoneAppKind.Pictures).Entries[1], phone.ShowHome));

    [Sample("Dialog/invadephoneDialog:code", Chapter = "110002")]
    static void SampleOfCode()
    {
        var phone = InvadePhoneDialog.OpenSample();
        // The changed hint is in a copy made by "with", so the telephone's own diary keeps its
        // hint.
        phone.ShowLock(phone.FindApp(PhoneAppKind.Diary) with { Hint = "c2_box" });     // a picture as the hint
    }

    /// <summary>
    /// Entry 1 is the page with two recordings, one of them by the owner. As a conversation it
    /// shows players in bubbles on both sides.
    /// </summary>
    [Sample("Dialog/invadephoneDialog:recording", Chapter = "110002")]
    static void SampleOfRecording() => OpenSample(phone => Conversation(SampleBrowser.Entries[1], phone.ShowHome));
    [Sample("Dialog/invadephoneDialog:password", Chapter = "110002")]
    static void SampleOfPassword() => InvadePhoneDialog.OpenSample().ShowLock(SampleBrowser);

    /// <summary>
    /// The telephone is opened first because makePage needs it, both to find applications and for
    /// the actions of the page's buttons.
    /// </summary>
    static void OpenSample(Func<InvadePhoneDialog, SceneObject> makePage)
    {
        var phone = InvadePhoneDialog.OpenSample();
        phone.ShowPage(makePage(phone));
    }

    /// <summary>A browser for samples and tests, because no telephone of the story has one yet.</summary>
    internal static PhoneApp SampleBrowser
    {
        // Each read builds a new application with new entries, so a test that compares or changes
        // them should keep the one it got.
        get
        {
            const int noMusic = -1;
            var page = SamplePage("^c2_forum_a_title",
                SampleLine("^c2_forum_a_line1", head: "^c2_forum_a_by"),
                SampleLine("^c2_forum_a_line2"));
            var pageWithVoices = SamplePage("^c2_forum_a_name1",
                SampleLine("^c2_forum_a_comment1", head: "^c2_forum_a_time1"),
                SampleLine("") with { Recording = 1 },
                SampleLine("") with { Recording = 2, IsByOwner = true });
            // Has no lines, so its row in the list shows the note for an empty entry and can't be
            // clicked.
            var emptyPage = SamplePage("^c2_forum_a_by");
            return new(
                PhoneAppKind.Browser, "^phone_browser",
                PhoneLock.Password, Code: "^c2_forum_a_title", Hint: "^c2_phone_diary_hint",
                Questions: [], noMusic, [page, pageWithVoices, emptyPage]);
        }
    }

    static PhoneEntry SamplePage(string title, params MachineLine[] lines) => new(title, Day: 0, Password: "", lines);

    /// <summary>
    /// Gives a plain text without a clue and not by the owner; callers use "with" to turn it into a
    /// recording or the owner's line.
    /// </summary>
    static MachineLine SampleLine(string text, string head = "") => new(head, text, Clue: "", IsByOwner: false);
}
