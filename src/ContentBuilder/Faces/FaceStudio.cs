using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;
using YamlDotNet.Core;
using YamlDotNet.Serialization;

namespace ContentBuilder;

/// <summary>Composes portraits from recipes, which name the head, hair, eyes and so on, and their colours.</summary>
sealed partial class FaceStudio
{
    /// <summary>Layers of a portrait, back to front. "shadow" is the shadow of the hair on the face.</summary>
    public static readonly string[] Layers =
        ["ground", "behind", "clothes-back", "tail", "hair-back", "neck", "clothes", "head", "marks", "shadow", "mouth", "nose", "eyes", "brows", "beard", "ear", "hair", "glasses", "hat", "prop", "light"];

    /// <summary>Layers that don't tilt with the head.</summary>
    static readonly string[] FixedLayers = ["ground", "clothes-back", "neck", "clothes", "prop", "light"];

    readonly Dictionary<string, string> parts = [];                       // "hair/bob" -> SVG elements
    readonly Dictionary<string, string> colours;
    // By name, for the cast and the crowd: { hair: "bob brown", glasses: round, ... }.
    readonly Dictionary<string, Dictionary<string, string>> recipes;

    public FaceStudio(string folder)
    {
        // The key of a part is its file and its name: "bob" in parts/side/hair.svg becomes "side/hair/bob". "bob short" are two names of the same part.
        var top = Path.Combine(folder, "parts");
        foreach (var file in Directory.GetFiles(top, "*.svg", SearchOption.AllDirectories))
        {
            var kind = Path.GetRelativePath(top, file)[..^4].Replace('\\', '/');
            foreach (Match part in PartPattern().Matches(File.ReadAllText(file)))
                foreach (var name in part.Groups[1].Value.Split(' '))
                {
                    var isWholeKey = name.Contains('/');        // such as "hat/lamplighter", in any file
                    parts[isWholeKey ? name : $"{kind}/{name}"] = part.Groups[2].Value;
                }
        }
        colours = Read<Dictionary<string, string>>(folder, "colours.yaml");
        recipes = Read<Dictionary<string, Dictionary<string, string>>>(folder, "cast.yaml");
        Cast = [.. recipes.Keys];
        // A member of the cast can have a number, and replaces that of the crowd.
        foreach (var (number, recipe) in Read<Crowd>(folder, "crowd.yaml").CreateRecipes()) recipes.TryAdd(number, recipe);
    }

    public static T Read<T>(string folder, string file) =>
        new DeserializerBuilder().Build().Deserialize<T>(new MergingParser(new Parser(new StringReader(File.ReadAllText(Path.Combine(folder, file))))));

    public IReadOnlyList<string> Cast { get; }

    /// <summary>The cast and the crowd.</summary>
    public IEnumerable<string> Names => recipes.Keys;

    /// <summary>Draws a portrait as SVG.</summary>
    /// <param name="mood">Parts that replace those of the recipe.</param>
    public string Draw(string name, bool background = true, IReadOnlyDictionary<string, string>? mood = null)
    {
        try
        {
            var recipe = new Dictionary<string, string>(recipes[name]);
            foreach (var (kind, shape) in mood ?? new Dictionary<string, string>()) recipe[kind] = shape;
            return Compose(recipe, transparent: !background);
        }
        catch (KeyNotFoundException e) { throw new InvalidDataException($"Portrait \"{name}\": {e.Message}"); }
    }

    /// <summary>The recipe of a person in a scene, with other clothes or another mood if <paramref name="changes"/> name them.</summary>
    public Dictionary<string, string> Recipe(string name, IReadOnlyDictionary<string, string> changes)
    {
        var recipe = new Dictionary<string, string>(recipes.TryGetValue(name, out var known) ? known : throw new InvalidDataException($"nobody is called {name}"));
        recipe.Remove("light");      // in a portrait the name of a flame, in a scene the direction of the lamp
        foreach (var (kind, shape) in changes) recipe[kind] = shape;
        return recipe;
    }

    public bool HasPart(string kind, string shape) => parts.ContainsKey(kind + "/" + shape);

    /// <summary>The SVG elements of a part, not coloured yet.</summary>
    public List<XElement> Shapes(string kind, string shape)
    {
        if (!parts.TryGetValue(kind + "/" + shape, out var part))
            throw new InvalidDataException($"there is no part {kind}/{shape}");
        return [.. XElement.Parse($"<g>{part}</g>").Elements()];
    }

    /// <summary>One layer of a head that is seen from the front, the side or behind, such as "side", "hair"; empty if this view has no such parts.</summary>
    public IEnumerable<XElement> HeadLayer(string view, string layer, IReadOnlyDictionary<string, string> recipe)
    {
        if (layer.EndsWith("-back")) return BackLayer(view, layer[..^"-back".Length], recipe);
        if (!parts.Keys.Any(key => key.StartsWith($"{view}/{layer}/"))) return [];
        var shapes = layer switch
        {
            "ear" => ["ear"],
            // ShapeNames leaves out colours, and would lose the haircut "grey".
            "hair" => [recipe.GetValueOrDefault(layer, "-").Split(' ')[0]],
            _ => ShapeNames(recipe, layer),
        };
        return shapes.Where(shape => shape != "-").SelectMany(shape => Shapes($"{view}/{layer}", shape));
    }

    /// <summary>The part of the hair that lies behind the head, such as side/hair/bob-back; only some haircuts have one.</summary>
    IEnumerable<XElement> BackLayer(string view, string kind, IReadOnlyDictionary<string, string> recipe) =>
        ShapeNames(recipe, kind).Where(shape => HasPart($"{view}/{kind}", shape + "-back")).SelectMany(shape => Shapes($"{view}/{kind}", shape + "-back"));

    /// <summary>The coloured elements of a portrait's head for a figure, only the given layers.</summary>
    public List<XElement> Head(IReadOnlyDictionary<string, string> recipe, Dictionary<string, string> paint, string[] layers)
    {
        // The figure applies its own.
        recipe = new Dictionary<string, string>(recipe) { ["tilt"] = "0", ["scale"] = "1", ["flip"] = "-" };
        // A scene can have several heads, so each clip path gets an id of its own.
        var id = "face" + Interlocked.Increment(ref heads);
        var svg = Compose(recipe, transparent: true, paint, layers.Contains).Replace("\"face\"", $"\"{id}\"").Replace("#face", "#" + id).Replace(" xmlns=\"http://www.w3.org/2000/svg\"", "");
        // Compose puts all layers into a group, which has no attributes here.
        return [.. XElement.Parse(svg).Elements().SelectMany(e => e.Name.LocalName == "g" ? e.Elements() : [e])];
    }
    static int heads;

    /// <summary>The shapes in a recipe's words, without colours: "vest" for "vest cream". "-" means none.</summary>
    IEnumerable<string> ShapeNames(IReadOnlyDictionary<string, string> recipe, string layer) =>
        recipe.GetValueOrDefault(layer, layer == "head" ? "oval" : "").Split(' ', StringSplitOptions.RemoveEmptyEntries).Where(s => s != "-" && !colours.ContainsKey(s));

    string Compose(IReadOnlyDictionary<string, string> recipe, bool transparent, Dictionary<string, string>? paint = null, Func<string, bool>? wanted = null)
    {
        paint ??= Palette(recipe);
        var svg = new StringBuilder($"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"512\" height=\"512\" viewBox=\"{recipe.GetValueOrDefault("view", "40 44 440 440")}\">");
        // A portrait that shows a thing instead of a person
        if (recipe.ContainsKey("picture"))
            return svg + (transparent ? "" : Part("ground", "lamp")) + Part("picture", Shape("picture")) + "</svg>";

        var head = Part("head", Shape("head", "oval"));
        svg.Append($"<defs><clipPath id=\"face\">{head}</clipPath></defs>");
        var looksOtherWay = recipe.GetValueOrDefault("flip", "-") != "-";
        svg.Append(looksOtherWay ? "<g transform=\"matrix(-1 0 0 1 520 0)\">" : "<g>");
        foreach (var layer in Layers.Where(wanted ?? (_ => true))) svg.Append(Placed(layer, DrawLayer(layer)));
        return svg.Append("</g></svg>").ToString();

        // Applies the recipe's `tilt` of the head, `build`, which widens the shoulders, and `scale`, which resizes the person.
        string Placed(string layer, string drawn)
        {
            var (tilt, build, scale) = (recipe.GetValueOrDefault("tilt", "0"), recipe.GetValueOrDefault("build", "1"), recipe.GetValueOrDefault("scale", "1"));
            var tiltsWithHead = !FixedLayers.Contains(layer);
            // Around the neck.
            if (tilt != "0" && tiltsWithHead) drawn = $"<g transform=\"rotate({tilt} 284 380)\">{drawn}</g>";
            if (build != "1" && layer is "neck" or "clothes" or "clothes-back") drawn = Sized(drawn, $"{build} 1");
            return scale != "1" && layer != "ground" ? Sized(drawn, scale) : drawn;
        }

        string DrawLayer(string layer) => layer switch
        {
            "ground" => transparent ? "" : Part("ground", "lamp"),
            "hair-back" or "clothes-back" => Back(layer[..^"-back".Length]),
            "neck" => Part("body", "neck"),
            "ear" => Part("body", "ear"),
            "head" => head + $"<g clip-path=\"url(#face)\">{Part("body", "lit")}</g>",
            "shadow" => ShadowOfHair(),
            "hair" => Hair(),
            _ => string.Concat(ShapeNames(recipe, layer).Select(s => Part(layer, s))),
        };

        // ShapeNames leaves out colours, and would lose the haircut "grey".
        string Hair() => Shape("hair") == "" ? "" : Part("hair", Shape("hair"));

        // The hair once more, a little lower and in the dark tone of the skin, only where it lies on the face.
        string ShadowOfHair() =>
            Shape("hair") == "" ? "" : $"<g clip-path=\"url(#face)\"><g transform=\"translate(5 11)\">{FillWith(Hair(), paint["skinShade"])}</g></g>";

        string Part(string kind, string shape) =>
            Coloured(parts.TryGetValue(kind + "/" + shape, out var p) ? p : throw new KeyNotFoundException($"there is no part {kind}/{shape}"), paint);

        // The shape in a recipe's words, which a colour can follow: "bob" for "bob brown". "" for "-", which means none.
        string Shape(string kind, string otherwise = "") => recipe.GetValueOrDefault(kind, otherwise).Split(' ')[0].Trim('-');

        string Back(string kind) => parts.ContainsKey($"{kind}/{Shape(kind)}-back") ? Part(kind, Shape(kind) + "-back") : "";

        static string Sized(string drawn, string by) =>
            $"<g transform=\"translate(284 500) scale({by}) translate(-284 -500)\">{drawn}</g>";
    }

    /// <summary>All colours of a person by their class. A recipe names few of them; lighter and darker tones are mixed, so that all portraits have the same lamplight.</summary>
    public Dictionary<string, string> Palette(IReadOnlyDictionary<string, string> recipe)
    {
        SKColor Of(string kind, string otherwise)
        {
            var name = recipe.GetValueOrDefault(kind, "").Split(' ').LastOrDefault(colours.ContainsKey) ?? otherwise;
            return SKColor.Parse(colours.TryGetValue(name, out var c) ? c : throw new KeyNotFoundException($"there is no colour {name}"));
        }
        // "bob brown"; a bald head is only "-", and its brows have the colour of the beard.
        var namesHairColour = recipe.GetValueOrDefault("hair", "").Contains(' ');
        SKColor skin = Of("skin", "fair"), hair = Of(namesHairColour ? "hair" : "beard", "brown");
        SKColor cloth = Of("clothes", "navy"), accent = Of("accent", "cream"), ground = Of("ground", "slate"), trousers = Of("trousers", "coal");
        return new()
        {
            ["skin"] = Hex(skin), ["skinShade"] = Mix(skin, "#4B1F45", .30f), ["skinDeep"] = Mix(skin, "#3A1233", .58f), ["skinLight"] = Mix(skin, "#FFE3B0", .4f),
            ["blush"] = Mix(skin, "#D0503F", .28f), ["lip"] = Mix(skin, "#A5323C", .45f), ["lipLine"] = Mix(skin, "#2E0C1C", .78f),
            ["hair"] = Hex(hair), ["hairShade"] = Mix(hair, "#0C0E24", .36f), ["hairLight"] = Mix(hair, "#FFC887", .26f), ["brow"] = Mix(hair, "#1C1018", .40f),
            ["cloth"] = Hex(cloth), ["clothShade"] = Mix(cloth, "#0B0E2C", .36f), ["clothLight"] = Mix(cloth, "#FFD9A0", .24f),
            ["trousers"] = Mix(trousers, "#0B0E2C", .1f), ["trousersShade"] = Mix(trousers, "#0B0E2C", .45f), ["shoe"] = "#33262A", ["shoeShade"] = "#1C1620",
            ["accent"] = Hex(accent), ["accentShade"] = Mix(accent, "#0B0E2C", .36f), ["accentLight"] = Mix(accent, "#FFE3B0", .35f),
            ["ground"] = Mix(ground, "#101A2B", .42f), ["groundShade"] = Mix(ground, "#0B1018", .68f), ["glow"] = Mix(ground, "#E9A24A", .16f),
            ["white"] = "#F3E8DA", ["ink"] = "#1C1018", ["iris"] = "#3A2218", ["glint"] = "#FFF6E4", ["lamp"] = "#FFC766", ["metal"] = "#C9B28A", ["coal"] = "#2A2D3B",
            ["lampShade"] = "#D98F3C", ["lampLight"] = "#FFE9B8", ["leaf"] = "#6F9A62", ["leafShade"] = "#456F52", ["skyShade"] = "#7FA0BA", ["paperShade"] = "#C9BBB0", ["hood"] = "#2C6270", ["hoodShade"] = "#1C4152", ["hoodLight"] = "#7C9C84", ["hoodDeep"] = "#122B3A", ["lining"] = "#C08436", ["liningShade"] = "#7C4A34",
            ["scarf"] = "#A8473A", ["scarfShade"] = "#74303A", ["scarfLight"] = "#D27A4E", ["brass"] = "#D6A452", ["brassShade"] = "#93652F", ["wood"] = "#8A5A3A", ["woodShade"] = "#4E3230",
            ["cat"] = "#D9833B", ["catShade"] = "#A65430", ["navyMark"] = "#2F5F86", ["brickRed"] = "#B5533F",
            ["groundLight"] = Mix(ground, "#C8D4E4", .38f), ["vanGlow"] = "#5BD1E6", ["vanLight"] = "#D9F7FF", ["vanRed"] = "#E5484D", ["vanPale"] = "#FFDCD2",
        };
    }

    static string Hex(SKColor c) => $"#{c.Red:X2}{c.Green:X2}{c.Blue:X2}";

    /// <summary>Mixes a share of another colour into a colour.</summary>
    public static string Mix(SKColor a, string with, float share)
    {
        var b = SKColor.Parse(with);
        byte Of(byte x, byte y) => (byte)(x + (y - x) * share);
        return Hex(new(Of(a.Red, b.Red), Of(a.Green, b.Green), Of(a.Blue, b.Blue)));
    }

    /// <summary>Replaces colour classes: class="hair" becomes a fill, class="line-hair" a stroke of that colour.</summary>
    static string Coloured(string part, Dictionary<string, string> paint) => ClassPattern().Replace(part, m =>
    {
        var name = m.Groups[2].Value;
        if (!paint.TryGetValue(name, out var colour)) throw new KeyNotFoundException($"there is no colour class {name}");
        if (m.Groups[1].Success) return $"fill=\"none\" stroke-linecap=\"round\" stroke-linejoin=\"round\" stroke=\"{colour}\"";
        // A stroke covers the edge of the lit shape below, which would show as a hairline.
        return $"fill=\"{colour}\"" + (name.EndsWith("Shade") ? $" stroke=\"{colour}\" stroke-width=\"1.5\"" : "");
    });

    /// <summary>Replaces the colour classes in an element.</summary>
    public XElement Coloured(XElement drawn, Dictionary<string, string> paint) =>
        XElement.Parse(Coloured(drawn.ToString(SaveOptions.DisableFormatting), paint));

    /// <summary>Replaces all colours by one.</summary>
    static string FillWith(string part, string colour) => ColourPattern().Replace(part, colour);

    // A part can contain groups, so it ends only where the next part begins, or the file ends.
    [GeneratedRegex("<g id=\"([^\"]+)\">(.*?)</g>\\s*(?=<g id=|</svg>)", RegexOptions.Singleline)] private static partial Regex PartPattern();
    [GeneratedRegex("class=\"(line-)?(\\w+)\"")] private static partial Regex ClassPattern();
    [GeneratedRegex("(?<=fill=\"|stroke=\")#\\w+")] private static partial Regex ColourPattern();
}
