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

    public static Portrait Make(BoardPiece who, bool isKnown, float breadth, float tilt)
    {
        var portrait = new Portrait { who = who, name = Paper.Label(isKnown ? who.Text : "?", breadth < 150 ? Small : 20, spacing: 1) };
        portrait.photo = Group("photo", Avatar(isKnown ? who.Face : "moren").Fill());
        portrait.Name("portrait").Object.With(Paper.Sheet(Paper.Strip, shadow: 16)).With(new Named { Photo = portrait.photo, Name = portrait.name, Edge = breadth * 0.07f, Strip = 38 }).Holds(portrait.photo, portrait.name);
        portrait.At(0, 0, breadth, breadth * 0.98f + 40).Object.Rotation = tilt;
        return portrait;
    }

    /// <summary>The shadow becomes a face.</summary>
    public void Reveal(float time)
    {
        var face = Avatar(who.Face).Fill().Object;
        photo.Add(face);
        face.Alpha = 0;
        face.FadeTo(1, time);
        name.Say(who.Text);
    }
}
