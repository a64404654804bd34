namespace Game;

/// <summary>
/// Marks a static method that opens a screen for --shot, --see and the tests, over a desktop on which everything in the
/// chapter has been found. Every template is a sample anyway, so such a method is needed only if the screen must be
/// told what to show. To set only the chapter or the delay, put the attribute on the template's method or constructor.
/// </summary>
/// <param name="name">Name of the sample; by default the path of the template in this class.
/// A name such as ":locked" is added to that path, for one of several states.</param>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Constructor)]
public sealed class SampleAttribute(string name = "") : Attribute
{
    /// <summary>The name of the sample. A state such as ":locked" is added to the path; any other name replaces it.</summary>
    internal string NameFor(string path) => name == "" || name.StartsWith(':') ? path + name : name;

    public string Chapter { get; init; } = "";

    /// <summary>Seconds until everything on the screen is visible.</summary>
    public float After { get; init; } = Samples.DefaultDelay;

    /// <summary>
    /// A kind of <see cref="WindowFile"/>: makes one sample for each of its files, and passes the file's name to the method.
    /// </summary>
    public Type? EachFileOf { get; init; }
}

/// <summary>A screen that can be opened alone.</summary>
/// <param name="After">Seconds until everything on the screen is visible.</param>
public sealed record Sample(string Name, float After, Action Open)
{
    /// <summary>The part of the name after the last "/".</summary>
    public string ShortName => Name[(Name.LastIndexOf('/') + 1)..];

    public string FileName => Name.Replace('/', '-').Replace(':', '-');
}
