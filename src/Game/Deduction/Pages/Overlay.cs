namespace Game;

/// <summary>Compares two photographs: turns the second one over and slides both together, where they fit.</summary>
sealed class Overlay : Component
{
    const float Size = 300, Apart = 170;

    readonly SceneObject first, second;

    internal Overlay(string[] pictures)
    {
        first = MakePhoto(pictures[0]).At(-Apart, 0, Size, Size);
        second = MakePhoto(pictures[1]).At(Apart, 0, Size, Size);
        Object.Alpha = 0;
        this.WithChildren(first, second);
    }

    static SceneObject MakePhoto(string path) =>
        Paper.Sheet(shadow: 22).WithChildren(Picture("Image/" + path, Framing.Cover).Fill(margin: 12));

    /// <summary>Turns the second photograph over, so that it is mirrored, and slides both together.</summary>
    public Routine Compare()
    {
        Paper.Play("paper");
        Object.ScaleTo(1, 0.15f);
        yield return Object.FadeTo(1, 0.15f);
        yield return 1;
        Paper.Play("paper");
        yield return second.ScaleTo(0, 1, 0.2f).With(Eases.InCubic);
        yield return second.ScaleTo(-1, 1, 0.2f);
        yield return 0.3f;
        first.MoveXTo(0, 0.6f);
        second.FadeTo(0.55f, 0.6f);
        yield return second.MoveXTo(0, 0.6f).With(Eases.InOutQuad);
        Paper.Play("right");
        yield return 1.4f;
        yield return Object.FadeTo(0, 0.3f);
        Object.Destroy();
    }
}
