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

    int goal;       // of the article

    readonly List<int> headlines = [.. Enumerable.Range(0, Count)];

    public IReadOnlyList<int> Headlines => headlines;

    /// <summary>Its place in the list, from 0.</summary>
    public int PlaceOf(int headline) => headlines.IndexOf(headline);

    /// <summary>The calmer the country, the lower stands the article.</summary>
    public static int PlaceAt(float percent) => orderVal.Count(least => percent > least);

    /// <summary>How calm the country has to be, in percent, before the article leaves this place for the one below.</summary>
    public static float Holds(int place) => orderVal[Math.Min(place, orderVal.Length - 1)];

    /// <summary>The list is as it was when the game was left. If the article stands above where it belongs, it goes there in the next turn.</summary>
    public void Take(int[] order, float percent)
    {
        headlines.Clear();
        headlines.AddRange(order);
        goal = Math.Min(PlaceAt(percent), PlaceOf(Article));
    }

    /// <summary>
    /// One turn: Vorla climb a place if they are talked of, and the article goes where it belongs. As long as that is the same place it rests,
    /// so that Vorla can pass it.
    /// </summary>
    /// <returns>Each headline that goes a place up or down, and the list as it stands then.</returns>
    public IEnumerable<(int Headline, int[] Order)> Move(float percent, bool isVorlaTalkedOf)
    {
        if (isVorlaTalkedOf && PlaceOf(Vorla) is > 0 and var vorla) yield return Step(Vorla, vorla - 1);
        if (PlaceAt(percent) == goal) yield break;
        for (goal = PlaceAt(percent); PlaceOf(Article) is var place && place != goal;) yield return Step(Article, place + Math.Sign(goal - place));
    }

    (int, int[]) Step(int headline, int place)
    {
        headlines.Remove(headline);
        headlines.Insert(place, headline);
        return (headline, [.. headlines]);
    }
}
