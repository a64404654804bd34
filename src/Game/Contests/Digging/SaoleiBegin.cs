namespace Game;

/// <summary>The scan before the lamp opens: the tiny lamp grows, and its listening parts appear. A click skips it.</summary>
sealed class SaoleiBegin : Component
{
    /// <summary>Size of the lamp's picture, and the place of the glass in it.</summary>
    const float Width = 484, Height = 594, GlassRadius = 190, GlassY = -20;

    const float GrowSeconds = 0.7f;

    readonly SceneObject lamp = Group("lamp");
    readonly SceneObject parts = Group("parts");
    readonly SceneObject words = Label("^saolei_intro", Theme.Title, SaoleiDialog.Brand.Ink, TextAlign.Center, bold: true);

    [Template("Dialog/Saolei/saoleibegin"), Sample(Chapter = "110004", After = 4)]
    SaoleiBegin()
    {
        lamp.WithChildren(
            Picture("Canvas/halo").At(0, GlassY, 1100, 1100),
            Picture("Desktop/lampkin").Fill(),
            parts.At(0, GlassY, 0, 0));     // only a point: the parts are placed around the middle of the glass
        Object.With(new Panel { Color = new SKColor(0xFF0C0603).WithAlpha(225) }).OnClick(Object.Destroy);
        this.Fill().WithChildren(
            lamp.At(0, 60, Width, Height),
            words.At(0, -340, 1200, 44));
    }

    protected override void Started() => Run(Scan());

    Routine Scan()
    {
        Object.Alpha = 0;
        words.Alpha = 0;
        Object.FadeTo(1, 0.3f);
        yield return GrowLamp();
        words.FadeTo(1, 0.4f);
        yield return ShowParts();
        yield return I18N.ReadingTime("^saolei_intro");
        yield return Object.FadeTo(0, 0.3f);
        Object.Destroy();
    }

    /// <summary>Lets the lamp grow on its way from the lower right corner, where it is on the desktop, to the middle.</summary>
    Tween GrowLamp()
    {
        var middle = lamp.Position;
        var screen = Stage.Current.Root.Size;
        var lowerRightCorner = new Vector2(screen.X, -screen.Y) / 2;
        var placeOnDesktop = lowerRightCorner + new Vector2(-43, 45);
        lamp.Position = placeOnDesktop;
        lamp.Scale = new(0.06f);
        lamp.ScaleTo(1, GrowSeconds);
        return lamp.MoveTo(middle.X, middle.Y, GrowSeconds);
    }

    /// <summary>Shows the listening parts one after the other. They look like ears.</summary>
    Routine ShowParts()
    {
        for (var i = 0; i < LampInside.PartCount; i++)
        {
            var part = AddPart(i);
            part.FadeIn(0.15f);
            if (i % 3 == 0) gameManager.soundManager.PlaySound(Sounds.ValueChanges);
            yield return 0.07f;
        }
    }

    /// <summary>Adds a part to a spiral like that of a sunflower's seeds.</summary>
    SceneObject AddPart(int index)
    {
        const float goldenAngle = 2.4f;
        var angle = index * goldenAngle;
        var radius = GlassRadius * MathF.Sqrt((index + 0.5f) / LampInside.PartCount);
        var part = Picture("Tools/Lamp/ear").At(radius * MathF.Cos(angle), radius * MathF.Sin(angle), 46, 46).Object;
        part.Rotation = index * 47;      // looks random
        parts.Add(part);
        return part;
    }
}
