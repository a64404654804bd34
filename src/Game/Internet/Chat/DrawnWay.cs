namespace Game;

/// <summary>Directions that a friend has drawn, opened by a card in a chat. The window appears beside the chat.</summary>
sealed class DrawnWay : CustomDialog
{
    [Template(WindowName.DrawnWay), Sample]
    DrawnWay()
    {
        width = 900;
        height = 600 + TitleBarHeight;
        Window(this, "^c1_way_title", [Picture("Chat/way*", Framing.Cover).Fill()], icon: "pin");
        this.At(190, 0);
    }
}
