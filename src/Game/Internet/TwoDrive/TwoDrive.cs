/*
 * Shows a folder that stays locked until the right word is entered, then offers its recording. The
 * constructor reads the Drive, makes the controls and builds both views from them; OpenFile checks
 * the word and ShowFiles swaps the views. The row, the round button and the waveform all lead to
 * PlayRecording, which opens the tape machine or toggles the open one. Nothing reports the
 * position back: Frame reads it from the player and redraws the strip. FillFolderPage is static
 * because TwoDriveVan1 uses the same frame.
 */
using static Game.Theme;
using TapeMachine = Game.MailListDialog;

namespace Game;

/// <summary>A folder on TwoDrive that a word unlocks. It contains a recording, which the tape machine plays.</summary>
public sealed class TwoDrive : Component, IHasPages
{
    const float SideWidth = 290, Margin = 40;
    /// <summary>
    /// TwoDriveVan1 and TwoDriveVanLoadList use this width and Brand too, so a change here alters
    /// their pages as well.
    /// </summary>
    internal const float TableWidth = 870;

    internal static readonly Palette Brand = new(Ground: new(0xFFF5F4FC), Sheet: new(0xFFFFFFFF), Line: new(0xFFDAD6F2),
        Ink: new(0xFF221C45), Soft: new(0xFF655F88), Accent: new(0xFF5A49D0));

    readonly Drive drive;
    readonly float recordingSeconds;

    // Shown until the word was entered.
    readonly SceneObject lockedView;
    readonly WordField wordField;
    /// <summary>
    /// Field initializers run before the body of the constructor. This text, the icon and the time
    /// need nothing from the drive and can be made here; wordField and wave have to wait until it
    /// is read.
    /// </summary>
    readonly Text wrongWarning = OneLine("^drive_wrong", Small, new(0xFFB3263A), TextAlign.Center);

    // Shown from then on.
    readonly SceneObject filesView;
    readonly Image playIcon = Icon("play", 30, Brand.OnAccent);
    readonly Waveform wave;
    readonly Text time = OneLine("", Small, Brand.Soft, TextAlign.Right);

    /// <summary>The tape machine, while it is open with this recording.</summary>
    TapeMachine? player { get => field.IfAlive(); set; }

    /// <summary>
    /// A tape machine that is closing counts as not open, so a click at that moment opens a new one
    /// instead of toggling the one that is going away.
    /// </summary>
    bool IsPlayerOpen => player is { IsClosing: false };

    [Pages<Drive>]
    TwoDrive(string path)
    {
        // Cuts the leading "Browser/" off: "Browser/abc" reads the Drive "abc".
        drive = WindowFile.Read<Drive>(Resources.Root, path["Browser/".Length..]);
        recordingSeconds = Playback.LengthOf(drive.Recording);
        var fieldLabel = drive.Door;
        // The field is given the Door text of the drive, not the word that unlocks the folder.
        // OpenFile compares what was typed with Password.
        wordField = new(expected: fieldLabel, Brand);
        wordField.Submitted += OpenFile;
        wave = new(drive.Recording) { Color = Brand.Line.Mix(Brand.Accent, 0.25f), PlayedColor = Brand.Accent };
        // From here on the order matters: MakeLockedView places wordField, and MakeFilesView
        // places wave and prints recordingSeconds, so all three must be set by now.
        lockedView = MakeLockedView();
        filesView = MakeFilesView().Hide();
        // A folder unlocked earlier opens at once. ShowFiles touches both views, so it can't be
        // called before they are made.
        if (playerdata.opened.Contains(drive.Title)) ShowFiles();
        FillFolderPage(this, drive.Title, lockedView, filesView);
    }

    /// <summary>The word that unlocks the folder: a text of its own, or the text of a clue.</summary>
    string Password
    {
        get
        {
            // A leading "^" marks the key of a text, which is returned as it is. Anything else is
            // looked up as a clue, whose message is the word; a clue without a row gives an empty
            // text.
            var isText = drive.Word.StartsWith('^');
            if (isText) return drive.Word;
            return Clue.Row(drive.Word)?.message ?? "";
        }
    }

    /// <summary>Unlocks the folder if the word is right. Otherwise says that it is wrong, or only a part.</summary>
    void OpenFile()
    {
        var word = wordField.Text.Trim();
        if (I18N.instance.Matches(Password, word))
        {
            // The title is the key here, as in the constructor's look into playerdata.opened.
            // Changing the title of a drive therefore loses its unlocked state.
            gameManager.player.SetOpened(drive.Title);
            ShowFiles();
            return;
        }
        // Password may be a key, so the text behind it is needed to measure and search it.
        var whole = I18N.Say(Password);
        // More than half of the letters are needed for the hint. Of a word with 9 letters, 5 are
        // enough (10 > 9) but 4 are not (8); of 8 letters, 4 are exactly half and don't count
        // either.
        var isMostOfIt = 2 * word.Length > whole.Length;
        // The entry must appear in one piece, in any case of letters. Longer entries or ones with
        // a wrong letter get the plain "^drive_wrong".
        var isPart = isMostOfIt && whole.Contains(word, StringComparison.OrdinalIgnoreCase);
        wordField.MarkWrong(wrongWarning, isPart ? "^drive_part" : "^drive_wrong");
    }

    void ShowFiles()
    {
        lockedView.Active = false;
        filesView.Active = true;
    }

    // --- recording ---------------------------------------------------------------------------------------------

    /// <summary>Plays the recording, because its clues appear in the transcript.</summary>
    void IHasPages.ShowPageWith(string[] clues)
    {
        // Does nothing while the folder is locked. A recording that already plays must be left
        // alone, because PlayRecording would pause it; a paused one continues.
        if (filesView.Active && player is not { IsPlaying: true }) PlayRecording();
    }

    /// <summary>Plays the recording in the tape machine. If it is open already, pauses or continues.</summary>
    void PlayRecording()
    {
        if (IsPlayerOpen)
        {
            player!.Toggle();
            return;
        }
        player = TapeMachine.Open(drive.Recording);
        // Only a newly opened player gets here, since the branch above returns. So each player has
        // this handler once, and toggling doesn't add another that would carry out drive.After
        // again.
        player.Finished += () => Consequences.Do(drive.After);
    }

    void PlayFrom(float share)
    {
        // The check keeps an open player from being toggled, which PlayRecording would do. After
        // this line there is a player in either case, and it jumps to the share of the length that
        // was clicked.
        if (!IsPlayerOpen) PlayRecording();
        player!.PlayFrom(share);
    }

    protected override void Frame()
    {
        // Without a player the strip falls back to position 0 and the play icon. Asking again in
        // each frame also catches pauses and jumps made in the tape machine itself.
        var position = player?.Position ?? 0;
        playIcon.Source = player?.IsPlaying == true ? "Icon/pause" : "Icon/play";
        // 30 of 120 seconds give 0.25. A length of 0 must not be divided by.
        wave.PlayedShare = recordingSeconds > 0 ? position / recordingSeconds : 0;
        time.Content = $"{Playback.FormatTime(position)} / {Playback.FormatTime(recordingSeconds)}";
    }

    /// <summary>The recording pauses when another page is shown.</summary>
    protected override void Disabled() => player?.Pause();

    // --- frame of all pages ------------------------------------------------------------------------------------

    /// <summary>Builds a page of TwoDrive: the folders at the side, and the open one with its title.</summary>
    internal static void FillFolderPage(Component page, string name, params SceneObject[] content)
    {
        var title = Group("title",
            Icon("folder", 30, Brand.Accent).FromLeft(0),
            OneLine(name, 32, Brand.Ink, bold: true).FromLeft(46, 700, 48));
        var main = Group("main", title.FromTopLeft(Margin, 36, TableWidth, 48));
        // The parts all fill the same area, so a caller with several has to keep all but one
        // hidden. They begin at 100, below the title, which ends at 36 + 48 = 84.
        foreach (var part in content) main.Add(part.Fill(top: 100));
        // Made before the sidebar, whose refuse callback switches it on.
        var refusal = WebNotice(Brand, "^drive_guest", "^btn_ok", radius: 20);
        page.Object.With(new Panel { Color = Brand.Sheet });
        page.Name("twoDrive").WithChildren(
            MakeSidebar(refuse: () => refusal.Active = true).AlongLeft(width: SideWidth),
            main.Fill(left: SideWidth),
            refusal);
    }

    /// <summary>Makes the list of folders, of which only the shared one can be opened.</summary>
    /// <param name="refuse">Called when the player clicks another folder.</param>
    static SceneObject MakeSidebar(Action refuse)
    {
        // The shelves are 56 apart and 50 high, which leaves gaps of 6: they begin at 150, 206,
        // 262 and 318.
        const float top = 150, height = 50, step = 56;
        var storage = Meter(8, Brand);
        // A fixed picture of a nearly full drive; no file changes it.
        storage.Level = 0.95f;
        return new Panel { Color = Brand.Ground }.WithChildren(
            Logo("twodrive").FromTopLeft(20, 24, 210, 60),
            OneLine("^drive_slogan", Small, Brand.Soft).FromTopLeft(26, 88, 240, 28),
            MakeShelf("folder", "^drive_mine", refuse).AlongTop(top: top, height: height, sides: 20),
            MakeShelf("folder", "^drive_yours", refuse).AlongTop(top: top + step, height: height, sides: 20),
            MakeChosenShelf("people", "^drive_shared").AlongTop(top: top + 2 * step, height: height, sides: 20),
            MakeShelf("dustbin", "^drive_bin", refuse).AlongTop(top: top + 3 * step, height: height, sides: 20),
            storage.AlongBottom(bottom: 64, height: 8, sides: 24),
            OneLine("^drive_room", Small, Brand.Soft).AlongBottom(bottom: 26, height: 28, left: 24, right: 8));
    }

    static Panel MakeShelf(string icon, string name, Action clicked)
    {
        // The line colour at alpha 0 is invisible at rest. Panel and button share it, so that the
        // shelf looks the same before and after the pointer has been on it.
        var idle = Brand.Line.WithAlpha(0);
        var ground = new Panel { Color = idle, Radius = 10 };
        var button = new Button { Face = ground, Colors = [idle, Brand.Line.WithAlpha(110), Brand.Line.WithAlpha(180)] };
        button.Clicked += clicked;
        ground.Object.With(button);
        return ground.Name(icon).WithChildren(
            Icon(icon, 22, Brand.Soft).FromLeft(16),
            OneLine(name, Small, Brand.Soft).Fill(left: 52, right: 8));
    }

    /// <summary>
    /// Has no Button, so a click on the open folder doesn't bring up the refusal.
    /// </summary>
    static Panel MakeChosenShelf(string icon, string name) =>
        new Panel { Color = Brand.Line, Radius = 10 }.Name(icon).WithChildren(
            Icon(icon, 22, Brand.Accent).FromLeft(16),
            OneLine(name, Small, Brand.Ink, bold: true).Fill(left: 52, right: 8));

    // --- locked folder -----------------------------------------------------------------------------------------

    SceneObject MakeLockedView()
    {
        var field = wordField.Field;
        // A WordField takes the notes that are dropped on the object to which it is added: here its own frame.
        field.With(wordField);
        // The folder is drawn twice, like everything on TwoDrive.
        return Group("fileIndex",
            MakeFolder(Brand.Accent.WithAlpha(70)).At(-16, 172, 210, 150),
            MakeFolder(Brand.Accent).At(16, 150, 210, 150),
            Icon("lock", 64, SKColors.White).At(16, 146),
            Label("^drive_locked", Title, Brand.Ink, TextAlign.Center).At(0, 24, 780, 44),
            field.Name("inputObj").At(-86, -52, 470, 62),
            MainButton("^drive_open", wordField.Submit, brand: Brand).Name("runBtn").At(242, -52, 156, 62),
            wrongWarning.Name("wrongWarning").At(0, -112, 700, 28).Hide());
    }

    /// <summary>
    /// The tab of the folder is 44 high and begins 20 above the body, so 24 of it overlap the body
    /// and leave no gap at its rounded corner.
    /// </summary>
    static Panel MakeFolder(SKColor color) =>
        Block(color, radius: 22).WithChildren(Block(color, radius: 12).FromTopLeft(0, -20, 96, 44));

    // --- open folder -------------------------------------------------------------------------------------------

    SceneObject MakeFilesView()
    {
        // The first file must be the recording, and a drive without files would throw here.
        var recordingName = drive.Files[0];     // the others don't open
        var list = new SceneObject("files").With(new LayoutGroup()).WithChildren(
            MakeTableHead().At(0, 0, TableWidth, 40),
            MakeRecordingRow(recordingName).At(0, 0, TableWidth, 62));
        // With a single file the range is empty and no further row is added. The LayoutGroup
        // stacks the rows, which is why all are placed at 0, 0.
        foreach (var name in drive.Files[1..]) list.Add(MakeLostFileRow(name).At(0, 0, TableWidth, 62));
        var playerBox = Block(Brand.Ground, radius: 20).WithChildren(
            OneLine(recordingName, Body, Brand.Ink, bold: true).AlongTop(top: 28, height: 34, sides: 36),
            MakePlayerStrip().Fill(left: 36, top: 84, right: 36, bottom: 30));
        // The player box has a fixed place: the head and four rows end at 40 + 4 * 62 = 288, while
        // a fifth row would reach 350 and run into it at 330.
        return Group("fileInfo",
            list.FromTopLeft(Margin, 0, TableWidth, 0),
            playerBox.Name("player").FromTopLeft(Margin, 330, TableWidth, 190));
    }

    /// <summary>
    /// The columns begin 56 from the left and end 16 from the right, as in both kinds of rows. Move
    /// them together.
    /// </summary>
    static SceneObject MakeTableHead() => Group("head",
        OneLine("^drive_name", Small, Brand.Soft).FromLeft(56, 300, 28),
        OneLine("^drive_length", Small, Brand.Soft, TextAlign.Right).FromRight(16, 200, 28),
        Rule(Brand.Line).AlongBottom(height: 1));

    /// <summary>Makes the row of the recording, which plays it.</summary>
    SceneObject MakeRecordingRow(string name) => Block(Brand.Accent.WithAlpha(22)).Object.OnClick(PlayRecording).WithChildren(
        Icon("microphone", 24, Brand.Accent).FromLeft(16),
        OneLine(name, Body, Brand.Ink, bold: true).FromLeft(56, 540, 36),
        OneLine(Playback.FormatTime(recordingSeconds), Small, Brand.Soft, TextAlign.Right).FromRight(16, 240, 28),
        Rule(Brand.Line).AlongBottom(height: 1));

    /// <summary>
    /// Has no click handler, and "^drive_away" stands where the recording shows its length.
    /// </summary>
    static SceneObject MakeLostFileRow(string name) =>
        Block(Brand.Sheet).WithChildren(
            Icon("file", 24, Brand.Soft).FromLeft(16),
            OneLine(name, Body, Brand.Soft).FromLeft(56, 540, 36),
            OneLine("^drive_away", Small, Brand.Soft, TextAlign.Right).FromRight(16, 240, 28),
            Rule(Brand.Line).AlongBottom(height: 1));

    /// <summary>
    /// Places the icon, waveform and time held in the fields, not new ones, because Frame changes
    /// these very objects.
    /// </summary>
    SceneObject MakePlayerStrip()
    {
        const float size = 64;
        var ground = new Panel { Color = Brand.Accent, Radius = size / 2 };
        var hovered = Brand.Accent.Mix(SKColors.White, 0.2f);
        var pressed = Brand.Accent.Mix(Brand.Ink, 0.2f);
        var button = new Button { Face = ground, Colors = [Brand.Accent, hovered, pressed] };
        button.Clicked += PlayRecording;
        var playButton = new SceneObject("btn_play").With(ground).With(button).WithChildren(playIcon);
        // The waveform keeps 120 free at the right: 110 for the time and a gap of 10.
        return Group("strip",
            playButton.FromLeft(0, size, size),
            SeekArea.Over(wave.Fill(left: size + 20, top: 6, right: 120, bottom: 6), PlayFrom),
            time.FromRight(0, 110, 28));
    }
}
