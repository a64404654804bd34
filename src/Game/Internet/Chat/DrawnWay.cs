using Data;
using Engine;

namespace Game;

/// <summary>
/// Directions that a friend has drawn, opened by a card in a chat. The window appears beside the chat, which stays visible.
/// </summary>
sealed class DrawnWay : CustomDialog
{
    [Template(WindowName.DrawnWay), Sample]
    static SceneObject Look()
    {
        var way = new DrawnWay { width = 900, height = 600 + TitleBarHeight };
        return Window(way, "^c1_way_title", [Picture("Chat/way*", Framing.Cover).Fill()], icon: "pin").At(190, 0);
    }
}
