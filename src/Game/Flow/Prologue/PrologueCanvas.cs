namespace Game;

/// <summary>A scene of the prologue. It opens the next one when it is over.</summary>
public abstract class PrologueCanvas : Component
{
    /// <summary>Fades a subtitle in and out again. Both times count from now.</summary>
    protected void ShowBetween(SceneObject words, float from, float until)
    {
        words.FadeTo(1, 1).After(from);
        words.FadeTo(0, 1).After(until);
    }

    protected static void OpenNext(string canvas) => gameManager.startAniManager?.ChangeScene(canvas, isjump: false);
}
