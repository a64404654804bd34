using Engine;

namespace Game;

/// <summary>One place of the prologue. It knows itself when it is over, and asks for the next.</summary>
public abstract class PrologueCanvas : Component
{
    /// <summary>Fades words in and out again; the times count from now.</summary>
    protected void ShowWhile(SceneObject words, float from, float until)
    {
        words.FadeTo(1, 1).After(from);
        words.FadeTo(0, 1).After(until);
    }

    protected static void OpenNext(string canvas) => gameManager.startAniManager?.ChangeScene(canvas, false);
}
