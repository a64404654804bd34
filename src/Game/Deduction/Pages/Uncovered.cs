using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Pictures found by the solved pages. They stay visible above the pages that follow.</summary>
sealed class Uncovered : Component
{
    const int Columns = 3;
    const float Gap = 12, Border = 7, CaptionHeight = 30, Breadth = (ReasoningMiddle.Breadth - ReasoningMiddle.LeftMargin - ReasoningMiddle.RightMargin - (Columns - 1) * Gap) / Columns;

    int count;

    internal static Uncovered Make()
    {
        var all = new Uncovered().Name("uncovered");
        all.Object.Active = false;
        return all;
    }

    public void Add(BoardPage done)
    {
        foreach (var (i, detail) in done.Uncovers.Index())
        {
            var photo = CroppedPhoto(detail);
            var left = count * (Breadth + Gap);
            photo.AnchorMin = photo.AnchorMax = photo.Pivot = new(0, 1);
            photo.Position = new(left, 0);
            photo.Rotation = count % 2 == 0 ? -0.8f : 0.7f;
            photo.Alpha = 0;
            photo.Scale = new(0.8f);
            Object.Add(photo);
            photo.FadeTo(1, 0.3f).After(0.3f * i);
            photo.ScaleTo(1, 0.3f).After(0.3f * i);
            Object.Add(Paper.Label(detail.Caption, Small, Paper.Soft).FromTopLeft(left, photo.Height + 4, Breadth, CaptionHeight));
            Object.SizeDelta = Object.SizeDelta with { Y = Math.Max(Object.Height, photo.Height + CaptionHeight) };
            Object.Active = true;
            count++;
        }
    }

    /// <summary>The found part of a photograph, in a white frame. A click shows the whole photograph.</summary>
    static SceneObject CroppedPhoto(BoardDetail detail)
    {
        var whole = Picture(detail.Picture, Framing.Stretch);
        if (whole.Sprite is not { } sprite) return new SceneObject("photo");
        var zoom = (Breadth - 2 * Border) / (detail.Width * sprite.Width);
        var height = detail.Height * sprite.Height * zoom;
        whole.FromTopLeft(-detail.Left * sprite.Width * zoom, -(detail.Top * sprite.Height * zoom), sprite.Width * zoom, sprite.Height * zoom);
        var part = Group("part", whole).Fill(margin: Border);
        part.ClipRadius = 0;
        return Paper.Sheet(Paper.Strip, shadow: 8, radius: 2).Name("photo").At(0, 0, Breadth, height + 2 * Border).WithChildren(part).Object.With(new Photo { Path = detail.Picture });
    }
}
