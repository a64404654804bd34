using Engine;
using static Game.Theme;

namespace Game;

partial class MissionResult
{
    /// <summary>The sheet in the middle of the screen, and its left edge.</summary>
    const float Edge = 96, Wide = 1920 - 2 * Edge, Step = ListJieSuan.Breadth + 24;

    /// <summary>Questions that are not on the page show at the edges of the screen, so far out.</summary>
    const float Over = 1000;

    SceneObject listContent = null!, findings = null!, buttons = null!, dialog_van = null!;
    Text eventTitle = null!, eventDate = null!, taskTime = null!, taskComplete = null!, taskPercent = null!;
    Button leftBtn = null!, rightBtn = null!, sureBtn = null!;
    DeleteWindow playAgainWindow = null!;
    Image wallpaper = null!;

    [Sample(":missed", After = 9)]
    static void Missed()
    {
        Samples.Desk(Chapter.Current.Code, found: 9);
        Windows.Open<MissionResult>();
    }

    [Template("Dialog/missionresultDialog"), Sample(After = 9)]
    static SceneObject Look()
    {
        var result = new MissionResult
        {
            wallpaper = Picture("", Framing.Cover),
            eventDate = Words("", Body, Lamp, TextAlign.TopLeft, font: "mono"),
            eventTitle = Label("", 60, bold: true, wrap: false),
            taskTime = Number(), taskComplete = Number(), taskPercent = Number(),
            listContent = Group("listContent"), findings = Group("findings"),
            playAgainWindow = Confirm("^chapter_ask", "^chapter_again", "^btn_cancel", danger: true),
        };
        result.Build();
        return result;
    }

    void Build()
    {
        wallpaper.Object.Alpha = 0.26f;
        leftBtn = Arrow("chevron-left", MoveLeft);
        rightBtn = Arrow("chevron-right", MoveRight);
        sureBtn = MainButton("^result_go", () => { if (isfake) dialog_van.Active = true; else TaskOver(); });
        dialog_van = VanSpeaks();
        playAgainWindow.confirmCallback = PlayAgain;
        buttons = Row(16, Button("^chapter_again", () => playAgainWindow.Show()).At(0, 0, 220, 60), sureBtn.Name("sureBtn").At(0, 0, 280, 60));

        var figures = Row(56, Figure("^result_time", taskTime), Figure("^goal_title", taskComplete), Figure("^result_found", taskPercent));

        var list = Group("list", listContent.Pin(0, 1).At(Over, 0, 0, ListJieSuan.Tall));
        list.Clip = 0;

        var sheet = Group("sheet",
            eventDate.Pin(0, 1).At(0, -64, 900, 36), eventTitle.Pin(0, 1).At(0, -100, 1000, 84),
            figures.Pin(1, 1).At(0, -72, 0, 108),
            list.Pin(0.5f, 1).At(0, -228, Wide + 2 * Over, ListJieSuan.Tall),
            leftBtn.Pin(0.5f, 1).At(-Wide / 2 - 48, -228 - ListJieSuan.Tall / 2), rightBtn.Pin(0.5f, 1).At(Wide / 2 + 48, -228 - ListJieSuan.Tall / 2),
            findings.Pin(0, 1).At(0, -684, Wide, 200),
            new Exp().Pin(0, 0).At(0, 52, 600, 68), buttons.Pin(1, 0).At(0, 56, 0, 60)).At(0, 0, Wide, 1080);

        Object.Layer = Above.Result;
        Object.Alpha = 0;
        Object.Fill().With(new MenuSounds()).With(new Panel { Color = Ground }).Holds(wallpaper.Fill(), sheet, dialog_van, playAgainWindow);
    }

    /// <summary>Somebody would like the player to leave now, and not to read the letter that has come.</summary>
    SceneObject VanSpeaks()
    {
        var words = Label("", Title, align: TextAlign.Center);
        words.Say("^result_van", playerdata.nickname);
        var face = Portraits.Of("Vididu");
        face.SetState(SpriteAnimation.Happy, true);
        Button check = MainButton("^result_check", Check), skip = Button("^result_go", TaskOver);
        return Group("dialog_van", face.At(0, 190, 360, 360), words.At(0, -60, 900, 120),
                check.Name("btn_check").At(-150, -180, 280, 60), skip.Name("btn_skip").At(150, -180, 280, 60))
            .Fill().With(new Panel { Color = Ground.WithAlpha(235) }).With(new Answers(check, skip)).Hide();
    }

    static Text Number() => Label("", Head, Ink, TextAlign.Right, bold: true, wrap: false);

    static SceneObject Figure(string name, Text number) => Group("figure",
        number.Top(56), Label(name, Small, Soft, TextAlign.Right, wrap: false).Bottom(30, 0, 10)).At(0, 0, 170, 108);

    static Button Arrow(string icon, Action turn)
    {
        var arrow = IconButton(icon, turn, 56, Ink);
        ((Panel)arrow.Face!).Border = Line;
        arrow.Colors![0] = Raised;
        return arrow.Hide();
    }

    void Fill(int found)
    {
        var row = chapter.Row;
        wallpaper.Source = "Desktop/" + chapter.Code;
        eventDate.Say(() => $"{I18N.Say(row.event_date)} · {I18N.Say("^result_head")}");
        eventTitle.Say(row.event_title);
        taskTime.Say("^minutes", (playerdata.endTime / 60000).ToString());
        taskComplete.Content = $"{MathF.Floor(Completion())}%";
        taskPercent.Content = $"{found} / {row.number}";
        if (found >= row.number) taskPercent.Color = Lamp;

        for (var i = 0; i < rows.Count; i++) listContent.Add(rows[i].Pin(0, 1).At(i * Step, 0, ListJieSuan.Breadth, ListJieSuan.Tall));

        var lines = Findings().ToList();
        for (var i = 0; i < lines.Count; i++)
        {
            var wide = (Wide - 24 * (lines.Count - 1)) / lines.Count;
            var text = Paragraph(lines[i].Text, Title, lines[i].Text.StartsWith('^') ? Ink : Soft);
            findings.Add(Group("resultitem", Rule().Top(1), Label(lines[i].Title, Small, Soft, wrap: false).Top(28, 0, 14), text.Top(0, 0, 50, 24))
                .Pin(0, 1).At(i * (wide + 24), 0, wide, 200));
        }
    }

    /// <summary>First the title and the figures, then the questions, then what it all comes to.</summary>
    Routine Open()
    {
        findings.Alpha = buttons.Alpha = 0;
        buttons.Active = false;
        yield return Object.FadeTo(1, 0.8f);
        ShowPage();
        yield return 0.9f * Math.Min(rows.Count, InView) + 0.3f;
        findings.FadeTo(1, 0.6f);
        buttons.Active = true;
        yield return buttons.FadeTo(1, 0.4f);
    }

    /// <summary>Brings the page into view; answers that come into view for the first time are uncovered.</summary>
    void ShowPage()
    {
        listContent.KillTweens();
        listContent.MoveXTo(Over - page * Step, 0.3f);
        (leftBtn.Object.Active, rightBtn.Object.Active) = (page > 0, page < rows.Count - InView);
        for (var i = 0; i < rows.Count; i++)
        {
            var inView = i >= page && i < page + InView;
            rows[i].Object.FadeTo(inView ? 1 : 0.25f, 0.3f);
            if (inView) rows[i].Uncover((i - page) * 0.6f);
        }
    }
}
