using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A photograph of a person with the name below. An unknown person is a shadow with a question mark.</summary>
sealed class Portrait : Component
{
    SceneObject photo = null!;
    Text name = null!;
    BoardPiece person = null!;

    public static Portrait Make(BoardPiece person, bool isKnown, float breadth, float tilt)
    {
        var portrait = new Portrait { person = person, name = Paper.Label(isKnown ? person.Text : "?", breadth < 150 ? Small : 20, spacing: 1) };
        portrait.photo = Group("photo", Avatar(isKnown ? person.Face : "moren").Fill());       // "moren" is the shadow
        portrait.Name("portrait").Object.With(Paper.Sheet(Paper.Strip, shadow: 16))
            .With(new PhotoWithName { Photo = portrait.photo, Name = portrait.name, Padding = breadth * 0.07f, MinNameHeight = 38 })
            .WithChildren(portrait.photo, portrait.name);
        portrait.At(0, 0, breadth, breadth * 0.98f + 40).Object.Rotation = tilt;
        return portrait;
    }

    /// <summary>Fades from the shadow to the face, and shows the name.</summary>
    public void Reveal(float time)
    {
        var face = Avatar(person.Face).Fill().Object;
        photo.Add(face);
        face.Alpha = 0;
        face.FadeTo(1, time);
        name.SetText(person.Text);
    }
}
