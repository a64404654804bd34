using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Warns of the story's subjects before it begins, line by line. The last one has the colour of the lamp.</summary>
public sealed class WarningCanvas : Component
{
    const float LineTime = 1.4f;

    SceneObject[] lines = [];

    protected override void Started() => Run(ShowLines());

    Routine ShowLines()
    {
        yield return 1;
        gameManager.musicManager.PlayNormalMusic(Tracks.Prologue, next: Tracks.Title);
        foreach (var line in lines)
        {
            line.FadeTo(1, 0.9f);
            yield return LineTime;
        }
        var readingTime = I18N.ReadingTime("^warning01");       // of all lines
        yield return readingTime - lines.Length * LineTime;
        gameManager.startAniManager!.ChangeScene("Canvas01", isjump: false);
    }

    [Template("Canvas/warning")]
    static SceneObject Look()
    {
        var words = I18N.Say("^warning01").Split('\n');
        var canvas = new WarningCanvas
        {
            lines = [.. words.Select((line, i) => Label(line, 32, i == words.Length - 1 ? Lamp : Ink, TextAlign.Center, wrap: false).Object)],
        };
        const int lineDistance = 72;
        var firstLineY = (words.Length - 1) * lineDistance / 2;     // centres the text
        for (var i = 0; i < words.Length; i++) canvas.lines[i].At(0, firstLineY - i * lineDistance, 1700, 56).Alpha = 0;
        return canvas.Object.Fill().WithChildren(canvas.lines);
    }
}
