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
        this.Name("dock").AlongLeft(width: HomeScene.Dock, top: HomeScene.Bar).WithChildren(
            Block(Line).AlongRight(width: 1),
            column.FromTop(16, ComputerButton.Size, 0),
            caller);
    }

    /// <summary>
    /// Makes the icon on a note that opens this tool; null if the player doesn't have the
    /// tool, or it can't use the note. If the tool takes notes, it gets this one at once.
    /// </summary>
    internal Button? NoteItemTool(int toolid, ClueRow clue)
    {
        if (!buttons.ContainsKey(toolid) || !CanUse(toolid, clue)) return null;
        var tool = FindTool(toolid)!;
        // A hint above would cover the note.
        var icon = IconButton("tool-" + tool.Icon, size: 36).Name("note-tool" + toolid).Tooltip(tool.Name, Side.Below);
        icon.Clicked += OpenWithNote;
        return icon;

        void OpenWithNote()
        {
            if (homeScene.IsBreakInOpen)
            {
                icon.Object.Pulse();
                return;
            }
            if (toolid == MailLogin && MailCode.LetterFor(clue) is { } lockedLetter)
            {
                BrowserMail.OpenElsewhere(clue, lockedLetter);      // the clue is the word that unlocks it
                return;
            }
            var isAtLogin = toolid switch
            {
                MailLogin => TryLeaveMailbox(clue),
                Chat => TryLeaveChats(clue),
                _ => false,
            };
            if (!isAtLogin) FrontTool(toolid);
            Windows.Find(tool.Template)?.Get<INoteTarget>()?.Drop(clue);
        }
    }

    /// <summary>Returns from another person's open mailbox to the login if the note belongs to a third one.</summary>
    bool TryLeaveMailbox(ClueRow clue)
    {
        if (homeScene.browserMail is not { } mailbox) return false;
        var isOwnMailbox = mailbox.userMail == HomeScene.OwnMailbox;
        if (isOwnMailbox || mailbox.IsLoginNote(clue)) return false;
        mailbox.ChangeAccount();
        return true;
    }

    /// <summary>Returns from open chats to the login if the note belongs to another account. A talk isn't interrupted.</summary>
    bool TryLeaveChats(ClueRow clue)
    {
        if (homeScene.chatDialog is not { chatOver: true } chat || chat.IsLoginNote(clue)) return false;
        chat.ChangeUser();
        return true;
    }

    void Add(ComputerButton button) => column.Add(button);

    /// <summary>Dims the dock while its tools can't be opened.</summary>
    internal void ShowLock()
    {
        if (iscanclick == isBright) return;
        isBright = iscanclick;
        var alpha = isBright ? 1 : 0.4f;
        column.FadeTo(alpha, 0.3f);
        caller.FadeTo(alpha, 0.3f);
    }
}
