using Data;
using Engine;
using SkiaSharp;
using static Game.Scenery;

namespace Game;

/// <summary>Van has gone home: in the old lighthouse a computer wakes, on which nobody has touched a key since 2014. Whoever rings next, rings from there.</summary>
public sealed class FirstMachine : Component
{
    const float Wakes = 1.4f, Whole = 5, Machine = 1525;

    readonly Takeover desk = new() { HoldsCalls = true, StopsClocks = true, LocksDock = true };
    SceneObject awake = null!, prompt = null!;
    Scenery place = null!;

    [Template(WindowName.FirstMachine), Sample(Chapter = "110005", After = 4.5f)]
    static SceneObject Look()
    {
        var machine = new FirstMachine { awake = Piece("Canvas/lighthouse_on"), prompt = Block(new(0xFF9CF5BE)).Anchor(0, 1).At(1432, -452, 14, 24) };
        machine.place = new Scenery(Piece("Canvas/lighthouse"), machine.awake, machine.prompt);
        machine.Object.Alpha = machine.awake.Alpha = machine.prompt.Alpha = 0;
        machine.Object.Layer = Above.Call;
        return machine.Object.Fill().With(new Panel { Color = SKColors.Black }).With(machine.desk).Holds(machine.place);
    }

    protected override void Started()
    {
        place.LookAt(Machine);      // Van's face will stand around it
        Run(Wake());
        Repeat(Wakes + 1, 0.5f, () => prompt.Alpha = 1 - prompt.Alpha);
    }

    Routine Wake()
    {
        gameManager.musicManager.LowerVol(0.15f);
        yield return place.MakeReady(1);
        Object.FadeTo(1, 0.6f);
        yield return Wakes;
        gameManager.soundManager.PlaySoundLoop(Sounds.GoingHome);
        yield return awake.FadeTo(0.7f, 0.08f);
        yield return awake.FadeTo(0.1f, 0.15f);
        awake.FadeTo(1, 0.8f);
        yield return Whole - Wakes - 0.23f;
        desk.HoldsCalls = false;        // its first words end the hum
        yield return 0.3f;
        Windows.Find<VideoDialog>()?.Uncover();
        yield return Until(() => !gameManager.homeScene!.isshowvideo);
        gameManager.homeScene!.due.Strike(new(Outcome.Film, WindowName.FirstMachine));
        Object.Destroy();
    }
}
