namespace Game;

/// <summary>Creates the animated faces of callers.</summary>
static class Portraits
{
    static readonly Dictionary<string, SpriteAtlas?> atlases = [];

    /// <summary>Creates the face with this name. Only "Rir", "Van" and "Vididu" move.</summary>
    public static SpriteAnimation For(string who)
    {
        var image = new Image { Framing = Framing.Fit, Sprite = VorlaResources.instance.LoadAvatar(who) };
        var van = who == "Van" ? MakeVan(image) : null;     // his expressions fade into each other
        // The frames have names: "1_0", "1_1" and so on for expression 1 with a closed mouth, "1soft_0"
        // and so on with a mouth for a soft voice. Those of the two interludes begin with "6ani_" and "7ani_".
        var face = new SpriteAnimation
        {
            ImageSource = image,
            Expressions = van,
            Frames = (state, voice) => FramesOf(who, $"{state}{voice}_"),
            abnormal_ani = () => FramesOf(who, "6ani_"),
            wake_ani = () => FramesOf(who, "7ani_"),
        };
        var faceObject = van?.Object ?? image.Object;       // Van's object has the images of all his expressions
        faceObject.With(face).Name = who;
        FramesOf(who, "1_");      // loads them while the call opens, so that the first line needn't wait
        return face;
    }

    /// <summary>Makes an image for each expression. The first two differ only in the mouth, and share one.</summary>
    static Van MakeVan(Image calm)
    {
        var others = Enumerable.Range(2, SpriteAnimation.StateCount - 2).Select(_ => new Image { Framing = Framing.Fit });
        Image[] images = [calm, .. others];     // the others get their pictures when they are shown
        return new Van([calm, .. images]).WithChildren(images.Select(image => image.Fill().Object));
    }

    /// <summary>The frames whose names begin like this, such as "1soft_".</summary>
    static IReadOnlyList<Sprite> FramesOf(string who, string prefix)
    {
        if (!atlases.ContainsKey(who)) atlases[who] = SpriteAtlas.Load("Portrait/" + who);
        return atlases[who]?.Frames(prefix) ?? [];
    }
}
