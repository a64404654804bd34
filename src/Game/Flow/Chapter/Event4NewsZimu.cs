using static Game.Theme;

namespace Game;

/// <summary>The subtitles of the film, one at a time, so that no joke is read before it is told.</summary>
sealed class Event4NewsZimu : Component
{
    const float HiddenScale = 0.64f, ChangeTime = 0.3f, StartY = -40, EndY = 40;

    public Event4NewsZimu() => Object.FromBottom(Scenery.BarHeight / 2, 0, 0);

    /// <param name="time">Seconds for all lines together.</param>
    public void Show(string[] keys, float time) => Run(ShowLines(keys, time));

    Routine ShowLines(string[] keys, float time)
    {
        foreach (var key in keys)
        {
            var line = MakeLine(key);
            Object.Add(line);
            Move(line, y: 0, scale: 1, alpha: 1);
            yield return time / keys.Length;
            Move(line, EndY, HiddenScale, alpha: 0).Then(line.Destroy);
        }
    }

    static Tween Move(SceneObject line, float y, float scale, float alpha)
    {
        line.MoveYTo(y, ChangeTime);
        line.ScaleTo(scale, ChangeTime);
        return line.FadeTo(alpha, ChangeTime);
    }

    static SceneObject MakeLine(string key)
    {
        SceneObject line = OneLine(key, 36, Ink, TextAlign.Center, font: "serif").At(0, StartY, 1300, 50);
        line.Scale = new(HiddenScale);
        line.Alpha = 0;
        return line;
    }
}
