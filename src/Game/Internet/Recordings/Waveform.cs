namespace Game;

/// <summary>Draws an invented wave for a recording, always the same for a name: bursts of speech with pauses.</summary>
sealed class Waveform(string name) : Graphic
{
    const float BarDistance = 7, BarWidth = 4;

    float strength = 1, share;

    /// <summary>Height of the wave, from 0 for an empty recording to 1.</summary>
    public float Strength { get => strength; set => Set(ref strength, value); }

    /// <summary>The played part, from 0 to 1.</summary>
    public float PlayedShare { get => share; set => Set(ref share, value); }

    public SKColor PlayedColor { get; init; }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var seed = name.Aggregate(17u, (sum, character) => sum * 31 + character);
        for (var i = 0; i * BarDistance + BarWidth <= rect.Width; i++)
        {
            var x = i * BarDistance;
            seed = seed * 1664525 + 1013904223;     // a simple generator of random numbers
            var random = (seed >> 16) & 255;      // from 0 to 255
            var variation = 0.35f + 0.65f * random / 255f;
            var height = MathF.Max(3, rect.Height * LoudnessAt(i) * variation * strength);
            var isPlayed = x < rect.Width * share;
            Brush.Color = (isPlayed ? PlayedColor : Color).Fade(alpha);
            canvas.DrawRoundRect(rect.Left + x, rect.MidY - height / 2, BarWidth, height, 2, 2, Brush);
        }
    }

    /// <summary>How loud the speech is at a bar, from 0 to 1. It swells and fades every 29 bars, as in sentences.</summary>
    float LoudnessAt(int bar)
    {
        var sentence = MathF.Sin(bar * 0.11f + name.Length);
        var passage = MathF.Sin(bar * 0.037f + 1);
        return MathF.Pow(MathF.Abs(sentence * passage), 0.7f);
    }
}
