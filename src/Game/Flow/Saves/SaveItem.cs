using System.Globalization;
using static Game.Theme;

namespace Game;

/// <summary>A save in the list: its chapter with a picture, the player's name, the time played, and the date.</summary>
public sealed class SaveItem : Component
{
    const float RowHeight = 124, SmallRowHeight = 84, TextLeft = 214;
    const float ProgressTime = 2;

    readonly Panel face = new() { Radius = 8, Border = Line };
    readonly Panel progressBar = Block(Accent.WithAlpha(50), radius: 8);
    readonly Text progressLabel = OneLine("", Body, Ink, TextAlign.Center);
    readonly SceneObject details;

    public string path { get; }
    public PlayerData Data { get; }
    public bool IsAuto => path == SaveManager.AutoSave;

    internal SaveItem(string path, PlayerData data)
    {
        this.path = path;
        Data = data;
        details = MakeDetails();
        var button = new Button { ShowState = ShowState };
        Object.Height = RowHeight;
        Object.With(face).With(button);
        this.Name("saveitem").WithChildren(
            progressBar.Fill(),
            details.Fill(),
            progressLabel.Fill().Hide());
        SetProgress(0);
    }

    void ShowState(ButtonState state)
    {
        var isHovered = state is ButtonState.Hovered or ButtonState.Pressed;
        face.Color = isHovered ? Raised.Mix(Accent, 0.1f) : Raised;
    }

    internal void SetSelected(bool selected)
    {
        face.Border = selected ? Accent : Line;
        face.BorderWidth = selected ? 2 : 1;
    }

    // --- details -----------------------------------------------------------------------------------------------

    SceneObject MakeDetails()
    {
        var chapter = Tables.Chapters[gameManager.player.GetEventId(Data)];
        var picture = Picture("Desktop/" + chapter.ID, Framing.Cover, radius: 6);
        var player = OneLine(TextLayout.EscapeMarkup(Data.nickname), Body, Soft);
        return Group("infor",
            picture.FromLeft(12, 178, 100),
            MakeTitle(chapter.event_title).FromTopLeft(TextLeft, 16, 480, 38),
            player.FromTopLeft(TextLeft, 54, 480, 30),
            MakeChapterLamps().FromTopLeft(TextLeft - 2, 90),
            OneLine(ChangeTime(Data.savetime), Body, align: TextAlign.Right).FromTopRight(24, 16, 360, 34),
            MakeProgress().FromTopRight(24, 54, 360, 26),
            MakeKindLabel().FromTopRight(24, 84, 360, 26));
    }

    /// <summary>Makes the chapter's title. It says if the save was made before or after the chapter.</summary>
    Text MakeTitle(string chapterTitle)
    {
        var title = ChapterTitle(chapterTitle, 26);
        var reached = Chapter.ReachedBy(Data);
        if (reached > StoryPoint.Case) title.SetText(() => I18N.Say("^save_after", I18N.Say(chapterTitle)));
        else if (reached < StoryPoint.FirstCall) title.SetText(() => I18N.Say("^save_before", I18N.Say(chapterTitle)));
        return title;
    }

    /// <summary>Says the time played, and how many clues were found. That helps to tell saves of a chapter apart.</summary>
    Text MakeProgress()
    {
        var label = OneLine("", Small, Soft, TextAlign.Right);
        var foundCount = Clue.CountOwnedBy(Data);
        var minutes = ((Data.accountTime + 59) / 60).ToString();        // rounded up
        label.SetText(() =>
        {
            var time = I18N.Say("^home01") + I18N.Say("^minutes", minutes);
            return foundCount == 0 ? time : $"{I18N.Say("^result_found")} {foundCount} · {time}";
        });
        return label;
    }

    /// <summary>Says whether the game or the player has written the save. The current automatic save stands out.</summary>
    Text MakeKindLabel()
    {
        const string savedAutomatically = "^home03", savedByHand = "^home02";
        if (Data.IsDamaged) return MakeLabel("^save_damaged", Warning);
        if (IsAuto) return MakeLabel(savedAutomatically, Lamp);
        var isOldAutoSave = path.StartsWith(SaveManager.AutoSave);      // one that was set aside
        return MakeLabel(isOldAutoSave ? savedAutomatically : savedByHand, Soft);

        static Text MakeLabel(string key, SKColor color) => OneLine(key, Small, color, TextAlign.Right);
    }

    /// <summary>Makes a lamp for each chapter, lit if it was finished, and a star if all were.</summary>
    SceneObject MakeChapterLamps()
    {
        const int firstChapter = 2, chapterCount = 5;      // number 1 is the tutorial
        var lamps = Row(4);
        lamps.Name = "levelgroup";
        lamps.Height = 22;
        var isFinished = Enumerable.Range(firstChapter, chapterCount).Select(IsFinished).ToArray();
        var unlitColor = Line.Mix(Soft, 0.25f);
        foreach (var isLit in isFinished) lamps.Add(Icon("lamp", 20, isLit ? Lamp : unlitColor));
        if (isFinished.All(isLit => isLit)) lamps.Add(Icon("star", 20, Lamp));
        return lamps;

        bool IsFinished(int chapter) => Data.alllevelinfo.GetValueOrDefault(chapter, "0") != "0";
    }

    /// <summary>Formats the time of a save. It is clamped, because the file may have been written by another program.</summary>
    static string ChangeTime(long time)
    {
        var seconds = Math.Clamp(time, 0, DateTimeOffset.MaxValue.ToUnixTimeSeconds());
        return FormatTime(DateTimeOffset.FromUnixTimeSeconds(seconds).LocalDateTime);
    }

    static string FormatTime(DateTime time) => time.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    // --- progress ----------------------------------------------------------------------------------------------

    void SetProgress(float share) => progressBar.Object.AnchorMax = new(share, 1);

    /// <summary>Fills the row like a progress bar while the save is read or written.</summary>
    /// <param name="key">Key of the text with the percentage.</param>
    internal void ShowProgress(string key, Action onDone)
    {
        details.Alpha = 0.12f;
        progressLabel.Object.Active = true;
        Tween.Run(Object, ProgressTime, Show).With(Eases.InOutCirc).Then(Finish);

        void Show(float share)
        {
            SetProgress(share);
            progressLabel.SetText(key, $"{(int)(share * 100)}%");
        }

        void Finish()
        {
            details.Alpha = 1;
            progressLabel.Object.Active = false;
            SetProgress(0);
            onDone();
        }
    }

    /// <summary>Shows how the row is erased. The save itself isn't touched.</summary>
    internal void ShowErasing()
    {
        progressLabel.SetText("^hacker25");
        progressLabel.Object.Active = true;
        details.Active = false;
        progressBar.Color = Danger.WithAlpha(70);
        Tween.Run(Object, ProgressTime, SetProgress).With(Eases.InOutCirc).Then(() => Object.Active = false);
    }

    // --- other rows --------------------------------------------------------------------------------------------

    /// <summary>Makes a row for a save that another program has locked at the moment.</summary>
    internal static SceneObject MakeLocked(DateTime written)
    {
        SceneObject row = Card(radius: 8).Name("heldsave").WithChildren(
            Icon("lock", 28, Soft).FromLeft(87),
            Label("^save_held", Small, Soft).Fill(left: TextLeft, right: 410),
            OneLine(FormatTime(written), Body, Soft, TextAlign.Right).Fill(right: 24));
        row.Height = SmallRowHeight;
        return row;
    }

    /// <summary>Makes the row that writes a new save.</summary>
    internal static Button MakeNew(Action onChosen)
    {
        var face = new Panel { Radius = 8 };
        var button = new Button();
        button.ShowState = state =>
        {
            face.Color = state == ButtonState.Idle ? Theme.Panel : Raised;
            face.Border = button.IsHighlighted ? Accent : Line;
            face.BorderWidth = button.IsHighlighted ? 2 : 1;
        };
        button.Clicked += onChosen;
        var row = new SceneObject("newitem").With(face).With(button).WithChildren(
            Icon("add", 28, Accent).FromLeft(87),
            OneLine("^home04", Body).Fill(left: TextLeft));
        row.Height = SmallRowHeight;
        return button;
    }
}
