namespace Game;

static class Typed
{
    /// <summary>It is this address, whatever was made of its capitals, hyphens and beginning.</summary>
    public static bool Means(this string typed, string address) => Simplify(typed) == Simplify(address);

    static string Simplify(string address) => address.ToLowerInvariant().Replace("https://", "").Replace("-", "").Replace(" ", "").TrimEnd('/');

    /// <summary>Addresses and names of lines as they were meant: a Chinese input method makes broad letters and signs of them.</summary>
    public static string Plain(this string typed) =>
        string.Concat(typed.Select(sign => sign switch { '。' => '.', '　' => ' ', >= '！' and <= '～' => (char)(sign - '！' + '!'), _ => sign })).Trim();
}
