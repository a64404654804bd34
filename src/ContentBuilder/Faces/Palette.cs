using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// Mixes all colours of a person. A recipe names few of them; lighter and darker tones are mixed, so that all portraits have the
/// same lamplight.
/// </summary>
/// <param name="colours">The colours that a recipe can name.</param>
sealed class Palette(IReadOnlyDictionary<string, string> colours)
{
    const string Night = "#0B0E2C";

    /// <summary>Returns the colour of each class in the drawings of parts.</summary>
    public Dictionary<string, string> Mix(IReadOnlyDictionary<string, string> recipe)
    {
        // "bob brown"; a bald head is only "-", and its brows have the colour of the beard.
        var namesHairColour = recipe.GetValueOrDefault("hair", "").Contains(' ');
        var skin = Find(recipe, "skin", "fair");
        var hair = Find(recipe, namesHairColour ? "hair" : "beard", "brown");
        var cloth = Find(recipe, "clothes", "navy");
        var accent = Find(recipe, "accent", "cream");
        var ground = Find(recipe, "ground", "slate");
        var trousers = Find(recipe, "trousers", "coal");
        return new()
        {
            ["skin"] = Hex(skin), ["skinShade"] = Mix(skin, "#4B1F45", .30f), ["skinDeep"] = Mix(skin, "#3A1233", .58f),
            ["skinLight"] = Mix(skin, "#FFE3B0", .4f), ["blush"] = Mix(skin, "#D0503F", .28f),
            ["lip"] = Mix(skin, "#A5323C", .45f), ["lipLine"] = Mix(skin, "#2E0C1C", .78f),
            ["hair"] = Hex(hair), ["hairShade"] = Mix(hair, "#0C0E24", .36f), ["hairLight"] = Mix(hair, "#FFC887", .26f),
            ["brow"] = Mix(hair, "#1C1018", .40f),
            ["cloth"] = Hex(cloth), ["clothShade"] = Mix(cloth, Night, .36f), ["clothLight"] = Mix(cloth, "#FFD9A0", .24f),
            ["trousers"] = Mix(trousers, Night, .1f), ["trousersShade"] = Mix(trousers, Night, .45f),
            ["accent"] = Hex(accent), ["accentShade"] = Mix(accent, Night, .36f), ["accentLight"] = Mix(accent, "#FFE3B0", .35f),
            ["ground"] = Mix(ground, "#101A2B", .42f), ["groundShade"] = Mix(ground, "#0B1018", .68f),
            ["groundLight"] = Mix(ground, "#C8D4E4", .38f), ["glow"] = Mix(ground, "#E9A24A", .16f),

            // The same for everybody
            ["shoe"] = "#33262A", ["shoeShade"] = "#1C1620",
            ["white"] = "#F3E8DA", ["ink"] = "#1C1018", ["iris"] = "#3A2218", ["glint"] = "#FFF6E4",
            ["lamp"] = "#FFC766", ["lampShade"] = "#D98F3C", ["lampLight"] = "#FFE9B8",
            ["metal"] = "#C9B28A", ["coal"] = "#2A2D3B", ["brass"] = "#D6A452", ["brassShade"] = "#93652F",
            ["wood"] = "#8A5A3A", ["woodShade"] = "#4E3230", ["leaf"] = "#6F9A62", ["leafShade"] = "#456F52",
            ["skyShade"] = "#7FA0BA", ["paperShade"] = "#C9BBB0", ["navyMark"] = "#2F5F86", ["brickRed"] = "#B5533F",
            ["hood"] = "#2C6270", ["hoodShade"] = "#1C4152", ["hoodLight"] = "#7C9C84", ["hoodDeep"] = "#122B3A",
            ["lining"] = "#C08436", ["liningShade"] = "#7C4A34",
            ["scarf"] = "#A8473A", ["scarfShade"] = "#74303A", ["scarfLight"] = "#D27A4E",
            ["cat"] = "#D9833B", ["catShade"] = "#A65430",
            ["vanGlow"] = "#5BD1E6", ["vanLight"] = "#D9F7FF", ["vanRed"] = "#E5484D", ["vanPale"] = "#FFDCD2",
        };
    }

    /// <summary>Returns the colour that a recipe names for a part, such as brown for "bob brown".</summary>
    SKColor Find(IReadOnlyDictionary<string, string> recipe, string part, string fallback)
    {
        var words = recipe.GetValueOrDefault(part, "").Split(' ');
        var name = words.LastOrDefault(colours.ContainsKey) ?? fallback;
        if (!colours.TryGetValue(name, out var colour)) throw new InvalidDataException($"there is no colour {name}");
        return SKColor.Parse(colour);
    }

    /// <summary>Mixes a share of another colour into a colour.</summary>
    public static string Mix(SKColor colour, string otherColour, float share)
    {
        var other = SKColor.Parse(otherColour);
        return Hex(new(Blend(colour.Red, other.Red), Blend(colour.Green, other.Green), Blend(colour.Blue, other.Blue)));

        byte Blend(byte from, byte to) => (byte)(from + (to - from) * share);
    }

    static string Hex(SKColor colour) => $"#{colour.Red:X2}{colour.Green:X2}{colour.Blue:X2}";
}
