namespace Engine;

/// <summary>
/// Decides where a line may break: in English between words; in Chinese and blacked-out
/// text between characters, but never before a closing mark or after an opening one.
/// </summary>
static class LineBreaks
{
    const string neverFirst = "!),.:;?]}%¢°·’”†‡›»…‰′″℃、。〃々〉》」』】〕〗〞︰！＂％＇），．：；？］｝～｠ー";
    const string closing = "’”）》」』】", opening = "‘“（《「『【", stops = "，。、：；！？";
    const string neverLast = "([{£¥$‘“‹«〈《「『【〔〖〝（［｛￡￥＄｟";

    /// <summary>Neighbouring characters that are never separated, such as those of names.</summary>
    public static readonly HashSet<(char, char)> UnbreakablePairs = [];

    /// <summary>True for spaces that hang over the end of a line instead of starting the next.</summary>
    public static bool IsSpace(char c) => c is ' ' or '\t' or '\u3000' or '\u200B';

    public static bool IsChinese(char c) =>
        c is >= '\u2E80' and < '\uA4D0' or >= '\uAC00' and < '\uFB00'
            or >= '\uFE30' and <= '\uFE4F' or >= '\uFF01' and <= '\uFFEE';

    /// <summary>True if a line may end before the character <paramref name="at"/>.</summary>
    public static bool IsAllowed(string text, int at)
    {
        char before = text[at - 1], after = text[at];
        var isInsidePair = char.IsLowSurrogate(after);      // an emoji, for example, consists of two characters
        if (IsSpace(after) || ForbidsBreak(before) || ForbidsBreak(after) || isInsidePair) return false;
        if (IsSpace(before)) return true;
        if (neverFirst.Contains(after) || neverLast.Contains(before)) return false;
        if (before == after && before is ('—' or '―')) return false;       // a double dash
        if (IsHan(before) && IsHan(after) && BelongTogether(text, at)) return false;
        if (AllowsBreakAround(before) || AllowsBreakAround(after)) return true;
        var isHyphen = before is ('-' or '–' or '—');
        var isBetweenLetters = at > 1 && char.IsLetter(text[at - 2]) && char.IsLetter(after);       // not a minus
        return isHyphen && isBetweenLetters;
    }

    /// <summary>True if the Chinese character <paramref name="at"/> has to stay on one line with the one before it.</summary>
    static bool BelongTogether(string text, int at)
    {
        char before = text[at - 1], after = text[at];
        var isDoubled = before == after;        // such as 谢谢
        var isName = UnbreakablePairs.Contains((before, after));
        var isAloneAfterMark = at > 1 && IsChineseMark(text[at - 2]);       // the line would end with a comma and one character
        return isDoubled || isName || isAloneAfterMark;
    }

    /// <summary>
    /// True for a Chinese mark followed by another, such as ”。 The empty right half of the first
    /// would look like a space. In Taiwan commas and stops are centred and keep their width.
    /// </summary>
    public static bool LosesEmptyHalf(string text, int at)
    {
        if (at + 1 >= text.Length) return false;
        char mark = text[at], next = text[at + 1];
        var isBeforeBracket = closing.Contains(next) || opening.Contains(next);     // or before a quote
        if (closing.Contains(mark)) return isBeforeBracket || stops.Contains(next);
        var hasEmptyHalf = stops.Contains(mark) && !Typefaces.Traditional;
        return hasEmptyHalf && isBeforeBracket;
    }

    /// <summary>True if a break here would split a frequent word: it is avoided where another one is possible.</summary>
    public static bool SplitsCommonWord(string text, int at) => commonWords.Contains((text[at - 1], text[at]));

    const string simplifiedWords = "没有 什么 怎么 这么 那么 我们 你们 他们 她们 大家 自己 知道 时候 东西 已经 可以 因为 所以 "
        + "就是 还是 不是 只是 现在 今天 昨天 晚上 够用 起来 出来 回来 事情 地方 朋友 告诉 同一";
    const string traditionalWords =
        "沒有 什麼 怎麼 這麼 那麼 我們 你們 他們 她們 時候 東西 已經 因為 還是 現在 夠用 起來 出來 回來 告訴";

    static readonly HashSet<(char, char)> commonWords =
        [.. $"{simplifiedWords} {traditionalWords}".Split(' ').Select(word => (word[0], word[1]))];

    public static bool IsHan(char c) => c is >= '\u3400' and < '\uA000' or >= '\uF900' and < '\uFB00';
    static bool IsChineseMark(char c) => IsChinese(c) && neverFirst.Contains(c);
    static bool AllowsBreakAround(char c) => IsChinese(c) || char.IsSurrogate(c) || c == '█';
    static bool ForbidsBreak(char c) => c is '\u00A0' or '\u2060' or '\u200D' or >= '\uFE00' and <= '\uFE0F';
}
