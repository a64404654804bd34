using Data;

namespace ContentBuilder;

/// <summary>Ways through a city: content/routes/3600002.yaml and so on, each named after the person of tracking.yaml whose telephone it is.</summary>
public static class Routes
{
    public static Route Read(Story story, Node node, string target)
    {
        var legs = node.List("legs").Select(leg => new RouteLeg(Way(story, leg["way"] ?? leg), leg["search"] is not null, leg["weak"] is not null)).ToArray();
        var searches = legs.Count(leg => leg.Search);
        if (story.Find("tracking", target) is not { } row) story.Fail(node, $"{target} is not in tracking");
        else
        {
            if (row.Node["searchcontent"]?.Items.Count() != searches + 1) story.Fail(row.Node, $"the way of {target} has {searches} searches, so it needs {searches + 1} places in `searchcontent`");
            if (row.Node["itemids"]?.Items.Count() != searches) story.Fail(row.Node, $"the way of {target} has {searches} searches, and each needs its picture in `itemids`");
        }
        foreach (var (clue, place) in node["finds"]?.Entries ?? []) story.Refer(place, "clues", clue);
        if (node["call"] is { } call) story.Refer(call, "calls", call.Word ?? "");
        return new(node["map"]?.Word ?? "", node["call"]?.Word ?? "", legs, node["finds"]?.Entries.ToDictionary(find => find.Key, find => Way(story, find.Value)) ?? [],
            [.. node.List("crowd").Select(way => Way(story, way))]);
    }

    static int[] Way(Story story, Node node)
    {
        var numbers = node.Items.Select(item => int.TryParse(item.Word, out var number) ? number : -1).ToArray();
        if (numbers.Length < 2 || numbers.Length % 2 != 0) story.Fail(node, "a way is a list of places: [x, y, x, y]");
        return numbers;
    }
}
