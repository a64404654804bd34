using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>
/// The end of Public Calm: the player is locked out. The desk distorts behind a friendly message, and the screen switches off.
/// </summary>
public sealed class SystemCloseDialog : Component, IKey
{
    const float ClosingTime = 7;

    readonly Glitch glitch = new() { Strength = 0.08f };
    readonly SceneObject dark = Block(new(0xFF05080D)).Fill();
    SceneObject message = null!;
    readonly SceneObject lastLight = Block(new(0xFFD8F6FF), 2).At(0, 0, 1600, 4);
    Meter bar = null!;

    [Sample(Chapter = "110004", After = 4)]
    static void Sample()
    {
        playerdata.isenterhoutai = playerdata.isopenreport = true;
        Windows.Open(WindowName.DeskIsShut);
    }

    [Template(WindowName.DeskIsShut)]
    static SceneObject Look()
    {
        var dialog = new SystemCloseDialog { bar = Meter(6, color: Lamp) };
        var frame = new Panel { Color = Theme.Panel, Border = Line, Radius = Corner, Shadow = 32, TakesPointer = false };
        dialog.message = frame.At(0, 0, 620, 190).WithChildren(
            Icon("power", 30, Lamp).FromTopLeft(32, 34),
            Label("^shutdown_title", Title, wrap: false).AlongTop(top: 28, height: 40, left: 80, right: 32),
            Label("^shutdown_text", Body, Soft, wrap: false).AlongTop(top: 84, height: 34, sides: 32),
            dialog.bar.AlongBottom(bottom: 32, height: 6, sides: 32));
        dialog.dark.Alpha = dialog.lastLight.Alpha = 0;
        dialog.Object.Layer = ZOrder.Result;
        return dialog.Object.Fill().With(new Area()).WithChildren(dialog.glitch.Fill(), dialog.dark, dialog.lastLight, dialog.message);
    }

    protected override void Started()
    {
        Object.With(new Takeover { DelaysCalls = true, PausesClocks = true, LocksDock = true });
        Run(Close());
    }

    /// <summary>Blocks all keys until the answer can be read.</summary>
    bool IKey.Takes(Key key) => true;

    /// <summary>
    /// Shows the message while the picture distorts more and more, switches the screen off, and ends the chapter.
    /// </summary>
    Routine Close()
    {
        message.Scale = new(0.96f);
        message.ScaleTo(1, 0.2f);
        Tween.Value(Object, 0, 1, ClosingTime, share => bar.Level = share).With(Eases.Linear);
        yield return 2;
        foreach (var (strength, seconds) in new[] { (0.5f, 0.4f), (0.12f, 1.6f), (0.7f, 0.6f), (0.2f, 1.2f), (1, 1.2f) })
        {
            glitch.Strength = strength;
            if (strength >= 0.5f) gameManager.soundManager.PlayHackerSound(HackerSounds.LineBreaks);
            yield return seconds;
        }
        gameManager.soundManager.PlayHackerSound(HackerSounds.Crash);
        gameManager.musicManager.Stop();
        message.Active = glitch.Object.Active = false;
        // Like the picture of an old screen that is switched off: it shrinks to a line, then to a point, which fades.
        dark.Alpha = lastLight.Alpha = 1;
        yield return lastLight.SizeTo(5, 5, 0.35f);
        yield return lastLight.FadeTo(0, 1.6f).With(Eases.InCubic);
        yield return ShowBlackedOutAnswer();
        Chapter.Current.SaveRecord();
        gameManager.BehindCurtain(this, Chapter.Current.End);
    }

    /// <summary>Shows the answer that was still blacked out when the case was handed in.</summary>
    Routine ShowBlackedOutAnswer()
    {
        var goals = gameManager.dataManager.GetMissionItems(Chapter.Current.Code);
        var index = goals.FindIndex(goal => goal.last == 2);        // of the question that is closed together with the case
        var answer = ListJieSuan.Make(goals[index], index);
        Object.Add(answer.At(0, 0, 520, 0));
        answer.Object.Scale = new(1.3f);
        yield return answer.Object.FadeTo(1, 0.6f);
        answer.UncoverFound(delay: 0.8f);
        yield return 3.5f;      // time to read it
        var sign = Label("^call_continue", Small, Soft, TextAlign.Center, wrap: false);
        var isRead = false;
        Object.WithChildren(new SceneObject("goon").Fill().OnClick(() => isRead = true).With(new ButtonKeys(Key.Enter, Key.Space)).WithChildren(sign.AlongBottom(bottom: 80, height: 40)));
        yield return Until(() => isRead);
        sign.Object.FadeTo(0, 0.6f);
        yield return answer.Object.FadeTo(0, 0.6f);
    }
}
