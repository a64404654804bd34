using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>What the offer of a clue lies on.</summary>
static class OfferCheck
{
    /// <summary>The lines that it hides, of all that can be read in its window.</summary>
    public static string[] Hidden(Robot robot)
    {
        var offer = robot.See<CluePanel>().Object;
        var face = SKRect.Inflate(offer.ScreenRect, -2, -2);
        var page = (SceneObject?)offer.GetAbove<ScalePanel>()?.Object ?? offer.GetAbove<CustomDialog>()?.Object ?? robot.Stage.Root;
        return [.. robot.OnScreen.Where(o => o.IsIn(page) && !o.IsIn(offer)).SelectMany(o => o.Get<Text>() is { Content: not "" } text ? LinesOf(o, text).Where(line => line.Rect.IntersectsWith(face)).Select(line => line.Words) : [])];
    }

    static IEnumerable<(string Words, SKRect Rect)> LinesOf(SceneObject o, Text text)
    {
        foreach (var line in text.Layout.Lines)
            foreach (var rect in text.Layout.RectsOf(line.Start, line.Length, o.Rect))
            {
                var seen = o.ScreenMatrix.MapRect(SKRect.Inflate(rect, 0, -rect.Height / 8));
                foreach (var frame in o.Ancestors()) if (frame.Clip is not null) seen = SKRect.Intersect(seen, frame.ScreenRect);
                if (!seen.IsEmpty) yield return (text.Layout.Plain.Substring(line.Start, line.Length).Trim(), seen);
            }
    }
}
