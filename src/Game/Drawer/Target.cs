/*
 * Builds a bordered panel as soon as the component is created and stacks one line in it for each
 * code; with an empty array just the panel remains.
 */
using static Game.Theme;

namespace Game;

/// <summary>A small box with the codes of wanted persons.</summary>
sealed class Target : Component
{
    public string[] targetInfoArr { get; init; } = ["TUK-35468"];

    protected override void Created()
    {
        Object.With(new Panel { Color = Ground.WithAlpha(226), Border = Line, Radius = 8, TakesPointer = false })
            .With(new LayoutGroup { Stretches = true, Spacing = 6, Left = 16, Right = 16, Top = 10, Bottom = 10 });
        foreach (var code in targetInfoArr)
        {
            var line = OneLine("", Small, Ink, font: "mono");
            // Only the caption is looked up for translation; the code follows it unchanged.
            line.SetText(() => I18N.Say("^target_name") + code);
            Object.Add(line.At(0, 0, 0, 28));
        }
    }
}
