using static Game.Theme;

namespace Game;

partial class ComputerButtonBox
{
    internal const float Gap = 8;

    readonly SceneObject column = Column(Gap);

    /// <summary>The face at the lower end, into which remarks shrink.</summary>
    internal readonly SceneObject caller = new CallerButton();
    bool isBright = true;

    internal ComputerButtonBox()
    {
        Object.With(new Panel { Color = Ground.WithAlpha(225) });
        this.Name("dock").AlongLeft(width: HomeScene.DockWidth, top: HomeScene.BarHeight).WithChildren(
            Block(Line).AlongRight(width: 1),
            column.FromTop(16, ComputerButton.Size, 0),
            caller);
    }

    /// <summary>
    /// Makes the icon on a note that opens this tool with the note; null
    /// if the player doesn't have the tool, or it can't use the note.
    /// </summary>
    internal Button? MakeToolIcon(int toolid, ClueRow clue)
    {
        if (!buttons.ContainsKey(toolid) || !CanUse(toolid, clue)) return null;
        var tool = FindTool(toolid)!;
        var icon = IconButton("tool-" + tool.Icon, size: 36).Name("note-tool" + toolid);
        icon.Tooltip(tool.Name, Side.Below);        // above, it would cover the note
        icon.Clicked += () =>
        {
            if (homeScene.IsBreakInOpen) icon.Object.Pulse();       // no tool can be opened now
            else OpenWithNote(tool, clue);
        };
        return icon;
    }

    /// <summary>
    /// Opens the tool and enters the note there, if the tool has a field for it.
    /// A note with the word that unlocks a letter opens that letter instead.
    /// </summary>
    void OpenWithNote(Tool tool, ClueRow clue)
    {
        if (tool.Id == MailLogin && MailCode.LetterFor(clue) is { } lockedLetter)
        {
            BrowserMail.OpenInOtherMailbox(lockedLetter, word: clue);
            return;
        }
        // The login has the field for the note. It replaces the open window of an account to which the note doesn't belong.
        if (tool.Id == MailLogin && IsForOtherMailbox(clue)) homeScene.browserMail!.ChangeAccount();
        else if (tool.Id == Chat && IsForOtherChats(clue)) homeScene.chatDialog!.ChangeUser();
        else FrontTool(tool.Id);
        var field = Windows.Find(tool.Template)?.Get<INoteTarget>();
        field?.Drop(clue);
    }

    /// <summary>True if a mailbox of another person is open, and the note is neither its address nor its password.</summary>
    bool IsForOtherMailbox(ClueRow clue) =>
        homeScene.browserMail is { IsOwn: false } mailbox && !mailbox.IsLoginNote(clue);

    /// <summary>
    /// True if the chats of an account are open, and the note is neither its name
    /// nor its password. False during a talk, which isn't interrupted.
    /// </summary>
    bool IsForOtherChats(ClueRow clue) => homeScene.chatDialog is { chatOver: true } chat && !chat.IsLoginNote(clue);

    /// <summary>Dims the dock while its tools can't be opened.</summary>
    internal void ShowLock()
    {
        if (CanOpenTools == isBright) return;
        isBright = CanOpenTools;
        var alpha = isBright ? 1 : 0.4f;
        column.FadeTo(alpha, 0.3f);
        caller.FadeTo(alpha, 0.3f);
    }
}
