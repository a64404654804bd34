/*
 * Rolls 24 symbols in equal columns, with a row of lights above them that has one light per
 * column. Begin starts a repeating timer in both components; each StopSymbolAt call freezes one
 * random column and keeps the light of the same index lit. End stops the timers and leaves only
 * the kept lights on.
 */
using static Game.PasswordDialog1;
using static Game.Theme;

namespace Game;

/// <summary>The strip below the tubes: symbols that change until the run ends. Each character found stops one.</summary>
sealed class PasswordNumUI : Component
{
    const string symbols = "0123456789ABCDEFGHIJWXYZ";
    const float RollInterval = 0.07f;

    readonly Text[] texts = [.. symbols.Select(_ => OneLine("", Small, Brand.Line, TextAlign.Center, font: "mono"))];
    readonly HashSet<int> found = [];
    readonly PasswordLightUI lights = new(symbols.Length);

    public PasswordNumUI()
    {
        this.WithChildren(lights.AlongTop(height: 8));
        foreach (var (i, text) in texts.Index())
        {
            text.Fill(top: 14);
            // One of the equal columns.
            text.Object.AnchorMin = new(i / (float)texts.Length, 0);
            // The cast matters: integer division would give 0 for every column but the last. With
            // 24 columns, the first spans 0 to 1/24 of the width.
            text.Object.AnchorMax = new((i + 1) / (float)texts.Length, 1);
            Object.Add(text);
        }
    }

    public void Begin()
    {
        Repeat(first: 0, every: RollInterval, Roll);
        lights.Begin();
    }

    void Roll()
    {
        foreach (var (i, text) in texts.Index())
        {
            // A found slot keeps its character, because later rolls pass over it.
            if (found.Contains(i)) continue;
            var symbol = symbols[RandomSource.Shared.Next(symbols.Length)];
            text.Content = symbol.ToString();
        }
    }

    /// <summary>Stops a random symbol at a character that was found.</summary>
    public void StopSymbolAt(char character)
    {
        // Drawing only from free slots means no found character is overwritten. At least one slot
        // must be free, so 24 calls are the limit for one instance.
        var free = Enumerable.Range(0, texts.Length).Where(i => !found.Contains(i)).ToArray();
        var slot = free[RandomSource.Shared.Next(free.Length)];
        found.Add(slot);
        texts[slot].Content = character.ToString();
        texts[slot].Color = Brand.Accent;
        lights.Keep(slot);
    }

    public void End()
    {
        StopTimers();
        lights.End();
    }
}

/// <summary>A row of small lights that flash at random during a run.</summary>
sealed class PasswordLightUI : Component
{
    const float FlashInterval = 0.12f, FlashSeconds = 0.1f;

    readonly Panel[] lights;
    readonly HashSet<int> kept = [];

    public PasswordLightUI(int count)
    {
        lights = [.. Enumerable.Range(0, count).Select(_ => Block(Brand.Line, 4))];
        foreach (var (i, light) in lights.Index())
        {
            light.At(0, 0, 8, 8);
            light.Object.AnchorMin = light.Object.AnchorMax = new((i + 0.5f) / count, 0.5f);
            Object.Add(light);
        }
    }

    public void Begin() => Repeat(first: 0, every: FlashInterval, Flash);

    void Flash()
    {
        var light = RandomSource.Shared.Next(lights.Length);
        lights[light].Color = Brand.Accent;
        // The flash is shorter than the interval, so a light goes out before the next one flashes.
        Delay(FlashSeconds, SwitchOff);

        void SwitchOff()
        {
            // Checked when the delay ends, because Keep may have claimed this light during its
            // flash.
            if (!kept.Contains(light)) lights[light].Color = Brand.Line;
        }
    }

    public void Keep(int light)
    {
        kept.Add(light);
        lights[light].Color = Brand.Accent;
    }

    public void End()
    {
        StopTimers();
        // Stopping the timers can cut off a pending SwitchOff, so each light gets its final color
        // here.
        foreach (var (i, light) in lights.Index()) light.Color = kept.Contains(i) ? Brand.Accent : Brand.Line;
    }
}
