using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Something has come up that wants to be read before it is answered. Whoever clicks on and on at one place hasn't read what appears there:
/// each such click begins the wait anew.
/// </summary>
/// <param name="rest">Seconds in which a hand has rested that doesn't only click on slowly.</param>
sealed class Glance(float rest = 1.2f)
{
    /// <summary>A hand that clicks isn't quite still.</summary>
    const float Near = 24;

    double since = Clock.Now;
    Vector2 pointer = Stage.Current.Input.Pixel;

    /// <summary>A click counts: the hand has moved there, or has rested.</summary>
    public bool Passes()
    {
        var at = Stage.Current.Input.Pixel;
        if (Clock.Now - since >= rest || Vector2.Distance(at, pointer) >= Near * Stage.Current.Zoom) return true;
        (since, pointer) = (Clock.Now, at);
        return false;
    }
}
