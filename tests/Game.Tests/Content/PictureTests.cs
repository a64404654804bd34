/*
 * Draws small SVG files into a temporary folder, builds them with ContentBuilder and checks the
 * pixels of the resulting Skia pictures. A test calls Draw, then Build, then Load, which needs the
 * built file to exist. The constructor adds a drawing of shared parts that the others can refer
 * to, and Dispose removes the folder with everything in it.
 */
using SkiaSharp;

namespace Game.Tests;

/// <summary>From drawings to the files that the game loads.</summary>
public sealed class PictureTests : IDisposable
{
    /// <summary>
    /// The opening tag is left unclosed, so the rest given to Draw starts with attributes such as
    /// viewBox and must supply the "&gt;" itself.
    /// </summary>
    const string Svg = """<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" """;
    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public PictureTests()
    {
        Directory.CreateDirectory(Path.Combine(folder, "pictures", "Image"));
        Draw("_parts", """viewBox="0 0 1 1"><defs><g id="dot"><path fill="#00f" d="M0 0h10v10H0z"/></g></defs></svg>""");
    }

    public void Dispose() => Directory.Delete(folder, true);

    string Draw(string name, string rest)
    {
        var file = Path.Combine(folder, "pictures", name + ".svg");
        File.WriteAllText(file, Svg + rest);
        return file;
    }

    string Built(string name) => Path.Combine(folder, "out", "Resources", name + ".skp");

    (SKPicture Picture, SKBitmap Pixels) Load(string name)
    {
        using var data = SKData.Create(Built(name));
        var picture = SKPicture.Deserialize(data);
        var pixels = new SKBitmap(40, 20);
        using var canvas = new SKCanvas(pixels);
        // Moves the corner of the viewBox to pixel 0,0. A drawing that starts at 100,50 would
        // otherwise fall outside the 40 by 20 bitmap.
        canvas.Translate(-picture.CullRect.Left, -picture.CullRect.Top);
        canvas.DrawPicture(picture);
        return (picture, pixels);
    }

    void Build() => ContentBuilder.Pictures.Build(folder, Path.Combine(folder, "out"));

    [Fact]
    public void Languages_parts_places_and_text_arrive()
    {
        // Each variant is a name and a language: an empty name keeps Image/sign, _en is appended
        // to it, and a leading slash gives a whole new path. The link to _parts.svg resolves from
        // the pictures folder, although this drawing lies in Image.
        Draw("Image/sign", """
            viewBox="100 50 40 20" variants=":cn _en:en /Social/sign:cn">
              <path for="en" fill="#f00" d="M100 50h40v20h-40z"/><path for="cn" fill="#0f0" d="M100 50h40v20h-40z"/>
              <use xlink:href="_parts.svg#dot" x="100" y="50"/>
              <text x="140" y="70" font-size="40" font-weight="bold" text-anchor="end" fill="#fff">■</text>
            </svg>
            """);
        Build();

        foreach (var (name, ground) in new[] { ("Image/sign", SKColors.Lime), ("Image/sign_en", SKColors.Red), ("Social/sign", SKColors.Lime) })
        {
            var (picture, pixels) = Load(name);
            Assert.Equal(SKRect.Create(100, 50, 40, 20), picture.CullRect);
            // Pixel 2,2 is point 102,52 of the drawing, inside the dot that covers 100 to 110 and
            // 50 to 60. Pixel 2,17 lies below the dot and shows the ground of the language; 20,10
            // is covered by the text.
            Assert.Equal(SKColors.Blue, pixels.GetPixel(2, 2));
            Assert.Equal(ground, pixels.GetPixel(2, 17));
            Assert.Equal(SKColors.White, pixels.GetPixel(20, 10));
        }
    }

    [Fact]
    public void A_gradient_that_begins_in_the_middle_still_does_when_it_is_loaded()
    {
        Draw("Image/dusk", """viewBox="0 0 40 20"><linearGradient id="g"><stop offset=".5" stop-color="#fff"/><stop offset="1"/></linearGradient><path fill="url(#g)" d="M0 0h40v20H0z"/></svg>""");
        Build();
        var (_, pixels) = Load("Image/dusk");
        // Pixel 18 of 40 lies before the stop at .5, where the first colour must hold unchanged.
        // Pixel 38 is about 93% of the way from white to black, which leaves red near 19.
        Assert.Equal(SKColors.White, pixels.GetPixel(18, 10));
        Assert.True(pixels.GetPixel(38, 10).Red < 40);
    }

    [Fact]
    public void Only_what_changed_is_drawn_again_and_what_is_gone_goes()
    {
        string Square(string colour) => $"""viewBox="0 0 40 20"><path fill="{colour}" d="M0 0h40v20H0z"/></svg>""";
        var old = new DateTime(2021, 3, 12);
        Draw("Image/same", Square("#f00"));
        Draw("Image/changed", Square("#f00"));
        var gone = Draw("Image/gone", Square("#f00"));
        Build();
        // The built files now look older than their drawings, yet Image/same must be left alone,
        // so comparing those two times cannot decide what to redraw. An unchanged old date later
        // proves that the file was not written again.
        foreach (var name in new[] { "Image/same", "Image/changed" }) File.SetLastWriteTimeUtc(Built(name), old);

        // A minute ahead makes the time differ from the first drawing's even if both writes fall
        // within one tick of the clock.
        File.SetLastWriteTimeUtc(Draw("Image/changed", Square("#0f0")), DateTime.UtcNow.AddMinutes(1));
        File.Delete(gone);
        Build();

        Assert.Equal(old, File.GetLastWriteTimeUtc(Built("Image/same")));
        Assert.Equal(SKColors.Lime, Load("Image/changed").Pixels.GetPixel(5, 5));
        Assert.False(File.Exists(Built("Image/gone")));
    }

    [Theory]
    [InlineData("><path/></svg>", "viewBox")]
    [InlineData("""viewBox="0 0 9 9"><use xlink:href="_parts.svg#cat"/></svg>""", "#cat")]
    [InlineData("""viewBox="0 0 9 9"><text>""" + "\uE000" + "</text></svg>", "character")]
    [InlineData("""viewBox="0 0 9 9"><g></svg>""", "g")]
    public void A_wrong_drawing_is_named(string rest, string what)
    {
        Draw("Image/odd", rest);
        // Build may nest its exceptions, so they are flattened before the first is read; Image/odd
        // is the only faulty drawing.
        var message = Assert.Throws<AggregateException>(Build).Flatten().InnerExceptions[0].Message;
        Assert.Contains("odd.svg", message);
        Assert.Contains(what, message);
    }
}
