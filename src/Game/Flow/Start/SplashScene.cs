using System.Diagnostics;

namespace Game;

/// <summary>The first screen: the logos of the studio and of the game. A press shortens or skips them.</summary>
public sealed class SplashScene : Component
{
    const float BlackTime = 0.3f, FadeInTime = 0.6f, LogoTime = 2;

    readonly SceneObject studio = Picture("Logo/vorla"), game = GameLogo.MakeCentered();

    [Template("Scene/splash")]
    static SceneObject Look()
    {
        GameManager.InitLanguage(Stage.Current.Host.Language);
        return new SplashScene();
    }

    SplashScene()
    {
        studio.Alpha = 0;
        game.Alpha = 0;
        this.Fill().WithChildren(studio.At(0, 20, 750, 450), game);
    }

    protected override void Started()
    {
        SoundManager.StartRoomTone();
        Run(ShowLogos());
    }

    /// <summary>How long the player has waited already. The black screen before the first logo is shorter by that.</summary>
    static float SecondsSinceLaunch
    {
        get
        {
            if (!Stage.Current.Host.RunsInRealTime) return 0;
            return (float)(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;
        }
    }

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
}
