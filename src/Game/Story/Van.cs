using Engine;

namespace Game;

/// <summary>The face of the program: expressions that fade into each other.</summary>
public sealed class Van : Component
{
    const float FadeTime = 0.3f;

    /// <summary>One object per expression; each moves by itself while it is shown.</summary>
    public List<SpriteAnimation> expression = [];

    public void ShowExpression(int a)
    {
        foreach (var other in expression)
        {
            // One in the middle of a fade is left alone.
            if (other == expression[a] || other.Object.Alpha != 1 || !other.Object.Active) continue;
            other.Object.FadeTo(0, FadeTime).Then(() => { other.Pause(); other.Object.Active = false; });
        }
        var shown = expression[a];
        shown.Object.Active = true;
        shown.Object.FadeTo(1, FadeTime).Then(shown.Play);
    }
}
