using Data;
using Engine;

namespace Game;

/// <summary>A way that somebody has drawn for a friend. A card in the chat opens it, and it can lie beside that.</summary>
sealed class DrawnWay : CustomDialog
{
    [Template(WindowName.DrawnWay), Sample]
    static SceneObject Look()
    {
        var way = new DrawnWay { width = 900, height = 600 + TitleBar };
        return Window(way, "^c1_way_title", [Picture("Chat/way*", Framing.Cover).Fill()], icon: "pin").At(190, 0);
    }
}
