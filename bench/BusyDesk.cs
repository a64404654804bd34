/*
 * Draws twelve overlapping windows of text in two ways, so that the engine's cost can be set
 * against that of bare SkiaSharp calls. Build makes them as scene objects in a stage; the
 * constructor lays out the same lines as text blobs, which DrawByHand paints onto a canvas. Both
 * share TextOf, CornerOf and the constants, but insets, line spacing and corner radius are written
 * out in each, so a change to one must be repeated in the other.
 */
using Engine;
using SkiaSharp;

/// <summary>One picture made twice: with scene objects, and by hand with bare calls of the drawing library. Without shadows, for which there are many ways.</summary>
sealed class BusyDesk
{
    public const int Windows = 12, Lines = 9;
    const float Width = 560, Height = 400, TextSize = 22;
    static readonly SKColor ground = new(0xFF0B1018), panel = new(0xFF131C28), edge = new(0xFF26364A), ink = new(0xFFDCE6F0);
    static readonly string[] texts =
    [
        "The ferry stopped at nine. Nobody rang the bell.", "港口的灯还亮着，没有人来关。", "Who left it on, and for whom? 留给谁的灯？",
        "值夜的人说：“我只听见电话响了一声。”", "Account 4471-09 was opened the next morning.",
    ];

    static string TextOf(int window, int line) => texts[(window * 4 + line) % texts.Length] + " " + (window * Lines + line);
    /// <summary>
    /// The top left corner in canvas coordinates, in four columns and three rows: window 5 is at
    /// (465, 330). The steps are smaller than a window, so neighbours overlap by 135 across and 100
    /// down.
    /// </summary>
    static SKPoint CornerOf(int window) => new(40 + window % 4 * 425, 30 + window / 4 * 300);

    // --- with the engine ---

    public Text? Changing { get; private set; }

    public void Build(Stage stage)
    {
        stage.Background = ground;
        for (var i = 0; i < Windows; i++)
        {
            var corner = CornerOf(i);
            // Position is the centre, counted from the middle of a 1920 by 1080 screen with y
            // upwards: corner (40, 30) becomes (-640, 310).
            var window = new SceneObject("window " + i)
            {
                Size = new(Width, Height),
                Position = new(corner.X + Width / 2 - 960, 540 - corner.Y - Height / 2),
            };
            window.With(new Panel { Color = panel, Border = edge, Radius = 10 });
            for (var line = 0; line < Lines; line++)
            {
                var text = new Text(TextOf(i, line)) { Style = new TextStyle { Size = TextSize, Color = ink, Wrap = false } };
                window.Add(new SceneObject("line") { Size = new(Width - 40, 40), Position = new(0, Height / 2 - 40 - line * 40) }.With(text));
                // Each round overwrites it, so the last line of the last window remains.
                Changing = text;
            }
            stage.Scene.Add(window);
        }
        stage.Step();
    }

    // --- by hand ---

    readonly SKPaint fill = new() { IsAntialias = true };
    readonly SKPaint stroke = new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 1, Color = edge };
    readonly SKTextBlob[,] lines = new SKTextBlob[Windows, Lines];

    public BusyDesk()
    {
        SKFont Font(string file) => new(SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "Fonts", file)), TextSize)
        {
            Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None,
        };
        SKFont latin = Font("IBMPlexSans-Regular.ttf"), chinese = Font("NotoSansSC-Regular.ttf");
        for (var i = 0; i < Windows; i++)
            for (var line = 0; line < Lines; line++)
            {
                using var builder = new SKTextBlobBuilder();
                // Runs on across the pieces, so that each begins where the one before ended.
                float x = 0;
                foreach (var run in Runs(TextOf(i, line)))
                {
                    // The first character can decide for the whole piece, because Runs cuts
                    // wherever the text crosses 0xFF.
                    var font = run[0] > 0xFF ? chinese : latin;
                    var ids = font.GetGlyphs(run);
                    var places = new SKPoint[ids.Length];
                    foreach (var (n, width) in font.GetGlyphWidths(ids).Index())
                    {
                        places[n] = new SKPoint(x, 0);
                        x += width;
                    }
                    builder.AddPositionedRun(ids, font, places);
                }
                lines[i, line] = builder.Build()!;
            }
    }

    /// <summary>Pieces of one writing each.</summary>
    static IEnumerable<string> Runs(string text)
    {
        // The end of the text is tested first, so text[end] is not read beyond it. "灯？ 1" gives
        // "灯？" and " 1"; an empty text gives nothing.
        for (int start = 0, end = 1; end <= text.Length; end++)
            if (end == text.Length || text[end] > 0xFF != text[start] > 0xFF)
            {
                yield return text[start..end];
                start = end;
            }
    }

    public void DrawByHand(SKCanvas canvas)
    {
        canvas.Clear(ground);
        for (var i = 0; i < Windows; i++)
        {
            var corner = CornerOf(i);
            var window = SKRect.Create(corner.X, corner.Y, Width, Height);
            fill.Color = panel;
            canvas.DrawRoundRect(window, 10, 10, fill);
            // A stroke lies half on each side of its path, so moving the path in by half its width
            // keeps the border within the panel.
            window.Inflate(-0.5f, -0.5f);
            canvas.DrawRoundRect(window, 9.5f, 9.5f, stroke);
            // The same paint fills panels and text, so its colour is set anew for both in each
            // window.
            fill.Color = ink;
            for (var line = 0; line < Lines; line++)
                canvas.DrawText(lines[i, line], corner.X + 20, corner.Y + 20 + line * 40 + TextSize * 1.08f, fill);
        }
    }
}
