/*
 * Builds a victim's telephone as a window: a grid of application icons over a wallpaper, with a
 * status bar and a warning strip on top. Everything shown comes from rows of Tables.PhoneFiles,
 * where an application is itself a row whose fileinfo lists the ids of its files. A click on an
 * icon turns those files into a screen, and screens pile up on a stack until they are closed one
 * by one. Timed warnings start once the window is shown, and closing it compares the victim's
 * clues with what the player holds. AddSampleApps fills the same table for the samples.
 */
using static Game.PhonePage;
using static Game.Theme;

namespace Game;

/// <summary>The telephone of a phishing victim. The player has to find all its clues before the owner notices.</summary>
sealed class PhishPhone : CustomDialog
{
    // Values of DATA35.filetype.
    const int Album = 3, Calls = 5, Notes = 6, History = 7;

    /// <summary>The value of DATA35.highlight if a file contains no clue.</summary>
    const string NoClue = "#0";

    /// <summary>
    /// Three thumbnails and two gaps of 12 take 3 * 126 + 2 * 12 = 402, which fits the 440 - 2 * 18
    /// = 404 between the margins.
    /// </summary>
    const float Margin = 18, ScreenWidth = 440, ThumbnailSize = 126;

    /// <summary>
    /// Both the icon and the title of the opened screen come from here, so an application needs a
    /// filetype that is a key of this table.
    /// </summary>
    static readonly Dictionary<int, (string Name, string Icon, SKColor Color)> kinds = new()
    {
        [Album] = ("^img", "picture", new(0xFF4C86D9)),
        [Calls] = ("^call_record", "phone", new(0xFF3FB86B)),
        [Notes] = ("^file_name05", "edit", new(0xFFD98A3D)),
        [History] = ("^btntool09", "search", new(0xFF6E7C8C)),
    };

    readonly TargetRow victim;
    /// <summary>
    /// Three icons of 96 and two gaps of 30 make 348, which leaves 46 on either side of a 440 wide
    /// screen. That is the left offset used in the constructor.
    /// </summary>
    readonly SceneObject iconGroup = new SceneObject("iconGroup")
        .With(new LayoutGroup { Flow = Flow.Right, WrapAfter = 3, Spacing = 30 });
    /// <summary>
    /// The top of the stack is the screen in front. An empty stack means that the icons and the
    /// wallpaper are in view.
    /// </summary>
    readonly Stack<SceneObject> screens = [];
    readonly LinkWarning warning = new();
    readonly Panel statusBar = Block(Clear);
    /// <summary>
    /// Null until the virus button is first pressed. It hangs in Home.AlertLayer and not in this
    /// window, so Destroyed has to remove it.
    /// </summary>
    DeleteWindow? question;

    [Template("Dialog/pish_phone"), Sample(Chapter = "110002")]
    static SceneObject Look() => new PhishPhone(Victim, AddSampleApps());

    /// <param name="apps">Ids of its applications in the table of files.</param>
    internal PhishPhone(TargetRow victim, string[] apps)
    {
        this.victim = victim;
        width = ScreenWidth + 2;
        height = TitleBarHeight + 800;
        // The icons keep the order of the ids, on which OpenSampleApp relies. Each id must already
        // be a key of the table.
        foreach (var id in apps) iconGroup.Add(AppIcon(Tables.PhoneFiles[id]));
        statusBar.WithChildren(Icon("link", 18, SKColors.White).FromRight(16));
        var title = I18N.Say(victim.sqlname) + I18N.Say("^w_phone");        // such as "Ida's telephone"
        Window(this, title, icon: "phone", color: new(0xFF16222E), content:
        [
            MakeWallpaper().Fill(),
            Block(new SKColor(0xFF0D1722).WithAlpha(150)).Fill(),
            iconGroup.FromTopLeft(46, 80),
            statusBar.AlongTop(height: 34),
            warning.AlongBottom(height: 64),
            IconButton("upload", AskForVirus, 52, SKColors.White).Name("btn_vir").FromBottom(84),
        ]);
    }

    Image MakeWallpaper()
    {
        var wallpaper = Picture("", Framing.Cover);
        // The pattern rejects both null and an empty name, and the picture then keeps its empty
        // source.
        if (Intrusion.ReadMachine(victim).Wallpaper is { Length: > 0 } name) wallpaper.Source = "Image/" + name;
        return wallpaper;
    }

    protected override void AfterShowSize()
    {
        (float Second, string Text)[] warnings = [(3, "^link_type02"), (15, "^link_type03"), (20, "^link_type04")];
        // The warnings come at 3, 15 and 20, before askAt at 22 and closeAt at 25. PishCmp passes
        // no closeAt.
        Run(warning.WarnInSteps(this, warnings, askAt: 22, closeAt: 25));
    }

    /// <summary>Marks the telephone as done if the player has all its clues. Otherwise a call comments on the failure.</summary>
    protected override void Closing()
    {
        // The test looks at what the player holds at closing, not at what was found during this
        // visit, so clues collected earlier count too.
        if (playerdata.ContainItemList(victim.collect.Ids())) playerdata.fishLink[victim.name] = 1;
        else Consequences.Do("comment invade");
    }

    /// <summary>Asks whether to leave a virus on the telephone.</summary>
    void AskForVirus()
    {
        // The question is built and added to the layer only once. Later presses just show it
        // again.
        if (question is null)
        {
            question = Confirm("^vir_ask");
            question.confirmCallback = () =>
            {
                question.Hide();
                Windows.Open<VirLink>();
            };
            Home.AlertLayer.Add(question);
        }
        question.Show();
    }

    protected override void Destroyed()
    {
        // The pattern fails for a question that was never asked and for one that is already
        // destroyed.
        if (question is { Alive: true }) question.Object.Destroy();
    }

    // --- applications ------------------------------------------------------------------------------------------

    SceneObject AppIcon(PhoneFileRow app)
    {
        var (name, icon, color) = kinds[app.filetype];
        // The face ignores the pointer because the click belongs to the whole sign, label
        // included.
        var face = new Panel { Color = color, Radius = 22, Shadow = 10, TakesPointer = false }
            .WithChildren(Icon(icon, 46, SKColors.White));
        var label = OneLine(name, Small, SKColors.White, TextAlign.Center, bold: true);
        label.Style = label.Style with { Shadow = new(0xFF0D1722) };
        // The label sticks out 12 on both sides and so is 120 wide. Icons repeat every 96 + 30 =
        // 126, which keeps neighbouring labels 6 apart.
        var sign = Group("app",
            face.FromTop(0, 88, 88),
            label.AlongTop(top: 94, height: 28, sides: -12));
        return sign.At(0, 0, 96, 128).OnClick(() => OpenApp(app));
    }

    /// <summary>
    /// What fileinfo holds depends on the row: ids for an application, a picture path for a photo,
    /// lines for a note, a title for a visited page. Only the notes application also uses its own
    /// highlight, for a photo placed before the notes.
    /// </summary>
    void OpenApp(PhoneFileRow app)
    {
        var files = app.fileinfo.Ids().Select(id => Tables.PhoneFiles[id]);
        IEnumerable<SceneObject> rows = app.filetype switch
        {
            Album => [PhotoGrid(files)],
            Calls => files.Select(CallRow),
            Notes => CluePhotoIn(app).Concat(files.SelectMany(NoteRows)),
            _ => files.Select(VisitRow),
        };
        var palette = app.filetype == Notes ? PhonePage.Paper : PhonePage.Chat;
        var title = kinds[app.filetype].Name;
        ShowScreen(PhonePage.Frame(palette, title, CloseScreen, List(12, Margin, palette, rows)));
    }

    /// <summary>
    /// Screens go through here so that the stack, the layering and the colour of the status bar
    /// stay in step.
    /// </summary>
    void ShowScreen(SceneObject screen)
    {
        screens.Push(screen);
        content.Find("body")!.Add(screen);
        // The status bar and the warning stay above the new screen.
        statusBar.Object.ToFront();
        warning.Object.ToFront();
        statusBar.Color = Intrusion.Brand.Ground;       // transparent only over the wallpaper
    }

    /// <summary>Closes the screen in front, which uncovers the one below.</summary>
    void CloseScreen()
    {
        // Pop needs a screen on the stack, which holds because this is the close action of the
        // screens themselves. With a photo over the album the count falls from 2 to 1 and the bar
        // keeps its colour; closing the album gives 0 and clears it.
        screens.Pop().Destroy();
        if (screens.Count == 0) statusBar.Color = Clear;
    }

    internal bool IsInApp => screens.Count > 0;

    SceneObject PhotoGrid(IEnumerable<PhoneFileRow> photos) => new SceneObject("img_listbox")
        .With(new LayoutGroup { Flow = Flow.Right, WrapAfter = 3, Spacing = 12 })
        .WithChildren(photos.Select(Photo));

    SceneObject Photo(PhoneFileRow file)
    {
        var picture = Picture(file.fileinfo, Framing.Cover, radius: 6);
        return picture.Name("img_info").At(0, 0, ThumbnailSize, ThumbnailSize).Object.OnClick(() => OpenImg(file.fileinfo));
    }

    /// <summary>
    /// The photo is pushed above the album, so closing it leads back to the thumbnails.
    /// </summary>
    void OpenImg(string picture)
    {
        var photo = Picture(picture).Fill(left: 10, top: 106, right: 10, bottom: 74);
        ShowScreen(PhonePage.Frame(Chat, "^img", CloseScreen, photo));
    }

    static SceneObject CallRow(PhoneFileRow call)
    {
        // An avatar of nothing but spaces also counts as missing and gives the general icon.
        var face = call.avatar.Trim() != "" ? Avatar(call.avatar, radius: 24) : Icon("person", 30, Chat.Soft);
        var number = OneLine(ShownNumber(call.phone), Body, Chat.Ink);
        return Group("num_list",
            face.FromLeft(6, 44, 44),
            number.Name("num").Fill(left: 66, right: 90),
            OneLine(call.time, Small, Chat.Soft, TextAlign.Right).FromRight(4, 84, 28),
            Rule(Chat.Line).AlongBottom(height: 1, left: 66)).At(0, 0, 0, 68);
    }

    /// <summary>The photo with a clue in the telephone's notes app, or nothing if there is none.</summary>
    static IEnumerable<SceneObject> CluePhotoIn(PhoneFileRow app)
    {
        // Only a list of exactly one id matches; with none or several there is no photo.
        if (app.highlight.Ids() is not [var clue]) yield break;
        var photo = CluePicture(StoryPicturePath(Clue.Row(clue)!.image), radius: 4);
        photo.SetClue(clue);
        yield return photo.Name("imgcontent").At(0, 0, 0, 220);
    }

    /// <summary>The date of a note, then its lines.</summary>
    static IEnumerable<SceneObject> NoteRows(PhoneFileRow note)
    {
        yield return OneLine(note.time, Title, PhonePage.Paper.Accent, font: "serif").At(0, 0, 0, 48);
        // Semicolons separate the lines, so a line can't contain one itself.
        foreach (var line in note.fileinfo.Split(';')) yield return Paragraph(line, Body, PhonePage.Paper.Ink);
    }

    static SceneObject VisitRow(PhoneFileRow page)
    {
        // With exactly one clue the whole title is passed as the clue's phrase, not just a part of
        // it.
        if (page.highlight.Ids() is [var clue])
            return ClueParagraph(new Passage(page.fileinfo, clue, Phrase: page.fileinfo), Chat).Name("fishPhoneHistoryYes");
        return Paragraph(page.fileinfo, Body, Chat.Soft).Name("fishPhoneHistoryNo");
    }

    // --- files -------------------------------------------------------------------------------------------------

    /// <summary>A telephone number as DATA35.phone contains it: "5550134.0".</summary>
    static string StoredNumber(string number) => number + ".0";
    /// <summary>
    /// Keeps what is before the first dot, so "5550134.0" becomes "5550134". A number without a dot
    /// stays as it is.
    /// </summary>
    static string ShownNumber(string storedNumber) => storedNumber.Split('.')[0];

    /// <summary>A list of ids as tables contain it: "#1;2".</summary>
    internal static string ListOf(IEnumerable<string> ids) => "#" + string.Join(';', ids);

    /// <summary>Adds a row to the table of files, and returns its id.</summary>
    internal static string AddFile(PhoneFileRow file)
    {
        // The count is taken before the row goes in: with 40 rows in the table the new id is
        // 3500041, and the next call gets 3500042.
        file.ID = 3500001 + (uint)Tables.PhoneFiles.Count;
        Tables.PhoneFiles[file.ID.ToString()] = file;
        return file.ID.ToString();
    }

    // --- samples -----------------------------------------------------------------------------------------------

    internal static TargetRow Victim => Chapter.Current.Targets.First(Intrusion.IsPhone);

    /// <summary>Adds sample applications of this chapter to the table of files, and returns their ids.</summary>
    internal static string[] AddSampleApps()
    {
        var clues = gameManager.dataManager.GetAllItems(Chapter.Current.Code);
        var photos = clues.Where(clue => clue.image != "").Take(5).Select(clue =>
            new PhoneFileRow { filetype = Album, fileinfo = StoryPicturePath(clue.image) });
        // Each person's call is an hour earlier than the one before: 21:00, 20:01, 19:02.
        var calls = gameManager.dataManager.GetAllSqlItem(Chapter.Current.Code).Select((person, i) =>
            new PhoneFileRow { phone = StoredNumber(person.tel), time = $"{21 - i}:0{i}" });
        var diary = Intrusion.ReadMachine(Victim).Apps.First(app => app.Kind == PhoneAppKind.Diary);
        // Joined with the semicolon at which NoteRows splits.
        var notes = diary.Entries.Select(day =>
            new PhoneFileRow { time = day.Name, fileinfo = string.Join(';', day.Lines.Select(line => line.Text)) });
        var pages = Tables.Pages.Values.Where(page => page.eventid.ToString() == Chapter.Current.Code).Take(6);
        // Only the second page gets a clue, so the list shows both kinds of row. This needs at
        // least one clue in the chapter.
        var visits = pages.Select((page, i) =>
            new PhoneFileRow { fileinfo = page.title, highlight = i == 1 ? "#" + clues[0].ID : NoClue });
        // The samples below pick an application by its place in this array, so its order must
        // match their numbers.
        return [AddApp(Album, photos), AddApp(Calls, calls), AddApp(Notes, notes), AddApp(History, visits)];

        // ListOf runs through the query once, which adds the files before their application. Five
        // photos take five ids and the album gets the sixth.
        static string AddApp(int kind, IEnumerable<PhoneFileRow> files) =>
            AddFile(new() { filetype = kind, highlight = NoClue, fileinfo = ListOf(files.Select(AddFile)) });
    }

    [Sample(":notes", Chapter = "110002", After = 1)]
    static void Noted() => OpenSampleApp(2);

    [Sample(":album", Chapter = "110002", After = 1)]
    static void Pictures() => OpenSampleApp(0);

    [Sample(":calls", Chapter = "110002", After = 1)]
    static void Called() => OpenSampleApp(1);

    [Sample(":history", Chapter = "110002", After = 1)]
    static void Visited() => OpenSampleApp(3);

    static void OpenSampleApp(int app)
    {
        var phone = Windows.Open<PhishPhone>();
        Samples.Wait(20);
        // Presses the icon's own button, so the sample takes the player's path through OpenApp.
        // The number counts from 0, so 2 is the notes.
        phone.iconGroup.Children[app].GetBelow<Button>().First().Press();
    }
}
