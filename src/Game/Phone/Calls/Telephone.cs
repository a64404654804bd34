namespace Game;

/// <summary>The drawn telephone on its table. It lifts its handset, dials and rings.</summary>
sealed class Telephone : Component
{
    internal const float Size = 380;

    /// <summary>Scale of the drawings: that of the telephone is 400 units wide.</summary>
    const float Scale = Size / 400;
    const float DialSize = 170 * Scale, HandsetY = 84;

    readonly SceneObject dial = Kit.Picture("Tools/telephone_dial");
    readonly SceneObject handset = Kit.Picture("Tools/telephone_handset");
    bool isLifted;

    internal Telephone() => this.At(0, 0, Size, 420 * Scale).WithChildren(
        Kit.Picture("Tools/telephone").Fill(),
        dial.At(0, -78, DialSize, DialSize),
        handset.At(0, HandsetY, Size, 150 * Scale));

    internal static void PlaySound(string name) => gameManager.soundManager.PlaySound("phone/" + name);

    public void Lift()
    {
        isLifted = true;
        PlaySound("lift");
        handset.MoveTo(-26, HandsetY + 74, 0.35f);
        handset.RotateTo(14, 0.35f);
    }

    public void LayDown()
    {
        if (!isLifted) return;
        isLifted = false;
        PlaySound("down");
        dial.KillTweens();
        handset.KillTweens();
        handset.MoveTo(0, HandsetY, 0.25f);
        handset.RotateTo(0, 0.25f);
        dial.RotateTo(0, 0.25f);
    }

    /// <summary>Dials three digits, then plays the ringing tone.</summary>
    public Routine Dial()
    {
        Lift();
        yield return 0.3f;
        int[] digitAngles = [150, 90, 120];
        foreach (var angle in digitAngles)
        {
            PlaySound("dial");
            yield return dial.RotateTo(-angle, 0.2f);
            yield return dial.RotateTo(0, 0.3f).With(Eases.Linear);
        }
        PlaySound("tone");
    }
}
