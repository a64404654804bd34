using Engine;
using static Game.Theme;

namespace Game;

/// <summary>What is said in the film, on the lower bar. Each line comes when the one before it goes, or a joke would be read before it is told.</summary>
sealed class Event4NewsZimu : Component
{
    const float Small = 0.64f, Change = 0.3f, Coming = -40, Gone = 40;

    public Event4NewsZimu() => Object.Pin(0.5f, 0).At(0, Scenery.Bar / 2, 0, 0);

    /// <param name="time">Of all lines together.</param>
    public void Show(string[] keys, float time) => Run(ShowZimu(keys, time));

    Routine ShowZimu(string[] keys, float time)
    {
        foreach (var key in keys)
        {
            var line = Line(key);
            Move(line, 0, 1, 1);
            yield return time / keys.Length;
            Move(line, Gone, Small, 0).Then(line.Destroy);
        }
    }

    static Tween Move(SceneObject line, float y, float scale, float alpha)
    {
        line.MoveYTo(y, Change);
        line.ScaleTo(scale, Change);
        return line.FadeTo(alpha, Change);
    }

    SceneObject Line(string key)
    {
        SceneObject line = Label(key, 36, Ink, TextAlign.Center, wrap: false).Serif().At(0, Coming, 1300, 50);
        (line.Scale, line.Alpha) = (new(Small), 0);
        Object.Add(line);
        return line;
    }
}
