using Engine;

namespace Game;

/// <summary>The old telephone on its table: the handset is lifted, the wheel turns for each digit, and it rings somewhere else.</summary>
sealed class Telephone : Component
{
    const float Size = 380, Wheel = Size * 170 / 400, HandsetY = 84;

    Image dial = null!;
    SceneObject handset = null!;
    bool isLifted;

    public static Telephone Make()
    {
        var telephone = new Telephone { dial = Kit.Picture("Tools/telephone_dial"), handset = Kit.Picture("Tools/telephone_handset").At(0, HandsetY, Size, Size * 150 / 400) };
        return telephone.At(0, 0, Size, Size * 420 / 400).Holds(
            Kit.Picture("Tools/telephone").Fill(), telephone.dial.At(0, -78, Wheel, Wheel), telephone.handset);
    }

    internal static void Sound(string name) => gameManager.soundManager.PlaySound("phone/" + name);

    public void Lift()
    {
        isLifted = true;
        Sound("lift");
        handset.MoveTo(-26, HandsetY + 74, 0.35f);
        handset.RotateTo(14, 0.35f);
    }

    public void LayDown()
    {
        if (!isLifted) return;
        isLifted = false;
        Sound("down");
        dial.Object.KillTweens();
        handset.KillTweens();
        handset.MoveTo(0, HandsetY, 0.25f);
        handset.RotateTo(0, 0.25f);
        dial.Object.RotateTo(0, 0.25f);
    }

    /// <summary>Three digits, then the tone.</summary>
    public Routine Dial()
    {
        Lift();
        yield return 0.3f;
        foreach (var digit in new[] { 150, 90, 120 })
        {
            Sound("dial");
            yield return dial.Object.RotateTo(-digit, 0.2f);
            yield return dial.Object.RotateTo(0, 0.3f).With(Eases.Linear);
        }
        Sound("tone");
    }
}
