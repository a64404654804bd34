using static Game.Intrusion;

namespace Game;

/// <summary>Animates how a password is found: random symbols change in all places, then stop from left to right.</summary>
public sealed class RunPassword : Component
{
    const int Length = 8;
    const float StartSeconds = 1, SymbolSeconds = 0.3f, EndSeconds = 0.5f;
    const string RandomSymbols = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

    /// <summary>Symbols of passwords, without those that look alike.</summary>
    const string PasswordSymbols = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

    readonly Text[] symbols = new Text[Length];
    int foundCount;

    internal RunPassword()
    {
        const float width = 60, distance = width + 10;
        for (var i = 0; i < Length; i++)
        {
            symbols[i] = OneLine("", 44, Brand.Soft, TextAlign.Center, bold: true, font: "mono");
            var frame = MakeSheet().WithChildren(symbols[i].Fill());
            var x = (i - (Length - 1) / 2f) * distance;
            this.WithChildren(frame.At(x, 0, width, 84));
        }
    }

    public static string GetPassword()
    {
        var password = new char[Length];
        for (var i = 0; i < Length; i++) password[i] = OneOf(PasswordSymbols);
        return new(password);
    }

    static char OneOf(string symbols) => symbols[RandomSource.Shared.Next(symbols.Length)];

    /// <summary>Animates how this password is found, and ends a moment later.</summary>
    public Routine SetPassword(string password)
    {
        yield return StartSeconds;
        foreach (var symbol in password)
        {
            yield return SymbolSeconds;
            symbols[foundCount].Content = symbol.ToString();
            symbols[foundCount].Color = Brand.Accent;
            foundCount++;
            PlaySound("symbol");
        }
        yield return EndSeconds;
    }

    protected override void Frame()
    {
        for (var i = foundCount; i < Length; i++) symbols[i].Content = OneOf(RandomSymbols).ToString();
    }
}
