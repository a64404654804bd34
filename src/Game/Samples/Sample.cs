using Data;

namespace Game;

/// <summary>
/// Marks the static method beside a look that opens the screen as a player would have it. Before it runs, there is a desktop on which the
/// whole chapter has been found out. A look needs one only when its template can't be opened just so; on the look itself the mark
/// says in which chapter it belongs, and when all of it is there.
/// </summary>
/// <param name="name">Of the sample, when it isn't the path of the look in this class; ":locked" adds to that, for one of several.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SampleAttribute(string name = "") : Attribute
{
    public string Name { get; } = name;
    public string Chapter { get; init; } = "";

    /// <summary>Seconds until it shows all that it has.</summary>
    public float After { get; init; } = Samples.Usual;

    /// <summary>A kind of <see cref="WindowFile"/>: each of its files is a sample, and the method takes its name.</summary>
    public Type? Each { get; init; }
}

/// <summary>A screen that can be looked at alone.</summary>
/// <param name="After">Seconds until it shows all that it has.</param>
public sealed record Sample(string Name, float After, Action Open)
{
    public string FileName => Name.Replace('/', '-').Replace(':', '-');
}
