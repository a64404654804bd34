using System.Globalization;
using Data;

namespace ContentBuilder;

/// <summary>
/// Reads what the player can find in pictures: content/closeups/110000.yaml and so on. Must run after the tables are read,
/// because clues name the texts in which they are found.
/// </summary>
public static class CloseUps
{
    // Size in which these pictures are drawn
    const float PictureWidth = 1200, PictureHeight = 800;

    public static CloseUp[] Read(Story story, Node picture) => [.. picture.Items.Select(detail => ReadDetail(story, detail))];

    static CloseUp ReadDetail(Story story, Node node)
    {
        var (left, top, width, height) = ReadArea(story, node);
        if (node["text"] is null) story.ReportError(node, "what is said of it? text: ^c0_loaf_bag");
        var key = "^closeup_" + node.Location.Replace('/', '_');
        var text = node["text"] is { } said ? story.Texts.Add(said, key) : "";
        return new(left, top, width, height, text, story.ClueFoundIn(text));
    }

    /// <summary>Returns an area of a picture, in fractions of its size.</summary>
    internal static (float Left, float Top, float Width, float Height) ReadArea(Story story, Node node)
    {
        var numbers = node.List("at").Select(ReadNumber).ToArray();
        if (numbers.Length != 4 || !IsInPicture(numbers))
        {
            story.ReportError(node,
                $"where is it? at: [left, top, width, height] in a picture of {PictureWidth} x {PictureHeight}");
            return (0, 0, 1, 1);
        }
        return (numbers[0] / PictureWidth, numbers[1] / PictureHeight, numbers[2] / PictureWidth, numbers[3] / PictureHeight);
    }

    /// <summary>Returns NaN, which lies in no picture, for anything but a number.</summary>
    static float ReadNumber(Node node) =>
        float.TryParse(node.Scalar, CultureInfo.InvariantCulture, out var number) ? number : float.NaN;

    static bool IsInPicture(float[] area)
    {
        var (left, top, width, height) = (area[0], area[1], area[2], area[3]);
        return left >= 0 && top >= 0 && left + width <= PictureWidth && top + height <= PictureHeight;
    }
}
