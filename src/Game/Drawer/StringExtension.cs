using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Game;

/// <summary>Tests whether a text is or contains something, such as a mail address, and formats texts.</summary>
static partial class StringExtension
{
    public static string Format(string format, params object[] values) => string.Format(format, values);
    public static string Concat(params string[] texts) => string.Concat(texts);
    public static bool RegexMatch(string text, string pattern) => Regex.IsMatch(text, pattern);

    public static bool IsEmail(string text) => Email().IsMatch(text);

    public static bool IsDomain(string text) => Domain().IsMatch(text);

    /// <summary>True if the text contains an IPv4 address.</summary>
    public static bool IsIP(string text) => IP().IsMatch(text);

    public static bool IsMobilePhone(string text) => MobilePhone().IsMatch(text);

    /// <param name="format">Format of each byte, such as "x2".</param>
    public static string ConvertToMD5(string text, string format) =>
        string.Concat(MD5.HashData(Encoding.UTF8.GetBytes(text)).Select(part => part.ToString(format)));

    const string Byte = "(25[0-5]|2[0-4][0-9]|1?[0-9]?[0-9])";

    [GeneratedRegex(@"^\w+([-+.]\w+)*@\w+([-.]\w+)*\.\w+([-.]\w+)*\z")]
    private static partial Regex Email();

    [GeneratedRegex(@"[a-zA-Z0-9][-a-zA-Z0-9]{0,62}(\.[a-zA-Z0-9][-a-zA-Z0-9]{0,62})+\.?")]
    private static partial Regex Domain();

    [GeneratedRegex(Byte + @"(\." + Byte + "){3}")]
    private static partial Regex IP();

    [GeneratedRegex(@"^(13[0-9]|14[57]|15[0-35-9]|18[0-35-9])[0-9]{8}\z")]
    private static partial Regex MobilePhone();
}
