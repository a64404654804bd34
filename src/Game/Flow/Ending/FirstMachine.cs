using static Game.Scenery;

namespace Game;

/// <summary>The film after Van has gone: in an old lighthouse a computer starts by itself. The next call is from there.</summary>
public sealed class FirstMachine : Component
{
    const float WakeDelay = 1.4f, FlickerTime = 0.23f, FilmTime = 5, MachineX = 1525;

    readonly Takeover takeover = new() { DelaysCalls = true, PausesClocks = true, LocksDock = true };
    readonly SceneObject litScreen = Piece("Canvas/lighthouse_on"), prompt = Block(new(0xFF9CF5BE));
    readonly Scenery scenery;

    [Template(WindowName.FirstMachine), Sample(Chapter = "110005", After = 4.5f)]
    FirstMachine()
    {
        litScreen.Alpha = 0;
        prompt.Alpha = 0;
        scenery = new(
            Piece("Canvas/lighthouse"),
            litScreen,
            prompt.InDrawing(1432, 452, 14, 24));
        Object.Alpha = 0;
        Object.Layer = ZOrder.Call;
        Object.Fill().With(new Panel { Color = SKColors.Black }).With(takeover).WithChildren(scenery);
    }

    protected override void Started()
    {
        scenery.PanToX(MachineX);      // Van's face will appear around the computer
        Run(Wake());
        Repeat(first: WakeDelay + 1, every: 0.5f, () => prompt.Alpha = prompt.Alpha == 0 ? 1 : 0);
    }

    /// <summary>Lets the screen flicker on, then waits for the call and closes the film after it.</summary>
    Routine Wake()
    {
        gameManager.musicManager.LowerVol(0.15f);
        yield return scenery.PrepareAndWait(zoom: 1);
        Object.FadeTo(1, 0.6f);
        yield return WakeDelay;
        gameManager.soundManager.PlaySoundLoop(Sounds.GoingHome);       // something runs along a wire, until the call begins
        yield return litScreen.FadeTo(0.7f, 0.08f);
        yield return litScreen.FadeTo(0.1f, 0.15f);
        litScreen.FadeTo(1, 0.8f);
        const float timeLeft = FilmTime - WakeDelay - FlickerTime;
        yield return timeLeft;
        takeover.DelaysCalls = false;        // now the call begins
        yield return 0.3f;      // until its window is open
        Windows.Find<VideoDialog>()?.FadeBackdrop();
        yield return Until(() => !Home.IsCallOpen);
        // Else the film would play again with this save.
        Home.PendingConsequences.Remove(new(ConsequenceKind.Film, WindowName.FirstMachine));
        Object.Destroy();
    }
}
