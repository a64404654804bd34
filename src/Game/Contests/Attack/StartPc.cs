using Engine;
using static Game.Theme;

namespace Game;

/// <summary>The restarted desktop, on which Rir calls. The tiny lamp in the corner is still lit.</summary>
sealed class StartPc : Component
{
    readonly Image wallpaper = Picture("", Framing.Cover);
    SceneObject card = null!;

    public bool IsAnswered { get; private set; }

    [Template("Dialog/Hacker/startpc"), Sample(Chapter = "110003", After = 5)]
    static SceneObject Look()
    {
        var screen = new StartPc();
        screen.card = VideoTip.MakeCard(name: VideoTip.Caller, face: "Rir", answer: screen.Answer);
        screen.card.Alpha = screen.wallpaper.Object.Alpha = 0;
        screen.Object.Layer = ZOrder.Attack;
        screen.Object.With(new Panel { Color = Ground });
        return screen.Fill().WithChildren(
            screen.wallpaper.Fill(),
            screen.card.At(0, 0),
            TinyLamp.Make()).Object;
    }

    protected override void Started()
    {
        gameManager.soundManager.StopLoop();
        gameManager.soundManager.PlaySound(Sounds.ComputerStarts);
        wallpaper.Source = "Desktop/" + Chapter.Current.Code;
        Run(Wake());
    }

    Routine Wake()
    {
        yield return wallpaper.Object.FadeTo(0.5f, 3).With(Eases.InOutQuad);
        gameManager.soundManager.PlaySoundLoop(Sounds.CallRings);
        yield return card.FadeTo(1, 0.3f);
        card.ScaleTo(1.05f, 1).With(Eases.InOutQuad).Loop(backAndForth: true);
    }

    void Answer()
    {
        IsAnswered = true;
        card.Active = false;
        gameManager.soundManager.Stop();
    }
}
