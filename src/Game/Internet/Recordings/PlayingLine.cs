using Engine;

namespace Game;

/// <summary>Lies over the line that fills while something plays: whoever presses it, or draws along it, hears it from there.</summary>
sealed class PlayingLine(Action<float> playFrom) : Component, IPointerDown, IBeginDrag, IDrag
{
    const float Beside = 12;        // lines are thin, and their ends are wanted most

    /// <param name="playFrom">Takes a share of the whole.</param>
    public static SceneObject Over(Component line, Action<float> playFrom) =>
        line.Holds(new SceneObject("playingLine").With(new Area()).With(new PlayingLine(playFrom)).Fill(-Beside, -Beside, -Beside, -Beside)).Object;

    public void PointerDown(PointerEvent e) => Drag(e);
    public void BeginDrag(PointerEvent e) { }

    public void Drag(PointerEvent e)
    {
        var line = Object.Parent!.ScreenRect;
        playFrom(Math.Clamp((e.Pixel.X - line.Left) / line.Width, 0, 1));
    }
}
