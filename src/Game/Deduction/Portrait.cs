using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A photograph of somebody, with their name. Whoever isn't known yet is a shadow.</summary>
sealed class Portrait : Component
{
    Image face = null!;
    Text name = null!;
    BoardPiece who = null!;

    public static Portrait Make(BoardPiece who, bool isKnown, float breadth, float tilt)
    {
        var photo = new Portrait { who = who, face = Avatar(who.Face), name = Paper.Print("?", breadth < 150 ? Small : 20, align: TextAlign.Center) };
        photo.name.Fit = Fit.None;
        photo.face.Object.Alpha = 0;
        if (isKnown) photo.Reveal(0);
        var edge = breadth * 0.07f;
        photo.Name("portrait").Object.With(Paper.Sheet(Paper.Strip, shadow: 16)).Holds(Avatar("moren").Fill(edge, edge, edge, 40), photo.face.Fill(edge, edge, edge, 40), photo.name.Bottom(38, 2, 2, 2));
        photo.At(0, 0, breadth, breadth * 0.98f + 40).Object.Rotation = tilt;
        return photo;
    }

    public void Reveal(float time)
    {
        name.Say(who.Text);
        if (time == 0) face.Object.Alpha = 1; else face.Object.FadeTo(1, time);
    }
}
