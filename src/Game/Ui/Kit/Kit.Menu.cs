using Engine;

namespace Game;

public static partial class Kit
{
    /// <summary>A line of the menu. On hover, a small yellow light appears beside it.</summary>
    public static Button MenuButton(string text, Action action)
    {
        var light = Block(Theme.Lamp, 2);
        var words = Label(text, 30, Theme.Ink, wrap: false).AlongTop(height: 56);
        var button = new Button();
        button.ShowState = state =>
        {
            var lit = state is ButtonState.Hovered or ButtonState.Pressed;
            words.Color = lit ? Theme.Lamp : Theme.Ink;
            words.Object.Alpha = state == ButtonState.Disabled ? 0.35f : 1;
            light.Object.Alpha = lit ? 1 : 0;
            words.Object.X = lit ? 8 : 0;
        };
        button.Clicked += action;
        return new SceneObject(text).With(new Area()).With(button).WithChildren(light.FromTopLeft(-28, 20, 12, 16), words).At(0, 0, 0, 56).Get<Button>()!;
    }
}
