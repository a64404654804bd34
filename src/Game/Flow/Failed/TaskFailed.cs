using static Game.Theme;

namespace Game;

/// <summary>Shown after a failed talk, call or contest: offers another try or the way to the title.</summary>
public sealed class TaskFailed : Component, IKey
{
    const string Path = "Dialog/taskFailedPanel";

    readonly Failure failure;
    readonly Action retry;
    readonly SceneObject lampAndWords;
    readonly SceneObject lamp = Picture("Title/lamp"), glow = Picture("Canvas/halo");
    readonly SceneObject title, meaning;
    readonly Button retryButton, giveUpButton;
    readonly DeleteWindow confirm;
    SceneObject? talkView;
    bool isLeaving;

    /// <summary>The last chat or phone talk that failed, and the reason. The player can read it again here.</summary>
    internal static (ProofPaper Said, string Why)? FailedTalk { private get; set; }

    [Sample(After = 7)]
    static void Sample() => Show("chat");

    [Template(Path)]
    static SceneObject Look() => new TaskFailed(new Failure(Headline: "", RetryLabel: ""), retry: () => { });

    TaskFailed(Failure failure, Action retry)
    {
        this.failure = failure;
        this.retry = retry;
        title = OneLine(failure.Headline, Head, Ink, TextAlign.Center);
        meaning = OneLine(failure.Text, Body, Soft, TextAlign.Center);
        title.Alpha = 0;
        meaning.Alpha = 0;
        confirm = MakeQuestion();
        confirm.confirmCallback = Quit;
        retryButton = MainButton(failure.RetryLabel, Retry).PressedByKeys();
        giveUpButton = QuietButton(GiveUpLabel, confirm.Show);
        LetRetryButtonLightLamp();
        lampAndWords = PlaceLampAndWords();
        Object.Alpha = 0;
        Object.Layer = ZOrder.Result;
        Object.With(new MenuSounds()).With(new Engine.Panel { Color = new(0xFF05080D) });
        this.Fill().WithChildren(lampAndWords.Fill(), confirm);
    }

    SceneObject PlaceLampAndWords() => Group("room",
        glow.At(20, 170, 1100, 1100),
        lamp.At(0, 190, 260, 320),
        title.At(0, -56, 1200, 60),
        meaning.At(0, -102, 1200, 36),
        retryButton.Name("readgame").At(0, -170, 360, 60).Hide(),
        giveUpButton.Name("bakmain").At(0, -246, 360, 52).Hide());

    /// <summary>Label of the button that gives up. That usually ends the case; if it is kept, the label is milder.</summary>
    string GiveUpLabel => failure.KeepsCase ? failure.GiveUpLabel : "^mission_faild_quit";

    /// <summary>Makes the question whether to give up.</summary>
    DeleteWindow MakeQuestion() => failure.KeepsCase
        ? Confirm(failure.GiveUpQuestion, yes: "^mission_faild_leave", no: "^mission_faild_stay")
        : Confirm("^mission_faild_quitask", yes: "^mission_faild_quit", no: "^btn_cancel", danger: true);

    /// <summary>Lights the lamp while the pointer is on the button for another try.</summary>
    void LetRetryButtonLightLamp()
    {
        var showButtonState = retryButton.ShowState!;
        retryButton.ShowState = state =>
        {
            showButtonState(state);
            SetLamp(state is ButtonState.Hovered or ButtonState.Pressed);
        };
    }

    void SetLamp(bool on)
    {
        lamp.KillTweens();
        glow.KillTweens();
        if (on)
        {
            lamp.FadeTo(1, 0.25f);
            glow.FadeTo(0.8f, 0.4f);
        }
        else
        {
            lamp.FadeTo(0.1f, 0.8f);
            glow.FadeTo(0, 0.8f);
        }
    }

    // --- showing -----------------------------------------------------------------------------------------------

    /// <param name="kind">What has failed: "chat", "phone", or "invade" for a break-in outside of a contest.</param>
    public static void Show(string kind)
    {
        var why = FailedTalk?.Why ?? "^talk_lost";      // the general reason, if none was given
        var talk = FailedTalk?.Said;
        switch (kind)
        {
            case "chat":
                var inChat = new Failure(Headline: "^mission_faild03_1", RetryLabel: "^mission_faild04_1") { Text = why };
                Show(inChat, RetryDisguise, talk);
                break;
            case "phone":
                var onPhone = new Failure(Headline: "^mission_faild03_2", RetryLabel: "^mission_faild04_2") { Text = why };
                Show(onPhone, RetryPhone, talk);
                break;
            case "invade":
                Show(new Failure(Headline: "^mission_faild03_3", RetryLabel: "^mission_faild04_3"), RetryBreakIn);
                break;
            default:
                Log.Write($"nobody can fail at \"{kind}\"");
                break;
        }
    }

    internal static void Show(Failure failure, Action retry, ProofPaper? talk = null)
    {
        var panel = new TaskFailed(failure, retry).Name(Templates.NameOf(Path));
        panel.Object.With(new Takeover { Music = Tracks.Desktop, DelaysCalls = true, PausesClocks = true });
        Home.WindowLayer.Add(panel);
        if (talk is not null) panel.AddTalk(talk);
        FailedTalk = null;      // so that the next failure doesn't show the same talk
        panel.Run(panel.Appear());
    }

    /// <summary>Adds the failed talk beside the lamp, scrolled to its end. It fades in together with the buttons.</summary>
    void AddTalk(ProofPaper talk)
    {
        const float talkWidth = 560, scrollBarWidth = 14, lampShift = 360;
        var words = Print.Make(talk, talkWidth, 20);
        var view = Scroll(words, brand: Paper.TablePalette).Name("talk");
        view.Object.With(new FitToContent { Content = words, MaxHeight = 860 });
        lampAndWords.X = -lampShift;
        talkView = view.At(lampShift + 60, 30, talkWidth + scrollBarWidth, 0);
        Object.Add(talkView);
        view.ScrollToEnd();
        talkView.Alpha = 0;
        talkView.TakesPointer = false;
    }

    /// <summary>Dims the lamp, says what went wrong, then shows the buttons.</summary>
    Routine Appear()
    {
        Object.FadeTo(1, 1);
        yield return 1;
        SetLamp(on: false);
        yield return 1;
        title.FadeTo(1, 2);
        meaning.FadeTo(1, 1).After(1.2f);
        yield return 2.5f;
        ShowButtons();
    }

    void ShowButtons()
    {
        if (talkView is not null)
        {
            talkView.TakesPointer = true;
            talkView.FadeTo(1, 0.3f);
        }
        foreach (var button in new[] { retryButton.Object, giveUpButton.Object })
        {
            button.Active = true;
            button.FadeIn(0.3f);
        }
    }

    // --- another try -------------------------------------------------------------------------------------------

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
        Home.Dock.FrontTool(tool);
    }

    void Retry()
    {
        if (isLeaving) return;
        isLeaving = true;
        Run(CloseAndRetry());
    }

    Routine CloseAndRetry()
    {
        SetLamp(on: true);
        yield return Object.FadeTo(0, 0.5f);
        Object.Destroy();
        retry();
    }

    // --- leaving -----------------------------------------------------------------------------------------------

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
