using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A folder on the table. Three of the four are locked: one opens for a voice, one for a word, one for the player's nickname.</summary>
sealed class FolderItem : Component
{
    internal const float Spacing = 432;
    const float Breadth = 392, Height = 560, HideDelay = 1;

    static readonly SKColor board = new(0xFF2C7C8C), boardOpen = new(0xFFE9B457);

    HoutaiPanel houtaiPanel = null!;
    BackstageFolder folder = null!;
    int id;
    Action<int> onOpened = _ => { };
    SceneObject? lockpanel;
    Panel img_bk = null!, tab = null!;
    Image img_icon = null!;
    Text lockState = null!;     // "locked" or "open"

    internal static SceneObject Make(HoutaiPanel system, int id, Action<int> open)
    {
        var brand = Wellnigh.Brand;
        var folder = system.Content.Folders[id];
        var item = new FolderItem
        {
            houtaiPanel = system, folder = folder, id = id, onOpened = open,
            img_bk = new Panel { Radius = 10, Shadow = 22 }, tab = new Panel { Radius = 10 },
            img_icon = Icon("lock", 28, brand.Ink), lockState = OneLine("", 22, brand.Ink, bold: true),
        };
        var button = new Button { ShowState = state => item.Object.ScaleTo(state == ButtonState.Idle ? 1 : 1.01f, 0.2f) };
        button.Clicked += item.Click;
        var label = MakeLabel(folder, id);
        var state = Block(brand.Sheet, 24).WithChildren(
            item.img_icon.FromLeft(20),
            item.lockState.Fill(left: 60, right: 12));
        return item.Name("folder" + (id + 1)).At(0, 0, Breadth, Height).Object.With(new Area()).With(button).WithChildren(
            item.tab.FromTopLeft(0, -34, 190, 60),
            item.img_bk.Fill(),
            label.FromTop(64, Breadth - 64, 0),
            state.FromBottom(40, 220, 48));
    }

    /// <summary>Makes the paper label, with what the folder contains and for whom.</summary>
    static SceneObject MakeLabel(BackstageFolder folder, int id)
    {
        var brand = Wellnigh.Brand;
        var layout = new LayoutGroup { Stretches = true, Left = 18, Right = 18, Top = 22, Bottom = 22, Spacing = 10 };
        return new Panel { Color = brand.Sheet, Radius = 4, Border = brand.Line, TakesPointer = false }.Object.With(layout).WithChildren(
            Line(() => $"{I18N.Say("^houtai112")} {id + 1}"),
            Line(() => I18N.Say(folder.Name, playerdata.nickname), 34, bold: true),
            Rule(brand.Line).At(0, 0, 0, 1),
            Line(() => I18N.Say("^houtai113") + folder.Reports.Length),
            Line(() => I18N.Say("^houtai114") + I18N.Say(folder.For)));

        Text Line(Func<string> words, float size = 22, bool bold = false)
        {
            var line = Paragraph("", size, brand.Ink, TextAlign.Top, bold, spacing: 1.1f);
            line.SetText(words);
            return line;
        }
    }

    /// <summary>True while this folder is locked. The first one never is.</summary>
    bool islock => id switch { 1 => !playerdata.isopenfolder2, 2 => !playerdata.isopenfolder3, 3 => !playerdata.isopenfolder4, _ => false };

    protected override void Enabled() => Refresh();

    void Refresh()
    {
        lockState.SetText(islock ? "^houtai116" : "^houtai115");
        img_icon.Source = islock ? "Icon/lock" : "Icon/unlocked";
        img_bk.Color = islock ? board : boardOpen;
        tab.Color = img_bk.Color.Mix(Wellnigh.Brand.Ink, 0.18f);
    }

    void Click()
    {
        if (!islock) Open();
        else if (!houtaiPanel.showPasswordPanel) Ask();
    }

    /// <summary>Shows the reports. The first time, the system's voice comments on the folder.</summary>
    void Open()
    {
        if (!HasCommented) houtaiPanel.ShowZimu(folder.Says, waittime: 0);      // speaks, with subtitles
        HasCommented = true;
        // The system's voice stops all sounds before it speaks.
        Delay(0.1f, () => gameManager.soundManager.PlaySound("backstage/folder"));
        gameManager.saveManager.SavePlayerData();
        onOpened(id);
    }

    /// <summary>The saved field for this folder: true once the system's voice has commented on it. Ids count from 0, the fields from 1.</summary>
    ref bool HasCommented
    {
        get
        {
            switch (id)
            {
                case 1: return ref playerdata.isshowhoutaizimu2;
                case 2: return ref playerdata.isshowhoutaizimu3;
                case 3: return ref playerdata.isshowhoutaizimu4;
                default: return ref playerdata.isshowhoutaizimu1;
            }
        }
    }

    // --- lock --------------------------------------------------------------------------------------------------

    void Ask()
    {
        houtaiPanel.showPasswordPanel = true;
        lockpanel = folder.Voice != "" ? LockPanel02.Make(houtaiPanel, folder.Voice, Unlock, ShowOpen, CloseLock) : HoutaiNumDialog.Make(folder, UnlockAndShow, CloseLock);
        Object.GetAbove<DevelopmentPanel>()!.Object.Add(lockpanel);
    }

    void UnlockAndShow()
    {
        Unlock();
        ShowOpen();
    }

    /// <summary>Saves that the folder is open. Ids count from 0, the saved fields from 1; the first folder is never locked.</summary>
    void Unlock()
    {
        if (id == 1) playerdata.isopenfolder2 = true;
        if (id == 2) playerdata.isopenfolder3 = true;
        if (id == 3) playerdata.isopenfolder4 = true;
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Shows the folder as open, and a moment later closes the panel that asked.</summary>
    void ShowOpen()
    {
        Refresh();
        Delay(HideDelay, CloseLock);
    }

    /// <summary>Closes the panel that asks for the password or the voice.</summary>
    void CloseLock()
    {
        houtaiPanel.showPasswordPanel = false;
        lockpanel?.Destroy();
        lockpanel = null;
        Refresh();
    }

    /// <summary>The player has left the room.</summary>
    protected override void Disabled() => CloseLock();
}

/// <summary>Makes the frame of a question that covers the room.</summary>
static class LockPanel
{
    internal static SceneObject Make(string name, float width, float height, Action close, params IEnumerable<SceneObject> content)
    {
        var brand = Wellnigh.Brand;
        return Group(name,
            new Panel { Color = brand.Ink.WithAlpha(120) }.Fill(),
            new Panel { Color = brand.Sheet, Radius = 16, Shadow = 36 }.At(0, 0, width, height)
                .WithChildren([.. content, IconButton("close", close, 48, brand: brand).Name("btn_closelock").FromTopRight(14, 14)])).Fill();
    }
}

/// <summary>Asks for a voice.</summary>
static class LockPanel02
{
    internal static SceneObject Make(HoutaiPanel system, string voice, Action kept, Action opened, Action close) =>
        LockPanel.Make("lockpanel", 960, 600, close, VoiceLock.Make(system, voice, kept, opened).At(0, -16));
}

/// <summary>Asks for a word. Capitals and surrounding blanks don't matter.</summary>
sealed class HoutaiNumDialog : Component
{
    InputField inputField = null!;
    Text result = null!;
    Func<string, bool> isRight = _ => false;
    Action opened = () => { };

    internal static SceneObject Make(BackstageFolder folder, Action opened, Action close)
    {
        var brand = Wellnigh.Brand;
        var dialog = new HoutaiNumDialog { opened = opened, result = Label("", 24, VoiceLock.RefusedColor, TextAlign.Center, bold: true) };
        // "Who is this folder about?" The answer "me" is as right as the nickname.
        bool IsNickname(string typed)
        {
            var wordsForMe = I18N.Say("^houtai_mine").Split(' ');
            return wordsForMe.Append(playerdata.nickname.Trim()).Contains(typed.Trim(), StringComparer.OrdinalIgnoreCase);
        }
        // The word may be part of a longer answer.
        bool HasWord(string typed) => typed.Contains(folder.Word, StringComparison.OrdinalIgnoreCase);
        dialog.isRight = folder.WantsNickname ? IsNickname : HasWord;
        var field = new InputField();
        dialog.inputField = field;
        field.Style = field.Style with { Color = brand.Ink, Size = 28 };
        field.Submitted += dialog.Submit;
        var frame = new Panel { Color = brand.Ground, Radius = 10, Border = brand.Accent }.WithChildren(field.Name("field").Fill(left: 20, top: 4, right: 20, bottom: 4)).Object.With(new AutoFocus(field));
        return LockPanel.Make("lockpanel", 820, 400, close,
            Label(folder.WantsNickname ? "^houtai119" : folder.Hint, 34, brand.Ink, TextAlign.Center, bold: true).At(0, 108, 700, 90),
            frame.At(0, 16, 560, 68), dialog.result.At(0, -50, 700, 40), MainButton("^houtai117", field.Submit, brand: brand).Name("btn_submit").At(0, -124, 280, 60)).With(dialog);
    }

    void Submit()
    {
        if (isRight(inputField.Text))
        {
            inputField.ReadOnly = true;
            result.Object.Active = true;
            result.Color = VoiceLock.AcceptedColor;
            result.SetText("^houtai118");
            opened();
            return;
        }
        result.SetText("^invade_phone0204");
        inputField.MarkWrong(result);       // activates the text, until the player types
    }
}
