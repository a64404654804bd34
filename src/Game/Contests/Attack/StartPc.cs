/*
 * Fades in the chapter's wallpaper, then a ringing call card, whose answer action silences the
 * ringing and sets IsAnswered for other code to read.
 */
using static Game.Theme;

namespace Game;

/// <summary>The restarted desktop, on which Rir calls. The tiny lamp in the corner is still lit.</summary>
sealed class StartPc : Component
{
    readonly SceneObject wallpaper = Picture("Desktop/" + Chapter.Current.Code, Framing.Cover);
    readonly SceneObject card;

    public bool IsAnswered { get; private set; }

    [Template("Dialog/Hacker/startpc"), Sample(Chapter = "110003", After = 5)]
    StartPc()
    {
        card = VideoTip.MakeCard(name: VideoTip.Caller, face: "Rir", answer: Answer);
        card.Alpha = 0;
        wallpaper.Alpha = 0;
        Object.Layer = ZOrder.Attack;
        Object.With(new Panel { Color = Ground });
        this.Fill().WithChildren(
            wallpaper.Fill(),
            card.At(0, 0),
            TinyLamp.Make());
    }

    protected override void Started()
    {
        gameManager.soundManager.StopLoop();
        gameManager.soundManager.PlaySound(Sounds.ComputerStarts);
        Run(Wake());
    }

    Routine Wake()
    {
        // Stops at half opacity, so the Ground panel still shows through. Waiting here holds the
        // ringing back for three seconds.
        yield return wallpaper.FadeTo(0.5f, 3).With(Eases.InOutQuad);
        gameManager.soundManager.PlaySoundLoop(Sounds.CallRings);
        yield return card.FadeTo(1, 0.3f);
        // Not awaited, since this pulse repeats without end; the routine finishes while the card
        // goes on swelling.
        card.ScaleTo(1.05f, 1).With(Eases.InOutQuad).Loop(backAndForth: true);
    }

    void Answer()
    {
        IsAnswered = true;
        card.Active = false;
        // Without this, the ringing that Wake started as a loop would go on.
        gameManager.soundManager.Stop();
    }
}
