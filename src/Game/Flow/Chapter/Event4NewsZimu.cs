using Engine;
using static Game.Theme;

namespace Game;

/// <summary>What the newsreader says, on the lower bar: a line, and small below it the next one, which then takes its place.</summary>
sealed class Event4NewsZimu : Component
{
    const float Small = 0.64f, Change = 0.3f, Middle = 14, Next = -27, Gone = 46;

    public Event4NewsZimu() => Object.Pin(0.5f, 0).At(0, Scenery.Bar / 2, 0, 0);

    /// <param name="time">Of all lines together.</param>
    public void Show(string[] keys, float time) => Run(ShowZimu([.. keys.Select(Line)], time));

    Routine ShowZimu(SceneObject[] lines, float time)
    {
        for (var i = 0; i < lines.Length; i++)
        {
            Move(lines[i], lines.Length > 1 ? Middle : 0, 1, 1);
            if (i + 1 < lines.Length) Move(lines[i + 1], Next, Small, 0.6f);
            yield return time / lines.Length;
            Move(lines[i], Gone, Small, 0).Then(lines[i].Destroy);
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
        SceneObject line = Label(key, 36, Ink, TextAlign.Center, wrap: false).Serif().At(0, Next, 1300, 50);
        (line.Scale, line.Alpha) = (new(Small), 0);
        Object.Add(line);
        return line;
    }
}
