namespace Game;

/// <summary>How the people of a city feel about the article: calm, upset, or not listening.</summary>
/// <param name="penziList">The groups that are at home in it, by their numbers.</param>
sealed class YulunCity(string name, long allPerson, float calm, float upset, params int[] penziList)
{
    const float Impatience = 0.06f, Sympathy = 0.4f, StillUpset = 0.6f;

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
    public void Restore(float calm, float upset)
    {
        ZPerson = Math.Clamp(calm, 0, allPerson);
        FPerson = Math.Clamp(upset, 0, allPerson - ZPerson);
    }

    /// <summary>The city reads one card.</summary>
    /// <param name="posters">Paid to work for it.</param>
    /// <param name="groupStrength">Of the groups in this city, all together.</param>
    /// <param name="groupLuck">From 1 to 10: how well the groups are heard.</param>
    public void ReadCard(bool calms, int posters, float groupStrength, int groupLuck)
    {
        float all = allPerson, neutral = Neutral, groupEffect = groupStrength / 30, posterEffect = posters / 20f, newCalm, newUpset;
        if (calms)
        {
            newUpset = MathF.Ceiling(FPerson * StillUpset - neutral * Sympathy * (1 + posterEffect) / 3);
            newCalm = ZPerson + neutral * Sympathy * (1 + posterEffect) + MathF.Ceiling(neutral * (groupEffect * groupLuck * 0.1f * 2));
        }
        else
        {
            newUpset = FPerson + neutral * Impatience * (1 - posterEffect);
            newCalm = MathF.Ceiling(ZPerson * (groupEffect + 1 - Impatience) - neutral * Impatience * (1 - posterEffect));
        }
        (newCalm, newUpset) = (Math.Clamp(newCalm, 0, all), Math.Clamp(newUpset, 0, all));
        // Calm and upset can't be more than all together: the side that has just gained keeps its people, and the other one loses them.
        if (newCalm + newUpset > all) (newCalm, newUpset) = newCalm <= ZPerson && newUpset > FPerson ? (all - newUpset, newUpset) : (newCalm, all - newCalm);
        (ZPerson, FPerson) = (newCalm, newUpset);
    }
}
