/*
 * Jolts an object sideways six times, then puts it back.
 */
namespace Game;

static class Shaking
{
    public static Routine Shake(this SceneObject o)
    {
        // Read once before moving, so the offsets don't add up.
        var restX = o.X;
        for (var i = 0; i < 6; i++)
        {
            var offset = i % 2 == 0 ? 12 : -12;
            yield return o.MoveXTo(restX + offset, 0.04f);
        }
        yield return o.MoveXTo(restX, 0.04f);
    }
}
