using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>A photograph with its white edge.</summary>
sealed class PhotographPrint : Print
{
    protected override Palette Look => Paper.Sheets with { Ground = new(0xFFFAF8F3) };

    protected override SceneObject Body()
    {
        var edge = 0.6f * Size;
        return new SceneObject("body").With(new LayoutGroup { Left = edge, Top = edge, Bottom = 2 * edge, Spacing = edge }).Holds([.. Rest.Select(line => Photo(line.Text, Breadth - 2 * edge))]);
    }
}
