using static Game.PublicCalm;

namespace Game;

/// <summary>The country's most read headlines. The numbers are fixed, and the headlines move between them.</summary>
sealed class YulunNewsDialog : Component, IArranges
{
    const float Padding = 10, RowHeight = 42, HeadlineInset = 3, CalmHeight = 38, MoveSeconds = 0.5f;

    internal const float Height = 2 * Padding + YulunRanking.Count * RowHeight + CalmHeight;

    readonly Text calm = Label("", 18, Brand.Soft);

    /// <summary>The headlines, by their numbers in <see cref="YulunRanking"/>.</summary>
    readonly SceneObject[] rows = [.. Enumerable.Range(0, YulunRanking.Count).Select(MakeRow)];

    internal YulunNewsDialog()
    {
        var numbers = Group("numbers");
        var lines = Group("lines");
        for (var i = 0; i < YulunRanking.Count; i++)
        {
            var top = Padding + i * RowHeight;
            numbers.Add(MakeNumber(i).FromTopLeft(2, top, 44, RowHeight));
            lines.Add(rows[i].FromTopLeft(44, top + HeadlineInset, 348, RowHeight - 2 * HeadlineInset));
        }
        rows[YulunRanking.ArticleHeadline].ToFront();
        this.Name("yulunNewsDialog").WithChildren(
            numbers.Fill(),
            lines.Fill(),
            calm.Fill(left: 20, top: Height - CalmHeight - 8, right: 16, bottom: 8));
    }

    static Text MakeNumber(int place)
    {
        var isGoal = place == YulunRanking.Count - 1;       // the player has to push the article down to this place
        return OneLine($"{place + 1}", 20, isGoal ? Brand.Accent : Brand.Soft, TextAlign.Center, bold: true);
    }

    static SceneObject MakeRow(int headline)
    {
        var isArticle = headline == YulunRanking.ArticleHeadline;
        var words = OneLine($"^yulun_news{headline}", isArticle ? 19 : 20, Brand.Ink, bold: isArticle);
        var row = new Panel { Color = isArticle ? Lamp : Brand.Sheet, Radius = 12, TakesPointer = false };
        return row.Name("yulun_newshotlist").WithChildren(words.Fill(left: 10, right: 2));
    }

    /// <summary>Y of a headline at this place. It counts upwards from the upper edge of the panel, so it is negative.</summary>
    static float HeadlineY(int place) => -(Padding + place * RowHeight + HeadlineInset);

    /// <summary>Says how calm the country is, and which percentage moves the article to the next place.</summary>
    /// <param name="place">The article's place, from 0.</param>
    public void ShowCalm(float percent, int place)
    {
        var isLast = place == YulunRanking.Count - 1;
        calm.Object.Active = !isLast;       // the article can't go down any further: the player has won
        if (isLast) return;
        var nextNumber = place + 2;     // the player counts from 1
        calm.SetText("^yulun_calmness", $"{(int)percent}", $"{YulunRanking.PercentToLeave(place)}", $"{nextNumber}");
    }

    /// <summary>On a small screen the text takes two lines, and the panel grows.</summary>
    public void Arrange()
    {
        var neededHeight = MathF.Max(CalmHeight, calm.Layout.Height + 8);
        Object.Height = Height - CalmHeight + neededHeight;
    }

    public void ShowOrder(IReadOnlyList<int> order)
    {
        foreach (var (place, headline) in order.Index()) rows[headline].Y = HeadlineY(place);
    }

    /// <summary>Animates the headlines into the new order, with this one in front.</summary>
    public void MoveHeadline(int headline, int[] order)
    {
        var row = rows[headline];
        row.ToFront();
        row.ScaleTo(1.05f, MoveSeconds / 3).Then(() => row.ScaleTo(1, MoveSeconds));
        foreach (var (place, other) in order.Index()) rows[other].MoveYTo(HeadlineY(place), MoveSeconds);
        gameManager.soundManager.PlaySound("opinion/headline");
    }

    public void ChangePos(int headline, int[] order) => MoveHeadline(headline, order);      // old name
}
