namespace Game;

/// <summary>Counts the label on its object up from 0.</summary>
public sealed class JumpNumber : Component
{
    public void StartJump(int end, float time)
    {
        var label = Object.Get<Text>()!;
        Tween.Value(Object, 0, end, time, v => label.Content = ((int)v).ToString()).With(Eases.Linear);
    }
}
