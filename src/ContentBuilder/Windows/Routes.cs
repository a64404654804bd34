using Data;

namespace ContentBuilder;

/// <summary>Reads the routes of telephones through a city: content/routes/3600002.yaml and so on, each named after a person in tracking.yaml.</summary>
public static class Routes
{
    /// <summary>The number of street cameras on which a person without a route is seen.</summary>
    const int Cameras = 5;

    /// <summary>Checks that the player can follow a person: by the route of the telephone, or else on five street cameras.</summary>
    public static void CheckPerson(Story story, Row person)
    {
        if (!story.HasFile("routes", person.Id) && person.Node.List("searchcontent").Count() != Cameras)
            story.ReportError(person.Node, $"nobody can follow {person.Id}: there is no routes/{person.Id}.yaml, and street cameras need {Cameras} places in `searchcontent`");
    }

    public static Route Read(Story story, Node node, string target)
    {
        var legs = node.List("legs").Select(leg => new RouteLeg(story.Points(leg, "way"), EndsInCrowd: leg.Flag("search"), IsWeak: leg.Flag("weak"))).ToArray();
        if (story.Find("tracking", target) is { } person) CheckSearches(story, person, legs);
        else story.ReportError(node, $"{target} is not in tracking");
        foreach (var (clue, place) in node["finds"]?.Entries ?? []) story.AddLink(place, "clues", clue);
        var finds = node["finds"]?.Entries.ToDictionary(find => find.Key, find => story.Points(find.Value)) ?? [];
        var after = node["after"] is { } fact ? story.Rules.ReadFact(fact) : null;
        return new(Map: node["map"]?.Scalar ?? "", Call: story.Id(node, "call", "calls"), legs, finds, after,
            Early: story.Text(node, "early", $"route_{target}_early"),      // shown until `after` has happened
            Crowd: [.. node.List("crowd").Select(story.Points)]);
    }

    /// <summary>Checks that a person has what the searches need. Wherever a part of the route ends in a crowd, the player searches it for a face: each search needs a picture of the face, and the name of the place.</summary>
    static void CheckSearches(Story story, Row person, RouteLeg[] legs)
    {
        var searches = legs.Count(leg => leg.EndsInCrowd);
        var places = searches + 1;      // the map also names the start
        if (person.Node["searchcontent"]?.Items.Count() != places)
            story.ReportError(person.Node, $"the way of {person.Id} has {searches} searches, so it needs {places} places in `searchcontent`");
        if (person.Node.List("itemids").Count() < searches)
            story.ReportError(person.Node, $"the way of {person.Id} has {searches} searches, and each needs its picture in `itemids`");
    }
}
