namespace Game;

/// <summary>What the country reads most, from number one on. Headlines are told by their numbers: 0 is the article.</summary>
sealed class YulunRanking
{
    public const int Article = 0, Vorla = 3, Count = 11;

    /// <summary>
    /// How calm the country has to be, in percent, for each place down. A turn without a mistake brings the article about one place: whoever sorts well
    /// needs eleven, and whoever spreads everything never gets there.
    /// </summary>
    static readonly float[] orderVal = [18, 26, 34, 42, 49, 55, 61, 67, 74, 80];

    int articleGoal;       // of the article

    readonly List<int> headlines = [.. Enumerable.Range(0, Count)];

    public IReadOnlyList<int> Headlines => headlines;

    /// <summary>Its place in the list, from 0.</summary>
    public int PlaceOf(int headline) => headlines.IndexOf(headline);

    /// <summary>The calmer the country, the lower stands the article.</summary>
    public static int ArticlePlaceAt(float percent) => orderVal.Count(least => percent > least);

    /// <summary>How calm the country has to be, in percent, before the article leaves this place for the one below.</summary>
    public static float PercentToLeave(int place) => orderVal[Math.Min(place, orderVal.Length - 1)];

    /// <summary>The list is as it was when the game was left. If the article stands above where it belongs, it goes there in the next turn.</summary>
    public void Restore(int[] order, float percent)
    {
        headlines.Clear();
        headlines.AddRange(order);
        articleGoal = Math.Min(ArticlePlaceAt(percent), PlaceOf(Article));
    }

    /// <summary>
    /// One turn: Vorla climb a place if they are talked of, and the article goes where it belongs. As long as that is the same place it rests,
    /// so that Vorla can pass it.
    /// </summary>
    /// <returns>Each headline that goes a place up or down, and the list as it stands then.</returns>
    public IEnumerable<(int Headline, int[] Order)> MoveHeadlines(float percent, bool isVorlaInNews)
    {
        if (isVorlaInNews && PlaceOf(Vorla) is > 0 and var vorla) yield return MoveTo(Vorla, vorla - 1);
        if (ArticlePlaceAt(percent) == articleGoal) yield break;
        for (articleGoal = ArticlePlaceAt(percent); PlaceOf(Article) is var place && place != articleGoal;) yield return MoveTo(Article, place + Math.Sign(articleGoal - place));
    }

    (int, int[]) MoveTo(int headline, int place)
    {
        headlines.Remove(headline);
        headlines.Insert(place, headline);
        return (headline, [.. headlines]);
    }
}
