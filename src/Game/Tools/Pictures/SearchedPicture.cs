using System.Numerics;
using Data;
using Engine;

namespace Game;

/// <summary>
/// A picture with the details found in it: each has a numbered frame, and a line
/// beside the picture that describes it. A click on a frame highlights both.
/// </summary>
sealed class SearchedPicture : Component, IClick
{
    readonly HashSet<int> shown = [];
    Palette brand = null!;
    string name = "";
    float breadth;

    /// <summary>The picture itself, scaled to fit.</summary>
    public Image Picture { get; private init; } = null!;

    /// <summary>The descriptions of the details; the window that shows the picture places them.</summary>
    public SceneObject Lines { get; } = Column(18);

    public CloseUp[] Places { get; private init; } = [];

    /// <param name="name">The picture's name in the clues, without the ending for a language.</param>
    /// <param name="textWidth">Width of the descriptions.</param>
    public static SearchedPicture Make(string name, Palette brand, Vector2 room, float textWidth)
    {
        var picture = Kit.Picture(StoryPicturePath(name), radius: 6);
        picture.TakesPointer = true;
        var size = picture.Sprite is { } sprite ? new Vector2(sprite.Width, sprite.Height) : room;
        size *= MathF.Min(room.X / size.X, room.Y / size.Y);
        var made = new SearchedPicture { Picture = picture, Places = gameManager.dataManager.GetCloseUps(name), name = name, brand = brand, breadth = textWidth };
        return made.WithChildren(picture.At(0, 0, size.X, size.Y)).At(0, 0, room.X, room.Y);
    }

    /// <summary>
    /// True if the details are only found by the tool for picture analysis, and not by a search in the picture's window.
    /// </summary>
    internal bool IsForAnalysis => IsForDarkroom(name);
    internal static bool IsForDarkroom(string name) =>
        Tables.Clues.Values.Any(clue => clue.image == name && clue.label.Ids().Contains(ComputerButtonBox.Scan.ToString()));

    /// <summary>The picture's name in the clues, without the ending for a language.</summary>
    internal static string NameOf(string path)
    {
        var name = Path.GetFileName(path);
        return name.EndsWith("_en") || name.EndsWith("_TC") ? name[..^3] : name;
    }

    /// <summary>The last searched picture in which a found clue hasn't been taken yet; null if there is none.</summary>
    internal static string? LastUnfinished
    {
        get
        {
            return playerdata.found.Keys.LastOrDefault(HasFoundClueLeft);

            static bool HasFoundClueLeft(string picture)
            {
                var found = gameManager.dataManager.GetCloseUps(picture).Where((_, i) => playerdata.found[picture].Contains(i));
                return found.Any(place => Clue.IsUntaken(place.Clue));
            }
        }
    }

    /// <summary>Shows the details found earlier. Returns false if there are none.</summary>
    public bool ShowFound()
    {
        var found = playerdata.found.GetValueOrDefault(name, []);
        foreach (var place in found.Where(place => place >= 0 && place < Places.Length).ToArray()) Show(place);
        return shown.Count > 0;
    }

    /// <summary>Index of the detail at a point of the window, the smallest if several overlap; -1 if there is none.</summary>
    public int PlaceAt(Vector2 pixel)
    {
        var rect = Picture.Object.ScreenRect;
        var (x, y) = ((pixel.X - rect.Left) / rect.Width, (pixel.Y - rect.Top) / rect.Height);
        return Enumerable.Range(0, Places.Length).Where(i => Contains(Places[i])).OrderBy(i => Places[i].Width * Places[i].Height).FirstOrDefault(-1);

        bool Contains(CloseUp place) =>
            x >= place.Left && x <= place.Left + place.Width && y >= place.Top && y <= place.Top + place.Height;
    }

    public void Click(PointerEvent e)
    {
        var place = PlaceAt(e.Pixel);
        if (shown.Contains(place)) Show(place);
    }

    /// <summary>Adds the frame and description of a detail. If they are shown already, highlights them.</summary>
    public void Show(int place)
    {
        var detail = Places[place];
        var number = (place + 1).ToString();
        var frame = Picture.Object.Find("place" + number);
        var isNew = shown.Add(place);
        if (isNew)
        {
            frame = new Panel { Color = brand.Accent.WithAlpha(20), Border = brand.Accent, BorderWidth = 3, Radius = 8, TakesPointer = false }.Name("place" + number)
                .WithChildren(Number(number).FromTopLeft(-12, -12));
            frame.AnchorMin = new(detail.Left, 1 - detail.Top - detail.Height);
            frame.AnchorMax = new(detail.Left + detail.Width, 1 - detail.Top);
            Picture.Object.Add(frame);
            Lines.Add(new SceneObject("line" + number).With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Spacing = 12 })
                .WithChildren(
                    Number(number),
                    ClueParagraph(new Passage(detail.Text, detail.Clue), brand).At(0, 0, breadth - 40, 0)));
            SaveFound(place);
            // The notice about untaken clues stays below the last line.
            foreach (var notice in Lines.GetBelow<UntakenCluesNotice>().ToArray()) notice.Object.Destroy();
            UntakenCluesNotice.AddTo(Lines, brand, breadth);
        }
        frame!.Scale = new(1.3f);
        frame.Alpha = 0;
        frame.ScaleTo(1, 0.3f).With(Eases.OutCirc);
        frame.FadeTo(1, 0.2f);
        var line = Lines.Find("line" + number)!;
        line.Alpha = 0;
        line.FadeTo(1, 0.4f);
    }

    /// <summary>Saves the detail as found, so that it is shown whenever the picture is opened.</summary>
    public void SaveFound(int place)
    {
        playerdata.found.TryAdd(name, []);
        var places = playerdata.found[name];
        if (places.Contains(place)) return;
        places.Add(place);
        gameManager.saveManager.SavePlayerData();
    }

    Panel Number(string number)
    {
        var badge = Badge(number, brand.Accent);
        badge.Radius = 14;
        return badge.At(0, 0, 28, 28);
    }
}
