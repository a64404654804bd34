using Engine;
using static Game.YulunDialog;

namespace Game;

/// <summary>
/// The ranking of the headlines that the country reads most. The numbers are fixed, and the headlines move between them.
/// </summary>
sealed class YulunNewsDialog : Component, IArranges
{
    const float RowHeight = 42, CalmHeight = 38, MoveSeconds = 0.5f;

    readonly Text calm = Label("", 18, Brand.Soft);
    readonly SceneObject[] rows = new SceneObject[YulunRanking.Count];

    internal static YulunNewsDialog Make()
    {
        var list = new YulunNewsDialog();
        var numbers = Group("numbers").Fill();
        var lines = Group("lines").Fill();
        for (var i = 0; i < YulunRanking.Count; i++)
        {
            var isArticle = i == YulunRanking.Article;
            var isGoal = i == YulunRanking.Count - 1;       // the player has to push the article down to this place
            numbers.Add(OneLine($"{i + 1}", 20, isGoal ? Brand.Accent : Brand.Soft, TextAlign.Center, bold: true).FromTopLeft(2, -RowY(i), 44, RowHeight));
            var row = list.rows[i] = new Panel { Color = isArticle ? Lamp : Brand.Sheet, Radius = 12, TakesPointer = false }.Name("yulun_newshotlist").Object;
            row.Add(OneLine($"^yulun_news{i}", isArticle ? 19 : 20, Brand.Ink, bold: isArticle).Fill(left: 10, right: 2));
            lines.Add(row.FromTopLeft(44, 3 - RowY(i), 348, RowHeight - 6));
        }
        list.rows[YulunRanking.Article].ToFront();
        return list.Name("yulunNewsDialog").WithChildren(numbers, lines, list.calm.Fill(left: 20, top: Height - CalmHeight - 8, right: 16, bottom: 8));
    }

    static float RowY(int place) => -10 - place * RowHeight;

    internal const float Height = 20 + YulunRanking.Count * RowHeight + CalmHeight;

    /// <summary>Says how calm the country is, and which percentage moves the article to the next place.</summary>
    public void ShowCalm(float percent, int place) =>
        calm.SetText("^yulun_calmness", $"{(int)percent}", $"{YulunRanking.PercentToLeave(place)}", $"{Math.Min(place + 2, YulunRanking.Count)}");

    /// <summary>On a small screen the text takes two lines, and the panel grows.</summary>
    public void Arrange() => Object.Height = Height - CalmHeight + MathF.Max(CalmHeight, calm.Layout.Height + 8);

    public void ShowOrder(IReadOnlyList<int> order)
    {
        foreach (var (place, headline) in order.Index()) rows[headline].Y = RowY(place) - 3;
    }

    /// <summary>Animates the headlines into the new order, with this one in front.</summary>
    public void ChangePos(int headline, int[] order)
    {
        var row = rows[headline];
        row.ToFront();
        row.ScaleTo(1.05f, MoveSeconds / 3).Then(() => row.ScaleTo(1, MoveSeconds));
        for (var i = 0; i < order.Length; i++) rows[order[i]].MoveYTo(RowY(i) - 3, MoveSeconds);
        gameManager.soundManager.PlaySound("opinion/headline");
    }
}
