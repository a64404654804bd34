using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A photograph of somebody, with their name. Whoever isn't known yet is a shadow.</summary>
sealed class Portrait : Component
{
    SceneObject photo = null!;
    Text name = null!;
    BoardPiece who = null!;
    float edge;

    public static Portrait Make(BoardPiece who, bool isKnown, float breadth, float tilt)
    {
        var portrait = new Portrait { who = who, edge = breadth * 0.07f, name = Paper.Label(isKnown ? who.Text : "?", breadth < 150 ? Small : 20) };
        portrait.photo = Group("photo", portrait.Face(isKnown ? who.Face : "moren")).Fill();
        portrait.Name("portrait").Object.With(Paper.Sheet(Paper.Strip, shadow: 16)).Holds(portrait.photo, portrait.name.Bottom(38, 2, 2, 2));
        portrait.At(0, 0, breadth, breadth * 0.98f + 40).Object.Rotation = tilt;
        return portrait;
    }

    SceneObject Face(string of) => Avatar(of).Fill(edge, edge, edge, 40).Object;

    /// <summary>The shadow becomes a face.</summary>
    public void Reveal(float time)
    {
        var face = Face(who.Face);
        photo.Add(face);
        face.Alpha = 0;
        face.FadeTo(1, time);
        name.Say(who.Text);
    }
}
