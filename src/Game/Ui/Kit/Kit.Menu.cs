namespace Game;

public static partial class Kit
{
    /// <summary>
    /// A menu that can be used with the pointer or with keys. Its entries are made by <see cref="MenuButton"/>.
    /// </summary>
    public static SceneObject Menu(params IEnumerable<SceneObject> content) => Column(4, content).With(new MenuKeys());

    /// <summary>An entry of a <see cref="Menu"/>. A small yellow light appears beside the marked one.</summary>
    public static Button MenuButton(string text, Action action)
    {
        var light = new Panel { Color = Theme.Lamp, Radius = 2 };       // a click on the light also presses the entry
        var words = OneLine(text, 30, Theme.Ink);
        var button = new Button();
        button.ShowState = state =>
        {
            var isDisabled = state == ButtonState.Disabled;
            var isMarked = button.IsHighlighted && !isDisabled;     // by the menu; the pointer may be over another entry
            words.Color = isMarked ? Theme.Lamp : Theme.Ink;
            words.Object.Alpha = isDisabled ? 0.35f : 1;
            words.Object.X = isMarked ? 8 : 0;
            light.Object.Alpha = isMarked ? 1 : 0;
        };
        button.Clicked += action;

        const float height = 56;
        var entry = new SceneObject(text).With(new Area()).With(button).With(new MenuEntry());
        entry.At(0, 0, 0, height).WithChildren(
            light.FromTopLeft(-28, 20, 12, 16),
            words.AlongTop(height));
        return button;
    }

    /// <summary>Adds a small line below the words of a menu's entry.</summary>
    public static Button WithNote(this Button entry, Text note)
    {
        entry.Object.Height = 88;
        return entry.WithChildren(note.AlongTop(top: 50, height: 28));
    }
}
