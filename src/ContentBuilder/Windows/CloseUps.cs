using System.Globalization;
using Data;

namespace ContentBuilder;

/// <summary>Reads what the player can find in pictures: content/closeups/110000.yaml and so on. Must run after the tables are read, because clues name the texts in which they are found.</summary>
public static class CloseUps
{
    // Size in which these pictures are drawn
    const float PictureWidth = 1200, PictureHeight = 800;

    public static CloseUp[] Read(Story story, Node picture) => [.. picture.Items.Select(node =>
    {
        var (left, top, width, height) = ReadArea(story, node);
        if (node["text"] is null) story.ReportError(node, "what is said of it? text: ^c0_loaf_bag");
        var text = node["text"] is { } words ? story.Texts.Add(words, "^closeup_" + node.Location.Replace('/', '_')) : "";
        return new CloseUp(left, top, width, height, text, story.ClueFoundIn(text));
    })];

    /// <summary>An area of a picture, in fractions of its size.</summary>
    internal static (float Left, float Top, float Width, float Height) ReadArea(Story story, Node node)
    {
        var numbers = node["at"]?.Items.Select(item => float.TryParse(item.Scalar, CultureInfo.InvariantCulture, out var number) ? number : (float?)null).ToArray();
        if (numbers is not [{ } left, { } top, { } width, { } height] || !IsInPicture(left, top, width, height))
        {
            story.ReportError(node, $"where is it? at: [left, top, width, height] in a picture of {PictureWidth} x {PictureHeight}");
            return (0, 0, 1, 1);
        }
        return (left / PictureWidth, top / PictureHeight, width / PictureWidth, height / PictureHeight);

        static bool IsInPicture(float left, float top, float width, float height) =>
            left >= 0 && top >= 0 && left + width <= PictureWidth && top + height <= PictureHeight;
    }
}
