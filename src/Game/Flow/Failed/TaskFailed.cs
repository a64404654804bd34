using Data;
using Engine;

namespace Game;

/// <summary>Shown after a failed talk, call or contest: offers another try or the way to the title.</summary>
public sealed partial class TaskFailed : Component, IKey
{
    Failure failure = null!;
    Action retry = null!;
    bool isLeaving;

    /// <summary>The last chat or phone talk that failed, and the reason. The player can read it again here.</summary>
    internal static (ProofPaper Said, string Why)? FailedTalk { private get; set; }

    /// <param name="kind">What has failed: "chat", "phone", or "invade" for a break-in outside of a contest.</param>
    public static void Show(string kind)
    {
        var why = FailedTalk?.Why ?? "^talk_lost";
        var talk = FailedTalk?.Said;
        switch (kind)
        {
            case "chat":
                Show(new Failure(Headline: "^mission_faild03_1", RetryLabel: "^mission_faild04_1") { Text = why }, RetryDisguise, talk);
                break;
            case "phone":
                Show(new Failure(Headline: "^mission_faild03_2", RetryLabel: "^mission_faild04_2") { Text = why }, RetryPhone, talk);
                break;
            case "invade":
                Show(new Failure(Headline: "^mission_faild03_3", RetryLabel: "^mission_faild04_3"), RetryBreakIn);
                break;
            default:
                Log.Write($"nobody can fail at \"{kind}\"");
                break;
        }
    }

    static void RetryPhone() => ReopenTool(ComputerButtonBox.Phone, Windows.Find<PhoneCallDialog>());
    static void RetryBreakIn() => ReopenTool(ComputerButtonBox.Phishing);

    static void RetryDisguise()
    {
        ReopenTool(ComputerButtonBox.Disguise, Home.weizhuangDialog);
        Windows.Find<Weizhuang>()?.ChooseLastDisguise();
    }

    /// <summary>Opens the tool again, so that the player can look around before the next try.</summary>
    /// <param name="oldWindow">What is left of the last try.</param>
    static void ReopenTool(int tool, CustomDialog? oldWindow = null)
    {
        oldWindow?.Hide();
        Home.computerButtonBox.FrontTool(tool);
    }

    internal static void Show(Failure failure, Action retry, ProofPaper? talk = null)
    {
        var panel = Templates.Create<TaskFailed>(Home.middle);
        panel.failure = failure;
        panel.retry = retry;
        panel.Object.With(new Takeover { Music = Tracks.Desktop, DelaysCalls = true, PausesClocks = true });
        panel.FillIn();
        if (talk is not null) panel.AddTalk(talk);
        FailedTalk = null;      // shown now, if there was one: the next failure mustn't show it again
        panel.Run(panel.Appear());
    }

    /// <summary>Dims the lamp, says what went wrong, then shows the buttons.</summary>
    Routine Appear()
    {
        Object.FadeTo(1, 1);
        yield return 1;
        SetLamp(on: false);
        yield return 1;
        title.Object.FadeTo(1, 2);
        meaning.Object.FadeTo(1, 1).After(1.2f);
        yield return 2.5f;
        ShowButtons();
    }

    void Retry()
    {
        if (isLeaving) return;
        isLeaving = true;
        Run(CloseAndRetry());
    }

    Routine CloseAndRetry()
    {
        SetLamp(on: true);      // the one in the panel's picture
        yield return Object.FadeTo(0, 0.5f);
        Object.Destroy();
        retry();
    }

    /// <summary>Blocks keys from everything behind the panel. Escape opens the menu.</summary>
    bool IKey.Takes(Key key) => key != Key.Escape;

    /// <summary>Gives up and returns to the menu of the title. Unless the failure keeps the case, the case starts over.</summary>
    void Quit()
    {
        isLeaving = true;
        confirm.Hide();
        gameManager.txt_studio.Object.Active = false;       // the menu of the title doesn't show the studio's name
        gameManager.BehindCurtain(this, () =>
        {
            if (failure.KeepsCase) gameManager.saveManager.SavePlayerData();
            else gameManager.saveManager.ReplacePlayer(RestartCase);
            Stage.Current.Load("home");     // despite its name, the scene with this menu
        });

        static void RestartCase() => gameManager.player.AddEventID(isadd: false);       // resets the chapter, and stays in it
    }
}
