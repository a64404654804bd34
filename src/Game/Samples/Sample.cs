using Data;

namespace Game;

/// <summary>
/// Marks the static method that opens a screen for --shot, --see and the tests, over a desktop on which everything in the chapter has been found. A
/// look needs such a method only if opening its template isn't enough; otherwise this attribute stands on the look itself, to set the chapter and
/// the delay.
/// </summary>
/// <param name="name">Name of the sample; by default the path of the look in this class. ":locked" is added to that path, for one of several states.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SampleAttribute(string name = "") : Attribute
{
    public string Name { get; } = name;
    public string Chapter { get; init; } = "";

    /// <summary>Seconds until everything on the screen is visible.</summary>
    public float After { get; init; } = Samples.DefaultDelay;

    /// <summary>A kind of <see cref="WindowFile"/>: makes one sample for each of its files, and passes the file's name to the method.</summary>
    public Type? Each { get; init; }
}

/// <summary>A screen that can be opened alone.</summary>
/// <param name="After">Seconds until everything on the screen is visible.</param>
public sealed record Sample(string Name, float After, Action Open)
{
    public string FileName => Name.Replace('/', '-').Replace(':', '-');
}
