using Engine;
using static Game.Theme;

namespace Game;

partial class ComputerButtonBox
{
    internal const float Gap = 8;

    SceneObject column = null!;
    internal SceneObject caller = null!;

    internal static ComputerButtonBox Look()
    {
        var dock = new ComputerButtonBox { column = Column(Gap), caller = CallerButton.Look() };
        var strip = new SceneObject("dock").With(new Panel { Color = Ground.WithAlpha(225) }).With(dock)
            .WithChildren(Block(Line).Fill(left: HomeScene.Dock - 1), dock.column, dock.caller);
        strip.AnchorMin = new(0, 0);
        strip.AnchorMax = new(0, 1);
        strip.Pivot = new(0, 0.5f);
        strip.SizeDelta = new(HomeScene.Dock, -HomeScene.Bar);
        strip.Position = new(0, -HomeScene.Bar / 2);
        dock.column.FromTop(16, ComputerButton.Size, 0);
        return dock;
    }

    /// <summary>
    /// Makes the icon on a note that opens this tool; null if the player doesn't have the
    /// tool, or it can't use the note. If the tool takes notes, it gets this one at once.
    /// </summary>
    internal Button? NoteItemTool(int toolid, ClueRow clue)
    {
        if (!buttons.ContainsKey(toolid) || !CanUse(toolid, clue)) return null;
        var tool = Array.Find(tools, tool => tool.Id == toolid)!;
        // A hint above would cover the note.
        var icon = IconButton("tool-" + tool.Icon, size: 36).Name("note-tool" + toolid).Tooltip(tool.Name, Side.Below);
        icon.Clicked += OpenWithNote;
        return icon;

        void OpenWithNote()
        {
            if (homeScene.IsBreakInOpen) { icon.Object.Pulse(); return; }
            // The word that unlocks a letter goes into the letter's lock.
            if (toolid == MailLogin && MailCode.LetterFor(clue) is { } letter) { BrowserMail.OpenElsewhere(clue, letter); return; }
            if (!TryReturnToLogin()) FrontTool(toolid);
            Windows.Find(tool.Template)?.Get<INoteTarget>()?.Drop(clue);
        }

        // If an account is open in the tool and the note belongs to another one, the tool returns to its login.
        bool TryReturnToLogin()
        {
            var mailbox = toolid == MailLogin ? homeScene.browserMail : null;
            var isOwnMailbox = mailbox?.userMail == HomeScene.OwnMailbox;
            if (mailbox is not null && !isOwnMailbox && !mailbox.IsLoginNote(clue))
            {
                mailbox.ChangeAccount();
                return true;
            }
            var chat = toolid == Chat ? homeScene.chatDialog : null;
            var isTalking = chat is { chatOver: false };        // not interrupted
            if (chat is not null && !isTalking && !chat.IsLoginNote(clue))
            {
                chat.ChangeUser();
                return true;
            }
            return false;
        }
    }

    void Add(ComputerButton button) => column.Add(button);

    /// <summary>Dims the dock while its tools can't be opened.</summary>
    internal void ShowLock()
    {
        if (iscanclick == isBright) return;
        isBright = iscanclick;
        foreach (var part in new[] { column, caller }) part.FadeTo(isBright ? 1 : 0.4f, 0.3f);
    }

    bool isBright = true;
}
