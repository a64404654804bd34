using SkiaSharp;

namespace ContentBuilder;

/// <summary>The animated face of a caller: an atlas with one picture per frame, "STATE_FRAME". In "STATEsoft_FRAME" and "STATEloud_FRAME" the mouth follows the voice.</summary>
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
        var framesByMood = Frames().GroupBy(frame => string.Join(' ', frame.Mood)).ToList();
        var drawn = framesByMood.AsParallel().Select(same => (Names: same.Select(frame => frame.Name), Picture: Draw(studio, same.First().Mood))).ToList();
        return drawn.SelectMany(one => one.Names.Select(name => (name, one.Picture)));
    }

    /// <summary>The names of all frames, and their moods: the shapes of the parts that change.</summary>
    IEnumerable<(string Name, Dictionary<string, string> Mood)> Frames()
    {
        foreach (var (state, parts) in states)
            foreach (var (voice, mouths) in Mouths(state))
            {
                var changing = mouths == "" ? parts : new(parts) { ["mouth"] = mouths };
                for (var i = 0; i < int.Parse(parts["frames"]); i++)
                    yield return ($"{state}{voice}_{i}", MoodAt(changing, i));
            }
    }

    /// <summary>The lists of mouths with which a state is drawn. States 1 to 5 are speaking, so they are drawn again for a soft and for a loud voice.</summary>
    IEnumerable<(string Voice, string Shapes)> Mouths(string state)
    {
        yield return (Voice: "", Shapes: "");       // no ending in the frames' names, and the mouths that the state itself has
        var isSpeaking = state is "1" or "2" or "3" or "4" or "5";
        if (!isSpeaking || soft == "") yield break;
        yield return ("soft", soft);
        yield return ("loud", loud);
    }

    byte[] Draw(FaceStudio studio, IReadOnlyDictionary<string, string> mood)
    {
        var tearSeed = int.Parse(mood.GetValueOrDefault("torn", "0"));    // 0 for an intact picture
        return Avatars.RecordPicture(studio.Draw(person, background: false, mood), Side, (canvas, picture) =>
        {
            if (tearSeed == 0) canvas.DrawPicture(picture); else DrawTorn(canvas, picture, new Random(tearSeed));
        });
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

    /// <summary>The shape of each changing part in frame i of a state.</summary>
    Dictionary<string, string> MoodAt(Dictionary<string, string> state, int i)
    {
        var mood = new Dictionary<string, string> { ["view"] = view };
        foreach (var (part, list) in always.Concat(state).Where(part => part.Key != "frames"))     // "frames" is their number
        {
            var shapes = list.Split(' ').SelectMany(Repeat).ToList();
            mood[part] = shapes[i % shapes.Count];
        }
        return mood;

        // "open*3" becomes open, open, open.
        static IEnumerable<string> Repeat(string shape) =>
            shape.Split('*') is [var name, var times] ? Enumerable.Repeat(name, int.Parse(times)) : [shape];
    }
}
