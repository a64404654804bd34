/*
 * Takes a test from a prepared desktop through the pages of a board to its verdict. OpenDesktop
 * sets the state, OpenBoard enters from the question, and Solve answers page by page, waiting
 * until the game has recorded a page before it leaves it. The answering methods switch on the task
 * of the page and keep no state: they take the answer from the board's data and act on what is on
 * the screen, so the page must be laid out before. AnswerWrongly leaves a page that AnswerRightly
 * can still solve.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>Plays any deduction board through clicks and drags, with the right answers from its source.</summary>
static class BoardPlayer
{
    /// <summary>
    /// Reads the board from the resources and not from a running game, so it also works before a
    /// robot exists.
    /// </summary>
    public static Board Read(string id) => WindowFile.Read<Board>(Resources.Root, id);

    /// <summary>Opens a desktop with all the board's clues, so that the board is ready.</summary>
    public static Robot OpenDesktop(string id, string language = "en", Action<PlayerData>? state = null, int width = 1920, int height = 1080)
    {
        var board = Read(id);
        var robot = Desk.Open(language: language, state: player =>
        {
            // Must come first, since the calls below are looked up by the current chapter.
            Chapter.GoTo(Tables.Questions[board.Goal].eventid.ToString());
            player.isstarttask = true;
            player.itemlist.AddRange(board.Clues.Select(clue => clue.Clue));
            // The calls of the chapter count as seen, except the one that follows this board.
            player.videotiplist.AddRange(Desk.CallsOf(Chapter.Current.Code).Where(call => call != board.After));
            // Or the evidence box comes out for them.
            player.itemlist.AddRange(OlderSave.Owed().Where(owed => owed.Kind == ConsequenceKind.Clues).SelectMany(owed => owed.Value.Ids()).ToArray());
            player.due = [];        // no calls or letters come meanwhile
            // Runs last, so a test can change anything that was set above.
            state?.Invoke(player);
        }, width: width, height: height);
        return robot.Wait(2.5);     // a call that is due comes after 3 seconds
    }

    /// <summary>Opens the board from its question. Fails with a list of the clues that are still missing.</summary>
    public static Robot OpenBoard(this Robot robot, string id)
    {
        var board = Read(id);
        var missing = board.Clues.Select(clue => clue.Clue).Where(clue => !Clue.IsOwned(clue)).Select(clue => $"{clue} \"{Clue.Text(Clue.Row(clue)!)}\"").ToArray();
        // Checked before the click, so that a failure names the clues and not just a page that
        // doesn't open.
        Assert.True(missing.Length == 0, $"For board {id} nobody has taken {string.Join(", ", missing)}.");
        robot.Click(Home.goalDialog.goalitemlist[board.Goal]);
        return robot.BeginPage();
    }

    /// <summary>Waits until the page is laid out. A page that was begun before is there at once.</summary>
    public static Robot BeginPage(this Robot robot)
    {
        robot.Wait(0.5);
        if (robot.Find<ReasoningStep>() is not null) return robot.Wait(0.5);
        return robot.Click(robot.See("btn_begin", 10)).Wait(1.2);
    }

    /// <summary>
    /// The pages argument is the end of the range and not a count: from 2 with pages 3 plays page 2
    /// alone. The page at from must already be on the screen.
    /// </summary>
    public static Robot Solve(this Robot robot, string id, bool wrongFirst = false, bool shots = false, int pages = int.MaxValue, int from = 0)
    {
        var board = Read(id);
        for (var i = from; i < Math.Min(pages, board.Pages.Length); i++)
        {
            var step = board.Pages[i];
            if (shots) robot.Shot($"board-{id}-{i}");
            if (wrongFirst) AnswerWrongly(robot, board, step);
            if (shots) robot.Wait(0.1).Shot($"board-{id}-{i}-wrong");
            robot.Wait(2);
            AnswerRightly(robot, step);
            if (shots) robot.Wait(0.3).Shot($"board-{id}-{i}-right");
            if (shots && step.Overlay.Length > 0) robot.Wait(1.3).Shot("board-overlay1").Wait(1.8).Shot("board-overlay2");
            // The game stores how many pages are solved, so page 0 is done when boardpages says 1.
            // For a finished board its id in reasoninglist is enough.
            var solved = i + 1;
            robot.Until(() => playerdata.reasoninglist.Contains(id) || playerdata.boardpages.GetValueOrDefault(id) == solved, 10, $"page {i} solved").LeaveSolvedPage(id);
        }
        return robot;
    }

    /// <summary>Goes on from a solved page, once its result has been read, to the next page or to the verdict.</summary>
    public static Robot LeaveSolvedPage(this Robot robot, string id)
    {
        // Goes on while a solved step, or none at all, is on the screen, and stops at an unsolved
        // step or when the board is finished. After 60 rounds of 0.5 it gives up without failing,
        // so the caller's next step has to notice.
        for (var i = 0; i < 60 && !playerdata.reasoninglist.Contains(id) && robot.Find<ReasoningStep>() is not { IsSolved: false }; i++)
        {
            if (robot.Find("btn_sure") is not null) robot.Press(Key.Enter);
            robot.Wait(0.5);
        }
        return robot.Wait(2);
    }

    /// <summary>
    /// Makes the mistakes that fit the task. Cases that end with break share the check for the
    /// board's wrong text at the bottom, while those that return have checked it after each
    /// attempt.
    /// </summary>
    static void AnswerWrongly(Robot robot, Board board, BoardPage step)
    {
        switch (step.Task)
        {
            case BoardTask.Choose:
                foreach (var piece in step.Pieces.Where(piece => !piece.Right))
                {
                    robot.Click(piece.Text).Click("btn_sure").Wait(0.7).See(board.Wrong);
                    robot.Wait(1.2);
                    // Where several answers are right, a wrong choice stays on and would mix with
                    // the next attempt.
                    if (step.Pieces.Count(other => other.Right) > 1) ClearChoices(robot);
                }
                return;
            case BoardTask.Place:
                if (ReasoningSidesStep.IsFor(step))
                {
                    foreach (var piece in step.Pieces) robot.Click(piece.Text).Wait(0.3);
                    robot.Click("btn_sure").Wait(0.3).Press(Key.Enter);
                    break;
                }
                // Without named places there are as many blanks as right pieces.
                var places = step.Places.Length > 0 ? step.Places.Length : step.Pieces.Count(piece => piece.Right);
                // False sorts before true, so pieces that aren't marked Right come first. The
                // piece for place 0 is left out, so the blanks can't be filled rightly by chance.
                foreach (var piece in step.Pieces.Where(piece => piece.Place != 0).OrderBy(piece => piece.Right).Take(places))
                    robot.Click(piece.Text).Wait(0.3);
                // twice, like an impatient player.
                if (robot.Find("btn_sure") is not null) robot.Click("btn_sure").Wait(0.3).Press(Key.Enter);
                break;
            case BoardTask.Connect:
                // Without the piece for place 0, the first place surely gets a wrong one. There
                // must be at least as many other pieces as places, or the index runs out of range.
                var free = step.Pieces.Where(piece => piece.Place != 0).ToArray();
                for (var i = 0; i < step.Places.Length; i++)
                    robot.Drag(robot.See(step.Places[i]), robot.See(free[i].Text)).Wait(0.2);
                break;
            case BoardTask.Order:
                // The cards are submitted as they were dealt, which has to differ from the right
                // order.
                robot.Click("btn_sure");
                // Without sides the order is the only possible mistake, and the check at the
                // bottom covers it.
                if (step.Sides.Length == 0) break;
                robot.Wait(0.7).See(board.Wrong);
                robot.Wait(1);
                SortCards(robot, step);
                robot.Click("btn_sure");        // in order, but with the wrong side up
                break;
            case BoardTask.Set:
                foreach (var wheel in Wheels(robot))
                {
                    // Above 1 comes the last number, and after that 1 again.
                    robot.Click(wheel.Object.Find("btn_up")!).Wait(0.6);
                    Assert.Equal(wheel.limitcount, wheel.current);
                    robot.Click(wheel.Object.Find("btn_down")!).Wait(0.6);
                    Assert.Equal(1, wheel.current);
                }
                // Each wheel is back at 1 here, and this is submitted as the wrong answer.
                robot.Click("btn_sure");
                break;
            case BoardTask.Write:
                robot.Type("Mason").Press(Key.Enter);
                break;
            case BoardTask.Spell:
                // Spelled backwards the word uses the right letters in the wrong order. It would
                // be right for a word that reads the same both ways.
                foreach (var letter in step.Word.Reverse()) robot.Click("letter" + letter).Wait(0.8);
                robot.See(I18N.Say("^board_letters"));
                break;
            case BoardTask.Turn:
                robot.Click("btn_sure").Wait(0.7).See(board.Wrong);        // all cards still face up
                robot.Wait(1);
                foreach (var piece in step.Pieces) robot.Click(piece.Text).Wait(0.4);
                robot.Click("btn_sure").Wait(0.7).See(board.Wrong);        // all cards face down
                robot.Wait(1);
                // Turns the cards face up again, because AnswerRightly counts on that when it
                // turns the others down.
                foreach (var piece in step.Pieces) robot.Click(piece.Text).Wait(0.4);
                return;
            case BoardTask.Slide:
                robot.Click("btn_sure");
                break;
            case BoardTask.Trace:
                // Each arrow is clicked too early once, also after some right ones.
                foreach (var early in step.Pieces.Where(piece => piece.Place > 0))
                {
                    // For the arrow with place 3 this clicks 0 and 1, and then 3 is clicked while
                    // 2 is due. For place 1 nothing comes before. Each round starts from the first
                    // arrow, since a mistake undoes the path.
                    foreach (var piece in step.Pieces.Where(piece => piece.Place < early.Place - 1).OrderBy(piece => piece.Place))
                        robot.Click(piece.Text).Wait(0.5);
                    robot.Click(early.Text).Wait(0.7).See(board.Wrong);
                    robot.Wait(1.5);
                }
                return;
            case BoardTask.Match:
                // Tries each piece on each answer that isn't its own, so that no wrong pair is
                // accepted.
                foreach (var piece in step.Pieces)
                    for (var i = 0; i < step.Talks.Length; i++)
                        if (i != piece.Place)
                            robot.Drag(robot.See(piece.Text), robot.See(step.Talks[i].Answer)).Wait(0.7).See(board.Wrong);
                return;
        }
        robot.Wait(0.7).See(board.Wrong);
    }

    /// <summary>Gives an answer with one mistake: a piece is missing, or the last piece is wrong.</summary>
    public static void AnswerNearlyRight(Robot robot, BoardPage step)
    {
        // Tasks mark their answers by Right or by a Place from 0 on, so both count here.
        var right = step.Pieces.Where(piece => piece.Right || piece.Place >= 0).OrderBy(piece => piece.Place).ToArray();
        // Null if the page has no wrong piece. The cases that use it with an exclamation mark need
        // one.
        var wrong = step.Pieces.FirstOrDefault(piece => !piece.Right && piece.Place < 0);
        switch (step.Task)
        {
            case BoardTask.Choose:
                // With several right answers the last is left out. With a single one that would
                // leave nothing to submit, so a wrong piece is chosen.
                foreach (var piece in right.Length > 1 ? right[..^1] : [wrong!]) robot.Click(piece.Text);
                break;
            // Must stand before the plain Place case, which takes these pages too.
            case BoardTask.Place when ReasoningSidesStep.IsFor(step):
                foreach (var piece in step.Pieces) robot.Click(piece.Text).Wait(0.3);       // in the order in which they come
                break;
            case BoardTask.Place:
                foreach (var piece in right[..^1]) robot.Click(piece.Text).Wait(0.3);
                robot.Click(wrong!.Text);
                break;
            case BoardTask.Connect:
                // With three places the pieces are those for 0 and 1 and then the wrong one.
                foreach (var (place, piece) in step.Places.Zip(right[..^1].Append(wrong!))) robot.Drag(robot.See(place), robot.See(piece.Text));
                break;
            case BoardTask.Spell:
                // The last letter is replaced by the first that the word doesn't contain: the word
                // "cat" with the letters "catd" gives "cad". At least one such letter is needed.
                foreach (var letter in step.Word[..^1] + step.Letters.First(letter => !step.Word.Contains(letter)))
                    robot.Click("letter" + letter).Wait(0.8);
                break;
            case BoardTask.Trace:
                // Jumps from the first arrow to the last, which is a mistake only if others lie
                // between them.
                robot.Click(right[0].Text).Wait(0.5).Click(right[^1].Text).Wait(0.3);
                break;
            case BoardTask.Write:
                robot.Type("Mason");
                break;
            case BoardTask.Match:
                robot.Drag(robot.See(right[0].Text), robot.See(step.Talks[right[1].Place].Answer)).Wait(0.05);
                return;
        }
        // Order, Set, Turn and Slide have no case above, so for them the page is submitted as it
        // stands.
        if (robot.Find("btn_sure") is { } sure) robot.Click(sure);
        robot.Wait(0.05);
    }

    /// <summary>Changes one random part of the answer.</summary>
    public static void ChangeRandomPart(Robot robot, BoardPage step, Random chance)
    {
        var page = robot.See("middlePanel");
        // Picks one component at random from those that fit. If there are none it returns the page
        // itself, so the tap lands in its middle and a long random run goes on.
        SceneObject Any<T>(Predicate<T>? of = null) where T : Component =>
            page.GetBelow<T>().Where(one => of?.Invoke(one) ?? true).ToArray() is { Length: > 0 } all ? all[chance.Next(all.Length)].Object : page;
        void Tap(SceneObject o) => robot.ClickAt(Robot.Middle(o));
        switch (step.Task)
        {
            case BoardTask.Choose: Tap(Any<ReasonToggle>()); break;
            case BoardTask.Place: Tap(Any<ReasoningDragRole>()); break;
            case BoardTask.Connect:
                // Connecting takes two taps: a free dot that has no piece, then a free dot that
                // has one.
                Tap(Any<DragLine>(dot => dot.Piece is null && dot.TiedTo is null));
                Tap(Any<DragLine>(dot => dot.Piece is not null && dot.TiedTo is null));
                break;
            case BoardTask.Order:
                // Cards with two sides are turned in half of the cases. Otherwise one card is
                // dragged to another, which may be the same card.
                if (step.Sides.Length > 0 && chance.Next(2) == 0) Tap(Any<FlipCard>());
                else robot.Drag(Any<FlipCard>(), Any<FlipCard>());
                break;
            case BoardTask.Turn: Tap(Any<FlipCard>()); break;
            case BoardTask.Set: Tap(Any<TimePanel>().Find("btn_up")!); break;
            case BoardTask.Slide: Tap(Any<DateItem>()); break;
            case BoardTask.Trace: Tap(Any<ArrowItem>()); break;
            // A letter that has left its Home is in use. Once as many are in use as the word is
            // long, only a reset can change the answer.
            case BoardTask.Spell: Tap(robot.See("middlePanel").GetBelow<LetterItem>().Count(letter => letter.Object.Position != letter.Home) == step.Word.Length ? robot.See("btn_reset") : Any<LetterItem>()); break;
            case BoardTask.Match: Tap(Any<DragCloudItem>(cloud => !cloud.IsPlaced)); Tap(Any<DialogItem>()); break;
        }
    }

    /// <summary>Number of red pieces.</summary>
    public static int CountRed(Robot robot) =>
        robot.See("middlePanel").GetBelow<Panel>().Count(panel => panel.Border == Paper.Red);

    /// <summary>Number of pieces that are chosen, connected or placed.</summary>
    public static int CountGiven(Robot robot)
    {
        var page = robot.See("middlePanel");
        // A connection ties two dots, so their number is halved: four tied dots are two
        // connections.
        return page.GetBelow<ReasonToggle>().Count(answer => answer.IsOn) + page.GetBelow<ReasoningDragRole>().Count(card => card.Blank is not null)
            + page.GetBelow<DragLine>().Count(dot => dot.TiedTo is not null) / 2 + page.GetBelow<LetterItem>().Count(letter => letter.Object.Position != letter.Home);
    }

    /// <summary>Clears the choices that are left after a wrong answer.</summary>
    static void ClearChoices(Robot robot)
    {
        // The array fixes the list first, because each click changes IsOn, by which the answers
        // are picked.
        foreach (var answer in robot.See("middlePanel").GetBelow<ReasonToggle>().Where(answer => answer.IsOn).ToArray())
            robot.Click(answer.Object);
    }

    static TimePanel[] Wheels(Robot robot) => [.. robot.See("middlePanel").GetBelow<TimePanel>()];

    /// <summary>
    /// Gives the right answer and submits it. Depending on the task, a piece carries its answer in
    /// Right, Place or Turned. It must also work after AnswerWrongly, so some cases first clear
    /// what that has left.
    /// </summary>
    internal static void AnswerRightly(Robot robot, BoardPage step)
    {
        switch (step.Task)
        {
            case BoardTask.Choose:
                foreach (var piece in step.Pieces.Where(piece => piece.Right)) robot.Click(piece.Text);
                break;
            case BoardTask.Place:
                // The blanks are filled in the order of the clicks, hence the sorting by Place.
                foreach (var piece in step.Pieces.Where(piece => piece.Right || piece.Place >= 0).OrderBy(piece => piece.Place))
                    robot.Click(piece.Text).Wait(0.3);
                break;
            case BoardTask.Connect:
                // A piece with a negative Place belongs nowhere and stays free.
                foreach (var piece in step.Pieces.Where(piece => piece.Place >= 0))
                    robot.Drag(robot.See(step.Places[piece.Place]), robot.See(piece.Text)).Wait(0.2);
                break;
            case BoardTask.Order:
                SortCards(robot, step);
                foreach (var piece in step.Pieces.Where(piece => piece.Turned)) robot.Click(piece.Text).Wait(0.4);
                break;
            case BoardTask.Turn:
                // Starts from all cards face up and turns down those that aren't right.
                foreach (var piece in step.Pieces.Where(piece => !piece.Right)) robot.Click(piece.Text).Wait(0.4);
                break;
            case BoardTask.Set:
                // Wheels and pieces are paired by their order. Clicking up goes round from 1 to
                // the last number, so each number of the wheel comes by, but a Place that the
                // wheel lacks would keep the loop running for ever.
                foreach (var (wheel, piece) in Wheels(robot).Zip(step.Pieces))
                    while (wheel.current != piece.Place) robot.Click(wheel.Object.Find("btn_up")!).Wait(0.6);
                break;
            case BoardTask.Write:
                // Enough for the five letters that a wrong answer has typed.
                for (var i = 0; i < 8; i++) robot.Press(Key.Backspace);
                // Capitals, dots and spaces must not matter: for the word "ab" this types " A.B.
                // ". Enter submits it, so the button below is not needed.
                robot.Type($" {string.Join('.', step.Word.ToUpperInvariant().ToCharArray())}. ").Press(Key.Enter);
                return;
            case BoardTask.Spell:
                // Takes back letters from a wrong attempt, which would otherwise stand before the
                // word.
                robot.Click("btn_reset").Wait(0.6);
                foreach (var letter in step.Word) robot.Click("letter" + letter).Wait(0.8);
                break;
            case BoardTask.Slide:
                // Here Place is the number of the frame that is dragged onto the piece.
                foreach (var piece in step.Pieces.Where(piece => piece.Right))
                    robot.Drag(robot.See("middlePanel").GetBelow<DragFrame>().ElementAt(piece.Place).Object, robot.See(piece.Text)).Wait(0.3);
                break;
            case BoardTask.Trace:
                foreach (var piece in step.Pieces.OrderBy(piece => piece.Place)) robot.Click(piece.Text).Wait(0.5);
                break;
            case BoardTask.Match:
                foreach (var piece in step.Pieces)
                    robot.Drag(robot.See(piece.Text), robot.See(step.Talks[piece.Place].Answer)).Wait(0.3);
                break;
        }
        // Some pages may have no such button, so it is looked for and not required.
        if (robot.Find("btn_sure") is { } sure) robot.Click(sure);
    }

    /// <summary>Drags each card to its place, where it is swapped with the card there.</summary>
    static void SortCards(Robot robot, BoardPage step)
    {
        // Lists the pieces by the slot in which their cards lie now, so that an index in the list
        // is a slot on the screen.
        var lie = step.Pieces.OrderBy(piece => robot.See(piece.Text).GetAbove<FlipCard>()!.Slot).ToList();
        for (var place = 0; place < lie.Count; place++)
        {
            // Slots before this one are already right. Cards lying as 2, 0, 1 become 0, 2, 1 and
            // then 0, 1, 2 with two drags. The list is swapped along with the cards, so the screen
            // needn't be read again. Each place from 0 on must occur once, or the search gives -1.
            var at = lie.FindIndex(piece => piece.Place == place);
            if (at == place) continue;
            robot.Drag(robot.See(lie[at].Text), robot.See(lie[place].Text)).Wait(0.5);
            (lie[at], lie[place]) = (lie[place], lie[at]);
        }
    }
}
