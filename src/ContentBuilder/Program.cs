using System.Diagnostics;
using ContentBuilder;
using Data;

// Turns content/ into the data that the game loads: ContentBuilder <contentDir> <outDir> [--draft]
// With --draft missing pictures are only warnings; missing voices always are. With --draw, one drawing becomes a PNG to look at.
if (args is ["--draw", .. var drawing])
{
    Pictures.Draw(drawing);
    return 0;
}
var draft = args.Contains("--draft");
if (args.Where(arg => !arg.StartsWith("--")).ToArray() is not [var content, var data])
{
    Console.Error.WriteLine("Usage: ContentBuilder <contentDir> <outDir> [--draft]");
    return 2;
}
var clock = Stopwatch.StartNew();
var stamp = new Stamp(Path.Combine(data, ".built"), content);
if (stamp.IsCurrent)
    return 0;

var story = new Story(content);
var problems = story.Problems;
var resources = Path.Combine(data, "Resources");
try
{
    Pictures.Build(content, data);
    Avatars.Build(content, data);
    Media.Copy(Path.Combine(content, "sound"), resources);
    Media.Check(story, resources, new FaceStudio(Path.Combine(content, "faces")).Names.ToHashSet(), ReportMissing);
    story.Voices.Copy(resources, ReportMissing);
}
catch (Exception error) when (error is InvalidDataException or AggregateException)
{
    foreach (var cause in error is AggregateException several ? several.Flatten().InnerExceptions : [error])
        problems.Error("drawings", cause.Message);
}

const int maxShown = 8;
foreach (var warning in problems.Warnings.Take(maxShown))
    Console.WriteLine($"warning: {warning}");
if (problems.Warnings.Count > maxShown)
    Console.WriteLine($"... and {problems.Warnings.Count - maxShown} more warnings.");
foreach (var error in problems.Errors)
    Console.Error.WriteLine(error);
if (problems.Errors.Count > 0)
{
    Console.Error.WriteLine($"Mistakes in the content: {problems.Errors.Count}. The tables were not built.");
    return 1;
}
if (story.Voices.SilentLines is { Count: > 0 } silent)
    Console.WriteLine($"warning: silent until sound/production/voices.py has run: {string.Join(", ", silent)}");
story.Write(data);
foreach (var list in new[] { "flier.txt", "linux.txt", "copying.txt" })
    File.Copy(Path.Combine(content, list), Path.Combine(data, list), overwrite: true);
Manifest.Write(data);
// Otherwise the next build repeats the warnings.
if (problems.Warnings.Count + story.Voices.SilentLines.Count == 0) stamp.Save();
Console.WriteLine($"Content built in {clock.Elapsed.TotalSeconds:0.0} s.");
return 0;

void ReportMissing(Node node, string message)
{
    if (draft || story.IsUnfinished(node)) problems.Warning(node, message); else problems.Error(node, message);
}
