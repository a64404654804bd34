/*
 * Loads a scene, leaves it for home and checks through a weak reference that the garbage collector
 * can free it.
 */
using System.Runtime.CompilerServices;

namespace Game.Tests;

/// <summary>Scenes that were left are freed from memory.</summary>
public class MemoryTests
{
    [Theory]
    [InlineData("homego"), InlineData("home"), InlineData("start"), InlineData("opening")]
    public void A_scene_that_was_left_is_freed(string scene)
    {
        using var robot = Desk.Open("110001", state: player => player.isstarttask = true).Wait(2);
        robot.Stage.Load(scene);
        var left = Left(robot);
        robot.Stage.Load("home");
        robot.Wait(5).Stage.Draw(always: true);
        robot.Wait(1);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.False(left.IsAlive);
    }

    /// <summary>
    /// Without inlining, the reference to the scene ends with this method, so no leftover in the
    /// test's own frame keeps it alive.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference Left(Robot robot)
    {
        robot.Wait(8);
        return new(robot.Stage.Scene);
    }
}
