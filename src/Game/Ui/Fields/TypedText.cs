namespace Game;

static class TypedText
{
    /// <summary>
    /// True if both addresses are the same, apart from capitals, hyphens, spaces, "https://" and a final slash.
    /// </summary>
    public static bool Matches(this string typed, string address) => Simplify(typed) == Simplify(address);

    static string Simplify(string address) =>
        address.ToLowerInvariant().Replace("https://", "").Replace("-", "").Replace(" ", "").TrimEnd('/');

    /// <summary>Converts the full-width characters of a Chinese input method to normal ones, and trims the text.</summary>
    public static string NormalizeInput(this string typed) => string.Concat(typed.Select(ToHalfWidth)).Trim();

    static char ToHalfWidth(char character) => character switch
    {
        '。' => '.',
        '　' => ' ',
        >= '！' and <= '～' => (char)(character - '！' + '!'),
        _ => character,
    };
}
