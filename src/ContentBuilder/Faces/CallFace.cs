using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// The animated face of a caller: an atlas with one picture per frame, "STATE_FRAME". In "STATEsoft_FRAME" and "STATEloud_FRAME"
/// the mouth follows the voice.
/// </summary>
sealed class CallFace
{
    const int Side = 900;

    public string person { get; set; } = "";
    public string view { get; set; } = "40 44 440 440";     // the part of the drawing that is shown: left, top, width, height
    public string soft { get; set; } = "";                  // mouths for a soft voice, one for each frame
    public string loud { get; set; } = "";
    public Dictionary<string, string> always { get; set; } = [];        // parts that change in the same way in all states
    // State → part → its shape in each frame; "open*3" lasts three frames.
    public Dictionary<string, Dictionary<string, string>> states { get; set; } = [];

    /// <summary>Draws all frames. Many of them look the same, so each mood is drawn only once.</summary>
    public IEnumerable<(string Name, byte[] Picture)> Draw(FaceStudio studio)
    {
        var framesByMood = FindFrames().ToLookup(frame => string.Join(' ', frame.Mood));
        var pictureByMood = framesByMood.AsParallel()
            .ToDictionary(frames => frames.Key, frames => DrawMood(studio, frames.First().Mood));
        foreach (var frames in framesByMood)
            foreach (var frame in frames) yield return (frame.Name, pictureByMood[frames.Key]);
    }

    byte[] DrawMood(FaceStudio studio, IReadOnlyDictionary<string, string> mood)
    {
        var svg = studio.Draw(person, background: false, mood);
        var tearSeed = int.Parse(mood.GetValueOrDefault("torn", "0"));    // 0 for an intact picture
        if (tearSeed == 0) return Avatars.RecordPicture(svg, Side);
        return Avatars.RecordPicture(svg, Side, (canvas, picture) => DrawTorn(canvas, picture, new Random(tearSeed)));
    }

    /// <summary>Draws a bad connection: bands of the picture are shifted sideways.</summary>
    static void DrawTorn(SKCanvas canvas, SKPicture picture, Random dice)
    {
        var top = 0;
        while (top < 512)
        {
            var height = dice.Next(14, 90);
            canvas.Save();
            canvas.ClipRect(SKRect.Create(0, top, 512, height));
            var staysInPlace = dice.Next(3) == 0;
            canvas.Translate(staysInPlace ? 0 : dice.Next(-34, 35), 0);
            canvas.DrawPicture(picture);
            canvas.Restore();
            top += height;
        }
    }

    /// <summary>Returns the names of all frames, and their moods: the shapes of the parts that change.</summary>
    IEnumerable<(string Name, Dictionary<string, string> Mood)> FindFrames()
    {
        foreach (var (state, parts) in states)
        {
            var frameCount = int.Parse(parts["frames"]);
            foreach (var (voice, mouths) in FindMouths(state))
            {
                var changingParts = always.Concat(parts).Where(part => part.Key != "frames").ToList();
                if (mouths != "") changingParts.Add(new("mouth", mouths));
                for (var i = 0; i < frameCount; i++) yield return ($"{state}{voice}_{i}", FindMood(changingParts, i));
            }
        }
    }

    /// <summary>Returns the mouths of a state. If it is speaking, it is drawn again for a soft and for a loud voice.</summary>
    IEnumerable<(string Voice, string Mouths)> FindMouths(string state)
    {
        yield return (Voice: "", Mouths: "");       // no ending in the frames' names, and the mouths that the state itself has
        var isSpeaking = state is "1" or "2" or "3" or "4" or "5";
        if (!isSpeaking || soft == "") yield break;
        yield return ("soft", soft);
        yield return ("loud", loud);
    }

    /// <summary>Returns the shape of each changing part in one frame.</summary>
    Dictionary<string, string> FindMood(List<KeyValuePair<string, string>> changingParts, int frame)
    {
        var mood = new Dictionary<string, string> { ["view"] = view };
        foreach (var (part, list) in changingParts)
        {
            var shapes = list.Split(' ').SelectMany(RepeatShape).ToArray();
            mood[part] = shapes[frame % shapes.Length];
        }
        return mood;
    }

    /// <summary>Returns open, open, open for "open*3".</summary>
    static IEnumerable<string> RepeatShape(string shape)
    {
        var words = shape.Split('*');
        return words.Length == 1 ? words : Enumerable.Repeat(words[0], int.Parse(words[1]));
    }
}
