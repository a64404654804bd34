/*
 * Lays out the page of a shared folder. Look reads the Drive that the path names, creates the
 * component and builds two views on the same spot: the locked one with the word field, and the one
 * with the files and the player strip. Both read drive and recordingSeconds, so these are set
 * first. FolderPage then adds the frame with the sidebar, and ShowPosition later changes the icon,
 * the waveform and the time that PlayerStrip has made.
 */
using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class TwoDrive
{
    const float SideWidth = 290;
    internal const float TableWidth = 870;

    internal static readonly Palette Brand = new(Ground: new(0xFFF5F4FC), Sheet: new(0xFFFFFFFF), Line: new(0xFFDAD6F2), Ink: new(0xFF221C45), Soft: new(0xFF655F88), Accent: new(0xFF5A49D0));

    /// <summary>
    /// The null fields from here on are filled while the views are built: LockedView sets wordField
    /// and wrongWarning, PlayerStrip sets playIcon, time and wave. Use them only after Look has
    /// built both views.
    /// </summary>
    float recordingSeconds;
    Image playIcon = null!;
    Waveform wave = null!;
    Text time = null!, wrongWarning = null!;
    WordField wordField = null!;
    SceneObject lockedView = null!, filesView = null!;

    [Pages<Drive>]
    static SceneObject Look(string path)
    {
        // Cuts the leading "Browser/" off, so "Browser/abc" reads the Drive "abc". A path with
        // fewer than those 8 characters would throw.
        var drive = WindowFile.Read<Drive>(Resources.Root, path["Browser/".Length..]);
        var page = new TwoDrive { drive = drive, recordingSeconds = Playback.LengthOf(drive.Recording) };
        page.lockedView = page.LockedView().Name("fileIndex");
        page.filesView = page.FilesView().Name("fileInfo").Hide();
        // The title is the key under which an unlocked folder is remembered. ShowFiles switches
        // both views, so this has to wait until both exist.
        if (playerdata.opened.Contains(drive.Title)) page.ShowFiles();
        return FolderPage(page, drive.Title, page.lockedView, page.filesView);
    }

    /// <summary>Builds the frame of all pages of TwoDrive: the folders at the side, and the title of the open one.</summary>
    internal static SceneObject FolderPage(Component page, string name, params SceneObject[] content)
    {
        var title = Group("title",
            Icon("folder", 30, Brand.Accent).FromLeft(0),
            OneLine(name, 32, Brand.Ink, bold: true).FromLeft(46, 700, 48));
        var refusal = WebNotice(Brand, "^drive_guest", "^btn_ok", radius: 20);
        // The parts of the content all fill the same area from 100 down and so cover one another:
        // a caller with several must hide all but one. The title ends at 36 + 48 = 84, which
        // leaves 16 above them.
        var main = Group("main", [title.FromTopLeft(40, 36, TableWidth, 48), .. content.Select(part => part.Fill(top: 100))]);
        return page.Name("twoDrive").Object.With(new Panel { Color = Brand.Sheet })
            .WithChildren(
                Sidebar(refuse: () => refusal.Active = true),
                main.Fill(left: SideWidth),
                refusal);
    }

    /// <summary>Creates the list of folders, of which only the shared one can be opened.</summary>
    /// <param name="refuse">Called when the player clicks another folder.</param>
    static SceneObject Sidebar(Action refuse)
    {
        SceneObject Shelf(string icon, string name, int place, bool chosen = false)
        {
            var face = new Panel { Color = chosen ? Brand.Line : Brand.Line.WithAlpha(0), Radius = 10 };
            if (!chosen)
            {
                // The first colour repeats that of the face, so the shelf stays invisible until
                // the pointer is on it. The chosen shelf gets no button and so can't call refuse.
                var button = new Button { Face = face, Colors = [face.Color, Brand.Line.WithAlpha(110), Brand.Line.WithAlpha(180)] };
                button.Clicked += refuse;
                face.Object.With(button);
            }
            // A step of 56 with a height of 50 leaves a gap of 6. The chosen shelf, at place 2,
            // begins at 150 + 2 * 56 = 262.
            return face.Name(icon).AlongTop(top: 150 + place * 56, height: 50, sides: 20).WithChildren(
                Icon(icon, 22, chosen ? Brand.Accent : Brand.Soft).FromLeft(16),
                OneLine(name, Small, chosen ? Brand.Ink : Brand.Soft, bold: chosen).Fill(left: 52, right: 8)).Object;
        }
        var storage = Meter(8, Brand);
        storage.Level = 0.95f;
        return new Panel { Color = Brand.Ground }.WithChildren(
            Logo("twodrive").FromTopLeft(20, 24, 210, 60),
            OneLine("^drive_slogan", Small, Brand.Soft).FromTopLeft(26, 88, 240, 28),
            Shelf("folder", "^drive_mine", 0),
            Shelf("folder", "^drive_yours", 1),
            Shelf("people", "^drive_shared", 2, chosen: true),
            Shelf("dustbin", "^drive_bin", 3),
            storage.AlongBottom(bottom: 64, height: 8, sides: 24),
            OneLine("^drive_room", Small, Brand.Soft).AlongBottom(bottom: 26, height: 28, left: 24, right: 8)).AlongLeft(width: SideWidth).Object;
    }

    SceneObject LockedView()
    {
        wordField = new(drive.Door, Brand);
        // The button "runBtn" calls wordField.Submit instead of OpenFile, so that it takes the
        // same way as the field itself.
        wordField.Submitted += OpenFile;
        wordField.Field.Name = "inputObj";
        // A WordField takes the notes that are dropped on the object to which it is added: here its own frame.
        wordField.Field.With(wordField);
        wrongWarning = OneLine("^drive_wrong", Small, new(0xFFB3263A), TextAlign.Center).Name("wrongWarning").Hide();
        // The folder is drawn twice, like everything on TwoDrive.
        static SceneObject Folder(float x, float y, byte alpha) => Block(Brand.Accent.WithAlpha(alpha), 22).At(x, y, 210, 150)
            .WithChildren(Block(Brand.Accent.WithAlpha(alpha), 12).FromTopLeft(0, -20, 96, 44)).Object;
        // The pale folder comes before the opaque one and the lock last, so that each lies on top
        // of the one before.
        return Group("locked",
            Folder(-16, 172, 70),
            Folder(16, 150, 255),
            Icon("lock", 64, SKColors.White).At(16, 146),
            Label("^drive_locked", Title, Brand.Ink, TextAlign.Center).At(0, 24, 780, 44),
            wordField.Field.At(-86, -52, 470, 62),
            MainButton("^drive_open", wordField.Submit, brand: Brand).Name("runBtn").At(242, -52, 156, 62),
            wrongWarning.At(0, -112, 700, 28));
    }

    SceneObject FilesView()
    {
        var names = drive.Files;
        SceneObject Row(int i)
        {
            // The first file is the recording: only its row reacts to a click and shows a length,
            // the others say "^drive_away". The list of files must therefore have at least one
            // entry, or names[0] below throws.
            var isRecording = i == 0;
            var face = Block(isRecording ? Brand.Accent.WithAlpha(22) : Brand.Sheet);
            if (isRecording) face.Object.OnClick(PlayRadio);
            return face.At(0, 0, TableWidth, 62).WithChildren(
                Icon(isRecording ? "microphone" : "file", 24, isRecording ? Brand.Accent : Brand.Soft).FromLeft(16),
                OneLine(names[i], Body, isRecording ? Brand.Ink : Brand.Soft, bold: isRecording).FromLeft(56, 540, 36),
                OneLine(isRecording ? Playback.FormatTime(recordingSeconds) : "^drive_away", Small, Brand.Soft, TextAlign.Right).FromRight(16, 240, 28),
                Rule(Brand.Line).AlongBottom(height: 1)).Object;
        }
        var head = Group("head",
            OneLine("^drive_name", Small, Brand.Soft).FromLeft(56, 300, 28),
            OneLine("^drive_length", Small, Brand.Soft, TextAlign.Right).FromRight(16, 200, 28),
            Rule(Brand.Line).AlongBottom(height: 1)).At(0, 0, TableWidth, 40);
        // Head and rows all sit at 0, 0 because the LayoutGroup stacks them in the order of the
        // children.
        var list = new SceneObject("files").With(new LayoutGroup()).WithChildren([head, .. names.Select((_, i) => Row(i))]);

        var player = Block(Brand.Ground, 20).Name("player").WithChildren(
            OneLine(names[0], Body, Brand.Ink, bold: true).AlongTop(top: 28, height: 34, sides: 36),
            PlayerStrip().Fill(left: 36, top: 84, right: 36, bottom: 30));
        // The player begins at 330 however many rows there are. The head and four rows take 40 + 4
        // * 62 = 288; a fifth row would reach 350 and run into it.
        return Group("files",
            list.FromTopLeft(40, 0, TableWidth, 0),
            player.FromTopLeft(40, 330, TableWidth, 190));
    }

    SceneObject PlayerStrip()
    {
        const float size = 64;
        // A radius of half the size makes the button a circle.
        var face = new Panel { Color = Brand.Accent, Radius = size / 2 };
        var button = new Button { Face = face, Colors = [Brand.Accent, Brand.Accent.Mix(SKColors.White, 0.2f), Brand.Accent.Mix(Brand.Ink, 0.2f)] };
        button.Clicked += PlayRadio;
        playIcon = Icon("play", 30, Brand.OnAccent);
        time = OneLine("", Small, Brand.Soft, TextAlign.Right);
        wave = new(drive.Recording) { Color = Brand.Line.Mix(Brand.Accent, 0.25f), PlayedColor = Brand.Accent };
        // The waveform begins 20 after the button, at 84, and ends 120 before the right edge,
        // which leaves 10 between it and the time, 110 wide.
        return Group("strip",
            new SceneObject("btn_play").With(face).With(button).WithChildren(playIcon).FromLeft(0, size, size),
            SeekArea.Over(wave.Fill(left: size + 20, top: 6, right: 120, bottom: 6), PlayFrom),
            time.FromRight(0, 110, 28));
    }

    void ShowPosition(bool plays, float position)
    {
        playIcon.Source = plays ? "Icon/pause" : "Icon/play";
        // Turns seconds into a share from 0 to 1: 30 of 120 seconds give 0.25. A recording without
        // length gives 0, as the division would yield no usable number.
        wave.PlayedShare = recordingSeconds > 0 ? position / recordingSeconds : 0;
        time.Content = $"{Playback.FormatTime(position)} / {Playback.FormatTime(recordingSeconds)}";
    }
}
