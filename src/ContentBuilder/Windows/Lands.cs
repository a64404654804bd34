using Data;

namespace ContentBuilder;

/// <summary>Reads the cities and roads in the drawing of a country: content/lands/ninecities.yaml, which is written by the script that draws it.</summary>
public static class Lands
{
    public static Land Read(Story story, Node node) => new(
        node["cities"]?.Entries.ToDictionary(city => city.Key, city =>
            story.Points(city.Value["at"] ?? city.Value) is [var x, var y]
                ? new LandCity(x, y, city.Value["name"] is { } name ? story.Texts.Add(name, "^city_" + city.Key) : story.ReportError(city.Value, "what is it called? name: { en: ..., cn: ... }"))
                : new LandCity(0, 0, story.ReportError(city.Value, "where is it? at: [x, y]"))) ?? [],
        [.. node.List("roads").Select(story.Points)]);
}
