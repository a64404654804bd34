namespace Game;

/// <summary>The ranking of the most read headlines, which are identified by numbers: 0 is the article.</summary>
sealed class YulunRanking
{
    public const int ArticleHeadline = 0, VorlaHeadline = 3, Count = 11;

    /// <summary>
    /// For each place that the article moves down, the percentage of calm people that it takes. A turn without a mistake
    /// is worth about one place: a player who sorts well needs eleven turns, and one who always spreads never wins.
    /// </summary>
    static readonly float[] neededPercents = [18, 26, 34, 42, 49, 55, 61, 67, 74, 80];

    int articleGoal;       // the place that the calm of the country gave the article in the last turn

    readonly List<int> headlines = [.. Enumerable.Range(0, Count)];

    public IReadOnlyList<int> Headlines => headlines;

    /// <summary>The place of a headline, from 0.</summary>
    public int PlaceOf(int headline) => headlines.IndexOf(headline);

    /// <summary>The place of the article, from 0. The more people are calm, the further down it is.</summary>
    public static int ArticlePlaceAt(float calmPercent) => neededPercents.Count(least => calmPercent > least);

    /// <summary>The percentage of calm people above which the article leaves this place for the next one down.</summary>
    public static float PercentToLeave(int place) => neededPercents[place];

    /// <summary>Restores the order of a saved game. An article above its place moves there in the next turn.</summary>
    public void Restore(int[] order, float calmPercent)
    {
        headlines.Clear();
        headlines.AddRange(order);
        articleGoal = Math.Min(ArticlePlaceAt(calmPercent), PlaceOf(ArticleHeadline));
    }

    /// <summary>Moves the headlines after a turn: Vorla up if a card about them has helped, and the article.</summary>
    /// <returns>Each headline that moves by one place, and the order after that.</returns>
    public IReadOnlyList<(int Headline, int[] Order)> MoveHeadlines(float calmPercent, bool isVorlaInNews)
    {
        var moves = new List<(int, int[])>();
        var vorlaPlace = PlaceOf(VorlaHeadline);
        if (isVorlaInNews && vorlaPlace > 0) moves.Add(MoveTo(VorlaHeadline, vorlaPlace - 1));

        var newGoal = ArticlePlaceAt(calmPercent);
        if (newGoal == articleGoal) return moves;       // the article stays, even if Vorla's headline has just pushed it down
        articleGoal = newGoal;
        while (PlaceOf(ArticleHeadline) != articleGoal)
        {
            var place = PlaceOf(ArticleHeadline);
            var nextPlace = place < articleGoal ? place + 1 : place - 1;
            moves.Add(MoveTo(ArticleHeadline, nextPlace));
        }
        return moves;
    }

    /// <summary>Moves a headline, and returns it with the new order.</summary>
    (int, int[]) MoveTo(int headline, int place)
    {
        headlines.Remove(headline);
        headlines.Insert(place, headline);
        return (headline, [.. headlines]);
    }
}
