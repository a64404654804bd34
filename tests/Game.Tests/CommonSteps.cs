using Engine;

namespace Game.Tests;

/// <summary>Steps that every player repeats: hearing calls, taking clues, dragging notes to where they are needed.</summary>
static class CommonSteps
{
    /// <summary>Continues the saved game from the title.</summary>
    public static Robot ContinueFromTitle(this Robot robot)
    {
        robot.Stage.Load("home");
        return robot.Click("^menu_continue").Until(() => robot.Stage.SceneName == "homego").SkipTitleCard();
    }

    /// <summary>From the result of a case to the next case, without making a save.</summary>
    public static Robot GoToNextCase(this Robot robot) =>
        robot.Click("^result_go").Wait(2).Click("^save_next").Until(() => robot.Stage.SceneName == "homego").Wait(1).SkipTitleCard();

    /// <summary>Marks all letters as read. Otherwise the game mentions them before a case is handed in.</summary>
    public static Robot MarkLettersRead(this Robot robot)
    {
        var letters = playerdata.Mailbox(HomeScene.OwnMailbox)!;
        foreach (var letter in letters.Keys.ToArray()) letters[letter] = 1;
        return robot;
    }

    // --- calls -------------------------------------------------------------------------------------------------

    public static Robot AnswerCall(this Robot robot) => robot.Click(robot.See<VideoTip>().btn_call).HearCall();

    /// <summary>
    /// Clicks through the call on screen, and gives the answer with this number to
    /// every question, or the first where there is only one. Always hangs up on Van.
    /// </summary>
    public static Robot HearCall(this Robot robot, int answer = 0)
    {
        var call = robot.See<VideoDialog>();
        while (call.Alive)
        {
            if ((robot.Find($"reply{answer}") ?? robot.Find("reply0")) is { Alpha: 1 } reply) robot.Click(reply);
            else if (robot.Find("^badend_n") is { } no) robot.Click(no);
            else robot.ClickAt(Robot.Middle(call.Object.Find("subtitle")!));
            robot.Wait(0.5);
        }
        return robot;
    }

    /// <summary>Waits for a remark while the player works, and then for its end.</summary>
    public static Robot HearRemark(this Robot robot, string call, double within = 10) =>
        robot.Until(() => Home.Remark?.CallId == call, within, "remark " + call).Until(() => Home.Remark?.CallId != call, 60, "its end");

    /// <summary>Takes the first call of a case, and the clues in its letter.</summary>
    public static void ReadTask(this Detective me, string letter, params string[] clues)
    {
        me.AnswerCall();
        if (!me.IsResuming) me.Robot.Click("mailNotice").Wait(0.5);
        me.ReadLetter(letter, clues);
        me.CloseLetters();
    }

    /// <summary>Solves a deduction board, and hears the call after it.</summary>
    /// <param name="from">Number of pages that are already solved.</param>
    public static void Solve(this Detective me, string board, int from = 0)
    {
        if (me.IsResuming) from = playerdata.boardpages.GetValueOrDefault(board);
        if (me.IsResuming && playerdata.reasoninglist.Contains(board)) { me.HearCalls(5); return; }
        me.Robot.OpenBoard(board).Solve(board, from: from).See("^board_continue");
        me.Robot.ClickAt(new(960, 500)).Wait(2);
        me.HearCalls(5);
    }

    // --- clues -------------------------------------------------------------------------------------------------

    /// <summary>Scrolls until the object is in view, if it is on a page that scrolls.</summary>
    public static SceneObject ScrollTo(this Robot robot, SceneObject o)
    {
        o.GetAbove<ScrollView>()?.BringIntoView(o);
        robot.Wait(0.2);
        return o;
    }

    /// <summary>True if the clue's phrase is highlighted although the pointer is elsewhere.</summary>
    public static bool IsHighlighted(this Robot robot, string clue)
    {
        robot.Hover(Home.goalDialog).Wait(0.3);
        return robot.OnScreen.Any(o => o.Get<MarkStroke>() is { Color.Alpha: > 0 } mark && mark.Color.WithAlpha(255) == Theme.Lamp && o.GetAbove<MultiplyTextRedImage>()?.itemid == clue);
    }

    /// <summary>Takes a clue by clicking its phrase.</summary>
    public static void Take(this Robot robot, string phrase, string clue) =>
        robot.Take(robot.Stage.Root.GetBelow<MultiplyTextRedImage>().Last(mark => mark.Object.ActiveInTree && mark.content == phrase).Object.Children[0], clue);

    public static void TakePicture(this Robot robot, string clue) =>
        robot.Take(robot.Stage.Root.GetBelow<HighLightPic>().Last(picture => picture.itemid == clue).Object, clue);

    /// <summary>Searches a picture on a page that is no clue itself.</summary>
    public static Robot SearchPicture(this Robot robot, string picture)
    {
        var photo = robot.Stage.Root.GetBelow<HighLightPic>().Last(photo => photo.Object.ActiveInTree && photo.Object.Get<Image>()!.Source.EndsWith(picture));
        return robot.Click(robot.ScrollTo(photo.Object)).Wait(0.6).Click("searchInfo").Wait(4.2);
    }

    /// <summary>Brings a picture to the darkroom and examines one place, given as fractions of its width and height.</summary>
    public static void Analyse(this Robot robot, string clue, float x, float y)
    {
        robot.Click(robot.ShowNote(clue).Object.Find("note-tool4")!).Wait(0.5);
        Home.Evidence.Hide();
        robot.See("^analy_choose", 12);
        var picture = robot.See<ScanDialog>().Object.GetBelow<SearchedPicture>().Single().Picture.Object.ScreenRect;
        robot.ClickAt(new(picture.Left + picture.Width * x, picture.Top + picture.Height * y)).Wait(0.3).Click("btn_look").See("^analy_success", 12);
    }

    static void Take(this Robot robot, SceneObject mark, string clue)
    {
        robot.Click(robot.ScrollTo(mark)).Wait(0.5).Click("btn_add").Wait(3);
        Assert.True(Clue.IsOwned(clue), $"clue {clue} is not owned");
        Home.Evidence.Hide();
        robot.Wait(0.5);
    }

    // --- notes -------------------------------------------------------------------------------------------------

    /// <summary>Waits until the clue's note is in the evidence box.</summary>
    public static Robot WaitForNote(this Robot robot, string clue) =>
        robot.Until(() => Home.Evidence.noteitemlist.ContainsKey(clue), 5, "note " + clue);

    /// <summary>Opens the evidence box, scrolls to the clue's note, and returns the note.</summary>
    public static NoteItem ShowNote(this Robot robot, string clue)
    {
        var box = Home.Evidence;
        robot.WaitForNote(clue).Until(() => !box.IsFiling, 5);
        if (!box.IsOpen) robot.Click("tool6").Wait(0.8);
        var person = Clue.Row(clue)!.role.TrimStart('#').Split(';')[0];
        if (box.alltablist.First(tab => tab.playerid == person) is { isselected: false } tab) robot.Click(tab).Wait(0.8);
        box.noteitemlist[clue].SetCenter();
        robot.Wait(1);      // the list scrolls there
        return box.noteitemlist[clue];
    }

    /// <summary>Drags a note from the evidence box onto a field, and closes the box.</summary>
    /// <param name="look">Called while the box is still open.</param>
    public static void DragNote(this Robot robot, string clue, SceneObject field, Action? look = null)
    {
        robot.Drag(robot.ShowNote(clue), field, hold: 0.3).Wait(0.5).Until(() => !robot.Stage.Input.IsLocked, 5);
        look?.Invoke();
        if (Home.Evidence.isshow) robot.Click(Home.Evidence.Object.Find("btn_close")!).Wait(0.7);
    }

    public static void DragNote(this Robot robot, string clue, string field) => robot.DragNote(clue, robot.See(field));
}
