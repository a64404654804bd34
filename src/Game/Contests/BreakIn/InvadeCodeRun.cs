using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>A terminal over which lines of code run, each typed out, the newest at the bottom: five whole ones.</summary>
public sealed class InvadeCodeRun : Component
{
    const float Pace = 0.2f;
    const int Most = 5;
    const float LineHeight = 25, Edge = 18;

    /// <summary>As high as its lines.</summary>
    public const float Tall = Most * (LineHeight + 2) + 28;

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
        (panel.runContent.Position, panel.runContent.SizeDelta) = (new(Edge, 14), new(-2 * Edge, 0));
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
                Add(Next(), Brand.Soft.WithAlpha(200));
                yield return Pace;
            }
            Add("> " + lastLabel, color ?? Brand.Accent);
        }
    }

    /// <summary>The next line that isn't too long for the terminal.</summary>
    string Next()
    {
        var room = (Object.Width - 2 * Edge) / TextLayout.Advance("0", style);
        do codeLength = (codeLength + 1) % codeList.Length; while (codeList[codeLength].Length > room);
        return codeList[codeLength];
    }

    static readonly TextStyle style = new() { Size = Theme.Small, Font = "mono", Rich = false, Wrap = false, Align = TextAlign.Left };

    public void TaskOver() => run?.Stop();

    /// <summary>Writes a line of its own.</summary>
    public void Add(string words, SkiaSharp.SKColor color)
    {
        foreach (var old in runContent.Children.Where(line => line.Alive).SkipLast(Most - 1).ToArray()) old.Destroy();
        var line = new Text(I18N.Say(words)) { Style = style with { Color = color }, Ellipsis = true };
        runContent.Add(line.At(0, 0, 0, LineHeight));
        line.Type(Pace);
    }
}
