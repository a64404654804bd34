using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>How a figure stands or sits, from content/faces/poses.yaml. Lengths are in millimetres; 0 0 is the floor below the figure, which looks left.</summary>
sealed class Pose
{
    public string view { get; set; } = "front";
    public string face { get; set; } = "quarter";
    public float[] neck { get; set; } = [0, -1480];
    public float lean { get; set; }                     // how far the back leans forwards, in degrees
    public bool tail { get; set; } = true;              // whether long coats reach the knees
    public List<string> legs { get; set; } = [];        // paths from hip to ankle, the far leg first
    public float[] feet { get; set; } = [];             // rotation of each foot in degrees
    public string near { get; set; } = "";              // the near hand: x and y of the wrist, shape, angle
    public string far { get; set; } = "";               // the far hand, in the same form
}

/// <summary>Draws whole persons of the cast for scenes.</summary>
sealed class Figures(string folder)
{
    readonly FaceStudio studio = new(folder);
    readonly Dictionary<string, Pose> poses = FaceStudio.Read<Dictionary<string, Pose>>(folder, "poses.yaml");

    /// <param name="options">Attributes of the drawing: pose, light, hands, other clothes or another mood.</param>
    /// <param name="held">Objects in the hands; their attribute "in" names the hand.</param>
    public XElement Draw(string name, IReadOnlyDictionary<string, string> options, IReadOnlyList<XElement> held)
    {
        if (options.Keys.FirstOrDefault(option => !Figure.OptionNames.Contains(option) && !FaceStudio.Layers.Contains(option)) is { } unknown)
            throw new InvalidDataException($"a figure has no {unknown}");
        var recipe = studio.Recipe(name, options);
        var poseName = options.GetValueOrDefault("pose", "standing");
        if (!poses.TryGetValue(poseName, out var pose)) throw new InvalidDataException($"there is no pose {poseName}");
        return new Figure(studio, recipe, pose, held).Draw();
    }
}

/// <summary>
/// A person in a scene: a head made of the portraits' parts (in three-quarter view as in portraits, or from the front, the side or behind), a body in a pose,
/// and arms that bend until the hands are in place. Everything is lit from one side, see <see cref="Lamplight"/>.
/// </summary>
sealed class Figure
{
    public static readonly string[] OptionNames = ["pose", "face", "turn", "near", "far", "only", "light", "rim", "glow", "air", "tilt", "skin", "accent", "trousers", "build", "body", "scale"];
    static readonly string[] BehindNeck = ["tail", "hair-back"], HeadLayers = ["head", "marks", "mouth", "nose", "eyes", "brows", "beard", "ear", "shadow", "hair", "glasses", "hat"];
    static readonly SKPoint Neck = new(284, 384);          // position of the neck in a portrait
    const float UpperArm = 300, Forearm = 280;

    readonly FaceStudio studio;
    readonly IReadOnlyDictionary<string, string> recipe;
    readonly Pose pose;
    readonly IReadOnlyList<XElement> held;
    readonly Dictionary<string, string> paint;
    readonly Lamplight lamp;
    readonly string clothes;
    readonly float bodySize;                                // compared to the head: smaller for a child
    readonly SKMatrix bodyScale;                            // scales the body to its size
    readonly SKMatrix spine;                                // places and leans the neck
    readonly SKMatrix torso;                                // like the spine, with the width of the shoulders
    readonly List<XElement> sheets = [];                    // a sheet that both hands hold is drawn over the arms
    readonly List<XElement?> fingers = [];                  // drawn over the sheet

    public Figure(FaceStudio studio, IReadOnlyDictionary<string, string> recipe, Pose pose, IReadOnlyList<XElement> held)
    {
        this.studio = studio;
        this.recipe = recipe;
        this.pose = pose;
        this.held = held;
        paint = studio.Palette(recipe);
        // Haze or darkness in front of the figure: `air="#0A1119 .62"` mixes that much of its colour into all others.
        if (Option("air", "").Split(' ') is [var hazeColour, var hazeShare])
            paint = paint.ToDictionary(colour => colour.Key, colour => FaceStudio.Mix(SKColor.Parse(colour.Value), hazeColour, Number(hazeShare)));
        var light = Numbers(Option("light", "-1 -.7"));
        // A figure that faces right is drawn mirrored.
        var toLamp = new SKPoint(FacesRight ? -light[0] : light[0], light[1]);
        lamp = new(toLamp, rim: Number(Option("rim", "9")), rimColour: Option("glow", "#FFC978"), paint);
        clothes = Option("clothes", "crew").Split(' ')[0];
        bodySize = Number(Option("body", "1"));
        bodyScale = SKMatrix.CreateScale(bodySize, bodySize);
        spine = SKMatrix.CreateRotationDegrees(-pose.lean).PostConcat(SKMatrix.CreateTranslation(pose.neck[0], pose.neck[1])).PostConcat(bodyScale);
        var shoulderWidth = Number(Option("build", "1"));
        torso = SKMatrix.CreateScale(shoulderWidth, 1).PostConcat(spine);
    }

    string Option(string key, string otherwise) => recipe.GetValueOrDefault(key, otherwise);
    bool FacesRight => Option("turn", "left") == "right";

    public XElement Draw()
    {
        var face = Option("face", pose.face);
        // Long hair hangs behind the neck; seen from behind, it lies over the neck and the back.
        var head = Head(face, face == "back" ? [.. HeadLayers, .. BehindNeck] : HeadLayers);
        List<XElement> trunk = [];
        if (face != "back") trunk.Add(Head(face, BehindNeck));
        trunk.AddRange(Trunk());
        var onlyArm = Option("only", "");       // "near" or "far" draws this arm alone
        var figure = new XElement("g", onlyArm != "" ? [Arm(near: onlyArm == "near")] : BackToFront());
        figure.Add(sheets, fingers);        // Arm has put them aside, because they lie over both arms
        var scale = Option("scale", "1");
        figure.Add(new XAttribute("transform", $"scale({(FacesRight ? "-" : "")}{scale} {scale})"));
        lamp.AddRim();
        return studio.Coloured(figure, paint);

        object[] BackToFront() => pose.view switch
        {
            "side" => [Arm(near: false), .. Legs(), .. trunk, head, Arm(near: true)],
            "back" => [.. Legs(), .. trunk, Arm(near: false), Arm(near: true), head],
            _ => [.. Legs(), .. trunk, Arm(near: false), head, Arm(near: true)],
        };
    }

    /// <summary>The shapes of a part, drawn for the pose's view.</summary>
    List<XElement> Part(string kind, string shape) => studio.Shapes($"{pose.view}/{kind}", shape);

    XElement Head(string face, string[] layers)
    {
        var shapes = face == "quarter" ? studio.Head(recipe, paint, layers) : layers.SelectMany(layer => studio.HeadLayer(face, layer, recipe));
        // The head leans less than the back.
        var tilt = SKMatrix.CreateRotationDegrees(Number(Option("tilt", "0")) - pose.lean * .4f);
        return lamp.Shade(shapes, SKMatrix.CreateTranslation(-Neck.X, -Neck.Y).PostConcat(tilt).PostConcat(SKMatrix.CreateTranslation(pose.neck[0] * bodySize, pose.neck[1] * bodySize)));
    }

    IEnumerable<XElement> Trunk()
    {
        yield return lamp.Shade(Part("body", "neck"), spine);
        yield return lamp.Shade(Part("body", "torso"), torso);
        if (pose.tail && studio.HasPart($"{pose.view}/clothes", clothes + "-tail"))
        {
            const float hip = 540;      // below the neck
            // Straight down from the hip, even if the back leans.
            var hanging = SKMatrix.CreateRotationDegrees(pose.lean, 0, hip);
            yield return lamp.Shade(Part("clothes", clothes + "-tail"), hanging.PostConcat(torso));
        }
        yield return lamp.Shade(Part("clothes", clothes), torso, limits: TorsoOutline());
    }

    Clipper2Lib.PathsD TorsoOutline() => Areas.Parse((string)Part("body", "torso")[0].Attribute("d")!);

    IEnumerable<XElement> Legs()
    {
        const string widths = "196 176 136 124 112";        // of the trousers, from hip to ankle
        var build = pose.view == "side" ? 1 : Number(Option("build", "1"));        // broad hips can't be seen from the side
        var place = SKMatrix.CreateScale(build, 1).PostConcat(bodyScale);
        foreach (var (line, i) in pose.legs.Select((line, i) => (line, i)))
        {
            var ankle = SKPath.ParseSvgPathData(line).LastPoint;
            var footAngle = pose.feet.ElementAtOrDefault(i);
            var foot = SKMatrix.CreateRotationDegrees(footAngle).PostConcat(SKMatrix.CreateTranslation(ankle.X, ankle.Y));
            yield return lamp.Shade(Part("body", "shoe"), foot.PostConcat(place));
            yield return lamp.Shade([new("path", new XAttribute("class", "trousers"), new XAttribute("limb", widths), new XAttribute("d", line))], place);
        }
    }

    XElement Arm(bool near)
    {
        var armName = near ? "near" : "far";
        // Such as "-420 -760 rest 76": x and y of the wrist, the shape of the hand and its angle. Both the shape and the angle can be left out.
        if (Option(armName, near ? pose.near : pose.far).Split(' ') is not [var x, var y, .. var shapeAndAngle]) return new("g");
        var isSideView = pose.view == "side";
        var side = near ? 1 : -1;
        var shoulder = Shoulder(side);
        var (elbow, wrist) = BendArm(shoulder, wanted: new(Number(x), Number(y)), outwards: isSideView ? 1 : side);
        var forearmAngle = MathF.Atan2(wrist.Y - elbow.Y, wrist.X - elbow.X) * 180 / MathF.PI;
        var shape = shapeAndAngle.ElementAtOrDefault(0) ?? "rest";
        var angle = shapeAndAngle.Length > 1 ? Number(shapeAndAngle[1]) : forearmAngle;

        var arm = new XElement("g");
        AddHand(arm, armName, shape, PlaceHand(wrist, angle, isMirrored: !isSideView && !near));
        AddSleeve(arm, ArmPath(shoulder, elbow, wrist));
        return arm;
    }

    /// <summary>Where an arm begins, on a body that isn't scaled yet: PlaceHand and AddSleeve scale the whole arm.</summary>
    /// <param name="side">1 for the near arm, -1 for the far one.</param>
    SKPoint Shoulder(int side)
    {
        var breadth = pose.view == "side" ? 14 : 140;
        var unscaledTorso = torso.PostConcat(bodyScale.Invert());
        return unscaledTorso.MapPoint(new(side * breadth, 112));
    }

    /// <summary>Turns a hand so that its thumb points up, or on a hanging hand forwards or towards the other hand, and moves it to the wrist.</summary>
    SKMatrix PlaceHand(SKPoint wrist, float angle, bool isMirrored)
    {
        // The parts are drawn pointing right, with the thumb below. Some turns bring the thumb up or forwards; at all other angles the hand is flipped first.
        var turn = (angle % 360 + 360) % 360;
        var isThumbUp = isMirrored ? turn is >= 135 and <= 315 : turn is >= 45 and <= 225;
        return SKMatrix.CreateScale(1, isThumbUp ? 1 : -1).PostConcat(SKMatrix.CreateRotationDegrees(angle)).PostConcat(SKMatrix.CreateTranslation(wrist.X, wrist.Y)).PostConcat(bodyScale);
    }

    /// <summary>Adds a hand and what it holds. A held object is drawn over the hand, and below the fingers that close over the object.</summary>
    /// <param name="armName">"near" or "far", which held objects name in their attribute "in".</param>
    void AddHand(XElement arm, string armName, string shape, SKMatrix place)
    {
        var hand = studio.Shapes("hand", shape);
        var grip = Numbers((string?)hand.FirstOrDefault()?.Attribute("grip") ?? "92 0");
        var things = held.Where(thing => thing.Attribute("in")?.Value == armName).Select(thing => PutInHand(thing, place.MapPoint(grip[0], grip[1])));
        arm.Add(lamp.Shade(hand, place));
        var closedFingers = studio.HasPart("hand", shape + "-over") ? lamp.Shade(studio.Shapes("hand", shape + "-over"), place) : null;
        if (shape == "sheet")
        {
            // Both hands hold the sheet, so it is drawn when both arms are complete.
            sheets.AddRange(things);
            fingers.Add(closedFingers);
        }
        else arm.Add(things, closedFingers);
    }

    /// <summary>Adds the sleeve, or the bare arm. Its parts name the section of the arm that they cover: part="0 .4" ends above the elbow.</summary>
    void AddSleeve(XElement arm, string armPath)
    {
        var line = SKPath.ParseSvgPathData(armPath);
        var sleeve = studio.Shapes("sleeve", studio.HasPart("sleeve", clothes) ? clothes : "long");
        foreach (var part in sleeve)
            part.SetAttributeValue("d", Segment(line, Numbers((string?)part.Attribute("part") ?? "0 1")).ToSvgPathData());
        arm.Add(lamp.Shade(sleeve, bodyScale));
    }

    static XElement PutInHand(XElement thing, SKPoint grip)
    {
        thing = new(thing);
        thing.Attribute("in")!.Remove();
        return new("g", new XAttribute("transform", string.Create(CultureInfo.InvariantCulture, $"translate({grip.X} {grip.Y})")), thing);
    }

    /// <summary>
    /// Finds the elbow: it hangs beside the waist, and leaves it only as far as the hand needs. A bent arm may be drawn shorter, because it points
    /// towards the viewer. The wrist is at the <paramref name="wanted"/> place, or nearer if that is out of reach.
    /// </summary>
    static (SKPoint Elbow, SKPoint Wrist) BendArm(SKPoint shoulder, SKPoint wanted, int outwards)
    {
        const float longestReach = UpperArm + Forearm - 4, shortestForearm = 150;
        var wrist = ClampDistance(shoulder, wanted, 0, longestReach);
        var elbow = new SKPoint(shoulder.X + outwards * 36, shoulder.Y + UpperArm - 12);
        // Each step satisfies one length and disturbs the other a little less.
        for (var i = 0; i < 40; i++)
        {
            elbow = ClampDistance(wrist, elbow, shortestForearm, Forearm);
            elbow = ClampDistance(shoulder, elbow, 0, UpperArm);
        }
        return (elbow, wrist);
    }

    /// <summary>Moves a point towards or away from another one, until their distance is within the limits.</summary>
    static SKPoint ClampDistance(SKPoint from, SKPoint point, float least, float most)
    {
        var way = point - from;
        var share = Math.Clamp(way.Length, least, most) / Math.Max(way.Length, 1);
        return new(from.X + way.X * share, from.Y + way.Y * share);
    }

    /// <summary>The line from a to c over b, with a rounded corner at b.</summary>
    static string ArmPath(SKPoint a, SKPoint b, SKPoint c)
    {
        static SKPoint Between(SKPoint p, SKPoint q, float share) => new(p.X + (q.X - p.X) * share, p.Y + (q.Y - p.Y) * share);
        var (before, after) = (Between(b, a, .22f), Between(b, c, .22f));
        return string.Create(CultureInfo.InvariantCulture, $"M{a.X} {a.Y}L{before.X} {before.Y}Q{b.X} {b.Y} {after.X} {after.Y}L{c.X} {c.Y}");
    }

    /// <summary>Cuts a part out of a line.</summary>
    /// <param name="ends">Where the part begins and ends, as shares of the length.</param>
    static SKPath Segment(SKPath line, float[] ends)
    {
        using var measure = new SKPathMeasure(line);
        using var part = new SKPathBuilder();
        measure.GetSegment(measure.Length * ends[0], measure.Length * ends[1], part, startWithMoveTo: true);
        return part.Detach();
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    static float[] Numbers(string text) => [.. text.Split(' ').Select(Number)];
}
