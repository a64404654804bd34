using static Game.Intrusion;

namespace Game;

/// <summary>The files of an open server: a shelf of folders on the left, and the chosen folder or file on the right.</summary>
public sealed partial class InvadeListBox : Component
{
    readonly InvadeDialog dialog;
    readonly Machine machine;
    readonly string[] root;

    /// <summary>True once the player has clicked any file or folder, which makes hidden files appear on the shelf.</summary>
    bool showsHiddenFiles;

    static ServerFileRow Row(string id) => Tables.ServerFiles[id];
    static bool IsFolder(ServerFileRow row) => row.type.ToEnum<ServerFileKind>() == ServerFileKind.Folder;
    static bool IsLocked(ServerFileRow row) => row.open == "#1";
    static bool IsSearch(ServerFileRow row) => row.searchfile != "";
    static bool IsHiddenAtFirst(ServerFileRow row) => row.secure != "";

    /// <summary>Key of the file's page in <see cref="Machine.Files"/>. A folder lists its files in the same field.</summary>
    static string PageKey(ServerFileRow file) => file.files;

    /// <summary>Those of these files that aren't deleted. A deleted file is one whose clue the player has.</summary>
    static IEnumerable<string> Remaining(string files) => files.Ids().Where(id => !DeletionCluesOf(Row(id)).Any(Clue.IsOwned));

    /// <summary>Those of these files that are on the shelf.</summary>
    IEnumerable<string> Visible(string files) => Remaining(files).Where(id => showsHiddenFiles || !IsHiddenAtFirst(Row(id)));

    public void ShowRoot() => ShowFileList(root);

    /// <summary>Opens a folder or file, or says that it is locked.</summary>
    internal void Choose(string id)
    {
        RevealHiddenFiles();        // even if this file is locked
        var row = Row(id);
        if (IsLocked(row))
        {
            Refuse();
            return;
        }
        MarkSelected(id);
        var deletionClue = DeletionCluesOf(row).FirstOrDefault("");
        if (IsFolder(row)) ShowFileList(Remaining(row.files));
        else if (IsSearch(row)) ShowSearchPanel(placeholder: row.name, SplitEntries(row.searchfile));
        else ShowFileContent(PageKey(row), deletionClue);
    }

    void RevealHiddenFiles()
    {
        if (showsHiddenFiles) return;
        showsHiddenFiles = true;
        ShowShelf();
    }

    /// <summary>Says that a file is locked, and to try another one if none is open yet.</summary>
    void Refuse()
    {
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        var isFileShown = frames.Values.Any(frame => frame.Object.Active);      // only the file that is shown has a visible frame
        ReasonBubble.Show(isFileShown ? "^invade_shut" : "^invade_label39");
    }

    /// <summary>Splits a list of search words and their files, such as "word:file;word:file".</summary>
    static (string Word, string File)[] SplitEntries(string searchfile)
    {
        var entries = searchfile.Split(';').Select(entry => entry.Split(':'));
        return [.. entries.Select(parts => (Word: parts[0], File: parts[1]))];
    }

    /// <summary>Shows the file of the typed word, ignoring spaces and case. Returns false if there is none.</summary>
    bool TryShowResult(string typed, (string Word, string File)[] entries, Action back)
    {
        // If a word is listed twice, the last file counts.
        var found = entries.LastOrDefault(entry => Plain(entry.Word) == Plain(typed));
        if (found == default) return false;
        ShowFileContent(found.File, deletionClue: "", back);
        return true;

        static string Plain(string word) => word.Replace(" ", "").ToLowerInvariant();
    }
}
