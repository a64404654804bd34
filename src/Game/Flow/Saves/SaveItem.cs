using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A save in the list: its chapter with a picture, the player's name, the time played, and the date.</summary>
public sealed class SaveItem : Component
{
    const float RowHeight = 124;
    const float ProgressTime = 2;

    /// <summary>File name of the save.</summary>
    public required string path { get; init; }
    public required PlayerData Data { get; init; }
    public bool IsAuto => path == SaveManager.AutoSave;

    readonly Panel face = new() { Radius = 8, Border = Line };
    readonly Panel progressBar = new() { Color = Accent.WithAlpha(50), Radius = 8, TakesPointer = false };
    readonly Text progressLabel = Label("", Body, Ink, TextAlign.Center, wrap: false);
    SceneObject details = null!;

    internal static SaveItem Make(string path, PlayerData data)
    {
        var item = new SaveItem { path = path, Data = data };
        item.Build();
        return item;
    }

    void Build()
    {
        var chapter = Tables.Chapters[gameManager.player.GetEventId(Data)];
        var picture = Picture("Desktop/" + chapter.ID, Framing.Cover, radius: 6);
        var txt_name = OneLine(TextLayout.EscapeMarkup(Data.nickname), Body, Soft);
        var title = ChapterTitle(chapter.event_title, 26);
        var isAfterChapter = Data.islast4;      // true once the case is closed
        var isBeforeChapter = !Data.getMask;        // getMask is true once the desktop was opened
        if (isAfterChapter || isBeforeChapter)
            title.SetText(() => I18N.Say(isAfterChapter ? "^save_after" : "^save_before", I18N.Say(chapter.event_title)));
        var txt_type = MakeKindLabel();
        var txt_gametime = Label("", Small, Soft, TextAlign.Right, wrap: false);
        var found = Clue.CountOwnedBy(Data);      // helps to tell saves of the same chapter apart
        txt_gametime.SetText(() =>
        {
            var minutes = ((Data.accountTime + 59) / 60).ToString();        // rounded up
            var foundText = found == 0 ? "" : $"{I18N.Say("^result_found")} {found} · ";
            return foundText + I18N.Say("^home01") + I18N.Say("^minutes", minutes);
        });
        details = Group("infor",
            picture.FromLeft(12, 178, 100),
            title.FromTopLeft(214, 16, 480, 38),
            txt_name.FromTopLeft(214, 54, 480, 30),
            MakeChapterLamps().FromTopLeft(212, 90),
            Label(ChangeTime(Data.savetime), Body, align: TextAlign.Right, wrap: false).FromTopRight(24, 16, 360, 34),
            txt_gametime.FromTopRight(24, 54, 360, 26),
            txt_type.FromTopRight(24, 84, 360, 26));

        var button = new Button { ShowState = state => face.Color = state is ButtonState.Hovered or ButtonState.Pressed ? Raised.Mix(Accent, 0.1f) : Raised };
        this.Name("saveitem").Object.With(face).With(button).WithChildren(
            progressBar.Fill(),
            details.Fill(),
            progressLabel.Fill().Hide());
        Object.Height = RowHeight;
        progressBar.Object.AnchorMax = new(0, 1);
    }

    /// <summary>Says whether the game or the player has written the save. The current automatic save stands out.</summary>
    Text MakeKindLabel()
    {
        if (Data.IsDamaged) return KindLabel("^save_damaged", Warning);
        if (IsAuto) return KindLabel("^home03", Lamp);
        var isOldAutoSave = path.StartsWith(SaveManager.AutoSave);      // one that was set aside
        return KindLabel(isOldAutoSave ? "^home03" : "^home02", Soft);

        static Text KindLabel(string key, SkiaSharp.SKColor color) => Label(key, Small, color, TextAlign.Right, wrap: false);
    }

    /// <summary>Makes a lamp for each chapter, lit if it was finished, and a star if all were.</summary>
    SceneObject MakeChapterLamps()
    {
        const int first = 2, last = 6;      // number 1 is the tutorial
        var lamps = Row(4);
        lamps.Name = "levelgroup";
        for (var number = first; number <= last; number++)
            lamps.Add(Icon("lamp", 20, IsFinished(number) ? Lamp : Line.Mix(Soft, 0.25f)));
        if (Enumerable.Range(first, last - first + 1).All(IsFinished)) lamps.Add(Icon("star", 20, Lamp));
        lamps.Height = 22;
        return lamps;

        bool IsFinished(int number) => Data.alllevelinfo.GetValueOrDefault(number, "0") != "0";
    }

    /// <summary>Formats the time of a save. It is clamped, because the file may have been written by another program.</summary>
    static string ChangeTime(long time) =>
        FormatTime(DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(time, 0, DateTimeOffset.MaxValue.ToUnixTimeSeconds())).LocalDateTime);

    static string FormatTime(DateTime time) =>
        time.ToString("yyyy-MM-dd HH:mm:ss", System.Globalization.CultureInfo.InvariantCulture);

    internal void SetSelected(bool selected)
    {
        face.Border = selected ? Accent : Line;
        face.BorderWidth = selected ? 2 : 1;
    }

    /// <summary>Fills the row like a progress bar while the save is read or written.</summary>
    /// <param name="key">Key of the text with the percentage.</param>
    internal void ShowProgress(string key, Action onDone)
    {
        details.Alpha = 0.12f;
        progressLabel.Object.Active = true;
        Tween.Run(Object, ProgressTime, share =>
        {
            progressBar.Object.AnchorMax = new(share, 1);
            progressLabel.SetText(key, $"{(int)(share * 100)}%");
        }).With(Eases.InOutCirc).Then(() =>
        {
            details.Alpha = 1;
            progressLabel.Object.Active = false;
            progressBar.Object.AnchorMax = new(0, 1);
            onDone();
        });
    }

    /// <summary>Shows how the row is erased. The save itself isn't touched.</summary>
    internal void ShowErasing()
    {
        progressLabel.SetText("^hacker25");
        progressLabel.Object.Active = true;
        details.Active = false;
        progressBar.Color = Danger.WithAlpha(70);
        Tween.Run(Object, ProgressTime, share => progressBar.Object.AnchorMax = new(share, 1)).With(Eases.InOutCirc).Then(() => Object.Active = false);
    }

    /// <summary>Makes a row for a save that another program has locked at the moment.</summary>
    internal static SceneObject MakeLocked(DateTime written)
    {
        SceneObject row = Card(radius: 8).Name("heldsave").WithChildren(
            Icon("lock", 28, Soft).FromLeft(87),
            Label("^save_held", Small, Soft).Fill(left: 214, right: 410),
            Label(FormatTime(written), Body, Soft, TextAlign.Right, wrap: false).Fill(right: 24));
        row.Height = 84;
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
        var row = new SceneObject("newitem").With(face).With(button);
        row.WithChildren(
            Icon("add", 28, Accent).FromLeft(87),
            Label("^home04", Body, wrap: false).Fill(left: 214));
        row.Height = 84;
        return button;
    }
}
