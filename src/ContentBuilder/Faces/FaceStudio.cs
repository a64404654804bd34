using System.Text.RegularExpressions;
using System.Xml.Linq;
using YamlDotNet.Core;
using YamlDotNet.Serialization;

namespace ContentBuilder;

/// <summary>Draws portraits from recipes, which name the head, hair, eyes and so on, and their colours.</summary>
sealed partial class FaceStudio
{
    /// <summary>Layers of a portrait, back to front. "shadow" is the shadow of the hair on the face.</summary>
    public static readonly string[] Layers =
    [
        "ground", "behind", "clothes-back", "tail", "hair-back", "neck", "clothes", "head", "marks", "shadow",
        "mouth", "nose", "eyes", "brows", "beard", "ear", "hair", "glasses", "hat", "prop", "light",
    ];

    static int headCount;

    readonly Dictionary<string, string> parts = [];                       // "hair/bob" -> SVG elements
    readonly Dictionary<string, string> colours;
    // By name, for the cast and the crowd: { hair: "bob brown", glasses: round, ... }.
    readonly Dictionary<string, Dictionary<string, string>> recipes;

    public FaceStudio(string folder)
    {
        var partsFolder = Path.Combine(folder, "parts");
        foreach (var file in Directory.GetFiles(partsFolder, "*.svg", SearchOption.AllDirectories))
        {
            var kind = Path.ChangeExtension(Path.GetRelativePath(partsFolder, file), null).Replace('\\', '/');
            ReadParts(kind, File.ReadAllText(file));
        }
        colours = Read<Dictionary<string, string>>(folder, "colours.yaml");
        Palette = new(colours);
        recipes = Read<Dictionary<string, Dictionary<string, string>>>(folder, "cast.yaml");
        Cast = [.. recipes.Keys];
        // A member of the cast can have a number, and replaces that of the crowd.
        foreach (var (number, recipe) in Read<Crowd>(folder, "crowd.yaml").CreateRecipes()) recipes.TryAdd(number, recipe);
    }

    public Palette Palette { get; }

    public IReadOnlyList<string> Cast { get; }

    /// <summary>The cast and the crowd.</summary>
    public IEnumerable<string> Names => recipes.Keys;

    /// <summary>Reads parts: "bob" in parts/side/hair.svg becomes "side/hair/bob". A part can have several names.</summary>
    void ReadParts(string kind, string svg)
    {
        foreach (Match part in PartPattern().Matches(svg))
            foreach (var name in part.Groups["names"].Value.Split(' '))
            {
                var isWholeKey = name.Contains('/');        // such as "hat/lamplighter", in any file
                parts[isWholeKey ? name : $"{kind}/{name}"] = part.Groups["shapes"].Value;
            }
    }

    public static T Read<T>(string folder, string file)
    {
        using var text = File.OpenText(Path.Combine(folder, file));
        return new DeserializerBuilder().Build().Deserialize<T>(new MergingParser(new Parser(text)));
    }

    // Portraits

    /// <summary>Draws a portrait as SVG.</summary>
    /// <param name="mood">Parts that replace those of the recipe.</param>
    public string Draw(string name, bool background = true, IReadOnlyDictionary<string, string>? mood = null)
    {
        try
        {
            var recipe = FindRecipe(name, changes: mood ?? new Dictionary<string, string>());
            return new Portrait(this, recipe, Palette.Mix(recipe), background).Draw(Layers);
        }
        catch (InvalidDataException error) { throw new InvalidDataException($"Portrait \"{name}\": {error.Message}"); }
    }

    Dictionary<string, string> FindRecipe(string name, IReadOnlyDictionary<string, string> changes)
    {
        if (!recipes.TryGetValue(name, out var known)) throw new InvalidDataException($"nobody is called {name}");
        var recipe = new Dictionary<string, string>(known);
        foreach (var (kind, shape) in changes) recipe[kind] = shape;
        return recipe;
    }

    // Persons in scenes

    /// <summary>Returns the recipe of a person in a scene, who may have other clothes or another mood.</summary>
    public Dictionary<string, string> RecipeForScene(string name, IReadOnlyDictionary<string, string> changes)
    {
        var recipe = FindRecipe(name, changes);
        // In a portrait this is the name of a flame, in a scene the direction of the lamp.
        if (!changes.ContainsKey("light")) recipe.Remove("light");
        return recipe;
    }

    /// <summary>Returns some layers of a portrait's head for a figure, as coloured elements.</summary>
    public IEnumerable<XElement> DrawHead(
        IReadOnlyDictionary<string, string> recipe, IReadOnlyDictionary<string, string> paint, string[] layers)
    {
        // The figure applies its own.
        var uprightRecipe = new Dictionary<string, string>(recipe) { ["tilt"] = "0", ["scale"] = "1", ["flip"] = "-" };
        var svg = new Portrait(this, uprightRecipe, paint, hasBackground: false).Draw(Layers.Where(layers.Contains));
        // A scene can have several heads, so each clip path gets an id of its own.
        var id = "face" + Interlocked.Increment(ref headCount);
        svg = svg.Replace("\"face\"", $"\"{id}\"").Replace("#face", "#" + id);
        svg = svg.Replace(" xmlns=\"http://www.w3.org/2000/svg\"", "");
        var content = XElement.Parse(svg);
        // All layers are in a group, which has no attributes here.
        return [.. content.Elements("defs"), .. content.Elements("g").Elements()];
    }

    /// <summary>Returns one layer of a head from the front, the side or behind; nothing if this view has no such parts.</summary>
    public IEnumerable<XElement> HeadLayer(string view, string layer, IReadOnlyDictionary<string, string> recipe)
    {
        if (layer.EndsWith("-back")) return BackLayer(view, layer[..^"-back".Length], recipe);
        var kind = $"{view}/{layer}";
        if (!parts.Keys.Any(part => part.StartsWith(kind + "/"))) return [];
        var shapes = layer switch
        {
            "ear" => ["ear"],
            // ShapeNames leaves out colours, and would lose the haircut "grey".
            "hair" => [recipe.GetValueOrDefault(layer, "-").Split(' ')[0]],
            _ => ShapeNames(recipe, layer),
        };
        return shapes.Where(shape => shape != "-").SelectMany(shape => Shapes(kind, shape));
    }

    /// <summary>Returns the hair that hangs behind the head, such as side/hair/bob-back; only some haircuts have it.</summary>
    IEnumerable<XElement> BackLayer(string view, string layer, IReadOnlyDictionary<string, string> recipe)
    {
        var kind = $"{view}/{layer}";
        var shapes = ShapeNames(recipe, layer).Select(shape => shape + "-back");
        return shapes.Where(shape => HasPart(kind, shape)).SelectMany(shape => Shapes(kind, shape));
    }

    // Parts

    public bool HasPart(string kind, string shape) => parts.ContainsKey($"{kind}/{shape}");

    /// <summary>Returns the SVG of a part, not coloured yet.</summary>
    public string FindPart(string kind, string shape) =>
        parts.GetValueOrDefault($"{kind}/{shape}") ?? throw new InvalidDataException($"there is no part {kind}/{shape}");

    /// <summary>Returns the SVG elements of a part, not coloured yet.</summary>
    public List<XElement> Shapes(string kind, string shape) => [.. XElement.Parse($"<g>{FindPart(kind, shape)}</g>").Elements()];

    /// <summary>Returns the shapes in a recipe's words, without colours: "vest" for "vest cream". "-" means none.</summary>
    public IEnumerable<string> ShapeNames(IReadOnlyDictionary<string, string> recipe, string layer)
    {
        var fallback = layer == "head" ? "oval" : "";
        var words = recipe.GetValueOrDefault(layer, fallback).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return words.Where(word => word != "-" && !colours.ContainsKey(word));
    }

    // Colours

    /// <summary>Replaces the colour classes in an element.</summary>
    public static XElement Colour(XElement drawn, IReadOnlyDictionary<string, string> paint) =>
        XElement.Parse(Colour(drawn.ToString(SaveOptions.DisableFormatting), paint));

    /// <summary>Replaces colour classes: class="hair" becomes a fill, class="line-hair" a stroke of that colour.</summary>
    public static string Colour(string svg, IReadOnlyDictionary<string, string> paint) => ClassPattern().Replace(svg, match =>
    {
        var name = match.Groups["name"].Value;
        if (!paint.TryGetValue(name, out var colour)) throw new InvalidDataException($"there is no colour class {name}");
        var isLine = match.Groups["line"].Success;
        if (isLine) return $"fill=\"none\" stroke-linecap=\"round\" stroke-linejoin=\"round\" stroke=\"{colour}\"";
        // A stroke covers the edge of the lit shape below, which would show as a hairline.
        var edge = name.EndsWith("Shade") ? $" stroke=\"{colour}\" stroke-width=\"1.5\"" : "";
        return $"fill=\"{colour}\"{edge}";
    });

    /// <summary>Replaces all colours by one.</summary>
    public static string FillWith(string svg, string colour) => ColourPattern().Replace(svg, colour);

    // A part can contain groups, so it ends only where the next part begins, or the file ends.
    [GeneratedRegex("<g id=\"(?<names>[^\"]+)\">(?<shapes>.*?)</g>\\s*(?=<g id=|</svg>)", RegexOptions.Singleline)]
    private static partial Regex PartPattern();

    [GeneratedRegex("class=\"(?<line>line-)?(?<name>\\w+)\"")]
    private static partial Regex ClassPattern();

    [GeneratedRegex("(?<=fill=\"|stroke=\")#\\w+")]
    private static partial Regex ColourPattern();
}
