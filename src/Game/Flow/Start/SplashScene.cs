using System.Diagnostics;
using Engine;

namespace Game;

/// <summary>
/// The first screen: the logo of the studio, then that of the game. A
/// press shortens them, or skips both if the player knows the start.
/// </summary>
public sealed class SplashScene : Component
{
    const float BlackTime = 0.3f, FadeInTime = 0.6f, LogoTime = 2;

    SceneObject studio = null!, game = null!;

    protected override void Started()
    {
        SoundManager.StartRoomTone();
        Run(ShowLogos());
    }

    /// <summary>Counts towards the black screen before the first logo, because the player has already waited.</summary>
    static float SecondsSinceLaunch =>
        Stage.Current.Host.RunsInRealTime ? (float)(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds : 0;

    Routine ShowLogos()
    {
        yield return Math.Max(0, BlackTime - SecondsSinceLaunch);
        yield return Show(studio, 0.9f);
        yield return 0.15f;
        yield return Show(game, 0.6f);
        Stage.Current.Load("load");
    }

    protected override void Frame()
    {
        if (StartAniManager.TrySkip()) Stage.Current.Load("load");
    }

    static Routine Show(SceneObject logo, float fadeOut)
    {
        yield return logo.FadeTo(1, FadeInTime).With(Eases.Linear);
        var end = Clock.Now + LogoTime;
        yield return Until(() => Clock.Now >= end || Stage.Current.Input.AnyPress);
        yield return logo.FadeTo(0, fadeOut).With(Eases.Linear);
    }

    [Template("Scene/splash")]
    static SceneObject Look()
    {
        GameManager.InitLanguage(Stage.Current.Host.Language);
        var scene = new SplashScene { studio = Picture("Logo/vorla").At(0, 20, 750, 450), game = GameLogo.MakeCentered() };
        scene.studio.Alpha = scene.game.Alpha = 0;
        return scene.Object.Fill().WithChildren(scene.studio, scene.game);
    }
}
