using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Says what the story speaks of, before it begins.</summary>
public sealed class WarningCanvas : Component
{
    const float Reading = 6.5f;

    SceneObject warning01 = null!;

    protected override void Started() => Run(Warn());

    Routine Warn()
    {
        yield return 1;
        GameManager.Instance.musicManager.PlayNormalMusic(0, 8);
        yield return warning01.FadeTo(1, 1.2f);
        yield return Reading;
        GameManager.Instance.startAniManager!.ChangeScene("Canvas09", false);
        yield return 0.5f;
        Object.Destroy();
    }

    [Template("Canvas/warning")]
    static SceneObject Look()
    {
        var canvas = new WarningCanvas { warning01 = Label("^warning01", Title, Ink, TextAlign.Center).Fill(200, 0, 200) };
        canvas.warning01.Alpha = 0;
        return canvas.Object.Fill().Holds(canvas.warning01);
    }
}
