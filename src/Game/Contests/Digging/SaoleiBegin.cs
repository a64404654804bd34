using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The scan before the lamp opens: the tiny lamp grows, and its listening parts appear. A click skips it.</summary>
sealed class SaoleiBegin : Component
{
    /// <summary>Size of the lamp's picture, and the place of the glass in it.</summary>
    const float Width = 484, Height = 594, GlassRadius = 190, GlassY = -20;

    readonly SceneObject lamp = Group("lamp").At(0, 60, Width, Height), parts = Group("parts");
    readonly Text words = Label("^saolei_intro", Theme.Title, SaoleiDialog.Brand.Ink, TextAlign.Center, bold: true);

    [Template("Dialog/Saolei/saoleibegin"), Sample(Chapter = "110004", After = 4)]
    static SceneObject Look()
    {
        var scan = new SaoleiBegin();
        scan.Object.With(new Panel { Color = new SKColor(0xFF0C0603).WithAlpha(225) }).OnClick(scan.Object.Destroy);
        scan.lamp.WithChildren(
            Picture("Canvas/halo").At(0, GlassY, 1100, 1100),
            Picture("Desktop/lampkin").Fill(),
            scan.parts.At(0, GlassY, 0, 0));
        return scan.Fill().WithChildren(scan.lamp, scan.words.At(0, -340, 1200, 44)).Object;
    }

    protected override void Started() => Run(ShowParts());

    Routine ShowParts()
    {
        (Object.Alpha, words.Object.Alpha) = (0, 0);
        // The lamp starts small in the lower right corner, where the tiny
        // lamp is on the desktop, and grows on its way to the middle.
        var middle = lamp.Position;
        var screen = Stage.Current.Root.Size;
        lamp.Scale = new(0.06f);
        lamp.Position = new(screen.X / 2 - 43, 45 - screen.Y / 2);
        Object.FadeTo(1, 0.3f);
        lamp.ScaleTo(1, 0.7f);
        yield return lamp.MoveTo(middle.X, middle.Y, 0.7f);

        words.Object.FadeTo(1, 0.4f);
        for (var i = 0; i < LampInside.PartCount; i++)
        {
            // A spiral, like the seeds of a sunflower.
            const float goldenAngle = 2.4f;
            var angle = i * goldenAngle;
            var radius = GlassRadius * MathF.Sqrt((i + 0.5f) / LampInside.PartCount);
            // The parts look like ears, because they listen.
            var part = Picture("Tools/Lamp/ear").At(radius * MathF.Cos(angle), radius * MathF.Sin(angle), 46, 46);
            part.Object.Rotation = i * 47;      // looks random
            part.Object.Alpha = 0;
            parts.Add(part);
            part.Object.FadeTo(1, 0.15f);
            if (i % 3 == 0) gameManager.soundManager.PlaySound(Sounds.ValueChanges);
            yield return 0.07f;
        }
        yield return I18N.ReadingTime("^saolei_intro");
        yield return Object.FadeTo(0, 0.3f);
        Object.Destroy();
    }
}
