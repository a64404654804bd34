namespace Game;

/// <summary>How the people of a city feel about the article: calm, upset, or not listening.</summary>
/// <param name="penziList">The groups that are at home in it, by their numbers.</param>
sealed class YulunCity(string name, long allPerson, float calm, float upset, params int[] penziList)
{
    const float Impatience = 0.06f, Sympathy = 0.4f, Forgetting = 0.6f;

    public string Name => name;
    public long AllPerson => allPerson;

    /// <summary>Its groups of trolls.</summary>
    public int[] PenziList => penziList;

    /// <summary>The calm ones.</summary>
    public float ZPerson { get; private set; } = allPerson * calm;

    /// <summary>The upset ones.</summary>
    public float FPerson { get; private set; } = allPerson * upset;

    /// <summary>Those who aren't listening.</summary>
    public float Neutral => allPerson - ZPerson - FPerson;

    /// <summary>It feels as it did when the game was left.</summary>
    public void Feel(float calm, float upset)
    {
        ZPerson = Math.Clamp(calm, 0, allPerson);
        FPerson = Math.Clamp(upset, 0, allPerson - ZPerson);
    }

    /// <summary>The city reads one card.</summary>
    /// <param name="posters">Paid to work for it.</param>
    /// <param name="noise">Of the groups in this city, all together.</param>
    /// <param name="luck">From 1 to 10: how well the groups are heard.</param>
    public void Read(bool calms, int posters, float noise, int luck)
    {
        float all = allPerson, neutral = Neutral, share = noise / 30, push = posters / 20f, z, f;
        if (calms)
        {
            f = MathF.Ceiling(FPerson * Forgetting - neutral * Sympathy * (1 + push) / 3);
            z = ZPerson + neutral * Sympathy * (1 + push) + MathF.Ceiling(neutral * (share * luck * 0.1f * 2));
        }
        else
        {
            f = FPerson + neutral * Impatience * (1 - push);
            z = MathF.Ceiling(ZPerson * (share + 1 - Impatience) - neutral * Impatience * (1 - push));
        }
        (z, f) = (Math.Clamp(z, 0, all), Math.Clamp(f, 0, all));
        // Calm and upset can't be more than all together: the side that has just gained keeps its people, and the other one loses them.
        if (z + f > all) (z, f) = z <= ZPerson && f > FPerson ? (all - f, f) : (z, all - z);
        (ZPerson, FPerson) = (z, f);
    }
}
