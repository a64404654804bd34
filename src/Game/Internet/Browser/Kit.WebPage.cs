namespace Game;

public static partial class Kit
{
    public const float PageBreadth = 1240;

    /// <summary>Builds the frame of a site's page: a fixed head, and below it centred sections that scroll.</summary>
    /// <param name="head">Keeps its height; null for a page without a head.</param>
    /// <param name="top">Space above the first section.</param>
    public static SceneObject WebPage(
        Palette brand, SceneObject? head, float spacing, IEnumerable<SceneObject> sections, float top = 32, float bottom = 56)
    {
        var layout = new LayoutGroup { CrossAlign = 0.5f, Top = top, Bottom = bottom, Spacing = spacing };
        var column = new SceneObject("page").With(layout).WithChildren(sections);
        var view = Scroll(column.At(0, 0, PageBreadth, 0), brand: brand);
        var headHeight = head?.Height ?? 0;
        var page = new SceneObject("web").With(new PicturePreloader()).WithChildren(
            new Panel { Color = brand.Ground }.Fill(),
            view.Fill(top: headHeight));
        return head is null ? page : page.WithChildren(head.AlongTop(height: headHeight));
    }

    /// <summary>Builds the frame of the component's page. Returns the view in which the sections scroll.</summary>
    public static ScrollView BuildWebPage(
        this Component site, Palette brand, SceneObject? head, float spacing, IEnumerable<SceneObject> sections,
        float top = 32, float bottom = 56)
    {
        var page = WebPage(brand, head, spacing, sections, top, bottom).With(site);
        return page.GetBelow<ScrollView>().First();
    }

    /// <summary>The logo of a site or company, with its words in the player's language.</summary>
    public static Image Logo(string name) => Picture($"Logo/{name}*");

    /// <summary>Creates the keys of numbered texts: this key, followed by 1, 2 and so on.</summary>
    public static string[] NumberedKeys(string key, int count) => [.. Enumerable.Range(1, count).Select(i => key + i)];

    /// <summary>Makes the parts of a page that lie on a picture, such as its title.</summary>
    public static SceneObject PictureBehind(SceneObject picture, params SceneObject[] parts) =>
        new SceneObject("front").ClipChildren().WithChildren([picture.Fill(), .. parts]);

    /// <summary>Makes the ground of a <see cref="PageCard"/> that looks like a sheet of paper with a border.</summary>
    public static Panel BorderedSheet(Palette brand, float radius = 0) =>
        new() { Color = brand.Sheet, Border = brand.Line, Radius = radius, TakesPointer = false };

    /// <summary>Places parts of a page one below the other; each keeps its own width.</summary>
    public static SceneObject Stack(float width, float spacing, params IEnumerable<SceneObject> content) =>
        new SceneObject("stack").With(new LayoutGroup { Spacing = spacing }).At(0, 0, width, 0).WithChildren(content);

    /// <summary>Places parts of a page side by side.</summary>
    public static SceneObject Beside(float spacing, params IEnumerable<SceneObject> content)
    {
        var layout = new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Spacing = spacing };
        return new SceneObject("beside").With(layout).WithChildren(content);
    }

    /// <summary>Places parts of a page one below the other on a ground, which is as high as they need.</summary>
    public static SceneObject PageCard(Panel ground, float width, LayoutGroup layout, params IEnumerable<SceneObject> content) =>
        ground.Object.With(layout).At(0, 0, width, 0).WithChildren(content);

    /// <summary>Makes a hidden notice with which a site says that something isn't available.</summary>
    /// <param name="close">Label of the button.</param>
    /// <param name="onClose">Called when the button is pressed; null to hide the notice.</param>
    public static SceneObject WebNotice(Palette brand, string text, string close, float radius = 0, Action? onClose = null)
    {
        var notice = new Panel { Color = brand.Sheet, Border = brand.Accent, Radius = radius, Shadow = 36 }.Object;
        var words = Label(text, 26, brand.Ink, TextAlign.Center);
        var closeButton = MainButton(close, onClose ?? Hide, brand: brand).OnEscape().PressedByKeys();
        return notice.At(0, 20, 640, 260).Hide().WithChildren(
            words.At(0, 36, 540, 120),
            closeButton.Name("btn_closenotice").At(0, -74, 260, 54));

        void Hide() => notice.Active = false;
    }
}

/// <summary>Prepares all pictures of a page in advance, so that scrolling never waits for one.</summary>
sealed class PicturePreloader : Component
{
    protected override void Started() => Run(PrepareAll());

    Routine PrepareAll()
    {
        foreach (var image in Object.GetBelow<Image>().ToArray())
        {
            if (image is not { Alive: true, Sprite: { } sprite }) continue;
            var scaleX = image.Object.Width / sprite.Width;
            var scaleY = image.Object.Height / sprite.Height;
            var scale = image.Framing == Framing.Cover ? MathF.Max(scaleX, scaleY) : MathF.Min(scaleX, scaleY);
            yield return sprite.PrepareInBackground(Stage.Current.Zoom * scale);
        }
    }
}
