/*
 * Plays a night of a case and watches whether a speaker's card lies over legible text although a
 * corner is free. Detective calls Live after each game step; every tenth step it compares the
 * cards from Speakers with the text from WordsBelow, and counts for how many checks in a row each
 * text was covered. ReadNotes runs the same check with the evidence box open. Whatever reaches the
 * limit stays in the hidden set, which must be empty at the end.
 */
using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Neither a remark nor the notice of a letter covers text that the player
/// is reading, also with the evidence box open, if there is room elsewhere.
/// </summary>
public class CoveredTests
{
    /// <summary>Steps between two checks, and the number of checks after which text counts as covered.</summary>
    const int Every = 10, Moment = 5;

    [Theory, InlineData("110002"), InlineData("110003"), InlineData("110005")]
    public void Nothing_covers_text_for_longer_than_a_moment(string chapter)
    {
        var (steps, met, covered, hidden) = (0, new HashSet<string>(), new Dictionary<string, int>(), new HashSet<string>());
        using var me = new Detective("en", chapter, "covered");
        me.OnGameStep = Live;
        me.Play(chapter switch { "110002" => QuietRoomTests.Night, "110003" => QuietHoursTests.Night, _ => LampNightTests.Night });
        Assert.True(met.Count > 5, "Hardly anybody has spoken");
        Assert.Empty(hidden);

        void Live()
        {
            if (++steps % Every != 0 || gameManager?.homeScene is null || Clock.IsPaused) return;
            var now = new Dictionary<string, int>();
            foreach (var (who, card) in Speakers().ToArray())
            {
                // met.Add comes first, so a speaker counts as met even if the evidence box can't
                // be opened just then, and notes are read at most once for each.
                if (met.Add(who) && card.GetAbove<VideoDialog>() is null && Home.Evidence is { VisibleWidth: 0, alltablist.Count: > 0 } && !Home.IsTakenOver && Home.eventsystem is { IsLocked: false, Held: false })
                {
                    ReadNotes(who);
                    return;
                }
                string[] below = [.. WordsBelow(card).Where(text => SKRect.Intersect(text.Place, card.ScreenRect) is { Width: > 4, Height: > 4 }).Select(text => $"{who}: {text.Words}")];
                // With no free corner the card has no better place, so its texts are left out of
                // this check and their runs end.
                if (below.Length == 0 || !FreeCorner.Find(card.Width, card.Height, except: card).IsFree) continue;
                foreach (var words in below) now[words] = covered.GetValueOrDefault(words) + 1;
            }
            // Replaces the old counts, so a text covered in four checks and free in the next is
            // back at 1 when covered again.
            covered = now;
            hidden.UnionWith(covered.Where(one => one.Value >= Moment).Select(one => one.Key));
        }

        void ReadNotes(string who)
        {
            me.Robot.Hover(Home.computerButtonBox.Object);      // a card under the pointer would stay
            Home.Evidence.Show();
            Pass(1);
            for (var i = 0; i < 2 * Moment; i++)
            {
                Pass(Every * Clock.Step);
                // Pass steps the stage directly, which doesn't call Live, so the counter is set to
                // 9 for the next call to reach 10 and check.
                steps = Every - 1;
                Live();
            }
            me.Robot.Shot($"covered-{chapter}-{who}");
            Home.Evidence.Hide();
            Pass(1);
        }

        void Pass(double seconds)
        {
            for (var t = 0.0; t < seconds; t += Clock.Step) me.Robot.Stage.Step();
        }
    }

    static IEnumerable<(string Who, SceneObject Card)> Speakers()
    {
        if (Home.Remark is { Object.Alpha: 1 } remark) yield return (remark.CallId, remark.Object);
        var call = Home.Object.GetBelow<VideoDialog>().FirstOrDefault();
        if (call is { hundown: false, talk.IsInCorner: true }) yield return (call.talk.Id, call.Object.Find("picture")!.Parent!);
        if (Home.mailTip is { IsShown: true, Object.Alpha: 1 })
            yield return (Home.mailTip.Object.GetBelow<Text>().Last().Content, Home.mailTip.Object.Children[0]);
    }

    /// <summary>All readable lines of text except the card's own, in drawing order, without what later objects cover.</summary>
    static List<(string Words, SKRect Place)> WordsBelow(SceneObject card)
    {
        var (root, seen, lifted) = (Stage.Current.Root, new List<(string Words, SKRect Place)>(), new List<SceneObject>());
        foreach (var o in root.Children) Look(o, 1, root.ScreenRect, false);
        foreach (var o in lifted.OrderBy(o => o.Layer).ToArray()) Look(o, 1, root.ScreenRect, true);
        return seen;

        void Look(SceneObject o, float alpha, SKRect clip, bool isLifted)
        {
            // Alpha multiplies down the tree: 0.5 within 0.5 gives 0.25 and drops the whole
            // branch. The card is skipped with its children, so it neither adds text nor covers
            // any.
            if (!o.Active || !o.Alive || o == card || (alpha *= o.Alpha) < 0.3f) return;
            if (o.Layer is not null && !isLifted) { lifted.Add(o); return; }
            foreach (var graphic in o.Components.OfType<Graphic>().Where(graphic => graphic.Visible))
            {
                var solid = SKRect.Intersect(o.ScreenMatrix.MapRect(graphic.OpaqueBounds(o.Rect)), clip);
                // A line is gone once more than half its area is covered: of 200 by 20, a solid of
                // full height and 120 wide removes it, while one 80 wide leaves it to be cut.
                seen.RemoveAll(text => SKRect.Intersect(text.Place, solid) is var both && both.Width * both.Height > text.Place.Width * text.Place.Height / 2);
                for (var i = 0; i < seen.Count; i++) seen[i] = (seen[i].Words, CutEnds(seen[i].Place, solid));
                if (graphic is not Text { Content: not "" } words) continue;
                foreach (var line in words.Layout.RectsOf(0, words.Layout.Plain.Length, o.Rect))
                    if (SKRect.Intersect(o.ScreenMatrix.MapRect(line), clip) is { IsEmpty: false } place)
                        seen.Add((words.Content, place));
            }
            if (o.ClipRadius is not null) clip = SKRect.Intersect(clip, o.ScreenRect);
            foreach (var child in o.Children) Look(child, alpha, clip, false);
        }

        // The part of a line that can be seen if something solid lies over its beginning or its end.
        static SKRect CutEnds(SKRect line, SKRect solid)
        {
            if (!line.IntersectsWith(solid) || solid.Top > line.Top || solid.Bottom < line.Bottom) return line;
            // A solid from 0 to 150 over a line from 100 to 300 leaves 150 to 300; one strictly
            // inside the line changes nothing.
            if (solid.Left <= line.Left) line.Left = solid.Right;
            else if (solid.Right >= line.Right) line.Right = solid.Left;
            return line;
        }
    }
}
