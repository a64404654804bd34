using System.Numerics;
using Data;
using Engine;

namespace Game.Tests;

/// <summary>
/// Checks that the game responds to every input, and that fields accept what they ask for. Types into every visible field,
/// presses Return, drops a name, a password and a picture on the fields and on every window, and presses every greyed button.
/// </summary>
sealed class AnswerCheck
{
    readonly Robot robot;
    readonly List<string> faults = [];

    /// <summary>The faults found, one per line.</summary>
    public static IEnumerable<string> FindFaults(Robot robot) => new AnswerCheck(robot).faults;

    AnswerCheck(Robot robot)
    {
        this.robot = robot;
        foreach (var o in robot.OnScreen.ToArray())
        {
            if (!IsInReach(o)) continue;
            if (o.Get<Button>() is { Interactable: false }) PressGreyed(o);
            else if (o.Get<InputField>() is { ReadOnly: false } typed)
                Try(o, typed.Placeholder, isTyped: true, () => typed.Text, () => typed.Text = "");
            else if (o.Get<DragInputField>() is { } field)
                Try(o, field.txt_placeholder.Layout.Plain, field.Keypad is not null, () => field.Content, field.Clear);
        }
        foreach (var window in Windows.All.ToArray()) DropOn(window);
    }

    bool IsInReach(SceneObject o) =>
        o.ActiveInTree && o.Ancestors().Prepend(o).All(part => part.Interactable) && !robot.Stage.Input.IsLocked && robot.Stage.Input.Hit(Robot.Middle(o))?.IsIn(o) == true;

    void PressGreyed(SceneObject o)
    {
        var breadth = o.ScreenRect.Width;
        robot.ClickAt(Robot.Middle(o)).Wait(0.08);
        if (IsInReach(o) && o.ScreenRect.Width <= breadth) faults.Add($"{o} is greyed, and silent");
        robot.Wait(0.5);
    }

    void Try(SceneObject field, string asks, bool isTyped, Func<string> content, Action empty)
    {
        void Check(bool good, string fault) { if (!good) faults.Add($"{field} asks for \"{asks}\" and {fault}"); }

        empty();
        robot.ClickAt(Robot.Middle(field)).Wait(0.1).Press(Key.Enter).Wait(0.1);
        if (!IsInReach(field)) return;
        robot.Type("1").Wait(0.1);
        Check(content() != "" == isTyped, isTyped ? "takes no letters" : "takes letters");
        foreach (var note in Notes())
        {
            empty();
            if (!IsInReach(field)) return;
            Drop(note, Robot.Middle(field));
            // Blocked input means that a search has begun with the note.
            var (isTaken, isTold) = (content() != "" || robot.Stage.Input.IsLocked, robot.Find<ReasonBubble>() is not null);
            Check(isTaken != isTold, isTaken ? "takes a note, and says it doesn't" : $"lets note {note.data1.ID} vanish");
            Check(isTaken || note.data1.form is 3 or 4 || !asks.Contains(I18N.IsChinese ? "便签" : "note"), $"refuses note {note.data1.ID}");
            robot.Wait(0.5);
        }
    }

    /// <summary>Drops notes on a window: each has to be accepted visibly, or glide back.</summary>
    void DropOn(SceneObject window)
    {
        foreach (var note in Notes())
        {
            if (!window.Alive || window.Get<CustomDialog>()?.bk is not { } body || !IsInReach(body)) return;
            var before = Looks;
            Drop(note, Robot.Middle(body));
            if (robot.Find("dragnoteitem(Clone)") is null && !robot.Stage.Input.IsLocked && Looks == before)
                faults.Add($"{window} lets note {note.data1.ID} vanish");
            robot.Wait(0.5);
        }
    }

    string Looks => robot.Words + string.Concat(robot.OnScreen.Select(o => o.Get<InputField>()?.Text));

    /// <summary>One note of each kind. The evidence box is closed before each.</summary>
    IEnumerable<NoteItem> Notes()
    {
        if (gameManager.homeScene is not { } home) yield break;
        foreach (var kind in new Func<DATA1, bool>[] { Clue.IsName, Clue.IsPassword, clue => clue.form is 3 or 4 })
        {
            if (home.notebook.noteitemlist.Values.FirstOrDefault(note => kind(note.data1)) is not { } note) continue;
            home.Evidence.Hide();
            robot.Wait(0.7);
            yield return note;
        }
    }

    void Drop(NoteItem note, Vector2 at)
    {
        robot.Hold(new Vector2(robot.Host.Width / 2f, 4));
        DragNoteItem.PickUp(note, Home.notebook);
        robot.Host.Inject(new(InputKind.Move, at.X, at.Y));
        robot.Wait(0.05).Release(at).Wait(0.05);
    }
}
