using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>Animates how a password is found: random symbols change in all places, then stop from left to right.</summary>
public sealed class RunPassword : Component
{
    const int Length = 8;
    const float StartSeconds = 1, SymbolSeconds = 0.3f, EndSeconds = 0.5f;

    const string randomSymbols = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

    /// <summary>Symbols of passwords, without those that look alike.</summary>
    const string passwordSymbols = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

    readonly Text[] slots = [.. Enumerable.Range(0, Length).Select(_ => OneLine("", 44, Brand.Soft, TextAlign.Center, bold: true, font: "mono"))];
    int foundCount;

    internal static RunPassword Make()
    {
        const float slotWidth = 60, gap = 10;
        var password = new RunPassword();
        for (var i = 0; i < Length; i++)
            password.WithChildren(new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 8, TakesPointer = false }.At((i - (Length - 1) / 2f) * (slotWidth + gap), 0, slotWidth, 84).WithChildren(password.slots[i].Fill()));
        return password;
    }

    /// <summary>Returns a random password.</summary>
    public static string GetPassword() =>
        string.Concat(Enumerable.Range(0, Length).Select(_ => passwordSymbols[RandomSource.Shared.Next(passwordSymbols.Length)]));

    /// <summary>Animates how this password is found, and ends a moment later.</summary>
    public Routine SetPassword(string password)
    {
        yield return StartSeconds;
        foreach (var symbol in password)
        {
            yield return SymbolSeconds;
            slots[foundCount].Content = symbol.ToString();
            slots[foundCount].Color = Brand.Accent;
            foundCount++;
            PlaySound("symbol");
        }
        yield return EndSeconds;
    }

    protected override void Frame()
    {
        for (var i = foundCount; i < Length; i++)
            slots[i].Content = randomSymbols[RandomSource.Shared.Next(randomSymbols.Length)].ToString();
    }
}
