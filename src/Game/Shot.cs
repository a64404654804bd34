using System.Globalization;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>Draws a template or a scene into a picture file, without a display: --shot NAME --lang en|cn|tc --size 1920x1080 --after SECONDS OUT.png. A desktop opens in --chapter 110001, with --task as after its first call. --every 2 makes a sheet of small pictures, one every two seconds until then: a film at a glance.</summary>
static class Shot
{
    public static bool Wanted(string[] arguments) => arguments.Contains("--shot");

    public static int Take(string[] arguments)
    {
        string Option(string name, string otherwise) =>
            Array.IndexOf(arguments, name) is var i and >= 0 && i + 1 < arguments.Length ? arguments[i + 1] : otherwise;

        var name = Option("--shot", "");
        var size = Option("--size", "1920x1080").Split('x');
        var output = arguments[^1];
        if (!output.EndsWith(".png") || size.Length != 2 || !int.TryParse(size[0], out var width) || !int.TryParse(size[1], out var height) || !float.TryParse(Option("--after", "1"), CultureInfo.InvariantCulture, out var after))
        {
            Console.Error.WriteLine("Usage: --shot NAME [--lang en|cn|tc] [--size 1920x1080] [--after SECONDS] OUT.png");
            return 2;
        }
        // A picture never touches the player's own settings and saves.
        var home = Directory.CreateTempSubdirectory("light").FullName;
        Environment.SetEnvironmentVariable("LIGHT_HOME", home);
        Preferences.Has("");        // lets it write its last before the folder goes
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(home, true);
        I18N.instance.setLanguage(Option("--lang", "en").ToUpperInvariant());

        var stage = new Stage(new HeadlessHost(width, height));
        var player = GameManager.Ready().player.playerdata;
        Chapter.GoTo(Option("--chapter", "110001"));
        player.isstarttask = arguments.Contains("--task");
        var isScene = Templates.Has("Scene/" + name);
        if (isScene) stage.Load(name);
        else if (name.StartsWith("Dialog/")) Templates.Create("Desktop/homeScene", stage.Scene);    // a window opens on a desktop
        stage.Step();
        if (!isScene)
        {
            if (Templates.Create(name, gameManager.homeScene?.dialogtool ?? stage.Scene) is not { } made)
            {
                Console.Error.WriteLine($"There is no template or scene \"{name}\". There are:\n  " + string.Join("\n  ", Templates.Paths));
                return 1;
            }
            made.Get<CustomDialog>()?.Show();
        }
        var sheet = float.TryParse(Option("--every", ""), CultureInfo.InvariantCulture, out var every) ? new List<SKImage>() : null;
        for (var t = 0.0; t < after; t += Clock.Step)
        {
            stage.Step();
            if (sheet?.Count * every <= t) sheet!.Add(Small(stage));
        }
        if (sheet is null) stage.Draw(always: true);
        else Show(sheet, stage);
        Save(stage, output);
        return 0;
    }

    const int Across = 5;

    static SKImage Small(Stage stage)
    {
        stage.Draw(always: true);
        using var small = SKSurface.Create(new SKImageInfo(stage.Host.Width / Across, stage.Host.Height / Across));
        using var picture = stage.Host.Surface.Snapshot();
        small.Canvas.DrawImage(picture, SKRect.Create(stage.Host.Width / Across, stage.Host.Height / Across), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return small.Snapshot();
    }

    /// <summary>Lays the pictures side by side, from the top left.</summary>
    static void Show(List<SKImage> pictures, Stage stage)
    {
        var canvas = stage.Host.Surface.Canvas;
        canvas.Clear(SKColors.DimGray);
        for (var i = 0; i < pictures.Count; i++) canvas.DrawImage(pictures[i], i % Across * (pictures[i].Width + 1), i / Across * (pictures[i].Height + 1), SKSamplingOptions.Default);
    }

    public static void Save(Stage stage, string file)
    {
        using var image = stage.Host.Surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }
}
