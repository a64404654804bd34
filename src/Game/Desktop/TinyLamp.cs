using Engine;

namespace Game;

/// <summary>A lamp the size of an icon, in the lower right corner. It came with the attack, it is lit, and it stays, whatever covers the desk.</summary>
static class TinyLamp
{
    public static SceneObject Make()
    {
        var lamp = Group("tinylamp", Picture("Canvas/halo").At(0, 0, 190, 190), Picture("Desktop/lampkin").At(0, 0, 30, 37)).Pin(1, 0).At(-28, 26, 30, 37);
        lamp.Layer = Above.Call + 1;
        return lamp;
    }
}
