using Engine;

namespace Game;

/// <summary>The moving faces of those who call.</summary>
static class Portraits
{
    static readonly Dictionary<string, SpriteAtlas?> atlases = [];
    static readonly Dictionary<string, IReadOnlyList<Sprite>> frameLists = [];

    /// <param name="who">"Rir", "Van" or "Vididu".</param>
    public static SpriteAnimation Of(string who)
    {
        var image = new Image { Framing = Framing.Fit, Sprite = VorlaResources.instance.LoadAvatar(who) };      // those without moving faces keep still
        var van = who == "Van" ? MakeVan(image) : null;
        var face = new SpriteAnimation
        {
            ImageSource = image,
            Expressions = van,
            Frames = (state, voice) => Frames(who, $"{state}{voice}_"),
            abnormal_ani = () => Frames(who, "6ani_"),
            wake_ani = () => Frames(who, "7ani_"),
        };
        (van?.Object ?? image.Object).With(face).Name = who;
        Frames(who, "1_");      // while the call opens, so that the first line does not wait for them
        return face;
    }

    static Van MakeVan(Image calm)
    {
        var others = Enumerable.Range(SpriteAnimation.Hate, 6).Select(_ => new Image { Framing = Framing.Fit }).ToArray();
        var van = new Van([calm, calm, .. others]);         // speaking moves the mouth of the calm one
        foreach (var image in others.Prepend(calm)) van.Holds(image.Fill());
        return van;
    }

    // Read when first shown, and kept.
    static IReadOnlyList<Sprite> Frames(string who, string list)
    {
        if (frameLists.TryGetValue(who + list, out var known)) return known;
        if (!atlases.TryGetValue(who, out var atlas)) atlases[who] = atlas = SpriteAtlas.Load("Portrait/" + who);
        return frameLists[who + list] = atlas?.Frames(list) ?? [];
    }
}
