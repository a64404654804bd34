using ContentBuilder;
using Engine;

namespace Game.Tests;

/// <summary>From the recipes of the characters to the game's sprites, with a crowd of three.</summary>
public sealed class AvatarTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory().FullName;
    string Faces => Path.Combine(folder, "faces");
    string Atlas => Path.Combine(folder, "Resources", "_avatar");

    public AvatarTests()
    {
        var content = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(content!.FullName, "content", "faces"))) content = content.Parent;
        foreach (var file in Directory.GetFiles(Path.Combine(content.FullName, "content", "faces"), "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(Faces, Path.GetRelativePath(Path.Combine(content.FullName, "content", "faces"), file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        var crowd = Path.Combine(Faces, "crowd.yaml");
        File.WriteAllText(crowd, File.ReadAllText(crowd).Replace("last: 499", "last: 12"));
    }

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void Everyone_has_a_picture_under_every_name_that_is_asked_for()
    {
        Avatars.Build(folder, folder);
        var atlas = SpriteAtlas.Load(Atlas)!;

        foreach (var name in new[] { "Rir", "moren", "moren" + "ib", "edwinib", "kapiltb", "masondead", "10", "12tb" })
            Assert.True(atlas[name] is not null, name);
        Assert.Same(atlas["edwin"], atlas["edwintb"]);
        Assert.Null(atlas["nobody"]);
        Assert.Null(atlas["13"]);

        var call = SpriteAtlas.Load(Path.Combine(folder, "Resources", "Portrait", "Rir"))!;
        Assert.All(Enumerable.Range(0, 8), state => Assert.NotEmpty(call.Frames(state + "_")));

        var built = File.GetLastWriteTimeUtc(Atlas + ".atlas");
        Avatars.Build(folder, folder);
        Assert.Equal(built, File.GetLastWriteTimeUtc(Atlas + ".atlas"));

        // A truncated file lacks the last pictures, but doesn't crash the game.
        using (var file = File.OpenWrite(Atlas + ".atlas")) file.SetLength(file.Length / 2);
        var cut = SpriteAtlas.Load(Atlas)!;
        Assert.Contains(new[] { "Rir", "edwinib", "kapiltb", "masondead", "12tb" }, name => cut[name] is null);
    }

    [Fact]
    public void A_wrong_recipe_is_named()
    {
        File.AppendAllText(Path.Combine(Faces, "cast.yaml"), "\nodd: { hair: mohawk black }\n");
        var error = Assert.ThrowsAny<Exception>(() => Avatars.Build(folder, folder)).GetBaseException();
        Assert.Contains("odd", error.Message);
        Assert.Contains("hair/mohawk", error.Message);
    }

    /// <summary>A picture of one scene, made of <paramref name="people"/>.</summary>
    void Scene(string people)
    {
        Directory.CreateDirectory(Path.Combine(folder, "pictures"));
        File.WriteAllText(Path.Combine(folder, "pictures", "_parts.svg"), "<svg/>");
        File.WriteAllText(Path.Combine(folder, "pictures", "scene.svg"), $"""<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="-400 -1900 800 2000">{people}</svg>""");
        Pictures.Build(folder, folder);
    }

    SkiaSharp.SKBitmap Drawn()
    {
        using var data = SkiaSharp.SKData.Create(Path.Combine(folder, "Resources", "scene.skp"));
        var pixels = new SkiaSharp.SKBitmap(800, 2000);
        using var canvas = new SkiaSharp.SKCanvas(pixels);
        canvas.Translate(400, 1900);
        canvas.DrawPicture(SkiaSharp.SKPicture.Deserialize(data));
        return pixels;
    }

    /// <summary>
    /// Arms and sides that the light only grazes, cuffs and collars: none of them breaks the lit edge into specks.
    /// </summary>
    [Theory]
    [InlineData("elsie", "pose=\"upright\" near=\"-330 -1120 pinch\" far=\"-330 -1130 pinch\" light=\"-1 -.1\" transform=\"translate(120)\"")]
    [InlineData("mirela", "face=\"front\" light=\"-.1 -1\"")]
    [InlineData("wim", "light=\"-1 .2\"")]
    [InlineData("edwin", "pose=\"seated\" turn=\"right\" light=\"1 -.9\" near=\"-246 -975 pinch 172\" far=\"\" transform=\"translate(-150)\"")]
    public void The_lit_edge_is_a_line(string who, string how)
    {
        Scene($"""<use xlink:href="figure:{who}" glow="#00F" {how}/>""");
        using var pixels = Drawn();
        var lit = new HashSet<(int X, int Y)>(from y in Enumerable.Range(0, 2000) from x in Enumerable.Range(0, 800) where pixels.GetPixel(x, y) is { Blue: > 200, Red: < 110, Green: < 110 } select (x, y));
        Assert.InRange(lit.Count, 2000, 45000);     // more would be a whole face
        while (lit.Count > 0)
        {
            var (size, next) = (0, new Stack<(int X, int Y)>([lit.First()]));
            while (next.TryPop(out var at))
                if (lit.Remove(at))
                {
                    size++;
                    for (var i = 0; i < 9; i++) next.Push((at.X + i % 3 - 1, at.Y + i / 3 - 1));
                }
            Assert.True(size > 40, $"a speck of {size}");
        }
    }

    [Fact]
    public void Everybody_can_be_drawn_from_all_sides()
    {
        var people = File.ReadLines(Path.Combine(Faces, "cast.yaml")).Where(line => line.Contains("clothes:")).Select(line => line.Split(':')[0].Trim('"'));
        Scene(string.Concat(people.Select((name, i) => $"""<use xlink:href="figure:{name}" pose="{(i % 3) switch { 0 => "standing", 1 => "walking", _ => "behind" }}"/>""")));
        Scene("""<use xlink:href="figure:edwin" face="front" air="#102030 .5" turn="right" near="300 -1500 grip"><circle in="near" r="90" fill="#f00"/></use>""");

        using var pixels = Drawn();
        Assert.Contains(SkiaSharp.SKColors.Red, pixels.Pixels[..(800 * 700)]);          // the object is in the hand that he lifts
        Assert.DoesNotContain(SkiaSharp.SKColors.Red, Enumerable.Range(0, 2000).SelectMany(y => Enumerable.Range(400, 400).Select(x => pixels.GetPixel(x, y))));
    }

    [Theory]
    [InlineData("figure:nobody", "", "nobody")]
    [InlineData("figure:edwin", "pose=\"flying\"", "flying")]
    [InlineData("figure:edwin", "trun=\"right\"", "trun")]
    [InlineData("figure:edwin", "near=\"0 -900 fist\"", "fist")]
    [InlineData("figure:edwin", "light=\"left\"", "left")]
    public void A_wrong_word_about_a_person_is_named(string who, string how, string what)
    {
        var message = Assert.Throws<AggregateException>(() => Scene($"<use xlink:href=\"{who}\" {how}/>")).Flatten().InnerExceptions[0].Message;
        Assert.Contains("scene.svg", message);
        Assert.Contains(what, message);
    }

    [Fact]
    public void A_damaged_atlas_gives_no_pictures_and_no_crash()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Atlas)!);
        File.WriteAllBytes(Atlas + ".atlas", [6, .. "ATLAS2"u8, 200]);
        Assert.Null(SpriteAtlas.Load(Atlas));
        Assert.Null(SpriteAtlas.Load(Atlas + "missing"));
    }
}
