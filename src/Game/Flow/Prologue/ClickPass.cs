using Engine;

namespace Game;

/// <summary>Lies over a long sequence: a click anywhere shows the button that skips it.</summary>
public sealed class ClickPass : Component, IClick
{
    SceneObject jumpPass = null!;

    void IClick.Click(PointerEvent e)
    {
        if (jumpPass.Active) return;
        jumpPass.Active = true;
        jumpPass.FadeTo(1, 0.2f);
    }

    /// <param name="skip">Leads on to what follows the sequence.</param>
    public static SceneObject Over(Action skip)
    {
        var pass = new ClickPass();
        pass.jumpPass = Button("^btn_pass", () =>
        {
            pass.Object.Active = false;
            skip();
        }, "forward").Name("jumpPass").Pin(1, 0).At(-48, 48, 180, 56).Hide();
        pass.jumpPass.Alpha = 0;
        return pass.Object.Fill().With(new Area()).Holds(pass.jumpPass);
    }
}
