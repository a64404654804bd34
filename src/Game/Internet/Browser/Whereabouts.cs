namespace Game;

/// <summary>Whereabouts, the search engine of the Nine Cities: its colours, and the icons of all sites.</summary>
static class Whereabouts
{
    public const string Address = "https://whereabouts.nine";

    public static readonly Palette Brand = new(Ground: new(0xFFF7F4EC), Sheet: new(0xFFFFFFFF), Line: new(0xFFDDD8CA),
        Ink: new(0xFF1F2A2E), Soft: new(0xFF5C6A6B), Accent: new(0xFF17655A));

    /// <summary>Finds a site's icon by its address; null if it has none.</summary>
    public static Sprite? IconFor(string address)
    {
        var withoutScheme = address.Split("//")[^1];
        var site = withoutScheme.Split('/', '.')[0];
        // "theninefold" has the icon "ninefold".
        return VorlaResources.instance.LoadAvatar(site.StartsWith("the") ? site[3..] : site);
    }
}
