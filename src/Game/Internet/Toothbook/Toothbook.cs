using System.Globalization;
using static Game.Theme;

namespace Game;

/// <summary>Toothbook, the social network: its colours, and the parts that its pages share.</summary>
static class Toothbook
{
    public const string LoginAddress = "https://toothbook.nine/login";

    /// <summary>Opens the login page, in the only tab that it has.</summary>
    /// <param name="from">The tab to which the back button returns.</param>
    /// <param name="password">A note of the password, to be filled in.</param>
    public static void OpenLogin(NewBrowserDialog browser, TabBrowser? from = null, ClueRow? password = null) =>
        browser.OpenPage("toothbook_login", "toothbook_login", LoginAddress, page => page.Get<Login>()!.Open(from, password));

    public static readonly Palette Brand = new(Ground: new(0xFFE8F0F8), Sheet: new(0xFFFFFFFF), Line: new(0xFFD3DFEB),
        Ink: new(0xFF16293B), Soft: new(0xFF566B7E), Accent: new(0xFF1F6FB8));

    /// <summary>Marks what only the owner of a page sees.</summary>
    public static readonly SkiaSharp.SKColor PrivateColor = new(0xFFB4541A);

    public static readonly SkiaSharp.SKColor Sky = new(0xFF2E8FE0);

    public static Image Face(string avatar, float size) =>
        Avatar(avatar.TrimStart('#'), size * 0.3f).Name("avatar").At(0, 0, size, size);

    public static IEnumerable<CommentRow> FindComments(string ids) =>
        ids.Ids().Select(id => Tables.Comments.GetValueOrDefault(id)).OfType<CommentRow>();

    /// <summary>Shortens large numbers: to tens of thousands in Chinese, to thousands in English.</summary>
    public static string ShortCount(string number)
    {
        var isNumber = long.TryParse(number.TrimStart('#'), CultureInfo.InvariantCulture, out var count);
        if (!isNumber) return "0";
        if (count <= 100000) return count.ToString();
        var unit = I18N.IsChinese ? 10000 : 1000;
        return count / unit + I18N.Say("^toothbook_many");
    }

    public const float HeadHeight = 68;

    /// <summary>Makes the bar at the top of every page, with these parts at its right.</summary>
    public static SceneObject Head(params SceneObject[] right) =>
        new Panel { Color = Brand.Sheet }.At(0, 0, PageBreadth, HeadHeight).WithChildren(
            Logo("toothbook").FromLeft(42, 196, 50),
            OneLine("^toothbook_slogan", Small, Brand.Soft).FromLeft(256, 300, 32),
            Rule(Brand.Line).AlongBottom(height: 1),
            Group("right", right).FromRight(52, 520, 56));
}
