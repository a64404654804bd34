using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>Finds a password before the player's eyes: symbols race in its places, and stop from left to right.</summary>
public sealed class RunPassword : Component
{
    const int Length = 8;
    const float First = 1, Each = 0.3f, Last = 0.5f;

    const string racing = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

    /// <summary>What passwords are made of; nothing that could be read as something else.</summary>
    const string symbols = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

    readonly Text[] slots = [.. Enumerable.Range(0, Length).Select(_ => Words("", 44, Brand.Soft, TextAlign.Center, bold: true, font: "mono"))];
    int startIndex;

    internal static RunPassword Make()
    {
        const float breadth = 60, gap = 10;
        var password = new RunPassword();
        for (var i = 0; i < Length; i++)
            password.Holds(new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 8, TakesPointer = false }.At((i - (Length - 1) / 2f) * (breadth + gap), 0, breadth, 84).Holds(password.slots[i].Fill()));
        return password;
    }

    public static string GetPassword() => string.Concat(Enumerable.Range(0, Length).Select(_ => symbols[Random.Shared.Next(symbols.Length)]));

    /// <summary>Shows how this password is found.</summary>
    public Routine SetPassword(string password)
    {
        yield return First;
        foreach (var symbol in password)
        {
            yield return Each;
            slots[startIndex].Content = symbol.ToString();
            slots[startIndex].Color = Brand.Accent;
            startIndex++;
            Sound("symbol");
        }
        yield return Last;
    }

    protected override void Frame()
    {
        for (var i = startIndex; i < Length; i++) slots[i].Content = racing[Random.Shared.Next(racing.Length)].ToString();
    }
}
