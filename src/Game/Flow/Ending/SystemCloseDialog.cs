using static Game.Theme;

namespace Game;

/// <summary>The end of Public Calm: the player is locked out, the desk distorts, and the screen switches off.</summary>
public sealed class SystemCloseDialog : Component, IKey
{
    const float ClosingTime = 7;

    /// <summary>How much the picture distorts, and for how long.</summary>
    static readonly (float Strength, float Seconds)[] distortions =
        [(0.5f, 0.4f), (0.12f, 1.6f), (0.7f, 0.6f), (0.2f, 1.2f), (1, 1.2f)];

    readonly Glitch glitch = new() { Strength = 0.08f };
    readonly SceneObject dark = Block(new(0xFF05080D)), lastLight = Block(new(0xFFD8F6FF), radius: 2);
    readonly Meter bar = Meter(6, color: Lamp);
    readonly SceneObject message;

    [Sample(Chapter = "110004", After = 4)]
    static void Sample()
    {
        // The answer that ends this scene has a line for each: the player has found the back door, and a report behind it.
        playerdata.isenterhoutai = true;
        playerdata.isopenreport = true;
        Windows.Open(WindowName.DeskIsShut);
    }

    [Template(WindowName.DeskIsShut)]
    SystemCloseDialog()
    {
        message = MakeMessage();
        dark.Alpha = 0;
        lastLight.Alpha = 0;
        Object.Layer = ZOrder.Result;
        Object.Fill().With(new Area()).WithChildren(
            glitch.Fill(),
            dark.Fill(),
            lastLight.At(0, 0, 1600, 4),
            message.At(0, 0, 620, 190));
    }

    SceneObject MakeMessage() =>
        new Panel { Color = Theme.Panel, Border = Line, Radius = Corner, Shadow = 32, TakesPointer = false }.WithChildren(
            Icon("power", 30, Lamp).FromTopLeft(32, 34),
            OneLine("^shutdown_title", Title).AlongTop(top: 28, height: 40, left: 80, right: 32),
            OneLine("^shutdown_text", Body, Soft).AlongTop(top: 84, height: 34, sides: 32),
            bar.AlongBottom(bottom: 32, height: 6, sides: 32));

    protected override void Started()
    {
        Object.With(new Takeover { DelaysCalls = true, PausesClocks = true, LocksDock = true });
        Run(Close());
    }

    /// <summary>Blocks all keys until the answer can be read.</summary>
    bool IKey.Takes(Key key) => true;

    Routine Close()
    {
        yield return ShowMessage();
        yield return SwitchOff();
        yield return ShowBlackedOutAnswer();
        Chapter.Current.SaveRecord();
        gameManager.BehindCurtain(this, Chapter.Current.End);
    }

    /// <summary>Shows the message while the picture distorts more and more.</summary>
    Routine ShowMessage()
    {
        message.Scale = new(0.96f);
        message.ScaleTo(1, 0.2f);
        Tween.Value(Object, 0, 1, ClosingTime, share => bar.Level = share).With(Eases.Linear);
        yield return 2;
        foreach (var (strength, seconds) in distortions)
        {
            glitch.Strength = strength;
            var isStrong = strength >= 0.5f;
            if (isStrong) gameManager.soundManager.PlayHackerSound(HackerSounds.LineBreaks);
            yield return seconds;
        }
    }

    /// <summary>Leaves only a line of light. It shrinks to a point, which fades, as on an old screen that goes off.</summary>
    Routine SwitchOff()
    {
        gameManager.soundManager.PlayHackerSound(HackerSounds.Crash);
        gameManager.musicManager.Stop();
        message.Active = false;
        glitch.Object.Active = false;
        dark.Alpha = 1;
        lastLight.Alpha = 1;
        yield return lastLight.SizeTo(5, 5, 0.35f);
        yield return lastLight.FadeTo(0, 1.6f).With(Eases.InCubic);
    }

    /// <summary>Shows the answer that was still blacked out when the case was handed in.</summary>
    Routine ShowBlackedOutAnswer()
    {
        var questions = gameManager.dataManager.GetMissionItems(Chapter.Current.Code);
        var lastQuestion = gameManager.dataManager.GetLastMissionItem(Chapter.Current.Code);
        var index = questions.FindIndex(question => question.ID.ToString() == lastQuestion);
        var answer = new ListJieSuan(questions[index], index);      // the question with its answer, as in the result
        Object.Add(answer.At(0, 0, 520, 0));
        answer.Object.Scale = new(1.3f);
        yield return answer.Object.FadeTo(1, 0.6f);
        answer.UncoverFound(delay: 0.8f);
        yield return 3.5f;      // time to read it
        yield return WaitForPress();
        yield return answer.Object.FadeTo(0, 0.6f);
    }

    /// <summary>Shows how the player can go on, and waits for that.</summary>
    Routine WaitForPress()
    {
        var isPressed = false;
        var sign = OneLine("^call_continue", Small, Soft, TextAlign.Center);
        var screen = new SceneObject("goon").OnClick(() => isPressed = true).With(new ButtonKeys(Key.Enter, Key.Space));
        Object.Add(screen.Fill().WithChildren(sign.AlongBottom(bottom: 80, height: 40)));
        yield return Until(() => isPressed);
        sign.Object.FadeTo(0, 0.6f);
    }
}
