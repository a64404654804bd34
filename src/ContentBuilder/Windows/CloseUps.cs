using System.Globalization;
using Data;

namespace ContentBuilder;

/// <summary>What can be found in pictures: content/closeups/110000.yaml and so on. Read after the tables, because clues name the texts in which they are found.</summary>
public static class CloseUps
{
    // Pictures that can be searched are drawn in this size.
    const float Width = 1200, Height = 800;

    public static CloseUp[] Read(Story story, Node picture) => [.. picture.Items.Select(node =>
    {
        var (left, top, width, height) = ReadArea(story, node);
        var text = node["text"] is { } words ? story.Texts.Add(words, "^closeup_" + node.Location.Replace('/', '_')) : story.ReportError(node, "what is said of it? text: ^c0_loaf_bag");
        return new CloseUp(left, top, width, height, text, story.ClueFoundIn(text));
    })];

    /// <summary>Part of a picture, as shares of its size.</summary>
    internal static (float Left, float Top, float Width, float Height) ReadArea(Story story, Node node)
    {
        var place = node["at"]?.Items.Select(number => float.TryParse(number.Scalar, CultureInfo.InvariantCulture, out var n) ? n : float.NaN).ToArray();
        if (place is not [var left, var top, var width, var height] || left < 0 || top < 0 || !(left + width <= Width) || !(top + height <= Height))
        {
            story.ReportError(node, $"where is it? at: [left, top, width, height] in a picture of {Width} x {Height}");
            return (0, 0, 1, 1);
        }
        return (left / Width, top / Height, width / Width, height / Height);
    }
}
