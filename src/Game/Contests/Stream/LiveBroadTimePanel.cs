using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>The panel below the small stage: the current wish, how many wishes are granted, and the clock.</summary>
sealed class LiveBroadTimePanel : Component
{
    internal const float Height = 214;
    const int WishCount = 4;

    internal CountDown TimeLeft = null!;
    Text questionText = null!, countText = null!;
    SceneObject[] wishLamps = [];

    internal static LiveBroadTimePanel Make()
    {
        var panel = new LiveBroadTimePanel
        {
            TimeLeft = CountDown.MakeLong(Desk), countText = Label("", Small, Soft, wrap: false), questionText = Label("", Body, Ink, TextAlign.Left, bold: true),
            wishLamps = [.. Enumerable.Range(0, WishCount).Select(_ => Icon("lamp", 26, Soft.WithAlpha(90)).Object)],
        };
        panel.Object.With(new Engine.Panel { Color = Theme.Panel, Border = Line, Radius = Corner });
        panel.TimeLeft.Object.Scale = new(0.75f);
        panel.TimeLeft.WarningSeconds = 20;
        return panel.Name("liveBroadTimePanel").WithChildren(
            panel.countText.FromTopLeft(18, 12, 200, 26),
            Row(6, panel.wishLamps).FromTopLeft(18, 42, 0, 30),
            panel.TimeLeft.FromTopRight(14, 10, 248, 84),
            Rule().AlongTop(top: 84, height: 1),
            panel.questionText.Fill(left: 18, top: 90, right: 18, bottom: 8)).Hide();
    }

    /// <summary>Shows the current wish and its clock.</summary>
    /// <param name="granted">How many wishes are granted.</param>
    internal void RefreshLevel(Wish wish, int granted) =>
        Show(() => LiveBroadcastingDialog2.Question(wish), granted, withClock: true);

    /// <summary>Shows what the player has to find before the last question is asked.</summary>
    internal void ShowSearchHint(int granted) => Show(() => LiveStream.OnAir?.SearchHint ?? "", granted, withClock: false);

    void Show(Func<string> words, int granted, bool withClock)
    {
        Object.Active = true;
        TimeLeft.Object.Active = withClock;
        questionText.SetText(words);
        countText.SetText(() => $"{I18N.Say("^livequestion")} {Math.Min(granted + 1, WishCount)} / {WishCount}");
        for (var i = 0; i < WishCount; i++)
        {
            var unlitColor = i == granted ? Ink : Soft.WithAlpha(90);
            wishLamps[i].Get<Image>()!.Color = i < granted ? Lamp : unlitColor;
        }
    }
}
