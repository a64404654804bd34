using Engine;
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
    internal Button? NoteItemTool(int toolid, ClueRow clue)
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

    /// <summary>Opens the tool. If it takes notes, it gets this one at once.</summary>
    void OpenWithNote(Tool tool, ClueRow clue)
    {
        if (tool.Id == MailLogin && MailCode.LetterFor(clue) is { } lockedLetter)
        {
            BrowserMail.OpenElsewhere(clue, lockedLetter);      // the clue is the word that unlocks it
            return;
        }
        var hasOpenedLogin = tool.Id switch
        {
            MailLogin => ReturnToMailLogin(clue),
            Chat => ReturnToChatLogin(clue),
            _ => false,
        };
        if (!hasOpenedLogin) FrontTool(tool.Id);
        var noteTarget = Windows.Find(tool.Template)?.Get<INoteTarget>();
        noteTarget?.Drop(clue);
    }

    /// <summary>Returns from another person's open mailbox to the login if the note belongs to a third one.</summary>
    /// <returns>True if the login has been opened.</returns>
    bool ReturnToMailLogin(ClueRow clue)
    {
        if (homeScene.browserMail is not { } mailbox) return false;
        var isOwnMailbox = mailbox.userMail == HomeScene.OwnMailbox;
        if (isOwnMailbox || mailbox.IsLoginNote(clue)) return false;
        mailbox.ChangeAccount();
        return true;
    }

    /// <summary>Returns from open chats to the login if the note belongs to another account. A talk isn't interrupted.</summary>
    /// <returns>True if the login has been opened.</returns>
    bool ReturnToChatLogin(ClueRow clue)
    {
        if (homeScene.chatDialog is not { chatOver: true } chat) return false;
        if (chat.IsLoginNote(clue)) return false;
        chat.ChangeUser();
        return true;
    }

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
