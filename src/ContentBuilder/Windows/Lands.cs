using Data;

namespace ContentBuilder;

/// <summary>Reads the cities and roads in the drawing of a country: content/lands/ninecities.yaml, which is written by the script that draws it.</summary>
public static class Lands
{
    public static Land Read(Story story, Node node)
    {
        var cities = node["cities"]?.Entries.ToDictionary(city => city.Key, city => City(city.Key, city.Value)) ?? [];
        return new(cities, [.. node.List("roads").Select(story.Points)]);

        LandCity City(string key, Node city)
        {
            var place = story.Points(city, "at");
            if (place.Length != 2)
            {
                story.ReportError(city, "where is it? at: [x, y]");
                return new(0, 0, "");
            }
            if (city["name"] is null) story.ReportError(city, "what is it called? name: { en: ..., cn: ... }");
            var name = city["name"] is { } given ? story.Texts.Add(given, "^city_" + key) : "";
            return new(place[0], place[1], name);
        }
    }
}
