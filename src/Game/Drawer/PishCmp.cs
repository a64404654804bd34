using Data;
using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>The computer of a phishing victim, with folders and pictures that open.</summary>
sealed class PishCmp : CustomDialog
{
    // Values of DATA35.filetype.
    const int Folder = 0, Document = 2, Photograph = 3;

    readonly Stack<SceneObject> openFolders = [];
    readonly LinkWarning warning = new();
    readonly Button backButton = Button("^invade_back", icon: "back", brand: Brand).Name("bakBtn");
    readonly SceneObject files = Group("files");

    [Sample(Chapter = "110002")]
    static void Sample() => Windows.Open<PishCmp>(computer => computer.Init(PhishPhone.Victim.ID.ToString(), AddSampleFiles()));

    [Sample(":found", Chapter = "110002", After = 13)]
    static void Found() => Sample();

    /// <summary>
    /// Adds folders and pictures with clues of this chapter to the table of files. Returns the ids of those on the first page.
    /// </summary>
    internal static string[] AddSampleFiles()
    {
        var pictureIds = gameManager.dataManager.GetAllItems(Chapter.Current.Code).Where(clue => clue.image != "").Take(3)
            .Select(clue => PhishPhone.AddFile(new() { filetype = Photograph, filename = clue.title, fileinfo = StoryPicturePath(clue.image) })).ToArray();
        return [
            PhishPhone.AddFile(new() { filetype = Folder, filename = "^img", fileinfo = PhishPhone.ListOf(pictureIds) }),
            PhishPhone.AddFile(new() { filetype = Folder, filename = "^btn_mail" }),
            PhishPhone.AddFile(new() { filetype = Document, filename = "^file_name05" }),
            pictureIds[0]];     // one of the pictures is also beside the folders
    }

    [Template("Dialog/pish_cmp")]
    static SceneObject Look()
    {
        var computer = new PishCmp { width = 860, height = 600 };
        computer.backButton.Clicked += computer.CloseFolder;
        return Window(computer, "", icon: "computer", color: Brand.Ground, content: [
            computer.backButton.Hide().FromTopLeft(28, 20, 180, 48), computer.files.Fill(left: 32, top: 84, right: 32, bottom: 72), computer.warning.AlongBottom(height: 64)]);
    }

    public void Init(string nameID, string[] fileArray)
    {
        var victim = Tables.Targets[nameID];
        bk.Find("title")!.Get<Text>()!.SetText(() => I18N.Say(victim.sqlname) + I18N.Say("^w_cmp"));
        OpenFolder(fileArray);
    }

    protected override void AfterShowSize() =>
        Run(warning.WarnInSteps(this, [(2, "^link_cmp02"), (8, "^link_cmp03"), (10, "^link_cmp04")], askAt: 12));

    /// <summary>Shows the files of a folder in place of its parent's.</summary>
    void OpenFolder(IEnumerable<string> ids)
    {
        if (openFolders.TryPeek(out var parentFolder)) parentFolder.Active = false;
        var box = new SceneObject("file_box").With(new LayoutGroup { Flow = Flow.Right, WrapAfter = 4, Spacing = 32 }).FromTopLeft(0, 0, 800, 0)
            .WithChildren(ids.Select(id => Tables.PhoneFiles[id]).Where(file => file.filetype is Folder or Document or Photograph).Select(MakeEntry));
        openFolders.Push(box);
        files.Add(box);
        backButton.Object.Active = openFolders.Count > 1;
    }

    void CloseFolder()
    {
        openFolders.Pop().Destroy();
        openFolders.Peek().Active = true;
        backButton.Object.Active = openFolders.Count > 1;
    }

    SceneObject MakeEntry(PhoneFileRow file)
    {
        var icon = file.filetype == Folder ? "folder" : "file";
        var picture = file.filetype == Photograph
            ? Picture(file.fileinfo, Framing.Cover, 6).FromTop(12, 124, 84)
            : Icon(icon, 76, Brand.Accent).FromTop(12, 76, 84);
        var entry = Group("entry", picture, OneLine(file.filename, Small, Brand.Ink, TextAlign.Center).AlongTop(top: 106, height: 28, sides: 4)).At(0, 0, 172, 140);
        return file.filetype switch
        {
            Folder => entry.OnClick(() => OpenFolder(file.fileinfo.Ids())),
            Photograph => entry.OnClick(() => EnlargeImg.Show(Sprite.Load(file.fileinfo))),
            _ => entry,
        };
    }
}
