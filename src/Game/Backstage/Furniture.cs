using static Game.Wellnigh;

namespace Game;

/// <summary>What the rooms behind the back door have in common.</summary>
static class Furniture
{
    /// <summary>Makes a hidden room of this component: a table, the room's title, the way back, and the content.</summary>
    internal static void Furnish(this Component room, string name, Text title, Action goBack, params SceneObject[] content)
    {
        var table = Picture("Backstage/desk");
        var backButton = Button("^houtai05", goBack, "back", Brand with { Raised = Brand.Sheet }).OnEscape();
        room.Object.With(new MenuSounds());
        room.Name(name).Fill().Hide().WithChildren(
            new Area().Fill(),
            table.At(0, 0, 4096, 1536),
            title.FromTop(28, 900, 56),
            backButton.Name("btn_back").FromTopLeft(32, 28, 170, 56));
        room.WithChildren(content);
    }

    internal static Text RoomTitle(string text) => OneLine(text, 34, Brand.Ink, TextAlign.Center, bold: true);

    /// <summary>Makes a button of a sheet that lies on the table. The sheet's border lights up while it is hovered.</summary>
    internal static Button SheetButton(Panel sheet, Action clicked)
    {
        var button = new Button();
        button.Clicked += clicked;
        button.ShowState = state =>
        {
            var isHovered = state is ButtonState.Hovered or ButtonState.Pressed;
            sheet.Border = isHovered ? Amber : Brand.Line;
            sheet.BorderWidth = isHovered ? 3 : 1;
        };
        return button;
    }

    /// <summary>Sets a text that is composed of several, and returns its label.</summary>
    internal static Text Saying(this Text label, Func<string> words)
    {
        label.SetText(words);
        return label;
    }

    /// <summary>Returns how far an object of a row is from the middle of that row.</summary>
    /// <param name="step">Distance from one object to the next.</param>
    internal static float OffsetInRow(int index, int count, float step) => (index - (count - 1) / 2f) * step;
}
