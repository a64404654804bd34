using System.Numerics;
using Data;
using Engine;

namespace Game;

/// <summary>A picture with what can be found in it: each place has a numbered frame, and a line beside the picture that says what it is. A click on the place shows the line.</summary>
sealed class SearchedPicture : Component, IClick
{
    readonly HashSet<int> shown = [];
    Palette brand = null!;
    string name = "";
    float breadth;

    /// <summary>The picture in its own size.</summary>
    public Image Picture { get; private init; } = null!;

    /// <summary>A column for the lines; its owner places it.</summary>
    public SceneObject Lines { get; } = Column(18);

    public CloseUp[] Places { get; private init; } = [];

    /// <param name="name">Name of the picture, as clues give it.</param>
    /// <param name="lines">Breadth of the lines.</param>
    public static SearchedPicture Make(string name, Palette brand, Vector2 room, float lines)
    {
        var picture = Kit.Picture(PathOf(name), radius: 6);
        picture.TakesPointer = true;
        var size = picture.Sprite is { } sprite ? new Vector2(sprite.Width, sprite.Height) : room;
        size *= MathF.Min(room.X / size.X, room.Y / size.Y);
        var made = new SearchedPicture { Picture = picture, Places = gameManager.dataManager.GetCloseUps(name), name = name, brand = brand, breadth = lines };
        return made.Holds(picture.At(0, 0, size.X, size.Y)).At(0, 0, room.X, room.Y);
    }

    /// <summary>What is in it shows only to whoever points at it in the darkroom: its note has the way there.</summary>
    internal bool IsForAnalysis => IsAnalysed(name);
    internal static bool IsAnalysed(string name) => gameManager.dataManager.dic1.Values.Any(clue => clue.image == name && clue.label.Ids().Contains(ComputerButtonBox.Scan.ToString()));

    /// <summary>The picture with words in the player's language, else the common one.</summary>
    internal static string PathOf(string name)
    {
        var ending = I18N.instance.gameLang switch { LanguageCode.EN => "_en", LanguageCode.TC => "_TC", _ => "" };
        return Resources.Has("Image/" + name + ending) ? "Image/" + name + ending : "Image/" + name;
    }

    /// <summary>Its name again, in whatever language it is shown.</summary>
    internal static string NameOf(string path)
    {
        var name = Path.GetFileName(path);
        return name.EndsWith("_en") || name.EndsWith("_TC") ? name[..^3] : name;
    }

    /// <summary>The newest picture in which something was found that the player hasn't taken; null when there is none.</summary>
    internal static string? LastUnfinished => playerdata.found.Keys.LastOrDefault(picture =>
        gameManager.dataManager.GetCloseUps(picture).Where((place, i) => playerdata.found[picture].Contains(i)).Any(place => Clue.IsLeft(place.Clue)));

    /// <summary>What has been found in it before, on whatever evening. False when there is nothing.</summary>
    public bool ShowFound()
    {
        foreach (var place in playerdata.found.GetValueOrDefault(name, []).Where(place => place >= 0 && place < Places.Length).ToArray()) Show(place);
        return shown.Count > 0;
    }

    /// <summary>The place under a point of the window, the smallest if several; -1 when there is none.</summary>
    public int PlaceAt(Vector2 pixel)
    {
        var rect = Picture.Object.ScreenRect;
        var (x, y) = ((pixel.X - rect.Left) / rect.Width, (pixel.Y - rect.Top) / rect.Height);
        return Enumerable.Range(0, Places.Length).Where(i => x >= Places[i].Left && x <= Places[i].Left + Places[i].Width && y >= Places[i].Top && y <= Places[i].Top + Places[i].Height)
            .OrderBy(i => Places[i].Width * Places[i].Height).FirstOrDefault(-1);
    }

    public void Click(PointerEvent e)
    {
        if (PlaceAt(e.Pixel) is var place && shown.Contains(place)) Show(place);
    }

    /// <summary>Frames a place and says what it is; one that is known already only flashes, and its line with it.</summary>
    public void Show(int place)
    {
        var (at, number) = (Places[place], (place + 1).ToString());
        var frame = Picture.Object.Find("place" + number);
        if (shown.Add(place))
        {
            frame = new Panel { Color = brand.Accent.WithAlpha(20), Border = brand.Accent, BorderWidth = 3, Radius = 8, TakesPointer = false }.Name("place" + number)
                .Holds(Number(number).Pin(0, 1).At(-12, 12));
            frame.AnchorMin = new(at.Left, 1 - at.Top - at.Height);
            frame.AnchorMax = new(at.Left + at.Width, 1 - at.Top);
            Picture.Object.Add(frame);
            Lines.Add(new SceneObject("line" + number).With(new LayoutGroup { Flow = Flow.Right, Hugs = true, Spacing = 12 })
                .Holds(Number(number), ClueParagraph(new Passage(at.Text, at.Clue), brand).At(0, 0, breadth - 40, 0)));
            SaveFound(place);
            foreach (var notice in Lines.GetBelow<WorthKeeping>().ToArray()) notice.Object.Destroy();
            WorthKeeping.Seek(Lines, brand, breadth);
        }
        frame!.Scale = new(1.3f);
        frame.Alpha = 0;
        frame.ScaleTo(1, 0.3f).With(Eases.OutCirc);
        frame.FadeTo(1, 0.2f);
        var line = Lines.Find("line" + number)!;
        line.Alpha = 0;
        line.FadeTo(1, 0.4f);
    }

    /// <summary>From now on it is known, and can be looked up again.</summary>
    public void SaveFound(int place)
    {
        if (!playerdata.found.TryGetValue(name, out var places)) playerdata.found[name] = places = [];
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
