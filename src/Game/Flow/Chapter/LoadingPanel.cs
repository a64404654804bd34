using static Game.Theme;

namespace Game;

/// <summary>Greets the player for a moment, then opens the chapter's desktop.</summary>
public sealed class LoadingPanel : Component
{
    const int MaxDots = 5;
    const float GreetingTime = 3, RestartTime = 2;

    readonly Image wallpaper = Picture("", Framing.Cover);
    readonly Text nameLabel = MakeLine(Head, Ink), greeting = MakeLine(Body, Soft);
    readonly Meter bar = Meter(4, color: Lamp);
    string username = "";
    int dots;

    [Sample("Dialog/loadingPanel")]
    static void Sample() => Stage.Current.Load("loading");

    [Template("Dialog/loadingPanel")]
    internal LoadingPanel()
    {
        wallpaper.Object.Alpha = 0.35f;
        var portrait = new Panel { Color = Raised, Radius = 60, Border = Line }.WithChildren(Icon("person", 56, Soft));
        Object.Fill().With(new Panel { Color = Ground }).WithChildren(
            wallpaper.Fill(),
            portrait.At(0, 110, 120, 120),
            nameLabel.At(0, 0, 1200, 60),
            greeting.At(0, -56, 1200, 40),
            bar.At(0, -112, 280, 4));
    }

    /// <summary>Makes a line of text that isn't translated, because it contains the player's name.</summary>
    static Text MakeLine(float size, SkiaSharp.SKColor color) =>
        new() { Style = new() { Size = size, Color = color, Align = TextAlign.Center, Wrap = false } };

    /// <summary>Greets this player and starts the game.</summary>
    /// <param name="onCovered">Called when the panel covers the whole screen.</param>
    public void SetLoading(string nickname, Action? onCovered = null)
    {
        playerdata.nickname = nickname;
        ShowGreeting(GreetingTime);
        Object.FadeIn(0.4f).Then(() => onCovered?.Invoke());
        Run(Open());
    }

    Routine Open()
    {
        yield return GreetingTime;
        gameManager.musicManager.Stop();
        gameManager.BehindCurtain(this, Chapter.Continue);
    }

    /// <summary>Shows how the player's computer restarts in the middle of a chapter.</summary>
    /// <param name="onStarted">Called when the restart is over and the panel begins to fade out.</param>
    public void SetReload(Action onStarted)
    {
        ShowGreeting(RestartTime);
        Run(Reload(onStarted));
    }

    Routine Reload(Action onStarted)
    {
        yield return RestartTime;
        onStarted();
        yield return Object.FadeTo(0, RestartTime);
        Object.Destroy();
    }

    void ShowGreeting(float seconds)
    {
        username = playerdata.nickname;
        nameLabel.Content = TextLayout.EscapeMarkup(username);
        wallpaper.Source = "Desktop/" + Chapter.Current.Code;
        StopTimers();
        dots = 0;
        ShowNextDots();     // already now, because the greeting has no text before
        Repeat(first: 0.1f, every: 0.5f, ShowNextDots);
        Tween.Value(Object, 0, 1, seconds, share => bar.Level = share).With(Eases.InOutQuad);
    }

    /// <summary>Shows one dot more than before; after the last one it begins anew.</summary>
    void ShowNextDots()
    {
        dots = dots % MaxDots + 1;
        // The text always contains all dots, so that it doesn't move. The last ones are hidden.
        greeting.Content = I18N.Say("^loading_01", username) + new string('.', MaxDots);
        var hiddenDots = MaxDots - dots;
        greeting.VisibleCharacters = greeting.Layout.Plain.Length - hiddenDots;
    }
}

/// <summary>The scene that follows when a save was chosen from the list: greets its player, and opens the chapter.</summary>
static class LoadingScene
{
    [Template("Scene/loading")]
    static SceneObject Look()
    {
        GameManager.EnsureLoaded();
        var panel = new LoadingPanel();
        panel.Delay(0, () => panel.SetLoading(playerdata.nickname));        // once the scene is on the stage
        return panel;
    }
}
