using Data;

namespace ContentBuilder;

/// <summary>
/// Reads the cities and roads in the drawing of a country: content/lands/ninecities.yaml, which is written by the script that
/// draws it.
/// </summary>
public static class Lands
{
    public static Land Read(Story story, Node node)
    {
        var cities = new Dictionary<string, LandCity>();
        foreach (var (key, city) in node["cities"]?.Entries ?? []) cities[key] = ReadCity(story, key, city);
        return new(cities, [.. node.List("roads").Select(story.Points)]);
    }

    static LandCity ReadCity(Story story, string key, Node node)
    {
        var place = story.Points(node, "at");
        if (place.Length != 2)
        {
            story.ReportError(node, "where is it? at: [x, y]");
            return new(0, 0, "");
        }
        if (node["name"] is null) story.ReportError(node, "what is it called? name: { en: ..., cn: ... }");
        var name = node["name"] is { } given ? story.Texts.Add(given, "^city_" + key) : "";
        return new(place[0], place[1], name);
    }
}
