using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A notice in the top bar that shows how a question rises while its row is covered. There it covers neither close buttons nor clocks.</summary>
sealed class GoalRise : Component
{
    const float ShowTime = 2.6f, GrowTime = 0.6f, Edge = 16, Gap = 8, Breadth = 460, NumberWidth = 76, Height = HomeScene.Bar - 4;

    readonly Meter bar = Meter();
    readonly Text percent = Label("", Small, Soft, TextAlign.Right, wrap: false);
    float shownPercent;
    int slot;

    internal static GoalRise Show(string question, float from)
    {
        // takes the first free slot
        var taken = gameManager.homeScene!.Object.GetBelow<GoalRise>().Select(other => other.slot).ToArray();
        var place = Enumerable.Range(0, taken.Length + 1).Except(taken).First();
        var rise = new GoalRise { shownPercent = from, slot = place };
        rise.Object.With(new Panel { Color = Theme.Panel, Radius = 8, Border = Lamp.WithAlpha(150) });
        // side by side, left of the evidence box
        var abreast = Math.Max(1, (int)((Stage.Current.Root.Width - ItemBox.Breadth - HomeScene.Dock) / (Breadth + Gap)));
        var words = Label(question, Body, wrap: false);
        words.Ellipsis = true;
        rise.Name("goalrise").Pin(1, 1).At(-ItemBox.Breadth - Gap - place % abreast * (Breadth + Gap), -2 - place / abreast * (Height + Gap), Breadth, Height)
            .WithChildren(words.Fill(Edge, 0, Edge + NumberWidth, 8), rise.bar.Bottom(4, Edge, 5, Edge), rise.percent.Pin(1, 0.5f).At(-Edge, 2, NumberWidth, 30));
        rise.Object.Layer = ZOrder.Goals;
        rise.Object.TakesPointer = false;
        rise.Object.Alpha = 0;
        gameManager.homeScene.Object.Add(rise);
        return rise;
    }

    internal void RiseTo(float share)
    {
        Object.KillTweens();        // it may have been fading out
        Object.FadeTo(1, 0.2f);
        Tween.Value(Object, shownPercent, share, GrowTime, value =>
        {
            shownPercent = value;
            bar.Fill = value / 100;
            percent.Content = $"{MathF.Round(value)}%";
        });
        StopTimers(FadeOut);
        Delay(ShowTime, FadeOut);
    }

    void FadeOut() => Object.FadeTo(0, 0.3f).Then(Object.Destroy);
}
