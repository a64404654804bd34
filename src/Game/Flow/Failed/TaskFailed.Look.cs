using Data;
using Engine;
using static Game.Theme;

namespace Game;

partial class TaskFailed
{
    Text title = null!, meaning = null!;
    Image lamp = null!, glow = null!;
    SceneObject lampAndWords = null!;
    SceneObject? talkView;
    Button giveUpButton = null!, retryButton = null!;
    DeleteWindow confirm = null!;

    [Sample(After = 7)]
    static void Sample() => Show("chat");

    [Template("Dialog/taskFailedPanel")]
    static SceneObject Look()
    {
        var failed = new TaskFailed
        {
            title = Label("", Head, Ink, TextAlign.Center, wrap: false), meaning = Label("", Body, Soft, TextAlign.Center, wrap: false),
            lamp = Picture("Title/lamp"), glow = Picture("Canvas/halo"),
        };
        failed.retryButton = MainButton("", failed.Retry).PressedByKeys();
        // The lamp lights up while the pointer is on this button.
        var showButtonState = failed.retryButton.ShowState!;
        failed.retryButton.ShowState = state =>
        {
            showButtonState(state);
            failed.SetLamp(state is ButtonState.Hovered or ButtonState.Pressed);
        };
        failed.giveUpButton = QuietButton("", () => failed.confirm.Show());
        failed.title.Object.Alpha = failed.meaning.Object.Alpha = 0;
        failed.Object.Alpha = 0;
        failed.Object.Layer = ZOrder.Result;
        failed.Object.With(new MenuSounds()).With(new Engine.Panel { Color = new(0xFF05080D) });
        failed.lampAndWords = Group("room",
            failed.glow.At(20, 170, 1100, 1100),
            failed.lamp.At(0, 190, 260, 320),
            failed.title.At(0, -56, 1200, 60),
            failed.meaning.At(0, -102, 1200, 36),
            failed.retryButton.Name("readgame").At(0, -170, 360, 60).Hide(),
            failed.giveUpButton.Name("bakmain").At(0, -246, 360, 52).Hide()).Fill();
        return failed.Fill().WithChildren(failed.lampAndWords);
    }

    /// <summary>Adds the failed talk beside the lamp, scrolled to its end. It fades in together with the buttons.</summary>
    void AddTalk(ProofPaper talk)
    {
        const float talkWidth = 560, lampShift = 360;
        var words = Print.Make(talk, talkWidth, 20);
        var view = Scroll(words, brand: Paper.TablePalette).Name("talk");
        lampAndWords.X = -lampShift;
        talkView = view.At(lampShift + 60, 30, talkWidth + 14, 0).Object.With(new FitToContent { Content = words, MaxHeight = 860 });
        Object.Add(talkView);
        view.ScrollToEnd();
        talkView.Alpha = 0;
        talkView.TakesPointer = false;
    }

    void FillIn()
    {
        title.SetText(failure.Headline);
        meaning.SetText(failure.Text);
        retryButton.Caption().SetText(failure.RetryLabel);
        if (failure.KeepsCase)
        {
            giveUpButton.Caption().SetText(failure.GiveUpLabel);
            confirm = Confirm(failure.GiveUpQuestion, yes: "^mission_faild_leave", no: "^mission_faild_stay");
        }
        else
        {
            giveUpButton.Caption().SetText("^mission_faild_quit");
            confirm = Confirm("^mission_faild_quitask", yes: "^mission_faild_quit", no: "^btn_cancel", danger: true);
        }
        confirm.confirmCallback = Quit;
        Object.Add(confirm);
    }

    void SetLamp(bool on)
    {
        lamp.Object.KillTweens();
        glow.Object.KillTweens();
        lamp.Object.FadeTo(on ? 1 : 0.1f, on ? 0.25f : 0.8f);
        glow.Object.FadeTo(on ? 0.8f : 0, on ? 0.4f : 0.8f);
    }

    void ShowButtons()
    {
        if (talkView is not null) talkView.TakesPointer = true;
        talkView?.FadeTo(1, 0.3f);
        foreach (var button in new[] { retryButton.Object, giveUpButton.Object })
        {
            button.Active = true;
            button.Alpha = 0;
            button.FadeTo(1, 0.3f);
        }
    }
}
