namespace Game;

/// <summary>A picture with the details found in it. Each has a numbered frame, and a line that describes it.</summary>
sealed class SearchedPicture : Component, IClick
{
    const float NumberSize = 28;

    readonly string name;
    readonly Palette brand;
    readonly float textWidth;
    readonly HashSet<int> shown = [];

    public Image Picture { get; }

    /// <summary>The descriptions of the details; the window that shows the picture places them.</summary>
    public SceneObject Lines { get; } = Column(18);

    public CloseUp[] Places { get; }

    /// <param name="name">The picture's name in the clues, without the ending for a language.</param>
    /// <param name="room">Size of the place into which the picture has to fit.</param>
    /// <param name="textWidth">Width of the descriptions.</param>
    public SearchedPicture(string name, Palette brand, Vector2 room, float textWidth)
    {
        this.name = name;
        this.brand = brand;
        this.textWidth = textWidth;
        Places = gameManager.dataManager.GetCloseUps(name);
        Picture = Kit.Picture(StoryPicturePath(name), radius: 6);
        Picture.TakesPointer = true;
        var fullSize = Picture.Sprite is { } sprite ? new Vector2(sprite.Width, sprite.Height) : room;
        var size = fullSize * MathF.Min(room.X / fullSize.X, room.Y / fullSize.Y);
        this.At(0, 0, room.X, room.Y).WithChildren(Picture.At(0, 0, size.X, size.Y));
    }

    /// <summary>True if only the picture analysis finds the details, and not a search in the picture's window.</summary>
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

    /// <summary>True if the player has found a detail in the picture, now or earlier.</summary>
    public bool HasFoundAny => shown.Count > 0;

    public void ShowFound()
    {
        var found = playerdata.found.GetValueOrDefault(name, []);
        var knownPlaces = found.Where(place => place >= 0 && place < Places.Length).ToArray();      // a save can be damaged
        foreach (var place in knownPlaces) Show(place);
    }

    /// <summary>Index of the detail at a point of the window, the smallest if several overlap; -1 if there is none.</summary>
    public int PlaceAt(Vector2 pixel)
    {
        var rect = Picture.Object.ScreenRect;
        var (x, y) = ((pixel.X - rect.Left) / rect.Width, (pixel.Y - rect.Top) / rect.Height);
        var placesThere = Enumerable.Range(0, Places.Length).Where(i => Contains(Places[i]));
        return placesThere.OrderBy(i => Places[i].Width * Places[i].Height).FirstOrDefault(-1);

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
        var isNew = shown.Add(place);
        if (isNew)
        {
            Picture.Object.Add(MakeFrame(place));
            Lines.Add(MakeLine(place));
            SaveFound(place);
            KeepNoticeLast();
        }
        var frame = Picture.Object.Find(FrameName(place))!;
        frame.Scale = new(1.3f);
        frame.Alpha = 0;
        frame.ScaleTo(1, 0.3f).With(Eases.OutCirc);
        frame.FadeTo(1, 0.2f);
        var line = Lines.Find(LineName(place))!;
        line.FadeIn(0.4f);
    }

    static string FrameName(int place) => $"place{place + 1}";
    static string LineName(int place) => $"line{place + 1}";

    SceneObject MakeFrame(int place)
    {
        var detail = Places[place];
        var frame = Block(brand.Accent.WithAlpha(20), radius: 8);
        frame.Border = brand.Accent;
        frame.BorderWidth = 3;
        frame.Name(FrameName(place)).WithChildren(MakeNumber(place).FromTopLeft(-12, -12));
        // Anchors count upwards from the lower edge, the table downwards.
        frame.Object.AnchorMin = new(detail.Left, 1 - detail.Top - detail.Height);
        frame.Object.AnchorMax = new(detail.Left + detail.Width, 1 - detail.Top);
        return frame;
    }

    /// <summary>Makes the description of a detail, with its number.</summary>
    SceneObject MakeLine(int place)
    {
        const float gap = 12;
        var detail = Places[place];
        var words = ClueParagraph(new Passage(detail.Text, detail.Clue), brand);
        var layout = new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Spacing = gap };
        return new SceneObject(LineName(place)).With(layout).WithChildren(
            MakeNumber(place),
            words.At(0, 0, textWidth - NumberSize - gap, 0));
    }

    Panel MakeNumber(int place)
    {
        var badge = Badge($"{place + 1}", brand.Accent);
        badge.Radius = NumberSize / 2;
        return badge.At(0, 0, NumberSize, NumberSize);
    }

    /// <summary>Keeps the notice about untaken clues below the last line.</summary>
    void KeepNoticeLast()
    {
        foreach (var notice in Lines.GetBelow<UntakenCluesNotice>().ToArray()) notice.Object.Destroy();
        UntakenCluesNotice.AddTo(Lines, brand, textWidth);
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
}
