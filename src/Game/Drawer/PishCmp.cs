/*
 * Shows a victim's computer as a browser of nested folders, read from the same table of files as
 * the telephone. The constructor opens the first page, and a click on a folder opens the next
 * level through the same OpenFolder. Parent pages stay on a stack, hidden but alive, so that going
 * back only has to destroy the page in front and show the one below. Timed warnings start once the
 * window is shown.
 */
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>The computer of a phishing victim, with folders and pictures that open.</summary>
sealed class PishCmp : CustomDialog
{
    // Values of DATA35.filetype.
    const int Folder = 0, Document = 2, Photograph = 3;

    /// <summary>
    /// The bottom entry is the first page, which stays for as long as the window does, because the
    /// back button is hidden when it is the only one.
    /// </summary>
    readonly Stack<SceneObject> openFolders = [];
    readonly LinkWarning warning = new();
    readonly Button backButton;
    readonly SceneObject files = Group("files");

    [Template("Dialog/pish_cmp"), Sample(Chapter = "110002")]
    static SceneObject Look() => new PishCmp(PhishPhone.Victim, AddSampleFiles());

    /// <param name="firstFiles">Ids of the files on its first page.</param>
    internal PishCmp(TargetRow victim, string[] firstFiles)
    {
        width = 860;
        height = 600;
        backButton = Button("^invade_back", CloseFolder, "back", Brand);
        var title = I18N.Say(victim.sqlname) + I18N.Say("^w_cmp");      // such as "Ida's computer"
        Window(this, title, icon: "computer", color: Brand.Ground, content:
        [
            backButton.Name("bakBtn").FromTopLeft(28, 20, 180, 48),
            files.Fill(left: 32, top: 84, right: 32, bottom: 72),
            warning.AlongBottom(height: 64),
        ]);
        // Comes after the button is made, since opening a folder also sets whether that button is
        // visible.
        OpenFolder(firstFiles);
    }

    protected override void AfterShowSize()
    {
        (float Second, string Text)[] warnings = [(2, "^link_cmp02"), (8, "^link_cmp03"), (10, "^link_cmp04")];
        Run(warning.WarnInSteps(this, warnings, askAt: 12));
    }

    /// <summary>Shows the files of a folder in place of its parent's.</summary>
    void OpenFolder(IEnumerable<string> ids)
    {
        // The first page has no parent, so TryPeek fails and nothing is hidden.
        if (openFolders.TryPeek(out var parentFolder)) parentFolder.Active = false;
        // Rows of other types are left out without notice.
        var visibleFiles = ids.Select(id => Tables.PhoneFiles[id])
            .Where(file => file.filetype is Folder or Document or Photograph);
        // Four entries of 172 and three gaps of 32 take 784, within the width of 800 given below.
        var folder = new SceneObject("file_box")
            .With(new LayoutGroup { Flow = Flow.Right, WrapAfter = 4, Spacing = 32 })
            .WithChildren(visibleFiles.Select(MakeEntry));
        openFolders.Push(folder);
        files.Add(folder.FromTopLeft(0, 0, 800, 0));
        ShowBackButton();
    }

    void CloseFolder()
    {
        // The page in front must go first, because Peek then finds its parent. That needs two
        // pages on the stack, as ShowBackButton ensures.
        openFolders.Pop().Destroy();
        openFolders.Peek().Active = true;
        ShowBackButton();
    }

    void ShowBackButton() => backButton.Object.Active = openFolders.Count > 1;

    SceneObject MakeEntry(PhoneFileRow file)
    {
        var name = OneLine(file.filename, Small, Brand.Ink, TextAlign.Center);
        var entry = Group("entry",
            MakePicture(file),
            name.AlongTop(top: 106, height: 28, sides: 4)).At(0, 0, 172, 140);
        // For a folder fileinfo is a list of ids, for a photograph the path of its picture. A
        // document does not react to clicks.
        return file.filetype switch
        {
            Folder => entry.OnClick(() => OpenFolder(file.fileinfo.Ids())),
            Photograph => entry.OnClick(() => EnlargeImg.Show(Sprite.Load(file.fileinfo))),
            _ => entry,
        };
    }

    static Image MakePicture(PhoneFileRow file)
    {
        // Pictures and icons both end at 12 + 84 = 96, above the name at 106.
        if (file.filetype == Photograph) return Picture(file.fileinfo, Framing.Cover, radius: 6).FromTop(12, 124, 84);
        var icon = file.filetype == Folder ? "folder" : "file";
        return Icon(icon, 76, Brand.Accent).FromTop(12, 76, 84);
    }

    /// <summary>Adds sample folders and pictures to the table of files. Returns the ids of those on the first page.</summary>
    internal static string[] AddSampleFiles()
    {
        var clues = gameManager.dataManager.GetAllItems(Chapter.Current.Code).Where(clue => clue.image != "").Take(3);
        // The array matters: it runs AddPicture once for each clue, while a query used twice below
        // would add the rows again.
        string[] pictureIds = [.. clues.Select(AddPicture)];
        return [
            PhishPhone.AddFile(new() { filetype = Folder, filename = "^img", fileinfo = PhishPhone.ListOf(pictureIds) }),
            PhishPhone.AddFile(new() { filetype = Folder, filename = "^btn_mail" }),
            PhishPhone.AddFile(new() { filetype = Document, filename = "^file_name05" }),
            pictureIds[0]];     // one of the pictures is also beside the folders

        static string AddPicture(ClueRow clue)
        {
            var picture = StoryPicturePath(clue.image);
            return PhishPhone.AddFile(new() { filetype = Photograph, filename = clue.title, fileinfo = picture });
        }
    }

    /// <summary>
    /// The sample's 13 lies just past the askAt of 12 in AfterShowSize.
    /// </summary>
    [Sample(":found", Chapter = "110002", After = 13)]
    static void Found() => Windows.Open<PishCmp>();
}
