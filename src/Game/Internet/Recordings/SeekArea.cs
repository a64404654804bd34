namespace Game;

/// <summary>Covers a progress bar: a press or a drag plays the recording from that position.</summary>
sealed class SeekArea(Action<float> playFrom) : Component, IPointerDown, IBeginDrag, IDrag
{
    const float PointerMargin = 12;        // the bar is thin, and its ends must be easy to hit

    /// <summary>Covers a progress bar, and returns the bar.</summary>
    /// <param name="playFrom">Receives the position, from 0 to 1.</param>
    public static SceneObject Over(Component bar, Action<float> playFrom)
    {
        var area = new SceneObject("playingLine").With(new Area()).With(new SeekArea(playFrom));
        return bar.WithChildren(area.Fill(margin: -PointerMargin)).Object;
    }

    public void PointerDown(PointerEvent e) => Drag(e);
    public void BeginDrag(PointerEvent e) { }

    public void Drag(PointerEvent e)
    {
        var bar = Object.Parent!.ScreenRect;
        var share = (e.Pixel.X - bar.Left) / bar.Width;
        playFrom(Math.Clamp(share, 0, 1));
    }
}
