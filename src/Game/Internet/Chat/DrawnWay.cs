using Data;
using Engine;

namespace Game;

/// <summary>The drawing of a way for a friend, which a card in a chat opens. Its place leaves the chat visible.</summary>
sealed class DrawnWay : CustomDialog
{
    [Template(WindowName.DrawnWay), Sample]
    static SceneObject Look()
    {
        var way = new DrawnWay { width = 900, height = 600 + TitleBarHeight };
        return Window(way, "^c1_way_title", [Picture("Chat/way*", Framing.Cover).Fill()], icon: "pin").At(190, 0);
    }
}
