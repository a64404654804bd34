using static Game.Theme;

namespace Game;

/// <summary>A picture on paper. A click enlarges it, so that small writing can be read.</summary>
sealed class Photo : Component, IClick
{
    public required string Path { get; init; }

    /// <summary>Details found in the picture by a closer look; empty if they aren't marked.</summary>
    public CloseUp[] CloseUps { get; init; } = [];

    public void Click(PointerEvent e)
    {
        if (gameManager.reasoningManager?.open is { } board) NearPhoto.Show(Path, CloseUps, board.showpanel);
    }

    /// <summary>Marks the found details with numbers in the picture.</summary>
    public static void AddNumbers(Image picture, CloseUp[] details, float breadth)
    {
        for (var i = 0; i < details.Length; i++)
        {
            var detail = details[i];
            var pictureHeight = breadth * 2 / 3;        // about right for all pictures
            var shorterSide = MathF.Min(detail.Width * breadth, detail.Height * pictureHeight);
            var badge = NumberBadge(i, textSize: 0.62f * shorterSide).Object;
            // The badge covers the detail exactly. Anchors are measured from the bottom of the picture, details from its top.
            var top = 1 - detail.Top;
            badge.AnchorMin = new(detail.Left, top - detail.Height);
            badge.AnchorMax = new(detail.Left + detail.Width, top);
            badge.Position = badge.SizeDelta = default;
            picture.Object.Add(badge);
        }
    }

    internal static Panel NumberBadge(int i, float textSize)
    {
        var number = OneLine($"{i + 1}", textSize, Paper.Ink, TextAlign.Center, bold: true);
        return Block(Lamp, radius: 0.25f * textSize).WithChildren(number.Fill());
    }
}

/// <summary>A picture enlarged over the whole board, until the next click.</summary>
sealed class NearPhoto : Component, IClick
{
    const float MaxWidth = 1500, MaxHeight = 940, Edge = 16;

    /// <summary>False while the picture fades out.</summary>
    public bool IsOpen => Object.TakesPointer;

    public static void Show(string path, CloseUp[] details, SceneObject table)
    {
        var picture = Kit.Picture(path);
        if (picture.Sprite is not { } sprite) return;
        var zoom = MathF.Min(MaxWidth / sprite.Width, MaxHeight / sprite.Height);
        var (breadth, height) = (sprite.Width * zoom, sprite.Height * zoom);
        Photo.AddNumbers(picture, details, breadth);
        var sheet = Paper.Sheet(shadow: 40).WithChildren(picture.Fill(margin: Edge));
        var near = new NearPhoto().Name("nearPhoto").Fill();
        near.Object.With(new Panel { Color = SKColors.Black.WithAlpha(170) });
        table.Add(near.WithChildren(sheet.At(0, 0, breadth + 2 * Edge, height + 2 * Edge)));
        Paper.Play("paper");
        near.Object.FadeIn(0.15f);
    }

    public void Click(PointerEvent e) => PutAway();

    public void PutAway()
    {
        Object.TakesPointer = false;
        Object.FadeTo(0, 0.12f).Then(Object.Destroy);
    }
}
