using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// What was clicked has gone from under the hand. Until that moves or rests, its clicks are still for what was there, and not for what lies there now.
/// </summary>
sealed class Echo : Component
{
    const float Rest = 0.7f, Size = 48;

    double last = Clock.Now;
    readonly Vector2 pointer = Stage.Current.Input.Pixel;

    /// <summary>Lies over all but the next talk, which may be led on at once.</summary>
    public static void Catch()
    {
        var place = new SceneObject("echo") { Layer = Above.Boards }.With(new Area()).With(new Echo()).At(0, 0, Size, Size);
        gameManager.homeScene!.otherdialogpanel.Add(place);
        place.WorldPosition = Stage.Current.Input.World;
    }

    protected override void Frame()
    {
        var input = Stage.Current.Input;
        if (input.Pressed || input.Released) last = Clock.Now;
        if (Clock.Now - last >= Rest || Vector2.Distance(input.Pixel, pointer) >= Size * Stage.Current.Zoom) Object.Destroy();
    }
}
