/*
 * Splits one translated text at its line breaks and builds a transparent, centred line from each
 * part. Once started, ShowLines fades them in from top to bottom, then waits out the reading time
 * before it changes to Canvas01.
 */
using static Game.Theme;

namespace Game;

/// <summary>Warns of the story's subjects before it begins, line by line. The last one has the colour of the lamp.</summary>
public sealed class WarningCanvas : Component
{
    const float LineTime = 1.4f;
    const int LineDistance = 72;

    readonly SceneObject[] lines;

    [Template("Canvas/warning")]
    WarningCanvas()
    {
        var words = I18N.Say("^warning01").Split('\n');
        lines = new SceneObject[words.Length];
        // Y counts upwards, so three lines stand at 72, 0 and -72.
        var firstLineY = (lines.Length - 1) * LineDistance / 2;     // centres the text
        for (var i = 0; i < lines.Length; i++)
        {
            var isLast = i == lines.Length - 1;
            lines[i] = OneLine(words[i], 32, isLast ? Lamp : Ink, TextAlign.Center);
            lines[i].Alpha = 0;
            Object.Add(lines[i].At(0, firstLineY - i * LineDistance, 1700, 56));
        }
        this.Fill();
    }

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
        // The loop has already waited 1.4 seconds per line, so only the remainder is left to wait.
        yield return readingTime - lines.Length * LineTime;
        gameManager.startAniManager!.ChangeScene("Canvas01", isjump: false);
    }
}
