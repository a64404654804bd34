using Data;

namespace ContentBuilder;

/// <summary>
/// Reads the routes of telephones through a city: content/routes/3600002.yaml and so on, each named after a person in
/// tracking.yaml.
/// </summary>
public static class Routes
{
    /// <summary>The number of street cameras on which a person without a route is seen.</summary>
    const int CameraCount = 5;

    public static Route Read(Story story, Node node, string target)
    {
        var legs = node.List("legs").Select(leg => ReadLeg(story, leg)).ToArray();
        if (story.Find("tracking", target) is { } person) CheckSearches(story, person, legs);
        else story.ReportError(node, $"{target} is not in tracking");
        var placesOfClues = ReadPlacesOfClues(story, node["finds"]);
        var after = story.Rules.ReadFact(node, "after");
        var call = story.Id(node, "call", "calls");
        var textBefore = story.Text(node, "early", $"route_{target}_early");      // shown until `after` has happened
        var crowd = node.List("crowd").Select(story.Points).ToArray();
        return new(Map: node.Word("map"), call, legs, placesOfClues, after, textBefore, crowd);
    }

    static RouteLeg ReadLeg(Story story, Node node) =>
        new(story.Points(node, "way"), EndsInCrowd: node.Flag("search"), IsWeak: node.Flag("weak"));

    static Dictionary<string, int[]> ReadPlacesOfClues(Story story, Node? node)
    {
        var places = new Dictionary<string, int[]>();
        foreach (var (clue, place) in node?.Entries ?? [])
        {
            story.AddLink(place, "clues", clue);
            places[clue] = story.Points(place);
        }
        return places;
    }

    /// <summary>
    /// Checks that a person has what the searches need. Wherever a part of the route ends in a crowd, the player searches it for
    /// a face: each search needs a picture of the face, and the name of the place.
    /// </summary>
    static void CheckSearches(Story story, Row person, RouteLeg[] legs)
    {
        var searches = legs.Count(leg => leg.EndsInCrowd);
        var places = searches + 1;      // the map also names the start
        if (person.Node.List("searchcontent").Count() != places)
            story.ReportError(person.Node,
                $"the way of {person.Id} has {searches} searches, so it needs {places} places in `searchcontent`");
        if (person.Node.List("itemids").Count() < searches)
            story.ReportError(person.Node,
                $"the way of {person.Id} has {searches} searches, and each needs its picture in `itemids`");
    }

    /// <summary>Checks that the player can follow a person: by the route of the telephone, or else on street cameras.</summary>
    public static void CheckPerson(Story story, Row person)
    {
        if (story.HasFile("routes", person.Id)) return;
        if (person.Node.List("searchcontent").Count() != CameraCount)
            story.ReportError(person.Node, $"nobody can follow {person.Id}: there is no routes/{person.Id}.yaml, "
                + $"and street cameras need {CameraCount} places in `searchcontent`");
    }
}
