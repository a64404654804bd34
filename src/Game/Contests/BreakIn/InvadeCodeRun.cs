using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>A terminal over which lines of code run, each typed out, the newest at the bottom.</summary>
public sealed class InvadeCodeRun : Component
{
    const float Pace = 0.2f;
    const int Most = 36;

    static string[]? code;
    static string[] codeList => code ??= [.. File.ReadLines(Path.Combine(Resources.Root, "linux.txt")).Where(line => line.Trim().Length > 3)];

    SceneObject runContent = null!;
    Running? run;
    int codeLength = Random.Shared.Next(codeList.Length);

    internal static InvadeCodeRun Make()
    {
        var panel = new InvadeCodeRun { runContent = Column(2) };
        // The column stands on the floor of the panel and grows upwards, out of it.
        (panel.runContent.AnchorMin, panel.runContent.AnchorMax, panel.runContent.Pivot) = (default, new(1, 0), default);
        (panel.runContent.Position, panel.runContent.SizeDelta) = (new(18, 14), new(-36, 0));
        panel.Object.With(new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 8 }).Clip = 8;
        return panel.Holds(panel.runContent);
    }

    /// <summary>Runs lines and ends them with a word, in place of a run that still goes on.</summary>
    /// <param name="codeNum">How many; without a number they run until the next call.</param>
    public void Run(int codeNum = int.MaxValue, string lastLabel = "", SkiaSharp.SKColor? color = null)
    {
        run?.Stop();
        run = Run(Running());

        Routine Running()
        {
            for (var i = 0; i <= codeNum; i++)
            {
                Add(codeList[codeLength], Brand.Soft.WithAlpha(170));
                codeLength = (codeLength + 1) % codeList.Length;
                yield return Pace;
            }
            Add("> " + lastLabel, color ?? Brand.Accent);
        }
    }

    public void TaskOver() => run?.Stop();

    /// <summary>Writes a line of its own.</summary>
    public void Add(string words, SkiaSharp.SKColor color)
    {
        if (runContent.Children.Count >= Most) runContent.Children[0].Destroy();
        var line = new Text(I18N.Say(words))
        {
            Style = new() { Size = Theme.Small, Color = color, Font = "mono", Rich = false, Wrap = false, Align = TextAlign.Left }, Ellipsis = true,
        };
        runContent.Add(line.At(0, 0, 0, 25));
        line.Type(Pace);
    }
}
