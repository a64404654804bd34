using static Game.Theme;

namespace Game;

/// <summary>Pictures found by the solved pages. They stay visible above the pages that follow.</summary>
sealed class Uncovered : Component
{
    const int Columns = 3;
    const float Gap = 12, Border = 7, CaptionHeight = 30;
    const float SheetWidth = ReasoningMiddle.Breadth - ReasoningMiddle.LeftMargin - ReasoningMiddle.RightMargin;
    const float Breadth = (SheetWidth - (Columns - 1) * Gap) / Columns;

    int count;

    internal Uncovered() => this.Name("uncovered").Hide();

    /// <summary>Adds the pictures that a solved page has uncovered. They appear one after the other.</summary>
    public void Add(BoardPage solved)
    {
        foreach (var (i, detail) in solved.Uncovers.Index())
        {
            var left = count * (Breadth + Gap);
            var photo = MakeCroppedPhoto(detail).FromTopLeft(left, 0);
            var caption = Paper.Label(detail.Caption, Small, Paper.Soft);
            photo.Rotation = count % 2 == 0 ? -0.8f : 0.7f;
            this.WithChildren(
                photo,
                caption.FromTopLeft(left, photo.Height + 4, Breadth, CaptionHeight));
            Object.Height = Math.Max(Object.Height, photo.Height + CaptionHeight);
            Object.Active = true;
            photo.Scale = new(0.8f);
            photo.FadeIn(0.3f).After(0.3f * i);
            photo.ScaleTo(1, 0.3f).After(0.3f * i);
            count++;
        }
    }

    /// <summary>Makes the found part of a photograph, in a white frame. A click shows the whole photograph.</summary>
    static SceneObject MakeCroppedPhoto(BoardDetail detail)
    {
        var whole = Picture(detail.Picture, Framing.Stretch);
        if (whole.Sprite is not { } sprite) return new SceneObject("photo");
        // The whole photograph is so large that the found part is as wide as the frame.
        var partWidthInFile = detail.Width * sprite.Width;
        var zoom = (Breadth - 2 * Border) / partWidthInFile;
        var (wholeWidth, wholeHeight) = (sprite.Width * zoom, sprite.Height * zoom);
        // It is moved up and left until the found part lies in the frame, which cuts off the rest.
        var (partLeft, partTop) = (detail.Left * wholeWidth, detail.Top * wholeHeight);
        whole.FromTopLeft(-partLeft, -partTop, wholeWidth, wholeHeight);
        var part = Group("part", whole);
        part.ClipChildren();
        var frame = Paper.Sheet(Paper.Strip, shadow: 8, radius: 2).Name("photo").Object.With(new Photo { Path = detail.Picture });
        return frame.At(0, 0, Breadth, detail.Height * wholeHeight + 2 * Border).WithChildren(part.Fill(margin: Border));
    }
}
