using static Game.Theme;

namespace Game;

/// <summary>A photograph of a person with the name below. An unknown person is a shadow with a question mark.</summary>
sealed class Portrait : Component
{
    const string Shadow = "moren";

    readonly BoardPiece person;
    readonly SceneObject photo;
    readonly Text name;

    public Portrait(BoardPiece person, bool isKnown, float breadth, float tilt)
    {
        this.person = person;
        photo = Group("photo", Avatar(isKnown ? person.Face : Shadow).Fill());
        name = Paper.Label(isKnown ? person.Text : "?", breadth < 150 ? Small : 20, spacing: 1);
        var layout = new PhotoWithName { Photo = photo, Name = name, Padding = breadth * 0.07f, MinNameHeight = 38 };
        this.Name("portrait").Object.With(Paper.Sheet(Paper.Strip, shadow: 16)).With(layout).WithChildren(photo, name);
        this.At(0, 0, breadth, breadth * 0.98f + 40);       // almost square, with the name below
        Object.Rotation = tilt;
    }

    /// <summary>Fades from the shadow to the face, and shows the name.</summary>
    public void Reveal(float time)
    {
        var face = Avatar(person.Face).Fill().Object;
        photo.Add(face);
        face.FadeIn(time);
        name.SetText(person.Text);
    }
}
