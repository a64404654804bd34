namespace Game;

/// <summary>What the country reads most, from number one on. Headlines are told by their numbers: 0 is the article.</summary>
sealed class YulunRanking
{
    public const int Article = 0, Vorla = 3, Count = 11;

    readonly List<int> headlines = [.. Enumerable.Range(0, Count)];

    public IReadOnlyList<int> Headlines => headlines;

    /// <summary>Its place in the list, from 0.</summary>
    public int PlaceOf(int headline) => headlines.IndexOf(headline);

    /// <summary>The calmer the country, the lower stands the article: a place for every step between 20 and 85 percent.</summary>
    public static int PlaceAt(float percent) => Enumerable.Range(0, Count - 1).Count(step => percent > 20 + step * 65f / 9);

    /// <summary>One turn: Vorla climb a place if they are talked of, then the article goes where it belongs.</summary>
    /// <returns>The moves, one place each: the headline, and where it then stands.</returns>
    public IEnumerable<(int Headline, int Place)> Move(float percent, bool isVorlaTalkedOf)
    {
        if (isVorlaTalkedOf && PlaceOf(Vorla) is > 0 and var vorla) yield return Step(Vorla, vorla - 1);
        for (var goal = PlaceAt(percent); PlaceOf(Article) != goal;) yield return Step(Article, PlaceOf(Article) + Math.Sign(goal - PlaceOf(Article)));
    }

    (int, int) Step(int headline, int place)
    {
        headlines.Remove(headline);
        headlines.Insert(place, headline);
        return (headline, place);
    }
}
