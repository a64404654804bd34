namespace Game;

static class Typed
{
    /// <summary>Addresses and names of lines as they were meant: a Chinese input method makes broad letters and signs of them.</summary>
    public static string Plain(this string typed) =>
        string.Concat(typed.Select(sign => sign switch { '。' => '.', '　' => ' ', >= '！' and <= '～' => (char)(sign - '！' + '!'), _ => sign })).Trim();
}
