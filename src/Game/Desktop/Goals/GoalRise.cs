using static Game.Theme;

namespace Game;

/// <summary>
/// A notice in the top bar that shows how the percentage of a question rises while the panel
/// with the questions is covered. In the bar it hides neither close buttons nor clocks.
/// </summary>
sealed class GoalRise : Component
{
    const float ShowTime = 2.6f, GrowTime = 0.6f;
    const float Breadth = 460, TopMargin = 2, Height = HomeScene.BarHeight - 2 * TopMargin, Gap = 8;
    const float Edge = 16, NumberWidth = 76;

    readonly Meter bar = Meter();
    readonly Text percent = OneLine("", Small, Soft, TextAlign.Right);
    float shownPercent;

    /// <summary>Place of the notice among those that show at the same time, counted from 0.</summary>
    readonly int slot = FirstFreeSlot();

    /// <param name="from">The percentage before the rise.</param>
    internal static GoalRise Show(string question, float from)
    {
        var rise = new GoalRise(question, from);
        Home.Object.Add(rise);
        return rise;
    }

    GoalRise(string question, float from)
    {
        shownPercent = from;
        Object.With(new Panel { Color = Theme.Panel, Radius = 8, Border = Lamp.WithAlpha(150) });
        this.Name("goalrise").WithChildren(
            OneLine(question).Fill(left: Edge, right: Edge + NumberWidth, bottom: 8),
            bar.AlongBottom(bottom: 5, height: 4, sides: Edge),
            percent.FromTopRight(right: Edge, top: 5, NumberWidth, height: 30));
        PlaceBesideOthers();
        Object.Layer = ZOrder.Goals;
        Object.TakesPointer = false;
        Object.Alpha = 0;
    }

    static int FirstFreeSlot()
    {
        var taken = Home.Object.GetBelow<GoalRise>().Select(other => other.slot).ToArray();
        return Enumerable.Range(0, taken.Length + 1).Except(taken).First();
    }

    /// <summary>Places the notices side by side, from the evidence box to the left, and then in further rows.</summary>
    void PlaceBesideOthers()
    {
        const float slotWidth = Breadth + Gap, slotHeight = Height + Gap;
        var freeWidth = Stage.Current.Root.Width - ItemBox.Breadth - HomeScene.DockWidth;
        var columns = Math.Max(1, (int)(freeWidth / slotWidth));
        var (row, column) = Math.DivRem(slot, columns);
        this.FromTopRight(ItemBox.Breadth + Gap + column * slotWidth, TopMargin + row * slotHeight, Breadth, Height);
    }

    /// <summary>Animates bar and number to the new percentage, and keeps the notice for some seconds more.</summary>
    internal void RiseTo(float newPercent)
    {
        Object.KillTweens();        // the notice may have been fading out
        Object.FadeTo(1, 0.2f);
        Tween.Value(Object, shownPercent, newPercent, GrowTime, value =>
        {
            shownPercent = value;
            bar.Level = value / 100;
            percent.Content = $"{MathF.Round(value)}%";
        });
        StopTimers(FadeOut);
        Delay(ShowTime, FadeOut);
    }

    void FadeOut() => Object.FadeTo(0, 0.3f).Then(Object.Destroy);
}
