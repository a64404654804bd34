using static Game.Wellnigh;

namespace Game;

/// <summary>A folder on the table. Three of the four open only for a voice, a word, or the player's nickname.</summary>
sealed class FolderItem : Component
{
    internal const float Width = 392, Height = 560, Spacing = 432;

    /// <summary>Seconds until the question closes after the right answer.</summary>
    const float CloseDelay = 1;

    static readonly SKColor lockedColor = new(0xFF2C7C8C), openColor = new(0xFFE9B457);

    readonly HoutaiPanel system;
    readonly BackstageFolder folder;
    readonly int id;
    readonly Action<int> showReports;
    readonly Panel cover = new() { Radius = 10, Shadow = 22 };
    readonly Panel tab = new() { Radius = 10 };
    readonly Image lockIcon = Icon("lock", 28, Brand.Ink);
    readonly Text lockState = OneLine("", 22, Brand.Ink, bold: true);     // "locked" or "open"
    SceneObject? question;      // asks for the password or the voice

    /// <param name="id">Index of the folder in the content.</param>
    /// <param name="showReports">Called with the id when the player opens the folder.</param>
    internal FolderItem(HoutaiPanel system, int id, Action<int> showReports)
    {
        this.system = system;
        this.id = id;
        this.showReports = showReports;
        folder = system.Content.Folders[id];

        var button = new Button { ShowState = state => Object.ScaleTo(state == ButtonState.Idle ? 1 : 1.01f, 0.2f) };
        button.Clicked += Click;
        Object.With(new Area()).With(button);
        this.Name($"folder{id + 1}").WithChildren(
            tab.FromTopLeft(0, -34, 190, 60),
            cover.Fill(),
            MakeLabel().FromTop(64, Width - 64, 0),
            MakeStateBadge().FromBottom(40, 220, 48));
    }

    /// <summary>Makes the paper label, with what the folder contains and for whom.</summary>
    SceneObject MakeLabel()
    {
        var paper = new Panel { Color = Brand.Sheet, Radius = 4, Border = Brand.Line, TakesPointer = false };
        var layout = new LayoutGroup { Stretches = true, Left = 18, Right = 18, Top = 22, Bottom = 22, Spacing = 10 };
        return paper.Object.With(layout).WithChildren(
            MakeLine(() => $"{I18N.Say("^houtai112")} {id + 1}"),
            MakeLine(() => I18N.Say(folder.Name, playerdata.nickname), size: 34, bold: true),
            Rule(Brand.Line).At(0, 0, 0, 1),
            MakeLine(() => I18N.Say("^houtai113") + folder.Reports.Length),
            MakeLine(() => I18N.Say("^houtai114") + I18N.Say(folder.For)));
    }

    static Text MakeLine(Func<string> words, float size = 22, bool bold = false) =>
        Paragraph("", size, Brand.Ink, TextAlign.Top, bold, spacing: 1.1f).Saying(words);

    Panel MakeStateBadge() => Block(Brand.Sheet, radius: 24).WithChildren(
        lockIcon.FromLeft(20),
        lockState.Fill(left: 60, right: 12));

    /// <summary>True while this folder is locked. The first one never is.</summary>
    bool IsLocked => id switch
    {
        1 => !playerdata.isopenfolder2,
        2 => !playerdata.isopenfolder3,
        3 => !playerdata.isopenfolder4,
        _ => false,
    };

    protected override void Enabled() => ShowLockState();

    void ShowLockState()
    {
        lockState.SetText(IsLocked ? "^houtai116" : "^houtai115");
        lockIcon.Source = IsLocked ? "Icon/lock" : "Icon/unlocked";
        cover.Color = IsLocked ? lockedColor : openColor;
        tab.Color = cover.Color.Mix(Brand.Ink, 0.18f);
    }

    void Click()
    {
        var isOtherAsking = system.showPasswordPanel;
        if (!IsLocked) Open();
        else if (!isOtherAsking) Ask();
    }

    /// <summary>Shows the reports. The first time, the system's voice comments on the folder.</summary>
    void Open()
    {
        if (!HasCommented) system.ShowZimu(folder.Says, waittime: 0);      // speaks, with subtitles
        HasCommented = true;
        // The system's voice stops all sounds before it speaks.
        Delay(0.1f, () => gameManager.soundManager.PlaySound("backstage/folder"));
        gameManager.saveManager.SavePlayerData();
        showReports(id);
    }

    /// <summary>True once the system's voice has commented on this folder. Ids count from 0, the saved fields from 1.</summary>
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

    /// <summary>Asks for the voice or the word that unlocks the folder.</summary>
    void Ask()
    {
        var room = Object.GetAbove<DevelopmentPanel>()!.Object;
        system.showPasswordPanel = true;
        question = MakeQuestion();
        room.Add(question.Fill());
    }

    SceneObject MakeQuestion()
    {
        if (folder.Voice != "") return LockPanel02.Make(system, folder.Voice, Unlock, ShowOpen, CloseQuestion);
        var wordQuestion = new HoutaiNumDialog(folder, UnlockAndShow);
        return LockPanel.Make(820, 400, wordQuestion.Fill(), CloseQuestion);
    }

    void UnlockAndShow()
    {
        Unlock();
        ShowOpen();
    }

    /// <summary>Saves that the folder is open. Ids count from 0, the saved fields from 1.</summary>
    void Unlock()
    {
        if (id == 1) playerdata.isopenfolder2 = true;
        if (id == 2) playerdata.isopenfolder3 = true;
        if (id == 3) playerdata.isopenfolder4 = true;
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Shows the folder as open, and a moment later closes the question.</summary>
    void ShowOpen()
    {
        ShowLockState();
        Delay(CloseDelay, CloseQuestion);
    }

    void CloseQuestion()
    {
        system.showPasswordPanel = false;
        question?.Destroy();
        question = null;
        ShowLockState();
    }

    /// <summary>The player has left the room.</summary>
    protected override void Disabled() => CloseQuestion();
}

/// <summary>Makes the frame of a question that covers the room.</summary>
static class LockPanel
{
    internal static SceneObject Make(float width, float height, SceneObject question, Action close)
    {
        var shade = new Panel { Color = Brand.Ink.WithAlpha(120) };
        var sheet = new Panel { Color = Brand.Sheet, Radius = 16, Shadow = 36 };
        var closeButton = IconButton("close", close, 48, brand: Brand).OnEscape();
        sheet.WithChildren(
            question,
            closeButton.Name("btn_closelock").FromTopRight(14, 14));
        return Group("lockpanel",
            shade.Fill(),
            sheet.At(0, 0, width, height));
    }
}

/// <summary>Asks for a voice.</summary>
static class LockPanel02
{
    internal static SceneObject Make(HoutaiPanel system, string voice, Action kept, Action opened, Action close)
    {
        var voiceLock = new VoiceLock(system, voice, kept, opened);
        return LockPanel.Make(960, 600, voiceLock.At(0, -16, VoiceLock.Width, VoiceLock.Height), close);
    }
}

/// <summary>Asks for a word. Capitals and surrounding blanks don't matter.</summary>
sealed class HoutaiNumDialog : Component
{
    readonly BackstageFolder folder;
    readonly Action opened;
    readonly InputField field = new();
    readonly Text result = Label("", 24, VoiceLock.RefusedColor, TextAlign.Center, bold: true);

    internal HoutaiNumDialog(BackstageFolder folder, Action opened)
    {
        this.folder = folder;
        this.opened = opened;
        var questionText = folder.WantsNickname ? "^houtai119" : folder.Hint;
        var question = Label(questionText, 34, Brand.Ink, TextAlign.Center, bold: true);
        var submitButton = MainButton("^houtai117", field.Submit, brand: Brand);
        this.WithChildren(
            question.At(0, 108, 700, 90),
            MakeFieldFrame().At(0, 16, 560, 68),
            result.At(0, -50, 700, 40),
            submitButton.Name("btn_submit").At(0, -124, 280, 60));
    }

    SceneObject MakeFieldFrame()
    {
        field.Style = field.Style with { Color = Brand.Ink, Size = 28 };
        field.Submitted += Submit;
        var frame = new Panel { Color = Brand.Ground, Radius = 10, Border = Brand.Accent };
        frame.Object.With(new AutoFocus(field));
        return frame.WithChildren(field.Name("field").Fill(left: 20, top: 4, right: 20, bottom: 4));
    }

    void Submit()
    {
        var isRight = folder.WantsNickname ? MeansPlayer(field.Text) : HasWord(field.Text);
        if (!isRight)
        {
            result.SetText("^invade_phone0204");
            field.MarkWrong(result);       // activates the text, until the player types
            return;
        }
        field.ReadOnly = true;
        result.Object.Active = true;
        result.Color = VoiceLock.AcceptedColor;
        result.SetText("^houtai118");
        opened();
    }

    /// <summary>"Who is this folder about?" The answer "me" is as right as the nickname.</summary>
    static bool MeansPlayer(string typed)
    {
        var wordsForMe = I18N.Say("^houtai_mine").Split(' ');
        var rightAnswers = wordsForMe.Append(playerdata.nickname.Trim());
        return rightAnswers.Contains(typed.Trim(), StringComparer.OrdinalIgnoreCase);
    }

    /// <summary>The word may be part of a longer answer.</summary>
    bool HasWord(string typed) => typed.Contains(folder.Word, StringComparison.OrdinalIgnoreCase);
}
