using static Game.Theme;

namespace Game;

/// <summary>The panel below the small stage: the current wish, how many wishes are granted, and the clock.</summary>
sealed class LiveBroadTimePanel : Component
{
    internal const float Height = 214;
    const int WishCount = 4, WarningSeconds = 20;
    const float ClockScale = 0.75f;

    static readonly SkiaSharp.SKColor darkLamp = Soft.WithAlpha(90);

    readonly Text question = Label("", Body, Ink, TextAlign.Left, bold: true);
    readonly Text count = OneLine("", Small, Soft);

    /// <summary>A lamp for each wish. It is lit once the wish is granted.</summary>
    readonly Image[] lamps = [.. Enumerable.Range(0, WishCount).Select(_ => Icon("lamp", 26, darkLamp))];

    internal CountDown TimeLeft { get; } = CountDown.MakeLong(Desk);

    internal LiveBroadTimePanel()
    {
        TimeLeft.WarningSeconds = WarningSeconds;
        TimeLeft.Object.Scale = new(ClockScale);
        Object.With(new Panel { Color = Theme.Panel, Border = Line, Radius = Corner });
        this.Name("liveBroadTimePanel").Hide().WithChildren(
            count.FromTopLeft(18, 12, 200, 26),
            Row(6, lamps.Select(lamp => lamp.Object)).FromTopLeft(18, 42, 0, 30),
            TimeLeft.FromTopRight(14, 10, 248, 84),
            Rule().AlongTop(top: 84, height: 1),
            question.Fill(left: 18, top: 90, right: 18, bottom: 8));
    }

    internal void ShowWish(Wish wish, int granted) =>
        Show(() => LiveBroadcastingDialog2.Question(wish), granted, withClock: true);

    /// <summary>Shows what the player has to find before the last question is asked.</summary>
    internal void ShowSearchHint() =>
        Show(() => LiveStream.OnAir?.SearchHint ?? "", LiveStream.GrantedCount, withClock: false);

    void Show(Func<string> words, int granted, bool withClock)
    {
        Object.Active = true;
        TimeLeft.Object.Active = withClock;
        question.SetText(words);
        var number = Math.Min(granted + 1, WishCount);      // of the current wish
        count.SetText(() => $"{I18N.Say("^livequestion")} {number} / {WishCount}");
        foreach (var (i, lamp) in lamps.Index())
        {
            var isCurrent = i == granted;
            var unlitColor = isCurrent ? Ink : darkLamp;
            lamp.Color = i < granted ? Lamp : unlitColor;
        }
    }

    internal void RefreshLevel(Wish wish, int granted) => ShowWish(wish, granted);      // old name
}
