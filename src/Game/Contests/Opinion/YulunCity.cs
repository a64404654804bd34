namespace Game;

/// <summary>The people of one city, by how they feel about the article: calm, upset, or neutral.</summary>
/// <param name="groups">Numbers of the troll groups that live in the city.</param>
sealed class YulunCity(string name, long allPerson, float calm, float upset, params int[] groups)
{
    /// <summary>Share of the neutral people who get upset by a card, or calmed by one.</summary>
    const float Impatience = 0.06f, Sympathy = 0.4f;

    /// <summary>Share of the upset people who stay upset after a calming card.</summary>
    const float StillUpset = 0.6f;

    /// <summary>Share of the neutral people whom troll groups of full strength convince, for each point of their luck.</summary>
    const float GroupReach = 0.2f;

    /// <summary>Share by which a card calms more people, or upsets fewer, if all posters support it.</summary>
    const float MaxPosterEffect = 0.5f;

    public string Name => name;
    public long AllPerson => allPerson;

    /// <summary>Numbers of the city's troll groups.</summary>
    public int[] Groups => groups;

    public float CalmPeople { get; private set; } = allPerson * calm;
    public float UpsetPeople { get; private set; } = allPerson * upset;
    public float Neutral => allPerson - CalmPeople - UpsetPeople;

    /// <summary>Sets the moods from a saved game.</summary>
    public void Restore(float calm, float upset)
    {
        CalmPeople = Math.Clamp(calm, 0, allPerson);
        UpsetPeople = Math.Clamp(upset, 0, allPerson - CalmPeople);
    }

    /// <summary>Changes the moods after the city has read one card.</summary>
    /// <param name="posters">Paid posters: they let a calming card calm more people, and an upsetting one fewer.</param>
    /// <param name="groupStrength">Sum of the strengths of the city's troll groups.</param>
    /// <param name="groupLuck">From 1 to 10: how many people the groups reach.</param>
    public void ReadCard(bool calms, int posters, float groupStrength, int groupLuck)
    {
        var groupEffect = groupStrength / (YulunGame.GroupCount * YulunGame.MaxStrength);
        var posterEffect = MaxPosterEffect * posters / YulunGame.TotalPosters;
        var (newCalm, newUpset) = calms
            ? MoodsAfterCalmingCard(posterEffect, groupEffect, groupLuck)
            : MoodsAfterUpsettingCard(posterEffect, groupEffect);
        (CalmPeople, UpsetPeople) = LimitToPopulation(newCalm, newUpset);
    }

    /// <summary>
    /// Limits new numbers of calm and upset people to those who live in the city. If both together are
    /// too many, the mood that has grown keeps all its people, and the other one gets those who are left.
    /// </summary>
    (float Calm, float Upset) LimitToPopulation(float calm, float upset)
    {
        float all = allPerson;
        calm = Math.Clamp(calm, 0, all);
        upset = Math.Clamp(upset, 0, all);
        if (calm + upset <= all) return (calm, upset);
        var hasOnlyUpsetGrown = calm <= CalmPeople && upset > UpsetPeople;
        return hasOnlyUpsetGrown ? (all - upset, upset) : (calm, all - calm);
    }

    /// <param name="groupLuck">From 1 to 10.</param>
    (float Calm, float Upset) MoodsAfterCalmingCard(float posterEffect, float groupEffect, int groupLuck)
    {
        var convinced = Neutral * Sympathy * (1 + posterEffect);
        var convincedByGroups = MathF.Ceiling(Neutral * (groupEffect * groupLuck * GroupReach));
        var appeased = convinced / 3;       // upset people who follow the convinced ones
        return (CalmPeople + convinced + convincedByGroups, MathF.Ceiling(UpsetPeople * StillUpset - appeased));
    }

    (float Calm, float Upset) MoodsAfterUpsettingCard(float posterEffect, float groupEffect)
    {
        var angered = Neutral * Impatience * (1 - posterEffect);
        // Share of the calm people; more than 1 if the groups calm more people than lose patience.
        var stillCalm = groupEffect + 1 - Impatience;
        return (MathF.Ceiling(CalmPeople * stillCalm - angered), UpsetPeople + angered);
    }
}
