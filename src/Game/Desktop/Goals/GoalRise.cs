using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A question whose answer has just grown, beside the open evidence box: that lies over all of them.</summary>
sealed class GoalRise : Component
{
    const float Stays = 2.6f, Grows = 0.6f, Edge = 20, Height = 92;

    readonly Meter bar = Meter();
    readonly Text percent = Label("", Small, Soft, TextAlign.Right, wrap: false);
    float shown;
    int place;

    internal static GoalRise Show(string question, float from)
    {
        // Above those that still stand there, or where one has gone.
        var taken = gameManager.homeScene!.Object.GetBelow<GoalRise>().Select(other => other.place).ToArray();
        var place = Enumerable.Range(0, taken.Length + 1).Except(taken).First();
        var rise = new GoalRise { shown = from, place = place };
        rise.Object.With(new Panel { Color = Theme.Panel.WithAlpha(242), Radius = Corner, Border = Lamp.WithAlpha(150), Shadow = 20 });
        rise.Name("goalrise").Pin(1, 1).At(-ItemBox.Breadth - Edge, -HomeScene.Bar - Edge - place * (Height + 8), LastGoalDialog.Breadth, Height)
            .Holds(Label(question, Body, wrap: false).Top(34, Edge, 14, Edge), rise.bar.Pin(0, 0).At(Edge, 24, LastGoalDialog.Breadth - 2 * Edge - 80, 6), rise.percent.Pin(1, 0).At(-Edge, 12, 70, 30));
        (rise.Object.Layer, rise.Object.TakesPointer, rise.Object.Alpha) = (Above.Goals, false, 0);
        gameManager.homeScene.Object.Add(rise);
        return rise;
    }

    internal void To(float share)
    {
        Object.KillTweens();        // it may have been leaving
        Object.FadeTo(1, 0.2f);
        Tween.Value(Object, shown, share, Grows, value =>
        {
            shown = value;
            bar.Share = value / 100;
            percent.Content = $"{MathF.Round(value)}%";
        });
        CancelCalls(Leave);
        Delay(Stays, Leave);
    }

    void Leave() => Object.FadeTo(0, 0.3f).Then(Object.Destroy);
}
