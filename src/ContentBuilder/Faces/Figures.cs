using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// How a figure stands or sits, from content/faces/poses.yaml. Lengths are in millimetres; 0 0 is the floor below the figure,
/// which looks left.
/// </summary>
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
        var unknownOption = options.Keys.Except(Figure.OptionNames).Except(FaceStudio.Layers).FirstOrDefault();
        if (unknownOption is not null) throw new InvalidDataException($"a figure has no {unknownOption}");
        var recipe = studio.RecipeForScene(name, options);
        var poseName = options.GetValueOrDefault("pose", "standing");
        if (!poses.TryGetValue(poseName, out var pose)) throw new InvalidDataException($"there is no pose {poseName}");
        return new Figure(studio, recipe, pose, held).Draw();
    }
}

/// <summary>
/// A person in a scene: a head made of the portraits' parts (in three-quarter view as in portraits, or from the front, the side
/// or behind), a body in a pose, and arms that bend until the hands are in place. Everything is lit from one side, see <see
/// cref="Lamplight"/>.
/// </summary>
sealed class Figure
{
    public static readonly string[] OptionNames =
    [
        "pose", "face", "turn", "near", "far", "only", "light", "rim", "glow", "air", "tilt",
        "skin", "accent", "trousers", "build", "body", "scale",
    ];

    static readonly string[] headLayers =
        ["head", "marks", "mouth", "nose", "eyes", "brows", "beard", "ear", "shadow", "hair", "glasses", "hat"];

    /// <summary>Layers of the head that hang behind the neck.</summary>
    static readonly string[] hangingLayers = ["tail", "hair-back"];

    static readonly SKPoint neckInPortraits = new(284, 384);
    const float UpperArm = 300, Forearm = 280;

    readonly FaceStudio studio;
    readonly IReadOnlyDictionary<string, string> recipe;
    readonly Pose pose;
    readonly IReadOnlyList<XElement> held;
    readonly Dictionary<string, string> paint;
    readonly Lamplight lamp;
    readonly string clothes;
    readonly bool facesRight;                               // then the figure is drawn mirrored
    readonly float shoulderWidth;
    readonly float bodySize;                                // compared to the head: smaller for a child
    readonly SKMatrix bodyScale;                            // scales the body to its size
    readonly SKMatrix spine;                                // places and leans the neck
    readonly SKMatrix torso;                                // like the spine, with the width of the shoulders

    // What both hands hold is drawn when both arms are complete: first the sheet, then the fingers that close over it.
    readonly List<XElement> sheets = [];
    readonly List<XElement?> fingersOverSheets = [];

    public Figure(FaceStudio studio, IReadOnlyDictionary<string, string> recipe, Pose pose, IReadOnlyList<XElement> held)
    {
        this.studio = studio;
        this.recipe = recipe;
        this.pose = pose;
        this.held = held;
        paint = AddHaze(studio.Palette.Mix(recipe), Option("air", ""));
        clothes = Option("clothes", "crew").Split(' ')[0];
        facesRight = Option("turn", "left") == "right";
        var light = ParseNumbers(Option("light", "-1 -.7"));
        var toLamp = new SKPoint(facesRight ? -light[0] : light[0], light[1]);
        lamp = new(toLamp, rim: ParseNumber(Option("rim", "9")), rimColour: Option("glow", "#FFC978"), paint);

        shoulderWidth = ParseNumber(Option("build", "1"));
        bodySize = ParseNumber(Option("body", "1"));
        bodyScale = SKMatrix.CreateScale(bodySize, bodySize);
        var neck = SKMatrix.CreateTranslation(pose.neck[0], pose.neck[1]);
        spine = SKMatrix.CreateRotationDegrees(-pose.lean).PostConcat(neck).PostConcat(bodyScale);
        torso = SKMatrix.CreateScale(shoulderWidth, 1).PostConcat(spine);
    }

    string Option(string key, string fallback) => recipe.GetValueOrDefault(key, fallback);

    /// <summary>Mixes the haze or darkness in front of a figure into all colours.</summary>
    /// <param name="air">The colour of the haze and its share, such as "#0A1119 .62"; "" for clear air.</param>
    static Dictionary<string, string> AddHaze(Dictionary<string, string> paint, string air)
    {
        if (air == "") return paint;
        var words = air.Split(' ');
        var share = ParseNumber(words[1]);
        return paint.ToDictionary(colour => colour.Key, colour => Palette.Mix(SKColor.Parse(colour.Value), words[0], share));
    }

    public XElement Draw()
    {
        var face = Option("face", pose.face);
        var isSeenFromBehind = face == "back";
        // Seen from behind, long hair lies over the neck and the back.
        var head = DrawHead(face, isSeenFromBehind ? [.. headLayers, .. hangingLayers] : headLayers);
        List<XElement> trunk = isSeenFromBehind ? [] : [DrawHead(face, hangingLayers)];
        trunk.AddRange(DrawTrunk());

        var onlyArm = Option("only", "");       // "near" or "far" draws this arm alone
        var figure = new XElement("g", onlyArm == "" ? DrawBackToFront(trunk, head) : [DrawArm(onlyArm)]);
        figure.Add(sheets, fingersOverSheets);
        var scale = Option("scale", "1");
        var mirror = facesRight ? "-" : "";
        figure.Add(new XAttribute("transform", $"scale({mirror}{scale} {scale})"));
        lamp.AddRim();
        return FaceStudio.Colour(figure, paint);
    }

    XElement[] DrawBackToFront(List<XElement> trunk, XElement head) => pose.view switch
    {
        "side" => [DrawArm("far"), .. DrawLegs(), .. trunk, head, DrawArm("near")],
        "back" => [.. DrawLegs(), .. trunk, DrawArm("far"), DrawArm("near"), head],
        _ => [.. DrawLegs(), .. trunk, DrawArm("far"), head, DrawArm("near")],
    };

    /// <summary>Returns the shapes of a part, drawn for the pose's view.</summary>
    List<XElement> Part(string kind, string shape) => studio.Shapes($"{pose.view}/{kind}", shape);

    XElement DrawHead(string face, string[] layers)
    {
        var isLikePortrait = face == "quarter";
        var shapes = isLikePortrait
            ? studio.DrawHead(recipe, paint, layers)
            : layers.SelectMany(layer => studio.HeadLayer(face, layer, recipe));
        var fromPortrait = SKMatrix.CreateTranslation(-neckInPortraits.X, -neckInPortraits.Y);
        // The head leans less than the back.
        var tilt = SKMatrix.CreateRotationDegrees(ParseNumber(Option("tilt", "0")) - pose.lean * .4f);
        var toNeck = SKMatrix.CreateTranslation(pose.neck[0] * bodySize, pose.neck[1] * bodySize);
        return lamp.Shade(shapes, fromPortrait.PostConcat(tilt).PostConcat(toNeck));
    }

    IEnumerable<XElement> DrawTrunk()
    {
        yield return lamp.Shade(Part("body", "neck"), spine);
        yield return lamp.Shade(Part("body", "torso"), torso);
        var tail = clothes + "-tail";
        if (pose.tail && studio.HasPart($"{pose.view}/clothes", tail))
        {
            const float hip = 540;      // below the neck
            // Straight down from the hip, even if the back leans.
            var hanging = SKMatrix.CreateRotationDegrees(pose.lean, 0, hip);
            yield return lamp.Shade(Part("clothes", tail), hanging.PostConcat(torso));
        }
        var torsoOutline = Areas.Parse((string)Part("body", "torso")[0].Attribute("d")!);
        yield return lamp.Shade(Part("clothes", clothes), torso, limits: torsoOutline);
    }

    IEnumerable<XElement> DrawLegs()
    {
        const string widths = "196 176 136 124 112";        // of the trousers, from hip to ankle
        var hipWidth = pose.view == "side" ? 1 : shoulderWidth;        // broad hips can't be seen from the side
        var place = SKMatrix.CreateScale(hipWidth, 1).PostConcat(bodyScale);
        foreach (var (i, line) in pose.legs.Index())
        {
            var ankle = SKPath.ParseSvgPathData(line).LastPoint;
            var foot = SKMatrix.CreateRotationDegrees(pose.feet.ElementAtOrDefault(i));
            var toAnkle = SKMatrix.CreateTranslation(ankle.X, ankle.Y);
            yield return lamp.Shade(Part("body", "shoe"), foot.PostConcat(toAnkle).PostConcat(place));
            var trousers = new XElement("path",
                new XAttribute("class", "trousers"), new XAttribute("limb", widths), new XAttribute("d", line));
            yield return lamp.Shade([trousers], place);
        }
    }

    // Arms

    /// <param name="name">"near" or "far".</param>
    XElement DrawArm(string name)
    {
        var arm = new XElement("g");
        var isNear = name == "near";
        // Such as "-420 -760 rest 76": x and y of the wrist, the shape of the hand and its angle. The last two can be left out.
        var words = Option(name, isNear ? pose.near : pose.far).Split(' ');
        if (words.Length < 2) return arm;
        var wantedWrist = new SKPoint(ParseNumber(words[0]), ParseNumber(words[1]));
        var handShape = words.ElementAtOrDefault(2) ?? "rest";

        var isSideView = pose.view == "side";
        var side = isNear ? 1 : -1;
        var shoulder = FindShoulder(side);
        var (elbow, wrist) = BendArm(shoulder, wantedWrist, outwards: isSideView ? 1 : side);
        var forearmAngle = MathF.Atan2(wrist.Y - elbow.Y, wrist.X - elbow.X) * 180 / MathF.PI;
        var handAngle = words.Length > 3 ? ParseNumber(words[3]) : forearmAngle;
        AddHand(arm, name, handShape, PlaceHand(wrist, handAngle, isMirrored: !isSideView && !isNear));
        AddSleeve(arm, ArmPath(shoulder, elbow, wrist));
        return arm;
    }

    /// <summary>Returns where an arm begins, on a body that isn't scaled yet: the whole arm is scaled later.</summary>
    /// <param name="side">1 for the near arm, -1 for the far one.</param>
    SKPoint FindShoulder(int side)
    {
        var breadth = pose.view == "side" ? 14 : 140;
        var unscaledTorso = torso.PostConcat(bodyScale.Invert());
        return unscaledTorso.MapPoint(new(side * breadth, 112));
    }

    /// <summary>Moves a hand to the wrist, with its thumb up, forwards or towards the other hand.</summary>
    SKMatrix PlaceHand(SKPoint wrist, float angle, bool isMirrored)
    {
        // The parts are drawn pointing right, with the thumb below. Some turns bring the thumb up or forwards; at all other
        // angles the
        // hand is flipped first.
        var turn = (angle % 360 + 360) % 360;
        var isThumbUp = isMirrored ? turn is >= 135 and <= 315 : turn is >= 45 and <= 225;
        var flip = SKMatrix.CreateScale(1, isThumbUp ? 1 : -1);
        var rotation = SKMatrix.CreateRotationDegrees(angle);
        var toWrist = SKMatrix.CreateTranslation(wrist.X, wrist.Y);
        return flip.PostConcat(rotation).PostConcat(toWrist).PostConcat(bodyScale);
    }

    /// <summary>Adds a hand, over it what it holds, and over that the fingers that close.</summary>
    /// <param name="armName">"near" or "far", which held objects name in their attribute "in".</param>
    void AddHand(XElement arm, string armName, string shape, SKMatrix place)
    {
        var hand = studio.Shapes("hand", shape);
        var gripInHand = ParseNumbers((string?)hand.FirstOrDefault()?.Attribute("grip") ?? "92 0");
        var grip = place.MapPoint(gripInHand[0], gripInHand[1]);
        var things = held.Where(thing => thing.Attribute("in")?.Value == armName).Select(thing => PutInHand(thing, grip));
        arm.Add(lamp.Shade(hand, place));
        var fingerShape = shape + "-over";
        var fingers = studio.HasPart("hand", fingerShape) ? lamp.Shade(studio.Shapes("hand", fingerShape), place) : null;
        var isHeldByBothHands = shape == "sheet";
        if (isHeldByBothHands)
        {
            sheets.AddRange(things);
            fingersOverSheets.Add(fingers);
        }
        else arm.Add(things, fingers);
    }

    static XElement PutInHand(XElement thing, SKPoint grip)
    {
        var copy = new XElement(thing);
        copy.Attribute("in")!.Remove();
        var transform = string.Create(CultureInfo.InvariantCulture, $"translate({grip.X} {grip.Y})");
        return new("g", new XAttribute("transform", transform), copy);
    }

    /// <summary>Adds the sleeve, or the bare arm. Each part covers a section: part="0 .4" ends above the elbow.</summary>
    void AddSleeve(XElement arm, string armPath)
    {
        var line = SKPath.ParseSvgPathData(armPath);
        var sleeve = studio.Shapes("sleeve", studio.HasPart("sleeve", clothes) ? clothes : "long");
        foreach (var part in sleeve)
        {
            var ends = ParseNumbers((string?)part.Attribute("part") ?? "0 1");
            part.SetAttributeValue("d", Segment(line, ends[0], ends[1]).ToSvgPathData());
        }
        arm.Add(lamp.Shade(sleeve, bodyScale));
    }

    /// <summary>
    /// Finds the elbow: it hangs beside the waist, and leaves it only as far as the hand needs. A bent arm may be drawn shorter,
    /// because it points towards the viewer. The wrist is at the wanted place, or nearer if that is out of reach.
    /// </summary>
    static (SKPoint Elbow, SKPoint Wrist) BendArm(SKPoint shoulder, SKPoint wantedWrist, int outwards)
    {
        const float longestReach = UpperArm + Forearm - 4, shortestForearm = 150;
        var wrist = ClampDistance(shoulder, wantedWrist, 0, longestReach);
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
        var distance = (point - from).Length;
        var share = Math.Clamp(distance, least, most) / Math.Max(distance, 1);
        return Between(from, point, share);
    }

    /// <summary>Returns the line from the shoulder to the wrist, with a rounded corner at the elbow.</summary>
    static string ArmPath(SKPoint shoulder, SKPoint elbow, SKPoint wrist)
    {
        const float rounding = .22f;
        var before = Between(elbow, shoulder, rounding);
        var after = Between(elbow, wrist, rounding);
        return string.Create(CultureInfo.InvariantCulture,
            $"M{shoulder.X} {shoulder.Y}L{before.X} {before.Y}Q{elbow.X} {elbow.Y} {after.X} {after.Y}L{wrist.X} {wrist.Y}");
    }

    static SKPoint Between(SKPoint from, SKPoint to, float share) =>
        new(from.X + (to.X - from.X) * share, from.Y + (to.Y - from.Y) * share);

    /// <summary>Cuts a part out of a line, from one share of its length to another.</summary>
    static SKPath Segment(SKPath line, float start, float end)
    {
        using var measure = new SKPathMeasure(line);
        using var part = new SKPathBuilder();
        measure.GetSegment(measure.Length * start, measure.Length * end, part, startWithMoveTo: true);
        return part.Detach();
    }

    static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    static float[] ParseNumbers(string text) => [.. text.Split(' ').Select(ParseNumber)];
}
