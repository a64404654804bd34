namespace ContentBuilder;

/// <summary>Composes the SVG of a portrait, back to front.</summary>
/// <param name="recipe">The shapes and colours of the person: { hair: "bob brown", glasses: round, ... }.</param>
/// <param name="paint">The colour of each class in the drawings of parts.</param>
sealed class Portrait(
    FaceStudio studio, IReadOnlyDictionary<string, string> recipe, IReadOnlyDictionary<string, string> paint, bool hasBackground)
{
    /// <summary>Layers that don't tilt with the head.</summary>
    static readonly string[] fixedLayers = ["ground", "clothes-back", "neck", "clothes", "prop", "light"];

    public string Draw(IEnumerable<string> layers)
    {
        var showsThing = recipe.ContainsKey("picture");        // instead of a person
        var content = showsThing ? DrawGround() + DrawPart("picture", ShapeOf("picture")) : DrawPerson(layers);
        var view = recipe.GetValueOrDefault("view", "40 44 440 440");
        return $"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"512\" height=\"512\" viewBox=\"{view}\">{content}</svg>";
    }

    string DrawPerson(IEnumerable<string> layers)
    {
        var looksOtherWay = recipe.GetValueOrDefault("flip", "-") != "-";
        var mirror = looksOtherWay ? " transform=\"matrix(-1 0 0 1 520 0)\"" : "";
        var drawnLayers = layers.Select(layer => PlaceLayer(layer, DrawLayer(layer)));
        return $"<defs><clipPath id=\"face\">{DrawHead()}</clipPath></defs><g{mirror}>{string.Concat(drawnLayers)}</g>";
    }

    string DrawLayer(string layer) => layer switch
    {
        "ground" => DrawGround(),
        "hair-back" => DrawBack("hair"),
        "clothes-back" => DrawBack("clothes"),
        "neck" => DrawPart("body", "neck"),
        "ear" => DrawPart("body", "ear"),
        "head" => $"{DrawHead()}<g clip-path=\"url(#face)\">{DrawPart("body", "lit")}</g>",
        "shadow" => DrawShadowOfHair(),
        "hair" => DrawHair(),
        _ => string.Concat(studio.ShapeNames(recipe, layer).Select(shape => DrawPart(layer, shape))),
    };

    /// <summary>Applies `tilt` to the head, `build` to the width of the shoulders, and `scale` to the person.</summary>
    string PlaceLayer(string layer, string drawn)
    {
        var tilt = recipe.GetValueOrDefault("tilt", "0");
        var build = recipe.GetValueOrDefault("build", "1");
        var scale = recipe.GetValueOrDefault("scale", "1");
        var tiltsWithHead = !fixedLayers.Contains(layer);
        var isBody = layer is "neck" or "clothes" or "clothes-back";
        if (tilt != "0" && tiltsWithHead) drawn = $"<g transform=\"rotate({tilt} 284 380)\">{drawn}</g>";       // around the neck
        if (build != "1" && isBody) drawn = Resize(drawn, $"{build} 1");
        if (scale != "1" && layer != "ground") drawn = Resize(drawn, scale);
        return drawn;
    }

    static string Resize(string drawn, string scale) =>
        $"<g transform=\"translate(284 500) scale({scale}) translate(-284 -500)\">{drawn}</g>";

    string DrawGround() => hasBackground ? DrawPart("ground", "lamp") : "";

    string DrawHead() => DrawPart("head", ShapeOf("head", "oval"));

    string DrawHair() => ShapeOf("hair") == "" ? "" : DrawPart("hair", ShapeOf("hair"));

    /// <summary>Draws the hair once more, a little lower and in the dark tone of the skin, only on the face.</summary>
    string DrawShadowOfHair()
    {
        var hair = DrawHair();
        if (hair == "") return "";
        var shadow = FaceStudio.FillWith(hair, paint["skinShade"]);
        return $"<g clip-path=\"url(#face)\"><g transform=\"translate(5 11)\">{shadow}</g></g>";
    }

    /// <summary>Draws the part of the hair or the clothes that lies behind the person; only some have one.</summary>
    string DrawBack(string kind)
    {
        var shape = ShapeOf(kind) + "-back";
        return studio.HasPart(kind, shape) ? DrawPart(kind, shape) : "";
    }

    string DrawPart(string kind, string shape) => FaceStudio.Colour(studio.FindPart(kind, shape), paint);

    /// <summary>Returns the first word for a part, which is its shape: "bob" for "bob brown"; "" for "-" or none.</summary>
    string ShapeOf(string kind, string fallback = "") => recipe.GetValueOrDefault(kind, fallback).Split(' ')[0].Trim('-');
}
