using Engine;

namespace Game;

/// <summary>Creates the animated faces of callers.</summary>
static class Portraits
{
    static readonly Dictionary<string, SpriteAtlas?> atlases = [];
    static readonly Dictionary<string, IReadOnlyList<Sprite>> frameLists = [];

    /// <param name="who">"Rir", "Van" or "Vididu". Other faces don't move.</param>
    public static SpriteAnimation For(string who)
    {
        var image = new Image { Framing = Framing.Fit, Sprite = VorlaResources.instance.LoadAvatar(who) };
        var van = who == "Van" ? MakeVan(image) : null;     // his expressions fade into each other
        // In the atlas of a face, the frames are called "1_0", "1_1" and so on; "1soft_0" with
        // a mouth for a soft voice. Those of the interludes begin with "6ani_" and "7ani_".
        var face = new SpriteAnimation
        {
            ImageSource = image,
            Expressions = van,
            Frames = (state, voice) => Frames(who, $"{state}{voice}_"),
            abnormal_ani = () => Frames(who, "6ani_"),
            wake_ani = () => Frames(who, "7ani_"),
        };
        var place = van?.Object ?? image.Object;
        place.With(face).Name = who;
        Frames(who, "1_");      // loads them while the call opens, so that the first line needn't wait
        return face;
    }

    static Van MakeVan(Image calm)
    {
        // One image for each expression, by number. The first two, calm and speaking, differ only in the mouth and share one.
        const int othersCount = SpriteAnimation.Wake - SpriteAnimation.Speak;       // those after Speak, up to the last one, Wake
        var others = Enumerable.Range(0, othersCount).Select(_ => new Image { Framing = Framing.Fit }).ToArray();
        var van = new Van([calm, calm, .. others]);
        foreach (var image in others.Prepend(calm)) van.WithChildren(image.Fill());
        return van;
    }

    /// <summary>The frames of an animation, loaded on first use and cached.</summary>
    /// <param name="list">How the names of its frames begin, such as "1soft_".</param>
    static IReadOnlyList<Sprite> Frames(string who, string list)
    {
        if (frameLists.TryGetValue(who + list, out var known)) return known;
        if (!atlases.TryGetValue(who, out var atlas))
        {
            atlas = SpriteAtlas.Load("Portrait/" + who);
            atlases[who] = atlas;
        }
        var frames = atlas?.Frames(list) ?? [];
        frameLists[who + list] = frames;
        return frames;
    }
}
